// The bar of main buttons at the foot of the screen, and the way between home and battle.
import { zhujiemianxiaUI } from '#gen/ui';
import {
  Button,
  CRedDot,
  clock,
  Drag,
  GlobalData,
  GlobalRef,
  layers,
  MgrCmn,
  notYet,
  once,
  openEntry,
  type Panel,
  send,
  stageMgr,
} from '#kit';

const SOUND = 'vqty_zhengzhan.mp3',
  /** A first power is no rise, and what follows at once belongs to it. */
  QUIET = 2000;

/** The main buttons; they stay while panels and battles come and go. */
export class MgrDiLan extends MgrCmn<zhujiemianxiaUI> {
  static getMe = once(() => new MgrDiLan(zhujiemianxiaUI));
  override cfg = { strict4Close: true, noShield: true, noTween: true };
  HomeMode = true;
  #power = 0;
  #quietFrom = Number.NEGATIVE_INFINITY;
  /** An offer of the endless trial that waits for the player. */
  BufData: object | undefined;

  override on = this.msgs({
    LoadingStage1Comp: () => {
      stageMgr.SetLayShield(false);
      this.TurnOn();
    },
    '2.47': () => {
      if (this.view) this.ui.btnChat.visible = true;
    },
    UIE_AbiChange: () => this.#powerChanged(),
  });

  override InitLay() {
    const { ui } = this,
      { btnChat } = ui;
    this.#power = GlobalData.GetFScore();
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => openEntry(control.name, control.label);
    ui.btnHome.tap = () => this.#goHome();
    ui.btnAutoHuting.tap = () => {
      if (this.HomeMode) GlobalRef.s_Sound?.PlayEffVoice(SOUND);
      this.Turn2Combat();
    };
    ui.btnRelic.tap = () => {
      if (GlobalRef.l_tongyu1?.FuncOp()) send('2.153', { optype: 4 });
      openEntry('btnRelic', ui.btnRelic.label);
    };
    CRedDot.DBind(ui.imgTipChat, 'RedEm_Chat', ui.labMsgNum);
    btnChat.visible = false; // nobody to talk to before the game is entered
    btnChat.changeLayer(layers.tips);
    btnChat.visible = false; // nobody talks before he has a name
    btnChat.drags = new Drag(btnChat, [0, 130, layers.tips.width - btnChat.width, layers.tips.height - 260]);
  }

  /** Shows a battle, or else the stage where the heroes fight by themselves. */
  Turn2Combat(field?: Panel) {
    const { s_Guaji, s_HandleFight, s_HDEntry, s_Combat } = GlobalRef,
      target = field ?? s_Guaji,
      before = s_HandleFight?.CurFightLay;
    if (!target) return void notYet(this.view?.ui.btnAutoHuting.label);
    this.HomeMode = false;
    stageMgr.CloseFloats();
    s_HDEntry?.HideByOrder(this, true);
    if (before !== target) before?.TurnOff();
    if (s_Guaji !== target) s_Guaji?.TurnOff();
    for (const panel of [target, s_Combat]) if (panel && !panel.isOpen) panel.TurnOn();
  }
  /** Leaves the battle; `close` closes the open panels, but for those of `opener`. */
  Change2Home(close = false, opener?: MgrCmn | object, open = true) {
    const { s_Guaji, s_HandleFight, s_HDEntry, s_Combat, s_LevUpMgr } = GlobalRef;
    this.HomeMode = true;
    if (close) {
      stageMgr.CloseFloats(opener as MgrCmn | undefined);
      s_LevUpMgr?.checkOpen();
    }
    s_HDEntry?.HideByOrder(this, false, open);
    for (const panel of [s_Guaji, s_HandleFight?.CurFightLay, s_Combat]) panel?.TurnOff();
  }
  #goHome() {
    const { s_QiYu, s_KF_City, s_Sound } = GlobalRef;
    s_QiYu?.AutoChk(1);
    this.Change2Home(true);
    if (!s_KF_City?.isOpen) return;
    s_Sound?.ChkPlayVoic();
    s_KF_City.TurnOff();
  }

  /** Makes room for a summoned hero. */
  tween2Hide() {
    this.ui.ani2.play(0, false);
    this.ui.boxBtn.mouseEnabled = false;
  }
  tween2Show() {
    const { ani2, boxBtn } = this.ui;
    ani2.jump(0);
    Object.assign(boxBtn, { mouseEnabled: true, alpha: 1 });
  }
  TipWuJing(show: boolean, offer?: object) {
    this.BufData = offer;
    if (this.view) this.ui.btnTipEndless.visible = this.ui.labTime.visible = show;
  }
  OpenTeamRaceFromTip(show: boolean) {
    if (this.view) this.ui.btnTipTeamArena.visible = show;
  }

  #powerChanged() {
    const now = GlobalData.GetFScore(),
      before = this.#power;
    this.#power = now;
    if (!before) this.#quietFrom = clock.now;
    else if (now > before && clock.now - this.#quietFrom > QUIET && !GlobalRef.s_CardBagMgr?.isOpen)
      GlobalRef.TipsCPChange?.showCPChange(before, now);
  }
}
