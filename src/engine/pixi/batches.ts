// The renderer's batches keep a key for each texture that they have ever drawn, and so grow for as long as the page lives.
import { BatchTextureArray } from 'pixi.js';

const { clear } = BatchTextureArray.prototype;
/** Batches whose keys name no texture that is gone. */
let current = new WeakSet<BatchTextureArray>();

BatchTextureArray.prototype.clear = function () {
  clear.call(this);
  if (current.has(this)) return;
  current.add(this);
  this.ids = Object.create(null);
};
/** Textures are gone: each batch drops its keys when it is next filled. */
export function forgetTextures() {
  current = new WeakSet();
}
