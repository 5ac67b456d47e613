// What another star takes, and what it brings.
import { TblCard, TplCardStar } from '#gen/tables';
import { yingxiongshengxingUI } from '#gen/ui';
import {
  AttrKind,
  AttrUtils,
  affords,
  Cmd,
  type EntityCard,
  EntitySkill,
  FlowTextUtils,
  GlobalRef,
  getMaxIns,
  getMaxLev,
  HeroPage,
  HeroPrice,
  HeroTab,
  LT,
  lacks,
  once,
  row,
  sendOnce,
  ToLev,
} from '#kit';
import { Payment, slotsOf } from '../CardStarBox.ts';

/** From this star on, heroes rise by tasks. */
const ASCENDS = 11;

/** Where a star holds its heroes. */
const levels = (star: number) => getMaxLev(getMaxIns(star), star);
/** The skill that the next star improves. */
function better(card: number, next: number) {
  // A skill listed without a level counts as level 0.
  const before = new Map(row(TblCard, card)?.skills.map(([id, level = 0]) => [id, level]));
  // A skill that the hero did not have before is compared with its own level and so is not
  // counted: going from 1 to 2 is a rise, a new one at 1 is not.
  const risen = row(TblCard, next)?.showSkills.filter(({ id, cnt }) => cnt > (before.get(id) ?? cnt)) ?? [];
  const [only] = risen;
  // Several risen skills share one general text, a single one is named, and none gives the empty
  // text by which Draw hides the label.
  return risen.length > 1 ? LT('多个技能提升') : only ? (new EntitySkill(only.id, only.cnt).baseInfo?.name ?? '') : '';
}

/**
 * Shows the next star beside the present one and sends the request for it. Draw prepares the
 * payment that #rise later spends, so a hero has to be drawn before he can rise.
 */
export class HeroStar extends HeroPage<yingxiongshengxingUI> {
  static getMe = once(() => new HeroStar(yingxiongshengxingUI, HeroTab.Star));
  readonly #payment = new Payment();

  override tap = this.taps({ btnUpStar: () => this.#rise() });
  /**
   * Only for the player's own heroes below 11 stars whose row names a next card and sets no tasks.
   */
  override suits({ CardID, Star, OnlyID, isTryUse }: EntityCard) {
    const next = row(TplCardStar, { id: CardID });
    return OnlyID > 0 && !isTryUse && Star < ASCENDS && Boolean(next?.newID) && !next?.task.length;
  }
  /**
   * Works out a price of its own and leaves the page's payment alone, since it may be asked about
   * a hero other than the one shown.
   */
  override canDo(hero: EntityCard) {
    const { cost1 = [], cost2 = [] } = row(TplCardStar, hero.CardID) ?? {};
    return (
      this.#allowed(hero) &&
      !GlobalRef.s_Crystal.isAdded(hero.OnlyID) &&
      affords(...this.#items(hero)) &&
      HeroPrice.of(cost1, cost2, hero.OnlyID).payable
    );
  }
  override Opened() {
    this.#payment.forget();
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const { newID = 0, cost1 = [], cost2 = [] } = row(TplCardStar, hero.CardID) ?? {};
    const now = AttrKind.GetRoundAttr(hero.Attrs);
    // The same hero is calculated as though he already had the next card.
    const next = AttrKind.GetRoundAttr(AttrUtils.getFinalAttr('hero', hero.OnlyID, false, { cardid: newID }));
    // Has to come before slotsOf below, which reads the price begun here. The key holds the card
    // as well as the hero, so it differs once a star has changed his card.
    this.#payment.begin(`${hero.OnlyID} ${hero.CardID}`, () => HeroPrice.of(cost1, cost2, hero.OnlyID));
    ui.star0.Star = hero.Star;
    ui.star1.Star = hero.Star + 1;
    // Matched by type, not by position; an attribute that the next star lacks shows 0.
    ui.listAttrs.array = now.map((a) => ({ ...a, nextValue: next.find(({ type }) => type === a.type)?.value ?? 0 }));
    ui.labLev2.text = `${ToLev(levels(hero.Star))} → ${ToLev(levels(hero.Star + 1))}`;
    ui.labTipSkill.text = better(hero.CardID, newID);
    ui.labSkill.visible = ui.labTipSkill.text !== '';
    ui.listCardStar.array = slotsOf(this.#payment.price, () => this.Redraw(), this.#allowed(hero));
    ui.boxCost.dataSource = this.#items(hero);
  }
  /** The crystal has to be as far. */
  #allowed({ CardID }: EntityCard) {
    // A card without a row asks for level 0.
    return GlobalRef.s_Crystal.SJLev >= (row(TplCardStar, CardID)?.lev ?? 0);
  }
  #items({ CardID }: EntityCard) {
    return (row(TplCardStar, CardID)?.srcCost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost }));
  }
  #rise() {
    const { hero } = this;
    // Deputies are turned away before the materials are looked at.
    if (hero && GlobalRef.s_FJGrid.isSISCard(hero.OnlyID)) FlowTextUtils.messageLocal('该英雄是副将，无法升星');
    else if (hero && !lacks(...this.#items(hero)))
      this.#payment.price.spend((request) => sendOnce(Cmd.raiseStar, { HeroOnlyId: hero.OnlyID, ...request }, `hero ${hero.OnlyID}`));
  }
}
