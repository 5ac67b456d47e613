// The controls over every battle: its speed, pause and skip; and on the idle stage, what the heroes bring in.
import { TblQuanju, TplSkipBattle, TplStageBoss } from '#gen/tables';
import { zhandou3UI } from '#gen/ui';
import {
  type CmdIn,
  clock,
  combatTimer,
  FlowTextUtils,
  FmtDateMs,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  InsMapType,
  LT,
  MapSwitchUtils,
  MgrCmn,
  once,
  PlatformInterface,
  playerFlag,
  ResTypeEm,
  ResUtils,
  row,
  send,
  TipBox,
} from '#kit';
import { TipsStageBoss } from './bosses.ts';
import { PanelCombatBuff } from './buffs.ts';
import { Hunt } from './Hunt.ts';
import { LayADTip } from './LayADTip.ts';
import { LayJieSuan } from './LayJieSuan.ts';

/**
 * Runs the controls that stay on screen in every battle, and the claim of idle earnings. Speed and
 * pause work by changing the shared combatTimer, so they reach whatever battle runs on it. A map
 * change passes through #adjust, which picks the buttons for the new place and resets pause and
 * damage. On the idle stage a repeating tick redraws time and chest from Hunt, ChkEng sends the
 * claim, and the answer 7.15 opens LayJieSuan. Setters and update methods store their values even
 * without a view, and DrawUI brings the screen up to date later.
 */
const Ask = { idle: 0, quick: 1, fight: 2 };
const SPEEDS = [2, 4],
  QUICK_LEVEL = 15,
  QUICK_MS = 7_200_000,
  ENERGY = 17,
  HP_WIDTH = 435,
  CHEST = '11008';
/** Where a boss shows what is left of him in percent. */
const PERCENT: readonly number[] = [
  InsMapType.IMT_ClanBoss,
  InsMapType.IMT_ShiJieBoss,
  InsMapType.IMT_DuoRenBoss,
  InsMapType.IMT_XuanShangBoss,
  InsMapType.IMT_2CityBattle,
];
/** Controls that show in some places only, by the row that says where. */
const PLACES = {
  1: ['boxFightInfo', 'boxBoss'],
  2: ['boxChlgInfoB'],
  3: ['boxHuntTreasure', 'boxRelic1', 'boxRelic2'],
  4: ['imgTargetHP'],
  6: ['boxEndless'],
  10: ['imgPlayed'],
  12: ['boxDmg'],
} as const;

export class MgrGuaJi extends MgrCmn<zhandou3UI> {
  static getMe = once(() => new MgrGuaJi(zhandou3UI));
  override cfg = { fixUI: true };
  disContinue = false;
  /** The skip button of the challenge book. */
  fightBook = false;
  readonly quickHuntReqLev = QUICK_LEVEL;
  #speed = playerFlag('combatSpeed');
  /**
   * Kept apart from the view, so health reported before the view exists is still there when DrawUI
   * runs. Which of the figures is shown depends on the place.
   */
  #target = { now: 0, total: 0, percent: 0 };
  /**
   * The total last shown by DrawTotDmg, from which the next rise is measured.
   */
  #damage = 0;
  #played: { bit: number; round: number; max?: number } | undefined;
  /**
   * Starts at -1, which no chest level equals, so the first tick draws the chest even when it is
   * empty.
   */
  #chest = -1;
  #toldFull = false;
  #hunt = Hunt.getMe();

