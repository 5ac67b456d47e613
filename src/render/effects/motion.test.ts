/*
 * Checks by hand-driven clock steps that typed text and shaken nodes end up where they should,
 * even when cut short.
 */
import { expect, test, vi } from 'vitest';
import { clock } from '../../engine/clock.ts';
import { Html, Label } from '../../engine/controls.ts';
import { html } from '../../engine/markup.ts';
import { Stage } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { typeOut } from '../windows/typing.ts';
import { TweenForYY } from './TweenForYY.ts';

test('a text writes itself, or is there at once when the player cannot wait', () => {
  const label = new Label();
  const rich = set(new Html(), { width: 300 });
  const done = vi.fn();
  typeOut(label, '三国', done);
  const texts = Array.from({ length: 9 }, () => {
    clock.step();
    return label.text;
  });
  expect([texts.join(), done.mock.calls.length]).toEqual([',,三,三,三,三国,三国,三国,三国', 1]);
  const hurry = typeOut(rich, html`<span color='#ff0000'>赤</span>壁`, done);
  expect(rich.content.runs.map((r) => r.text)).toEqual(['赤']);
  // Without a further step this adds the plain rest as a second run, and calls `done` once more.
  hurry();
  expect([rich.content.runs.length, done.mock.calls.length]).toEqual([2, 2]);
});

test('however often it is shaken, it comes back to its place', () => {
  const node = new Stage().add(new Label());
  node.x = 10;
  TweenForYY.shake(node, { x: 30, y: 0 }, 300);
  clock.step(20);
  // Comes within the first 30 ms, on the way out. The node is put back to 10 before its place is
  // noted again; otherwise it would settle off its place.
  TweenForYY.shake(node, { x: 30, y: 0 }, 300);
  for (let n = 0; n < 30; n++) clock.step(16);
  expect(node.x).toBe(10);
});
