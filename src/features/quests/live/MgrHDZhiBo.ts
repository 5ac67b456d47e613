// Tasks for players who stream the game: how long they did today, and what that brings.
import { wechat7UI, wechat71UI } from '#gen/ui';
import {
  type Claim,
  Cmd,
  CommonColor,
  cell,
  claim,
  claimedLast,
  cStr,
  device,
  GameAction,
  GameArguments,
  GlobalData,
  GlobalRef,
  html,
  LoginDefine,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  send,
  type TextName,
} from '#kit';

/** The group of these tasks among all daily ones. */
const GROUP = 3;
/** The kind that counts minutes. */
const MINUTES = 121;
const HOME_ICON = 59;
const SHOP = [1, 15] as const;
/** As the server is told. */
const State = { On: 1, Off: 2 };
const HOUR = 60;

/**
 * Derived from what targets() returns, so the cell follows that type without naming its class.
 */
type Task = NonNullable<ReturnType<NonNullable<typeof GlobalRef.s_DayTask>['targets']>>[number];
declare module '#gen/ui' {
  interface CellRecords {
    RTZhiBoCell: Task;
  }
}
const live = () => PlatformInterface.getMe();
// While the player streams, the button of an unfinished task leads where the task points;
// otherwise it starts the stream. That is decided when the cell is drawn, which is why liveChange
// has to redraw the window.
cell('RTZhiBoCell', (k, task) => {
  const { tpl, val } = task;
  // The count is capped at the goal: 45 minutes on a task of 30 read 30/30.
  k.labReqDesc.html = html`${tpl.name}（${Math.min(val, tpl.cnt4Cpl)}/${tpl.cnt4Cpl}）`;
  k.listItem.array = tpl.rwd;
  claim(k.btnOper, task, task.take, undefined, live().isLive ? GameAction.way(tpl.gameactionID) : () => live().LiveStart());
});
/** The platform's own host follows who has done what; it decides what that is worth. */
function report(script: string, { tpl }: Task, more: object) {
  const { s_Qid: openid, srvCfg, s_TheAppID: gameid, s_Login_Sign: sign } = LoginDefine;
  const who = { openid, roleid: String(GlobalData.Only64ID), rolename: GlobalData.name, serverid: srvCfg?.id, servername: srvCfg?.name };
  // The amount is the count of the first reward, as text, and "0" for a task without rewards. What
  // the caller adds comes last and would win over a field of the same name.
  const data = { ...who, gameid, sign, platformid: device.facts.system === 'ios' ? 1 : 2, amount: String(tpl.rwd[0]?.cnt ?? 0), ...more };
  // A failed report is dropped. #changed remembers the new state in the same pass, so the change
  // isn't reported a second time.
  device.request(`${GameArguments.dataHost}getInfo/${script}`, { data: JSON.stringify(data), post: true, json: true }).catch(() => {});
}

export class MgrHDZhiBo extends MgrCmn<wechat7UI> {
  static getMe = once(() => new MgrHDZhiBo(wechat7UI));
  /** How each task stood when it was last told; unknown at first. */
  #before: ReadonlyMap<number, Claim> | undefined;
  /** A hint until the window is first opened. */
  #new = true;
  /**
   * Message 2.47 decides whether streaming is offered; without it the handler ends after the home
   * button. The tasks themselves come from s_DayTask, so 9.12 is handled a little later, and
   * #changed then reads what has been taken in by that time.
   */
  override on = this.msgs({
    '2.47': () => {
      this.homeBtn(HOME_ICON, live().m_ShowLive);
      if (!live().m_ShowLive) return;
      live().checkLive();
      this.#tell();
    },
    liveChange: () => {
      this.#tell();
      this.Redraw();
    },
    '9.12': () => this.later(this.#changed),
  });
  override tap = this.taps({
    btnIntro: () => PanelLiveIntro.getMe().TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(...SHOP),
  });

  #tell() {
    send(Cmd.tellLiveState, { nstate: live().isLive ? State.On : State.Off });
  }
  get #tasks() {
    return GlobalRef.s_DayTask.targets(GROUP);
  }
  /**
   * Compares each task with how it stood at the last message. The first message has nothing to
   * compare with, so it reports nothing, even for tasks that are already done or claimed.
   */
  #changed = () => {
    if (!live().m_ShowLive) return;
    const tasks = this.#tasks;
    for (const task of tasks) {
      const { index: taskcode, name: taskname } = task.tpl;
      const was = this.#before?.get(taskcode);
      // Reported just on the step from not reached to reached; a task that falls back the next day
      // is silent here.
      if (was && task.can && !was.can) report('getTask.php', task, { taskcode, taskname });
      // Any change of the claimed mark counts, so the reset of a claimed task on a new day is
      // reported as well as the claim.
      if (was && task.got !== was.got) report('getExchange.php', task, { name: LT('直播任务奖励') });
    }
    this.#before = new Map(tasks.map(({ tpl, got, can }) => [tpl.index, { got, can }]));
    this.#hint();
    this.Redraw();
  };
  #hint() {
    // After the first opening, the dot depends on a reached task that is not claimed yet.
    this.dot(this.#new || this.#tasks.some(({ can, got }) => can && !got), 'RedEm_R16');
  }
  override Opened() {
    this.#new = false;
    this.#hint();
  }
  override DrawUI() {
    const { ui } = this;
    const tasks = this.#tasks;
    // Tasks of one kind share one count, so the first of them is enough. Without such a task the
    // time reads 0.
    const minutes = tasks.find(({ tpl }) => tpl.type === MINUTES)?.val ?? 0;
    const told = (amount: number, unit: TextName) => html`${cStr(String(amount), CommonColor.CC_Lianglv)}${LT(unit)}`;
    // 135 minutes become 2 hours and 15 minutes; below 60 the hours are left out, while 120 still
    // shows 0 minutes after its 2 hours.
    const hours = minutes < HOUR ? '' : told(Math.floor(minutes / HOUR), '小时');
    ui.labDailyTime.html = html`${LT('今日直播时长：')}${hours}${told(minutes % HOUR, '分钟')}`;
    ui.listTask.array = claimedLast(tasks, (task) => task);
  }
}
export class PanelLiveIntro extends MgrCmn<wechat71UI> {
  static getMe = once(() => new PanelLiveIntro(wechat71UI));
  override cfg = { free: true };
}
