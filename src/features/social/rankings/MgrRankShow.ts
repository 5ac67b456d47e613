// The rankings of the server: of players by what they have reached, and of heroes by their camp.
import type { CmdIn, stBaseItemInfo } from '#gen/net';
import { paihangUI } from '#gen/ui';
import {
  Cmd,
  CretKind,
  FeatureUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  RankEm,
  type RankRecord,
  SexKind,
  send,
  type TopRecord,
} from '#kit';
import { MgrRankReward } from './Achievements.ts';

const {
  RankEm_ZhanLi: POWER,
  RankEm_AchPoint: POINTS,
  RankEm_Lev: LEVEL,
  RankEm_WuJing: TOWER,
  RankEm_Client_Jingji: ARENA,
  RankEm_Wei: FIRST_CAMP,
} = RankEm;
/** Boards by their window, in the order of its tabs. */
const BOARDS: Readonly<Record<number, readonly number[]>> = {
  1: [POWER, POINTS, LEVEL, TOWER, ARENA],
  2: Array.from({ length: 6 }, (_, camp) => FIRST_CAMP + camp),
};
const HEROES = 2;
const LISTS = 1;
/** On boards of heroes, the one whom the entry is about. */
export interface HeroEntry extends RankRecord {
  cardInfo?: stBaseItemInfo | undefined;
}
/**
 * What a board needs to be drawn, whichever source it came from. An own rank of 0 means not
 * ranked, and an empty val lets DrawUI use the player's current value instead.
 */
interface Board {
  entries: readonly HeroEntry[];
  tops: readonly TopRecord[];
  own: { rank: number; val: string };
}

/**
 * One window for two sets of boards. Choosing a tab sets the type and asks for its data; answers
 * are stored by type, and DrawUI shows whatever is stored for the chosen one.
 */
export class MgrRankShow extends MgrCmn<paihangUI> {
  static getMe = once(() => new MgrRankShow(paihangUI));
  override fun = FunctionID.FID_Rank;
  override cfg = { free: true, hideSheildTip: true };
  m_MainType = 1;
  #type: number = POWER;
  /** As they were told last. */
  readonly #boards = new Map<number, Board>();
  #waiting: ReadonlySet<number> = new Set();

