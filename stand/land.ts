// The lands of the sample world: each name makes one, with a river and a road, and places for whoever stands on it.
import { chance } from '../art/brush.ts';
import { GROUNDS, STANDING, TILE } from '../art/tiles.ts';
import type { MapObject, TileMap } from '../src/engine/tiles.ts';

const LAIRS = 10;
const { width: tilewidth, height: tileheight } = TILE;
const [MEADOW, GREEN, ROAD, WATER, SAND] = [1, 2, 3, 4, 5] as const;
const BLOCKED = 1;

/** Maps of the story number their people and things anew on each: 1101 is the first on `1_1`. What an editor writes by itself is a text. */
function about(kind: string, n: number, name: string, story: boolean) {
  const own = 100 * Number(name.replace('_', '')) + n;
  const told = story && kind === 'npc' ? { id: String(own) } : story && kind === 'ent' ? { id: n, entid: own, state: 0 } : { id: n };
  return Object.entries(told).map(([key, value]) => ({ name: key, value }));
}
export function map(name: string, story = false): TileMap {
  const wide = name.startsWith('99'); // many players meet there
  const SIDE = wide ? 32 : 22;
  const landing = wide ? 13 : 5;
  /** Far enough from the corner that whoever lives there is seen below a screen's title. */
  const corner = wide ? 5 : 3;
  const r = chance(name);
  const bend = r() * 6;
  const bridge = 8 + Math.floor(r() * 5);
  const river = (row: number) => Math.round(SIDE * 0.62 + 2.5 * Math.sin(row / 3 + bend));
  const road = (column: number) => bridge + Math.round(1.2 * Math.sin(column / 4));
  const groundAt = (column: number, row: number) => {
    const wet = column - river(row);
    if (row === road(column)) return ROAD;
    if (wet === 0 || wet === 1) return WATER;
    return wet === -1 || wet === 2 ? SAND : r() < 0.5 ? MEADOW : GREEN;
  };
  const tiles = Array.from({ length: SIDE * SIDE }, (_, index) => groundAt(index % SIDE, Math.floor(index / SIDE)));
  const blocks = tiles.map((tile) => (tile === WATER ? BLOCKED : 0));
  const at = (column: number, row: number): Pick<MapObject, 'x' | 'y'> => ({ x: (column + 0.5) * tileheight, y: (row + 0.5) * tileheight });

  /** Bosses and their like stand far apart, and nothing grows beside them. */
  const lairs = ['boss', 'elite'].flatMap((kind, k) =>
    Array.from({ length: LAIRS }, (_, n) => {
      const spot = (7 * n + k * LAIRS) % (2 * LAIRS);
      const row = corner + Math.floor(((SIDE - 5) * Math.floor(spot / 4)) / 5);
      const column = corner + Math.floor(((SIDE - corner) * (spot % 4)) / 4);
      const properties = [...about(kind, n + 1, name, story), { name: 'dir', value: n % 2 }];
      return { name: `${kind}${n + 1}`, row, column: Math.abs(column - river(row)) < 3 ? river(row) - 3 : column, properties };
    }),
  );
  const besideLair = (column: number, row: number) =>
    lairs.some((lair) => Math.abs(lair.column - column) < 2 && Math.abs(lair.row - row) < 2);

  const kinds = Object.keys(STANDING).filter((kind) => !kind.startsWith('beacon'));
  const things = Array.from({ length: 2 * SIDE }, (): MapObject | undefined => {
    const [column, row] = [Math.floor(r() * SIDE), Math.floor(r() * SIDE)];
    const index = row * SIDE + column;
    const tile = tiles[index];
    if ((tile !== MEADOW && tile !== GREEN) || blocks[index] || besideLair(column, row)) return undefined;
    blocks[index] = BLOCKED;
    return {
      name: '',
      ...at(column, row + 0.3),
      properties: [{ name: 'img', value: `${kinds[Math.floor(r() ** 2 * kinds.length)]}.png` }],
    };
  }).filter((thing) => thing !== undefined);
  /** Along the road, so that everybody can be reached. */
  const along = ['npc', 'ent'].flatMap((kind, k) =>
    Array.from({ length: 10 }, (_, n): MapObject => {
      const column = 3 + ((n * 2 + k) % (SIDE - 5));
      return { name: `${kind}${n + 1}`, ...at(column, road(column)), properties: about(kind, n + 1, name, story) };
    }),
  );
  const dwelling = lairs.map(({ name, column, row, properties }): MapObject => ({ name, ...at(column, row), properties }));
  /** From side to side up the middle, as much as a screen shows. */
  const flags = Array.from({ length: 10 }, (_, n): MapObject => {
    const across = (2 * (n % 2 ? 170 : -170) * (0.6 + 0.4 * r())) / tilewidth;
    const down = SIDE + (2 * (470 - 138 * n)) / tileheight;
    return { name: `flag${n + 1}`, x: ((down + across) / 2) * tileheight, y: ((down - across) / 2) * tileheight };
  });
  return {
    width: SIDE,
    height: SIDE,
    tilewidth,
    tileheight,
    layers: [
      { name: 'map', type: 'tilelayer', data: tiles },
      { name: 'block', type: 'tilelayer', data: blocks },
      {
        name: 'obj',
        type: 'objectgroup',
        objects: [{ name: 'start', ...at(landing, road(landing)) }, ...along, ...flags, ...dwelling, ...things],
      },
      { name: 'top', type: 'objectgroup', objects: [] },
    ],
    tilesets: [{ firstgid: 1, image: '../origin/land.png', tilewidth, tileheight, columns: GROUNDS.length, tilecount: GROUNDS.length }],
  };
}
/** Places of a land by their names. */
export const objectsOf = (name: string, story = false) =>
  new Map(map(name, story).layers.flatMap(({ objects = [] }) => objects.map((o) => [o.name, o] as const)));
