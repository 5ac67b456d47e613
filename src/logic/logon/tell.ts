// Boxes of the login: each has one button, and what comes next waits for it.

import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';

export function tell(text: string, done = () => {}, title = '') {
  const box = GlobalRef.TipBox;
  if (box) return void box.STip(text, done, { only: true, title });
  device.alert(text);
  done();
}
export const ask = (title: string, text: string, yes?: () => void, cancel = () => {}) =>
  void GlobalRef.TipBox?.STip(text, yes, { title, cancel });
/** The road ends here: the game begins anew. */
export function tellEnd(text: string): undefined {
  tell(text, () => PlatformInterface.getMe().ReloadGame());
}