  override on = this.msgs({
    '7.16': () => this.SyncInfo(),
    '7.15': (ret) => this.#claimed(ret),
    '7.19': ({ ntype, prizes }) => {
      // Only the energy among the prizes counts. With 90 held and two prizes of 10, the sum of 110
      // is compared with the limit, and reaching it exactly already asks. The message then sent
      // repeats the type the server named.
      const energy = ResTypeEm.GetResItemID(ENERGY),
        more = prizes.filter((p) => p.itemid === energy).reduce((n, p) => n + p.itemcount, 0);
      if (GlobalData.CoinRes.OrderEnergy + more >= GlobalID.getVal(596))
        this.#ask(LT(ntype ? 101307 : 101306), () => send('7.14', { opttype: ntype, param: 0 }));
    },
    UIE_MapChanged: () => this.#adjust(),
    UIE_MainPLev: () => this.Redraw(),
    UIE_VipLevChange: () => this.Redraw(),
  });
  override tap = this.taps({
    btnRelic: () => GlobalRef.s_Lord?.TurnOn(),
    btnQuickHunt: () => {
      if (GlobalData.CoinRes.Lev >= QUICK_LEVEL) GlobalRef.s_QHunt?.TurnOn();
      else FlowTextUtils.message(LT(100566) + QUICK_LEVEL + LT(100446));
    },
    boxHuntTreasure: () => {
      // Below level 15, or where the quick hunt is not there, a tap on the chest claims directly.
      if (GlobalData.CoinRes.Lev >= QUICK_LEVEL && GlobalRef.s_QHunt) GlobalRef.s_QHunt.TurnOn();
      else this.ChkEng();
    },
    boxBoss1: () => TipsStageBoss.getMe().autoOpen(),
    btnSpeed: () => {
      // The flag stores a position in SPEEDS and not the speed: 0 means 2, 1 means 4, and the next
      // tap wraps back to 0.
      this.#speed.val = (this.#speed.val + 1) % SPEEDS.length;
      this.#drawSpeed();
    },
    btnPause: () => {
      combatTimer.paused = !combatTimer.paused;
      this.#drawSpeed();
    },
    btnBuff: () => PanelCombatBuff.getMe().TurnOn(),
    btnBack: () => {
      // Set before CheckPlayEnd, so whatever that call runs can already see it.
      this.disContinue = true;
      GlobalRef.s_HandleFight?.getFieldByType(MapSwitchUtils.mapActID)?.CheckPlayEnd();
    },
    btnClose: () => GlobalRef.s_FunEntry?.Change2Home(false),
    btnSkip: () => this.#skip(),
    btnChlg: () => {
      const guide = this.#hunt.stageTpl?.guideBegin;
      // A tutorial that opens this stage replaces the request here; without one the fight is asked
      // for at once.
      if (guide && GlobalRef.s_YinDao?.AddGuide) GlobalRef.s_YinDao.AddGuide(guide);
      else this.ReqZhengZhan();
    },
    btnFormat: () => GlobalRef.MgrFormation?.open(0),
  });

  // what others ask

