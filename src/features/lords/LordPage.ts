// Pages of the lords' window: all of them show the same lord, and have the player choose another one.
import { type EntityLeadrole, FlowTextUtils, type Image, type Node, type Tab, TabPage } from '#kit';
import { activeLords, isActive, LORDS, lordOf, nameOf, Shown } from './lords.ts';

/** The tabs of the window, in their order. */
export const LordTab = { Lord: 0, Tech: 1, Ride: 2, Art: 3, Command: 4, Bonds: 5 } as const;
interface Arrows {
  btnPrev: Node;
  btnNext: Node;
  imgTipPrev: Image;
  imgTipNext: Image;
}
/** The dots on the lords' tabs. */
interface Dots {
  imgTip0: Image;
  imgTip1: Image;
  imgTip2: Image;
}

export abstract class LordPage<U extends Dots> extends TabPage<U> {
  /** The bar with a tab for each lord. */
  protected abstract readonly lords: keyof U;
  /** Only lords who act have such a side. */
  protected readonly active: boolean = true;
  protected readonly shown: Shown = Shown.getMe();

  get #bar() {
    return this.ui[this.lords] as Tab;
  }
  get lord(): EntityLeadrole {
    return lordOf(this.shown.lord);
  }
  /** His place among the lords. */
  get nth() {
    return LORDS.indexOf(this.lord.index);
  }
  get #present() {
    return !this.active || activeLords().length > 0;
  }
  override get offered() {
    return this.#present;
  }
  override CanOpen() {
    if (!this.#present) FlowTextUtils.messageLocal('请先激活主公');
    return this.#present;
  }
  override InitLay() {
    for (const [nth, tab] of this.#bar.items.entries()) tab.label = nameOf(LORDS[nth]!);
    this.#bar.selectHandler = (nth) => this.choose(nth);
  }
  override BeforeTurnOn() {
    const [first] = activeLords();
    this.shown.lord = this.active && first && !isActive(this.lord) ? first.index : this.lord.index; // also when another one takes the lead
  }
  choose(nth: number) {
    const id = LORDS[nth];
    if (id === undefined || id === this.lord.index) return;
    if (this.active && !isActive(lordOf(id))) {
      FlowTextUtils.messageLocal('该主公尚未激活');
      this.#bar.selectedIndex = this.nth;
      return;
    }
    this.shown.lord = id;
    this.Redraw();
    this.greet();
  }
  /** Another lord has come to sight. */
  protected greet() {}
  /** Whether a page has something to do for a lord: his tab tells, and the arrow that leads to him. */
  protected abstract isDue(lord: EntityLeadrole): boolean;
  abstract Draw(lord: EntityLeadrole): void;
  override DrawUI() {
    const { imgTip0, imgTip1, imgTip2 } = this.ui;
    this.#bar.selectedIndex = this.nth;
    for (const [nth, dot] of [imgTip0, imgTip1, imgTip2].entries()) dot.visible = this.isDue(lordOf(LORDS[nth]!));
    this.Draw(this.lord);
  }
  /** The arrows to his neighbours. */
  protected drawArrows({ btnPrev, btnNext, imgTipPrev, imgTipNext }: Arrows) {
    for (const [arrow, dot, id] of [
      [btnPrev, imgTipPrev, LORDS[this.nth - 1]],
      [btnNext, imgTipNext, LORDS[this.nth + 1]],
    ] as const) {
      arrow.visible = id !== undefined;
      dot.visible = id !== undefined && this.isDue(lordOf(id));
    }
  }
}
