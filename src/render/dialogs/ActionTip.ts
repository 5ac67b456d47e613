// The base of tips that tell of a stack in the bag, and of what can be done with it.
import { set } from '../../engine/set.ts';
import { listenAll } from '../../frame/hub.ts';
import type { Container } from '../../logic/container/Container.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { TipsCmn } from './TipsCmn.ts';

/** What it tells of an owned stack stays true, and it goes with the stack. */
export abstract class ActionTip<U extends object, D> extends TipsCmn<U, D> {
  /** Where the stack lies that it tells of. */
  #place: Container | undefined;

  override Opened() {
    const { m_Data: told } = this;
    super.Opened();
    this.#place = [GlobalData.GetBag, GlobalData.Vault].find(({ items }) => told instanceof EntityItem && items.has(told.i64Id));
  }
  protected override cameOnStage() {
    const look = () => this.#place && this.drawAnew();
    super.cameOnStage();
    this.ending(listenAll({ UIE_ItemUpdate: look, UIE_DeleteItemFinal: look, UIE_ItemsInit: look }));
  }
  protected override now(told: D) {
    if (!(told instanceof EntityItem) || !this.#place) return told;
    const now = this.#place.items.get(told.i64Id);
    return now && (set(now, { vaultType: told.vaultType }) as typeof told);
  }
}
