// The war gods of all servers: a season of four weeks, in which three groups of players meet by their levels.
import type { CmdIn, pbWGFFightInfo } from '#gen/net';
import { TplFuncOpen, TplWargodBattle, TplWargodBattleGroup, TplWargodBattleStage } from '#gen/tables';
import { wushentanzhuUI } from '#gen/ui';
import {
  askOnce,
  Cmd,
  DAY,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GameArguments,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  isUnlocked,
  LT,
  momentText,
  once,
  row,
  rows,
  send,
  showFigure,
} from '#kit';
import { Championship, type Now, TIME_LEFT } from './Championship.ts';
import { GodBets } from './GodBets.ts';
import { FINAL, GROUPS, KNOCKOUT, matchOf, SELECTION, SUPREME, stageName } from './godMatch.ts';
import { LayGuanJunRec, type Live, type Past, type Phase } from './LayGuanJunRec.ts';
import { titleOf } from './Match.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { type Bracket, PanelChapionTop32, type Round } from './PanelChapionTop32.ts';
import { TipCyBattleRewards } from './TipCyBattleRewards.ts';

/**
 * Periods from here on lie outside the season: running stays false, no countdown is offered and
 * the preview is hidden.
 */
const OVER = 12;
/** Of a round: bets are taken, then it is fought. */
const BETTING = 1;
const FIGHTING = 2;
/** Global values: when the stages begin, in seconds after the season, and how long a round is. */
const BEGINS = [448, 449, 450, 451, 452];
/**
 * This and the BEGINS numbers are keys, not lengths: the seconds come from GlobalID.getVal, and
 * #phase adds them to the start of the round.
 */
const ROUND = 457;
const SEASON = 28 * DAY;
const LINE_UP = 1;
const MODEL = 104_451;
/**
 * In the group stage the fights carry no page of their own here, so #page cuts the list into
 * eights by position.
 */
const PAGE = 8;
/**
 * The order matters: the position in this list is what #page compares with belonggroup, so 0 is 天榜
 * and 1 is 地榜.
 */
const LISTS = ['天榜', '地榜'];
/**
 * Its length also counts in #page, where each list takes up this many pages. Another number of
 * names would move the knockout fights to other pages.
 */
const TREES = ['一组', '二组', '三组', '四组'];
/** What the board shows. From the third stage on there are two lists, of heaven and of earth. */
const BOARD: readonly (Round & { period: number })[] = [
  { period: GROUPS, name: '', groups: TREES.map((tree) => `第${tree}`) },
  { period: KNOCKOUT, name: '', groups: LISTS.flatMap((list) => ['一', '二', '三', '四'].map((tree) => list + tree)), players: 8 },
  { period: FINAL, name: '', groups: LISTS, players: 4 },
  { period: SUPREME, name: '', groups: [''], players: 2 },
];
/** Of the five stages the one that runs, or comes next. */
const stageOf = (period: number) => Math.min(4, Math.max(0, Math.ceil((period - SELECTION) / 2)));
/**
 * Messages fill #season, #rounds, #board and #fights, and whatever is shown is worked out from
 * these at the time of asking. So new data has to be stored before anything is redrawn.
 */
export class MgrCyMain extends Championship<wushentanzhuUI> {
  static getMe = once(() => new MgrCyMain(wushentanzhuUI));
  protected override readonly time = this.clock('labTime', TIME_LEFT, this.ticks);
  override cfg = { beside: ['s_KF_City'] as const };
  protected override readonly battle = InsMapType.IMT_WuShen;
  #season: Pick<CmdIn['31.105'], 'seasonstarttime' | 'seasonver' | 'period'> = { seasonstarttime: 0, seasonver: 0, period: 0 };
  /** By groups of players. */
  readonly #rounds = new Map<number, CmdIn['31.105']['singlefieldinfo'][number]>();
  readonly #bets = GodBets.getMe();
  /** Of one group and stage, as they were asked for last. */
  #board: CmdIn['31.112'] | undefined;
  /** What the player has asked to see of his own; nothing while the matches are only brought up to date. */
  #wants: 'match' | 'records' | undefined;
  /** The player's own matches, in their order. */
  #fights: readonly pbWGFFightInfo[] = [];
  /** The one that he looks at. */
  #seen: number | undefined;
  /** The round whose bets were announced. */
  #told = '';

