// What the player is to do each day and each week, and the next step of each achievement.
import type { TargetGroup } from '#gen/net';
import { TblDailyTask, TblTaskRwd } from '#gen/tables';
import { dailyTaskUI } from '#gen/ui';
import {
  askReturns,
  BitUtils,
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  FlowTextUtils,
  FunctionID,
  GameAction,
  GlobalData,
  GlobalID,
  type IdCount,
  inFull,
  isUnlocked,
  LT,
  type Markup,
  MgrCmn,
  once,
  PlatformInterface,
  rows,
  ShowOf,
  ShowPrice,
  StrReplaceByParm,
  sendOnce,
  set,
  type TextName,
} from '#kit';
import { type Achieved, Achievements, due, lockOf } from '../Achievements.ts';

/**
 * A target or the current step of an achievement, in the one shape that the list draws. The val
 * may exceed the goal, and is capped when it is shown.
 */
interface Task extends Claim {
  tpl: { name: string | Markup; cnt4Cpl: number; rwd: readonly IdCount[]; gameactionID: number };
  val: number;
  /** The kind of an achievement. */
  type?: number;
  take(): void;
  /** It is reached, but waits for this. */
  lock?: string;
  /** Claims it once more for a film, where that is possible. */
  again?: (() => void) | undefined;
}
interface Chest extends Claim {
  tpl: TblTaskRwd;
}
/**
 * The index is the tab's, and for the first two also the number of the server's group. An entry
 * without a tip has no points or chests.
 */
const TABS: readonly { title: TextName; tip?: TextName }[] = [
  { title: '每日目标', tip: '完成每日目标获得活跃度，可开启宝箱，每日重置' },
  { title: '每周目标', tip: '完成每周目标获得活跃度，可开启宝箱，每周重置' },
  { title: '成就' },
];
const DAILY = 0;
const WEEKLY = 1;
const ACHIEVEMENTS = 2;
/** Points and chests stay until the server tells others. */
const none = (tasktype: number, point: number, prize: number): TargetGroup => ({ tasktype, point, prize, log: [], gglog: [], infos: [] });
/** Achievements open at this level. */
const LEVEL = 10;
/** Global value: how many may be done again in a day. */
const AGAIN_A_DAY = 466;
const FILM = 2;

/**
 * Keeps the groups as the server last told them and works out targets, chests and achievements
 * anew on each call. Nothing derived is stored, so whatever changes a group or the counts must go
 * through #changed to refresh the dots and the window.
 */
