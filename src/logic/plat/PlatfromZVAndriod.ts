// App builds: a shell around the game signs in, sells, and hears what happens.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { asCode } from '../../utils/answer.ts';
import { FlowTextUtils } from '../FlowText.ts';
import { GResPath } from '../loader/ResKind.ts';
import { LoadLoginJson } from '../logon/chooseServer.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { tell } from '../logon/tell.ts';
import { serverTime } from '../serverTime.ts';
import { type AppShell, nativeMethod, reloadCovered } from './bridge.ts';
import { priceOrClaim, submitChat } from './firstFirm.ts';
import { type Order, TryProcJson } from './orders.ts';
import { PlatformInterface, type RoleEvent } from './PlatformInterface.ts';
import { type RoleFacts, roleFacts } from './roleFacts.ts';
import { confirmLogin } from './signIn.ts';

interface ShellLogin {
  uid: string | number;
  ext?: string;
  sign?: string;
  channel?: string | number;
}
/**
 * Each entry is merged into the role record by #report. 'server' is sent by SendSelSvr, the other
 * three by tell, and 'level' alone carries an action.
 */
const REPORTS = {
  create: { scene: 'createRoleInfo' },
  enter: { scene: 'enterGameView' },
  level: { scene: 'postRoleLevel', action: 1 },
  server: { scene: 'loginServer' },
} as const;
/** Some shells answer by a text. Nothing where nobody has signed in. */
function loginOf(answer: unknown): ShellLogin | undefined {
  // Object() turns null or undefined into an empty object, because `in` throws on anything that is
  // not an object. An empty uid still counts as an answer here; the platform host judges it.
  const login = Object(typeof answer === 'string' ? TryProcJson(answer) : answer);
  return 'uid' in login ? login : undefined;
}

export class PlatfromZVAndriod extends PlatformInterface {
  protected override hasReserves = true;
  override m_loadFont = true;
  override autoNewUser = true;
  override submitChat = submitChat;
  /** The platform host has accepted the sign-in. */
  m_logined = false;
  /** It is judging one. */
  #checks = false;
  /**
   * Repeats the latest SdkLogin with the same arguments. Until SdkLogin has run it does nothing,
   * so checkLogin can call it without a test.
   */
  #again = () => {};

