// What some channels give back for money that was paid: by what it is today, and by what it is in all.
import { TblRebate } from '#gen/tables';
import { huodongzi20UI } from '#gen/ui';
import {
  ActionID,
  BootStartorDefine,
  ButtonIdDefine,
  type Claim,
  ClockStr,
  Cmd,
  cell,
  claim,
  FunctionID,
  GameAction,
  GameArguments,
  isUnlocked,
  LoginDefine,
  LT,
  MgrCmn,
  mayEnter,
  once,
  rows,
  ShowCoinStr,
  sendOnce,
  showDesc,
  sorted,
} from '#kit';

/**
 * One line of the list: `paid` is the total that its `type` is measured by, today's or that of all
 * time.
 */
interface Step extends Claim {
  tpl: TblRebate;
  paid: number;
}
const DAILY = 1;
const EVER = 2;
/**
 * In the order of the tabs. The `type` in the table is the tab's number plus 1.
 */
const FUNS = [FunctionID.FID_DVFanliDay, FunctionID.FID_DVFanliAll] as const;
/**
 * Decides on the home button and the red dot only; `CanOpen` does not ask it.
 */
const offered = () =>
  GameArguments.IsDebug ||
  BootStartorDefine.s_ClientVerStr === BootStartorDefine.BoostOption_Qudao8 ||
  LoginDefine.s_TheSubChannel === 'MW_OPPO';
const isOpen = (tab: number) => isUnlocked(FUNS[tab] ?? 0);

export class ManagerRebate extends MgrCmn<huodongzi20UI> {
  static getMe = once(() => new ManagerRebate(huodongzi20UI));
  override cfg = { free: true };
  /**
   * The last '28.133' as it came, zeros until then. In `prizelog` bit `order - 1` is set once that
   * lifetime step is claimed.
   */
  #told = { rmbday: 0, rmball: 0, prizelog: 0 };
  readonly #day = this.clock('labTime', ClockStr);
  override tap = this.taps({
    btnIntro: () =>
      showDesc(
        this.ui.tabType.selectedIndex
          ? '1、累计充值达到指定金额，可领取对应的生涯返利。2、每档奖励只能领取一次。'
          : '1、每日累计充值达到指定金额，可获得对应的返利奖励。2、每日返利于次日重置。',
      ),
  });
  override endsWithDay = true;
  override on = this.msgs({
    '28.133': (b) => {
      this.#told = b;
      this.ChkRD();
      this.Redraw();
    },
    '28.29': () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
    UIE_PLevChanged: () => this.later(() => this.#levelled()),
  });
  /** Functions that came with the level are open by then. */
  #levelled() {
    this.ChkRD();
    this.Redraw();
  }
  /**
   * One open tab is enough. The lifetime function is asked about only when the daily one is
   * closed.
   */
  override CanOpen() {
    return isOpen(0) || mayEnter(FunctionID.FID_DVFanliAll);
  }
  override ChkRD() {
    const open = offered();
    this.homeBtn(ButtonIdDefine.BID_FanLi, open && (isOpen(0) || isOpen(1)));
    // Only lifetime steps can light the dot, since there is nothing to claim on the daily tab.
    this.dot(open && isOpen(1) && this.#steps(EVER).some(({ can }) => can), 'RedEm_Fanli1');
  }
  override InitLay() {
    this.ui.tabType.selectHandler = (tab) => {
      // A closed daily tab cannot stay selected: the choice jumps back to the lifetime tab, and
      // this call does not redraw.
      if (tab === 0 && !mayEnter(FUNS[0])) this.ui.tabType.selectedIndex = 1;
      else this.Redraw();
    };
  }
  override Opened() {
    // Starts on the daily tab if it is open, so the player is not met by a tab that would be
    // refused.
    this.ui.tabType.selectedIndex = isOpen(0) ? 0 : 1;
    this.#day.runToMidnight();
  }
  /** Of a day nothing is claimed: what is reached comes by mail. */
  #steps(type: number): Step[] {
    const { rmbday, rmball, prizelog } = this.#told;
    const paid = type === DAILY ? rmbday : rmball;
    const steps = rows(TblRebate, { type }).map((tpl) => {
      // Daily steps never count as got, whatever `prizelog` holds. A `prizelog` of 5 (binary 101)
      // means that the lifetime steps 1 and 3 are claimed.
      const got = type === EVER && (prizelog & (1 << (tpl.order - 1))) !== 0;
      return { tpl, paid, got, can: !got && paid >= tpl.reqMoney };
    });
    // Steps that can be claimed rank first, then those not reached yet, then those already
    // claimed; within a rank the table's order holds.
    return sorted(
      steps,
      ({ got, can }) => (got ? 2 : can ? 0 : 1),
      ({ tpl }) => tpl.order,
    );
  }
  override DrawUI() {
    const { tabType, boxDay, labDay, listRwd } = this.ui;
    const tab = tabType.selectedIndex;
    const [daily] = tabType.items;
    if (daily) daily.gray = !isOpen(0);
    boxDay.visible = tab === 0;
    labDay.text = ShowCoinStr(this.#told.rmbday) + LT('元');
    // Turns the tab into the `type`: tab 0 gives `DAILY`, tab 1 gives `EVER`.
    listRwd.array = this.#steps(tab + 1);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RebateCell: Step;
  }
}
cell('RebateCell', (k, step) => {
  const { tpl, paid, can } = step;
  const { type, order, reqMoney } = tpl;
  const daily = type === DAILY;
  k.desc.html = tpl.desc;
  k.rwd.array = tpl.rwd;
  // The progress stops at the goal: 40 paid towards 30 shows as 30/30.
  k.labPro.text = `${Math.min(paid, reqMoney)}/${reqMoney}`;
  // For a daily step `can` merely means reached, so a mark takes the place of the button. Lifetime
  // steps keep their button in every state.
  k.got.visible = daily && can;
  k.btnGet.visible = !k.got.visible;
  // Only daily steps are given a way to the recharge window.
  claim(k.btnGet, step, () => sendOnce(Cmd.claimRebate, { type, order }), undefined, daily ? GameAction.way(ActionID.Recharge) : undefined);
});
