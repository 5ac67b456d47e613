// Where the player writes a comment that runs over the screens of all who watch a tournament.
import { TblChatCfg } from '#gen/tables';
import { kuafuguanjunsai6UI } from '#gen/ui';
import { Cmd, clock, FlowTextUtils, GlobalData, LT, MgrCmn, once, PlatformInterface, row, send, TextKind } from '#kit';

/**
 * Takes one comment at a time and sends it to the channel that showType was given. A text passes
 * the checks of length, pause and emptiness, then the platform's word check, which answers through
 * a callback; only there is it sent and the window closed.
 */
const PAUSE = 5000;
const MOST = 20;
/** Both tournaments have the rules of one channel. */
const RULES = 20;

export class ManagerCsChpionBarrage extends MgrCmn<kuafuguanjunsai6UI> {
  static getMe = once(() => new ManagerCsChpionBarrage(kuafuguanjunsai6UI));
  override cfg = { free: true };
  #channel = RULES;
  #last = Number.NEGATIVE_INFINITY;
  override tap = this.taps({ btnEnter: () => this.#send() });

  get #rules() {
    return row(TblChatCfg, { id: RULES });
  }
  showType(channel: number) {
    const { reqVip = 0 } = this.#rules ?? {};
    this.#channel = channel;
    if (GlobalData.VipLev < reqVip) FlowTextUtils.message(`vip${reqVip}${LT('开启')}`);
    else this.TurnOn();
  }
  override Opened() {
    this.ui.inputMsg.text = '';
  }
  override DrawUI() {
    this.ui.labTip.text = `${LT('最多可输入')}${this.#rules?.limit ?? MOST}${LT('个字')}`;
  }
  #send() {
    const { inputMsg } = this.ui;
    const typed = inputMsg.text;
    // Spreading counts code points, so an emoji of two UTF-16 units is one character here.
    const { length } = [...typed];
    if (length > (this.#rules?.limit ?? MOST)) return FlowTextUtils.messageLocal('弹幕字数超出上限');
    const tooSoon = () => clock.now - this.#last < PAUSE;
    if (tooSoon()) return FlowTextUtils.messageLocal('发送过于频繁，请稍后再试');
    inputMsg.blur();
    if (!typed.trim()) return FlowTextUtils.messageLocal('请输入弹幕内容');
    // Holds even where the table allows more: with a limit of 30, a text of 25 passes the first
    // check and stops here.
    if (length > MOST) return FlowTextUtils.messageLocal('弹幕不能超过20个字');
    PlatformInterface.getMe().CheckForbidStr(
      typed,
      (banned, szChatMsg) => {
        if (banned) return FlowTextUtils.messageLocal('内容包含敏感词，请重新输入');
        if (tooSoon()) return FlowTextUtils.messageLocal('发送过于频繁，请稍后再试'); // another one went out meanwhile
        // Sends the text that the check hands back, not the one typed.
        send(Cmd.chat, { btChatType: this.#channel, szChatMsg });
        // Set only after sending, so refused texts do not start the pause.
        this.#last = clock.now;
        this.TurnOff();
      },
      TextKind.chat,
    );
  }
}
