// Gives the player another name. The first time is free.
import type { CmdIn } from '#gen/net';
import { gaimingUI } from '#gen/ui';
import {
  Cmd,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LoginDefine,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  raise,
  richText,
  sendOnce,
  TextKind,
  TipBox,
} from '#kit';

const CARD = 92;
/** In UTF-8. */
const BYTES = 30;
/**
 * Code in the answer to a rename when the player has no card to pay with.
 */
const LACKS_CARD = 3;
/**
 * A Chinese character takes three bytes, so 30 bytes hold ten of them, but 30 Latin letters; the
 * width is therefore checked as well.
 */
const bytesOf = (text: string) => new TextEncoder().encode(text).length;

export class LayRename extends MgrCmn<gaimingUI> {
  static getMe = once(() => new LayRename(gaimingUI));
  override cfg = { free: true };
  /** Of the widest name, in pixels. */
  #widest = Number.POSITIVE_INFINITY;
  /** So often he had changed it as the window opened. */
  #times = 0;
  /**
   * The rename count is a second way to learn of success: if it has grown since the window opened,
   * the name was changed even though the answer itself got lost.
   */
  override onOpen = this.whileOpen({
    itemCmdUpdateBagItem: () => this.Redraw(),
    '2.47': () => GlobalData.ReNameTime > this.#times && this.TurnOff(),
  });
  override tap = this.taps({ btnDone: () => this.DoRename(), btnCancel: () => this.TurnOff() });

  get #card() {
    return GlobalID.getVal(CARD);
  }
  /**
   * Puts ten full-width characters into the field to measure the widest name allowed, then empties
   * it. A measured width of 0 leaves the limit at infinity, and then only the bytes count.
   */
  override InitLay() {
    const { textName } = this.ui;
    textName.text = LT('一二三四五六七八九十');
    this.#widest = textName.textWidth || this.#widest; // a host may lack the text that measures it
    textName.text = '';
    textName.restrict = 'a-zA-Z0-9一-龥';
  }
  override Opened() {
    this.#times = GlobalData.ReNameTime;
  }
  override DrawUI() {
    const { Free, boxCost1 } = this.ui;
    const free = GlobalData.ReNameTime <= 0;
    Free.visible = free;
    boxCost1.dataSource = free ? undefined : { itemID: this.#card, cost: 1 };
  }
  /**
   * Cheap checks come first, then the one for forbidden words, which answers through a callback
   * and perhaps much later. Only after that does the name go out.
   */
  DoRename() {
    const { text, textWidth } = this.ui.textName;
    if (!text) return FlowTextUtils.messageLocal('请输入名字#200274');
    if (bytesOf(text) > BYTES || textWidth > this.#widest) return FlowTextUtils.messageLocal('名字过长，请重新输入#200273');
    PlatformInterface.getMe().CheckForbidStr(
      text,
      (banned) => {
        if (!this.isOpen) return; // he has thought better of it
        if (banned) FlowTextUtils.messageLocal('内容含有敏感词，请重新输入');
        else sendOnce(Cmd.rename, { newname: text }, 'rename');
      },
      TextKind.roleName,
    );
  }
  /**
   * Called by the player's panel when the server answers. Code 3 offers to buy a card; any other
   * code but 0 just leaves name and window as they are.
   */
  answered({ thecode, newname }: CmdIn['2.56']) {
    if (thecode === LACKS_CARD)
      TipBox.STip(richText('改名帖不足，是否前往购买？'), () => GlobalRef.TipBuyItm.openByID(this.#card), { ok: LT('前往#100770') });
    if (thecode) return;
    // Count and name are set before the event, so that whoever redraws on it finds them up to
    // date.
    GlobalData.ReNameTime++;
    LoginDefine.s_LoginRoleStr = newname;
    raise('UIE_UName', { name: newname });
    this.TurnOff();
  }
}
