// The light popup of won things.
import { gongxihuode3UI } from '#gen/ui';
import { clock, html, ItemEm, Obtained, once, set, type Winning, type Won } from '#kit';

const ACROSS = 5;
/** Lines in sight at once: ten draws, and what comes along with them. */
const LINES = 3;
const EDGE = 40;
/** Time that the list takes for each thing, when it is too long. */
const GLIDE = 100;

/** Shows all that was won at once; a tap beside it goes on. */
export class LayGotEasy extends Obtained<gongxihuode3UI> {
  static getMe = once(() => new LayGotEasy(gongxihuode3UI));
  override cfg = { free: true, noTween: true, tells: true };
  override tap = this.taps({ btnAgain: this.repeat });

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
    const { imgTitle, htmlDesc, listLay, boxEff, imgBg, btnAgain, boxPrice } = this.ui;
    const { desc } = this.how;
    const { scrollBar } = listLay;
    const lines = Math.ceil(won.length / ACROSS);
    const height = Math.min(lines, LINES) * listLay.pitch - listLay.spaceY;
    for (const below of [boxPrice, btnAgain]) below.y += height - listLay.height;
    listLay.height = height;
    imgTitle.visible = !desc; // its words congratulate
    htmlDesc.visible = !imgTitle.visible;
    htmlDesc.html = html`${desc ?? ''}`;
    this.offerAgain(this.ui);
    imgBg.height = (btnAgain.visible ? btnAgain.y + btnAgain.height : listLay.y + listLay.height) + EDGE - imgBg.y;
    boxPrice.visible = this.how.again?.cost !== undefined;
    this.center(listLay, Math.min(won.length, ACROSS));
    listLay.array = won;
    this.ScrollZero();
    if (lines > LINES) clock.tween(scrollBar, { value: (lines - LINES) * listLay.pitch }, GLIDE * won.length, 'cubicInOut');
    this.PlayEffect(boxEff, '11103', 'texiao', 'texiao1');
  }
}
