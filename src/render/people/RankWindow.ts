// The window of every ranking: who stands where, the player's own place, and what the places win.
import { rankBoardUI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import type { IdCount } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { FeatureUtils, SexKind } from './FeatureUtils.ts';
import { type RankRecord, type TopRecord, unSrvName } from './ranks.ts';

/** Guilds have a flag for a head. */
const GUILD = '军旗';
/** The last line of what is told of the player; without it the others move down by half of it. */
const LINE = 30;
export const guildEntry = { type: 0, headId: GUILD } as const;

/** Places from `first` to `last` win the same. */
export interface Tier {
  readonly first: number;
  readonly last: number;
  readonly rwds: readonly IdCount[];
  /** What a table calls them, in place of their numbers. */
  readonly name?: string;
}
/** Tables tell of each tier its last place; some count places `from` 0. */
export function tiersOf(rows: readonly ({ readonly rank: number } & Pick<Tier, 'rwds' | 'name'>)[], from: 0 | 1 = 1): readonly Tier[] {
  let first = 1;
  return rows.map(({ rank, ...won }) => {
    const tier = { ...won, first, last: rank + 1 - from };
    first = tier.last + 1;
    return tier;
  });
}
export const tierAt = (tiers: readonly Tier[], place: number) => tiers.find(({ first, last }) => place >= first && place <= last);

/** What a ranking shows. */
export interface Board {
  readonly title?: string;
  /** In their order. */
  readonly entries: readonly RankRecord[];
  /** The figures of the first three, where there are any. */
  readonly tops?: readonly (TopRecord | undefined)[];
  /** The player's place, from 1; 0 for none, which `text` may explain. */
  readonly own: {
    readonly rank: number;
    readonly val: string | number;
    readonly text?: string;
    /** His guild, on boards of guilds. */
    readonly guild?: string;
    /** What else there is to tell of him, as in the entries. */
    readonly more?: string;
  };
  /** What is counted. */
  readonly caption?: string;
  readonly tiers?: readonly Tier[];
  /** What they win besides when a season ends, in seconds of server time; `tiers` is for every day then. */
  readonly season?: { readonly tiers: readonly Tier[]; readonly ends: number };
  /** What the player wins, where that is not the tier of his place. */
  readonly ownTier?: Tier | undefined;
  /** A button that leads further. */
  readonly more?: readonly [label: string, tap: () => void];
  /** Has the server tell it as it opens, and again after a lost link. */
  readonly ask?: () => void;
  /** Has the server tell it once more; with the answer it opens anew. */
  readonly again?: () => void;
}

/** A number has its word: below the name, where nothing else is told. */
const worded = (entry: RankRecord, caption: string): RankRecord =>
  caption && entry.text && entry.more === undefined ? { ...entry, text: '', more: `${caption} ${entry.text}` } : entry;

export class RankWindow extends MgrCmn<rankBoardUI> {
  static getMe = once(() => new RankWindow(rankBoardUI));
  override cfg = { free: true, hideSheildTip: true };
  #board: Board = { entries: [], own: { rank: 0, val: '' } };
  override onOpen = this.whileOpen({ '28.29': () => this.#board.again?.() });
  m_Timer = this.clock('labSeason', { steps: [[0, '赛季剩余时间：[day]天[hh]:[mm]:[ss]']] });

  /** `prizes`: begins with what the places win. */
  open(board: Board, prizes = false) {
    this.#board = board;
    const opened = this.TurnOn();
    if (opened) this.ui.tabType.selectedIndex = prizes && board.tiers ? 1 : 0;
    return opened;
  }
  /** The board has changed; somebody else's may be open by now. */
  update(before: Board, board: Board) {
    if (this.#board !== before) return;
    this.#board = board;
    this.Redraw();
  }
  override InitLay() {
    const { tabType, boxRank, boxRwd } = this.ui;
    tabType.selectHandler = (tab) => {
      boxRank.visible = tab === 0;
      boxRwd.visible = tab > 0;
      this.#drawPrizes();
    };
  }
  override Opened() {
    this.#board.ask?.();
  }
  override DrawUI() {
    const { ui } = this;
    const { title = LT('个人'), entries, tops, own, caption = '', more, tiers = [], season } = this.#board;
    const [, daily, seasonal] = ui.tabType.items;
    ui.labTitle.text = title;
    ui.tabType.visible = tiers.length > 0;
    if (daily) daily.label = season ? '每日奖励' : '奖励';
    if (seasonal) seasonal.visible = season !== undefined;
    ui.tabType.arrange();
    ui.boxTop.visible = tops !== undefined;
    for (const [n, box] of [ui.box0, ui.box1, ui.box2].entries()) box.dataSource = tops?.[n];
    ui.listRank.array = entries.map((entry) => worded(entry, caption));
    ui.labNone.visible = !entries.length;
    if (own.guild) FeatureUtils.setHeadIcon(ui.imgMyHead, GUILD);
    else SexKind.SetIconByHead(ui.imgMyHead);
    FeatureUtils.setMyPortBorder(ui.imgMyBorder);
    ui.labMyName.text = unSrvName(own.guild || GlobalData.name);
    ui.labMyRank.text = this.#place;
    ui.labCaption.text = caption;
    ui.labMyVal.text = String(own.val);
    ui.labMyMore.text = own.more ?? '';
    ui.boxOwn.y = own.more ? 0 : LINE / 2;
    ui.btnMore.visible = more !== undefined;
    ui.btnMore.label = more?.[0] ?? '';
    ui.btnMore.tap = more?.[1];
    this.#drawPrizes();
  }
  get #place() {
    const { rank, text } = this.#board.own;
    return text ?? (rank > 0 ? String(rank) : LT('未上榜#100010'));
  }
  /** Of the tab that is chosen. */
  #drawPrizes() {
    const { ui } = this;
    const { own, season } = this.#board;
    const seasonal = ui.tabType.selectedIndex === 2 ? season : undefined;
    const { tiers = [] } = seasonal ?? this.#board;
    const { ownTier = tierAt(tiers, own.rank) } = seasonal ? {} : this.#board;
    if (seasonal) this.m_Timer.runTo(seasonal.ends);
    ui.labSeason.visible = seasonal !== undefined;
    ui.listRwd.array = tiers.map(({ first, last, rwds, name }) => ({
      rank: last,
      rwds,
      ...((name || first < last) && { rank: 4, rankDesc: name || `${first}-${last}` }),
    }));
    ui.labOwn.text = ownTier?.name ? `我的奖励\n${ownTier.name}` : '我的奖励';
    ui.listMyRwd.array = ownTier?.rwds ?? [];
    ui.listMyRwd.visible = ownTier !== undefined;
    ui.labNoRwd.visible = !ownTier;
    ui.labNoRwd.text = own.rank > 0 && !own.text ? `第${own.rank}名没有奖励` : this.#place;
  }
}
