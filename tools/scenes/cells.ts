// Lays a cell out at the width that its list has for it: the same cell can be a tile in one list and a row in another.
import { most, type Spot, total } from './block.ts';
import { button, kindOf, stem, trait, words } from './names.ts';
import { room } from './room.ts';
import { arrange } from './rows.ts';
import type { Item, Row, Source } from './source.ts';
import { DARK, shown, units, within } from './units.ts';

/**
 * `tile`  a picture with words below it      `chip`  a small picture with a number, or a choice between two arrows
 * `low`   one line of words                  `card`  a row with picture, words and buttons
 * `board` other cells in rows, such as a line-up
 */
export type Form = 'tile' | 'chip' | 'low' | 'card' | 'board';
export interface CellLayout {
  key: string;
  form: Form;
  w: number;
  h: number;
  /** Its ground. */
  look: string;
  /** Whether it takes the width of its column. */
  fills: boolean;
  /** Shows somebody at full length. */
  figure: boolean;
  exact: boolean;
  kids: Spot[];
}
/** A list, a box, or anything else that shows cells. */
type User = Pick<Item, 'name' | 'kind' | 'rows' | 'cell'>;

/** All controls of rows, those of plain boxes too. */
const deep = (rows: readonly Row[]): Item[] =>
  shown(rows).flatMap((r) => r.items.flatMap((i) => (i.kind === 'Box' && i.rows.length && !i.cell ? deep(i.rows) : [i])));
/** Takes the width of its row, though it may hold little. */
const takesRow = (rows: readonly Row[]) => shown(rows).some((r) => r.items.some((i) => i.set?.block));
const isPicture = (i: Item) => ['pic', 'grow'].includes(trait(i).at);

function formOf(rows: readonly Row[], cols: number, cells: CellBook): Form {
  const all = deep(rows).filter((i) => !['back', 'over'].includes(trait(i).at) || i.rows.length);
  const [head] = all;
  if (!head || shown(rows).every((r) => r.items.every((i) => i.at))) return 'tile';
  const has = (...kinds: string[]) => all.some((i) => kinds.includes(i.kind));
  const texts = all.filter((i) => i.kind === 'Label');
  const rounds = all.filter((i) => i.kind === 'Button' && ['prev', 'next', 'less', 'more'].includes(button(i).look));
  const deeds = all.filter((i) => i.kind === 'Button' && !button(i).round);
  const inner = all.filter((i) => i.kind === 'Box' && cells.has(i.cell));
  if (all.every((i) => i.kind === 'Image' && !i.rows.length && trait(i).at === 'flow')) return all.length === 1 ? 'tile' : 'chip';
  if (rounds.length && rounds.length + texts.length === all.length) return 'chip';
  if (all.length > 2 && all.every((i) => i.kind === 'Box' && !i.rows.length && (cells.has(i.cell) || trait(i).at === 'pic')))
    return 'board';

  const lines = shown(rows)
    .map((r) => r.items.filter((i) => all.includes(i) || i.rows.length))
    .filter((items) => items.length);
  const first = trait(all.find(isPicture) ?? head);
  const [one = [], two = []] = lines;
  const top = (one.length === 1 && one[0]?.kind === 'Label' && two[0]) || head; // a day above its reward
  const picture =
    isPicture(top) ||
    (first.at === 'pic' && !['Label', 'Html'].includes(head.kind)) ||
    (head.cell !== undefined && head.kind !== 'List' && (cells.form(head) ?? 'tile') === 'tile') ||
    first.at === 'mid';
  if (cols > 2 || (picture && !texts.length && all.every((i) => i === head || ['Image', 'Anim'].includes(i.kind)))) return 'tile';
  if (lines.length === 1 && texts.some((i) => /attr/.test(stem(i.name))) && !has('List', 'Button')) return 'low';

  const busy =
    has('Input', 'Panel') ||
    inner.length > 1 ||
    inner.some((i) => ['board', 'card'].includes(cells.form(i) ?? '')) ||
    texts.some((i) => ['title', 'long'].includes(words(i).style)) ||
    all.some((i) => (i.kind === 'List' && !/star/.test(stem(i.name))) || (i.kind === 'Html' && words(i).wraps)) ||
    (has('Progress') && !(first.at === 'pic' && texts.length < 3 && !has('Button'))) ||
    deeds.length > (cols === 1 ? 0 : 1);
  const numbered = head.kind === 'Image' && /^(num|html|cost|val)/.test(stem(all[1]?.name ?? '')); // an item's own count is `cnt`
  if (all.length < 5 && first.at !== 'grow' && !has('Progress') && numbered) return 'chip';
  if (!busy && picture && first.look !== 'medal' && cols !== 1 && texts.length < 4 && !(has('Button') && texts.length > 1)) return 'tile';
  if (!busy && all.length === 1 && head.kind === 'Button') return 'tile';
  return !busy && !has('Button') && lines.length === 1 && first.at !== 'pic' ? 'low' : 'card';
}

