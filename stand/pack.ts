// Sample rows, and the pack that takes them to the client.
import { zlibSync } from 'fflate';
import type { Kind, RowClass } from '../src/tables/rows.ts';
import { last } from '../src/tables/shapes.ts';
import { SHARED, type TextTable, tables } from '../src/tables/TableParser.ts';
import { ArrayByte } from '../src/utils/ArrayByte.ts';

/** A row as the pack has it: texts, and numbers for what is written as one. What it leaves out is "0". */
export type Sample<R> = { readonly [F in keyof R]?: string | number };

/** Rows by their keys, in the order in which they came. */
class Samples implements TextTable {
  constructor(
    readonly columns: readonly string[],
    readonly rows: Record<string, string[][]>,
  ) {}
  keys = () => Object.keys(this.rows);
  read = (key: string) => this.rows[key] ?? [];
}
/** Adds rows to a table; where a key leads to one row, it has to be new. */
export const sample = <R extends object, E>(table: RowClass<R, E>, ...added: Sample<R>[]) =>
  write(table, added, (rows, key) => {
    if (rows.length && (table.shape as unknown) === last()) throw new Error(`${table.table} has a row ${key} already`);
    return undefined;
  });
/** Changes rows that are there, by their keys: what is left out stays. */
export const amend = <R extends object, E>(table: RowClass<R, E>, ...changed: Sample<R>[]) => write(table, changed, (rows) => rows.pop());

/** `before` gives the row that another one takes the place of, if any. */
function write<R extends object, E>(
  { table, fields }: RowClass<R, E>,
  added: readonly Sample<R>[],
  before: (rows: string[][], key: string) => string[] | undefined,
) {
  const known = tables.get(table);
  const columns = known?.columns ?? [...new Set(Object.values<Kind<unknown>>(fields).map((k) => k.column))];
  const rows = known instanceof Samples ? known.rows : Object.fromEntries(known?.keys().map((key) => [key, known.read(key)]) ?? []);
  const all = new Samples(columns, rows); // another table than before: who has read from that looks again
  for (const row of added) {
    const cells = new Map(Object.entries(row).map(([field, value]) => [fields[field as keyof R].column, String(value)]));
    const key = cells.get(columns[0] ?? '') ?? '0';
    const same = (all.rows[key] ??= []);
    const old = before(same, key);
    same.push(columns.map((column, n) => cells.get(column) ?? old?.[n] ?? '0'));
  }
  tables.set(table, all);
}

/** A file of tables for the client: all that there are, or some by name. */
export function writePack(names: string[] = [...tables.keys()]) {
  const chosen = names.flatMap((name) => {
    const t = name === SHARED.table ? undefined : tables.get(name);
    return t ? [{ name, columns: t.columns, rows: t.keys().flatMap((key) => t.read(key)) }] : [];
  });
  const seen = new Set<string>();
  const shared = new Map<string, number>();
  for (const text of chosen.flatMap((t) => t.rows.flat())) {
    if (seen.has(text) && !shared.has(text)) shared.set(text, shared.size + 1);
    if (text.length > 4) seen.add(text); // a number in its place takes as much room
  }
  const out = new ArrayByte();
  writeTable(out, { name: SHARED.table, columns: SHARED.columns, rows: [...shared].map(([text, id]) => [String(id), text]) }, new Map());
  for (const table of chosen) writeTable(out, table, shared);
  return zlibSync(out.bytes);
}
interface Listed {
  name: string;
  columns: readonly string[];
  rows: string[][];
}
function writeTable(out: ArrayByte, { name, columns, rows }: Listed, shared: ReadonlyMap<string, number>) {
  out.writeUTF(name);
  out.writeInt(rows.length);
  out.writeByte(columns.length);
  for (const c of columns) out.writeUTF(c);
  const row = new ArrayByte();
  for (const texts of rows) {
    row.clear();
    for (const text of texts) {
      const id = shared.get(text);
      row.writeBoolean(id !== undefined);
      if (id === undefined) row.writeUTF(text);
      else row.writeInt(id);
    }
    out.writeInt(row.length);
    out.writeBytes(row.bytes);
  }
}

type Words<S> = S extends `${infer A} ${infer B}` ? A | Words<B> : S;
/** Rows written one a line: cells apart by blanks, in the order of the fields. */
export const lines = <F extends string>(fields: F, text: string) =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      const cells = line.trim().split(/ +/);
      return Object.fromEntries(fields.split(' ').map((field, i) => [field, cells[i] ?? '0'])) as Record<Words<F>, string>;
    });
/** 1, 2 … n. */
export const upTo = (n: number) => Array.from({ length: n }, (_, i) => i + 1);

const MINUTE = 60_000;
const ZONE = 8 * 60 * MINUTE;
/** A moment so many minutes later, as tables write it. */
export const moment = (minutes: number, from = Date.now()) =>
  new Date(from + ZONE + minutes * MINUTE).toISOString().slice(0, 19).replace(/\D/g, '-');
