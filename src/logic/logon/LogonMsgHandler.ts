// The module of the login: from the channel's sign-in to the moment the game server lets the player in.
import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import { ESoundNames } from '../../define/ClientDefine.ts';
import { set } from '../../engine/set.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { listen, type Msgs, notify, raise } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { type CmdIn, net, send } from '../../net/net.ts';
import { LT } from '../../utils/StrUtils.ts';
import { momentText } from '../../utils/TimerOfSvr.ts';
import { NGetter } from '../loader/NGetter.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { SpiriteHttpValue } from '../startor/SpiriteHttpValue.ts';
import { AssignAvatar } from './AssignAvatar.ts';
import { chooseServer, refused } from './chooseServer.ts';
import { BAD_SIGN, CreateRoleErr2Str, GetLoginErr2Str, isHopeless } from './errors.ts';
import { LoginDefine } from './LoginDefine.ts';
import { checkText, type LoginTokenObj, makeLoginToken } from './LoginTokenObj.ts';
import type { SrvRecord } from './server.ts';
import { tell, tellEnd } from './tell.ts';
import { postLoggedSrv, postNewRole, queryVersion } from './webCalls.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player starts from the login screen, on this server. */
    login_click: SrvRecord;
  }
}
/** The guide that tells the story, and ends with making a role. */
const STORY = 1;

export class LogonMsgHandler extends CmnModuleLeader {
  static getMe = once(() => new LogonMsgHandler());
  /** Kept for the whole run: a lost link is rebuilt with it. */
  m_TokenObj: LoginTokenObj | undefined;
  readonly m_MainRole = new AssignAvatar();
  #reported = false;

