import { expect, test, vi } from 'vitest';
import { ButtonIdDefine, DAY, GlobalRef, set } from '#kit';
import { fights } from '#stand/fights';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import '../../battles/results/index.ts';
import { challengeBook } from './book.stand.ts';
import { MgrFightBook } from './MgrFightBook.ts';

const BID = ButtonIdDefine;
/**
 * State is set before `sync` and `open`, so the window opens on it. `icons` keeps the last on or
 * off told for each button id.
 */
function start(round = 1, done = 0) {
  const SetButtonStateMainLay = vi.fn();
  const icons = new Map<number, boolean>();
  SetButtonStateMainLay.mockImplementation((id: number, on: boolean) => icons.set(id, on));
  fake('s_HDEntry', { SetButtonStateMainLay, HideByOrder: () => {} });
  const p = play(MgrFightBook.getMe, challengeBook);
  p.player.recruit(heroId(1003, 5), { lev: 10 });
  set(p.state, { round, done });
  p.sync();
  p.open();
  // A cleared chapter gets a mark: `1! 2` means that 1 is done and 2 is not.
  const chapters = () => p.ui.listBoss.array.map(({ tpl, done: cleared }) => `${tpl.chapter}${cleared ? '!' : ''}`).join(' ');
  return Object.assign(p, { icons, chapters });
}
test.each([
  ['begins with two bosses', 1, 0, '1 2', '1'],
  ['goes on with the others', 1, 2, '3 4 5', '3'],
  ['has all of them later', 2, 1, '1! 2 3 4 5', '2'],
  ['hides the last one from the slow', 3, 0, '1 2 3 4', '1'],
])('the book %s', (_, round, done, all, next) => {
  const p = start(round, done);
  expect([p.chapters(), String(p.ui.listBoss.selectedItem?.tpl.chapter), p.ui.btnChlg.disabled]).toEqual([all, next, false]);
});

test('a boss is fought, the next one follows, and who was quick meets a hidden one', () => {
  const p = start(3, 3);
  // Exactly one day after the round began still counts as quick; the test below adds one second,
  // and the hidden boss stays away.
  const quick = { itemid: 4, itemcount: p.state.began + DAY };
  p.player.me.of(fights).won = true;
  p.sent();
  p.tap(p.ui.btnChlg);
  p.step(500);
  // The request alone leaves the count at 3; it is 4 once the fight is played and its results are
  // closed.
  expect([p.sent().map(([cmd]) => cmd), p.state.done]).toEqual([['9.37'], 3]);
  p.mgr.field.CheckPlayEnd();
  p.settle();
  p.cut(() => {});
  p.settle();
  const reads = GlobalRef.LayJieSuan2.isOpen;
  GlobalRef.LayJieSuan2.TurnOff();
  p.settle();
  expect([reads, p.state.done, p.mgr.isOpen]).toEqual([true, 4, true]);
  set(p.state, { done: 4, log: [{ ...quick, itemcount: quick.itemcount + 1 }] });
  p.sync();
  p.settle();
  expect([p.mgr.hidden, p.mgr.next, p.icons.get(BID.BID_TiaoZhanShu)]).toEqual([undefined, undefined, true]);
  set(p.state, { log: [quick] });
  p.sync();
  p.settle();
  expect([p.mgr.next?.chapter, p.icons.get(BID.BID_TiaoZhanShu), p.icons.get(BID.BID_CHLG2)]).toEqual([5, false, true]);
});

test('the round runs out, and its window closes', () => {
  const p = start(2);
  expect(p.ui.labTime.text).toBe('3天00小时');
  // Three days less 49 hours leave 23 hours, or a little less, hence the loose pattern.
  p.step((2 * DAY + 3600) * 1000);
  expect(p.ui.labTime.text).toMatch(/^2[23]:/);
  p.step(23 * 3600 * 1000);
  p.step(1000);
  expect(p.mgr.isOpen).toBe(false);
});
