// The list of the player's heroes.
import type { Id } from '#gen/net';
import { TplCardBag } from '#gen/tables';
import { kapaibeibaoUI } from '#gen/ui';
import {
  appear,
  askAnew,
  askCost,
  CardCampType,
  CardUtils,
  Cmd,
  CommonColor,
  campTabs,
  cell,
  clock,
  cStr,
  device,
  type EntityCard,
  EntityCardMgr,
  EntityLeadroleMgr,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type HeroRecord,
  html,
  LT,
  once,
  ResTypeEm,
  raise,
  row,
  send,
  sendOnce,
  set,
  showHero,
  sorted,
  stageMgr,
  TabPage,
} from '#kit';

/** Frames until all that comes together has come. */
const SETTLED = 20;
/** Milliseconds that a frame can spare. */
const SLICE = 8;
/** Asks whom the lord has in his command. */
const COMMAND = 4;
/** Stars from which on a hero has a golden frame. */
const GLORIOUS = 11;
/** The line-up that fights for the player. */
const MAIN = 0;
const { CC_Brown_L: BROWN, CC_Lianghuang: GOLD } = CommonColor;

export class MgrCardStore extends TabPage<kapaibeibaoUI> {
  static getMe = once(() => new MgrCardStore(kapaibeibaoUI, { father: 's_CardFMgr', box: 'boxContent', index: 0 }));
  #maxStar = 0;
  /** Who was listed last, by unique id. */
  #order: readonly Id[] = [];
  #seated: ReadonlySet<Id> = new Set();
  #camp = () => CardCampType.CardCampType_ALL as number;

  override on = this.msgs({
    '3.37': (b) => {
      if (b.thecode) return;
      set(GlobalData, { BagBuyTime: b.finalbuytime, BagSize: b.finalherobagsize });
      this.Redraw();
    },
    '3.46': ({ cardinfo }) => {
      this.maxStar = EntityCardMgr.getMe().FindByOnlyID(cardinfo?.cardonlyid ?? 0)?.Star ?? 0;
      this.Redraw();
      this.#checkSoon();
    },
    '3.110': ({ slotInfo }) => {
      this.#seated = new Set(slotInfo.flatMap(({ cardInfo }) => cardInfo?.cardonlyid ?? []));
      this.Redraw();
    },
    '2.47': () => this.#checkSoon(),
    '2.2': () => this.#checkSoon(),
    ownedChanged: () => this.#checkSoon(),
    formatrefresh: () => this.ChkCardRD(),
    '2.6:3.122': ({ dwRet, nParam1 }) => dwRet || FlowTextUtils.message([LT('英雄已锁定'), LT('已解锁')][nParam1] ?? ''),
  });
  override onOpen = this.whileOpen({
    bagRefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    formatrefresh: () => this.Redraw(),
  });
  override tap = this.taps({
    imgAdd: () => this.buySlots(),
    btnFormat: () => {
      GlobalRef.s_FormationMgr.Open(MAIN);
      if (GlobalRef.l_tongyu1.FuncOp()) send(Cmd.commandSlots, { optype: COMMAND });
    },
    btnFashionShop: () => GlobalRef.s_FashionShop.TurnOn(),
    btnRecomm: () => GlobalRef.LayRecomHero.TurnOn(),
  });

