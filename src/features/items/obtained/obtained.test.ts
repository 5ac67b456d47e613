import { expect, test } from 'vitest';
import { TblItem } from '#gen/tables';
import { GlobalData, LayGotItm } from '#kit';
import { sample } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { play } from '#test/play';
import { LayGotEasy } from './LayGotEasy.ts';

import { TipBagFull } from './TipBagFull.ts';
import { TipsCPChange } from './TipsCPChange.ts';

// Item 3 does not stack, so 800 of them take 800 slots and fill the bag in the test of the mail.
sample(TblItem, { id: 1, name: '回春丹' }, { id: 2, name: '密信', type: 31 }, { id: 3, name: '木剑', overlapCount: 1 });
/** Frames go by. */
function pass(p: { step(ms: number): unknown }, ms: number) {
  // Whole frames only, so the time is rounded up: 250 ms make nine steps, or 270 ms.
  for (let t = 0; t < ms; t += 30) p.step(30);
}
/**
 * Separate entries of one piece each, not one entry of n: seven and two make nine rows below.
 */
const won = (n: number, id = 1) => Array.from({ length: n }, () => ({ id, cnt: 1 }));

test('things come to sight one by one, and whatever is won meanwhile along with them', () => {
  const p = play(LayGotItm.getMe, player);
  p.mgr.OpenLay(won(7));
  pass(p, 250);
  const seen = p.ui.listRwd.array.length;
  p.mgr.OpenLay(won(2, 3));
  pass(p, 1000);
  expect([seen, p.ui.listRwd.array.length]).toEqual([3, 9]);
  // The view goes without TurnOff, and still the next opening must start from an empty list.
  p.mgr.view?.remove(); // as when one of them has led to a shop
  p.mgr.OpenLay(won(1));
  expect(p.ui.listRwd.array.length).toBe(1);
  p.mgr.TurnOff();
  p.mgr.OpenLay(won(1));
  expect(p.ui.listRwd.array.length).toBe(1);
});

test.each([LayGotItm, LayGotEasy])('doing it again comes before the end, and once: %o', (Popup) => {
  const p = play<LayGotItm | LayGotEasy, Player>(Popup.getMe, player);
  const did: string[] = [];
  p.mgr.OpenLay(won(1), { again: { label: '再来', run: () => did.push('again') }, closed: () => did.push('closed') });
  // This opening brings no `again` of its own and must not take away the one on offer.
  p.mgr.OpenLay(won(1)); // a gift comes in between
  p.step(400);
  p.tap(p.ui.btnAgain);
  // The second tap must fail, or a double tap would do the paid thing twice.
  expect(() => p.tap(p.ui.btnAgain)).toThrow();
  expect(did).toEqual(['again', 'closed']);
});

test('whoever waits for the end of a popup is told also when a newer one took its place', () => {
  const p = play(LayGotEasy.getMe, player);
  const ended: string[] = [];
  for (const name of ['first', 'second']) p.mgr.OpenLay(won(1), { closed: () => ended.push(name) });
  // The second opening has replaced the first, but neither caller is told before the popup closes.
  expect(ended).toEqual([]);
  p.mgr.TurnOff();
  // One more round without a callback shows that the earlier two are not called again.
  p.mgr.OpenLay(won(1));
  p.mgr.TurnOff();
  expect(ended).toEqual(['first', 'second']);
});

test('more of what is in sight already is told with it', () => {
  const p = play(LayGotItm.getMe, player);
  for (const cnt of [100, 200, 300]) {
    p.mgr.OpenLay([{ id: 1, cnt }]);
    pass(p, 250);
  }
  expect(p.ui.listRwd.array.map(({ info }) => info.dwCount)).toEqual([600]);
});
test('what many mails bring is told once of each thing', () => {
  const p = play(LayGotEasy.getMe, player);
  // Both shapes of record go in together: 300 times 20 makes 6000 of item 1, and 300 times 1 makes
  // 300 of item 3.
  for (let n = 0; n < 300; n++)
    p.mgr.OpenLay([
      { itemid: 1, itemcount: 20 },
      { id: 3, cnt: 1 },
    ]);
  expect(p.ui.listLay.array.map(({ info }) => [info.dwBaseId, info.dwCount])).toEqual([
    [1, 6000],
    [3, 300],
  ]);
});

