import { once, RankEm as R } from '#kit';
import { CountEvent } from './CountEvent.ts';
import { WHOLE } from './ManagerLoopDailyIns.ts';
import { bonus } from './MgrLoopQFight.ts';

const DIVINATIONS = 24;
export class ManagerLoopDivine extends CountEvent {
  static getMe = once(() => new ManagerLoopDivine({ type: DIVINATIONS, board: R.RankEm_OADiv }));
  GetExCnt = () => bonus(DIVINATIONS, 324, WHOLE) / WHOLE;
}
