import { TblVIP } from '#gen/tables';
import { GetShopVip, GlobalData, LT, row } from '#kit';

/** How far the player has come, and what the next rank takes. */
export function vipProgress(paid = GlobalData.VipExp ?? GlobalData.ReChargeData.Total) {
  const next = row(TblVIP, { level: GlobalData.VipLev + 1 });
  return {
    text: next ? `${paid}/${next.recharge}` : '',
    value: next?.recharge ? Math.min(1, paid / next.recharge) : 1,
    desc: next
      ? LT('再充值#101582') + Math.max(0, next.recharge - paid) + LT('元宝即可升至#101583') + GetShopVip(next.level)
      : '已达最高等级',
  };
}
