// Where a thing stands in what holds it, and how points lead from one to the other.
import { Emitter } from './events.ts';
import { apply, type Matrix, matrix, type Point, type Rect, times, undo } from './matrix.ts';
import type { NodeEvents } from './touch.ts';

/** What of a node is to be drawn anew, or placed anew by its size and edges. */
export const Stale = { Look: 1, Kids: 2, Cover: 4, Place: 8, All: 15, Size: 16, Edge: 32 } as const;

/** Declares properties that show: a new value has the node drawn anew. */
export function shows<T extends { touch(part: number): void }>(kind: { prototype: T }, part: number, start: Partial<T>) {
  for (const [name, value] of Object.entries(start)) {
    const own = Symbol(name);
    Object.defineProperty(kind.prototype, own, { value, writable: true });
    Object.defineProperty(kind.prototype, name, {
      get(this: Record<symbol, unknown>) {
        return this[own];
      },
      set(this: T & Record<symbol, unknown>, v: unknown) {
        if (v === this[own]) return;
        (this as Record<symbol, unknown>)[own] = v;
        this.touch(part);
      },
    });
  }
}

/**
 * Without an anchor, `x` and `y` are its corner, and it turns and scales about its middle. With one they are the
 * place of the anchor, and it turns and scales about that.
 */
export abstract class Placed extends Emitter<NodeEvents> {
  // What changes in every frame are plain numbers: whoever draws looks whether they did.
  x = 0;
  y = 0;
  scaleX = 1;
  scaleY = 1;
  /** In degrees. */
  rotation = 0;
  alpha = 1;
  /** How far what it holds is scrolled. */
  scrollX = 0;
  scrollY = 0;
  /** Place, size and direction in one, about its middle: the limbs of figures have this instead. */
  turn: Matrix | undefined;

  declare width: number;
  declare height: number;
  declare skewX: number;
  declare skewY: number;
  /** A part of its size, or pixels from its corner, which count before that. */
  declare anchorX: number | undefined;
  declare anchorY: number | undefined;
  declare pivotX: number | undefined;
  declare pivotY: number | undefined;
  /** Multiplies all colours of it and of what it holds. */
  declare tint: number;
  /** Distances to the edges or the middle of its parent, kept when that changes its size. */
  declare left: number | undefined;
  declare right: number | undefined;
  declare top: number | undefined;
  declare bottom: number | undefined;
  declare centerX: number | undefined;
  declare centerY: number | undefined;
  /** Where it can be touched, instead of its whole size. */
  hitArea: Rect | undefined;
  abstract readonly parent: Placed | undefined;
  abstract touch(part: number): void;

  /** The point of its own about which it turns. */
  get axis(): Point {
    const { width, height, anchorX = 0.5, anchorY = 0.5 } = this;
    return [this.pivotX ?? anchorX * width, this.pivotY ?? anchorY * height];
  }
  /** Where that point lies in the parent. */
  get spot(): Point {
    const free = (pivot?: number, anchor?: number) => pivot === undefined && anchor === undefined;
    return [
      this.x + (free(this.pivotX, this.anchorX) ? this.width / 2 : 0),
      this.y + (free(this.pivotY, this.anchorY) ? this.height / 2 : 0),
    ];
  }
  /** Takes its own points to those of the parent. */
  get matrix(): Matrix {
    if (this.turn) return times(this.turn, [1, 0, 0, 1, -this.width / 2, -this.height / 2]);
    const { scaleX, scaleY, rotation, skewX, skewY } = this;
    const [x, y] = this.spot;
    const [ax, ay] = this.axis;
    return times(matrix({ x, y, scaleX, scaleY, turnX: rotation - skewX, turnY: rotation + skewY }), [1, 0, 0, 1, -ax, -ay]);
  }
  /** Its width on the stage for each pixel of its own; below 0 where it is mirrored. */
  get globalScaleX(): number {
    return this.scaleX * (this.parent?.globalScaleX ?? 1);
  }
  get globalScaleY(): number {
    return this.scaleY * (this.parent?.globalScaleY ?? 1);
  }
  /** A point of its own on the stage. */
  toStage(x = 0, y = 0): Point {
    const { parent } = this;
    const [px, py] = apply(this.matrix, x, y);
    return parent ? parent.toStage(px - parent.scrollX, py - parent.scrollY) : [px, py];
  }
  /** A point of the stage in its own measure. */
  fromStage(x: number, y: number): Point {
    const { parent } = this;
    if (!parent) return this.inward(x, y);
    const [px, py] = parent.fromStage(x, y);
    return this.inward(px + parent.scrollX, py + parent.scrollY);
  }
  /** A point of the parent in its own measure. */
  inward(x: number, y: number): Point {
    return undo(this.matrix, x, y);
  }
  covers(x: number, y: number) {
    const [left, top, width, height] = this.hitArea ?? [0, 0, this.width, this.height];
    return x >= left && y >= top && x < left + width && y < top + height;
  }
  /** Goes where its edges want it, as far as any are told. */
  protected keepToEdges() {
    const { parent } = this;
    if (!parent) return;
    const [ax, ay] = this.axis;
    const [spotX, spotY] = this.spot;
    const across = along(parent.width, this.width, this.left, this.centerX, this.right);
    const down = along(parent.height, this.height, this.top, this.centerY, this.bottom);
    if (across) [this.x, this.width] = [across[0] + (spotX === this.x ? ax * this.scaleX : 0), across[1]];
    if (down) [this.y, this.height] = [down[0] + (spotY === this.y ? ay * this.scaleY : 0), down[1]];
  }
}
shows(Placed, Stale.Look | Stale.Size, { width: 0, height: 0 });
shows(Placed, Stale.Place, { skewX: 0, skewY: 0, tint: 0xffffff });
shows(Placed, Stale.Place, { anchorX: undefined, anchorY: undefined, pivotX: undefined, pivotY: undefined });
const FREE = { left: undefined, right: undefined, top: undefined, bottom: undefined, centerX: undefined, centerY: undefined };
shows(Placed, Stale.Edge, FREE);

/** Start and length along one side: both edges stretch it. */
function along(room: number, size: number, near?: number, middle?: number, far?: number): [number, number] | undefined {
  if (middle !== undefined) return [(room - size) / 2 + middle, size];
  if (near !== undefined) return [near, far === undefined ? size : Math.max(0, room - near - far)];
  return far === undefined ? undefined : [room - far - size, size];
}
