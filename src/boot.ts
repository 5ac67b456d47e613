// What the page shows while the engine starts, when an app shell brings pictures for that.
import { set } from './engine/set.ts';
import type { HostPage } from './logic/startor/AppLauncher.ts';

const picture = (src: string) => set(new Image(), { src });

/** The function returned takes it away. */
export function ShowBGImg({ bsBg, bsRights }: HostPage, into: HTMLElement) {
  const boot = set(document.createElement('div'), { className: 'boot' });
  if (!bsBg) return () => {};
  boot.append(picture(bsBg), set(document.createElement('p'), { textContent: '正在进入游戏' }));
  if (bsRights) boot.append(picture(bsRights));
  into.append(boot);
  return () => boot.remove();
}
