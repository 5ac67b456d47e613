import { expect, test, vi } from 'vitest';
import { EconomySrv, LayReturns } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { newHeroes as hub } from '../hubs/index.ts';
import './index.ts';
import { trial } from '../trial/trial.stand.ts';
import { ManagerCardPracGift } from './ManagerCardPracGift.ts';
import { MgrPreSell } from './MgrPreSell.ts';
import { newHeroes } from './newheroes.stand.ts';

/**
 * The cleared stages have to be set before the sync, which carries them to the client, and the
 * sync has to come before the window opens.
 */
function enter(kind: number) {
  const p = play(hub, newHeroes);
  p.player.me.of(trial).cleared = 13;
  p.sync();
  p.open(() => p.mgr.OpenType(34, kind));
  p.step(500);
  return p;
}
/** What he was asked to pay for. */
function payments() {
  // The order is caught here, so no payment starts. The returned function reads the calls afresh,
  // so it also sees orders made after it was handed out.
  const ordered = vi.spyOn(EconomySrv, 'gotoPrepay').mockReturnValue(true);
  return () => ordered.mock.calls.map(([{ id }]) => id);
}
const dots = (p: ReturnType<typeof enter>) => p.ui.listTab.array.filter((tab) => tab.dot).map((tab) => tab.tpl.name);

test('a pre-sale offers the next pack that the player may buy, and wants attention until he has looked', () => {
  const p = enter(70);
  const { ui } = MgrPreSell.getMe();
  const paid = payments();
  const offer = () => [ui.btnGet.label, ui.btnGet.disabled, ui.box1.dataSource?.got];
  const waits = () => [ui.box1, ui.box2, ui.box3].map(({ dataSource }) => dataSource?.can);
  // A buylog of 2 is bit 1, so day one is sold. After three logins days two and three are open,
  // and day two is offered at 6 * 2 = 12.
  p.push('28.94', { logindays: 3, buylog: 2 });
  expect(dots(p)).toContain('英雄预售');
  p.tap(ui.tabAddLogin.items[1]);
  // Drawing the sale marks the offered pack as seen, so day two no longer waits while day three
  // still does.
  expect([offer(), waits()]).toEqual([
    ['￥12', false, true],
    [false, false, true],
  ]);
  // Day five is still to come: its tile becomes the chosen one and the button shows 6 * 5 = 30,
  // but stays disabled.
  p.tap(ui.box5);
  const chosen = offer();
  // An unchanged buylog keeps the choice; only a changed one drops it.
  p.push('28.94', { logindays: 3, buylog: 2 }); // as after a lost link
  expect([offer(), chosen[0]]).toEqual([chosen, '￥30']);
  // Day three is open, so its tile asks first, and btnDone confirms. The choice stays on day
  // three, so btnGet orders 9403 again.
  p.tap(ui.box3);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(400);
  p.tap(ui.btnGet);
  expect(paid()).toEqual([9403, 9403]); // from its tile, and by the button
  // With two logins only day two can be bought, and it was seen before, so the dot goes.
  p.push('28.94', { logindays: 2, buylog: 2 });
  expect(dots(p)).not.toContain('英雄预售');
  // 6 is 2 + 4, so days one and two are sold. Nothing is open after two logins, and the offer
  // moves to day three, at 18 and disabled.
  p.push('28.94', { logindays: 2, buylog: 6 });
  expect(offer()).toEqual(['￥18', true, true]);
  const before = p.player.count(400_101);
  // The line of 9403 grants 10 * 3 = 30 of 400101.
  p.buy(9403);
  expect(p.player.count(400_101) - before).toBe(30);
});

test('chapter gifts open with the trial; only the free ones want attention', () => {
  const p = enter(102);
  const { ui } = ManagerCardPracGift.getMe();
  const paid = payments();
  const rows = () => ui.listRwd.cells.slice(0, 3).map(({ ui: k }) => [k.btnFree.disabled, k.btnRmb.disabled]);
  // With 13 stages cleared two chapters are finished, so the third row is shut on both buttons.
  expect(rows()).toEqual([
    [false, false],
    [false, false],
    [true, true],
  ]);
  p.tap(ui.listRwd.cell(0)?.ui.btnRmb);
  p.buy(paid().at(-1)!);
  p.settle();
  expect(rows()[0]).toEqual([false, true]);
  // Two free gifts are due, and each tap looks up the first row anew. The dot goes although the
  // pack of chapter two is still unsold.
  for (const _ of [1, 2]) p.tap(ui.listRwd.cell(0)?.ui.btnFree);
  expect(dots(p)).not.toContain('试炼礼包');
});
