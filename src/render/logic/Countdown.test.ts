/*
 * Steps the engine clock by hand and reads the label after each step, first for a countdown, then
 * for two runs that count up.
 */
import { beforeEach, expect, test } from 'vitest';
import { clock } from '../../engine/clock.ts';
import { Label } from '../../engine/controls.ts';
import { Countdown, LeftStr } from './Countdown.ts';

beforeEach(() => clock.reset());

test('time left runs out once; time gone by goes on until it is stopped', () => {
  const label = new Label(),
    told: number[] = [],
    left = new Countdown(
      () => label,
      LeftStr,
      (ms) => told.push(ms),
    ),
    after = (ms: number) => {
      clock.step(ms);
      return label.text;
    };
  left.run(61_000);
  expect([label.text, after(1500), after(70_000), after(5000)]).toEqual(['01分钟01秒', '59秒', '', '']);
  // The step of 70 s overshoots the 59.5 s left, so 0 is told once and the later 5 s add no call.
  expect(told).toEqual([61_000, 59_500, 0]);
  const gone = new Countdown(() => label, { steps: [[0, '[hourhour]:[mm]:[ss]']] });
  gone.runUp();
  expect([label.text, after(90_000)]).toEqual(['00:00:00', '00:01:30']);
  gone.runUp(86_400_000);
  gone.stop();
  expect(after(1000)).toBe('24:00:00');
});
