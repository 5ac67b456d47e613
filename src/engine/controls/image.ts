// Pictures, and the text that stands on some.
import { clock } from '../clock.ts';
import { Stale, shows } from '../node.ts';
import type { NodeEvents } from '../touch.ts';
import { Control } from './box.ts';

/** What a picture tells of the thing or person on it, where the art is drawn. */
export interface About {
  quality?: number | undefined;
  camp?: number;
  count?: number;
  rank?: number;
  stars?: number;
  size?: number;
}
/** Sides of a picture that nobody gave a size: those of the icons of things. */
const NATURAL = 106;

/** Tells `loaded` when it shows something else: by then it has its size. */
export class Image extends Control {
  declare skin: string;
  /** Words that belong to the picture, such as those of a stamp. */
  declare text: string;
  declare about: About | undefined;
  set main(v: unknown) {
    if (typeof v !== 'boolean') this.skin = String(v); // a record's own flags name no picture
  }
  override on<E extends keyof NodeEvents>(event: E, run: (body: NodeEvents[E]) => void) {
    if (event === 'loaded') clock.later(this, this.#loaded); // it may have its picture already
    return super.on(event, run);
  }
  override touch(part: number) {
    super.touch(part);
    if (part !== Stale.Look || !this.skin) return;
    if (!this.width && !this.height) this.width = this.height = NATURAL;
    if (this.hears('loaded')) clock.later(this, this.#loaded);
  }
  #loaded = () => {
    if (this.skin) this.emit('loaded');
  };
}
shows(Image, Stale.Look, { skin: '', text: '', about: undefined });
