// What the page shows while the engine starts, when an app shell brings pictures for that.
import type { HostPage } from './logic/startor/AppLauncher.ts';

const picture = (src: string) => Object.assign(new Image(), { src });

/** The function returned takes it away. */
export function ShowBGImg({ bsBg, bsRights }: HostPage, into: HTMLElement) {
  const boot = Object.assign(document.createElement('div'), { className: 'boot' });
  if (!bsBg) return () => {};
  boot.append(picture(bsBg), Object.assign(document.createElement('p'), { textContent: '正在进入游戏' }));
  if (bsRights) boot.append(picture(bsRights));
  into.append(boot);
  return () => boot.remove();
}
