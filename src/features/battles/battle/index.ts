/*
 * Offers the battle switch and the fight records under global names.
 */
import { provide } from '#kit';
import { BattleSwitch } from './BattleSwitch.ts';
import { MgrFightRec } from './MgrFightRec.ts';

provide('BattleSwitch', BattleSwitch.getMe);
provide('s_HandleFight', MgrFightRec.getMe);
