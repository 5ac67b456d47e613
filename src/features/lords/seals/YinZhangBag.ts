// The seals that are not worn: one of them is chosen for a place.
import { yinzhangbeibaoUI } from '#gen/ui';
import { AttrKind, Cmd, cell, once, QualityDefine, sendOnce, showIcon, TipsCmn, ToXing } from '#kit';
import { Ask, asItem, baseOf, bestFirst, levelOf, type Seal, Seals, scoreOf } from './seals.ts';

interface Choice {
  seal: Seal;
  /** What is done with it; a worn one is taken off. */
  worn: boolean;
  act(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    YinZhangBagCell: Choice;
  }
}
/** The result when a third one of its kind was to be worn. */
const ALIKE = 8;
export class YinZhangBag extends TipsCmn<yinzhangbeibaoUI, number> {
  static getMe = once(() => new YinZhangBag(yinzhangbeibaoUI));

  /** It stays for another choice when two of the kind are worn. */
  override onOpen = this.whileOpen({ '2.6:3.192': ({ dwRet }) => dwRet !== ALIKE && this.TurnOff() });

  override Draw(place: number) {
    const { ui } = this;
    const { bag } = Seals.getMe();
    const worn = Seals.getMe().at(place);
    const choice = (seal: Seal): Choice => ({
      seal,
      worn: seal === worn,
      act: () => sendOnce(Cmd.seal, { optype: seal === worn ? Ask.TakeOff : Ask.Wear, parm1: seal.oid, parm2: place }),
    });
    ui.boxEquip.visible = worn !== undefined;
    if (worn) ui.boxEquip.dataSource = choice(worn);
    ui.listBag.array = bag.toSorted(bestFirst).map(choice);
    ui.listBag.visible = bag.length > 0;
    ui.labNone.visible = !bag.length;
  }
}
cell('YinZhangBagCell', (k, { seal, worn, act }) => {
  showIcon(k.ctn, asItem(seal));
  const { name = '', pinzhi = 0, starlev = 0 } = baseOf(seal.baseid) ?? {};
  k.name.text = name + (seal.intenlev ? `+${seal.intenlev}` : '');
  k.name.color = QualityDefine.GetColorBigIn(pinzhi);
  k.labScore.text = `${ToXing(starlev)}　评分 ${scoreOf(seal)}`;
  k.labLord.text = (levelOf(seal.baseid, seal.intenlev)?.zgdec ?? [])
    .map(({ type, value }) => `${AttrKind.GetAttrName(type)} +${AttrKind.GetAttrShowStr(type, value)}`)
    .join('  ');
  k.btnOper.visible = !worn;
  k.btnOper1.visible = worn;
  k.btnOper.tap = k.btnOper1.tap = act;
});
