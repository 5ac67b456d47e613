// Formation arts as their screens show them.
import type { TplRelicCircle } from '#gen/tables';
import { Cmd, cell, type EntityLeadrole, sendOnce } from '#kit';
import { Arts, artAt, fullName, useLabel } from './arts.ts';

declare module '#gen/ui' {
  interface CellRecords {
    CircleBox: { tpl: TplRelicCircle; active: boolean };
    /** For the lord who is to use it. */
    CircleSelBox: { tpl: TplRelicCircle; relic: EntityLeadrole; done(): void };
  }
}
/** Arts have a smaller picture for lists. */
export const small = ({ icon }: TplRelicCircle) => icon.replace(/[^/]+$/, 's$&');
/**
 * The same number as Ask.Use in MgrLordBingFa.ts. That module imports this one, so taking it from
 * there would close a circle of imports.
 */
const USE = 2;

cell('CircleBox', (k, { tpl, active }) => {
  k.ctn.skin = small(tpl);
  k.ctn.gray = !active;
  k.lockImg.visible = !active;
});
cell('CircleSelBox', (k, { tpl, relic, done }) => {
  const { lev, actzhenfatype } = Arts.getMe();
  const active = actzhenfatype.includes(tpl.id);
  const worn = relic.m_ZhenFa === tpl.id;
  // Makes the handler for an art's id, or for 0 to drop the art. done runs right after the request
  // is sent, without waiting for the answer.
  const use = (parm1: number) => () => {
    sendOnce(Cmd.formationArt, { querytype: USE, parm1, parm2: relic.index });
    done();
  };
  k.ctn.skin = small(tpl);
  k.ctn.gray = k.locked.visible = k.unAct.visible = !active;
  k.name.text = active ? fullName(tpl, lev) : tpl.name;
  k.htmlDesc.html = artAt(tpl.id, lev)?.desc ?? '';
  // An active art has one of the two buttons, depending on whether this lord uses it; an inactive
  // one has neither.
  k.act.visible = active && !worn;
  k.act.label = useLabel(relic.m_ZhenFa);
  k.act.tap = use(tpl.id);
  k.drop.visible = active && worn;
  k.drop.tap = use(0);
});
