// Divine beasts, and their fights.
import { ActionID, GameAction, provide } from '#kit';
import { MgrBeast } from './MgrBeast.ts';
import { MgrBeastFight } from './MgrBeastFight.ts';

// Both names get the getter itself rather than its result, so these lines build no manager
// themselves.
provide('s_Beast', MgrBeast.getMe);
provide('s_BeastFight', MgrBeastFight.getMe);
GameAction.add({ [ActionID.FID_beastfight]: () => MgrBeastFight.getMe().TurnOn() });
