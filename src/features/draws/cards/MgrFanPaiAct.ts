// A board of cards. The player chooses its grand prize, then turns card after card until he has found it.
import type { CmdIn } from '#gen/net';
import { type TplActivityMain, TplOptionFanPai } from '#gen/tables';
import { huodongzi14UI } from '#gen/ui';
import {
  ActivityDefine,
  askCost,
  ButtonIdDefine,
  Cmd,
  cell,
  costOf,
  dayFlag,
  greyWhileAsked,
  type IdCount,
  LT,
  once,
  PanelRMBGift,
  packsIn,
  richText,
  rows,
  sendOnce,
  set,
  showIcon,
  TipBox,
  ToChinaNum,
} from '#kit';
import { Lottery } from '../Lottery.ts';
import type { Scene } from '../Show.ts';
import { PanelOptionFanPai } from './PanelOptionFanPai.ts';

export const Ask = { Choose: 0, Flip: 1, Next: 2 };
const CARDS = 35;
/** Where the grand prize lies before the cards are shuffled. */
const MIDDLE = 17;
/**
 * Milliseconds for half a turn, so a card takes 200 to go to its edge and back.
 */
const HALF = 100;
const GATHER = 500;
const calm = dayFlag('OptionFanPai');

export interface Card {
  /** What is seen of it; nothing while it lies face down. */
  prize?: IdCount | undefined;
  hidden: boolean;
  /** What the player is to put there. */
  awaits?: string;
  tap?(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    FlipCard: Card;
  }
}
type Told = CmdIn['28.121'];
/**
 * Without a grand prize, null matches nothing, not even another null, so a board without a choice
 * never counts as won. The count must agree too.
 */
const same = (a: Told['bigprize'], b: Told['bigprize']) => a !== null && a.itemid === b?.itemid && a.itemcount === b.itemcount;
const prizeOf = (item: Told['bigprize']): IdCount | undefined => (item?.itemid ? { id: item.itemid, cnt: item.itemcount } : undefined);

/**
 * The server's 28.121 is the one source of the board: #told keeps the last one, #cards makes the
 * cells from it, and #changed compares it with the one before to pick the scene to play. Taps ask
 * or open windows and do not touch the board themselves.
 */
