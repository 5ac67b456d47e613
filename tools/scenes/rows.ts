// Rows of controls, placed below each other: how each shares out its width, and where it breaks.
import { across, type Block, column, LOW, most, type Spot, shared, spot, total } from './block.ts';
import { beside, control } from './controls.ts';
import { pushed } from './marks.ts';
import { button, trait, words } from './names.ts';
import { type Room, room } from './room.ts';
import type { Item, Page, Row } from './source.ts';
import { alone, type Context, DARK, type Group, inside, isSeat, isText, type Unit, units, within } from './units.ts';

interface Line {
  us: Unit[];
  page?: Page | undefined;
  /** Nothing but free height. */
  free?: boolean | undefined;
}

/** A line of words never breaks: what finds no room shares the last place that has some. */
function squeeze(us: readonly Unit[], w: number, cx: Context) {
  const out = [...us];
  const least = us[0]?.i.kind === 'Image' ? 3 : 2;
  while (out.length > least && total(out, (u) => room(u, cx).min + 10) - 10 > w) {
    const [a, b] = out.splice(-2) as [Unit, Unit];
    const { or = [], ...own } = b.i;
    out.push({ ...a, i: { ...a.i, or: [...(a.i.or ?? []), own, ...or] } });
  }
  return out;
}

/** A row of buttons: all of one width. Three or more that only lead elsewhere are doors, an icon above each word; a deed stands below them. */
function buttonRow(us: readonly Unit[], w: number, gap: number, cx: Context): Block | undefined {
  const screen = cx.kind === 'screen';
  const each = (w - gap * (us.length - 1)) / us.length;
  const row = (width: number, g: number, door = false) =>
    beside(
      us,
      us.map(() => width),
      g,
      { ...cx, door },
      true,
    );
  const leads = (u: Unit) => !button(u.i).answer && !u.i.rows.length;
  const deeds = us.filter((u) => button(u.i).deed);
  const doors = us.filter((u) => !deeds.includes(u));
  if (screen && !cx.tight && doors.length > 2 && each > 80 && deeds.length < 2 && us.every(leads)) {
    if (!deeds.length) return row(Math.min(156, each), gap, true);
    return column([line(doors, w, cx), line(deeds, w, cx)], gap);
  }
  if (total(us, (u) => room(u, cx).min + gap) - gap > w + 1) return undefined; // too many for one row
  const wanted = most(us, (u) => room(u, cx).want);
  return row(Math.min(each, screen ? 240 : 150, wanted), screen && us.length < 3 ? 28 : gap);
}

/** Words alone: the first keeps left, the last right. Among several, fixed words take no more than they need, and so stay with their values; a name has room. */
function wordRow(us: readonly Unit[], w: number, gap: number, cx: Context) {
  const hugs = us.length > 2 && us.some((u) => !u.i.text);
  const share = (taken: readonly number[]) => (w - gap * (us.length - 1) - total(taken, (v) => v)) / taken.filter((v) => !v).length;
  const fixed = us.map((u) => (hugs && u.i.text ? room(u, cx).want : 0));
  const own = fixed.map((v, n) => v || (room(us[n]!, cx).min > share(fixed) ? room(us[n]!, cx).min : 0));
  const widths = own.map((v) => v || share(own));
  const right = own.lastIndexOf(0);
  return across(
    us.map((u, n) => control(u, widths[n] ?? 0, { ...cx, last: n === right && n > own.indexOf(0) })),
    widths,
    gap,
    'left',
  );
}

/** Long words with a value at their right. */
const headed = (us: readonly Unit[], rooms: readonly Room[], cx: Context) =>
  us.length === 2 &&
  cx.align === 'left' &&
  ['card', 'inner'].includes(cx.kind) &&
  us.every(({ i }) => isText(i) && !i.rows.length) &&
  !us[1]?.i.text &&
  Boolean(rooms[0]?.flex && !rooms[1]?.flex);
/**
 * Code often writes more into the value than its name tells, so it gets some of the room that the words seldom need; where these are
 * long, they take two lines.
 */
