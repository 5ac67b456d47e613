// Dialogs in which testers say who plays.
import { denglu3UI, denglu5UI, denglu6UI } from '#gen/ui';
import {
  BootStartorDefine,
  CommonColor,
  cStr,
  device,
  GameArguments,
  html,
  LoginDefine,
  LT,
  layers,
  MgrCmn,
  once,
  PlatformInter,
  provide,
  set,
  TipBox,
  type UserWrapper,
} from '#kit';

const INK = CommonColor.CC_Brown_L;
/**
 * Together with SHORTEST this lets an account or password of 8 to 12 letters and digits through
 * registration.
 */
const ID = { restrict: 'a-zA-Z0-9', maxChars: 12 } as const;
const SHORTEST = 8;
const tell = (words: string, done?: () => void) => void TipBox.STip(html`${cStr(words, INK, 24)}`, done, { only: true });
/**
 * Holds the function, not its result: each use asks for the channel of that moment and does
 * nothing if there is none.
 */
const channel = PlatformInter.current;

/** Signs in with an account, or as a guest. */
export class ManagerLogin extends MgrCmn<denglu3UI> {
  static getMe = once(() => new ManagerLogin(denglu3UI));
  override cfg = { uiStage: layers.preloader, strict4Close: true };
  #user: UserWrapper | undefined;
  override tap = this.taps({
    btnLoginAsUser: () => this.#signIn(this.ui.inputID.text),
    btnReturnGuest: () => {
      // A guest who played last is offered his account first. Anybody else gets a guest login at
      // once, and the dialog returns once he has confirmed the message of a failure.
      if (this.#user?.guest) return this.#show(true);
      this.TurnOff();
      channel()
        ?.GuestLoginAndReg()
        .catch(() => tell('无法登录，请稍后再试', () => this.TurnOn()));
    },
    btnUserLogin: () => this.#show(false),
    btnLoginAsGuest: () => {
      this.TurnOff();
      this.#signIn(this.#user?.account ?? '');
    },
    btnRegBind: () => {
      this.TurnOff();
      ManagerRegID.getMe().TurnOn();
    },
  });
  showLogin(user?: UserWrapper) {
    // Set before TurnOn, because Opened fills the fields from it.
    this.#user = user;
    this.TurnOn();
  }
  override InitLay() {
    set(this.ui.inputID, ID);
  }
  override Opened() {
    // Without a user the defaults make him a guest with no account. The input is filled in advance
    // only for somebody who is not a guest.
    const { account = '', guest = true } = this.#user ?? {};
    this.ui.labGuestID.text = account;
    this.ui.inputID.text = guest ? '' : account;
    this.#show(false);
  }
  #show(guest: boolean) {
    this.ui.boxGuest.visible = guest;
    this.ui.boxUser.visible = !guest;
  }
  #signIn(account: string) {
    // An empty account never reaches the channel.
    if (!account) return tell(LT('请输入账号'));
    channel()
      ?.DoLogin(account)
      .catch(() => tell('无法登录，请稍后再试'));
  }
}

/** Gives the guest who played last an account of his own. */
export class ManagerRegID extends MgrCmn<denglu5UI> {
  static getMe = once(() => new ManagerRegID(denglu5UI));
  override cfg = { uiStage: layers.preloader };
  override tap = this.taps({ btnRegNBind: () => this.#register() });
  override InitLay() {
    const { inID, inPwd, inPwdAgain } = this.ui;
    for (const input of [inID, inPwd, inPwdAgain]) set(input, ID);
    inPwd.password = inPwdAgain.password = true;
  }
  /** Whoever he is now, he has yet to sign in. */
  override Closed() {
    channel()?.ShowLogin();
  }
  /**
   * The first broken rule is told and ends the attempt, with the dialog still open. After success
   * the dialog closes only when the message is confirmed, and Closed then brings the sign-in back.
   */
  #register() {
    const { inID, inPwd, inPwdAgain } = this.ui;
    if (inID.text.length < SHORTEST) return tell(LT('账号不能少于8位'));
    if (inPwd.text.length < SHORTEST) return tell(LT('密码不能少于8位'));
    if (inPwd.text !== inPwdAgain.text) return tell(LT('两次输入的密码不一致'));
    channel()?.BindGuest(inID.text, inPwd.text, ({ errCode, errMsg }) => {
      if (errCode) tell(errMsg);
      else tell(LT('注册成功'), () => this.TurnOff());
    });
  }
}

/** Developers take the page parameters of any account before the channel signs them in. */
export class PanelTestLogin extends MgrCmn<denglu6UI> {
  static getMe = once(() => new PanelTestLogin(denglu6UI));
  override cfg = { uiStage: layers.alert };
  #done = () => {};
  override tap = this.taps({ btnReturnGuest: () => this.#fetch() });
  open(done: () => void) {
    this.#done = done;
    // Outside debug mode the panel is skipped and the caller goes on at once.
    if (GameArguments.IsDebug) this.TurnOn();
    else done();
  }
  async #fetch() {
    const address = `${LoginDefine.getPfApiHost}/getParam.php`;
    // A failed request counts as an empty answer: the panel stays open and #done is not called, so
    // the developer can try again.
    const query = await device.request(address, { data: { username: this.ui.inputID.text } }).catch(() => '');
    if (!query) return;
    BootStartorDefine.s_UrlStr = `?${query}`;
    // The parameters must be parsed before #done, since the caller goes on to sign in with them.
    LoginDefine.ProcessParseData(BootStartorDefine.s_UrlStr);
    this.#done();
    this.TurnOff();
  }
}

provide('ManagerLogin', ManagerLogin.getMe);
provide('PanelTestLogin', PanelTestLogin.getMe);
