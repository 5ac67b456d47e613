// What a new level brings.
import { provide } from '#kit';
import { LayLvChange } from './LayLvChange.ts';

provide('s_LevUpMgr', LayLvChange.getMe);
