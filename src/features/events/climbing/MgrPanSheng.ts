// The climbing plan: each day has tasks and offers of its own, and the points for all of them open chests.
import { TplActivityMain, type TplActivitySub } from '#gen/tables';
import { panshengjihua1UI } from '#gen/ui';
import {
  ActEntry,
  ActWindow,
  alongBar,
  ButtonIdDefine,
  Cmd,
  cell,
  claimedLast,
  EndsIn,
  FlowTextUtils,
  GameAction,
  GlobalData,
  type Goal,
  hintDots,
  LT,
  once,
  type Pack,
  ResTypeEm,
  rows,
  send,
  set,
  showGoal,
  soldLast,
  stepShare,
  take,
} from '#kit';

/** What counts as points among all that the plan counts. */
const POINTS = 0;
/** The tab that sells. */
const SALE = 4;
/**
 * One dot for each tab: the entry at index n belongs to tab n + 1, so the order matters.
 */
const DOTS = ['RedEm_FS2', 'RedEm_FS3', 'RedEm_FS4', 'RedEm_FS5'] as const;
/**
 * What a cell of the day list is drawn from. It is built anew on each read, so a changed event or
 * choice shows at the next redraw.
 */
interface Day {
  tpl: TplActivityMain;
  open: boolean;
  dot: boolean;
  chosen: boolean;
  tap(): void;
}
/**
 * Something calls for the player while it can be claimed and has not been.
 */
const waits = ({ can, got }: Goal) => can && !got;
const tabOf = ({ tabBgRes }: TplActivitySub) => Number(tabBgRes);

