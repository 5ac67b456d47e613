// The page of the hero window for his fate stones, and the bag of those that nobody wears.
import type { CardFateItem, Id } from '#gen/net';
import { yunshiUI } from '#gen/ui';
import {
  AttrKind,
  AttrUtils,
  cell,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  FunctionID,
  GlobalID,
  GlobalRef,
  HeroPage,
  HeroTab,
  LT,
  notYet,
  once,
  sendOnce,
  showIcon,
  ToLev,
  ToXing,
} from '#kit';
import { COMMON, FAIRY, type Fate, GetMGLb, given, itemOf, openGrid, placeFor, ranked, scoreOf, wearerOf } from './stones.ts';
import { TipMingGe } from './TipMingGe.ts';
import { TipsFateEquip } from './TipsFateEquip.ts';

/** The global value with the room of the bag. */
const ROOM = 72,
  SHOWN = 4,
  /** What the shop sells them by. */
  SHOP = [1, 9] as const;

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
declare module '#refs' {
  interface ShownHero {
    fates?: readonly Pick<CardFateItem, 'baseId' | 'level' | 'cellIndex'>[];
  }
}
cell('FateEquipedGrid', (k, { index, hero, stone, star, better }, self) => {
  const locked = !stone && hero.Star < star,
    icon = showIcon(k.ctn, stone && itemOf(stone));
  if (icon) icon.mouseEnabled = false;
  k.tip.visible = better;
  k.lock.visible = locked;
  k.lev.text = stone ? ToLev(stone.level) : locked ? ToXing(star) + LT(100648) : '';
  self.tap = () => {
    if (stone) TipMingGe.getMe().open({ ...stone, way: 'place' });
    else if (locked) FlowTextUtils.message(LT(100778) + ToXing(star) + LT(100648));
    else TipsFateEquip.getMe().open({ index });
  };
});

export class MgrMingGeEquip extends HeroPage<yunshiUI> {
  static getMe = once(() => new MgrMingGeEquip(yunshiUI, HeroTab.Fate));
  /** What nobody wears. */
  BagInfo: readonly CardFateItem[] = [];
  override on = this.msgs({
    '3.68': ({ infos }) => {
      this.BagInfo = infos;
      this.ChkRD();
      this.Redraw();
    },
    formatrefresh: () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayDetails?.ShowMe(this.hero, given(this.hero.Fates)),
    btnRoutte: () => GlobalRef.s_LieMing?.TurnOn() ?? notYet('占卜'),
    btnShop: () => GlobalRef.s_ShopMgr?.OpenType(...SHOP) ?? notYet('运势商店'),
  });
  override MgrInit() {
    AttrUtils.bindFuncExt(1, (id) => given(EntityCardMgr.getMe().getCard(id)?.Fates ?? []));
    AttrUtils.bindFuncExt(3, ({ fates = [] }) => given(fates));
  }
  override CanOpen() {
    return GlobalRef.s_FOpen?.LayCanOpen(FunctionID.FID_Yunshi) ?? true;
  }
  get #open() {
    return GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Yunshi) ?? true;
  }
  /** Whether the bag has a stone that he could wear. */
  override canDo(hero: EntityCard) {
    return this.#open && this.BagInfo.some((stone) => placeFor(stone, hero) !== undefined);
  }
  GetMGTip(hero: EntityCard) {
    return this.canDo(hero);
  }
  override ChkRD = () => {
    this.dot(
      (GlobalRef.s_FormationMgr?.GetHerosInType(0) ?? []).some((hero) => this.canDo(hero)),
      'RedEm_Yunshi9',
    );
  };

  get openGrid() {
    return openGrid();
  }
  GetMGLb(id: number, level?: number) {
    return GetMGLb(id, level);
  }
  GetItmLB(id: number) {
    return itemOf({ baseId: id, level: 1 }).baseInfo;
  }
  /** All that the player has, those first that heroes wear. */
  getAllBag(): readonly CardFateItem[] {
    return [...ranked(EntityCardMgr.getMe().Cards.flatMap(({ Fates }) => Fates)), ...ranked(this.BagInfo)];
  }
  get maxsize() {
    return GlobalID.getVal(ROOM);
  }
  IsEquiped(stone: Id) {
    return wearerOf(stone) !== undefined;
  }
  MGInCard(stone: Id): Id {
    return wearerOf(stone)?.OnlyID ?? -1;
  }
  OpenByOID(hero: Id) {
    GlobalRef.MgrHeroLay?.OpenCardTabByOid(hero, HeroTab.Fate);
  }
  Op_TakeOn(onlyId: Id, cellIndex: number) {
    sendOnce('3.70', { onlyId, cellIndex, cardonlyid: GlobalRef.MgrHeroLay?.currID ?? 0 }, '3.68');
  }
  Op_TakeOff(onlyId: Id) {
    const cardonlyid = this.MGInCard(onlyId);
    if (cardonlyid !== -1) sendOnce('3.71', { onlyId, cardonlyid }, '3.68');
  }

  override Draw(hero: EntityCard) {
    const { ui } = this,
      stars = openGrid(),
      places = hero.isTryUse ? [] : this.BagInfo.flatMap((stone) => placeFor(stone, hero) ?? []),
      better = (place: number) => (FAIRY.includes(place) ? FAIRY : COMMON).some((other) => places.includes(other)),
      gains = AttrKind.GetRoundAttr(given(hero.Fates)).slice(0, SHOWN),
      none = { type: 0, value: 0, words: `${LT(100031)} ?` };
    for (const [index, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6, ui.box7].entries()) {
      const stone = hero.Fates.find(({ cellIndex }) => cellIndex === index),
        star = stars[index] ?? 0;
      box.dataSource = { index, hero, stone, star, better: !stone && hero.Star >= star && better(index) };
    }
    ui.labCP.text = String(Math.round(hero.Fates.reduce((sum: number, stone: Fate) => sum + scoreOf(stone), 0)));
    ui.listAttrs.array = Array.from({ length: SHOWN }, (_, n) => gains[n] ?? none);
    ui.labSize.text = `${this.BagInfo.length}/${this.maxsize}`;
    ui.listBag.array = ranked(this.BagInfo).map((stone) => ({ stone, way: 'bag' }));
  }
}
