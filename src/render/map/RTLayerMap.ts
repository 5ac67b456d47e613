// Maps to walk on: tiles, what stands on them, and the way from one place to another.
import { clock } from '../../engine/clock.ts';
import { Box, Image } from '../../engine/controls.ts';
import { Cutout, type Source } from '../../engine/cutout.ts';
import { device } from '../../engine/device.ts';
import { Drag } from '../../engine/drag.ts';
import { kinds } from '../../engine/kinds.ts';
import type { Point, Rect } from '../../engine/matrix.ts';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { Grid, lying, type MapObject, property, setOf, type TileMap, type TileSet, tilesOf } from '../../engine/tiles.ts';
import { GResPath } from '../../logic/loader/ResKind.ts';
import { AniSK } from '../effects/AniSK.ts';
import { findPath, type PathNode } from './path.ts';

declare module '#gen/ui' {
  interface Classes {
    RTLayerMap: RTLayerMap;
  }
}
interface Wanted {
  /** Name of the map, `99_2`; with its folder where that is not the usual one. */
  res: string;
  /** The map is there. */
  comp?: () => void;
}
const ON_TOP = 99_999;
/** While it is seen, it asks this often for a map that did not load. */
const AGAIN = 3000;
/** How far a wheel makes it smaller and larger. */
const ZOOM = [0.6, 1.5] as const;

/** Where a map may lie, so that it covers all of its place. */
function areaOf({ parent, width, height, scaleX }: Node): Rect {
  const [wide, high] = [(parent?.width ?? 0) - width * scaleX, (parent?.height ?? 0) - height * scaleX];
  return [Math.min(0, wide), Math.min(0, high), Math.abs(wide), Math.abs(high)];
}
class MapDrag extends Drag {
  override hold() {
    this.area = areaOf(this.node);
    return super.hold();
  }
}
const nowhere = () => new Grid({ width: 0, height: 0, tilewidth: 1, tileheight: 1 });

/** Places on the map are told in pixels from its corner, tiles by column and row from 1. */
export class RTLayerMap extends Box<Wanted> {
  /** `clear` takes it down. */
  needClear = false;
  /** Whether fingers and wheels move it. */
  canOper = true;
  /** Holds whoever and whatever stands on the map, and hears its taps. */
  readonly itemLayer = new Box();
  /** The ground. */
  readonly mapLayer = new Node();
  /** The folder that the pictures of this map lie in. */
  imgPath = '';
  #topLayer = new Node();
  #grid = nowhere();
  /** What the map's own file put on it. */
  #own: Node[] = [];
  #blocked = new Set<number>();
  #markers = new Map<string, MapObject>();
  #drag = new MapDrag(this);
  #dragEnabled = true;
  #loading = () => {};

