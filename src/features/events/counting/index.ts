// The events that count: what each counts, and what some add to the feature that they are about.
import { once, provide, RankEm as R, RegAct } from '#kit';
import { CountEvent, type Counting } from './CountEvent.ts';
import { ManagerLimitLoopExpedition } from './ManagerLimitLoopExpedition.ts';
import { ManagerLoopDailyIns } from './ManagerLoopDailyIns.ts';
import { ManagerLoopDivine } from './ManagerLoopDivine.ts';
import { MgrLLoopTA } from './MgrLLoopTA.ts';
import { MgrLoopQFight } from './MgrLoopQFight.ts';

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
// ~ `nActivityType` of events that count: 156 expeditions, 157 renewed bounties, 158 daily dungeons, 159 divinations
RegAct(156, ManagerLimitLoopExpedition.getMe);
counts(157, { type: 21, board: R.RankEm_LoopRXuanShang, caption: '悬赏次数' });
RegAct(158, ManagerLoopDailyIns.getMe);
RegAct(159, ManagerLoopDivine.getMe);