  override on = this.msgs({
    '16.2': (answer) => this.SyncRankData(answer),
    '16.10': ({ infos }) => this.SyncRace(infos),
    UIE_AbiChange: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
  });
  override onOpen = this.whileOpen({
    '16.13': ({ info }) => {
      if (info)
        GlobalRef.MgrCardInfo.OpenCardLay({ display: info, onlyId: info.cardonlyid, tpl: CretKind.GetCardOrMonLoaderBase(info.cardid) });
    },
  });
  override tap = this.taps({ btnReward: () => MgrRankReward.getMe().openWithType(this.#achievements) });

  OnByMain(main: number) {
    this.#open(main, 0);
  }
  /** Opens on a kind of board. */
  OnByIdx(type: number) {
    // Finds window and tab from the type: the level board is third in window 1, so it opens tab 2
    // there. A type in neither window opens nothing.
    for (const [main, types] of Object.entries(BOARDS)) if (types.includes(type)) this.#open(Number(main), types.indexOf(type));
  }
  #open(main: number, tab: number) {
    // Set before a tab is chosen, because the same tab index means another board in each window.
    this.m_MainType = main;
    if (!this.TurnOn()) return;
    const { tabRank1, tabRank2, labTitle1, labTitle2 } = this.ui;
    const shown = main === HEROES ? tabRank2 : tabRank1;
    labTitle1.visible = tabRank1.visible = main !== HEROES;
    labTitle2.visible = tabRank2.visible = main === HEROES;
    // A tab that is already selected is chosen directly; otherwise setting the index leaves the
    // choice to selectHandler.
    if (shown.selectedIndex === tab) this.#choose(tab);
    else shown.selectedIndex = tab;
  }
  override InitLay() {
    for (const tab of [this.ui.tabRank1, this.ui.tabRank2]) tab.selectHandler = (n) => this.#choose(n);
  }
  #choose(tab: number) {
    // The type changes before anything is asked, since an answer redraws the window only if it
    // belongs to the current type.
    this.#type = BOARDS[this.m_MainType]?.[tab] ?? POWER;
    if (this.#type === ARENA) {
      GlobalRef.s_RaceMgr.askState(); // the player's own line
      send(Cmd.arena, { querytype: LISTS });
    } else if (this.#type === TOWER) this.#climbed();
    else send(Cmd.ranking, { _type: this.#type });
    for (const list of [this.ui.listRank, this.ui.listRank5]) list.scrollTo(0);
    this.DrawUI();
  }
  get #achievements() {
    // -1 stands for no achievements and hides the reward button in DrawUI. The arena and tower
    // boards have none to open here.
    return this.#type === ARENA || this.#type === TOWER ? -1 : RankEm.GetCJTypeByRank(this.#type);
  }

  SyncRankData({ _type: type, retmsgValid, info, tops, cardInfo }: CmdIn['16.2']) {
    // Answers of 16.2 also arrive for boards that other windows asked for, so types not listed in
    // BOARDS are ignored. The tower is refused too, as its board is built from the tower manager
    // in #climbed.
    if (!retmsgValid || type === TOWER || !Object.values(BOARDS).some((types) => types.includes(type))) return;
    // cardInfo runs parallel to info, so both are joined by position; the order of the answer is
    // the ranking.
    const entries = info.map((entry, n) => ({ ...entry, type, rank: n + 1, cardInfo: cardInfo[n] }));
    const mine = entries.find(({ guid }) => guid === GlobalData.Only64ID);
    // The first three are copied with cleaned names, and with looks where the answer has any at
    // the same position. Without a look the spread adds nothing.
    this.#set(type, {
      entries,
      tops: entries
        .slice(0, 3)
        .map((entry, n) => ({ ...entry, szName: PlatformInterface.getMe().unSrvName(entry.szName), ...(tops[n] && { disInfo: tops[n] }) })),
      own: { rank: mine?.rank ?? 0, val: mine ? RankEm.GetRankValDesc(mine) : '' },
    });
  }
  SyncRace(infos: CmdIn['16.10']['infos']) {
    const { unSrvName } = PlatformInterface.getMe();
    // RaceInfo may not have arrived yet. The missing index becomes -1, which Math.max below turns
    // into 0, the value for not ranked.
    const { rankindex = -1, racepoint = 0 } = GlobalRef.s_RaceMgr.RaceInfo ?? {};
    const entries = infos.map((entry, n) => ({ ...entry, szName: unSrvName(entry.name), type: ARENA, rank: n + 1 }));
    this.#set(ARENA, {
      entries,
      tops: entries.slice(0, 3),
      own: { rank: Math.max(0, rankindex), val: GlobalRef.s_RaceMgr.RaceInfo ? racepoint + LT('积分#100782') : LT('暂无积分') },
    });
  }
  /**
   * Needs no question to the server: the board is built on the spot from what the tower manager
   * holds, so it is stored before #choose draws.
   */
  #climbed() {
    const { TowerInfo, myInfo, ownRank: rank } = GlobalRef.m_TowerMgr;
    const entries = TowerInfo.map((entry, n) => ({ ...entry, szName: entry.name, type: TOWER, rank: n + 1 }));
    this.#set(TOWER, {
      entries,
      tops: entries.slice(0, 3),
      own: { rank, val: (myInfo?.topfloor ?? 0) + LT('层#100709') },
    });
  }
  #set(type: number, board: Board) {
    this.#boards.set(type, board);
    // A board that is not on screen is only stored, so a late answer cannot replace what the
    // player is looking at.
    if (type === this.#type) this.Redraw();
  }

  override DrawUI() {
    const { ui } = this;
    const type = this.#type;
    const heroes = this.m_MainType === HEROES;
    const board = this.#boards.get(type); // nothing until the server has told it
    const { entries, tops, own } = board ?? { entries: [], tops: [], own: { rank: 0, val: '' } };
    ui.imgDesc.text = RankEm.getRankImgDescByType(type);
    ui.boxThree.visible = !heroes;
    ui.boxFive.visible = heroes;
    if (heroes) ui.listRank5.array = entries;
    else ui.listRank.array = entries;
    // Shows that a board is empty only once it was told; before that, board is undefined and both
    // stay hidden.
    ui.imgNull.visible = ui.imgNull5.visible = board?.entries.length === 0;
    for (const [n, box] of [ui.box0, ui.box1, ui.box2].entries()) {
      box.dataSource = tops[n];
      if (!board) box.ui.name.text = '';
    }
    SexKind.SetIconByHead(ui.imgMyIcon);
    FeatureUtils.setMyPortBorder(ui.imgMyBorder);
    ui.labMyName.text = PlatformInterface.getMe().unSrvName(GlobalData.name);
    ui.labRank.text = own.rank ? String(own.rank) : board ? LT('未上榜#100010') : '';
    ui.labVal.text = own.val || RankEm.GetRankInsValueByType(type);
    ui.btnReward.visible = this.#achievements >= 0;
    this.ProcRDByType();
  }
  /** Dots on the boards whose achievements have something to claim. */
  ProcRDByType(waiting = this.#waiting) {
    // Remembered even while there is no view, so that the next DrawUI, which calls this without an
    // argument, can set the dots.
    this.#waiting = waiting;
    if (!this.view) return;
    const { ui } = this;
    // Must keep the order of the camps, because the index is added to FIRST_CAMP to get the board
    // of each dot.
    const camps = [ui.imgTipWei, ui.imgTipShu, ui.imgTipWu, ui.imgTipQun, ui.imgTipShen, ui.imgTipMo];
    // Also asks whether the board belongs to the window now open, so dots of the other set stay
    // hidden.
    const shown = (type: number) => waiting.has(type) && Boolean(BOARDS[this.m_MainType]?.includes(type));
    ui.imgTipCP.visible = shown(POWER);
    ui.imgTipLevel.visible = shown(LEVEL);
    for (const [camp, tip] of camps.entries()) tip.visible = shown(FIRST_CAMP + camp);
    ui.imgTipRwd.visible = waiting.has(this.#type);
  }
}
