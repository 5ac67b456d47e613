// Looks at compiled scenes as a strict eye would: nothing outside its box, over a neighbour, cut, or too small to tap.
import { picture, type Spot } from './block.ts';
import type { CellLayout } from './cells.ts';
import type { compileAll } from './compile.ts';
import { wide, words } from './names.ts';
import type { Row, Source } from './source.ts';

/** Pixels of rounding. */
const SLACK = 2;
/** So far the ground of somebody may reach below what stands beside him. */
const REACH = 40;
/** The least side of a button. */
const TAP = 38;
/** The least size of letters. */
const SMALL = 18;
interface Where {
  cells: ReadonlyMap<string, CellLayout>;
  path: string;
  form?: string;
  scroll?: boolean;
}

/** Faults by the names of their scenes and cells. */
export function check({ sources, scenes, cells }: ReturnType<typeof compileAll>) {
  const found = new Map<string, string[]>();
  const told = new Map(sources.map((s) => [s.name, s]));
  const note = (key: string, kids: readonly Spot[], faults: string[]) => {
    const all = [...lost(told.get(key.split('/')[0] ?? ''), kids, cells), ...faults];
    if (all.length) found.set(key, all);
  };
  for (const { name, frame, kids, at, ground } of scenes) {
    const plain = frame === 'full' && PLAIN.has(ground[0]?.look ?? '');
    note(name, kids, [...look(kids, at[2], at[3], { cells, path: '' }), ...(plain ? torn(kids, at[3]) : [])]);
  }
  for (const [key, { kids, w, h, form }] of cells) note(key, kids, look(kids, w, h, { cells, path: '', form }));
  return found;
}

/** What a source names and its layout lacks. */
function lost(source: Source | undefined, kids: readonly Spot[], cells: Where['cells']) {
  const has = new Set<string>();
  const gather = (spots: readonly Spot[]) => {
    for (const { name, kids, item } of spots) {
      has.add(name);
      gather(kids);
      if (item?.includes('~')) gather(cells.get(item)?.kids ?? []);
    }
  };
  const names = (rows: readonly Row[]): string[] =>
    rows.flatMap((r) =>
      r.items.flatMap((i) => [i, ...(i.or ?? [])]).flatMap((i) => [i.name, ...i.dots.map((d) => d.name), ...names(i.rows)]),
    );
  gather(kids);
  const all = source ? names([{ items: source.corner }, ...source.rows]) : [];
  return all.filter((name) => !has.has(name)).map((name) => `has no place for ${name}`);
}

function look(kids: readonly Spot[], W: number, H: number, cx: Where): string[] {
  const seen = kids.filter((k) => k.look !== 'none' && !k.hidden);
  const faults: string[] = [];
  for (const k of seen) {
    const say = (what: string) => faults.push(`${cx.path}${k.name} ${what}`);
    outside(k, W, H, cx, say);
    if (k.kind === 'Label' || k.kind === 'Html') letters(k, cx, say);
    if (k.kind === 'Button') button(k, say);
    if (k.kind === 'Image' && k.look === 'knot' && !k.set?.look) say('shows nothing: it needs a look, or words');
    if (k.tabs?.some((t) => wide(t) * SMALL > k.at[2] / (k.tabs?.length ?? 1))) say('cuts its tabs');
    const [, , w, h] = k.at;
    const cell = cx.cells.get(k.item ?? '');
    if (cell && (h < Math.min(cell.h, 120) - SLACK || (!cell.fills && w < cell.w - SLACK))) say(`has no room for a cell (${w} x ${h})`);
    if (k.look !== 'tabs' && k.look !== 'nav' && !k.beside)
      faults.push(...look(k.kids, w, h, { ...cx, path: `${cx.path}${k.name}/`, scroll: k.kind === 'Panel' }));
  }
  return [...faults, ...covered(seen, W, H, cx)];
}
/** The ground of full screens where a gap shows nothing: those without a title lie on a view, and maps grow. */
const PLAIN = new Set(['ground', 'glory']);
/** How much higher than a scene most phones are, and how much of that may fall into a single gap. */
const [TALLER, TORN] = [290, 150];
/** Which share of what a taller stage has more moves it, and which stretches it. */
const growth = ({ tall = [0, 0], set }: Spot) =>
  set?.centerY ? [0.5, 0] : set?.bottom ? (set.top ? [0, 1] : [1, 0]) : set?.top ? [0, 0] : tall;
