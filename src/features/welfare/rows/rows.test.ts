/*
 * Builds single rows outside their windows and checks what their cells show for a given record.
 * `made` puts a list with the row's layout into a small view and hands it the record, which fills
 * the kids that the tests then read.
 */
import { expect, test } from 'vitest';
import type { CellKids, Rec } from '#gen/ui';
import '#stand/rows/index';
import { TblCard } from '#gen/tables';
import { EntityCard, type List, rows } from '#kit';
import { player } from '#stand/player';
import { start } from '#test/play';
import { layouts } from '../../../engine/layout.ts';
import { View } from '../../../engine/scene.ts';
import './index.ts';

/** A row as its list makes it. */
function made<N extends keyof CellKids>(name: N, record: Rec<N>) {
  // The slash keeps a longer name with the same beginning from matching.
  const item = Object.keys(layouts.cells).find((key) => key.startsWith(`${name}/`)) ?? '';
  const at = [0, 0, 700, 900] as const;
  const { ui } = new View<{ list: List<Rec<N>> }>({ name, at, kids: [{ name: 'list', kind: 'List', item, at }] });
  const cell = ui.list.make() as unknown as { ui: CellKids[N]; dataSource: Rec<N> };
  cell.dataSource = record;
  return cell;
}
test('a day of the calendar has three rewards, one after the other', () => {
  start(player);
  const day = { item: { id: 400101, cnt: 1 }, index: 3, sign: () => {} };
  // The first reward not yet taken has index 1, so the second state shows; `can[1]` is true, so
  // the border shows too.
  const { ui } = made('SignInBox', { ...day, got: [true, false, false], can: [true, true, false] });
  expect([ui.state1, ui.state2, ui.state3, ui.LEDborder].map(({ visible }) => visible)).toEqual([false, true, false, true]);
  expect(ui.day.text).toBe('第3天');
});
test('friends lend five heroes at most', () => {
  start(player);
  const hero = new EntityCard({ cardid: rows(TblCard)[0]?.id ?? 0, lev: 9 } as never);
  // Five hires reach the limit, which disables the button although this hero is not hired.
  const lent = { hero, score: 900, owner: { onlyId: 7, name: '赵云' }, canHire: true, hired: false, hires: 5 };
  const support = made('GXHJSupportCell', lent);
  expect([support.ui.btnChoose.label, support.ui.btnChoose.disabled]).toEqual(['雇佣', true]);
  // A new record fills the same cell again; 4 is below the limit of 5.
  support.dataSource = { ...lent, hires: 4 };
  expect(support.ui.btnChoose.disabled).toBe(false);
});
