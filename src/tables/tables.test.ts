import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sample, writePack } from '#stand/pack';
import { logger } from '../utils/log/Logger.ts';
import { int, items, row, rowClass, rows, text } from './rows.ts';
import { TableParser, tables } from './TableParser.ts';

const Thing = rowClass('things', { id: text('编号'), name: text('名称'), kind: int('类型'), price: items('价格') });
const LONG = '一段反复出现的长文字';
const others = new Map(tables),
  lines = vi.spyOn(logger, 'write');
const said = () => lines.mock.calls.splice(0).map((line) => line.at(-1));
beforeEach(() => tables.clear());
afterEach(() => expect(said()).toEqual([]));
afterAll(() => {
  lines.mockRestore();
  for (const [name, table] of others) tables.set(name, table);
});
/** Sends all tables to a client that has none yet. */
function travel() {
  const file = writePack();
  tables.clear();
  TableParser.parse(file);
}

test('what the builder writes the client reads', () => {
  sample(Thing, { id: 7, name: LONG, kind: 2, price: '1_5|2_3' }, { id: 10, name: '', kind: '' }, { id: 'b', name: LONG });
  sample(Thing, { id: 2, name: '旧' }, { id: LONG }, { id: 2, name: '新', price: '' });
  travel();
  expect(rows(Thing).map((t) => [t.id, t.name])).toEqual([
    ['2', '新'],
    ['7', LONG],
    ['10', ''],
    ['b', LONG],
    [LONG, '0'],
  ]);
  expect(row(Thing, 7)).toEqual({
    id: '7',
    name: LONG,
    kind: 2,
    price: [
      { id: 1, cnt: 5 },
      { id: 2, cnt: 3 },
    ],
  });
  expect([row(Thing, 10)?.kind, row(Thing, 2)?.price]).toEqual([Number.NaN, []]);
  expect(row(Thing, '7')).toBe(row(Thing, 7));
});

test('a row that is too short keeps what it has, one that is too long disturbs nobody', () => {
  const texts: Record<string, string[]> = { 1: ['1', '短'], 2: ['2', '长', '5', '0', '多余'], 3: ['3', '好', '6', '0'] };
  tables.set('things', { columns: ['编号', '名称', '类型', '价格'], keys: () => Object.keys(texts), read: (key) => [texts[key]!] });
  travel();
  expect(rows(Thing).map((t) => [t.name, t.kind])).toEqual([
    ['短', Number.NaN],
    ['长', 5],
    ['好', 6],
  ]);
  expect(said()).toEqual(['表格长度不匹配 ：things : 1,短']);
});

test('a file that was cut or changed on its way is refused whole', () => {
  sample(Thing, ...Array.from({ length: 20 }, (_, id) => ({ id, name: LONG })));
  const file = writePack(),
    before = [...tables],
    refused = (bad: typeof file, what: string) => expect(() => TableParser.parse(bad), what).toThrow('the table pack is damaged');
  for (let at = 0; at < file.length; at++) refused(file.slice(0, at), `cut at ${at}`);
  for (let at = 0; at < file.length - 5; at++) refused(file.with(at, file[at]! ^ 4), `changed at ${at}`);
  expect([...tables]).toEqual(before);
});
