// Compiles scenes: their frame, title and ground, and all controls in their places.
import { loosely, picture, type Spot, spot } from './block.ts';
import { CellBook, type CellLayout } from './cells.ts';
import { shareOut, taller, toTheMiddle, wholeRows, withMarks } from './marks.ts';
import { button, isMarked, stem } from './names.ts';
import { arrange } from './rows.ts';
import { fail, type Item, type Row, type Source } from './source.ts';
import { DARK, type Group, shown, within } from './units.ts';

interface Frame {
  w: number;
  h?: number;
  /** Those without a height grow with what they hold. */
  max?: number;
  /** Room for the title and its buttons. */
  top: number;
  side: number;
  foot: number;
}
const FRAMES: Record<string, Frame> = {
  full: { w: 750, h: 1334, top: 122, side: 24, foot: 24 },
  page: { w: 750, h: 1000, top: 12, side: 24, foot: 16 },
  dialog: { w: 670, max: 1300, top: 90, side: 28, foot: 28 },
  tip: { w: 590, max: 1000, top: 90, side: 28, foot: 28 },
  bare: { w: 702, max: 1334, top: 0, side: 0, foot: 0 }, // a piece without a frame, as large as what it holds
};
const GAPS = [14, 10, 6];
/** Dialogs lower than this keep more air around their words. */
const SHORT = 320;
/** So much. */
const AIR = 32;
/** Counts what the player owns of something. */
export const COUNTER = 'HeadItm';
/** On both sides of a title: money and premium currency, by the numbers of their resources. */
const PURSE = [
  [1, 74],
  [2, 536],
] as const;
/** Keeps the name board wide enough for a title that code writes. */
const ROOM = '\u3000'.repeat(6);

export interface SceneLayout {
  name: string;
  frame: string;
  flags: string[];
  at: Spot['at'];
  /** Pictures below all controls. */
  ground: Spot[];
  kids: Spot[];
}

