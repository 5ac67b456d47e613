// Reports a player who misbehaves to the platform.
import type { Id, stSimpleDisplayInfo } from '#gen/net';
import { jubaoUI } from '#gen/ui';
import {
  BootStartorDefine,
  ChatDefine,
  CommonColor,
  choose,
  cStr,
  device,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  html,
  once,
  PlatformInterface,
  SrvSaveDefine,
  TipsCmn,
  WebUrl,
} from '#kit';
import { said } from '../said.ts';

/** Reports a day. */
const R_TIME = 10;
/**
 * Keys under which the count is saved: the day it belongs to, and how many reports were left on
 * that day.
 */
const { REPORT_DAY: DAY, REPORT_TIME: LEFT } = SrvSaveDefine;
const LINES = 10;
const { CC_Brown_L: SOME, CC_Lianghong: NONE } = CommonColor;

export class TipReport extends TipsCmn<jubaoUI, stSimpleDisplayInfo> {
  static getIns = once(() => new TipReport(jubaoUI));
  /**
   * Index into #reasons; -1 while no reason is picked.
   */
  #reason = -1;
  /** The last things that he said, of which the ticked ones go along. */
  #said: readonly { szChatMsg: string; btChatType: number; ticked?: boolean }[] = [];
  /** Reports on these are on their way. */
  readonly #sent = new Set<Id>();

  override tap = this.taps({ btnDone: () => void this.report() });
  /**
   * What was saved holds only for the day it was saved on. With day 5 and 0 left in store, day 6
   * gives the full 10 again, though nothing has been written yet.
   */
  get #left() {
    const { s_SomeMgr } = GlobalRef;
    return s_SomeMgr.GetSvrVar(DAY) === GlobalData.SvrOpenDay ? s_SomeMgr.GetSvrVar(LEFT) : R_TIME;
  }
  get #reasons() {
    const { chk0, chk1, chk2, chk3, chk4, chk5 } = this.ui;
    return [chk0, chk1, chk2, chk3, chk4, chk5];
  }
  /**
   * The tick is kept on the line and not on its box, because a scrolled list draws other lines
   * into the same cells. The list's own records are empty, so each cell finds its line by index.
   */
  override InitLay() {
    this.ui.listSupport.renderHandler = ({ ui: k }, n) => {
      const line = this.#said[n];
      if (!line) return;
      k.chk.selected = line.ticked === true;
      k.chk.tap = () => {
        line.ticked = k.chk.selected;
      };
      k.desc.html = html`${cStr(ChatDefine.getChatTitle(line.btChatType), NONE)} ${said(line.szChatMsg)}`;
    };
  }
  override Opened() {
    const { ui, m_Data: who } = this;
    const pick = choose(this.#reasons, (n) => (this.#reason = n));
    pick(-1);
    ui.iptDesc.text = '';
    this.#said = who ? GlobalRef.s_ChatMgr.getPlayerMsg(who.onlyId, LINES) : [];
    ui.listSupport.array = this.#said.map(() => ({}));
  }
  override Draw({ myname }: stSimpleDisplayInfo) {
    const left = this.#left;
    this.ui.labName.text = PlatformInterface.getMe().unSrvName(myname);
    this.ui.labTime.text = `今日还可举报${left}次`;
    this.ui.labTime.color = left > 0 ? SOME : NONE;
  }
  /**
   * The player is held from the start, as the window may show another one by the time the answer
   * comes.
   */
  async report() {
    const { ui, m_Data: who } = this;
    const reason = this.#reasons[this.#reason]?.label;
    if (this.#left <= 0) return FlowTextUtils.messageLocal('今日举报次数已用完');
    if (!reason) return FlowTextUtils.messageLocal('请选择举报原因');
    if (!who || this.#sent.has(who.onlyId)) return;
    const data = JSON.stringify({
      cver: BootStartorDefine.s_ClientVerStr,
      name: who.myname,
      onlyid: String(who.onlyId),
      reason: `${reason}|`,
      desc: ui.iptDesc.text,
      proof: this.#said.flatMap(({ szChatMsg, ticked }) => (ticked ? szChatMsg : [])),
    });
    // Marked before the wait, so that a second tap meanwhile sends nothing.
    this.#sent.add(who.onlyId);
    // Failure becomes false instead of an exception, so the mark is taken off either way and the
    // player can be reported again.
    const sent = await device.request(WebUrl.reportUrl, { data, post: true }).then(
      () => true,
      () => false,
    );
    this.#sent.delete(who.onlyId);
    if (!sent) return FlowTextUtils.message('举报未能送达，请稍后再试');
    this.#count();
    FlowTextUtils.messageLocal('举报成功，感谢您的反馈');
    if (this.m_Data === who) this.TurnOff();
  }
  /**
   * The remainder is read before the day is saved: with 0 left over from yesterday it gives 10 - 1
   * = 9. Were today saved first, the old 0 would pass for today's.
   */
  #count() {
    const left = this.#left - 1;
    const today = GlobalData.SvrOpenDay;
    if (GlobalRef.s_SomeMgr.GetSvrVar(DAY) !== today) GlobalRef.s_SomeMgr.SaveSvrVar(DAY, today);
    GlobalRef.s_SomeMgr.SaveSvrVar(LEFT, left);
  }
}
