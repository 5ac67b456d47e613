import { expect, test } from 'vitest';
import { CRedDot, GlobalData, net } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { MgrRedPack } from './MgrRedPack.ts';
import { MgrRedPackRain } from './MgrRedPackRain.ts';
import { packets } from './packets.stand.ts';
import { rainAt } from './schedule.ts';

/** A day in UTC+8. */
const at = (time: string) => Date.parse(`2026-03-05T${time}:00+08:00`) / 1000;
// Both ends matter: at 12:30 sharp the morning rain is over, at 20:00 sharp the evening one runs.
// At 21:00 both of the day are past, so the next is noon tomorrow, written as 36:00 from this
// midnight.
test.each([
  ['00:10', false, true, '12:00'],
  ['12:10', true, true, '12:30'],
  ['12:30', false, false, '20:00'],
  ['20:00', true, false, '20:30'],
  ['21:00', false, true, '36:00'],
])('at %s it rains or will rain', (now, runs, isAM, until) => {
  play(MgrRedPack.getMe, packets);
  // Split by hand because 36:00 is no time of day that Date.parse could read.
  const [hours = 0, minutes = 0] = until.split(':').map(Number);
  expect(rainAt(at(now))).toEqual({ runs, isAM, until: at('00:00') + hours * 3600 + minutes * 60 });
});

function rain() {
  const p = play(MgrRedPack.getMe, packets);
  const game = MgrRedPackRain.getMe();
  const start = () => {
    p.open();
    p.step(500);
    p.tap(p.ui.btnPlay);
    for (let n = 0; n < 5; n++) p.step(1000);
    p.sent();
  };
  p.state.always = true;
  p.sync();
  // Looks into the box afresh at each call, so a press goes to whichever packet comes first then.
  const packet = () => game.ui.boxHb.children[0];
  return Object.assign(p, { game, start, packet, handedIn: () => p.sent().filter(([cmd]) => cmd === '28.137') });
}
test('packets that are touched are caught; when the rain is over they are handed in, once', () => {
  const p = rain();
  expect(CRedDot.tipType('RedEm_HB1')).toBe(true);
  p.start();
  p.packet()?.emit('press', undefined as never);
  p.packet()?.emit('press', undefined as never);
  expect(p.game.ui.labHongbaoCnt.text).toBe('2 / 30');
  // Sixty steps of 500 ms let 30 seconds pass, after which the game must have closed by itself.
  for (let n = 0; n < 60; n++) p.step(500);
  expect([p.game.isOpen, p.handedIn()]).toMatchObject([false, [['28.137', { hbnum: 2, step: true }]]]);
  expect([p.ui.btnPlay.disabled, CRedDot.tipType('RedEm_HB1')]).toEqual([true, false]);
});
test('who closes the window before the server has answered takes part all the same', () => {
  const p = rain();
  p.open();
  p.step(500);
  p.finger.down(...p.ui.btnPlay.toStage(50, 30));
  p.finger.up();
  // Turned off before settle, so the answer finds the window closed.
  p.mgr.TurnOff();
  p.settle();
  expect(p.game.isOpen).toBe(true);
});
test('what was caught while the link was lost goes out when it is back', () => {
  const p = rain();
  const { isUp } = net;
  p.start();
  p.packet()?.emit('press', undefined as never);
  net.isUp = () => false;
  p.game.TurnOff();
  expect(p.handedIn()).toEqual([]);
  // The link has to be up again before 2.47 is pushed, as the catch is expected to go out on that
  // message.
  net.isUp = isUp;
  p.push('2.47');
  p.settle();
  expect(p.handedIn()).toMatchObject([['28.137', { hbnum: 1, step: true }]]);
});
test('whose answer to 抢红包 is lost with the link takes part all the same, and his catch goes out until the server has it', () => {
  const p = rain();
  const { write } = net;
  p.open();
  p.step(500);
  p.cut(() => p.tap(p.ui.btnPlay));
  expect(p.game.isOpen).toBe(true);
  for (let n = 0; n < 5; n++) p.step(1000);
  p.packet()?.emit('press', undefined as never);
  net.write = () => {}; // nobody hears it
  p.game.TurnOff();
  net.write = write;
  const before = GlobalData.CoinRes.YB;
  // The link is cut twice more. Two hand-ins are expected in the list, but YB may rise by 10 only
  // once.
  for (const _ of [1, 2]) {
    p.cut(() => {});
    p.settle();
  }
  expect([p.handedIn().length, GlobalData.CoinRes.YB - before, p.game.isOpen]).toEqual([2, 10, false]);
});
