// Somebody who walks about on a map.
import { clock } from '../../engine/clock.ts';
import type { Point } from '../../engine/matrix.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { MotionConfig } from '../figures/MotionConfig.ts';
import { RoleBase } from '../figures/RoleBase.ts';
import type { RTLayerMap } from './RTLayerMap.ts';

/** Milliseconds for each pixel of the way. */
const PACE = 3;
/** A map that was dragged away is back with him after so many. */
const RETURNS = 300;
/** He stops a little before whom he visits. */
const BEFORE = 60;

/**
 * Takes a figure, or the box that it stands in, over a map. The map moves along with whom it follows, and cannot be dragged meanwhile.
 * Only he passes before and behind others: all the rest keep the depth that they are given.
 */
export class Walker {
  /** How far the map is from where it should be. */
  readonly #off = { x: 0, y: 0 };
  constructor(
    readonly map: RTLayerMap,
    readonly who: Node,
    readonly followed = false,
    readonly depth = 0,
  ) {}
  /** Puts him where an object of the map lies; false when it has none of that name. */
  standAt(name: string) {
    const at = this.map.objLayer.getObjectDataByName(name);
    if (!at) return false;
    this.stopPath();
    this.map.addItemByObjLayer(this.who, at.x, at.y, { center: true, forceZ: this.depth });
    this.#moved();
    return true;
  }
  /** He goes there, as the item layer counts; false when there is no way. `arrived` is forgotten when he is sent elsewhere. */
  gotoPos(x: number, y: number, arrived?: () => void) {
    const { map, who, followed } = this;
    const path = map.getPath([who.x, who.y], [x, y]);
    if (!path.length) return false;
    if (followed) {
      const [mapX, mapY] = [map.x, map.y];
      map.centre(who.x, who.y);
      set(this.#off, { x: mapX - map.x, y: mapY - map.y });
      clock.tween(this.#off, { x: 0, y: 0 }, RETURNS, { update: this.#moved });
      map.enableDrag = false;
    }
    this.#walk(path, arrived);
    return true;
  }
  /** Whether he stands beside somebody. */
  isNear({ x, y }: Node) {
    const { map, who } = this;
    const [here, there] = [map.getXYByTilePos(who.x, who.y), map.getXYByTilePos(x, y)];
    return Math.abs(here.x - there.x) <= 1 && Math.abs(here.y - there.y) <= 1;
  }
  /** Goes up to somebody; false when there is no way. He stops so far to the right of him, or to the left. */
  visit({ x, y }: Node, arrived: () => void, aside = -BEFORE) {
    return this.gotoPos(x + aside, y, arrived) || this.gotoPos(x, y, arrived);
  }
  stopPath() {
    clock.stop(this.who);
    this.#figure?.MoveAPlay(true, MotionConfig.IDLE);
    if (this.followed) this.map.enableDrag = true;
  }

  get #figure() {
    return figureOf(this.who);
  }
  #walk([next, ...rest]: readonly Point[], arrived: (() => void) | undefined) {
    const { who } = this;
    if (!next) {
      this.stopPath();
      return arrived?.();
    }
    const [x, y] = next;
    this.#figure?.MoveAPlay(true, MotionConfig.RUN);
    this.#figure?.changeDir(x > who.x ? 0 : 1);
    clock.tween<Node>(who, { x, y }, PACE * Math.hypot(x - who.x, y - who.y), {
      ease: 'linear',
      update: this.#moved,
      done: () => this.#walk(rest, arrived),
    });
  }
  #moved = () => {
    if (!this.followed) return;
    const { map, who } = this;
    const tile = map.getXYByTilePos(who.x, who.y);
    who.zOrder = map.getZOrder(tile.x, tile.y);
    map.centre(who.x, who.y);
    map.x += this.#off.x;
    map.y += this.#off.y;
  };
}
function figureOf(node: Node): RoleBase | undefined {
  if (node instanceof RoleBase) return node;
  for (const child of node.children) {
    const found = figureOf(child);
    if (found) return found;
  }
  return undefined;
}
