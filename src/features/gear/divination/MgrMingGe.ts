// Fate stones are divined: each try leads to another level, and the higher that is, the better the stone.
import type { CmdIn } from '#gen/net';
import { TplActivityMain, TplDivination, TplFuncOpen } from '#gen/tables';
import { zhanbu1UI } from '#gen/ui';
import {
  Cmd,
  cell,
  costOf,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LayGotItm,
  LT,
  lacks,
  once,
  ResUtils,
  richText,
  row,
  rows,
  send,
  sendNext,
  sendOnce,
  showHead,
  sorted,
  TabPage,
  UIAide,
} from '#kit';
import { itemOf, qualityOf } from '../fateStones.ts';
import { canFuse, hasStuff, owned, recipes } from './fusion.ts';
import { AutoLuck, canPay, LayTipDiv, LEVEL, Luck, luckLeft } from './LayTipDiv.ts';
import { MgrMingGeMerage } from './MgrMingGeMerage.ts';

/** As the kind of a request. */
const Divine = 0;
const Collect = 2;
const Sell = 3;
const Super = 4;
/** What an answer can say beside what went wrong. */
const Code = { lucky: 2, full: 3, collected: 9, many: 13, luckGoesOn: 14, luckOff: 15 };
/**
 * With the box for collecting ticked, this many stones on the altar count as full.
 */
const ROOM = 10;
/** The level that lights up while luck comes by itself. */
const LUCKY = 3;
/** Global values: the VIP level from which luck can be used, and the odds in the hint. */
const LUCK_FROM = 298;
const ODDS = 385;
const EVENTS = 2;
const RATE_UP = 39;
/** Milliseconds between two tries of a run. */
const STEP = 200;
/** An answer that stays out for so long ends it. */
const PATIENCE = 5000;

declare module '#gen/ui' {
  interface CellRecords {
    RTMingGeBox: { tpl: TplDivination; lit: boolean; first: boolean; last: boolean };
  }
}
// Neighbouring levels are joined by links, so the first cell lacks the one and the last cell the
// other. A cell that is not lit passes 0 in place of an effect.
cell('RTMingGeBox', (k, { tpl, lit, first, last }) => {
  showHead(k.head, tpl.res);
  k.name.text = tpl.name;
  k.select.visible = lit;
  k.imgLink0.visible = !first;
  k.imgLink1.visible = !last;
  ResUtils.playBtnEff(k.select, lit ? 50033 : 0, 'changzhu', true);
});

export class MgrMingGe extends TabPage<zhanbu1UI> {
  static getMe = once(() => new MgrMingGe(zhanbu1UI, { father: 's_XiuLian', box: 'boxContent', index: 1 }));
  override fun = FunctionID.FID_Yunshi;
  /**
   * Serves both as the id of a level and as its index in `#levels`, which works only while the
   * rows are numbered by their places from 0.
   */
  #level = 0;
  /** How often luck was used today. */
  #lucky = 0;
  /**
   * Set from the negated `free` of the server's message, and gone after the first try that is
   * charged.
   */
  #free = false;
  /** Luck comes by itself. */
  autoDiv = false;
  /** What a divination costs while its event runs. */
  #spent = 0;
  /** The stones that were divined, by their places. */
  readonly #stones = new Map<number, number>();
  /**
   * True from the start of a run until it stops or the page closes; the time between two tries
   * counts as running too.
   */
  #running = false;

  override endsWithDay = true;
  override on = this.msgs({
    '3.66': (b) => this.OnDivRet(b),
    '3.67': (b) => this.SyncBag(b),
    '3.68': () => this.later(this.ChkRD),
    '28.20': ({ mainid, infos }) => {
      // The answer may be about another group of events, or come when there is no view to draw on.
      if (mainid !== EVENTS || !this.view) return;
      this.ui.btnFateUp.visible = infos.some(({ subid, isopen }) => isopen && row(TplActivityMain, subid)?.subType === RATE_UP);
    },
    '28.29': () => {
      // The count starts again at 0, and luck that came by itself is switched off rather than
      // carried over.
      this.#lucky = 0;
      if (this.autoDiv) this.#switchLuckOff();
    },
    UIE_ConInited: () => this.ChkRD(),
    itemCmdUpdateBagItem: () => this.later(this.ChkRD),
    UIE_MainPLev: () => this.ChkRD(),
    UIE_VipLevChange: () => this.Redraw(),
  });
  override onOpen = this.whileOpen({ UIE_URes: () => this.Redraw() });
  override tap = this.taps({
    btnDivineOne: () => this.#mayGo() && sendOnce(Cmd.divine, { opttype: Divine }, LEVEL),
    btnDivine: () => (this.#running ? this.#stop() : this.#run()),
    btnGet: () => this.#collect(),
    btnLuck: () => this.#askLuck(),
    btnCrazy: () => sendOnce(Cmd.divine, { opttype: Super }, LEVEL),
    // Ticking the box on a full altar collects at once, unless a run is on, which sees to that
    // itself.
    checkAuto: () => this.#chkBagFull(),
    checkCrazy: () => this.#stop(),
    btnFate: () => GlobalRef.TipMGBag.TurnOn(),
    btnLibrary: () => GlobalRef.ManagerFateLibrary.TurnOn(),
    btnFuse: () => MgrMingGeMerage.getMe().TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 9),
    btnFateUp: () => GlobalRef.s_HD_Limit.OpenType(EVENTS, RATE_UP),
  });

