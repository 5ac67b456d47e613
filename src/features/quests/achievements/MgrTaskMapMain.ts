// The window of achievements, with its pages; insights are one more.
import { shanghezhuUI } from '#gen/ui';
import { once, set, TabFrame } from '#kit';
import { COUNTED } from '../Achievements.ts';

/** An achievement in the manual. */
interface Target {
  achTarType: number;
  moreval: number;
  cnt4Cpl: number;
  val: number;
  log: number;
  canget: boolean;
}
export class MgrTaskMapMain extends TabFrame<shanghezhuUI> {
  static getMe = once(() => new MgrTaskMapMain(shanghezhuUI, 'tabTaskMap'));
  /** Counts what the client knows best. */
  compArr2<T extends Target>(targets: T[]): T[] {
    for (const target of targets) {
      const val = COUNTED[target.achTarType]?.(target.moreval);
      if (val !== undefined) set<Target>(target, { val, canget: val >= target.cnt4Cpl && !target.log });
    }
    return targets;
  }
}
