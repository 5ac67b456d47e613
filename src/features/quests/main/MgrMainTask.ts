// The main quest: one task after the other, in a box on the home screen.
import type { CmdIn, QuestEntry } from '#gen/net';
import { TblAch, TblChar, TblMainTask } from '#gen/tables';
import { taskUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  clock,
  GameAction,
  GlobalRef,
  InsMapType,
  layers,
  MapSwitchUtils,
  MgrCmn,
  type Node,
  net,
  once,
  PlatformInterface,
  ResUtils,
  row,
  ShowOf,
  SpiriteUtils,
  sendOnce,
  set,
  showIcon,
  stageMgr,
} from '#kit';
import { Achievements } from '../Achievements.ts';

/** The task that waits for the second lord. */
const LORD_TASK = 1101;
const SECOND_LORD = 20001;
/** Shown once, over nothing else, when the player is to have two heroes. */
const TWO_HEROES = 556;
/** The channel is told of this task. */
const REPORTED = 1020;
const DONE_EFFECT = 11002;
const EFFECT_MS = 3000;
const FLIGHT_GAP = 100;
/** Milliseconds until a guide that waits for the player looks again. */
const BUSY = 1000;
const { CC_Lv: DONE, CC_Hui: OPEN } = CommonColor;
const ON_GOLD = '#4a2413';

/** Whether anything is left to do for the second lord. */
const lacksLord = () =>
  row(TblChar, { relicID: SECOND_LORD })?.tasks.some(
    (task) => Achievements.getMe().GetCJInfo(task).nVal < (row(TblAch, { index: task })?.cnt4Cpl ?? 0),
  ) ?? false;
const middleOf = (node: Node): [number, number] => layers.alert.fromStage(...node.toStage(node.width / 2, node.height / 2));

export class MgrMainTask extends MgrCmn<taskUI> {
  static getMe = once(() => new MgrMainTask(taskUI));
  CurrTask: QuestEntry | undefined;
  /** No task is left. */
  TaskDone = false;
  /** The task's guides wait until the second lord is there. */
  #waits = false;
  /** The guide that a task has begun. */
  #guide = 0;
  #hadTwoHeroes = false;
  /** The link by which the quest was told last. */
  #link = 0;

  override on = this.msgs({
    '9.1': ({ infos }) => this.#begin(infos),
    '9.2': ({ infos: [now] }) => this.#progress(now),
    '2.6:9.4': ({ dwRet, nParam1 }) => dwRet || this.#claimed(nParam1),
    UChengJiuInfo: () => this.#waits && this.#guideTo(),
    HomeReady: () => this.#show(),
  });

  get tpl() {
    return this.CurrTask && row(TblMainTask, this.CurrTask.taskid);
  }
  get isComplete() {
    return (this.CurrTask?.insnum ?? 0) >= (this.tpl?.condition ?? Number.POSITIVE_INFINITY);
  }
  #begin(infos: CmdIn['9.1']['infos']) {
    const before = this.CurrTask?.taskid;
    const done = this.isComplete;
    this.CurrTask = [...infos].sort((a, b) => a.id - b.id)[0];
    this.TaskDone = !this.CurrTask;
    const isNew = this.CurrTask?.taskid !== before || (this.isComplete && !done);
    const isBack = before !== undefined && net.link !== this.#link;
    this.#link = net.link;
    if (isNew && !isBack) this.#guideTo();
    else this.#resume();
    this.#show();
  }
  /** After a lost link the quest is told again, and its guide may have ended with the link: it begins once the player is home and nothing lies over that. */
  #resume = () => {
    const isHome = [InsMapType.IMT_ZhuCheng, InsMapType.IMT_GuaJi].some(MapSwitchUtils.isInAct);
    if (!isHome || stageMgr.isCovered) clock.once(BUSY, this, this.#resume);
    else if (!GlobalRef.s_YinDao.NowGuide || this.#due !== this.#guide) this.#guideTo();
  };
  #progress(now: QuestEntry | undefined) {
    const before = this.isComplete;
    this.CurrTask = now;
    if (this.isComplete && !before) this.#begins(this.tpl?.guildEnd);
    this.Redraw();
  }
  #show() {
    if (this.tpl) this.TurnOn();
    else this.TurnOff();
  }
  /** It has its place on the home screen, as soon as that is there. */
  override CanOpen() {
    const home = GlobalRef.s_HDEntry.view;
    if (home) this.cfg = { uiStage: home.ui.boxTask, fixUI: true };
    return home !== undefined && this.tpl !== undefined;
  }

  /** The guide that goes with the quest as it stands. */
  get #due() {
    return (this.isComplete ? this.tpl?.guildEnd : this.tpl?.guildStart) ?? 0;
  }
  #guideTo() {
    const { tpl, isComplete } = this;
    this.#waits = tpl?.id === LORD_TASK && lacksLord();
    clock.clear(this, this.#resume);
    if (!tpl || this.#waits) return;
    const guide = this.#due;
    if (guide !== TWO_HEROES || isComplete || tpl.condition !== 2) return this.#begins(guide);
    if (this.#hadTwoHeroes || lacksLord()) return;
    this.#hadTwoHeroes = true;
    stageMgr.CloseFloats();
    this.#begins(guide);
  }
  /** Another guide ends. One that goes with the task and its end goes on: the task may have been done before it was set. */
  #begins(guide = 0) {
    const { s_YinDao } = GlobalRef;
    if (this.#guide && this.#guide !== guide) s_YinDao.DelGuide(this.#guide);
    this.#guide = guide;
    if (guide) s_YinDao.AddGuide(guide);
  }

  override InitLay() {
    if (this.view) this.view.tap = () => this.#tapped();
  }
  #tapped() {
    const { tpl, CurrTask: task } = this;
    if (!tpl || !task) return;
    if (this.isComplete) sendOnce(Cmd.finishQuest, { tasktype: task.tasktype, taskid: task.taskid });
    else GameAction.doAction(tpl.gameactionID, { quest: tpl.type });
  }
  override DrawUI() {
    const { ui, tpl, isComplete } = this;
    if (!tpl) return;
    const count = Math.min(this.CurrTask?.insnum ?? 0, tpl.condition);
    ui.imgBack.look = isComplete ? 'reward' : 'plaque';
    set(ui.labDesc, { text: tpl.name, color: isComplete ? ON_GOLD : '' });
    ui.labProTask.text = ShowOf(count, tpl.condition);
    ui.labProTask.color = isComplete ? DONE : OPEN;
    ui.proTask.value = count / tpl.condition;
    showIcon(ui.imgIcon, tpl.rwd[0]);
    if (isComplete) this.untilClosed.loop(EFFECT_MS, this.#shine);
    else this.untilClosed.clear(this.#shine);
  }
  #shine = () => void ResUtils.playBtnEff(this.ui.boxEff, DONE_EFFECT);

  #claimed(id: number) {
    if (id === REPORTED) PlatformInterface.getMe().AddCSign();
    const bag = GlobalRef.s_FunEntry.view?.ui.btnBag;
    if (!this.isOpen || !bag) return;
    const [x, y] = middleOf(this.ui.imgIcon);
    const [toX, toY] = middleOf(bag);
    for (const [i, prize] of (row(TblMainTask, id)?.rwd ?? []).entries())
      clock.once(i * FLIGHT_GAP, prize, () => SpiriteUtils.flyIconPos2Pos(prize.id, { x, y }, { x: toX, y: toY }));
  }
}
