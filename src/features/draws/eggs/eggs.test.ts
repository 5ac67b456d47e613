import { expect, test, vi } from 'vitest';
import { TblItem } from '#gen/tables';
import { DrawLog, LayGotItm, OddsWindow, row, TipBox } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../system/role/index.ts';
import { eggs } from './eggs.stand.ts';
import './index.ts';
import { MgrGoldEgg } from './MgrGoldEgg.ts';

const HAMMER = 400_119;
function board() {
  const p = play(MgrGoldEgg.getMe, eggs);
  /** By floors from below: "o" is open, "x" was left over, "?" glows, "." waits. */
  const seen = () =>
    [...p.ui.ShowList.array]
      .reverse()
      .map(({ eggs: row }) => row.map((egg) => (egg.prize ? 'o' : egg.left ? 'x' : egg.next ? '?' : '.')).join(''));
  const smash = (floor: number, pos: number) => {
    // The list runs from the fifth floor down, so floor 1 is row 4. The 1000 ms afterwards outlast
    // the 700 ms of the break.
    p.tap(p.ui.ShowList.cell(5 - floor)?.ui.listrwd.cell(pos));
    p.step(1000);
  };
  vi.spyOn(TipBox, 'STip').mockImplementation((_, yes) => yes?.() as never);
  p.player.give({ id: HAMMER, cnt: 30 });
  p.open();
  p.step(500);
  return { ...p, seen, smash };
}

test('eggs are smashed from below, one on each floor; the prizes are taken together', () => {
  const p = board();
  expect(p.seen()).toEqual(['?????', '.....', '....', '....', '...']);
  p.smash(3, 0);
  // The refused smash on floor 3 leaves the first floor glowing and costs no hammers.
  expect([p.seen()[0], p.lines.at(-1)]).toEqual(['?????', '请从下往上逐层砸蛋']);
  p.smash(1, 2);
  p.smash(2, 4);
  // Floors 1 and 2 cost 1 + 2 hammers, which leaves 27 of 30.
  expect([p.seen(), p.player.count(HAMMER)]).toEqual([['xxoxx', 'xxxxo', '????', '....', '...'], 27]);
  const shown = vi.spyOn(LayGotItm.getMe(), 'OpenLay');
  p.tap(p.ui.BtnReset);
  expect([p.seen()[0], p.lines.at(-1), shown.mock.calls.length]).toEqual(['?????', '奖励已取走', 0]);
});

test('the egg that was opened breaks, whichever was tapped last', () => {
  const p = board();
  p.push('28.161', { items: [{ level: 1, pos: 3, itemid: 400_101, itemcount: 5 }], ntotalsmash: 1 });
  // While the egg breaks, its floor shows neither a prize nor leftovers. It does not glow either,
  // because the next floor is already the second.
  expect(p.seen()[0]).toBe('.....');
  p.step(1000);
  expect(p.seen()[0]).toBe('xxxox');
});

test('of the coloured eggs one floor is chosen and taken; odds are told of both boards', () => {
  const p = board();
  p.sent();
  // With slow answers the log, the change of tab and two smashes overlap. The second smash must
  // not be sent while the first is waiting, even though a message about the board comes in
  // between.
  p.slowly(() => {
    p.tap(p.ui.BtnLog);
    p.step(500);
    p.tap(p.ui.tabNav.items[1]); // where he would read what the others have given
    p.smash(1, 0);
    p.push('28.180', { items: [] }); // tells how the board stands, and nothing of the egg
    p.smash(1, 1);
  });
  p.settle();
  expect(p.sent().filter(([cmd]) => cmd === '28.179')).toMatchObject([
    ['28.179', { opt: 1 }],
    ['28.179', { opt: 0, pos: 0 }],
  ]);
  // The draws were asked for on the golden board, so their answer must not open a window over the
  // coloured one.
  expect(DrawLog.getMe().isOpen).toBe(false);
  p.step(1000);
  p.smash(2, 0);
  const ticked = () => p.ui.ShowList.array.flatMap(({ tpl, eggs: row }) => (row.some(({ chosen }) => chosen) ? tpl.floor : []));
  // The newest floor is chosen by itself; the tap below moves the choice to the first.
  expect(ticked()).toEqual([2]);
  p.tap(p.ui.ShowList.cell(4)?.ui.listrwd.cell(0));
  expect(ticked()).toEqual([1]);
  const before = p.player.count(HAMMER);
  const [prize] = p.ui.ShowList.array[4]?.eggs ?? [];
  p.tap(p.ui.BtnReset);
  const note = `第一层：${row(TblItem, prize?.prize?.id ?? 0)?.name}×${prize?.prize?.cnt}`;
  expect(TipBox.STip).toHaveBeenLastCalledWith(expect.anything(), expect.anything(), { note });
  // Coloured floors 1 and 2 cost 2 + 3 hammers, so 25 were left before the prize was taken.
  expect([p.seen()[0], before]).toEqual(['?????', 25]);
  p.step(500);
  p.tap(p.ui.BtnProbability);
  p.step(500);
  const { tabPools, listShelves } = OddsWindow.getMe().ui;
  // The window opens on the coloured board, with the first floor on top. Its first prize has a
  // chance of 4000, shown as 40.
  expect([tabPools.selectedIndex, listShelves.array[0]?.prizes[0]]).toEqual([1, { id: 701_001, cnt: 50_000, chance: 40 }]);
});