export class MgrDailyTask extends MgrCmn<dailyTaskUI> {
  static getMe = once(() => new MgrDailyTask(dailyTaskUI));
  override fun = FunctionID.FID_RiChangTask;
  #groups = new Map<number, TargetGroup>();
  #again = 0;
  #asked = DAILY;
  readonly #store = Achievements.getMe();
  override on = this.msgs({
    '9.12': ({ ggtimeused, infos }) => {
      this.#again = ggtimeused;
      // A daily or weekly group that the message leaves out loses its counts and claims but keeps
      // its points. Higher groups, such as the streaming tasks' 3, stay as last told. Setting a
      // key that exists adds no entry, so the loop over the same map ends.
      for (const [type, { point, prize }] of this.#groups) if (type <= WEEKLY) this.#groups.set(type, none(type, point, prize));
      for (const group of infos) this.#groups.set(group.tasktype, group);
      this.#changed();
    },
    UChengJiuInfo: () => this.#changed(),
    UIE_MainPLev: () => this.#changed(),
    UIE_ConInited: () => this.#changed(),
  });

  GetCJInfo(index: number) {
    return this.#store.GetCJInfo(index);
  }
  /** Films that claim a target once more, today. */
  get TaskLeftCnt() {
    // May reach zero or less, so whoever offers a film has to check that it is positive.
    return GlobalID.getVal(AGAIN_A_DAY) - this.#again;
  }
  /**
   * The tab is remembered, not selected at once: BeforeTurnOn applies it and then falls back to
   * the daily tab for the next plain opening.
   */
  OpenType(tab: number) {
    this.#asked = tab;
    return this.TurnOn();
  }

  targets(panelType: number): (Task & { tpl: TblDailyTask })[] {
    // A group that was not told yet gives empty lists, so its targets appear with a count of 0 and
    // unclaimed.
    const { log = [], gglog = [], infos = [] } = this.#groups.get(panelType) ?? {};
    const canShow = panelType === DAILY && this.TaskLeftCnt > 0 && PlatformInterface.getMe().CanShowAD;
    return rows(TblDailyTask, { panelType }).map((tpl) => {
      // Counts are told by kind, not by target. With 20 counted, a target of 10 is reached and one
      // of 30 of the same kind shows 20.
      const val = infos.find(({ nIndex }) => nIndex === tpl.type)?.nVal ?? 0;
      // The flag parts the plain claim from the one after a film. The second is offered for a
      // daily target that is claimed but not yet in gglog.
      const ask = (useggtime: boolean) => sendOnce(Cmd.claimTarget, { theindex: tpl.index, useggtime });
      const got = log.includes(tpl.index);
      return {
        tpl,
        val,
        got,
        can: val >= tpl.cnt4Cpl,
        take: () => ask(false),
        again:
          got && canShow && !gglog.includes(tpl.index)
            ? () => PlatformInterface.getMe().ShowPlatAD(FILM, LT('每日目标奖励'), () => ask(true))
            : undefined,
      };
    });
  }
  points(type: number) {
    return this.#groups.get(type)?.point ?? 0;
  }
  chests(type: number): Chest[] {
    // One number holds the opened chests, a bit for each chest's index; 0 means that none is open.
    const opened = this.#groups.get(type)?.prize ?? 0;
    return rows(TblTaskRwd, { type }).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(opened, tpl.index),
      can: this.points(type) >= tpl.liveless,
    }));
  }
  /** The first step of each group that is not claimed yet, else its last one. */
  achievements(): Task[] {
    const groups = new Map<number, Achieved[]>();
    // The steps keep the order of the books within their group, and the choice of the first
    // unclaimed step rests on that order.
    for (const one of this.#store.books) groups.set(one.tpl.showType, [...(groups.get(one.tpl.showType) ?? []), one]);
    return [...groups.values()].flatMap((steps) => {
      // With two of three steps claimed the third is shown; with all three claimed it is the third
      // again, now marked as claimed.
      const step = steps.find(({ got }) => !got) ?? steps.at(-1);
      // An empty list makes flatMap drop the whole group while its function is locked.
      if (!step || !isUnlocked(step.tpl.funID)) return [];
      const { nVal: val } = this.#store.GetCJInfo(step.tpl.index); // what the server has counted: the books count gems themselves
      const reached = val >= step.tpl.cnt4Cpl;
      // The lock is looked up once the goal is reached; before that the button still leads to
      // where the task is done.
      const lock = reached ? lockOf(step) : '';
      return {
        ...step,
        val,
        type: step.tpl.type,
        can: reached && !lock,
        lock,
        take: () => sendOnce(Cmd.claimAchievement, { nIndex: step.tpl.index }),
      };
    });
  }
  #changed() {
    // Both lists are asked, since a chest can wait when no target does.
    const waits = (type: number) => this.targets(type).some(due) || this.chests(type).some(due);
    this.dot(waits(DAILY), 'RedEm_DTask2');
    this.dot(waits(WEEKLY), 'RedEm_DTask4');
    this.dot(GlobalData.MyLev() >= LEVEL && this.achievements().some(due), 'RedEm_DTask3');
    this.Redraw();
  }

  override InitLay() {
    const { tabTask, listTask } = this.ui;
    // Moves on just after the level check, so a refused tap can put the tab back where it was. At
    // level 9 the achievements answer with a message, at 10 they open.
    let shown = DAILY;
    tabTask.selectHandler = (tab) => {
      if (tab === ACHIEVEMENTS && GlobalData.MyLev() < LEVEL) {
        FlowTextUtils.message(LT('等级达到#100857') + LEVEL + LT('级开启'));
        tabTask.selectedIndex = shown;
        return;
      }
      shown = tab;
      this.DrawUI();
      listTask.scrollTo(0);
    };
  }
  override BeforeTurnOn() {
    this.ui.tabTask.selectedIndex = this.#asked;
    this.#asked = DAILY;
  }
  override DrawUI() {
    const { ui } = this;
    const tab = ui.tabTask.selectedIndex;
    const page = TABS[tab];
    const tasks = tab === ACHIEVEMENTS ? this.achievements() : this.targets(tab);
    ui.tasktest.text = page ? LT(page.title) : '';
    ui.listTask.array = claimedLast(tasks, (task) => task);
    ui.boxPro.visible = ui.labTip.visible = tab !== ACHIEVEMENTS;
    // Achievements have no tip, so the points and chests below are filled for the first two tabs
    // alone.
    if (!page?.tip) return;
    const chests = this.chests(tab);
    ui.labTip.text = LT(page.tip);
    ui.labProRwd.text = String(this.points(tab));
    // The bar is measured against the last chest: 50 points of 100 fill half, and more than 100
    // stay at full. Without chests the divisor is 1.
    ui.proRwd.value = Math.min(1, this.points(tab) / (chests.at(-1)?.tpl.liveless ?? 1));
    ui.listRwd.array = chests;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    TaskBox: Task;
    TaskRwdBox: Chest;
  }
}
cell('TaskBox', (k, task) => {
  const { tpl, val, type = 0, got, take, again, lock = '' } = task;
  const shown = Math.min(val, tpl.cnt4Cpl);
  const goal = inFull(type, tpl.cnt4Cpl);
  k.labDesc.text = String(StrReplaceByParm(tpl.name, ShowPrice(goal)));
  k.labProgress.text = ShowOf(inFull(type, shown), goal);
  k.proTask.value = shown / tpl.cnt4Cpl;
  k.listRwd.array = tpl.rwd;
  // claim sets the button up first; the lock below replaces its label and tap, so the order
  // matters.
  claim(k.btnGet, task, take, k.imgTip, GameAction.way(tpl.gameactionID));
  // Set in both cases, so that a cell drawn again for another task doesn't stay gray.
  k.btnGet.gray = lock !== '';
  if (lock) set(k.btnGet, { label: '未解锁', tap: () => FlowTextUtils.message(lock + LT('解锁')) });
  // One of three shows: the claim button before the claim, the film button while a second claim is
  // possible, and the mark after that.
  k.btnGet.visible = !got;
  k.btnAD.visible = again !== undefined;
  k.btnAD.tap = again;
  k.imgGet.visible = got && !again;
});
cell('TaskRwdBox', (k, chest) => {
  const { tpl } = chest;
  k.btnRwd.gray = chest.got;
  k.imgTipRwd.visible = due(chest);
  k.labCnt.text = String(tpl.liveless);
  // A chest answers by its state: opened gives a message, reached sends the claim, and otherwise
  // its contents are previewed. The claim names the group, not the chest.
  k.btnRwd.tap = () => {
    if (chest.got) FlowTextUtils.messageLocal('奖励已领取#101065');
    else if (chest.can) sendOnce(Cmd.claimTargetChest, { tasktype: tpl.type });
    else askReturns({ title: '奖励预览', words: `${tpl.liveless}点活跃度可开启`, items: tpl.showItem });
  };
});