  getOACost(_version: number) {
    return this.#spent;
  }
  /** The levels; their ids are their places. */
  get #levels() {
    return rows(TplDivination);
  }
  get #luck() {
    // The last level with a price for luck is the one that luck leads to. Having been found by
    // that price, `costFate` is certain to exist in the next line; without such a level the result
    // is undefined.
    const level = this.#levels.findLast(({ costFate }) => costFate?.value);
    return level && { id: level.id, price: level.costFate!.value };
  }
  override BeforeTurnOn() {
    // Stays hidden until the answer to the request in `Opened` shows that the event is on.
    this.ui.btnFateUp.visible = false;
    this.ui.checkCrazy.selected = false;
  }
  override Opened() {
    if (GlobalRef.s_HD_Limit.opened) send(Cmd.openEvents, { mainid: EVENTS });
  }
  override Closed() {
    // An answer that arrives after closing then no longer continues the run.
    this.#running = false;
  }

  /**
   * An arrow function, as it is handed to `later` by itself and would lose `this` as a plain
   * method.
   */
  override ChkRD = () => {
    const stones = owned();
    const [first] = recipes();
    // The materials are checked on the first recipe before all recipes are tried with the stones
    // owned.
    const fusion = first !== undefined && hasStuff(first) && recipes().some((recipe) => canFuse(recipe, stones));
    this.dot(fusion, 'RedEm_Yunshi5');
    this.dot(this.#free, 'RedEm_Yunshi11');
  };
  override DrawUI() {
    const { ui } = this;
    const levels = this.#levels.toReversed();
    const lit = this.autoDiv ? LUCKY : this.#level;
    const crazy = ui.checkCrazy.selected;
    const byLuck = this.autoDiv && !crazy && this.#level < LUCKY; // from there on it is not needed
    // If luck lifts the level first, the try costs what it does at that level. At level 1 with
    // luck on, the price of level 3 is shown beside that of luck; at level 4 it is just the price
    // of level 4.
    const price = this.#levels[byLuck ? LUCKY : this.#level]?.costDiv;
    const luck = this.#luck;
    const luckCost = luck && { coinType: this.#levels[luck.id]?.costFate?.type ?? 0, cost: luck.price, bare: true };
    // Up to two costs: luck, then the try itself. A free try drops the second, though not when
    // many are divined at once. The factor is rounded, so 25 at 0.5 makes 13. False and undefined
    // entries fall out, and an empty list means free.
    const costs = [
      byLuck && luckCost,
      (!this.#free || crazy) &&
        price && { coinType: price.type, cost: Math.round(price.value * GlobalRef.s_Loop_LieMing.GetExCnt()), bare: true },
    ].flatMap((cost) => cost || []);
    // The map keeps the order of arrival, so the stones are sorted by place.
    const stones = [...this.#stones].sort(([a], [b]) => a - b);
    ui.listDivine.array = levels.map((tpl, n) => ({ tpl, lit: tpl.id === lit, first: !n, last: n === levels.length - 1 }));
    // The list runs from the highest level down, so the id is no longer the index and has to be
    // searched for.
    ui.listDivine.reveal(levels.findIndex(({ id }) => id === lit));
    ui.htmlDesc.html = this.#running
      ? '再次点击“占卜中”即可停止'
      : crazy
        ? '一次占卜多颗命格，每颗按当时的占卜等级收费'
        : richText('每次占卜有&0&%几率提升占卜等级', GlobalID.getVal(ODDS));
    ui.listBag.array = stones.map(([pos, baseId]) => ({ stone: { baseId, level: 1, pos }, way: 'altar' }));
    ui.imgNil.visible = !stones.length;
    ui.btnGet.disabled = !stones.length;
    ui.labFree.visible = !costs.length;
    ui.labFree.text = LT('免费');
    ui.boxCost.dataSource = costs.length ? costs : undefined;
    const lucky = GlobalData.VipLev >= GlobalID.getVal(LUCK_FROM);
    ui.btnLuck.visible = lucky;
    ui.btnLuck.label = this.autoDiv ? '自动开运中' : '开运';
    ui.boxLuckCost.dataSource = lucky ? luckCost : undefined;
    ui.btnDivine.label = LT(this.#running ? '占卜中' : '自动占卜');
    ui.btnDivine.disabled = crazy;
    // A run locks these buttons but not `btnDivine`, which is what stops it.
    for (const button of [ui.btnDivineOne, ui.btnLuck, ui.btnFate, ui.btnLibrary, ui.btnFuse, ui.btnShop, ui.btnFateUp])
      button.disabled = this.#running;
    ui.btnDivineOne.visible = !crazy;
    ui.btnCrazy.visible = crazy;
    ui.checkCrazy.visible = this.#opens(FunctionID.FID_Fengkuangxuyuan, true);
    ui.btnFuse.visible = this.#opens(FunctionID.FID_Yunshironghe);
  }
  /** Some things are there from a day on, or earlier by the VIP level. */
  #opens(fun: number, byVip = false) {
    const { reqVip = 0, daysOpen = 0 } = row(TplFuncOpen, fun) ?? {};
    // The day must be greater than the one in the table: with 3 it opens on day 4. The VIP level
    // helps only where the caller allows it.
    return GlobalData.SvrOpenDay > daysOpen || (byVip && GlobalData.VipLev >= reqVip);
  }

  #switchLuckOff() {
    sendNext(Cmd.divine, { opttype: AutoLuck, param: 0 });
    // Cleared at once without waiting for an answer, so that the next check no longer counts on
    // luck.
    this.autoDiv = false;
  }
  /** Each try is paid for. Where luck comes by itself, it has to be there, and paid for; else that ends here. */
  #mayGo() {
    const price = this.#levels[this.#level]?.costDiv;
    // A reason arises only where luck comes by itself: the tries left are checked first, then the
    // money for luck.
    const why = this.autoDiv
      ? luckLeft(this.#lucky)
        ? canPay(this.#luck?.price ?? 0)
          ? undefined
          : '元宝不足，自动开运已关闭'
        : '今日开运次数已用完，自动开运已关闭'
      : undefined;
    // With luck on, a free try or no price, this is true without asking `lacks`; else the price of
    // the present level must be there.
    if (!why) return this.autoDiv || this.#free || !price || !lacks(costOf(price));
    FlowTextUtils.messageLocal(why);
    this.#switchLuckOff();
    return false;
  }
  #askLuck() {
    const luck = this.#luck;
    // Asks for the daily total and not for what is left, so the window still opens after the last
    // try of the day.
    if (!GlobalRef.s_SomeMgr.GetVCnt(8)) FlowTextUtils.messageLocal('VIP等级不足，无法开运');
    else if (luck) LayTipDiv.getMe().open({ ...luck, cnt: this.#lucky, auto: this.autoDiv });
  }
  #collect() {
    // The stones stay in the map until the answer names the places that were emptied.
    const itempos = [...this.#stones.keys()];
    if (itempos.length) sendOnce(Cmd.divine, { opttype: Collect, itempos });
    else FlowTextUtils.messageLocal('没有可收取的命格');
  }
  get #full() {
    return this.ui.checkAuto.selected && this.#stones.size >= ROOM;
  }
  #chkBagFull() {
    if (this.#full && !this.#running) this.#collect();
  }

  /** Divines again and again, one request at a time; what is full is collected on the way. */
  #run() {
    // Each round checks again whether it may go on, and then sends one request, either to collect
    // or to divine. `OnDivRet` calls this again after a short pause, which closes the loop.
    this.#running = this.#mayGo();
    if (this.#running && this.#full) this.#collect();
    else if (this.#running) sendNext(Cmd.divine, { opttype: Divine });
    // The wait for an answer and the pause before the next round share the key `run`, so that
    // `#stop` clears whichever is pending.
    if (this.#running) this.untilClosed.once(PATIENCE, () => this.#stop(), 'run');
    this.Redraw();
  }
  #stop() {
    this.#running = false;
    this.untilClosed.clear('run');
    this.Redraw();
  }
  /** Whether a run goes on after this answer, and what to say where it ends. */
  #goesOn({ opttype, errcode, curdivineindex }: CmdIn['3.66']) {
    // A full altar ends the run without a message if the player has it collected automatically.
    const silent = errcode === Code.full && this.ui.checkAuto.selected;
    // The order of the checks matters: answers about luck are settled first, and kinds that have
    // no part in a run, such as selling, never end it.
    if (opttype === Luck && this.autoDiv) return errcode === Code.luckGoesOn;
    if (opttype === Collect && errcode === Code.collected) return true;
    if (opttype !== Divine && opttype !== Collect) return true;
    // Without luck a run has reached its goal at the highest level and ends there; with luck it
    // goes on even from that level.
    if (opttype === Divine && errcode <= Code.lucky && (this.autoDiv || curdivineindex !== this.#levels.at(-1)?.id)) return true;
    if (opttype === Collect || (!this.autoDiv && !silent)) FlowTextUtils.StrErr('3.66', errcode);
    return false;
  }

  OnDivRet(b: CmdIn['3.66']) {
    const { opttype, errcode, curdivineindex, ntimestoday, oacost, items } = b;
    const done = errcode <= Code.lucky;
    // Has to be read before the level changes and the page is redrawn, as the stone flies from the
    // level that was lit during the try.
    const from = this.#lit;
    // some servers tell how often it was before this time
    if (errcode === Code.lucky) this.#lucky = Math.max(ntimestoday, this.#lucky + 1);
    else if (ntimestoday) this.#lucky = ntimestoday;
    // A refusal may carry 0 without meaning it, so it leaves the level alone; after a success 0 is
    // taken as a real level.
    if (curdivineindex || done) this.#level = curdivineindex;
    // Codes up to 1 and the answer for many tries carry a new cost and use up the free try; a
    // stroke of luck does neither.
    if (errcode <= 1 || errcode === Code.many) [this.#spent, this.#free] = [oacost, false];
    if (errcode === Code.many) return this.#superRet(b);
    if (errcode === Code.luckOff) this.autoDiv = false;
    if (errcode === Code.lucky) LayTipDiv.getMe().TurnOff();
    // Needs the cells as they are, so it runs before the redraw takes the stones away.
    if (errcode === Code.collected) this.#flyAway(items);
    if (opttype === Collect || opttype === Sell) for (const { pos } of items) this.#stones.delete(pos);
    else if (opttype === Divine && done) for (const { pos, baseid } of items) this.#stones.set(pos, baseid);
    // By now level, stones and luck are up to date, which the next round relies on.
    if (!this.#running) FlowTextUtils.StrErr('3.66', errcode);
    else if (this.#goesOn(b)) this.untilClosed.once(STEP, () => this.#run(), 'run');
    else this.#stop();
    this.ChkRD();
    this.Redraw();
    // Sound and flying icons need the open page; the state above is kept in any case.
    if (!this.isOpen) return;
    if (errcode <= 1 && !this.#running) GlobalRef.s_Sound.PlayEffVoice('vqty_huode.mp3');
    const [made] = items;
    if (opttype === Divine && done && made && from) this.#fly(made.baseid, from, this.ui.listBag);
    if (done) this.untilClosed.once(300, () => this.#chkBagFull(), 'full'); // what was refused is not asked for again
  }
  get #lit() {
    return this.isOpen ? this.ui.listDivine.cells.find(({ dataSource }) => dataSource?.lit) : undefined;
  }
  #fly(baseId: number, from: Parameters<typeof UIAide.flyIcon2Target>[1], to: typeof from) {
    const { icon = '' } = itemOf({ baseId, level: 1 }).baseInfo ?? {};
    UIAide.flyIcon2Target(icon, from, to);
  }
  #flyAway(items: CmdIn['3.66']['items']) {
    if (!this.isOpen) return;
    for (const { ui, dataSource } of this.ui.listBag.cells) {
      const stone = dataSource?.stone;
      // Not every kind of stone in such a cell has a place, hence the test for `pos` before
      // comparing.
      if (stone && 'pos' in stone && items.some(({ pos }) => pos === stone.pos)) this.#fly(stone.baseId, ui.ctn, this.ui.btnFate);
    }
  }
  #superRet({ errcode, fates, cost }: CmdIn['3.66']) {
    const stones = fates.map((baseId) => ({ baseId, level: 1 }));
    // Without stones there is just a message, and neither the window nor a redraw follows.
    if (!stones.length) return FlowTextUtils.messageLocal('本次占卜没有获得命格');
    FlowTextUtils.StrErr('3.66', errcode);
    // Highest quality first; equal ones are ordered by id, which puts the same stones side by
    // side.
    const best = sorted(
      stones,
      (stone) => -qualityOf(stone),
      ({ baseId }) => baseId,
    );
    LayGotItm.getMe().OpenLay(
      best.map(({ baseId: id }) => ({ id, cnt: 1 })),
      { desc: html`${LT('共占卜')}${stones.length}${LT('次，花费：')}${cost}` },
    );
    this.ChkRD();
    this.Redraw();
  }
  SyncBag({ curdivineindex, ntimestoday, free, autogl, items, oacost }: CmdIn['3.67']) {
    // The message holds the whole altar, so places it does not name must be emptied first.
    this.#stones.clear();
    for (const { pos, baseid } of items) this.#stones.set(pos, baseid);
    // `free` is negated: a value of 0 or false means that the free try is still to be had.
    [this.#level, this.#lucky, this.#free, this.autoDiv, this.#spent] = [curdivineindex, ntimestoday, !free, autogl, oacost];
    this.ChkRD();
    this.Redraw();
  }
}
