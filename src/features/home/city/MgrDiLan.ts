// The bar of main buttons at the foot of the screen.
import type { CmdIn } from '#gen/net';
import { zhujiemianxiaUI } from '#gen/ui';
import {
  Button,
  Cmd,
  CRedDot,
  clock,
  ESoundNames,
  GlobalData,
  GlobalRef,
  InsMapType,
  layers,
  MapSwitchUtils,
  MgrCmn,
  type Node,
  once,
  openEntry,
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
const LOOK_AGAIN_MS = 300;
/** The home screen takes taps this long after the game is entered. */
const SETTLE_MS = 700;
/** Asks the server for the heroes in the lord's command slots. */
const COMMAND_SLOTS = 4;

/**
 * Where invitations stand: in the sky of the city, and in the row of whatever buttons are at the place of a battle. Between two edges their
 * box would stretch, so one is let go first.
 */
const HINTS: Readonly<Record<number, Partial<Node>>> = {
  [InsMapType.IMT_ZhuCheng]: { x: 190, bottom: undefined, top: 224 },
  [InsMapType.IMT_GuaJi]: { x: 454, bottom: undefined, top: 328 },
};
const IN_FIGHT: Partial<Node> = { x: 98, top: undefined, bottom: 128 };
/** There the chat is the first in the row: it does not hide a fighter. */
const CHAT = { x: 8, foot: 236 };

/** The main buttons; they stay while panels and battles come and go. */
export class MgrDiLan extends MgrCmn<zhujiemianxiaUI> {
  static getMe = once(() => new MgrDiLan(zhujiemianxiaUI));
  override cfg = { strict4Close: true, noShield: true, noTween: true };
  /** An offer of the endless trial that waits for the player. */
  BufData: CmdIn['13.5'] | undefined;
  chat: Floating | undefined;
  m_Sk: ReturnType<typeof ResUtils.playSkEffect>;
  /** The power seen last, and since when rises are held back. */
  m_OldScrore = 0;
  /** His power before the rises that he has not read of yet. */
  #untold: number | undefined;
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
    UIE_MapChanged: () => this.placeHints(),
    TipsShown: (shown) => this.chat?.hide(shown),
    UIE_AbiChange: () => this.view && this.#powerChanged(),
  });

  override InitLay() {
    const { ui } = this;
    this.m_OldScrore = GlobalData.GetFScore();
    for (const control of Object.values(ui)) if (control instanceof Button) control.tap = () => this.MClick(control);
    CRedDot.DBind(ui.imgTipChat, 'RedEm_Chat', ui.labMsgNum);
    GlobalRef.s_HDEntry.BindFightImg(ui.imgTipStageCombat);
    ui.btnChat.visible = false; // nobody to talk to before the game is entered
    const talk = () => {
      openEntry('btnChat', ui.btnChat.label);
      GlobalRef.s_KaoShang.TurnOff();
    };
    this.chat = new Floating(ui.btnChat, talk, ui.imgTipChat, ui.labMsgNum);
    this.m_Sk = ResUtils.playSkEffect(ui.btnAutoHuting, FLAME, 'zhengzhan1', true);
  }
  MClick(button: Button) {
    const { ui } = this;
    stageMgr.forgetWaysBack();
    if (GlobalRef.s_HandleFight.CurFightLay?.watched) GlobalRef.BattleSwitch.Change2Home(); // a replay ends
    if (button === ui.btnHome) return this.#goHome();
    if (button === ui.btnAutoHuting) return this.#goToBattle();
    if (button === ui.btnRelic && GlobalRef.l_tongyu1.FuncOp()) send(Cmd.commandSlots, { optype: COMMAND_SLOTS });
    openEntry(button.name, button.label);
  }

  /** Invitations stand beside a few events, and wait while the drawer of many lies where they stand. */
  placeHints() {
    if (!this.view) return;
    const { boxHints, btnTipTeamArena } = this.ui;
    const { isInAct, mapActID } = MapSwitchUtils;
    const { drawerOpen, skyTaken } = GlobalRef.s_HDEntry;
    const atHome = isInAct(InsMapType.IMT_ZhuCheng);
    const place = HINTS[mapActID];
    const beside = isInAct(InsMapType.IMT_WuJing) ? 6 : 102; // the trial has no button for itself
    set<Node>(boxHints, place ?? IN_FIGHT);
    btnTipTeamArena.x = beside;
    if (atHome) boxHints.x = Math.max(boxHints.x, skyTaken);
    boxHints.visible = !(atHome && drawerOpen);
    this.chat?.dock(place ? undefined : { x: CHAT.x, y: layers.main.height - CHAT.foot });
  }
  #goToBattle() {
    if (GlobalRef.BattleSwitch.HomeMode) {
      GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ESoundNames_ZHENGZHAN);
      this.#flare();
    }
    GlobalRef.BattleSwitch.Turn2Combat();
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
    s_QiYu.AutoChk(1);
    GlobalRef.BattleSwitch.GoHome(true);
    if (!s_KF_City.isOpen) return;
    s_Sound.ChkPlayVoic();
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
    if (show && offer) GlobalRef.LayChooseBuf.AutoSel(offer);
  }
  OpenTeamRaceFromTip(show: boolean) {
    if (this.view) this.ui.btnTipTeamArena.visible = show;
  }

  #powerChanged() {
    const now = GlobalData.GetFScore();
    const before = this.m_OldScrore;
    this.m_OldScrore = now;
    if (!before) this.m_ScoreTimeBegin = clock.now;
    else if (now > before && clock.now - this.m_ScoreTimeBegin > QUIET_MS && !GlobalRef.s_CardBagMgr.isOpen) {
      this.#untold ??= before;
      this.#tellRise();
    }
  }
  /** Not before he has read what his new level brings: the banner would lie on it. */
  #tellRise = () => {
    if (GlobalRef.s_LevUpMgr.isOpen) return clock.once(LOOK_AGAIN_MS, this, this.#tellRise);
    const before = this.#untold;
    if (before === undefined) return;
    this.#untold = undefined;
    if (this.m_OldScrore > before) GlobalRef.TipsCPChange.showCPChange(before, this.m_OldScrore);
  };
}
function unlockHome() {
  layers.main.mouseEnabled = true;
}
