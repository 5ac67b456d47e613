// The player's mail.
import type { stMailDetail, stMailSummary } from '#gen/net';
import { youjian2UI, youjianUI } from '#gen/ui';
import {
  ActionTip,
  askOnce,
  atSecond,
  by,
  Cmd,
  type CmdOut,
  cell,
  clock,
  countStanding,
  DAY,
  type Draft,
  FlowTextUtils,
  FmtHtm,
  GlobalData,
  GlobalRef,
  getOffTStr,
  HOUR,
  LT,
  MgrCmn,
  once,
  send,
  sendOnce,
} from '#kit';

/** The most that a count shows. */
const s_MaxCnt = 50;
/** The home screen comes to rest before it tells of mails. */
const FIRST = 1500;
const MINUTE = 60;
const DONE = { one: 12, read: 18 }; // ~ by "2.6" for "8.24": a mail is done with, and so are all that were read

/**
 * A mail sent at second 1000 and kept 3 days ends at 1000 + 3 * DAY; expired wants a later time,
 * so in that very second it still counts.
 */
const endOf = ({ tSendTime, keepDay }: Pick<stMailSummary, 'tSendTime' | 'keepDay'>) => tSendTime + keepDay * DAY;
const expired = (mail: stMailSummary) => GlobalData.SvrSecs > endOf(mail);
const waits = ({ boRead, boAccessory }: stMailSummary) => !boRead || boAccessory;

const ageOf = (sent: number) => (GlobalData.SvrSecs - sent < MINUTE ? LT('刚刚#100743') : getOffTStr(sent));
function leftOf(mail: Pick<stMailSummary, 'tSendTime' | 'keepDay'>) {
  // Only the largest unit is shown, rounded down: 150 seconds left read as 2 minutes, and anything
  // under 60 as one.
  const left = endOf(mail) - GlobalData.SvrSecs;
  if (left >= DAY) return Math.floor(left / DAY) + LT('天#100327') + LT('后过期');
  if (left >= HOUR) return Math.floor(left / HOUR) + LT('小时') + LT('后过期');
  return (left >= MINUTE ? Math.floor(left / MINUTE) + LT('分钟') : LT('一分钟')) + LT('后过期');
}

/** What becomes of the mails shows in their list, which the server need not send by itself. */
function ask<C extends '8.5' | '8.6' | '8.10' | '8.22'>(cmd: C, body: Draft<CmdOut[C]>) {
  // The order counts: asked for after the deed, the list already shows its result.
  sendOnce(cmd, body);
  send(Cmd.mails);
}

/**
 * Holds the server's list and draws it from #shown, which leaves out what has run out. Each new
 * list and each mail that was read goes through #take, which sorts, redraws and renews the count
 * on the home screen. Mails announced by 8.4 are only a number until the next list arrives.
 */
export class MgrMail extends MgrCmn<youjianUI> {
  static getMe = once(() => new MgrMail(youjianUI));
  /** He has asked for all that he has read to be deleted. */
  #clears = false;
  m_Mails: readonly stMailSummary[] = [];
  /** Those that came since the last list. */
  m_AddCnt = 0;
  #told = false;
  /** The list has come: before, nobody can say that there is none. */
  #known = false;
  #held = false;

  override on = this.msgs({
    '2.47': () => send(Cmd.mails),
    '8.2': ({ mails }) => this.SyncList(mails),
    '8.4': ({ newmails }) => {
      this.m_AddCnt += newmails;
      this.ChkRDMail();
      if (this.isOpen) send(Cmd.mails);
    },
    '8.7': ({ MailDetail }) => MailDetail && this.DrawMailDetail(MailDetail),
    '2.6:8.24': ({ dwRet }) => this.#done(dwRet),
  });
  override tap = this.taps({
    btnGet: () => ask(Cmd.takeFromMails, {}),
    btnDel: () => this.DelReaded(),
  });

