// The base of tips whose buttons spend or change something.
import { clock } from '../../engine/clock.ts';
import { DOUBLE_TAP } from './sendOnce.ts';
import { TipsCmn } from './TipsCmn.ts';

/** It opens under the player's finger, so the second half of a double tap must not press one of its buttons. */
export abstract class ActionTip<U extends object, D> extends TipsCmn<U, D> {
  #opened = 0;

  override Opened() {
    super.Opened();
    this.#opened = clock.now;
  }
  /** A tap handler that gets what the tip shows. */
  protected action(run: (data: D) => unknown) {
    return () => {
      if (this.isOpen && this.m_Data !== undefined && clock.now - this.#opened >= DOUBLE_TAP) run(this.m_Data);
    };
  }
  /** The same for a button that closes the tip first. */
  protected lastAction(run: (data: D) => unknown) {
    return this.action((data) => {
      this.TurnOff();
      run(data);
    });
  }
}