function heading(us: readonly Unit[], [long = 0, short = 0]: readonly number[], gap: number, cx: Context) {
  const own = us[0] ? words(us[0].i, cx.kind).w : 0;
  const more = Math.max(0, Math.min(180 - short, long > own ? long - own : (long - short) / 3));
  const two = ({ i, ...u }: Unit) => ({ ...u, i: words(i).wraps ? { ...i, set: { lines: '2', ...i.set } } : i });
  const parts = us.map((u, n) => (n ? control(u, short + more, { ...cx, last: true }) : control(two(u), long, cx)));
  return across(parts, [long - more, short + more], gap, 'left');
}

/** A list, also one that has a box to itself. */
function listIn(i: Item): Item | undefined {
  const [only, other] = i.kind === 'Box' ? inside(i) : [];
  return i.kind === 'List' ? i : only && !other ? listIn(only) : undefined;
}
/** One row: shares out the width, and breaks in two when it is too full. */
function line(all: readonly Unit[], w: number, cx: Context): Block {
  const us = cx.kind === 'low' ? squeeze(all, w, cx) : all;
  const gap = cx.kind === 'screen' ? 14 : cx.kind === 'inline' ? 6 : 10;
  const gaps = gap * (us.length - 1);
  const rooms = us.map((u) => room(u, cx));
  const min = total(rooms, (r) => r.min);
  const want = total(rooms, (r) => r.want);
  const flex = total(rooms, (r) => r.flex);
  const isDeed = (u: Unit) => u.i.kind === 'Button' && !button(u.i).round;
  const deeds = us.filter(isDeed);
  const [long, other] = us.filter((u) => !isDeed(u));
  const buttons = us.length > 1 && deeds.length === us.length && buttonRow(us, w, gap, cx);
  if (buttons) return buttons;
  const list = long && listIn(long.i);
  if (cx.kind === 'screen' && deeds.length && !other && list && cx.cells.of(list, 0, list.cols).fills)
    return column([line([long], w, cx), line(deeds, w, cx)], gap); // rows want the whole width
  if (min + gaps > w + 1 && us.length > 1 && cx.kind !== 'low' && cx.kind !== 'board') {
    const cut = Math.ceil(us.length / 2);
    return column([line(us.slice(0, cut), w, cx), line(us.slice(cut), w, cx)], gap);
  }
  if (us.every((u) => isText(u.i)) && !flex && cx.kind !== 'inline' && want + gaps < w) return wordRow(us, w, gap, cx);
  const lack = want + gaps - w;
  const cut = lack > 0 ? Math.min(1, lack / Math.max(1, want - min)) : 0;
  const widths = rooms.map((r) => r.want - (r.want - r.min) * cut - (lack < 0 && r.flex ? lack / flex : 0));
  const used = total(widths, (v) => v);
  const k = used + gaps > w + 1 ? (w - gaps) / used : 1;
  if (headed(us, rooms, cx)) return heading(us, widths, gap, cx);
  if (cx.kind === 'card' && used + gaps < w && isText(us[0]!.i) && us.at(-1)?.t.look === 'words') widths[0]! += w - gaps - used; // a ribbon stands at the right
  return beside(
    us,
    widths.map((v) => v * k),
    gap,
    cx,
    !flex,
  );
}

