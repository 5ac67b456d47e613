// From the host page to the modules: settings, reports of errors, and whether this client may play.
import { device } from '../../engine/device.ts';
import { type GameArgs, GameArguments } from '../../frame/GameArguments.ts';
import { logger } from '../../utils/log/Logger.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartor } from './BootStartor.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';

/** What a host page says; an app shell says where its settings are to be fetched. */
export interface HostPage {
  gameArgs: GameArgs;
  gameArgsUrl?: string;
  /** Package name of the app shell. */
  apkName?: string;
  /** Pictures to look at until the loading screen is there. */
  bsBg?: string;
  bsRights?: string;
  /** The tester types the id of the device. */
  askImei?: boolean;
}
const { s_CVer } = BootStartorDefine;

/** Prepares the client, then has it started. What fails on the way is told to the player, with a way to begin anew. */
export async function launch({ gameArgs, gameArgsUrl, apkName }: HostPage, start: () => Promise<void>) {
  GameArguments.args = gameArgs;
  LoginDefine.s_ApkName = apkName ?? '';
  device.sounds.music.volume = 0.28;
  try {
    if (gameArgsUrl) GameArguments.args = await fetchArgs(gameArgsUrl, apkName);
    logger.level = GameArguments.args.log || 'ALL';
    PlatformInterface.InitPlatCfg();
    device.loader.failed = resourceFailed;
    if (await isCurrent()) await start();
    else BootStartor.getMe().fail('游戏已更新，请刷新后进入');
  } catch (e) {
    logger.error(e instanceof Error ? e.stack : e);
    BootStartor.getMe().fail('无法连接服务器，请检查网络');
  }
}
/** Settings decide whom the client trusts: they come from the page's own host or over TLS. */
async function fetchArgs(address: string, apk: string | undefined): Promise<GameArgs> {
  if (/^(?!https:)[\w+.-]*:|^\/\//i.test(address)) throw new Error(`settings from ${address} are not safe`);
  const args: unknown = JSON.parse(await device.request(address, { data: { ver: s_CVer, apk } }));
  if (typeof args !== 'object' || args === null || Object.values(args).some((value) => typeof value === 'object'))
    throw new Error(`${address} gives no settings`);
  return args;
}
async function isCurrent() {
  const { cp_pfAPIHost = '' } = GameArguments.args,
    answer = await device.request(`${cp_pfAPIHost}/getVer.php`, { data: { cver: BootStartorDefine.s_ClientVerStr } });
  return Number.parseInt(answer, 10) === s_CVer;
}

const told = new Set<string>();
/** An error that nobody caught, reported once. */
export function ErrHandler(message: string, error: unknown) {
  if (!error) return;
  const { s_Qid, s_MyClientIP, s_LoginRoleStr } = LoginDefine,
    what = error instanceof Error ? (error.stack ?? error) : error,
    text = [BootStartorDefine.s_ClientVerStr, s_Qid + s_MyClientIP, s_LoginRoleStr, `${message}\n${what}`].join('==>');
  if (told.has(text)) return;
  told.add(text);
  PlatformInterface.getMe().PlatEvt_Error(text);
  if (GameArguments.errorLogURL && device.facts.system !== 'ios') report(text);
  else device.alert(String(what));
}
function resourceFailed(address: string, why: string) {
  logger.error(`${address} did not load: ${why}`);
  if (!GameArguments.IsDebug) return;
  report(`资源加载失败==>${address}`);
  device.alert(`资源加载失败==>${address}`);
}
/** Nobody waits for the answer, and a report that gets lost is lost. */
function report(errorInfo: string) {
  const { errorLogURL } = GameArguments;
  if (errorLogURL) device.request(errorLogURL, { data: { errorInfo } }).catch(() => {});
}
