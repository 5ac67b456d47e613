// Replacement: a hero becomes another one of his star, for copies of that one.
import { TblCard, TplCardTran } from '#gen/tables';
import { jicheng1UI } from '#gen/ui';
import {
  askReturns,
  CardCampType,
  CardJobDefine,
  Cmd,
  campTabs,
  cardItem,
  cell,
  EntityCard,
  EntityCardMgr,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalID,
  getBackItems,
  greyWhileAsked,
  HeroPicker,
  HeroPrice,
  heroIcon,
  html,
  LayGotItm,
  LT,
  lacks,
  lostWith,
  noted,
  once,
  Places,
  raisedOf,
  richText,
  row,
  rows,
  sendOnce,
  showFigure,
  showPicture,
  sorted,
  summed,
  TabPage,
  TipBox,
  ToLev,
  tasksDone,
} from '#kit';
import '../CardStarBox.ts';

/** Who becomes whom: what he has asked for stays as he has chosen it. */
const CHOICE = 'replacement';
/** Global value: the item that it costs. */
const ITEM = 511;
/** Seconds that the player has to think about a free one. */
const THINKS = 5;
const { CardCampType_HUNDUN: CHAOS, isNor } = CardCampType;

/** How a hero is found first. */
const foundAs = (sign: number) => row(TblCard, { sign });
/**
 * The last rule for his star counts. Without one he is not offered for replacement at all.
 */
const ruleFor = ({ Star }: EntityCard) => rows(TplCardTran, { star: Star }).at(-1);
/** The four usual camps among themselves, chaos as well, and the two others. */
const groupOf = (camp: number) => (isNor(camp) ? 0 : camp === CHAOS ? 1 : 2);
/**
 * Only shown and released cards of the same star and camp group qualify, without his own card.
 * They become bare cards, since only their kind matters here.
 */
export function targetsOf({ Star: star, Camp, CardID }: EntityCard) {
  const all = rows(TblCard, { star }).filter((tpl) => tpl.isShow && tpl.putOut && tpl.id !== CardID && groupOf(tpl.camp) === groupOf(Camp));
  return sorted(
    all,
    ({ camp }) => camp,
    ({ sign }) => sign,
  ).map(({ id }) => new EntityCard({ cardid: id }));
}
/** Copies of the other that he takes: more, if star tasks have taken some of himself. */
export const copiesFor = (hero: EntityCard) =>
  (ruleFor(hero)?.cardCnt ?? 0) + tasksDone({ id: hero.CardID }, hero.Task).reduce((sum, { selfCnt }) => sum + selfCnt, 0);

/**
 * The pair of hero and target is changed only in #choose, which also builds the price anew; the
 * drawing reads all three. The hero is kept by his OnlyID and looked up each time, so a refresh of
 * the cards needs no more than a redraw.
 */
export class ManagerCardTrans extends TabPage<jicheng1UI> {
  static getMe = once(() => new ManagerCardTrans(jicheng1UI, { father: 's_ShenDian', box: 'boxContent', index: 4 }));
  override fun = FunctionID.FID_Yingxiongzhihuan;
  #camp = (): number => CardCampType.CardCampType_ALL;
  #who = 0;
  #target: EntityCard | undefined;
  /**
   * An empty price stands for "nothing to pay yet", so the drawing can read its needs before
   * anybody is chosen.
   */
  #price = new HeroPrice([]);
  readonly #places = new Places();

