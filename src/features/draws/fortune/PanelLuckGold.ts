/*
 * Tells the player what a reset costs him and how many he has left, and sends the request once he
 * confirms. Open takes the numbers from its caller; DrawUI writes them out and starts the clock
 * that frees the button. The button is held back by the wait and by the limit of resets, not by
 * what was bought.
 */
import { tishi4UI } from '#gen/ui';
import { Cmd, CommonColor, cStr, GlobalID, html, LT, MgrCmn, once, richText, ShortStr, sendOnce } from '#kit';

/** Premium currency that has to be bought for a reset. */
export const PRICE = 1000;
/** Global value: the most resets. */
const MOST = 463;
const RESET = 1;
const WAIT = 3000;
const { CC_Brown_L: INK, CC_Lianghong: MARK } = CommonColor;

interface Resets {
  price: number;
  /** What the player has bought, and the resets that he has used. */
  charge: number;
  count: number;
}
const most = () => GlobalID.getVal(MOST);
/**
 * 2500 bought gives 2; with a limit of 5, 7000 gives 5 and not 7.
 */
export const earned = (charge: number) => Math.min(Math.floor(charge / PRICE), most());

/** Has the player think before he begins anew. */
export class PanelLuckGold extends MgrCmn<tishi4UI> {
  static getMe = once(() => new PanelLuckGold(tishi4UI));
  override cfg = { free: true, hideSheildTip: true };
  #resets: Resets = { price: PRICE, charge: 0, count: 0 };
  /**
   * The button stays shut while time is left, and after it when the resets used have reached the
   * limit.
   */
  readonly #wait = this.clock('btnReset', { ...ShortStr, end: '确定#100287' }, (left) => {
    this.ui.btnReset.disabled = left > 0 || this.#resets.count >= most();
  });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnReset: () => {
      sendOnce(Cmd.claimSpending, { opttype: RESET });
      this.TurnOff();
    },
  });
  Open(resets: Resets) {
    // Set before TurnOn, so that what is drawn has these numbers.
    this.#resets = resets;
    this.TurnOn();
  }
  override DrawUI() {
    const { htmlTip, htmlCnt, htmlCzt } = this.ui;
    const { price, charge, count } = this.#resets;
    const mark = (value: number) => cStr(value, MARK, 22);
    const ink = (words: string) => cStr(words, INK, 22);
    // Sums are shown at a tenth: 1000 is written as 100.
    htmlTip.html = html`${ink(LT('每充值'))}${mark(price / 10)}${ink(LT('元可获得'))}${mark(1)}${ink(LT('次重置机会'))}`;
    htmlCnt.html = html`${ink(LT('已充值#101033'))}${mark(charge / 10)}${ink(LT('元，剩余重置'))}${mark(earned(charge) - count)}${ink(LT('次#100354'))}`;
    htmlCzt.html = richText('重置后累计消费从0重新计算，可再次领取全部奖励。请先领完本轮奖励再重置。');
    // A redraw starts the wait anew.
    this.#wait.run(WAIT);
  }
}
