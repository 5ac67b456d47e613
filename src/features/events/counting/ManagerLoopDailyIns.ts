import { once, RankEm as R } from '#kit';
import { CountEvent } from './CountEvent.ts';
import { bonus } from './MgrLoopQFight.ts';

/** Global values tell these in ten-thousandths. */
export const WHOLE = 10_000;
const INSTANCES = 23;
/** Attempts cost that part of their price. */
export class ManagerLoopDailyIns extends CountEvent {
  static getMe = once(() => new ManagerLoopDailyIns({ type: INSTANCES, board: R.RankEm_Sweep, caption: '战斗次数' }));
  GetExCnt = () => bonus(INSTANCES, 325, WHOLE) / WHOLE;
}
