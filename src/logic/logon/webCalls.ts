// What the login asks of the platform host, and tells it.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { at } from '../../utils/address.ts';
import { answerOf, askService, asNumber, asText, listOf } from '../../utils/answer.ts';
import { logger } from '../../utils/log/Logger.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { LoginDefine } from './LoginDefine.ts';
import type { SrvList } from './server.ts';

const address = (script: string) => `${LoginDefine.getPfApiHost}/${script}`;

const server = answerOf(
  {
    id: asNumber,
    name: asText,
    mpf: asText,
    state: asNumber,
    server: asText,
    loginPort: asNumber,
    gamePort2: asNumber,
    pf: asText,
    subID: asNumber,
    rolename: asText,
    lv: asNumber,
  },
  'id',
  'server',
  'loginPort',
);
/** One that lacks what it needs is left out, and the log says so. */
const servers = (all: unknown) =>
  listOf((one) => {
    try {
      return [server(one)];
    } catch (e) {
      logger.error(`serverlist.php has ${e}`);
      return [];
    }
  })(all).flat();
const list = answerOf({ data: servers, pagenum: asNumber, total: asNumber, tabName: listOf(asText) }, 'data');
const notice = answerOf({ type: asText, content: asText }, 'content');

/** Servers: "his" where the account has played, "rec" those that are recommended, "test", or a page by its number. */
// ~ `type` of `serverlist.php`: `his` for the servers where the account has played, `test` for those of testers
export async function querySrvList(type: string): Promise<SrvList> {
  const { srvGroup } = GameArguments.args;
  const data = { account: LoginDefine.uidOfOs, mpf: LoginDefine.s_TheMPF, type, cver: BootStartorDefine.s_ClientVerStr, srvGroup };
  return askService(address('serverlist.php'), { data }, list);
}
/** The version of the client that may play; `NaN` when the host tells none. */
export async function queryVersion() {
  return Number.parseInt(await device.request(address('getVer.php'), { data: { cver: BootStartorDefine.s_ClientVerStr } }), 10);
}
export interface Notice {
  /** Caption of its tab. */
  type: string;
  /** Marked text. */
  content: string;
}
/** What is new, as the channel's notice file tells it; nothing when there is no such file. */
export async function queryNotices(): Promise<readonly Notice[]> {
  const { res = '', noticeHost, noticeName, cver } = GameArguments.args;
  const { s_TheAppID, s_TheChannel, s_LoginUserData } = LoginDefine;
  const own = cver === BootStartorDefine.BoostOption_Qudao8 ? [s_TheAppID] : [s_TheAppID, s_TheChannel, s_LoginUserData?.ver];
  const file = noticeName || [...own.filter((part) => part !== undefined), 'notice.txt'].join('_');
  try {
    return await askService(at`${noticeHost || res}notice/${file}`, { data: { v: device.now() } }, listOf(notice));
  } catch {
    return [];
  }
}
/** The words of an agreement. An app shell has its own ones, by its package; a page has their addresses in its settings. */
export function queryAgreement(type: '用户协议' | '隐私政策') {
  const data = LoginDefine.s_ApkName ? { apk: LoginDefine.s_ApkName, type } : { url: GameArguments.args[type] };
  return device.request(address('getInfo/Agreement.php'), { data, post: true });
}

/** Reports that get lost are lost. */
const report = (...request: Parameters<typeof device.request>) => void device.request(...request).catch(() => {});

export function postLoggedSrv(level: number) {
  const { uidOfOs: account, s_TheMPF: mpf, srvCfg, s_TheAppID: appid, s_LoginRoleStr: name } = LoginDefine;
  report(address('SendAccountLogin.php'), { data: { account, mpf, serverid: srvCfg?.id, appid, name, lev: level } });
}
export function postNewRole() {
  const { s_Imei: imei, s_MyClientIP: ip, sid: serverid, s_TheAppID: appid } = LoginDefine;
  report(address('SendRoleInfo.php'), { data: JSON.stringify({ imei, ip, serverid, appid }), post: true });
}
