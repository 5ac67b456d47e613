// Where every purchase for money begins.

import { TplReCharge } from '#gen/tables';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { onForget } from '../../frame/once.ts';
import { row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Goods, PlatformInterface } from './PlatformInterface.ts';

/** Milliseconds in which further taps do not count. */
const PAUSE = 1500;
let tapped = Number.NEGATIVE_INFINITY;

export const EconomySrv = {
  /** Has the channel sell something; the game server tells when it is paid. False when it does not come to that. */
  gotoPrepay(goods: Goods, ext: string | number = ''): boolean {
    const now = device.now();
    if (now >= tapped && now - tapped <= PAUSE) return false; // a clock may be set back
    tapped = now;
    const channel = PlatformInterface.getMe();
    if (GameArguments.args.recharge !== 'true' || !channel.RunRecharge) return false;
    channel.RunRecharge(goods, String(ext));
    return true;
  },
  rechargeGoods(id: number) {
    const goods = row(TplReCharge, id);
    return goods !== undefined && EconomySrv.gotoPrepay(goods);
  },
  /** What a payment service has answered; the player is told when it cannot be read. */
  parseJsonRet(text: string): unknown {
    try {
      return JSON.parse(text);
    } catch {
      device.alert(LT('数据解析失败'));
      return undefined;
    }
  },
};
onForget(() => {
  tapped = Number.NEGATIVE_INFINITY;
});
