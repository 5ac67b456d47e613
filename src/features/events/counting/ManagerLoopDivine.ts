import { once, RankEm as R } from '#kit';
import { bonus, CountEvent } from './CountEvent.ts';
import { WHOLE } from './ManagerLoopDailyIns.ts';

const DIVINATIONS = 24;
/** Global value: the part of their price that they cost. */
const PART = 324;
export class ManagerLoopDivine extends CountEvent {
  static getMe = once(() => new ManagerLoopDivine({ type: DIVINATIONS, board: R.RankEm_OADiv }));
  GetExCnt = () => bonus(DIVINATIONS, PART, WHOLE) / WHOLE;
}
