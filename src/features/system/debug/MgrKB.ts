// Keys.
import { GameArguments, MgrCmn, once, stage, stageMgr } from '#kit';

const ESC = 27;

/** Esc closes the top panel; developers have shortcuts, on their own page alone. */
export class MgrKB extends MgrCmn {
  static getMe = once(() => new MgrKB());
  /** Set by the developers' tools. */
  static shortcut: ((code: number, ctrl: boolean) => unknown) | undefined;
  #stop: (() => void) | undefined;

  override on = this.msgs({
    '2.47': () => {
      this.#stop?.();
      this.#stop = stage.on('key', ({ code, ctrl }) => {
        if (GameArguments.IsDebug) MgrKB.shortcut?.(code, ctrl);
        if (code === ESC) stageMgr.CloseLayInStack();
      });
    },
  });
}
