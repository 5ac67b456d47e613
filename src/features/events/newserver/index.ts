// Events of a new server: packs, a bonus for who has a privilege, and a push for the lord's training.
import { RegAct } from '#kit';
import { ManagerTaiChangShouXue } from './ManagerTaiChangShouXue.ts';
import { MgrHolidayGift } from './MgrHolidayGift.ts';
import { MgrQFightAct } from './MgrQFightAct.ts';

RegAct(5, MgrHolidayGift.getMe);
RegAct(32, MgrQFightAct.getMe);
RegAct(118, ManagerTaiChangShouXue.getMe);
