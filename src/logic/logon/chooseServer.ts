// Which server the player enters: the login picks it where it can, and else shows the login screen.
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { notify } from '../../frame/hub.ts';
import { logger } from '../../utils/log/Logger.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { LoginDefine } from './LoginDefine.ts';
import { type SrvList, type SrvRecord, SrvState } from './server.ts';
import { tellEnd } from './tell.ts';
import { querySrvList } from './webCalls.ts';

/** This build asks for consent to the agreements. */
export const mustAgree = () =>
  BootStartorDefine.s_ClientVerStr === BootStartorDefine.BoostOption_Qudao8 || Boolean(GameArguments.args.showAgree);
/** Where the account's consent to the agreements is kept. */
export const agreeID = () => `login.checkAgree.${LoginDefine.s_Qid}`;

/** The account that was not let in last: it chooses its server itself, or it would be sent to the same one for ever. */
export const refused = {
  get it() {
    return device.storage.get('login.refused') === LoginDefine.s_Qid;
  },
  set it(yes) {
    if (yes) device.storage.set('login.refused', LoginDefine.s_Qid);
    else device.storage.remove('login.refused');
  },
};

/** The server to enter at once; none when the player chooses, or cannot go on. */
export function chooseServer(): Promise<SrvRecord | void> {
  return (LoginDefine.s_TheTestStr ? GetTestSvrList() : GetLoginHistory()).catch(RecvSvrListErr);
}
const GetTestSvrList = () => querySrvList('test').then(TestSvrListHandle);
const GetLoginHistory = () => querySrvList('his').then(LoginHistoryHandler);

function TestSvrListHandle(list: SrvList) {
  if (list.data.length) LoadLoginJson(list);
  else tellEnd(`未找到平台标识：${BootStartorDefine.s_ClientVerStr}`);
}
function LoginHistoryHandler(list: SrvList) {
  if (list.data.length) return LoadLoginJson(list);
  LoginDefine.s_NewPlayer = true;
  return querySrvList('rec').then(HandleSvrListBack);
}
/** A new player goes straight to the first recommended server, unless there is something to read or to decide. */
function HandleSvrListBack(list: SrvList) {
  const [first] = list.data;
  if (!first) return tellEnd('暂无可进入的服务器，请稍后再试');
  const isToChoose =
    GameArguments.IsDebug ||
    refused.it ||
    first.state & SrvState.OFF ||
    PlatformInterface.getMe().autoNewUser ||
    BootStartorDefine.s_ClientVerStr === BootStartorDefine.BoostOption_Qudao8 ||
    (mustAgree() && !device.storage.get(agreeID()));
  return isToChoose ? LoadLoginJson(list) : first;
}
/** Some channels let him choose before his own servers are known: who is on his way needs no list any more. */
const isChoosing = () => LoginDefine.road === 'outside';
function RecvSvrListErr(why: unknown) {
  logger.error(why);
  if (isChoosing()) tellEnd('获取服务器列表出错');
}
/** Shows the login screen with these servers, or before any are known. */
export function LoadLoginJson(list: SrvList = { data: [], pagenum: 1, total: 0 }) {
  if (!isChoosing()) return;
  LoginDefine.srvCfg = list.data[0];
  notify('ChangeState', 'login');
  GlobalRef.ViewLogonToken?.open(list);
}
