// A spirit treasure rises by what it is fed: its own kind of experience, and other treasures. Some levels also have a price.
import type { Id } from '#gen/net';
import { yibaoUI } from '#gen/ui';
import {
  type AttrPair,
  Cmd,
  CommonColor,
  cell,
  clock,
  cStr,
  EntityItem,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  greyWhileAsked,
  html,
  LT,
  lacks,
  once,
  sendOnce,
  showIcon,
  sorted,
  TipBox,
  TipsCmn,
  ToLev,
} from '#kit';
import { findPiece } from '../pieces.ts';
import { LayChooseCnt } from './LayChooseCnt.ts';
import { at, attrsOf, barOf, baseOf, fed, gateOf, isRaisable, nextOf, roomOf, scoreOf, treasures, wearer } from './treasures.ts';

/** The global value that names the item; a piece is one point of experience. */
const EXPERIENCE = 196;
/**
 * How many treasures may be chosen by hand for one feeding; #toggle refuses a further one.
 */
const MOST = 5;
/** From this quality on only the player himself chooses them, and is asked again. */
const VALUABLE = 4;
/** A second tap so many milliseconds later belongs to the first. */
const REST = 500;
const { CC_Brown_L: INK, CC_Lianghong: RED } = CommonColor;

declare module '#gen/ui' {
  interface CellRecords {
    RTCostLingBao: { item: EntityItem; chosen: boolean; tap: () => void };
  }
}
cell('RTCostLingBao', (k, { item, chosen, tap }, self) => {
  showIcon(k.ctn, item);
  k.name.text = item.baseInfo?.name ?? '';
  k.select.visible = chosen;
  self.tap = tap;
});

/**
 * The choice is held in m_SelCnt and #chosen. Taps change these two and ask for a redraw, and Draw
 * works out all the rest from them and the treasure. The choice is given up on opening, on closing
 * and once a feeding has been sent.
 */
