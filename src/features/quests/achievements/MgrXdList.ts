// The achievements that teach an insight, around its picture.
import { TblAch } from '#gen/tables';
import { shanghe5UI, shanghe6UI } from '#gen/ui';
import { CommonColor, cell, clock, GameAction, LT, MgrCmn, type Node, once, row, set, showIcon, showSkill, TipsCmn } from '#kit';
import { type Achieved, Achievements } from '../Achievements.ts';
import type { Insight } from './insights.ts';
import { asked, claimAchievement, progress } from './row.ts';

/** They stand on a ring about the skill. */
const RING = { wide: 250, high: 400 };
/**
 * Nodes fade in one after another: the sixth starts after 600 ms and is there after 900.
 */
const APPEAR_MS = 300;
const GAP_MS = 120;

/**
 * Keeps the insight it was opened for, but reads the state of its achievements afresh at each
 * draw, so a claimed prize shows at once.
 */
export class MgrXdList extends MgrCmn<shanghe5UI> {
  static getMe = once(() => new MgrXdList(shanghe5UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ UChengJiuInfo: () => this.Redraw() });
  #insight: Insight | undefined;

  OpenType(insight: Insight) {
    // Must be set before the window opens, as `DrawUI` draws nothing without it.
    this.#insight = insight;
    this.TurnOn();
  }
  get #nodes() {
    const { node0, node1, node2, node3, node4, node5 } = this.ui;
    return [node0, node1, node2, node3, node4, node5];
  }
  override Opened() {
    for (const [n, node] of this.#nodes.entries()) {
      // Hidden first, or the later nodes would be seen while they wait for their turn.
      set(node, { alpha: 0 });
      clock.tween<Node>(node, { alpha: 1 }, APPEAR_MS, { delay: n * GAP_MS });
    }
  }
  override DrawUI() {
    const { ui } = this;
    if (!this.#insight) return;
    const { skill, tpl } = this.#insight;
    // Missions without a row drop out, and the ring is divided among those that remain.
    const tasks = tpl.mission.flatMap((index) => row(TblAch, { index }) ?? []);
    ui.Title.text = `${skill.baseInfo?.name ?? ''}·${LT('领悟任务')}`;
    showSkill(ui.imgSkill, skill.baseInfo);
    // Reaching the targets is not enough for this hint: the prizes must have been taken, too.
    ui.labHint.text = tasks.every((task) => Achievements.getMe().of(task).got)
      ? '任务已全部完成，返回即可领悟此心得'
      : '完成全部任务，即可领悟此心得';
    for (const [n, node] of this.#nodes.entries()) {
      const task = tasks[n];
      // Clockwise from the top. Of four tasks, the first stands at 0, -400 and the second at 250,
      // 0.
      const turn = (2 * Math.PI * n) / tasks.length;
      // Six nodes are there; those beyond the number of tasks are hidden.
      node.visible = task !== undefined;
      node.dataSource = task && Achievements.getMe().of(task);
      set(node, { centerX: RING.wide * Math.sin(turn), centerY: -RING.high * Math.cos(turn) });
    }
  }
}
/** Tells what is left to do, and leads there. */
export class MgrMissionTip extends TipsCmn<shanghe6UI, TblAch> {
  static getMe = once(() => new MgrMissionTip(shanghe6UI));
  /**
   * When news comes that the target is reached, the tip closes instead of being drawn again.
   */
  override onOpen = this.whileOpen({ UChengJiuInfo: () => (this.CanOpen() ? this.Redraw() : this.TurnOff()) });
  /** Not once it is done, where the player comes back from doing it. */
  override CanOpen() {
    // Asks for the target, not the prize, so an achievement whose prize still waits opens no tip
    // either.
    return !this.m_Data || !Achievements.getMe().of(this.m_Data).can;
  }
  override Draw(task: TblAch) {
    this.ui.htmlName.html = `${task.achname}（${progress(Achievements.getMe().of(task))}）`;
    this.ui.htmlDesc.html = asked(task);
    GameAction.lead(this.ui.btnGo, task.gameactionID);
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    AchXDBox: Achieved | undefined;
  }
}
cell('AchXDBox', (k, task, self) => {
  const { tpl, can, got } = task;
  showIcon(k.icon, tpl.rwd[0]);
  k.icon.gray = k.imgBand.visible = got;
  k.labName.text = tpl.achname;
  k.labProg.text = progress(task);
  k.labProg.color = can ? CommonColor.CC_Brown_L : CommonColor.CC_Lianghong;
  k.imgTip.visible = can && !got;
  // A waiting prize is claimed on the spot, an unreached target opens the tip, and a tap on one
  // already taken does nothing.
  self.tap = () => {
    if (can && !got) claimAchievement(tpl.index);
    else if (!got) MgrMissionTip.getMe().open(tpl);
  };
});
