// Goods that are sold as rows: privileges, and the selection of the day.
import { TplChoiceness, TplReCharge, TplSPMall } from '#gen/tables';
import { buy, Cmd, cell, EconomySrv, FlowTextUtils, GlobalData, LT, PlatformInterface, row, ShowLeftStrBySec, sendOnce } from '#kit';
import { FOREVER, type Held, LINKED, QUICK_FIGHTS, quickFightsEnd, runs } from './Holdings.ts';

export const PRIVILEGES = 3;
export function priceOf({ rechargeid, nowPrice }: TplChoiceness) {
  const goods = rechargeid ? row(TplReCharge, rechargeid) : undefined;
  return goods ? PlatformInterface.getMe().RmbDesc(goods.needMoney) : nowPrice + LT('元宝');
}
/** Goods that stay with who buys them for the second time. */
const TWICE: readonly number[] = [300, 301];
const stays = (goods: number, { time, totalbuytimes }: Held) => time === FOREVER || (TWICE.includes(goods) && totalbuytimes > 1);
/** Nobody needs to buy it now. */
export const kept = (goods: number, held: Held | undefined) => held !== undefined && (stays(goods, held) || runs(held));
/** How long it would last. The quick fights of old roles stay at once. */
function termOf(goods: number, { id, time }: TplSPMall, held: Held | undefined) {
  const twice = TWICE.includes(goods);
  if (!time || (twice && held?.totalbuytimes) || (id === QUICK_FIGHTS && !quickFightsEnd())) return '购买后永久有效';
  return `有效期${time}天${twice ? '，再次购买则永久有效' : ''}`;
}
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
  const free = isPack ? left : Number(!kept(tpl.index, held));
  if (isPack) k.time.text = left ? LT('限购') + left + LT('次#100354') : '';
  else if (held && !free) k.time.text = stays(tpl.index, held) ? '永久' : ShowLeftStrBySec((held.time - GlobalData.SvrSecs) * 1000);
  else k.time.text = privilege ? termOf(tpl.index, privilege, held) : '';
  k.desc.html = tpl.desc;
  k.rwds.array = tpl.rwd;
  k.tip.visible = free > 0 && !tpl.rechargeid && tpl.nowPrice <= GlobalData.CoinRes.YB;
  buy(k.btnBuy, { price: priceOf(tpl), left: free }, () => order(tpl));
});
