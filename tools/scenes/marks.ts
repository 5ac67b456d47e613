// Marks beside their controls, and what moves when the stage grows.
import { LOW, most, type Spot, total } from './block.ts';
import { kindOf } from './names.ts';
import type { Dot, Rect } from './source.ts';

type Heights = ReadonlyMap<string, { h: number; fills?: boolean }>;
/** A list of one line goes on at its side, unless it is told to fill lines. */
function isStrip({ kind, item, set, at: [, , , h] }: Spot, cells: Heights) {
  const cell = kind === 'List' && set?.horizontal !== 'false' ? cells.get(item ?? '') : undefined;
  return cell !== undefined && !cell.fills && h < 1.8 * cell.h;
}

/** Where the next row below something begins: nothing of what belongs to it lies under that. */
const next = (kids: readonly Spot[], { at: [, y, , h], page }: Spot) =>
  Math.min(...kids.filter((k) => !k.hidden && k.page === page && k.at[1] >= y + h).map(({ at }) => at[1]));

/** Red dots, the counts on them and the signs of lists that go on become controls of their own beside the one that they belong to. */
export function withMarks(kids: readonly Spot[], cells: Heights): Spot[] {
  const names = new Set(kids.map((k) => k.name));
  const marked = kids.flatMap(({ dots = [], more: told, ...k }) => {
    const [x, y, w, h] = k.at;
    const more = told ?? (k.kind === 'List' && !k.back ? `${k.name}_more` : undefined);
    const sign: [look: string, at: Rect] = isStrip(k, cells)
      ? ['next', [x + w - 16, y + h / 2 - 25, 24, 50]]
      : ['more', [x + w / 2 - 15, Math.min(y + h - 7, next(kids, k) - 20), 30, 20]];
    return [
      { ...k, ...(more && { more }), kids: withMarks(k.kids, cells) },
      ...dots.map((d, n) => dot(d, n, k, kindOf(dots[n + 1]?.name ?? '') === 'Label' ? 32 : 24)),
      ...(more && !names.has(more) ? [mark(more, 'Image', sign[1], k, { look: sign[0], mark: 'hint' })] : []),
    ];
  });
  for (const [n, ring] of marked.entries()) {
    const before = marked[n - 1];
    if (ring.mark === 'ring' && before?.mark === 'dot') marked.splice(n - 1, 2, ring, before); // what is chosen still has its dot
  }
  return marked;
}
/** It shows only while its owner does. */
const mark = (name: string, kind: string, [x, y, w, h]: Rect, { page, or, hidden }: Spot, about: Partial<Spot>): Spot => ({
  name,
  kind,
  at: [Math.round(x), Math.round(y), Math.round(w), Math.round(h)],
  kids: [],
  mark: 'dot',
  ...about,
  ...(page && { page }),
  ...(or && { or }),
  ...(hidden && { hidden }),
});
/** One that bears a count is larger: there may be two digits. */
function dot({ name, red, tab }: Dot, n: number, owner: Spot, size: number) {
  const [x, y, w, h] = owner.at;
  const tabs = owner.tabs?.length ?? 1;
  const board = owner.exact && h > 150; // houses carry it on the board with their name
  const round = owner.look === 'badge' ? w / 10 : 0; // a medal has no corner
  const top = board ? y + h - 40 : y - 6 + round;
  const right = x + (w * Math.min((tab ?? n) + 1, tabs)) / tabs - (board ? w / 2 - 56 : 4 + 1.5 * round);
  const place = owner.tabs && { tab: Math.min(tab ?? n, tabs - 1) };
  if (kindOf(name) !== 'Label')
    return mark(name, 'Image', [right - size / 2, top + 12 - size / 2, size, size], owner, {
      look: 'dot',
      dot: true,
      ...(red && { red }),
      ...place,
    });
  const font = { size: 18, style: 'dot', align: 'center', lines: 1 } as const;
  return mark(name, 'Label', [right - 16, top, 32, 26], owner, { font, ...place });
}

