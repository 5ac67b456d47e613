// An effect of single pictures that plays by itself.
import { TblEffectConfig } from '#gen/tables';
import { combatTimer } from '../../engine/clock.ts';
import { Node } from '../../engine/node.ts';
import { row } from '../../tables/rows.ts';
import { AnimateUnit } from './AniPacked.ts';

/** Where the middle of an effect's pictures is, unless its row tells. */
const MIDDLE = 256;

/** Plays one motion of an effect, and takes itself away after a single play. */
export class AniEff extends Node {
  dir = 0;
  /** Milliseconds of a round. */
  cycleTime = 1000;
  #unit = this.add(new AnimateUnit());
  #progress = 0;
  #loop = false;
  #playing = false;

  ChangeRes(id: string, motion: string) {
    this.#unit.changeMainId(id);
    this.#unit.Change(motion);
    const found = row(TblEffectConfig, { id: Number.parseInt(id, 10), motion });
    [this.pivotX, this.pivotY] = found ? [found.pivotX, found.pivotY] : [MIDDLE, MIDDLE];
    if (found) this.cycleTime = found.cycleTime;
    if (found?.addBlend) this.blend = 'add';
  }
  /** From a part of the motion on. */
  play(from = 0, loop = false) {
    [this.#progress, this.#loop, this.#playing] = [from, loop, true];
  }
  updateFrame() {
    this.#unit.updateFrame(this.#progress, this.dir, false);
  }
  dispose() {
    this.destroy();
  }
  protected override entered() {
    combatTimer.loopFrames(1, this, () => this.#step(combatTimer.delta / this.cycleTime));
  }
  protected override exited() {
    combatTimer.clear(this);
  }
  #step(part: number) {
    if (!this.#playing) return;
    this.#progress += part;
    if (this.#progress >= 1) {
      this.emit('complete');
      if (!this.#loop) {
        this.emit('stopped');
        return this.dispose();
      }
      this.#progress %= 1;
    }
    this.updateFrame();
  }
}
export const EffFactory = {
  getEffect(id: string, motion: string, loop = false, cycleMs = 0) {
    const effect = new AniEff();
    effect.ChangeRes(id, motion);
    if (cycleMs) effect.cycleTime = cycleMs;
    effect.play(0, loop);
    return effect;
  },
  getEffectObj: ({
    mainId,
    motionId,
    cycleTime,
    repeat,
  }: {
    mainId: string | number;
    motionId: string | number;
    cycleTime?: number;
    repeat?: boolean;
  }) => EffFactory.getEffect(String(mainId), String(motionId), repeat, cycleTime),
};
