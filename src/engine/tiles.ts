// Maps of the Tiled editor, as far as they are read here: tiles that lie askew, and objects on them.
import { decompressSync } from 'fflate';
import type { Point } from './matrix.ts';

interface Property {
  name: string;
  value: string | number | boolean;
}
/** A place or thing on the map. Both its coordinates count in heights of tiles. */
export interface MapObject {
  name: string;
  x: number;
  y: number;
  properties?: readonly Property[];
}
interface MapLayer {
  name: string;
  type: 'tilelayer' | 'objectgroup';
  /** Row by row, the number of a tile or 0 for none; packed, it is a text. */
  data?: readonly number[] | string;
  compression?: string;
  objects?: readonly MapObject[];
}
export interface TileSet {
  firstgid: number;
  /** Where its picture stands, seen from the map. */
  image: string;
  tilewidth: number;
  tileheight: number;
  columns: number;
  tilecount: number;
  margin?: number;
  spacing?: number;
  tileoffset?: { x: number; y: number };
}
/** A set in a file of its own, named as seen from the map. */
interface SetFile {
  firstgid: number;
  source: string;
}
export interface TileMap {
  width: number;
  height: number;
  tilewidth: number;
  tileheight: number;
  layers: readonly MapLayer[];
  tilesets: readonly (TileSet | SetFile)[];
  properties?: readonly Property[];
}
export const property = (of: { properties?: readonly Property[] }, name: string) => of.properties?.find((p) => p.name === name)?.value;

/** The numbers of a layer's tiles. */
export function tilesOf(layer: MapLayer | undefined): readonly number[] {
  const { data = [], compression } = layer ?? {};
  if (typeof data !== 'string') return data;
  const packed = Uint8Array.from(atob(data), (c) => c.charCodeAt(0));
  const bytes = compression ? decompressSync(packed) : packed;
  return [...new Uint32Array(bytes.slice().buffer)];
}
/** The tile that a number means, and how it lies: the editor keeps that in the number's highest bits. */
export function lying(number: number) {
  const [across, down, askew] = [31, 30, 29].map((bit) => (number >>> bit) % 2) as [number, number, number];
  const mirror = (on: number) => (on ? -1 : 1);
  return {
    tile: number & 0xfffffff,
    rotation: askew * 90,
    scaleX: mirror(askew ? down : across),
    scaleY: mirror(askew ? 1 - across : down),
  };
}
/** A set as its own file tells it: a record, or marks like `<image source="ground.png"/>`. */
export function setOf(file: object | string): Omit<TileSet, 'firstgid'> {
  if (typeof file === 'object') return file as TileSet;
  const told = (tag: string, key: string) => new RegExp(`<${tag}\\s[^>]*\\b${key}="([^"]*)"`).exec(file)?.[1] ?? '';
  const number = (key: string, tag = 'tileset') => Number(told(tag, key));
  return {
    image: told('image', 'source'),
    tilewidth: number('tilewidth'),
    tileheight: number('tileheight'),
    columns: number('columns'),
    tilecount: number('tilecount'),
    margin: number('margin'),
    spacing: number('spacing'),
    tileoffset: { x: number('x', 'tileoffset'), y: number('y', 'tileoffset') },
  };
}
/** Where tiles lie, in pixels from the upper left corner of the map. A tile begins at its upper tip. */
export class Grid {
  constructor(readonly map: Pick<TileMap, 'width' | 'height' | 'tilewidth' | 'tileheight'>) {}
  get size(): Point {
    const { width, height, tilewidth, tileheight } = this.map;
    return [((width + height) * tilewidth) / 2, ((width + height) * tileheight) / 2];
  }
  /** Of a place in tiles, fractions included, counted from 0. */
  pixel(column: number, row: number): Point {
    const { height, tilewidth, tileheight } = this.map;
    return [((column - row + height) * tilewidth) / 2, ((column + row) * tileheight) / 2];
  }
  /** The place in tiles that lies under a pixel. */
  place(x: number, y: number): Point {
    const { height, tilewidth, tileheight } = this.map;
    const across = (2 * x) / tilewidth - height;
    const down = (2 * y) / tileheight;
    return [(down + across) / 2, (down - across) / 2];
  }
}
