// Pictures on the graphics card: drawn when it first needs them, and again after it forgot them.
import { ExtensionType, extensions, type GlRenderingContext, TextureSource } from 'pixi.js';
import type { Bitmap } from '../device.ts';
import type { Picture } from '../picture.ts';
import { set } from '../set.ts';

export class Drawn extends TextureSource {
  /** The resource host's own picture, once it is here. */
  delivered: Bitmap | undefined;
  constructor(
    readonly picture: Picture,
    readonly density: number,
  ) {
    const pixels = (side: number) => Math.ceil((side + 2 * picture.margin) * density);
    super({ width: pixels(picture.width), height: pixels(picture.height) });
    this.uploadMethodId = 'drawn';
  }
}

/** One canvas for all: making one for each picture takes longer than the drawing. */
const brush = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!;
function upload(source: TextureSource, _card: unknown, gl: GlRenderingContext) {
  if (!(source instanceof Drawn)) return;
  const { picture, density, delivered, pixelWidth, pixelHeight } = source;
  set(brush.canvas, { width: pixelWidth, height: pixelHeight }); // empties it
  brush.scale(density, density);
  brush.translate(picture.margin, picture.margin);
  picture.draw(brush, delivered);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, brush.canvas);
}
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: 'drawn', ref: { id: 'drawn', upload } });
