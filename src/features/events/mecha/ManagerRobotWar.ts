// Fourteen days of tasks: who has done all of a day takes its reward, and may go on with the next.
import type { CmdIn } from '#gen/net';
import { TblAch, TplRobotWars } from '#gen/tables';
import { RobotWarsUI } from '#gen/ui';
import {
  BitUtils,
  ButtonIdDefine,
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  EndsIn,
  FeatureUtils,
  FlowTextUtils,
  GameAction,
  GlobalData,
  GlobalRef,
  type IdCount,
  inFull,
  LT,
  MgrCmn,
  momentIn,
  once,
  row,
  rows,
  ShowPrice,
  StrReplaceByParm,
  sendOnce,
  set,
  showFigure,
  showIcon,
  TimerMode,
  TimerOfSvr,
} from '#kit';

/**
 * The model shown in boxModel; it is set once in InitLay and stays the same whichever day is
 * chosen.
 */
const FIGURE = 101600150;
/**
 * The querytype of a request: 0 takes the reward of one task, named by parm1, and 1 takes that of
 * a whole day. Both send the day as parm2.
 */
const Ask = { task: 0, day: 1 };
/** The result that says: first take the reward of the day before. */
const TOO_EARLY = 3;
/**
 * A task as its cell gets it. It points back to its day because the button has to know whether
 * that day is open.
 */
