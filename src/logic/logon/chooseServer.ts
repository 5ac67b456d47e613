// Which server the player enters: the login picks it where it can, and else shows the login screen.
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { notify } from '../../frame/hub.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { LoginDefine } from './LoginDefine.ts';
import { type SrvList, type SrvRecord, SrvState } from './server.ts';
import { tellEnd } from './tell.ts';
import { querySrvList } from './webCalls.ts';

declare module '#refs' {
  interface Slots {
    /** The login screen. Whoever starts there enters through the login module. */
    ViewLogonToken: { open(list: SrvList): void; dispose(): void };
  }
}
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
export async function chooseServer(): Promise<SrvRecord | undefined> {
  try {
    if (LoginDefine.s_TheTestStr) {
      const tests = await querySrvList('test');
      return tests.data.length ? LoadLoginJson(tests) : tellEnd(`未找到平台标识：${GameArguments.args.cver}`);
    }
    const history = await querySrvList('his');
    if (history.data.length) return LoadLoginJson(history);
    LoginDefine.s_NewPlayer = true;
    const recommended = await querySrvList('rec'),
      [first] = recommended.data;
    if (!first) return tellEnd('暂无可进入的服务器，请稍后再试');
    return isToChoose(first) ? LoadLoginJson(recommended) : first;
  } catch {
    return tellEnd('获取服务器列表出错');
  }
}
/** A new player goes straight to the first server, unless there is something to read or to decide. */
function isToChoose({ state }: SrvRecord) {
  const { cver, showAgree } = GameArguments.args,
    mustAgree = (showAgree || cver === 'FELDSPAR') && !device.storage.get(agreeID());
  return (
    GameArguments.IsDebug ||
    refused.it ||
    (state & SrvState.OFF) !== 0 ||
    cver === 'FELDSPAR' ||
    PlatformInterface.getMe().autoNewUser ||
    mustAgree
  );
}
/** The login screen with these servers. Without one, the first of them is entered. */
function LoadLoginJson(list: SrvList): SrvRecord | undefined {
  LoginDefine.srvCfg = list.data[0];
  const screen = GlobalRef.ViewLogonToken;
  if (!screen) return list.data[0];
  notify('ChangeState', 'login');
  screen.open(list);
  return undefined;
}
