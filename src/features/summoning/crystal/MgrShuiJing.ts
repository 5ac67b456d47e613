// The crystal in the palace: whoever stands in it has its level, and all heroes gain by how many stars the best of them have.
import { globals } from '#gen/globals';
import type { CmdIn, pbDisPlayFormationSingle } from '#gen/net';
import { TplLCBuff, TplLCBuffStar } from '#gen/tables';
import { yuanlishuijingzhuUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  affords,
  Cmd,
  CommonColor,
  type Cost,
  countStanding,
  cStr,
  EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  html,
  isAsked,
  LT,
  lacks,
  lengthText,
  once,
  row,
  send,
  sendOnce,
  set,
  sorted,
  TabPage,
  TipBox,
  tellSlow,
} from '#kit';
import './cells.ts';
import type { Place } from './cells.ts';
import { ConvertExp, LayChooseHero, TipLevels, TipTwoWays } from './dialogs.ts';

/** Global values. */
const Setting = {
  slots: 208,
  cooldown: 210,
  hurryItems: 211,
  hurry: 212,
  slotItems: 213,
  stars: 217,
  breaks: 219,
  item: 223,
  coin: 224,
};
const FIRST = 6;
/** What requests name that pay for a slot. */
const slotName = (index: number) => `crystal slot ${index}`;
const BREACH = '突破后，可消耗道具和铜钱直接提升水晶等级；若等级第六高的英雄超过水晶，水晶仍取他的等级。突破后无法撤销，是否突破？';
/**
 * Rates are parts of this: at a rate of 2100, a value of 500 gains 500 * 2100 / 10000 = 105.
 */
const WHOLE = 10_000;
const { CC_Brown_L: INK, VIVID: GREEN } = CommonColor;
/**
 * The values are compared with selectedIndex of the tab control, so their order has to be that of
 * its tabs.
 */
enum Tab {
  Level,
  Stars,
}
/** How a price is paid. */
enum Way {
  /**
   * These match the 1 and 2 that TipTwoWays hands to pay(), which go to the server as fromType.
   */
  Coin = 1,
  Item,
}
/** The hero is kept as he was told: he may have his level from the crystal alone. */
type Slot = Pick<CmdIn['3.110']['slotInfo'][number], 'nOldLev'> & { hero: EntityCard | undefined; free: number };
declare module '#refs' {
  interface ShownHero extends Partial<Pick<pbDisPlayFormationSingle, 'cryslev' | 'crysPer'>> {}
}
/**
 * Undefined where the table has no such row; callers take that as the end of the levels.
 */
const stepAt = (id: number) => row(TplLCBuff, { id });
/**
 * One table row prices both a level of the crystal and a level of the star bonus. An absent entry
 * becomes a cost of 0.
 */
const priceOf = ({ reqItem: [itemID = 0, items = 0], reqRes: [coinType = 0, coins = 0] }: TplLCBuff): [Cost, Cost] => [
  { itemID, cost: items },
  { coinType, cost: coins },
];
/** What a level gives, raised by the stars: in ten-thousandths. */
const bonusOf = (level: number, rate: number): AttrPair[] =>
  (stepAt(level)?.attr ?? []).map(({ type, value }) => ({ type, value: value + (value * rate) / WHOLE }));

/**
 * Holds the last state the server told and derives the rest from it. Taps only send requests:
 * levels, slots and prices change on screen when the next "3.110" arrives, which replaces the
 * state as a whole, redraws and rechecks the red dots.
 */
