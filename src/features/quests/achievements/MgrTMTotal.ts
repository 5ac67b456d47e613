// The overview of all achievements: points and what they give, categories, and what was reached last.
import { TblAch, TblAchRwds } from '#gen/tables';
import { shanghe1UI } from '#gen/ui';
import {
  Cmd,
  cell,
  claimedLast,
  clock,
  GlobalRef,
  html,
  type IdCount,
  LT,
  type Node,
  once,
  RankEm,
  row,
  rows,
  sendOnce,
  set,
  showIcon,
} from '#kit';
import { type Achieved, Achievements } from '../Achievements.ts';
import { MgrTmFq } from './MgrTmFq.ts';
import { Pages } from './Pages.ts';
import { asked, waits } from './row.ts';

/**
 * These are values of `achtype` and tab numbers alike: tab 0 is the overview, so category 3 is on
 * tab 3. A new one must keep both in step.
 */
const CATEGORIES = [1, 2, 3, 4, 5];
const BEGINNERS = 1;

interface Step {
  index: number;
  /**
   * Undefined at both ends of the bar, where nothing can be claimed.
   */
  prize: IdCount | undefined;
  /** The bar ends here. */
  last: boolean;
  /**
   * Looks at the points alone, so it can be true for the ends of the bar and for prizes already
   * taken; `due` sorts those out.
   */
  can: boolean;
  got: boolean;
  /** How much of the way to the next step is done. */
  share: number;
}
const due = ({ can, got, prize }: Step) => can && !got && prize !== undefined;

/**
 * Draws two things in one window: tab 0 shows points, prizes, categories and recent achievements,
 * the other tabs each list one category. All of it is worked out from the `Achievements` store at
 * each draw; only the scroll position is kept here.
 */
export class MgrTMTotal extends Pages<shanghe1UI, Achieved> {
  static getMe = once(() => new MgrTMTotal(shanghe1UI, { father: 's_taskMap', box: 'boxCont', index: 0 }));
  protected readonly type = 'RedEm_TMTotalBook';
  readonly #store = Achievements.getMe();
  override tap = this.taps({ btnRank: () => GlobalRef.s_RankMgr.OnByIdx(RankEm.RankEm_AchPoint) });

