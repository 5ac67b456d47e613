/*
 * Keeps the last value told for each kind and gives it to the goals as their count, matched by
 * param1, or 0 if none came. Values are kept while the window is closed, but the goals are asked
 * for only when it is open.
 */
import { hefuzi6UI } from '#gen/ui';
import { claimedLast, MgrActBase, once } from '#kit';

/** Tasks; the server tells how far the player is with each kind. */
export class ManagerHefuTask extends MgrActBase<hefuzi6UI> {
  static getMe = once(() => new ManagerHefuTask(hefuzi6UI));
  readonly #values = new Map<number, number>();
  override on = this.msgs({
    '28.105': ({ infos }) => {
      for (const { type, value } of infos) this.#values.set(type, value);
      if (this.isOpen) this.act.ask();
    },
  });
  override goals() {
    return this.act.goals().map((goal) => ({ ...goal, count: this.#values.get(goal.tpl.param1) ?? 0 }));
  }
  override DrawUI() {
    this.ui.listRwd.array = claimedLast(this.goals(), (goal) => goal);
  }
}
