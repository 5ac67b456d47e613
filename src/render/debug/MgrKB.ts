// Keys.
import { devKeys, GameArguments, layers, MgrCmn, once, stageMgr } from '#kit';

const ESC = 27;

/** Esc closes the top panel; developers have shortcuts, on their own page alone. */
export class MgrKB extends MgrCmn {
  static getMe = once(() => new MgrKB());
  #listens = false;
  override on = this.msgs({
    '2.47': () => {
      if (this.#listens) return;
      this.#listens = true;
      layers.main.stage?.on('key', ({ code, ctrl }) => {
        if (ctrl && GameArguments.IsDebug) devKeys[code]?.();
        if (code === ESC) stageMgr.CloseLayInStack();
      });
    },
  });
}
