// The channel through which the game is published, as the rest of the game sees it.
import type { CmdOut, Id } from '#gen/net';
import type { TplReCharge, TplRmb } from '#gen/tables';
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { net } from '../../net/net.ts';
import { ReplaceBannedWords, StrBanned } from '../../utils/bannedWords.ts';
import { ClipBoard } from '../../utils/ClipBoard.ts';
import { unSrvName } from '../../utils/StrUtils.ts';
import { FlowTextUtils } from '../FlowText.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { invitation } from './invitation.ts';
import { hasReserve, type Order, orderBody, orderExtension, parametersOf, TryProcJson } from './orders.ts';
import { type RoleFacts, roleFacts } from './roleFacts.ts';
import { WebUrl } from './WebUrl.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player is about to pay money for goods. */
    ordered: undefined;
  }
}
/** What is sold for money. */
export type Goods = TplReCharge | TplRmb;
export type ChatLine = Pick<CmdOut['2.9'], 'btChatType' | 'szChatMsg'> & Partial<CmdOut['2.9']>;
type Download = Record<'totalBytesWritten' | 'totalBytesExpectedToWrite', number>;
/** What a channel is told of a role. */
export type RoleEvent = 'create' | 'enter' | 'level';

/** Builds that sell through the test purchase alone. */
const TEST_SALES = [BootStartorDefine.BoostOption_Google, BootStartorDefine.BoostOption_Voltern];
/** Milliseconds after which an unanswered order no longer bars the next one: by then no machine waits for its answer any more. */
const PATIENCE = 25_000;

/** What a text is that a channel judges. */
export const TextKind = { other: 0, chat: 1, roleName: 2, guildName: 3, guildNotice: 4 } as const;
const NAMES: readonly number[] = [TextKind.roleName, TextKind.guildName];
interface TextAbout {
  msgtype?: number;
  popenid?: string;
  prolename?: string;
  guildname?: string;
  guildid?: number | bigint;
}
/** The text comes back as it may be sent; with `forceself`, its author alone is to see it. */
export type Verdict = (banned: boolean, text: string, forceself?: boolean) => void;

const notForSale = () => FlowTextUtils.message('此渠道尚未开通充值');
const noOrder = () => device.alert('非常抱歉 充值请求失败');

/** Everything that differs between channels. This one needs nothing special: its account comes from the page's address. */
export class PlatformInterface {
  /** Adapters by the code of the build; all other builds take this class. */
  static channels: Readonly<Record<string, () => PlatformInterface>> = {};
  static getMe = once(() => {
    const { channels } = PlatformInterface;
    const code = BootStartorDefine.s_ClientVerStr;
    return (Object.hasOwn(channels, code) && channels[code]?.()) || new PlatformInterface();
  });
  /** Role that invited the player. */
  static m_MasterID: Id | undefined;

  /** Takes over what the page says, before anything asks for the channel. */
  static InitPlatCfg() {
    const { urlVal = '', versiontype } = GameArguments.args;
    BootStartorDefine.s_UrlStr = urlVal;
    LoginDefine.ProcessParseData(urlVal);
    PlatformInterface.DoParse(urlVal);
    if (versiontype) LoginDefine.s_VarsionType = versiontype;
  }
  static DoParse(address: string) {
    const { master, isNew } = invitation(new URLSearchParams(address.split('?')[1]).get('query') ?? '');
    PlatformInterface.m_MasterID = master ?? PlatformInterface.m_MasterID;
    LoginDefine.s_NewPlayer = isNew;
  }

  /** The game runs inside a mini-game shell. */
  m_WX = false;
  /** The message files come in a package of the shell, and the channel sees to the game's letters. */
  m_loadProto = false;
  m_loadFont = false;
  /** The loading screen has a start button, and the login waits for it. */
  m_ShowLogin = false;
  /** A new account chooses its server, too. */
  autoNewUser = false;
  /** The login screen leads back to the platform, and out of the account. */
  m_PlatHome = false;
  m_Logout = false;
  // what other screens offer
  m_CanFenXiang = false;
  m_Kefu = false;
  m_SwitchAccount = true;
  m_ShowLive = false;
  m_Favor = false;
  m_Desk = false;
  m_Guanzhu = false;
  m_SupportRecharge = true;
  /** The invitation was reported. */
  checkMsgFlag = false;
  /** What the shell was started with. */
  query: Readonly<Record<string, string>> = {};
  scene = 0;
  Added2Desk = false;
  /** The player streams his game now. */
  isLive = false;
  /** Summons show how far the sure prize is. */
  showPR = Boolean(GameArguments.args.showPR);

  /** Takes over what a shell was started with: an invitation may be part of it. */
  QueryParse(query: Readonly<Record<string, string>>) {
    this.query = query;
    if (query.query) PlatformInterface.DoParse(`?${new URLSearchParams(query)}`);
  }
  /** Signs the player in. `done` takes a check text when the channel has one of its own. */
  SdkLogin(_query: string, done: (checkParam?: string) => void) {
    if (LoginDefine.s_Qid) done();
    else raise('LoadingFailed', '没有帐号信息，请从平台重新进入游戏');
  }
  /** Whether the player may go on from the login screen; a channel may want to sign him in again first. */
  checkLogin() {
    return true;
  }
  PlatLoginOut() {}
  PlatSwitchAccount() {
    this.ReloadGame();
  }
  PlatEvt_BackHome() {}

