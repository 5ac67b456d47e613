// A list that keeps cells only for what is in sight.
import { clock } from '../clock.ts';
import { isPressed } from '../finger.ts';
import { Node, Stale } from '../node.ts';
import { ScrollBar } from '../scroll.ts';
import type { Touch } from '../touch.ts';
import { mark } from './button.ts';

/** What a list asks of its cells. */
export interface ListCell<R> extends Node {
  dataSource: R | undefined;
}

/** Whether both tell the same: records are often made anew. */
export function isSame(one: unknown, other: unknown) {
  if (one === other || !one || !other || typeof one !== 'object' || typeof other !== 'object') return one === other;
  const keys = Object.keys(one);
  return keys.length === Object.keys(other).length && keys.every((key) => Reflect.get(one, key) === Reflect.get(other, key));
}

/** A grid that scrolls. It keeps cells for what is in sight and hands them the records that come into it. */
export class List<R = unknown, C extends ListCell<R> = ListCell<R>> extends Node {
  /** Scrolls sideways instead of downwards. */
  horizontal = false;
  /** Cells side by side, across the way it scrolls. */
  across = 1;
  /** Whether empty cells follow the records down to the end of the screen. */
  fill = false;
  /** Each cell is as high as it makes itself for its record; for a single column that scrolls downwards. */
  uneven = false;
  /** Whether a tap selects; it does where somebody handles it, unless told. */
  selects: boolean | undefined;
  /** A strip makes its cells smaller, down to this part of their size, so that more of them are in sight. */
  least = 1;
  spaceX = 0;
  spaceY = 0;
  cellWidth = 100;
  cellHeight = 100;
  /** Makes a cell, for itself or for another place. */
  make: () => C = () => new Node() as C;
  renderHandler: ((cell: C, index: number) => void) | undefined;
  selectHandler: ((index: number) => void) | undefined;
  readonly scrollBar = new ScrollBar(
    () => Math.max(0, this.#top(this.#lines) - this.#space - this.#view),
    () => this.#view,
    () => (this.uneven ? 1 : this.pitch),
  );
  #array: readonly R[] = [];
  #chosen = -1;
  #first = -1;
  #stale = false;
  /** Cells that wait until there is more to show. */
  readonly #spare: C[] = [];
  /** Of an uneven list: how high the cell of each record is, and where each line begins. */
  #heights = new WeakMap<object, number>();
  #tops: readonly number[] | undefined;
  #lowest = 0;

  constructor() {
    super();
    this.scrollBar.on('change', () => this.#lay());
  }
  get cells() {
    return this.children as Node[] as C[];
  }
  /** Index of the record in the first cell. */
  get startIndex() {
    return Math.max(0, this.#first);
  }
  get array() {
    return this.#array;
  }
  set array(records: readonly R[]) {
    this.#array = records;
    this.#tops = undefined;
    this.scrollBar.min = 0;
    this.scrollBar.max = undefined;
    if (this.#chosen >= records.length) this.selectedIndex = records.length - 1;
    clock.later(this, this.refresh);
  }
  get selectedIndex() {
    return this.#chosen;
  }
  /** Tells its handler of a change only; -1 selects nothing. A strip has the newly chosen one in sight. */
  set selectedIndex(index: number) {
    if (this.horizontal && index >= 0 && index !== this.#chosen) this.reveal(index);
    this.#choose(index);
  }
  #choose(index: number) {
    if (index === this.#chosen) return;
    if (this.horizontal) this.emit('choose');
    this.#chosen = index;
    for (const [i, cell] of this.cells.entries()) mark(cell, this.startIndex + i === index);
    this.selectHandler?.(index);
    this.emit('change');
  }
  get selectedItem() {
    return this.#array[this.#chosen];
  }
  /** From one line of cells to the next. */
  get pitch() {
    return this.horizontal ? (this.cellWidth + this.spaceX) * this.#part : this.cellHeight + this.spaceY;
  }
  /** How large its cells are seen. */
  get #part() {
    if (this.least === 1 || !this.horizontal) return 1;
    const all = this.#lines * (this.cellWidth + this.spaceX) - this.spaceX;
    return Math.max(this.least, Math.min(1, this.width / all));
  }
  /** The cell of a record in sight. */
  cell(index: number) {
    return this.cells[index - this.startIndex];
  }
  scrollTo(index: number) {
    this.scrollBar.stopScroll();
    this.scrollBar.value = this.#place(index);
  }
  /** Scrolls no further than it takes to have a record in sight. */
  reveal(index: number) {
    const line = Math.floor(index / this.across);
    const { scrollBar } = this;
    const last = this.#top(line + 1) - this.#space - this.#view;
    const value = Math.min(this.#top(line), Math.max(last, scrollBar.value));
    if (value !== scrollBar.value) scrollBar.value = value;
  }
  tweenTo(index: number, ms = 200, done?: () => void) {
    this.scrollBar.stopScroll();
    clock.tween(this.scrollBar, { value: this.#place(index) }, ms, { ...(done && { done }) });
  }
  /** Draws all cells anew, at once; or one of them. What a finger taps stays there until it is lifted. */
  refresh = (index?: number) => {
    if (isPressed(this)) return clock.onceInFrames(1, this, this.refresh);
    const cell = index === undefined ? undefined : this.cell(index);
    if (cell && index !== undefined) return this.#draw(cell, index);
    this.#stale = true;
    this.touch(Stale.Look); // its ground follows the records
    this.scrollBar.settle();
  };
  override destroy() {
    for (const cell of this.#spare) cell.destroy();
    super.destroy();
  }
  /** A cell that makes itself higher or lower moves those that follow. */
  override arrange() {
    if (!this.uneven) return;
    for (const { dataSource, height } of this.cells) {
      if (dataSource === undefined || this.#heights.get(dataSource as object) === height) continue;
      this.#heights.set(dataSource as object, height);
      this.#tops = undefined;
      clock.later(this, this.#settle);
    }
  }
  #settle = () => this.scrollBar.settle();
  protected override resized() {
    if (this.children.length) clock.later(this, this.refresh);
  }
  /** A cell is selected by a tap that nothing in it answers. */
  override answer(touch: Touch) {
    const cell = this.#selecting ? this.cells.find((one) => one.holds(touch.target)) : undefined;
    const index = cell ? this.#placeOf(cell) : -1;
    if (index < 0 || index >= this.#array.length) return super.answer(touch);
    this.#choose(index); // it stays where the finger is
    return true;
  }
  /** Of what a cell shows: it may have moved since a finger came to rest there. */
  #placeOf(cell: C) {
    const index = this.startIndex + this.cells.indexOf(cell);
    const { dataSource } = cell;
    if (dataSource === undefined || isSame(this.#array[index], dataSource)) return index;
    const now = this.#array.findIndex((record) => isSame(record, dataSource));
    return now < 0 ? index : now;
  }
  protected override entered() {
    if (this.horizontal && this.#chosen >= 0) this.reveal(this.#chosen);
  }
  override get clips() {
    return this.#top(this.#count) - this.#space > this.#view + 1;
  }
  /** From the first of its records to the last. */
  get extent() {
    return Math.max(0, this.#top(this.#lines) - this.#space);
  }
  /** How much of its height has something to show. */
  get filled() {
    return this.horizontal ? this.height : Math.max(0, Math.min(this.height, this.#top(this.#count) - this.#space));
  }
  override get touchable() {
    return this.scrollBar.movable || this.#selecting;
  }
  override grip(side: 0 | 1) {
    const own = side === (this.horizontal ? 0 : 1);
    return own && this.scrollBar.movable ? this.scrollBar.gripOf(this, side) : super.grip(side);
  }

  get #selecting() {
    return this.selects ?? this.selectHandler !== undefined;
  }
  get #view() {
    return this.horizontal ? this.width : this.height;
  }
  get #space() {
    return this.horizontal ? this.spaceX : this.spaceY;
  }
  get #lines() {
    return Math.ceil(this.#array.length / this.across);
  }
  /** Lines that there are to show, empty ones included. */
  get #count() {
    return this.#lines && this.fill ? Math.max(this.#lines, Math.ceil((this.#view + this.#space) / this.pitch)) : this.#lines;
  }
  #place(index: number) {
    return this.#top(Math.floor(index / this.across));
  }
  /** Where a line begins. */
  #top(line: number): number {
    if (!this.uneven) return line * this.pitch;
    this.#tops ??= this.#measure();
    return this.#tops[line] ?? this.#tops.at(-1) ?? 0;
  }
  /** A cell that nobody sees takes the records that no cell has shown yet. */
  #measure() {
    const tops = [0];
    let gauge: C | undefined;
    for (const [index, record] of this.#array.entries()) {
      let height = this.#heights.get(record as object);
      if (height === undefined) {
        gauge ??= this.#cell();
        this.#draw(gauge, index);
        height = gauge.height;
        this.#heights.set(record as object, height);
      }
      tops.push(tops.at(-1)! + height + this.spaceY);
    }
    if (gauge) this.#spare.push(gauge);
    this.#lowest = Math.min(...tops.slice(1).map((end, n) => end - tops[n]!));
    return tops;
  }
  /** The first line of which something is in sight. */
  #lineAt(value: number) {
    if (!this.uneven) return Math.max(0, Math.floor(value / this.pitch));
    let line = 0;
    while (line + 1 < this.#lines && this.#top(line + 1) <= value) line++;
    return line;
  }
  #lay() {
    const { value } = this.scrollBar;
    const { across, horizontal } = this;
    const part = this.#part;
    const first = this.#lineAt(value) * across;
    const most = Math.ceil(this.#view / (this.uneven ? this.#lowest : this.pitch)) + 1;
    const due = this.#stale ? undefined : this.#roll(first - this.#first);
    this.#first = first;
    this.#stale = false;
    this.#keep(Math.min(most, this.#count) * across);
    for (const [i, cell] of [...this.cells].entries()) {
      const along = this.#place(first + i) - value;
      const side = i % across;
      cell.x = horizontal ? along - (this.cellWidth * (1 - part)) / 2 : side * (this.cellWidth + this.spaceX);
      cell.y = horizontal ? side * (this.cellHeight + this.spaceY) : along;
      if (this.least < 1) cell.scaleX = cell.scaleY = part;
      if (!due || due.has(cell)) this.#draw(cell, first + i);
    }
  }
  /** Cells that scrolled out come in again at the other end; these are the ones that need new records. */
  #roll(by: number): Set<C> | undefined {
    const { cells } = this;
    if (Math.abs(by) >= cells.length) return by ? undefined : new Set();
    const moved = by > 0 ? cells.splice(0, by) : cells.splice(cells.length + by);
    cells.splice(by > 0 ? cells.length : 0, 0, ...moved);
    return new Set(moved);
  }
  #keep(count: number) {
    const { cells } = this;
    while (cells.length < count) this.add(this.#cell());
    for (const cell of cells.slice(count)) {
      cell.remove();
      this.#spare.push(cell);
    }
  }
  #cell() {
    return this.#spare.pop() ?? Object.assign(this.make(), { width: this.cellWidth, height: this.cellHeight });
  }
  #draw(cell: C, index: number) {
    const meant = this.fill || index < this.#array.length; // the last line may end before the others
    if (cell.look === 'stripe' || cell.look === 'gap') cell.look = Math.floor(index / this.across) % 2 ? 'gap' : 'stripe';
    if (meant) cell.visible = true;
    cell.dataSource = this.#array[index];
    if (!meant) cell.visible = false;
    mark(cell, index === this.#chosen);
    this.renderHandler?.(cell, index);
  }
}
