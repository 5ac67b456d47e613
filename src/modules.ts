// The nine modules of the client, and who makes them.
import type { ModuleTable } from './frame/FrameConfiger.ts';
import { GameArguments } from './frame/GameArguments.ts';
import type { CmnModuleLeader, IModuleCreator } from './frame/modules.ts';
import { LogicMgr } from './logic/LogicMgr.ts';
import { NGetter } from './logic/loader/NGetter.ts';
import { LogonMsgHandler } from './logic/logon/LogonMsgHandler.ts';
import { BootStartor } from './logic/startor/BootStartor.ts';
import { ModuleLauncher } from './logic/startor/ModuleLauncher.ts';
import { NetConnectHandler } from './net/NetConnectHandler.ts';
import { AvatarInstance } from './render/figures/AvatarInstance.ts';
import { DisplayMgr } from './render/windows/DisplayMgr.ts';
import { RenderMgr } from './render/windows/RenderMgr.ts';
import { logger } from './utils/log/Logger.ts';

const creator = (leader: () => CmnModuleLeader): IModuleCreator => ({ start: (context) => context.addBundle(leader()) });

const AvatarCreator = creator(AvatarInstance.getMe);
const BootStartorCreator = creator(BootStartor.getMe);
const LogicStartor = creator(LogicMgr.getMe);
const LogonCreator = creator(LogonMsgHandler.getMe);
const NetCreator = creator(NetConnectHandler.getMe);
const RenderCreator = creator(RenderMgr.getMe);
const DisplayCreator = creator(DisplayMgr.getMe);
const ResCreator = creator(NGetter.getMe);
const ModuleLaucherCreator: IModuleCreator = {
  start(context) {
    context.addBundle(ModuleLauncher.getMe());
    if (!GameArguments.IsDebug) return;
    logger.info(`启动时模块表：${'-'.repeat(42)}`);
    for (const { header, leader } of context.getBundles()) logger.info(`\ttrue${leader.m_ModuleID}${header.m_Totem}\t${header.m_SymbStr}`);
  },
};

const AVATAR = 'logic.role.avatar';
const BOOT = 'logic.startor.boot';
const LAUNCHER = 'logic.startor.laucher';
const LOGIC = 'logic.startor.logic';
const LOGON = 'logic.startor.logon';
const NET = 'logic.net';
const RENDER = 'logic.startor.render';
const DISPLAY = 'logic.startor.display';
const RES = 'logic.loader.res';
const entry = (m_SymbStr: string, m_Name: string, m_Totem: string, m_Activator: IModuleCreator, ...m_Requires: string[]) => ({
  m_SymbStr,
  m_Name,
  m_Totem,
  m_Activator,
  m_Requires,
});

/** The player's record comes before the screens: it is up to date when they hear of a command. */
export const MODULES: ModuleTable = {
  first: 'demo',
  entries: [
    entry(AVATAR, 'QRT_AVATAR', 'avatar', AvatarCreator, BOOT),
    entry(BOOT, 'QRT_Bootstrap', 'boot', BootStartorCreator, DISPLAY, RES),
    entry(LAUNCHER, 'QRT_DEMO', 'demo', ModuleLaucherCreator, AVATAR, BOOT, LOGIC, LOGON, NET, RENDER, DISPLAY, RES),
    entry(LOGIC, LOGIC, 'logic', LogicStartor, RENDER, BOOT, AVATAR, DISPLAY, RES, NET),
    entry(LOGON, LOGON, 'login', LogonCreator, NET),
    entry(NET, NET, 'netconnection', NetCreator),
    entry(RENDER, 'render', 'Render', RenderCreator, AVATAR, BOOT, DISPLAY, RES),
    entry(DISPLAY, 'Display_Master', 'display', DisplayCreator),
    entry(RES, 'Resource_Loader', 'resource', ResCreator),
  ],
};
