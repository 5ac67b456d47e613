// From the host page to the modules: settings, reports of errors, and whether this client may play.
import { device } from '../../engine/device.ts';
import { set } from '../../engine/set.ts';
import { type GameArgs, GameArguments } from '../../frame/GameArguments.ts';
import { raise } from '../../frame/hub.ts';
import { type Modules, SysBoost } from '../../frame/modules.ts';
import { logger } from '../../utils/log/Logger.ts';
import { program } from '../loader/steps.ts';
import { LoaderTaskFactory } from '../loader/TaskLoader.ts';
import { addressOf } from '../loader/versions.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { queryVersion } from '../logon/webCalls.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';
import { StartorProxy } from './StartorProxy.ts';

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
const NO_HOST = '无法连接服务器，请检查网络';
const NO_PROGRAM = '程序加载错误';

/**
 * Prepares the client and starts its modules; `more` comes later, when the loading gets to it.
 * What fails on the way is told to the player, with a way to begin anew.
 */
export async function launch({ gameArgs, gameArgsUrl, apkName, bsBg }: HostPage, modules: Modules, more: Partial<typeof program> = {}) {
  Object.assign(program, more);
  GameArguments.args = gameArgs;
  LoginDefine.s_ApkName = apkName ?? '';
  device.sounds.music.volume = 0.28;
  const screen = StartorProxy.getMe();
  if (!bsBg) screen.createLoadingView(); // there is something to look at while the platform is asked
  let fault = `${NO_HOST}\n${gameArgsUrl ?? ''}`;
  try {
    if (gameArgsUrl) GameArguments.replace(await Cfg(gameArgsUrl, apkName));
    fault = NO_PROGRAM;
    const channel = StartGame();
    LoaderTaskFactory.GetLoader('resCfg').run('resCfg', () => {}); // the loading begins with it: it comes while the platform answers
    fault = `${NO_HOST}\n${LoginDefine.getPfApiHost}`; // the address may be wrong, and only the publisher can see that
    if (!(await isCurrent())) return channel.ForceUpdate();
    fault = NO_PROGRAM;
    SysBoost(modules);
  } catch (e) {
    logger.error(e instanceof Error ? e.stack : e);
    raise('LoadingFailed', fault);
  }
}
/** Settings decide whom the client trusts: they come from the page's own host or over TLS. */
async function Cfg(address: string, apk: string | undefined): Promise<GameArgs> {
  if (/^(?!https:)[\w+.-]*:|^\/\//i.test(address)) throw new Error(`settings from ${address} are not safe`);
  const args: unknown = JSON.parse(await device.request(address, { data: { ver: s_CVer, apk } }));
  const set = Object.entries(Object(args)).filter(([, value]) => value !== null); // null is how a database says nothing
  if (typeof args !== 'object' || !set.length || set.some(([, value]) => typeof value === 'object'))
    throw new Error(`${address} gives no settings`);
  return Object.fromEntries(set);
}
/** Joins the channel; throws when the page lacks what that needs. */
function StartGame() {
  logger.level = GameArguments.args.log || 'ALL';
  PlatformInterface.InitPlatCfg();
  set(device.loader, { root: GameArguments.args.res ?? '', address: addressOf, failed: resourceFailed });
  return PlatformInterface.getMe();
}
/** Whether the platform lets this version play. */
async function isCurrent() {
  const version = await queryVersion();
  if (version !== s_CVer)
    logger.error(`${LoginDefine.getPfApiHost} lets version ${version || 'none'} play, this is ${s_CVer}: is it the right platform host?`);
  return version === s_CVer;
}

const told = new Set<string>();
/** An error, reported once. One that nobody caught is shown where no host hears of it. */
export function ErrHandler(message: string, error: unknown, caught = false) {
  if (!error) return;
  const { s_Qid, s_MyClientIP, s_LoginRoleStr } = LoginDefine;
  const what = error instanceof Error ? (error.stack ?? error) : error;
  const text = [BootStartorDefine.s_ClientVerStr, s_Qid + s_MyClientIP, s_LoginRoleStr, `${message}\n${what}`].join('==>');
  if (told.has(text)) return;
  told.add(text);
  PlatformInterface.getMe().PlatEvt_Error(text);
  if (caught || (GameArguments.errorLogURL && device.facts.system !== 'ios')) report(text);
  else device.alert(String(what));
}
function resourceFailed(address: string, why: string) {
  logger.error(`${address} did not load: ${why}`);
  if (!GameArguments.IsDebug) return;
  report(`资源加载失败==>${address}`);
  device.alert(`资源加载失败==>${address}`);
}
/** It names the player, so it is no part of an address, which others note down. A report that gets lost is lost. */
function report(errorInfo: string) {
  const { errorLogURL } = GameArguments;
  if (errorLogURL) device.request(errorLogURL, { data: { errorInfo }, post: true }).catch(() => {});
}
