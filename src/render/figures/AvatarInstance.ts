// The module of the figures.
import { provide } from '#refs';
import type { Msgs } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { RoleProxy } from './RoleProxy.ts';

/** Offers the figure factory to the modules below the screens, once the program is loaded. */
export class AvatarInstance extends CmnModuleLeader {
  static getMe = once(() => new AvatarInstance());
  override on: Msgs = { Spe_MainLoaded: () => provide('RoleProxy', () => RoleProxy) };
}
