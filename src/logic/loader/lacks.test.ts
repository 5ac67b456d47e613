/*
 * Runs the search for renamed messages, fields and tables on altered copies of the message source
 * and on an altered table map, and compares what is logged or decoded. `told` goes through names,
 * then tables, then what is still lacking. The table map is shared by the module, so it is put
 * back before each test, while messages are parsed anew for every codec.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test } from 'vitest';
import { globals } from '#gen/globals';
import * as declared from '#gen/tables';
import { amend, sample } from '#stand/pack';
import '#stand/rows/index';
import { Codec } from '../../net/codec.ts';
import type { RowClass } from '../../tables/rows.ts';
import { tables } from '../../tables/TableParser.ts';
import { logger } from '../../utils/log/Logger.ts';
import { findNames, findTables, tellLacks } from './lacks.ts';

const source = (JSON.parse(readFileSync(new URL('../../../gen/messages.json', import.meta.url), 'utf8')) as string[]).join('\n');
/** What the log says at the start, with these message files. */
function told(messages: string) {
  const lines: string[] = [];
  logger.write = (...line) => lines.push(String(line.at(-1)));
  const { files } = new Codec([messages]);
  findNames(files);
  findTables();
  tellLacks(files);
  return lines;
}
for (const table of Object.values<RowClass<object, unknown>>(declared)) if (!tables.has(table.table)) sample(table);
// `tellLacks` looks for a row for each id in `globals`; a missing one would add a line to the log
// that the first test expects to be empty.
amend(declared.TblQuanju, ...Object.values(globals).map((id) => ({ id, value: 1 })));
const all = [...tables];
beforeEach(() => {
  tables.clear();
  for (const [name, table] of all) tables.set(name, table);
});

test('the log names what the host lacks, and nothing else', () => {
  expect(told(source)).toEqual([]);
  const [heroes, texts] = [tables.get('cards_vq')!, tables.get('String_vq')!];
  tables.delete('vipbase_vq');
  // A copy is changed, since `all` holds the same table objects and the reset puts back only the
  // entries of the map.
  tables.set('cards_vq', { ...heroes, columns: heroes.columns.filter((column) => column !== '职业') });
  tables.set('String_vq', { ...texts, keys: () => texts.keys().filter((id) => id !== '100002') });
  // The new `ids` is a single string, not a repeated number, so it cannot pass for `guideids`; in
  // the next test the renamed field keeps its type and is found.
  expect(
    told(
      source
        .replace('message stVipInfo ', 'message Other ')
        .replace('repeated int32 guideids ', 'string ids ')
        .replace(/(message stNoticeCode \{[^}]*) code =/, '$1 dwRet =') // its second name will do
        .replace(/^.* (gems|backobjs) = .*$/gm, ''),
    ),
  ).toEqual([
    'The host lacks these messages: stVipInfo',
    'The host lacks these fields: stItem.gems, pbSyncGuideIds.guideids, pbGemInBagDel.gems',
    'The host lacks these tables: vipbase_vq',
    'The host lacks these columns: cards_vq.职业',
    'The host lacks these texts: 100002',
  ]);
});

test('messages and fields whose names are guesses are found by what they bring, where nothing else could be meant', () => {
  const theirs = source.replace('message Cmd3_45 ', 'message stHeroes ').replace(' guideids ', ' ids ');
  expect(told(theirs)).toEqual(['Known by what they bring: pbSyncGuideIds.ids is guideids, stHeroes is Cmd3_45']);
  // `Old` fits what is known of Cmd3_45 as well but does not write it alike, so neither message is
  // taken.
  const twice = `${theirs} message Old { repeated stSingleCardInfo cards = 3; int32 heroExp = 5; }`;
  expect(told(twice).at(-1)).toBe('The host lacks these messages: Cmd3_45');
});

test('a part of a message has the fields that the client reads, whatever the host calls it', () => {
  const codec = new Codec([source.replace(/\bpbTowerRecord\b/g, 'Record').replace(/^.* name = 3; \/\/ who holds it$/m, '')]);
  findNames(codec.files);
  // Only `round` is written; the other four fields come back as zero or empty text.
  const bytes = codec.encode('pbTowerSpecialRecords', { infos: [{ round: 5 }] });
  expect(codec.decode('pbTowerSpecialRecords', bytes)).toEqual({ infos: [{ floor: 0, rectype: 0, name: '', round: 5, fightscore: 0 }] });
});

test('a table whose name is a guess is found by its columns, if no other has them', () => {
  const call = (name: string, other: string) => {
    tables.set(other, tables.get(name)!);
    tables.delete(name);
  };
  call('orderbase_vq', 'dingdan_vq');
  call('macbox_vq', 'box_vq');
  // Two tables that nobody reads now have the columns of macbox_vq, so it stays lacking, while
  // dingdan_vq is the single match for orderbase_vq.
  tables.set('oldbox_vq', tables.get('box_vq')!);
  expect(told(source)).toEqual(['Known by their columns: dingdan_vq is orderbase_vq', 'The host lacks these tables: macbox_vq']);
});
