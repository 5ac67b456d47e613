// The light popup of won things.
import { gongxihuode3UI } from '#gen/ui';
import { clock, GlobalRef, ItemEm, Obtained, once, set, type Winning, type Won } from '#kit';

const IN_SIGHT = 5;
const EDGE = 40;
/** Time that the strip takes for each thing, when it is too long. */
const GLIDE = 100;

/** Shows all that was won at once, in a strip; a tap beside it goes on. */
export class LayGotEasy extends Obtained<gongxihuode3UI> {
  static getMe = once(() => new LayGotEasy(gongxihuode3UI));
  override cfg = { free: true, noTween: true };
  override tap = this.taps({ btnAgain: this.repeat });

  /** What waits is shown, also when the lock has lapsed. */
  override asyncWait(lock = true) {
    this.m_asyncLock = !lock;
    super.asyncWait(lock);
  }
  override Opened() {
    super.Opened();
    const { imgBg } = this.ui;
    const unfold = () => clock.tween(imgBg, { scaleY: 1, alpha: 1 }, 120, { delay: 20 });
    set(imgBg, { scaleY: 0, alpha: 0 });
    clock.tween(imgBg, { scaleY: 0.8, alpha: 0.4 }, 80, { done: unfold });
  }
  ScrollZero() {
    clock.stop(this.ui.listLay.scrollBar);
    this.ui.listLay.scrollTo(0);
  }
  /** Things that a task collects are told of by the task. */
  protected override show(won: readonly Won[], how: Winning) {
    const told = won.filter(({ info }) => info.baseInfo?.type !== ItemEm.ItemEm_Task_Collect);
    if (told.length) super.show(told, how);
  }
  override Draw(won: readonly Won[]) {
    const { listLay, boxEff, imgBg, btnAgain, boxPrice } = this.ui;
    const { scrollBar } = listLay;
    const beyond = won.length - IN_SIGHT;
    this.offerAgain(this.ui);
    imgBg.height = (btnAgain.visible ? btnAgain.y + btnAgain.height : listLay.y + listLay.height) + EDGE - imgBg.y;
    boxPrice.visible = this.how.again?.cost !== undefined;
    this.center(listLay, Math.min(won.length, IN_SIGHT));
    listLay.array = won;
    this.ScrollZero();
    if (beyond > 0) clock.tween(scrollBar, { value: beyond * listLay.pitch }, GLIDE * won.length, 'cubicInOut');
    this.PlayEffect(boxEff, '11103', 'texiao', 'texiao1');
  }
  override Closed() {
    super.Closed();
    GlobalRef.MgrBeliefZhuanPan?.TurnOff();
  }
}
