// The bar of main buttons at the foot of the screen, and the way between home and battle.
import type { CmdIn } from '#gen/net';
import { zhujiemianxiaUI } from '#gen/ui';
import {
  Button,
  CRedDot,
  clock,
  ESoundNames,
  GlobalData,
  GlobalRef,
  layers,
  MgrCmn,
  type Node,
  notYet,
  once,
  openEntry,
  type Panel,
  ResUtils,
  send,
  set,
  stageMgr,
} from '#kit';
import { Floating } from './Floating.ts';

/** The flame on the battle button. */
const FLAME = 11011;
/** The first power is no rise, and what follows at once belongs to it. */
const QUIET_MS = 2000;
/** The home screen takes taps this long after the game is entered. */
const SETTLE_MS = 700;
/** Asks the server for the heroes in the lord's command slots. */
const COMMAND_SLOTS = 4;

/** Where invitations stand: below the icons of the home screen, and below those of a battle. */
const HINTS = { home: 560, battle: 345 };

/** The main buttons; they stay while panels and battles come and go. */
export class MgrDiLan extends MgrCmn<zhujiemianxiaUI> {
  static getMe = once(() => new MgrDiLan(zhujiemianxiaUI));
  override cfg = { strict4Close: true, noShield: true, noTween: true };
  HomeMode = true;
  /** An offer of the endless trial that waits for the player. */
  BufData: CmdIn['13.5'] | undefined;
  chat: Floating | undefined;
  m_Sk: ReturnType<typeof ResUtils.playSkEffect>;
  /** The power seen last, and since when rises are held back. */
  m_OldScrore = 0;
  m_ScoreTimeBegin = Number.NEGATIVE_INFINITY;

  override on = this.msgs({
    LoadingStage1Comp: () => {
      stageMgr.SetLayShield(false);
      this.TurnOn();
    },
    ChangeState: (state) => {
      if (state !== 'normal') layers.main.mouseEnabled = false;
    },
    '2.47': () => {
      if (this.view) this.ui.btnChat.visible = true;
      clock.once(SETTLE_MS, this, unlockHome);
    },
    TipsShown: (shown) => this.chat?.hide(shown),
    UIE_AbiChange: () => this.view && this.#powerChanged(),
  });

  override InitLay() {
    const { ui } = this;
    this.m_OldScrore = GlobalData.GetFScore();
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => this.MClick(control);
    CRedDot.DBind(ui.imgTipChat, 'RedEm_Chat', ui.labMsgNum);
    GlobalRef.s_HDEntry?.BindFightImg(ui.imgTipStageCombat);
    ui.btnChat.visible = false; // nobody to talk to before the game is entered
    const talk = () => {
      openEntry('btnChat', ui.btnChat.label);
      GlobalRef.s_KaoShang?.TurnOff();
    };
    this.chat = new Floating(ui.btnChat, talk, ui.imgTipChat, ui.labMsgNum);
    this.m_Sk = ResUtils.playSkEffect(ui.btnAutoHuting, FLAME, 'zhengzhan1', true);
  }
  MClick(button: Button) {
    const { ui } = this;
    stageMgr.ReOpenFloats();
    if (button === ui.btnHome) return this.#goHome();
    if (button === ui.btnAutoHuting) return this.#goToBattle();
    if (button === ui.btnRelic && GlobalRef.l_tongyu1?.FuncOp()) send('2.153', { optype: COMMAND_SLOTS });
    openEntry(button.name, button.label);
  }

  /** Shows a battle; else the fight for a stage, while there is one, or the stage where the heroes fight by themselves. */
  Turn2Combat(field?: Panel) {
    const { s_Guaji, s_FightFieldMgr, s_HandleFight, s_HDEntry, s_Combat } = GlobalRef;
    const target = field ?? s_Guaji;
    const before = s_HandleFight?.CurFightLay;
    if (!target) return void notYet(this.view?.ui.btnAutoHuting.label);
    if (!field && s_FightFieldMgr?.OpenByFighting()) return;
    stageMgr.CloseFloats(); // first, for a result screen that closes leads home
    this.#setMode(false);
    s_HDEntry?.HideByOrder(this, true);
    if (before !== target) before?.TurnOff();
    if (s_Guaji !== target) s_Guaji?.TurnOff();
    for (const panel of [target, s_Combat]) if (panel && !panel.isOpen) panel.TurnOn();
  }
  /** Leaves the battle; `close` closes the open panels, but for those of `opener`. */
  Change2Home(close = false, opener?: object, open = true) {
    const { s_Guaji, s_HandleFight, s_HDEntry, s_Combat, s_LevUpMgr } = GlobalRef;
    this.#setMode(true);
    if (close) {
      stageMgr.CloseFloats(opener instanceof MgrCmn ? opener : undefined);
      s_LevUpMgr?.checkOpen();
    }
    s_HDEntry?.HideByOrder(this, false, open);
    for (const panel of [s_Guaji, s_HandleFight?.CurFightLay, s_Combat]) panel?.TurnOff();
  }
  #setMode(home: boolean) {
    this.HomeMode = home;
    if (this.view) this.ui.boxHints.y = home ? HINTS.home : HINTS.battle;
  }
  #goToBattle() {
    if (this.HomeMode) {
      GlobalRef.s_Sound?.PlayEffVoice(ESoundNames.ESoundNames_ZHENGZHAN);
      this.#flare();
    }
    this.Turn2Combat();
  }
  /** The flame leaps up once, then burns on as before. */
  #flare() {
    const button: Node = this.ui.btnAutoHuting;
    const burnOn = () => {
      this.m_Sk = ResUtils.playBtnEff(button, FLAME, 'zhengzhan1', true);
    };
    this.m_Sk = ResUtils.playBtnEff(button, FLAME, 'zhengzhan2');
    this.m_Sk?.on('MComp', () => this.later(burnOn));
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
    set(boxBtn, { mouseEnabled: true, alpha: 1 });
  }
  TipWuJing(show: boolean, offer?: CmdIn['13.5']) {
    this.BufData = offer;
    if (!this.view) return;
    this.ui.btnTipEndless.visible = this.ui.labTime.visible = show;
    if (show && offer) GlobalRef.LayChooseBuf?.AutoSel(offer);
  }
  OpenTeamRaceFromTip(show: boolean) {
    if (this.view) this.ui.btnTipTeamArena.visible = show;
  }

  #powerChanged() {
    const now = GlobalData.GetFScore();
    const before = this.m_OldScrore;
    this.m_OldScrore = now;
    if (!before) this.m_ScoreTimeBegin = clock.now;
    else if (now > before && clock.now - this.m_ScoreTimeBegin > QUIET_MS && !GlobalRef.s_CardBagMgr?.isOpen)
      GlobalRef.TipsCPChange?.showCPChange(before, now);
  }
}
function unlockHome() {
  layers.main.mouseEnabled = true;
}
