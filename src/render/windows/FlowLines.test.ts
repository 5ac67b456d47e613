/*
 * Calls showLine and then looks at the notices that boxMsgText holds: how many there are, in which
 * order, and where they stand. The clock is not stepped, so no notice fades away during a test.
 */
import { beforeEach, expect, test } from 'vitest';
import '#test/play';
import { resetAll } from '#test/reset';
import { Html, type Node } from '../../engine/controls.ts';
import { showLine } from './FlowLines.ts';
import { layers } from './MgrStage.ts';

beforeEach(resetAll);

test('after many notices without a frame between them, the newest few stand on the screen', () => {
  // From the eleventh on, each notice ends the oldest one, so 290 to 299 are left, oldest first
  // among the children.
  for (let n = 0; n < 300; n++) showLine(String(n));
  const lines = [...(layers.alert.child('boxMsgText')?.children ?? [])];
  const texts = lines.map((line) => String(line.children.find((c) => c instanceof Html)?.html));
  expect(texts.map((text) => text.replace(/<[^>]*>/g, ''))).toEqual(Array.from({ length: 10 }, (_, n) => String(290 + n)));
});

test('a notice that is longer than the stage is wide goes on in the next line, and pushes older ones further up', () => {
  showLine('恭喜');
  showLine('甲'.repeat(90));
  const [old, long] = (layers.alert.child('boxMsgText')?.children ?? []) as [Node, Node];
  const words = long.children.find((c) => c instanceof Html);
  // All 90 characters must still be there: wrapping may not cut any off.
  expect(words?.content.runs.map((r) => r.text).join('')).toBe('甲'.repeat(90));
  // Lines are anchored at their middle, so half the height is added or taken away to compare the
  // old one's lower edge with the new one's upper edge.
  expect([long.width <= layers.alert.width, old.y + old.height / 2 < long.y - long.height / 2]).toEqual([true, true]);
});