export class MgrShuiJing extends TabPage<yuanlishuijingzhuUI> {
  static getMe = once(() => new MgrShuiJing(yuanlishuijingzhuUI, { father: 's_ShenDian', box: 'boxContent', index: 2 }));
  override fun = FunctionID.FID_Shuijing;
  /**
   * Undefined until the first sync; until then levels and open slots read as 0 and the dots stay
   * off.
   */
  #told: CmdIn['3.110'] | undefined;
  /** By their numbers, from 1: those that the server has told of. */
  #slots = new Map<number, Slot>();
  /** Who is on his way into a slot. */
  #coming = 0;
  override on = this.msgs({
    '3.110': (told) => this.OnSyncData(told),
    '2.47': () => {
      // Asks for the state without waiting for the screen to open, because isAdded() and GetAbi()
      // answer other features from it.
      send(Cmd.crystal);
      this.ChkRD();
    },
    ownedChanged: () => this.#changed(),
  });
  override onOpen = this.whileOpen({ bagRefresh: () => this.Redraw(), cardrefresh: () => this.Redraw() });
  override tap = this.taps({
    // Takes the same path as a tap on the first locked slot, so a request still on its way blocks
    // this button too.
    btnAddSlot: () => this.#tap(this.#opened + 1),
    btnBreakLev: () => TipBox.STip(BREACH, () => sendOnce(Cmd.breakCrystalThrough, {})),
    btnLevUp: () => this.#pay(this.#nextLevel, () => sendOnce(Cmd.raiseCrystal, {})), // ~ "3.120" raises the level of the crystal
    btnUpgradeBuff: () => this.#pay(stepAt(this.addSjLv + 1), () => sendOnce(Cmd.raiseCrystalBonus, {})),
    // At bonus level 0 the limit for converting is read from the first row.
    btnStuff: () => ConvertExp.getMe().open(stepAt(this.addSjLv || 1)?.stuffNum ?? 0),
  });

