// Boxes that place what they hold; what hides takes no room.
import { type Node, Stale, shows } from '../node.ts';
import { set } from '../set.ts';
import { Box } from './box.ts';

const shown = (box: Node) => box.children.filter((c) => c.visible);

/** As long as what it holds, one after the other. */
abstract class Stack extends Box {
  /** Room between two; less than nothing has them overlap. */
  declare space: number;
  /** Where they stand across: 0 at the first edge, 0.5 in the middle, 1 at the other. */
  declare align: number;
  protected override resized() {
    this.arrange();
  }
}
shows(Stack, Stale.Size, { space: 0, align: 0 });

export class HBox extends Stack {
  override arrange() {
    let x = 0;
    for (const c of shown(this)) {
      c.x = x;
      c.y = (this.height - c.height) * this.align;
      x += c.width + this.space;
    }
    this.width = Math.max(0, x && x - this.space);
  }
}
export class VBox extends Stack {
  override arrange() {
    let y = 0;
    for (const c of shown(this)) {
      c.y = y;
      c.x = (this.width - c.width) * this.align;
      y += c.height + this.space;
    }
    this.height = Math.max(0, y && y - this.space);
  }
}

/** A column of a grid: how many cells it has; `dir` 1 fills it before the next one, 0 fills all of them row by row. */
interface Column {
  num: number;
  dir: 0 | 1;
}
/** Icons in columns, in the order of its children. */
export class GridBox extends Box {
  declare SpaceX: number;
  declare SpaceY: number;
  declare Cols: readonly Column[];
  /** Told when they were placed anew. */
  changeHandler: (() => void) | undefined;

  protected override resized() {
    this.arrange();
  }
  override arrange() {
    const cells = shown(this);
    const width = Math.max(0, ...cells.map((c) => c.width)) + this.SpaceX;
    const height = Math.max(0, ...cells.map((c) => c.height)) + this.SpaceY;
    for (const [n, [column, row]] of this.#places().slice(0, cells.length).entries())
      set(cells[n]!, { x: column * width, y: row * height });
    this.changeHandler?.();
  }
  /** Column and row of each cell, in the order in which they fill. */
  #places() {
    const places = this.Cols.flatMap(({ num }, column) => Array.from({ length: num }, (_, row) => [column, row] as const));
    return this.Cols[0]?.dir === 0 ? places.sort(([a, b], [c, d]) => b - d || a - c) : places;
  }
}
shows(GridBox, Stale.Size, { SpaceX: 0, SpaceY: 0, Cols: [] });
