// The module that brings the managers of all features to life.
import { makeAll } from '#refs';
import { AsFactory } from '../../frame/AsFactory.ts';
import type { Msgs } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';

/** Makes every manager before the first message of the server, so that none is missed. */
export class RenderMgr extends CmnModuleLeader {
  static getMe = once(() => new RenderMgr());
  override on: Msgs = {
    Spe_MainLoaded() {
      AsFactory.me?.initSysRef();
      makeAll();
    },
  };
}
