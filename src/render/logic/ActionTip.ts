// The base of tips whose buttons spend or change something.
import { clock } from '../../engine/clock.ts';
import { set } from '../../engine/set.ts';
import { listenAll } from '../../frame/hub.ts';
import type { Container } from '../../logic/container/Container.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { catchSecondTap } from './secondTap.ts';
import { DOUBLE_TAP } from './sendOnce.ts';
import { TipsCmn } from './TipsCmn.ts';

/** It opens under the player's finger, so the second half of a double tap must neither press one of its buttons nor close it. */
export abstract class ActionTip<U extends object, D> extends TipsCmn<U, D> {
  #opened = 0;
  /** Where the stack lies that it tells of. */
  #place: Container | undefined;

  override Opened() {
    const { m_Data: told } = this;
    super.Opened();
    this.#opened = clock.now;
    this.#place = [GlobalData.GetBag, GlobalData.Vault].find(({ items }) => told instanceof EntityItem && items.has(told.i64Id));
  }
  protected override cameOnStage() {
    const look = () => this.#look();
    super.cameOnStage();
    this.ending(listenAll({ UIE_ItemUpdate: look, UIE_DeleteItemFinal: look, UIE_ItemsInit: look }));
  }
  /** What it tells of an owned stack stays true; with the stack it goes. */
  #look() {
    const told = this.m_Data;
    if (!(told instanceof EntityItem) || !this.#place) return;
    const now = this.#place.items.get(told.i64Id);
    if (!now) return this.TurnOff();
    this.m_Data = set(now, { vaultType: told.vaultType }) as typeof told;
    this.follow();
  }
  /** The stack has changed. */
  protected follow() {
    this.Redraw();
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
