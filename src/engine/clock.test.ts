/*
 * Steps the clocks by hand and checks when timers, deferred calls and tweens run, and in what
 * order. Callbacks made by `say` write to `told`, `frames` moves the general clock on by 16 ms a
 * frame unless given another length, and the tests compare what was written or where a target
 * stands. The general clock and `told` are shared, so both are emptied before each test, and the
 * fault handler that one test replaces is put back after each.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { clock, combatTimer, physicsTimer, scriptTimer } from './clock.ts';
import { arriving, back, curveOf, type Ease } from './ease.ts';
import { faults } from './faults.ts';

const told: string[] = [];
/**
 * Each call makes a new function, so a test that needs the same function twice has to keep it, as
 * `hide` and `draw` do.
 */
const say = (what: string) => () => void told.push(what);
const owner = {};
const frames = (count: number, ms = 16) => {
  for (let n = 0; n < count; n++) clock.step(ms);
};
const { tell } = faults;
beforeEach(() => {
  clock.reset();
  told.length = 0;
});
afterEach(() => {
  faults.tell = tell;
});

test('a timer replaces one of the same owner and function, or key, unless told not to', () => {
  const hide = say('hide');
  clock.once(20, owner, hide);
  clock.once(40, owner, hide);
  clock.once(40, {}, hide);
  clock.once(20, owner, say('a'), { key: 'blink' });
  clock.once(30, owner, say('b'), { key: 'blink' });
  clock.once(50, owner, hide, { beside: true });
  // After 32 ms only `b` is due, as it took the place of `a`. By 64 ms `hide` has run three times:
  // for `owner` at 40, for the other owner at 40, and at 50 for the one set beside.
  frames(2);
  expect(told).toEqual(['b']);
  frames(2);
  expect(told).toEqual(['b', 'hide', 'hide', 'hide']);
});

test('timers run by time or by frames, at most once a frame, until their owner is cleared', () => {
  clock.loop(100, owner, say('100 ms'));
  clock.loopFrames(3, owner, say('3 frames'));
  clock.onceInFrames(2, owner, say('frame 2'));
  frames(7);
  expect(told).toEqual(['frame 2', '3 frames', '3 frames', '100 ms']);
  // One frame of 1000 ms spans ten periods of the loop, yet it runs once. The loop by frames is
  // silent, since this is frame 8 and it is due at 9.
  frames(1, 1000);
  expect(told.slice(4)).toEqual(['100 ms']);
  clock.clear(owner);
  frames(9);
  expect(told).toHaveLength(5);
});

test('a timer that waits for a time which nobody has told yet asks again in each frame', () => {
  const wait = () => {
    told.push('when?');
    // The limit of nine ends the chain if the timer should ever run without waiting for the next
    // frame.
    if (told.length < 9) clock.once(Number.NaN, owner, wait);
  };
  wait();
  frames(2);
  expect(told).toHaveLength(3);
});

test('what is put off runs once at the end of the frame, with what it puts off in turn', () => {
  const draw = say('draw');
  clock.later(owner, draw);
  clock.later(owner, () => clock.later(owner, draw), 'first');
  clock.later(owner, draw);
  clock.onceInFrames(1, owner, say('timer'));
  frames(1);
  // The two equal requests for `draw` give one call; the second `draw` was put off by `first`
  // while the queue ran.
  expect(told).toEqual(['timer', 'draw', 'draw']);
  clock.later(owner, () => clock.later(owner, draw));
  clock.clear(owner);
  frames(1);
  expect(told).toHaveLength(3);
});

test('contacts and scripts come before the general time, the battle after it and at its own speed', () => {
  for (const [name, time] of Object.entries({ clock, combatTimer, scriptTimer, physicsTimer })) time.loopFrames(1, owner, say(name));
  frames(1);
  expect(told).toEqual(['physicsTimer', 'scriptTimer', 'clock', 'combatTimer']);
  combatTimer.scale = 2;
  frames(1);
  combatTimer.paused = true;
  frames(1);
  // The battle's time went on by 16, then 32 at double speed, then 0 while paused, which makes 48
  // as well.
  expect([clock.now, combatTimer.now, combatTimer.delta]).toEqual([48, 48, 0]);
});

test('one that fails is told, and the others run', () => {
  faults.tell = (e) => void told.push(String(e));
  clock.once(1, owner, () => {
    throw 'broken';
  });
  clock.once(1, owner, say('next'));
  clock.later(owner, say('late'));
  frames(1);
  expect(told).toEqual(['broken', 'next', 'late']);
});

test('a tween takes its values over after its delay, tells each step, and ends exactly', () => {
  const node = { x: 10, y: 0 };
  clock.tween(node, { x: 20 }, 32, { delay: 16, update: () => told.push(`${node.x}`), done: say('done') });
  // The start value is read when the delay ends, so the way leads from 0 and not from 10: 10 after
  // half the time, then 20.
  node.x = 0;
  frames(1);
  expect(node.x).toBe(0);
  frames(3);
  expect(told).toEqual(['10', '20', 'done']);
  clock.tween(node, { x: 0 }, 32, { from: true });
  expect(node.x).toBe(0);
  clock.tween(node, { y: 8 }, 16, { beside: true }).complete();
  expect(node.y).toBe(8);
  frames(2);
  expect(node.x).toBe(20);
});

test('a target that is on its way home when it is sent from elsewhere again still ends at home', () => {
  const node = { scale: 1 };
  for (const again of [1, 2]) {
    clock.tween(node, { scale: 0.5 }, 320, { from: true });
    // After one frame the scale is about 0.525. The second tween must still aim at 1, not at this
    // value on the way.
    frames(again);
  }
  frames(20);
  expect(node.scale).toBe(1);
});

test('a new tween replaces the old ones of its target without their end', () => {
  const node = { x: 0, y: 0 };
  clock.tween(node, { x: 100 }, 100, { done: say('never') });
  frames(1);
  clock.tween(node, { y: 100 }, 100);
  frames(1);
  expect(node).toEqual({ x: 16, y: 16 });
  clock.stop(node);
  frames(10);
  expect([node, told]).toEqual([{ x: 16, y: 16 }, []]);
});

test.each([
  ['sway', [5, 10, 5, 0, 5]],
  ['anew', [5, 0, 5, 0, 5]],
] as const)('an endless tween goes %s', (endless, way) => {
  const node = { x: 0 };
  clock.tween(node, { x: 10 }, 32, { endless });
  for (const x of way) {
    frames(1);
    expect(node.x).toBe(x);
  }
});

test('all curves lead from 0 to 1, those that arrive mirror those that set off', () => {
  for (const family of ['quad', 'cubic', 'strong', 'circ', 'expo', 'elastic', 'bounce', 'back'] as const)
    for (const way of ['In', 'Out', 'InOut'] as const) {
      const curve = curveOf(`${family}${way}` satisfies Ease);
      // Adding 0 turns a rounded -0 into 0, which `toEqual` would otherwise tell apart.
      expect([curve(0), curve(1)].map((v) => Math.round(v * 1000) / 1000 + 0)).toEqual([0, 1]);
    }
  expect(curveOf('strongOut')(0.5)).toBeCloseTo(0.96875);
  expect(curveOf('bounceOut')(0.9)).toBeCloseTo(0.9881);
  expect(Math.max(...[0.5, 0.6, 0.7].map(arriving(back(6))))).toBeGreaterThan(1.5);
});
