// Places where the player keeps items.
import type { Id } from '#gen/net';
import type { EntityItem } from '../entity/EntityItem.ts';

type Group = ReadonlyMap<number, readonly EntityItem[]>;
/** Of a state such as bound or expired: 0 takes the items without it, 1 those with it, -1 all. */
export type Having = -1 | 0 | 1;
const passes = (wanted: Having, has: boolean) => wanted < 0 || Boolean(wanted) === has;

/** Items by their unique id, and quick answers to what and how many there are. What has expired counts only when it is asked for. */
export class Container {
  #items = new Map<Id, EntityItem>();
  /** Made when they are first asked for after a change. */
  #byBaseId: Group | undefined;
  #byType: Group | undefined;

  constructor(public maxGrid = 0) {}
  get items(): ReadonlyMap<Id, EntityItem> {
    return this.#items;
  }
  /** An item takes one slot, however many it counts. */
  get usedGrid() {
    return this.#items.size;
  }
  get leftGrid() {
    return this.maxGrid - this.usedGrid;
  }
  get full() {
    return this.leftGrid <= 0;
  }
  gridEnough(slots: number) {
    return this.leftGrid >= slots;
  }

  /** Stores items; one with a known id takes the old one's place. */
  put(...items: readonly EntityItem[]) {
    for (const item of items) this.#items.set(item.i64Id, item);
    this.#changed();
  }
  remove(id: Id) {
    const item = this.#items.get(id);
    this.#items.delete(id);
    this.#changed();
    return item;
  }
  /** Holds these from now on, and nothing else. */
  fill(items: readonly EntityItem[]) {
    this.#items.clear();
    this.put(...items);
  }

  GetItemCnt(baseId: number, boundType?: Having, expired?: Having) {
    return this.getItemsByBaseId(baseId, boundType, expired).reduce((n, i) => n + i.dwCount, 0);
  }
  getItemByBaseId(baseId: number, boundType?: Having, expired?: Having) {
    return this.getItemsByBaseId(baseId, boundType, expired)[0];
  }
  hasItemByBaseId(baseId: number) {
    return this.getItemsByBaseId(baseId, -1, -1).length > 0;
  }
  getItemsByBaseId(baseId: number, boundType: Having = -1, expired: Having = 0) {
    this.#byBaseId ??= group(this.#items, (i) => i.dwBaseId);
    return (this.#byBaseId.get(baseId) ?? []).filter((i) => passes(boundType, i.btBinding !== 0) && passes(expired, i.expired));
  }
  /** Those whose row names the given kind. */
  getItemsByType(type: number, expired: Having = 0) {
    this.#byType ??= group(this.#items, (i) => i.baseInfo?.type ?? 0);
    return (this.#byType.get(type) ?? []).filter((i) => passes(expired, i.expired));
  }

  #changed() {
    this.#byBaseId = this.#byType = undefined;
  }
}
function group(items: ReadonlyMap<Id, EntityItem>, key: (item: EntityItem) => number): Group {
  const groups = new Map<number, EntityItem[]>();
  for (const item of items.values()) {
    const known = groups.get(key(item));
    if (known) known.push(item);
    else groups.set(key(item), [item]);
  }
  return groups;
}

/** What is in the bag pays, bound or not. */
export class ContBag extends Container {
  /** Slots bought with premium currency, and the most there can be. */
  ybGrid = 0;
  canMaxGrid = 0;

  override getItemsByBaseId(baseId: number, _boundType?: Having, expired?: Having) {
    return super.getItemsByBaseId(baseId, -1, expired);
  }
}
/** What a role wears. */
export class ContEquipment extends Container {
  /** By slot. */
  get indexItems(): ReadonlyMap<number, EntityItem> {
    return new Map([...this.items.values()].map((i) => [i.Location?.btIndex ?? 0, i]));
  }
}
