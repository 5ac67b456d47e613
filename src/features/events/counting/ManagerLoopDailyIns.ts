import { once, RankEm as R } from '#kit';
import { bonus, CountEvent } from './CountEvent.ts';

/** Global values tell these in ten-thousandths. */
export const WHOLE = 10_000;
const INSTANCES = 23;
/** Global value: the part of their price that attempts cost. */
const PART = 325;
export class ManagerLoopDailyIns extends CountEvent {
  static getMe = once(() => new ManagerLoopDailyIns({ type: INSTANCES, board: R.RankEm_Sweep, caption: '战斗次数' }));
  GetExCnt = () => bonus(INSTANCES, PART, WHOLE) / WHOLE;
}
