// What festivals have of their own: days that are claimed one by one, packs that are cheaper together, and a pass.
import { provide, RegAct } from '#kit';
import { ManagerFestival } from './ManagerFestival.ts';
import { ManagerFestZhanLing, PASS } from './ManagerFestZhanLing.ts';
import { ManagerSignDay } from './ManagerSignDay.ts';

provide('s_festival', ManagerFestival.getMe);
provide('jr_Mjzl', ManagerFestZhanLing.getMe);
RegAct(143, ManagerFestival.getMe);
RegAct(140, ManagerSignDay.getMe);
RegAct(PASS, ManagerFestZhanLing.getMe);
