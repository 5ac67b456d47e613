// The formation arts of the lords.
import { provide } from '#kit';
import { LayBingFaChoose } from './LayBingFaChoose.ts';
import { MgrLordBingFa } from './MgrLordBingFa.ts';

provide('s_LordUp', MgrLordBingFa.getMe);
provide('LayBingFaChoose', LayBingFaChoose.getMe);
