// A bar over a unit's head: what was just lost stays for a moment.
import { clock, combatTimer } from '../../engine/clock.ts';
import { Image, Progress } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { Stale } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';

declare module '#gen/ui' {
  interface Classes {
    RTProBarTween: RTProBarTween;
  }
}
const WAIT = 100;
const SHRINK = 1500;
const strip = (alpha: number) => set(new Image(), { look: 'strip', anchorX: 0, anchorY: 0, alpha });

/** Its parts are stretched and never drawn anew, as its value changes many times a second. */
export class RTProBarTween extends Progress {
  /** Whether a loss is to be seen. */
  tween = true;
  readonly #trail = this.add(strip(0.6));
  readonly #bar = this.add(strip(1));

  /** Name of its colour. */
  set skin(name: string) {
    this.#bar.skin = name;
  }
  override touch(part: number) {
    super.touch(part);
    if (!(#bar in this)) return; // the control below it sets its size before there are any parts
    if (part & Stale.Size)
      for (const { strip, skin } of [
        { strip: this.#trail, skin: 'lost' },
        { strip: this.#bar, skin: this.#bar.skin },
      ])
        set(strip, { width: this.width, height: this.height, skin });
    if (part & Stale.Look) this.#show();
  }
  #show() {
    const trail = this.#trail;
    const part = Math.max(0, Math.min(1, this.value));
    const shorter = part < this.#bar.scaleX;
    this.#bar.scaleX = part;
    clock.stop(trail);
    combatTimer.clear(trail);
    if (!this.tween || !shorter || !this.stage) trail.scaleX = part;
    else combatTimer.once(WAIT, trail, () => clock.tween<Image>(trail, { scaleX: part }, SHRINK));
  }
}
kinds.control('RTProBarTween', RTProBarTween);
