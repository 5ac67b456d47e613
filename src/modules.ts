// The nine modules of the client, in the order in which they start and hear.
import type { Modules } from './frame/modules.ts';
import { LogicMgr } from './logic/LogicMgr.ts';
import { NGetter } from './logic/loader/NGetter.ts';
import { LogonMsgHandler } from './logic/logon/LogonMsgHandler.ts';
import { BootStartor } from './logic/startor/BootStartor.ts';
import { ModuleLauncher } from './logic/startor/ModuleLauncher.ts';
import { NetConnectHandler } from './net/NetConnectHandler.ts';
import { AvatarInstance } from './render/figures/AvatarInstance.ts';
import { DisplayMgr } from './render/windows/DisplayMgr.ts';
import { RenderMgr } from './render/windows/RenderMgr.ts';

export const MODULES: Modules = [
  AvatarInstance.getMe,
  BootStartor.getMe,
  ModuleLauncher.getMe,
  LogicMgr.getMe, // the player's record is up to date when the screens hear of a command
  LogonMsgHandler.getMe,
  NetConnectHandler.getMe,
  RenderMgr.getMe,
  DisplayMgr.getMe,
  NGetter.getMe,
];
