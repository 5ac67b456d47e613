// What lies and stands on a map of the story.
import { type TplStoryBase, TplStoryNpc } from '#gen/tables';
import type { Cell, gxhj3UI } from '#gen/ui';
import { type Point, property, row, Walker } from '#kit';
import { MapEntity } from './MapEntity.ts';

interface Tile {
  readonly x: number;
  readonly y: number;
}
export interface Person {
  readonly tpl: TplStoryNpc;
  /** As the server counts them on this map. */
  readonly place: number;
  readonly box: Cell<'NPCModel'>;
  readonly tile: Tile;
}
export const isNear = (a: Tile, b: Tile) => Math.abs(a.x - b.x) <= 1 && Math.abs(a.y - b.y) <= 1;

export class StoryScene {
  readonly me: Walker;
  /** By their ids. */
  readonly people = new Map<number, Person>();
  readonly things: MapEntity[] = [];

  /** The map is there. */
  constructor(
    readonly ui: gxhj3UI,
    stage: TplStoryBase,
  ) {
    const { boxMap: map, boxPlayer, listNpc } = ui;
    this.me = new Walker(map, boxPlayer, true);
    this.me.standAt('start');
    for (let n = 1, at = map.objLayer.getObjectDataByName('npc1'); at; at = map.objLayer.getObjectDataByName(`npc${++n}`)) {
      const who = Number(property(at, 'id')); // the map's editor may have written it as a text
      const tpl = row(TplStoryNpc, who);
      const [place = 0] = stage.npc.find(([, id]) => id === who) ?? [];
      if (!tpl) continue;
      const box = listNpc.make();
      map.addItemByObjLayer(box, at.x, at.y, { center: true });
      this.people.set(tpl.index, { tpl, place, box, tile: map.getXYByTilePos(box.x, box.y) });
    }
    for (let n = 1, at = map.objLayer.getObjectDataByName('ent1'); at; at = map.objLayer.getObjectDataByName(`ent${++n}`)) {
      const thing = MapEntity.facEntity(at, map);
      if (!thing) continue;
      this.things.push(thing);
      if (thing.tpl.res)
        map.addItemByObjLayer(thing, at.x, at.y, { center: !property(at, 'pos'), forceZ: Number(property(at, 'zorder') ?? 0) });
    }
  }
  /** Where the player stands. */
  get tile() {
    const { x, y } = this.ui.boxPlayer;
    return this.ui.boxMap.getXYByTilePos(x, y);
  }
  /** A place that a table tells as the map's own objects do. */
  // ~ 寻路参数 and 完成后位置 of storytask_vq are pixels of the map file, not tiles
  spot([x = 0, y = 0]: readonly number[]): Point {
    return this.ui.boxMap.getScreenPosByTilePos(x, y);
  }
  putAt(spot: readonly number[]) {
    this.me.stopPath();
    [this.ui.boxPlayer.x, this.ui.boxPlayer.y] = this.spot(spot);
  }
  isAt(spot: readonly number[]) {
    return isNear(this.tile, this.ui.boxMap.getXYByTilePos(...this.spot(spot)));
  }
  walkTo([x, y]: Point, arrived?: () => void) {
    return this.me.gotoPos(x, y, arrived);
  }
  clear() {
    this.me.stopPath();
    for (const { box } of this.people.values()) box.destroy();
    for (const thing of this.things) thing.destroy();
  }
}