export class MgrFanPaiAct extends Lottery<huodongzi14UI> {
  static getMe = once(
    () =>
      new MgrFanPaiAct(huodongzi14UI, {
        big: [ActivityDefine.AD_ZIXUANFANPAI],
        dot: 'RedEm_Panpai2',
        icon: ButtonIdDefine.BID_ZiXuanFanPai,
        fresh: 'alone',
      }),
  );
  #told: Told = { prizepool: [], existprize: [], bigprize: null, round: 1 };
  override on = this.msgs({
    '28.121': (told) => {
      const before = this.#told;
      this.#told = told;
      // Otherwise the news is only stored, and a later draw takes it from #told.
      if (this.show.due || (this.isOpen && !this.show.runs)) this.#changed(before);
    },
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    imgBigRwd: () => this.#choose(),
    boxBigPrize: () => this.#choose(),
    btnChange: () => this.#choose(),
    btnItemOutput: () => this.bring(),
    btnNext: () => this.#askNext(LT('已翻到大奖，是否进入下一轮？')),
  });
  protected override bring() {
    PanelRMBGift.getMe().open({ title: LT('翻牌礼包'), packs: () => packsIn(this.act?.lines[0]?.plain) });
  }
  protected override choose(open: readonly TplActivityMain[]) {
    // Of the open activities only the one with subType 1 is this board; #choose is something else,
    // the choice of the grand prize.
    return open.find(({ subType }) => subType === 1);
  }
  get #tpl() {
    return rows(TplOptionFanPai, { loop: this.#told.round })[0];
  }
  get #found() {
    const { prizepool, bigprize } = this.#told;
    // Worked out from the cards each time, so it also holds for a board that was won before the
    // window opened.
    return prizepool.some(({ prize }) => same(prize, bigprize));
  }
  #choose() {
    if (!this.#found) PanelOptionFanPai.getMe().open(this.#told);
  }
  #cards(): Card[] {
    const { prizepool, bigprize } = this.#told;
    const normal = this.#tpl?.normalRwds ?? [];
    return Array.from({ length: CARDS }, (_, n) => {
      // Before the choice all cards lie open, with the 34 common rewards around the middle: place
      // 16 shows normal[16], place 18 shows normal[17].
      if (!prizeOf(bigprize))
        return n === MIDDLE
          ? { awaits: '+大奖', hidden: false, tap: () => this.#choose() }
          : { prize: normal[n < MIDDLE ? n : n - 1], hidden: false };
      // Looked up by the server's index, as prizepool lists only turned cards and its own
      // positions are not places on the board.
      const turned = prizepool.find(({ index }) => index === n);
      return turned ? { prize: prizeOf(turned.prize), hidden: false } : { hidden: true, tap: () => this.#ask(n) };
    });
  }
  override InitLay() {
    greyWhileAsked('draw', this.ui.listCards);
  }
  override DrawUI() {
    super.DrawUI();
    const { ui } = this;
    const { bigprize, round } = this.#told;
    const grand = prizeOf(bigprize);
    const cost = this.#tpl?.costItem;
    ui.labLoop.text = LT('第#100297') + ToChinaNum(round) + LT('轮#100367');
    showIcon(ui.imgBigRwd, grand);
    ui.imgBigRwd.visible = grand !== undefined;
    ui.boxBigPrize.visible = !grand;
    ui.btnChange.visible = grand !== undefined && !this.#found;
    ui.btnNext.visible = this.#found;
    ui.labHint.text = !grand ? '先选择本轮大奖' : this.#found ? '已翻到大奖' : '翻开一张牌';
    ui.listCards.array = this.#cards();
    ui.boxCost.dataSource = cost && costOf(cost);
  }

  #ask(index: number) {
    const cost = this.#tpl?.costItem;
    // Once the prize is found, a tap on a face-down card leads to the next round and costs
    // nothing; otherwise the cost is checked before the question is put.
    if (this.#found) this.#askNext(LT('已翻到大奖，是否进入下一轮？'));
    else if (!cost || this.short(costOf(cost))) return;
    else
      askCost({ desc: richText('确定翻开这张牌吗？'), cost: costOf(cost), tipDesc: '今日不再提示', skip: calm }, () =>
        this.show.ask(Cmd.flipCards, { optype: Ask.Flip, index }),
      );
  }
  #askNext(words: string) {
    TipBox.STip(words, () => sendOnce(Cmd.flipCards, { optype: Ask.Next }, 'draw'));
  }
  /** What the server tells of the board shows what has happened on it, whenever the answer itself comes. */
  #changed({ round, bigprize, prizepool }: Told) {
    const now = this.#told;
    // The first card that the earlier board did not have; one message is taken to bring one new
    // card.
    const turned = now.prizepool.find(({ index }) => !prizepool.some((one) => one.index === index));
    const prize = prizeOf(turned?.prize ?? null);
    // The round is looked at first, since a new board may have no turned card to show: all its
    // cells turn over at once.
    if (now.round !== round) this.show.play([], this.#turn(this.ui.listCards.cells.keys()));
    else if (turned && prize) {
      // The window may have been closed during the scene; then nobody is asked.
      const next = () => this.isOpen && this.#askNext(LT('恭喜翻到大奖！是否进入下一轮？'));
      this.show.play([prize], this.#turn([turned.index]), undefined, this.#found ? next : undefined);
    } else if (!prizeOf(bigprize) && prizeOf(now.bigprize) && !now.prizepool.length) this.show.play([], this.#shuffle);
    else this.Redraw();
  }
  /** The grand prize of a turn is shuffled in once; another choice only changes what is looked for. */
  #shuffle = (over: () => void) => {
    const { listCards } = this.ui;
    const middle = listCards.cell(MIDDLE);
    // Drawn first, so that the cards already lie face down when they gather.
    this.DrawUI();
    for (const card of listCards.cells) {
      const { x, y } = card;
      const heap = { x: middle?.x ?? x, y: middle?.y ?? y };
      const deal = () => {
        set(card, { x, y });
        // Only the last card reports the end, so over is called once for the whole board.
        this.untilClosed.tween(card, heap, GATHER, { from: true, ...(card === listCards.cells.at(-1) && { done: over }) });
      };
      this.untilClosed.tween(card, heap, GATHER, { done: deal });
    }
  };
  /** These cards turn to what they are now; the rest stays as it is. */
  #turn(places: Iterable<number>): Scene {
    return (over) => {
      const now = this.#cards();
      const cards = [...places].flatMap((at) => this.ui.listCards.cell(at) ?? []);
      for (const card of cards) {
        const { x, width } = card;
        // Shrinking alone would pull the card to its left side; a card 100 wide at x 40 moves to x
        // 90 meanwhile and so closes on its middle.
        const edge = { scaleX: 0, x: x + width / 2 };
        const record = now[this.ui.listCards.cells.indexOf(card)];
        const open = () => {
          // The contents change while the card has no width, so the change is not seen.
          card.dataSource = record;
          set(card, { scaleX: 1, x });
          this.untilClosed.tween(card, edge, HALF, { from: true, ...(card === cards.at(-1) && { done: over }) });
        };
        this.untilClosed.tween(card, edge, HALF, { done: open });
      }
    };
  }
}
cell('FlipCard', (k, { prize, hidden, awaits = '', tap }, self) => {
  k.icon.awaits = awaits;
  showIcon(k.icon, prize);
  k.icon.visible = !hidden;
  k.lock.visible = hidden;
  self.tap = tap;
});
