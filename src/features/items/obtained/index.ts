// Who tells the player what he has won.
import { LayGotItm, provide } from '#kit';
import { LayGotEasy } from './LayGotEasy.ts';
import { TipBagFull } from './TipBagFull.ts';
import { TipsCPChange } from './TipsCPChange.ts';

provide('LayGotEasy', LayGotEasy.getMe);
provide('LayGotItm', LayGotItm.getMe);
provide('TipBagFull', TipBagFull.getMe);
provide('TipsCPChange', TipsCPChange.getMe);
