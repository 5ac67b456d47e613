// What somebody says above his head, for as long as it takes to read.
import { clock, combatTimer } from '../../engine/clock.ts';
import { Image, Label } from '../../engine/controls.ts';
import type { Point } from '../../engine/matrix.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';

const LETTER = 150;
const CLOSES = 500;
const GROWS = 200;
const WIDTH = 225;
const EDGE = 14;
const TAIL = 26;

export class BattleTextSpeakBubble extends Node {
  override mouseEnabled = false;
  readonly #ground = this.add(set(new Image(), { look: 'bubble' }));
  readonly #label = this.add(
    set(new Label(), { x: EDGE, y: EDGE - 4, font: { size: 20, style: 'long', align: 'left', lines: 9, leading: 4 } }),
  );
  #done: (() => void) | undefined;
  #reading = false;

  /** Its foot stands at that place; `done` follows when it has closed by itself. */
  showBubble(text: string, parent: Node, [x, y]: Point, done?: () => void) {
    const label = this.#label;
    set(label, { width: WIDTH - 2 * EDGE, text });
    const [width, height] = [Math.min(WIDTH, label.textWidth + 2 * EDGE), label.textHeight + 2 * EDGE + 6];
    set(this.#ground, { width, height });
    // its tail points at the speaker from the side that has room
    const tail = x - TAIL + width > parent.width ? width - TAIL : TAIL;
    this.#ground.scaleX = tail === TAIL ? 1 : -1;
    set<BattleTextSpeakBubble>(this, {
      width,
      height,
      x: tail === TAIL ? x : x - 2 * TAIL,
      y,
      pivotX: tail,
      pivotY: height,
      scaleX: 0,
      scaleY: 0,
    });
    this.#done = done;
    this.#reading = true;
    parent.add(this);
    clock.tween<Node>(this, { scaleX: 1, scaleY: 1 }, GROWS, { ease: 'backOut' });
    combatTimer.once((text.length + 1) * LETTER, this, () => this.checkFinishWordType(), { key: 'read' });
    return this;
  }
  /** Enough: it closes after a moment. */
  checkFinishWordType() {
    if (!this.#reading) return;
    this.#reading = false;
    combatTimer.clear(this);
    combatTimer.once(CLOSES, this, () => {
      const done = () => {
        this.terminate();
        this.#done?.();
      };
      clock.tween<Node>(this, { scaleX: 0, scaleY: 0 }, GROWS, { done });
    });
  }
  /** At once, and nothing follows. */
  terminate() {
    this.#reading = false;
    this.destroy();
  }
}
