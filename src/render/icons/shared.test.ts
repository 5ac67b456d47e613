/*
 * Checks how cells and lists turn records into what a player sees and what his taps do. A test on
 * a cell takes one from `made`, hands it one record after another through `dataSource`, and reads
 * visibility, texts and calls, so whatever an earlier record left behind would show up. Tests on
 * lists, stars and held buttons build their nodes directly. Managers and windows are replaced by
 * `fake`, whose spies count calls for a whole test, and what takes time moves on only when the
 * test steps the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { set } from '../../engine/set.ts';
import '#stand/rows/index';
import { LSxilianTpl, TblCard, TplFmtShape } from '#gen/tables';
import type { Cell, CellKids, Rec } from '#gen/ui';
import '#kit';
import { amend, sample } from '#stand/pack';
import { fake, start } from '#test/play';
import { clock } from '../../engine/clock.ts';
import { Label, List } from '../../engine/controls.ts';
import { Finger } from '../../engine/finger.ts';
import { layouts } from '../../engine/layout.ts';
import { Node, Stage } from '../../engine/node.ts';
import { View } from '../../engine/scene.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { rows } from '../../tables/rows.ts';
import { CardStarList } from '../heroes/CardStarList.ts';
import type { RankRecord } from '../people/ranks.ts';
import { MDownBtn } from '../windows/controls.ts';
import { AdaptList, FixedList } from '../windows/lists.ts';
import { playEff } from './attributes.ts';

const ME = 5;
beforeEach(() => {
  start(() => ({ state: {} }));
  GlobalData.Only64ID = ME;
});
/** A cell as lists make it. */
function made<N extends keyof CellKids>(name: N, record?: Rec<N>) {
  // The slash keeps a name from matching a longer one that begins alike: `CardGrid` must not find
  // the layout of `CardGridFormat`. A name with no layout gives an empty key.
  const item = Object.keys(layouts.cells).find((key) => key.startsWith(`${name}/`)) ?? '';
  const at = [0, 0, 700, 900] as const;
  const { ui } = new View<{ list: List<Rec<N>, Cell<N>> }>({ name, at, kids: [{ name: 'list', kind: 'List', item, at }] });
  // The list has no records; it only serves to make one cell. The record is set afterwards, the
  // same way in which the tests later replace it.
  const cell = ui.list.make();
  cell.dataSource = record;
  return cell;
}
/**
 * The hero is looked up by name, and a name without a row gives card id 0 rather than an error.
 * The fields in `more` are laid over the finished entity, so they win over what the constructor
 * has set.
 */
const hero = (name: string, more: Partial<EntityCard> = {}) =>
  Object.assign(new EntityCard({ cardid: rows(TblCard).find((c) => c.name === name)?.id ?? 0, cardonlyid: 9, cardlev: 60 }), more);

test('stars come in fives, and a big row keeps the places of those to come', () => {
  // One row serves for every count, so stars left from a higher count would be seen.
  const row = set(new CardStarList(), { width: 100, height: 20 });
  const seen = (star: number) => {
    row.Star = star;
    return row.children.map((c) => ('skin' in c ? String(c.skin).replace(/.*img_star|\.png/g, '') : ''));
  };
  // Each five stars change the picture: 7 is two stars of the second kind, 16 is one of the
  // fourth.
  expect([0, 5, 7, 16].map(seen)).toEqual([[], ['1', '1', '1', '1', '1'], ['3', '3'], ['4']]);
  // This takes effect with the next `Star`. From then on there are five places, so 7 gives two
  // stars and three empty ones.
  row._big = true;
  expect([7, 0].map(seen)).toEqual([
    ['2', '2', '6', '6', '6'],
    ['6', '6', '6', '6', '6'],
  ]);
});

