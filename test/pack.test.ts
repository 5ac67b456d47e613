// The game with a pack of another company: nothing that it says or needs hangs on the rows of the samples, by which the server still goes.
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import type { List, Node, Tab } from '../src/engine/controls.ts';
import type { Kind, RowClass } from '../src/tables/rows.ts';
import type { TextTable } from '../src/tables/TableParser.ts';

/** Modules of its own: server and client are two programs, each with its tables. */
async function program() {
  // Forgets the modules loaded so far, so the imports below run anew. Two calls give two nets and
  // two sets of tables that share nothing. Classes differ as well: a node of one program is no
  // instance of the other's Html, which is why the controls are returned too.
  vi.resetModules();
  return {
    ...(await import('./game.ts')),
    ...(await import('./fights.ts')),
    ...(await import('#stand/fights')),
    ...(await import('#kit')),
    ...(await import('../src/net/net.ts')),
    ...(await import('../src/tables/TableParser.ts')),
    controls: await import('../src/engine/controls.ts'),
    classes: await import('#gen/tables'),
    kinds: await import('../src/tables/kinds.ts'),
  };
}
type Program = Awaited<ReturnType<typeof program>>;

/** Begins whatever names a picture: nobody is to read that. */
const PICTURE = '¤';
/**
 * The column 图标 counts, 图鉴 does not, unless its field has img, pic or icon in its name.
 */
const isPicture = (column: string, field: string) => /图(?!腾|鉴|名)|头像(?!框名)/.test(column) || /img|pic|icon/i.test(field);
/** Running numbers, by which the server does not have to know a row. */
const RUNNING = /^(索引|序号|主键|排序)/;
/**
 * Added to a running number: 3 becomes 70003.
 */
const FURTHER = 70_000;
const sources = (name: string) => readFileSync(new URL(`../sample/${name}.tsv`, import.meta.url), 'utf8').split('\n');
/** Tables, and columns of others, whose names nobody has told. */
const ours = sources('tables').flatMap((line) => /^~(\w+)/.exec(line)?.[1] ?? line.split('\t').filter((cell) => /^~\w/.test(cell)));

