// A board of goods far below their price: dealt anew as long as there are chances, each bought once.
import { TblFanPai, TblItem, type TplActivityMain } from '#gen/tables';
import { zhigouUI } from '#gen/ui';
import {
  buy,
  Cmd,
  cell,
  EconomySrv,
  GlobalID,
  greyWhileAsked,
  LeftStr,
  LT,
  lacks,
  MgrSingleActBase,
  momentIn,
  once,
  owned,
  PlatformInterface,
  ResTypeEm,
  Rest,
  richText,
  row,
  ShowCoinStr,
  sendOnce,
  set,
  showIcon,
  TipBox,
} from '#kit';

const BIG = 9;
const KIND = 31;
const ICON = 18;
/** Global values: places on the board, chances at most, what must be spent in money or premium currency for one more, and the item
 * that is as good as a chance. */
const PLACES = 307;
const MOST = 308;
const MONEY = 311;
const YB = 312;
const TOOL = 316;
const JADE = 48;
/** For half a turn of a card, and between one card and the next. */
const HALF = 200;
const GAP = 100;
/** From one refresh to the next. */
const REST = 1000;
/** What a good is paid with, by `isCostYB`; the first is money. */
const COINS = [0, ResTypeEm.RTE_YB, JADE];
interface Card {
  /** None while it lies face down. */
  tpl: TblFanPai | undefined;
  sold: boolean;
}
export class MgrFuLuXianDai extends MgrSingleActBase<zhigouUI> {
  static getMe = once(() => new MgrFuLuXianDai(zhigouUI, { big: [BIG], dot: 'NONE', icon: ICON }));
  #cards: readonly Card[] = [];
  #chances = 0;
  #spent = '';
  readonly #rest = new Rest(undefined, REST);
  /** When there is one more chance, in seconds. */
  #next = 0;
  #left = this.clock('labChanceT', LeftStr);
  override on = this.msgs({
    '28.58': ({ refreshVal, refreshSec, datas, rmbLog, ybLog }) => {
      const dealt = !this.#cards.length;
      this.#cards = datas.map(({ itemid, itemcount }) => ({ tpl: row(TblFanPai, Number(itemid)), sold: Number(itemcount) > 0 }));
      this.#chances = refreshVal;
      this.#next = momentIn(refreshSec);
      this.#spent = `活动中已花费：${rmbLog}${LT('元')}，${ybLog}${LT('元宝')}`;
      this.Redraw();
      if (dealt && this.isOpen) this.later(() => this.#turnOver()); // the list draws its cards first
    },
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({ btnRefresh: () => this.#refresh() });
  protected override choose(open: readonly TplActivityMain[]) {
    return open.find(({ subType }) => subType === KIND);
  }
  /** A board can be read before it goes. */
  #refresh() {
    const deal = () => sendOnce(Cmd.refreshHeroSale, {}, 'hero sale');
    if (this.#rest.on) return;
    this.#rest.begin();
    if (this.#cards.some(({ tpl, sold }) => tpl?.isRare && !sold)) TipBox.STip(richText('还有贵重商品未购买，是否继续刷新？'), deal);
    else deal();
  }
  /** The first cards of a board turn over, one after the other. */
  #turnOver() {
    const { array, cells } = this.ui.listGoods;
    for (const [n, card] of cells.entries()) {
      const { x, width } = card;
      card.dataSource = { tpl: undefined, sold: false };
      const open = () => {
        card.dataSource = array[n];
        this.untilClosed.tween(card, { scaleX: 1, x }, HALF);
      };
      this.untilClosed.tween(card, { scaleX: 0, x: x + width / 2 }, HALF, { delay: n * GAP, done: open });
      this.ending(() => set(card, { scaleX: 1, x }));
    }
  }
  override InitLay() {
    greyWhileAsked('hero sale', this.ui.listGoods, this.ui.btnRefresh);
    const [money, yb, tool] = [MONEY, YB, TOOL].map((id) => GlobalID.getVal(id));
    this.ui.labSimIntro.text = LT('每消费') + money + LT('元') + LT('或') + yb + LT('元宝') + LT('可额外获得1次刷新机会');
    this.ui.imgTool.itemID = tool ?? 0;
    this.ui.imgJade.coinType = JADE;
  }
  override DrawUI() {
    const { ui } = this;
    const most = GlobalID.getVal(MOST);
    ui.listGoods.array = Array.from({ length: GlobalID.getVal(PLACES) }, (_, n) => this.#cards[n] ?? { tpl: undefined, sold: false });
    ui.htmlLev.html = this.act?.lines[0]?.desc ?? '';
    ui.labSpent.text = this.#spent;
    ui.labToolNum.text = String(owned({ itemID: GlobalID.getVal(TOOL), cost: 0 }));
    ui.labPink.text = ShowCoinStr(owned({ coinType: JADE, cost: 0 }));
    ui.btnRefresh.label = this.#cards.length ? `${LT('刷新(')}${this.#chances}/${most})` : LT('开始翻牌');
    ui.boxChanceT.visible = this.#cards.length > 0 && this.#chances < most;
    this.#left.runTo(this.#next);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFanPaiCell: Card;
  }
}
cell('RTFanPaiCell', (k, { tpl, sold }) => {
  k.imgBack.visible = !tpl;
  k.imgCardBg.visible = k.name.visible = k.ctn.visible = k.count.visible = k.orig.visible = k.btnBuy.visible = tpl !== undefined;
  k.sold.visible = sold;
  if (!tpl) return;
  const [id = 0, cnt = 1] = tpl.item;
  const [before = 0, now = 0] = tpl.price;
  const coinType = COINS[tpl.isCostYB] ?? 0;
  const priced = (cost: number) => (coinType ? cost + ResTypeEm.GetResItemName(coinType) : PlatformInterface.getMe().RmbDesc(cost));
  showIcon(k.ctn, { id, cnt });
  k.ctn.gray = sold;
  k.name.text = row(TblItem, { id })?.name ?? '';
  k.count.text = tpl.discount + LT('折');
  k.orig.text = `原价${priced(before)}`;
  buy(k.btnBuy, { price: priced(now), left: Number(!sold) }, () => {
    if (!coinType) EconomySrv.rechargeGoods(tpl.rechargeID);
    else if (!lacks({ coinType, cost: now })) sendOnce(Cmd.buyFromHeroSale, { indexVal: tpl.id }, 'hero sale');
  });
});
