// The two ladders of such bosses: for everybody, and for VIP players, whose bosses keep their wounds and can be killed for a price.
import { provide } from '#kit';
import { MgrBossPerson } from './MgrBossPerson.ts';
import { MgrVipBoss } from './MgrVipBoss.ts';

provide('s_PBoss', MgrBossPerson.getMe);
provide('s_VBoss', MgrVipBoss.getMe);
