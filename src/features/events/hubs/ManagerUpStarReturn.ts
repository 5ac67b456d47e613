/*
 * Shows an event's star rewards, working out anew for each what was taken and what can be. The
 * stars come by message 13.47, and until then nothing can be taken.
 */
import { shengxingyouliUI } from '#gen/ui';
import { GoalList, once } from '#kit';

/** Rewards for stars: each as often as its line allows, once a hero has that many. */
export class ManagerUpStarReturn extends GoalList<shengxingyouliUI> {
  static getMe = once(() => new ManagerUpStarReturn(shengxingyouliUI));
  #stars: readonly number[] = [];
  override on = this.msgs({
    '13.47': ({ starlev }) => {
      this.#stars = starlev;
      this.Redraw();
    },
  });
  override goals() {
    return this.act.goals().map((goal) => {
      const { param1, param2, limitCnt } = goal.tpl;
      const taken = this.act.counts(goal.tpl)?.nAwardedTime ?? 0;
      // With a limit of 1 the goal's own mark decides. Otherwise the count does: 2 taken of 3
      // leaves it open.
      const got = limitCnt === 1 ? goal.got : taken >= limitCnt;
      const count = limitCnt === 1 ? Number(got || goal.can) : taken;
      return { ...goal, count, got, can: !got && this.#stars.some((star) => star >= param1 && star <= param2) };
    });
  }
}
