// The god of fortune: who spends premium currency is rewarded, and who buys some may begin anew.
import { provide } from '#kit';
import { MgrLuckGod } from './MgrLuckGod.ts';

provide('MgrLuckGod', MgrLuckGod.getMe);