  constructor() {
    super();
    this.on('wheel', ({ by, x, y }) => this.canOper && this.#zoom(by, x, y));
  }
  override get dataSource() {
    return super.dataSource;
  }
  override set dataSource(wanted: Wanted | undefined) {
    super.dataSource = wanted;
    this.#stop();
    if (!wanted) return;
    const { res, comp } = wanted;
    const path = GResPath('tile', `${res.includes('/') ? res : `maps/${res}`}.json`);
    this.#loading = device.loader.load(path, 'json', (file) => {
      if (this.destroyed) return;
      if (!isMap(file)) return clock.loop(AGAIN, this, () => this.stage && (this.dataSource = wanted), { key: 'again' });
      this.#build(file, path);
      comp?.();
    });
  }
  /** Places that have a name: `start`, `npc1` … */
  readonly objLayer = { getObjectDataByName: (name: string) => this.#markers.get(name) };
  /** A drag is never a tap as well, so nobody needs to ask whether one is under way. */
  get enableDrag() {
    return this.#dragEnabled;
  }
  set enableDrag(on: boolean) {
    this.#dragEnabled = on;
    this.drags = on && this.canOper ? this.#drag : undefined;
  }

  // places and tiles

  /** The tile under a place; without `floor`, how far into it. */
  getXYByTilePos(x: number, y: number, floor = true): PathNode {
    const [column, row] = this.#grid.place(x, y).map((v) => (floor ? Math.floor(v) : Math.round(v * 100) / 100) + 1) as Point;
    return { x: column, y: row };
  }
  /** Where an object of the map file lies. */
  getScreenPosByTilePos(x: number, y: number): Point {
    const { tileheight } = this.#grid.map;
    return this.#grid.pixel(x / tileheight, y / tileheight);
  }
  /** Who stands further down is seen before the others. */
  getZOrder = (column: number, row: number) => Math.min((column + row) * 10, ON_TOP - 1);
  getIndex = (column: number, row: number) => (row - 1) * this.#grid.map.width + column - 1;
  addBlock(index: number) {
    this.#blocked.add(index);
  }
  delBlock(index: number) {
    this.#blocked.delete(index);
  }
  /** Puts something where an object of the map file lies; `center` takes the middle of its tile. */
  addItemByObjLayer(item: Node, x: number, y: number, { center = false, setZ = true, layer = 0, forceZ = 0 } = {}) {
    const { tileheight } = this.#grid.map;
    const tile = [x / tileheight, y / tileheight] as const;
    const [px, py] = center ? this.#middle(Math.floor(tile[0]), Math.floor(tile[1])) : this.#grid.pixel(...tile);
    const at = this.getXYByTilePos(px, py);
    set(item, { anchorX: 0.5, anchorY: 1, x: px, y: py });
    item.zOrder = forceZ || (setZ ? this.getZOrder(at.x, at.y) : ON_TOP);
    (layer ? this.#topLayer : this.itemLayer).add(item);
  }

  // ways

  pathFindingAstar(start: Point, end: Point) {
    const { width, height } = this.#grid.map;
    const open = (x: number, y: number) => x > 0 && y > 0 && x <= width && y <= height && !this.#blocked.has(this.getIndex(x, y));
    return findPath(this.getXYByTilePos(...start), this.getXYByTilePos(...end), open);
  }
  /** The places to walk through, the last one included; none when there is no way. */
  getPath(start: Point, end: Point): Point[] {
    const tiles = this.pathFindingAstar(start, end) ?? [];
    return [...tiles.slice(1, -1).map(({ x, y }) => this.#middle(x - 1, y - 1)), ...(tiles.length ? [end] : [])];
  }

  // where it is seen

  /** Brings a place of it into the middle, as far as the map reaches. */
  centre(x: number, y: number) {
    const { parent, scaleX } = this;
    const [left, top, wide, high] = areaOf(this);
    this.x = Math.min(left + wide, Math.max(left, (parent?.width ?? 0) / 2 - x * scaleX));
    this.y = Math.min(top + high, Math.max(top, (parent?.height ?? 0) / 2 - y * scaleX));
  }
  clear() {
    if (!this.needClear) return;
    this.#stop();
    this.#empty();
    this.#grid = nowhere();
    this.#markers.clear();
  }

  #stop() {
    this.#loading();
    clock.clear(this, 'again');
  }
  get #layers() {
    return [this.mapLayer, this.itemLayer, this.#topLayer];
  }
  /** Whoever was put on the map leaves it, and can be put on the next one. */
  #empty() {
    for (const old of this.#own) old.destroy();
    this.#own = [];
    for (const layer of this.#layers) for (const guest of [...layer.children]) guest.remove();
  }
  #middle = (column: number, row: number) => this.#grid.pixel(column + 0.5, row + 0.5);
  #build(map: TileMap, path: string) {
    const { layers } = map;
    const named = (name: string) => layers.find((layer) => layer.name === name);
    const grid = new Grid(map);
    this.#grid = grid;
    this.#empty();
    for (const layer of this.#layers) {
      [layer.width, layer.height] = this.#grid.size;
      this.add(layer);
    }
    [this.width, this.height] = this.#grid.size;
    set<RTLayerMap>(this, { anchorX: 0, anchorY: 0 });
    this.#blocked = new Set(tilesOf(named('block')).flatMap((tile, index) => (tile > 0 ? index : [])));
    this.#markers = new Map(named('obj')?.objects?.flatMap((o) => (o.name ? [[o.name, o] as const] : [])));
    const tiles = tilesOf(named('map'));
    for (const set of map.tilesets) {
      if ('image' in set) this.#pave(tiles, set, path);
      else {
        const file = beside(path, set.source);
        device.loader.load(
          file,
          file.endsWith('.tsx') ? 'text' : 'json',
          (own) => own && grid === this.#grid && this.#pave(tiles, { ...setOf(own), ...set }, file),
        );
      }
    }
    this.imgPath = String(property(map, 'imgs') ?? 1);
    for (const thing of named('obj')?.objects ?? []) if (!thing.name) this.#decorate(thing, 0);
    for (const thing of named('top')?.objects ?? []) if (!thing.name) this.#decorate(thing, 1);
    this.enableDrag = this.#dragEnabled; // now that `canOper` is settled
  }
  /** Lays the tiles of a set as soon as its picture is there. */
  #pave(tiles: readonly number[], set: TileSet, path: string) {
    const grid = this.#grid;
    const { tilewidth, tileheight, width: columns } = grid.map;
    const image = beside(path, set.image);
    device.loader.load(image, 'picture', (picture) => {
      if (!picture || this.destroyed || grid !== this.#grid) return;
      const { x: left, y: top } = set.tileoffset ?? { x: 0, y: 0 };
      const source: Source = { path: image, atlas: { picture, frames: cuts(set) } };
      for (const [index, number] of tiles.entries()) {
        const { tile, ...turn } = lying(number);
        if (!source.atlas.frames[tile]) continue;
        const [x, y] = grid.pixel(index % columns, Math.floor(index / columns));
        const upright = turn.rotation ? (set.tileheight - set.tilewidth) / 2 : 0; // on its side, it stands on the same corner
        const paved = Object.assign(new Cutout(source), turn, {
          skin: String(tile),
          x: x - tilewidth / 2 + left + upright,
          y: y + tileheight - set.tileheight + top + upright,
          zOrder: index,
        });
        this.#own.push(this.mapLayer.add(paved));
      }
    });
  }
  #decorate(thing: MapObject, layer: number) {
    const [img, eff, zorder] = ['img', 'eff', 'zorder'].map((name) => property(thing, name));
    const how = { layer, forceZ: layer ? (img ? ON_TOP : 0) : Number(zorder ?? 0) };
    if (img) {
      const picture = new Image();
      picture.look = 'picture';
      picture.mouseEnabled = false;
      const path = GResPath('tile', `pic/${this.imgPath}/${img}`);
      device.loader.load(path, 'picture', (found) => {
        if (picture.destroyed) return;
        picture.skin = path; // not before, or something else would stand there for a moment
        if (found) [picture.width, picture.height] = [found.width, found.height];
      });
      this.#own.push(picture);
      this.addItemByObjLayer(picture, thing.x, thing.y, how);
    }
    if (eff) {
      const effect = new AniSK();
      effect.resID = String(eff);
      effect.Change(String(property(thing, 'motion') ?? 'texiao'), true, true);
      this.#own.push(effect);
      this.addItemByObjLayer(effect, thing.x, thing.y, how);
    }
  }
  /** Whatever lies under the finger stays there. */
  #zoom(by: number, x: number, y: number) {
    const scale = Math.min(ZOOM[1], Math.max(ZOOM[0], this.scaleX * (by > 0 ? 0.9 : 1.1)));
    const [px, py] = this.fromStage(x, y);
    this.x += px * (this.scaleX - scale);
    this.y += py * (this.scaleY - scale);
    this.scaleX = this.scaleY = scale;
  }
}
/** Where a file lies that another one names. */
const beside = (path: string, name: string) => new URL(name, `tree:/${path}`).pathname.slice(1);
/** Each tile by its number on the map. */
function cuts({
  firstgid,
  tilewidth: width,
  tileheight: height,
  columns,
  tilecount,
  margin = 0,
  spacing = 0,
}: TileSet): Source['atlas']['frames'] {
  const cut = (n: number) => ({
    x: margin + (n % columns) * (width + spacing),
    y: margin + Math.floor(n / columns) * (height + spacing),
    width,
    height,
  });
  return Object.fromEntries(
    Array.from({ length: tilecount }, (_, n) => [firstgid + n, { ...cut(n), left: 0, top: 0, fullWidth: width, fullHeight: height }]),
  );
}
const isMap = (file: unknown): file is TileMap => typeof file === 'object' && file !== null && 'layers' in file && 'tilesets' in file;
kinds.control('RTLayerMap', RTLayerMap);
