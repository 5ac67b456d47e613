// Goods that are sold as rows: privileges, and the selection of the day.
import { type TplChoiceness, TplReCharge, TplSPMall } from '#gen/tables';
import { buy, Cmd, cell, EconomySrv, GlobalData, LT, PlatformInterface, row, ShowLeftStrBySec, sendOnce } from '#kit';
import { FOREVER, type Held, LINKED, runs } from './Holdings.ts';

export const PRIVILEGES = 3;
export function priceOf({ rechargeid, nowPrice }: TplChoiceness) {
  const goods = rechargeid ? row(TplReCharge, rechargeid) : undefined;
  return goods ? PlatformInterface.getMe().RmbDesc(goods.needMoney) : nowPrice + LT('元宝');
}
const leftOf = ({ time }: Held) => (time === FOREVER ? '永久' : ShowLeftStrBySec((time - GlobalData.SvrSecs) * 1000));
/** How long it would last: what is bought for the second time stays. */
const termOf = ({ time }: TplSPMall, held: Held | undefined) =>
  !time || held?.totalbuytimes ? '购买后永久有效' : `有效期${time}天，再次购买则永久有效`;
export function order({ rechargeid, index }: TplChoiceness) {
  if (rechargeid) EconomySrv.rechargeGoods(rechargeid);
  else sendOnce(Cmd.buyDailyChoice, { index });
}
declare module '#gen/ui' {
  interface CellRecords {
    SPMallBox: { tpl: TplChoiceness; held: Held | undefined; sold: boolean };
  }
}
cell('SPMallBox', (k, { tpl, held, sold }) => {
  const has = sold || runs(held);
  const privilege = tpl.type === PRIVILEGES ? row(TplSPMall, LINKED[tpl.index] ?? tpl.index) : undefined;
  k.name.text = tpl.name;
  k.time.text = runs(held) ? leftOf(held) : privilege ? termOf(privilege, held) : '';
  k.desc.html = tpl.desc;
  k.rwds.array = tpl.rwd;
  k.tip.visible = !has && !tpl.rechargeid && tpl.nowPrice <= GlobalData.CoinRes.YB;
  buy(k.btnBuy, { price: priceOf(tpl), left: Number(!has) }, () => order(tpl));
});
