// The champions of the player's own server: everybody, then the best 32, then the last four.
import type { CmdIn, Id, pbClVersusInfo, pbFightResult } from '#gen/net';
import { TplChapionShip } from '#gen/tables';
import { guanjunsaiUI } from '#gen/ui';
import {
  arenaRobot,
  askOnce,
  ChatDefine,
  Cmd,
  DAY,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  isUnlocked,
  LT,
  ModelDefine,
  momentIn,
  momentText,
  once,
  PlatformInterface,
  rows,
  send,
  showFigure,
  sorted,
  stageMgr,
  type TextName,
} from '#kit';
import { Championship, type Now, standing, TIME_LEFT } from './Championship.ts';
import { LayGuanJunRec, type Live, type Past, type Phase } from './LayGuanJunRec.ts';
import { ManagerBarrageChild } from './ManagerBarrageChild.ts';
import { titleOf } from './Match.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32 } from './PanelChapionTop32.ts';
import { ServerBets } from './ServerBets.ts';
import { ServerStandings } from './ServerStandings.ts';
import { matchOf, stageName } from './serverMatch.ts';

/**
 * The position is the roundperiod of the server, so the order must stay, and GUESSING has to point
 * at the second entry.
 */
const PHASES: readonly TextName[] = ['准备阶段', '竞猜阶段', '战斗阶段'];
const GUESSING = 1;
/**
 * Stage 0 is the selection and has no tree. Board rounds count from 0, so this is also what has to
 * be added to turn a board round into a stage.
 */
const TOP32 = 1;
const TOP4 = 2;
/** The global value of the points for a victory. */
const POINTS = 77;
/** The line-up that fights. */
const LINE_UP = 1;
/** Where the player's own match is told; the other pairing is open for bets. */
const OWN: readonly number[] = [0, 2];

/**
 * The state comes in by messages: whether it is open, the round, the player's match and the fights
 * of the tree. #changed spreads it to the bets, the preview and the screens.
 */
export class MgrGuanJun extends Championship<guanjunsaiUI> {
  static getMe = once(() => new MgrGuanJun(guanjunsaiUI, { father: 's_PK1Mgr', box: 'boxContain', index: 1 }));
  override fun = FunctionID.FID_Guanjunsai;
  protected override readonly time = this.clock('labTime', TIME_LEFT, this.ticks);
  protected override readonly battle = InsMapType.IMT_GuanJunSai;
  override readonly comments = ManagerBarrageChild.getMe();
  protected override readonly channel = ChatDefine.ChatDefine_SingleWorldDanMu;
  readonly #bets = ServerBets.getMe();
  readonly #standings = ServerStandings.getMe();
  #open = false;
  /**
   * In server seconds; it is compared with SvrSecs and serves as the end of the countdown while
   * the tournament is closed.
   */
  #opens = 0;
  /** It has begun, and the player has not been told yet. */
  #news = false;
  #data: CmdIn['16.49'] | undefined;
  #match: pbClVersusInfo | undefined;
  /** Fights are told by stages: each says its group, and only the last stage has none. */
  #stages = new Map<number, readonly pbClVersusInfo[]>();
  /** The one that was asked for last. */
  #looked = TOP32;
  /** What becomes of the fight that was asked for. */
  #watch: (record: pbFightResult) => unknown = () => undefined;
  #season = '';
  /** Whose figure stands on the screen. */
  #stands: string | undefined;

