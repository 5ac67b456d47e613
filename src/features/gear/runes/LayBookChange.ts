// The runes that a hero could wear in a place, and the one that he wears there.
import { fuwenbeibaoUI } from '#gen/ui';
import { cell, GlobalRef, once, QualityDefine, type SkyBook, set, showIcon, sorted, TipsCmn } from '#kit';
import { MgrBook, takeOff, wear } from './MgrBook.ts';
import { nameOf, shownSkills } from './runes.ts';

interface Listed {
  rune: SkyBook;
  oper?: { label: string; tap: () => void };
  /** Whether it is chosen, where some are. */
  tick?: { on: boolean; tap: () => void };
}
declare module '#gen/ui' {
  interface CellRecords {
    RuneBagBox: Listed;
  }
}
cell('RuneBagBox', (k, { rune, oper, tick }) => {
  const icon = showIcon(k.ctn, rune);
  if (icon) icon.mouseEnabled = false;
  k.baseName.text = nameOf(rune);
  k.attr.array = rune.attrs;
  k.skill.array = shownSkills(rune.skills).map((skill) => ({
    name: {
      text: `[${skill.baseInfo.name}]`,
      color: QualityDefine.GetColorBigIn(skill.baseInfo.quality),
      tap: () => GlobalRef.SkillTips.open(skill),
    },
  }));
  k.btnOper.visible = oper !== undefined;
  if (oper) set(k.btnOper, oper);
  k.state.visible = tick !== undefined;
  if (tick) set(k.state, { selected: tick.on, tap: tick.tap });
});

interface Place {
  index: number;
  info?: SkyBook | undefined;
}
export class LayBookChange extends TipsCmn<fuwenbeibaoUI, Place> {
  static getMe = once(() => new LayBookChange(fuwenbeibaoUI));
  override onOpen = this.whileOpen({
    UIE_RUNEUPDATE: () => this.Redraw(),
    '3.61': ({ thecode }) => thecode || this.TurnOff(),
    '3.78': ({ thecode }) => thecode || this.TurnOff(),
  });
  /** Of the hero in the window: for one of his places, and instead of what he wears there. */
  Open(index: number, info?: SkyBook) {
    return this.open({ index, info });
  }
  override Draw({ index, info }: Place) {
    const { ui } = this;
    const runes = sorted(MgrBook.getMe().runeBag, ({ tpl }) => -(tpl?.score ?? 0));
    ui.boxEquip.dataSource = info && { rune: info, oper: { label: '卸下', tap: () => takeOff(info.onlyid) } };
    ui.listBag.array = runes.map((rune) => ({ rune, oper: { label: '佩戴', tap: () => wear(rune.onlyid, index) } }));
    ui.imgNothing.visible = !runes.length;
  }
}