export class MgrLingBaoInten extends TipsCmn<yibaoUI, EntityItem> {
  static getMe = once(() => new MgrLingBaoInten(yibaoUI));
  /** Pieces of experience that are chosen. */
  m_SelCnt = 0;
  /**
   * Ids and not items: #fodder looks them up in the present #food, so a treasure that is gone or
   * has been raised since drops out by itself.
   */
  readonly #chosen = new Set<Id>();
  /**
   * When the last feeding was sent. It starts at minus infinity so that the first tap passes the
   * check against REST whatever the clock says.
   */
  #fed = Number.NEGATIVE_INFINITY;
  /**
   * #feed empties the choice without drawing, so a refused 3.107 is followed by a redraw here;
   * only success plays the effect.
   */
  override onOpen = this.whileOpen({
    '3.107': ({ thecode }) => (thecode ? this.Redraw() : this.#shine()),
    '3.164': ({ thecode }) => thecode || this.#shine(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    autoBtn: () => this.#fill(),
    btnIntens: () => this.#ask(),
    tupoBtn: () => this.#break(),
  });

  GetLingBaoScore = scoreOf;
  /** What it still takes beyond the treasures that are chosen. */
  get expNum() {
    // m_SelCnt is not taken off, so this is the ceiling for the pieces of experience: with room
    // for 100 and chosen treasures worth 30, up to 70 pieces fit. It goes below zero when the
    // treasures alone are worth more than the room.
    return roomOf(this.#item) - this.#eaten;
  }
  override Opened() {
    this.#forget();
  }
  override Closed() {
    this.#forget();
  }
  #forget() {
    this.#chosen.clear();
    this.m_SelCnt = 0;
  }
  #shine() {
    this.untilClosed.effect(this.ui.boxIcon, 11097, 'texiao2');
  }
  protected override now({ i64Id }: EntityItem) {
    return findPiece(i64Id);
  }
  get #item() {
    return this.m_Data ?? new EntityItem();
  }
  /** Treasures that can be fed to it: common ones that nothing was put into. */
  #food() {
    // param1 is the level and nparm the experience gathered within it; either one above zero keeps
    // a treasure off the menu, and so does being the one that is fed. Those that cannot be raised
    // come first, then the rest, both by rising quality.
    const self = this.#item.i64Id;
    const plain = treasures().filter((item) => item.i64Id !== self && !item.param1 && !item.nparm && baseOf(item)?.type === 0);
    return sorted(
      plain,
      (item) => Number(isRaisable(item)),
      ({ baseInfo }) => baseInfo?.quality ?? 0,
    );
  }
  get #fodder() {
    return this.#food().filter(({ i64Id }) => this.#chosen.has(i64Id));
  }
  get #eaten() {
    return this.#fodder.reduce((sum, item) => sum + (baseOf(item)?.eatexp ?? 0), 0);
  }
  #toggle(id: Id) {
    // The result of delete tells whether the treasure was chosen: if so, this tap has taken it out
    // and no limit is checked.
    if (!this.#chosen.delete(id)) {
      // Some room must be left, but the treasure need not fit whole. With room for 100 and 90
      // pieces chosen, one worth 50 is still accepted; expNum is then 50, and Draw cuts the pieces
      // down to 50.
      if (this.m_SelCnt >= this.expNum) return FlowTextUtils.messageLocal('所选经验已达上限');
      if (this.#fodder.length >= MOST) return FlowTextUtils.messageLocal('最多选择5件灵宝');
      this.#chosen.add(id);
    }
    this.Redraw();
  }
  /** Just enough for the next level: experience, and where that ends the least valuable treasures. */
  #fill() {
    // The part of the present level's bar that stored experience does not fill yet. At zero or
    // less the choice stays as it was.
    const lacking = barOf(this.#item) - this.#item.nparm;
    const have = GlobalData.GetBag.GetItemCnt(GlobalID.getVal(EXPERIENCE));
    const cheap = sorted(
      this.#food().filter(({ baseInfo }) => (baseInfo?.quality ?? 0) < VALUABLE),
      ({ baseInfo }) => baseInfo?.quality ?? 0,
      (item) => baseOf(item)?.eatexp ?? 0,
    );
    if (lacking <= 0) return;
    if (!have && !cheap.length) FlowTextUtils.messageLocal('没有可自动选择的材料');
    // The old choice must go first, because #eaten in the loop below counts whatever is in
    // #chosen.
    this.#chosen.clear();
    this.m_SelCnt = Math.min(have, lacking);
    // #eaten is worked out anew on each turn and includes what was just added. If 100 are lacking,
    // 60 pieces are there and each treasure is worth 30, the sum goes 60, 90, 120: two treasures
    // are added and the others are passed over.
    for (const item of cheap) if (this.m_SelCnt + this.#eaten < lacking) this.#chosen.add(item.i64Id);
    this.Redraw();
  }
  #ask() {
    const fodder = this.#fodder;
    if (clock.now - this.#fed < REST) return;
    // An empty choice brings only a hint. The check on quality holds for an empty list too, so
    // pieces of experience alone are fed without a question.
    if (!fodder.length && !this.m_SelCnt) FlowTextUtils.messageLocal('请先选择强化材料#101834');
    else if (fodder.every(({ baseInfo }) => (baseInfo?.quality ?? 0) < VALUABLE)) this.#feed();
    else
      TipBox.STip(html`${cStr(LT('所选材料中包含#101927'), INK)}${cStr(LT('高品质灵宝'), RED)}${cStr(LT('，是否继续强化？'), INK)}`, () =>
        this.#feed(),
      );
  }
  #feed() {
    this.#fed = clock.now;
    const { i64Id: itemonlyid } = this.#item;
    const items = this.#fodder.map(({ i64Id }) => i64Id);
    // The ids of the treasures are read before #forget empties the choice. If the treasure is
    // worn, wearer adds whose it is.
    const meal = { costgradeitemnum: this.m_SelCnt, ...wearer(itemonlyid), items, itemonlyid };
    // The choice is given up only if the request went out. #break and greyWhileAsked in Draw use
    // the same key, so the three must be changed together.
    if (sendOnce(Cmd.strengthenTreasure, meal, `treasure ${itemonlyid}`)) this.#forget();
  }
  #break() {
    const { i64Id: itemonlyid } = this.#item;
    const price = gateOf(this.#item);
    if (price && !lacks(price)) sendOnce(Cmd.raiseTreasure, { ...wearer(itemonlyid), itemonlyid }, `treasure ${itemonlyid}`);
  }
  override Draw(item: EntityItem) {
    const { ui } = this;
    const bar = barOf(item);
    // Bag and room may have shrunk since the choice was made, so it is cut to the least of the
    // three and never below zero. This has to come before exp and the list, which read m_SelCnt.
    this.m_SelCnt = Math.max(0, Math.min(this.m_SelCnt, this.expNum, GlobalData.GetBag.GetItemCnt(GlobalID.getVal(EXPERIENCE))));
    const exp = item.nparm + this.m_SelCnt + this.#eaten;
    const last = !nextOf(item);
    // Only experience that is already stored opens the gate; a choice that would fill the bar does
    // not.
    const gate = exp >= bar && item.nparm >= bar ? gateOf(item) : undefined;
    ui.boxIcon.dataSource = item;
    ui.listAttrs.array = this.#change(item);
    // A bar of zero counts as full, which also avoids dividing by it.
    ui.progExp.value = bar && !last ? Math.min(1, exp / bar) : 1;
    ui.Exp.text = last ? item.param1 + LT('级（已满级）') : `${exp}/${bar}`;
    greyWhileAsked(`treasure ${item.i64Id}`, ui.btnIntens, ui.tupoBtn);
    ui.btnIntens.gray = !this.m_SelCnt && !this.#fodder.length;
    ui.boxFeed.visible = !last && !gate;
    ui.boxBreak.visible = !last && gate !== undefined;
    ui.labFull.visible = last;
    ui.costBox.dataSource = gate;
    ui.listCost.array = [
      this.#experience(),
      ...this.#food().map((food) => ({ item: food, chosen: this.#chosen.has(food.i64Id), tap: () => this.#toggle(food.i64Id) })),
    ];
  }
  /** It shows how many are chosen, or how many there are. */
  #experience() {
    const id = GlobalID.getVal(EXPERIENCE);
    const have = GlobalData.GetBag.GetItemCnt(id);
    return { item: new EntityItem(id, this.m_SelCnt || have), chosen: this.m_SelCnt > 0, tap: () => this.#choose(id) };
  }
  #choose(id: number) {
    const have = () => GlobalData.GetBag.GetItemCnt(id);
    // Handed over as a function, so that LayChooseCnt asks for the limit again when the bag
    // changes while it is open.
    const most = () => Math.min(have(), this.expNum);
    const done = (count: number) => {
      this.m_SelCnt = count;
      this.Redraw();
    };
    if (most() > 0) LayChooseCnt.getMe().open({ id, most, start: this.m_SelCnt, done });
    else FlowTextUtils.messageLocal(have() ? '所选经验已达上限' : '没有可使用的经验道具');
  }
  /** What it gives now, and at the level that the choice leads to. */
  #change(item: EntityItem) {
    // The comparison reaches at least one level up. At level 3 with nothing chosen it shows 3
    // against 4; with enough chosen for level 5 it shows 3 against 5.
    const level = Math.max(fed(item, this.m_SelCnt + this.#eaten).param1, item.param1 + 1);
    const next = nextOf(item) && at(item.dwBaseId, level);
    const now = attrsOf(item);
    // The rows follow the attributes of the coming level, so one that begins only there shows 0
    // for now.
    const amountOf = (attrs: readonly AttrPair[], kind: number) => attrs.find(({ type }) => type === kind)?.value ?? 0;
    return [
      { now: `${LT('等级#101924')} ${ToLev(item.param1)}`, next: next && ToLev(level) },
      ...(next ? attrsOf(next) : now).map(({ type, value }) => ({
        now: { type, value: amountOf(now, type) },
        next: next && { type, value },
      })),
    ];
  }
}
