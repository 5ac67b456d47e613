// Kinds of columns: what the text of a cell becomes. "", "0" and "0_0" mean none.
import { pictureIn, png } from '../logic/loader/ResKind.ts';
import { markedText } from '../utils/HttpTagUtils.ts';

/** Reads a field from the text of its column, or from any cell of the row. */
export interface Kind<T> {
  readonly column: string;
  readonly read: (text: string, cell: (column: string) => string) => T;
}
/** So many of an item, a hero or whatever goes by an id. */
export interface IdCount {
  id: number;
  cnt: number;
  /** All numbers of the text that it comes from, where there are more. */
  tplArgs?: readonly number[];
}
/** An attribute or a currency with its value. */
export interface AttrPair {
  type: number;
  value: number;
}
const kind =
  <T>(read: Kind<T>['read']) =>
  (column: string): Kind<T> => ({ column, read });
/** The server's hours before UTC. */
const ZONE = 8;
/** Leading digits, or hexadecimal ones behind "0x"; a blank cell is 0. */
const whole = (s: string) => (s.trim() ? Number.parseInt(s, /^\s*[+-]?0x/i.test(s) ? 16 : 10) : 0);
const parts = (s: string, by: string) => (s === '' || s === '0' ? [] : s.split(by));

/** Pairs such as "1_5|2_3"; what is no pair is passed over. */
const pairs = (s: string, [list = '|', part = '_'] = '|_') =>
  s === '0_0'
    ? []
    : s.split(list).flatMap((e) => {
        const [a, b, ...more] = e.split(part);
        return a === undefined || b === undefined || more.length ? [] : [[a, b] as const];
      });
/** Items of a text; an id that stands alone is one of them, and what has none is passed over. */
export const Parse2Itm = (s: string, list = '|', part = '_'): IdCount[] =>
  parts(s, list).flatMap((piece) => {
    const numbers = (part ? piece.split(part) : [piece]).map(whole);
    const [id, cnt = 1] = numbers;
    return id ? { id, cnt, ...(numbers.length > 2 && { tplArgs: numbers }) } : [];
  });
export const parseAttrs = (s: string, list = '|', part = '_'): AttrPair[] =>
  pairs(s, list + part).map(([type, value]) => ({ type: whole(type), value: Number.parseFloat(value) }));
export function parseDate(s: string): number | undefined {
  const [year, month = 1, day = 1, hour = 0, minute = 0, second = 0] = s
    .replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3')
    .split(/\D+/)
    .map(Number);
  return year ? Date.UTC(year, month - 1, day, hour - ZONE, minute, second) / 1000 : undefined;
}
/** Values of the same type added. */
function sums(s: string, marks: string) {
  const map: Record<number, number> = {};
  for (const [type, value] of pairs(s, marks)) map[whole(type)] = (map[whole(type)] ?? 0) + whole(value);
  return map;
}

