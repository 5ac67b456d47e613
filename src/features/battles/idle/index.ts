/*
 * Publishes the campaign's screens and managers by name, so that other code can reach them without
 * importing their files. It passes each getMe uncalled, not an instance. Importing it for its
 * effect is enough, and Hunt has to stay first.
 */
import { provide } from '#kit';
import { MgrLiLianBoss } from './bosses.ts';
import { FightLay } from './FightLay.ts';
import { Hunt } from './Hunt.ts';
import { LayFZZOverride } from './LayFZZOverride.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { MgrGuaJi } from './MgrGuaJi.ts';
import { MgrGuaJiAbove } from './MgrGuaJiAbove.ts';
import { MgrQFight } from './MgrQFight.ts';
import { MgrZZReward } from './MgrZZReward.ts';

provide('Hunt', Hunt.getMe); // the first to hear how far the player is
provide('s_FightFieldMgr', FightLay.getMe);
provide('s_Guaji', ManagerAutoHunting.getMe);
provide('s_Combat', MgrGuaJi.getMe);
provide('s_QHunt', MgrQFight.getMe);
provide('s_WCStepRwd', MgrZZReward.getMe);
provide('s_Fight5', MgrGuaJiAbove.getMe);
provide('LayFightZhengZhan', LayFZZOverride.getMe);
provide('MgrLiLianBoss', MgrLiLianBoss.getMe);
