// The war gods of all servers: a season of four weeks, in which three groups of players meet by their levels.
import type { CmdIn, Id, pbWGFBetFightInfo, pbWGFBetInfo, pbWGFFightInfo, pbWGFFightPlayerInfo } from '#gen/net';
import { TplFuncOpen, TplWargodBattle, TplWargodBattleGroup, TplWargodBattleStage } from '#gen/tables';
import { wushentanzhuUI } from '#gen/ui';
import {
  FeatureUtils,
  FlowTextUtils,
  FmtDateMs,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  LT,
  MapSwitchUtils,
  once,
  type PlainText,
  PlatformInterface,
  ResTypeEm,
  row,
  rows,
  send,
  sendOnce,
  showFigure,
  sorted,
  TypeOfFight,
} from '#kit';
import { Championship, type Now } from './Championship.ts';
import { type Bets, LayGuanJunRec, type Shown } from './LayGuanJunRec.ts';
import { betNotes, LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { type Fighter, type Match, placed, SIDES, type Side, titleOf, winnerOf } from './Match.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32, type Round } from './PanelChapionTop32.ts';
import { TipCyBattleRewards } from './TipCyBattleRewards.ts';

const STAGES: Readonly<Record<number, PlainText>> = { 3: '选拔赛', 5: '小组赛#200515', 7: '淘汰赛', 9: '总决赛', 11: '至尊赛#200518' };
const SELECTION = 3;
const GROUPS = 5;
const KNOCKOUT = 7;
const FINAL = 9;
const SUPREME = 11;
const OVER = 12;
/** Of a round: bets are taken, then it is fought. */
const BETTING = 1;
const FIGHTING = 2;
/** Global values: when the stages begin, in seconds after the season, and how long a round is. */
const BEGINS = [448, 449, 450, 451, 452];
const ROUND = 457;
/** The most on a match, and on a stage; what a won bet pays; matches in a round. */
const EACH = 438;
const TOTAL = 439;
const RATE = 440;
const MATCHES = 461;
const SEASON = 28 * 86400;
const LINE_UP = 1;
const MODEL = 104_451;
const PAGE = 8;
const LISTS = ['天榜', '地榜'];
const TREES = ['一组', '二组', '三组', '四组'];
/** What the board shows. From the third stage on there are two lists, of heaven and of earth. */
const BOARD: readonly (Round & { period: number })[] = [
  { period: GROUPS, name: '', groups: TREES.map((tree) => `第${tree}`) },
  { period: KNOCKOUT, name: '', groups: LISTS.flatMap((list) => ['一', '二', '三', '四'].map((tree) => list + tree)), players: 8 },
  { period: FINAL, name: '', groups: LISTS, players: 4 },
  { period: SUPREME, name: '', groups: [''], players: 2 },
];
const stageName = (period: number) => {
  const name = STAGES[period];
  return name ? LT(name) : '';
};
/** Of the five stages the one that runs, or comes next. */
const stageOf = (period: number) => Math.min(4, Math.max(0, Math.ceil((period - SELECTION) / 2)));
const nameOf = (name: string) => PlatformInterface.getMe().fakeSrvName(GlobalRef.s_SomeMgr?.ToPlatName(name) ?? name);
const watch = (record: Id, statistics: boolean) =>
  statistics ? GlobalRef.s_Video?.replay(TypeOfFight.TF_WARGOD, record, 0) : GlobalRef.s_Video?.replayVideo(TypeOfFight.TF_WARGOD, record);
const fighterOf = (p: pbWGFFightPlayerInfo | undefined): Fighter | undefined =>
  p && {
    name: nameOf(p.playername),
    mine: p.playeronlyid === GlobalData.Only64ID,
    head: p.headid,
    frame: p.headframeid,
    level: p.level,
    power: p.fightscore,
    heroes: placed(p.cardinfos.map(({ itemid: id, itemcount: lev }) => ({ id, lev }))),
  };

interface Bet {
  info: pbWGFBetInfo;
  simple: pbWGFBetFightInfo | undefined;
}

export class MgrCyMain extends Championship<wushentanzhuUI> {
  static getMe = once(() => new MgrCyMain(wushentanzhuUI));
  override cfg = { beside: ['s_KF_City'] as const };
  protected override readonly battle = InsMapType.IMT_WuShen;
  #season: Pick<CmdIn['31.105'], 'seasonstarttime' | 'seasonver' | 'period'> = { seasonstarttime: 0, seasonver: 0, period: 0 };
  /** By groups of players. */
  readonly #rounds = new Map<number, CmdIn['31.105']['singlefieldinfo'][number]>();
  #bets: readonly Bet[] = [];
  /** Of one group and stage, as they were asked for last. */
  #board: CmdIn['31.112'] | undefined;
  #wantsRecords = false;
  /** The round whose bets were announced. */
  #told = '';

  override on = this.msgs({
    '31.105': (season) => this.SyncStage(season),
    '31.108': ({ errcode, newbetinfo }) => {
      FlowTextUtils.StrErr('31.108', errcode);
      if (errcode) return;
      LayGuanJunTouZhu.getMe().TurnOff();
      if (newbetinfo && !this.HasBetted(newbetinfo.fightid))
        this.#bets = [...this.#bets, { info: newbetinfo, simple: this.#briefOf(newbetinfo.fightid) }];
      LayGuanJunRec.getMe().Redraw();
    },
    '31.110': ({ betinfos, simpleinfos }) => {
      this.#bets = betinfos.map((info, n) => ({ info, simple: simpleinfos[n] }));
      LayGuanJunRec.getMe().Redraw();
    },
    '31.111': ({ fightinfos }) => this.OnQueryRecRet(fightinfos),
    '31.112': (board) => {
      this.#board = board;
      PanelChapionTop32.getMe().Redraw();
      LayGuanJunRec.getMe().Redraw();
    },
  });
  override tap = this.taps({
    btnFmt: () => GlobalRef.s_FormationMgr?.Open(LINE_UP),
    btnDazen: () => this.#askOwn(false),
    btnRecord: () => this.#askOwn(true),
    btnTop: () => PanelChapionTop32.getMe().open(this.#bracket),
    btnRank: () => TipCyBattleRewards.getMe().open(this.#group),
  });

  // the season

  get period() {
    return this.#season.period;
  }
  get ver() {
    return this.#season.seasonver;
  }
  override get running() {
    return this.period >= SELECTION && this.period < OVER && this.period % 2 === 1;
  }
  GetRoundData(group: number) {
    return this.#rounds.get(group);
  }
  SyncStage({ singlefieldinfo, ...season }: CmdIn['31.105']) {
    this.#season = season;
    for (const round of singlefieldinfo) this.#rounds.set(round.belongtype, round);
    this.#announce();
    this.Redraw();
    GlobalRef.s_KF_City?.UpdateBGSK();
    const { belongtype, period } = this.#board ?? {};
    if (period && PanelChapionTop32.getMe().isOpen) send('31.112', { belongtype: belongtype ?? 0, period }); // who looks on sees how it ends
    LayGuanJunRec.getMe().Redraw();
  }
  #announce() {
    const { period } = this;
    const { roundindex, subperiod } = this.GetRoundData(0) ?? {};
    const round = `${this.ver}_${period}_${roundindex}`;
    const opens = period < SELECTION ? this.#begins(0) : 0;
    GlobalRef.LayACPreview?.SetVis(period > 0 && period < OVER, this, FunctionID.FID_WGOD, opens);
    if (period < GROUPS || !this.running || subperiod !== BETTING || round === this.#told) return;
    if (GlobalRef.s_FOpen?.FunOK(FunctionID.FID_WGOD) === false || !MapSwitchUtils.isInAct(InsMapType.IMT_ZhuCheng)) return;
    if (this.isOpen || PanelChapionTop32.getMe().isOpen || LayGuanJunRec.getMe().isOpen) return;
    this.#told = round;
    PanelChapionOpen.getMe().Open({
      title: '武神坛',
      words: LT('武神坛本轮竞猜已开始，快去支持您看好的选手吧！'),
      rewards: row(TplWargodBattle, { id: 1 })?.rwd ?? [],
      go: () => this.#go(),
    });
  }
  #go() {
    if (GlobalData.MyLev() < (row(TplFuncOpen, FunctionID.FID_WGOD)?.dwOpenLevel ?? 0)) FlowTextUtils.messageLocal('等级不足，无法前往');
    else this.TurnOn();
  }
  #begins(stage: number) {
    return this.#season.seasonstarttime + GlobalID.getVal(BEGINS[stage] ?? 0);
  }
  #roundEnds(group: number) {
    return (this.GetRoundData(group)?.roundstarttime ?? 0) + GlobalID.getVal(ROUND);
  }

  // the screen

  /** The group that is looked at. */
  get #group() {
    return Math.max(0, this.view?.ui.tabWb.selectedIndex ?? 0);
  }
  override InitLay() {
    super.InitLay();
    const { tabWb, Model } = this.ui;
    tabWb.labels = rows(TplWargodBattleGroup).map(({ name }) => name);
    tabWb.selectHandler = () => this.Redraw();
    showFigure(Model, FeatureUtils.getUIModel(MODEL));
  }
  /** Begins with the group of the player's level. */
  override Opened() {
    super.Opened();
    const level = GlobalData.MyLev();
    const passed = rows(TplWargodBattleGroup).filter(({ levs: [, most = 0] }) => most < level).length;
    this.ui.tabWb.selectedIndex = Math.min(2, passed);
  }
  override get now(): Now {
    const { period } = this;
    const group = this.#group;
    const stage = stageOf(period);
    const { desc = '', time = '', name = '' } = row(TplWargodBattleStage, { id: stage + 1 }) ?? {};
    const title = `${row(TplWargodBattleGroup, { id: group + 1 })?.name ?? ''} ${name}`;
    const shown = { stage, own: this.#dates, tip: `${time} ${desc}`.trim() };
    const { roundindex = 0, subperiod } = this.GetRoundData(group) ?? {};
    if (this.running) {
      if (!roundindex) return { ...shown, title, phase: '', ends: 0 };
      return {
        ...shown,
        title: titleOf(title, roundindex),
        phase: LT(subperiod === FIGHTING ? '战斗阶段' : '竞猜阶段'),
        ends: this.#roundEnds(group),
      };
    }
    const ends = this.#begins(stage);
    return period && period < OVER && ends > GlobalData.SvrSecs
      ? { ...shown, title, phase: LT('倒计时'), ends }
      : { ...shown, title: '本赛季已结束', phase: '', ends: 0 };
  }
  get #dates() {
    const start = this.#season.seasonstarttime;
    const day = (secs: number) => FmtDateMs(LT('[yy].[momo].[dd]'), secs * 1000, false);
    return start ? `${day(start)}-${day(start + SEASON)}` : '';
  }

  // matches

  /** What happens in a round that is being fought is told when it is over. */
  #isLive({ belongtype, period, roundindex }: pbWGFFightInfo) {
    const round = this.GetRoundData(belongtype);
    return round?.subperiod === FIGHTING && period === this.period && roundindex === round.roundindex;
  }
  #matchOf(info: pbWGFFightInfo): Match {
    const { fightid: id, period, roundindex, playerinfos, sectioninfos } = info;
    const fought = this.#isLive(info) ? [] : sectioninfos;
    const won = (side: Side) => fought.filter(({ winside }) => winside === side).length;
    return {
      id,
      title: titleOf(stageName(period), roundindex),
      winner: SIDES.find((side) => won(side) > 1),
      watch,
      kind: TypeOfFight.TF_WARGOD,
      sides: [fighterOf(playerinfos[0]), fighterOf(playerinfos[1])],
      games: fought.flatMap(({ fightrecord: record, winside }) => (record ? [{ record, winner: winnerOf(winside) }] : [])),
    };
  }
  #shown(info: pbWGFFightInfo, lineUp?: number): Shown {
    const { period, roundindex, belongtype } = info;
    const round = this.GetRoundData(belongtype);
    const now = this.running && period === this.period && roundindex === round?.roundindex;
    return {
      match: this.#matchOf(info),
      ...(now && { phase: { name: LT(round.subperiod === FIGHTING ? '战斗阶段' : '竞猜阶段'), ends: this.#roundEnds(belongtype) } }),
      ...(lineUp === undefined ? { bets: this.#betting(info) } : { lineUp }),
    };
  }
  get #bracket(): Bracket {
    const group = this.#group;
    const { period } = this;
    return {
      rounds: BOARD.map((round) => ({ ...round, name: stageName(round.period) })),
      first: Math.min(BOARD.length - 1, Math.max(0, Math.floor((period - GROUPS) / 2))),
      ask: (round, page) => page || send('31.112', { belongtype: group, period: BOARD[round]?.period ?? 0 }),
      matches: (round, page) => this.#page(group, round, page).map((info) => this.#matchOf(info)),
      look: ({ id, sides }) => {
        if (!sides[0] || !sides[1]) return FlowTextUtils.messageLocal('对手尚未产生');
        return LayGuanJunRec.getMe().Show(() => {
          const info = this.#board?.fightinfos.find(({ fightid }) => fightid === id);
          return info && this.#shown(info);
        });
      },
    };
  }
  #page(group: number, round: number, page: number): readonly pbWGFFightInfo[] {
    const { period } = BOARD[round] ?? {};
    const all = this.#board?.fightinfos.filter((one) => one.period === period && one.belongtype === group) ?? [];
    if (period === GROUPS) return all.slice(PAGE * page, PAGE * (page + 1));
    if (period === FINAL)
      return sorted(
        all.filter(({ belonggroup }) => belonggroup === page),
        (one) => one.belongFinalFigthPos,
      );
    return sorted(
      all.filter((one) => period !== KNOCKOUT || one.belonggroup * TREES.length + one.belongElimiGroup === page),
      (one) => one.belongElimiFightPos,
    );
  }

  // the player's own

  #askOwn(records: boolean) {
    this.#wantsRecords = records;
    sendOnce('31.111', { playerOnlyId: GlobalData.Only64ID }, '31.111');
  }
  OnQueryRecRet(fights: readonly pbWGFFightInfo[]) {
    const last = fights.at(-1);
    if (this.#wantsRecords) {
      const seen = fights.filter(({ sectioninfos, period }) => sectioninfos.some(({ fightrecord }) => fightrecord || period === SELECTION));
      PanelChapionReport.getMe().OpenLay(
        '战报',
        seen.toReversed().map((info) => ({ match: this.#matchOf(info) })),
      );
    } else if (last) LayGuanJunRec.getMe().Show(() => this.#shown(last, LINE_UP));
    else FlowTextUtils.messageLocal('您当前没有比赛#101729');
    this.#wantsRecords = false;
  }

  // bets

  get SuccRate() {
    return GlobalID.getVal(RATE);
  }
  HasBetted(fight: Id) {
    return this.#bets.some(({ info }) => info.fightid === fight);
  }
  /** A new bet comes without its match, which the board has told. */
  #briefOf(fightid: number): pbWGFBetFightInfo | undefined {
    const { playerinfos: [one, two] = [] } = this.#board?.fightinfos.find((match) => match.fightid === fightid) ?? {};
    return (
      one &&
      two && {
        fightid,
        winside: 2,
        recordid: [],
        attackername: one.playername,
        attackerheadid: one.headid,
        attackerheadframeid: one.headframeid,
        enemyname: two.playername,
        enemyheadid: two.headid,
        enemyheadframeid: two.headframeid,
      }
    );
  }
  GetTotBetNum(period: number, round = -1) {
    return this.#bets.reduce((sum, { info }) => sum + (info.period === period && (round < 0 || info.round === round) ? info.betnum : 0), 0);
  }
  #betting(info: pbWGFFightInfo): Bets {
    const bet = this.#bets.find(({ info: { fightid } }) => fightid === info.fightid);
    return {
      side: bet && winnerOf(bet.info.betside),
      closed: bet !== undefined,
      bet: (side) => this.#bet(info, side),
      list: () =>
        PanelChapionReport.getMe().OpenLay(
          '我的竞猜',
          this.#bets.toReversed().map((one) => this.#betOf(one)),
        ),
    };
  }
  #bet({ fightid, belongtype, period, roundindex, playerinfos }: pbWGFFightInfo, side: Side) {
    const round = this.GetRoundData(belongtype);
    const held = ResTypeEm.GetOwnResNum(ResTypeEm.RTE_LINGPAI);
    const others = this.#bets.filter(({ info }) => info.period === period && info.round === roundindex).length;
    const most = Math.min(GlobalID.getVal(EACH), GlobalID.getVal(TOTAL) - this.GetTotBetNum(period));
    if (!this.running || period !== this.period || roundindex !== round?.roundindex || round.subperiod !== BETTING)
      return FlowTextUtils.messageLocal('当前不是竞猜阶段');
    if (!held) return FlowTextUtils.messageLocal('投注的竞猜币不能为0');
    if (most <= 0 || others >= GlobalID.getVal(MATCHES)) return FlowTextUtils.messageLocal('已达到投注上限');
    LayGuanJunTouZhu.getMe().OpenLay(
      { name: nameOf(playerinfos[side]?.playername ?? ''), coin: ResTypeEm.RTE_LINGPAI, held, most, rate: this.SuccRate, stays: true },
      (betnum) => sendOnce('31.108', { fightid, betnum, winside: side }, '31.108'),
    );
  }
  #betOf({ info, simple }: Bet) {
    const winner = winnerOf(simple?.winside ?? 2);
    const match: Match = {
      id: info.fightid,
      title: titleOf(stageName(info.period), info.round),
      winner,
      watch,
      sides: [
        { name: nameOf(simple?.attackername ?? ''), head: simple?.attackerheadid ?? 0, frame: simple?.attackerheadframeid ?? 0 },
        { name: nameOf(simple?.enemyname ?? ''), head: simple?.enemyheadid ?? 0, frame: simple?.enemyheadframeid ?? 0 },
      ],
      games: simple?.recordid.flatMap((record) => (record ? [{ record }] : [])) ?? [],
    };
    return { match, notes: betNotes(match, info.betside, info.betnum, this.SuccRate) };
  }
}
