/*
 * Checks that the sample tables agree with themselves. Things named in cells need a row, a key in
 * four tables must not stand for rows that differ, and columns declared for one thing must not
 * hold a list. The tests gather offenders as readable strings and compare them with an empty list,
 * so a failure prints what is wrong.
 */
import { expect, test } from 'vitest';
import '#stand/rows/index';
import { TblCard, TblItem, TblMonster, TblQuanju, TblSkill, TplReCharge, TplRmb } from '#gen/tables';
import declared from '../sample/tables.tsv?raw';
import { rows } from '../src/tables/rows.ts';
import { tables } from '../src/tables/TableParser.ts';

import.meta.glob('../src/features/**/*.stand.ts', { eager: true });
/** "200105_1|701001_50": things by their numbers, which have six digits and more. */
const THINGS = /^\d{6,}_\d{1,5}(\|\d{6,}_\d+)*$/;

test('what sample rows give, cost and show is there', () => {
  const known = new Set(
    [TblItem, TblCard, TblMonster, TblSkill].flatMap((c) => rows<{ readonly id: number }, unknown>(c).map((r) => r.id)),
  );
  // parseInt stops at the underscore: "200105_1|701001_50" asks for 200105 and 701001. Cells that
  // do not fit the pattern as a whole are passed over.
  const lost = [...tables].flatMap(([name, table]) =>
    table
      .keys()
      .flatMap((key) => table.read(key).flat())
      .filter((cell) => THINGS.test(cell) && cell.split('|').some((pair) => !known.has(Number.parseInt(pair, 10))))
      .map((cell) => `${name}: ${cell}`),
  );
  expect(lost).toEqual([]);
});

test('each thing, pack, price and setting of the sample world has a number of its own', () => {
  const shared = [TblItem, TplRmb, TplReCharge, TblQuanju].flatMap(({ table }) => {
    const rows = tables.get(table);
    // String joins the cells of a row, so equal rows under one key count once; only rows that
    // differ are reported.
    return (rows?.keys() ?? []).filter((key) => new Set(rows?.read(key).map(String)).size > 1).map((key) => `${table} ${key}`);
  });
  expect(shared).toEqual([]);
});

test('a cell that holds one thing names no second, which nobody would read', () => {
  const single = declared.split('\n').flatMap((line) => {
    const [table = '', , caption = '', , kind] = line.split('\t');
    return kind?.startsWith('item:') ? [{ table, caption }] : [];
  });
  const cells = single.flatMap(({ table: name, caption }) => {
    const table = tables.get(name);
    const column = table?.columns.indexOf(caption) ?? -1;
    return column < 0 ? [] : (table?.keys().flatMap((key) => table.read(key).map((row) => `${name} ${caption}: ${row[column]}`)) ?? []);
  });
  // The count keeps the test from passing on nothing, since a caption that is not found yields no
  // cells.
  expect([cells.filter((cell) => cell.includes('|')), cells.length > 100]).toEqual([[], true]);
});
