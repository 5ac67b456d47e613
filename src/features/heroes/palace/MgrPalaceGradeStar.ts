// Promotes heroes of the lower stars, whoever of them the player has.
import { TblCard, TplCardStar } from '#gen/tables';
import { yingxiongshendianzi1UI } from '#gen/ui';
import {
  AttrKind,
  CardCampType,
  CardJobDefine,
  Cmd,
  campTabs,
  cell,
  EntityCard,
  EntityCardMgr,
  FeatureUtils,
  FlowTextUtils,
  GlobalRef,
  getMaxIns,
  getMaxLev,
  HeroPicker,
  HeroPrice,
  LT,
  once,
  row,
  rows,
  sendOnce,
  showFigure,
  showPicture,
  sorted,
  TabPage,
  ToLev,
} from '#kit';
import { slotsOf } from '../CardStarBox.ts';
import '../NVCell.ts';
import { LayGradeStarSucc } from './LayGradeStarSucc.ts';
import { TipBasicHeroInfo } from './TipBasicHeroInfo.ts';

/** Kind of the palace's rows. */
const BY_PALACE = 1;
/** The grade in which it shows what a hero becomes. */
const GRADE = 6;
/** How the server says yes. */
const DONE = 11;

/**
 * One promotion of the table with the hero it leads to. tpl.id is the CardID of the copies who may
 * be promoted, and it is also the key by which a row is found again after the list has been
 * rebuilt.
 */
interface Promotion {
  readonly tpl: TplCardStar;
  /** What he becomes, grown up. */
  readonly next: EntityCard;
}
/**
 * How far the player is with a promotion. have reaches total only when ready is true, so the bar
 * of a row that cannot be paid for is never full.
 */
interface Ready extends Promotion {
  have: number;
  total: number;
  ready: boolean;
}
/**
 * Rows whose newID leads to no card, or to one without a star, drop out here, so whoever uses a
 * promotion may rely on next being there.
 */
const promotions = once(() =>
  rows(TplCardStar, { way: BY_PALACE }).flatMap((tpl): Promotion[] => {
    const star = row(TblCard, { id: tpl.newID })?.star;
    return star ? [{ tpl, next: new EntityCard({ cardid: tpl.newID, insqua: GRADE, lev: getMaxLev(getMaxIns(star), star) }) }] : [];
  }),
);
const free = (hero: EntityCard) => hero.DisMiss() === 0;
/** Whoever may be promoted: the one who has come farthest first. */
const copiesOf = ({ tpl }: Promotion) =>
  sorted(
    EntityCardMgr.getMe().GetCardByID(tpl.id),
    (h) => !free(h),
    ({ Lev }) => -Lev,
  );
const priceOf = ({ tpl: { cost1, cost2 } }: Promotion, hero = 0) => HeroPrice.of(cost1, cost2, hero);
/**
 * Takes the first free copy, who has the highest level because copiesOf sorts so, and reckons the
 * price for him. If two others and one copy are needed, total is 1 + 2 + 1 = 4. With the hero and
 * one of the others at hand, have is 2. If everything seems to be there but the price is not
 * payable, have stops at 3.
 */
function readiness(one: Promotion): Ready {
  const [hero] = copiesOf(one).filter(free);
  const price = priceOf(one, hero?.OnlyID);
  // The sum starts at 1 for the hero himself, who is not among the needs of the price.
  const total = price.needs.reduce((sum, { count }) => sum + count, 1);
  const ready = hero !== undefined && price.payable;
  return { ...one, total, ready, have: ready ? total : Math.min(price.there + Number(hero !== undefined), total - 1) };
}

