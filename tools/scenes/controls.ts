// Each kind of control as a block: its height, its look, and what it holds.
import { type Font, LEAST } from '../../src/engine/text.ts';
import { across, type Block, type Spot, shared, spot, wholeWithin } from './block.ts';
import { list, panel, tabs } from './lists.ts';
import { button, type Trait, trait, wide, words } from './names.ts';
import { ring } from './ring.ts';
import { carries, filled, hasCaption, inline, isBlock, isCell, span } from './room.ts';
import type { Item, Rect } from './source.ts';
import { alone, type Context, DARK, inside, isText, type Mark, type Place, shelf, type Unit, units, within } from './units.ts';

/** A unit with its marks as a block of a width. */
export function control(u: Unit, w: number, cx: Context): Block {
  // A control with other states becomes one shared block, each state laid out at the same width.
  // `own` leaves out `or`, so the recursion ends; the first state keeps the unit's marks, while
  // the others get units of their own from `alone`.
  if (u.i.or) {
    const { or, ...own } = u.i;
    const states = [{ ...u, i: own }, ...or.map((i) => alone(i, cx))];
    return shared(states.map((s) => control(s, w, cx)));
  }
  // Without `sized` the number is NaN, which counts as false, so `sized` hands the block back as
  // it is; 0 does the same.
  const b = sized(plain(u, w, cx), Number(u.i.set?.sized));
  if (!u.marks.length) return b;
  return {
    ...b,
    put: (...place) => {
      const spots = b.put(...place);
      // Marks are measured from the first spot that the block puts, so a block of several spots
      // must put the one that carries them first. A block that puts nothing gives them an empty
      // rectangle.
      const at = spots[0]?.at ?? [0, 0, 0, 0];
      return [...spots, ...u.marks.map((m) => seat(m, at, u, cx))];
    },
  };
}
/** Of a height that the scene tells. */
const sized = (b: Block, h: number): Block => (h ? { h, grow: 0, put: (x, y, w) => b.put(x, y, w, h) } : b);
/** Controls side by side, each with its width. A number begins right behind its coin. */
export function beside(us: readonly Unit[], widths: readonly number[], gap: number, cx: Context, closes = false) {
  // At a gap of 14 this is -8: the number starts 8 px further left and gets 8 px more width, so it
  // stands 6 px behind the coin and its right edge stays. Gaps of 6 or less change nothing.
  const near = Math.min(0, 6 - gap);
  const part = (u: Unit, n: number) => {
    const w = widths[n] ?? 0;
    if (us[n - 1]?.t.look !== 'coin' || !isText(u.i) || u.i.rows.length) return control(u, w, cx);
    // Both settings are needed: `text` centres words in a row that is not aligned left, and sets
    // the last ones of a left row to the right, away from their coin.
    const b = control(u, w, { ...cx, align: 'left', last: false });
    return { ...b, put: (x: number, y: number, ww: number, h: number) => b.put(x + near, y, ww - near, h) };
  };
  return across(us.map(part), widths, gap, cx.align, closes);
}

/** Of its own height in the middle of its row; the narrow ones keep to the row's side. */
const fixed = (i: Item, { align }: Pick<Context, 'align'>, own: number, h: number, more: Partial<Spot>): Block => ({
  h,
  grow: 0,
  put(x, y, w, rowHigh) {
    // An `own` of 0 takes the whole width, and a larger one than the room is cut to it. A control
    // 300 wide in a room of 700 starts 200 px in, or at the edge in a left row.
    const width = Math.min(own || w, w);
    return [spot(i, x + (align === 'left' ? 0 : (w - width) / 2), y + (rowHigh - h) / 2, width, h, more)];
  },
});

/**
 * Picks the builder by kind and leaves marks and other states to `control`. Kinds without a case
 * of their own end as bars, with a filling if they hold rows.
 */
