/*
 * Follows the tables from builder to client: rows are put in with `sample` and `amend`, packed by
 * `writePack`, read back by `TableParser.parse` and asked for through `row` and `rows`. The tests
 * share the global `tables` and `device`, which are set up anew before each test, and one spy on
 * the logger. Whatever a test logs it must take with `said`, or the check after it fails.
 */
import { unzlibSync, zlibSync } from 'fflate';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TblName } from '#gen/tables';
import { amend, sample, writePack } from '#stand/pack';
import { TestDevice } from '#test/device';
import { device } from '../engine/device.ts';
import { logger } from '../utils/log/Logger.ts';
import { GetRandRoleName2 } from './roleName.ts';
import { int, items, levels, map, type RowOf, row, rowClass, rows, text } from './rows.ts';
import { TableParser, tables } from './TableParser.ts';

const Thing = rowClass('things', { id: text('编号'), name: text('名称'), kind: int('类型'), price: items('价格') });
const LONG = '一段反复出现的长文字';
const lines = vi.spyOn(logger, 'write');
/**
 * Empties the record as it reads it, so a line that was expected once does not count again in
 * `afterEach`.
 */
const said = () => lines.mock.calls.splice(0).map((line) => line.at(-1));
beforeEach(() => {
  tables.clear();
  Object.assign(device, new TestDevice());
});
afterEach(() => expect(said()).toEqual([]));
/** Sends all tables to a client that has none yet. */
async function travel() {
  const file = writePack();
  // Must come after `writePack`, which takes its rows from these same tables; cleared, they can
  // only be filled by what the file holds.
  tables.clear();
  await TableParser.parse(file);
}

test('what the builder writes the client reads', async () => {
  sample(Thing, { id: 7, name: LONG, kind: 2, price: '1_5|2_3' }, { id: 10, name: '', kind: '' }, { id: 'b', name: LONG });
  // Of the two rows with id 2 the later one counts. Though added last it is listed first:
  // whole-number ids go in ascending order, the others follow as they were added.
  amend(Thing, { id: 2, name: '旧' }, { id: LONG }, { id: 2, name: '新', price: '' });
  await travel();
  expect(rows(Thing).map((t) => [t.id, t.name])).toEqual([
    ['2', '新'],
    ['7', LONG],
    ['10', ''],
    ['b', LONG],
    [LONG, ''],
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
  expect([row(Thing, 10)?.kind, row(Thing, 2)?.price]).toEqual([0, []]);
  expect(row(Thing, '7')).toBe(row(Thing, 7));
});

test('a row that is too short keeps what it has, one that is too long disturbs nobody', async () => {
  // There are four columns: row 1 lacks two and gets 0 as its kind, row 2 has one too many, and
  // row 3 shows that reading goes on at the right place behind it. Only the short row is logged.
  const texts: Record<string, string[]> = { 1: ['1', '短'], 2: ['2', '长', '5', '0', '多余'], 3: ['3', '好', '6', '0'] };
  tables.set('things', { columns: ['编号', '名称', '类型', '价格'], keys: () => Object.keys(texts), read: (key) => [texts[key]!] });
  await travel();
  expect(rows(Thing).map((t) => [t.name, t.kind])).toEqual([
    ['短', 0],
    ['长', 5],
    ['好', 6],
  ]);
  expect(said()).toEqual(['表格长度不匹配 ：things : 1,短']);
});

test('a file that was cut or changed on its way is refused whole', async () => {
  sample(Thing, ...Array.from({ length: 20 }, (_, id) => ({ id, name: LONG })));
  const file = writePack();
  const before = [...tables];
  const refused = (bad: typeof file, what: string) => expect(TableParser.parse(bad), what).rejects.toThrow('the table pack is damaged');
  for (let at = 0; at < file.length; at++) await refused(file.slice(0, at), `cut at ${at}`);
  // Flips one bit per byte. The last five bytes are left out: four are the checksum of zlib, and
  // the one before may end in unused bits, where a change alters no data.
  for (let at = 0; at < file.length - 5; at++) await refused(file.with(at, file[at]! ^ 4), `changed at ${at}`);
  // This stream is whole by itself, so the loss must be noticed in the unpacked content.
  await refused(zlibSync(unzlibSync(file).slice(0, -1)), 'cut before it was packed');
  expect([...tables]).toEqual(before);
});

test('rows of one key are kept at their level or by name; rows are also found by what they hold', () => {
  const fields = { id: int('技能'), level: int('等级'), name: text('名称') };
  type Row = RowOf<typeof fields>;
  const Skill = rowClass(
    'skills',
    fields,
    levels<Row>((r) => r.level),
  );
  const Ride = rowClass(
    'rides',
    fields,
    map<Row>((r) => r.name),
  );
  const three = [
    { id: 5, level: 3, name: '丙' },
    { id: 5, level: 1, name: '甲' },
    { id: 6, level: 1, name: '' },
  ];
  sample(Skill, ...three);
  sample(Ride, ...three);
  expect([Object.keys(row(Skill, 5) ?? []), row(Skill, 5)?.[3]?.name]).toEqual([['1', '3'], '丙']);
  expect([row(Ride, 5)?.丙?.level, row(Ride, 5)?.丁]).toEqual([3, undefined]);
  expect([row(Skill, { id: 5, level: 3 })?.name, row(Skill, { id: 5, level: 2 })]).toEqual(['丙', undefined]);
  // Values match as with `==`: the text '1' finds both rows of level 1, and 0 finds the row whose
  // name is empty.
  expect([rows(Skill).length, rows(Skill, { level: '1' }).length, rows(Skill, { name: 0 }).length]).toEqual([3, 2, 1]);
});

test('what is missing is told once', () => {
  sample(Thing, { id: 1 });
  // Key 9 is asked for twice but logged once; a search by other fields that finds nothing logs
  // nothing.
  expect([row(Thing, 9), row(Thing, 9), row(Thing, { kind: 9 })]).toEqual([undefined, undefined, undefined]);
  expect(said()).toEqual(['things LBERROR : UNIT notfind, id:9']);
  tables.clear();
  expect([row(Thing, 1), rows(Thing)]).toEqual([undefined, []]);
  expect(said()).toEqual(['LBERROR: things _LoaderBase not find']);
});

test('asking whether there is a row with some key reads no other', () => {
  sample(Thing, { id: 1, kind: 2 }, { id: 2 });
  const read = vi.spyOn(tables.get('things')!, 'read');
  expect([row(Thing, { id: 1 })?.kind, row(Thing, { id: 1, kind: 3 }), row(Thing, { id: 9 })]).toEqual([2, undefined, undefined]);
  // The second question reads nothing, since row 1 is kept from the first; only its kind is
  // compared again.
  expect(read.mock.calls).toEqual([['1'], ['9']]);
});

test('a random name has a surname and a given name that suits', () => {
  sample(TblName, { id: 1, tag: 1, char: '赵' }, { id: 2, tag: 2, char: '云' }, { id: 3, tag: 4, char: '墨' });
  // Fifty draws make it all but certain that each possible name turns up, so the sets can be
  // compared exactly. Tag 1 gives the surname, tag 2 suits only sex 1, and tag 4 suits both.
  const names = (sex: number) =>
    new Set(
      Array.from({ length: 50 }, () => {
        const request = { sex, szName: '' };
        GetRandRoleName2(request);
        return request.szName;
      }),
    );
  expect([names(1), names(0)]).toEqual([new Set(['赵云', '赵墨']), new Set(['赵墨'])]);
});
