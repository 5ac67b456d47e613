// A festival that pays money for tasks: it gathers in a balance, which the player can have paid out.
import type { CmdIn, stThreeVal } from '#gen/net';
import { TplQQNewYear } from '#gen/tables';
import { shouq1UI, shouq2UI, shouq3UI, shouq4UI } from '#gen/ui';
import {
  answerOf,
  asCode,
  askService,
  asNumber,
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LoginDefine,
  LT,
  MgrCmn,
  momentText,
  once,
  PlatformInterface,
  row,
  rows,
  sendOnce,
  TipsCmn,
} from '#kit';

/** What a request is about. */
const Task = 0;
const PayOut = 1;
/** The kind of rows that are this festival's. */
const KIND = 2;
/** Global value: the least that is paid out. */
const LEAST = 579;
/** The most at a time. */
const MOST = 20_000;
const figures = answerOf({ errcode: asCode, total: asNumber, remaining_amount: asNumber }, 'errcode');
/** Everything is told in hundredths. */
const money = (hundredths: number) => hundredths / 100 + LT('元');

interface Job extends Claim {
  tpl: TplQQNewYear;
  value: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    QQHBTaskCell: Job;
    QQHBLogCell: { title: string; at: number; amount: number };
  }
}
cell('QQHBTaskCell', (k, job) => {
  const { tpl, value } = job;
  k.labName.text = `${tpl.name}  ${money(tpl.rwdRMB)}`;
  k.labDesc.text = `${tpl.desc}（${Math.min(value, tpl.reqNum)}/${tpl.reqNum}）`;
  claim(k.btnOper, job, () => sendOnce(Cmd.redPacketTask, { index: tpl.id, optype: Task }));
});
cell('QQHBLogCell', (k, { title, at, amount }) => {
  k.labTitle.text = title;
  k.labTime.text = momentText('[yy]-[momo]-[dd]', at);
  k.labNum.text = money(amount);
});
/** A share counts as an invitation once the channel has done it. */
const share = () =>
  PlatformInterface.getMe().shareGame(
    LT('邀你一起征战天下'),
    '',
    ({ retCode }) => retCode === 0 && GlobalRef.s_WX_Share.onChick(undefined, 0),
  );

export class MgrQQRedPack extends MgrCmn<shouq2UI> {
  static getMe = once(() => new MgrQQRedPack(shouq2UI));
  info: Partial<CmdIn['28.141']> = {};
  /** By their rows: they stay while the festival is closed. */
  readonly #told = new Map<number, stThreeVal>();
  /** What the last payment is to be. */
  #asked = 0;
  override on = this.msgs({
    '28.141': (b) => {
      this.info = b;
      if (b.isopen) for (const one of b.task) this.#told.set(one.val1, one);
      this.#offer();
      this.Redraw();
    },
    '28.142': ({ errcode, optype, index }) => {
      if (!errcode && optype === Task) QQHBRwdGotTip.getMe().open(row(TplQQNewYear, index)?.rwdRMB ?? 0);
    },
    '28.143': ({ errcode }) => {
      if (!errcode) QQHBRmbGotTip.getMe().open(this.#asked);
    },
  });
  override tap = this.taps({
    btnGetRMB: () => {
      const { rmb = 0 } = this.info;
      const least = GlobalID.getVal(LEAST);
      if (rmb < least) return FlowTextUtils.message(`余额满${money(least)}即可提现`);
      this.#asked = Math.min(MOST, rmb);
      sendOnce(Cmd.redPacketTask, { index: 0, optype: PayOut });
    },
    btnLog: () => QQHBLogPanel.getMe().TurnOn(),
    btnShare: share,
  });
  /** The button that floats over the home screen is there while the festival is, but not over its own window. */
  #offer() {
    this.dot(!this.isOpen && Boolean(this.info.isopen), 'RedEm_R17');
  }
  override Opened() {
    this.#offer();
    void this.#ask();
  }
  override Closed() {
    this.dot(Boolean(this.info.isopen), 'RedEm_R17');
  }
  /** How everybody is getting on; without an answer the figures stay as they were. */
  async #ask() {
    const address = `${LoginDefine.getPfApiHost}/getInfo/getSQgift.php`;
    const data = { sid: LoginDefine.sid, qid: LoginDefine.s_Qid, roleid: String(GlobalData.Only64ID), springMod: '2', type: 2 };
    try {
      const { errcode, total, remaining_amount: rest } = await askService(address, { data }, figures);
      if (errcode !== 0 || !this.isOpen) return;
      this.ui.labGotPlayerNum.text = LT('已有') + total + LT('人领取红包');
      this.ui.labRestPFRMB.text = String(rest / 100);
    } catch {
      // the host is away
    }
  }
  get #jobs(): Job[] {
    const all = rows(TplQQNewYear, { type: KIND }).map((tpl) => {
      const { val2 = 0, val3: value = 0 } = this.#told.get(tpl.id) ?? {};
      return { tpl, value, got: val2 !== 0, can: value >= tpl.reqNum };
    });
    return claimedLast(all, (job) => job);
  }
  override DrawUI() {
    const { ui } = this;
    const { rmb = 0, rmball = 0 } = this.info;
    const jobs = this.#jobs;
    const open = jobs.filter(({ got }) => !got);
    const finished = !open.length && !rmb;
    ui.boxRunning.visible = !finished;
    ui.boxFinished.visible = finished;
    ui.labGotRMB.text = ui.labFinishRMB.text = money(rmball);
    ui.labRestRMB.text = money(rmb);
    ui.imgGetRMBTip.visible = rmb >= GlobalID.getVal(LEAST);
    ui.labTaskProg.text = `${LT('已完成任务（')}${jobs.length - open.length}/${jobs.length}${LT('）')}`;
    ui.labRestTaskRMB.text = String(open.reduce((sum, { tpl }) => sum + tpl.rwdRMB, 0) / 100);
    ui.listTask.array = jobs;
  }
}
export class QQHBLogPanel extends MgrCmn<shouq3UI> {
  static getMe = once(() => new QQHBLogPanel(shouq3UI));
  override cfg = { free: true };
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
    this.ui.tabType.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const { rmbtxlog = [], rmblog = [] } = MgrQQRedPack.getMe().info;
    const paid = ui.tabType.selectedIndex === 0;
    ui.listLog.array = (paid ? rmbtxlog : rmblog).map(({ itemid: at, itemcount: amount }) => ({
      title: LT(paid ? '提现' : '任务红包'),
      at,
      amount,
    }));
    ui.labNone.visible = !ui.listLog.array.length;
  }
}
export class QQHBRwdGotTip extends TipsCmn<shouq1UI, number> {
  static getMe = once(() => new QQHBRwdGotTip(shouq1UI));
  override tap = this.taps({ btnConfirm: () => this.TurnOff() });
  override Draw(amount: number) {
    this.ui.labTaskRMB.text = money(amount);
  }
}
export class QQHBRmbGotTip extends TipsCmn<shouq4UI, number> {
  static getMe = once(() => new QQHBRmbGotTip(shouq4UI));
  override tap = this.taps({ btnShare: share });
  override Draw(amount: number) {
    this.ui.labRMB.text = money(amount);
  }
}
