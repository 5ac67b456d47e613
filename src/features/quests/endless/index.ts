// The endless trial, one of the trials.
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { LayChooseBuf } from './LayChooseBuf.ts';
import { MgrShiLian } from './MgrShiLian.ts';
import { LayRewardsBuf, MgrWuJingField } from './MgrWuJingField.ts';

// The getters are handed over uncalled, so these lines build no panel themselves.
provide('s_WuJingMgr', MgrShiLian.getMe);
provide('s_WuJingFieldMgr', MgrWuJingField.getMe);
provide('LayChooseBuf', LayChooseBuf.getMe);
provide('LayRewardsBuf', LayRewardsBuf.getMe);
// The panel is fetched inside the arrow, so getMe runs when the entry is used.
homeEntries({ btnTipEndless: () => LayChooseBuf.getMe().TurnOn() });
GameAction.add({ [ActionID.FID_WuJing]: () => MgrShiLian.getMe().TurnOn() });
