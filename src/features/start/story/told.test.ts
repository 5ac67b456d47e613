/*
 * Plays the sample story on a campaign player, ends it through CheckPlayEnd, and expects that no
 * '7.12' was sent up to then and that lines is still empty after cut and settle.
 */
import { expect, test } from 'vitest';
import { campaign } from '#test/campaign';
import './index.ts';
import { JuQingField } from './JuQingField.ts';
import './story.stand.ts';

const STORY = 100;

test('a fight that is told has no result, also for whoever enters the game after it', () => {
  const p = campaign();
  const field = JuQingField.getMe();
  expect(field.play(STORY)).toBe(true);
  p.run(500);
  field.CheckPlayEnd();
  p.run(1500);
  const asked = p.sent().filter(([cmd]) => cmd === '7.12');
  p.cut(() => {});
  p.settle();
  expect([asked, p.lines]).toEqual([[], []]);
});
