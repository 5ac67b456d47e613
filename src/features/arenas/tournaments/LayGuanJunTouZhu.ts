// Asks how many coins the player bets on somebody.
import { chapionship2UI } from '#gen/ui';
import { CommonColor, cStr, FlowTextUtils, html, LT, MgrCmn, once, Stepper } from '#kit';

interface Stake {
  /** Whom he supports. */
  name: string;
  /** A resource. */
  coin: number;
  held: number;
  /** As much as can be bet at once, whoever has more. */
  most: number;
  /** What a won bet pays, in ten-thousandths of the stake. */
  rate: number;
  /** The slider has so many positions; one for each coin, unless told. */
  steps?: number | undefined;
  /** It stays open until the server has agreed. */
  stays?: boolean;
}
export const payout = (stake: number, rate: number) => Math.floor((stake * rate) / 10_000);

export class LayGuanJunTouZhu extends MgrCmn<chapionship2UI> {
  static getMe = once(() => new LayGuanJunTouZhu(chapionship2UI));
  override cfg = { free: true };
  #stake: Stake = { name: '', coin: 0, held: 0, most: 0, rate: 0 };
  #done: (coins: number) => void = () => {};
  #stepper: Stepper | undefined;
  #coins = 0;
  override tap = this.taps({ btnConfim: () => this.#confirm(), btnCancel: () => this.TurnOff() });

  OpenLay(stake: Stake, done: (coins: number) => void) {
    this.#stake = stake;
    this.#done = done;
    return this.TurnOn();
  }
  /** Nobody takes a bet of these coins any more. */
  end(coin: number) {
    if (coin === this.#stake.coin) this.TurnOff();
  }
  get #reach() {
    return Math.min(this.#stake.held, this.#stake.most);
  }
  get #steps() {
    return this.#stake.steps ?? this.#reach;
  }
  override InitLay() {
    const { sliPully: slider, btnDecrease: less, btnAdd: more } = this.ui;
    const stepper = new Stepper({ slider, less, more }, (position) => this.#show(position));
    this.#stepper = stepper;
    more.tap = () => (this.#coins >= this.#stake.most ? FlowTextUtils.messageLocal('已达到投注上限') : stepper.set(stepper.value + 1));
  }
  override DrawUI() {
    const { ui } = this;
    const { name, coin, held } = this.#stake;
    for (const icon of [ui.imgIcon2, ui.imgIcon3]) icon.coinType = coin;
    ui.htmlName.html = html`${LT('您支持')}${cStr(name, CommonColor.CC_P_LLan)}${LT('获胜')}`;
    ui.labWealthNum.text = String(held);
    this.#stepper?.reset({ min: 0, start: 0, max: this.#steps });
  }
  #show(position: number) {
    const { ui } = this;
    const { most, rate } = this.#stake;
    this.#coins = Math.floor((position * this.#reach) / (this.#steps || 1));
    ui.labCnt.text = `${this.#coins}/${most}`;
    ui.labGetNum.text = String(payout(this.#coins, rate));
  }
  #confirm() {
    if (!this.#coins) return FlowTextUtils.messageLocal('投注的竞猜币不能为0');
    if (!this.#stake.stays) this.TurnOff();
    this.#done(this.#coins);
  }
}
