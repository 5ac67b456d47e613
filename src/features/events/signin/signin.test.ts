import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { EconomySrv } from '#kit';
import { events } from '#stand/events';
import { play } from '#test/play';
import { newHeroes } from '../hubs/index.ts';
import { ManagerHefuSignIn } from './ManagerHefuSignIn.ts';
import './index.ts';
import './signin.stand.ts';

/**
 * The id is 9300 + 342 + 1: the base of the goods, the event's mainID and the first day.
 */
const FIRST_DAY = 9643;
test('days are claimed on one page and bought on the other, each with its banner; taken ones come last', () => {
  const p = play(newHeroes, events);
  // On the second day two days are open, so day 2 can be claimed while day 1 is left waiting.
  p.nextDay();
  p.open(() => p.mgr.OpenType(34, 151));
  const { ui } = ManagerHefuSignIn.getMe();
  const shown = () => {
    const { array: days, scrollBar } = ui.listDays;
    scrollBar.value = 0;
    return [days[0]?.day, days.findIndex(({ got }) => got), ui.imgAD.skin.split('/').at(-1)];
  };
  expect(shown()).toEqual([1, -1, 'img_mrdl.jpg']);
  p.tap(ui.listDays.cell(1)?.ui.btnDone);
  expect([...shown(), ui.listDays.array[6]?.day]).toEqual([1, 6, 'img_mrdl.jpg', 2]);
  ui.tabType.selectedIndex = 1;
  expect(shown()).toEqual([1, -1, 'img_xsth.jpg']);
  // The mock shows which goods are ordered without starting a payment; the purchase itself follows
  // with p.buy.
  const ordered = vi.spyOn(EconomySrv, 'gotoPrepay').mockReturnValue(true);
  p.settle();
  p.tap(ui.listDays.cell(0)?.ui.btnDone);
  expect(ordered.mock.lastCall?.[0].id).toBe(FIRST_DAY);
  p.buy(FIRST_DAY);
  p.settle();
  expect(shown()).toEqual([2, 6, 'img_xsth.jpg']);
});
