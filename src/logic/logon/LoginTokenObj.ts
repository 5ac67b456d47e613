// What the client says of its player when it asks the login server in.
import type { CmdOut } from '#gen/net';
import { LoginDefine } from './LoginDefine.ts';

/** Also tells the net where to: `ip`, `port`, `btNeedPreLogin`. */
export type LoginTokenObj = CmdOut['1.14'];

/** Made once a page, before the channel's sign-in changes any of it; the login server compares it. */
export function checkText() {
  const { s_TheAppID, s_ClientStr, s_Login_FcmVerify, s_Login_Time, s_Qid, ext } = LoginDefine;
  return [s_TheAppID, s_ClientStr, s_Login_FcmVerify, s_Login_Time, s_Qid, ext].join('');
}
/** As the page and the channel's sign-in left it; the login adds the server. */
export const makeLoginToken = (checkParam: string): LoginTokenObj => ({
  szAccount: LoginDefine.uidOfOs,
  checkParam,
  szPassMd5Str: LoginDefine.s_Login_Sign,
  szChannelid: LoginDefine.s_TheAppID,
  username: LoginDefine.uidOfOs,
  zoneidphp: LoginDefine.sid,
  szSubChannelid: LoginDefine.s_TheSubChannel,
  szidfa: 'null',
  szTimeStamp: LoginDefine.s_Login_Time,
  pf: LoginDefine.s_TheExt,
  client: LoginDefine.s_ClientStr,
  clientip: LoginDefine.s_MyClientIP,
  imei: LoginDefine.s_Imei,
  tokenLogin: 1,
  btNeedPreLogin: true,
  ip: '',
  port: 0,
});
