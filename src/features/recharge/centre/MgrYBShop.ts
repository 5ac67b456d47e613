// Premium currency for money, and how far it is to the next rank.
import { TplReCharge } from '#gen/tables';
import { yuanbaoshangchengUI } from '#gen/ui';
import { BitUtils, GetShopVip, GlobalData, GlobalRef, LoginDefine, once, PlatformInterface, rows } from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';
import { Kinds, showTopUps } from './TopUp.ts';
import { vipProgress } from './vipProgress.ts';

/**
 * Draws the top-ups of the current payment channel together with the player's rank and its
 * progress. Message 2.14 brings a bit field of first-time bonuses already taken, which DrawUI
 * matches to the rows. While the page is open, rank changes and two further events redraw it.
 */
export class MgrYBShop extends RechargePage<yuanbaoshangchengUI> {
  static getMe = once(() => new MgrYBShop(yuanbaoshangchengUI, 'btnRecharge'));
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
  override tap = this.taps({ btnVIP: () => GlobalRef.s_VipMgr.TurnOn() });
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  override DrawUI() {
    const { ui } = this;
    const { text, value, desc } = vipProgress();
    // A type of 0 or none counts as channel 1.
    const channelType = LoginDefine.s_RechargeOSType || 1;
    ui.labVIP.text = GetShopVip(GlobalData.VipLev);
    ui.labVal.text = text;
    ui.progVal.value = value;
    ui.htmlDesc.html = desc;
    // Bits go by place among the filtered rows, not by id: the first row reads index 1, so the
    // order of the rows matters.
    showTopUps(
      ui,
      rows(TplReCharge, { chargeType: Kinds.yb, channelType }).map((tpl, n) => ({ tpl, got: BitUtils.isIndexSet(this.#firsts, n + 1) })),
    );
  }
}