function plain({ i, t }: Unit, w: number, cx: Context): Block {
  switch (i.kind) {
    case 'Label':
    case 'Html':
      return text(i, w, cx);
    case 'Button':
      return press(i, w, cx);
    case 'Image':
    case 'Box':
      return box(i, t, w, cx);
    case 'List':
      return list(i, w, cx);
    case 'Panel':
    case 'ViewStack':
      return i.tabs ? fixed(i, cx, 300, 44, { look: 'words', tabs: i.tabs }) : panel(i, w, cx);
    case 'Tab':
      return tabs(i, cx);
    case 'Check':
      return fixed(i, cx, i.text ? 0 : 36, 44, { look: 'check' });
    case 'Input':
      return fixed(i, cx, 0, 56, { look: 'input' });
    case 'Slider':
      return fixed(i, cx, 0, 48, { look: 'slider' });
    default:
      return i.rows.length ? bar(i, 'bar') : fixed(i, cx, 0, 28, { look: 'bar' });
  }
}
/**
 * Tries the cases from the most special on: a cell, a box that holds something, a picture of fixed
 * size, one inside a tile, and last one that grows with the room left over.
 */
function box(i: Item, t: Trait, w: number, cx: Context): Block {
  if (isCell(i, cx)) {
    const c = cx.cells.of(i, w);
    // Cells that fill take the whole width and follow their row; others keep their natural width
    // and stand in the middle, even in a left row. The height stays open because a growing cell
    // learns it when it is put.
    const seat = (h: number) => fixed(i, c.fills ? cx : { align: 'center' }, c.fills ? 0 : c.w, h, { look: 'cell', item: c.key });
    return i.set?.grow ? { h: c.h, grow: 1, put: (x, y, ww, h) => seat(h).put(x, y, ww, h) } : seat(c.h);
  }
  if (filled(i)) return holder(i, t, w, cx);
  if (t.at !== 'grow') {
    // Pictures too wide for their room shrink, but those up to 60 high keep their height: 200 x
    // 100 in a room of 150 becomes 150 x 75, while 200 x 40 becomes 150 x 40.
    const k = t.w > w ? w / t.w : 1;
    return fixed(i, cx, t.w * k, Math.round((t.h || 40) * (t.h > 60 ? k : 1)), { look: i.set?.panel ? 'panel' : t.look });
  }
  if (cx.kind === 'tile') return fixed(i, cx, 0, Math.min(t.h, w * 1.25), { look: t.look });
  return {
    h: (cx.tight ?? 0) > 1 ? t.h * 0.6 : t.h,
    grow: t.look === 'host' ? 2 : 1,
    put(x, y, ww, hh) {
      // The look depends on the height that is really given, which is known when the block is put
      // and not while it is measured.
      const stage = t.look === 'figure' && i.kind === 'Box' && hh > 240;
      const look = stage ? 'stage' : t.look === 'host' && hh > 110 ? shelf(cx, t.look) : t.look;
      return [spot(i, x, y, ww, hh, { look })];
    },
  };
}

/** `[size=20 align=center style=light]` holds over what the name and the place tell. */
function ownFont({ set: { size, style, lines, align: written } = {} }: Item): Partial<Font> {
  const align = (['left', 'center', 'right'] as const).find((side) => side === written);
  return { ...(size && { size: Number(size) }), ...(style && { style }), ...(lines && { lines: Number(lines) }), ...(align && { align }) };
}
/**
 * Finds lines, height and size from the measured width of the words. What `ownFont` reads is
 * spread in last, so it wins over all that is worked out here.
 */
