// What the login asks of the platform host, and tells it.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { LoginDefine } from './LoginDefine.ts';
import type { SrvList } from './server.ts';

const address = (script: string) => `${LoginDefine.getPfApiHost}/${script}`;

/** Servers: "his" where the account has played, "rec" those that are recommended, "test", or a page by its number. */
export async function querySrvList(type: string): Promise<SrvList> {
  const { cver, srvGroup } = GameArguments.args,
    data = { account: LoginDefine.uidOfOs, mpf: LoginDefine.s_TheMPF, type, cver, srvGroup };
  return JSON.parse(await device.request(address('serverlist.php'), { data }));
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
