// A code from outside the game is exchanged for a gift.
import { Cmd } from '#gen/net';
import { jihuomaduihuanUI } from '#gen/ui';
import { BootStartorDefine, ButtonIdDefine, FlowTextUtils, once, sendOnce, TabPage } from '#kit';

const SHORTEST = 6;
const LONGEST = 10;
export class ManagerActivationCode extends TabPage<jihuomaduihuanUI> {
  static getMe = once(() => new ManagerActivationCode(jihuomaduihuanUI, { father: 's_FuLi_Sign', box: 'boxContent', tag: 'code' }));
  override on = this.msgs({
    '2.47': () => this.homeBtn(ButtonIdDefine.BID_Fuli, true),
    '23.2': ({ m_ucResult }) => {
      // Only a result of 0 empties the field; after any other the code stays there to be
      // corrected. The answer can come without a view, hence the check.
      if (!m_ucResult && this.view) this.ui.txtInput.text = '';
    },
  });
  override tap = this.taps({ btnGetRwd: () => this.#redeem() });
  override Closed() {
    this.ui.txtInput.text = '';
  }
  #redeem() {
    const text = this.ui.txtInput.text.trim();
    if (!text) FlowTextUtils.messageLocal('请输入兑换码');
    else if (text.length < SHORTEST || text.length > LONGEST) FlowTextUtils.messageLocal('兑换码长度不正确');
    else sendOnce(Cmd.redeemCode, { m_ucCode: text, m_ucCodeType: BootStartorDefine.s_ClientVerStr });
  }
}
