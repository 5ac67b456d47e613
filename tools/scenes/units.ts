// Tells what stands in a row, and which controls sit as marks on a picture instead.
import type { Block } from './block.ts';
import type { CellBook } from './cells.ts';
import { button, type Seat, stem, type Trait, trait, words } from './names.ts';
import type { Item, Row } from './source.ts';

/** Rows placed below each other, with what lies behind and above them all. */
export interface Group extends Block {
  /** Lower edge of what has an exact place. */
  low: number;
  bare: boolean;
}
/** Where controls stand: in a cell of some form, on a screen, or in one line inside another control. */
export type Where = 'screen' | 'inner' | 'inline' | 'card' | 'tile' | 'board' | 'low';
/** What is passed on from box to box. */
export interface Setting {
  cells: CellBook;
  arrange: (rows: readonly Row[], w: number, cx: Context) => Group;
  kind: Where;
  align: 'left' | 'center';
  /** From 0 to 2, when a screen has more than it has room for. */
  tight?: number;
  gap?: number;
  /** On a panel already. */
  panel?: boolean;
  /** On a landscape, without a title above. */
  open?: boolean;
  /** On a screen whose empty places take whole pages. */
  embeds?: boolean;
  /** On dark ground, where words are light. */
  dark?: boolean;
  /** On a button, where small pictures are prices. */
  price?: boolean;
  door?: boolean;
  /** On one of several pages. */
  paged?: boolean;
  /** The only control of its box. */
  sole?: boolean;
  /** The last of a row of words. */
  last?: boolean;
}
/** What one box alone knows. */
interface Own {
  back: Item[];
  over: Item[];
  ground: Item[];
  exact: Item[];
  off: Item[];
  empty: Item[];
  early: Mark[];
  started: boolean;
  /** The picture that marks belong to. */
  pic: Unit | undefined;
  /** A picture is still to come. */
  awaits: boolean;
  /** Takes help buttons, where there is a title bar. */
  corner: Item[] | undefined;
  /** Names the landscape that fills a screen without lists. */
  view: string | undefined;
  /** Of a screen: the height that it has. */
  stage: number | undefined;
  /** Its size is told in the source; `fixed` is what stands in such a box. */
  strict: boolean;
  fixed: boolean;
}
export type Context = Setting & Own;
/** Grounds on which words are light. */
export const DARK: ReadonlySet<string> = new Set(['plaque', 'pill', 'navbar', 'glory']);
export const within = (cx: Setting, more?: Partial<Context>): Context => ({
  ...cx,
  back: [],
  over: [],
  ground: [],
  exact: [],
  off: [],
  empty: [],
  early: [],
  started: false,
  pic: undefined,
  awaits: false,
  corner: undefined,
  view: undefined,
  stage: undefined,
  strict: false,
  fixed: false,
  ...more,
});

export interface Mark {
  i: Item;
  t: Trait;
  on: Place;
}
export type Place = Seat | 'cover' | 'number' | 'tag' | 'hint' | 'empty';
/** A control of a row; a picture counts as one with all the marks that sit on it. */
export interface Unit {
  i: Item;
  t: Trait;
  marks: Mark[];
  pic?: boolean;
  closed?: boolean;
}
/** What lies on paper and is filled by code, or scrolls, has a shelf below it. */
export const shelf = (cx: Setting, other: string) => (cx.kind === 'screen' && !cx.panel && !cx.open && !cx.embeds ? 'shelf' : other);
export const alone = (i: Item, cx?: Setting): Unit => ({ i, t: trait(i, cx?.kind), marks: [] });
export const isText = ({ kind }: Item) => kind === 'Label' || kind === 'Html';
export const shown = (rows: readonly Row[]) => rows.filter((r) => !r.hidden);
export const inside = (i: Item) => shown(i.rows).flatMap((r) => r.items);

const NOTHING = /^(暂无|还没有|虚位以待)/;
/** Stands for the picture that a cell names only after its marks. */
const COMING: Unit = {
  i: { name: '', kind: 'Image', rows: [], dots: [] },
  t: { at: 'pic', look: 'item', w: 106, h: 106 },
  marks: [],
};

