// The window of achievements, with its pages; insights are one more.
import { shanghezhuUI } from '#gen/ui';
import { once, provide, set, TabFrame } from '#kit';
import { COUNTED } from '../Achievements.ts';
import { MgrTmFq, MgrTmZl } from './books.ts';
import { MgrExSkill } from './MgrExSkill.ts';
import { MgrPushTips } from './MgrPushTips.ts';
import { MgrTMTotal } from './MgrTMTotal.ts';
import { MgrTmXd } from './MgrTmXd.ts';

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
provide('s_taskMap', MgrTaskMapMain.getMe);
provide('s_tmZJ', MgrTMTotal.getMe);
provide('MgrTmFq', MgrTmFq.getMe);
provide('MgrTmZl', MgrTmZl.getMe);
provide('s_cjTS', MgrPushTips.getMe);
provide('s_tmXD', MgrTmXd.getMe);
provide('s_exSK', MgrExSkill.getMe);