function text(i: Item, w: number, cx: Context): Block {
  const v = words(i, cx.kind);
  const told = Number(i.set?.lines);
  // Words 900 wide in a room of 400 need 3 lines, but get 2 where the layout is tight. A number of
  // lines that the scene tells goes before both.
  const lines = told || (v.wraps ? Math.min(cx.tight ? 2 : 3, Math.ceil(v.w / w)) : 1);
  const h = Math.ceil((told > 1 ? LEAST : v.size) * 1.45) * lines; // where it may take more lines than it usually does, small ones
  // all rows of a list keep one size, whatever their words; attributes have short names, and few need the whole room
  const usual = cx.kind === 'low' ? v.w * 0.75 : v.w;
  // Rounds down to an even size, but not below 18: size 30 with words 260 wide in a room of 200
  // gives 23.07, so 22. Words that wrap keep their size, as further lines make the room.
  const fits = Math.max(18, 2 * Math.floor((v.size * w) / usual / 2));
  const size = v.wraps ? v.size : Math.min(v.size, fits);
  const align = cx.align !== 'left' ? ('center' as const) : cx.last ? ('right' as const) : ('left' as const);
  const style = !cx.dark ? v.style : v.style === 'name' ? 'light' : 'lit';
  const font = { size, style, align, lines, ...ownFont(i) };
  if (!i.rows.length) return fixed(i, cx, 0, h, { font });
  // Words and what follows them share the room by their widths, and the words take no more than
  // they need, plus 8. With 100 for each side, a room of 158 gives the words 83, and one of 400
  // gives them 108.
  const own = Math.min(v.w, ((w - 8) * v.w) / (v.w + span(i, cx))) + 8;
  const g = cx.arrange(i.rows, w - own, inline(cx));
  const high = Math.max(h, g.h);
  return {
    h: high,
    grow: 0,
    put: (x, y, ww, hh) => [
      spot(i, x, y + (hh - high) / 2, ww, high, { font: { ...font, align: 'left' }, kids: g.put(own, 0, ww - own, high) }),
    ],
  };
}

/**
 * Buttons off a screen are smaller, with letters of 24 and a height of 50. Round ones and doors
 * return early, before anything inside is measured for room.
 */
function press(i: Item, w: number, cx: Context): Block {
  const b = button(i);
  const screen = cx.kind === 'screen';
  const size = screen ? b.size : 24;
  const high = screen ? b.h : 50;
  // The accent goes before all other looks; a deed is soft when it stands off a screen.
  const face = { look: i.main ? 'main' : !screen && b.deed ? 'soft' : b.look, font: { size, align: 'center' as const } };
  if (b.round) return fixed(i, cx, b.w, b.h, { ...face, kids: inside(i).map((k) => spot(k, 0, 0, b.w, b.h, { look: 'none' })) });
  if (cx.door) return fixed(i, cx, 0, 92, { look: 'door', font: { size: 22, align: 'center' } });
  // This also holds for a button with nothing inside, since `every` is true for an empty list.
  if (inside(i).every((k) => k.at)) {
    const kids = cx.arrange(i.rows, w, inline(cx)).put(0, 0, w, high); // what has an exact place takes no room from the words
    return fixed(i, cx, screen ? 260 : 150, high, { ...face, kids });
  }
  const caption = i.text ? wide(i.text) * size + 10 : 0;
  const worded = Boolean(i.text) || inside(i).some(isText);
  // The 28 are 14 px of edge on both sides. With a caption of 106 in a button of 300, the rows get
  // 166 px and start at 120; `put` below must use the same sums.
  const g = cx.arrange(i.rows, w - caption - 28, inline(cx, { align: worded ? 'center' : 'left', price: true }));
  const h = Math.max(high, g.h + 12);
  return {
    h,
    grow: 0,
    put: (x, y, ww, hh) => [
      spot(i, x, y + (hh - h) / 2, ww, h, {
        ...face,
        caption,
        after: i.text || inside(i).some((k) => k.kind !== 'Image') ? 0 : 48, // words that code sets stand beside the coin
        kids: g
          .put(14 + caption, 0, ww - caption - 28, h)
          .map((k) => (i.main && k.font ? { ...k, font: { ...k.font, style: 'light' } } : k)),
      }),
    ],
  };
}

/** Words that belong to a box: above its rows, or before them. */
const caption = (text: string, at: Rect, align: 'left' | 'center'): Spot => ({
  name: '',
  kind: 'Label',
  text,
  at,
  kids: [],
  font: { size: 22, style: 'caption', align, lines: 1 },
});
/** Words, tabs and buttons alone need no panel. */
const isDull = (i: Item): boolean =>
  inside(i).every((k) => isText(k) || ['Tab', 'Button'].includes(k.kind) || (k.kind === 'Box' && k.rows.length > 0 && isDull(k)));
