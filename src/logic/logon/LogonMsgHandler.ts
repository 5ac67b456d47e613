// The module of the login: from the channel's sign-in to the moment the game server lets the player in.
import type { stSelectPlayerInfo } from '#gen/net';
import { GlobalRef } from '#refs';
import { GameArguments } from '../../frame/GameArguments.ts';
import { type Msgs, notify, raise } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { type CmdIn, type CmdOut, type Draft, send } from '../../net/net.ts';
import { GetRandRoleName2 } from '../../tables/roleName.ts';
import { LT } from '../../utils/StrUtils.ts';
import { FmtDateMs } from '../../utils/TimerOfSvr.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { chooseServer, refused } from './chooseServer.ts';
import { CreateRoleErr2Str, GetLoginErr2Str } from './errors.ts';
import { LoginDefine } from './LoginDefine.ts';
import { checkText, type LoginTokenObj, makeLoginToken } from './LoginTokenObj.ts';
import type { SrvRecord } from './server.ts';
import { tell, tellEnd } from './tell.ts';
import { postLoggedSrv, postNewRole } from './webCalls.ts';

declare module '#refs' {
  interface Slots {
    /** The box after a refused role. */
    PanelDCTip: { TurnOn(): boolean };
    /** Where a player without a role makes one. */
    LayCreatePlayer: { TurnOn(): boolean; TurnOff(): void };
    s_YinDao: s_YinDao;
  }
  interface s_YinDao {
    AddGuide(guide: number): boolean;
  }
  interface s_Sound {
    ChkPlayVoic(row: undefined, name: string): void;
  }
}
const MUSIC = 'vqbg_zhucheng.mp3',
  STORY = 1;

export class LogonMsgHandler extends CmnModuleLeader {
  static getMe = once(() => new LogonMsgHandler());
  /** Kept for the whole run: a lost link is rebuilt with it. */
  m_TokenObj: LoginTokenObj | undefined;
  /** All roles of the account; some may be from other servers. */
  m_Roles: readonly stSelectPlayerInfo[] = [];
  /** What the game server is told of the player. */
  readonly avatarLogon: Draft<CmdOut['1.4']> = {};
  /** From a new link to the login server until a role is chosen: what comes later only renews the ticket. */
  #choosing = false;
  #inGame = false;
  #reported = false;

  override on: Msgs = {
    GoResetLogin: (token) => this.#begin(token ?? makeLoginToken(checkText())),
    Spe_ReConn: () => this.SendToken(),
    SpeSOffLine: () => this.#inGame || GlobalRef.TipReLink?.TurnOn(),
    '1.2': () => this.m_TokenObj && send('1.14', this.m_TokenObj),
    '1.3': (answer) => this.RecvLogin(answer),
    '1.8': (token) => this.HandleTokenMsg(token),
    '1.10': (answer) => this.NewPlayerCmdHandle(answer),
    '1.13': (list) => this.HandleRoleListUpdate(list),
    '1.7': (answer) => this.OnSelMainRole(answer),
    '1.5': ({ nErrorCode }) => nErrorCode && this.#refused(),
    '1.15': (block) => this.OnMainRoleForbid(block),
    '2.12': ({ dwLevel }) => this.postLoggerSrv(dwLevel),
    '2.47': () => {
      this.#inGame = true;
      notify('ChangeState', 'normal');
    },
    ChangeState: (state) => state === 'normal' && GlobalRef.ViewLogonToken?.dispose(),
  };