  override on = this.msgs({
    '2.128': ({ thecode }) => {
      if (thecode) return;
      // Shown before the choice is cleared, because target and level are read from it.
      if (this.isOpen && this.#target) LayGotItm.getMe().OpenLay([heroIcon(this.#target.CardID, this.#hero?.Lev)]);
      this.#choose(0);
    },
  });
  override onOpen = this.whileOpen({
    '2.47': () => this.#hero?.CardID === this.#target?.CardID && this.#choose(0), // the lost answer said yes
    bagRefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    formatrefresh: () => this.Redraw(),
  });
  override tap = this.taps({ btnTrans: () => this.#replace() });
  override InitLay() {
    const { listCard, boxTar, boxMat, btnTrans } = this.ui;
    // The same key goes with the request in #replace, which ties these parts to that request: the
    // pair cannot be changed while it is under way.
    greyWhileAsked(CHOICE, listCard, boxTar, boxMat, btnTrans);
    this.#camp = campTabs(this.ui.tabBelong, () => this.Redraw());
  }
  override Opened() {
    this.ui.tabBelong.selectedIndex = 0;
  }
  override Closed() {
    this.#places.forget();
    this.#choose(0);
  }
  /** Whom the player can give, the free ones with most stars first. */
  get #heroes() {
    // False sorts before true, so heroes who are held by something come last. Heroes on trial and
    // those without a rule are left out.
    const heroes = sorted(
      EntityCardMgr.getMe()
        .GetCampCards(this.#camp())
        .filter((hero) => !hero.isTryUse && ruleFor(hero)),
      (hero) => hero.DisMiss() !== 0,
      ({ Star }) => -Star,
      ({ Camp }) => Camp,
      ({ Sign }) => Sign,
    );
    return this.#places.keep(heroes, ({ OnlyID }) => OnlyID);
  }
  get #hero() {
    return EntityCardMgr.getMe().FindByOnlyID(this.#who);
  }
  /**
   * The hero's id must be set first, since #hero and with it the number of copies depend on it.
   * Without a hero or a target the price is empty. If the rule asks for 2 copies and finished star
   * tasks took 1 of himself, the price is 3 copies of the target as he is found first.
   */
  #choose(who: number, target?: EntityCard) {
    this.#who = who;
    this.#target = target;
    const copy = target && foundAs(target.Sign);
    this.#price = copy && this.#hero ? HeroPrice.of([{ id: copy.id, cnt: copiesFor(this.#hero) }], [], who) : new HeroPrice([]);
    this.#price.fill();
    this.Redraw();
  }
  #askTarget() {
    const hero = this.#hero;
    if (!hero) return FlowTextUtils.messageLocal('请先选择英雄#101142');
    // The list is made once for the hero of this moment, and the answer is stored with the same
    // hero's id, so target and hero fit together even if the picker stays open for a while.
    const kinds = targetsOf(hero).map(({ CardID }) => CardID);
    return HeroPicker.getMe().pickKind(
      () => kinds,
      (target) => this.#choose(hero.OnlyID, target),
      LT('请选择目标英雄'),
      this.#target?.CardID,
    );
  }
  #cost(hero: EntityCard) {
    return { itemID: GlobalID.getVal(ITEM), cost: ruleFor(hero)?.item ?? 0 };
  }
  #replace() {
    const hero = this.#hero;
    const target = this.#target;
    if (!hero || !target) return FlowTextUtils.messageLocal('请先选择英雄#101142');
    // The list differs by case: a free replacement names the target's CardID, a paid one the
    // OnlyIDs of the heroes who are given.
    const ask = (itemcards: number[]) => sendOnce(Cmd.replaceHero, { srconlyid: hero.OnlyID, itemcards }, CHOICE);
    // This comes before the checks of the price, so a free replacement needs neither copies nor
    // the item.
    if (hero.Tpl?.isFreeBack)
      return TipBox.STip(richText('确定将&0&免费置换为&1&吗？', hero.Name, target.Name), () => ask([target.CardID]), { wait: THINKS });
    if (!this.#price.paid) return FlowTextUtils.messageLocal('所需英雄数量不足');
    if (lacks(this.#cost(hero))) return undefined;
    const given = this.#given;
    // If heroes are given as copies, the question also tells which of them were raised and what is
    // lost with them; otherwise a plain question will do.
    const words = given.length
      ? html`${richText('置换后将返还以下物品：')}${noted(raisedOf(given), lostWith(given))}`
      : `确定将${hero.Name}置换为${target.Name}吗？`;
    // The request is read when the player agrees, not when the box opens.
    return askReturns({ title: '返还预览', words, items: this.#returned(hero), ok: '置换' }, () => ask(this.#price.request.Parm1OnlyId));
  }
  /**
   * The price has a single need, hence place 0. What is paid with something other than a hero is
   * dropped here, as it has no growth to give back.
   */
  get #given() {
    return this.#price.chosen(0).flatMap(({ of }) => (of instanceof EntityCard ? of : []));
  }
  /** What the copies had cost, and as many copies of himself. */
  #returned(hero: EntityCard) {
    const given = this.#given;
    const spent = summed(given.flatMap((one) => getBackItems(one)));
    // Two given heroes bring back all that was spent on them and two copies of the replaced hero
    // in his first form. If no hero was given, nothing is returned.
    return given.length ? [...spent, { id: cardItem(foundAs(hero.Sign)?.id ?? 0), cnt: given.length }] : [];
  }

  override DrawUI() {
    const { ui } = this;
    const hero = this.#hero;
    const target = this.#target;
    const free = Boolean(hero?.Tpl?.isFreeBack);
    // Undefined as long as the price is empty; the box for the copies is then hidden.
    const [need] = this.#price.needs;
    ui.boxLeft.dataSource = {
      hero,
      lev: hero?.Lev ?? 0,
      words: LT('请选择英雄#101140'),
      choose: () => FlowTextUtils.message('在下方选择要置换的英雄'),
    };
    ui.boxTar.dataSource = { hero: target, lev: hero?.Lev ?? 0, words: LT('请选择目标英雄'), choose: () => this.#askTarget() };
    (target ? ui.boxPay : ui.labSay).turnTo();
    ui.listCard.array = this.#heroes.map((of) => ({
      of,
      chosen: of === hero,
      // A tap on the chosen hero does nothing. One who is held is refused here, before he can
      // become part of the pair.
      choose: () => of !== hero && !of.DisMiss(true) && this.#choose(of.OnlyID),
    }));
    ui.imgNil.visible = !ui.listCard.array.length;
    ui.FreeBack.visible = free;
    if (hero) ui.boxCost.dataSource = this.#cost(hero);
    if (need)
      ui.boxMat.dataSource = {
        need,
        chosen: this.#price.chosen(0),
        choose: () => this.#price.ask(0, () => this.Redraw(), LT('请选择置换所需的英雄')),
      };
    // A free replacement hides both the copies and the item, in step with #replace, which asks for
    // neither.
    ui.boxMat.visible = !free && need !== undefined;
    ui.boxCost.visible = !free;
  }
}
/**
 * Gives the cell below its type. Both sides of the page pass a record of this shape, so a new
 * field has to be filled in at both places.
 */
declare module '#gen/ui' {
  interface CellRecords {
    HeroSide: { hero: EntityCard | undefined; lev: number; words: string; choose(): void };
  }
}
/** One of the two, or an empty place that invites to choose. */
cell('HeroSide', (k, { hero, lev, words, choose }, self) => {
  // Each field is also set for the empty place; otherwise a cell would go on showing the hero who
  // was there before.
  k.labNone.text = hero ? '' : words;
  k.name.text = hero?.Name ?? '';
  k.lev.text = hero ? ToLev(lev) : '';
  k.star.Star = hero?.Star ?? 0;
  k.camp.visible = k.job.visible = hero !== undefined;
  showPicture(k.camp, hero && CardCampType.getCampIconName(hero.Camp));
  showPicture(k.job, hero && CardJobDefine.getIcon(hero.job));
  showFigure(k.model, hero && FeatureUtils.getUIModel(hero.ModelUI));
  self.tap = choose;
});