  protected get parts() {
    const { tabT: bar, ListAchProg: list, dot0, dot1, dot2, dot3, dot4, dot5 } = this.ui;
    return { bar, list, dots: [dot0, dot1, dot2, dot3, dot4, dot5] };
  }
  /**
   * The empty first page stands for the overview and keeps page numbers equal to tab numbers.
   */
  pages() {
    const { books } = this.#store;
    return [
      [],
      ...CATEGORIES.map((type) =>
        claimedLast(
          books.filter(({ tpl }) => tpl.achtype === type),
          (one) => one,
        ),
      ),
    ];
  }
  protected waits(one: Achieved) {
    return waits(one);
  }
  /** The first and the last row are the ends of the bar. */
  steps(): Step[] {
    const { points, awards } = this.#store;
    // The order matters, since each step takes its goal from the one after it.
    const all = rows(TblAchRwds).sort((a, b) => a.index - b.index);
    return all.map(({ index, rwd: [prize] }, i) => {
      // The last step is its own goal, which gives it a share of 0 and avoids a division by zero.
      const next = all[i + 1]?.index ?? index;
      const end = !i || i === all.length - 1;
      // With steps at 100 and 200, 150 points fill the first one's share to 0.5; 50 points give 0
      // and 250 give 1, as it is held between the two.
      return {
        index,
        prize: end ? undefined : prize,
        last: i === all.length - 1,
        can: points >= index,
        got: awards.includes(index),
        share: next > index ? Math.max(0, Math.min(1, (points - index) / (next - index))) : 0,
      };
    });
  }
  /** Where the prizes were scrolled to: they move when another one waits, not with all news. */
  #at = -1;
  /** The first prize that waits; nothing draws the player there before he is told which ones he has had. */
  #firstDue(steps: readonly Step[]) {
    return this.#store.awardsTold ? steps.findIndex(due) : -1;
  }
  /**
   * Points can have a prize waiting although no achievement does, so the steps are asked here.
   */
  protected override lit() {
    return this.#firstDue(this.steps()) >= 0;
  }
  override BeforeTurnOn() {
    this.ui.tabT.selectedIndex = 0;
    // No real position is -1, so the first draw after opening always scrolls.
    this.#at = -1;
  }
  override DrawUI() {
    super.DrawUI();
    const { ui } = this;
    const { books, points, recent } = this.#store;
    const steps = this.steps();
    const first = this.#firstDue(steps);
    const total = ui.tabT.selectedIndex === 0;
    // The first page has no rows of its own, so its dot follows the prizes.
    ui.dot0.visible = first >= 0;
    ui.boxTotal.visible = total;
    ui.boxList.visible = !total;
    if (!total) return;
    ui.labAchPoint.text = String(points);
    ui.labAchProg.text = `${books.filter(({ got }) => got).length}/${books.length}`;
    ui.listRwds.array = steps;
    // Leaves two steps in view before the one that matters. If step 5 waits, the list starts at 3;
    // if none waits and 6 was the last one taken, it starts at 5; with nothing taken it starts at
    // 0.
    const at = Math.max(0, (first < 0 ? steps.findLastIndex(({ got }) => got) + 1 : first) - 2);
    if (at !== this.#at) ui.listRwds.scrollTo(at);
    this.#at = at;
    ui.ListAchType.array = [
      ...CATEGORIES.map((type) => ({
        type,
        all: books.filter(({ tpl }) => tpl.achtype === type),
        // Switches the tab of this window, where the beginners' entry below opens another one.
        open: () => set(ui.tabT, { selectedIndex: type }),
      })),
      { type: 0, all: books.filter(({ tpl }) => tpl.achclass === BEGINNERS), open: () => MgrTmFq.getMe().TurnOn() },
    ];
    // Numbers without a row in the table are left out.
    const done = recent.flatMap((index) => row(TblAch, { index, tasktype: 1 }) ?? []);
    ui.labNoRec.visible = !done.length;
    ui.labNoRec.text = books.some(({ got }) => got) ? '近期没有新完成的成就' : '完成的成就会列在这里';
    ui.ListAchRec.array = done;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    AchRwdBox: Step;
    AchTypeBox: { type: number; all: readonly Achieved[]; open(): void };
    AchRecBox: TblAch;
  }
}
cell('AchRwdBox', (k, step) => {
  const { index, prize, last, got, share } = step;
  const waiting = due(step);
  k.icon.visible = k.labpoint.visible = prize !== undefined;
  if (prize) showIcon(k.icon, prize);
  k.icon.gray = got;
  k.hasgot.visible = got;
  k.labpoint.text = String(index);
  k.imgTip.visible = k.imgcanget.visible = k.btnReq.visible = waiting;
  k.btnReq.tap = () => sendOnce(Cmd.claimAchievementPoints, { getpoint: index });
  k.barBg.visible = !last;
  k.bar.visible = share > 0;
  k.bar.width = k.barBg.width * share;
  // An earlier draw may have left the endless sway running and the picture half faded, so both are
  // reset before it is decided whether this step waits.
  clock.stop(k.imgcanget);
  k.imgcanget.alpha = 1;
  if (waiting) clock.tween<Node>(k.imgcanget, { alpha: 0 }, 1000, { endless: 'sway' });
});
/**
 * By category number; 0 is the beginners' entry.
 */
const NAMES = ['风起', '人物', '讨伐', '豪杰', '装备', '活动'];
cell('AchTypeBox', (k, { type, all, open }, self) => {
  self.tap = open;
  const done = all.filter(({ got }) => got);
  k.imgType.text = NAMES[type] ?? '';
  k.labAchPoint.text = String(done.reduce((sum, { tpl }) => sum + tpl.achpoint, 0));
  k.labAchProg.text = `${done.length}/${all.length}`;
  // An empty category gives 0 instead of dividing by zero; 3 taken out of 12 give 0.25.
  k.pro.value = done.length / (all.length || 1);
});
cell('AchRecBox', (k, tpl) => {
  k.htmlDesc.html = html`【${tpl.achname}】${asked(tpl)}，${LT('获得#200319')}${tpl.achpoint}${LT('成就点')}`;
});
