/*
 * Runs countdowns on a clock that is stepped by hand and checks their labels, what they report and
 * the time they have left. Before each test the clock is reset and the device's time is tied to
 * it, so a step moves both. Tests that need the two to differ put their own device.now in place.
 */
import { beforeEach, expect, test } from 'vitest';
import { CommonColor } from '../../define/CommonColor.ts';
import { clock } from '../../engine/clock.ts';
import { Label } from '../../engine/controls.ts';
import { device } from '../../engine/device.ts';
import { serverTime } from '../../logic/serverTime.ts';
import { Countdown, LeftStr } from './Countdown.ts';

beforeEach(() => {
  clock.reset();
  device.now = () => clock.now;
});

test('time left runs out once; time gone by goes on until it is stopped', () => {
  const label = new Label();
  const told: number[] = [];
  const left = new Countdown(
    () => [label, undefined],
    LeftStr,
    (ms) => told.push(ms),
  );
  const after = (ms: number) => {
    clock.step(ms);
    return label.text;
  };
  left.run(61_000);
  // Seconds are cut, not rounded: 59 500 ms left reads 59 seconds. The step of 70 000 goes past
  // the end and empties the label.
  expect([label.text, after(1500), after(70_000), after(5000)]).toEqual(['01分钟01秒', '59秒', '', '']);
  // The callback hears the start, the first step and then 0; the last step adds nothing.
  expect(told).toEqual([61_000, 59_500, 0]);
  const gone = new Countdown(() => [label], { steps: [[0, '[hourhour]:[mm]:[ss]']] });
  gone.runUp();
  expect([label.text, after(90_000)]).toEqual(['00:00:00', '00:01:30']);
  // Starts at 24 hours gone by. Stopping keeps the text, and hours do not wrap to 00.
  gone.runUp(86_400_000);
  gone.stop();
  expect(after(1000)).toBe('24:00:00');
});

test("the server's days end in its own zone", () => {
  const timer = new Countdown(() => [], LeftStr);
  const hours = (run: () => void) => {
    run();
    return timer.left / 3_600_000;
  };
  // Nine in the evening on the device would leave 3 hours; the 0 shows that its time is not used
  // instead.
  device.now = () => new Date(2024, 0, 10, 21).getTime();
  expect(hours(() => timer.runToMidnight())).toBe(0); // before the server has told its time
  // The server's time is in seconds. From 18:00 at +08:00 there are 6 hours to midnight, and one
  // more day makes 30.
  serverTime.now = Date.parse('2024-01-10T18:00+08:00') / 1000;
  expect([() => timer.runToMidnight(), () => timer.runToMidnight(1)].map(hours)).toEqual([6, 30]);
});

test('time goes by also while the page sleeps, but not what the client itself gives the player', () => {
  const label = new Label();
  new Countdown(() => [label], { ...LeftStr, before: '剩余 ', late: 3_600_000 }).run(3_600_000);
  const before = label.color;
  const given = new Countdown(() => [], LeftStr);
  given.rests = () => false;
  given.run(20_000);
  // The device jumps 3 000 000 ms ahead while the clock moves 1000. The first countdown has 599
  // 000 ms left, below its late limit, hence the other colour; the one whose rests gives false
  // loses just the 1000.
  device.now = () => clock.now + 3_000_000;
  clock.step(1000);
  expect([label.text, before, label.color]).toEqual(['剩余 09分钟59秒', '', CommonColor.CC_Lianghong]);
  expect(given.left).toBe(19_000);
});
