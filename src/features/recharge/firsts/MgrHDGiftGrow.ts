// Gifts for heroes that grow: each step has something for everybody, and something that is sold.
import type { CmdIn } from '#gen/net';
import { TblCard, TplGrowthGift } from '#gen/tables';
import { chengzhanglibaoUI } from '#gen/ui';
import {
  atSecond,
  BitUtils,
  buy,
  type Claim,
  Cmd,
  CommonColor,
  cell,
  claim,
  cStr,
  EconomySrv,
  GlobalData,
  hintDots,
  html,
  LeftStr,
  LT,
  MgrCmn,
  once,
  row,
  rows,
  sendOnce,
  sorted,
} from '#kit';
import '../OfferTab.ts';

const ICON = 10;
const { CC_Lianglv: REACHED, CC_Lianghong: AHEAD } = CommonColor;
/**
 * `got` speaks of the free part and `bought` of the sold part; the two are independent of each
 * other.
 */
interface Step extends Claim {
  tpl: TplGrowthGift;
  bought: boolean;
}
type Series = CmdIn['13.46']['infos'][number];

export class MgrHDGiftGrow extends MgrCmn<chengzhanglibaoUI> {
  static getMe = once(() => new MgrHDGiftGrow(chengzhanglibaoUI));
  /**
   * As the server told it, with series that have ended or are done; #series sorts those out at
   * each reading.
   */
  #told: readonly Series[] = [];
  /** The series that is shown. */
  #chosen = 0;
  #left = this.clock('labTime', { ...LeftStr, before: '剩余时间 ' });
  override on = this.msgs({
    '13.46': ({ infos }) => {
      this.#told = infos;
      this.#changed();
    },
    '2.47': () => this.#changed(),
    '28.29': () => this.#changed(),
  });
  /** Those that run, with something left to reach, to take or to buy. */
  get #series() {
    // A series whose free parts are all taken stays as long as one pack is unsold, and goes once
    // every step is both taken and bought, even before its end.
    return this.#told.filter((one) => one.endtime > GlobalData.SvrSecs && this.#steps(one).some(({ got, bought }) => !got || !bought));
  }
  /**
   * subIdx serves both as the threshold and as the bit in the two logs. With nmaxorder 3, steps 1
   * to 3 can be claimed and step 4 cannot.
   */
  #steps({ heroid, nmaxorder, bitlog, bitlogrecharge }: Series): Step[] {
    return rows(TplGrowthGift, { serType: heroid, isCus: 0 }).map((tpl) => ({
      tpl,
      can: nmaxorder >= tpl.subIdx,
      got: BitUtils.isIndexSet(bitlog, tpl.subIdx),
      bought: BitUtils.isIndexSet(bitlogrecharge, tpl.subIdx),
    }));
  }
  /**
   * Only a free part lights the dot; an unsold pack does not.
   */
  #waits(one: Series) {
    return this.#steps(one).some(({ got, can }) => can && !got);
  }
  /** Looks again when the next of them ends. */
  #changed = () => {
    const series = this.#series;
    // With no series this is Infinity, so the return below must come before atSecond. Dot and icon
    // are set ahead of that return, so that they go out with the last series.
    const ends = Math.min(...series.map(({ endtime }) => endtime));
    this.dot(
      series.some((one) => this.#waits(one)),
      'RedEm_CZLW',
    );
    this.homeBtn(ICON, series.length > 0);
    if (!series.length) return void this.TurnOff();
    atSecond(ends, this, this.#changed);
    this.Redraw();
  };
  override CanOpen() {
    return this.#series.length > 0;
  }
  override InitLay() {
    const { listOpt, imgTipNext, imgTipLast } = this.ui;
    hintDots(listOpt, ({ waits }) => waits, imgTipNext, imgTipLast);
    listOpt.selectHandler = (n) => {
      // The heroid is kept and not the tab's number, since the numbers shift when a series ends.
      this.#chosen = this.#series[n]?.heroid ?? this.#chosen;
      this.Redraw();
    };
  }
  override Opened() {
    // Unless a series has heroid 0, DrawUI finds no match and begins with the first tab.
    this.#chosen = 0;
  }
  /** A series that is done leaves its tab to the next one. */
  override DrawUI() {
    const series = this.#series;
    const at = Math.max(
      0,
      series.findIndex(({ heroid }) => heroid === this.#chosen),
    );
    const one = series[at];
    if (!one) return;
    this.ui.listOpt.array = series.map((it) => ({ name: row(TblCard, { sign: it.heroid })?.name ?? '', waits: this.#waits(it) }));
    this.ui.listOpt.selectedIndex = at;
    // Steps both taken and bought go to the end; among the rest, those reached come before those
    // still ahead.
    this.ui.listItem.array = sorted(
      this.#steps(one),
      ({ got, bought }) => got && bought,
      ({ can }) => !can,
    );
    this.#left.runTo(one.endtime);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTGrowItm: Step;
  }
}
cell('RTGrowItm', (k, step) => {
  const { tpl, got, can, bought } = step;
  // False for the first step, which then shows its description alone.
  const star = tpl.subIdx > 1 && cStr(tpl.star + LT('星#100026'), can ? REACHED : AHEAD);
  k.htmlDesc.html = star ? html`${tpl.desc}${star}${LT('可领取#200361')}` : tpl.desc;
  k.listFree.array = tpl.freeReward.map(({ id, cnt }) => ({ id, cnt, got }));
  k.listCost.array = tpl.payReward.map(({ id, cnt }) => ({ id, cnt, got: bought }));
  // The request names the hero but no step.
  claim(k.btnFree, step, () => sendOnce(Cmd.claimHeroPack, { heroid: tpl.heroId }), k.tip);
  buy(k.btnCost, { price: tpl.sPrice, left: Number(!bought) }, () => EconomySrv.rechargeGoods(tpl.nrechargeid));
  // Must follow buy, which is told only whether the pack is unsold and knows nothing of a step not
  // yet reached.
  if (!can) k.btnCost.disabled = true;
});
