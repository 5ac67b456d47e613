// Boxes that lean, and whether they touch.
export class Block {
  x = 0;
  y = 0;
  cos = 1;
  sin = 0;
  /** It has left the field, and meets nobody any more. */
  gone = false;
  /** `w` and `h` are half of its sides. */
  constructor(
    readonly id: number,
    readonly w: number,
    readonly h: number,
  ) {}
  /** To a place, leaning by an angle. */
  put(x: number, y: number, angle = 0) {
    this.x = x;
    this.y = y;
    if (!angle && !this.sin) return;
    this.cos = Math.cos(angle);
    this.sin = Math.sin(angle);
  }
  /** Half of the shadow that it throws on a line through this direction. */
  shadow(x: number, y: number) {
    return this.w * Math.abs(this.cos * x + this.sin * y) + this.h * Math.abs(this.cos * y - this.sin * x);
  }
}
/** Where rounding alone parts them, they touch. */
const CLOSE = 1e-6;
function apart(a: Block, b: Block, x: number, y: number) {
  return Math.abs((b.x - a.x) * x + (b.y - a.y) * y) > a.shadow(x, y) + b.shadow(x, y) + CLOSE;
}
/** Edges that meet touch, too. */
export const touches = (a: Block, b: Block) =>
  !apart(a, b, a.cos, a.sin) && !apart(a, b, -a.sin, a.cos) && !apart(a, b, b.cos, b.sin) && !apart(a, b, -b.sin, b.cos);

/** Who touches whom, so that a contact counts once until the two have parted. */
export class Contacts {
  #seen = new Map<number, number>();
  #pass = 0;
  begin() {
    this.#pass++;
  }
  /** Whether these two have just met. */
  meet(a: Block, b: Block) {
    if (a.gone || b.gone || !touches(a, b)) return false;
    const pair = a.id * 2 ** 26 + b.id;
    const known = this.#seen.has(pair);
    this.#seen.set(pair, this.#pass);
    return !known;
  }
  end() {
    for (const [pair, pass] of this.#seen) if (pass !== this.#pass) this.#seen.delete(pair);
  }
}
