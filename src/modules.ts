// The modules in the order in which they start, and in which they hear of what concerns several.
import type { CmnModuleLeader } from './frame/modules.ts';
import { LogicMgr } from './logic/LogicMgr.ts';
import { NGetter } from './logic/loader/NGetter.ts';
import { LogonMsgHandler } from './logic/logon/LogonMsgHandler.ts';
import { BootStartor } from './logic/startor/BootStartor.ts';
import { ModuleLauncher } from './logic/startor/ModuleLauncher.ts';
import { NetConnectHandler } from './net/NetConnectHandler.ts';
import { DisplayMgr } from './render/logic/DisplayMgr.ts';
import { RenderMgr } from './render/logic/RenderMgr.ts';

/** Stage, resources, link, record and figures come before the screens; login and loading screen after them; the launcher last. */
export const MODULES: readonly (() => CmnModuleLeader)[] = [
  DisplayMgr.getMe,
  NGetter.getMe,
  NetConnectHandler.getMe,
  LogicMgr.getMe,
  RenderMgr.getMe,
  LogonMsgHandler.getMe,
  BootStartor.getMe,
  ModuleLauncher.getMe,
];
