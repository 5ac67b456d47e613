// Purchases without money, from a reserve that each test account has.
import { TplReCharge } from '#gen/tables';
import { chongzhiceshiUI } from '#gen/ui';
import { device, FlowTextUtils, GameArguments, GlobalData, type Goods, LoginDefine, LT, MgrCmn, once, richText, row } from '#kit';

/**
 * In seconds, as it is compared with differences of `SvrSecs`.
 */
const PAUSE = 1;
const LEVEL = 1;

export class TestRechargeManager extends MgrCmn<chongzhiceshiUI> {
  static getMe = once(() => new TestRechargeManager(chongzhiceshiUI));
  override cfg = { free: true };
  #goods: Goods | undefined;
  #ext = '';
  /**
   * The server's second at the last press. It starts at 0, so the first press is not held back.
   */
  #pressed = 0;
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnConfirm: () => this.#buy() });

  /** False on pages for players. */
  recharge(goods: Goods, ext: string) {
    if (!GameArguments.IsDebug) return false;
    // Must be set before `TurnOn`, because `Opened` reads the goods to fill the labels.
    [this.#goods, this.#ext] = [goods, ext];
    this.TurnOn();
    return true;
  }
  override Opened() {
    const { ui } = this;
    ui.labDesc.html = richText('测试购买：使用测试储备金，不会产生真实扣费。');
    ui.labGoodsName.text = this.#goods?.name ?? '';
    // The price comes from the recharge table by the goods' id; with no goods or no row it shows
    // 0.
    ui.labRMB.text = (row(TplReCharge, { id: this.#goods?.id ?? 0 })?.needMoney ?? 0) + LT('元');
    this.#ask('getBalance.php', {}, ({ cmd, balance }) => {
      if (Number(cmd) === 1) ui.labRestRMB.text = balance + LT('元');
      else FlowTextUtils.messageLocal('测试储备金查询失败');
    });
  }
  /** A second press within a second begins the wait anew. */
  #buy() {
    const now = GlobalData.SvrSecs;
    const ready = now - this.#pressed >= PAUSE;
    // Noted even when the press is then refused. Presses at 10, 10 and 11 seconds pass, fail and
    // pass.
    this.#pressed = now;
    if (GlobalData.MyLev() < LEVEL) return FlowTextUtils.message(LEVEL + LT('级以上才能购买'));
    if (!ready) return;
    const order = { goodsid: this.#goods?.id, rolename: LoginDefine.s_LoginRoleStr, exts: this.#ext };
    this.#ask('PayCallback.php', order, ({ body }) => FlowTextUtils.message(String(body)));
    // Closes without waiting for the answer, which comes later as a floating message.
    this.TurnOff();
  }
  async #ask(call: string, order: object, then: (answer: Record<string, unknown>) => void) {
    const { uidOfOs: openid, sid: serverid } = LoginDefine;
    // The account, server and client version go with each call; the fields of `order` are spread
    // last and would win over the same names.
    const data = JSON.stringify({ openid, serverid, cver: GameArguments.args.cver, ...order });
    // The callback runs inside the `try` too, so a failed request, unreadable JSON and an error in
    // the callback all end quietly.
    try {
      then(JSON.parse(await device.request(`${GameArguments.testAPIPath}/${call}`, { data, post: true })));
    } catch {
      // the reserve's host is a convenience: without it nothing is bought
    }
  }
}
