/*
 * Plays the blind box window against its server side. The first test follows one box through
 * opening, refreshing and buying, and its steps build on each other. The second lets the event run
 * out and looks at the home icon and the window.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { PlatformInterface, ResUtils } from '#kit';
import { fake, play } from '#test/play';
import { blindBox } from './blindbox.stand.ts';
import { MgrMacBox } from './MgrMacBox.ts';

test('a box is opened, filled anew and bought once', () => {
  const p = play(MgrMacBox.getMe, blindBox);
  const names = () => p.ui.listItm.cells.map(({ ui: k }) => k.labName.text);
  p.open();
  expect(names().join('')).toBe('');
  // The spy has to be in place before the tap, because the effects start with the opening. Nine
  // places are filled, but effect 11177 may play just once.
  const effects = vi.spyOn(ResUtils, 'playSkEffect');
  p.tap(p.ui.btnDone);
  const gleams = effects.mock.calls.filter(([, effect]) => Number(effect) === 11177);
  expect([names()[0], p.ui.btnPack.label, gleams.length]).toEqual(['高级招募令', '￥30', 1]);
  effects.mockRestore();
  p.slowly(() => p.tap(p.ui.btnFresh));
  expect(p.ui.btnPack.disabled).toBe(true); // he has not seen what he would get
  p.settle();
  expect(p.lines.at(-1)).toBe('盲盒已刷新');
  const ordered = names().join();
  // While an order is pending, a refresh must not swap the items that are being paid for.
  const ordering = vi.spyOn(PlatformInterface.getMe(), 'isOrdering').mockReturnValue(true);
  p.step(1000);
  p.tap(p.ui.btnFresh);
  expect(names().join()).toBe(ordered); // he is paying for this one
  ordering.mockRestore();
  p.buy(9850);
  expect([p.ui.btnPack.label, p.ui.btnFresh.disabled]).toEqual(['已购买', true]);
});

// The icon has to go in both cases: it must not depend on the window being there to draw.
test.each(['open', 'closed'])('its icon goes as the event ends, with the window %s', (state) => {
  const SetButtonStateMainLay = vi.fn();
  fake('s_HDEntry', { SetButtonStateMainLay });
  const p = play(MgrMacBox.getMe, blindBox);
  const isOffered = () => SetButtonStateMainLay.mock.lastCall?.[1];
  if (state === 'open') p.open();
  expect(isOffered()).toBe(true);
  // Seven days in milliseconds, the whole run of the event.
  p.step(7 * 86_400_000);
  expect([isOffered(), p.mgr.isOpen]).toEqual([false, false]);
});
