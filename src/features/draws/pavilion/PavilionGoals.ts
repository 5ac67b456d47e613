// The other tabs of the pavilion: goals for draws, tasks, packs, and a selection that is sold at once for less.
import type { cangbaogezi4UI } from '#gen/ui';
import { claimedLast, type Goal, MgrActBase, PanelIntro, type Words } from '#kit';

export interface PavilionGoal extends Goal {
  words: Words;
  target: number;
  /** Where it is worked on. */
  go?: (() => unknown) | undefined;
}
export const ruled = (tab: MgrActBase) => () => PanelIntro.getMe().showDescStr(tab.act.tpl.desc);

export abstract class PavilionGoals extends MgrActBase<cangbaogezi4UI> {
  override tap = this.taps({ btnIntro: ruled(this) });
  override onOpen = this.whileOpen({ hunted: () => this.Redraw() });
  protected abstract shown(goal: Goal): PavilionGoal;
  override DrawUI() {
    this.ui.listDBJL.array = claimedLast(
      this.goals().map((goal) => this.shown(goal)),
      (goal) => goal,
    );
  }
}
