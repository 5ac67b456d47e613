/*
 * Runs the screen where a player picks a server and enters the game. open keeps the list, turns
 * the screen on and lets refreshSrv hand the list to the selector and choose its first server.
 * Later choices come back from the selector through changeSrv, and checkLoginSrv works on
 * whichever server was set last. An entry that gets through the checks disables the button and
 * raises login_click; linkLost enables it again. The button's disabled flag thus also records that
 * an entry is under way.
 */
import { denglu2UI } from '#gen/ui';
import {
  agreeID,
  BootStartorDefine,
  CommonColor,
  cStr1,
  device,
  FlowTextUtils,
  GameArguments,
  GResPath,
  getSrvName,
  html,
  LoginDefine,
  layers,
  linkStr,
  MgrCmn,
  mustAgree,
  once,
  PlatformInterface,
  raise,
  type SrvList,
  type SrvRecord,
  SrvState,
  set,
  TipBox,
} from '#kit';
import { getSrvStateRes } from './cells.ts';
import { NoticeBoard } from './NoticeBoard.ts';
import { Reader } from './Reader.ts';
import { ServerSelector } from './ServerSelector.ts';

const { CC_Huang: LINK, STROKE_HEI: EDGE } = CommonColor;
const light = (words: string) => cStr1(words, CommonColor.CC_Bai, EDGE, 22, 4);
const link = (words: string, target: '用户协议' | '隐私政策') => cStr1(linkStr(words, target, 22, LINK), LINK, EDGE, 22, 4);

/** The login screen: notices, agreements, the chosen server, and the way in. */
export class ViewLogonToken extends MgrCmn<denglu2UI> {
  static getMe = once(() => new ViewLogonToken(denglu2UI));
  override cfg = { uiStage: layers.boot, passing: true };
  /** The servers that the login brought last. */
  loginHis: SrvList | undefined;
  #server: SrvRecord | undefined;
  #selector: ServerSelector | undefined;
  #board: NoticeBoard | undefined;
  /** What the button says while it waits: who wants in before all is loaded reads how far that is. */
  #busy = '正在进入…';
  override on = this.msgs({
    // Doors count from 1: curDoor 2 of maxDoor 4 with progress 0.5 gives floor(100 * 1.5 / 4), so
    // 37%.
    BCShowProGress: ({ progress, curDoor, maxDoor }) => this.#waits(`加载中 ${Math.floor((100 * (progress + curDoor - 1)) / maxDoor)}%`),
    LoadingStage1Comp: () => this.#waits('正在进入…'),
  });
  override tap = this.taps({
    btnEnterGame: () => this.checkLoginSrv(),
    labSelectOthers: () => {
      this.#board?.drawer.close();
      this.#selector?.drawer.open();
    },
    btnHome: () => PlatformInterface.getMe().PlatEvt_BackHome(),
    btnLogOut: () => PlatformInterface.getMe().PlatLoginOut(),
  });

  /**
   * The list is stored first because refreshSrv reads it from the field, not from an argument.
   */
  open(list: SrvList) {
    this.loginHis = list;
    this.TurnOn();
    this.refreshSrv();
  }
  dispose() {
    this.TurnOff();
    this.view = undefined;
  }
  override InitLay() {
    const { ui } = this;
    const { hideNotice, showRights, rights, loginBg, serviceQQ = '' } = GameArguments.args;
    const { m_PlatHome, m_Logout } = PlatformInterface.getMe();
    const board = (this.#board = new NoticeBoard(ui));
    const reader = new Reader(ui);
    this.#selector = new ServerSelector(ui, (server) => this.changeSrv(server));
    ui.labVer.text = `ver:${BootStartorDefine.s_CVer}`;
    ui.labQQ.text = serviceQQ;
    for (const line of [ui.labQQ, ui.imgHealthTip]) line.font = { ...line.font, align: 'center' };
    ui.btnHome.visible = m_PlatHome;
    ui.btnLogOut.visible = m_Logout;
    ui.btnNotice.visible = !hideNotice;
    ui.imgAgeTips.visible = ui.imgHealthTip.visible = LoginDefine.s_TheSubChannel !== 'MW_HW';
    ui.imgRights.visible = Boolean(showRights);
    if (rights) ui.imgRights.skin = GResPath('uiClip', 'denglu', rights);
    if (loginBg) ui.imgBg.skin = GResPath('uiCommon', loginBg);
    ui.inputSrvID.visible = GameArguments.IsDebug;
    ui.boxAgreement.visible = mustAgree();
    ui.labAgreement.html = html`${light('我已详细阅读并同意')}${link('游戏用户协议', '用户协议')}${light('和')}${link('游戏隐私政策', '隐私政策')}`;
    // A target other than the user agreement opens the privacy policy.
    ui.labAgreement.on('link', (target) => reader.agreement(target === '用户协议' ? target : '隐私政策'));
    if (!hideNotice) board.load();
  }
  refreshSrv() {
    const { loginHis, ui } = this;
    const first = loginHis?.data[0];
    this.#selector?.show(loginHis);
    if (first) this.changeSrv(first);
    else ui.labName.text = '';
    // The key is asked for anew on each refresh, so the tick follows the player of the moment.
    ui.cAgree.selected = Boolean(device.storage.get(agreeID()));
  }
  changeSrv(server: SrvRecord) {
    this.#server = server;
    this.ui.labName.text = getSrvName(server);
    set(this.ui.imgNew, getSrvStateRes(server));
  }
  /** The player wants to play: whatever is in the way is told. */
  checkLoginSrv() {
    const { ui } = this;
    const server = this.#server;
    const channel = PlatformInterface.getMe();
    if (!channel.checkLogin()) return;
    if (!server) return FlowTextUtils.show('请先选择服务器再登录');
    if (mustAgree()) {
      if (!ui.cAgree.selected) return FlowTextUtils.show('请勾选开始游戏按钮下方的用户协议和隐私政策，即可进入游戏');
      device.storage.set(agreeID(), '1');
    }
    // The state is a set of bits, so a closed server is caught even when it is also recommended.
    if (server.state & SrvState.OFF) {
      TipBox.STip('服务器已关闭，请关注游戏公告或官网通知', () => channel.ReloadGame(), { only: true, title: '提示', ok: '确 定' });
      return;
    }
    // Empty or non-numeric input parses to NaN, which becomes 0; "12ab" gives 12.
    LoginDefine.s_DebugSvrID = Number.parseInt(ui.inputSrvID.text, 10) || 0;
    this.#board?.drawer.close();
    // Disabled before the event goes out: were linkLost called by a listener during raise, the
    // reverse order would lock the button again afterwards.
    this.#entering(true);
    raise('login_click', server);
  }
  linkLost() {
    // One failure may be reported twice. The first call finds the button disabled and tells the
    // player; the second finds it enabled and stays silent.
    if (this.ui.btnEnterGame.disabled) TipBox.STip('无法连接服务器，请重试或换区', undefined, { only: true });
    this.#entering(false);
  }
  #waits(words: string) {
    this.#busy = words;
    // Passing the present flag back in renews the words without starting or ending an entry; on an
    // enabled button the label stays as it was.
    if (this.isOpen) this.#entering(this.ui.btnEnterGame.disabled);
  }
  #entering(is: boolean) {
    set(this.ui.btnEnterGame, { disabled: is, label: is ? this.#busy : '开始游戏' });
  }
}
