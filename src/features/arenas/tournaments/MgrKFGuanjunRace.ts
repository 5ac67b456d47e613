// The champions of all servers: once a week everybody, then the best 64, then the last eight.
import type { CmdIn, stCrsChampionBriefing, stCrsChampionGroupInfo, stCrsChampionLog } from '#gen/net';
import { TplCsChapion, TplOnlineAct } from '#gen/tables';
import { kuafuguanjunsaiUI } from '#gen/ui';
import {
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
  mayEnter,
  momentIn,
  once,
  row,
  rows,
  showFigure,
  sorted,
  type TextName,
  TimerMode,
  TimerOfSvr,
  weeklyRun,
} from '#kit';
import { Championship, type Now, standing, TIME_LEFT } from './Championship.ts';
import { CrossBets } from './CrossBets.ts';
import { CrossStandings } from './CrossStandings.ts';
import { Ask, ask, loggedOf, pairingOf, shortId, stageName, wants, watch } from './crossMatch.ts';
import { LayGuanJunRec, type Live, type Past, type Phase } from './LayGuanJunRec.ts';
import { type Match, titleOf } from './Match.ts';
import { MgrBarrage } from './MgrBarrage.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32 } from './PanelChapionTop32.ts';

/**
 * Here the phases count from 1. A number that is missing gives an empty phase in the title.
 */
const PHASES: Readonly<Record<number, TextName>> = { 1: '准备阶段', 2: '竞猜阶段', 3: '战斗阶段' };
const GUESSING = 2;
const FIGHTING = 3;
/**
 * Milliseconds to wait before the server is asked again about a phase that should be over.
 */
const AGAIN = 500;
/**
 * The stages count upwards from here; 0 is before the start, and from DONE on nothing runs any
 * more.
 */
const QUALIFYING = 1;
const TOP64 = 2;
const TOP8 = 3;
const DONE = 4;
/** The row of its opening hours. */
const GAMEPLAY = 2;
/** The global value of the points for a victory. */
const POINTS = 495;
const LINE_UP = 2;
const MODEL = 107_151;
/**
 * The position is the group, counted from 0; questions and keys for the server's groups use one
 * more.
 */
const GROUPS = ['一组', '二组', '三组', '四组', '五组', '六组', '七组', '八组'];

/**
 * The server tells the round in 31.92, while the weekly hours come from weeklyRun; running needs
 * both. When a phase or the wait for the opening ends, the round is asked for again, and its
 * answer redraws everything.
 */
export class MgrKFGuanjunRace extends Championship<kuafuguanjunsaiUI> {
  static getMe = once(() => new MgrKFGuanjunRace(kuafuguanjunsaiUI));
  protected override readonly time = this.clock('labTime', TIME_LEFT, this.ticks);
  protected override readonly battle = InsMapType.IMT_KF_Guanjunsai;
  override readonly comments = MgrBarrage.getMe();
  protected override readonly channel = ChatDefine.ChatDefine_KuaFuDanMu;
  readonly #bets = CrossBets.getMe();
  readonly #standings = CrossStandings.getMe();
  #data: CmdIn['31.92'] | undefined;
  /** When the present phase ends, in seconds. */
  #ends = 0;
  /** Until it opens, whether the player looks on or not. */
  readonly #opening = new TimerOfSvr(TimerMode.Down);
  /**
   * Kept as it was told and turned into a match at each call of #own, so that the phase beside it
   * is the present one.
   */
  #match: CmdIn['31.99'] | undefined;
  /**
   * By stage and group, such as "2_3", so that pages already answered can be shown again at once.
   */
  readonly #groups = new Map<string, readonly stCrsChampionGroupInfo[]>();
  /** The fight that was shown by itself. */
  #seen: Match['id'] = 0;

