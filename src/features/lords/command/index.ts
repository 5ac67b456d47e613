// The heroes whom the lords command.
import { provide } from '#kit';
import { MgrLordContrl } from './MgrLordContrl.ts';
import { MgrLordContrlZi1 } from './MgrLordContrlZi1.ts';

provide('s_LordContrl', MgrLordContrl.getMe);
provide('l_tongyu1', MgrLordContrlZi1.getMe);
