// The champions of the player's own server: everybody, then the best 32, then the last four.
import type { CmdIn, Id, pbCLPlayerRec, pbClBetFightInfo, pbClBetRecord, pbClChartInfo, pbClVersusInfo, pbIntPair } from '#gen/net';
import { TblIns, TplChapionShip } from '#gen/tables';
import { guanjunsaiUI } from '#gen/ui';
import {
  BitUtils,
  type Board,
  ChatDefine,
  dayFlag,
  FeatureUtils,
  FlowTextUtils,
  FmtDateMs,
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
  tiersOf,
} from '#kit';
import { Podium } from '../Podium.ts';
import { Championship, type Now, standing } from './Championship.ts';
import { type Bets, LayGuanJunRec, type Shown } from './LayGuanJunRec.ts';
import { betNotes, LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { arenaRobot, type Fighter, type Match, placed, type Side, titleOf, winnerOf } from './Match.ts';
import { ManagerBarrageChild } from './MgrBarrage.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32 } from './PanelChapionTop32.ts';

const STAGES: readonly PlainText[] = ['海选赛', '32强赛', '4强赛'];
const PHASES: readonly PlainText[] = ['准备阶段', '竞猜阶段', '战斗阶段'];
const GUESSING = 1;
const TOP32 = 1;
/** The most that can be bet on a match, what a won bet pays, and the points for a victory. */
const MOST = 347;
const RATE = 89;
const POINTS = 77;
/** The line-up that fights. */
const LINE_UP = 1;
const PLACES = 128;
const DAY = 86400;
/** The slider of a stake has so many positions. */
const STEPS = 10;
const stageName = (stage: number) => {
  const name = STAGES[stage];
  return name ? LT(name) : '';
};
/** Everybody here is of the same server, and need not name it. */
const nameOf = (name: string) => PlatformInterface.getMe().unSrvName(GlobalRef.s_SomeMgr?.ToPlatName(name) ?? name);
const maxRound = () => row(TblIns, { mapActType: InsMapType.IMT_GuanJunSai })?.maxRound ?? 0;

type Versus = Omit<Partial<pbClVersusInfo & pbCLPlayerRec & pbClBetFightInfo>, 'fightid' | 'winside'> &
  Pick<pbClVersusInfo, 'fightid' | 'winside'>;
/** A match, as far as a message tells it. */
function matchOf(v: Versus, stage: number, round = v.round ?? 0): Match {
  const side = (name = '', bot = 0, cards: readonly pbIntPair[] = [], shape = 0, more: Partial<Fighter> = {}): Fighter | undefined =>
    bot
      ? { ...arenaRobot(bot), name: nameOf(name) }
      : name
        ? {
            name: nameOf(name),
            mine: name === GlobalData.name,
            ...more,
            heroes: placed(
              cards.map(({ first: id, second: lev }) => ({ id, lev })),
              shape,
            ),
          }
        : undefined;
  const winner = winnerOf(v.winside);
  return {
    id: v.fightid,
    title: titleOf(stageName(stage), round + 1),
    winner,
    sides: [
      side(v.attackername, v.attackBotId, v.attackercard, v.attackerzhenfatype, {
        head: v.attackerHeadId ?? 0,
        frame: v.attackerheadframe ?? 0,
        level: v.attackerlevel ?? 0,
        power: v.attackerfightscore ?? 0,
      }),
      side(v.enemyname, v.enemyBotId, v.enemycard, v.enemyzhenfatype, {
        head: v.enemyHeadId ?? 0,
        frame: v.enemyheadframe ?? 0,
        level: v.enemylevel ?? 0,
        power: v.enemyfightscore ?? 0,
      }),
    ],
    games: winner !== undefined && v.fightid ? [{ record: v.fightid, winner }] : [],
    rounds: v.roundnum ? `${v.roundnum}/${maxRound()}` : undefined,
    watch: (fight, statistics) => MgrGuanJun.getMe().watch(fight, statistics),
  };
}
const betOn = ({ betinfo, fightinfo }: pbClBetRecord) =>
  betinfo && fightinfo && { ...betinfo, match: matchOf(fightinfo, betinfo.period, betinfo.round) };

/** The player has been to the podium today. */
const bowed = dayFlag('gjsmobai');

export class MgrGuanJun extends Championship<guanjunsaiUI> {
  static getMe = once(() => new MgrGuanJun(guanjunsaiUI, { father: 's_PK1Mgr', box: 'boxContain', index: 1 }));
  protected override readonly battle = InsMapType.IMT_GuanJunSai;
  override readonly comments = ManagerBarrageChild.getMe();
  protected override readonly channel = ChatDefine.ChatDefine_SingleWorldDanMu;
  #open = false;
  #opens = 0;
  #data: CmdIn['16.49'] | undefined;
  /** The player's own match at 0 or 2, at 1 the one that can be bet on. */
  #races = new Map<number, pbClVersusInfo>();
  /** Fights are told by stages. */
  #stages = new Map<number, readonly pbClVersusInfo[]>();
  #popularity: CmdIn['16.45'] | undefined;
  /** The present one at 1, the last one at 0. */
  #bets = new Map<number, pbClBetRecord>();
  #coins = 0;
  /** Of each fight that was asked for, whether its statistics are wanted. */
  readonly #asked = new Map<Id, boolean>();
  #board: Board = { entries: [], own: { rank: 0, val: 0 } };
  #season = '';
  /** The ranking as it was told last, and who has bowed to whom. */
  #best: readonly pbClChartInfo[] | undefined;
  #bows: CmdIn['16.47'] | undefined;
  #wantsPodium = false;
  /** Whose figure stands on the screen. */
  #stands: string | undefined;

  override on = this.msgs({
    '16.54': (state) => this.#begin(state),
    '16.49': (data) => {
      this.#data = data;
      this.#news();
    },
    '16.53': ({ infos }) => {
      const before = this.#races.get(1)?.fightid;
      this.#races = new Map(infos.flatMap(({ index, versusInfo }) => (versusInfo ? [[index, versusInfo]] : [])));
      const now = this.#races.get(1)?.fightid;
      if (now !== undefined && now !== before) {
        if (this.#bets.get(1)?.fightinfo?.fightid !== now) this.#bets.delete(1);
        send('16.55');
      }
      this.#news();
    },
    '16.59': ({ results }) => this.SyncFightRet(results),
    '16.81': ({ texts }) => this.comments.start(texts.map((desc) => ({ desc }))),
    '2.6:16.55': ({ code, parm1 }) => {
      if (!code) this.#coins = Number(parm1);
    },
    '16.45': (told) => {
      this.#popularity = told;
      LayGuanJunRec.getMe().Redraw();
    },
    '16.56': ({ errcode, curbetcoin }) => {
      FlowTextUtils.StrErr('16.56', errcode);
      this.#coins = curbetcoin;
    },
    '16.57': (told) => this.#listBets(told),
    '16.58': ({ updatetype, betinfo, curbetcoin }) => {
      LayGuanJunTouZhu.getMe().TurnOff();
      if (betinfo) this.#bets.set(updatetype, betinfo);
      this.#coins = curbetcoin;
      LayGuanJunRec.getMe().Redraw();
    },
    '16.60': ({ curbetcoin }) => {
      this.#coins = curbetcoin;
    },
    '16.46': ({ infos }) => this.#listOwn(infos),
    '16.50': (told) => this.#rank(told),
    '16.47': (bows) => {
      if (bows.errcode) return FlowTextUtils.StrErr('16.47', bows.errcode);
      this.#bows = bows;
      Podium.getMe().Redraw();
      return undefined;
    },
    '16.48': ({ starttime, topthree }) =>
      starttime &&
      GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Guanjunsai) !== false &&
      Podium.getMe().open({
        title: '本届三甲',
        tops: () => topthree,
        note: FmtDateMs('[yy]-[momo]-[dd] [hh]:[mm]', starttime * 1000, false),
      }),
    UIE_ConInited: () => {
      this.#announce();
      this.ChkRD();
    },
    '28.29': () => this.ChkRD(),
    '16.51': ({ period, infos }) => {
      this.#stages.set(period, infos);
      PanelChapionTop32.getMe().Redraw();
    },
    '16.52': (told) => this.#watched(told),
  });
  override tap = this.taps({
    ...this.commenting,
    btnMyRace: () => LayGuanJunRec.getMe().Show(() => this.#own) || FlowTextUtils.messageLocal('您当前没有比赛#101191'),
    btnQuiz: () => LayGuanJunRec.getMe().Show(() => this.#open4bets) || FlowTextUtils.messageLocal('当前没有可竞猜的比赛#101181'),
    btnTop: () => PanelChapionTop32.getMe().open(this.#bracket),
    btnFormat: () => GlobalRef.s_FormationMgr?.Open(LINE_UP),
    btnRecord: () => sendOnce('16.46', {}, '16.46'),
    btnRank: () => this.#askRank(),
    btnDazen: () => {
      this.#wantsPodium = true;
      sendOnce('16.50', {}, '16.50');
    },
    btnShop: () => GlobalRef.s_ShopMgr?.OpenType(1, 2),
  });

  // what goes on

  override CanOpen() {
    return GlobalRef.s_FOpen?.LayCanOpen(FunctionID.FID_Guanjunsai) !== false;
  }
  override Opened() {
    super.Opened();
    send('16.50', {});
  }
  override get running() {
    return this.#open && this.#data !== undefined;
  }
  override get now(): Now {
    const data = this.#data;
    if (!this.running || !data) return { stage: 0, title: LT('冠军赛尚未开启'), phase: LT('距下次开启'), ends: this.#opens, tip: '' };
    const { clperiod: stage, roundindex, nextroundperiodtime: ends, isjoin } = data;
    const name = stageName(stage);
    return {
      stage: stage + 1,
      title: titleOf(name, roundindex + 1),
      phase: this.#phase,
      ends,
      own: standing(LT('正在参加|已止步于#100184'), isjoin, name),
      tip: LT('海选赛每场胜利可获得冠军积分，积分前32名晋级32强赛|32…').split('|')[stage] ?? '',
    };
  }
  get #phase() {
    const phase = PHASES[this.#data?.roundperiod ?? 0];
    return phase ? LT(phase) : '';
  }
  #begin({ open, nextopentime }: CmdIn['16.54']) {
    const begins = open && !this.#open;
    this.#open = open;
    this.#opens = nextopentime;
    if (!open) this.#data = undefined;
    this.#news();
    if (begins && !this.isOpen && GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Guanjunsai) !== false)
      PanelChapionOpen.getMe().Open({
        title: '冠军赛',
        words: LT('冠军赛已开启，参与即可获得丰厚奖励！'),
        rewards: rows(TplChapionShip).at(-1)?.showRwd ?? [],
        go: () => this.TurnOn(),
      });
  }
  /** On the home screen, from a day before it opens. */
  #announce() {
    const soon = this.#opens > GlobalData.SvrSecs && this.#opens - GlobalData.SvrSecs < DAY;
    GlobalRef.LayACPreview?.SetVis(this.#open || soon, this, FunctionID.FID_Guanjunsai, this.#open ? 0 : this.#opens);
  }
  #news() {
    this.#announce();
    this.Redraw();
    LayGuanJunRec.getMe().Redraw();
  }
  /** The days of the season, which the arena knows. */
  SetOpenTime(left: number) {
    const end = GlobalData.SvrSecs + left - 10;
    const day = (secs: number) => FmtDateMs(LT('[momo]月[dd]日#102141'), secs * 1000, false);
    this.#season = `${LT('赛季时间：')}${day(end - 6 * DAY)}-${day(end)}`;
    this.Redraw();
  }
  override DrawUI() {
    super.DrawUI();
    const { ui } = this;
    this.#drawBest();
    ui.labTipTime.text = `${this.#season} ${LT('赛季第&0&天至第&1&天开赛', 2, 5)}`;
    ui.btnMyRace.disabled = ui.btnQuiz.disabled = !this.running;
  }

  /** The best of the last tournament stands there. */
  #drawBest() {
    const { bodyId, titleId, name } = this.#best?.[0] ?? {};
    if (name === undefined || name === this.#stands) return;
    this.#stands = name;
    showFigure(this.ui.Model, FeatureUtils.getCosUIModel(bodyId ?? 0, true, titleId));
  }

  // matches

  SyncFightRet(results: CmdIn['16.59']['results']) {
    for (const result of results)
      for (const match of [...this.#races.values(), ...[...this.#bets.values()].map(({ fightinfo }) => fightinfo)])
        if (match?.fightid === result.fightid) Object.assign(match, result);
    this.#news();
  }
  get #stage() {
    return this.#data?.clperiod ?? 0;
  }
  get #time() {
    return this.running && this.#data ? { name: this.#phase, ends: this.#data.nextroundperiodtime } : undefined;
  }
  get #own(): Shown | undefined {
    const match = this.#races.get(0) ?? this.#races.get(2);
    return match && { match: matchOf(match, this.#stage), phase: this.#time, lineUp: LINE_UP, asks: '16.62' };
  }
  get #open4bets(): Shown | undefined {
    const match = this.#races.get(1);
    const last = this.#bets.get(1) ?? this.#bets.get(0);
    if (match) return { match: matchOf(match, this.#stage), phase: this.#time, bets: this.#betting(match.fightid), asks: '16.62' };
    const shown = last && betOn(last);
    return shown ? { match: shown.match, bets: this.#betting(shown.match.id), asks: '16.62' } : undefined;
  }
  get #bracket(): Bracket {
    const group = (infos: readonly pbClVersusInfo[] | undefined, n: number) =>
      infos &&
      sorted(
        infos.filter((one) => one.group === n),
        ({ groupindex }) => groupindex,
      );
    return {
      rounds: [
        { name: LT('32强'), groups: ['第一组', '第二组', '第三组', '第四组'], players: 8 },
        { name: LT('4强'), groups: [''], players: 4 },
      ],
      first: this.#stage > TOP32 ? 1 : 0,
      ask: (round, n) => n || send('16.51', { period: round + TOP32 }),
      matches: (round, n) => group(this.#stages.get(round + TOP32), round ? 0 : n + 1)?.map((one) => matchOf(one, round + TOP32)),
      look: (match) =>
        match.winner === undefined
          ? FlowTextUtils.messageLocal('该场比赛暂无战斗记录')
          : LayGuanJunRec.getMe().Show(() => ({ match, asks: '16.62' })),
    };
  }
  watch(fightid: Id, statistics: boolean) {
    this.#asked.set(fightid, statistics);
    sendOnce('16.52', { fightid }, '16.52');
  }
  #watched(told: CmdIn['16.52']) {
    const statistics = this.#asked.get(told.fightid);
    this.#asked.delete(told.fightid);
    FlowTextUtils.StrErr('16.52', told.errcode);
    if (told.errcode || !told.fightrecord) return;
    if (statistics) GlobalRef.MgrFightStatic?.OpenStatic(told.fightrecord);
    else GlobalRef.s_Video?.watch(told.fightrecord);
  }

  // bets

  #betting(match: Id): Bets {
    const told = this.#popularity;
    const { betinfo, fightinfo } = this.#bets.get(1) ?? {};
    return {
      ...(told?.fightid === match && { popularity: [told.attackersideval, told.enemysideval] as const }),
      side: betinfo?.betnum && fightinfo?.fightid === match ? winnerOf(betinfo.betonside) : undefined,
      bet: (side) => this.#bet(side),
      list: () => sendOnce('16.57', {}, '16.57'),
    };
  }
  #bet(side: Side) {
    const name = this.#open4bets?.match.sides[side]?.name ?? '';
    if (!this.running || this.#data?.roundperiod !== GUESSING) return FlowTextUtils.messageLocal('当前不是竞猜阶段');
    if (!this.#coins) return FlowTextUtils.messageLocal('投注的竞猜币不能为0');
    LayGuanJunTouZhu.getMe().OpenLay(
      {
        name,
        coin: ResTypeEm.RTE_JINGJI,
        held: this.#coins,
        most: GlobalID.getVal(MOST),
        rate: GlobalID.getVal(RATE),
        steps: STEPS,
        stays: true,
      },
      (betnum) => sendOnce('16.56', { betnum, betside: side }, '16.56'),
    );
  }
  #listBets({ curbetcoin, betinfos }: CmdIn['16.57']) {
    const bets = sorted(betinfos, ({ fightinfo }) => -Number(fightinfo?.fightid ?? 0)).flatMap((bet) =>
      bet.betinfo?.betnum ? (betOn(bet) ?? []) : [],
    );
    this.#coins = curbetcoin;
    PanelChapionReport.getMe().OpenLay(
      '竞猜记录',
      bets.map(({ match, betonside, betnum }) => ({ match, notes: betNotes(match, betonside, betnum, GlobalID.getVal(RATE)) })),
    );
  }
  #listOwn(infos: CmdIn['16.46']['infos']) {
    const points = [`${LT('积分#100782')}+${GlobalID.getVal(POINTS)}`, true] as const;
    const own = sorted(
      infos,
      ({ period }) => -period,
      ({ round }) => -round,
    );
    PanelChapionReport.getMe().OpenLay(
      '我的战绩',
      own.map((one) => ({
        match: matchOf(one, one.period),
        notes: one.winside ? [undefined, one.winside === 1 ? points : undefined] : [points],
      })),
    );
  }

  // the best

  #askRank() {
    const tiers = tiersOf(sorted(rows(TplChapionShip), ({ rank }) => rank).map(({ index: rank, showRwd: rwds }) => ({ rank, rwds })));
    this.#board = { ...this.#board, title: '冠军赛排行', caption: LT('积分#100782'), tiers };
    if (RankWindow.getMe().open(this.#board)) sendOnce('16.50', {}, '16.50');
  }
  #rank({ infos }: CmdIn['16.50']) {
    this.#best = infos;
    this.Redraw();
    this.ChkRD();
    if (this.#wantsPodium) this.#showPodium();
    const before = this.#board;
    const entries = infos.slice(0, PLACES).map(entryOf);
    const mine = entries.find(({ guid }) => guid === GlobalData.Only64ID);
    this.#board = { ...before, entries, own: { rank: mine?.rank ?? 0, val: mine?.text ?? 0 } };
    RankWindow.getMe().update(before, this.#board);
  }
  #showPodium() {
    this.#wantsPodium = false;
    bowed.val = true;
    this.ChkRD();
    Podium.getMe().open({
      title: '冠军殿',
      tops: () =>
        (this.#best ?? []).slice(0, 3).map((who, n) => ({
          ...who,
          worship: this.#bows?.allmobaiInfo.find(({ itemid }) => itemid === n + 1)?.itemcount ?? 0,
          hasWorShip: BitUtils.isIndexSet(this.#bows?.selfmobaiInfo ?? 0, n + 1),
        })),
      worship: (_, nindex) => sendOnce('16.47', { nindex }, '16.47'),
    });
  }
  /** There is somebody to bow to, as far as the player knows. */
  override ChkRD() {
    const others = this.#best?.slice(0, 3).some(({ onlyid }) => onlyid !== GlobalData.Only64ID) ?? true;
    const due = GlobalRef.s_FOpen?.FunOK(FunctionID.FID_Guanjunsai) !== false && !bowed.val && others;
    this.dot(due, 'RedEm_GJSWorp', 'RedEm_GJS', 'RedEm_Jingji1');
  }
}
const entryOf = ({ name: szName, onlyid: guid, headId, headframeid, botid, championpoint }: pbClChartInfo, n: number): RankRecord => ({
  type: 0,
  rank: n + 1,
  szName,
  headId,
  headframeid,
  text: String(championpoint),
  ...(guid ? { guid } : { botid: Math.abs(botid) }),
});
