// The event of the die: its board, its ladder, and the tasks that bring dice.
import { provide } from '#kit';
import { DiceTasks } from './DiceTasks.ts';
import { MgrShake } from './MgrShake.ts';

provide('s_Shake', MgrShake.getMe);
provide('s_ShakeDice', DiceTasks.getMe);