test('a hero tells more about himself, one whom nobody has what he would be, a deputy about whom he serves', () => {
  const ShowCardLay = vi.fn();
  const OpenCardTabByOid = vi.fn();
  const setWaitOpenLeadroleId = vi.fn();
  fake('MgrHeroLay', { ShowCardLay, OpenCardTabByOid });
  const card = hero('关羽');
  // He counts as owned, since `hero` gives him the only id 9. `tyGray` greys the cell all the same
  // and does not stop the tap from opening him.
  const cell = made('CardGrid', Object.assign(card, { tyGray: true }));
  cell.ui.icon.tap?.({} as never);
  expect([cell.gray, cell.ui._sis.visible, ShowCardLay.mock.calls]).toEqual([true, false, [[card]]]);
  const open = vi.fn();
  fake('LayHeroTuJian', { open });
  cell.dataSource = hero('张辽', { OnlyID: 0 }); // drawn a moment ago, or somebody's example
  cell.ui.icon.tap?.({} as never);
  const OpenTJ = vi.fn();
  fake('s_CardTujianMgr', { OpenTJ });
  cell.dataSource = hero('张飞', { OnlyID: 0, Lev: 0 }); // no more is known than who he is
  cell.ui.icon.tap?.({} as never);
  expect([open, ShowCardLay, OpenTJ].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  // With `isSISCard` true he is a deputy, and the tap opens the card that `RET_src` names, 77,
  // instead of his own.
  fake('s_FJGrid', { isSISCard: () => true, RET_src: () => 77 });
  cell.dataSource = hero('张飞', { Lev: 0 });
  cell.ui.icon.tap?.({} as never);
  expect([cell.gray, cell.ui.level.text, cell.ui._sis.visible, OpenCardTabByOid.mock.calls]).toEqual([false, '', true, [[77, 5]]]);
  // The record is not set again, so the cell has to ask for the lord when it is tapped. The tap
  // then goes to lord 10002, and the count of `OpenCardTabByOid` stays at the one call from
  // before.
  fake('jibanManager', { getLordByCoid: () => 10002, TurnOn: () => true });
  fake('s_Lord', { setWaitOpenLeadroleId, TurnOn: () => true });
  cell.ui.icon.tap?.({} as never);
  expect([setWaitOpenLeadroleId.mock.calls, OpenCardTabByOid.mock.calls.length]).toEqual([[[10002]], 1]);
});
test('a line-up shows the health of those who have a say in it, and never that of another', () => {
  const cell = made('CardGridFormat', hero('关羽', { ext: { hpnow: 150, hpMax: 600 } }));
  const bar = () => [cell.ui.progHP.visible, cell.ui.progHP.value];
  expect(bar()).toEqual([true, 0.25]);
  // Without `ext` the bar must go back to 0 as well as hide, or the 0.25 of the hero before would
  // remain in it.
  cell.dataSource = hero('张飞');
  expect(bar()).toEqual([false, 0]);
  // A maximum of 0 cannot be divided by, so the second pair counts: 30 of 100 gives 0.3.
  cell.dataSource = hero('张飞', { ext: { hpnow: 0, hpMax: 0, nowHP: 30, maxHP: 100 } });
  expect(bar()).toEqual([true, 0.3]);
});

test('attributes tell what the next step brings, and how far refining can raise them', () => {
  // The row answers to the records below with `order` 2 and `nor` 3. The limit they expect is 35,
  // from the last pair of `prob`; a value of 20 shows that limit, and 35 has reached it.
  sample(LSxilianTpl, { index: 1, order: 2, xltype: 3, attrtype: 1, prob: '10_50|35_1' });
  const cell = made('RTAbiCell');
  const { ui } = cell;
  const seen = (record: Rec<'RTAbiCell'>) => {
    cell.dataSource = record;
    return [ui.labNextAttr, ui.boxAddAttr, ui.maxval].map((part) => part.visible);
  };
  cell.width = 600;
  expect(seen({ type: 1, value: 100, nextValue: 130 })).toEqual([true, true, false]);
  expect([ui.labAttr.text, ui.labNextAttr.text, ui.labAddAttr.text]).toEqual(['100', '130', '+30']);
  // An equal next value is still shown, but a gain of 0 is not.
  expect(seen({ type: 1, value: 100, nextValue: 100 })).toEqual([true, false, false]);
  expect([seen({ type: 1, value: 20, order: 2, nor: 3 }), ui.maxval.text]).toEqual([[false, false, true], '[上限 35]']);
  expect([seen({ type: 1, value: 35, order: 2, nor: 3 }), ui.maxval.text]).toEqual([[false, false, true], '[已满]']);
});
test('what something is stands beside what it would be; a lock takes the place of the arrow', () => {
  const cell = made('NowAndNew');
  const { now, next, to, lock } = cell.ui;
  const seen = (record: Rec<'NowAndNew'>) => {
    cell.dataSource = record;
    // The third entry is false when `next` is hidden, and an empty text when it is shown without a
    // value, as with the plain words in the second record.
    return [now.ui.labName.text, now.ui.labAttr.text, next.visible && next.ui.labAttr.text, to.visible, lock.visible];
  };
  expect(seen({ now: { type: 1, value: 20 }, next: { type: 1, value: 30 } })).toEqual(['生命', '20', '30', true, false]);
  expect(seen({ now: '随机', next: '?', lock: { on: true, tap: () => {} } })).toEqual(['随机', '', '', false, true]);
  expect(seen({ now: { type: 1, value: 20 } })).toEqual(['生命', '20', false, false, false]);
});
test('in the narrowest column seven digits still tell what an upgrade brings', () => {
  const cell = made('RTAbiCell');
  const { ui } = cell;
  cell.width = 272;
  for (const type of [1, 999_999]) {
    cell.dataSource = { type, value: 1_234_567, nextValue: 2_345_678 };
    // A label may be wider than its words, so its right end is taken from `textWidth`; a box has
    // only its width.
    const ends = [ui.labAttr, ui.labNextAttr, ui.boxAddAttr].map((part) => part.x + (part instanceof Label ? part.textWidth : part.width));
    expect([ui.labNextAttr.visible, ui.boxAddAttr.visible, ui.labAddAttr.text]).toEqual([true, true, '+1111111']);
    // Sorting must change nothing: the value ends before the next value, and that before the gain.
    // The last end must also lie within the 272 of the column.
    expect(ends.toSorted((a, b) => a - b)).toEqual(ends);
    expect(ends[2]).toBeLessThanOrEqual(272);
  }
});
test('prices of any number of parts keep to the middle, whatever the cell has shown before', () => {
  const gold = { coinType: 1, cost: 3, have: 20 };
  const cell = made('CostHtml');
  const ends = (record: Rec<'CostHtml'>) => {
    cell.dataSource = record;
    const [line] = cell.children;
    // Each price is made of two visible children, hence the halving below. Hidden ones are left
    // over from longer records and must not count.
    const shown = line!.children.filter((part) => part.visible);
    const [first, last] = [shown[0]!, shown.at(-1)!];
    // The space left of the first child and right of the last one. Both are rounded, so a fraction
    // of a pixel does not tell them apart.
    return [shown.length / 2, first.toStage()[0], cell.width - last.toStage(last.width)[0]].map(Math.round);
  };
  // Nine prices come before the last single one, so eight have to disappear again. A left space of
  // at least 0, equal to the right one, also proves that nine still fit.
  for (const record of [[gold], [gold, gold], Array(9).fill(gold), [gold]]) {
    const [parts, before, after] = ends(record);
    expect([parts, before, before! >= 0]).toEqual([record.length, after, true]);
  }
});
test('a training bar grows to its new value', () => {
  const record = { type: 1, value: 100, max: 1000 };
  const bar = made('RTDragAbi', record);
  playEff(bar, 400);
  // Ten steps make 300 ms and bring the bar halfway from 100 to 400, which is 250. The twelve
  // steps after that run past the end, where the record itself must hold 400 too.
  for (let n = 0; n < 10; n++) clock.step(30);
  expect(bar.ui.labAttr.text).toBe('250/1000');
  for (let n = 0; n < 12; n++) clock.step(30);
  expect([bar.ui.labAttr.text, record.value, bar.ui.prog.value]).toEqual(['400/1000', 400, 0.4]);
});

test('a tap on a board asks for whoever stands there, but never for the player himself', () => {
  const QueryTarDetail = vi.fn();
  const OpenLay = vi.fn();
  fake('s_SomeMgr', { QueryTarDetail, ToPlatName: (name) => name });
  fake('LayObserv', { OpenLay });
  const cell = made('RankCell');
  const tap = (more: Partial<RankRecord>) => {
    cell.dataSource = { type: 1, rank: 2, szName: 'Tom9Lee', ...more };
    cell.tap?.({} as never);
  };
  // The id comes as `guid`, `onlyid` or `onlyId`, depending on the type of board. Seven taps make
  // four queries and one `OpenLay`, so at least two of them do neither; type 24 alone passes true.
  for (const more of [
    { guid: 7 },
    { guid: ME },
    { type: 25, guid: 7 },
    { type: 126, onlyid: 8 },
    { type: 124, onlyId: 9 },
    { type: 24, guid: 6 },
    { type: 4 },
  ])
    tap(more);
  expect(QueryTarDetail.mock.calls).toEqual([
    [7, false],
    [8, false],
    [9, false],
    [6, true],
  ]);
  // Rank 2 has a medal, which is why the label with the number is hidden.
  expect([OpenLay.mock.calls.length, cell.ui.name.text, cell.ui.labRank.visible]).toEqual([1, 'Tom9Lee', false]);
});
test('a list comes to rest on a cell; another is as wide as its records', () => {
  const stage = new Stage();
  const list = stage.add(
    set(new List<number>(), { horizontal: true, width: 500, height: 100, cellWidth: 200, make: () => new Node() as never }),
  );
  const fixed = set(new FixedList(), { scollerBound: 0 });
  fixed.attach(list);
  list.array = [1, 2, 3, 4, 5];
  list.selectedIndex = 0;
  const pushed = (by: number) => {
    list.scrollBar.push(by);
    list.scrollBar.release(0);
    for (let n = 0; n < 20; n++) clock.step(20);
    return [list.selectedIndex, list.scrollBar.value];
  };
  // Cells are 200 wide, and a push of 10 is enough to go on to the next one while 9 falls back.
  // From 200, a push of 240 reaches 440 and goes on to cell 3, but five cells in a width of 500
  // scroll no further than 500. A push of -10 from there rests on cell 2, at 400.
  expect([pushed(9), pushed(10), pushed(240), pushed(-10)]).toEqual([
    [0, 0],
    [1, 200],
    [3, 500],
    [2, 400],
  ]);
  const other = stage.add(
    set(new List<number>(), {
      width: 500,
      height: 100,
      cellWidth: 106,
      spaceX: 10,
      horizontal: true,
      make: () => new Node() as never,
    }),
  );
  const adapt = new AdaptList();
  adapt.attach(other);
  other.array = [1, 2, 3];
  clock.step();
  // Three cells of 106 with two gaps of 10 make 338. Four would need 454, so `maxW` holds the list
  // at 300.
  expect(other.width).toBe(338);
  adapt.maxW = 300;
  other.array = [1, 2, 3, 4];
  clock.step();
  expect(other.width).toBe(300);
});

test('a record of a fight has its heroes in line, and can be kept once', () => {
  // The six heroes take the places from 9 down to 4, so item 4 and item 9 are filled and item 0
  // stays empty.
  amend(TplFmtShape, { id: 1, name: '一字', fmts: '9|8|7|6|5|4' });
  // The test swaps functions of this object later on, so it is kept in a variable and not written
  // inside `fake`.
  const keeps = { hasCollect: () => false, CanAddFav: () => true, replay: vi.fn() };
  const p = start(() => ({ state: {} }));
  fake('s_Video', keeps);
  const id = rows(TblCard)[0]!.id;
  const card = Array.from({ length: 6 }, () => ({ tpl: { id } }));
  const side = { name: '甲', level: 9, card };
  const fight = {
    fightindex: 4,
    resulttype: 29,
    timetick: 9,
    rounds: 3,
    roundsmax: 20,
    winside: 0,
    leftPlayer: side,
    rightPlayer: { name: '', level: 1 },
  };
  const cell = made('VideoBox', fight);
  const { boxLeft, boxRight, btnCollect, btnLook } = cell.ui;
  const { ui } = boxLeft;
  expect([ui.item0.ui.icon.visible, ui.item4.ui.icon.visible, ui.item9.ui.icon.visible, ui.name.text, boxRight.ui.name.text]).toEqual([
    false,
    true,
    true,
    '甲',
    '首领',
  ]);
  // Reading what was sent clears it, so that the check at the end finds the two taps on
  // `btnCollect` and nothing from before.
  p.sent();
  btnCollect.tap?.({} as never);
  keeps.hasCollect = () => true;
  keeps.CanAddFav = () => false;
  // The same record is set again so that the cell takes up the changed answers. The button now
  // sends `opttype` 5 where it sent 4.
  cell.dataSource = fight;
  btnCollect.tap?.({} as never);
  btnLook.tap?.({} as never);
  expect([p.sent(), keeps.replay.mock.calls]).toMatchObject([
    [
      ['2.70', { opttype: 4 }],
      ['2.70', { opttype: 5 }],
    ],
    [[29, 4]],
  ]);
});

test('a button that is held acts over and over, and letting go of it is no tap', () => {
  const stage = new Stage();
  const [tap, downHandler] = [vi.fn(), vi.fn()];
  const finger = new Finger(stage);
  stage.add(set(new MDownBtn(), { width: 80, height: 80, tap, downHandler }));
  const press = (ms: number) => {
    finger.down(40, 40);
    for (let at = 0; at < ms; at += 50) clock.step(50);
    finger.up();
    return [tap.mock.calls.length, downHandler.mock.calls.length];
  };
  // The counts run on through both presses. The first, of 200 ms, is a tap; the second, of 1350
  // ms, calls `downHandler` four times and leaves the taps at 1.
  expect([press(200), press(1350)]).toEqual([
    [1, 0],
    [1, 4],
  ]);
});