export class MgrPanSheng extends ActWindow<panshengjihua1UI> {
  static getMe = once(
    () => new MgrPanSheng(panshengjihua1UI, { big: [5, 6], dot: 'RedEm_FS1', icon: ButtonIdDefine.BID_Rise, listed: true }),
  );
  /**
   * Progress by condition type. A message overwrites only the types it names; the others keep
   * their last value.
   */
  readonly #counts = new Map<number, number>();
  /**
   * The entry with the chests. It is replaced only when the plan changes, because a new one would
   * have no detail until the server answers.
   */
  #chests: ActEntry | undefined;
  #day: ActEntry | undefined;
  readonly #time = this.clock('labTime', EndsIn);
  /**
   * Counts are heard while the window is closed too, unlike the event details below.
   */
  override on = this.msgs({
    '13.41': ({ infos }) => {
      for (const { conditiontype, data } of infos) this.#counts.set(conditiontype, data);
      this.#told();
    },
  });
  override onOpen = this.whileOpen({
    '28.22': (b) => {
      // The detail may belong to the chests or to the chosen day. If neither takes it, it is about
      // another event and nothing is redrawn.
      if (![this.#chests, this.#day].some((entry) => entry?.take(b))) return;
      this.#time.run(this.#day?.left ?? 0);
      this.#told();
    },
  });
  override tap = this.taps({ btnLast: () => this.#step(-1), btnNext: () => this.#step(1) });
  /** The first entry of the plan has the chests, each other one is a day. Of two plans the later one counts. */
  get #entries() {
    // All rows of the plan's type are listed, so days that have not begun appear as well, though
    // they have no event yet.
    const open = this.events.at(-1);
    return open ? rows(TplActivityMain, { type: open.tpl.type }) : [];
  }
  get #days(): Day[] {
    return this.#entries.slice(1).map((tpl) => {
      // Rows are compared by identity, here and in the other lookups, so a copied row would count
      // as a day that is not open.
      const event = this.events.find((one) => one.tpl === tpl);
      return { tpl, open: event !== undefined, dot: event?.dot ?? false, chosen: tpl === this.#day?.tpl, tap: () => this.#choose(tpl) };
    });
  }
  override InitLay() {
    const { tabType, listDay, imgTipNext, imgTipLast } = this.ui;
    tabType.selectHandler = () => this.Redraw();
    hintDots(listDay, ({ dot }) => dot, imgTipNext, imgTipLast);
  }
  override Opened() {
    super.Opened();
    // A day is picked only while none is chosen, so forgetting the old one makes each opening
    // start on the latest day again.
    this.#day = undefined;
  }
  /** It opens on the last day that has begun. */
  protected override changed() {
    const [chests] = this.#entries;
    const last = this.#days.findLast(({ open }) => open);
    // Done before the returns below, so that the icon's dot is right even with the window closed
    // or the plan gone.
    this.light(this.called || this.events.some(({ dot }) => dot));
    if (!chests) return this.over(this.#day !== undefined);
    if (!this.isOpen) return;
    if (this.#chests?.tpl !== chests) this.#chests = new ActEntry(chests);
    // A day already chosen stays and is only asked about again. With none chosen, the last open
    // day is, and choosing it asks by itself. If no day has begun, just the points and the chests
    // are asked for.
    if (this.#day || !last) this.#ask();
    else this.#choose(last.tpl);
    this.Redraw();
  }
  /**
   * The answers come separately, as 13.41 for the counts and 28.22 for the entries. Their order
   * doesn't matter, since both end in #told.
   */
  #ask() {
    send(Cmd.climbingPlan);
    this.#chests?.ask();
    this.#day?.ask();
  }
  #choose(tpl: TplActivityMain) {
    // A day that has not begun gives a message and leaves the present choice as it is.
    if (!this.events.some((event) => event.tpl === tpl)) return FlowTextUtils.messageLocal('该日任务尚未开启');
    this.#day = new ActEntry(tpl);
    this.#ask();
    this.ui.tabType.selectedIndex = 0;
    this.Redraw();
    // The chests hold index 0 of the entries, so day two, at index 2, is cell 1 of the list.
    this.ui.listDay.selectedIndex = this.#entries.indexOf(tpl) - 1;
  }
  #step(by: number) {
    const days = this.#days;
    // Past either end there is no entry and nothing happens: from the first day, index 0, a step
    // back looks up -1.
    const next = days[days.findIndex(({ chosen }) => chosen) + by];
    if (next) this.#choose(next.tpl);
  }
  /** What is reached can be claimed, whether the server has marked it already or not. */
  get #prizes() {
    const points = this.#counts.get(POINTS) ?? 0;
    // No chests are shown before their detail is known. With 90 points, those at 30 and 90 can be
    // claimed even if the server has not marked them yet.
    return this.#chests?.detail ? this.#chests.goals(points).map((goal) => ({ ...goal, can: goal.can || points >= goal.tpl.param1 })) : [];
  }
  /** Offers only call when they are free for him. */
  #goals(tab: number): Goal[] {
    const goals = this.#day?.detail ? this.#day.goals() : [];
    return goals.flatMap((goal) => {
      if (tabOf(goal.tpl) !== tab) return [];
      // The two fields change meaning with the tab: price and VIP level for offers, but target and
      // condition type for tasks.
      const { param1: price, param2: vip } = goal.tpl;
      if (tab === SALE) return { ...goal, can: !price && GlobalData.VipLev >= vip };
      return { ...goal, count: this.#counts.get(goal.tpl.param2) ?? 0 };
    });
  }
  /**
   * An arrow field, so that it keeps its this when handed to map. The VIP level is checked when
   * the player buys, so a level gained meanwhile counts.
   */
  #packOf = ({ tpl }: Goal): Pack => ({
    name: tpl.desc,
    rwds: tpl.rwd0,
    limit: tpl.limitCnt,
    bought: this.#day?.taken(tpl) ?? 0,
    reset: false,
    price: tpl.param1 ? { coinType: ResTypeEm.RTE_YB, cost: tpl.param1 } : LT('免费领取'),
    buy() {
      if (GlobalData.VipLev >= tpl.param2) take(tpl);
      else FlowTextUtils.message(`vip${tpl.param2}${LT('及以上可购买')}`);
    },
  });
  /** The server has told how he stands: the dots follow. */
  #told() {
    const day = this.events.find(({ tpl }) => tpl === this.#day?.tpl);
    const chests = this.events.find(({ tpl }) => tpl === this.#chests?.tpl);
    // Without detail the goals are empty, which would put out dots that may still be due; so they
    // are left alone until the server has answered.
    if (this.#day?.detail) {
      const dots = DOTS.map((_, n) => this.#goals(n + 1).some(waits));
      for (const [n, type] of DOTS.entries()) this.dot(dots[n] === true, type);
      // The day's own dot is lit if any of its four tabs has something waiting.
      if (day) day.dot = dots.includes(true);
    }
    if (this.#chests?.detail && chests) chests.dot = this.#prizes.some(waits);
    if (this.isOpen) this.light(this.events.some(({ dot }) => dot));
    this.Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const points = this.#counts.get(POINTS) ?? 0;
    const prizes = this.#prizes;
    // Tabs count from 1 in the data but from 0 in the control, so index 3 is the sale.
    const tab = ui.tabType.selectedIndex + 1;
    const goals = this.#goals(tab);
    ui.listDay.array = this.#days;
    ui.listRwd.array = prizes;
    ui.labProRwd.text = String(points);
    alongBar(ui.listRwd, ui.proRwd);
    ui.proRwd.value = stepShare(
      points,
      prizes.map(({ tpl }) => tpl.param1),
    );
    ui.listTask.visible = tab !== SALE;
    ui.listSale.visible = tab === SALE;
    // Only the list in sight is filled; the other keeps its old rows until its tab is chosen.
    if (tab === SALE) ui.listSale.array = soldLast(goals.map(this.#packOf));
    else ui.listTask.array = claimedLast(goals, (goal) => goal);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RiseTabBox: Day;
    RiseTaskBox: Goal;
  }
}
cell('RiseTabBox', (k, { tpl, open, dot, tap }) => {
  // A day with a picture of its own gets no label, as the picture takes its place.
  set(k.selectBox, { label: tpl.btnRes ? '' : tpl.name, gray: !open, tap });
  set(k.imgDay, { skin: tpl.btnRes, gray: !open });
  k.imgTip.visible = open && dot;
});
// Progress never shows more than the target: 25 of 20 reads 20/20. A claimed task shows the full
// target whatever the counter says.
cell('RiseTaskBox', (k, goal) => {
  const { tpl, got, count } = goal;
  showGoal({ desc: k.labDesc, rewards: k.listItem, button: k.btnGoto, dot: k.imgTip }, goal, GameAction.way(Number(tpl.bgRes)));
  k.labPro.text = `${LT('进度：#102062')}${got ? tpl.param1 : Math.min(count, tpl.param1)}/${tpl.param1}`;
});
