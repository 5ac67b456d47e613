/*
 * Registers the guild's data, home and notice panel by name, and ties the ways in to the home. The
 * button opens and closes it, while both game actions only open it.
 */
import { ActionID, GameAction, homeEntries, provide } from '#kit';
import { ClanDataMgr } from '../ClanDataMgr.ts';
import { ClanManager } from './ClanManager.ts';
import { LayClanGongGao } from './LayClanGongGao.ts';

provide('ClanDataMgr', ClanDataMgr.getMe);
provide('s_ClanMgr', ClanManager.getMe);
provide('LayClanGongGao', LayClanGongGao.getMe);
const open = () => ClanManager.getMe().TurnOn();
homeEntries({ btnVip: () => ClanManager.getMe().SwitchOnOff() });
GameAction.add({ [ActionID.FID_Clan]: open, [ActionID.FID_RKClan]: open });