/** Where several lists grow beside each other, each does so by whole rows. Pages take turns: each is looked at by itself. */
export function wholeRows(kids: readonly Spot[], cells: ReadonlyMap<string, { h: number }>) {
  const growing = (spots: readonly Spot[]): Spot[] =>
    spots.filter((k) => !k.page).flatMap((k) => (k.kind === 'List' && k.grow ? k : growing(k.kids)));
  const pages = (spots: readonly Spot[]): Spot[] => spots.flatMap((k) => (k.page ? k : pages(k.kids)));
  const lists = growing(kids);
  if (lists.length > 1) for (const k of lists) k.step = (cells.get(k.item ?? '')?.h ?? 0) + (k.gap ?? 0);
  for (const page of pages(kids)) wholeRows(page.kids, cells);
}

/** Short strips are as wide as their records, and keep to where their middle is. */
export function toTheMiddle(kids: readonly Spot[], width: number) {
  for (const k of kids) {
    const [x, , w] = k.at;
    if (k.middle) k.set = { centerX: String(Math.round(x + w / 2 - width / 2)), ...k.set, AdaptList: 'on', maxW: String(w) };
    delete k.middle;
    toTheMiddle(k.kids, w);
  }
}
/** What controls at exact places stand on, and where a title above them ends. */
interface Ground {
  /** A landscape that stretches with all that stands on it. */
  map?: boolean | undefined;
  /** A view without a title: what is low keeps to the foot, all else to the head. */
  open?: boolean;
  head?: number;
}
/**
 * The stage grows with the window. A control's `tall` tells which share of the growth moves and which stretches it.
 * At exact places, maps stretch with all that stands on them, and so do those that are marked, above all that lies below;
 * without such, the larger gaps between them grow. `grown` are the same controls on this stage and on one that is `by` higher.
 * `low` tells the same of a lower stage, on which pictures give way first.
 */
export function taller(
  kids: readonly Spot[],
  grown: readonly [readonly Spot[], readonly Spot[]],
  by: number,
  high: number,
  on: Ground = {},
  as: 'tall' | 'low' = 'tall',
) {
  const stretches = ({ exact, at: [, y, , h], set }: Spot) => exact && (Boolean(set?.grow) || (y <= 0 && h >= high));
  const marked = kids.filter((k) => k.set?.grow && stretches(k)).map(({ at }) => at);
  const free = growthAbove(kids, high, on);
  const above = ({ at }: Spot) => (marked.length ? pushed(at, marked) : free(at[1] + at[3] / 2));
  let own: Spot | undefined;
  for (const [n, k] of kids.entries()) {
    const [before, later] = [grown[0][n], grown[1][n]];
    if (!before || !later) continue;
    if (k.mark !== 'dot') own = k;
    const [, , , h] = k.at;
    const part = Number(k.set?.share ?? 0);
    let share = [(later.at[1] - before.at[1]) / by, (later.at[3] - before.at[3]) / by];
    if (EDGES.some((edge) => k.set?.[edge] !== undefined))
      share = [0, 0]; // it keeps its place by itself
    else if (stretches(k)) share = [0, 1];
    else if (k.exact && part) share = [(1 - part) / 2, part];
    else if (k.exact) share = [above(k), 0];
    else if (own !== k && own?.exact) share = [own[as]?.[0] ?? 0, 0]; // a dot goes with its control
    const [moves = 0, grows = 0] = share.map((v) => Math.round(v * 100) / 100);
    const [usual, stretch] = as === 'low' ? (k.tall ?? [0, 0]) : [0, 0];
    if (moves !== usual || grows !== stretch) k[as] = [moves, grows];
    const zoom = Number(k.set?.grow);
    if (zoom) k.zoom = zoom;
    else if (grows || !k.exact)
      taller(k.kids, [before.kids, later.kids], (k.exact ? by : later.at[3] - before.at[3]) || 1, h, { map: k.exact && !k.set?.grow }, as);
  }
}
/** What a control may say of its own height on the stage. */
const EDGES = ['top', 'centerY', 'bottom'];
/** What a marked neighbour gains moves all that lies below it, and half of it what stands beside it, which so keeps to its middle. */
export function pushed([x, y, w, h]: Rect, marked: readonly Rect[]): number {
  const [middle, centre] = [y + h / 2, x + w / 2];
  if (middle > Math.min(...marked.map(([, top, , high]) => top + high))) return 1;
  const isBeside = ([left, top, wide]: Rect) => middle > top && Math.abs(centre - left - wide / 2) > wide / 4;
  return marked.some(isBeside) ? 0.5 : 0;
}
const isBanner = (k: Spot) => (k.set?.look ?? k.look) === 'banner';
/** How much a painting that is as high as a usual stage allows takes of what a taller one leaves free below it. */
const VIEW = 0.8;
/**
 * A row with a `share` takes that much of what a taller stage has more, and a painting most of what would stay free. The next one that grows
 * gives it, and what stands between them moves down.
 */