  get fakeLoadingLev() {
    return GlobalID.getVal(595);
  }
  set hideWLoading(hide: boolean) {
    if (this.view) this.ui.boxHideWLoading.visible = !hide;
  }
  set played(played: { bit: number; round: number; max?: number } | undefined) {
    this.#played = played;
    if (this.view) this.#drawPlayed();
  }
  get GoldEff() {
    return this.#hunt.yieldOf('gold');
  }
  UpdateTarHP(now: number, total: number) {
    Object.assign(this.#target, { now, total });
    this.#drawTarget();
  }
  UpdateClanBossHP(percent: number) {
    this.#target.percent = percent;
    this.#drawTarget();
  }
  /** Asks for the fight of the current stage. */
  ReqZhengZhan() {
    send('7.14', { opttype: Ask.fight });
  }
  /** The row that forbids to skip here. */
  CanSkip() {
    const tpl = row(TplSkipBattle, { id: MapSwitchUtils.mapActID }),
      { Lev } = GlobalData.CoinRes;
    if (!tpl) return undefined;
    // One of the two conditions is enough, and a 0 grants nothing. With cretLev 30 and vipLev 0,
    // level 30 returns undefined, meaning skipping is allowed, while level 29 returns the row. A
    // row with 0 in both forbids it to everyone.
    const allowed = (tpl.cretLev && Lev >= tpl.cretLev) || (tpl.vipLev && GlobalData.VipLev >= tpl.vipLev);
    return allowed ? undefined : tpl;
  }
  DrawLord() {
    if (this.view) this.ui.labRelic.text = '';
  }

  override InitLay() {
    const { ui } = this;
    // Object.entries turns the row ids into strings, hence the conversion back to a number.
    for (const [id, names] of Object.entries(PLACES)) for (const name of names) MapSwitchUtils.bindHideInAct(ui[name], Number(id));
    ui.boxAddCP.visible = false;
    ui.labDmg.text = '0';
  }
  override Opened() {
    this.dot(false, 'RedEm_SomeReward');
    this.#drawSpeed();
    this.#adjust();
    // Twice a second or so, which keeps the displayed seconds from visibly jumping.
    clock.loop(490, this, this.#tick);
  }
  override Closed() {
    clock.clear(this);
    // combatTimer is shared, so a pause left on here would freeze the battles that follow.
    combatTimer.paused = false;
  }
  override DrawUI() {
    this.#drawStage();
    this.#drawBoss();
    this.#drawTarget();
    this.#drawPlayed();
    this.#tick();
  }

  // the idle stage

  SyncInfo() {
    const { huntT, maxHuntT } = this.#hunt;
    // The red dot is raised once at most, when the heroes' time is first found full, and only if
    // this view is not there to show it.
    if (huntT >= maxHuntT && !this.#toldFull) {
      this.#toldFull = true;
      this.dot(!this.view, 'RedEm_SomeReward');
    }
    this.Redraw();
  }
  #tick = () => {
    const { ui } = this,
      { huntT, maxHuntT } = this.#hunt,
      secs = Math.floor(huntT / 1000),
      steps = (row(TblQuanju, { id: 597 })?.desc ?? '')
        .split('|')
        .map((part) => Number(part.split('_')[0]) || 0)
        .sort((a, b) => a - b)
        .slice(0, 3),
      chest = steps.filter((t) => t && secs >= t).length;
    ui.labHuntTime.text = FmtDateMs(LT(101882), huntT, true);
    ui.progHuntT.value = huntT / maxHuntT;
    ui.imgTipRwd.visible = secs >= this.#hunt.interval && ui.boxHuntTreasure.visible;
    // The effect is rebuilt only when the level changes; doing so on each tick would restart its
    // animation over and over.
    if (chest === this.#chest) return;
    this.#chest = chest;
    for (const old of [...ui.imgTrea.children]) old.destroy();
    ResUtils.playSkEffect(ui.imgTrea, chest ? `${CHEST}${chest}` : CHEST, `baozang${chest + 1}`, true);
  };
  #drawStage() {
    const { ui } = this,
      { stageTpl: tpl, finished, preview } = this.#hunt,
      { Lev } = GlobalData.CoinRes,
      ready = !finished && Lev >= (tpl?.bossChlgLev ?? 0);
    ui.listDropItems.array = preview;
    ui.imgChlg.visible = ready;
    ui.btnChlg.disabled = !ready;
    if (!ready && tpl) ui.btnChlg.label = finished ? LT(100468) : tpl.bossChlgLev + LT(100446);
    else ui.btnChlg.label = CHALLENGE;
    ui.labExpEff.text = `经验 ${this.#hunt.yieldOf('exp')}/次`;
    ui.labGoldEff.text = `金币 ${this.#hunt.yieldOf('gold')}/次`;
  }
  #drawBoss() {
    const { ui } = this,
      { boss, stage, info } = this.#hunt,
      tpl = row(TplStageBoss, { id: boss + 1 });
    ui.boxBoss1.visible = tpl !== undefined;
    if (!tpl) return;
    ui.imgBoss.skin = tpl.pic;
    ui.labBossName.text = tpl.name;
    ui.labBossProg.text = `${info?.finishedroundindex ?? 0}/${tpl.chapterID}`;
    // With chapterID 10 the mark appears from stage 11 on, once the boss's own stage is behind the
    // player.
    ui.labBossChlg.visible = tpl.chapterID <= stage - 1;
    ui.htmlBossDesc.html = tpl.desc;
  }
  /** Claims what the heroes brought in, or has them fight two hours at once. */
  ChkEng(type = Ask.idle) {
    const ms = type === Ask.quick ? QUICK_MS : this.#hunt.huntT,
      energy = this.#hunt.yieldOf('energy') * Math.ceil(ms / 1000 / this.#hunt.interval),
      full = GlobalData.CoinRes.OrderEnergy + energy > (GlobalRef.s_SomeMgr?.MaxEnergy ?? Number.POSITIVE_INFINITY),
      { usedCnt, totalCnt } = this.#hunt,
      doubles = type === Ask.idle && PlatformInterface.getMe().CanShowAD && usedCnt < totalCnt,
      claim = () => {
        if (!doubles) return send('7.14', { opttype: type, param: 0 });
        const told = `${LT(101311)}${usedCnt}/${totalCnt}`;
        LayADTip.getMe().AdTip({ name: LT(100573) }, told, (useggtime) => send('7.14', { useggtime, opttype: type, param: 0 }));
      };
    if (!full) return claim();
    this.#ask(type === Ask.quick ? html`${LT(101308)}<br/>${LT(101310)}` : LT(101306), claim);
  }
  #ask(words: Parameters<typeof TipBox.STip>[0], confirm: () => void) {
    TipBox.STip(words, confirm);
  }
  #claimed({ thecode, opttype, items, addgold, addheroexp, totaltime, expdetail }: CmdIn['7.15']) {
    FlowTextUtils.StrErr('7.15', thecode);
    // Other requests are answered by 7.15 too. Fights, type 2, and the newcomer prize, type 5,
    // stop here; the latter is taken up in MgrGuaJiAbove.
    if (thecode || opttype > Ask.quick) return;
    // Without expdetail all three are 0, and LayJieSuan then shows the present experience with no
    // animation.
    const { oldlevel = 0, oldexp = 0, addexp = 0 } = expdetail ?? {},
      won = [
        ...items.map(({ itemid: id, itemcount: cnt }) => ({ id, cnt })),
        { id: ResTypeEm.GetResItemID(1), cnt: addgold },
        { id: ResTypeEm.GetResItemID(8), cnt: addheroexp },
      ];
    LayJieSuan.getMe().GoOpen(
      totaltime,
      oldlevel,
      oldexp,
      addexp,
      won.filter((w) => w.cnt),
    );
  }

  // fights

  #adjust() {
    if (!this.view) return;
    const { ui } = this,
      act = MapSwitchUtils.mapActID,
      fights = act !== InsMapType.IMT_GuaJi,
      book = act === InsMapType.IMT_TiaoZhanShu && this.fightBook;
    // A pause must not carry over into the next place, where its button may be hidden.
    combatTimer.paused = false;
    // Shown in three cases: the Jingji act, a challenge book fight with fightBook set, or an act
    // whose skip row has priv.
    ui.btnSkip.visible = act === InsMapType.IMT_Jingji || book || (!book && Boolean(row(TplSkipBattle, { id: act })?.priv));
    ui.btnBack.visible = act === InsMapType.IMT_WuJing;
    ui.btnBuff.visible = ui.btnPause.visible = fights;
    // The next fight's damage starts from 0, or its first rise would be measured against the old
    // total.
    this.#damage = 0;
    this.#drawSpeed();
  }
  #skip() {
    const field = GlobalRef.s_HandleFight?.getFieldByType(MapSwitchUtils.mapActID);
    if (!field) return;
    const left = GlobalID.getVal(591) - (GlobalRef.s_RaceMgr?.FightTime ?? 0),
      level = GlobalID.getVal(592),
      free =
        !MapSwitchUtils.isInAct(InsMapType.IMT_Jingji) || field.m_IsRep || field.isVideo || left <= 0 || GlobalData.CoinRes.Lev >= level;
    if (free) field.CheckPlayEnd();
    else FlowTextUtils.message(level + LT(100401) + GlobalID.getVal(591) + LT(100402));
  }
  #drawSpeed() {
    // Set before the view check, so the speed holds without a view too. A stored position outside
    // the table falls back to the first speed.
    combatTimer.scale = SPEEDS[this.#speed.val] ?? SPEEDS[0]!;
    if (!this.view) return;
    this.ui.btnSpeed.label = `${combatTimer.scale}倍速`;
    this.ui.btnPause.label = combatTimer.paused ? '继续' : '暂停';
  }
  #drawTarget() {
    if (!this.view) return;
    const { now, total, percent } = this.#target,
      inPercent = PERCENT.includes(MapSwitchUtils.mapActID);
    this.ui.labTargetHP.text = inPercent ? `${percent}%` : `${now}/${total}`;
    // The bar keeps a width of at least 1, and a total of 0 divides by 1. Half the health gives
    // 217.5 of 435.
    this.ui.progTargetHP.width = Math.max(1, HP_WIDTH * (inPercent ? percent / 100 : now / (total || 1)));
  }
  /** What was done since the last time rises over the sum. */
  DrawTotDmg() {
    const total = GlobalRef.s_HandleFight?.getFieldByType(MapSwitchUtils.mapActID)?.totalDmg;
    if (!this.view || total === undefined) return;
    const { boxAddCP, labAddCP, labDmg } = this.ui,
      before = this.#damage,
      state = { shown: before };
    // From 300 to 450, the label shows +150 while the sum counts up over a second. The new total
    // is stored at once, so a hit during that count is measured from 450 and not from the number
    // on screen.
    this.#damage = total;
    clock.stop(boxAddCP);
    clock.stop(labDmg);
    boxAddCP.visible = total > before;
    // With no rise the sum is written plainly, since the tween that was stopped above may have
    // left it halfway.
    if (total <= before) return void (labDmg.text = String(total));
    labAddCP.text = `+${total - before}`;
    boxAddCP.y = 40;
    clock.tween<typeof boxAddCP>(boxAddCP, { y: 2 }, 600);
    clock.once(1600, boxAddCP, () => (boxAddCP.visible = false), { key: 'hide' });
    clock.tween(state, { shown: total }, 1000, { update: () => (labDmg.text = String(Math.ceil(state.shown))) });
  }
  #drawPlayed() {
    const { boxRound, labPlayed, labRes } = this.ui,
      { bit = 0, round = 0 } = this.#played ?? {};
    boxRound.dataSource = this.#played;
    labPlayed.text = round ? String(round) : '';
    labRes.text = bit ? '胜' : '';
  }
}
/**
 * Can stand below the class because #drawStage reads it only when called, after the module has
 * loaded. A static initialiser that used it would throw.
 */
const CHALLENGE = '挑战首领';
