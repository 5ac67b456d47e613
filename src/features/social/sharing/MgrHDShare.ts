// Friends whom the player invites, and what he gets for them. All screens that share ask and tell through this one.
import { Cmd, type CmdIn } from '#gen/net';
import { TplWechatShare } from '#gen/tables';
import { wechat5UI } from '#gen/ui';
import {
  type Claim,
  cell,
  claim,
  claimedLast,
  FlowTextUtils,
  fitSnugly,
  GameArguments,
  GlobalID,
  GlobalRef,
  LoginDefine,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ResTypeEm,
  rows,
  send,
  sendOnce,
  showPerson,
  type TextName,
} from '#kit';

/** What a request is about. */
const Report = 0;
const Take = 1;
const Rebate = 2;
/** As an answer: the day's shares count no more, which needs no words. */
const ENOUGH = 7;
/** Kinds of rewards as this window reads them. */
const Invited = 1;
const Risen = 2;
const First = 5;
/** Global value: the level that friends are to reach. */
const LEVEL = 487;
/** Global value: the share of what they pay, in thousandths. */
const SHARE = 790;
const MOST = 50_000;
const HOME_ICON = 48;

export interface ShareGoal extends Claim {
  tpl: TplWechatShare;
  count: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    LeijiListBox: ShareGoal & { words: string };
  }
}
cell('LeijiListBox', (k, goal) => {
  k.labReq.text = goal.words;
  k.listRwd.array = goal.tpl.items;
  claim(k.btnGet, goal, () => MgrHDShare.getMe().onChick(goal.tpl, Take));
});
/** Some channels let the player share. */
export const offered = () => GameArguments.IsDebug || PlatformInterface.getMe().m_CanFenXiang;
/** Shares the game; what the channel has done counts. */
export const shareGame = (title: TextName = '快来和我一起并肩作战') =>
  PlatformInterface.getMe().shareGame(LT(title), '', ({ retCode }) => retCode === 0 && MgrHDShare.getMe().onChick(undefined, Report));

export class MgrHDShare extends MgrCmn<wechat5UI> {
  static getMe = once(() => new MgrHDShare(wechat5UI));
  counts: Partial<CmdIn['2.115']> = {};
  /** Shares of today. */
  today = 0;
  #got: ReadonlySet<number> = new Set();
  /** The rebate that each request was for, in the order of the answers to come: by its own the counts may be those after it. */
  #asked: number[] = [];
  override on = this.msgs({
    '2.47': () => {
      this.#asked = [];
      this.homeBtn(HOME_ICON, offered());
      this.#reportInviter();
    },
    '2.115': (b) => {
      this.counts = b;
      this.#changed();
    },
    '28.117': ({ prize, daynum }) => {
      if (prize.length) this.#got = new Set(prize.filter(({ getprize }) => getprize).map(({ index }) => index));
      this.today = daynum;
      this.#changed();
    },
    '28.116': (b) => this.#answered(b),
  });
  override tap = this.taps({
    goshareBtn: () => PlatformInterface.getMe().shareGame(),
    btnDfree: () => this.#first && this.onChick(this.#first.tpl, Take),
    czflBtnGet: () => this.onChick(undefined, Rebate),
  });

