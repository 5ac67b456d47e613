/*
 * Checks nodes on a stage of 750 by 1000: where they stand, how a tap finds them, how edges, order
 * and layers hold, and what they tell as they come and go. Nodes are built off the stage, put into
 * parents, then measured by leading points to the stage and back or by asking which node lies
 * under a point. The clock is shared, so it is reset before each test, and time passes only where
 * a test steps it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { clock, combatTimer } from './clock.ts';
import { Node, Stage } from './node.ts';
import { set } from './set.ts';

let stage: Stage;
beforeEach(() => {
  clock.reset();
  stage = new Stage(750, 1000);
});
/**
 * The given properties are assigned last, so they win over the size of 100 by 50.
 */
const node = (properties: Partial<Node> = {}) => Object.assign(new Node(), { width: 100, height: 50 }, properties);
/**
 * Adding 0 turns the -0 that rounding can leave into 0, which toEqual tells apart.
 */
const round = (point: readonly number[]) => point.map((v) => Math.round(v) + 0);

// Each row gives the stage places of the points (0, 0) and (100, 50). Scaled by 0.5 and 2 about
// its middle (50, 25), the corner lands at 50 - 25 = 25 and 25 - 50 = -25.
test.each<[string, Partial<Node>, corner: [number, number], end: [number, number]]>([
  ['by its corner', { x: 10, y: 20 }, [10, 20], [110, 70]],
  ['scaled about its middle', { scaleX: 0.5, scaleY: 2 }, [25, -25], [75, 75]],
  ['turned about its middle', { rotation: 90 }, [75, -25], [25, 75]],
  ['mirrored in its place', { scaleX: -1 }, [100, 0], [0, 50]],
  ['by an anchor', { x: 200, y: 200, anchorX: 1, anchorY: 0.5 }, [100, 175], [200, 225]],
  ['turned about an anchor', { x: 200, y: 200, anchorX: 0.5, anchorY: 1, rotation: 180 }, [250, 250], [150, 200]],
  ['by a pivot that counts before the anchor', { x: 50, pivotX: 10, anchorX: 0.5, scaleX: 2 }, [30, 0], [230, 50]],
  ['slanted as a card that turns', { skewY: 90 }, [50, -50], [50, 100]],
])('a node stands %s, and points lead there and back', (_, properties, corner, end) => {
  const it = stage
    .add(node())
    .add(node({ width: 300, height: 300 }))
    .add(node(properties));
  expect([round(it.toStage(0, 0)), round(it.toStage(100, 50))]).toEqual([corner, end]);
  // At a skew of 90 both sides of the node lie along one line, so its matrix has no usable
  // inverse.
  if (properties.skewY !== 90) expect(round(it.fromStage(...it.toStage(30, 40)))).toEqual([30, 40]);
});

test('a tap finds its way through mirrored, turned and scrolled parents', () => {
  const mirrored = stage.add(node({ x: 100, y: 100, width: 400, height: 400, scaleX: -1, rotation: 90, scrollX: 30 }));
  const button = mirrored.add(node({ x: 60, y: 10, tap: () => {} }));
  const middle = button.toStage(50, 25);
  expect(stage.hit(...middle)).toBe(button);
  // The parent is mirrored and turned, so 60 down the stage is 60 back along the button's own x:
  // from 50 to -10, just outside it.
  expect(stage.hit(middle[0], middle[1] + 60)).toBeUndefined();
  // Only the scales are multiplied along the parents; the turn by 90 does not count.
  expect(button.globalScaleX).toBe(-1);
});

test('edges hold when the parent changes its size, and so do those inside', () => {
  const box = stage.add(node({ left: 10, right: 20, bottom: 30 }));
  const mark = box.add(node({ width: 20, centerX: 5, top: 4 }));
  const anchored = box.add(node({ width: 40, anchorX: 1, right: 0 }));
  const at = () => [box.x, box.y, box.width, mark.x, mark.y, anchored.x];
  // The box is stretched to 750 - 10 - 20 = 720, and the mark stands at (720 - 20) / 2 + 5 = 355.
  // The anchored node starts at 680, but its x is that of its right edge, 720.
  expect(at()).toEqual([10, 920, 720, 355, 4, 720]);
  set(stage, { width: 500, height: 600 });
  expect(at()).toEqual([10, 520, 470, 230, 4, 470]);
  mark.width = 40;
  expect(mark.x).toBe(220);
});

