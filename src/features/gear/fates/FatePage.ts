// The page of the hero window for his fate stones, with the bag of those that nobody wears.
import type { CardFateItem } from '#gen/net';
import { yunshiUI } from '#gen/ui';
import {
  AttrKind,
  cell,
  type EntityCard,
  FlowTextUtils,
  FunctionID,
  GlobalRef,
  HeroPage,
  HeroTab,
  LT,
  once,
  showIcon,
  ToLev,
  ToXing,
} from '#kit';
import { COMMON, FAIRY, type Fate, given, itemOf, openGrid, placeFor, ranked, scoreOf } from '../fateStones.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';
import { TipMingGe } from './TipMingGe.ts';
import { TipsFateEquip } from './TipsFateEquip.ts';

/**
 * The attribute list keeps this many lines whatever the hero gains: Draw cuts longer lists and
 * fills shorter ones with a placeholder.
 */
const SHOWN = 4;
/** What the shop sells them by. */
const SHOP = [1, 9] as const;

interface Place {
  index: number;
  hero: EntityCard;
  stone: CardFateItem | undefined;
  /** The stars that it takes. */
  star: number;
  /** The bag has something for it. */
  better: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    FateEquipedGrid: Place;
  }
}
// A place is taken, locked or free, in that order. The stone is looked at first, so a worn stone
// is shown even where the hero's stars fall short of the place, and the three taps follow the same
// order.
cell('FateEquipedGrid', (k, { index, hero, stone, star, better }, self) => {
  const locked = !stone && hero.Star < star;
  showIcon(k.ctn, stone && itemOf(stone));
  k.tip.visible = better;
  k.lock.visible = locked;
  k.lev.text = stone ? ToLev(stone.level) : locked ? ToXing(star) + LT('解锁') : '';
  self.tap = () => {
    if (stone) TipMingGe.getMe().open({ ...stone, way: 'place' });
    else if (locked) FlowTextUtils.message(LT('英雄#100778') + ToXing(star) + LT('解锁'));
    else TipsFateEquip.getMe().open({ index });
  };
});

export class FatePage extends HeroPage<yunshiUI> {
  static getMe = once(() => new FatePage(yunshiUI, HeroTab.Fate));
  override fun = FunctionID.FID_Yunshi;
  override onOpen = this.whileOpen({ '3.68': () => this.Redraw() });
  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayDetails.ShowMe(this.hero, given(this.hero.Fates)),
    btnRoutte: () => GlobalRef.s_LieMing.TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(...SHOP),
  });
  override canDo(hero: EntityCard) {
    return MgrMingGeEquip.getMe().GetMGTip(hero);
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const { BagInfo, maxsize } = MgrMingGeEquip.getMe();
    const stars = openGrid();
    // The stones that fit nowhere drop out here. The fallback has to be ??, since place 0 is a
    // valid answer that || would throw away. A hero on trial gets no hints at all.
    const places = hero.isTryUse ? [] : BagInfo.flatMap((stone) => placeFor(stone, hero) ?? []);
    // placeFor names just the first free place, so a hint for one place holds for its whole group.
    // A stone that could go into place 0 also marks place 3 if that is open and empty, but not
    // place 4, which belongs to FAIRY.
    const better = (place: number) => (FAIRY.includes(place) ? FAIRY : COMMON).some((other) => places.includes(other));
    const gains = AttrKind.GetRoundAttr(given(hero.Fates)).slice(0, SHOWN);
    const none = { type: 0, value: 0, words: `${LT('未知')} ?` };
    // The boxes count from 1 and the places from 0, so box1 shows the stone whose cellIndex is 0.
    for (const [index, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6, ui.box7].entries()) {
      const stone = hero.Fates.find(({ cellIndex }) => cellIndex === index);
      const star = stars[index] ?? 0;
      box.dataSource = { index, hero, stone, star, better: !stone && hero.Star >= star && better(index) };
    }
    // Rounded once after summing, so that the fractions of several stones add up instead of being
    // lost one by one.
    ui.labCP.text = String(Math.round(hero.Fates.reduce((sum: number, stone: Fate) => sum + scoreOf(stone), 0)));
    ui.listAttrs.array = Array.from({ length: SHOWN }, (_, n) => gains[n] ?? none);
    ui.listAttrs.visible = gains.length > 0;
    ui.labNone.visible = !gains.length;
    ui.labSize.text = `${BagInfo.length}/${maxsize}`;
    ui.listBag.array = ranked(BagInfo).map((stone) => ({ stone, way: 'bag' }));
  }
}
