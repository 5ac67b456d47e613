// Limited-time races: their list, and the window of each, within one server or between several.
import { provide, RegAct } from '#kit';
import { ManagerLimitRank } from './ManagerLimitRank.ts';
import { ManagerReceRank } from './ManagerReceRank.ts';
import { RepayRwdAct } from './RepayRwdAct.ts';

provide('s_ReceRank', ManagerReceRank.getMe);
provide('s_raceRankRebate', RepayRwdAct.getMe);
for (const kind of [112, 152]) RegAct(kind, ManagerLimitRank.getMe);
