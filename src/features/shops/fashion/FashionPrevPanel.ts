/*
 * Works out what an offer of a skin costs at this moment, draws it in the list and sells it, and
 * holds the panel that previews it. The small functions at the top derive everything from the
 * offer and the shop's remaining times and store nothing. The cell and the purchase share them, so
 * each redraw or tap sees the state of that moment.
 */
import { TblItem } from '#gen/tables';
import { pifuzhanshiUI } from '#gen/ui';
import { cell, EconomySrv, FlowTextUtils, GlobalRef, LT, once, onPaper, row, ShowLeftStrBySec, showModel, TipBox, TipsCmn } from '#kit';
import { FashionShop, type Offer, soldOut } from './FashionShop.ts';

/**
 * An offer the server has not told of has no disctime, which counts as 0, so its rest is negative
 * and it is never cheap.
 */
const isCheap = (offer: Offer) => offer.tpl.discDuraT > 0 && FashionShop.getMe().GetDiscRestTime(offer) > 0;
/** Its sale has ended; it stays in the list. */
const isOver = (offer: Offer) => offer.tpl.duraT > 0 && !isCheap(offer) && FashionShop.getMe().GetResetTime(offer) <= 0;
/** What it costs now; nothing when it cannot be bought. */
function priceOf(offer: Offer) {
  const { tpl, ins } = offer;
  if (!ins) return '';
  if (isCheap(offer)) return tpl.discPrice;
  // An offer with a discount period may have no real price outside it: ￥0 holds no digit from 1 to
  // 9 and gives an empty price. Without such a period the original price is returned as it stands.
  return !tpl.discDuraT || /[1-9]/.test(tpl.origPrice) ? tpl.origPrice : '';
}
const isOwned = ({ fashion }: Offer) => GlobalRef.s_CardDisTip.isForGood(fashion.id);
/** How long that holds. */
function termOf(offer: Offer) {
  const { tpl, ins } = offer;
  const shop = FashionShop.getMe();
  if (!ins || soldOut(offer)) return '';
  if (isOwned(offer)) return '已拥有该时装';
  if (isCheap(offer)) return `原价${tpl.origPrice}，折扣剩余${ShowLeftStrBySec(shop.GetDiscRestTime(offer))}`;
  return tpl.duraT && !isOver(offer) ? `${ShowLeftStrBySec(shop.GetResetTime(offer))}后下架` : '';
}
function buy(offer: Offer) {
  const { discGoodsID, origGoodsID } = offer.tpl;
  // Chosen at the tap, so a discount that has run out since the last drawing leads to the original
  // goods.
  const goods = isCheap(offer) ? discGoodsID : origGoodsID;
  // Sold out comes first because a bought offer still has a price. The empty price then stops,
  // without a message, whatever the server does not offer.
  if (soldOut(offer)) FlowTextUtils.messageLocal('该时装礼包已购买');
  else if (!priceOf(offer)) return;
  else if (isOver(offer)) FlowTextUtils.messageLocal('该时装礼包已停止出售');
  else if (isOwned(offer)) TipBox.STip('您已拥有该时装，再次购买只能获得附赠道具，是否继续？', () => EconomySrv.rechargeGoods(goods));
  else EconomySrv.rechargeGoods(goods);
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFashionShop: Offer;
  }
}
cell('RTFashionShop', (k, offer) => {
  const { tpl, fashion } = offer;
  const sold = soldOut(offer);
  k.labName.text = row(TblItem, fashion.itemID)?.name ?? fashion.name;
  k.imgBg.skin = tpl.bgRes;
  k.imgQuality.skin = tpl.advRes;
  showModel(k.boxModel, fashion.modelUI);
  k.listRwd.array = tpl.rwd.slice(0, 1).map((item) => ({ ...item, setGray: sold }));
  k.labLeft.text = termOf(offer);
  // An ended sale loses its price only here, which greys the button; the tap stays and tells the
  // reason.
  const price = isOver(offer) ? '' : priceOf(offer);
  k.imgBtn.label = sold ? LT('已购买') : price || LT('已下架');
  k.imgBtn.gray = sold || !price;
  k.effbox.visible = !k.imgBtn.gray;
  k.imgBtn.tap = () => buy(offer);
  k.boxModel.tap = () => FashionPrevPanel.getMe().showFashion(offer);
});

/** Shows a skin before it is bought. */
export class FashionPrevPanel extends TipsCmn<pifuzhanshiUI, Offer> {
  static getMe = once(() => new FashionPrevPanel(pifuzhanshiUI));
  showFashion(offer: Offer) {
    return this.open(offer);
  }
  override Draw({ fashion }: Offer) {
    const { ui } = this;
    showModel(ui.boxModel, fashion.modelUI);
    ui.labName.text = `【${fashion.name}】`;
    const { descLight = '' } = row(TblItem, fashion.itemID) ?? {};
    ui.labDesc.html = onPaper(descLight);
    ui.listAttr.array = fashion.attrs;
  }
}
