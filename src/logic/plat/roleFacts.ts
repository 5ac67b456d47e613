// What channels want to know of the player's role.
import { GlobalRef } from '#refs';
import { GlobalData } from '../GlobalData.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';

export const roleFacts = () => ({
  id: String(LoginDefine.s_LoginOnlyID),
  name: LoginDefine.s_LoginRoleStr,
  /** When it was made, in seconds. */
  born: LoginDefine.s_LoginRoleCT,
  level: GlobalData.MyLev(),
  vip: GlobalData.VipLev,
  power: GlobalData.GetFScore(),
  guild: GlobalRef.ClanDataMgr?.ClanName ?? '',
  sid: LoginDefine.sid,
  server: LoginDefine.s_TheSvrName,
});
export type RoleFacts = ReturnType<typeof roleFacts>;