  async #begin(token: LoginTokenObj) {
    this.m_TokenObj = token;
    GlobalRef.s_Sound?.ChkPlayVoic(undefined, MUSIC);
    const server = await chooseServer();
    if (server) this.enter(server);
  }
  /** Signs in on a server that the login or the player has chosen. */
  enter(server: SrvRecord) {
    if (!this.m_TokenObj) return;
    LoginDefine.srvCfg = server;
    raise('debugInfo', `正式服务器登录id :${server.id}`);
    Object.assign(this.m_TokenObj, { ip: server.server, port: server.loginPort, zoneidphp: LoginDefine.sid });
    this.SendToken();
    PlatformInterface.getMe().SendSelSvr();
  }
  /** Links to the login server; the road from there to the game needs no screen. */
  SendToken() {
    if (!this.m_TokenObj?.ip) return;
    this.#choosing = true;
    this.#inGame = this.#reported = false;
    notify('Spe_TryToGetCon', this.m_TokenObj);
  }

  RecvLogin({ dwRet, dwAimSvrID, arRoles }: CmdIn['1.3']) {
    refused.it = dwRet !== 0;
    if (dwRet) return tellEnd(GetLoginErr2Str(dwRet));
    this.avatarLogon.loginsvr_id_type = dwAimSvrID;
    if (arRoles.length) this.m_Roles = arRoles;
    for (const event of [6, 7]) notify('SpeAnalyze', { event });
  }
  HandleTokenMsg({ tokencheck, logintoken: token }: CmdIn['1.8']) {
    Object.assign(this.avatarLogon, { tokencheck, token });
    if (!this.#choosing) return;
    if (this.m_Roles.some(isHere)) this.MainRoleDoLogin();
    else this.#firstRole();
  }
  #firstRole() {
    GlobalRef.TipReLink?.TurnOff(); // a link that was lost on the way is back
    notify('ChangeState', 'normal');
    const { s_YinDao, LayCreatePlayer } = GlobalRef;
    if (GameArguments.args.skipIS !== 'true' && s_YinDao?.AddGuide(STORY)) return; // the story ends with making a role
    if (LayCreatePlayer) LayCreatePlayer.TurnOn();
    else {
      const request = { sex: 1, szName: '' };
      GetRandRoleName2(request);
      this.CreateMainRole({ sex: request.sex, roleName: request.szName });
    }
  }
  CreateMainRole({ sex, roleName }: { sex: number; roleName: string }) {
    send('1.9', { szName: roleName, sex });
  }
  NewPlayerCmdHandle({ errorcode, szPlayerName, dwOnlyId, createtime }: CmdIn['1.10']) {
    if (errorcode) {
      notify('SpeAnalyze', { event: 20, role: szPlayerName, level: errorcode });
      return tell(CreateRoleErr2Str(errorcode), () => GlobalRef.LayCreatePlayer ?? this.#firstRole());
    }
    postNewRole();
    notify('SpeAnalyze', { event: 11, role: szPlayerName, level: 1 });
    PlatformInterface.getMe().PlatEvt_CreatePlayer(szPlayerName, dwOnlyId, createtime);
    GlobalRef.LayCreatePlayer?.TurnOff();
  }

  HandleRoleListUpdate({ arRoles }: CmdIn['1.13']) {
    this.m_Roles = arRoles;
    if (this.#choosing) this.MainRoleDoLogin();
  }
  /** Plays the newest role that was made on this server. */
  MainRoleDoLogin() {
    const role = this.m_Roles.findLast(isHere) ?? this.m_Roles[0];
    if (!role) return;
    this.#choosing = false;
    send('1.6', { szName: role.szName, onlyId: role.i64OnlyID, ignoreforzen: !!GameArguments.args.ignFrozen });
    notify('SpeAnalyze', { event: 12 });
  }
  OnSelMainRole(role: CmdIn['1.7']) {
    if (role.nErrorCode) return this.#refused();
    const { szName: szPlayerName, gamesvr_id_type, dwUserOnlyId } = role,
      szAccount = this.m_TokenObj?.szAccount ?? '';
    Object.assign(this.avatarLogon, { szAccount, szPlayerName, gamesvr_id_type, dwUserOnlyId, ip_type: 255, btReloginType: 0 });
    LoginDefine.s_LoginRoleStr = szPlayerName;
    LoginDefine.s_LoginOnlyID = dwUserOnlyId;
    notify('Spe_TryToGetCon', { ...gameServer(role), btNeedPreLogin: false });
    send('1.4', this.avatarLogon);
  }
  #refused() {
    GlobalRef.PanelDCTip?.TurnOn();
  }
  OnMainRoleForbid({ blocktype, blcokingtime }: CmdIn['1.15']) {
    const until = blocktype ? LT(101864) : FmtDateMs(LT(101865), blcokingtime * 1000, false);
    tellEnd(LT(101863) + until + LT(101866));
  }
  /** Once for each way into the game. */
  postLoggerSrv(level: number) {
    if (!this.#reported) postLoggedSrv(level);
    this.#reported = true;
  }
}
const isHere = (role: stSelectPlayerInfo) => role.nOrigSvrID === LoginDefine.sid;

/** The game server lies beside the login server, but for affairs across servers. */
function gameServer({ bCSAffair, ip, port, szCSHost, dwCSPort }: CmdIn['1.7']) {
  const { s_UseHttps, s_LoginServer, srvCfg } = LoginDefine;
  if (!bCSAffair && srvCfg) return { ip: s_LoginServer, port: srvCfg.gamePort2 };
  return s_UseHttps ? { ip: szCSHost, port: dwCSPort } : { ip: [24, 16, 8, 0].map((bit) => (ip >>> bit) & 255).join('.'), port };
}
