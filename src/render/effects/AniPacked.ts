// Effects drawn picture by picture: a common picture for each motion and direction.

import { Cutout, type Source } from '../../engine/cutout.ts';
import { device } from '../../engine/device.ts';
import { type Load, ResHolder } from '../../logic/loader/ResHolder.ts';
import { GResPath } from '../../logic/loader/ResKind.ts';

/** How often each has failed: after the third time it is not asked for again. */
const failed = new Map<string, number>(),
  TRIES = 3;
const load: Load<Source> = (path, done) => {
  const tried = failed.get(path) ?? 0;
  if (tried < TRIES)
    return device.loader.load(path, 'atlas', (atlas) => {
      const good = atlas && Object.keys(atlas.frames).length > 0;
      if (!good) failed.set(path, tried + 1);
      done(good ? { path, atlas } : undefined);
    });
  done(undefined);
  return () => {};
};
export const AniPacked = new ResHolder(load, 180_000);

/** Which art shows a direction of 0 to 7, and whether mirrored. Symmetric figures have only 1 and 3, all others 0 to 4. */
export function facing(direction: number, symmetric: boolean): [art: number, mirrored: boolean] {
  const mirrored = direction > 4 || (symmetric && direction === 0);
  if (!symmetric) return [mirrored ? 8 - direction : direction, mirrored];
  return [direction > 1 && direction < 6 ? 3 : 1, mirrored];
}

/** Shows the picture for a part of a motion, from a direction. What it needs loads when it is shown first. */
export class AnimateUnit extends Cutout {
  resType: 'effect' | 'avatar' | 'skill' = 'effect';
  #mainId = '';
  #motion = '';
  /** By address; nothing while it is on its way. */
  #sources = new Map<string, Source | undefined>();

  changeMainId(id: string) {
    if (id === this.#mainId) return;
    this.#release();
    this.#mainId = id === '0' ? '' : id;
  }
  Change(motion: string) {
    this.#motion = motion;
  }
  /** `progress` goes from 0 to 1. */
  updateFrame(progress: number, direction: number, symmetric = true) {
    if (!this.stage || !this.#mainId) return;
    const [art, mirrored] = facing(direction, symmetric);
    this.source = this.#take(GResPath(this.resType, this.#mainId, `${this.#motion}/A${art}.json`));
    const names = Object.keys(this.source?.atlas.frames ?? {});
    this.skin = names[Math.min(Math.floor(names.length * progress), names.length - 1)] ?? '';
    this.scaleX = mirrored ? -1 : 1;
  }
  protected override exited() {
    this.#release();
  }

  #take(path: string) {
    if (!this.#sources.has(path)) {
      this.#sources.set(path, undefined);
      AniPacked.checkAddRef(path, this, (source) => this.#sources.set(path, source));
    }
    return this.#sources.get(path);
  }
  #release() {
    for (const path of this.#sources.keys()) AniPacked.checkDelRef(path, this);
    this.#sources.clear();
    this.source = undefined;
    this.skin = '';
  }
}
