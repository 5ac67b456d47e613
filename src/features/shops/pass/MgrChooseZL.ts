// The pass whose great prize the player picks himself, and the dialog in which he does.
import { TblReward } from '#gen/tables';
import { zhanlingzi1UI } from '#gen/ui';
import {
  Cmd,
  FlowTextUtils,
  type IdCount,
  MgrCmn,
  once,
  Pass,
  PassEvent,
  PassPage,
  richText,
  rows,
  sendOnce,
  showIcon,
  TipBox,
  WealthDefine,
} from '#kit';
import { timed } from './passes.ts';

const TYPE = 9;
const event = once(() => new PassEvent(40, 101));
/** The prizes by the cycle whose levels come with them. */
const prizes = () =>
  new Map(
    rows(TblReward, { type: TYPE })
      .toReversed()
      .map(({ grade, actRwd: [prize] }) => [grade, prize]),
  );

/**
 * The dialog writes the pick through grade, the lock button sends it, and from then on the
 * server's state supplies the cycle.
 */
export class MgrChooseZL extends PassPage {
  static getMe = once(() => new MgrChooseZL());
  /** Picked, and not locked yet. */
  #pick = 0;
  constructor() {
    const pass = new Pass(TYPE, WealthDefine.WT_JIANGLI);
    super({ father: 's_ZLMgr', box: 'boxContent', tag: 'item6' }, timed(pass, event(), 82, ['RedEm_ZXRWD1', 'RedEm_JL1']));
  }
  /**
   * With no cycle picked, grade is 0 and nothing is asked. The message goes out only from the
   * question's callback.
   */
  override tap = this.taps({
    btnLockCus: () =>
      this.grade &&
      TipBox.STip(richText('锁定后本期活动内无法更改，是否锁定该奖励？'), () => sendOnce(Cmd.choosePassPrize, { type: this.grade })),
  });
  /**
   * False as well while no state has arrived from the server.
   */
  get hasChoose() {
    return Boolean(this.pass?.state?.lock);
  }
  /** The cycle of the prize that is locked, else of the one that is picked. */
  get grade() {
    return this.hasChoose ? (this.pass?.state?.step ?? 0) : this.#pick;
  }
  /**
   * Once a prize is locked this changes nothing visible, since the getter then reads the server's
   * step.
   */
  set grade(pick: number) {
    this.#pick = pick;
    this.Redraw();
  }
  /**
   * Undefined after the lock, which takes the tap off both pictures at the next drawing.
   */
  protected override get choose() {
    return this.hasChoose ? undefined : () => void PanelOpRwdChoose.getMe().TurnOn();
  }
  override Opened() {
    super.Opened();
    this.untilClosed.blink(this.ui.imgTipSelectCus);
  }
  override DrawUI() {
    super.DrawUI();
    const { boxPick, imgOpRwd, imgTipSelectCus, btnLockCus } = this.ui;
    const { hasChoose, grade, choose } = this;
    const prize = prizes().get(grade);
    showIcon(imgOpRwd, prize);
    boxPick.visible = true;
    imgTipSelectCus.visible = !grade;
    // Must follow the parent's drawing: until the lock, the prizes shown are the picked one or
    // none.
    if (!hasChoose) this.showPrizes(prize ? [prize] : []);
    imgOpRwd.tap = imgTipSelectCus.tap = choose;
    btnLockCus.disabled = hasChoose || !grade;
  }
  /**
   * The prize has to be locked before the parent's activation may run.
   */
  protected override activate() {
    if (this.hasChoose) super.activate();
    else FlowTextUtils.messageLocal('请先锁定自选奖励');
  }
}

export class PanelOpRwdChoose extends MgrCmn<zhanlingzi1UI> {
  static getMe = once(() => new PanelOpRwdChoose(zhanlingzi1UI));
  override cfg = { free: true };
  /**
   * Runs parallel to the list: the place of a selected item is the place of its cycle here.
   */
  #grades: readonly number[] = [];
  override tap = this.taps({
    btnConfirm: () => {
      // With nothing selected the index finds no cycle, and the dialog stays open with a message.
      const grade = this.#grades[this.ui.listItem2.selectedIndex];
      if (!grade) return FlowTextUtils.messageLocal('请先选择一项奖励');
      MgrChooseZL.getMe().grade = grade;
      this.TurnOff();
    },
  });
  override InitLay() {
    this.ui.listItem2.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Cycles without a prize are dropped before both arrays are built, so their places keep
    // matching.
    const all = [...prizes()].filter((entry): entry is [number, IdCount] => entry[1] !== undefined).sort(([a], [b]) => a - b);
    this.#grades = all.map(([grade]) => grade);
    this.ui.listItem2.array = all.map(([, { id, cnt }]) => ({ id, cnt, clan: true }));
    // A pick of 0 is not among the cycles, so indexOf gives -1 and nothing is selected.
    this.ui.listItem2.selectedIndex = this.#grades.indexOf(MgrChooseZL.getMe().grade);
  }
  override DrawUI() {
    const { imgCtn, listItem2, btnConfirm } = this.ui;
    const prize = listItem2.array[listItem2.selectedIndex];
    showIcon(imgCtn, prize);
    btnConfirm.gray = !prize;
  }
}