  override MgrInit() {
    countStanding(() => String(this.m_Mails.filter(({ boRead }) => boRead).length));
  }
  override InitLay() {
    const { listMail } = this.ui;
    listMail.selectHandler = (n) => {
      const mail = this.#shown[n];
      if (mail) askOnce(Cmd.readMail, { dwMailID: mail.dwMailID }, 'mail');
      // Without a selection the same mail can be tapped again; -1 itself finds no mail in #shown.
      listMail.selectedIndex = -1;
    };
    listMail.on('press', () => (this.#held = true));
    listMail.on('release', () => (this.#held = false));
  }
  override Opened() {
    send(Cmd.mails);
    // A release may have been missed if the window closed under the finger, and the loop below
    // would then stand still.
    this.#held = false;
    this.untilClosed.loop(1000, () => {
      if (this.#held) return;
      this.Redraw();
      this.ChkRDMail();
    });
  }
  override Closed() {
    this.ChkRDMail();
  }
  SyncList(mails: readonly stMailSummary[]) {
    // Has to come before #take, whose count would otherwise add mails that the list already holds.
    this.m_AddCnt = 0;
    this.#known = true;
    this.#take(mails);
    LayMailDetail.getMe().Redraw();
  }
  #take(mails: readonly stMailSummary[]) {
    // false becomes 0 and true 1, so unread mails come first, with the newest on top in each half.
    this.m_Mails = mails.toSorted(
      by(
        ({ boRead }) => Number(boRead),
        ({ tSendTime }) => -tSendTime,
      ),
    );
    this.Redraw();
    this.ChkRDMail();
  }
  DrawMailDetail(detail: stMailDetail) {
    // Whoever has closed the list meanwhile gets no detail, but the mail is marked as read all the
    // same.
    if (this.isOpen) LayMailDetail.getMe().open(detail);
    this.#take(this.m_Mails.map((mail) => (mail.dwMailID === detail.dwMailID ? { ...mail, boRead: detail.boRead } : mail)));
  }
  DelReaded() {
    // Read mails with something attached block the deletion as a whole, before anything is sent.
    if (this.m_Mails.some(({ boRead, boAccessory }) => boRead && boAccessory))
      return FlowTextUtils.messageLocal('部分已读邮件仍有附件未领取');
    if (!this.m_Mails.some(({ boRead }) => boRead)) return FlowTextUtils.message('没有已读邮件');
    this.#clears = true;
    ask(Cmd.deleteReadMails, {});
  }
  #done(code: number) {
    if (code === DONE.one || code === DONE.read) LayMailDetail.getMe().TurnOff();
    if (code !== DONE.read) return;
    // every is true for an empty list too, so the window closes when no unread mail is shown; with
    // one left it stays open.
    if (this.#clears && this.#shown.every(({ boRead }) => boRead)) this.TurnOff();
    this.#clears = false;
  }
  ChkRDMail() {
    const tell = () => {
      const waiting = this.#shown.filter(waits);
      // 3 waiting and 2 announced give 5; from 50 on the number stands still.
      const count = Math.min(s_MaxCnt, waiting.length + this.m_AddCnt);
      GlobalRef.s_HDEntry.UpdateTipMail(count, count > 0);
      // At the first end among them the count is made again, so it falls even while the window is
      // closed.
      if (waiting.length) atSecond(Math.min(...waiting.map(endOf)), this, tell, 'expires');
    };
    if (this.#told) return tell();
    this.#told = true;
    clock.once(FIRST, this, tell);
  }
  get #shown() {
    return this.m_Mails.filter((mail) => !expired(mail));
  }
  override DrawUI() {
    const { listMail, labMailCnt, imgNothing } = this.ui;
    const mails = this.#shown;
    // Compared by identity: the same mails need only new times, while a copy made by
    // DrawMailDetail replaces the array.
    if (mails.length === listMail.array.length && mails.every((mail, n) => mail === listMail.array[n])) listMail.refresh();
    else listMail.array = mails;
    labMailCnt.text = `${Math.min(s_MaxCnt, mails.length)}封邮件`;
    labMailCnt.visible = mails.length > 0;
    imgNothing.visible = this.#known && !mails.length;
    listMail.visible = !imgNothing.visible;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTMailItm: stMailSummary;
  }
}
cell('RTMailItm', (k, mail) => {
  k.imgMail.look = 'letter';
  k.imgTip.visible = waits(mail);
  k.labTitle.text = mail.szTitle;
  k.labTime.text = ageOf(mail.tSendTime);
  k.labExpire.text = leftOf(mail);
  k.imgLeaf.alpha = mail.boRead ? 0.5 : 1;
});

/** One mail, with what came along. */
export class LayMailDetail extends ActionTip<youjian2UI, stMailDetail> {
  static getMe = once(() => new LayMailDetail(youjian2UI));
  override cfg = { free: true, beside: ['s_MainMgr'] as const };
  override tap = this.taps({
    btnGet: this.action(({ dwMailID, stItems }) => ask(stItems.length ? Cmd.takeFromMail : Cmd.deleteMail, { dwMailID })),
  });
  /** After a lost link what came along may be taken, and the mail deleted. */
  protected override now(mail: stMailDetail) {
    const known = MgrMail.getMe().m_Mails.find(({ dwMailID }) => dwMailID === mail.dwMailID);
    // A mail that brought something and has nothing attached any more was already dealt with, so
    // it is given up, as is one that left the list.
    return known && (known.boAccessory || !mail.stItems.length) ? mail : undefined;
  }
  override Draw(mail: stMailDetail) {
    const { ui } = this;
    const items = mail.stItems.map(({ dwItemId: id, dwItemNum: cnt }) => ({ id, cnt }));
    ui.labTitle.text = `【${mail.szTitle}】`;
    ui.labTime.text = ageOf(mail.tSendTime);
    ui.labExpire.text = leftOf(mail);
    // replace with a plain text changes only the first match: "{a}{b}" keeps its second pair.
    // Without a span the braces go to FmtHtm untouched.
    ui.htmlDesc.html = FmtHtm(mail.szNotice.includes('</span>') ? mail.szNotice.replace('{', '').replace('}', '') : mail.szNotice);
    ui.labName1.text = LT('系统邮件');
    ui.boxRwd.visible = items.length > 0;
    ui.listRwd.array = items;
    ui.btnGet.label = LT(items.length ? '领取#100255' : '删除');
  }
}
