import { daibiUI } from '#gen/ui';
import { device, FlowTextUtils, MgrCmn, type Order, once, PlatformInterface, richText, TryProcJson, WebUrl } from '#kit';

/** Lets the player pay from the credit that his channel keeps for him. */
export class LayRechargeZV extends MgrCmn<daibiUI> {
  static getIns = once(() => new LayRechargeZV(daibiUI));
  override cfg = { free: true };
  m_Data: readonly Order[] = [];
  #pays = false;
  override tap = this.taps({
    btnConfirm: () => this.recharge(),
    btnClose: () => PlatformInterface.getMe().SdkRecharge(JSON.stringify(this.m_Data)),
  });
  /** The player is being asked, or what he pays is not through yet. */
  get isBusy() {
    return this.isOpen || this.#pays;
  }
  open(order: readonly Order[]) {
    this.m_Data = order;
    this.TurnOn();
  }
  override CanOpen() {
    return this.m_Data.length > 1;
  }
  override DrawUI() {
    const { goodsname, amount, surplus } = this.m_Data[1] ?? {};
    const price = (money: unknown) => PlatformInterface.getMe().RmbDesc(Number(money));
    this.ui.labName.text = String(goodsname);
    this.ui.labPrice.text = price(amount);
    this.ui.labRemain.text = price(surplus);
    this.ui.htmlDesc.html = richText('您的储备代币足够支付本次购买，是否直接使用？');
  }
  /** Closes at once, so that nobody pays twice. */
  async recharge() {
    this.TurnOff();
    this.#pays = true;
    const answer = await device.request(WebUrl.testPayUrl, { data: JSON.stringify(this.m_Data[1]), post: true }).catch(() => '');
    this.#pays = false;
    const { body } = Object(TryProcJson(answer)) as { body?: string };
    if (body) FlowTextUtils.message(body);
  }
}
