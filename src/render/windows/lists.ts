// What scenes have lists do: come to rest on a cell, or be as wide as what they show.
import { clock } from '../../engine/clock.ts';
import { List } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { Script } from '../../engine/script.ts';

abstract class OfList extends Script {
  get list() {
    const { owner } = this;
    if (!(owner instanceof List)) throw new Error(`${this.constructor.name} hangs on no list`);
    return owner;
  }
}
/** After a push, the list comes to rest on the next cell in that direction and selects it. */
export class FixedList extends OfList {
  /** How far the selected cell stays from the beginning of the list. */
  scollerBound = 210;
  /** Pushes shorter than this change nothing. */
  least = 10;
  ms = 200;
  #rollRatio = 0;
  override onAwake() {
    const { list } = this;
    const bar = list.scrollBar;
    bar.rollRatio = this.#rollRatio;
    bar.on('change', () => this.#reach());
    bar.on('end', () => this.#settle());
    list.on('change', () => this.tweenTo(list.selectedIndex));
  }
  /** How much of its speed the list keeps after a push, from 0 to 1; other values are ignored. */
  get RollRatio() {
    return this.#rollRatio;
  }
  set RollRatio(ratio: number) {
    if (ratio >= 0 && ratio <= 1) this.#rollRatio = ratio;
    this.list.scrollBar.rollRatio = this.#rollRatio;
  }
  /** Moves so many cells on, as far as there are any. */
  scrollCell(offset = 0) {
    const { list } = this;
    const index = Math.max(0, Math.min(list.selectedIndex + offset, list.array.length - 1));
    this.tweenTo(index, () => {
      list.selectedIndex = index;
    });
  }
  tweenTo(index: number, done?: () => void) {
    const bar = this.list.scrollBar;
    bar.stopScroll();
    clock.tween(bar, { value: this.#place(index) }, this.ms, { ease: 'linear', ...(done && { done }) });
  }

  #place = (index: number) => Math.max(0, index) * this.list.pitch - this.scollerBound;
  /** New records give the bar its usual range. */
  #reach() {
    const bar = this.list.scrollBar;
    const reach = bar.reach();
    if (reach) [bar.min, bar.max] = [-this.scollerBound, reach + this.scollerBound];
  }
  #settle() {
    const { list } = this;
    const by = list.scrollBar.value - this.#place(list.selectedIndex);
    const cells = by / list.pitch;
    this.scrollCell(Math.abs(by) < this.least ? 0 : by > 0 ? Math.ceil(cells) : Math.floor(cells));
  }
}
/** The same, at half the speed. */
export class FixedList1 extends FixedList {
  override ms = 400;
}
/** The list is as wide as its records need. */
export class AdaptList extends OfList {
  /** At most; 0 for any width. */
  maxW = 0;
  /** Width of a cell; 0 for that of the list's own. */
  boxWidth = 0;
  override onAwake() {
    this.list.scrollBar.on('change', () => this.#fit());
    this.#fit();
  }
  #fit() {
    const { list, maxW, boxWidth } = this;
    const count = list.array.length;
    const width = count * ((boxWidth || list.cellWidth) + list.spaceX) - list.spaceX;
    if (count) list.width = maxW ? Math.min(width, maxW) : width;
  }
}
kinds.script('FixedList', FixedList);
kinds.script('FixedList1', FixedList1);
kinds.script('AdaptList', AdaptList);
