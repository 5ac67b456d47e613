// What the player has bought and taken of what his rank brings, whether a window is open or not.
import { TplVipGift } from '#gen/tables';
import { BitUtils, buy, type Claim, Cmd, GlobalData, LT, lacks, MgrCmn, once, ResTypeEm, raise, rows, sendOnce } from '#kit';

const DONE = 1;
export interface Gift extends Claim {
  tpl: TplVipGift;
}
/** What was bought and taken, whether a window is open or not. */
export class VipState extends MgrCmn {
  static getMe = once(() => new VipState());
  /** By the numbers of the gifts, and by the ranks whose gift the server takes for bought. */
  #bought = 0;
  #charged = 0;
  /** Today's gift is taken. */
  taken = false;
  override on = this.msgs({
    '13.31': ({ vipgiftlog }) => this.#keep(vipgiftlog),
    '2.6:13.30': ({ dwRet, nParam1 }) => dwRet === DONE && this.#keep(nParam1),
    '2.6:13.34': ({ dwRet }) => dwRet === DONE && this.#take(true),
    UIE_MainPlayerAttChange: ({ vipdaily }) => this.#take(vipdaily > 0),
    '28.29': () => this.#take(false),
    UIE_VipLevChange: () => this.#changed(),
    '2.22': ({ nVipYBPrize }) => {
      this.#charged = nVipYBPrize;
      this.#changed();
    },
    UIE_URes: () => this.later(() => this.#changed()),
  });
  #keep(log: number) {
    this.#bought = log;
    this.#changed();
  }
  #take(taken: boolean) {
    this.taken = taken;
    this.#changed();
  }
  #changed() {
    this.dot(
      this.gifts.some(({ got, can }) => can && !got),
      'RedEm_Vip_6',
    );
    raise('vipChanged');
  }
  get gifts(): Gift[] {
    return rows(TplVipGift).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(this.#bought, tpl.id) || BitUtils.isIndexSet(this.#charged, tpl.vip),
      can: GlobalData.VipLev >= tpl.vip && GlobalData.CoinRes.YB >= tpl.money,
    }));
  }
}
/** The gift of the day makes itself known apart from the packs. */
export class DailyDot extends MgrCmn {
  static getMe = once(() => new DailyDot());
  override on = this.msgs({
    vipChanged: () => this.dot(!VipState.getMe().taken, 'RedEm_CZFree'),
  });
}
export const takeDaily = () => sendOnce(Cmd.claimVipDaily, {});
export function drawGift(button: Parameters<typeof buy>[0], { tpl, got }: Gift) {
  const price = { coinType: ResTypeEm.RTE_YB, cost: tpl.money };
  buy(button, { price: tpl.money + LT('元宝'), left: Number(!got) }, () => lacks(price) || sendOnce(Cmd.buyVipGift, { index: tpl.id }));
}
declare module '#refs' {
  interface UiEvents {
    /** Packs or gifts of ranks may be had, or are taken. */
    vipChanged: undefined;
  }
}
