// Who is to lead a line-up: the lords with the skills that they use.
import { keji4UI } from '#gen/ui';
import { cell, type EntityLeadrole, LT, once, showHead, TipsCmn, ToLev } from '#kit';
import { isActive, LORDS, lordOf } from '../lords.ts';
import { RSSumPanel } from './RSSumPanel.ts';

interface Asked {
  /** Whoever arranges the line-up: the choice is told to him. */
  man: { SetLord(type: number, lord: number): void };
  fmtType: number;
  /** The lord who leads it now, 0 for nobody. */
  index: number;
}
interface Offered {
  data: EntityLeadrole;
  isEquiped: boolean;
  set(lord: number): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RelicOperCell: Offered;
  }
}
export class LayLordOper extends TipsCmn<keji4UI, Asked> {
  static getMe = once(() => new LayLordOper(keji4UI));
  override onOpen = this.whileOpen({ '3.27': () => this.Redraw() });

  override Draw({ man, fmtType, index }: Asked) {
    const { ui } = this;
    const offers = LORDS.map(
      (id): Offered => ({
        data: lordOf(id),
        isEquiped: id === index,
        // An arrow function, because the cell takes `set` out of its record and calls it alone.
        // The choice is passed on before the window closes.
        set: (lord) => {
          man.SetLord(fmtType, lord);
          this.TurnOff();
        },
      }),
    );
    // With `index` 0 no lord matches: the box is hidden and all lords go into the list. Otherwise
    // the leader is taken out of the list by identity.
    const leading = offers.find(({ isEquiped }) => isEquiped);
    ui.boxEquip.visible = leading !== undefined;
    ui.boxEquip.dataSource = leading;
    ui.listRelic.array = offers.filter((offer) => offer !== leading);
  }
}
cell('RelicOperCell', (k, { data: lord, isEquiped, set }) => {
  const { tblChar: tpl, index } = lord;
  const active = isActive(lord);
  // Shared by the four skill places and the button below. For a lord who is not active the panel
  // itself refuses to open and says why.
  const arrange = () => RSSumPanel.getMe().open(lord);
  showHead(k.ctn, tpl?.icon);
  k.name.text = active ? `${tpl?.name ?? ''} ${ToLev(lord.lev)}` : (tpl?.name ?? '');
  k.team.text = tpl?.desc ?? '';
  k.drop.visible = active && isEquiped;
  // Exactly one of the two buttons shows. A lord who is not active gets the disabled one, even if
  // he leads.
  k.act.visible = !k.drop.visible;
  k.act.disabled = !active;
  k.act.label = LT(active ? '上阵' : '未激活#100800');
  k.act.tap = () => set(index);
  // 0 stands for nobody, as in `index` of the request.
  k.drop.tap = () => set(0);
  k.listSkill.array = [0, 1, 2, 3].map((place) => ({ ins: lord, index: place, arrange }));
  k.labSetOrder.tap = arrange;
});