export function units(items: readonly Item[], cx: Context, lists: Unit[] = [], page = false): Unit[] {
  const out: Unit[] = [];
  for (const i of items) {
    const t = trait(i, cx.kind);
    const solid = i.rows.length > 0 || Boolean(i.text);
    if (i.at) (cx.started ? cx.exact : cx.ground).push(i);
    else if ((t.at === 'back' || t.at === 'over') && !solid) cx[t.at].push(i);
    else if (cx.corner && i.kind === 'Button' && button(i).look === 'help') cx.corner.push(i);
    else if (!marks(i, t, solid) && !belongs(i, t)) add(i, t);
  }
  if (!cx.awaits) cx.over.push(...cx.early.splice(0).map((m) => m.i));
  out.forEach(coin);
  out.forEach(turns);
  return out;

  function marks(i: Item, t: Trait, solid: boolean) {
    const pic = out.findLast((u) => u.pic && !u.closed) ?? (cx.kind === 'tile' ? cx.pic : undefined);
    const on = mark(i, t, pic ?? (cx.awaits && !cx.pic && t.at !== 'pic' ? COMING : undefined), cx);
    if (pic && on) {
      pic.marks.push({ i, t, on });
      if (t.look === 'ring' && pic.t.look === 'item') pic.t = { ...pic.t, w: 92, h: 92, look: 'head' }; // framed pictures are people
      return true;
    }
    if (!pic && (on || (t.at === 'ring' && !solid && (cx.awaits || t.look === 'select')))) return cx.early.push({ i, t, on: on || 'ring' });
    if (t.at === 'ring') Object.assign(t, { at: 'pic', w: 92, h: 92 });
    return false;
  }
  /** Scroll hints and what stands for no rows go to their list. */
  function belongs(i: Item, t: Trait) {
    const list = out.findLast((u) => u.i.kind === 'List') ?? lists.at(-1);
    const hint = t.look === 'more' || (t.look === 'to' && items.length === 1);
    const empty = !page && (t.look === 'nothing' || (i.kind === 'Label' && NOTHING.test(i.text ?? '')));
    if (list && (hint || empty)) return list.marks.push({ i, t, on: hint ? 'hint' : 'empty' });
    return empty && cx.kind === 'screen' && cx.empty.push(i);
  }
  function add(i: Item, t: Trait) {
    const pic = t.at === 'pic' || t.look === 'figure' || (i.kind === 'Box' && cx.cells.form(i) === 'tile');
    const u: Unit = { i, t, marks: pic ? cx.early.splice(0) : [], pic };
    if (pic) cx.pic ??= u;
    else if (i.kind !== 'Image') for (const o of out) if (o.pic) o.closed = true;
    if (i.kind === 'List') lists.push(u);
    out.push(u);
  }
  /** Arrows on both sides of a list tell that there is more. */
  function turns({ i }: Unit, n: number) {
    const [before, after] = [out[n - 1], out[n + 1]];
    if (i.kind !== 'List' || before?.t.look !== 'prev' || after?.t.look !== 'next') return;
    if ([before, after].some((u) => u.i.kind !== 'Image')) return;
    i.back ??= before.i.name;
    i.more ??= after.i.name;
  }
  /** A small picture before a number, or on a button, is its coin. */
  function coin(u: Unit, n: number) {
    const next = out[n + 1]?.i;
    if (u.t.look !== 'item' || u.i.kind !== 'Image' || u.marks.length || u.i.rows.length) return;
    if (cx.price || (next && !next.text && isText(next) && words(next).style === 'value'))
      Object.assign(u, { t: { at: 'flow', w: 34, h: 34, look: 'coin' }, pic: false });
  }
}

const SEATS: ReadonlySet<string> = new Set<Seat>(['tl', 'tr', 'bl', 'br', 'foot', 'mid', 'ring', 'dot']);
export const isSeat = (at: string): at is Seat => SEATS.has(at);
/** The place on a picture that a control takes, if it belongs on it. */
function mark(i: Item, t: Trait, pic: Unit | undefined, cx: Context): Place | undefined {
  if (!pic) return undefined;
  const s = stem(i.set?.like ?? i.name);
  const { look, h } = pic.t;
  const when = (holds: boolean, at: Place) => (holds ? at : undefined);
  if (i.kind === 'Image' && (!i.rows.length || (t.look === 'tag' && inside(i).every(isText)))) {
    if (t.at === 'pic' && t.look !== 'medal')
      return when(look !== 'medal' && look !== 'figure' && !pic.marks.some((m) => m.on === 'cover'), 'cover');
    if (t.at === 'list') {
      if (cx.kind === 'screen') return undefined;
      Object.assign(t, { w: 88, h: 44, look: 'stamp' });
      return 'mid';
    }
    return isSeat(t.at) ? t.at : when(cx.kind === 'tile' && t.look === 'knot', 'bl');
  }
  if (i.kind === 'Box' && t.look === 'select') return 'ring';
  if (i.kind === 'Box' && t.at === 'pic' && !i.rows.length && !i.cell && pic.i.kind === 'Image')
    if (cx.kind === 'tile' || /di$|qua|kuang/.test(stem(pic.i.name))) return 'cover';
  if ((i.kind === 'List' || i.kind === 'Box') && !i.rows.length) return when(/star/.test(s) && look !== 'figure', 'foot');
  if (i.kind !== 'Label' || i.rows.length || i.text) return undefined;
  if (look === 'medal') return when(/rank/.test(s), 'number');
  if (/^(my|foe|rival)?(lev|level|intenlev|intens|intenshis|reqlev|levl)$/.test(s)) return when(h > 60, 'tr');
  if (s === 'count' && pic.marks.at(-1)?.t.look === 'tag') return 'tag';
  return when(cx.kind === 'tile' && h > 60 && /^(cnt|num|count|nums|skilllev|bmpnum)$/.test(s), 'br');
}
