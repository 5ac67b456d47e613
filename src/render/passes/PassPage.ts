// The page of a pass in its window: levels, tasks, and how to get further sooner.

import { TblItem, TplCoin } from '#gen/tables';
import type { TextName } from '#gen/texts';
import { zhanling3UI } from '#gen/ui';
import { GlobalData } from '../../logic/GlobalData.ts';
import type { RedType } from '../../logic/RedDot.ts';
import { type IdCount, row, rows } from '../../tables/rows.ts';
import { DAY } from '../../utils/calendar.ts';
import { LT, ShowCoinStr } from '../../utils/StrUtils.ts';
import { type Cost, lacks } from '../deals/CostHtml.ts';
import { askCost } from '../dialogs/LayTipCost.ts';
import { showDesc } from '../dialogs/PanelIntro.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { LeftStr } from '../windows/Countdown.ts';
import { leadTo } from '../windows/entries.ts';
import { TabPage, type TabPlace } from '../windows/TabFrame.ts';
import { MgrBuyZL, passPrice } from './MgrBuyZL.ts';
import type { Pass } from './Pass.ts';
import { AutoClaim, type PassTask, tasksInOrder } from './tasks.ts';
import './cells.ts';

/** With less time than this left, a player is asked whether he still wants to buy a pass that does not come again. */
const LATE = 3 * DAY;

/** Points for a price. */
export interface PointSale {
  price: Cost;
  points: IdCount;
  buy(): void;
}
/** What sets the page of one pass apart from the next. */
export interface PassRecord {
  /** None while it does not run. */
  pass: () => Pass | undefined;
  help: TextName;
  /** Of the tab, and of what else shows that something waits. */
  dots: readonly RedType[];
  /** Whether it is there at all; by default, as long as there is a pass. */
  offered?: () => boolean;
  /** In seconds of the server's clock; by default the pass itself knows. */
  ends?: () => number;
  /** The picture behind it; by default that of its levels. */
  ground?: () => string;
  /** What its tab says; by default what the scene has there. */
  name?: () => string;
  /** What a level says; by default its points. */
  caption?: (con: number) => string;
  /** Tasks of the day and tasks for longer. */
  tasks?: readonly [() => readonly PassTask[], () => readonly PassTask[]];
  /** How long the second ones last, where that is not a week. */
  longer?: string;
  /** All that is claimed by itself, where that is more than both lists. */
  due?: () => readonly PassTask[];
  /** Leads to where points are earned. */
  go?: () => unknown;
  sale?: () => PointSale | undefined;
  /** It ends with its event, and does not begin anew. */
  endsForGood?: boolean;
  /** Has the player confirm before he sees what the pass costs. */
  warns?: (daysLeft: number) => string;
}