const row = (...names: string[]): Row => ({ items: names.map((name) => ({ name, kind: kindOf(name), rows: [], dots: [] })) });
/** What a list shows whose cell nobody described: stars, attributes, else things with their names. */
function usual({ kind, name }: User) {
  if (kind !== 'List') return [];
  if (/star|lev$/.test(stem(name))) return [row('imgStar')];
  return /attr|abi/.test(stem(name)) ? [row('labName', 'labAttr')] : [row('ctn'), row('labName')];
}
/** The rows of all controls that hold some. */
const ownRows = (rows: readonly Row[]): (readonly Row[])[] =>
  rows.flatMap((r) => r.items.flatMap((i) => [i, ...(i.or ?? [])]).flatMap((i) => (i.rows.length ? [i.rows, ...ownRows(i.rows)] : [])));
/** What a cell's user adds stands in for the controls of the same name. */
function joined(cell: readonly Row[], own: readonly Row[]) {
  const more = new Map(own.flatMap((r) => r.items.map((k) => [stem(k.name), k])));
  const used = new Set<Item>();
  const stand = (k: Item) => {
    const other = more.get(stem(k.name));
    if (other) used.add(other);
    return other ?? k;
  };
  const all = more.size ? cell.map((r) => ({ ...r, items: r.items.map(stand) })) : cell;
  return [...all, ...own.map((r) => ({ ...r, items: r.items.filter((k) => !used.has(k)) })).filter((r) => r.items.length)];
}
/** A tile is as wide as its picture and a little more. */
function tileWidth(i: Item) {
  if (['Image', 'Box'].includes(i.kind) && !i.rows.length) return i.cell ? 106 : trait(i).w;
  if (i.kind === 'Button') return button(i).w - 34;
  return i.kind === 'Label' || i.rows.length ? 96 : 60;
}
/** The ground of a cell that names none. */
function groundOf(form: Form, w: number, exact: boolean) {
  if (exact) return '';
  return form === 'low' ? 'stripe' : form === 'card' || (form === 'tile' && w > 150) ? 'card' : '';
}
/** Room at the sides, and above and below. */
function padding(form: Form, w: number): [number, number] {
  if (form === 'card') return [14, 14];
  if (form === 'low') return [10, 3];
  return form === 'tile' && w > 150 ? [8, 8] : [0, 0];
}

/** Rows of this width have a heading. */
const WIDE = 400;
/** The first words of a row are its heading, where it has no name and is more than words. */
function headed(kids: readonly Spot[], pad: number) {
  const texts = kids.filter(({ font, mark }) => font && !mark);
  if (texts.length === kids.length || texts.some(({ font }) => font?.style === 'name' || font?.style === 'title')) return;
  const [first] = texts.filter(({ at: [x, y], font }) => x <= pad && y < 60 && font?.lines === 1);
  if (first) first.font = { ...first.font, style: 'name', size: 24 };
}

/** All cells by name and width, made when a list first asks for them. */
export class CellBook {
  readonly made = new Map<string, CellLayout>();
  #sources: ReadonlyMap<string, readonly Row[]>;
  #grounds: ReadonlyMap<string, string>;
  #forms = new Map<string, Form>();
  /** Cells written inside their lists, by their scene and number. */
  #own = new Map<readonly Row[], string>();
  constructor(scenes: readonly Source[]) {
    for (const { name, rows } of scenes) {
      let n = 0;
      for (const own of ownRows(rows)) this.#own.set(own, `${name}.${++n}`);
    }
    const cells = scenes.filter((s) => s.frame === 'cell');
    this.#sources = new Map(cells.map((s) => [s.name, s.rows]));
    this.#grounds = new Map(cells.flatMap((s) => (s.ground ? [[s.name, s.ground]] : [])));
  }

