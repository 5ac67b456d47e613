// Measures how long the client's tables take to be ready, with a pack of the size that the game has.
import { upTo, writePack } from '#stand/pack';
import '#stand/rows/index';
import { TblItem } from '#gen/tables';
import { rows } from '../../src/tables/rows.ts';
import { TableParser, type TextTable, tables } from '../../src/tables/TableParser.ts';
import type { Bench, Rows } from '../bench.ts';

const TABLES = 300;
const SIZE = 17e6;

/** The usual tables over and over, each row under keys of its own. */
function fullPack() {
  const usual = [...tables.values()];
  const names = upTo(TABLES).map((n) => `full${n}`);
  for (const [n, name] of names.entries()) {
    const { columns, keys, read } = usual[n % usual.length]!;
    const texts = keys().flatMap(read);
    const size = texts.flat().reduce((sum, text) => sum + (text.length > 4 ? 5 : 3 + text.length), 4 * texts.length); // long texts stand elsewhere, once
    const count = Math.ceil((texts.length * SIZE) / TABLES / size);
    const full: TextTable = {
      columns,
      keys: () => upTo(count).map(String),
      read: (key) => [[key, ...texts[Number(key) % texts.length]!.slice(1)]],
    };
    tables.set(name, full);
  }
  const file = writePack(names);
  for (const name of names) tables.delete(name);
  return file;
}
export default async function* ({ timed }: Bench): Rows {
  const file = fullPack();
  const before = new Set(tables.keys());
  const started = performance.now();
  await TableParser.parse(file);
  yield [`${TABLES} tables of 17 MB ready`, performance.now() - started, 250];
  for (const name of tables.keys()) if (!before.has(name)) tables.delete(name);
  yield ['all items, first asked for', timed(() => rows(TblItem))];
}
