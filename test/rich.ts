// The sample's rows with all that their columns may hold: what only a richer table would show, a machine sees here.
import declared from '../sample/tables.tsv?raw';
import { tables } from '../src/tables/TableParser.ts';

/** Entries of a list, and letters of a sentence. */
const [MOST, LONG] = [5, 40];
const [THINGS, ATTRIBUTES] = [
  [400107, 400108, 400118, 400121, 207068],
  [1, 2, 3, 4, 6],
];
const AMOUNT = 1234;
const STORY = '凡得此者可率部冲杀于阵前并令全军士气大振直至敌军尽数退去方止且每回合再得一次出手之机凡麾下将士皆可分得战利归营后犒赏三日';
/** What the parts of a price take: whoever tells the first has to tell the last. */
export const PRICE = [771, 772, 773] as const;

type Fill = (text: string, row: readonly string[]) => string;
/** A list that goes on with others of its kind. */
const longer =
  ([list = '|', part = '_']: string, ids: readonly number[]): Fill =>
  (text) => {
    const own = text.split(list);
    const others = ids.filter((id) => !own.some((entry) => Number.parseInt(entry, 10) === id));
    return [...own, ...others.map((id) => `${id}${part}${AMOUNT}`)].slice(0, Math.max(own.length, MOST)).join(list);
  };
/** Some columns of words hold lists of items in other rows. */
const marksOf = (text: string) => /^\d{6}([_:])\d+(\||$)/.exec(text)?.[1];
const items =
  (marks: string): Fill =>
  (text, row) =>
    marksOf(text) ? longer(marks, THINGS)(text, row) : text;
const marked: Fill = (text, row) => {
  const part = marksOf(text);
  if (part) return longer(`|${part}`, THINGS)(text, row);
  if (/[{<]/.test(text)) return text;
  return (text.length < LONG ? text + STORY.slice(text.length - LONG) : text).replace(/^(.{12}).(.*)(.{8})$/, '$1{br}$2{c:b93434 $3}');
};
/** The arts of lords and their mounts take the first item alone. */
const FIRST_ALONE = ['0', '2'];
const price =
  (table: string, [list = '|', part = '_']: string): Fill =>
  (text, [kind = '']) =>
    table === 'normalresgrade_vq' && FIRST_ALONE.includes(kind) ? text : PRICE.map((cnt, n) => `${THINGS[n]}${part}${cnt}`).join(list);

function fillOf(table: string, caption: string, kind: string): Fill | undefined {
  const [, name = '', marks = ''] = /(\w+):?(\S*)$/.exec(kind) ?? [];
  if (/消耗|花费|所需|材料|需要/.test(caption)) return name === 'items' && !/返还|总|所需/.test(caption) ? price(table, marks) : undefined;
  if (name === 'items') return items(marks);
  if (/^attr(s|sum|map)$/.test(name)) return longer(marks, ATTRIBUTES);
  return /^markups?$/.test(name) ? marked : undefined;
}
const fills = new Map(
  declared.split('\n').flatMap((line) => {
    const [table = '', , caption = '', , kind = ''] = line.replaceAll('~', '').split('\t');
    const fill = fillOf(table, caption, kind);
    return fill ? [[`${table} ${caption}`, fill] as const] : [];
  }),
);

/** Fills the rows of all tables; where a cell says that there is none, it stays so. */
export function enrich() {
  for (const [name, { columns, keys, read }] of tables) {
    const own = columns.map((caption) => fills.get(`${name} ${caption}`));
    const fill = (row: string[]) => row.map((text, at) => (/^(0|0_0)?$/.test(text) ? text : (own[at]?.(text, row) ?? text)));
    if (own.some(Boolean)) tables.set(name, { columns, keys, read: (key) => read(key).map(fill) });
  }
}
