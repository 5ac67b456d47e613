// Who has asked for the next fight waits for it on the empty field, but not for ever.
import { clock } from '../../engine/clock.ts';
import { isAsked } from '../deals/deeds.ts';

/** So often he looks whether it is still to come. */
const PATIENCE = 5000;

export class NextFight {
  #waits = false;
  constructor(readonly missed: () => void) {}

  wait() {
    this.#waits = true;
    clock.loop(PATIENCE, this, () => isAsked('fight') || this.missed()); // its request may be under way still
  }
  /** It is there, or does not come. Tells whether he has waited for it. */
  end() {
    const waited = this.#waits;
    clock.clear(this);
    this.#waits = false;
    return waited;
  }
}
