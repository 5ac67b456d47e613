// Which adapter serves which build, and what the channels put into the page: it is read here alone.
import { GameArguments } from '../../frame/GameArguments.ts';
import type { AppShell } from './bridge.ts';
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
  appShell: AppShell;
  /** Package of the app shell. */
  apkName: string;
}
export const page = globalThis as Partial<PageGlobals>;
function need<K extends keyof PageGlobals>(name: K): PageGlobals[K] {
  const it = page[name] as PageGlobals[K] | undefined;
  if (!it) throw new Error(`the page of this channel brings no ${name}`);
  return it;
}
const webSdk = () => new (need('ChannelSdk'))({ game_key: GameArguments.args.gameKey ?? '', game_ver: '1.0.0' });

const codes = (start: string, ends: string) => ends.split(' ').map((end) => start + end);
const ADAPTERS: readonly (readonly [codes: readonly string[], make: () => PlatformInterface])[] = [
  ...(import.meta.env.DEV ? [[['TolvenMarsh', 'BoostOption_Debug'], () => new PlatformInter(page.appShell)] as const] : []),
  [['MORROW'], () => new PlatformMW(webSdk())],
  [['TAMSINH5'], () => new PlatformVZH5(webSdk())],
  [['ZAVRELH5', 'ZAVRELIOS'], () => new PlatformZVH5(need('pageSdk'))],
  [
    ['ZAVRELWX', ...codes('ZAVRELWX', '2 21 22 31 32 41 42 51 52 61 62 71 72 81 82 91 92')],
    () => new PlatformWX(need('wx'), need('Sdk'), page.wxBoost),
  ],
  [codes('ZAVRELDY', '1 2 3 4 5 12 22 32 42 52'), () => new PlatformZVDY(need('wx'), need('Sdk'), page.wxBoost)],
  [codes('VZWX', '11 12 21 22'), () => new PlatformWXVZ(need('wx'), need('Sdk'), need('QuickSDK'), page.wxBoost)],
  [['MORROWWX', 'MORROWWX2'], () => new PlatformWXMW(need('wx'), need('wxUserDataPath'), page.wxBoost)],
  [['ZAVRELAndroid', ...codes('ZAVRELAndroid', '2 3 4 5')], () => new PlatfromZVAndriod(need('appShell'))],
];
PlatformInterface.channels = Object.fromEntries(ADAPTERS.flatMap(([all, make]) => all.map((code) => [code, make])));
