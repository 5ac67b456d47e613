// What tells of a kind of things, and what using one does. Features add their own, by `type` of an item's row.
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import type { IconInfo } from '../icons/icon.ts';

/** Whatever an icon shows. Bags of their own hand over what they keep as `data`, or as `infos` beside the server's record. */
export interface Told extends IconInfo {
  readonly data?: EntityItem | undefined;
  readonly infos?: EntityItem | undefined;
  readonly isRune?: boolean | undefined;
  readonly isGem?: boolean | undefined;
}
interface Asked {
  told: Told;
  /** The player may do something with it. */
  canOper: boolean;
  /** No buttons of its own. */
  hide: boolean;
}
function table<Way>() {
  const ways = new Map<number, Way>();
  return {
    add(own: Readonly<Record<number, Way>>) {
      for (const [type, way] of Object.entries(own)) ways.set(Number(type), way);
    },
    of: (type = 0) => ways.get(type),
  };
}
/** `itemTips.add({ [ItemEm.ItemEm_ChooseBox]: (box) => SelectTips.getMe().open(box) })`; all others have the general tip. */
export const itemTips = table<(item: EntityItem, asked: Asked) => unknown>();
/** What the use button does, where neither the item's row says it nor the server simply uses it up. */
export const itemUses = table<(item: EntityItem) => unknown>();