/** Boxes and pictures that hold others: a ring, a picture with marks, a bar with its filling, a few words, or a panel. */
function holder(i: Item, t: Trait, w: number, cx: Context): Block {
  // The order of the cases counts: whatever is no ring, captioned picture, picture with marks or
  // trough falls through to the group or panel at the end.
  const kids = inside(i);
  if (i.set?.ring) return ring(i, kids, w, cx, control);
  if (hasCaption(i, t)) {
    const g = cx.arrange(i.rows, Math.max(20, w - t.w - 6), inline(cx));
    return {
      h: Math.max(t.h, g.h),
      grow: 0,
      // The kids begin 6 px right of the picture, outside its own box; `beside` keeps `look` in
      // check.ts from testing them against that box.
      put: (x, y, ww, hh) => [
        spot(i, x, y + (hh - t.h) / 2, t.w, t.h, { look: t.look, beside: true, kids: g.put(t.w + 6, 0, ww - t.w - 6, t.h) }),
      ],
    };
  }
  if (carries(i, t) || t.look === 'coin') return picture(i, t, cx);
  if (t.look === 'trough') return bar(i, 'trough');

  // A block has its words as a heading of 38 px above the rows; otherwise they stand before the
  // rows and take from their width.
  const block = isBlock(i, cx);
  const above = i.text && block ? 38 : 0;
  const before = i.text && !block ? wide(i.text) * 24 + 8 : 0;
  const dull = !i.text && (isDull(i) || kids.every((k) => trait(k).look === 'figure'));
  const rowsOfCards = kids.some((k) => k.kind === 'List' && ['card', 'board'].includes(cx.cells.of(k, 0, k.cols).form));
  const sheet = i.set?.panel || (block && !i.set?.look && cx.kind === 'screen' && !cx.panel && !cx.sole && !dull && !rowsOfCards);
  // The edge counts twice in width and height, in `arrange`, in `h` and in `put`, which must
  // agree: a panel with a heading is 38 + 2 * 14 = 66 px higher than its rows.
  const pad = sheet ? 14 : i.kind === 'Image' ? 8 : 0;
  const dark = !sheet && (cx.dark || DARK.has(i.set?.look ?? ''));
  const g = cx.arrange(
    i.rows,
    w - 2 * pad - before,
    block
      ? within(cx, { kind: cx.kind === 'card' ? 'inner' : cx.kind, panel: cx.panel || Boolean(sheet), dark, fixed: cx.strict })
      : inline(cx, { kind: cx.kind === 'low' ? 'low' : 'inline', dark }),
  );
  // Without rows to give it a size, the box keeps that of its look, or 100 x 40.
  if (g.bare && !i.text) return fixed(i, cx, t.w || 100, t.h || 40, { look: t.look, kids: g.put(0, 0, t.w || 100, t.h || 40) });
  const look = sheet ? 'panel' : i.kind !== 'Image' ? 'group' : t.at === 'back' ? t.look : 'note';
  const heading = (w: number, h: number) =>
    i.text ? [caption(i.text, above ? [pad, pad, w - 2 * pad, 34] : [pad, 0, before, h], above ? 'center' : 'left')] : [];
  return {
    h: Math.max(before ? 36 : 0, g.h + above + 2 * pad),
    grow: g.grow,
    whole: wholeWithin(g, above + 2 * pad),
    put: (x, y, ww, hh) => [
      spot(i, x, y, ww, hh, {
        look,
        kids: [...heading(ww, hh), ...g.put(pad + before, pad + above, ww - 2 * pad - before, hh - 2 * pad - above)],
      }),
    ],
  };
}
/** A picture and what sits on it. */
function picture(i: Item, t: Trait, cx: Context): Block {
  // `pic` goes into the context with no marks, and its marks and the lists of `c` are read after
  // `units` has gone through the rows. Reading them earlier would miss what is gathered there.
  const pic: Unit = { i, t, marks: [], pic: true };
  const c = within(cx, { kind: 'tile', pic });
  const at: Rect = [0, 0, t.w, t.h];
  const loose = i.rows
    .filter((r) => !r.hidden)
    .flatMap((r) => units(r.items, c))
    .map((u): Mark => ({ ...u, on: isText(u.i) ? 'br' : 'cover' }));
  const marks = [...pic.marks, ...loose];
  const person = marks.some((m) => m.t.look === 'ring');
  const exact = [...c.ground, ...c.exact];
  // The rectangle starts at 0, 0 because the kids are placed within the picture. Those that cover
  // it whole come first, then marks, then what has an exact place.
  const kids = [
    ...[...c.over, ...c.back].map((k) => spot(k, ...at, { look: 'none' })),
    ...marks.map((m) => seat(m, at, { i, marks }, cx)),
    ...cx.arrange([{ items: exact }], t.w, inline(cx)).put(...at),
  ];
  return fixed(i, cx, t.w, t.h, { look: person ? 'head' : t.look, kids });
}
/** A bar with its filling and its words; upright ones stand beside long lists. */
const bar = (i: Item, look: string): Block => ({
  h: 30,
  grow: 0,
  put(x, y, w, h) {
    // A bar more than twice as high as wide is upright and takes the whole height; others stay at
    // 30 at most, in the middle: one of 300 x 60 starts 15 px down.
    const own = h > 2 * w ? h : Math.min(h, 30);
    const font = { size: 20, style: 'bar', align: 'center', lines: 1 } as const;
    // Every state of the filling and the words lies on the same whole bar. The mark `fill` keeps
    // check.ts from calling that an overlap.
    const kids = inside(i)
      .flatMap((k) => [k, ...(k.or ?? [])])
      .map((k) => spot(k, 0, 0, w, own, { mark: 'fill', ...(isText(k) ? { font } : { look: k.kind === 'Image' ? 'gauge' : 'filling' }) }));
    return [spot(i, x, y + (h - own) / 2, w, own, { look, kids })];
  },
});

