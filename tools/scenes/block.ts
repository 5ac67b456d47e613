// Everything that is placed is a block: it knows its height at a width and whether it wants more, and can be put somewhere.
import type { Placed } from '../../src/engine/layout.ts';
import type { Font } from '../../src/engine/text.ts';
import type { Settings } from './names.ts';
import type { Dot, Item, Rect } from './source.ts';

/** A placed control; `at` is measured from the corner of the box it stands in. */
export interface Spot extends Omit<Placed, 'at' | 'kids' | 'font' | 'set'> {
  at: Rect;
  kids: Spot[];
  font?: Partial<Font>;
  dots?: Dot[];
  set?: Settings;
  /** Placed by hand. */
  exact?: boolean;
  /** What it holds stands beside its picture. */
  beside?: boolean;
  /** Height that the scene wants free. */
  free?: boolean;
  /** A strip that keeps to the middle while it has few records. */
  middle?: boolean;
}
export interface Block {
  h: number;
  /** Its share of free height. */
  grow: number;
  /** How high it is at most, however much is free. */
  most?: number;
  /** Buttons, which keep to the foot of a screen. */
  deeds?: boolean;
  /** Words that name what comes next, and keep to it. */
  title?: boolean;
  /** How much of a height it fills with whole rows. */
  whole?(h: number): number;
  put(x: number, y: number, w: number, h: number): Spot[];
}

/** Below this a painting is a strip that shows nothing. */
export const LOW = 110;
export const total = <T>(all: readonly T[], f: (x: T) => number) => all.reduce((sum, x) => sum + f(x), 0);
export const most = <T>(all: readonly T[], f: (x: T) => number) => all.reduce((max, x) => Math.max(max, f(x)), 0);

export function spot(i: Item, x: number, y: number, w: number, h: number, more?: Partial<Spot>): Spot {
  const { name, kind, text, cell, help, red, more: hint, back, set: { deed: _, ...set } = {}, dots } = i;
  return {
    name,
    kind,
    at: [Math.round(x), Math.round(y), Math.round(w), Math.round(h)],
    kids: [],
    ...(text && { text }),
    ...(cell && { cell }),
    ...(help && { help }),
    ...(red && { red }),
    ...(hint && { more: hint }),
    ...(back && { back }),
    ...(Object.keys(set).length > 0 && { set }),
    ...(dots.length > 0 && { dots }),
    ...more,
  };
}
/** A picture that no source names. */
export const picture = (look: string, at: Rect, more?: Partial<Spot>): Spot => ({ name: '', kind: 'Image', look, at, kids: [], ...more });

/** `whole` of something that holds a block and `more` height beside it. */
export const wholeWithin = (inner: Pick<Block, 'whole'>, more: number) => (h: number) => (inner.whole?.(h - more) ?? h - more) + more;

let loose = false;
/** How something would be placed if lists that share a height did not have to show whole rows. */
export function loosely<T>(place: () => T): T {
  loose = true;
  const placed = place();
  loose = false;
  return placed;
}
/** Heights of blocks that share what is free; what one of them has no use for goes to the others. */
function shares(blocks: readonly Block[], free: number): number[] {
  const full = new Set<Block>();
  for (;;) {
    const open = blocks.filter((b) => b.grow && !full.has(b));
    const rest = free - total([...full], (b) => (b.most ?? b.h) - b.h);
    const each = rest / (total(open, (b) => b.grow) || 1);
    const over = open.filter((b) => b.most !== undefined && b.h + each * b.grow > b.most);
    if (!over.length) return blocks.map((b) => (full.has(b) ? (b.most ?? b.h) : b.h + each * b.grow));
    for (const b of over) full.add(b);
  }
}
/** Below each other. Told the numbers of its rows, what holds them can close up when one hides; without one that grows they may spread. */
export const column = (blocks: readonly Block[], gap: number, numbered = false, spread = false): Block => ({
  h: total(blocks, (b) => b.h) + gap * Math.max(0, blocks.length - 1),
  grow: total(blocks, (b) => b.grow),
  whole(h) {
    const [only, other] = blocks.filter((b) => b.grow);
    return only && !other ? wholeWithin(only, this.h - only.h)(h) : h;
  },
  put(x, y, w, h) {
    const free = h - this.h;
    const several = !loose && blocks.filter((b) => b.grow && b.whole).length > 1; // lists that share the height show whole rows each
    const heights = shares(blocks, free).map((own, n) => (several && blocks[n]?.whole?.(own)) || own);
    const left = this.grow || spread ? h - total(heights, (v) => v) - gap * (blocks.length - 1) : 0;
    const groups = blocks.slice(0, -1).filter((b) => !b.title).length;
    const between = Math.max(0, left) / Math.max(1, groups);
    let top = y + (this.grow || spread ? 0 : Math.max(0, free / 2));
    return blocks.flatMap((b, row) => {
      const own = heights[row] ?? 0;
      const spots = b.put(x, top, w, own);
      if (blocks[row - 1]?.title) for (const { kind, at, mark } of spots) if (kind === 'Label' && !mark) at[1] = top; // no list is there: a few words
      top += own + gap + (b.title ? 0 : between);
      return numbered ? spots.map((n) => ({ ...n, row, ...(b.grow && !b.most && { grow: 1 }) })) : spots;
    });
  },
});
/** In one place: the first is seen at first, the others carry what `told` says of them. */
export const shared = (blocks: readonly Block[], told: (n: number) => Partial<Spot> = (n) => (n ? { or: n } : {})): Block => ({
  h: most(blocks, (b) => b.h),
  grow: most(blocks, (b) => b.grow),
  put: (x, y, w, h) => blocks.flatMap((b, n) => b.put(x, y, w, h).map((k) => ({ ...k, ...told(n) }))),
});
let sides = 0;
/** Side by side. What `closes` carries a common `side`, so that the others close up when one of them hides. */
export function across(blocks: readonly Block[], widths: readonly number[], gap: number, align: 'left' | 'center', closes = false): Block {
  const grow = most(blocks, (b) => b.grow);
  const whole = blocks.find((b) => b.grow === grow)?.whole;
  return {
    h: most(blocks, (b) => b.h),
    grow,
    ...(grow > 0 && whole && { whole }),
    put(x, y, w, h) {
      const rest = w - total(widths, (v) => v) - gap * (widths.length - 1);
      const side = closes && blocks.length > 1 ? ++sides : 0;
      let left = x + (align === 'center' ? rest / 2 : 0);
      return blocks.flatMap((b, n) => {
        const own = widths[n] ?? 0;
        const spots = b.put(left, y, own, h);
        left += own + gap;
        return side ? spots.map((k) => ({ ...k, side })) : spots;
      });
    },
  };
}
