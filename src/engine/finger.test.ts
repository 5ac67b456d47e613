/*
 * Plays made-up touches on a Stage of 750 by 1000 and checks what nodes, lists and panels make of
 * them. Tests step `clock` themselves, so waits are counted in frames. Handlers built by `say`
 * push words into `told`, which lets a test compare the order of events as well as their number.
 * `draw` presses, moves and lifts, with a frame before each move, and `tap` is a `draw` over a
 * single place, so it takes no frame at all.
 */
import { beforeEach, expect, test } from 'vitest';
import { clock } from './clock.ts';
import { Box, List, Panel } from './controls.ts';
import { Drag } from './drag.ts';
import { Finger } from './finger.ts';
import { Node, Stage } from './node.ts';
import { set } from './set.ts';
import type { Touch } from './touch.ts';

let stage: Stage;
let finger: Finger;
let told: string[];
// The clock is shared by all tests, so it is reset before a new stage and finger are built.
beforeEach(() => {
  clock.reset();
  stage = new Stage(750, 1000);
  finger = new Finger(stage);
  told = [];
});
const frames = (count: number) => {
  for (let n = 0; n < count; n++) clock.step();
};
/**
 * Looks up `told` only when called, so it writes to the list of the running test.
 */
const say = (what: string) => () => void told.push(what);
const box = (name: string, x: number, y: number, width: number, height: number) => set(new Node(), { name, x, y, width, height });
/** One finger over several places, a frame each. */
function draw(...way: readonly [x: number, y: number][]) {
  const [[x, y] = [0, 0], ...rest] = way;
  finger.down(x, y);
  for (const to of rest) {
    clock.step();
    finger.move(...to);
  }
  finger.up();
}
const tap = (x: number, y: number) => draw([x, y]);

test('the innermost node with an answer takes the tap, with what lies deepest as its target; those outside hear of it', () => {
  const card = stage.add(box('card', 0, 0, 300, 300));
  const icon = card.add(box('icon', 10, 10, 50, 50));
  icon.add(box('star', 0, 0, 20, 20));
  const answer = (name: string) => (touch: Touch) => void told.push(`${name} ${touch.target.name}`);
  set(stage, { tap: answer('stage') });
  card.tap = answer('card');
  stage.on('tap', ({ target }) => told.push(`heard ${target.name}`));
  tap(15, 15);
  tap(290, 290);
  tap(600, 600);
  // `star` ends at 30, so a tap at 50 has `icon` as its target. Stopping it there keeps the stage
  // from hearing, yet `card` still answers: the last entry has no "heard icon" after it.
  icon.on('tap', (touch) => touch.stop());
  tap(50, 50);
  expect(told).toEqual(['card star', 'heard star', 'card card', 'heard card', 'stage stage', 'heard stage', 'card icon']);
});

test('a press tells where it goes; a finger that slips on a button still taps, one that leaves it does not', () => {
  const button = stage.add(box('button', 100, 100, 100, 60));
  for (const event of ['press', 'move', 'out', 'release', 'tap'] as const) button.on(event, say(event));
  // Both places lie on the button, which spans 100 to 200 across. The next drag ends at 300: `out`
  // comes in place of the tap, but `release` still comes.
  draw([110, 110], [130, 120]);
  draw([110, 110], [300, 120]);
  expect(told.join(' ')).toBe('press move release tap press move out release');
});

test('a long press repeats, and no tap follows', () => {
  const button = stage.add(box('button', 0, 0, 100, 60));
  set(button, { tap: say('tap') }).on('hold', say('hold'));
  finger.down(5, 5);
  frames(63);
  expect(told).toEqual(['hold']);
  // The first hold came within 63 frames; two more fit into these 14, so repeats follow faster
  // than the first.
  frames(14);
  finger.up();
  tap(5, 5);
  // Would bring out a hold that went on counting after the finger was lifted.
  frames(100);
  expect(told).toEqual(['hold', 'hold', 'hold', 'tap']);
});

test('two quick taps are no single ones where both have a meaning', () => {
  const map = set(stage.add(box('map', 0, 0, 300, 300)), { tap: say('single') });
  map.on('doubleTap', say('double'));
  tap(5, 5);
  frames(5);
  tap(5, 5);
  // Leaves time for a single tap that was only put off to show itself.
  frames(40);
  expect(told).toEqual(['double']);
  tap(5, 5);
  frames(40);
  expect(told).toEqual(['double', 'single']);
});

