// Offers for the first payments, and for heroes that grow: each brings its own icon to the home screen.
import { provide } from '#kit';
import { MgrDayFirstCZ } from './MgrDayFirstCZ.ts';
import { MgrHDGiftGrow } from './MgrHDGiftGrow.ts';
import { MgrSuperShouChong } from './MgrSuperShouChong.ts';

provide('MgrDayFirstCZ', MgrDayFirstCZ.getMe);
provide('MgrSuperShouChong', MgrSuperShouChong.getMe);
provide('MgrHDGiftGrow', MgrHDGiftGrow.getMe);
