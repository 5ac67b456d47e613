// What waits for a player who has come back: days, a pack, chests for what he does, and a shop.

import { TplReCharge } from '#gen/tables';
import { hefuzi2UI, huodongzi1UI, huodongzi18UI, huodongzi19UI } from '#gen/ui';
import { buy, claimedLast, EconomySrv, LT, moneyPacks, once, Parse2Itm, PlatformInterface, row, soldLast, sorted, stepShare } from '#kit';
import { claimLine, HuiGui, type Line, ReturnPanel } from './ReturnPanel.ts';

const WEEK = 7;
/**
 * Rows 1 to 7 are the free days; from 8 on they are for sale.
 */
const isPaid = ({ tpl }: Line) => tpl.subID > WEEK;
const waits = ({ got, can }: Line) => can && !got;

/** A reward for each day that he comes; further ones are for sale. */
export class ManagerPlayerRegressionLogin extends ReturnPanel<hefuzi2UI> {
  static getMe = once(() => new ManagerPlayerRegressionLogin(hefuzi2UI, HuiGui.Login));
  /** Days for sale want attention until he has looked at them. */
  readonly #seen = new Set<number>();
  override InitLay() {
    this.ui.tabType.selectHandler = () => {
      // Drawing the sale page marks its days as seen, so it has to run before ChkRD, which would
      // otherwise still count them.
      this.Redraw();
      this.ChkRD();
    };
  }
  override Opened() {
    super.Opened();
    this.ui.tabType.selectedIndex = 0;
  }
  getClicked(day: number) {
    return this.#seen.has(day);
  }
  override ChkRD() {
    const lines = this.lines();
    const free = lines.some((line) => !isPaid(line) && waits(line));
    // A free day calls until it is claimed, a day for sale just until it has been looked at.
    const paid = lines.some((line) => isPaid(line) && waits(line) && !this.getClicked(line.tpl.subID));
    this.tell(free || paid);
    // The dot of the tab is told above even when there is no view to hold the two marks.
    if (!this.view) return;
    this.ui.imgTip0.visible = free;
    this.ui.imgTip1.visible = paid;
  }
  override DrawUI() {
    const selling = this.ui.tabType.selectedIndex === 1;
    // Selling is a boolean, so this one comparison picks either page.
    const lines = this.lines().filter((line) => isPaid(line) === selling);
    this.showPicture(this.ui.imgAD);
    // Days that cannot be had yet stay out of the set, so that they call for attention later.
    if (selling) for (const line of lines) if (line.can) this.#seen.add(line.tpl.subID);
    this.ui.listDays.array = claimedLast(lines, (line) => line).map(({ tpl, got, can }) => {
      // Both pages count from 1: row 9 gives (9 - 1) % 7 + 1 = 2, the second day for sale.
      const day = { day: ((tpl.subID - 1) % WEEK) + 1, rwds: tpl.rwd, got, can };
      // Free days have no goods. A row for sale without a recharge row falls through to a plain
      // claim as well, and shows no price.
      const goods = selling ? row(TplReCharge, Number(tpl.recId)) : undefined;
      if (!goods) return { ...day, take: () => claimLine(tpl) };
      // Here take leads to the payment and sends no claim.
      return { ...day, price: PlatformInterface.getMe().RmbDesc(goods.needMoney), take: () => void EconomySrv.gotoPrepay(goods) };
    });
  }
}
/** A single pack. */
export class ManagerPlayerRegressionGift extends ReturnPanel<huodongzi18UI> {
  static getMe = once(() => new ManagerPlayerRegressionGift(huodongzi18UI, HuiGui.Gift));
  override DrawUI() {
    const [pack] = this.lines();
    this.showPicture(this.ui.imgAD);
    // Without a row just the picture is drawn, and list and button stay as they were.
    if (!pack) return;
    this.ui.listPrevRwd.array = pack.tpl.rwd;
    // left is 1 while the row is unclaimed and 0 afterwards, when the sold-out text takes the
    // place of the price.
    buy(this.ui.btnBuy, { price: LT('立即购买'), left: Number(!pack.got), none: '已售罄#100293' }, () =>
      EconomySrv.rechargeGoods(Number(pack.tpl.recId)),
    );
  }
}
/** Chests for what he does. */
export class ManagerPlayerRegreHY extends ReturnPanel<huodongzi19UI> {
  static getMe = once(() => new ManagerPlayerRegreHY(huodongzi19UI, HuiGui.HuoYue));
  override ChkRD() {
    this.tell(this.lines().some(waits));
  }
  override DrawUI() {
    const { ui } = this;
    const lines = this.lines();
    const points = this.detail?.value ?? 0;
    // The thresholds feed the label and the bar. With 20, 50, 90, 140 and 200 the label reads
    // "/200", so the order of the rows matters.
    const steps = lines.map(({ tpl }) => tpl.param1);
    this.showPicture(ui.imgAD);
    ui.labProRwd.text = String(points);
    ui.labMax.text = `/${steps.at(-1) ?? 0}`;
    ui.proRwd.value = stepShare(points, steps);
    // The preview is taken from the first row alone; '|' parts the items and ':' the fields within
    // one.
    ui.listPrevRwd.array = Parse2Itm(lines[0]?.tpl.desc ?? '', '|', ':');
    ui.listRwd.array = lines.map(({ tpl, got, can }) => ({ got, can, goal: tpl.param1, rwds: tpl.rwd, take: () => claimLine(tpl) }));
  }
}
/** Packs for money. */
export class ManagerPlayerRegressionShop extends ReturnPanel<huodongzi1UI> {
  static getMe = once(() => new ManagerPlayerRegressionShop(huodongzi1UI, HuiGui.Mall));
  /**
   * Redraw waits for the first "28.130", so this event draws nothing before that.
   */
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override DrawUI() {
    this.showPicture(this.ui.imgAD);
    // desc holds ids joined by '|', such as 29721|29722; they become numbers first, so that they
    // are sorted by size.
    this.ui.listRwds.array = soldLast(moneyPacks(sorted((this.lines()[0]?.tpl.desc ?? '').split('|').map(Number), (id) => id)));
  }
}
