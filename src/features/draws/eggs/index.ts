// The event of golden and coloured eggs.
import { provide } from '#kit';
import './cells.ts';
import { MgrGoldEgg } from './MgrGoldEgg.ts';

provide('a_GoldEgg', MgrGoldEgg.getMe);
