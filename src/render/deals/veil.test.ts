/*
 * Runs taps against a server that stays silent and checks, as the clock is stepped on, when the
 * veil keeps a second button out of reach. Each test builds its own shop and, where news is
 * needed, pushes it by hand. The checks sit around the veil's limits: 500 ms until it falls, 300
 * more until the gears show, and 300 after the answer until it lifts.
 */
import { expect, test } from 'vitest';
import { Button, Cmd, layers, sendOnce, set, stage, TipBox } from '#kit';
import { start } from '#test/play';
import { askOnce } from './sendOnce.ts';

/** A button that buys; nobody answers it until a test does. */
function shop() {
  const p = start(() => ({ state: {}, on: { '8.1': () => undefined } }));
  const tap = () => void sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }, 'shelf');
  const go = set(layers.main.add(new Button()), { width: 200, height: 80, tap });
  const other = set(layers.main.add(new Button()), { y: 500, width: 200, height: 80 });
  // Hits the middle of the 200 by 80 button in stage coordinates, so a veil lying above it turns
  // this false.
  const reaches = () => stage.hit(...other.toStage(100, 40)) === other;
  return { ...p, go, reaches, answer: () => p.push('2.6', { maincmd: 4, subcmd: 18 }) };
}

test('while the answer to a tap is late no other reaches the game, until he has seen what came of it', () => {
  const p = shop();
  p.tap(p.go);
  p.step(450);
  expect([p.reaches(), p.sent().length]).toEqual([true, 1]);
  p.step(50);
  expect([p.reaches(), p.sent()]).toEqual([false, [['8.1', {}]]]);
  p.step(400);
  const veil = layers.mainMask.child('veil');
  expect(veil?.children.length).toBe(1); // the gears
  p.answer();
  p.step(250);
  expect([p.reaches(), veil?.children.length]).toEqual([false, 0]);
  p.step(350);
  expect([p.reaches(), layers.mainMask.children]).toEqual([true, []]);
});

test('whatever has become of the answer, nobody is kept out for more than three seconds', () => {
  const p = shop();
  p.tap(p.go);
  p.step(500);
  // These 29 steps make 2900 ms under the veil. It gives way at 2700 and lifts 300 later, at 3000,
  // so the 150 still to come cross the limit.
  for (let ms = 0; ms < 2900; ms += 100) p.step(100);
  expect(p.reaches()).toBe(false);
  p.step(150);
  expect(p.reaches()).toBe(true);
});

test.each([
  ['a mere question', () => askOnce('4.19', { dwGoodsID: 1, nCount: 1 })],
  ['what another server does, once the own one is done with it', () => sendOnce(Cmd.ladder, { querytype: 1 })],
])('%s keeps no tap away', (_, tap) => {
  const p = shop();
  p.go.tap = () => void tap();
  p.tap(p.go);
  p.step(60);
  p.push('8.2');
  p.step(600);
  expect(p.reaches()).toBe(true);
});

test('what goes out by itself is not waited for; news that may be the answer put the veil off', () => {
  const p = shop();
  sendOnce('4.19', { dwGoodsID: 1, nCount: 1 });
  p.step(900);
  expect(p.reaches()).toBe(true);
  p.answer();
  p.go.tap = () => void sendOnce(Cmd.buyGuildBossAttempt, {});
  p.tap(p.go);
  p.step(400);
  p.push('6.45', {});
  p.step(100);
  p.step(450);
  // Now 950 ms after the tap and still free: the news at 400 began the wait of 500 anew, and it
  // ends before 1050.
  expect(p.reaches()).toBe(true);
  p.step(100);
  expect(p.reaches()).toBe(false);
});

test('the yes of a question that was opened meanwhile counts once nothing more can come of the first request', () => {
  const p = shop();
  const buy = () => void sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }, 'shelf');
  let box: ReturnType<typeof TipBox.STip>;
  p.go.tap = () => (box = TipBox.STip('?', buy));
  buy();
  p.step(5000);
  p.tap(p.go);
  p.step(6000);
  // Emptied so that only what the confirming tap itself brings up is counted.
  p.lines.length = 0;
  p.tap(box!.ui.btnConfirm);
  expect([p.sent().filter(([cmd]) => cmd === '4.19').length, p.lines]).toEqual([2, []]);
});
