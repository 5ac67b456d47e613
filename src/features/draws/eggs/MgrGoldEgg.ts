// Eggs on five floors: one is smashed on each, from below, and whatever was found is taken home at once.
import type { stGoldenEggItemInfo } from '#gen/net';
import { ColorEggEXE, GoldEggEXE, TblItem } from '#gen/tables';
import { GOLDeggUI } from '#gen/ui';
import {
  ActivityDefine,
  affords,
  askOnce,
  ButtonIdDefine,
  Cmd,
  GlobalData,
  GlobalID,
  LT,
  OddsWindow,
  once,
  ResUtils,
  richText,
  row,
  rows,
  ScoreShop,
  TipBox,
  ToChinaNum,
} from '#kit';
import { Lottery, openPacks, showLog } from '../Lottery.ts';
import type { Egg, Floor } from './cells.ts';

/** A global value: what eggs are smashed with. */
const HAMMER = 787;
/** So many call for the player. */
const MANY = 10;
const FLOORS = 5;
/** Smashes after which the player need not watch any more. */
const KNOWS = 5;
const BREAKS = 11178;
const BREAK_MS = 700;
const POP_MS = 200;
type Opened = Pick<stGoldenEggItemInfo, 'level' | 'pos' | 'itemid' | 'itemcount'>;

/** The golden board is taken as a whole. */
const GOLD = 0;
/** Of the coloured one a single floor is. */
const COLOUR = 1;
/**
 * The position in this list is the board number: it must agree with GOLD, COLOUR and the order of
 * the tabs. The part field is the place of the board's event in this.parts, where 1 is the score
 * shop and 2 the packs.
 */
const BOARDS = [
  { name: '金蛋', skin: 'egg', part: 0, table: GoldEggEXE },
  { name: '彩蛋', skin: 'ColorEgg', part: 3, table: ColorEggEXE },
] as const;

/**
 * Taps send requests and change little themselves. The server answers with the full list of opened
 * eggs of a board, #told stores it and finds the new one, and DrawUI builds all floors again from
 * that list, the breaking egg and the chosen floor.
 */
