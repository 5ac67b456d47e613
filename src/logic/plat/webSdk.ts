// Web pages that bring a channel's web SDK.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { asCode } from '../../utils/answer.ts';
import { logger } from '../../utils/log/Logger.ts';
import { FlowTextUtils } from '../FlowText.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { ask, tell } from '../logon/tell.ts';
import { type Order, TryProcJson } from './orders.ts';
import { type Goods, PlatformInterface, type RoleEvent, type Verdict } from './PlatformInterface.ts';
import { type RoleFacts, roleFacts } from './roleFacts.ts';
import { confirmLogin } from './signIn.ts';

type Then<T> = (answer: T) => void;
interface Signed {
  signature: string;
  nonce: string;
  timestamp: number | string;
  ticket: string;
  login_type: number | string;
  game_url?: string;
}
/** Steps that the law or the channel wants of an account: 0 is still to be done. */
type Extras = Partial<Record<'bindPhone' | 'realNameAuth', { status: number | string }>>;
export interface WebSdk {
  ready(then: () => void): void;
  getPlatform(then: Then<{ platform: string; serverGroup: string; subPlatform: string }>): void;
  setGameFunc(name: 'alert' | 'confirm', run: (title: string, text: string, yes?: () => void, no?: () => void) => void): void;
  loadingProgress(percent: number): void;
  login(then: Then<Signed | undefined>): void;
  queryExtraStatus(who: { open_id: string }, then: Then<Extras | undefined>): void;
  doExtraAction(action: keyof Extras | 'changeAccount', data: object, then?: Then<{ code: number | string }>): void;
  pay(order: Order, _: '', then: () => void): void;
  checkUic(what: object, then: Then<{ code: number | string; data?: { count: number | string } } | undefined>): void;
  setShareData(data: object, then: Then<{ code: number | string; message: string }>): void;
  jsErrorReport(text: string): void;
  gameReport(event: string, role: object, more: object): void;
}
/**
 * Creating a role and entering with one are reported under the same name; only `isNew` in the
 * details that `tell` adds sets them apart.
 */
const EVENTS = { create: 'enterGame', enter: 'enterGame', level: 'levelUpgrade' } as const;

/** What both firms have that use this SDK. */
abstract class WebSdkChannel extends PlatformInterface {
  /** What the account has still to do. */
  m_platFunc: Extras | undefined;
  protected readonly game_key = GameArguments.args.gameKey ?? '';

  constructor(protected readonly sdk: WebSdk) {
    super();
    // Nothing here waits for the SDK. Group and s_AppKey are filled in only once both callbacks
    // have run, and checkUic and PlatformMW's userData read them from LoginDefine later.
    sdk.ready(() =>
      sdk.getPlatform(({ platform, serverGroup, subPlatform }) => {
        LoginDefine.s_TheSvrName = platform;
        LoginDefine.s_Group = serverGroup;
        LoginDefine.s_TheSubChannel = subPlatform;
        LoginDefine.s_AppKey = this.game_key;
      }),
    );
  }
  /** What the platform host is to confirm. */
  protected abstract proofOf(login: Signed): object;
  /**
   * Stays undefined where a channel has no reasons of its own; confirmLogin then logs its general
   * text.
   */
  protected reasonOf: ((answer: string) => string) | undefined;
  protected abstract userData(role: RoleFacts): object;

  /**
   * The SDK's login comes first, then the platform host confirms it, then the SDK tells what the
   * account still lacks. `done` runs after that last answer, but does not wait for the player to
   * bind a phone or give a name. Without a login, or with a refused one, `done` is not called at
   * all.
   */
  override SdkLogin(_query: string, done: () => void) {
    this.sdk.loadingProgress(100);
    this.sdk.login(async (login) => {
      if (!login) return;
      let account = '';
      // Besides judging the answer, this keeps the account it names. A failed request arrives as
      // an empty text: TryProcJson gives undefined, Object() makes an empty object of that, no
      // open_id is found and the login is refused instead of throwing.
      const accepted = (answer: string) => {
        const { code, data } = Object(TryProcJson(answer)) as { code?: unknown; data?: { open_id?: string } };
        account = data?.open_id ?? '';
        return asCode(code) === 0 && account !== '';
      };
      // `account` is filled while this runs, so it must not be read earlier. LoginDefine is
      // touched only after a yes.
      if (!(await confirmLogin(this.proofOf(login), accepted, { why: this.reasonOf }))) return;
      LoginDefine.s_PlatformSign = login.signature;
      LoginDefine.s_Nonce = login.nonce;
      LoginDefine.s_Qid = account;
      // s_Qid has to be set by now, because authSign reads it for the actions that #askMore
      // starts.
      this.sdk.queryExtraStatus({ open_id: account }, (extras) => {
        this.m_platFunc = extras;
        this.#askMore();
        done();
      });
    });
  }
  /** Beside the way into the game: a phone number first, then the real name. */
  #askMore() {
    // With nothing to do about the phone, the real name is looked at directly. Otherwise its turn
    // comes only after the binding has answered 0; a binding that fails or is given up ends the
    // chain.
    if (asCode(this.m_platFunc?.bindPhone?.status) !== 0) return this.authRealName();
    this.sdk.doExtraAction(
      'bindPhone',
      { ...this.authSign(), autoRedirect: true },
      ({ code }) => asCode(code) === 0 && this.authRealName(),
    );
  }
  /**
   * Reached from both branches of #askMore, so it checks the status itself. No callback is passed:
   * the outcome is not followed here.
   */
  protected authRealName() {
    if (asCode(this.m_platFunc?.realNameAuth?.status) === 0) this.sdk.doExtraAction('realNameAuth', this.authSign());
  }
  /** Says whose account an action is for. */
  protected authSign() {
    // Built anew for each action, so that the timestamp is that of the call.
    return { open_id: LoginDefine.s_Qid, game_key: this.game_key, timestamp: device.now(), signature: LoginDefine.s_Login_Sign };
  }
  override PlatSwitchAccount() {
    this.sdk.doExtraAction('changeAccount', { ...this.authSign(), autoRedirect: 'true' });
  }
  /**
   * The SDK's callback does nothing, so the end of a payment changes no state here.
   */
  protected override pay(order: Order) {
    this.sdk.pay(order, '', () => {});
  }
  /** What could not be checked is refused. */
  override CheckForbidStr(text: string, then: Verdict) {
    const { s_Qid: openId, s_Group: group } = LoginDefine;
    // The verdict's first argument is true for a refusal: code 0 with count 0 lets the text pass,
    // code 0 with count 1 refuses it. The text itself is handed on unchanged.
    this.sdk.checkUic({ openId, group, content: text, source: 'createrole|chat|union' }, (answer) =>
      then(asCode(answer?.code) !== 0 || asCode(answer?.data?.count) !== 0, text),
    );
  }
  override PlatEvt_Error(text: string) {
    this.sdk.jsErrorReport(text);
  }
  protected override tell(event: RoleEvent, role: RoleFacts) {
    const { level, vip: vipLevel, power: score } = role;
    // All three are built, and the event picks one. A new role reports zeros whatever `role`
    // holds, and a level change carries no isNew.
    const more = {
      create: { level: 0, vipLevel: 0, score: 0, isNew: 1 },
      enter: { level, vipLevel, score, isNew: 0 },
      level: { level, vipLevel, score },
    };
    this.sdk.gameReport(EVENTS[event], this.userData(role), more[event]);
  }
}

