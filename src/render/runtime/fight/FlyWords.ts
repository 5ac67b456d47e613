// Numbers and words that rise from whoever is hit.
import { combatTimer } from '../../../engine/clock.ts';
import { Image } from '../../../engine/controls.ts';
import { Node } from '../../../engine/node.ts';

/** Digits are narrower than words. */
const DIGIT = 26,
  WORD = 38,
  HEIGHT = 46;
/** Milliseconds until it has its size, stands, and is gone. */
const GROWS = 120,
  STANDS = 380,
  FADES = 300;
const RISES = 46;

/** A text in a font whose letters are pictures: each is drawn once, and all numbers are made of them. */
class Flying extends Node {
  override mouseEnabled = false;
  show(font: string, text: string, scale: number) {
    let x = 0;
    for (const [n, letter] of [...text].entries()) {
      const image = (this.children[n] as Image | undefined) ?? this.add(Object.assign(new Image(), { look: 'numeral' })),
        width = letter > '\u00ff' ? WORD : DIGIT;
      Object.assign(image, { x, width, height: HEIGHT, skin: font, text: letter, visible: true });
      x += width * 0.78;
    }
    for (const image of this.children.slice(text.length)) image.visible = false;
    Object.assign(this, { width: x, height: HEIGHT, anchorX: 0.5, anchorY: 0.5, alpha: 1, scaleX: scale * 1.5, scaleY: scale * 1.5 });
  }
}

/** Lets them fly over a layer, and uses each again when it is gone. */
export class FlyWords {
  #free: Flying[] = [];
  #flying = new Set<Flying>();
  constructor(readonly layer: Node) {}

  fly(x: number, y: number, font: string, text: string, scale = 1) {
    const it = this.#free.pop() ?? new Flying();
    it.show(font, text, scale);
    [it.x, it.y] = [x, y];
    this.#flying.add(it);
    this.layer.add(it);
    combatTimer.tween<Node>(it, { scaleX: scale, scaleY: scale }, GROWS, { ease: 'backOut' });
    combatTimer.tween<Node>(it, { y: y - RISES }, GROWS + STANDS + FADES, { beside: true, ease: 'cubicOut' });
    combatTimer.tween<Node>(it, { alpha: 0 }, FADES, { beside: true, delay: GROWS + STANDS, done: () => this.#land(it) });
  }
  clear() {
    for (const it of [...this.#flying]) this.#land(it);
  }
  #land(it: Flying) {
    combatTimer.stop(it);
    it.remove();
    this.#flying.delete(it);
    this.#free.push(it);
  }
}