function compile(scene: Source, cells: CellBook): SceneLayout {
  const { name, frame, flags } = scene;
  const f = FRAMES[frame] ?? fail(`${name}: no frame "${frame}"`);
  const full = frame === 'full';
  const framed = frame !== 'page' && frame !== 'bare';
  const rows = scene.rows.slice();
  const caption = scene.title === undefined && framed ? takeCaption(rows) : undefined;
  const bar = framed && Boolean(scene.title || caption || scene.corner.length || !flags.includes('noclose'));
  const top = bar || !framed ? f.top : f.side;
  const w = frame === 'bare' ? Math.min(f.w, cells.width(rows)) : f.w;
  const map = full && bar && rows.some((r) => !r.hidden && r.items.some(({ at }) => at && at[2] >= f.w && at[3] > 800));
  const look = scene.ground ?? (map ? 'field' : undefined);
  const open = full && (!bar || map);
  const nav = full && footTabs(rows);
  const foot = nav ? 12 : f.foot;
  accent(rows);

  // what is too full moves closer together, twice at the most
  const attempt = (tight: number, gap = GAPS[tight] ?? 6): { g: Group; corner: Item[] | undefined; need: number } => {
    const corner = bar ? [...scene.corner] : undefined;
    const g = arrange(rows, w - 2 * f.side, {
      ...within({
        cells,
        arrange,
        kind: 'screen',
        align: 'center',
        tight,
        gap,
        open,
        embeds: full,
        dark: DARK.has(look ?? ''),
      }),
      corner,
      stage: (f.h ?? 0) - top - foot,
      view: (f.h || (framed && !rows.length)) && !scene.ground ? name : undefined, // what stands before a view of its own keeps to the middle
    });
    const need = Math.max(g.h ? g.h + top + foot : 0, f.h ? 0 : g.low);
    return need > (f.h ?? f.max ?? 0) && tight + 1 < GAPS.length ? attempt(tight + 1) : { g, corner, need };
  };
  const first = attempt(0);
  const short = framed && !f.h && rows.length > 1 && !first.g.grow && first.need < SHORT; // a few words and an answer
  const { g, corner = [], need } = short ? attempt(0, AIR) : first;
  const lists = g.grow && frame !== 'bare' ? Math.max(120, (hasRows(rows, cells) ? 620 : 420) - g.h / 4) : 0;
  const high = f.h ?? Math.round(Math.min(f.max ?? 0, (need || 420) + lists + (short ? AIR : 0)));

  const title = caption ? ROOM : scene.title || '';
  const place = (h: number) => {
    const kids = g.put(f.side, top, w - 2 * f.side, h - top - foot);
    const middle = full ? 43 : 36;
    if (map) kids.push({ ...titlebar(w, title), exact: true, set: { look: 'titlebar' } }); // the map moves about below it
    const font = { size: full ? 34 : 30, style: 'head', align: 'center', lines: 1 } as const;
    if (caption) kids.push(spot(caption, w / 2 - 150, middle - 22, 300, 44, { font }));
    if (bar && !flags.includes('noclose')) {
      const close: Item = { name: 'btnClose', kind: 'Button', rows: [], dots: [] };
      kids.push(spot(close, full ? 14 : w - 62, middle - 26, 52, 52, { look: full ? 'back' : 'close' }));
    }
    if (full && bar && !flags.includes('noclose') && cells.has(COUNTER)) kids.push(...purse(cells));
    kids.push(...corner.map((c, n) => spot(c, full ? w - 62 - n * 56 : 12 + n * 56, middle - 24, 48, 48, { look: 'help' })));
    if (full && !kids.some((k) => k.name === 'imgAdptBg')) kids.unshift({ ...picture('none', [0, 0, w, h]), name: 'imgAdptBg' });
    return withMarks(kids, cells.made);
  };
  const kids = place(high);
  const on = { open, head: top };
  const lack = frame === 'page' ? Math.min(0, need - high) : 0; // pages also stand in windows that have less room
  if (f.h) loosely(() => taller(kids, [place(high), place(high + 400)], 400, high, on));
  if (lack) loosely(() => taller(kids, [place(high), place(high + lack)], lack, high, on, 'low'));
  shareOut(kids);
  wholeRows(kids, cells.made);
  toTheMiddle(kids, w);
  ownViews(kids, name);
  const at: Spot['at'] = full || !framed ? [0, 0, w, high] : [(750 - w) / 2, Math.round((1334 - high) / 2), w, high];
  return {
    name,
    frame,
    flags,
    at,
    ground: ground({ name, look, frame, w, high, title, bar: bar && !map, nav, clear: flags.includes('clear') }),
    kids,
  };
}

/** Each painting shows a place of its own. */
function ownViews(kids: readonly Spot[], scene: string) {
  for (const k of kids) {
    if (k.set?.look === 'banner') k.id ??= `${scene} ${k.name}`;
    ownViews(k.kids, scene);
  }
}
/** What the player has to spend; a tap leads to more of it. Who cannot go back from a screen is not in the game yet. */
function purse(cells: CellBook): Spot[] {
  const of: Item = { name: '', kind: 'Box', cell: COUNTER, rows: [], dots: [] };
  const { key, w, h } = cells.of(of, 0);
  return PURSE.map(([resource, x]) =>
    spot(of, x, 43 - h / 2, w, h, { look: 'cell', item: key, set: { [COUNTER]: 'on', m_resType: `${resource}` } }),
  );
}

const isRow = ({ form, exact, w }: CellLayout) => form === 'card' || (exact && w > 400);
/** Whether a list shows row below row, which take more height than tiles; of several pages the first one counts. */
const hasRows = (rows: readonly Row[], cells: CellBook): boolean =>
  shown(rows)
    .filter((r, n, all) => !r.page || !all[n - 1]?.page)
    .some((r) => r.items.some((i) => (i.kind === 'List' ? isRow(cells.of(i, 0, i.cols)) : !i.cell && hasRows(i.rows, cells))));
