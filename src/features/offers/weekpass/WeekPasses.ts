// The windows of all week passes.
import { MgrCmn, once } from '#kit';
import { KINDS } from './Passes.ts';
import { WeekPassAct } from './WeekPassAct.ts';

/** Has a window for each kind, all there from the start. */
export class WeekPasses extends MgrCmn {
  static getMe = once(() => new WeekPasses());
  readonly windows = new Map(KINDS.map((kind, n) => [kind.big, n ? once(() => new WeekPassAct(kind)) : WeekPassAct.getMe]));
  override MgrInit() {
    for (const get of this.windows.values()) get();
  }
}