interface Task extends Claim {
  tpl: TblAch;
  /**
   * How far the player is, as s_DayTask tells it; 0 where it knows nothing of the task.
   */
  val: number;
  day: Day;
}
interface Day extends Claim {
  /** From 1. */
  index: number;
  rwd: readonly IdCount[];
  tasks: readonly Task[];
  /** The reward of the day before was taken. */
  open: boolean;
  /**
   * Something can be taken here now, be it the reward of a task or that of the day.
   */
  dot: boolean;
  chosen?: boolean;
}
export class ManagerRobotWar extends MgrCmn<RobotWarsUI> {
  static getMe = once(() => new ManagerRobotWar(RobotWarsUI));
  override cfg = { free: true, hideSheildTip: true };
  #told: CmdIn['2.156'] | undefined;
  /**
   * The server's time at which the event ends. It is 0 until the first 2.156 has come, which keeps
   * CanOpen false till then.
   */
  #ends = 0;
  readonly #end = new TimerOfSvr(TimerMode.Down);
  readonly #time = this.clock('labTime', EndsIn);
  override on = this.msgs({
    '2.156': (b) => {
      // The end is set when no countdown runs or when nothing is left. A message that comes while
      // one runs leaves the end as it is, and only its sign and nowday are taken over.
      if (!this.CanOpen() || !b.leftsec) this.#begin(b.leftsec); // it may be over sooner
      this.#told = b;
      this.#changed();
    },
    UChengJiuInfo: () => this.#changed(),
    '2.47': () => this.#changed(), // the server's time may have come after it
  });
  override tap = this.taps({
    btnSign: () => {
      const day = this.#day;
      if (!day || day.got) return;
      // A day whose tasks are not all claimed sends nothing and only tells why.
      if (day.can) sendOnce(Cmd.mecha, { querytype: Ask.day, parm2: day.index });
      else FlowTextUtils.messageLocal('请先领取当日全部任务奖励');
    },
  });
  /**
   * Sets the end, shows the home button and starts the countdown. When that runs out, the button
   * goes, #changed clears the dot, since CanOpen is false by then, and the window closes.
   */
  #begin(seconds: number) {
    this.#ends = momentIn(seconds);
    this.homeBtn(ButtonIdDefine.BID_BtnRobot, seconds > 0);
    this.#end.ListenFun = (left) => {
      if (left > 0) return;
      this.homeBtn(ButtonIdDefine.BID_BtnRobot, false);
      this.#changed();
      this.TurnOff();
    };
    this.#end.runTo(this.#ends);
  }
  override CanOpen() {
    return this.#ends > GlobalData.SvrSecs;
  }
  /**
   * Builds the days anew from the table, the last 2.156 and the task log at each reading, so
   * nothing here can grow stale. Bit n of sign stands for day n: with sign 2, day 1 is taken, day
   * 2 is open and day 3 still waits. Day 1 is open from the start.
   */
  get #days() {
    const { sign = 0, nowday = 0 } = this.#told ?? {};
    return rows(TplRobotWars).map(({ index, task, rwd }) => {
      const got = BitUtils.isIndexSet(sign, index);
      const open = index === 1 || BitUtils.isIndexSet(sign, index - 1);
      const day: Day = { index, rwd, got, open, can: false, dot: false, tasks: [] };
      // The tasks come after the day itself, since each one refers to it. An id without a row in
      // TblAch is left out.
      day.tasks = task.flatMap((id) => {
        const tpl = row(TblAch, id);
        const { nVal = 0, nLog = 0 } = GlobalRef.s_DayTask.GetCJInfo(id);
        return tpl ? { tpl, val: nVal, day, got: nLog !== 0, can: !nLog && nVal >= tpl.cnt4Cpl } : [];
      });
      // This has to follow the filling of tasks: every holds for an empty list, so an unfilled day
      // would count as done.
      day.can = !got && day.tasks.every((one) => one.got);
      // A day ahead of nowday gives no dot even if it is open: with nowday 1 and sign 2, day 2 is
      // open but stays quiet.
      day.dot = index <= nowday && open && (day.can || day.tasks.some(({ can }) => can));
      return day;
    });
  }
  /**
   * The chosen day, or undefined while the list has no valid choice; those who read it have to
   * allow for that.
   */
  get #day() {
    return this.#days[this.ui.listItems.selectedIndex];
  }
  /**
   * The dot is worked out from the data alone, so it is also right while the window is closed.
   */
  #changed() {
    this.dot(this.CanOpen() && this.#days.some(({ dot }) => dot), 'RedEm_RobotVQ');
    this.Redraw();
  }
  override InitLay() {
    const { listItems, boxModel } = this.ui;
    listItems.selectHandler = () => this.Redraw();
    showFigure(boxModel, FeatureUtils.getUIModel(FIGURE));
  }
  /** On the first day that wants something; else on the first whose reward is still to come. */
  override Opened() {
    const days = this.#days;
    const { listItems } = this.ui;
    const first = days.findIndex(({ dot }) => dot);
    // With nothing to take and every day claimed, this is -1, which the lines below turn into the
    // first day.
    const next = first >= 0 ? first : days.findIndex(({ got }) => !got);
    listItems.array = days;
    listItems.selectedIndex = Math.max(0, next);
    listItems.scrollTo(Math.max(0, next));
    this.#time.runTo(this.#ends);
  }
  override DrawUI() {
    const { listItems, listtask, btnSign } = this.ui;
    const { tasks = [], got = false, can = false } = this.#day ?? {};
    // What is chosen is known only to the list, so it is added to the days at each drawing.
    listItems.array = this.#days.map((day, n) => ({ ...day, chosen: n === listItems.selectedIndex }));
    listtask.array = claimedLast(tasks, (task) => task);
    // Until the tasks are claimed the button is gray but not disabled, so that a tap still gets
    // through to btnSign and its message. Only a day already taken disables it.
    set(btnSign, { disabled: got, gray: got || !can, label: LT(got ? '已领取#102140' : '领取奖励') });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RobotVQRwdCell: Day;
    RobotVQTaskCell: Task;
  }
}
cell('RobotVQRwdCell', (k, { index, rwd, got, dot, chosen }) => {
  const icon = showIcon(k.ctn, rwd[0]);
  if (icon) icon.clickEnable = chosen === true; // the first tap chooses the day, the next one tells of its reward
  k.day.text = LT('第&0&天', index);
  k.gotted.visible = k.ctn.gray = got;
  k.tipimg.visible = dot;
});
cell('RobotVQTaskCell', (k, task) => {
  const { tpl, val, day, got } = task;
  k.taskname.text = `[${tpl.achname}]`;
  k.taskdesc.html = StrReplaceByParm(tpl.name, ShowPrice(inFull(tpl.type, tpl.cnt4Cpl)));
  k.listItem.array = tpl.rwd;
  // A claimed task shows a full bar whatever its count says; otherwise the bar stops at 1, as with
  // 99 of 3.
  k.imgPro.value = got ? 1 : Math.min(1, val / tpl.cnt4Cpl);
  // Tasks of a day that is not open yet are refused here without asking the server, with the words
  // the table has for result 3 of 2.158.
  const take = () => {
    if (day.open) sendOnce(Cmd.mecha, { querytype: Ask.task, parm1: tpl.index, parm2: day.index });
    else FlowTextUtils.StrErr('2.158', TOO_EARLY);
  };
  claim(k.btnGet, task, take, undefined, GameAction.way(tpl.gameactionID));
});
