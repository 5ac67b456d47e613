// A bubble that points at a control.
import { clock, Image, Label, Node, set } from '#kit';

export const Side = { below: 0, left: 1, above: 2, right: 3 } as const;
type Side = (typeof Side)[keyof typeof Side];
interface Pointing {
  side?: Side;
  x?: number;
  y?: number;
}
const WIDTH = 229;
const EDGE = 12;
const TIP = 20;
const SWAY = 10;
/** Steps from the target's middle to each side. */
const STEPS = [
  [0, 1],
  [-1, 0],
  [0, -1],
  [1, 0],
] as const;

/** Words with a tip, which sway beside what they speak of. */
export class TipBB extends Node {
  readonly #back = this.add(set(new Image(), { look: 'plain' }));
  readonly #tip = this.add(set(new Image(), { look: 'more', width: TIP, height: TIP }));
  readonly #words = this.add(new Label());
  constructor() {
    super();
    this.mouseEnabled = false;
  }
  /** Does nothing while the target is not to be seen. */
  tip(container: Node, target: Node, words: string, { side = Side.above, x = 0, y = 0 }: Pointing = {}) {
    if (!target.stage || !target.shown()) return;
    const label = this.#words;
    const [dx, dy] = STEPS[side];
    container.add(this);
    set(label, { width: WIDTH, x: EDGE, y: EDGE, text: words, font: { ...label.font, lines: 9, align: 'left' } });
    this.width = this.#back.width = Math.min(WIDTH, label.textWidth) + 2 * EDGE;
    this.height = this.#back.height = label.textHeight + 2 * EDGE;
    const [cx, cy] = container.fromStage(...target.toStage(target.width / 2, target.height / 2));
    const beside = (step: number, own: number, other: number) => (step * (own + other)) / 2 + step * TIP - own / 2;
    this.x = cx + beside(dx, this.width, target.width) + x;
    this.y = cy + beside(dy, this.height, target.height) + y;
    this.#tip.x = (this.width - TIP) / 2 - (dx * (this.width + TIP)) / 2;
    this.#tip.y = (this.height - TIP) / 2 - (dy * (this.height + TIP)) / 2;
    this.#tip.rotation = [180, -90, 0, 90][side] ?? 0;
    clock.tween<Node>(this, { x: this.x + dx * SWAY, y: this.y + dy * SWAY }, 500, { endless: 'sway' });
  }
  closeTip() {
    clock.stop(this);
    this.remove();
  }
}

const SHOWN = 4000;
/** One for all: closes itself after a while. */
export class SysTipBubble extends TipBB {
  override tip(...where: Parameters<TipBB['tip']>) {
    super.tip(...where);
    clock.once(SHOWN, this, this.#over);
  }
  #over = () => this.closeTip();
}
