// The champions of all servers: once a week everybody, then the best 64, then the last eight.
import type {
  CmdIn,
  CmdOut,
  stCrsChampionBriefing,
  stCrsChampionGroupInfo,
  stCrsChampionLog,
  stCrsChampionRank,
  stCrsChampionSideCamp,
  stCrsChampionSideInfo,
} from '#gen/net';
import { TplCsChapion, TplOnlineAct } from '#gen/tables';
import { kuafuguanjunsaiUI } from '#gen/ui';
import {
  BitUtils,
  type Board,
  ChatDefine,
  dayFlag,
  EntityCard,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  LT,
  once,
  type PlainText,
  PlatformInterface,
  type RankRecord,
  RankWindow,
  ResTypeEm,
  row,
  rows,
  send,
  sendOnce,
  showFigure,
  sorted,
  TypeOfFight,
  tiersOf,
  weeklyRun,
} from '#kit';
import { Podium } from '../Podium.ts';
import { Championship, type Now, standing } from './Championship.ts';
import { LayGuanJunRec, type Shown } from './LayGuanJunRec.ts';
import { betNotes, LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { type Fighter, type Hero, type Match, robotOfAll, type Side, titleOf, winnerOf } from './Match.ts';
import { MgrBarrage } from './MgrBarrage.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32 } from './PanelChapionTop32.ts';

const STAGES: Readonly<Record<number, PlainText>> = { 1: '海选赛', 2: '64强赛', 3: '8强赛' };
const PHASES: Readonly<Record<number, PlainText>> = { 1: '准备阶段', 2: '竞猜阶段', 3: '战斗阶段' };
const QUALIFYING = 1;
const TOP64 = 2;
const TOP8 = 3;
const DONE = 4;
const GUESSING = 2;
const FIGHTING = 3;
/** What the client asks for, by the number of the query. */
const ASK = { main: 1, records: 2, bets: 3, rank: 4, best: 5, group: 6, own: 7, guess: 8, match: 9 };
/** The row of its opening hours. */
const GAMEPLAY = 2;
const MOST = 347;
const RATE = 503;
const POINTS = 495;
const LINE_UP = 2;
const PLACES = 128;
const STEPS = 10;
const MODEL = 107_151;
const BOWED = 1;
const AGAIN = 1000;
const GROUPS = ['第一组', '第二组', '第三组', '第四组', '第五组', '第六组', '第七组', '第八组'];
const wordOf = (words: Readonly<Record<number, PlainText>>, n: number) => {
  const text = words[n];
  return text ? LT(text) : '';
};
const stageName = (stage: number) => wordOf(STAGES, stage);
/** They come from anywhere, and their names tell where from. */
const nameOf = (name: string) => PlatformInterface.getMe().fakeSrvName(GlobalRef.s_SomeMgr?.ToPlatName(name) ?? name);
/** Some messages have less room for the number of a pairing. */
const shortId = (id: Match['id'] = 0) => Number(BigInt.asIntN(32, BigInt(id)));
const isMe = (id: unknown) => id === GlobalData.Only64ID;
/** The player has been to the podium today. */
const bowed = dayFlag('kfgjmobai');

const watch = (record: Match['id'], statistics: boolean) =>
  statistics
    ? GlobalRef.s_Video?.replay(TypeOfFight.TF_KUAFUJINGJI, record, 0)
    : GlobalRef.s_Video?.replayVideo(TypeOfFight.TF_KUAFUJINGJI, record);
const gamesOf = (record: Match['id'], winner: Side | undefined) => (record && winner !== undefined ? [{ record, winner }] : []);

function campOf(camp: stCrsChampionSideCamp | null): Fighter | undefined {
  const { playerinfo: player, robot } = camp ?? {};
  if (!player) return undefined;
  if (robot) return robotOfAll(player.onlyid);
  const heroes: Hero[] = [];
  for (const { cardid, cardlev, fightpos } of player.fightobjs) if (cardid) heroes[fightpos] = new EntityCard({ cardid, cardlev });
  return {
    name: nameOf(player.name),
    mine: isMe(player.onlyid),
    head: player.headid,
    frame: player.headframeid,
    level: player.level,
    power: player.fightscore,
    heroes,
  };
}
function sideOf(side: stCrsChampionSideInfo | null): Fighter | undefined {
  if (!side) return undefined;
  if (side.robot) return robotOfAll(side.ullOnlyId);
  return { name: nameOf(side.name), mine: isMe(side.ullOnlyId), head: side.headId, frame: side.headframeid, level: side.lev };
}
function shownOf(pairing: stCrsChampionBriefing, winside: number, rounds = 0, most = 0): Match {
  const { battleTmpId: id, fightId, stage, round, leftPlayer, rightPlayer } = pairing;
  const winner = winnerOf(winside);
  return {
    id,
    title: titleOf(stageName(stage), round),
    winner,
    games: gamesOf(fightId, winner),
    watch,
    sides: [campOf(leftPlayer), campOf(rightPlayer)],
    rounds: rounds ? `${rounds}/${most}` : undefined,
  };
}
const loggedOf = (log: stCrsChampionGroupInfo & Partial<stCrsChampionLog>): Match => {
  const { battleTmpId: id, stage = 0, round = 0, fightId = 0, leftSide, rightSide } = log;
  const winner = winnerOf(log.winside);
  return {
    id,
    title: titleOf(stageName(stage), round),
    winner,
    games: gamesOf(fightId, winner),
    watch,
    sides: [sideOf(leftSide), sideOf(rightSide)],
  };
};

export class MgrKFGuanjunRace extends Championship<kuafuguanjunsaiUI> {
  static getMe = once(() => new MgrKFGuanjunRace(kuafuguanjunsaiUI));
  protected override readonly battle = InsMapType.IMT_KF_Guanjunsai;
  override readonly comments = MgrBarrage.getMe();
  protected override readonly channel = ChatDefine.ChatDefine_KuaFuDanMu;
  #data: CmdIn['31.92'] | undefined;
  /** When the present phase ends, in seconds. */
  #ends = 0;
  #match: CmdIn['31.99'] | undefined;
  #guess: CmdIn['31.100'] | undefined;
  #groups = new Map<string, readonly stCrsChampionGroupInfo[]>();
  #best: CmdIn['31.96'] | undefined;
  /** There have been no champions yet, as the player has learnt. */
  #noBest = false;
  #board: Board = { entries: [], own: { rank: 0, val: 0 } };
  /** The fight that was shown by itself. */
  #seen: Match['id'] = 0;
  #bowedAt = Number.NEGATIVE_INFINITY;

  override on = this.msgs({
    '31.92': (data) => {
      this.#data = data;
      this.#ends = GlobalData.SvrSecs + data.timeval;
      this.#announce();
      this.Redraw();
      LayGuanJunRec.getMe().Redraw();
    },
    '31.99': (told) => this.#showMatch(told),
    '31.100': (told) => this.#showGuess(told),
    '31.102': ({ leftval, rightval, ntmpid }) => {
      if (ntmpid !== shortId(this.#guess?.briefinginfo?.battleTmpId)) return;
      Object.assign(this.#guess ?? {}, { leftval, rightval });
      LayGuanJunRec.getMe().Redraw();
    },
    '31.94': ({ stage, group, infos }) => {
      this.#groups.set(`${stage}_${group}`, infos);
      PanelChapionTop32.getMe().Redraw();
    },
    '31.93': ({ infos }) => this.isOpen && this.#listOwn(infos),
    '31.101': ({ logs }) => this.#listBets(logs),
    '31.104': ({ rankInfos }) => this.#rank(rankInfos),
    '31.96': (best) => this.#showBest(best),
    '31.97': ({ nRetcode }) => {
      FlowTextUtils.StrErr('31.97', nRetcode);
      if (nRetcode === BOWED) this.#ask(ASK.best);
    },
    '31.117': ({ _info }) => this.#notice(_info?.itemid ?? 0),
    '2.47': () => this.#announce(),
    UIE_ConInited: () => this.ChkRD(),
    '28.29': () => {
      this.#announce();
      this.ChkRD();
    },
  });
  override tap = this.taps({
    ...this.commenting,
    btnMyRace: () => this.#wants(ASK.own, '31.99'),
    btnQuiz: () => this.#wants(ASK.guess, '31.100'),
    btnTop: () => PanelChapionTop32.getMe().open(this.#bracket),
    btnFormat: () => GlobalRef.s_FormationMgr?.Open(LINE_UP),
    btnRecord: () => this.#wants(ASK.records, '31.93'),
    btnRank: () => this.#askRank(),
    btnDazen: () => this.#wants(ASK.best, '31.96'),
    btnShop: () => GlobalRef.s_ShopMgr?.OpenType(1, 6),
  });
  #ask(nType: number, more: Partial<CmdOut['31.95']> = {}) {
    send('31.95', { nType, ...more });
  }
  #wants(nType: number, answer: keyof CmdIn) {
    sendOnce('31.95', { nType }, answer, '2.6');
  }

  // what goes on

  get funcOpen() {
    return GlobalData.SvrOpenDay > (row(TplOnlineAct, { id: GAMEPLAY })?.openDay ?? 0);
  }
  get fighting() {
    return weeklyRun(GAMEPLAY).open;
  }
  override get running() {
    const { actstage = 0 } = this.#data ?? {};
    return actstage > 0 && actstage < DONE && this.fighting;
  }
  override CanOpen() {
    const { openDay = 0 } = row(TplOnlineAct, { id: GAMEPLAY }) ?? {};
    if (this.funcOpen) return GlobalRef.s_FOpen?.LayCanOpen(FunctionID.FID_Kuafuguanjun) !== false;
    FlowTextUtils.message(`${LT('开服第')}${openDay + 1}${LT('天开启')}`);
    return false;
  }
  override Opened() {
    super.Opened();
    this.#ask(ASK.main);
  }
  override get now(): Now {
    const data = this.#data;
    if (!this.running || !data) {
      const { open, opens } = weeklyRun(GAMEPLAY);
      return { stage: 0, title: LT('跨服冠军赛尚未开启'), phase: open ? '' : LT('距下次开启'), ends: opens, tip: '' };
    }
    const { actstage: stage, roundval, roundstage, canbattle } = data;
    return {
      stage,
      title: titleOf(stageName(stage), roundval),
      phase: wordOf(PHASES, roundstage),
      ends: this.#ends,
      own: standing(LT('正在参加|已止步于#100200'), canbattle, stageName(stage)),
      tip: LT('比赛尚未开始|海选赛每场胜利可获得积分，积分前64名晋级64…').split('|')[stage] ?? '',
    };
  }
  /** Each phase ends at its time: what comes next is asked for. */
  protected override Over() {
    if (this.#showing) LayGuanJunRec.getMe().TurnOff();
    this.#ask(ASK.main);
  }
  override InitLay() {
    super.InitLay();
    showFigure(this.ui.Model, FeatureUtils.getUIModel(MODEL));
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.btnMyRace.disabled = this.ui.btnQuiz.disabled = !this.running;
  }
  /** On the home screen, from a day before it opens. */
  #announce() {
    const { opens, open } = weeklyRun(GAMEPLAY);
    GlobalRef.LayACPreview?.SetVis(
      this.running || (!open && opens - GlobalData.SvrSecs < 86400),
      this,
      FunctionID.FID_Kuafuguanjun,
      open ? 0 : opens,
    );
  }
  #notice(kind: number) {
    if (this.isOpen || this.field().isOpen || !this.funcOpen) return;
    if (GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Kuafuguanjun) === false) return;
    const rewards = rows(TplCsChapion).at(-1)?.showRwd ?? [];
    PanelChapionOpen.getMe().Open({
      title: '跨服冠军赛',
      words: LT(kind === 1 ? '跨服冠军赛已开启，参与即可获得丰厚奖励！' : '跨服冠军赛有新的进展，快去看看吧！'),
      rewards,
      go: () => this.TurnOn(),
    });
  }

  // matches

  get #time() {
    return this.running ? { name: this.now.phase, ends: this.#ends } : undefined;
  }
  readonly #own = (): Shown | undefined => {
    const { briefinginfo: pairing, winside = 0, rounds, roundmax } = this.#match ?? {};
    return pairing ? { match: shownOf(pairing, winside, rounds, roundmax), phase: this.#time, lineUp: LINE_UP, asks: '31.91' } : undefined;
  };
  readonly #open4bets = (): Shown | undefined => {
    const { briefinginfo: pairing, myside = 2, leftval = 0, rightval = 0, winside = 2 } = this.#guess ?? {};
    if (!pairing?.battleTmpId) return undefined;
    const side = winnerOf(myside);
    const bets = {
      popularity: [leftval, rightval] as const,
      side,
      closed: side !== undefined,
      bet: (on: Side) => this.#bet(on),
      list: () => this.#wants(ASK.bets, '31.101'),
    };
    return { match: shownOf(pairing, winside), phase: this.#time, bets, asks: '31.91' };
  };
  get #showing() {
    return LayGuanJunRec.getMe().shows(this.#own) || LayGuanJunRec.getMe().shows(this.#open4bets);
  }
  #showMatch(told: CmdIn['31.99']) {
    if (!told.briefinginfo) return FlowTextUtils.messageLocal('暂无对阵信息');
    this.#match = told;
    LayGuanJunRec.getMe().Show(this.#own);
    this.#play(told.briefinginfo);
  }
  #showGuess(told: CmdIn['31.100']) {
    if (told.nNewResVal) FlowTextUtils.messageLocal('获得新的竞猜币');
    this.#guess = told;
    if (!told.briefinginfo?.battleTmpId) return FlowTextUtils.messageLocal('当前没有可竞猜的比赛#101328');
    LayGuanJunRec.getMe().Show(this.#open4bets);
    this.#play(told.briefinginfo);
  }
  /** Who looks at a match while it is fought sees the fight, once. */
  #play({ fightId, roundstage }: stCrsChampionBriefing) {
    if (!this.running || roundstage !== FIGHTING || !fightId || fightId === this.#seen) return;
    this.#seen = fightId;
    watch(fightId, false);
  }
  get #bracket(): Bracket {
    const keyOf = (round: number, group: number) => `${round + TOP64}_${group + 1}`;
    return {
      rounds: [
        { name: LT('64强'), groups: GROUPS, players: 8 },
        { name: LT('8强'), groups: [''], players: 8 },
      ],
      first: this.#data?.actstage === TOP8 ? 1 : 0,
      ask: (round, group) => this.#ask(ASK.group, { nParm1: group + 1, nParm2: round + TOP64 }),
      matches: (round, group) => this.#groups.get(keyOf(round, group))?.map(loggedOf),
      look: ({ winner, id }) =>
        winner === undefined
          ? FlowTextUtils.messageLocal('该场比赛暂无战斗记录')
          : sendOnce('31.95', { nType: ASK.match, nParm1: shortId(id) }, '31.99'),
    };
  }

  // bets

  #bet(side: Side) {
    const { briefinginfo: pairing, nResVal: held = 0 } = this.#guess ?? {};
    if (pairing?.roundstage !== GUESSING) return FlowTextUtils.messageLocal('当前不是竞猜阶段');
    if (!held) return FlowTextUtils.messageLocal('投注的竞猜币不能为0');
    const name = this.#open4bets()?.match.sides[side]?.name ?? '';
    LayGuanJunTouZhu.getMe().OpenLay(
      { name, coin: ResTypeEm.RTE_RANKPOINT, held, most: GlobalID.getVal(MOST), rate: GlobalID.getVal(RATE), steps: STEPS },
      (nval) => sendOnce('31.103', { side, nval, battleTmpId: shortId(pairing.battleTmpId) }, '31.100', '2.6'),
    );
  }
  #listBets(logs: CmdIn['31.101']['logs']) {
    const bets = sorted(logs, ({ stLog }) => -Number(stLog?.battleTmpId ?? 0)).flatMap(({ stLog, side, nVal }) => {
      const match = stLog && nVal && loggedOf(stLog);
      return match ? [{ match, notes: betNotes(match, side, nVal, GlobalID.getVal(RATE)) }] : [];
    });
    PanelChapionReport.getMe().OpenLay('竞猜记录', bets);
  }
  #listOwn(infos: readonly stCrsChampionLog[]) {
    const points = [`${LT('积分+')}${GlobalID.getVal(POINTS)}`, true] as const;
    const own = sorted(
      infos,
      ({ stage }) => -stage,
      ({ round }) => -round,
    );
    PanelChapionReport.getMe().OpenLay(
      '我的战绩',
      own.map((log) => {
        const match = loggedOf(log);
        return { match, notes: log.stage === QUALIFYING ? [0, 1].map((side) => (match.winner === side ? points : undefined)) : [] };
      }),
    );
  }

  // the best

  #askRank() {
    const tiers = tiersOf(sorted(rows(TplCsChapion), ({ rank }) => rank).map(({ index: rank, showRwd: rwds }) => ({ rank, rwds })));
    this.#board = { ...this.#board, title: '跨服冠军赛排行', caption: LT('积分#100782'), tiers };
    if (RankWindow.getMe().open(this.#board)) this.#wants(ASK.rank, '31.104');
  }
  #rank(infos: readonly stCrsChampionRank[]) {
    const before = this.#board;
    const entries = infos.slice(0, PLACES).map(entryOf);
    const mine = entries.find(({ guid }) => isMe(guid));
    this.#board = { ...before, entries, own: { rank: mine?.rank ?? 0, val: mine?.text ?? 0 } };
    RankWindow.getMe().update(before, this.#board);
  }
  #showBest(best: CmdIn['31.96']) {
    const changes = this.#best !== undefined && Podium.getMe().isOpen;
    this.#best = best.infos[0]?.onlyId ? best : undefined;
    this.#noBest = !this.#best;
    if (this.#noBest) FlowTextUtils.messageLocal('虚位以待#101854');
    else if (changes) Podium.getMe().Redraw();
    else if (this.isOpen) {
      bowed.val = true;
      Podium.getMe().open({ title: '冠军殿', tops: () => this.#tops, worship: (_, place) => this.#worship(place) });
    }
    this.ChkRD();
  }
  get #tops() {
    const { infos = [], dailyVal = 0 } = this.#best ?? {};
    return infos.map((who, n) =>
      who.onlyId ? { ...who, worship: who.nVal, hasWorShip: BitUtils.isIndexSet(dailyVal, n + 1) } : undefined,
    );
  }
  #worship(tarIndex: number) {
    const now = GlobalData.SvrRunedTime;
    if (now - this.#bowedAt < AGAIN) return FlowTextUtils.messageLocal('操作过于频繁，请稍后再试#101331');
    this.#bowedAt = now;
    sendOnce('31.97', { tarIndex }, '31.97');
  }
  override ChkRD() {
    const due = GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Kuafuguanjun) !== false && this.funcOpen && !bowed.val && !this.#noBest;
    this.dot(due, 'CS_ENTER', 'RedEm_KFGJSWorp', FunctionID.FID_Kuafuguanjun * -10_000);
  }
}
function entryOf({ ullOnlyId, robot, szName, headId, headframeid, nVal }: stCrsChampionRank, n: number): RankRecord {
  const bot = robot ? robotOfAll(ullOnlyId) : undefined;
  return {
    type: 0,
    rank: n + 1,
    text: String(nVal),
    ...(bot ? { name: bot.name, headId: bot.head ?? '' } : { guid: ullOnlyId, name: szName, headId, headframeid }), // with his server
  };
}
