// What today's first payments bring, in steps.
import { TplDayCharge } from '#gen/tables';
import { shouchong1UI } from '#gen/ui';
import { BitUtils, type Claim, Cmd, claim, GlobalData, LT, MgrCmn, once, PlatformInterface, rows, sendOnce, set, weekdayOf } from '#kit';
import '../OfferTab.ts';
import { toPay, YB_RATE } from './toPay.ts';

/**
 * Any other dwRet leaves log and choice untouched.
 */
const DONE = 1;
const DAILY_ICON = 12;
/** After so many days of the server, steps go by the weekday. */
const YOUNG = 14;
export class MgrDayFirstCZ extends MgrCmn<shouchong1UI> {
  static getMe = once(() => new MgrDayFirstCZ(shouchong1UI));
  /**
   * One bit for each step, at the index of its gear.
   */
  #log = 0;
  #changed = () => {
    this.dot(
      this.#steps.some(({ got, can }) => can && !got),
      'RedEm_Richong',
    );
    this.homeBtn(DAILY_ICON, this.isOpen || this.#steps.some(({ got }) => !got));
    this.Redraw();
  };
  override endsWithDay = true;
  override on = this.msgs({
    UIE_MainPlayerAttChange: ({ dailychargelog }) => {
      this.#log = dailychargelog;
      this.#changed();
    },
    '2.6:13.44': ({ dwRet, nParam1 }) => {
      if (dwRet !== DONE) return;
      this.#log = nParam1;
      // Runs between the new log and the redraw: the log decides which step comes next, and the
      // redraw then shows it.
      this.#choose();
      this.#changed();
    },
    Spe_ChongZhiGengxin: this.#changed,
    '2.47': this.#changed,
  });
  get #steps(): (Claim & { tpl: TplDayCharge })[] {
    const day = GlobalData.SvrOpenDay;
    const weekday = weekdayOf(GlobalData.SvrSecs);
    // Day 14 still reads type 1 with time 13, as those rows count from 0; day 15 reads type 2 with
    // the weekday.
    const today = day > YOUNG ? { type: 2, time: weekday } : { type: 1, time: day - 1 };
    return rows(TplDayCharge, today).map((tpl) => ({
      tpl,
      got: BitUtils.isIndexSet(this.#log, tpl.gear),
      can: GlobalData.ReChargeData.Today >= tpl.yb,
    }));
  }
  override InitLay() {
    this.ui.tabFCType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    this.#choose();
  }
  /** The first step that can be claimed, else the first that is still to be paid for. */
  #choose() {
    // With the first step taken, the second reached and the third not, this gives index 1. When
    // all are taken both searches give -1, and the first tab is chosen.
    const steps = this.#steps;
    const due = steps.findIndex(({ got, can }) => can && !got);
    const next = due >= 0 ? due : steps.findIndex(({ got }) => !got);
    // A reply may arrive after the window has closed, when there is no tab to move.
    if (this.isOpen) this.ui.tabFCType.selectedIndex = Math.max(0, next);
  }
  /** Its icon stays as long as the window does. */
  override Closed() {
    // #changed reads isOpen to decide on the icon, so it runs later and not in the middle of
    // closing.
    this.later(this.#changed);
  }
  override DrawUI() {
    const { ui } = this;
    const steps = this.#steps;
    const step = steps[ui.tabFCType.selectedIndex];
    ui.tabFCType.array = steps.map(({ tpl, got, can }) => ({
      name: PlatformInterface.getMe().RmbDesc(tpl.yb / YB_RATE),
      waits: can && !got,
    }));
    if (!step) return;
    // Payments beyond the step count as nothing lacking, not as a negative sum.
    const lacking = Math.max(0, step.tpl.yb - GlobalData.ReChargeData.Today) / YB_RATE;
    ui.htmlDesc.html = lacking ? `今日再充值${lacking}${LT('元')}即可领取` : '今日充值已达成';
    ui.listRwds.array = step.tpl.rwds.map(({ id, cnt }) => ({ id, cnt, got: step.got }));
    claim(ui.btnGet, step, () => sendOnce(Cmd.claimFirstTopUp, { index: step.tpl.gear }), ui.imgTip);
    // Has to follow claim, whose label and tap it replaces: a step not yet reached leads to the
    // payments instead.
    if (lacking) set(ui.btnGet, { label: '去充值', disabled: false, tap: toPay });
  }
}
