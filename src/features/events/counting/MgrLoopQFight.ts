import { once, RankEm as R } from '#kit';
import { bonus, CountEvent } from './CountEvent.ts';

const QUICK_FIGHTS = 7;
/** Global value: so many more may be bought. */
const MORE = 283;
export class MgrLoopQFight extends CountEvent {
  static getMe = once(() => new MgrLoopQFight({ type: QUICK_FIGHTS, board: R.RankEm_LoopSuZhan, caption: '战斗次数' }));
  GetExPayCnt = () => bonus(QUICK_FIGHTS, MORE, 0);
}
