// Who is signed in, and where: read all over the game, written by the login and the channels only.
import type { Id } from '#gen/net';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { logger } from '../../utils/log/Logger.ts';
import { getSrvName, type SrvRecord } from './server.ts';

let server: SrvRecord | undefined;

/**
 * Before the login server; there, with his role yet to be chosen; making one, which takes as long as he likes, until it is sent;
 * on his way into the game with it; in the game.
 * One who has lost his link comes back by the same way, one whom the servers have sent away begins anew.
 */
export type Road = 'outside' | 'choosing' | 'naming' | 'creating' | 'entering' | 'playing' | 'lost' | 'dismissed';

export const LoginDefine = {
  // what the publishing platform hands over in the page's address
  s_AppKey: '',
  /** Account at the channel. */
  s_Qid: '',
  s_Account: '',
  s_RechargeOSType: 1,
  s_Login_Time: '',
  s_Login_Sign: 'empty',
  s_Login_FcmVerify: 1,
  s_TheExt: 'empty',
  ext: 'empty',
  s_ClientStr: 'empty',
  s_TheTestStr: false,
  s_MyClientIP: '',
  s_PlatformSign: '',
  s_TheAppID: 'empty',
  s_TheChannel: '',
  s_TheSubChannel: '',
  s_Followed: false,
  s_ShowFollow: false,
  s_ShowFenxiang: false,
  s_ShowLike: false,
  s_AddedFavor: false,
  s_VarsionType: '0',
  s_IntitorName: '',
  s_InvitorOnlyID: '',
  s_TheGameUrl: '',
  s_qdID: '0',
  s_GiftID: 0,
  /** All of them, as they came. */
  s_UrlVal: {} as Record<string, string>,

  /** Device family: 1 Android, 2 iOS, 0 any other. */
  s_TheMPF: 1,
  s_Imei: 'unknown',
  /** Package of the app shell, where there is one. */
  s_ApkName: '',
  /** Values that the channel's sign-in brings. */
  s_Nonce: '',
  s_Group: '',
  s_LoginUserData: undefined as { ver?: string } | undefined,

  /** Links to servers go over TLS. */
  s_UseHttps: false,

  // the chosen server
  s_Sid: 0,
  /** Takes the place of the chosen server's id, when a developer typed one. */
  s_DebugSvrID: 0,
  s_TheSvrName: '',
  s_LoginServer: '',
  s_subSrvID: 1,

  /** The account has not played yet. */
  s_NewPlayer: false,
  s_LoginRoleStr: '未起名',
  s_LoginOnlyID: 0 as Id,
  /** When the role was made, in seconds. */
  s_LoginRoleCT: 0,
  s_DQID: 0,
  /** Where the player stands. Only the login changes it. */
  road: 'outside' as Road,

  get sid() {
    return LoginDefine.s_DebugSvrID || LoginDefine.s_Sid;
  },
  get srvCfg(): SrvRecord | undefined {
    return server;
  },
  set srvCfg(chosen) {
    server = chosen;
    if (!chosen) return;
    LoginDefine.s_Sid = chosen.id;
    LoginDefine.s_TheSvrName = getSrvName(chosen);
    LoginDefine.s_LoginServer = chosen.server;
    LoginDefine.s_subSrvID = chosen.subID;
  },
  get SrvName() {
    return server ? `${server.pf}${server.id} ${server.name}` : '';
  },
  get getPfApiHost() {
    return GameArguments.args.cp_pfAPIHost ?? '';
  },
  /** The account's name for servers and web calls. */
  get uidOfOs() {
    const { s_TheMPF, s_Qid } = LoginDefine;
    return GameArguments.args.uidWithOS === 'true' ? `${s_TheMPF}_${s_Qid}` : s_Qid;
  },
  get commentURL() {
    return GameArguments.args.commentURL ?? '';
  },

  /** Takes the parameters out of the page's address. */
  ProcessParseData(address: string) {
    const { system, native, secure } = device.facts;
    LoginDefine.s_TheMPF = { android: 1, ios: 2 }[system as string] ?? 0;
    LoginDefine.s_UseHttps = native || secure;
    const query = address.split('?')[1];
    if (!query) return logger.fatal('LoginDefine::ProcessParseData() url 参数不足或错误');
    const its: Partial<Record<string, string>> = (LoginDefine.s_UrlVal = Object.fromEntries(new URLSearchParams(query)));
    Object.assign(LoginDefine, {
      // what is missing becomes the text "undefined", which stands in the names of some files
      s_AppKey: String(its.appKey),
      s_Qid: its.username ?? '',
      s_Account: String(its.account),
      s_RechargeOSType: Number.parseInt(its.rechargeOSType ?? '', 10),
      s_Login_Time: String(its.time),
      s_Login_Sign: String(its.sign),
      s_Login_FcmVerify: Number.parseInt(its.cm ?? '', 10),
      s_TheExt: String(its.agent),
      ext: String(its.ext),
      s_ClientStr: String(its.clienttype),
      s_TheTestStr: its.test === '1',
      s_MyClientIP: its.clientIP ?? '',
      s_PlatformSign: String(its.pfSign),
      s_TheAppID: its.gameid || '0',
      s_TheChannel: String(its.channel),
      s_TheSubChannel: its.subchannel || '0',
      s_Followed: its.focus === '1',
      s_ShowFollow: its.showFocus === '1',
      s_ShowFenxiang: its.showShare === '1',
      s_ShowLike: its.showFavor === '1',
      s_AddedFavor: its.favorAdded === '1',
      s_VarsionType: String(its.versiontype),
      s_IntitorName: its.inviter ?? '',
      s_InvitorOnlyID: its.inviterSid ?? '',
      s_TheGameUrl: its.gameURL ?? '',
      s_qdID: its.qudaoID ?? '0',
      s_GiftID: Number.parseInt(its.giftID || '0', 10),
    } satisfies Partial<typeof LoginDefine>);
  },
};
