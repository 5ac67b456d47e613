// The events that count: what each counts, and what some add to the feature that they are about.
import { once, provide, RankEm as R, RegAct } from '#kit';
import { CountEvent, type Counting, LoopCounts } from './CountEvent.ts';

/** Global values tell these in ten-thousandths. */
const WHOLE = 10_000;
const QUICK_FIGHTS = 7;
const BOUNTIES = 8;
const EXPEDITIONS = 9;
const INSTANCES = 23;
const DIVINATIONS = 24;
const bonus = (type: number, value: number, none: number) => LoopCounts.getMe().bonus(type, value, none);

/** More quick fights may be bought. */
export class MgrLoopQFight extends CountEvent {
  static getMe = once(() => new MgrLoopQFight({ type: QUICK_FIGHTS, board: R.RankEm_LoopSuZhan, caption: '战斗次数' }));
  GetExPayCnt = () => bonus(QUICK_FIGHTS, 283, 0);
}
/** Bounties cost so many hundredths less. */
export class MgrLLoopTA extends CountEvent {
  static getMe = once(() => new MgrLLoopTA({ type: BOUNTIES, board: R.RankEm_XuanShang, caption: '悬赏次数' }));
  GetExCnt = () => bonus(BOUNTIES, 284, 0);
}
/** Stages of the expedition have other rewards. */
export class ManagerLimitLoopExpedition extends CountEvent {
  static getMe = once(() => new ManagerLimitLoopExpedition({ type: EXPEDITIONS }));
  getExtraNeedCountByExpedition = () => bonus(EXPEDITIONS, 247, 0);
}
/** Attempts cost that part of their price. */
export class ManagerLoopDailyIns extends CountEvent {
  static getMe = once(() => new ManagerLoopDailyIns({ type: INSTANCES, board: R.RankEm_Sweep, caption: '战斗次数' }));
  GetExCnt = () => bonus(INSTANCES, 325, WHOLE) / WHOLE;
}
export class ManagerLoopDivine extends CountEvent {
  static getMe = once(() => new ManagerLoopDivine({ type: DIVINATIONS, board: R.RankEm_OADiv }));
  GetExCnt = () => bonus(DIVINATIONS, 324, WHOLE) / WHOLE;
}
provide('s_LimitLoopQuick', MgrLoopQFight.getMe);
provide('s_LimitLoop_Yuanzheng', MgrLLoopTA.getMe);
provide('s_LimitLoop_Exped', ManagerLimitLoopExpedition.getMe);
provide('s_Loop_DayInsMgr', ManagerLoopDailyIns.getMe);
provide('s_Loop_LieMing', ManagerLoopDivine.getMe);

const counts = (kind: number, counting: Counting) =>
  RegAct(
    kind,
    once(() => new CountEvent(counting)),
  );
counts(16, { board: R.RankEm_DianJin, caption: '点金次数' });
counts(21, { type: 6, board: R.RankEm_LoopYuanZheng, caption: '战斗次数' });
RegAct(23, MgrLoopQFight.getMe);
RegAct(25, MgrLLoopTA.getMe);
counts(35, { type: 22, board: R.RankEm_LoopRace, caption: '竞技次数' });
// The tables give these no kind of their own so far; the numbers are ours.
RegAct(156, ManagerLimitLoopExpedition.getMe);
counts(157, { type: 21, board: R.RankEm_LoopRXuanShang, caption: '悬赏次数' });
RegAct(158, ManagerLoopDailyIns.getMe);
RegAct(159, ManagerLoopDivine.getMe);
