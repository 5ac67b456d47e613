// A window on something larger, which a finger moves.
import { clock } from '../clock.ts';
import { type Node, Stale } from '../node.ts';
import { ScrollBar } from '../scroll.ts';
import { Box } from './box.ts';

/**
 * Two scroll bars, one for each direction, read how far the visible children reach beyond the
 * panel, and their changes become its scroll offsets. New sizes lead through `arrange` to a later
 * `refresh`, which settles both bars against the new reach. The stack of pages below scrolls
 * nothing and only switches visibility.
 */
export class Panel extends Box {
  readonly scrollBar = new ScrollBar(
    () => Math.max(0, this.contentHeight - this.height),
    () => this.height,
  );
  readonly hScrollBar = new ScrollBar(
    () => Math.max(0, this.contentWidth - this.width),
    () => this.width,
  );
  constructor() {
    super();
    this.scrollBar.on('change', () => {
      this.scrollY = this.scrollBar.value;
    });
    this.hScrollBar.on('change', () => {
      this.scrollX = this.hScrollBar.value;
    });
  }
  get contentWidth() {
    return this.children.reduce((most, c) => (c.visible ? Math.max(most, c.x + c.width) : most), 0);
  }
  get contentHeight() {
    // Measured from 0 to the furthest lower edge: a child at y 300 that is 200 high gives 500, so
    // a panel 400 high can scroll by 100.
    return this.children.reduce((most, c) => (c.visible ? Math.max(most, c.y + c.height) : most), 0);
  }
  /** Scrolls until the middle of something inside is in sight. */
  reveal(node: Node) {
    const [x, y] = node.toStage(node.width / 2, node.height / 2);
    const [left, top] = this.toStage(this.width / 2, this.height / 2);
    // Both middles are taken before either bar moves, since scrolling would shift the node's.
    this.hScrollBar.value += x - left;
    this.scrollBar.value += y - top;
  }
  /** What is lower than the panel stands in its middle. */
  middle = false;
  refresh = () => {
    const [text] = this.children;
    // Only the first child is centred: 80 high in a panel of 200, it stands at 60. A taller one
    // stays at 0, so that its top can be reached. This precedes settling because the bars' range
    // depends on y.
    if (this.middle && text) text.y = Math.max(0, (this.height - text.height) / 2);
    this.scrollBar.settle();
    this.hScrollBar.settle();
    this.touch(Stale.Kids);
  };
  override arrange() {
    clock.later(this, this.refresh);
  }
  protected override resized() {
    this.arrange();
  }
  override get clips() {
    return this.contentHeight > this.height + 1 || this.contentWidth > this.width + 1;
  }
  override get touchable() {
    return super.touchable || this.scrollBar.movable || this.hScrollBar.movable;
  }
  override grip(side: 0 | 1) {
    const bar = side ? this.scrollBar : this.hScrollBar;
    return bar.movable ? bar.gripOf(this, side) : super.grip(side);
  }
}

/** Pages in one place, of which one is seen. */
export class ViewStack extends Box {
  #chosen = -1;
  get selectedIndex() {
    return this.#chosen;
  }
  set selectedIndex(index: number) {
    this.#chosen = index;
    // Pages count in child order; -1 hides them all. Setting the same index again still applies it
    // to pages added since.
    for (const [n, page] of this.children.entries()) page.visible = n === index;
  }
}
