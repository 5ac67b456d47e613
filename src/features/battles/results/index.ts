// What follows a battle: victory, defeat, and who did what.
import { LayJieSuan2, provide } from '#kit';
import { LayFightFail } from './LayFightFail.ts';
import { MgrFightStatic } from './MgrFightStatic.ts';

provide('LayFightFail', LayFightFail.getMe);
provide('LayJieSuan2', LayJieSuan2.getMe);
provide('MgrFightStatic', MgrFightStatic.getMe);
