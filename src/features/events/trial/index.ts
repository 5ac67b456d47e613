// The trial of new heroes.
import { provide, RegAct } from '#kit';
import { MgrCardSLAct } from './MgrCardSLAct.ts';
import { CombatFieldCardPrac } from './TrialLog.ts';

provide('s_CardPracField', CombatFieldCardPrac.getMe);
RegAct(72, MgrCardSLAct.getMe);