export class MgrGoldEgg extends Lottery<GOLDeggUI> {
  static getMe = once(
    () =>
      new MgrGoldEgg(GOLDeggUI, { big: [ActivityDefine.AD_GoldEgg], listed: true, dot: 'RedEm_GoldEgg', icon: ButtonIdDefine.BID_GoldEgg }),
  );
  /**
   * Opened eggs by board number. Undefined means the server has not told yet, which differs from
   * an empty list: the first list is shown without breaking anything.
   */
  readonly #opened: (readonly Opened[] | undefined)[] = [];
  GoldGetTimes = 0;
  /** The floor that is chosen to be taken. */
  UserSelectFloor = 0;
  /** The egg that breaks at the moment. */
  #breaks: Opened | undefined;
  /** The board whose draws the player wants to read. */
  #wanted: number | undefined;
  override on = this.msgs({
    '28.161': ({ items, ntotalsmash }) => {
      this.GoldGetTimes = ntotalsmash;
      this.#told(GOLD, items);
    },
    '28.180': ({ items }) => {
      // A changed number of eggs moves the choice to the newest floor: with two open and three
      // told, floor 3 is chosen. The same number keeps the player's own choice. This must come
      // before #told, which overwrites the old list.
      if (items.length !== this.#opened[COLOUR]?.length) this.UserSelectFloor = items.length;
      this.#told(COLOUR, items);
    },
    ownedChanged: () => this.#owned(),
  });
  /**
   * The draws of both boards come in the same message, so an answer that arrives after the player
   * has changed tabs is dropped.
   */
  override onOpen = this.whileOpen({ '28.163': ({ mylogs, svrlogs }) => this.#wanted === this.#board && showLog(mylogs, svrlogs) });
  override tap = this.taps({
    BtnReset: () => this.#take(),
    BtnLog: () => {
      this.#wanted = this.#board;
      return this.#board === GOLD ? askOnce(Cmd.goldenEggDraws, {}) : askOnce(Cmd.colourEgg, { opt: 2 });
    },
    BtnCharge: () => this.bring(),
    BtnExchange: () => {
      const shop = this.parts[1]?.tpl;
      if (shop) ScoreShop.getMe().openType(shop.type, shop.mainID, LT('砸蛋积分商店'));
    },
    BtnProbability: () =>
      OddsWindow.getMe().open(
        BOARDS.map((_, board) => this.#odds(board)),
        this.#board,
      ),
  });
  /**
   * No selected tab, as during the reset in Opened, counts as the golden board.
   */
  get #board() {
    return this.ui.tabNav.selectedIndex === COLOUR ? COLOUR : GOLD;
  }
  protected override bring() {
    openPacks(LT('砸蛋礼包'), () => this.parts[2]);
  }
  get #hammer() {
    return GlobalID.getVal(HAMMER);
  }
  /**
   * The stage comes from the first line of the board's event. Without that event it is 0.
   */
  #floorsOf(board: number): readonly GoldEggEXE[] {
    const { part, table } = BOARDS[board] ?? BOARDS[0];
    return rows(table, { stage: this.parts[part]?.lines[0]?.param3 ?? 0 });
  }
  protected override get calls() {
    return affords({ itemID: this.#hammer, cost: MANY });
  }
  #owned() {
    this.light();
    this.Redraw();
  }
  override InitLay() {
    // A break belongs to the board it began on, so changing tabs ends it. The state of the
    // coloured board is asked for when its tab is chosen.
    this.ui.tabNav.selectHandler = () => {
      this.#breaks = undefined;
      if (this.#board === COLOUR) askOnce(Cmd.colourEgg, { opt: 1 });
      this.Redraw();
    };
  }
  override Opened() {
    super.Opened();
    this.light(false); // what the server called for, the player sees now
    this.#breaks = undefined;
    // Going through -1 makes the next assignment a change even if the golden tab was selected
    // already, so that selectHandler runs and the board is drawn.
    this.ui.tabNav.selectedIndex = -1;
    this.ui.tabNav.selectedIndex = GOLD;
  }
  /** An egg that was not open before breaks before the player's eyes. */
  #told(board: number, items: readonly Opened[]) {
    const before = this.#opened[board];
    // Comparing levels is enough, since a floor has at most one opened egg. An emptied board has
    // no items and so nothing fresh.
    const fresh = before && items.find(({ level }) => !before.some((one) => one.level === level));
    this.#opened[board] = items;
    if (fresh && this.isOpen && board === this.#board && !this.ui.checkSkip.selected) this.#break(fresh);
    this.Redraw();
  }
  /**
   * The egg is drawn closed while the effect plays. After 700 ms #breaks is cleared and the redraw
   * opens it. The prize is looked up only then, and grows from 0.4 of its size within 200 ms.
   */
  #break(egg: Opened) {
    this.#breaks = egg;
    this.Redraw();
    const cell = this.#cellOf(egg);
    if (cell) ResUtils.playSkEffect(cell, BREAKS);
    this.untilClosed.once(
      BREAK_MS,
      () => {
        this.#breaks = undefined;
        this.Redraw();
        const prize = this.#cellOf(egg)?.ui.ctn;
        if (prize) this.untilClosed.tween(prize, { scaleX: 0.4, scaleY: 0.4 }, POP_MS, { ease: 'backOut', from: true });
      },
      'break',
    );
  }
  /**
   * The row is found by its floor number, because the list need not start with the first floor.
   */
  #cellOf({ level, pos }: Opened) {
    const { ShowList } = this.ui;
    return ShowList.cell(ShowList.array.findIndex(({ tpl }) => tpl.floor === level))?.ui.listrwd.cell(pos);
  }
  override DrawUI() {
    const { ui } = this;
    const board = this.#board;
    const opened = this.#opened[board] ?? [];
    const hammer = this.#hammer;
    ui.labHint.text = board === GOLD ? '从下往上逐层砸蛋，每层砸开一枚' : '从下往上逐层砸蛋，最后只取走一层的奖励';
    ui.imgScore.itemID = hammer;
    ui.labScore.text = String(GlobalData.GetBag.GetItemCnt(hammer));
    ui.checkSkip.visible = this.GoldGetTimes >= KNOWS;
    ui.BtnReset.disabled = !opened.length;
    ui.ShowList.array = this.#floorsOf(board).map((tpl): Floor => {
      const won = opened.find(({ level }) => level === tpl.floor);
      const breaks = this.#breaks?.level === tpl.floor;
      return { tpl, hammer, eggs: Array.from({ length: tpl.eggNum }, (_, pos) => this.#egg(board, tpl.floor, pos, won, breaks)) };
    });
  }
  /**
   * While a floor breaks, none of its eggs is open or left over, so the outcome is not given away
   * before the effect ends.
   */
  #egg(board: number, floor: number, pos: number, won: Opened | undefined, breaks: boolean): Egg {
    const { skin } = BOARDS[board] ?? BOARDS[0];
    const isOpen = won?.pos === pos && !breaks;
    // Floors are opened from below without gaps, so the count of opened eggs gives the next one:
    // with two open, floor 3 glows.
    const next = floor === (this.#opened[board]?.length ?? 0) + 1;
    return {
      picture: `${skin}${isOpen ? 3 : 1}.png`,
      prize: isOpen ? { id: won.itemid, cnt: won.itemcount } : undefined,
      left: won !== undefined && !isOpen && !breaks,
      next,
      chosen: board === COLOUR && isOpen && floor === this.UserSelectFloor,
      tap: won ? () => this.#choose(board, floor) : () => this.#smash(board, floor, pos),
    };
  }
  /**
   * The order of floors is not checked here; a wrong tap is sent and the server refuses it. Only a
   * lack of hammers stops the request on this side.
   */
  #smash(board: number, level: number, pos: number) {
    const cost = this.#floorsOf(board).find(({ floor }) => floor === level)?.costNum ?? 0;
    if (this.short({ itemID: this.#hammer, cost })) return;
    if (board === GOLD) this.show.ask(Cmd.goldenEgg, { code: 0, level, pos });
    else this.show.ask(Cmd.colourEgg, { opt: 0, level, pos });
  }
  #choose(board: number, floor: number) {
    if (board !== COLOUR) return;
    this.UserSelectFloor = floor;
    this.Redraw();
  }
  #take() {
    // On the golden board an early end needs a confirmation and a full one does not. On the
    // coloured board nothing happens unless the chosen floor has an opened egg.
    const opened = this.#opened[this.#board] ?? [];
    const level = this.UserSelectFloor;
    const prize = opened.find((one) => one.level === level);
    const gold = () => this.show.ask(Cmd.goldenEgg, { code: 1 });
    if (this.#board === GOLD) {
      if (opened.length < FLOORS) TipBox.STip(richText('尚未砸开全部五层，确定现在取走奖励吗？'), gold);
      else gold();
    } else if (prize) {
      const note = `第${ToChinaNum(level)}层：${row(TblItem, prize.itemid)?.name ?? ''}×${prize.itemcount}`;
      TipBox.STip(richText('确定取走所选楼层的奖励吗？取走后彩蛋将重新开始。'), () => this.show.ask(Cmd.colourEgg, { opt: 3, level }), {
        note,
      });
    }
  }
  /** Each floor with what may be in its eggs, in hundredths of a percent. */
  #odds(board: number) {
    // Sorted from the first floor up, on a copy, so that the array returned by rows keeps its
    // order.
    const floors = [...this.#floorsOf(board)].sort((a, b) => a.floor - b.floor);
    // The third number of a prize is its chance: 4000 becomes 40 percent.
    const shelves = floors.map(({ floor, probability }) => ({
      title: `第${ToChinaNum(floor)}层`,
      prizes: probability.map(({ id, cnt, tplArgs }) => ({ id, cnt, chance: (tplArgs?.[2] ?? 0) / 100 })),
    }));
    return { name: BOARDS[board]?.name ?? '', shelves };
  }
}