/** The usual row of a list: its heading, then a picture over all lines, the words, and the buttons at the right. */
function entry(lines: Line[], w: number, cx: Context): Block {
  const gap = 14;
  const plain = (l: Line) => l.us.every((u) => isText(u.i) && !u.marks.length);
  const isDeed = (u: Unit) => u.i.kind === 'Button' && !button(u.i).round;
  const holdsRow = (u: Unit) => u.i.kind === 'Box' && ['card', 'board'].includes(cx.cells.form(u.i) ?? '');

  const heads = lines.every(plain)
    ? []
    : lines.splice(
        0,
        lines.findIndex((l) => !plain(l)),
      );
  const first = lines[0]?.us ?? [];
  const rest = first.findIndex((u) => !u.pic);
  const lead = lines.length > 1 || rest > 0 ? first.splice(0, rest < 0 ? first.length : rest) : [];
  const deeds = lines.flatMap((l) => l.us.filter(isDeed));
  const below = deeds.length > 2 || w < 380 || lines.some((l) => l.us.some(holdsRow)); // no room for them at the right
  for (const l of lines) l.us = l.us.filter((u) => !isDeed(u));
  if (deeds.length && below) lines.push({ us: deeds.splice(0) });
  const body = lines.filter((l) => l.us.length);

  const widths = lead.map((u) => room(u, cx).want);
  const parts = lead.map((u, n) => control(u, widths[n] ?? 0, cx));
  const wanted = most(deeds, (u) => room(u, cx).want);
  const priced = deeds.some((u) => u.i.text && inside(u.i).some((k) => !k.at)); // its caption and its price stand side by side
  const side = deeds.length && Math.max(112, Math.min(priced && w > 500 ? 200 : 150, wanted));
  const middle = w - total(widths, (v) => v + gap) - (side && side + gap);
  const add = (blocks: Block[], width: number, between: number) => {
    parts.push(column(blocks, between));
    widths.push(width);
  };
  if (body.length)
    add(
      body.map((l) => line(l.us, middle, cx)),
      middle,
      4,
    );
  if (deeds.length)
    add(
      deeds.map((u) => control(u, side, cx)),
      side,
      8,
    );
  const main = across(parts, widths, gap, body.length ? 'left' : cx.align);
  return heads.length ? column([...heads.map((l) => line(l.us, w, cx)), main], 8) : main;
}
/** In a cell, pages of one control each are the states of one place: they join the row above. */
function joinStates(lines: Line[]) {
  for (let n = 0; n < lines.length; n++) {
    let last = n;
    while (lines[last]?.page && lines[last]?.us.length === 1) last++;
    const [first, ...others] = lines.slice(n, last).flatMap((l) => l.us);
    if (!first) continue;
    const one = { ...first, i: { ...first.i, or: others.map((u) => u.i) } };
    lines.splice(n, last - n, ...(n ? [] : [{ us: [one] }]));
    if (n) lines[n - 1]?.us.push(one);
  }
}

/** Above this a painting takes the place of what the player came for. */
const HIGH = 400;
/** What no picture takes lies free above the deeds. */
const REST = 0.001;
/** A landscape for a screen where nothing else wants the free room; without a name the room stays free, which the scene may have told. */
const landscape = (id: string | undefined, free = false): Block => ({
  h: 0,
  grow: 1,
  ...(id && { most: HIGH }),
  put: (x, y, w, h) => [
    spot({ name: '', kind: 'Image', rows: [], dots: [] }, x, y, w, h, { look: id && h > LOW ? 'banner' : 'none', ...(id && { id }), free }),
  ],
});
const opensTheRest = (l: Line) =>
  l.us.some((u) => u.i.kind === 'List' || u.pic) || l.us.every((u) => u.i.kind === 'Button' || u.t.look === 'group');

/** Whether the scene says that free height goes there, and whether a picture gets it. */
const grows = (i: Item): boolean => !i.set?.share && (Boolean(i.set?.grow) || inside(i).some(grows));
const isBanner = (i: Item): boolean => i.set?.look === 'banner' || inside(i).some((k) => grows(k) && isBanner(k));

/** The rows of a box as units, line by line; what belongs elsewhere is left in the context. */
function linesOf(rows: readonly Row[], cx: Context) {
  const lists: Unit[] = [];
  const lines: Line[] = [];
  let turn = 1;
  let page = 0;
  for (const r of rows) {
    if (r.hidden) {
      for (const i of r.items) (trait(i).at === 'back' && !i.rows.length ? cx.back : cx.off).push(i);
      continue;
    }
    if (!r.page) {
      turn++;
      page = 0;
    }
    const own = r.page ? { turn, page } : undefined;
    const us = units(own ? r.items.map((i) => (i.at ? { ...i, page: own } : i)) : r.items, cx, lists, r.page);
    if (own && (us.length || r.items.some((i) => i.at))) page++; // what lies behind all is on every page
    if (r.free) lines.push({ us, free: true });
    if (!us.length) continue;
    cx.started = true; // what has an exact place before the first row lies below all rows
    const pics = cx.kind === 'tile' ? us.findLastIndex((u) => u.pic) + 1 : 0; // words stand below a tile's picture
    if (pics && pics < us.length) lines.push({ us: us.splice(0, pics), page: own });
    lines.push({ us, page: own });
  }
  return lines;
}
const holds = (lines: readonly Line[] = [], what: (i: Item) => boolean) =>
  lines.every((l) => l.us.length > 0 && l.us.every((u) => what(u.i)));
