// Rewards for as many days with a payment.
import type { CmdIn } from '#gen/net';
import { TplWealLeap } from '#gen/tables';
import { jitianhaoliUI } from '#gen/ui';
import {
  BitUtils,
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  GlobalData,
  GlobalRef,
  LT,
  leadTo,
  MgrCmn,
  once,
  rows,
  ShowCoinStr,
  sendOnce,
  set,
} from '#kit';
import { Tabs, tabOffered } from './tabs.ts';

interface Leap extends Claim {
  tpl: TplWealLeap;
  days: number;
}
/** Two tracks: so many days on which enough was paid. */
export class MgrJiTianLeiChong extends MgrCmn<jitianhaoliUI> {
  static getMe = once(() => new MgrJiTianLeiChong(jitianhaoliUI));
  /**
   * The position in this list is the track, and table type is position + 1, so entry 0 belongs to
   * rows of type 1. Until '13.22' arrives it is empty and the defaults in #lines apply.
   */
  #tracks: CmdIn['13.22']['infos'] = [];
  #changed = () => {
    this.dot(tabOffered(Tabs.leap) && (this.#waits(0) || this.#waits(1)), 'RedEm_R49');
    this.Redraw();
  };
  override on = this.msgs({
    '13.22': ({ infos }) => {
      this.#tracks = infos;
      this.#changed();
    },
    UIE_MainPLev: this.#changed,
    // A payment alone changes the sum of today that the view shows. The dot hangs on the counted
    // days, which come with '13.22', so it is left as it is here.
    Spe_ChongZhiGengxin: () => this.Redraw(),
  });
  /**
   * Joins the server's counters with the table rows of the current round. The claim bit is looked
   * up by the row's day count, not by its place in the list. With ntimes 3, the rows for 1, 2 and
   * 3 days can be claimed and the row for 4 cannot.
   */
  #lines(track: number): Leap[] {
    const { ntimes = 0, nawardlog = 0, nround = 1 } = this.#tracks[track] ?? {};
    return rows(TplWealLeap, { type: track + 1, round: nround }).map((tpl) => ({
      tpl,
      days: ntimes,
      got: BitUtils.isIndexSet(nawardlog, tpl.days),
      can: ntimes >= tpl.days,
    }));
  }
  /** Only the last one that is reached calls: the others went with it. */
  #waits(track: number) {
    // Relies on the rows coming in ascending order of days. If no row is reached, the optional
    // chain gives undefined, which is not false, so nothing waits.
    return this.#lines(track).findLast(({ can }) => can)?.got === false;
  }
  override InitLay() {
    this.ui.labRule.text = LT('每日充值达到指定金额即累计1天，累计天数达标可领取奖励');
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.ui.tabType.selectedIndex = Math.max(0, this.ui.tabType.selectedIndex);
  }
  override DrawUI() {
    const { ui } = this;
    ui.labYB.text = ShowCoinStr(GlobalData.ReChargeData.Today / 10) + LT('元');
    ui.imgTip0.visible = this.#waits(0);
    ui.imgTip1.visible = this.#waits(1);
    ui.listRwds.array = claimedLast(this.#lines(Math.max(0, ui.tabType.selectedIndex)), (line) => line);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJTHLBox: Leap;
  }
}
cell('RTJTHLBox', (k, line) => {
  const { tpl, days, got, can } = line;
  const { Today } = GlobalData.ReChargeData;
  /** Paying today makes it due. */
  const next = !got && !can && tpl.days === days + 1 && Today < tpl.yb;
  k.desc.html = tpl.name;
  // Sums are kept in tenths. With 2 days counted, the row for 3 days, 60 paid today and 120
  // needed, this reads 6/12; rows further off show days instead, such as 2/5.
  k.pro.text =
    got || can ? '' : next ? `${Math.min(Today, tpl.yb) / 10}/${tpl.yb / 10}${LT('元')}` : `${days}/${tpl.days}${LT('天#100327')}`;
  k.rwds.array = tpl.rwd;
  // The request names the track and no day, so one call stands for the whole track.
  claim(k.done, line, () => sendOnce(Cmd.claimTotalTopUp, { ntype: tpl.type }), k.tip);
  // Has to follow claim, because it replaces the label, state and tap that claim gave to the same
  // button.
  if (next) set(k.done, { label: '充值', disabled: false, tap: () => leadTo(() => GlobalRef.s_YBShopMgr.TurnOn()) });
});
