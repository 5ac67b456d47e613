// The player's own figure in the world.
import type { stCretFeature } from '#gen/net';
import { ContBag } from '../container/ContBag.ts';
import type { EntityItem } from '../entity/EntityItem.ts';

/** What the player looks like and wears. */
export class MainRole {
  /** Names the role while the player is in the world. */
  tmpID = 0;
  feature: stCretFeature | undefined;
  readonly equipment = new ContBag();

  /** What is worn, by slot. */
  get indexItems(): ReadonlyMap<number, EntityItem> {
    return new Map([...this.equipment.items.values()].map((i) => [i.btIndex, i]));
  }
}