export class PassPage extends TabPage<zhanling3UI> {
  #done = new AutoClaim();
  /** What decides how many levels are open: points, and whether the pass is bought. */
  #reach = '';
  protected readonly timer = this.clock('labTime', LeftStr);
  constructor(
    place: TabPlace,
    readonly record: PassRecord,
  ) {
    super(zhanling3UI, place);
  }
  override on = this.msgs({
    passChanged: () => this.follow(),
    UIE_URes: () => this.follow(),
    UIE_MainPLev: () => this.follow(),
    '2.47': () => this.follow(),
    '28.29': () => this.follow(),
  });
  override tap = this.taps({
    btnIntro: () => showDesc(this.record.help),
    btnGo: () => this.record.go && leadTo(this.record.go),
    btnActive: () => this.activate(),
    btnBuyPoints: () => this.#buyPoints(),
  });
  override get offered() {
    const { pass, offered = () => pass() !== undefined } = this.record;
    return offered();
  }
  get pass() {
    return this.record.pass();
  }
  protected get secondsLeft() {
    return (this.record.ends?.() ?? this.pass?.state?.nresettime ?? 0) - GlobalData.SvrSecs;
  }
  /** Much may change at once: it looks again when all of it is told. */
  protected follow() {
    this.later(() => {
      const { tasks = [], due = () => tasks.flatMap((list) => list()) } = this.record;
      if (this.offered) this.#done.run(due());
      this.ChkRD();
      this.Redraw();
      if (this.isOpen) this.#showNews();
    });
  }
  /** With more levels open, the list goes to what can be claimed. */
  #showNews() {
    const { pass } = this;
    const reach = `${pass?.score}/${pass?.bought}`;
    if (reach !== this.#reach) this.ui.listRwd.scrollTo(this.#place);
    this.#reach = reach;
  }
  /** What waits: levels, and tasks of the two lists. */
  get #waits() {
    const [daily, longer] = this.record.tasks ?? [];
    const some = (list?: () => readonly PassTask[]) => this.offered && (list?.().some(({ can }) => can) ?? false);
    return [this.offered && Boolean(this.pass?.waits), some(daily), some(longer)] as const;
  }
  /** Whether anything waits at all. */
  get waits() {
    return this.#waits.includes(true);
  }
  override ChkRD() {
    this.dot(this.waits, ...this.record.dots);
  }
  override InitLay() {
    const { tabContentType } = this.ui;
    tabContentType.selectHandler = (tab) => {
      this.Redraw();
      if (!tab) this.ui.listRwd.scrollTo(this.#place);
    };
    const last = tabContentType.items.at(-1);
    if (last) last.label = this.record.longer ?? '每周任务';
  }
  override Opened() {
    this.ui.tabContentType.selectedIndex = 0;
    this.DrawUI();
    this.#reach = '';
    this.#showNews();
  }
  /** The level before the last one that can be claimed; else the first that is not reached. */
  get #place() {
    const levels = this.pass?.levels ?? [];
    const claimable = levels.findLastIndex((level) => level.pass.claimable(level));
    const ahead = levels.findIndex(({ con, pass }) => pass.score < con);
    return Math.max(0, claimable >= 0 ? claimable - 1 : ahead >= 0 ? ahead : levels.length - 1);
  }
  /** While something is still to be chosen, levels show that in place of their rewards. */
  protected get choose(): (() => void) | undefined {
    return undefined;
  }
  override DrawUI() {
    const { ui, pass, record, choose } = this;
    const { caption = String, tasks, go, ground } = record;
    const levels = pass?.levels ?? [];
    const first = levels[0]?.tpl;
    const waits = this.#waits;
    const list = tasks?.[ui.tabContentType.selectedIndex - 1];
    ui.imgBg.skin = (ground?.() || first?.bg) ?? '';
    ui.boxPick.visible = false;
    ui.tabContentType.visible = tasks !== undefined;
    for (const [n, tip] of [ui.imgTipRwd, ui.imgTipDaily, ui.imgTipWeekly].entries())
      tip.visible = tasks !== undefined && waits[n] === true;
    ui.boxRwds.visible = !list;
    ui.listTask.visible = list !== undefined;
    ui.listTask.array = list ? tasksInOrder(list()) : [];
    ui.listRwd.array = levels.map((level) => ({ ...level, caption: caption(level.con), choose }));
    this.showPrizes(first?.actRwd ?? []);
    ui.btnActive.label = pass ? passPrice(pass, first) : '';
    ui.btnActive.disabled = !first || pass?.bought === true;
    ui.btnActive.gray = choose !== undefined;
    ui.labPoints.text = ShowCoinStr(pass?.score ?? 0);
    ui.labPoint.text = pass?.daily ? '已开放天数' : first?.name || '战令积分';
    ui.labHeadLev3.text = pass?.daily ? '天数' : '积分';
    const [resource] = rows(TplCoin, { wealth: Number(pass?.points) });
    ui.imgPoint.itemID = record.sale?.()?.points.id ?? resource?.item ?? 0;
    ui.imgPoint.visible = !pass?.daily;
    ui.btnGo.visible = go !== undefined;
    ui.btnBuyPoints.visible = this.#sale !== undefined;
    this.timer.run(this.secondsLeft * 1000);
  }
  /** What the pass brings at once. */
  protected showPrizes(prizes: readonly IdCount[]) {
    this.ui.ListShowRwd.array = prizes;
    this.ui.ListShowRwd.visible = prizes.length > 0;
    this.ui.labPickFirst.visible = !prizes.length && this.choose !== undefined;
  }
  protected activate() {
    const { pass, secondsLeft } = this;
    const tpl = pass?.levels[0]?.tpl;
    const { warns, endsForGood } = this.record;
    const warning = warns?.(Math.ceil(secondsLeft / DAY));
    if (!pass || !tpl) return;
    const open = () =>
      MgrBuyZL.getMe().open({
        pass,
        tpl,
        confirm: endsForGood && secondsLeft <= LATE ? LT('活动剩余时间不足3天，是否继续激活战令？') : undefined,
      });
    if (warning) TipBox.STip(warning, open, { wait: 3 });
    else open();
  }
  /** Points are for sale as long as they open levels. */
  get #sale() {
    const { score = 0, levels = [] } = this.pass ?? {};
    return levels.some(({ con }) => score < con) ? this.record.sale?.() : undefined;
  }
  #buyPoints() {
    const sale = this.#sale;
    if (!sale || lacks(sale.price)) return;
    const { id, cnt } = sale.points;
    const gain = LT('购买#100292') + cnt + (row(TblItem, { id })?.name ?? '');
    askCost({ deed: gain, cost: sale.price }, () => this.#sale && sale.buy()); // the last points may be his by then
  }
}