function blocksOf(lines: Line[], w: number, cx: Context): Block[] {
  if (cx.kind === 'card') joinStates(lines);
  if (cx.kind === 'card' && lines.length && !lines.some((l) => l.page)) return [entry(lines, w, cx)];
  const places: Line[][] = [];
  for (const l of lines) {
    const last = places.at(-1);
    if (l.page && last?.[0]?.page?.turn === l.page.turn) last.push(l);
    else places.push([l]);
  }
  const block = (all: readonly Line[]) => {
    const [first] = all as [Line];
    if (!first.page) return first.free ? landscape(undefined, true) : line(first.us, w, cx);
    return shared(
      all.map((l) => line(l.us, w, { ...cx, paged: true })),
      (n) => all[n]?.page ?? {},
    );
  };
  const marked = places.map((all) => all.some((l) => l.free || l.us.some((u) => grows(u.i))));
  const told = marked.includes(true);
  const banner = places.map((all) => all.some((l) => l.us.some((u) => grows(u.i) && isBanner(u.i))));
  return places.map(block).map((b, n) => ({
    ...b,
    ...(told && { grow: marked[n] ? Math.max(1, b.grow) : 0 }),
    ...(banner[n] && b.h <= HIGH && { most: HIGH }), // what is higher holds more than a picture
    deeds: holds(places[n], (i) => i.kind === 'Button'),
    title: holds(places[n], (i) => i.kind === 'Label' && words(i).style === 'title'),
  }));
}

/** Rows of source, one below the other, with what lies behind and above them all. */
export function arrange(rows: readonly Row[], w: number, outer: Context): Group {
  const cx = within(outer, { corner: outer.corner });
  // in a cell, marks may be named before the picture they sit on
  cx.awaits =
    (cx.kind === 'tile' || cx.kind === 'card') &&
    rows.some((r) => !r.hidden && r.items.some((i) => trait(i).at === 'pic' && trait(i).look !== 'medal'));
  const lines = linesOf(rows, cx);
  cx.sole = lines.length === 1 && lines[0]?.us.length === 1;
  const parts = blocksOf(lines, w, cx);
  const unwritten = !rows.length && !cx.open; // code builds all of it
  const gap = cx.gap ?? 12;
  const still = Boolean(outer.view && (parts.length || unwritten) && !parts.some((b) => b.grow));
  const spread = still && parts.length > 1 && (outer.stage ?? 0) - column(parts, gap).h - gap < LOW;
  if (still && !spread) {
    const at = lines.findIndex(opensTheRest);
    const taken = [...cx.ground, ...cx.exact].some((i) => (i.at?.[3] ?? 0) > 400);
    parts.splice(at < 0 ? parts.length : at, 0, landscape(taken || cx.open ? undefined : outer.view));
  }
  const bounded = parts.some((b) => b.grow) && parts.every((b) => !b.grow || b.most);
  if (bounded) parts.splice(parts.findLastIndex((b) => !b.deeds) + 1, 0, { ...landscape(undefined), grow: REST });
  const main = column(parts, bounded && cx.embeds && !cx.tight ? 2 * gap : gap, cx.kind !== 'card', spread);
  const low = most([...cx.ground, ...cx.exact], (i) => (i.at ? i.at[1] + i.at[3] : 0));
  return {
    h: outer.stage !== undefined ? main.h : Math.max(main.h, low),
    low,
    grow: main.grow,
    whole: (h) => main.whole?.(h) ?? h,
    bare: !parts.length && !low,
    put(x, y, w2, h) {
      const more = outer.stage !== undefined || outer.fixed ? 0 : Math.max(0, h - Math.max(main.h, low));
      const exact = (all: readonly Item[]) => stretched(all, more).flatMap((i) => exactly(i, cx));
      const whole = (i: Item) =>
        i.rows.length
          ? aside(i, w2, h, cx)
          : [spot(i, 0, 0, w2 + 2 * x, h + 2 * y, trait(i).look === 'field' ? { look: 'field', exact: true } : { look: 'none' })];
      return [
        ...cx.back.flatMap(whole),
        ...exact(cx.ground),
        ...main.put(x, y, w2, h),
        ...cx.early.flatMap((m) => whole(m.i)),
        ...exact(cx.exact),
        ...cx.over.flatMap(whole),
        ...cx.off.flatMap((i) => aside(i, w2, h, cx)),
        ...cx.empty.flatMap((i) => aside(i, w2 + 2 * x, h + 2 * y, cx).map((n) => ({ ...n, hidden: false, mark: 'empty' }))),
      ];
    },
  };
}

