// The event of the red packets.
import { provide } from '#kit';
import { MgrRedPack } from './MgrRedPack.ts';
import { MgrRedPackRain } from './MgrRedPackRain.ts';

provide('MgrRedPack', MgrRedPack.getMe);
provide('MgrRedPackRain', MgrRedPackRain.getMe);