test('children keep their order by z order, then by place', () => {
  for (const name of ['a', 'b', 'c']) stage.add(node({ name }));
  const order = () => stage.children.map((c) => c.name).join('');
  const [a, b, c] = stage.children as [Node, Node, Node];
  a.zOrder = 5;
  expect(order()).toBe('bca');
  stage.add(node({ name: 'd' }));
  stage.add(node({ name: 'e' }), 0);
  expect(order()).toBe('ebcda');
  // Adding a child that is already there moves it to the new place among its equals.
  stage.add(c, 0);
  b.zOrder = -1000;
  expect(order()).toBe('bceda');
});

test('a node that changes its layer stays where it is seen', () => {
  const from = stage.add(node({ x: 100, y: 100, width: 300, height: 300, scaleX: -1 }));
  const to = stage.add(node({ x: 50, y: 300, width: 200, height: 200, scaleX: 2, scaleY: 2, scrollY: 15 }));
  const it = from.add(node({ x: 20, y: 30, rotation: 10 }));
  // Two opposite corners would also give away a lost mirroring or a wrong size, which one point
  // could not.
  const corners = () => [it.toStage(0, 0), it.toStage(100, 50)].map(round);
  it.rotation = 0;
  const before = corners();
  it.changeLayer(to);
  expect([it.parent, corners()]).toEqual([to, before]);
});

test('what is hidden, locked or left out takes no finger; some take it before what they hold', () => {
  const box = stage.add(node({ width: 300, height: 300, tap: () => {} }));
  const inside = box.add(node({ tap: () => {} }));
  const at = () => stage.hit(50, 25);
  expect(at()).toBe(inside);
  inside.gray = true;
  expect(at()).toBe(inside);
  // Assignments add up, so each case first switches the one before it back on. In the last, the
  // area starts at x 60 and the finger is at 50.
  for (const off of [
    { disabled: true },
    { disabled: false, mouseEnabled: false },
    { mouseEnabled: true, hitArea: [60, 0, 40, 50] },
  ] as const) {
    Object.assign(inside, off);
    expect(at()).toBe(box);
  }
});

test('what waits takes no finger; it fades only when that takes more than a moment', () => {
  const it = stage.add(node({ tap: () => {} }));
  const after = (waits: boolean, ms: number) => {
    it.waits = waits;
    clock.step(ms);
    return [stage.hit(50, 25) === it, it.faded];
  };
  // The calls run in order on the same node, so each starts from the state that the last one left.
  expect([after(true, 50), after(false, 200), after(true, 200), after(false, 1)]).toEqual([
    [false, false],
    [true, false],
    [false, true],
    [true, false],
  ]);
});

test('what comes and goes is told whether it is seen or not, and destroying leaves nothing behind', () => {
  const layer = stage.add(node({ visible: false }));
  const view = node();
  const inside = view.add(node());
  const told: string[] = [];
  const tick = vi.fn();
  for (const event of ['display', 'undisplay'] as const) inside.on(event, () => told.push(event));
  layer.add(view);
  view.remove();
  layer.add(view);
  layer.add(view, 0);
  expect(told).toEqual(['display', 'undisplay', 'display']);
  // Both the timer and the tween belong to the child, while its parent is destroyed: the cleaning
  // has to reach all that the parent holds.
  clock.loopFrames(1, inside, tick);
  combatTimer.tween(inside, { x: 500 }, 100);
  view.destroy();
  clock.step();
  expect([told.length, tick.mock.calls.length, inside.x, layer.children.length]).toEqual([4, 0, 0, 0]);
});
