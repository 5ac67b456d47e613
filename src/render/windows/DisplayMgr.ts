// The module that turns the stage to each phase of the game.
import { provide } from '#refs';
import { GameArguments } from '../../frame/GameArguments.ts';
import type { Msgs } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { logger } from '../../utils/log/Logger.ts';
import { DebugConsole, toggleFrames } from './DebugConsole.ts';
import { type LayerName, LayerOfUI, layers, setState, stage } from './MgrStage.ts';

const KEY_C = 67;

export class DisplayMgr extends CmnModuleLeader {
  static getMe = once(() => new DisplayMgr());
  #console: DebugConsole | undefined;
  override on: Msgs = {
    // The stage follows the phase that the message names; InitLeader has set the first one itself.
    ChangeState: (state) => {
      logger.system(`ChangeState ${state}`);
      setState(state);
    },
    debugInfo: (line) => {
      if (!line) return;
      logger.system(line);
      // Until the console has been made there is nobody to hear the line, and it goes to the log
      // alone.
      this.#console?.debugInfo(line);
    },
  };
  override InitLeader() {
    setState('preloading');
    // Without debug there is neither a frame counter nor a key to make the console.
    if (!GameArguments.IsDebug) return;
    toggleFrames();
    stage.on('key', ({ code, ctrl }) => {
      // The first Ctrl+C makes the console. Later ones take the same one off the stage or put it
      // back, so its earlier lines are kept.
      if (ctrl && code === KEY_C) (this.#console ??= new DebugConsole()).toggle();
    });
  }
  /** A layer, for modules that stand below the screens. */
  getUIPoint(layer: LayerName) {
    return layers[layer];
  }
  setSafeAreaTop(top: number) {
    // Set before keepClear, which gets no argument and so can't be told the new value.
    LayerOfUI.safeAreaTop = top;
    LayerOfUI.keepClear();
  }
}
provide('display', DisplayMgr.getMe);
