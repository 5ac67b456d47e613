// The app shell around the game, as far as the game may call it.
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import { Image } from '../../engine/controls.ts';
import { device } from '../../engine/device.ts';
import { set } from '../../engine/set.ts';
import { GResPath } from '../loader/ResKind.ts';

/** The shell's class that the game talks to. */
export const BRIDGE = 'demo.JSBridge';

export interface AppShell {
  call(method: string, argument?: unknown): void;
  callWithBack(then: (answer: unknown) => void, method: string, argument?: unknown): void;
  /** The device's own button for going back. */
  onBack?(run: () => void): void;
  ShareAppMessage?(title: string): void;
}
/** Calls a method of the shell, which answers to `then`. */
export function nativeMethod(shell: AppShell, method: string, then?: (answer: unknown) => void, argument?: unknown) {
  const more = argument === undefined ? [] : [argument];
  if (then) shell.callWithBack(then, method, ...more);
  else shell.call(method, ...more);
}
/** So long the login's background may take to come before the game is loaded anew. */
const COMES = 500;
/** A shell shows the last frame while it loads anew: that is to be the login's background. */
export function reloadCovered() {
  const skin = GResPath('uiAtlasClip', 'common', 'dl_di2.jpg');
  const cover = set(new Image(), { look: 'dawn', skin, left: 0, right: 0, top: 0, bottom: 0 });
  GlobalRef.display?.getUIPoint('alert').add(cover);
  const reload = () => device.reload();
  clock.once(COMES, cover, reload);
  device.loader.load(skin, 'picture', () => clock.onceInFrames(2, cover, reload)); // in place of the other
}
