// The shop of skins: each is for sale for a time, and cheaper for a shorter one.
import type { CmdIn } from '#gen/net';
import { TblItem, TplCardFeature, TplFashionShop } from '#gen/tables';
import { pifuzhanshiUI, shop1UI } from '#gen/ui';
import {
  cell,
  claimedLast,
  EconomySrv,
  FlowTextUtils,
  FmtHtm,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  provide,
  row,
  rows,
  showModel,
  TipsCmn,
} from '#kit';

interface Offer {
  tpl: TplFashionShop;
  /** What the server knows of it for the player; nothing while it is not for sale. */
  ins: CmdIn['4.200']['infos'][number] | undefined;
  fashion: TplCardFeature;
}

export class FashionShop extends MgrCmn<shop1UI> {
  static getMe = once(() => new FashionShop(shop1UI));
  override cfg = { free: true };
  #told: CmdIn['4.200']['infos'] = [];
  override on = this.msgs({
    '4.200': ({ infos }) => {
      this.#told = infos;
      this.Redraw();
    },
    '28.29': () => this.TurnOff(),
  });
  override tap = this.taps({ btnCollect: () => GlobalRef.s_CardDisTip?.OpenStore() });

  /** Milliseconds until an offer ends, and until its discount does. */
  GetResetTime({ ins }: Offer) {
    return ((ins?.endtime ?? 0) - GlobalData.SvrSecs) * 1000;
  }
  GetDiscRestTime({ ins }: Offer) {
    return ((ins?.disctime ?? 0) - GlobalData.SvrSecs) * 1000;
  }
  override InitLay() {
    this.ui.tabCamp.selectHandler = () => this.Redraw();
    this.ui.tabCamp.selectedIndex = 0;
  }
  /** Prices change while the player looks. */
  override Opened() {
    this.untilClosed.loop(1000, () => this.Redraw());
  }
  #offers(tab: number): Offer[] {
    const here = rows(TplFashionShop).filter(({ belong }) => belong.includes(tab + 1));
    return here.flatMap((tpl) => {
      const fashion = row(TplCardFeature, tpl.fashionID);
      return fashion ? [{ tpl, fashion, ins: this.#told.find(({ id }) => id === tpl.id) }] : [];
    });
  }
  override DrawUI() {
    const { tabCamp, listItem, labFashionNum } = this.ui;
    labFashionNum.text = String(rows(TplCardFeature).filter(({ id }) => GlobalRef.s_CardDisTip?.IsActOnce(id)).length);
    listItem.array = claimedLast(this.#offers(tabCamp.selectedIndex), (offer) => ({ got: soldOut(offer), can: false }));
  }
}
const soldOut = ({ tpl, ins }: Offer) => ins !== undefined && ins.buys >= tpl.limitT;
const isCheap = (offer: Offer) => offer.tpl.discDuraT > 0 && FashionShop.getMe().GetDiscRestTime(offer) > 0;
/** What it costs now; nothing when it cannot be bought. */
function priceOf(offer: Offer) {
  const { tpl, ins } = offer;
  if (!ins) return '';
  if (isCheap(offer)) return tpl.discPrice;
  return !tpl.discDuraT || /[1-9]/.test(tpl.origPrice) ? tpl.origPrice : '';
}
function buy(offer: Offer) {
  const { discGoodsID, origGoodsID, duraT } = offer.tpl;
  if (soldOut(offer)) FlowTextUtils.messageLocal('该时装礼包已购买');
  else if (!priceOf(offer)) return;
  else if (isCheap(offer)) EconomySrv.rechargeGoods(discGoodsID);
  else if (!duraT || FashionShop.getMe().GetResetTime(offer) > 0) EconomySrv.rechargeGoods(origGoodsID);
  else FlowTextUtils.messageLocal('该时装礼包已停止出售');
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
  showModel(k.boxModel, fashion.modelUI);
  k.listRwd.array = tpl.rwd.slice(0, 1).map((item) => ({ ...item, setGray: sold }));
  k.imgBtn.label = sold ? LT('已购买') : priceOf(offer) || LT('已下架');
  k.imgBtn.gray = sold;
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
    const { descLight = '0' } = row(TblItem, fashion.itemID) ?? {};
    ui.labDesc.html = descLight === '0' ? '' : FmtHtm(descLight);
    ui.listAttr.array = fashion.attrs;
  }
}
provide('s_FashionShop', FashionShop.getMe);