  override on = this.msgs({
    '31.105': (season) => this.SyncStage(season),
    '31.111': ({ fightinfos }) => this.OnQueryRecRet(fightinfos),
    '31.112': (board) => {
      // The last answer replaces the whole board, whichever group and stage it was for. The tree
      // and a match opened from it both read it, so both are drawn again.
      this.#board = board;
      PanelChapionTop32.getMe().Redraw();
      LayGuanJunRec.getMe().Redraw();
    },
  });
  override tap = this.taps({
    btnFmt: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    // Both this and btnRecord send the same question; #wants remembers which of them was tapped
    // until OnQueryRecRet gets the answer.
    btnDazen: () => this.#askOwn('match'),
    btnRecord: () => this.#askOwn('records'),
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
  /**
   * Odd periods are fought and even ones are the pauses between them, so 11 is the last that can
   * run.
   */
  override get running() {
    return this.period >= SELECTION && this.period < OVER && this.period % 2 === 1;
  }
  /**
   * Undefined until a message has named the group, which is why the callers read it with a
   * fallback.
   */
  GetRoundData(group: number) {
    return this.#rounds.get(group);
  }
  SyncStage({ singlefieldinfo, ...season }: CmdIn['31.105']) {
    // Stored before all else, since the bets, the announcement and the redraws below work from the
    // season and its rounds.
    this.#season = season;
    // A group that the message leaves out keeps the round it had.
    for (const round of singlefieldinfo) this.#rounds.set(round.belongtype, round);
    // This comes with each message that finds no betting round, so end() may be called many times
    // in a row.
    if (!this.#betting) this.#bets.end();
    this.#announce();
    this.Redraw();
    GlobalRef.s_KF_City.UpdateBGSK();
    PanelChapionTop32.getMe().follow();
    // The player's own match is drawn from #fights, which this message does not bring up to date,
    // so it has to be asked for again. Unless a button is still waiting for its answer, #wants is
    // empty then and the answer merely redraws. Other matches need just the new round data.
    if (LayGuanJunRec.getMe().shows(this.#own)) send(Cmd.ownWarGodFights, { playerOnlyId: GlobalData.Only64ID });
    else LayGuanJunRec.getMe().Redraw();
  }
  /** The round on which bets are taken now. */
  get #betting() {
    // Group 0 speaks for all groups here. The text serves as the name of the round: season 7,
    // period 5, round 2 gives "7_5_2", so a change in any of the three makes it a new round.
    const { roundindex, subperiod } = this.GetRoundData(0) ?? {};
    return this.period >= GROUPS && this.running && subperiod === BETTING ? `${this.ver}_${this.period}_${roundindex}` : undefined;
  }
  #announce() {
    if (GameArguments.args.hideWg) return; // nobody is called to a city that is not there
    const { period } = this;
    const round = this.#betting;
    // Before the selection the preview counts down to the first stage; later 0 is passed, as there
    // is no opening to wait for.
    const opens = period < SELECTION ? this.#begins(0) : 0;
    GlobalRef.LayACPreview.SetVis(period > 0 && period < OVER, this, FunctionID.FID_WGOD, opens);
    // The lock is checked before #told is set. Whoever unlocks the feature in the middle of a
    // round can therefore still be told by the next message.
    if (!round || round === this.#told || !isUnlocked(FunctionID.FID_WGOD)) return;
    this.#told = round;
    PanelChapionOpen.getMe().Open({
      // It is a function because things change while the invitation waits: it is stale once
      // another round takes bets, or once the player has one of the three screens open.
      isNews: () => round === this.#betting && ![this, PanelChapionTop32.getMe(), LayGuanJunRec.getMe()].some(({ isOpen }) => isOpen),
      title: '武神坛',
      words: LT('武神坛本轮竞猜已开始，快去支持您看好的选手吧！'),
      rewards: row(TplWargodBattle, { id: 1 })?.rwd ?? [],
      go: () => this.#go(),
    });
  }
  #go() {
    // The level is tested at the moment he accepts. Without a row in the table the needed level is
    // 0, and anybody may go.
    if (GlobalData.MyLev() < (row(TplFuncOpen, FunctionID.FID_WGOD)?.dwOpenLevel ?? 0)) FlowTextUtils.messageLocal('等级不足，无法前往');
    else this.TurnOn();
  }
  #begins(stage: number) {
    // A moment in server seconds: a season starting at 1000000 with a stage value of 3600 gives
    // 1003600. The stage counts from 0 to 4.
    return this.#season.seasonstarttime + GlobalID.getVal(BEGINS[stage] ?? 0);
  }
  /** Nobody bets on the selection. */
  #phase(group: number): Phase {
    // The end is that of the whole round, whichever half is on: a start of 1000 and a length of
    // 600 give 1600 in both. Any subperiod other than FIGHTING gets the name of the first half.
    const { subperiod, roundstarttime = 0 } = this.GetRoundData(group) ?? {};
    const before = this.period === SELECTION ? '准备阶段' : '竞猜阶段';
    const name = `${LT(subperiod === FIGHTING ? '战斗阶段' : before)} · 本轮剩余`; // nobody tells when the bets end
    return { name, ends: roundstarttime + GlobalID.getVal(ROUND) };
  }

  // the screen

  /** The group that is looked at. */
  get #group() {
    // Counted from 0 like belongtype, while the ids in the group table are one higher. Without a
    // view, or with a selection of -1, it is the first group.
    return Math.max(0, this.view?.ui.tabWb.selectedIndex ?? 0);
  }
  override InitLay() {
    super.InitLay();
    const { tabWb, tabPeriod, Model } = this.ui;
    tabPeriod.labels = rows(TplWargodBattleStage).map(({ name }) => name);
    tabWb.labels = rows(TplWargodBattleGroup).map(({ name }) => name);
    // Title, phase and countdown all depend on the chosen group, so a change of tab draws the
    // whole screen again.
    tabWb.selectHandler = () => this.Redraw();
    showFigure(Model, FeatureUtils.getUIModel(MODEL));
  }
  /** Begins with the group of the player's level. */
  override Opened() {
    super.Opened();
    const level = GlobalData.MyLev();
    // Counts the groups whose highest level the player has outgrown. With limits of 69, 89 and
    // 109, level 75 has passed one and gets index 1, and level 69 still belongs to index 0.
    const passed = rows(TplWargodBattleGroup).filter(({ levs: [, most = 0] }) => most < level).length;
    // Somebody above the last limit has passed all three, and would otherwise point behind the
    // last tab.
    this.ui.tabWb.selectedIndex = Math.min(2, passed);
  }
  override get now(): Now {
    const { period } = this;
    const group = this.#group;
    // stageOf rounds up, so a pause already counts as the stage after it: 3 periods past the
    // selection give ceil(1.5) = 2, the third stage. That is why #begins can be used for the
    // countdown below.
    const stage = stageOf(period);
    const { desc = '', time = '', name = '' } = row(TplWargodBattleStage, { id: stage + 1 }) ?? {};
    const title = `${row(TplWargodBattleGroup, { id: group + 1 })?.name ?? ''} ${name}`;
    const shown = { stage, own: this.#dates, tip: `${time} ${desc}`.trim() };
    const { roundindex = 0 } = this.GetRoundData(group) ?? {};
    if (this.running) {
      // Round 0 means that no round is known for this group, so the stage is named without a
      // round, a phase or a countdown.
      if (!roundindex) return { ...shown, title, phase: '', ends: 0 };
      const { name: phase, ends } = this.#phase(group);
      return { ...shown, title: titleOf(title, roundindex), phase, ends };
    }
    const ends = this.#begins(stage);
    // A countdown needs a known period within the season and a start that is still ahead; every
    // other case falls to the closing title.
    return period && period < OVER && ends > GlobalData.SvrSecs
      ? { ...shown, title, phase: LT('倒计时'), ends }
      : { ...shown, title: '本赛季已结束', phase: '', ends: 0 };
  }
  get #dates() {
    const start = this.#season.seasonstarttime;
    const day = (secs: number) => momentText(LT('[yy].[momo].[dd]'), secs);
    // Before the first message the start is 0, and no dates are shown rather than those of the
    // epoch.
    return start ? `${day(start)}-${day(start + SEASON)}` : '';
  }

