// Goods that are sold as rows: privileges, and the selection of the day.
import { TplChoiceness, TplReCharge, TplSPMall } from '#gen/tables';
import { buy, Cmd, cell, EconomySrv, FlowTextUtils, GlobalData, LT, PlatformInterface, row, ShowLeftStrBySec, sendOnce } from '#kit';
import { FOREVER, type Held, LINKED, QUICK_FIGHTS, quickFightsEnd, runs } from './Holdings.ts';

export const PRIVILEGES = 3;
export function priceOf({ rechargeid, nowPrice }: TplChoiceness) {
  const goods = rechargeid ? row(TplReCharge, rechargeid) : undefined;
  return goods ? PlatformInterface.getMe().RmbDesc(goods.needMoney) : nowPrice + LT('元宝');
}
const stays = ({ time, totalbuytimes }: Held) => time === FOREVER || totalbuytimes > 1;
const leftOf = (held: Held) => (stays(held) ? '永久' : ShowLeftStrBySec((held.time - GlobalData.SvrSecs) * 1000));
/** How long it would last: what is bought for the second time stays, and so do the quick fights of old roles. */
const termOf = ({ id, time }: TplSPMall, held: Held | undefined) =>
  !time || held?.totalbuytimes || (id === QUICK_FIGHTS && !quickFightsEnd()) ? '购买后永久有效' : `有效期${time}天，再次购买则永久有效`;
/** Packs that hold others ask for all that those ask for. */
const rankFor = ({ contain, reqVip }: TplChoiceness) => Math.max(reqVip, ...contain.map((index) => row(TplChoiceness, index)?.reqVip ?? 0));
export function order(tpl: TplChoiceness) {
  const { rechargeid, index } = tpl;
  const reqVip = rankFor(tpl);
  if (GlobalData.VipLev < reqVip) FlowTextUtils.message(`vip${reqVip}${LT('及以上可购买')}`);
  else if (rechargeid) EconomySrv.rechargeGoods(rechargeid);
  else sendOnce(Cmd.buyDailyChoice, { index });
}
declare module '#gen/ui' {
  interface CellRecords {
    /** A privilege and who holds it, or a pack and how often it can still be bought. */
    SPMallBox: { tpl: TplChoiceness; held?: Held | undefined; left?: number };
  }
}
cell('SPMallBox', (k, { tpl, held, left = 0 }) => {
  const isPack = tpl.type !== PRIVILEGES;
  const privilege = row(TplSPMall, LINKED[tpl.index] ?? tpl.index);
  k.name.text = tpl.name;
  const kept = held && (stays(held) || runs(held)) ? held : undefined;
  const free = isPack ? left : Number(!kept);
  if (isPack) k.time.text = left ? LT('限购') + left + LT('次#100354') : '';
  else k.time.text = kept ? leftOf(kept) : privilege ? termOf(privilege, held) : '';
  k.desc.html = tpl.desc;
  k.rwds.array = tpl.rwd;
  k.tip.visible = free > 0 && !tpl.rechargeid && tpl.nowPrice <= GlobalData.CoinRes.YB;
  buy(k.btnBuy, { price: priceOf(tpl), left: free }, () => order(tpl));
});
