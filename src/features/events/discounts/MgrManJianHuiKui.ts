// Goods in groups: the more of a group the player takes at once, the less he pays.
import { TblManjian } from '#gen/tables';
import { manjianhuikuiUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  cStr,
  FlowTextUtils,
  type IdCount,
  LT,
  lacks,
  MgrActBase,
  once,
  ResTypeEm,
  richText,
  rows,
  sendOnce,
  showIcon,
  TipBox,
  tellHeld,
  tellItem,
} from '#kit';
import { reduction } from './reduction.ts';

/**
 * One line of the shown group, as its cell draws it. These objects are built anew at each read of
 * #goods, so a change made to one is lost; the picks themselves live in #picked.
 */
interface Goods {
  subID: number;
  item: IdCount | undefined;
  price: number;
  picked: boolean;
  bought: boolean;
  tap(): void;
}
const ALL = ['一', '二', '三', '四', '五', '六'];

export class MgrManJianHuiKui extends MgrActBase<manjianhuikuiUI> {
  static getMe = once(() => new MgrManJianHuiKui(manjianhuikuiUI));
  /**
   * Group numbers (param1) and not subIDs, since a group is sold as a whole. Each 28.155 replaces
   * the list.
   */
  #bought: readonly number[] = [];
  /**
   * subIDs of all groups together. Picks outlast a change of tab, and #goods looks up those of the
   * shown group alone, so they never mix in a bill.
   */
  readonly #picked = new Set<number>();
  override on = this.msgs({
    '28.155': ({ boughtinfos }) => {
      this.#bought = boughtinfos.map(({ ntype }) => ntype);
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnSelectAll: () => {
      if (this.#sold) return FlowTextUtils.messageLocal('已结算');
      for (const { subID } of this.#goods) this.#picked.add(subID);
      this.Redraw();
    },
    btnBuy: () => this.#buy(),
  });
  override RedDot() {}
  get #groups() {
    return [...new Set(this.act.lines.map(({ param1 }) => param1))];
  }
  get #group() {
    // Falls to 0 when no tab is selected or the event has no lines.
    return this.#groups[this.ui.tabChangeGoods.selectedIndex] ?? 0;
  }
  get #sold() {
    return this.#bought.includes(this.#group);
  }
  get #goods(): Goods[] {
    const bought = this.#sold;
    return this.act.lines
      .filter(({ param1 }) => param1 === this.#group)
      .map(({ subID, rwd0: [item], param2: price }) => ({
        subID,
        item,
        price,
        bought,
        picked: !bought && this.#picked.has(subID),
        tap: () => {
          // Set.delete tells whether the subID was there, so one tap picks and the next one puts
          // back.
          if (!this.#picked.delete(subID)) this.#picked.add(subID);
          this.Redraw();
        },
      }));
  }
  override InitLay() {
    const { tabChangeGoods, imgCost, listGoods } = this.ui;
    imgCost.coinType = ResTypeEm.RTE_YB;
    tabChangeGoods.selectHandler = () => this.Redraw();
    tellHeld(listGoods, ({ item }) => tellItem(item));
  }
  override Opened() {
    super.Opened();
    const { tabChangeGoods } = this.ui;
    // The panel is one object that lives on between openings, so picks of the last visit would
    // still be there.
    this.#picked.clear();
    // Names run out after six groups: the first is 第一组, a seventh would be 第7组.
    tabChangeGoods.labels = this.#groups.map((_, n) => `第${ALL[n] ?? n + 1}组`);
    tabChangeGoods.selectedIndex = 0;
  }
  /** What he has picked of the group, and what is taken off for it. */
  get #bill() {
    const picked = this.#goods.filter((one) => one.picked);
    const total = picked.reduce((sum, { price }) => sum + price, 0);
    // The stages of this group must come by rising needcnt, because reduction takes the count of
    // reached ones as an index. With prices of 1680 in all and stages at 300, 800 and 1500 that
    // take off 30, 120 and 300, off is 300, cost is 1380 and next is undefined.
    const { off, next } = reduction(total, rows(TblManjian, { type: this.#group }));
    return { picked, off, next, cost: total - off };
  }
  /** The whole group needs no second thought. */
  #buy() {
    const goods = this.#goods;
    const { picked, cost } = this.#bill;
    const buysubids = picked.map(({ subID }) => subID);
    const ntype = this.#group;
    // Group and subIDs are fixed before the question is asked, so a late yes buys what was priced
    // and not what is picked by then.
    const send = () => void sendOnce(Cmd.buyDiscounted, { ntype, buysubids });
    // The order matters: an empty choice costs 0 and has to be told first, and gold is checked
    // before he is asked to confirm.
    if (!buysubids.length) FlowTextUtils.messageLocal('请先选择商品');
    else if (lacks({ coinType: ResTypeEm.RTE_YB, cost })) return;
    else if (buysubids.length === goods.length) send();
    else TipBox.STip(cStr(LT('每页只能购买一次，未选的商品将无法再买，是否购买？'), CommonColor.CC_Brown_L, 24), send);
  }
  override DrawUI() {
    const { ui } = this;
    const { picked, off, next, cost } = this.#bill;
    const gold = (amount: number) => cStr(amount + LT('元宝'), CommonColor.CC_Lianglv, 22);
    ui.listGoods.array = this.#goods;
    ui.BFlabCount.text = `已选${picked.length}件`;
    ui.htmlRebate.html = next
      ? richText('已减&0&，再选&1&可再减&2&', gold(off), gold(next.lacks), gold(next.more))
      : richText('已享最高满减，共减&0&', gold(off));
    ui.labCost.text = String(cost);
    ui.boxH.visible = ui.boxHtip.visible = ui.BFlabCount.visible = !this.#sold;
    // One value for both: the sold label appears just when the button is disabled.
    ui.labSold.visible = ui.btnBuy.disabled = this.#sold;
    // Gray but not disabled, so that a tap with nothing picked still reaches #buy and its hint.
    ui.btnBuy.gray = !picked.length;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTReBateBox: Goods;
  }
}
cell('RTReBateBox', (k, { item, price, picked, bought, tap }, self) => {
  const icon = showIcon(k.ctn, item);
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  k.cost.text = String(price);
  k.imgCoin.coinType = ResTypeEm.RTE_YB;
  k.selectbox.visible = picked;
  self.gray = bought;
  // Cells show other goods after a change of tab, so the handler is taken away again for a bought
  // group.
  self.tap = bought ? undefined : tap;
});