/** A screen without a title takes the one that its first row shows, or that row's only word. */
function takeCaption(rows: Row[]): Item | undefined {
  const n = rows.findIndex((r) => !r.hidden);
  const row = rows[n];
  if (!row || row.page) return undefined;
  const labels = row.items.filter((i) => i.kind === 'Label');
  const others = row.items.filter((i) => i.kind !== 'Label' && i.kind !== 'Image' && !(i.kind === 'Button' && button(i).look === 'help'));
  const [one] = labels;
  if (!one || one.at || labels.length > 1 || others.length) return undefined;
  const named = /title|^shopname/.test(stem(one.name));
  const short = row.items.length === 1 && one.text !== undefined && one.text.length < 7;
  if (!named && !short) return undefined;
  rows.splice(n, 1, ...(row.items.length > 1 ? [{ ...row, items: row.items.filter((i) => i !== one) }] : []));
  return one;
}
/** Tabs at the foot of a full screen are its way around: they lie on a bar of their own. */
function footTabs(rows: readonly Row[]) {
  const row = rows.findLast((r) => !r.hidden);
  if (!row || row.page) return false;
  const tab = row.items.flatMap((i) => [i, ...i.rows.flatMap((r) => r.items)]).find((i) => i.kind === 'Tab');
  if (tab) tab.nav = true;
  return tab !== undefined;
}
/** The marked deed on a screen, else its last, is its one accented button, in all its states; pages have their own where nothing outside them does. */
function accent(rows: readonly Row[]) {
  const within = (i: Item): Item[][] => {
    const states = [i, ...(i.or ?? [])].filter(({ kind }) => kind === 'Button');
    if (states.length) return states.some((state) => button(state).deed) ? [states] : [];
    return i.kind === 'List' || i.cell ? [] : deeds(i.rows);
  };
  const deeds = (rows: readonly Row[]) => rows.filter((r) => !r.hidden && !r.page).flatMap((r) => r.items.flatMap(within));
  const all = deeds(rows);
  const last = all.findLast((states) => states.some(isMarked)) ?? all.at(-1);
  for (const state of last ?? []) state.main = true;
  for (const r of last ? [] : rows) {
    if (r.page) accent([{ items: r.items }]);
    else for (const i of r.items) if (i.kind !== 'List') accent(i.rows);
  }
}

interface Dress {
  name: string;
  /** The look that its source asks for. */
  look: string | undefined;
  frame: string;
  w: number;
  high: number;
  title: string | undefined;
  bar: boolean;
  nav: boolean;
  /** It lies on another screen, which is seen through it. */
  clear: boolean;
}
const titlebar = (w: number, title: string | undefined) => picture('titlebar', [0, 0, w, 92], title !== undefined ? { text: title } : {});
/** Paper, title bar or sheet: pictures like any other, below all controls. */
function ground({ name, look, frame, w, high, title, bar, nav, clear }: Dress): Spot[] {
  const whole = (look: string) => picture(look, [0, 0, w, high], { tall: [0, 1], id: name });
  const text = title !== undefined && { text: title };
  if (frame === 'bare' || clear) return [];
  if (frame === 'page') return [whole('ground')];
  if (frame !== 'full') return [picture(bar ? 'sheetbar' : 'sheet', [0, 0, w, high], { ...text })];
  return [
    whole(look ?? (bar ? 'ground' : 'view')),
    ...(bar ? [titlebar(w, title)] : []),
    ...(nav ? [picture('navbar', [0, high - 84, w, 84], { tall: [1, 0] })] : []),
  ];
}

/** All scenes, and the cells at every width that a list asks for: a list's `item` names its own. Each cell is there at its natural width, too. */
export function compileAll(sources: readonly Source[]) {
  const cells = new CellBook(sources);
  const scenes = sources.filter((s) => s.frame !== 'cell').map((s) => compile(s, cells));
  const natural = new Map(
    sources.flatMap(({ name, frame }) =>
      frame === 'cell' ? [[name, cells.of({ name, cell: name, kind: 'List', rows: [] }, 0)] as const] : [],
    ),
  );
  for (const c of cells.made.values()) {
    c.kids = withMarks(c.kids, cells.made);
    if (c.kids.some(({ set }) => set?.grow)) taller(c.kids, [c.kids, c.kids], 1, c.h);
    toTheMiddle(c.kids, c.w);
  }
  return { sources, scenes, cells: cells.made, natural };
}