  // matches

  /** It belongs to the round that goes on. */
  #isNow({ belongtype, period, roundindex }: pbWGFFightInfo) {
    // The round is compared with that of the fight's own group, not of the group on the screen, as
    // the groups have separate round data.
    return this.running && period === this.period && roundindex === this.GetRoundData(belongtype)?.roundindex;
  }
  #matchOf(info: pbWGFFightInfo) {
    return matchOf(info, this.#isNow(info) && this.GetRoundData(info.belongtype)?.subperiod === FIGHTING);
  }
  #shown(info: pbWGFFightInfo): Live | Past {
    const match = this.#matchOf(info);
    const now = this.#isNow(info);
    // Bets are open on a fight just while its own round is in the betting half. The phase is added
    // for a current fight alone, and that is what makes it Live and not Past.
    const bets = this.#bets.betting(info, now && this.GetRoundData(info.belongtype)?.subperiod === BETTING);
    return now ? { match, bets, phase: this.#phase(info.belongtype) } : { match, bets };
  }
  /** As the board has told it. */
  told(fight: number) {
    // Undefined as soon as the board holds another group or stage.
    return this.#board?.fightinfos.find(({ fightid }) => fightid === fight);
  }
  get #bracket(): Bracket {
    // Taken once, when the tree is opened: ask and matches keep to this group even if the tab
    // behind them changes.
    const group = this.#group;
    // Needed for the first round shown: two periods make one stage, so GROUPS + 3 gives floor(1.5)
    // = 1, and the bounds keep it on the board before the groups begin and after the end.
    const { period } = this;
    return {
      rounds: BOARD.map((round) => ({ ...round, name: stageName(round.period) })),
      first: Math.min(BOARD.length - 1, Math.max(0, Math.floor((period - GROUPS) / 2))),
      ask: (round) => send(Cmd.warGodFights, { belongtype: group, period: BOARD[round]?.period ?? 0 }),
      matches: (round, page) => this.#page(group, round, page).map((info) => this.#matchOf(info)),
      look: ({ id, sides }) => {
        // A pairing with an empty side has nothing to show yet.
        if (!sides[0] || !sides[1]) return FlowTextUtils.messageLocal('对手尚未产生');
        // A function is handed over instead of a finished match, so each call finds the fight on
        // the board as it is by then, with its present score and phase.
        return LayGuanJunRec.getMe().Show(() => {
          const info = this.told(Number(id));
          return info && this.#shown(info);
        });
      },
    };
  }
  #page(group: number, round: number, page: number): readonly pbWGFFightInfo[] {
    const { period } = BOARD[round] ?? {};
    // The board may still hold the answer to an earlier question. Filtering by stage and group
    // leaves the page empty until the right one comes, instead of showing foreign matches.
    const all = this.#board?.fightinfos.filter((one) => one.period === period && one.belongtype === group) ?? [];
    // Page 2 takes the places 16 to 23; the last page may be shorter.
    if (period === GROUPS) return all.slice(PAGE * page, PAGE * (page + 1));
    if (period === FINAL) return all.filter(({ belonggroup }) => belonggroup === page);
    // The knockout pages run through the first list and then the second: belonggroup 1 with
    // belongElimiGroup 2 is 1 * 4 + 2 = 6, labelled 地榜三. What is left is the supreme match, which
    // has a single page and needs no division.
    return all.filter((one) => period !== KNOCKOUT || one.belonggroup * TREES.length + one.belongElimiGroup === page);
  }

  // the player's own

  #askOwn(wants: 'match' | 'records') {
    // A second tap before the answer replaces the first wish.
    this.#wants = wants;
    askOnce(Cmd.ownWarGodFights, { playerOnlyId: GlobalData.Only64ID });
  }
  OnQueryRecRet(fights: readonly pbWGFFightInfo[]) {
    const shown = LayGuanJunRec.getMe();
    const wants = this.#wants;
    this.#fights = fights;
    // Cleared before any of the returns below, so that a later update is not taken for the answer
    // to a tap.
    this.#wants = undefined;
    // With his match already in view the new data is enough. #seen stays as it is, so he is not
    // moved on to another match.
    if (wants !== 'records' && shown.shows(this.#own)) return shown.Redraw();
    if (!wants || !this.isOpen) return; // he has left
    if (wants === 'records') {
      // Fights of the selection are listed even without a record, provided they have a section;
      // those of later stages need at least one section with a record.
      const seen = fights.filter(({ sectioninfos, period }) => sectioninfos.some(({ fightrecord }) => fightrecord || period === SELECTION));
      // The newest comes first. toReversed makes a copy, which leaves #fights in the order that
      // at(-1) below relies on.
      PanelChapionReport.getMe().OpenLay(
        '战报',
        seen.toReversed().map((info) => ({ match: this.#matchOf(info) })),
      );
    } else {
      // The last fight in the list is the latest. Its id is kept, not its place, because the list
      // is replaced with each answer.
      this.#seen = fights.at(-1)?.fightid;
      if (!shown.Show(this.#own)) FlowTextUtils.messageLocal('您当前没有比赛#101729');
    }
  }
  /** He sees how it ends, also when the next round has begun. */
  readonly #own = (): Live | Past | undefined => {
    // Searched anew at each call, so it follows the replaced list; with no such id in it the
    // result is undefined and no match is shown.
    const info = this.#fights.find(({ fightid }) => fightid === this.#seen);
    const match = info && this.#matchOf(info);
    // Phase and line-up go with the match while its round is on. Afterwards the bare match
    // remains, with its result.
    return match && (this.#isNow(info) ? { match, phase: this.#phase(info.belongtype), lineUp: LINE_UP } : { match });
  };
}
