// The faiths, a sky of stars that the player lights by praying.
import { provide } from '#kit';
import { MgrBelief } from './MgrBelief.ts';
import { MgrBeliefZhuanPan } from './MgrBeliefZhuanPan.ts';

provide('f_Belief', MgrBelief.getMe);
provide('MgrBeliefZhuanPan', MgrBeliefZhuanPan.getMe);