/**
 * Places missing here take the small right-aligned letters of a count, set in `seat`.
 */
const FONTS: Partial<Record<Place, [size: number, style: string, align: 'center' | 'right']>> = {
  tag: [20, 'tag', 'center'],
  number: [26, 'medal', 'center'],
  empty: [24, 'note', 'center'],
};
/** Puts a mark on its picture. */
function seat({ i, t, on }: Mark, [x, y, w, h]: Rect, { i: owner, marks }: Pick<Unit, 'i' | 'marks'>, cx: Context): Spot {
  // Marks at the same place are told apart by their turn: `tl` and `tr` stack downwards, while
  // `bl` fills left, then right, then a row higher.
  const n = marks.filter((m) => m.on === on).findIndex((m) => m.i === i);
  // Marks shrink with pictures narrower than 100, so 0.6 at a width of 60, but do not grow on
  // wider ones.
  const k = Math.min(1, w / 100);
  const counted = marks.some((m) => m.on === 'br') ? 0.42 : 0; // stars make room for a count
  const dotted = owner.dots.length ? 9 : 0; // which would lie on the last digit of a level
  const mid = (mw: number, mh: number): Rect => [x + (w - mw) / 2, y + (h - mh) / 2, mw, mh];
  const places: Record<Place, Rect> = {
    cover: [x + 4, y + 4, w - 8, h - 8],
    ring: [x - 3, y - 3, w + 6, h + 6],
    dot: [x + w - 16, y - 6, 24, 24],
    tl: [x + 2, y + 2 + n * 32, t.w * k, t.h * k],
    tag: [x + 4, y + 3, 46, 30],
    tr: [x + w - 60 * k - dotted, y + 3 + n * 26, 56 * k, 26 * k],
    bl: [n % 2 ? x + w - 30 * k : x + 2, y + h - 58 - Math.floor(n / 2) * 30 * k, 28 * k, 28 * k],
    br: [x + 4, y + h - 30, w - 10, 28],
    foot: [x + 5, y + h - 26 * k, (w - 10) * (1 - counted), 22 * k],
    mid: mid(Math.min(w, t.w), t.h),
    number: mid(w, 36),
    hint: [x + w / 2 - 15, y + h - 14, 30, 20],
    empty: mid(Math.min(w, t.w || w), Math.min(h, t.h || 40)),
  };
  const at = places[on];
  const [size, style, align] = FONTS[on] ?? [20, 'count', 'right'];
  return spot(i, ...at, {
    look: t.look,
    mark: on,
    ...(i.kind === 'Label' && { font: { size, style, align, lines: 1 } }),
    ...(i.rows.length > 0 && { kids: cx.arrange(i.rows, at[2], inline(cx, { align: 'center' })).put(0, 0, at[2], at[3]) }),
  });
}
