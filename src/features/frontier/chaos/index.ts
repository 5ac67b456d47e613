// The chaos invasion: no way leads there yet, but its first map can be walked over.
import { provide } from '#kit';
import { MgrChaosZi1 } from './MgrChaosZi1.ts';

provide('hd_ChaosZi1', MgrChaosZi1.getMe);