test('a node is drawn about within its area, also in a mirrored parent, and runs on if it may', () => {
  const parent = stage.add(set(box('parent', 0, 0, 500, 500), { scaleX: -1 }));
  const chip = parent.add(box('chip', 200, 200, 80, 80));
  chip.drags = new Drag(chip, [100, 150, 200, 100]);
  chip.tap = say('tap');
  chip.on('dragEnd', say('end'));
  // The middle of the chip before any drag. Later starts are counted from it: once the chip is at
  // 160 in its mirrored parent, its middle lies at `x + 40` on the stage.
  const [x, y] = chip.toStage(40, 40);
  draw([x, y], [x + 30, y], [x + 40, y + 20]);
  frames(10);
  // 40 to the right on the stage is 40 to the left in the mirrored parent: 200 becomes 160. The
  // ten frames show that without inertia it stays there.
  expect([chip.x, chip.y, told]).toEqual([160, 220, ['end']]);
  draw([x + 40, y], [x + 900, y + 900]);
  // The area runs from 100 to 300 across and 150 to 250 down, so the long pull ends at its left
  // and lower edges.
  expect([chip.x, chip.y]).toEqual([100, 250]);
  chip.drags = new Drag(chip, undefined, 0.9);
  draw([x + 100, y + 50], [x + 70, y + 50], [x + 40, y + 50]);
  const held = chip.x;
  frames(100);
  expect([held, chip.x > held + 50]).toEqual([160, true]);
});

test('an inner list takes the drag along its side, the outer panel the one along the other', () => {
  const panel = set(stage.add(new Panel()), { width: 400, height: 400 });
  const inside = panel.add(set(new Box(), { width: 400, height: 1000 }));
  const list = set(inside.add(new List()), { horizontal: true, width: 400, height: 100, array: Array(20).fill(0) });
  list.make = () => new Box();
  clock.step();
  const at = () => [list.scrollBar.value, panel.scrollBar.value];
  draw([200, 50], [150, 50], [100, 50]);
  // Lets the list roll to its end, so that `along` can be compared again further down.
  clock.step(5000);
  const [along = 0] = at();
  expect([along >= 100, panel.scrollBar.value]).toEqual([true, 0]);
  draw([200, 90], [200, 60]);
  expect(at()).toEqual([along, 30]);
  finger.wheel(200, 50, 40);
  expect(at()).toEqual([along, 70]);
});

test('a list gives a little beyond its end and comes back', () => {
  const list = set(stage.add(new List()), { width: 100, height: 400, array: Array(10).fill(0), make: () => new Box() });
  list.scrollBar.elasticDistance = 100;
  clock.step();
  draw([50, 50], [50, 350]);
  const pulled = list.cells[0]?.y;
  frames(10);
  // A pull of 300 shifts the first cell by just the 100 of `elasticDistance`.
  expect([pulled, list.cells[0]?.y]).toEqual([100, 0]);
});

test('a tap that stops a running list does nothing else, and many moves in a frame count for its speed', () => {
  const list = set(stage.add(new List()), { width: 100, height: 400, selectHandler: say('selected') });
  set(list, { array: Array(100).fill(0), make: () => new Box() });
  clock.step();
  finger.down(50, 300);
  // Five frames of four moves, 5 pixels each: 100 in all. To get past 140 the list must roll on at
  // about 20 a frame, not at the 5 of the last move.
  for (let y = 300; y > 200; ) {
    clock.step();
    for (let n = 0; n < 4; n++) finger.move(50, (y -= 5));
  }
  finger.up();
  frames(3);
  const { value } = list.scrollBar;
  expect(value).toBeGreaterThan(140);
  tap(50, 50);
  frames(3);
  expect([list.scrollBar.value, told]).toEqual([value, []]);
  tap(50, 50);
  expect(told).toEqual(['selected']);
});

test('the second half of a double tap does not answer what the first has uncovered, opened, or opened anew', () => {
  const below = Object.assign(stage.add(box('below', 0, 0, 300, 300)), { tap: say('below') });
  const window = Object.assign(stage.add(box('window', 0, 0, 300, 300)), { tap: (): void => window.remove() });
  frames(40);
  tap(50, 50);
  frames(10);
  // Ten frames later and 5 pixels aside still counts as the second half, so `below` stays silent
  // though it now lies bare.
  tap(55, 50);
  expect(told).toEqual([]);
  tap(200, 200); // elsewhere it is another tap
  below.tap = () => void stage.add(window);
  window.tap = say('window');
  // Long enough that the next tap is a first one again, not the second half of the last.
  frames(20);
  tap(200, 200);
  frames(5);
  tap(200, 200);
  expect(told).toEqual(['below']);
  frames(20);
  tap(200, 200);
  expect(told).toEqual(['below', 'window']);
  // Takes the window out and puts the same node back, so the second tap meets a node it already
  // knew, and still must not tell "anew".
  window.tap = () => {
    window.remove();
    stage.add(window).tap = say('anew');
  };
  tap(200, 200);
  tap(200, 200);
  expect(told).toEqual(['below', 'window']);
});
