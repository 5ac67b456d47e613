// What the server tells of a treasure hunt, for all tabs of the pavilion.
import type { CmdIn } from '#gen/net';
import { MgrCmn, once, raise } from '#kit';

declare module '#refs' {
  interface UiEvents {
    /** How far the hunt or its tasks are. */
    hunted: undefined;
  }
}
export class Hunt extends MgrCmn {
  static getMe = once(() => new Hunt());
  told: CmdIn['28.50'] | undefined;
  taskInfo: ReadonlyMap<number, number> = new Map();
  override on = this.msgs({
    '28.50': (b) => {
      this.told = b;
      raise('hunted');
    },
    '28.51': ({ taskinfos }) => {
      this.taskInfo = new Map(taskinfos.map(({ hdsubid, taskval }) => [hdsubid, taskval]));
      raise('hunted');
    },
  });
  /** Draws in the whole event. */
  get totalTime() {
    return this.told?.totaldrawcount ?? 0;
  }
}