test('what was won waits while a scene plays, but not for ever', () => {
  const p = play(LayGotEasy.getMe, player);
  p.mgr.asyncWait();
  p.mgr.OpenLay(won(1));
  expect(p.mgr.isOpen).toBe(false);
  p.mgr.asyncWait(false);
  expect(p.mgr.isOpen).toBe(true);
  p.mgr.TurnOff();
  p.step(500);
  p.mgr.asyncWait();
  // Nobody ends this second wait; once 5100 ms have gone by, it no longer holds back the gain
  // opened last.
  p.step(5100);
  p.mgr.OpenLay(won(1, 2)); // the task tells of these
  expect(p.mgr.isOpen).toBe(false);
  p.mgr.OpenLay(won(1));
  expect(p.mgr.isOpen).toBe(true);
});

test.each([LayGotItm, LayGotEasy])('what waited longer than its lock is shown when the scene has ended: %o', (Popup) => {
  const p = play<LayGotItm | LayGotEasy, Player>(Popup.getMe, player);
  p.mgr.asyncWait();
  p.mgr.OpenLay(won(1));
  p.step(5100);
  p.mgr.asyncWait(false);
  expect(p.mgr.isOpen).toBe(true);
});

test('the light popup shows ten draws and what comes along at once, and its words', () => {
  const p = play(LayGotEasy.getMe, player);
  p.mgr.OpenLay(won(11));
  p.step(800);
  // A `max` of 0 means that all eleven fit without scrolling; five more make the list overflow,
  // and it must then stand at its end.
  expect([p.ui.listLay.scrollBar.max, p.ui.htmlDesc.visible]).toEqual([0, false]);
  p.mgr.OpenLay(won(5, 3), { desc: '合成失败' });
  p.step(2000);
  expect([p.ui.imgTitle.visible, String(p.ui.htmlDesc.html)]).toEqual([false, '合成失败']);
  const { value, max } = p.ui.listLay.scrollBar;
  expect([value > 0, Math.round(value)]).toEqual([true, Math.round(max)]);
});

test('what finds no room in the bag is shown as sent by mail', () => {
  const p = play(TipBagFull.getMe, player);
  p.player.give({ id: 3, cnt: 800 });
  p.settle();
  // The 800 have just fitted, so there is nothing to tell yet.
  expect(p.mgr.isOpen).toBe(false);
  p.player.give({ id: 3, cnt: 2 });
  p.settle();
  p.player.give({ id: 3, cnt: 1 }); // while nobody has read of the others
  p.settle();
  expect([p.ui.listItems.array, GlobalData.GetBag.usedGrid]).toEqual([[{ id: 3, cnt: 3 }], 800]);
});

test('power counts up, and the banner goes by itself', () => {
  const p = play(TipsCPChange.getMe, player);
  // Times add up from call to call: the four readings below fall at 300, 600, 2100 and 2610 ms.
  const at = (ms: number) => {
    pass(p, ms);
    return [p.ui.labCurCP.text, p.ui.boxAddCP.visible, p.mgr.isOpen];
  };
  p.mgr.showCPChange(1000, 1600);
  // Half of the 600 ms count gives 1000 + 300. The gain then waits 600 ms and rises for 600, the
  // banner rests until 2200 and has faded by 2500, between the last two readings.
  expect([at(300), at(300), at(1500), at(500)]).toEqual([
    ['1300', false, true],
    ['1600', true, true],
    ['1600', true, true],
    ['1600', true, false],
  ]);
  p.mgr.showCPChange(1600, 1700);
  // The fade has left alpha at 0, so opening must set it back to 1.
  expect([at(300), p.mgr.view?.alpha, p.mgr.view?.mouseEnabled]).toEqual([['1650', false, true], 1, false]);
});