  override on = this.msgs({
    '16.54': ({ open, nextopentime }) => {
      // This has to read the old #open, so it stands before the next line. Going from closed to
      // open makes news; a repeated message while open keeps news that was not told yet, but makes
      // none; closing drops it.
      this.#news = open && (this.#news || !this.#open);
      [this.#open, this.#opens] = [open, nextopentime];
      // The round of a finished tournament must not pass for that of the next one: running stays
      // false after the next opening until fresh data is there.
      if (!open) this.#data = undefined;
      this.#changed();
      this.#greet();
    },
    '16.49': (data) => {
      this.#data = data;
      if (this.isOpen) this.#standings.refresh(); // each round may bring another leader
      this.#changed();
      PanelChapionTop32.getMe().follow();
    },
    '16.53': ({ infos }) => {
      // The pairing with index 0 is preferred to that with index 2, whatever order they come in.
      // If there is neither, the match is cleared and the button answers that he has none.
      this.#match = sorted(infos, ({ index }) => index).find(({ index }) => OWN.includes(index))?.versusInfo ?? undefined;
      this.#changed();
    },
    '16.59': ({ results }) => {
      const match = this.#match;
      // The result is written into the stored match. If none of the results belongs to it, find
      // gives undefined, which Object.assign ignores, and the match stays as it was.
      if (match)
        Object.assign(
          match,
          results.find(({ fightid }) => fightid === match.fightid),
        );
      this.#changed();
    },
    '16.81': ({ texts }) => this.comments.start(texts.map((desc) => ({ desc }))),
    '16.46': ({ infos }) => this.isOpen && this.#listOwn(infos),
    '16.51': ({ infos }) => {
      const [first] = infos;
      // Group 3 in the first fight files the answer under TOP32, group 0 under TOP4. An empty
      // answer names no group, so it is filed under the stage that was asked for last.
      this.#stages.set(first ? (first.group ? TOP32 : TOP4) : this.#looked, infos);
      PanelChapionTop32.getMe().Redraw();
    },
    '16.52': ({ errcode, fightrecord }) => !errcode && fightrecord && this.#watch(fightrecord),
    // Both depend on what is known of the player, so they are tried again here; #greet does
    // nothing if the news has been told.
    UIE_ConInited: () => {
      this.#announce();
      this.#greet();
    },
  });
  override tap = this.taps({
    ...this.commenting,
    // The function is read again at each redraw request, so the view follows #match when another
    // one is stored.
    btnMyRace: () => LayGuanJunRec.getMe().Show(() => this.#own) || FlowTextUtils.messageLocal('您当前没有比赛#101191'),
    btnQuiz: () => this.#bets.open(),
    btnTop: () => PanelChapionTop32.getMe().open(this.#bracket),
    btnFormat: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    btnRecord: () => askOnce(Cmd.championRecords, {}),
    btnRank: () => this.#standings.open(),
    btnDazen: () => this.#standings.visit(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 2),
  });

  // what goes on

  override Opened() {
    super.Opened();
    this.#standings.refresh();
    GlobalRef.s_RaceMgr.askState(); // it knows the days of the season
  }
  /**
   * The opening and the round come in separate messages, and between the two there is nothing to
   * show yet.
   */
  override get running() {
    return this.#open && this.#data !== undefined;
  }
  /**
   * Without data this is 0, the same number as the selection, so it does not tell whether the
   * tournament runs.
   */
  get stage() {
    return this.#data?.clperiod ?? 0;
  }
  override get guessing() {
    return this.running && this.#data?.roundperiod === GUESSING;
  }
  /** What goes on in the matches of this round. */
  get live(): Phase | undefined {
    return this.running && this.#data ? { name: this.#phase, ends: this.#data.nextroundperiodtime } : undefined;
  }
  override get now(): Now {
    const data = this.#data;
    // While closed, or open without round data, the countdown goes to #opens.
    if (!this.running || !data) return { stage: 0, title: LT('冠军赛尚未开启'), phase: LT('距下次开启'), ends: this.#opens, tip: '' };
    // The screen keeps stage 0 for "not open", and players count rounds from 1. So clperiod 1 with
    // roundindex 2 becomes stage 2 and round 3, while name and tip still go by the server's
    // number.
    const { clperiod: stage, roundindex, nextroundperiodtime: ends, isjoin } = data;
    const name = stageName(stage);
    return {
      stage: stage + 1,
      title: titleOf(name, roundindex + 1),
      phase: this.#phase,
      ends,
      own: standing(LT('正在参加|已被淘汰#100184'), isjoin, name),
      tip: LT('海选赛每场胜利可获得冠军积分，积分前32名晋级32强赛|32…').split('|')[stage] ?? '',
    };
  }
  get #phase() {
    // Without data the first phase is assumed; a number beyond the list gives an empty text.
    const phase = PHASES[this.#data?.roundperiod ?? 0];
    return phase ? LT(phase) : '';
  }
  #changed() {
    // Tested on each change, so the bets are closed by whichever message ends the guessing,
    // including the one that closes the tournament.
    if (!this.guessing) this.#bets.end();
    this.#announce();
    this.Redraw();
    LayGuanJunRec.getMe().Redraw();
  }
  /** On the home screen, from a day before it opens. */
  #announce() {
    // The opening must be ahead and less than a day off: 23 hours count, exactly one day does not
    // yet.
    const soon = this.#opens > GlobalData.SvrSecs && this.#opens - GlobalData.SvrSecs < DAY;
    GlobalRef.LayACPreview.SetVis(this.#open || soon, this, FunctionID.FID_Guanjunsai, this.#open ? 0 : this.#opens);
  }
  /** Whoever comes in while it runs is told as soon as it is known whether he may take part. */
  #greet() {
    // The news is kept while the feature is locked, and a later call can still deliver it.
    if (!this.#news || !isUnlocked(FunctionID.FID_Guanjunsai)) return;
    this.#news = false;
    PanelChapionOpen.getMe().Open({
      // Asked again when the invitation is due: by then the tournament may have closed, or the
      // player may have found it himself.
      isNews: () => this.#open && !this.isOpen,
      title: '冠军赛',
      words: LT('冠军赛已开启，参与即可获得丰厚奖励！'),
      rewards: rows(TplChapionShip).at(-1)?.showRwd ?? [],
      go: () => this.TurnOn(),
    });
  }
  /** The days of the season, which the arena knows. */
  SetOpenTime(left: number) {
    // What comes in is the time left, so it is turned into a moment at once. The first day is six
    // days before the last: an end on the 14th gives the 8th to the 14th, seven days with both
    // counted.
    const end = momentIn(left - 10);
    const day = (secs: number) => momentText(LT('[momo]月[dd]日#102141'), secs);
    this.#season = `${LT('赛季时间：')}${day(end - 6 * DAY)}-${day(end)}`;
    this.Redraw();
  }
  override DrawUI() {
    super.DrawUI();
    const { ui } = this;
    this.#drawBest();
    ui.labTipTime.text = `${this.#season} ${LT('赛季第&0&天至第&1&天开赛', 2, 5)}`;
    // His own match can be opened only while the tournament runs; the old one stays in #match but
    // is out of reach of the button.
    ui.btnMyRace.disabled = !this.running;
  }
  /** The best of the last tournament stands there. */
  #drawBest() {
    const { first } = this.#standings;
    // The standings may not have come yet; the figure that stands there is left alone.
    if (!first) return;
    // An entry without an onlyid is a robot, whose name and figure come from arenaRobot and not
    // from the entry.
    const bot = first.onlyid ? undefined : arenaRobot(first.botid);
    const name = bot?.name ?? first.name;
    // DrawUI runs with every message, so the figure is set up again only when the name has
    // changed.
    if (name === this.#stands) return;
    this.#stands = name;
    this.ui.labBest.text = `榜首：${PlatformInterface.getMe().unSrvName(name)}`;
    const figure = bot
      ? ModelDefine.GetUIModel(bot.card[0]?.id ?? 0)
      : FeatureUtils.getCosUIModel(first.bodyId || first.headId, true, first.titleId);
    showFigure(this.ui.Model, figure);
  }

  // matches

  get #own(): Live | Past | undefined {
    // Taken at each call: after the tournament the phase is missing, the spread adds nothing, and
    // the match is shown as a past one without a line-up to change.
    const { live: phase } = this;
    const match = this.#match && matchOf(this.#match, this.stage);
    return match && { match, asks: Cmd.championLineUps, ...(phase && { phase, lineUp: LINE_UP }) };
  }
  get #bracket(): Bracket {
    const matches = (round: number, group: number) => {
      // Undefined means that this stage has not been answered yet, while an empty list means an
      // answer without fights in this group.
      const all = this.#stages.get(round + TOP32)?.filter((one) => one.group === group);
      // The place is counted after sorting by groupindex, so it runs from 0 without gaps even
      // where the indexes do not.
      return all && sorted(all, ({ groupindex }) => groupindex).map((one, place) => ({ ...matchOf(one, round + TOP32), place }));
    };
    return {
      rounds: [
        { name: LT('32强'), groups: ['第一组', '第二组', '第三组', '第四组'], players: 8 },
        { name: LT('4强'), groups: [''], players: 4 },
      ],
      first: this.stage > TOP32 ? 1 : 0,
      ask: (round) => {
        // Noted before sending, since an empty answer can be filed by this alone.
        this.#looked = round + TOP32;
        send(Cmd.championRound, { period: this.#looked });
      },
      // The groups of the 32 are numbered from 1, so page 0 asks for group 1. The last four have
      // group 0.
      matches: (round, n) => matches(round, round ? 0 : n + 1),
      // Without a winner there is no fight to look at yet.
      look: (match) =>
        match.winner === undefined
          ? FlowTextUtils.messageLocal('该场比赛暂无战斗记录')
          : LayGuanJunRec.getMe().Show(() => ({ match, asks: Cmd.championLineUps })),
    };
  }
  watch(fightid: Id, statistics: boolean) {
    const { s_Video, MgrFightStatic } = GlobalRef;
    // If the question is not sent, #watch keeps its earlier purpose, which the answer still under
    // way may need.
    if (!askOnce(Cmd.championReplay, { fightid }, 'champions fight')) return;
    // The answer holds just the record and not what it was wanted for, so the choice between
    // statistics and replay is stored here for message 16.52.
    this.#watch = stageMgr.uponAnswer((record) => (statistics ? MgrFightStatic.OpenStatic(record) : s_Video.watch(record)));
  }
  #listOwn(infos: CmdIn['16.46']['infos']) {
    const points = [`${LT('积分#100782')}+${GlobalID.getVal(POINTS)}`, true] as const;
    // The latest stage comes first, and within it the latest round.
    const own = sorted(
      infos,
      ({ period }) => -period,
      ({ round }) => -round,
    );
    // The notes stand by side: a winside of 0 puts the points at the first side, 1 at the second,
    // and any other number at neither.
    PanelChapionReport.getMe().OpenLay(
      '我的战绩',
      own.map((one) => ({
        match: matchOf(one, one.period),
        notes: one.winside ? [undefined, one.winside === 1 ? points : undefined] : [points],
      })),
    );
  }
}
