// Offers for the first payments, and for heroes that grow: each brings its own icon to the home screen.
import { provide } from '#kit';
import { MgrDayFirstCZ, MgrSuperShouChong } from './charges.ts';
import { MgrHDGiftGrow } from './growth.ts';

provide('MgrDayFirstCZ', MgrDayFirstCZ.getMe);
provide('MgrSuperShouChong', MgrSuperShouChong.getMe);
provide('MgrHDGiftGrow', MgrHDGiftGrow.getMe);
