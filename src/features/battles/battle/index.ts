import { provide } from '#kit';
import { MgrFightRec } from './MgrFightRec.ts';

provide('s_HandleFight', MgrFightRec.getMe);
