import { once, RankEm as R } from '#kit';
import { CountEvent, LoopCounts } from './CountEvent.ts';

const QUICK_FIGHTS = 7;
export const bonus = (type: number, value: number, none: number) => LoopCounts.getMe().bonus(type, value, none);

/** More quick fights may be bought. */
export class MgrLoopQFight extends CountEvent {
  static getMe = once(() => new MgrLoopQFight({ type: QUICK_FIGHTS, board: R.RankEm_LoopSuZhan, caption: '战斗次数' }));
  GetExPayCnt = () => bonus(QUICK_FIGHTS, 283, 0);
}
