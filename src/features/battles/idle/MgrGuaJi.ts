// The controls over every battle: its speed, pause and skip; and on the idle stage, what the heroes bring in.
import { zhandou3UI } from '#gen/ui';
import {
  Cmd,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  LT,
  MAIN,
  MapSwitchUtils,
  MgrCmn,
  once,
  send,
  sendOnce,
  set,
  stageMgr,
  TimerMode,
  TimerOfSvr,
  TipBox,
} from '#kit';
import { TipsStageBoss } from './bosses.ts';
import { checkPossiblePrize, claimIncome, showClaimed } from './claims.ts';
import { Hunt } from './Hunt.ts';
import { MgrQFight, QUICK_LEVEL } from './MgrQFight.ts';
import { CanSkip, Pace, skip, watched } from './Pace.ts';
import { PanelCombatBuff } from './PanelCombatBuff.ts';
import { Ask } from './rules.ts';
import { StagePanel } from './StagePanel.ts';
import { type Played, Tally } from './Tally.ts';

/** Asks the server for the heroes in the lord's command slots. */
const COMMAND_SLOTS = 4;
/** Global value: up to this level the loading screen takes its time. */
const FAKE_LOADING = 595;
/** Before the player gives up a run of the endless trial. */
const LAST_WORD = '放弃后本次试炼结束，下次从起始关重新开始；点“返回”离开，试炼会继续进行。是否放弃？';
/** Controls that show in some places only, by the row that says where. */
const PLACES = {
  1: ['boxFightInfo', 'boxBoss', 'boxHead'],
  2: ['boxChlgInfoB'],
  3: ['boxHuntTreasure'],
  4: ['imgTargetHP'],
  6: ['boxEndless'],
  10: ['imgPlayed'],
  12: ['boxDmg', 'imgDmg1'],
} as const;
const mayHuntQuickly = () => GlobalData.CoinRes.Lev >= QUICK_LEVEL;

export class MgrGuaJi extends MgrCmn<zhandou3UI> {
  static getMe = once(() => new MgrGuaJi(zhandou3UI));
  override cfg = { fixUI: true };
  /** The player gives up, until he is elsewhere. */
  disContinue = false;
  readonly quickHuntReqLev = QUICK_LEVEL;
  /** The player was told that his chest is full. */
  m_TipMHuntT = false;
  m_HideLoading = false;
  readonly m_HuntTimer = set(new TimerOfSvr(TimerMode.Up, true, ''), { ListenFun: (ms: number) => this.RunTime(ms) });
  readonly #hunt = Hunt.getMe();
  readonly #tally = new Tally();
  #stage: StagePanel | undefined;
  #pace: Pace | undefined;
  /** The fight whose damage stands above. */
  #summed: ReturnType<typeof watched>;

  override on = this.msgs({
    '7.16': () => this.SyncInfo(),
    '7.15': showClaimed,
    '7.19': checkPossiblePrize,
    '7.11': () => this.#pace?.ToggleZanTing(false), // a pause ends with the fight before
    UIE_MapChanged: () => this.MapChanged(),
    UIE_MainPLev: () => this.Redraw(),
    UIE_VipLevChange: () => this.Redraw(),
  });
  override tap = this.taps({
    btnRelic: () => {
      const { s_Lord } = GlobalRef;
      if (s_Lord.Acting) s_Lord.setWaitOpenLeadroleId(s_Lord.Acting.index);
      s_Lord.TurnOn();
    },
    btnQuickHunt: () =>
      mayHuntQuickly() ? MgrQFight.getMe().TurnOn() : FlowTextUtils.message(LT('快速战斗#100566') + QUICK_LEVEL + LT('级开启')),
    boxHuntTreasure: () => (mayHuntQuickly() ? MgrQFight.getMe().TurnOn() : claimIncome()),
    boxBoss1: () => TipsStageBoss.getMe().autoOpen(),
    btnSpeed: () => this.#pace?.ChangeSpeed(),
    btnPause: () => this.#pace?.ToggleZanTing(),
    btnBuff: () => PanelCombatBuff.getMe().TurnOn(),
    btnBack: () => TipBox.STip(LAST_WORD, () => MapSwitchUtils.isInAct(InsMapType.IMT_WuJing) && this.EndFight()),
    btnClose: () => watched()?.Leave(stageMgr.openResult !== undefined), // whoever leaves a result has read it
    btnSkip: () => {
      this.#pace?.ToggleZanTing(false);
      skip();
    },
    btnChlg: () => this.challenge(),
    btnFormat: () => {
      this.OpenZhenRong();
      if (GlobalRef.l_tongyu1.FuncOp()) send(Cmd.commandSlots, { optype: COMMAND_SLOTS });
    },
  });

  // the idle stage

