import { once, RankEm as R } from '#kit';
import { CountEvent } from './CountEvent.ts';
import { bonus } from './MgrLoopQFight.ts';

const BOUNTIES = 8;
/** Bounties cost so many hundredths less. */
export class MgrLLoopTA extends CountEvent {
  static getMe = once(() => new MgrLLoopTA({ type: BOUNTIES, board: R.RankEm_XuanShang, caption: '悬赏次数' }));
  GetExCnt = () => bonus(BOUNTIES, 284, 0);
}
