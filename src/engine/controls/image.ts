// Pictures, and the text that stands on some.
import { Stale, shows } from '../node.ts';
import { Control } from './box.ts';

/** What a picture tells of the thing or person on it, where the art is drawn. */
export interface About {
  quality?: number;
  camp?: number;
  count?: number;
  rank?: number;
  stars?: number;
  size?: number;
}
export class Image extends Control {
  declare skin: string;
  /** Words that belong to the picture, such as those of a stamp. */
  declare text: string;
  declare about: About | undefined;
  set main(v: unknown) {
    this.skin = String(v);
  }
}
shows(Image, Stale.Look, { skin: '', text: '', about: undefined });