export class MgrPalaceGradeStar extends TabPage<yingxiongshendianzi1UI> {
  /**
   * The father's name must stay the one under which index.ts provides ManagerCardPalace.
   */
  static getMe = once(() => new MgrPalaceGradeStar(yingxiongshendianzi1UI, { father: 's_ShenDian', box: 'boxContent', index: 0 }));
  /**
   * Stands for every camp until InitLay puts the reader of the tabs in its place.
   */
  #camp = () => CardCampType.CardCampType_ALL as number;
  #all: readonly Ready[] = [];
  /** Those of the chosen camp. */
  #listed: readonly Ready[] = [];
  /** By the row of the hero who is promoted. */
  #shown = 0;
  /**
   * OnlyID of the copy who is to be promoted, 0 while there is none.
   */
  #hero = 0;
  /**
   * Holds whom the player has chosen to give, so it must outlive a redraw; #choose alone replaces
   * it.
   */
  #price = new HeroPrice([]);

  /**
   * Runs by way of later, so the page may have been closed since the event came; that is why
   * isOpen is asked here.
   */
  #reckon = () => {
    if (!this.isOpen) return;
    this.#all = promotions().map(readiness);
    this.#list();
  };
  /** The first that is ready is chosen, until the player says otherwise. */
  #list() {
    const camp = this.#camp();
    const shown = this.#all.filter(({ next }) => camp === CardCampType.CardCampType_ALL || next.Camp === camp);
    const { ui } = this;
    const tips = [ui.tip0, ui.tip1, ui.tip2, ui.tip3, ui.tip4, ui.tip5, ui.tip6, ui.tip7];
    // False sorts before true, so the ready ones lead; then come camps upwards, and stars and
    // CardID downwards.
    this.#listed = sorted(
      shown,
      ({ ready }) => !ready,
      ({ next }) => next.Camp,
      ({ next }) => -next.Star,
      ({ next }) => -next.CardID,
    );
    // tip0 looks at every camp, tip1 at camp 0, tip2 at camp 1 and so on. They are reckoned from
    // #all, so the chosen tab does not change them.
    for (const [n, tip] of tips.entries()) tip.visible = this.#all.some(({ ready, next }) => ready && (!n || next.Camp === n - 1));
    // #chosen is looked up in the list just made, so the row passed on carries the new numbers.
    // With an empty list, undefined is passed, which #choose understands.
    this.#choose(this.#chosen ?? this.#listed[0]);
  }

  /**
   * The success page shows the hero as the table foretells him, not the copy the player now has.
   * An id without a promotion opens nothing.
   */
  override on = this.msgs({
    '2.6:3.56': ({ dwRet, nParam1 }) => {
      const done = dwRet === DONE && this.isOpen ? promotions().find(({ tpl }) => tpl.id === nParam1) : undefined;
      if (done) LayGradeStarSucc.getMe().open({ tpl: done.tpl, card: done.next });
    },
  });
  override onOpen = this.whileOpen({
    bagRefresh: () => this.later(this.#reckon),
    cardrefresh: () => this.later(this.#reckon),
    formatrefresh: () => this.later(this.#reckon),
  });
  override tap = this.taps({
    btnDetail: () => this.#chosen && TipBasicHeroInfo.getMe().open(this.#chosen.next),
    btnDone: () => this.#promote(),
  });
  /**
   * Derived from #listed each time, so it is undefined as soon as the row is not in the list.
   */
  get #chosen() {
    return this.#listed.find(({ tpl }) => tpl.id === this.#shown);
  }
  override InitLay() {
    this.#camp = campTabs(this.ui.tabBelong, () => {
      // Must come before #list: otherwise a row that is listed under the new tab as well would
      // stay chosen instead of the first.
      this.#shown = 0;
      this.#list();
      this.ui.listCard.scrollTo(0);
    });
  }
  override Opened() {
    // Has to be filled before the tab is set, because the callback of the tabs lists from #all.
    this.#all = promotions().map(readiness);
    this.ui.tabBelong.selectedIndex = 0;
  }
  override Closed() {
    // Takes the selection away, so that setting it to 0 on the next opening is a change again.
    this.ui.tabBelong.selectedIndex = -1;
  }
  /** Whom the player has chosen for it stays, as long as nothing holds him. Once he is promoted, the others are to be chosen anew, too. */
  #choose(one: Promotion | undefined) {
    const { id = 0 } = one?.tpl ?? {};
    const copies = one ? copiesOf(one).filter(free) : [];
    const before = copies.find(({ OnlyID }) => OnlyID === this.#hero);
    // A new price forgets whoever was chosen for the old one. That happens for another row, and
    // when the hero is no longer among the free copies. A #hero of 0 does not count as a loss, so
    // a row without a copy keeps its price.
    if (id !== this.#shown || (this.#hero && !before)) this.#price = one ? priceOf(one) : new HeroPrice([]);
    this.#shown = id;
    this.#promoted(before ?? copies[0]);
  }
  /** The others are chosen for him, as far as it does not matter who they are. */
  #promoted(hero: EntityCard | undefined) {
    // The price must know the hero before fill chooses the others for him, and both fields must
    // name the same one.
    this.#hero = this.#price.hero = hero?.OnlyID ?? 0;
    this.#price.fill();
    this.Redraw();
  }
  /**
   * Looks the hero up anew, as he may have gone since the last drawing. The price itself tells the
   * player if somebody is still to be chosen.
   */
  #promote() {
    const hero = EntityCardMgr.getMe().FindByOnlyID(this.#hero);
    if (!hero) return FlowTextUtils.messageLocal('材料不足');
    if (GlobalRef.s_FJGrid.isSISCard(hero.OnlyID)) return FlowTextUtils.messageLocal('该英雄是副将，无法升星');
    return this.#price.spend((request) => sendOnce(Cmd.raiseStar, { HeroOnlyId: hero.OnlyID, ...request }, `hero ${hero.OnlyID}`));
  }

  override DrawUI() {
    const { ui } = this;
    const chosen = this.#chosen;
    ui.listCard.array = this.#listed.map((one) => ({ ...one, chosen: one === chosen, choose: () => this.#choose(one) }));
    ui.imgNil.visible = !this.#listed.length;
    ui.boxHero.visible = ui.boxNeed.visible = chosen !== undefined;
    if (!chosen) return;
    const { next, tpl } = chosen;
    const hero = EntityCardMgr.getMe().FindByOnlyID(this.#hero);
    // The hero takes the first slot, in the same shape as those of slotsOf. For a next of four
    // stars, the slot asks for one hero of three.
    const himself = {
      need: { card: tpl.id, camp: next.Camp, star: next.Star - 1, count: 1 },
      chosen: hero ? [{ key: hero.OnlyID, of: hero }] : [],
      choose: () =>
        HeroPicker.getMe().pick(
          ({ CardID }) => CardID === chosen.tpl.id,
          (one) => this.#promoted(one),
          LT('请选择英雄#101140'),
          { best: true },
        ),
    };
    ui.labName.text = next.fullName;
    ui.labLev.text = ToLev(next.Lev);
    ui.labPosition.text = next.Tpl?.jobName ?? '';
    ui.listStar.Star = next.Star;
    showPicture(ui.imgIcon, CardCampType.getCampIconName(next.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(next.job));
    showFigure(ui.boxModel, FeatureUtils.getUIModel(next.ModelUI));
    ui.listAttr.array = AttrKind.GetRoundAttr(next.Attrs).map(({ type, value }) => ({
      name: AttrKind.GetAttrName(type),
      value: AttrKind.GetAttrShowStr(type, value),
    }));
    // Looks at every copy, also those who are held, not just at the one to be promoted.
    ui.labHeld.visible = copiesOf(chosen).some(({ OnlyID }) => GlobalRef.s_FormationMgr.IsInFormation(OnlyID));
    ui.listCardStar.array = [himself, ...slotsOf(this.#price, () => this.Redraw())];
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    CardUpGrid: Ready & { chosen: boolean; choose(): void };
  }
}
// total is at least 1, as the hero counts himself, so the division holds even for a promotion that
// needs nobody else.
cell('CardUpGrid', (k, { next, have, total, ready, chosen, choose }, self) => {
  k.card.dataSource = next;
  k.card.mouseEnabled = false;
  k.prog.value = have / total;
  k.num.text = `${have}/${total}`;
  k.tip1.visible = ready;
  k.select.visible = chosen;
  self.tap = choose;
});
