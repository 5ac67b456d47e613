// The fate treasure: a board of prizes, some of which pay a part of a jackpot that all players fill.
import type { CmdIn } from '#gen/net';
import { FateTreaTpl, TplActivityMain } from '#gen/tables';
import { FateUI } from '#gen/ui';
import {
  type ActEntry,
  ActivityDefine,
  askOnce,
  ButtonIdDefine,
  Cmd,
  CmnShopTip,
  CommonColor,
  cStr,
  DAY_MS,
  LT,
  ladderOf,
  once,
  type Pack,
  PanelRMBGift,
  Parse2Itm,
  ResTypeEm,
  rows,
  ScoreShop,
  TipBox,
  type Trade,
} from '#kit';
import { Lottery, openLadder, packsOf, showLog, showNext, showPrices } from '../Lottery.ts';
import { Ring, type RingPrize } from '../Ring.ts';
import { again, type Scene } from '../Show.ts';

const KEY = 430_000;
const CELLS = 16;
/** Draws after which the player need not watch any more. */
const KNOWS = 10;
/** Kinds of the events that belong to it. */
const Kind = { ladder: 115, keys: 116, packs: 117 };
const ITEM = 1;
/** The light slows down from cell to cell. */
const pace = (nth: number) => 85 + 15 * nth;

/**
 * One key for each draw, with no discount for ten.
 */
const priceOf = (times: number) => ({ itemID: KEY, cost: times });
/** Things, or a part of the jackpot in hundredths of a percent. */
function prizeOf({ type, rwd }: FateTreaTpl): RingPrize {
  // Only things are parsed as items. Text without any gives id 0 and count 0, so that a cell is
  // still drawn.
  const [item = { id: 0, cnt: 0 }] = type === ITEM ? Parse2Itm(rwd) : [];
  // A share of the jackpot is shown as premium currency with a text: a rwd of 500 reads 5%.
  return type === ITEM ? item : { id: ResTypeEm.GetResItemID(ResTypeEm.RTE_YB), cnt: 1, text: `${Number.parseInt(rwd, 10) / 100}%` };
}

/** Of what is sold for a currency the player says how many he wants. */
function countable(packs: () => readonly Pack[]): Pack[] {
  // Gives undefined for a pack with a price in text, with no item or with no about. Such a pack
  // keeps its own way of buying.
  const tradeOf = (pack: Pack): Trade | undefined => {
    const { rwds, price, limit, bought, about } = pack;
    const [item] = rwds;
    if (typeof price === 'string' || !item || !about) return undefined;
    // The pack is looked up again by its about, so that the window can read the limit and the
    // bought count as they are after a purchase. It gives undefined once the pack is gone.
    const now = () => {
      const same = packs().find((one) => one.about === about);
      return same && tradeOf(same);
    };
    return { item, price, limit, bought, now, about, buy: (count) => pack.buy(count) };
  };
  return packs().map((pack) => {
    const trade = tradeOf(pack);
    return trade ? { ...pack, buy: () => CmnShopTip.getMe().open(trade) } : pack;
  });
}

/**
 * Message 28.36 says how the event stands, and the counters, prices and free draw are drawn from
 * it. A draw is answered separately by 2.6 for 28.35, whose cells #drawn turns into a run of the
 * light before the winnings are shown.
 */
