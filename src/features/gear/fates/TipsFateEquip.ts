// What could go into a hero's place for fate stones.
import { yunshigenghuanUI } from '#gen/ui';
import { cell, type EntityCard, FlowTextUtils, GlobalRef, LT, once, onlyLent, showIcon, TipsCmn, ToLev } from '#kit';
import { clashes, type Fate, itemOf, placesFor, ranked, rowOf, scoreOf } from '../fateStones.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';

/**
 * Without equip the place is empty, and the window then offers just the stones of the bag.
 */
interface Place {
  index: number;
  equip?: Fate;
}
declare module '#gen/ui' {
  interface CellRecords {
    FateEquipCell: { stone: Fate; index: number; hero: EntityCard | undefined; worn: boolean };
  }
}
cell('FateEquipCell', (k, { stone, index, hero, worn }) => {
  const { onlyId = 0 } = stone;
  const tpl = rowOf(stone);
  const icon = showIcon(k.ctn, itemOf(stone));
  if (icon) icon.mouseEnabled = false;
  k.name.text = `${tpl?.name ?? ''}·${ToLev(stone.level)}`;
  k.rank.text = LT('战力：#100495') + scoreOf(stone);
  k.attrs.array = tpl?.attr ?? [];
  k.use.visible = !worn;
  // The stone in the place being changed does not count, as it is about to leave. So a stone may
  // be swapped for another of its own type, but not worn beside one in another place.
  const isTaken = hero !== undefined && clashes(stone, hero, index);
  k.use.disabled = !hero;
  // A clash merely greys the button, so that a tap can still explain the reason. Without a hero
  // there is nothing to explain, and the button is disabled.
  k.use.gray = isTaken;
  k.use.tap = () => {
    if (isTaken) return FlowTextUtils.message('同类型的命格只能佩戴一颗');
    MgrMingGeEquip.getMe().Op_TakeOn(onlyId, index);
    TipsFateEquip.getMe().TurnOff();
  };
  k.drop.visible = worn;
  k.drop.tap = () => {
    MgrMingGeEquip.getMe().Op_TakeOff(onlyId);
    TipsFateEquip.getMe().TurnOff();
  };
});

export class TipsFateEquip extends TipsCmn<yunshigenghuanUI, Place> {
  static getMe = once(() => new TipsFateEquip(yunshigenghuanUI));
  override CanOpen() {
    return !onlyLent(GlobalRef.MgrHeroLay.card);
  }
  override Draw({ index, equip }: Place) {
    const { ui } = this;
    const hero = GlobalRef.MgrHeroLay.card;
    // Stars are not checked here, because FatePage answers a tap on a locked empty place with a
    // message and does not open this window.
    const fitting = MgrMingGeEquip.getMe().BagInfo.filter((stone) => placesFor(stone).includes(index) && !rowOf(stone)?.isExpProp);
    ui.boxEquip.dataSource = equip && { stone: equip, index, hero, worn: true };
    ui.listEquip.array = ranked(fitting).map((stone) => ({ stone, index, hero, worn: false }));
    ui.imgNil.visible = !equip && !fitting.length;
  }
}
