// The module that turns the stage to each phase of the game.
import { provide } from '#refs';
import type { Node } from '../../engine/node.ts';
import type { Msgs } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { logger } from '../../utils/log/Logger.ts';
import { type LayerName, layers, setState } from './MgrStage.ts';

declare module '#refs' {
  interface Slots {
    display: { getUIPoint(layer: LayerName): Node };
  }
}
export class DisplayMgr extends CmnModuleLeader {
  static getMe = once(() => new DisplayMgr());
  override on: Msgs = {
    ChangeState: (state) => {
      logger.system(`ChangeState ${state}`);
      setState(state);
    },
  };
  override InitLeader() {
    setState('preloading');
  }
  /** A layer, for modules that stand below the screens. */
  getUIPoint(layer: LayerName) {
    return layers[layer];
  }
}
provide('display', DisplayMgr.getMe);
