// What brings the player more dice.
import { huoqutouziUI } from '#gen/ui';
import { claimedLast, MgrCmn, once } from '#kit';
import { MgrShake } from './MgrShake.ts';

export class DiceTasks extends MgrCmn<huoqutouziUI> {
  static getMe = once(() => new DiceTasks(huoqutouziUI));
  /**
   * Progress by the subID of a task. A message overwrites the tasks it names and leaves the others
   * as they were; a task not heard of counts as 0.
   */
  readonly #done = new Map<number, number>();
  override on = this.msgs({
    '28.150': ({ taskinfos }) => {
      for (const { hdsubid, taskval } of taskinfos) this.#done.set(hdsubid, taskval);
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({ '28.22': () => this.Redraw() });
  /**
   * The argument is not used: DrawUI takes the tasks from MgrShake, and shows an empty list if
   * there are none.
   */
  openlay(_entry: number) {
    this.TurnOn();
  }
  override DrawUI() {
    const tasks = MgrShake.getMe().tasks?.goals(0, { whole: true }) ?? [];
    this.ui.listTask.array = claimedLast(
      tasks.map((task) => ({ ...task, count: this.#done.get(task.tpl.subID) ?? 0 })),
      (task) => task,
    );
  }
}
