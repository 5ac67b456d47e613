// Tasks of the day bring tokens, and so many tokens a level with its reward.
import type { TplActivityMain } from '#gen/tables';
import { KaoShangUI, kaoshang1UI } from '#gen/ui';
import {
  ActEntry,
  ActWindow,
  ButtonIdDefine,
  cell,
  claimedLast,
  EndsIn,
  FIRST_LORD,
  FlowTextUtils,
  GameAction,
  GlobalRef,
  type Goal,
  LT,
  MgrCmn,
  once,
  ResTypeEm,
  showGoal,
} from '#kit';

/** Kind of the event with the tasks. */
const TASKS = 128;
/** Kind of the one with the levels that they lead to. */
const LEVELS = 127;
const TOKEN = 51;
/** This way is open to those whose first lord is awake. */
const LORD_WAY = 28;
const AWAKE = 15;
/**
 * Reached but not yet claimed; this is what lights the dots.
 */
const waits = ({ can, got }: Goal) => can && !got;
const tokens = () => ResTypeEm.GetOwnResNum(TOKEN);

/**
 * Joins two events in one window. `changed` finds them and asks for their details, 28.22 brings
 * the details, 28.54 the progress of the tasks, and `#told` then refreshes dots and both windows.
 * Until its details are in, an event gives an empty list.
 */
export class MgrKaoShang extends ActWindow<KaoShangUI> {
  static getMe = once(
    () => new MgrKaoShang(KaoShangUI, { big: [50], listed: true, dot: 'RedEm_KAOSHANG', icon: ButtonIdDefine.BID_KAOSHANGLING }),
  );
  #tasks: ActEntry | undefined;
  #levels: ActEntry | undefined;
  /** How far he is with each task today, by its place. */
  #values = new Map<number, number>();
  readonly #time = this.clock('labTickAct', EndsIn);
  override on = this.msgs({
    '28.54': ({ taskinfos }) => {
      // The map is replaced as a whole, so a task missing from the message counts as 0.
      this.#values = new Map(taskinfos.map(({ hdsubid, taskval }) => [hdsubid, taskval]));
      this.Redraw();
    },
    '28.22': (b) => {
      // An answer that neither event takes is about something else and must not restart the clock.
      if (![this.#tasks, this.#levels].some((entry) => entry?.take(b))) return;
      this.#time.run(this.#tasks?.left ?? 0);
      this.#told();
    },
    // A change in what he owns may be a change in tokens, and so may open a level.
    UIE_URes: () => this.#told(),
    '28.29': () => this.#values.clear(),
  });
  override tap = this.taps({ BtnGift: () => MgrKaoShangshop.getMe().TurnOn() });
  protected override changed() {
    // With no events left, it counts as over only if there was a task event before.
    if (!this.events.length) this.over(this.#tasks !== undefined);
    const find = (kind: number) => this.events.find(({ tpl }) => tpl.subType === kind)?.tpl;
    // An entry is kept while its table row is the same object, so details already received are not
    // lost; a new row starts a new entry, and no row gives undefined.
    const entry = (before: ActEntry | undefined, tpl: TplActivityMain | undefined) =>
      before?.tpl === tpl ? before : tpl && new ActEntry(tpl);
    this.#tasks = entry(this.#tasks, find(TASKS));
    this.#levels = entry(this.#levels, find(LEVELS));
    for (const one of [this.#tasks, this.#levels]) one?.ask();
  }
  /**
   * The goals are built with 0 and their counts filled in afterwards, because progress comes in a
   * message of its own, by `subID`.
   */
  get tasks(): Goal[] {
    return this.#tasks?.detail
      ? this.#tasks.goals(0, { whole: true }).map((goal) => ({ ...goal, count: this.#values.get(goal.tpl.subID) ?? 0 }))
      : [];
  }
  /**
   * Whether a level can be claimed is reckoned here from the tokens owned, not taken from the
   * entry.
   */
  get levels(): Goal[] {
    const own = tokens();
    return this.#levels?.detail
      ? this.#levels.goals(own, { whole: true }).map((goal) => ({ ...goal, can: !goal.got && own >= goal.tpl.param1 }))
      : [];
  }
  #told() {
    const level = this.levels.some(waits);
    this.dot(level, 'RedEm_KAOSHANG1');
    // The light is left as it is until the tasks are known, and is then lit only while the window
    // is open to him.
    if (this.#tasks?.detail) this.light(this.opened && (level || this.tasks.some(waits)));
    this.Redraw();
    // The other window keeps no levels of its own and draws from `levels`, so it must be told too.
    MgrKaoShangshop.getMe().Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const own = tokens();
    const levels = this.levels;
    // The first level above what he owns, which needs the levels in rising order. With levels at
    // 100 and 200 and 150 tokens it is 1: one level reached, 150/200 shown, the bar at 0.75.
    const next = levels.findIndex(({ tpl }) => tpl.param1 > own);
    // When all are reached, -1 picks the last level, so the bar stays full; with no levels at all
    // there is no goal.
    const goal = levels.at(next)?.tpl;
    ui.listTask.array = claimedLast(this.tasks, (task) => task);
    ui.boxLev.visible = levels.length > 0;
    ui.label1.text = String(next < 0 ? levels.length : next);
    ui.labTop.visible = next < 0;
    ui.labNext.visible = next >= 0;
    ui.listRwd.array = next < 0 ? [] : (goal?.rwd0 ?? []);
    ui.plan.value = goal ? Math.min(1, own / goal.param1) : 0;
    ui.progress.text = goal ? `${Math.min(own, goal.param1)}/${goal.param1}` : '';
  }
}
/** What each level brings. */
export class MgrKaoShangshop extends MgrCmn<kaoshang1UI> {
  static getMe = once(() => new MgrKaoShangshop(kaoshang1UI));
  override DrawUI() {
    this.ui.ListRwd.array = claimedLast(MgrKaoShang.getMe().levels, (level) => level);
  }
}
/**
 * Tells the type checker which record each of the two cells below gets.
 */
declare module '#gen/ui' {
  interface CellRecords {
    KaoShangBox: Goal;
    KaoShangShopCell: Goal;
  }
}
/**
 * A lord who is not there counts as 0, so this way then shows the hint instead of leading on.
 */
function wayOf(action: number) {
  const lord = GlobalRef.EntityLeadroleMgr.findEntity(FIRST_LORD);
  return action === LORD_WAY && (lord?.task ?? 0) < AWAKE ? () => FlowTextUtils.messageLocal('请先激活主公') : GameAction.way(action);
}
cell('KaoShangBox', (k, goal) => {
  const { tpl, got, can, count } = goal;
  showGoal({ desc: k.labDesc, rewards: k.listRwd, button: k.btnDraw, dot: k.imgTip }, goal, wayOf(Number(tpl.bgRes)));
  // A task that is done shows full progress even if its count hasn't come; otherwise the count is
  // capped, so 7 of 5 reads 5/5.
  k.labProgress.text = `${LT('进度：#102062')}${got || can ? tpl.param2 : Math.min(count, tpl.param2)}/${tpl.param2}`;
});
cell('KaoShangShopCell', (k, goal) => {
  showGoal({ desc: k.desc, rewards: k.listItem, button: k.btnCharge, dot: k.imgTip }, goal);
});
