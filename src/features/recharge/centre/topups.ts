// Premium currency and jade for money, and how far it is to the next rank.
import { TblVIP, TplReCharge } from '#gen/tables';
import { xianyuchongzhiUI, yuanbaoshangchengUI } from '#gen/ui';
import {
  BitUtils,
  cell,
  EconomySrv,
  GameArguments,
  GetShopVip,
  GlobalData,
  GlobalRef,
  isUnlocked,
  LoginDefine,
  LT,
  once,
  PlatformInterface,
  png,
  ResTypeEm,
  row,
  rows,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';

/**
 * Values of chargeType in the goods table, by which each page picks its rows.
 */
const Kinds = { yb: 1, jade: 5 };
const JADE = 92;
const JADE_COIN = 48;
interface TopUp {
  tpl: TplReCharge;
  /** The bonus for the first time is taken. */
  got: boolean;
}
/** How far the player has come, and what the next rank takes. */
export function vipProgress(paid = GlobalData.VipExp ?? GlobalData.ReChargeData.Total) {
  // There is no such row at the highest rank; the text is then empty, the bar full and the
  // description says so. With 600 paid towards 1000 the result is 600/1000, 0.6 and 400 still to
  // pay. A threshold of 0 also gives a full bar instead of a division by zero.
  const next = row(TblVIP, { level: GlobalData.VipLev + 1 });
  return {
    text: next ? `${paid}/${next.recharge}` : '',
    value: next?.recharge ? Math.min(1, paid / next.recharge) : 1,
    desc: next
      ? LT('再充值#101582') + Math.max(0, next.recharge - paid) + LT('元宝即可升至#101583') + GetShopVip(next.level)
      : '已达最高等级',
  };
}
export class MgrYBShop extends RechargePage<yuanbaoshangchengUI> {
  static getMe = once(() => new MgrYBShop(yuanbaoshangchengUI, 'btnRecharge'));
  /**
   * A bit mask of first purchases, replaced whole by each message.
   */
  #firsts = 0;
  override on = this.msgs({
    '2.14': ({ logs }) => {
      this.#firsts = logs;
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({
    Spe_ChongZhiGengxin: () => this.Redraw(),
    UIE_VipLevChange: () => this.Redraw(),
    '2.22': () => this.Redraw(),
  });
  override tap = this.taps({ btnVIP: () => GlobalRef.s_VipMgr?.TurnOn() });
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  override DrawUI() {
    const { ui } = this;
    const { text, value, desc } = vipProgress();
    // An unset or zero type falls back to channel 1.
    const channelType = LoginDefine.s_RechargeOSType || 1;
    ui.labVIP.text = GetShopVip(GlobalData.VipLev);
    ui.labVal.text = text;
    ui.progVal.value = value;
    ui.htmlDesc.html = desc;
    // The bit belongs to the row's place in this filtered list, starting at 1, so reordering the
    // rows or changing the filter would tie the bonuses to other goods.
    ui.listItem.array = rows(TplReCharge, { chargeType: Kinds.yb, channelType }).map((tpl, n) => ({
      tpl,
      got: BitUtils.isIndexSet(this.#firsts, n + 1),
    }));
  }
}
export class MgrJadeCharge extends RechargePage<xianyuchongzhiUI> {
  static getMe = once(() => new MgrJadeCharge(xianyuchongzhiUI, 'btnJade'));
  #bought = new Set<number>();
  override on = this.msgs({
    '28.19': ({ infos }) => {
      // Adds to what is known and drops nothing, so a message may name just the latest purchases.
      for (const { rechargeindex } of infos) this.#bought.add(rechargeindex);
      this.Redraw();
    },
  });
  override get offered() {
    return super.offered && isUnlocked(JADE);
  }
  override DrawUI() {
    // Jade goes by the id of the goods, not by position.
    this.ui.listItem.array = rows(TplReCharge, { chargeType: Kinds.jade }).map((tpl) => ({ tpl, got: this.#bought.has(tpl.id) }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RechargeBox: TopUp;
  }
}
cell('RechargeBox', (k, { tpl, got }) => {
  k.icon.skin = png(tpl.resID);
  k.num.text = tpl.yb + ResTypeEm.GetResItemName(tpl.chargeType === Kinds.jade ? JADE_COIN : ResTypeEm.RTE_YB);
  k.price.text = tpl.name;
  k.tip.visible = !got && tpl.firstCharge > 0 && GameArguments.args.versiontype !== '1';
  k.bonus.text = `首充加赠${tpl.firstCharge}`;
  // Set anew on each drawing, so a cell that is used again orders the goods it shows now.
  k.btn.tap = () => EconomySrv.gotoPrepay(tpl);
});
