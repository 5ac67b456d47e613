/*
 * Offers the player's panel, his titles and the rename window by name, and opens the panel from
 * the head on the home screen.
 */
import { homeEntries, provide } from '#kit';
import { LayRename } from './LayRename.ts';
import { MgrPlayerInfo } from './MgrPlayerInfo.ts';

provide('s_RoleCfgMgr', MgrPlayerInfo.getMe);
provide('s_TitleMgr', MgrPlayerInfo.getMe);
provide('LayRename', LayRename.getMe);
homeEntries({ head: () => MgrPlayerInfo.getMe().TurnOn() });