export class FateTreaAct extends Lottery<FateUI> {
  static getMe = once(
    () =>
      new FateTreaAct(FateUI, {
        big: [ActivityDefine.AD_MINGYUNBAOZANG],
        listed: true,
        dot: 'RedEM_FATETREA',
        icon: ButtonIdDefine.BID_MINGYUNBAOZANG,
      }),
  );
  #told: CmdIn['28.36'] | undefined;
  #ring: Ring | undefined;
  /**
   * Kept outside the opening of the window, and getMe makes one instance, so closing and opening
   * again does not repeat the warning.
   */
  #warned = false;
  readonly #nextFree = this.clock('labFree', { steps: [[0, '[hh]:[mm]:[ss]#101881']], before: '下次免费 ' });
  override on = this.msgs({
    '28.36': (b) => {
      this.#told = b;
      this.light();
      this.Redraw();
    },
    '2.6:28.35': (b) => b.code || this.#drawn(b),
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => this.Redraw(),
    '28.37': ({ mylogs, svrlogs }) => showLog(mylogs, svrlogs),
  });
  override tap = this.taps({
    Btn_one: () => this.#draw(1),
    Btn_ten: () => this.#draw(10),
    btnShop: () => this.bring(),
    btnRwdBox: () => {
      const shop = this.part(Kind.keys)?.tpl;
      if (shop) ScoreShop.getMe().openType(shop.type, shop.mainID, '钥匙商店');
    },
    Btnrwd: () => openLadder(this.part(Kind.ladder), () => this.#told?.totaldrawnum ?? 0, LT('累计抽取'), ''),
    labRecord: () => askOnce(Cmd.fateDraws, {}),
  });
  /**
   * False until the server has told, so no draw is taken for free on a guess.
   */
  get #free() {
    return this.#told?.dailyfreeuse === 0;
  }
  get #cells() {
    return rows(FateTreaTpl, { phase: this.act?.lines[0]?.param3 ?? 0 });
  }
  protected override get calls() {
    return this.#free;
  }
  /**
   * Events with an owner are parts of another one; the board itself is the first without.
   */
  protected override choose(open: Parameters<Lottery['choose']>[0]) {
    return open.find(({ ownerType }) => !ownerType);
  }
  /** Its rows say what belongs to it, whatever is listed. */
  protected override others({ tpl }: ActEntry) {
    return rows(TplActivityMain, { ownerType: tpl.mainID });
  }
  protected override changed() {
    super.changed();
    this.dot(this.dotOf(this.part(Kind.ladder)), 'RedEM_FATETIME');
  }
  override InitLay() {
    this.#ring = new Ring(this, CELLS);
  }
  override DrawUI() {
    const { ui } = this;
    const told = this.#told;
    // Before the first 28.36 there is nothing to draw; that message calls Redraw again.
    if (!told) return;
    this.#warn();
    this.#ring?.show(this.#cells.map(prizeOf));
    ui.lessYB.text = String(told.ybawardpool);
    showPrices(ui, priceOf, this.#free);
    ui.labNow.visible = ui.freeTip.visible = this.#free;
    // The countdown to midnight runs only when today's free draw has been used.
    if (this.#free) this.#nextFree.run(0);
    else this.#nextFree.runToMidnight();
    ui.Btn_pass.visible = told.totaldrawnum >= KNOWS;
    this.#drawNext(told.totaldrawnum);
  }
  /** The next reward for so many draws, else the last one. */
  #drawNext(drawn: number) {
    const { icon, labCnt: count, labProTask: progress } = this.ui;
    const ladder = this.part(Kind.ladder);
    // The comparison is strict, so a goal just reached gives way to the next: with goals at 10 and
    // 50, ten draws show 50. Past the last goal the last line stays. This needs the lines in
    // rising order.
    const next = ladder?.lines.find(({ param1 }) => param1 > drawn) ?? ladder?.lines.at(-1);
    showNext({ icon, count, progress }, next, drawn);
    // The dot is set here as well because a new number of draws may reach a goal without any
    // change to the ladder event.
    if (ladder?.detail)
      this.dot(
        ladderOf(ladder, drawn).goals.some(({ can }) => can),
        'RedEM_FATETIME',
      );
  }
  /** Once, when the last day has begun. */
  #warn() {
    // The flag is set only after these checks pass, so an event whose details are not there yet
    // can still warn at a later redraw.
    if (this.#warned || !this.act?.detail || this.act.left > DAY_MS) return;
    this.#warned = true;
    TipBox.STip(cStr(LT('活动将在今日结束，请及时使用抽奖道具并领取奖励！'), CommonColor.CC_Brown_L, 24), undefined, { only: true });
  }
  #draw(drawcount: number) {
    // The free draw covers a single one. Ten draws need ten keys even while it is unused, and
    // short stops the request when they are lacking.
    if ((drawcount === 1 && this.#free) || !this.short(priceOf(drawcount))) this.show.ask(Cmd.drawFate, { drawcount });
  }
  protected override bring() {
    // Packs are passed as a function, so the window can read them anew after each purchase.
    PanelRMBGift.getMe().open({ title: '宝藏礼包', packs: () => countable(() => packsOf(this.part(Kind.packs))) });
  }
  #drawn({ items, erritems }: CmdIn['2.6']) {
    // One entry comes back for each draw, so their number tells whether one or ten were made and
    // what drawing again will cost.
    const times = erritems.length;
    const [first] = erritems;
    // The server names a cell by its index, while the ring wants its position among the cells. An
    // unknown index gives -1, and then the light does not run.
    const won = this.#cells.findIndex(({ index }) => index === Number(first));
    const runs: Scene = (over) => this.#ring?.run([won], pace, over);
    // Of many draws only the first is run by the light; all items are shown together afterwards.
    // With the window closed or skipping chosen there is no scene.
    this.show.play(
      items,
      this.view && !this.ui.Btn_pass.selected && won >= 0 ? runs : undefined,
      again(times > 1, () => this.#draw(times), priceOf(times)),
    );
    // Without a running scene the light never reaches the cell, so it is marked at once.
    if (!this.show.runs) this.#ring?.mark([won]);
  }
}