/** The tables of the samples as another company has them. */
function* foreign({ tables, classes, kinds }: Program): Generator<readonly [string, TextTable]> {
  const { TblItem, TblString } = classes;
  // Every second item gets another id, so that old and new ones stand side by side.
  const things = (tables.get(TblItem.table)?.keys() ?? []).filter((_, n) => n % 2);
  const known = new Set(things);
  // Empty cells, a lone 0 and texts that already hold |, { or < stay; 剑 becomes {c:ff8800 剑等等}.
  const rewritten = (text: string) => (/^0?$|[|{<]/.test(text) ? text : `{c:ff8800 ${text}等等}`);
  for (const c of Object.values<RowClass<object, unknown>>(classes)) {
    const table = tables.get(c.table);
    // Tables stand in this list without their ~, columns with it. Such a table does not get into
    // the pack at all.
    if (!table || ours.includes(c.table)) continue;
    const fields = Object.entries<Kind<unknown>>(c.fields as Record<string, Kind<unknown>>);
    // A column holds markup if its kind reads by the very same function as markup does; the
    // functions are compared by identity.
    const marked = new Set(fields.filter(([, { read }]) => read === kinds.markup('').read).map(([, { column }]) => column));
    if (c.table === TblString.table) marked.add(table.columns[1] ?? '');
    const pictures = new Set(fields.filter(([field, { column }]) => isPicture(column, field)).map(([, { column }]) => column));
    const runs = c.table !== TblString.table && RUNNING.test(table.columns[0] ?? '');
    const cell = (text: string, at: number, n: number) => {
      const column = table.columns[at] ?? '';
      // Only the first cell of every second row is moved; 0 and what is no number stay.
      if (runs && !at && n % 2 && Number(text)) return String(Number(text) + FURTHER);
      if (marked.has(column)) return rewritten(text);
      // A cell of nothing but digits, _ and | names no picture by itself, so it is left alone, as
      // is an empty one.
      if (pictures.has(column) && !/^[\d_|]*$/.test(text)) return PICTURE + text;
      // The same change meets the id in its own table and wherever another table refers to it, so
      // references still hold: 207015, if it is among the changed ones, becomes 9207015 in both.
      // Shorter numbers are never touched.
      return text.replace(/\b\d{6,}\b/g, (id) => (known.has(id) ? `9${id}` : id));
    };
    const rows = new Map<string, string[][]>();
    for (const [n, row] of table.keys().flatMap(table.read).entries()) {
      const texts = row.map((text, at) => cell(text, at, n));
      // Rows are gathered under the new first cell; several rows of one key stay together in their
      // order.
      rows.set(texts[0]!, [...(rows.get(texts[0]!) ?? []), texts]);
    }
    const columns = table.columns.map((column) => (ours.includes(column) ? `${column}2` : column));
    yield [c.table, { columns, keys: () => [...rows.keys()], read: (key) => rows.get(key) ?? [] }];
  }
}

test('with a pack that is nothing like the samples all windows open with their tabs, fights are shown, and nobody reads codes', async () => {
  const theirs = await program();
  const server = theirs.comer();
  // Written out at once from the tables of the server, which itself keeps the samples.
  const pack = [...foreign(theirs)];
  const game = await program();
  const { stage, net, controls } = game;
  const own = game.comer();
  // Emptied first, so that a table left out of the pack is really lacking in the client.
  game.tables.clear();
  for (const [name, table] of pack) game.tables.set(name, table);
  // Joins the two programs: what the client writes goes to the server, and what the server tells
  // is received by the client. This has to stand before the login.
  net.write = theirs.net.write;
  theirs.net.receive = net.receive;
  // Both clocks go on together; the answer is the server's, and settling goes on until that is
  // falsy.
  const step = (ms?: number) => {
    own.step(ms);
    return server.step(ms);
  };
  const settle = () => {
    step();
    while (step());
  };
  const client = { ...own, step, settle, enter: server.enter, push: server.push };

  const faults = new Set<string>();
  const scenes = new Set<string>();
  const seen = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(seen)] : []);
  // The name of the nearest layout above the node, or nothing if there is none up to the root.
  const sceneOf = (node: Node | undefined): string =>
    node ? ((Reflect.get(node, 'layout') as { name?: string } | undefined)?.name ?? sceneOf(node.parent)) : '';
  const wordsOf = (node: Node) =>
    node instanceof controls.Html
      ? node.content.runs.map(({ text }) => text).join('')
      : Reflect.get(node, 'label') || Reflect.get(node, 'text');
  function look() {
    for (const node of seen(stage)) {
      const at = sceneOf(node);
      const words = String(wordsOf(node) || '');
      scenes.add(at);
      // A brace is markup that was not understood, ¤ the name of a picture shown as text; the
      // others are values that were lacking.
      if (/[{}¤]|NaN|undefined|\[object/.test(words)) faults.add(`${at}.${node.name} reads ${words}`);
    }
  }
  const isTabs = (node: Node): node is Tab | List =>
    node instanceof controls.Tab || (node instanceof controls.List && /tab/i.test(node.name) && node.selectHandler !== undefined);
  /** Looks at each tab, and at those that it brings. */
  function turn(view: Node, known = new Set<Node>()) {
    // The set is handed down, so that tabs which stay visible while others are turned are not
    // turned again without end.
    look();
    for (const tabs of seen(view).filter(isTabs)) {
      if (known.has(tabs)) continue;
      known.add(tabs);
      for (const n of (tabs instanceof controls.List ? tabs.array : tabs.items).keys()) {
        tabs.selectedIndex = n;
        settle();
        turn(view, known);
      }
    }
  }
  game.letIn(client);
  for (const [, { view }] of game.windows(client)) if (view) turn(view);

  const record = server.player.me.of(theirs.fights).record(10_001);
  for (const [type, field] of game.GlobalRef.s_HandleFight!.m_FRFieldHandler) {
    // The record is one and the same; only its insid is changed, to the first row of this type. A
    // type without a row is passed over.
    const ins = game.rows(game.classes.TblIns, { mapActType: type })[0];
    if (!ins) continue;
    field.fight(game.recordOf({ ...record, insid: ins.id }));
    for (let n = 0; n < 4; n++) step(500);
    look();
    if (!field.ui.boxRelicStageMy.children.length) faults.add(`no lord in ${type}`);
    field.CheckPlayEnd();
    settle();
    for (let n = 0; n < 12; n++) step(1000);
    look();
  }
  // More than 300 scenes must have been looked at, or an empty list of faults would prove little.
  expect([[...faults], scenes.size > 300]).toEqual([[], true]);
}, 300_000);
