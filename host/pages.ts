// The host pages: what each sets beside the settings that all share.
import type { GameArgs } from '../src/frame/GameArguments.ts';
import type { HostPage } from '../src/logic/startor/AppLauncher.ts';
import { BootStartorDefine as B } from '../src/logic/startor/BootStartorDefine.ts';
import { settings as local } from '../stand/settings.ts';

/** An address that the publisher gives, without its last stroke. */
function address(name: string) {
  const given = process.env[name]?.replace(/\/+$/, '');
  if (given && !/^(https?:\/)?\//.test(given)) throw new Error(`${name}=${given} is no address: it begins with https:// or /`);
  if (given && /^http:\/\/(?!localhost\b|127\.)/.test(given)) console.warn(`${name}=${given}: no browser asks it from a page with https`);
  return given;
}
function number(name: string) {
  const given = process.env[name];
  if (given && !/^\d+$/.test(given)) throw new Error(`${name}=${given} is no number`);
  return given ? Number(given) : undefined;
}
/** Where the client is deployed. Without a word on that it is for this machine, with the stand-in. */
const API_HOST = address('API_HOST') || local.web.slice(0, -1),
  RES_ROOT = `${address('RES_ROOT') || local.tree.slice(0, -1)}/`,
  { TOP_UP_GIFT_APPS = local.apps, RES_VERSION = '1.0' } = process.env;
/** What only some channels need: a page has no word of what nobody has said. */
const { GAME_KEY: gameKey, SHARE_HOSTS: shareHosts, LOGOUT_PACKAGE: logoutPackage } = process.env,
  OF_CHANNEL = { gameKey, shareHosts, logoutPackage, chatReportURL: address('CHAT_REPORT_URL'), chatReportGame: number('CHAT_REPORT_GAME') };

/** These channels sign in by a script of their own, which the page has to bring. */
const WITH_SDK = [B.BoostOption_MW, B.BoostOption_Tamsin_H5, B.BoostOption_Zavrel_H5, B.BoostOption_Zavrel_IOS];
/** The code of the channel, which signs players in and takes their money. The stand-in does without. */
const CHANNEL = process.env.CHANNEL || (process.env.API_HOST ? 'GOOGLE' : 'INTERNAL'),
  SDK = address('CHANNEL_SDK');
if (WITH_SDK.includes(CHANNEL) && !SDK) throw new Error(`CHANNEL=${CHANNEL} needs its own script: CHANNEL_SDK=https://… says where that is`);

if (!Object.values(B).flat().includes(CHANNEL))
  console.warn(`CHANNEL=${CHANNEL} is none that this client knows: accounts come from the page's address, and nobody takes money`);

const hosts = (...places: string[]) =>
  ["'self'", ...places.filter((place) => place.includes('://')).map((place) => new URL(place).origin)].join(' ');
/** Code comes from the page's own host, the resource host and the channel only, and never out of a text. */
const CODE = hosts(RES_ROOT, SDK ?? ''),
  ALL = hosts(RES_ROOT, API_HOST, SDK ?? ''),
  POLICY = [
    `default-src ${ALL} data: blob:`,
    `script-src ${CODE}`,
    "style-src 'self' 'unsafe-inline'",
    `connect-src ${ALL} https: ws: wss:`,
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ');

const SHARED: GameArgs = {
  res: RES_ROOT,
  resCfgVer: RES_VERSION,
  dwCheckCode: number('CHECK_CODE') ?? local.dwCheckCode,
  fclientver: number('CLIENT_PROOF') ?? local.fclientver,
  cver: 'GOOGLE',
  log: 'FATAL',
  cp_pfAPIHost: API_HOST,
  dataHost: `${API_HOST}/`,
  commentURL: `${API_HOST}/getInfo/getComment.php`,
  recharge: 'true',
  skipIS: 'true',
  topUpGiftApps: TOP_UP_GIFT_APPS,
  ...(Object.fromEntries(Object.entries(OF_CHANNEL).filter(([, said]) => said)) as GameArgs),
};
const errorLogPath = 'errorInfo.php',
  quiet = { log: 'ALL', hideNotice: 'true' },
  testing = { ...quiet, debug: 'true', testRechargeHost: API_HOST } as const;

interface Page extends Partial<HostPage> {
  title?: string;
  /** Script of the channel, which runs before the game. */
  sdk?: string | undefined;
}
const app = (script: string): Page => ({
  gameArgsUrl: `${API_HOST}/login/${script}.php`,
  gameArgs: { res: './', cver: 'ZAVRELAndroid2', log: 'OFF', errorLogPath, forceKTX: 'true', astc: 1 },
});
export const PAGES: Record<string, Page> = {
  index: {
    title: 'Pellaris',
    sdk: SDK,
    gameArgs: {
      log: 'ALL',
      errorLogPath,
      showRights: 1,
      showPR: 1,
      rights: 'tx_tishi5.png',
      showAgree: true,
      cver: CHANNEL,
      ignFrozen: true,
      skipIS: 'false', // whoever has no role yet sees the story first
      用户协议: `${API_HOST}/agreement.html`,
      隐私政策: `${API_HOST}/privacy.html`,
    },
  },
  index1: { askImei: true },
  indexAsc: { gameArgs: { errorLogPath, useLow: 1, astc: 1, forceKTX: 1 } },
  index_hx: { title: 'pellaris_hx', gameArgs: { ...quiet, hx: 1 } },
  index_hxlow: { title: 'pellaris_hx', gameArgs: { ...quiet, hx: 1, useLow: 1 } },
  index_low: { title: 'pellaris_hx', gameArgs: { ...quiet, useLow: 1 } },
  noguide: { gameArgs: { errorLogPath, blockGuide: 'true' } },
  // what the app shells open; the platform host says what else they need
  zvAndroid2: app('zavrelAndroid21'),
  zvAndroid2a: app('zavrelAndroid2'),
  /** For developers only: their tools, and every command on the console. */
  dev: { gameArgs: { ...testing, cmdDebug: 'true' } },
  /** The same, and its players sign in with accounts of the game's own. */
  tester: { gameArgs: { ...testing, cver: 'BoostOption_Debug' } },
};

export const isPublic = (name: string) => PAGES[name]?.gameArgs?.debug !== 'true';

/** The template with a page's title and settings in it. */
export function write(template: string, { title = 'pellaris', sdk, gameArgs, ...more }: Page) {
  const settings = JSON.stringify({ ...more, gameArgs: { ...SHARED, ...gameArgs } }).replaceAll('<', '\\u003c');
  return template
    .replace('<!--policy-->', POLICY)
    .replace('<!--title-->', title)
    .replace('<!--sdk-->', sdk ? `<script src="${encodeURI(sdk)}"></script>` : '')
    .replace('<!--settings-->', () => settings);
}
