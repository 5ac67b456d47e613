// Effects drawn picture by picture: a common picture for each motion and direction.

import { Cutout, type Source } from '../../engine/cutout.ts';
import { device } from '../../engine/device.ts';
import { onForget } from '../../frame/once.ts';
import { type Load, ResHolder } from '../../logic/loader/ResHolder.ts';
import { GResPath } from '../../logic/loader/ResKind.ts';

/** How often each has failed. */
const failed = new Map<string, number>();
/** After so many times it is not asked for again. */
const TRIES = 3;
/** The pictures of one motion from one direction, and their names in order. */
interface Frames extends Source {
  frms: readonly string[];
}
const load: Load<Frames> = (path, done) => {
  const tried = failed.get(path) ?? 0;
  if (tried < TRIES)
    return device.loader.load(path, 'atlas', (atlas) => {
      const frms = Object.keys(atlas?.frames ?? {});
      if (!frms.length) failed.set(path, tried + 1);
      done(atlas && frms.length ? { path, atlas, frms } : undefined);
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
  #sources = new Map<string, Frames | undefined>();
  /** Addresses of the present motion, by direction. */
  #paths: string[] = [];

  changeMainId(id: string) {
    if (id === this.#mainId) return;
    this.#release();
    this.#mainId = id === '0' ? '' : id;
  }
  Change(motion: string) {
    this.#motion = motion;
    this.#paths = [];
  }
  /** `progress` goes from 0 to 1. */
  updateFrame(progress: number, direction: number, symmetric = true) {
    if (!this.stage || !this.#mainId) return;
    const [art, mirrored] = facing(direction, symmetric);
    const frames = this.#take((this.#paths[art] ??= GResPath(this.resType, this.#mainId, `${this.#motion}/A${art}.json`)));
    const count = frames?.frms.length ?? 0;
    this.source = frames;
    this.skin = frames?.frms[Math.min(Math.floor(count * progress), count - 1)] ?? '';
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
    this.#paths = [];
    this.source = undefined;
    this.skin = '';
  }
}
onForget(() => failed.clear());