/** What is marked takes `more` height; its neighbours make room. */
function stretched(all: readonly Item[], more: number): readonly Item[] {
  const marked = all.flatMap(({ at, set }) => (at && set?.grow ? [at] : []));
  if (!more || !marked.length) return all;
  return all.map(({ at = [0, 0, 0, 0], ...i }) => {
    const [x, y, w, h] = at;
    if (Number(i.set?.grow)) return { ...i, at: [x, y + more / 2, w, h] }; // one picture: it keeps its shape, in the middle of its room
    return { ...i, at: i.set?.grow ? [x, y, w, h + more] : [x, y + more * pushed(at, marked), w, h] };
  });
}
/** `@x,y,w,h`: measured from the corner of the box it stands in. */
function exactly({ at = [0, 0, 0, 0], page, ...i }: Item, cx: Context): Spot[] {
  const [x, y, w, h] = at;
  const u = alone(i, cx);
  const own = w || u.t.w || room(u, cx).want;
  const b = control(
    u,
    own,
    within(cx, { align: 'left', panel: true, strict: true, open: Boolean(cx.open && !i.set?.panel && !DARK.has(i.set?.look ?? '')) }),
  );
  const door = i.kind === 'Button' && h > 75 && w < 130 && !i.rows.length && i.text;
  return b.put(x, y, own, h || b.h).map((n) => {
    if (w) Object.assign(n, { at, exact: true });
    Object.assign(n, page);
    if (i.kind === 'Image' && isSeat(u.t.at) && w < 200) n.mark = u.t.at; // it lies on its neighbour
    if (h && n.font?.lines && n.font.size && words(i).wraps && !i.set?.lines)
      n.font = { ...n.font, lines: Math.max(1, Math.floor(h / (n.font.size * 1.4))) };
    if (door) Object.assign(n, { look: cx.open || cx.dark ? 'badge' : 'door', font: { size: 20, align: 'center' } });
    if (n.look === 'knot' && w > 200) n.look = 'banner';
    if (cx.open && n.look === 'stage') n.look = 'figure';
    if ((cx.open || h > 1000) && n.look === 'host') n.look = 'none';
    if (cx.open && n.font && n.kind === 'Label' && !i.set?.style) n.font = { ...n.font, style: 'count' }; // on a landscape, not on paper
    return n;
  });
}
/** Declared only: code shows and moves it, so it has its natural size and waits unseen in the middle. */
function aside({ at, ...i }: Item, w: number, h: number, cx: Context): Spot[] {
  if (at?.[2] && at[3]) return exactly({ ...i, at }, cx).map((n) => ({ ...n, hidden: true }));
  const u = alone(i, cx);
  const c = within(cx);
  if (u.t.at === 'over' && !i.rows.length) return [spot(i, 0, 0, w, h, { look: 'none', hidden: true })];
  const own = at?.[2] || Math.min(w, room(u, c).want);
  const b = control(u, own, c);
  const [x, y] = at ?? [(w - own) / 2, Math.max(0, (h - b.h) / 2)];
  return b.put(x, y, own, at?.[3] || b.h).map((n) => ({ ...n, hidden: true }));
}
