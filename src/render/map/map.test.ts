/*
 * Opens a small map of five by five tiles on a test device and checks the ways, tiles, items and
 * walking figure on it. `opened` resets the shared clock, replaces what the device holds and steps
 * the clock until the map is there, so a test calls it before anything else. From then on loading
 * and walking go on as the test steps the clock. Columns and rows count from one, and in the
 * coordinates of objects a tile takes 50 each way.
 */
import { expect, test, vi } from 'vitest';
import { TestDevice } from '#test/device';
import { clock } from '../../engine/clock.ts';
import type { Cutout } from '../../engine/cutout.ts';
import { device } from '../../engine/device.ts';
import { Node, Stage } from '../../engine/node.ts';
import type { TileMap } from '../../engine/tiles.ts';
import { RTLayerMap } from './RTLayerMap.ts';
import { Walker } from './Walker.ts';

/** Walls are written as #. */
const LAND = ['.....', '.###.', '.#.#.', '.###.', '.....'];
/**
 * Rows are joined from the top, so a tile's index is (row - 1) * 5 + column - 1. The middle one,
 * open inside its ring of walls, is 12.
 */
const data = [...LAND.join('')].map((c) => (c === '#' ? 1 : 0));
/**
 * The object at 25, 75 lies in column 1, row 2, as 25 / 50 and 75 / 50 round down to 0 and 1. The
 * nameless one stands in the middle tile.
 */
const file: TileMap = {
  width: 5,
  height: 5,
  tilewidth: 100,
  tileheight: 50,
  tilesets: [],
  layers: [
    { name: 'map', type: 'tilelayer', data: data.map(() => 1) },
    { name: 'block', type: 'tilelayer', data },
    {
      name: 'obj',
      type: 'objectgroup',
      objects: [
        { name: 'start', x: 25, y: 75 },
        { name: '', x: 125, y: 125, properties: [{ name: 'img', value: 'a.png' }] },
      ],
    },
  ],
};
/**
 * `files` is spread last, so a test can add to the usual files or replace them. A map that has not
 * loaded within five steps fails here, before the test's own checks.
 */
function opened(land = file, files = {}) {
  clock.reset();
  Object.assign(
    device,
    new TestDevice({ 'tile/maps/9.json': land, 'tile/pic/1/a.png': { width: 30, height: 60 }, 'tile/sets/g.png': {}, ...files }),
  );
  const map = new Stage().add(new RTLayerMap());
  let there = false;
  map.dataSource = { res: '9', comp: () => (there = true) };
  for (let n = 0; n < 5; n++) clock.step();
  expect(there).toBe(true);
  return map;
}
/** The middle of a tile, as players tap it. */
const middle = (map: RTLayerMap, column: number, row: number) => map.getScreenPosByTilePos((column - 0.5) * 50, (row - 0.5) * 50);
/**
 * Writes each tile as its column and row, so '12 21' is a way of two tiles; undefined when there
 * is none.
 */
const way = (map: RTLayerMap, from: [number, number], to: [number, number]) =>
  map
    .pathFindingAstar(middle(map, ...from), middle(map, ...to))
    ?.map(({ x, y }) => `${x}${y}`)
    .join(' ');