export const int = kind(whole);
/** Where something leads: a number that `GameAction` knows, or 0. */
export const action = kind((s) => whole(s));
export const real = kind((s) => (s.trim() ? Number.parseFloat(s) : 0));
export const flag = kind((s) => Boolean(whole(s)));
/** With its marks, in the ink of whatever shows it. */
const marked = (s: string) => (s === '' || s === '0' ? '' : markedText(s));
const bare = (s: string) => (/[{<]/.test(s) ? String(markedText(s)) : s);
/** As it is written, marks and all. Where the table says "0", there is none. */
export const raw = kind((s) => (s === '0' ? '' : s));
/** The bare words, whatever marks the table has: those are for `markup`. */
export const text = kind((s) => (s === '0' ? '' : bare(s)));
export const markup = kind(marked);
export const texts = (column: string, by = '|') => kind((s) => parts(s, by).map(bare))(column);
export const markups = (column: string, by = '|') => kind((s) => parts(s, by).map(marked))(column);
export const ints = (column: string, by = '_') => kind((s) => parts(s, by).map(whole))(column);
/** Lists of numbers in a list: "1_2|3_4_5". */
export const groups = (column: string, [list = '|', part = '_'] = '|_') =>
  kind((s) => parts(s, list).map((group) => group.split(part).map(whole)))(column);

export const items = (column: string, [list, part] = '|_') => kind((s) => Parse2Itm(s, list, part))(column);
/** One pair of numbers; absent where there is none. */
export const item = (column: string, part = '_') =>
  kind((s): IdCount | undefined => pairs(s, `|${part}`).map(([id, cnt]) => ({ id: whole(id), cnt: whole(cnt) }))[0])(column);
export const attrs = (column: string, [list, part] = '|_') => kind((s) => parseAttrs(s, list, part))(column);
export const attr = (column: string, part = '_') => kind((s) => parseAttrs(s, '|', part)[0])(column);
/** Each type once, ascending. */
export const attrsum = (column: string, marks = '|_') =>
  kind((s) => Object.entries(sums(s, marks)).map(([type, value]): AttrPair => ({ type: Number(type), value })))(column);
export const attrmap = (column: string, marks = '|_') => kind((s) => sums(s, marks))(column);
/** A list that is absent instead of empty. */
export const some = <T>({ column, read }: Kind<T[]>): Kind<T[] | undefined> => ({
  column,
  read: (s, cell) => {
    const list = read(s, cell);
    return list.length ? list : undefined;
  },
});

const placed = (name: string, folder: string) => pictureIn(folder, png(name));
/** Pictures of a column lie in a folder of the interface, or among the icons. */
export interface PictureKind<T = string> extends Kind<T> {
  readonly folder: string;
}
export const picture = (column: string, folder: string): PictureKind => ({ column, folder, read: (s) => placed(s, folder) });
export const pictures = (column: string, folder: string): PictureKind<string[]> => ({
  column,
  folder,
  read: (s) => parts(s, '|').map((name) => placed(name, folder)),
});
/** The look of a button's picture while it is chosen. */
export const chosen = (column: string, folder: string): Kind<string> => ({
  column,
  read: (s) => placed(s, folder).replace('.png', '_1.png'),
});
/** Names may carry a note for the editors behind "_". */
export const name = kind((s) => bare(s.split('_')[0]!));
/** One of several numbers in a text, counted from 0. */
export const nth = (column: string, place: string) => kind((s) => whole(s.split('_')[Number(place)] ?? ''))(column);
/** Seconds, as milliseconds. */
export const ms = kind((s) => whole(s) * 1000);
/** A moment in the server's zone, such as "2024-5-1-10-30" or "20240501", in seconds since 1970; absent where there is none. */
export const date = kind(parseDate);
export const tenth = kind((s) => whole(s) / 10);

// What a single table needs.

/** The skin's number among those of its hero. */
export const skinIndex = kind((id, cell) => whole(id) - whole(cell('英雄标识')) * 1000);
export const storyMap = kind((_, cell) => `${cell('章节id')}_${cell('小节')}`);
/** Heroes who may stand there; absent when all may. */
export const allowed = kind((s) => (s === '-1' ? undefined : parts(s, '|').map(whole)));
/** Camps, the first of which is 0: only an empty text names none. */
export const camps = kind((s) => (s ? s.split('|').map(whole) : []));
export const runeAttrs = kind((_, cell) => ['属性1', '属性2', '属性3'].map(cell));
export const runeSkills = kind((_, cell) => ['技能1', '技能2'].map(cell));
/** What a refined rune may gain, and how much of the best: "type_value_?_share of 10000". */
export const refined = kind((s) =>
  s.split('|').flatMap((e) => {
    const [type, value, , share, ...more] = e.split('_').map(whole);
    if (type === undefined || value === undefined || share === undefined || more.length) return [];
    return [{ type, value, per: share === 10000 ? 'Max' : `(${share / 100}%)` }];
  }),
);
/** What can be given to the guild: "currency-cost|contribution|funds;…". */
export const donations = kind((s) =>
  parts(s, ';').map((one) => {
    const [type = 0, cost = 0, contribution = 0, funds = 0] = one.split(/[-|]/).map(whole);
    return { type, cost, contribution, funds };
  }),
);
