// What another star takes, and what it brings.
import { TblCard, TplCardStar } from '#gen/tables';
import { yingxiongshengxingUI } from '#gen/ui';
import { AttrKind, CommonColor, cell, EntityCard, HeroPage, HeroPrice, HeroTab, lacks, type Need, once, row, sendOnce } from '#kit';

/** From this star on, heroes rise by tasks. */
const ASCENDS = 11;

export class HeroStar extends HeroPage<yingxiongshengxingUI> {
  static getMe = once(() => new HeroStar(yingxiongshengxingUI, HeroTab.Star));
  #price = new HeroPrice([]);
  #paidFor = '';

  override tap = this.taps({ btnUpStar: () => this.#rise() });
  override suits({ CardID, Star, OnlyID, isTryUse }: EntityCard) {
    return OnlyID > 0 && !isTryUse && Star < ASCENDS && Boolean(row(TplCardStar, { id: CardID })?.newID);
  }
  /** What was chosen counts for this hero and star alone. */
  #priceFor({ OnlyID, CardID }: EntityCard) {
    const who = `${OnlyID} ${CardID}`,
      { cost1 = [], cost2 = [] } = row(TplCardStar, CardID) ?? {};
    if (who !== this.#paidFor) {
      this.#price = HeroPrice.of(cost1, cost2, OnlyID);
      this.#price.fill();
    }
    this.#paidFor = who;
    return this.#price;
  }
  override Draw(hero: EntityCard) {
    const { ui } = this,
      { newID = 0 } = row(TplCardStar, hero.CardID) ?? {},
      grown = (cardid: number) => new EntityCard({ ...hero.Data, cardonlyid: 0, cardid }),
      now = AttrKind.GetRoundAttr(grown(hero.CardID).Attrs),
      next = AttrKind.GetRoundAttr(grown(newID).Attrs),
      price = this.#priceFor(hero),
      [item] = this.#items(hero);
    ui.star0.Star = hero.Star;
    ui.star1.Star = hero.Star + 1;
    ui.listAttrs.array = now.map((a) => ({ ...a, nextValue: next.find(({ type }) => type === a.type)?.value ?? 0 }));
    ui.listCardStar.array = price.needs.map((need, slot) => ({
      need,
      chosen: price.chosen(slot).length,
      choose: () => price.ask(slot, () => this.Redraw()),
    }));
    ui.boxCost.visible = item !== undefined;
    if (item) ui.boxCost.dataSource = item;
  }
  #items({ CardID }: EntityCard) {
    return (row(TplCardStar, CardID)?.srcCost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost }));
  }
  #rise() {
    const { hero } = this;
    if (hero && !lacks(...this.#items(hero))) sendOnce('3.56', { HeroOnlyId: hero.OnlyID, ...this.#price.request }, '2.6');
  }
}

interface Slot {
  need: Need;
  chosen: number;
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    CardStarBox: Slot;
  }
}
export const CardStarBox = cell('CardStarBox', (k, { need, chosen, choose }, self) => {
  k.head.dataSource = row(TblCard, { id: need.card ?? 0 }) ?? { ...need, quality: 0, icon: '' };
  k.head.gray = chosen < need.count;
  k.add.visible = chosen < need.count;
  k.labCnt.text = `${chosen}/${need.count}`;
  k.labCnt.color = chosen < need.count ? CommonColor.CC_CNum2_NOK : CommonColor.CC_CNum2_OK;
  self.tap = choose;
});