  has(name: string | undefined) {
    return name !== undefined && this.#sources.has(name);
  }
  form(i: User, cols = 0): Form | undefined {
    return this.has(i.cell) ? this.#formOf(i, cols) : undefined;
  }
  /** Least width of a row cell: heroes that stand side by side in it must stay people, not dots. */
  least(i: User): number {
    const heroes = (r: Row) => r.items.filter((k) => k.kind !== 'List' && this.has(k.cell));
    return Math.max(
      this.#formOf(i) === 'low' ? 230 : 260,
      most(this.#rows(i), (r) => total(heroes(r), (k) => (this.#formOf(k) === 'tile' ? 80 : this.least(k)))),
    );
  }
  /** Width of rows: that of the widest, side by side; exact places count as they are. */
  width(rows: readonly Row[]) {
    return most(shown(rows), (r) => {
      const cx = within({ cells: this, arrange, kind: 'inline', align: 'left' });
      const us = units(r.items, cx);
      return Math.max(
        most([...cx.ground, ...cx.exact], (i) => (i.at ? i.at[0] + i.at[2] : 0)),
        total(us, (u) => room(u, cx).want + 6) + 4,
      );
    });
  }
  /** The cell of a list or box at a width; 0 asks for its natural one. */
  of(i: User, wanted: number, cols = 0): CellLayout {
    const rows = this.#rows(i);
    const form = this.#formOf(i, cols);
    const figure = deep(rows).some((k) => trait(k).look === 'figure');
    const exact = rows.length > 0 && shown(rows).every((r) => r.items.every((k) => k.at));
    const w = Math.floor(exact ? this.width(rows) : this.#widthOf(rows, form, wanted, figure));
    const key = `${this.#nameOf(i)}/${form === 'tile' ? 'tile' : ''}${w}`;
    const known = this.made.get(key);
    if (known) return known;

    const look = this.#grounds.get(i.cell ?? '') ?? groundOf(form, w, exact);
    const fills = takesRow(rows) || (form !== 'tile' && form !== 'chip');
    const cell: CellLayout = { key, form, w, h: 60, look, fills, figure, exact, kids: [] };
    this.made.set(key, cell); // a cell may hold itself
    const [pad, high] = exact ? [0, 0] : padding(form, w);
    const g = arrange(
      rows,
      w - 2 * pad,
      within({
        cells: this,
        arrange,
        kind: form === 'chip' ? 'inline' : form,
        align: form === 'tile' || form === 'board' ? 'center' : 'left',
        gap: form === 'tile' ? 2 : 8,
        dark: DARK.has(look),
      }),
    );
    cell.h = Math.max(form === 'low' ? 38 : 30, Math.ceil(g.h + 2 * high + (look === 'plaque' ? 12 : 0)));
    cell.kids = g.put(pad, high, w - 2 * pad, cell.h - 2 * high);
    if (form === 'card' && w >= WIDE && !exact && !DARK.has(look)) headed(cell.kids, pad);
    return cell;
  }

  #rows(i: User) {
    const all = joined(this.#sources.get(i.cell ?? '') ?? [], i.rows);
    return all.length ? all : usual(i);
  }
  #formOf(i: User, cols = 0): Form {
    if (!i.cell || i.rows.length) return formOf(this.#rows(i), cols, this);
    const key = `${i.cell}/${cols}`;
    const known = this.#forms.get(key);
    if (known) return known;
    this.#forms.set(key, 'tile'); // a cell may hold itself
    const form = formOf(this.#rows(i), cols, this);
    this.#forms.set(key, form);
    return form;
  }
  #widthOf(rows: readonly Row[], form: Form, wanted: number, figure: boolean) {
    if (form === 'chip' && !(wanted && takesRow(rows))) return Math.min(wanted || 999, this.width(rows));
    if (form !== 'tile') return wanted || 600;
    const natural = 8 + most(rows, (r) => most(r.items, tileWidth));
    return Math.min(236, Math.max(36, wanted || (figure ? 180 : natural)));
  }
  #nameOf(i: User) {
    const name = this.has(i.cell) ? i.cell : i.name;
    return i.rows.length ? `${name}~${this.#own.get(i.rows)}` : name;
  }
}