  override on: Msgs = {
    GoResetLogin: (token) => (token ? this.#begin(token) : this.InternLogin()),
    login_click: (server) => this.#enter(server),
    Spe_ReConn: () => this.#return(),
    SpeSOffLine: () => this.ProcOffLine(),
    '1.2': () => this.LoginStep1Back(), // ~ "1.14" gives back neither the pass key nor the server version of "1.2"
    '1.3': (answer) => this.RecvLogin(answer),
    '1.8': (token) => this.HandleTokenMsg(token),
    '1.10': (answer) => this.NewPlayerCmdHandle(answer),
    '1.13': (list) => this.HandleRoleListUpdate(list),
    '1.7': (answer) => this.OnSelMainRole(answer),
    '1.5': (answer) => this.HandleRelogin(answer),
    '1.15': (block) => this.OnMainRoleForbid(block),
    '1.16': dismiss,
    '2.12': ({ dwLevel }) => this.postLoggerSrv(dwLevel),
    '2.47': () => {
      LoginDefine.road = 'playing';
      GlobalRef.LayCreatePlayer?.TurnOff();
      notify('ChangeState', 'normal');
    },
    // the login screen stays until there is something else to look at
    ChangeState: (state) => state === 'normal' && GlobalRef.ViewLogonToken?.dispose(),
  };
  /** Developers follow the road by names and result codes; the bodies hold secrets. */
  override InitLeader() {
    for (const name of Object.keys(this.on))
      listen(name, (body?: { nErrorCode?: number }) =>
        raise('debugInfo', body?.nErrorCode === undefined ? name : `${name} code:${body.nErrorCode}`),
      );
  }

  /** A build without a channel plays with the account in the page's address. */
  InternLogin() {
    PlatformInterface.getMe().SdkLogin('', () => this.#begin(makeLoginToken(checkText())));
  }
  async #begin(token: LoginTokenObj) {
    this.m_TokenObj = token;
    LoginDefine.road = 'outside';
    NGetter.getMe().loading.then(() => GlobalRef.s_Sound?.ChkPlayVoic(undefined, ESoundNames.ESoundNames_ZhuCheng));
    const server = await chooseServer();
    if (server) this.#enter(server);
  }
  async #enter(server: SrvRecord) {
    if (!(await NGetter.getMe().loading) || !this.m_TokenObj) return;
    LoginDefine.srvCfg = server;
    raise('debugInfo', `正式服务器登录id :${server.id}`);
    set(this.m_TokenObj, { ip: server.server, port: server.loginPort, zoneidphp: LoginDefine.sid });
    this.SendToken();
    PlatformInterface.getMe().SendSelSvr();
  }
  /** Links to the login server; the road from there to the game needs no screen. */
  SendToken() {
    if (!this.m_TokenObj?.ip) return;
    LoginDefine.road = 'choosing';
    this.#reported = false;
    net.connect(this.m_TokenObj);
  }
  /** Who is on his way already does not begin again. */
  #return() {
    if (LoginDefine.road !== 'lost' && LoginDefine.road !== 'playing') return;
    LoginDefine.s_NewPlayer = false;
    this.SendToken();
  }
  /** From the login screen the player starts again, maybe elsewhere. */
  ProcOffLine() {
    const { ViewLogonToken: screen, TipReLink } = GlobalRef;
    const { road } = LoginDefine;
    if (road === 'outside' || road === 'lost' || road === 'dismissed') return;
    const isOutside = screen?.isOpen && road !== 'playing'; // it is still open while the game comes up
    LoginDefine.road = isOutside ? 'outside' : 'lost';
    if (isOutside) screen.linkLost();
    else if (road === 'playing') TipReLink?.DoReLink();
    else TipReLink?.TurnOn();
    if (road === 'choosing') this.#checkVersion();
  }
  /** Login servers close the link to a client that is out of date: no other one helps him. */
  async #checkVersion() {
    const version = await queryVersion().catch(() => Number.NaN);
    if (!version || version === BootStartorDefine.s_CVer || LoginDefine.road === 'playing') return;
    dismiss();
    tellEnd('游戏已更新，请重新进入');
  }

  LoginStep1Back() {
    if (this.m_TokenObj) send(Cmd.signIn, this.m_TokenObj);
  }
  RecvLogin({ dwRet, dwAimSvrID, arRoles }: CmdIn['1.3']) {
    refused.it = dwRet !== 0;
    if (dwRet) {
      dismiss();
      const isStale = dwRet === BAD_SIGN && LoginDefine.s_UrlVal.sign; // loaded anew, the page would bring the same one
      return tellEnd(GetLoginErr2Str(dwRet) + (isStale ? '，请从平台重新进入游戏' : ''));
    }
    this.m_MainRole.avatarLogon.loginsvr_id_type = dwAimSvrID;
    if (arRoles.length) this.m_MainRole.roles = arRoles;
    for (const event of [SpiriteHttpValue.Parm_LoginSucc, SpiriteHttpValue.Parm_GotRoleArray]) notify('SpeAnalyze', { event });
  }
  HandleTokenMsg({ tokencheck, logintoken: token }: CmdIn['1.8']) {
    set(this.m_MainRole.avatarLogon, { tokencheck, token });
    if (LoginDefine.road !== 'choosing') return; // once a role is chosen, tokens only renew the ticket
    if (this.m_MainRole.here) return this.MainRoleDoLogin();
    GlobalRef.TipReLink?.TurnOff(); // a link that was lost on the way is back
    LoginDefine.road = 'naming';
    notify('ChangeState', 'normal');
    if (GameArguments.args.skipIS === 'true' || !GlobalRef.s_YinDao?.AddGuide(STORY)) GlobalRef.LayCreatePlayer?.TurnOn();
  }

  /** One request at a time, however often the player taps. */
  CreateMainRole({ sex, roleName }: { sex: number; roleName: string }) {
    if (LoginDefine.road !== 'naming') return;
    LoginDefine.road = 'creating';
    send(Cmd.createPlayer, { szName: roleName, sex });
  }
  NewPlayerCmdHandle({ errorcode, szPlayerName, dwOnlyId, createtime }: CmdIn['1.10']) {
    if (errorcode) {
      LoginDefine.road = 'naming';
      notify('SpeAnalyze', { event: SpiriteHttpValue.EVENT_ROLE_CREATE_FAIL, role: szPlayerName, level: errorcode });
      if (!isHopeless(errorcode)) return tell(CreateRoleErr2Str(errorcode));
      refused.it = true;
      dismiss();
      return tellEnd(CreateRoleErr2Str(errorcode));
    }
    postNewRole();
    notify('SpeAnalyze', { event: SpiriteHttpValue.Parm_CreateRoleRet, role: szPlayerName, level: 1 });
    PlatformInterface.getMe().PlatEvt_CreatePlayer(szPlayerName, dwOnlyId, createtime);
  }
  HandleRoleListUpdate({ arRoles }: CmdIn['1.13']) {
    this.m_MainRole.roles = arRoles;
    if (['choosing', 'naming', 'creating'].includes(LoginDefine.road)) this.MainRoleDoLogin();
  }

  MainRoleDoLogin() {
    const role = this.m_MainRole.here ?? this.m_MainRole.roles[0];
    if (!role) return;
    LoginDefine.road = 'entering';
    send(Cmd.choosePlayer, { szName: role.szName, onlyId: role.i64OnlyID, ignoreforzen: !!GameArguments.args.ignFrozen });
    notify('SpeAnalyze', { event: SpiriteHttpValue.Parm_ConToLogic });
  }
  OnSelMainRole(role: CmdIn['1.7']) {
    const { nErrorCode, szName: szPlayerName, gamesvr_id_type, dwUserOnlyId } = role;
    const szAccount = this.m_TokenObj?.szAccount ?? '';
    raise('debugInfo', `Spe_Send2Svr : step 5${nErrorCode}`);
    if (nErrorCode) return roleRefused();
    set(this.m_MainRole.avatarLogon, { szAccount, szPlayerName, gamesvr_id_type, dwUserOnlyId, ip_type: 255, btReloginType: 0 });
    LoginDefine.s_LoginRoleStr = szPlayerName;
    LoginDefine.s_LoginOnlyID = dwUserOnlyId;
    this.DoConn2LogicSvr(role);
  }
  DoConn2LogicSvr(role: CmdIn['1.7']) {
    net.connect({ ...CommLogicSvr(role), btNeedPreLogin: false });
    send(Cmd.enterServer, this.m_MainRole.avatarLogon);
  }
  HandleRelogin({ nErrorCode }: CmdIn['1.5']) {
    if (nErrorCode) roleRefused();
  }
  OnMainRoleForbid({ blocktype, blcokingtime }: CmdIn['1.15']) {
    const until = blocktype ? LT('永久封禁') : momentText(LT('[yy]-[momo]-[dd] [hh]:[mm]解封'), blcokingtime);
    dismiss();
    tellEnd(LT('您的账号已被封禁（') + until + LT('），如有疑问请联系客服。'));
  }
  /** Once for each way into the game. */
  postLoggerSrv(level: number) {
    if (!this.#reported) postLoggedSrv(level);
    this.#reported = true;
  }
}

/** The servers have sent the player away. They close the link next, and no offer to mend it is to cover their reason. */
function dismiss() {
  LoginDefine.road = 'dismissed';
  GlobalRef.TipReLink?.TurnOff();
}
function roleRefused() {
  dismiss();
  GlobalRef.PanelDCTip?.ChangeIsLoginErr(true);
  GlobalRef.PanelDCTip?.TurnOn();
}
/** The game server lies beside the login server, but for affairs across servers. */
function CommLogicSvr({ bCSAffair, ip, port, szCSHost, dwCSPort }: CmdIn['1.7']) {
  const { s_UseHttps, s_LoginServer, srvCfg } = LoginDefine;
  if (!bCSAffair && srvCfg) return { ip: s_LoginServer, port: srvCfg.gamePort2 };
  // ~ `ip` of "1.7" has the first part of the address in its highest byte
  return s_UseHttps ? { ip: szCSHost, port: dwCSPort } : { ip: [24, 16, 8, 0].map((bit) => (ip >>> bit) & 255).join('.'), port };
}