  /** The highest star that any hero of the player ever had. */
  get maxStar() {
    return this.#maxStar;
  }
  set maxStar(star: number) {
    if (star <= this.#maxStar) return;
    this.#maxStar = star;
    raise('glevChange');
  }
  override InitLay() {
    this.#camp = campTabs(this.ui.tabBelong, () => {
      this.DrawUI();
      this.ui.listItems.scrollTo(0);
      appear(this.ui.listItems);
    });
  }
  override Opened() {
    send(Cmd.crystal); // who sits in the crystal
    this.ui.tabBelong.selectedIndex = 0;
    this.ChkCardRD();
  }
  override Closed() {
    this.ui.tabBelong.selectedIndex = -1;
    for (const hero of EntityCardMgr.getMe().Cards) hero.isNew = false;
  }
  override uncovered() {
    this.Redraw();
  }
  /** Lies still under the window of a hero: his neighbours there are those that the player last saw here. */
  override DrawUI() {
    if (GlobalRef.MgrHeroLay.isOpen && !stageMgr.isTop(GlobalRef.s_CardFMgr)) return;
    const { listItems, imgNil, labGrid, imgAdd } = this.ui;
    const heroes = EntityCardMgr.getMe();
    const camp = this.#camp();
    const shown = this.SortShowArr([...heroes.GetCampCards(camp), ...heroes.lent.filter((hero) => ofCamp(hero, camp))]);
    for (const hero of shown) hero.isSJ = this.#seated.has(hero.OnlyID);
    this.#order = shown.map(({ OnlyID }) => OnlyID);
    listItems.array = shown;
    imgNil.visible = !shown.length;
    labGrid.text = `${heroes.Cards.length}/${GlobalData.BagSize}`;
    imgAdd.visible = this.#nextSlots !== undefined;
  }
  /** The next or previous one in the list that the player last saw; deputies are shown by those whom they serve. */
  beside(hero: Id, by: 1 | -1) {
    const alone = this.#order.filter((id) => EntityCardMgr.getMe().getCard(id) && !GlobalRef.s_FJGrid.isSISCard(id));
    const at = alone.indexOf(hero);
    return at < 0 ? undefined : EntityCardMgr.getMe().getCard(alone[at + by] ?? 0);
  }
  #checkSoon() {
    clock.onceInFrames(SETTLED, this, () => this.ChkCardRD(), { key: 'soon' });
  }
  /** Asks for every hero whether something can be done for him, as many in a frame as it can spare. */
  ChkCardRD() {
    const heroes = [...EntityCardMgr.getMe().Cards];
    const tips = CardUtils.getMe();
    let any = false;
    const slice = () => {
      for (const end = device.now() + SLICE; heroes[0] && device.now() < end; ) any = tips.ChkRD(heroes.shift()!) || any;
      if (heroes.length) return;
      clock.clear(this, 'tips');
      this.dot(any, 'RedEm_KapaiBag');
      this.Redraw();
    };
    clock.loopFrames(1, this, slice, { key: 'tips' });
  }
  SortShowArr(heroes: readonly EntityCard[]) {
    const { s_FormationMgr, s_FJGrid } = GlobalRef;
    const lords = EntityLeadroleMgr.getMe();
    return sorted(
      heroes,
      (hero) => !hero.isTryUse,
      (hero) => hero.Camp === CardCampType.CardCampType_HUNDUN || !s_FormationMgr.IsInFormationType(hero.OnlyID, MAIN),
      (hero) => !s_FormationMgr.isAssistCard(hero.OnlyID),
      (hero) => (lords.findLeadroleHeroByCardonlyid(hero.OnlyID) ? 1 : s_FJGrid.isSISCard(hero.OnlyID) ? 0 : 2),
      (hero) => -hero.Star,
      (hero) => -hero.Lev,
      (hero) => hero.Camp,
      (hero) => -hero.strength,
      (hero) => hero.CardID,
    );
  }
  get #nextSlots() {
    return row(TplCardBag, { id: GlobalData.BagBuyTime + 1 });
  }
  buySlots() {
    const next = this.#nextSlots;
    if (!next) return;
    const { cost, grid } = next;
    const desc = html`${cStr(LT('是否花费#100853'), BROWN, 24)}${cStr(cost + LT('元宝'), GOLD, 24)}${cStr(LT('扩充') + grid + LT('格英雄背包？'), BROWN, 24)}`;
    askCost({ desc, cost: { coinType: ResTypeEm.RTE_YB, cost } }, () =>
      next === this.#nextSlots ? sendOnce(Cmd.buyHeroRoom, {}) : askAnew(() => this.buySlots()),
    );
  }
}
const ofCamp = (hero: EntityCard, camp: number) => camp === CardCampType.CardCampType_ALL || hero.Camp === camp;

declare module '#gen/ui' {
  interface CellRecords {
    CardGridBig: HeroRecord;
  }
}
cell('CardGridBig', (k, hero, self) => {
  showHero(k, hero, self);
  k.icon.skin = hero.Tpl?.bigIcon || k.icon.skin;
  self.tap = k.icon.tap; // also beside the picture
  k.coloreff.visible = hero.Star >= GLORIOUS;
  k.imgNew.visible = hero.isNew;
  k.imgClock.visible = hero.isTryUse;
});
