// Packs that only some channels sell; each day of the server has its own.
import type { CmdIn } from '#gen/net';
import { TplQQGift, TplReCharge } from '#gen/tables';
import { zhuanshu1UI } from '#gen/ui';
import { buy, cell, EconomySrv, FlowTextUtils, GameArguments, GlobalData, LoginDefine, MgrCmn, once, row, rows, sorted } from '#kit';

const ICON = 63;
const FUNCTION = 103;
const CHANNELS: readonly string[] = ['MW_QQ', 'MW_OPPO'];
/** Whether this channel sells them. */
const onSale = () => GameArguments.IsDebug || CHANNELS.includes(LoginDefine.s_TheSubChannel);
interface Offer {
  tpl: TplQQGift;
  left: number;
}
export class ManagerQQGift extends MgrCmn<zhuanshu1UI> {
  static getMe = once(() => new ManagerQQGift(zhuanshu1UI));
  override fun = FUNCTION;
  /**
   * How often each pack was bought, by its index, as last told by the server. Empty until the
   * first message.
   */
  #bought: CmdIn['28.134']['zsgift'] = [];
  override endsWithDay = true;
  override on = this.msgs({
    '2.47': () => this.homeBtn(ICON, onSale()),
    '28.134': ({ zsgift }) => {
      this.#bought = zsgift;
      this.Redraw();
    },
  });
  /** After its last day the table stays there. */
  get #today() {
    // Days in the table count from 0 and SvrOpenDay from 1: on day 1 the rows of day 0 are used,
    // and on day 10 with a last row of day 6 those of day 6 remain. The rows must be in order of
    // day, as the last one is taken for the highest.
    const last = rows(TplQQGift).at(-1)?.day ?? 0;
    return rows(TplQQGift, { day: Math.min(GlobalData.SvrOpenDay - 1, last) });
  }
  override DrawUI() {
    const offers = this.#today.map((tpl) => {
      const bought = this.#bought.find(({ id }) => id === tpl.index)?.cnt ?? 0;
      return { tpl, left: Math.max(0, tpl.limitCnt - bought) };
    });
    this.ui.listTask.array = sorted(offers, ({ left }) => !left);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBQGift: Offer;
  }
}
cell('RTBQGift', (k, { tpl, left }) => {
  const goods = row(TplReCharge, tpl.rechargeId);
  k.labName.text = `【${tpl.name}】`;
  k.labReqDesc.html = tpl.desc;
  k.listItem.array = tpl.prize;
  // The button stays open to taps on other channels, and the refusal comes as a message. If the
  // goods have no row, the price is empty and a tap does nothing.
  buy(k.btnOper, { price: goods?.name ?? '', left }, () => {
    if (!onSale()) FlowTextUtils.messageLocal('该礼包仅限指定渠道购买');
    else if (goods) EconomySrv.gotoPrepay(goods);
  });
});