  /** Once, however often the player signs in. */
  #reportInviter() {
    const channel = PlatformInterface.getMe();
    const { m_MasterID: masterid } = PlatformInterface;
    if (!masterid || channel.checkMsgFlag) return;
    channel.checkMsgFlag = true;
    send(Cmd.reportInviter, { masterid, isnew: LoginDefine.s_NewPlayer, myonlyid: LoginDefine.s_LoginOnlyID });
  }
  onChick(tpl: TplWechatShare | undefined, operate: number) {
    if (sendOnce(Cmd.shareRewards, { index: tpl?.id ?? 0, type: tpl?.type ?? 0, operate }))
      this.#asked.push(operate === Rebate ? (this.counts.ybcanget ?? 0) : 0);
  }
  getPrizeState(id: number) {
    return this.#got.has(id);
  }
  /** Rewards of a kind, for so many friends or shares. */
  goals(type: number, count = 0): ShareGoal[] {
    const all = rows(TplWechatShare, { type }).map((tpl) => ({
      tpl,
      count,
      got: this.getPrizeState(tpl.id),
      can: count >= tpl.shareNum,
    }));
    return claimedLast(all, (goal) => goal);
  }
  get #first(): ShareGoal | undefined {
    const [tpl] = rows(TplWechatShare, { type: First });
    const count = this.counts.newusercount ?? 0;
    return tpl && { tpl, count, got: this.getPrizeState(tpl.id), can: count > 0 };
  }
  get #invited() {
    return this.goals(Invited, this.counts.newusercount);
  }
  get #risen() {
    return this.goals(Risen, this.counts.total30count);
  }
  #changed() {
    const waits = this.#waiting().includes(true);
    this.dot(waits && offered(), 'RedEm_Fenxiang');
    this.Redraw();
  }
  /** By tab, whether there is something to take. */
  #waiting() {
    const due = (goals: readonly ShareGoal[]) => goals.some(({ can, got }) => can && !got);
    return [due(this.#first ? [this.#first] : []), due(this.#invited), due(this.#risen), (this.counts.ybcanget ?? 0) > 0];
  }
  #answered({ errcode }: CmdIn['28.116']) {
    const { ybcanget = 0, totalgotyb = 0 } = this.counts;
    const cnt = this.#asked.shift();
    if (errcode !== ENOUGH) FlowTextUtils.StrErr('28.116', errcode);
    if (errcode || !cnt) return;
    GlobalRef.LayGotEasy.OpenLay([{ id: ResTypeEm.GetResItemID(ResTypeEm.RTE_YB), cnt }]);
    this.counts = { ...this.counts, ybcanget: 0, totalgotyb: Math.min(MOST, totalgotyb + ybcanget) };
    this.#changed();
  }

  override InitLay() {
    this.ui.tabFCType.selectHandler = () => this.Redraw();
  }
  override BeforeTurnOn() {
    this.ui.tabFCType.selectedIndex = 0;
  }
  override Opened() {
    send(Cmd.shareData, { myonlyid: 1 });
  }
  override DrawUI() {
    const { ui, counts } = this;
    const tab = ui.tabFCType.selectedIndex;
    const waits = this.#waiting();
    for (const [n, dot] of [ui.rpt0, ui.rpt1, ui.rpt2, ui.rpt3].entries()) dot.visible = waits[n] ?? false;
    ui.yqcountLab.text = String(counts.newusercount ?? 0);
    ui.scyqBox.visible = tab === 0;
    ui.listShareRwd.visible = tab === 1 || tab === 2;
    ui.czflBox.visible = tab === 3;
    if (tab === 0) this.#drawFirst();
    else if (tab === 3) this.#drawRebate();
    else {
      const words = tab === 1 ? '位好友接受邀请' : `位好友达到${GlobalID.getStrVal(LEVEL)}级`;
      ui.listShareRwd.array = (tab === 1 ? this.#invited : this.#risen).map((goal) => ({ ...goal, words: goal.tpl.shareNum + words }));
    }
    fitSnugly(this);
  }
  #drawFirst() {
    const { ui } = this;
    const { firstuser } = this.counts;
    const goal = this.#first;
    ui.labFirst.text = goal?.can ? '第一位加入的好友' : '还没有好友接受邀请';
    ui.yqrBox.visible = Boolean(goal?.can && firstuser);
    if (firstuser) showPerson(ui, { head: firstuser.headid, frame: firstuser.headframe });
    ui.playerName.text = PlatformInterface.getMe().unSrvName(firstuser?.szname ?? '');
    [ui.boxReward.dataSource] = goal?.tpl.items ?? [];
    ui.btnDfree.visible = goal?.can ?? false;
    if (goal) claim(ui.btnDfree, goal, () => this.onChick(goal.tpl, Take));
  }
  #drawRebate() {
    const { ui } = this;
    const { ybcanget = 0, totalgotyb = 0 } = this.counts;
    const full = totalgotyb >= MOST;
    const times = Number.parseInt(GlobalID.getStrVal(SHARE), 10) / 1000;
    ui.jibeiLab.text = times ? `好友充值后，可获得${times}倍的元宝返利` : '';
    ui.leijiCoinLab.text = `${Math.min(MOST, totalgotyb)}/${MOST}`;
    ui.getLab.text = String(ybcanget);
    ui.czflBtnGet.label = full ? '已上限' : LT('领取#100255');
    ui.czflBtnGet.disabled = !ybcanget; // at the limit the server decides
  }
}