  override MgrInit() {
    countStanding(() => [...this.#slots.values()].map(({ hero }) => hero?.OnlyID).join());
    // The player's heroes gain by his own crystal, while a shown hero brings level and rate in his
    // own record, so this crystal does not enter there.
    AttrUtils.bindFuncExt('hero', () => this.GetAbi());
    AttrUtils.bindFuncExt('shownHero', ({ cryslev = 0, crysPer = 0 }) => bonusOf(cryslev, crysPer));
  }

  // what others ask

  /** Whether a hero stands in it; with `tip` the player is told. */
  isAdded(hero: EntityCard['OnlyID'] | bigint, tip = false) {
    // An empty slot has no hero, so its id is undefined and matches nobody.
    const held = [...this.#slots.values()].some((slot) => slot.hero?.OnlyID === hero);
    if (held && tip) FlowTextUtils.message('该英雄正在水晶中共鸣，请先取出');
    return held;
  }
  /** Whether he is one of those who decide its level. */
  isTop(hero: number) {
    return this.#told?.heros.some(({ cardonlyid }) => cardonlyid === hero) ?? false;
  }
  get SJLev() {
    return this.#told?.lev ?? 0;
  }
  /** The level of the bonus for stars. */
  get addSjLv() {
    return this.#told?.attrLev ?? 0;
  }
  get #rate() {
    // The star total is itself the row id; a total without a row raises nothing.
    return row(TplLCBuffStar, { id: this.#told?.starVal ?? 0 })?.rate ?? 0;
  }
  GetAbi() {
    return bonusOf(this.addSjLv, this.#rate);
  }

  // what the server tells

  OnSyncData(told: CmdIn['3.110']) {
    const now = GlobalData.SvrSecs;
    this.#told = told;
    // cdVal is the time still left, so it is turned into a fixed moment on receipt: 60 seconds
    // left at server time 1000 become free = 1060. An occupied slot gets 0, and a slot absent from
    // the message is gone from the map.
    this.#slots = new Map(
      told.slotInfo.map(({ index, cardInfo, cdVal, nOldLev }) => [
        index,
        {
          hero: cardInfo?.cardid ? set(new EntityCard(cardInfo), { isCopy: true }) : undefined,
          nOldLev,
          free: cdVal > 0 && !cardInfo?.cardid ? now + cdVal : 0,
        },
      ]),
    );
    this.#changed();
    // Has to come after the new slots are in place, since it looks for the awaited hero among
    // them.
    this.#welcome();
  }
  #changed() {
    this.later(this.ChkRD);
    this.Redraw();
  }
  /** Shows what the crystal has made of a hero who has just come. */
  #welcome() {
    // With nobody awaited, #coming is 0 and no slot matches. If this sync does not have the hero
    // yet, he stays awaited for a later one.
    const { hero, nOldLev: now = 0 } = [...this.#slots.values()].find((slot) => slot.hero?.OnlyID === this.#coming) ?? {};
    if (!hero) return;
    // Cleared even when the screen is closed, so that a later sync does not announce him again.
    this.#coming = 0;
    if (this.isOpen) TipLevels.getMe().open({ title: '共鸣成功', hero, now, after: this.SJLev, words: '英雄与水晶共鸣，等级提升！' });
  }

  // prices

  get #opened() {
    return this.#told?.slotVal ?? 0;
  }
  /** What the next slot costs, in currency or items. */
  get #slotPrice(): { [Way.Coin]: Cost | undefined; [Way.Item]: Cost } {
    // Without a given global there is no price in currency, and the dialog offers items alone. The
    // price in items grows with each slot: at 1 item per step and three slots open, the fourth
    // costs 1 * (3 + 1) = 4.
    const cost = GlobalID.given(globals.crystalSlot);
    return {
      [Way.Coin]: cost === undefined ? cost : { coinType: GlobalID.getVal(Setting.coin), cost },
      [Way.Item]: { itemID: GlobalID.getVal(Setting.item), cost: GlobalID.getVal(Setting.slotItems) * (this.#opened + 1) },
    };
  }
  get #moreSlots() {
    return this.#opened < GlobalID.getVal(Setting.slots);
  }
  ChkRDUnlockSlot() {
    // Only the price in items counts for the dot; being able to pay in currency does not light it.
    return this.#told !== undefined && this.#moreSlots && affords(this.#slotPrice[Way.Item]);
  }
  /** Once it has broken through, its own level has a price; until then it follows the best heroes. */
  get #nextLevel() {
    // Counts from the level in force, not from the one last paid for. It is undefined before the
    // breakthrough as well as after the last row; #drawLevel tells the two apart by breach.
    return this.#told?.breach ? stepAt(this.SJLev + 1) : undefined;
  }
  #pay(step: TplLCBuff | undefined, go: () => void) {
    // A missing step does nothing, and go() runs only if lacks() finds both parts of the price
    // covered.
    if (step && !lacks(...priceOf(step))) go();
  }
  get #starry() {
    return this.#told !== undefined && this.#told.starVal >= GlobalID.getVal(Setting.stars);
  }
  /**
   * An arrow function, because #changed hands it to later() without its object.
   */
  override ChkRD = () => {
    const open = this.#told !== undefined;
    const payable = (step: TplLCBuff | undefined) => open && step !== undefined && affords(...priceOf(step));
    const stars = this.#starry && payable(stepAt(this.addSjLv + 1));
    // One dot stands for two things: a slot that can be opened with items, or a level that can be
    // paid for.
    const level = (open && this.ChkRDUnlockSlot()) || payable(this.#nextLevel);
    this.dot(stars, 'RedEm_Shuijing3');
    this.dot(level, 'RedEm_Shuijing5');
    // Syncs also arrive while there is no view, so the icon is touched only if one exists.
    if (this.view) this.ui.imgTipLev.visible = level;
  };

  // slots

  #place(index: number): Place {
    const { hero, free = 0 } = this.#slots.get(index) ?? {};
    const next = index === this.#opened + 1;
    return {
      hero,
      locked: index > this.#opened,
      free,
      dot: next && this.ChkRDUnlockSlot(),
      // Looks up the slot when tapped, not when drawn, so it acts on the latest state.
      tap: () => this.#tap(index),
    };
  }
  /**
   * The order of the cases matters. A pending request comes first, because #opened rises only with
   * the server's answer and a second tap would otherwise ask for the same slot. With three slots
   * open, 4 offers the price and 5 only gets a message. Below that, an occupied slot offers to
   * take its hero out, a cooling one to end the wait, and one that is free or not yet told of
   * opens the choice.
   */
  #tap(index: number) {
    const slot = this.#slots.get(index);
    if (isAsked(slotName(index))) tellSlow();
    else if (index === this.#opened + 1) this.#openSlot();
    else if (index > this.#opened) FlowTextUtils.messageLocal('请先开启前一个栏位');
    else if (slot?.hero) this.#takeOut(index, slot);
    else if (slot && slot.free > GlobalData.SvrSecs) this.#hurry(index);
    else this.#putIn(index);
  }
  #openSlot() {
    const price = this.#slotPrice;
    TipTwoWays.getMe().open({
      title: '开启栏位',
      ask: '多一个栏位，多一名英雄与水晶共鸣',
      coin: price[Way.Coin],
      item: price[Way.Item],
      // The request carries the slot's name, which isAsked() checks in #tap; the item price shown
      // was computed when the dialog opened.
      pay: (fromType) => sendOnce(Cmd.addCrystalPlace, { fromType }, slotName(this.#opened + 1)),
    });
  }
  /**
   * The price is flat, however much of the wait is left.
   */
  #hurry(index: number) {
    TipTwoWays.getMe().open({
      title: '重置冷却',
      ask: '立即结束栏位的冷却',
      coin: { coinType: GlobalID.getVal(Setting.coin), cost: GlobalID.getVal(Setting.hurry) },
      item: { itemID: GlobalID.getVal(Setting.item), cost: GlobalID.getVal(Setting.hurryItems) },
      pay: (fromType) => sendOnce(Cmd.resetCrystalWait, { fromType, index }, slotName(index)),
    });
  }
  #putIn(cellIndex: number) {
    LayChooseHero.getMe().open({
      // A function rather than a list, so the dialog asks again on each draw and on confirming; a
      // hero who has meanwhile become one of the deciding ones drops out. Heroes on trial are not
      // offered either.
      heroes: () => EntityCardMgr.getMe().Cards.filter(({ OnlyID, isTryUse }) => !isTryUse && !this.isAdded(OnlyID) && !this.isTop(OnlyID)),
      done: ({ OnlyID: cardonlyid }) => {
        // Noted before sending, so that #welcome can recognise him in the sync that follows.
        this.#coming = cardonlyid;
        sendOnce(Cmd.placeInCrystal, { cellIndex, cardonlyid });
      },
    });
  }
  /**
   * Shows the fall from his present level to nOldLev, the one the server kept for him. Nothing is
   * sent until the player confirms.
   */
  #takeOut(cellIndex: number, { hero, nOldLev: after }: Slot) {
    const time = lengthText('[hh]:[mm]:[ss]', 1000 * GlobalID.getVal(Setting.cooldown));
    if (!hero) return;
    TipLevels.getMe().open({
      title: '取出英雄',
      hero,
      now: hero.Lev,
      after,
      words: html`栏位冷却${cStr(time, GREEN)}${LT('后可再次放入英雄')}`,
      go: () => sendOnce(Cmd.removeFromCrystal, { cellIndex }),
    });
  }

  // the screen

  override InitLay() {
    const { ui } = this;
    ui.tabLevCrystalSys.selectHandler = (index) => {
      // A refused tab has to be set back before the redraw, since DrawUI picks the page by
      // selectedIndex.
      if (index === Tab.Stars && !this.#starry) {
        FlowTextUtils.message(LT('英雄总星数达到') + GlobalID.getVal(Setting.stars) + LT('开启'));
        ui.tabLevCrystalSys.selectedIndex = Tab.Level;
      }
      this.Redraw();
    };
  }
  override BeforeTurnOn() {
    this.ui.tabLevCrystalSys.selectedIndex = Tab.Level;
    this.untilClosed.loop(1000, () => this.#tick());
  }
  /** Slots that cool down tell how long, and are free by themselves. */
  #tick() {
    // The extra second gives the cell one more refresh after the end, so that it drops the
    // countdown: with free = 100 it is still redrawn at 101, but not at 102. Slots count from 1,
    // list cells from 0.
    for (const [index, { free }] of this.#slots) if (free && free >= GlobalData.SvrSecs - 1) this.ui.listSlot.refresh(index - 1);
  }
  override DrawUI() {
    const { ui } = this;
    const stars = ui.tabLevCrystalSys.selectedIndex === Tab.Stars;
    ui.btnBuff.gray = !this.#starry;
    ui.boxCrystalLev.visible = !stars;
    ui.boxBufflev.visible = stars;
    if (stars) this.#drawStars();
    else this.#drawLevel();
    this.ChkRD();
  }
  #drawLevel() {
    const { ui } = this;
    const { lev = 0, breach = 0, heros = [] } = this.#told ?? {};
    const next = this.#nextLevel;
    const slots = GlobalID.getVal(Setting.slots);
    ui.labLev.text = String(lev);
    ui.btnStuff.visible = this.#starry && [globals.crystalStuff, globals.crystalRate].every((id) => GlobalID.given(id));
    ui.listTops.visible = !breach;
    ui.boxCore.visible = Boolean(breach);
    ui.listTops.array = heros.slice(0, FIRST).map(({ cardonlyid, cardid, lev: own }) => {
      // The player's own card is preferred; the server's id and level are enough to build one if
      // it is not found.
      return EntityCardMgr.getMe().getCard(cardonlyid) ?? new EntityCard({ cardid, lev: own });
    });
    ui.btnBreakLev.visible = !breach && lev >= GlobalID.getVal(Setting.breaks);
    ui.btnLevUp.visible = next !== undefined;
    ui.boxPrice.dataSource = next && priceOf(next);
    ui.labMaxLev.visible = !next;
    ui.labMaxLev.text = breach ? '已达最高等级' : '水晶等级由等级最高的六名英雄决定';
    ui.labSlotNum.text = `${this.#opened}/${slots}`;
    ui.numSlotItem.dataSource = GlobalID.getVal(Setting.item);
    ui.btnAddSlot.visible = this.#moreSlots;
    // Locked slots are listed too, up to the maximum, so the player can tap the next one to open
    // it.
    ui.listSlot.array = Array.from({ length: slots }, (_, n) => this.#place(n + 1));
  }
  #drawStars() {
    const { ui, addSjLv: level } = this;
    const next = stepAt(level + 1);
    // Both columns use the present star rate, so they differ by the level alone.
    const attrs = (of: number) => (stepAt(of)?.attr ?? []).map((attr) => ({ type: attr.type, words: withBonus(attr, this.#rate) }));
    const now = attrs(level);
    ui.labBuffLev.text = String(level);
    ui.listStars.array = sorted(EntityCardMgr.getMe().Cards, ({ Star }) => -Star).slice(0, FIRST);
    ui.labBuffStarRate.html = html`${cStr(LT('当前总星数'), INK)}${cStr(this.#told?.starVal ?? 0, GREEN)}${cStr(LT('，属性加成'), INK)}${cStr(`${Math.floor(this.#rate / 100)}%`, GREEN)}`;
    // The rows follow the attributes of the next level, or of the present one at the end of the
    // table. An attribute that only the next level brings reads 0 on the left.
    ui.listBuff.array = [
      { now: `等级 ${level}`, next: next && `等级 ${level + 1}` },
      ...(next ? attrs(level + 1) : now).map(({ type, words }) => ({
        now: now.find((attr) => attr.type === type)?.words ?? `${AttrKind.GetAttrName(type)} 0`,
        next: next && words,
      })),
    ];
    ui.boxBuffCost.visible = ui.btnUpgradeBuff.visible = next !== undefined;
    ui.levMaxTip.visible = !next;
    ui.boxBuffCost.dataSource = next && priceOf(next);
  }
}
/** The value with what the stars add, and that by itself. */
function withBonus({ type, value }: AttrPair, rate: number) {
  // 500 at a rate of 2100 gives a bonus of 105, so 605 is shown with 105 in brackets. A bonus that
  // rounds to 0 leaves the brackets out.
  const bonus = Math.round((value * rate) / WHOLE);
  const shown = (v: number) => AttrKind.GetAttrShowStr(type, v);
  return `${AttrKind.GetAttrName(type)} ${shown(value + bonus)}${bonus ? `(+${shown(bonus)})` : ''}`;
}
