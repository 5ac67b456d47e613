/*
 * Tries window helpers on real controls, in a game started anew before each test. What takes time,
 * or shows only once a list has laid out its cells, is read after `game.step` has moved the clock
 * on.
 */
import { beforeEach, expect, test } from 'vitest';
import { start } from '#test/play';
import { Box, Button, Html, List } from '../../engine/controls.ts';
import { View } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import { appear, buy, claimedLast } from './helpers.ts';
import { layers } from './MgrStage.ts';
import { SpiriteUtils } from './SpiriteUtils.ts';

let game: ReturnType<typeof start>;
beforeEach(() => {
  game = start(() => ({ state: {} }));
});

test('rewards that wait come first and claimed ones last, each in the order of their rows', () => {
  // `got1!` is both claimed and claimable: being claimed wins, so it goes to the end.
  const state = (name: string) => ({ got: name.startsWith('got'), can: name.endsWith('!') });
  expect(claimedLast(['got1!', 'far1', 'got2', 'near1!', 'far2', 'near2!'], state).join()).toBe('near1!,near2!,far1,far2,got1!,got2');
});

test('a button sells while any are left, also in a cell that was sold out before', () => {
  const button = new Button();
  const shown = (left: number) => {
    buy(button, { price: '6元', left }, () => {});
    return [button.label, button.disabled];
  };
  // One button serves both calls, so the second has to undo the label and the lock that -1 left
  // behind.
  expect([shown(-1), shown(1)]).toEqual([
    ['已购买', true],
    ['6元', false],
  ]);
});

test('of a double tap the second half buys nothing, also when it falls on the next offer', () => {
  const button = new Button();
  const bought: number[] = [];
  // The taps fall at 0, 200 and 300. The second is dropped although the button has a new offer by
  // then. The third comes only 100 after the dropped one and still buys, so a dropped tap does not
  // prolong the wait.
  for (const [offer, after] of [
    [1, 0],
    [2, 200],
    [3, 100],
  ] as const) {
    buy(button, { price: '6元', left: 1 }, () => bought.push(offer));
    game.step(after);
    button.tap?.({} as never);
  }
  expect(bought).toEqual([1, 3]);
});

test('a short list stands in its middle, and one that fills its width stays', () => {
  const list = layers.main.add(set(new List(), { width: 400, height: 100, horizontal: true, spaceX: 10, make: () => new Box() }));
  const firstAt = (count: number) => {
    list.array = Array.from({ length: count });
    SpiriteUtils.centerList(list);
    game.step();
    return list.cells[0]?.toStage()[0];
  };
  // Two cells of 100 and a gap of 10 take 210 of 400, which leaves 95 on either side. Nine need
  // 980, so the same list has to go back to 0.
  expect([firstAt(2), firstAt(9)]).toEqual([95, 0]);
});

test('the rows of a list come in one after the other, and stand in their places when it is swiped meanwhile', () => {
  const list = layers.main.add(set(new List(), { width: 100, height: 300, make: () => new Box() }));
  const rows = () => list.cells.map(({ alpha, y }) => [alpha, y]);
  list.array = Array.from({ length: 9 });
  appear(list);
  game.step();
  // Row 3 belongs at 300; until its turn it waits unseen, 5 lower.
  expect(rows()[3]).toEqual([0, 305]);
  game.step(60);
  list.scrollBar.value = 150;
  game.step(500);
  // Scrolled by 150, rows 1 to 4 belong at -50 to 250; a shift left over from the entrance would
  // show here.
  expect(rows()).toEqual([-50, 50, 150, 250].map((y) => [1, y]));
});

test('a text is cut to its lines', () => {
  const text = set(new Html(), { width: 100, height: 500 });
  SpiriteUtils.showFixHtm('一二三四五六七八九十'.repeat(4), text, 2);
  const [first, second, ...more] = text.content.runs.map((run) => run.text);
  expect([first?.length, second?.endsWith('…'), more]).toEqual([11, true, []]);
});

test('the hints that a scene names follow their list', () => {
  const at = [0, 0, 100, 100] as const;
  const kids = [
    { name: 'list', kind: 'List', at, more: 'next', back: 'prev' },
    { name: 'next', kind: 'Image', at },
    { name: 'prev', kind: 'Image', at },
  ];
  const { list, next, prev } = new View<{ list: List; next: Box; prev: Box }>({ name: 'hints', at, kids }).ui;
  const seenAt = (index: number) => {
    list.scrollTo(index);
    game.step();
    return [prev, next].map((mark) => (mark.visible ? 'x' : '-')).join('');
  };
  list.array = [1, 2, 3];
  expect([0, 1, 2].map(seenAt)).toEqual(['-x', 'xx', 'x-']);
  // At index 1 both hints would show, so their absence comes from the hidden list alone.
  list.visible = false;
  expect(seenAt(1)).toBe('--');
});
