// Tasks for players who stream the game.
import { provide } from '#kit';
import { MgrHDZhiBo } from './MgrHDZhiBo.ts';

provide('s_LiveMgr', MgrHDZhiBo.getMe);
