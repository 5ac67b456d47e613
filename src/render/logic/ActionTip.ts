// The base of tips whose buttons spend or change something.
import { clock } from '../../engine/clock.ts';
import { catchSecondTap } from './secondTap.ts';
import { DOUBLE_TAP } from './sendOnce.ts';
import { TipsCmn } from './TipsCmn.ts';

/** It opens under the player's finger, so the second half of a double tap must neither press one of its buttons nor close it. */
export abstract class ActionTip<U extends object, D> extends TipsCmn<U, D> {
  #opened = 0;

  override Opened() {
    super.Opened();
    this.#opened = clock.now;
  }
  override click2Close() {
    if (this.#listens) super.click2Close();
  }
  get #listens() {
    return this.isOpen && clock.now - this.#opened >= DOUBLE_TAP;
  }
  /** A tap handler that gets what the tip shows. */
  protected action(run: (data: D) => unknown) {
    return () => {
      if (this.#listens && this.m_Data !== undefined) run(this.m_Data);
    };
  }
  /** The same for a button that closes the tip first. */
  protected lastAction(run: (data: D) => unknown) {
    return this.action((data) => {
      this.TurnOff();
      catchSecondTap();
      run(data);
    });
  }
}
