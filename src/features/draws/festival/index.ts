// Festivals of summoning: a hero who comes for sure after so many draws, and rewards for how often the player has summoned.
import { RegAct } from '#kit';
import { ManagerFestSummon } from './ManagerFestSummon.ts';
import { MgrSummonHD } from './MgrSummonHD.ts';

RegAct(44, MgrSummonHD.getMe);
RegAct(145, ManagerFestSummon.getMe);
