/*
 * Shows tasks whose progress Hunt keeps by subID, each with a way to where it is worked on. The
 * cell drawn here also serves the rows of CBGGoalAct, which uses the same UI and passes no way.
 */
import { cangbaogezi4UI } from '#gen/ui';
import { cell, GameAction, type Goal, html, LT, once, showGoal } from '#kit';
import { Hunt } from './Hunt.ts';
import { type PavilionGoal, PavilionGoals } from './PavilionGoals.ts';

declare module '#gen/ui' {
  interface CellRecords {
    CBGdbjlBox: PavilionGoal;
  }
}
export class CBGTaskAct extends PavilionGoals {
  static getMe = once(() => new CBGTaskAct(cangbaogezi4UI));
  protected override shown(goal: Goal) {
    const { subID, param2: target, desc: words, bgRes } = goal.tpl;
    return {
      ...goal,
      count: Hunt.getMe().taskInfo.get(subID) ?? 0,
      words,
      target,
      go: GameAction.way(Number(bgRes)),
    };
  }
}
cell('CBGdbjlBox', (k, goal) => {
  showGoal({ desc: k.htmlDesc, rewards: k.listRwd, button: k.btnGet, dot: k.dot }, goal, goal.go);
  k.htmlDesc.html = html`${goal.words}`;
  // Capped at the target: 12 of 10 reads 10/10.
  k.labCount.text = `${LT('进度：#102062')}${Math.min(goal.count, goal.target)}/${goal.target}`;
});
