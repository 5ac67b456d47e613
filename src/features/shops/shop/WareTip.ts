// What any shop sells, as one record: all shops show it alike, and sell it by one dialog.
import type { CellRecords } from '#gen/ui';
import {
  affordable,
  BuyTip,
  type Cost,
  cell,
  type EntityCard,
  FlowTextUtils,
  GetShopVip,
  GlobalData,
  html,
  LT,
  lacks,
  type Markup,
  type Offer,
  once,
  ShowPrice,
  set,
  showIcon,
} from '#kit';

export interface Ware {
  item: { id: number; cnt: number };
  price: Cost;
  /** How often it may be bought until the limit begins anew; 0 for always. */
  limit: number;
  bought: number;
  /** What the limit is called. */
  period: string;
  /** How many at once; 0 for any number. */
  single: number;
  vip: number;
  /** Tenths of the full price. */
  discount?: number;
  /** The picture of its corner label. */
  label?: string;
  /** The picture that tells how many matches on the ladder it takes. */
  ladder?: string;
  /** What the player has to reach first. */
  locked?: Markup | undefined;
  /** Who would learn from it. */
  learner?: EntityCard | undefined;
  /** As it is sold now, if it still is. */
  now(): Ware | undefined;
  /** What the request to buy it names. */
  about: string;
  buy(count: number): void;
}
/** Where no limit bounds it. */
const MOST = 99;
export const leftOf = ({ limit, bought }: Ware) => (limit > 0 ? Math.max(0, limit - bought) : Number.POSITIVE_INFINITY);

/** Looks for its ware anew whenever something has changed: by then the shop may sell others. */
export class WareTip extends BuyTip<Ware> {
  static getMe = once(() => new WareTip());
  override onOpen = this.whileOpen({ shopChanged: () => this.drawAnew() });
  protected override now(ware: Ware) {
    return ware.now();
  }
  protected override offer(ware: Ware): Offer {
    const { item, price, limit, single, discount = 0, about } = ware;
    const left = leftOf(ware);
    const most = Math.min(left, single || Number.POSITIVE_INFINITY);
    return {
      item,
      price,
      discount,
      max: Math.min(affordable(price), Number.isFinite(most) ? most : MOST),
      ...(limit > 0 && { limit: left }),
      about,
      buy: (count) => ware.buy(count),
    };
  }
}
function choose(ware: Ware) {
  const { price, vip, locked } = ware;
  if (vip > GlobalData.VipLev) return FlowTextUtils.message(LT('需要达到#101667') + GetShopVip(vip) + LT('才能购买'));
  if (leftOf(ware) <= 0) return FlowTextUtils.messageLocal('购买次数已用完#101663');
  if (locked) return FlowTextUtils.messageLocal('该商品尚未解锁');
  if (!lacks(price)) WareTip.getMe().open(ware);
}
declare module '#gen/ui' {
  interface CellRecords {
    ShopCell: Ware;
  }
}
cell('ShopCell', (k, ware: CellRecords['ShopCell'], self) => {
  const { item, price, limit, bought, period, vip, discount = 0, label = '', ladder = '', locked, learner } = ware;
  const barred = vip > GlobalData.VipLev;
  const icon = showIcon(k.ctn, item);
  k.ctn.gray = leftOf(ware) <= 0 || locked !== undefined;
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  k.limit.html = locked
    ? html`${barred ? `${GetShopVip(vip)} ` : ''}${locked}`
    : barred
      ? GetShopVip(vip) + LT('可购买')
      : limit > 0
        ? html`${period} ${bought}/${limit}`
        : '';
  k.soldout.visible = leftOf(ware) <= 0;
  k.heroBorder.visible = learner !== undefined;
  k.heroBorder.dataSource = learner?.LB;
  const corner = discount ? { look: 'tag', skin: '', text: discount + LT('折') } : { look: 'picture', skin: label, text: '' };
  set(k.imgCount, { ...corner, visible: discount > 0 || label !== '' });
  set(k.imgLadder, { skin: ladder, visible: ladder !== '' });
  set(k.wealthType, { price, _tip: false });
  k.money.text = price.cost ? ShowPrice(price.cost) : '免费';
  self.tap = () => choose(ware);
});
