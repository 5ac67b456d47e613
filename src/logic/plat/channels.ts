// Which adapter serves which build, and what the channels put into the page: it is read here alone.
import { GameArguments } from '../../frame/GameArguments.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { type AppShell, BRIDGE } from './bridge.ts';
import type { FileShell } from './fontShelf.ts';
import type { BootPicture, MiniShell } from './miniShell.ts';
import { PlatformInter } from './PlatformInter.ts';
import { PlatformInterface } from './PlatformInterface.ts';
import { type MiniSdk, PlatformWX, PlatformZVDY } from './PlatformWX.ts';
import { PlatformWXMW } from './PlatformWXMW.ts';
import { type CountingSdk, PlatformWXVZ, type SySdk } from './PlatformWXVZ.ts';
import { type PageSdk, PlatformZVH5 } from './PlatformZVH5.ts';
import { PlatfromZVAndriod } from './PlatfromZVAndriod.ts';
import { PlatformMW, PlatformVZH5, type WebSdk } from './webSdk.ts';

interface PageGlobals {
  /** Makes the SDK of the firms that share one. */
  ChannelSdk: new (game: {
    game_key: string;
    game_ver: string;
  }) => WebSdk;
  pageSdk: PageSdk;
  wx: MiniShell & FileShell;
  Sdk: MiniSdk & SySdk;
  QuickSDK: CountingSdk;
  wxBoost: BootPicture;
  wxUserDataPath: string;
  /** The classes of an app shell, by their names. */
  appShell: Record<typeof BRIDGE, AppShell>;
  /** Package of the app shell. */
  apkName: string;
  /** The texts of the message files, once a shell has run its package of them; some have classes in place of that. */
  protos: readonly string[] | object;
  /** What the page shows until the game has a screen of its own. */
  loadingView: { hideLoadingView(): void };
}
export const page = globalThis as Partial<PageGlobals>;
function need<K extends keyof PageGlobals>(name: K): PageGlobals[K] {
  const it = page[name] as PageGlobals[K] | undefined;
  if (!it) throw new Error(`the page of this channel brings no ${name}`);
  return it;
}
const webSdk = () => new (need('ChannelSdk'))({ game_key: GameArguments.args.gameKey ?? '', game_ver: '1.0.0' });

const B = BootStartorDefine;
const ADAPTERS: readonly (readonly [codes: readonly string[], make: () => PlatformInterface])[] = [
  ...(import.meta.env.DEV
    ? [[[B.BoostOption_Design, B.BoostOption_Debug], () => new PlatformInter(page.appShell?.[BRIDGE])] as const]
    : []),
  [[B.BoostOption_MW], () => new PlatformMW(webSdk())],
  [[B.BoostOption_Tamsin_H5], () => new PlatformVZH5(webSdk())],
  [[B.BoostOption_Zavrel_H5, B.BoostOption_Zavrel_IOS], () => new PlatformZVH5(need('pageSdk'))],
  [B.BoostOption_Zavrel_Wx, () => new PlatformWX(need('wx'), need('Sdk'), page.wxBoost)],
  [B.BoostOption_Zavrel_DY, () => new PlatformZVDY(need('wx'), need('Sdk'), page.wxBoost)],
  [B.BoostOption_VZWX, () => new PlatformWXVZ(need('wx'), need('Sdk'), need('QuickSDK'), page.wxBoost)],
  [B.BoostOption_MWWX, () => new PlatformWXMW(need('wx'), need('wxUserDataPath'), page.wxBoost)],
  [B.BoostOption_Zavrel_Andriod, () => new PlatfromZVAndriod(need('appShell')[BRIDGE])],
];
PlatformInterface.channels = Object.fromEntries(ADAPTERS.flatMap(([all, make]) => all.map((code) => [code, make])));