  /** Whether goods are for sale here. */
  canPay(_tip = false) {
    return this.m_SupportRecharge;
  }
  RmbDesc(money: number) {
    return `￥${money}`;
  }
  RunRecharge(goods: Goods, ext = '') {
    if (!TEST_SALES.includes(BootStartorDefine.s_ClientVerStr)) this.QueryDoRecharge(goods, orderExtension(ext));
    else if (!GlobalRef.TestRechargeManager?.recharge(goods, ext)) notForSale();
  }
  /** Has the platform host write the order; the game server tells when it is paid. One at a time: what the player confirms is what he sees. */
  async QueryDoRecharge(goods: Goods, ext: string) {
    if (!this.canPay(true) || this.isOrdering()) return;
    const at = (this.#ordered = device.now());
    raise('ordered');
    net.check(); // what he pays for comes by it: over a dead link the goods would stand there unsold, to be paid once more
    try {
      const answer = await device.request(WebUrl.rechargeUrl, { data: JSON.stringify(this.orderOf(goods, ext)), post: true });
      if (this.#ordered !== at) return; // it was given up, and he has ordered anew
      const order = TryProcJson(answer);
      if (this.hasReserves && hasReserve(order)) GlobalRef.LayRechargeZV?.open(order);
      else this.SdkRecharge(answer);
    } catch {
      noOrder();
    } finally {
      if (this.#ordered === at) this.#ordered = Number.NEGATIVE_INFINITY;
    }
  }
  /** When the order went out that is still unanswered. */
  #ordered = Number.NEGATIVE_INFINITY;
  /** Whether an order is under way, with what the player had chosen for it; he is told. */
  isOrdering() {
    const is = GlobalRef.LayRechargeZV?.isBusy || Math.abs(device.now() - this.#ordered) < PATIENCE;
    if (is) FlowTextUtils.message('正在下单，请稍候');
    return is;
  }
  /** Hands an order to the channel's payment. */
  SdkRecharge(answer: string) {
    const order = parametersOf(TryProcJson(answer));
    if (order) this.pay(order);
    else if (BootStartorDefine.s_ClientVerStr !== BootStartorDefine.BoostOption_Default) noOrder(); // without a channel the goods come at once
  }
  /** The channel keeps credit that may pay in place of money. */
  protected hasReserves = false;
  protected orderOf(goods: Goods, ext: string): object {
    return orderBody(goods, ext, this.orderExtras());
  }
  /** What an order says beside the usual. */
  protected orderExtras(): object {
    return {};
  }
  protected pay(_order: Order) {
    notForSale();
  }

  /** Whether a player's text may be seen by others, and how: `then` is told once. Listed words are refused in names alone. */
  CheckForbidStr(text: string, then: Verdict, kind: number = TextKind.other, _about: TextAbout = {}) {
    then(NAMES.includes(kind) ? ReplaceBannedWords(text) !== text : StrBanned(text), text);
  }
  /** Some channels watch over the chat. */
  submitChat: (line: ChatLine) => void = () => {};
  /** A name without the mark of its server; and one for lists across servers, which keep it. */
  unSrvName = unSrvName;
  fakeSrvName = (name: string) => name;
  /** A name where players of several servers meet: those of the player's own need no mark. */
  // ~ names carry `s`, the number of their server and a dot
  nearName(name: string) {
    return name.startsWith(`s${LoginDefine.srvCfg?.id}.`) ? this.unSrvName(name) : name;
  }
  ClipCopy(text: string): unknown {
    return ClipBoard.copy(text);
  }

  shareGame(_title = '', _content = '', then?: (result: { retCode: number }) => void, share?: () => void) {
    share?.();
    then?.({ retCode: 0 });
    if (!GameArguments.IsDebug) return;
    device.copy(`&${this.ShareParms.query}`);
    device.alert('分享参数已复制到剪贴板');
  }
  /** What the shells' own share menus take. */
  get ShareParms() {
    const { shareTitle: title, shareImg: imageUrl } = GameArguments.args;
    return { title, imageUrl, query: `query=masterId:${LoginDefine.s_LoginOnlyID}_newPlayer:1` };
  }
  /** Films that pay are shown by channels that have some: none, so far. */
  readonly CanShowAD: boolean = false;
  ShowPlatAD(_kind: number, _caption: string, _earned: () => void) {}
  playVideo(_file: string, done: () => void, _hide = true, _skips = true) {
    done();
  }
  N2PlatService() {}
  /** Asks again whether he streams, and has him begin to. */
  checkLive() {}
  LiveStart() {}
  AddDest() {}
  AddCSign() {}

  /** Asked only with `m_loadFont`. */
  loadFont(_path: string, done: () => void) {
    done();
  }
  /** Shells that keep parts of the program apart load and run one. A page has it whole. */
  loadSubpack(_name: string, done: () => void, _failed: (why: unknown) => void, _progress: (bytes: Download) => void) {
    done();
  }
  /** This client is out of date. The player begins anew himself: a host that still serves the old one would be asked without end. */
  ForceUpdate() {
    raise('LoadingFailed', '游戏已更新，请刷新后进入');
  }
  ReloadGame() {
    device.reload();
  }
  /** The player is back in the game: its link may have broken while it was away. */
  onGameFocus() {
    GlobalRef.TipReLink?.chkRelink();
  }

  // what the channel is told
  SendSelSvr() {}
  PlatEvt_CreatePlayer(name: string, onlyId: Id, createTime: number) {
    this.tell('create', { ...roleFacts(), name, id: String(onlyId), born: createTime });
  }
  PlatEvt_Login() {
    this.tell('enter', roleFacts());
  }
  PlatEvt_LevUp() {
    this.tell('level', roleFacts());
  }
  protected tell(_event: RoleEvent, _role: RoleFacts) {}
  PlatEvt_PlayerInfo() {}
  PlatEvt_Gift() {}
  PlatEvt_Error(_text: string) {}
}
