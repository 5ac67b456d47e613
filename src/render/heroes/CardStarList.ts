// The stars of a hero: up to five at a time, of a kind that tells how many fives lie below them.
import { clock } from '../../engine/clock.ts';
import { Control } from '../../engine/controls/box.ts';
import { Image } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { set } from '../../engine/set.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { showPicture } from '../icons/pictures.ts';

declare module '#gen/ui' {
  interface Classes {
    CardStarList: CardStarList;
  }
}
const FIVE = 5;
/** Parts of a star that the next one covers. */
const OVERLAP = 0.25;
const UNLIT = 'img_star6.png';
/** From so many stars on, they shine one after the other. */
const SHINES = 11;
/** Milliseconds from one such round to the next. */
const ROUND = 5000;
/** From one star to the next. */
const STEP = 150;
const tier = (star: number) => (star > 4 * FIVE ? 3 : Math.min(2, Math.ceil(star / FIVE) - 1));

/** A row of stars as large as its place. A big row always has five, unlit ones among them. */
export class CardStarList extends Control {
  _big = false;
  #star = 0;
  static getStarNum = (star: number) => (star > 0 ? ((star - 1) % FIVE) + 1 : 0);
  static getStarRes = (star: number) => ['img_star1.png', 'img_star3.png', 'img_star4.png'][tier(star)] ?? '';
  static getBigStarRes = (star: number) => (star < 0 ? UNLIT : (['img_star.png', 'img_star2.png', 'img_star7.png'][tier(star)] ?? ''));

  get Star() {
    return this.#star;
  }
  set Star(star: number) {
    if (star === this.#star && this.children.length) return;
    this.#star = star;
    this.#draw();
  }
  override set main(star: unknown) {
    this.Star = Number(star);
  }
  protected override resized() {
    if (this.children.length) this.#draw();
  }
  protected override entered() {
    if (this.#star >= SHINES) clock.loop(ROUND, this, this.#shine);
  }
  protected override exited() {
    clock.clear(this);
  }

  #draw() {
    const lit = CardStarList.getStarNum(this.#star);
    const count = this._big ? FIVE : lit;
    const side = Math.min(this.height, this.width / (1 + (FIVE - 1) * (1 - OVERLAP)));
    const step = side * (1 - OVERLAP);
    const left = (this.width - side - step * (count - 1)) / 2;
    this.look = 'none';
    for (const old of this.children.slice(count)) old.destroy();
    for (let n = 0; n < count; n++) {
      const old = this.children[n];
      const star = old instanceof Image ? old : this.add(new Image());
      const named = this._big ? CardStarList.getBigStarRes(n < lit ? this.#star : -1) : CardStarList.getStarRes(this.#star);
      set(star, { x: left + n * step, y: (this.height - side) / 2, width: side, height: side });
      showPicture(star, named);
    }
    clock.clear(this);
    if (this.#star < SHINES || !this.stage) return;
    this.#shine();
    this.entered();
  }
  #shine = () => {
    for (const [n, star] of this.children.slice(0, CardStarList.getStarNum(this.#star)).entries())
      clock.once(1 + n * STEP, star, () => void ResUtils.playSkEffect(star, this._big ? 11048 : 11062, 'texiao1'), { key: 'shine' });
  };
}
kinds.control('CardStarList', CardStarList);
