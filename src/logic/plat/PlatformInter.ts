// Builds for designers and testers: they sign in with accounts of the game's own.
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { raise } from '../../frame/hub.ts';
import { answerOf, asCode, askService, asText } from '../../utils/answer.ts';
import { GResPath } from '../loader/ResKind.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { checkText } from '../logon/LoginTokenObj.ts';
import { UserWrapper } from '../logon/UserWrapper.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import { type AppShell, nativeMethod, reloadCovered } from './bridge.ts';
import { PlatformInterface } from './PlatformInterface.ts';

/** Answer of the test accounts' host. */
const registered = answerOf({ errCode: asCode, errMsg: asText }, 'errCode');
type Registered = ReturnType<typeof registered>;

export class PlatformInter extends PlatformInterface {
  /** The channel, in the builds where it is this one. */
  static current() {
    const it = PlatformInterface.getMe();
    return it instanceof PlatformInter ? it : undefined;
  }
  override m_loadFont = true;
  /** Testers see what only some channels offer. */
  override m_CanFenXiang = true;
  override m_ShowLive = true;
  /** Here no film takes time. */
  override readonly CanShowAD = true;
  override ShowPlatAD(_kind: number, _caption: string, earned: () => void) {
    earned();
  }
  m_LoginFun: ((checkParam: string) => void) | undefined;
  m_CheckParm: string | undefined;

  constructor(private readonly shell?: AppShell) {
    super();
  }
  /** Such accounts need no password: only a developer's page lets anybody choose one. */
  override SdkLogin(query: string, done: (checkParam?: string) => void) {
    if (!GameArguments.IsDebug) return super.SdkLogin(query, done);
    this.m_LoginFun = done;
    this.ShowLogin();
  }
  ShowLogin() {
    GlobalRef.ManagerLogin?.showLogin(UserWrapper.getLastLoginUser());
  }
  /** The platform host knows the page parameters of every test account. */
  async DoLogin(account: string) {
    const query = await device.request(`${LoginDefine.getPfApiHost}/loginParam.php`, { data: { account } });
    GameArguments.args.urlVal = BootStartorDefine.s_UrlStr = query;
    LoginDefine.ProcessParseData(query);
    this.m_CheckParm = checkText();
    this.m_LoginFun?.(this.m_CheckParm);
  }
  /** Makes the guest who played last an account with a name. */
  async BindGuest(account: string, pwd: string, then: (answer: Registered) => void) {
    const user = UserWrapper.makeNewUser(account, pwd, UserWrapper.getLastLoginUser()?.openID ?? '');
    const answer = await this.#register(user).catch(() => ({ errCode: -1, errMsg: '注册失败，请稍后再试' }));
    if (answer.errCode === 0) user.save2CurUser();
    then(answer);
  }
  /** A new guest, who signs in at once. */
  async GuestLoginAndReg() {
    const guest = UserWrapper.makeNewGuest();
    await this.#register(guest);
    guest.save2CurUser();
    await this.DoLogin(guest.account);
  }
  /** Passwords go over TLS, or stay on this machine. */
  #register({ record }: UserWrapper) {
    const address = `${GameArguments.testAPIPath}/register.php`;
    if (!isSafe(address)) return Promise.reject(new Error('the host of the test accounts is not safe'));
    return askService(address, { data: JSON.stringify(record), post: true }, registered);
  }
  override LiveStart() {
    this.isLive = true;
    raise('liveChange');
  }
  override ReloadGame() {
    reloadCovered();
  }
  override playVideo(file: string, done: () => void, _hide = true, skips = true) {
    device.playVideo(GResPath('video', file), done, skips);
  }
  override loadFont(_path: string, done: () => void) {
    done();
    if (this.shell) nativeMethod(this.shell, 'jsLoaded');
  }
}
const isSafe = (address: string) =>
  /^[\w+.-]*:|^\/\//.test(address) ? /^(https:|http:\/\/(localhost|127\.0\.0\.1)[:/])/.test(address) : device.facts.trusted;