export function shareOut(kids: readonly Spot[]) {
  const told = kids.find((k) => k.set?.share && !k.exact);
  const taker = told ?? kids.find((k) => !k.exact && (isBanner(k) || (k.set?.grow && k.kids.some(isBanner))));
  if (!taker) return;
  const gives = (k: Spot) => told ?? (!k.name && k.look === 'none' && !k.free);
  const giver = kids.slice(kids.indexOf(taker) + 1).find((k) => k.tall?.[1] && gives(k));
  if (!giver) return;
  const share = Number(told?.set?.share ?? VIEW * (giver.tall?.[1] ?? 0));
  for (const k of kids.slice(kids.indexOf(taker) + 1)) {
    const [moves, grows] = k.tall ?? [0, 0];
    if (k.at[1] > taker.at[1] && k.at[1] <= giver.at[1]) k.tall = [moves + share, grows && grows - share];
  }
  const [moves, grows] = taker.tall ?? [0, 0];
  taker.tall = [moves, told ? share : grows + share];
  if (taker.at[3] < LOW && taker.kids.length && taker.kids.every(isBanner)) taker.least = LOW;
}
/** Smaller gaps join what belongs together. */
const GAP = 36;
/** Tells how much of the growth lies above a height, where nothing is marked: what has no larger gap lets its deeds keep to the foot. */
function growthAbove(kids: readonly Spot[], high: number, { map, open, head = 0 }: Ground): (middle: number) => number {
  if (map || kids.some((k) => (k.set?.look ?? k.look) === 'city')) return (middle) => middle / high;
  const placed = kids.filter((k) => k.name && !k.hidden && !k.mark && k.at[3] < high * 0.9).sort((a, b) => a.at[1] - b.at[1]);
  const top = placed[0]?.at[1] ?? 0;
  const free: { middle: number; size: number }[] = [];
  let low = top;
  for (const { at } of placed) {
    if (at[1] > low) free.push({ middle: (low + at[1]) / 2, size: at[1] - low });
    low = Math.max(low, at[1] + at[3]);
  }
  const widest = most(free, (f) => f.size);
  const edges = [top - head, high - low].sort((a, b) => a - b) as [number, number];
  if (edges[0] > Math.max(GAP, widest, edges[1] / 2)) return () => 0.5; // all of it keeps to the middle
  if (open) return (middle) => Number(middle / high > 0.6);
  const deeds = most(placed, (k) => (k.kind === 'Button' && k.at[3] < 80 ? k.at[1] : 0)) || high;
  const large = widest > GAP ? free.filter((f) => f.size > widest / 2) : free.filter((f) => f.middle < deeds).slice(-1);
  const sum = (some: typeof free) => total(some, (f) => f.size);
  return (middle) => sum(large.filter((f) => f.middle < middle)) / (sum(large) || 1);
}