  constructor(private readonly shell: AppShell) {
    super();
    const { s_ApkName } = LoginDefine;
    // Without the first condition, an empty package name would match an empty logoutPackage.
    this.m_Logout = s_ApkName !== '' && s_ApkName === GameArguments.args.logoutPackage;
    if (this.m_Logout) this.m_Kefu = this.m_SwitchAccount = false;
    // The role is read when the button is pressed, not when the handler is set. Before a role has
    // entered, the argument is undefined, and nativeMethod then calls 'exit' with no argument at
    // all.
    shell.onBack?.(() => this.#call('exit', LoginDefine.s_LoginOnlyID ? this.#record(roleFacts()) : undefined));
  }
  #call(method: string, argument?: unknown) {
    nativeMethod(this.shell, method, undefined, argument);
  }
  /** The login screen is there at once: whoever puts the shell's own dialog away comes back to it from there. */
  override SdkLogin(query: string, done: (checkParam: string) => void) {
    // Stored before the shell is asked, so that checkLogin can ask again even if the shell never
    // answers.
    this.#again = () => this.SdkLogin(query, done);
    LoadLoginJson();
    nativeMethod(this.shell, 'login', (answer) => {
      const login = loginOf(answer);
      if (login && !this.#checks && !this.m_logined) this.#confirm(login, done); // he may have asked more than once
    });
  }
  async #confirm(login: ShellLogin, done: (checkParam: string) => void) {
    const { s_TheAppID, s_ClientStr, s_Login_FcmVerify, s_Login_Time } = LoginDefine;
    const account = String(login.uid);
    // The parts are joined without a separator and in this order, the account last. The same text
    // goes to the platform host and, after acceptance, to `done`.
    const checkParm = [s_TheAppID, s_ClientStr, s_Login_FcmVerify, s_Login_Time, account].join('');
    let sign = '';
    // Besides judging the answer, this keeps the host's sign, which is stored as s_Login_Sign
    // further down; s_PlatformSign comes from the shell instead. Object() lets an answer such as
    // null be read as one without a code, which is refused.
    const accepted = (answer: string) => {
      const said = Object(TryProcJson(answer)) as { code?: unknown; sign?: unknown };
      sign = String(said.sign ?? '');
      return asCode(said.code) === 1;
    };
    // Set before the first await, so a second answer of the shell that arrives during the check is
    // dropped by SdkLogin.
    this.#checks = true;
    const isAccepted = await confirmLogin({ ...login, checkParm }, accepted, { say: tell });
    // Cleared before the verdict is looked at: after a refusal, the next checkLogin must be able
    // to start a new sign-in instead of reporting one in progress.
    this.#checks = false;
    if (!isAccepted) return;
    // The account and both signs are written after acceptance only, so a refused player leaves
    // LoginDefine as it was.
    Object.assign(LoginDefine, {
      s_Qid: account,
      ext: String(login.ext ?? ''),
      s_PlatformSign: String(login.sign ?? ''),
      s_qdID: String(login.channel ?? ''),
      s_Login_Sign: sign,
    } satisfies Partial<typeof LoginDefine>);
    // Comes before `done`, so whatever that calls already finds the player signed in.
    this.m_logined = true;
    done(checkParm);
  }
  override checkLogin() {
    // While a check runs the player is just asked to wait; otherwise, if nobody is signed in, the
    // shell's login is asked for again. That call still returns false, and a later one gives true
    // once the host has accepted.
    if (this.#checks) FlowTextUtils.message('正在验证登录，请稍候');
    else if (!this.m_logined) this.#again();
    return this.m_logined;
  }
  override PlatLoginOut() {
    this.#call('deleteAconnt');
  }
  override PlatSwitchAccount() {
    this.#call('changeAconnt');
  }

  protected override orderExtras() {
    const { guild: party, vip } = roleFacts();
    return { party, vip };
  }
  protected override pay(order: Order) {
    const { vip: vipLevel, guild: partName } = roleFacts();
    // The shell gets the order with extstr repeated as ext, and the role's level of vip and guild
    // under its own names, read at the moment of payment.
    this.#call('pay', { ...order, ext: order.extstr, vipLevel, partName });
  }
  override RmbDesc(money: number) {
    return priceOrClaim(super.RmbDesc(money));
  }
  override ClipCopy(text: string) {
    this.#call('copy', text);
    FlowTextUtils.messageLocal('复制成功');
  }
  override shareGame(title = '') {
    this.shell.ShareAppMessage?.(title);
  }
  override ReloadGame() {
    reloadCovered();
  }
  override playVideo(file: string, done: () => void, _hide = true, skips = true) {
    device.playVideo(GResPath('video', file), done, skips);
  }
  /** The shell's letters serve. */
  override loadFont(_path: string, done: () => void) {
    // The game goes on first, and only then does the shell hear 'jsLoaded'.
    done();
    this.#call('jsLoaded');
  }

  override SendSelSvr() {
    this.#report('server', roleFacts());
  }
  protected override tell(event: RoleEvent, role: RoleFacts) {
    this.#report(event, role);
  }
  #report(what: keyof typeof REPORTS, role: RoleFacts) {
    // A level report, for example, is the whole role record plus scene 'postRoleLevel' and action
    // 1.
    this.#call('report', { ...this.#record(role), ...REPORTS[what] });
  }
  #record({ sid, level, name, id, server, guild, vip, born }: RoleFacts) {
    // The back button sends this record as it stands, reports add their scene. A server time that
    // is not a number rounds to NaN, and `|| 0` sends 0 in its place.
    return {
      server_id: sid,
      role_level: level,
      role_name: name,
      role_id: id,
      server_name: server,
      translev: 0,
      party: guild,
      vip,
      roleCTime: born,
      srvTime: Math.round(serverTime.now) || 0,
    };
  }
}