export class PlatformMW extends WebSdkChannel {
  constructor(sdk: WebSdk) {
    super(sdk);
    // The SDK gives the title first while `tell` wants the text first, hence the reordering; `ask`
    // takes the SDK's order as it is.
    sdk.setGameFunc('alert', (title, text, yes) => tell(text, yes, title));
    sdk.setGameFunc('confirm', ask);
  }
  protected override proofOf({ timestamp, nonce, ticket, login_type }: Signed) {
    return { timestamp, nonce, ticket, login_type };
  }
  /**
   * The nonce is the one SdkLogin stored after the host's yes, so it belongs to the last confirmed
   * login.
   */
  protected override orderExtras() {
    return { nonce: LoginDefine.s_Nonce };
  }
  protected override userData({ id, name, server, sid }: RoleFacts) {
    return { game_key: LoginDefine.s_AppKey, open_id: LoginDefine.s_Qid, role: id, nickname: name, area: server, group: sid };
  }
  override shareGame() {
    const { s_Qid: open_id, s_TheGameUrl: url } = LoginDefine;
    const callback = (answer: unknown) => logger.debug(answer);
    // Only the part before the question mark is logged, which keeps the query out of the log.
    if (!isSafe(url)) return logger.error(`${url.split('?')[0]} is not shared: its host is none of shareHosts`);
    this.sdk.setShareData({ open_id, game_key: this.game_key, title: '分享游戏', url, extend: {}, callback }, ({ code, message }) => {
      if (asCode(code) !== 0) FlowTextUtils.message(message);
    });
  }
}
/** The link comes with the page's address, where anybody can write one. */
function isSafe(url: string) {
  // Hosts are compared whole: an entry needs its port if the link has one that is not the default,
  // and a blank after a comma spoils the match. canParse must stay in front, since `new URL`
  // throws on a text that is no address.
  const hosts = (GameArguments.args.shareHosts ?? '').split(',');
  return URL.canParse(url) && /^https?:$/.test(new URL(url).protocol) && hosts.includes(new URL(url).host);
}

/** What the platform host means by its codes, for the log. */
const REASONS: Record<number, string> = { [-1]: 'ticket不存在或过期', [-2]: '禁止用户登录', [-3]: '游戏已下架' };

export class PlatformVZH5 extends WebSdkChannel {
  /**
   * Gets the raw answer, so it is parsed a second time. Code -2, for example, finds its line in
   * REASONS; an unlisted code or a text that is not JSON gets the general hint.
   */
  protected override reasonOf = (answer: string) =>
    REASONS[asCode((Object(TryProcJson(answer)) as { code?: unknown }).code)] ?? '请参照签名说明';
  /**
   * Unlike PlatformMW, this sends the key and the signature too. A missing game_url drops out when
   * confirmLogin makes JSON of the object.
   */
  protected override proofOf({ timestamp, nonce, login_type, ticket, game_url, signature }: Signed) {
    return { game_key: this.game_key, timestamp, nonce, login_type, ticket, game_url, signature };
  }
  /**
   * userRoleId carries the account from s_Qid, not the role's own id; orderOf does the same, so
   * the two agree.
   */
  protected override userData({ server, level, sid }: RoleFacts) {
    return { userRoleId: LoginDefine.s_Qid, userRoleBalance: '', serverId: sid, serverName: server, userLevel: level };
  }
  /** In the words of the SDK. Number and price of the order are left to the platform host. */
  protected override orderOf({ id: goodsid }: Goods, extrasParams: string) {
    // Read afresh for each order, so the level is the one at the moment of purchase.
    const { name, sid, server, level } = roleFacts();
    return {
      cpOrderNo: '',
      subject: '',
      desc: '',
      goodsid,
      amount: '',
      extrasParams,
      userRoleId: LoginDefine.s_Qid,
      userRoleName: name,
      serverId: sid,
      serverName: server,
      userLevel: level,
    };
  }
}
