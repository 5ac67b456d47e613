/*
 * Shows packs whose stock the whole server shares, each with chests that open as more are sold.
 * The event's goals are gathered into groups, and the list and the red dot are both built from
 * these. Each cell then works out the sales from what is left, and fills the count, the button and
 * the bar with them.
 */
import { TplReCharge } from '#gen/tables';
import { StockPageUI } from '#gen/ui';
import { buy, cell, EconomySrv, type Goal, LT, MgrActBase, once, row, showPicture, stepShare } from '#kit';

/** Lines that are sold; all others are chests. */
const PACK = 19;
/** From one chest to the next: the bar ends below the last one. */
const CHEST = 124;
interface Group {
  pack: Goal;
  chests: readonly Goal[];
  /** What is left for everybody. */
  left: number;
}
export class AllSvrStock extends MgrActBase<StockPageUI> {
  static getMe = once(() => new AllSvrStock(StockPageUI));
  /** What others buy changes the stock, and opens chests. */
  override onOpen = this.whileOpen({ '28.20': ({ mainid }) => mainid === this.act.tpl.type && this.act.ask() });
  /**
   * Goals with the same param3 belong together, in ascending order. A group without a pack is
   * dropped; a pack without a known count has 0 left.
   */
  get #groups(): Group[] {
    const goals = this.goals();
    const numbers = [...new Set(goals.map(({ tpl }) => tpl.param3))].sort((a, b) => a - b);
    return numbers.flatMap((group) => {
      const own = goals.filter(({ tpl }) => tpl.param3 === group);
      const pack = own.findLast(({ tpl }) => tpl.type === PACK);
      return pack ? { pack, chests: own.filter(({ tpl }) => tpl.type !== PACK), left: this.act.counts(pack.tpl)?.oavalue ?? 0 } : [];
    });
  }
  /**
   * A pack also counts as got once it is bought up to its limit, which is what greys it and stops
   * the sale.
   */
  override goals() {
    return super.goals().map((goal) => {
      const { type, limitCnt } = goal.tpl;
      return type === PACK ? { ...goal, got: goal.got || this.act.taken(goal.tpl) >= limitCnt } : goal;
    });
  }
  /** Only chests want attention. */
  override RedDot() {
    this.tabDot(this.#groups.some(({ chests }) => chests.some(({ can, got }) => can && !got)));
  }
  override DrawUI() {
    this.ui.listRwd.array = this.#groups;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBoxGiftAll: Group;
  }
}
cell('RTBoxGiftAll', (k, { pack: { tpl, got }, chests, left }) => {
  // With 120 of 300 left, 180 are sold, which passes the chests at 50 and 100 but not the one at
  // 200.
  const sold = tpl.param2 - left;
  const goods = row(TplReCharge, tpl.param1);
  showPicture(k.imgTitle, tpl.plain, 'icon');
  k.count.text = `全服已购${sold}/${tpl.param2}`;
  k.rwd.array = tpl.rwd0.map((item) => ({ ...item, got }));
  k.rwd.gray = got;
  k.price.text = LT('原价：') + tpl.param4 + LT('元');
  buy(k.buy, { price: goods?.name ?? '', left: Number(!got) }, () => goods && EconomySrv.gotoPrepay(goods));
  // The button may be disabled already when the player has his pack; an empty stock or a missing
  // goods row must only add to that.
  k.buy.disabled ||= !left || !goods;
  k.gift.array = chests;
  k.proRwd.width = CHEST * chests.length;
  k.proRwd.value = stepShare(
    sold,
    chests.map((chest) => chest.tpl.param1),
  );
});
