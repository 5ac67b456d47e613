// The channel through which the game is published, as the rest of the game sees it.
import type { Id } from '#gen/net';
import type { TplReCharge, TplRmb } from '#gen/tables';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { once } from '../../frame/once.ts';
import { ReplaceBannedWords } from '../../utils/bannedWords.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';

/** What is sold for money. */
export type Goods = TplReCharge | TplRmb;

/** Everything that differs between channels. This one needs nothing special: its account comes from the page's address. */
export class PlatformInterface {
  static getMe = once(() => new PlatformInterface());

  /** Takes over what the page says, before anything asks for the channel. */
  static InitPlatCfg() {
    const { urlVal = '', versiontype } = GameArguments.args;
    LoginDefine.ProcessParseData(urlVal);
    if (versiontype) LoginDefine.s_VarsionType = versiontype;
  }

  /** The game runs inside a mini-game shell. */
  m_WX = false;
  /** The loading screen has a start button, and the login waits for it. */
  m_ShowLogin = false;
  /** A new account chooses its server, too. */
  autoNewUser = false;
  /** The login screen leads back to the platform, and out of the account. */
  m_PlatHome = false;
  m_Logout = false;

  /** Signs the player in. `done` takes a check text when the channel has one of its own. */
  SdkLogin(_query: string, done: (checkParam?: string) => void) {
    if (LoginDefine.s_Qid) done();
    else device.alert('没有帐号信息，请从平台重新进入游戏');
  }
  /** Whether the player may go on from the login screen; a channel may want to sign him in again first. */
  checkLogin() {
    return true;
  }
  PlatLoginOut() {}
  PlatEvt_BackHome() {}
  /** Whether a player's text may be seen by others, and how: `then` is told once. */
  CheckForbidStr(text: string, then: (banned: boolean, text: string) => void, _kind = 0) {
    then(ReplaceBannedWords(text) !== text, text);
  }
  /** Shells that have the game's letters load them in their own way. */
  loadFont?(path: string, done: () => void): void;
  /** Shells that keep parts of the program apart load and run one. A page has it whole. */
  loadSubpack(_name: string, done: () => void, _failed: (why: unknown) => void, _progress: (part: number) => void) {
    done();
  }
  /** Channels that sell take the order from here. */
  RunRecharge?(goods: Goods, ext: string): void;
  /** Whether goods are for sale here. */
  canPay() {
    return true;
  }
  ReloadGame() {
    device.reload();
  }

  // what the channel is told
  SendSelSvr() {}
  PlatEvt_CreatePlayer(_name: string, _onlyId: Id, _createTime: number) {}
  PlatEvt_PlayerInfo() {}
  PlatEvt_LevUp() {}
  PlatEvt_Error(_text: string) {}
}