test('ways lead around what is blocked, and nowhere else', () => {
  const map = opened();
  // The second way crosses a corner although 22 beside it is blocked. The third has to go around
  // the ring: 13 14 25 35 45 54 53 is one way of seven tiles.
  expect([way(map, [1, 1], [1, 1]), way(map, [1, 2], [2, 1]), way(map, [1, 3], [5, 3])?.split(' ').length]).toEqual(['11', '12 21', 7]);
  // A blocked goal, the open middle with walls on all eight sides, and two tiles beyond the edge.
  expect([way(map, [1, 1], [2, 2]), way(map, [1, 1], [3, 3]), way(map, [1, 1], [0, 1]), way(map, [1, 1], [6, 5])]).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
  // One gap in the left side of the ring is enough to reach the middle.
  map.delBlock(map.getIndex(2, 3));
  expect(way(map, [1, 3], [3, 3])).toBe('13 23 33');
  const goal = middle(map, 5, 1);
  // The tile he starts from is left out, and the last point is the very one asked for. Without a
  // way the list is empty, not undefined.
  expect([map.getPath(middle(map, 4, 1), goal), map.getPath(goal, middle(map, 2, 2))]).toEqual([[goal], []]);
});
test('a set of tiles may have a file of its own, and its tiles lie as they were turned', () => {
  // The highest three bits of a tile's number tell how it is turned; they have to be taken off
  // before the number is looked up.
  const [across, down, askew] = [2 ** 31, 2 ** 30, 2 ** 29];
  const set =
    '<tileset tilewidth="100" tileheight="80" tilecount="2" columns="2"><tileoffset x="3" y="4"/><image source="g.png" width="200"/></tileset>';
  const ground = { name: 'map', type: 'tilelayer', data: [7, 8 + across, 7 + down, 8 + askew] } as const;
  const map = opened(
    { ...file, width: 2, height: 2, layers: [ground], tilesets: [{ firstgid: 7, source: '../sets/a.tsx' }] },
    { 'tile/sets/a.tsx': set },
  );
  // The picture is 80 high in a cell of 50 and stands on the cell's lower edge: with the offset of
  // 3 and 4 the first lies at 50 + 3 and 50 - 80 + 4. Swapping across and down is a flip followed
  // by a quarter turn.
  expect(map.mapLayer.children.map((c) => [(c as Cutout).skin, c.x, c.y, c.scaleX, c.scaleY, c.rotation])).toEqual([
    ['7', 53, -26, 1, 1, 0],
    ['8', 103, -1, -1, 1, 0],
    ['7', 3, -1, 1, -1, 0],
    ['8', 43, 14, 1, -1, 90],
  ]);
});
test('whoever stands on a map has his own taps, and goes whole to the next map; nothing of the old one comes after him', () => {
  const set = { firstgid: 1, image: '../sets/g.png', tilewidth: 100, tileheight: 50, columns: 1, tilecount: 1 };
  const map = opened({ ...file, tilesets: [set] });
  const hero = Object.assign(new Node(), { width: 60, height: 90, tap: () => {} });
  const foot = map.getScreenPosByTilePos(125, 125);
  map.itemLayer.tap = () => {};
  map.addItemByObjLayer(hero, 125, 125);
  // Above his feet the tap is his own; below them it falls through to the layer.
  const hit = (dy: number) => map.stage?.hit(foot[0], foot[1] + dy);
  expect([hit(-20), hit(20)]).toEqual([hero, map.itemLayer]);
  const tiles = map.mapLayer.children.length;
  map.dataSource = { res: '9' };
  // Asked for again before the first has loaded: the tiles must still come once, 25 and not 50.
  map.dataSource = { res: '9' };
  for (let n = 0; n < 9; n++) clock.step();
  expect([tiles, map.mapLayer.children.length, hero.destroyed, hero.parent]).toEqual([25, 25, false, undefined]);
});
test('a walk goes around what is blocked at an even pace, and the map moves along', () => {
  const map = opened();
  const place = map.stage!;
  const hero = new Node();
  const walker = new Walker(map, hero, true);
  const arrived = vi.fn();
  const [x, y] = middle(map, 5, 3);
  // Set before `standAt`, which centres the map on him: half of 200 and 100 is where he is then
  // seen.
  [place.width, place.height] = [200, 100];
  walker.standAt('start');
  const seen = () => map.toStage(hero.x, hero.y).map(Math.round);
  expect(seen()).toEqual([100, 50]);
  // The refused walk comes first, to show that it does not keep the second from starting.
  expect([walker.gotoPos(...middle(map, 2, 2)), walker.gotoPos(x, y, arrived), map.enableDrag]).toEqual([false, true, false]);
  // After 400 milliseconds he is still on his way: the shorter side, over 21 31 41 52, is about
  // 318 pixels, at 3 milliseconds each.
  for (let t = 0; t < 400; t += 20) clock.step(20);
  expect([arrived.mock.calls.length, seen()]).toEqual([0, [100, 50]]);
  for (let t = 0; t < 800; t += 20) clock.step(20);
  expect([arrived.mock.calls.length, [hero.x, hero.y], map.enableDrag]).toEqual([1, [x, y], true]);
});
test('things stand where the map has them, the nearer ones in front', () => {
  const map = opened();
  const start = map.objLayer.getObjectDataByName('start')!;
  const [sign, hero, cloud] = [new Node(), new Node(), new Node()];
  expect([map.width, map.height, map.getXYByTilePos(...map.getScreenPosByTilePos(start.x, start.y))]).toEqual([500, 250, { x: 1, y: 2 }]);
  // With false the place within the tile is kept: 125 / 50 + 1 is 3.5.
  expect(map.getXYByTilePos(...map.getScreenPosByTilePos(125, 75), false)).toEqual({ x: 3.5, y: 2.5 });
  // Added before the sign, though he stands nearer, so the order below cannot come from the order
  // of adding.
  map.addItemByObjLayer(hero, 25, 175);
  map.addItemByObjLayer(sign, start.x, start.y);
  map.addItemByObjLayer(cloud, start.x, start.y, { setZ: false });
  const [, , tree] = map.itemLayer.children;
  expect([map.itemLayer.children.map((c) => [sign, hero, tree, cloud].indexOf(c)), tree?.height, cloud.zOrder]).toEqual([
    [0, 1, 2, 3],
    60,
    99_999,
  ]);
  map.clear();
  expect(map.itemLayer.children.length).toBe(4);
  // Without this flag `clear` leaves everything where it is, as the four children above show.
  map.needClear = true;
  map.clear();
  expect([map.itemLayer.children.length, map.objLayer.getObjectDataByName('start')]).toEqual([0, undefined]);
});
