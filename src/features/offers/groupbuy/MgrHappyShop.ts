/*
 * Runs the group-buy shop, where the price of an item follows how often all players have bought
 * it. The 28.175 message is the one source of state: it decides whether the home button shows,
 * closes the window at the end, and is joined with the table rows into offers at each drawing.
 * Opening the window asks for that message, and buying sends a request without changing any count
 * here. The cells draw an offer with its discount steps and handle the purchase.
 */
import type { CmdIn } from '#gen/net';
import { Tbltuangoushop } from '#gen/tables';
import { happyShopUI } from '#gen/ui';
import {
  askCost,
  ButtonIdDefine,
  buy,
  Cmd,
  cell,
  EndsIn,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  html,
  infoOf,
  LT,
  MgrCmn,
  once,
  ResTypeEm,
  rows,
  send,
  sendOnce,
  set,
  showIcon,
  showVip,
  sorted,
  stepShare,
} from '#kit';
import { MgrHSRecord } from './MgrHSRecord.ts';

/** What the event is at: `Public` only lets those go on buying who have begun. */
const State = { Closed: 0, Public: 2 } as const;
const Ask = { state: 0, buy: 1 } as const;
/** A global value: what all players get back once they have bought so often, "1000_50|3000_100". */
const RETURNS = 843;
interface Offer {
  tpl: Tbltuangoushop;
  /** How often the player has it, and how often all have. */
  mine: number;
  all: number;
  price: number;
  closed: boolean;
}
const leftOf = ({ tpl, mine }: Offer) => Math.max(0, tpl.xiangou - mine);
const inGold = (amount: number) => amount + LT('元宝');

export class MgrHappyShop extends MgrCmn<happyShopUI> {
  static getMe = once(() => new MgrHappyShop(happyShopUI));
  #told: CmdIn['28.175'] | undefined;
  readonly #time = this.clock('labTime', EndsIn);
  override on = this.msgs({
    '28.175': (b) => {
      this.#told = b;
      // The button is set before anything returns, so it also goes when the window is closed. The
      // notice of the end is for those who have the window open.
      this.homeBtn(ButtonIdDefine.BID_HappyShop, b.state !== State.Closed);
      if (b.state !== State.Closed) return this.Redraw();
      if (this.isOpen) FlowTextUtils.messageLocal('已结束');
      this.TurnOff();
    },
  });
  override tap = this.taps({ labRecord: () => MgrHSRecord.getMe().TurnOn() });
  override InitLay() {
    const { tabGoods } = this.ui;
    const names = tabGoods.items.map(({ label }) => label);
    // The table decides how many tabs there are, with at least one. Tabs beyond those in the
    // layout get a numbered name, as the fourth would if the layout had three.
    const last = Math.max(1, ...rows(Tbltuangoushop).map(({ type }) => type));
    tabGoods.labels = Array.from({ length: last }, (_, n) => names[n] ?? `分类${n + 1}`);
    tabGoods.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabGoods.selectedIndex = 0;
    send(Cmd.groupShop, { code: Ask.state });
  }
  #offer(tpl: Tbltuangoushop): Offer {
    const { shoptimesinfo = [], iteminfo = [], state } = this.#told ?? {};
    // Both type and number have to agree, in the counts of the player as well as in those of all.
    const same = ({ type, no }: { type: number; no: number }) => type === tpl.type && no === tpl.xuhao;
    const { buytimes: all = 0, prize = 0 } = iteminfo.find(same) ?? {};
    const mine = shoptimesinfo.find(same)?.buytimes ?? 0;
    // A price of 0 or none from the server falls back to the first entry of shoujia. In the Public
    // state an item is closed to a player who has not bought this very item, even if he has bought
    // others.
    return { tpl, mine, all, price: prize || (tpl.shoujia[0]?.[0] ?? 0), closed: state === State.Public && !mine };
  }
  override DrawUI() {
    const { ui } = this;
    const { totalbuytimes: total = 0, retPrize = 0, endtime = 0 } = this.#told ?? {};
    const offers = rows(Tbltuangoushop, { type: ui.tabGoods.selectedIndex + 1 }).map((tpl) => this.#offer(tpl));
    // Finds the first step still ahead: with "1000_50|3000_100" and a total of 1000 or 1200 it is
    // 3000 with 100 back, as a step just reached no longer counts. Beyond the last step there is
    // none, and labAll leaves the hint out.
    const next = GlobalID.getStrVal(RETURNS)
      .split('|')
      .map((step) => step.split('_').map(Number))
      .find(([count = 0]) => count > total);
    ui.listShop.array = sorted(offers, (offer) => !leftOf(offer));
    ui.labAll.html = html`全服已购${total}次${next ? `，满${next[0]}次返还${inGold(next[1] ?? 0)}` : ''}`;
    ui.LabRetNum.text = `已返还差价：${inGold(retPrize)}`;
    this.#time.runTo(endtime);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    happyShopList: Offer;
  }
}
const THOUSAND = 1000;
cell('happyShopList', (k, offer) => {
  const { tpl, mine, all, price, closed } = offer;
  const { name = '' } = (tpl.shopinfo && infoOf(tpl.shopinfo).baseInfo) ?? {};
  // The first entry of shoujia is the starting price; the counts of the later ones are the
  // purchases needed for each step.
  const steps = tpl.shoujia.slice(1).map(([, count = 0]) => count);
  const tags = [k.imgzhe0, k.imgzhe1, k.imgzhe2, k.imgzhe3];
  const counts = [k.labshopcount, k.labshopcount1, k.labshopcount2, k.labshopcount3];
  showIcon(k.ctn, tpl.shopinfo);
  showVip(k.imgVip, tpl.vip);
  k.labName.text = name;
  k.labxiangou.text = `${LT('限购')}${mine}/${tpl.xiangou}`;
  k.labdazhejia.text = inGold(price);
  k.labyuanjia.text = LT('原价：') + inGold(tpl.yuanjia);
  k.prozhe.value = stepShare(all, steps);
  for (const [n, tag] of tags.entries()) {
    // Tag 0 is the start: it shows the count of all players and is always reached. Tag n belongs
    // to step n - 1 and turns gray while all is below its count.
    const count = n ? (steps[n - 1] ?? 0) : all;
    const reached = !n || all >= count;
    tag.text = `${tpl.zhekou[n] ?? ''}折`;
    tag.gray = !reached;
    const label = counts[n];
    if (!label) continue;
    // The running count is shortened and rounded down, so 2,999 reads "2k". The steps are written
    // in full.
    label.text = n || all < THOUSAND ? String(count) : `${Math.floor(all / THOUSAND)}k`;
    label.gray = !reached;
  }
  buy(k.btnOper, { price: LT('购买#100292'), left: leftOf(offer) }, () => {
    // The VIP level is checked before the cost is put to the player, so he is not asked to agree
    // to a purchase he cannot make.
    if (GlobalData.VipLev < tpl.vip) return FlowTextUtils.messageLocal('VIP等级不足');
    askCost({ deed: LT('购买#100292') + name, cost: { coinType: ResTypeEm.RTE_YB, cost: price } }, () =>
      sendOnce(Cmd.groupShop, { code: Ask.buy, type: tpl.type, no: tpl.xuhao }),
    );
  });
  // Comes after buy, which sets the label and state of the same button and would overwrite this.
  if (closed) set(k.btnOper, { disabled: true, label: LT('公示期') });
});
