/*
 * Turns each goal into a row that measures the draws of the whole event against the target in
 * param1, so one total from Hunt moves every row of the tab at once.
 */
import { cangbaogezi4UI } from '#gen/ui';
import { CommonColor, cStr, type Goal, html, LT, once } from '#kit';
import { Hunt } from './Hunt.ts';
import { PavilionGoals } from './PavilionGoals.ts';

const { CC_Brown_L: INK, CC_Lianghong: MARK } = CommonColor;
export class CBGGoalAct extends PavilionGoals {
  static getMe = once(() => new CBGGoalAct(cangbaogezi4UI));
  protected override shown(goal: Goal) {
    const target = goal.tpl.param1;
    const words = html`${cStr(LT('累计抽取'), INK, 20)}${cStr(target + LT('次#100354'), MARK, 20)}${cStr(LT('可领取以下奖励'), INK, 20)}`;
    return { ...goal, count: Hunt.getMe().totalTime, words, target };
  }
}