  override on = this.msgs({
    '31.92': (data) => {
      this.#data = data;
      // timeval is a time left, which is right only at the moment of arrival, so it is made into a
      // fixed moment here, before the redraws that read it.
      this.#ends = momentIn(data.timeval);
      this.#announce();
      this.Redraw();
      LayGuanJunRec.getMe().Redraw();
      PanelChapionTop32.getMe().follow();
      // Such an answer has no countdown that could run out and ask again. Each one leads to
      // another question half a second later, until time is left again.
      if (this.isOpen && this.running && data.timeval <= 0) this.untilClosed.once(AGAIN, () => ask(Ask.main)); // a moment too early
    },
    '31.99': (told) => this.isOpen && this.#show(told),
    '31.94': ({ stage, group, infos }) => {
      // The key must be built just as in keyOf below, or the tree will not find its page.
      this.#groups.set(`${stage}_${group}`, infos);
      PanelChapionTop32.getMe().Redraw();
    },
    '31.93': ({ infos }) => this.isOpen && this.#listOwn(infos),
    '31.117': ({ _info }) => this.#notice(_info?.itemid ?? 0),
    '2.47': () => this.#announce(),
    '28.29': () => {
      this.#announce();
      this.Redraw(); // its day is over
    },
  });
  override tap = this.taps({
    ...this.commenting,
    // This merely asks; the match is opened by #show when 31.99 arrives, which can also answer
    // that there is none.
    btnMyRace: () => wants(Ask.own),
    btnQuiz: () => this.#bets.open(),
    btnTop: () => PanelChapionTop32.getMe().open(this.#bracket),
    btnFormat: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    btnRecord: () => wants(Ask.records),
    btnRank: () => this.#standings.open(),
    btnDazen: () => this.#standings.visit(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 6),
  });

  // what goes on

  override MgrInit() {
    super.MgrInit();
    // The opening is not announced by the clock of the screen, which needs the player to look. At
    // zero the preview is renewed and the first round data is asked for.
    this.#opening.ListenFun = (left) => {
      if (left > 0) return;
      this.#announce();
      ask(Ask.main);
    };
  }
  get funcOpen() {
    // The day must be past the one in the table: with openDay 7 it is day 8, which is why CanOpen
    // names openDay + 1.
    return GlobalData.SvrOpenDay > (row(TplOnlineAct, { id: GAMEPLAY })?.openDay ?? 0);
  }
  override get running() {
    const { actstage = 0 } = this.#data ?? {};
    // Even within the opening hours it is over once the server says DONE, and old data counts for
    // nothing once the hours have ended.
    return actstage > 0 && actstage < DONE && weeklyRun(GAMEPLAY).open;
  }
  override get guessing() {
    return this.running && this.#data?.roundstage === GUESSING;
  }
  override CanOpen() {
    const { openDay = 0 } = row(TplOnlineAct, { id: GAMEPLAY }) ?? {};
    if (this.funcOpen) return mayEnter(FunctionID.FID_Kuafuguanjun);
    // The day is checked first, so a server that is too young gets this message and not one about
    // the player's level or the like.
    FlowTextUtils.message(`${LT('开服第')}${openDay + 1}${LT('天开启')}`);
    return false;
  }
  override Opened() {
    super.Opened();
    ask(Ask.main);
  }
  /** What goes on in the matches of this round. */
  get live(): Phase | undefined {
    return this.running ? { name: this.now.phase, ends: this.#ends } : undefined;
  }
  override get now(): Now {
    const data = this.#data;
    if (!this.running || !data) {
      const run = weeklyRun(GAMEPLAY);
      // If the hours are still on but the data says that it is over, the next run is looked up
      // from the closing time; otherwise the countdown would name an opening that has passed.
      // Without data the present run is kept, and no phase is named.
      const { open, opens } = run.open && data ? weeklyRun(GAMEPLAY, run.closes) : run; // it may be over before its day is
      return { stage: 0, title: LT('跨服冠军赛尚未开启'), phase: open ? '' : LT('距下次开启'), ends: opens, tip: '' };
    }
    // Unlike the tournament of a single server, stage and round are used as told, without adding
    // 1. The first part of the tip text belongs to stage 0, so stage 1 takes the second part.
    const { actstage: stage, roundval, roundstage, canbattle } = data;
    const phase = PHASES[roundstage];
    return {
      stage,
      title: titleOf(stageName(stage), roundval),
      phase: phase ? LT(phase) : '',
      ends: this.#ends,
      own: standing(LT('正在参加|已被淘汰#100200'), canbattle, stageName(stage)),
      tip: LT('比赛尚未开始|海选赛每场胜利可获得积分，积分前64名晋级64…').split('|')[stage] ?? '',
    };
  }
  /** Each phase ends at its time: what comes next is asked for. */
  protected override Over() {
    // Bets end with the phase on this side too, without waiting for the server's answer.
    this.#bets.end();
    // A view with bets or with his own match belongs to the phase that has ended, so it is closed.
    // Matches of others that he looks at stay open.
    if (this.#bets.inSight || LayGuanJunRec.getMe().shows(this.#own)) LayGuanJunRec.getMe().TurnOff();
    ask(Ask.main);
  }
  override InitLay() {
    super.InitLay();
    showFigure(this.ui.Model, FeatureUtils.getUIModel(MODEL));
  }
  override DrawUI() {
    super.DrawUI();
    // Both lead to something that exists only during the tournament; records, standings and the
    // shop stay within reach.
    this.ui.btnMyRace.disabled = this.ui.btnQuiz.disabled = !this.running;
  }
  /** On the home screen, from a day before it opens until the server says that it is over. */
  #announce() {
    const { opens, open } = weeklyRun(GAMEPLAY);
    const left = opens - GlobalData.SvrSecs;
    // Missing data does not mean that it is over: during the opening hours the preview stays until
    // an answer says otherwise.
    const over = this.#data !== undefined && !this.running;
    // While open the preview depends on over; before that it appears with less than a day left.
    // The time passed is 0 once it is open, as there is nothing to count down to.
    GlobalRef.LayACPreview.SetVis(this.funcOpen && (open ? !over : left < DAY), this, FunctionID.FID_Kuafuguanjun, open ? 0 : opens);
    // The timer serves the wait alone. When it reaches zero it calls this method again, which then
    // finds the hours open and stops it.
    if (open) this.#opening.EndRun();
    else this.#opening.runTo(opens);
  }
  #notice(kind: number) {
    if (!isUnlocked(FunctionID.FID_Kuafuguanjun)) return;
    const rewards = rows(TplCsChapion).at(-1)?.showRwd ?? [];
    PanelChapionOpen.getMe().Open({
      // Besides this screen the field must be closed as well, so that nobody is called to where he
      // already is.
      isNews: () => this.funcOpen && !this.isOpen && !this.field().isOpen,
      title: '跨服冠军赛',
      words: LT(kind === 1 ? '跨服冠军赛已开启，参与即可获得丰厚奖励！' : '跨服冠军赛有新的进展，快去看看吧！'),
      rewards,
      go: () => this.TurnOn(),
    });
  }

