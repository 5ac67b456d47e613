/*
 * Checks when timers speak and fall silent, and how lengths and moments are written. The device's
 * time is tied to the engine's clock, so a timer's loop and the time it measures advance together,
 * and only as a case steps them.
 */
import { beforeEach, expect, test } from 'vitest';
import '#stand/rows/texts';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { serverTime } from '../logic/serverTime.ts';
import { GetNextDayTime, getOffTStr, lengthText, momentText, TimerMode, TimerOfSvr } from './TimerOfSvr.ts';

beforeEach(() => {
  clock.reset();
  device.now = () => clock.now;
});
/** A timer, and what it tells while so many milliseconds go by. */
function timer(mode: TimerMode) {
  const made = new TimerOfSvr(mode, true, '[mm]:[ss]');
  const told: string[] = [];
  made.ListenFun = (_, text) => told.push(text);
  const during = (ms: number) => {
    for (let gone = 0; gone < ms; gone += 100) clock.step(100);
    // Empties the list while returning it, so that a call gives only what was told during its own
    // span.
    return told.splice(0);
  };
  return { made, during };
}

test('a countdown is silent during its delay, and tells its end once', () => {
  const { made, during } = timer(TimerMode.Down);
  made.StartRun(2000, 2000, 1000);
  expect([during(1900), during(5000), made.IsWorking]).toEqual([[], ['00:02', '00:01', '00:00'], false]);
});
test('a count goes up from its start; started anew it is still one timer', () => {
  const { made, during } = timer(TimerMode.Up);
  made.StartRun(5000, 0, 1000);
  made.StartRun(59_000, 0, 1000);
  // `StartRun` tells its time at once, hence "00:05" and "00:59" before a step is made; the two
  // seconds then add one text each.
  expect(during(2000)).toEqual(['00:05', '00:59', '01:00', '01:01']);
  made.EndRun();
  expect(during(2000)).toEqual([]);
});
test('a listener may start the next countdown when one ends', () => {
  const { made, during } = timer(TimerMode.Down);
  let ends = 0;
  // The ends at 1000 and 2000 ms start another countdown; at 3000 `ends` reaches 3, and nothing
  // runs for the rest of the 9000.
  made.ListenFun = (left) => void (!left && ++ends < 3 && made.StartRun(1000, 0, 500));
  made.StartRun(1000, 0, 500);
  during(9000);
  expect([ends, made.IsWorking]).toEqual([3, false]);
});

test("moments and midnights are those of the server's zone", () => {
  const secs = (iso: string) => Date.parse(`${iso}+08:00`) / 1000;
  // At +08:00 this is 31 December, but in UTC still 23:05 of the 30th, so a day taken from UTC
  // would show.
  serverTime.now = secs('2023-12-31T07:05:09');
  expect([
    momentText('[yy].[momo].[dd] [hh]:[mm]:[ss] [h] [m] [s]', serverTime.now),
    lengthText('[hh]:[mm]:[ss]', -1),
    ...['[hh]:[mm]:[ss]', '[mm]:[ss]', '[s]秒', '[day]天[hh]小时'].map((pattern) => lengthText(pattern, 30 * 3600_000)),
  ]).toEqual(['2023.12.31 07:05:09 7 5 9', '00:00:00', '30:00:00', '1800:00', '108000秒', '1天06小时']);
  expect(GetNextDayTime(true)).toBe(secs('2024-01-01T00:00:00'));
  expect([59 * 60, 3600, 49 * 3600].map((ago) => getOffTStr(serverTime.now - ago))).toEqual(['59分钟前', '1小时前', '2天前']);
});
