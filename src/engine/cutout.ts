// A picture cut from a common one: limbs of skeletons, frames of sequences.
import { Image } from './controls/image.ts';
import type { Atlas } from './device.ts';
import { Stale } from './node.ts';
import type { Picture } from './picture.ts';

/** A common picture, and the address that it came from. */
export interface Source {
  path: string;
  atlas: Atlas;
}
/** Shows the part of a common picture that its `skin` names, in that part's own size. */
export class Cutout extends Image {
  source: Source | undefined;
  constructor(source?: Source) {
    super();
    this.source = source;
  }
  override touch(part: number) {
    const cut = part === Stale.Look && this.source?.atlas.frames[this.skin];
    if (cut) [this.width, this.height] = [cut.fullWidth, cut.fullHeight];
    super.touch(part);
  }
  override drawn(): Picture | undefined {
    const { source, skin } = this;
    const cut = source?.atlas.frames[skin];
    if (!source || !cut) return undefined;
    const { x, y, width, height, left, top, fullWidth, fullHeight, turned } = cut;
    const { picture } = source.atlas;
    return {
      key: `${source.path} ${skin}`,
      width: fullWidth,
      height: fullHeight,
      margin: 0,
      draw(g) {
        if (!(picture instanceof ImageBitmap)) return;
        if (!turned) return g.drawImage(picture, x, y, width, height, left, top, width, height);
        g.translate(left, top + height);
        g.rotate(-Math.PI / 2);
        g.drawImage(picture, x, y, height, width, 0, 0, height, width);
      },
    };
  }
}
