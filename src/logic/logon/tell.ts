// Boxes of the login: each has one button, and what comes next waits for it.
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { LT } from '../../utils/texts.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';

declare module '#refs' {
  interface Slots {
    TipBox: {
      /** Opens a box of its own with each call; one with a single button stands above all, also while the game loads. */
      STip(html: string, confirm?: () => void, cancel?: () => void, title?: string, button?: string, single?: boolean): void;
    };
  }
}
export function tell(text: string, done = () => {}) {
  const box = GlobalRef.TipBox;
  if (box) return box.STip(`<span style='color:#5c3b38;font-size:24px'>${text}</span>`, done, undefined, LT(100261), LT(100366), true);
  device.alert(text);
  done();
}
/** The road ends here: the game begins anew. */
export function tellEnd(text: string): undefined {
  tell(text, () => PlatformInterface.getMe().ReloadGame());
}
