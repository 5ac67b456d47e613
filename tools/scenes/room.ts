// The width that a control asks for.
import { most, total } from './block.ts';
import { button, stem, type Trait, trait, wide, words } from './names.ts';
import type { Item } from './source.ts';
import { type Context, inside, isText, type Setting, shown, type Unit, units, within } from './units.ts';

export const inline = (cx: Setting, more?: Partial<Context>) => within(cx, { kind: 'inline', align: 'left', ...more });
export const filled = (i: Item) => i.rows.length > 0 || (i.kind === 'Box' && Boolean(i.text));
export const isCell = (i: Item, cx: Setting) => i.kind === 'Box' && i.cell !== undefined && cx.cells.has(i.cell);

/** Width of what a control holds: by exact places, with the same margin on both sides, else side by side. */
export function span(i: Item, cx: Context): number {
  const places = inside(i).flatMap((k) => (k.at ? [k.at] : []));
  const exact = places.length && most(places, ([x, , w]) => x + w) + Math.max(0, Math.min(...places.map(([x]) => x)));
  return (
    exact ||
    most(shown(i.rows), (r) => {
      const c = inline(cx, { price: i.kind === 'Button' });
      const us = units(r.items, c);
      return total(us, (u) => room(u, c).want) + 6 * Math.max(0, us.length - 1);
    })
  );
}
const WIDE = ['Panel', 'Tab', 'Progress', 'Slider', 'Input', 'ViewStack'];
/** Blocks take the width of their row: they hold several rows, lists, figures or bars. Others hug their few words. */
export function isBlock(i: Item, cx: Context): boolean {
  const rows = shown(i.rows);
  const needsWidth = (k: Item) => {
    const t = trait(k);
    const form = cx.cells.form(k);
    return (
      WIDE.includes(k.kind) ||
      (k.kind === 'List' && !/star/.test(stem(k.name))) ||
      (t.at === 'grow' && !k.cell) ||
      t.look === 'trough' ||
      (k.kind === 'Html' && words(k).wraps) ||
      (k.kind === 'Box' && form !== undefined && form !== 'tile' && form !== 'chip') ||
      (['Box', 'Image'].includes(k.kind) && k.rows.length > 0 && isBlock(k, cx))
    );
  };
  return Boolean(i.set?.block) || rows.length > 1 || rows.some((r) => r.page) || inside(i).some(needsWidth);
}
/** The words that a small picture holds stand at its right. */
export const hasCaption = (i: Item, t: Trait) =>
  i.kind === 'Image' && t.w > 0 && t.w < 60 && t.at !== 'tl' && i.rows.length > 0 && inside(i).every(isText);
/** Pictures that carry others; a box is one when it holds no more than its count. */
export function carries(i: Item, t: Trait) {
  if (i.kind === 'Image') return ['pic', 'mid', 'tl'].includes(t.at);
  const isCount = (k: Item) => k.kind === 'Label' && !k.text && /cnt$|num$|count$/.test(stem(k.name));
  return t.at === 'pic' && !i.cell && !i.text && i.rows.length > 0 && inside(i).every(isCount);
}

/** Least and wanted width, and whether it takes what is left of its row. */
export interface Room {
  min: number;
  want: number;
  flex: number;
}
const px = (min: number, want = min, flex = 0): Room => ({ min, want, flex });

export function room({ i, t }: Unit, cx: Context): Room {
  if (i.or) {
    const { or, ...own } = i;
    const all = [own, ...or].map((k) => room({ i: k, t: trait(k, cx.kind), marks: [] }, cx));
    return px(
      most(all, (r) => r.min),
      most(all, (r) => r.want),
      most(all, (r) => r.flex),
    );
  }
  switch (i.kind) {
    case 'Label':
    case 'Html': {
      const v = words(i, cx.kind);
      const w = v.w + (i.rows.length ? span(i, cx) + 8 : 0);
      return v.wraps ? px(Math.min(w, 150), Math.min(w, 300), 1) : px(v.firm ? w : w * 0.72, w);
    }
    case 'Button': {
      const b = button(i);
      const w = (i.text ? wide(i.text) * b.size : 0) + (i.rows.length ? span(i, cx) + 8 : 0) + 36;
      return b.round ? px(b.w) : px(Math.max(92, w - 14), Math.max(cx.kind === 'screen' ? b.w : 112, w));
    }
    case 'Image':
    case 'Box':
      return roomOfBox(i, t, cx);
    case 'List': {
      const c = cx.cells.of(i, 0, i.cols);
      const n = i.cols || (/star|cost|lev$/.test(stem(i.name)) ? 2 : 3);
      return c.fills ? px(180, 400, 1) : px(c.w, n * (c.w + 8) - 8, 1);
    }
    case 'Check':
      return px(i.text ? 46 + wide(i.text) * 22 : 36);
    case 'Progress':
      return px(90, 200, 1);
    case 'Slider':
    case 'Input':
      return px(140, 260, 1);
    default:
      return px(180, 400, 1);
  }
}
/** A thing that stands free has its whole name; wider ones become cards. */
const NAME = 150;
function roomOfBox(i: Item, t: Trait, cx: Context): Room {
  if (isCell(i, cx)) {
    const c = cx.cells.of(i, 0);
    if (c.exact) return px(c.w);
    const named = c.form === 'tile' && c.kids.some(({ kind }) => kind === 'Label');
    if (c.form === 'chip' && c.fills) return px(90, c.w, 1);
    return c.fills ? px(cx.cells.least(i), 400, 1) : c.figure ? px(90, c.w, 1) : px(Math.min(c.w, 90), named ? Math.max(c.w, NAME) : c.w);
  }
  if (!filled(i)) return t.at === 'grow' ? px(Math.min(t.w, 140), t.w, 1) : t.w ? px(t.w > 60 ? t.w / 2 : t.w, t.w) : px(60, 160, 1);
  if (hasCaption(i, t)) return px(t.w + 6 + span(i, cx));
  if (carries(i, t) || t.look === 'coin') return px(t.w);
  if (t.look === 'trough') return px(120, 260, 1);
  if (inside(i).some((k) => k.at)) return px(span(i, cx));
  if (isBlock(i, cx)) return px(140, 300, 1);
  const w = (span(i, cx) || t.w || 100) + (i.text ? wide(i.text) * 24 + 8 : 0) + (i.kind === 'Image' ? 24 : 0);
  return px(w * 0.85, w);
}
