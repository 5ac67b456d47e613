/*
 * Plays the scratch cards through the panels, with finger, lost link and change of day. booth()
 * sets up nearly all of it: an opened event, a given number of cards and a mocked prize window
 * whose calls can be counted. Most tests then compare what is seen with the tickets kept by the
 * simulated server, so p.state.length is the number of cards really used.
 */
import { expect, test, vi } from 'vitest';
import { CRedDot, GlobalData } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../system/role/index.ts';
import { MgrCardresult } from './MgrCardresult.ts';
import { MgrScrape } from './MgrScrape.ts';
import { MyNumbers } from './MyNumbers.ts';
import { PrizeLog, prizeDays } from './PrizeLog.ts';
import { scratch } from './scratch.stand.ts';

const TICKET = 57;
function booth(cards: number) {
  const OpenLay = vi.fn();
  const p = play(MgrScrape.getMe, scratch);
  const card = MgrCardresult.getMe();
  fake('LayGotEasy', { OpenLay });
  // Given before the panel opens, so the first drawing already knows the cards.
  p.player.give({ res: TICKET, cnt: cards });
  p.open();
  p.step(500);
  /** Presses the cover and draws the finger over it, and off it. */
  const rub = () => {
    // The finger works in stage coordinates, so the point on the cover is converted first.
    const [x, y] = card.ui.guaJiang.toStage(100, 100);
    p.finger.down(x, y);
    for (const way of [30, 90]) p.finger.move(x + way, y);
    // The answer arrives while the finger is still down. Lifting is left to the caller, who can
    // look at the state in between.
    p.settle();
    return () => p.finger.up();
  };
  return { ...p, OpenLay, card, rub };
}

test('the cover is rubbed off; it goes, and the prize is shown, when the finger is lifted, wherever that is', () => {
  const p = booth(2);
  p.tap(p.ui.btnGo);
  p.step(500);
  const lift = p.rub();
  const { guaJiang, myNums } = p.card.ui;
  // Five holes: the press at 100, one at 120 on the way to 130, then 140, 160 and 180 on the way
  // to 190. A hole comes every 20, counted from the last hole and not from the last finger
  // position.
  expect([guaJiang.visible, guaJiang.mask?.shapes.length, myNums.text, p.OpenLay.mock.calls.length]).toEqual([
    true,
    5,
    expect.stringMatching(/^【\d{8}】$/),
    0,
  ]);
  // Moves the finger far away before it is lifted, for the release must count there too.
  p.finger.move(5, 5);
  lift();
  expect([guaJiang.visible, p.OpenLay.mock.calls.length, p.state.length]).toEqual([false, 1, 1]);
  const [, how] = p.OpenLay.mock.calls[0] as [unknown, { again: { run: () => void } }];
  // One of the two cards is left, so running again lays out a new one, whole and without a hole.
  how.again.run();
  expect([guaJiang.visible, guaJiang.mask?.shapes]).toEqual([true, []]);
  p.step(500);
  // The second call lifts the finger at once. This uses the last card, so the next tap on btnGo
  // only brings the words of refusal.
  p.rub()();
  p.card.TurnOff();
  p.step(500);
  p.tap(p.ui.btnGo);
  expect([p.state.length, p.lines.at(-1), CRedDot.tipType('RedEm_GuaguaTip')]).toEqual([2, '刮刮卡不足', false]);
});

test('all numbers that have won today can be read, however many there are', () => {
  const p = booth(1);
  const now = Math.floor(GlobalData.SvrSecs);
  // Pushed by hand, since the simulated server draws only four numbers a day and six are needed
  // here.
  p.push('28.170', { state: 3, oaday: 1, endtime: now + 90_000, nextprizetime: now + 9000, prizenumber: [1, 2, 3, 4, 5, 6] });
  p.step(100);
  const { numList } = p.ui;
  // Only cells that lie wholly inside the list count, so a sixth number that is cut off would fail
  // the test.
  const inSight = numList.cells.filter(({ x, y, width, height }) => x + width <= numList.width && y + height <= numList.height);
  expect(inSight.map(({ ui }) => ui.rwdNumber.text).at(-1)).toBe('【00000006】');
});

test('after a lost link the next card lies there whole, as long as there is one', () => {
  const p = booth(2);
  const press = () => {
    p.finger.down(...p.card.ui.guaJiang.toStage(100, 100));
    p.finger.up();
    p.settle();
  };
  p.tap(p.ui.btnGo);
  p.step(500);
  p.cut(press);
  p.step(500);
  // The server has used one card though the prize was never shown. As another is left, a fresh
  // cover lies there.
  expect([p.state.length, p.card.ui.guaJiang.mask?.shapes]).toEqual([1, []]);
  p.cut(press);
  // Now no card is left, so the panel closes instead.
  expect([p.state.length, p.card.isOpen]).toEqual([2, false]);
});

test('the draw of the evening is told, own numbers and winners are listed by days', () => {
  const p = booth(1);
  p.tap(p.ui.btnGo);
  p.step(500);
  p.rub()();
  p.card.TurnOff();
  // The panel closes with the day and has to be opened again.
  p.nextDay();
  p.open();
  p.step(500);
  p.tap(p.ui.myNumber);
  // No card was scratched on the second day, yet it is listed, and before the first.
  expect(MyNumbers.getMe().ui.listTickets.cells.map(({ ui: k }) => k.labDay.text)).toEqual(['第二天', '第一天']);
  MyNumbers.getMe().TurnOff();
  p.step(500);
  p.tap(p.ui.btnRecord);
  // Day 1 has four winners and two locked places. Day 2 is still before its draw, so its first
  // place waits, while the sixth lies beyond the four prizes.
  const [first, second] = PrizeLog.getMe().ui.logList.array;
  expect([first?.slots.map(({ locked }) => locked), second?.slots[0]?.name, second?.slots[5]?.locked]).toEqual([
    [false, false, false, false, true, true],
    '虚位以待',
    true,
  ]);
  p.nextDay();
  expect([p.mgr.isOpen, PrizeLog.getMe().isOpen]).toEqual([false, false]);
});

test('after the last day nothing more is to be drawn; a prize without a winner stays locked', () => {
  const list = [{ number: 12, playerid: 0, name: '' }];
  // state is left out, so it is the day, 8 being past 7, that keeps today from being added.
  const told = { oaday: 8, todayprizenum: 3 } as Parameters<typeof prizeDays>[1];
  // Called for its setup alone: prizeDays reads the thresholds, and their six parts make the six
  // locked places.
  booth(0);
  expect(prizeDays([{ day: 1, list }], told).map(({ slots }) => slots.map(({ locked }) => locked))).toEqual([Array(6).fill(true)]);
});
