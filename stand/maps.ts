// Maps of the sample resource tree: a land with a river and a road for every name, with places for whoever stands on it.
import { createCanvas } from '@napi-rs/canvas';
import { chance } from '../art/brush.ts';
import { GROUNDS, ground, STANDING, TILE } from '../art/tiles.ts';
import type { Brush } from '../src/engine/picture.ts';
import type { MapObject, TileMap } from '../src/engine/tiles.ts';

const SIDE = 22,
  { width: tilewidth, height: tileheight } = TILE;
const [MEADOW, GREEN, ROAD, WATER, SAND] = [1, 2, 3, 4, 5] as const;
const BLOCKED = 1;

function map(name: string): TileMap {
  const r = chance(name),
    bend = r() * 6,
    bridge = 8 + Math.floor(r() * 5),
    river = (row: number) => Math.round(SIDE * 0.62 + 2.5 * Math.sin(row / 3 + bend)),
    road = (column: number) => bridge + Math.round(1.2 * Math.sin(column / 4)),
    groundAt = (column: number, row: number) => {
      const wet = column - river(row);
      if (row === road(column)) return ROAD;
      if (wet === 0 || wet === 1) return WATER;
      return wet === -1 || wet === 2 ? SAND : r() < 0.5 ? MEADOW : GREEN;
    };
  const tiles = Array.from({ length: SIDE * SIDE }, (_, index) => groundAt(index % SIDE, Math.floor(index / SIDE))),
    blocks = tiles.map((tile) => (tile === WATER ? BLOCKED : 0)),
    at = (column: number, row: number): Pick<MapObject, 'x' | 'y'> => ({ x: (column + 0.5) * tileheight, y: (row + 0.5) * tileheight });

  const kinds = Object.keys(STANDING),
    things = Array.from({ length: 46 }, (): MapObject | undefined => {
      const [column, row] = [Math.floor(r() * SIDE), Math.floor(r() * SIDE)],
        index = row * SIDE + column,
        tile = tiles[index];
      if ((tile !== MEADOW && tile !== GREEN) || blocks[index]) return undefined;
      blocks[index] = BLOCKED;
      return {
        name: '',
        ...at(column, row + 0.3),
        properties: [{ name: 'img', value: `${kinds[Math.floor(r() ** 2 * kinds.length)]}.png` }],
      };
    }).filter((thing) => thing !== undefined);
  /** Along the road, so that everybody can be reached. */
  const along = ['npc', 'ent', 'boss', 'elite', 'flag'].flatMap((kind, k) =>
    Array.from({ length: 10 }, (_, n): MapObject => {
      const column = 3 + ((n * 2 + k) % (SIDE - 5));
      return { name: `${kind}${n + 1}`, ...at(column, road(column)), properties: [{ name: 'id', value: n + 1 }] };
    }),
  );
  return {
    width: SIDE,
    height: SIDE,
    tilewidth,
    tileheight,
    layers: [
      { name: 'map', type: 'tilelayer', data: tiles },
      { name: 'block', type: 'tilelayer', data: blocks },
      { name: 'obj', type: 'objectgroup', objects: [{ name: 'start', ...at(5, road(5)) }, ...along, ...things] },
      { name: 'top', type: 'objectgroup', objects: [] },
    ],
    tilesets: [{ firstgid: 1, image: '../origin/land.png', tilewidth, tileheight, columns: GROUNDS.length, tilecount: GROUNDS.length }],
  };
}
const drawn = (width: number, height: number, draw: (g: Brush) => void) => {
  const canvas = createCanvas(width, height);
  draw(canvas.getContext('2d') as unknown as Brush);
  return canvas.encode('png');
};
const land = () =>
  drawn(tilewidth * GROUNDS.length, tileheight, (g) => {
    for (const n of GROUNDS.keys()) {
      g.save();
      g.beginPath();
      g.rect(n * tilewidth, 0, tilewidth, tileheight);
      g.clip();
      g.translate(n * tilewidth, 0);
      ground(g, n);
      g.restore();
    }
  });
/** `tile/maps/99_2.json`, the ground in `tile/origin/`, and in `tile/pic/` what stands on it. */
export function mapFile(path: string): Promise<Uint8Array> | string | undefined {
  const [, folder, name = ''] = /^tile\/(maps|story|origin|pic\/\w+)\/(\w+)\.(?:json|png)$/.exec(path) ?? [];
  if (folder === 'maps' || folder === 'story') return JSON.stringify(map(name));
  if (folder === 'origin') return land();
  const thing = folder ? STANDING[name] : undefined;
  return thing && drawn(...thing);
}
