// Ten heroes of the player's choice, in five rounds.
import { homeEntries, provide } from '#kit';
import { MgrSummonFree } from './MgrSummonFree.ts';

provide('s_FreeSummon', MgrSummonFree.getMe);
homeEntries({ btnFreeCard: () => MgrSummonFree.getMe().TurnOn() });
