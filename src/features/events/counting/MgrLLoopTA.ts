import { once, RankEm as R } from '#kit';
import { bonus, CountEvent } from './CountEvent.ts';

const BOUNTIES = 8;
/** Global value: so many hundredths less they cost. */
const LESS = 284;
export class MgrLLoopTA extends CountEvent {
  static getMe = once(() => new MgrLLoopTA({ type: BOUNTIES, board: R.RankEm_XuanShang, caption: '悬赏次数' }));
  GetExCnt = () => bonus(BOUNTIES, LESS, 0);
}