  // matches

  /** The player's own match comes by the same message as those of others that he looks at. */
  #show(told: CmdIn['31.99']) {
    const { briefinginfo: pairing, winside, rounds, roundmax } = told;
    const { actstage, roundval } = this.#data ?? {};
    if (!pairing) return FlowTextUtils.messageLocal('暂无对阵信息');
    const match = pairingOf(pairing, winside, rounds, roundmax);
    // Stage and round must both match the present ones, so a fight of last round is treated as
    // past even while the tournament runs.
    const goesOn = this.running && pairing.stage === actstage && pairing.round === roundval;
    // A fight of others, or one that is over, is shown as it was told and without a phase. It must
    // not replace #match, which #own and Over take for the player's own.
    if (!goesOn || !match.sides.some((side) => side?.mine))
      return LayGuanJunRec.getMe().Show(() => ({ match, asks: Cmd.crossChampionLineUps }));
    // Stored before Show, because #own reads it from there.
    this.#match = told;
    LayGuanJunRec.getMe().Show(this.#own);
    return this.play(pairing);
  }
  readonly #own = (): Live | Past | undefined => {
    // Before the first own match there is no pairing, and the result is undefined. With one, the
    // phase and the line-up are added just while the tournament runs.
    const { briefinginfo: pairing, winside = 0, rounds, roundmax } = this.#match ?? {};
    const { live: phase } = this;
    return pairing
      ? { match: pairingOf(pairing, winside, rounds, roundmax), asks: Cmd.crossChampionLineUps, ...(phase && { phase, lineUp: LINE_UP }) }
      : undefined;
  };
  /** Who looks at a match while it is fought sees the fight, once. */
  play({ fightId, roundstage }: stCrsChampionBriefing) {
    // The same match may be told several times while it is fought; #seen keeps the replay from
    // starting again with each message. A fight id of 0 means that there is nothing to watch.
    if (!this.running || roundstage !== FIGHTING || !fightId || fightId === this.#seen) return;
    this.#seen = fightId;
    watch(fightId, false);
  }
  get #bracket(): Bracket {
    // From the tree's numbers to the server's: round 0 and group 2 give "2_3", the third group of
    // the best 64. ask below adds the same offsets.
    const keyOf = (round: number, group: number) => `${round + TOP64}_${group + 1}`;
    return {
      rounds: [
        { name: LT('64强'), groups: GROUPS, players: 8 },
        { name: LT('8强'), groups: [''], players: 8 },
      ],
      first: this.#data?.actstage === TOP8 ? 1 : 0,
      ask: (round, group) => ask(Ask.group, { nParm1: group + 1, nParm2: round + TOP64 }),
      // Undefined until the group has been answered. The place is the position in the answer, so
      // the server's order decides where a match stands in the tree.
      matches: (round, group) => this.#groups.get(keyOf(round, group))?.map((log, place) => ({ ...loggedOf(log), place })),
      // A finished match is not opened from the log but asked for by its short id; #show opens it
      // when it comes.
      look: ({ winner, id }) =>
        winner === undefined ? FlowTextUtils.messageLocal('该场比赛暂无战斗记录') : wants(Ask.match, { nParm1: shortId(id) }),
    };
  }
  #listOwn(infos: readonly stCrsChampionLog[]) {
    const points = [`${LT('积分+')}${GlobalID.getVal(POINTS)}`, true] as const;
    // The latest stage comes first, and within it the latest round.
    const own = sorted(
      infos,
      ({ stage }) => -stage,
      ({ round }) => -round,
    );
    PanelChapionReport.getMe().OpenLay(
      '我的战绩',
      own.map((log) => {
        const match = loggedOf(log);
        // Points are noted for the qualifying rounds alone, beside the side that won: winner 1
        // gives [undefined, points]. Without a winner both stay empty.
        return { match, notes: log.stage === QUALIFYING ? [0, 1].map((side) => (match.winner === side ? points : undefined)) : [] };
      }),
    );
  }
}
