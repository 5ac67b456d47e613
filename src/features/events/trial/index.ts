// The trial of new heroes.
import { provide, RegAct } from '#kit';
import { CombatFieldCardPrac } from './CombatFieldCardPrac.ts';
import { MgrCardSLAct } from './MgrCardSLAct.ts';

provide('s_CardPracField', CombatFieldCardPrac.getMe);
RegAct(72, MgrCardSLAct.getMe);
