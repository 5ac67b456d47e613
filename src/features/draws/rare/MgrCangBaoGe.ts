// Treasures of which the player chooses one, and draws towards it; a shop for rare things belongs to it.
import { TblItem, TblSummon, TplRmb } from '#gen/tables';
import { xianshizi13UI } from '#gen/ui';
import {
  affords,
  Cmd,
  cell,
  Draws,
  drawPrices,
  FlowTextUtils,
  idsOf,
  LotteryType,
  LT,
  MgrActBase,
  moneyPacks,
  once,
  PanelRMBGift,
  richText,
  row,
  rows,
  ScoreShop,
  sendOnce,
  set,
  showIcon,
} from '#kit';

/** All its pools count their draws together, under this type. */
const SHARED = LotteryType.RARE;
const PACKS = 288;
/**
 * Compared with the subType of the acts that belong to this one, while PACKS is a mainID.
 */
const SHOP = 135;
const OPENS = 11114;
/** How large those are that are not chosen. */
const SMALL = 0.8;
const BREATH = 500;
/** Where three stand; five have their places in the scene. */
const THREE = [
  [241, 180],
  [0, 180],
  [482, 180],
] as const;

interface Bubble {
  pool: TblSummon;
  chosen: boolean;
  tap: () => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTTreaIconGrid: Bubble;
  }
}
cell('RTTreaIconGrid', (k, { pool, chosen, tap }, self) => {
  showIcon(k.ctn, { id: pool.card, cnt: 1 });
  // An empty pic falls through to the item's name, which is why this is || and not ??.
  k.name.text = pool.pic || (row(TblItem, pool.card)?.name ?? '');
  k.selectBox.visible = chosen;
  self.scaleX = self.scaleY = chosen ? 1 : SMALL;
  self.tap = chosen ? undefined : tap; // the chosen one tells what it is
});

export class MgrCangBaoGe extends MgrActBase<xianshizi13UI> {
  static getMe = once(() => new MgrCangBaoGe(xianshizi13UI));
  #chosen = 0;
  /**
   * A draw changes the count and the free draw, so the tab and its dot both follow. A change of
   * belongings touches only what is drawn.
   */
  override onOpen = this.whileOpen({
    '3.64': () => {
      this.Redraw();
      this.RedDot();
    },
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnOnce: () => this.#draw(false),
    btnTen: () => this.#draw(true),
    btnItemOutput: () => this.#openPacks(),
    BtnSoreShop: () => {
      const shop = this.act.owned.find(({ tpl }) => tpl.subType === SHOP)?.tpl;
      if (shop) ScoreShop.getMe().openType(shop.type, shop.mainID);
    },
  });
  get #pools() {
    // Types without a row are dropped, so a place in this list need not be the place in
    // param4Desc. #chosen is a place in this list.
    return idsOf(this.act.lines[0]?.param4Desc).flatMap((type) => row(TblSummon, { type }) ?? []);
  }
  get #pool() {
    // If the chosen place is no longer filled, the first pool stands in. It is undefined only when
    // there are no pools.
    return this.#pools[this.#chosen] ?? this.#pools[0];
  }
  get #free() {
    // Asked of the shared type, so choosing another treasure does not bring another free draw.
    return Draws.getMe().free(SHARED) > 0;
  }
  get #bubbles() {
    const { bubble0, bubble1, bubble2, bubble3, bubble4 } = this.ui;
    return [bubble0, bubble1, bubble2, bubble3, bubble4];
  }
  #openPacks() {
    PanelRMBGift.getMe().open({
      title: LT('寻宝礼包#200354'),
      packs: () => moneyPacks(rows(TplRmb, { mainID: PACKS }).map(({ id }) => id)),
    });
  }
  #draw(ten: boolean) {
    const pool = this.#pool;
    const price = pool && drawPrices(pool, ten).item;
    if (!pool || !price) return;
    // The free draw covers a single draw only; ten must be affordable even while it is there.
    // Otherwise the packs open and nothing is sent.
    if (!(this.#free && !ten) && !affords(price)) {
      FlowTextUtils.messageLocal('&0&不足#200243', row(TblItem, price.itemID ?? 0)?.name ?? '');
      return this.#openPacks();
    }
    sendOnce(Cmd.draw, { choukatype: pool.type, counttype: Number(ten) }, 'draw');
    const bubble = this.#bubbles[this.#chosen];
    // Plays on the chosen bubble as soon as the request is sent, without waiting for the answer.
    if (bubble) this.untilClosed.effect(bubble.ui.boxtexiao2, OPENS, 'texiao');
  }
  #choose(at: number) {
    this.#chosen = at;
    this.Redraw();
  }
  override Opened() {
    super.Opened();
    // The sway is put on selectBox and not on the bubble, whose own scale is set by the cell to 1
    // or SMALL; both on one object would overwrite each other.
    for (const { ui } of this.#bubbles) this.untilClosed.tween(ui.selectBox, { scaleX: 0.9, scaleY: 0.9 }, BREATH, { endless: 'sway' });
  }
  override RedDot() {
    this.tabDot(this.#free);
  }
  override DrawUI() {
    const { ui } = this;
    const pools = this.#pools;
    const pool = this.#pool;
    const free = this.#free;
    for (const [n, bubble] of this.#bubbles.entries()) {
      const one = pools[n];
      // With up to three pools the first three bubbles move to THREE; for bubbles 3 and 4 the
      // lookup gives undefined and they keep their place. With four or five pools each stays where
      // it is.
      const [x, y] = (pools.length <= THREE.length && THREE[n]) || [bubble.x, bubble.y];
      bubble.visible = one !== undefined;
      set(bubble, { x, y });
      // Chosen is told by the row, not by the place, so the mark also follows when #pool falls
      // back to the first.
      if (one) bubble.dataSource = { pool: one, chosen: one === pool, tap: () => this.#choose(n) };
    }
    if (!pool) return;
    // No record yet means no draws: 50 - 0 leaves 50. After a single draw and a ten it is 50 - 11
    // = 39, whichever treasures they went to.
    const left = pool.reCount - (Draws.getMe().countsOf(SHARED)?.oainstime ?? 0);
    ui.descript.html = richText('再抽取&1&次必得&0&', row(TblItem, pool.card)?.name ?? '', left);
    // While the single draw is free its cost shows as 0. The price of ten is not touched by that.
    ui.boxCost1.dataSource = (!free && drawPrices(pool).item) || { cost: 0 };
    ui.boxCost10.dataSource = drawPrices(pool, true).item ?? { cost: 0 };
    ui.btnOnce.label = free ? LT('免费') : '寻宝一次';
    ui.freedot.visible = free;
  }
}