/** Where a taller stage tears a screen apart: nothing there gains by its height, nor does the scene want it free by `...`. */
function torn(kids: readonly Spot[], high: number): string[] {
  const empty = ({ name, look, free }: Spot) => !name && look === 'none' && !free;
  const seen = kids.filter((k) => !k.hidden && !k.mark && !empty(k) && k.at[3] < high).sort((a, b) => a.at[1] - b.at[1]);
  const faults: string[] = [];
  let [low, tall, above] = [0, 0, 'its head'];
  for (const k of [...seen, picture('', [0, high, 0, 0], { name: 'its foot', tall: [1, 0] })]) {
    const { name, at } = k;
    const [, top, , h] = at;
    const [moves, grows] = growth(k);
    const more = top + TALLER * moves - tall - Math.max(0, top - low);
    if (more > TORN) faults.push(`a taller stage adds ${Math.round(more)} px between ${above} and ${name}`);
    if (top + h > low) [low, above] = [top + h, name];
    tall = Math.max(tall, top + h + TALLER * (moves + grows));
  }
  return faults;
}
type Say = (what: string) => void;
function outside({ at: [x, y, w, h], mark, exact, look }: Spot, W: number, H: number, { scroll }: Where, say: Say) {
  const map = exact && x <= 0 && y <= 0 && x + w >= W && y + h >= H;
  const free = mark ? 14 : look === 'figure' ? 24 : SLACK; // marks and people may reach over the edge, maps are dragged
  if (w <= 0 || h <= 0) say(`has no size (${w} x ${h})`);
  if (!map && !scroll && (x < -free || y < -free || x + w > W + free || y + h > H + free)) say(`is outside (${x},${y} in ${W} x ${H})`);
}
function letters(k: Spot, { form }: Where, say: Say) {
  const { size = 0, lines = 1, style = '' } = k.font ?? {};
  const text = k.text ?? words(k, k.mark ? 'tile' : form).text;
  if (k.font?.lines === 1 && !['bar', 'dot'].includes(style) && wide(text) * SMALL > k.at[2] + SLACK) say(`cuts "${text}"`);
  if (k.at[3] < size * 1.1 * lines) say(`is lower than its letters (${k.at[3]})`);
}
function button({ at: [, , w, h], look, text, kids }: Spot, say: Say) {
  const tab = look === 'tab';
  if (!tab && Math.min(w, h) < TAP) say(`is hard to tap (${w} x ${h})`);
  if (text && !kids.length && wide(text) * (tab ? 16 : SMALL) > w - (tab ? 0 : 8)) say(`cuts "${text}"`);
}
/** A picture whose look the scene names, below what comes after it. */
const isOrnament = ({ kind, set, kids }: Spot) => kind === 'Image' && set?.look !== undefined && !kids.length;
function covered(seen: readonly Spot[], W: number, H: number, { path }: Where) {
  const faults: string[] = [];
  const together = (a: Spot, b: Spot) => !a.mark && !b.mark && (a.page ?? 0) === (b.page ?? 0) && (a.or ?? 0) === (b.or ?? 0);
  for (const [n, a] of seen.entries()) {
    if (a.exact && (a.at[2] * a.at[3] > (W * H) / 2 || isOrnament(a))) continue; // the ground of others
    for (const b of seen.slice(n + 1)) {
      const over = (d: 0 | 1) => Math.min(a.at[d] + a.at[d + 2]!, b.at[d] + b.at[d + 2]!) - Math.max(a.at[d], b.at[d]);
      if (together(a, b) && over(0) > (a.look === 'stage' ? REACH : SLACK) && over(1) > SLACK)
        faults.push(`${path}${a.name} lies over ${b.name} (${over(0)} x ${over(1)})`);
    }
  }
  return faults;
}
