// Effects that scenes put on their controls.
import { clock } from '../../engine/clock.ts';
import { kinds } from '../../engine/kinds.ts';
import { Script } from '../../engine/script.ts';
import type { AniSK } from './AniSK.ts';
import { ResUtils } from './ResUtils.ts';

/** Shows an effect in the middle of its node. Of two motions, `a|b`, the second comes in between, once each time. */
export class EffBox extends Script {
  _effID = '';
  _effMotion = 'texiao';
  /** Least milliseconds between two plays of the second motion. */
  _motionDelay = 3000;
  rotation = 0;
  #effect: AniSK | undefined;
  #turned = 0;

  set effId(id: string | number) {
    this._effID = String(id);
  }
  override onAwake() {
    const [first = '', second] = this._effMotion.split('|');
    const effect = this.#show(first, true);
    this.#turned = clock.now;
    if (second) effect?.on('complete', () => this.#alternate(effect, first, second));
  }
  /** `done` runs when a motion that plays once is over. */
  playMotion(motion: string, loop: boolean, done?: () => void) {
    const effect = this.#effect?.destroyed === false ? this.#effect : this.#show(motion, loop);
    effect?.Change(motion, loop);
    if (done && !loop) effect?.on('MComp', done);
  }

  #show(motion: string, loop: boolean) {
    this.#effect = ResUtils.playSkEffect(this.owner, this._effID, motion, loop);
    if (this.#effect) this.#effect.rotation = this.rotation;
    return this.#effect;
  }
  #alternate(effect: AniSK, first: string, second: string) {
    if (this._motionDelay) effect.Change(first, true);
    if (clock.now - this.#turned < this._motionDelay) return;
    this.#turned = clock.now;
    effect.Change(effect.motion === first ? second : first, true, true);
  }
}
kinds.script('EffBox', EffBox);