  ChkEng = claimIncome;
  get maxHuntT() {
    return this.#hunt.maxHuntT;
  }
  get ExpEff() {
    return this.#hunt.yieldOf('expEff');
  }
  get GoldEff() {
    return this.#hunt.yieldOf('goldEff');
  }
  get CardExpEff() {
    return this.#hunt.yieldOf('cardExpEff');
  }
  get EnergyEff() {
    return this.#hunt.yieldOf('energyEff');
  }
  get PrestEff() {
    return this.#hunt.yieldOf('prestEff');
  }
  SyncInfo() {
    const { elapsed, maxHuntT } = this.#hunt;
    if (elapsed >= maxHuntT && !this.m_TipMHuntT) {
      this.m_TipMHuntT = true;
      this.dot(!this.view, 'RedEm_SomeReward');
    }
    this.Redraw();
  }
  RunTime(elapsed: number) {
    const time = this.#stage?.RunTime(elapsed);
    const { lay } = MgrQFight.getMe();
    if (lay) lay.boxYields.ui.labAfkTime.text = time ?? '';
  }
  /** The current stage is fought, once all is said, or the player learns what that takes. */
  challenge() {
    const { lacksLevel, stageTpl } = this.#hunt;
    if (lacksLevel) return this.showWayUp();
    const guide = stageTpl?.guideBegin;
    if (!guide || !GlobalRef.s_YinDao.AddGuide(guide, () => this.ReqZhengZhan())) this.ReqZhengZhan();
  }
  /** Asks for the fight of the current stage; before some, the player looks at his line-up, and that asks. */
  ReqZhengZhan() {
    const fight = () => sendOnce(Cmd.campaign, { opttype: Ask.AOT_ELITEFIGHT }, 'fight');
    if (this.#hunt.stageTpl?.format) GlobalRef.s_FormationMgr.Open(MAIN, fight);
    else fight();
  }
  /** Points a player who cannot pass the next stage to what makes him rise, and says so where that waits for his level. */
  showWayUp() {
    const { lacksLevel, stage, lost } = this.#hunt;
    if (!this.view || !(lacksLevel || stage === lost)) return;
    const quick = mayHuntQuickly() && MgrQFight.getMe().times.freeLeft > 0;
    const { btnQuickHunt, boxHuntTreasure } = this.ui;
    const way = quick ? '进行快速战斗' : '领取挂机收益';
    if (lacksLevel) FlowTextUtils.message(`等级达到${lacksLevel}级后可挑战，${way}可获得经验`);
    GlobalRef.SysTipBubble.tip(this.view, quick ? btnQuickHunt : boxHuntTreasure, '这里可获得经验');
  }
  /** Only to arrange his line-up. */
  OpenZhenRong() {
    GlobalRef.s_FormationMgr.Open(MAIN);
  }
  DrawLord() {
    this.#stage?.DrawLord();
  }

  // fights

  CanSkip = CanSkip;
  get fakeLoadingLev() {
    return GlobalID.getVal(FAKE_LOADING);
  }
  get hideWLoading() {
    return this.m_HideLoading;
  }
  set hideWLoading(hide: boolean) {
    this.m_HideLoading = hide;
    if (this.view) this.ui.boxHideWLoading.visible = !hide;
  }
  set played(played: Played | undefined) {
    this.#tally.m_Played = played;
    this.#tally.drawPlayed();
  }
  UpdateTarHP(now: number, total: number) {
    set(this.#tally, { m_NowHP: now, m_TotHp: total }).drawTarget();
  }
  UpdateClanBossHP(percent: number | undefined) {
    set(this.#tally, { m_ClanBossHP: percent }).drawTarget();
  }
  DrawTotDmg() {
    const field = watched();
    if (!field) return;
    if (field !== this.#summed) this.#tally._prevDmg = field.totalDmg; // to come to another fight is no blow
    this.#summed = field;
    this.#tally.DrawTotDmg(field.totalDmg);
  }
  /** Gives the running fight up; between two waves, the one that comes. */
  EndFight() {
    this.disContinue = true;
    watched()?.CheckPlayEnd();
  }

  // the view

  override InitLay() {
    const { ui } = this;
    this.#stage = new StagePanel(ui);
    this.#pace = new Pace(ui);
    this.#tally.attach(ui);
    ui.boxHideWLoading.visible = !this.m_HideLoading;
    for (const [id, names] of Object.entries(PLACES)) for (const name of names) MapSwitchUtils.bindHideInAct(ui[name], Number(id));
    GlobalRef.LayRewardsBuf.SetStage();
    this.dot(false, 'RedEm_SomeReward');
  }
  override Opened() {
    this.MapChanged();
  }
  override Closed() {
    this.m_HuntTimer.EndRun();
    this.#pace?.ToggleZanTing(false);
  }
  override DrawUI() {
    this.m_HuntTimer.StartRun(this.#hunt.elapsed);
    this.#stage?.DrawStage();
    this.DrawLord();
  }
  MapChanged() {
    this.disContinue = false;
    this.#pace?.AdjLay();
    this.#tally.drawTarget();
    this.DrawLord();
  }
}
