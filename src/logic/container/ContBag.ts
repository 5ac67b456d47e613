// A place where the player keeps items.
import type { Id } from '#gen/net';
import type { EntityItem } from '../entity/EntityItem.ts';

type Group = ReadonlyMap<number, readonly EntityItem[]>;

/** Items by their unique id, and quick answers to what and how many there are. What has expired does not count. */
export class ContBag {
  #items = new Map<Id, EntityItem>();
  /** Made when they are first asked for after a change. */
  #byBaseId: Group | undefined;
  #byType: Group | undefined;
  /** Slots bought with premium currency, and the most there can be. */
  ybGrid = 0;
  canMaxGrid = 0;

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

  GetItemCnt(baseId: number) {
    return this.getItemsByBaseId(baseId).reduce((n, i) => n + i.dwCount, 0);
  }
  getItemByBaseId(baseId: number) {
    return this.getItemsByBaseId(baseId)[0];
  }
  getItemsByBaseId(baseId: number) {
    this.#byBaseId ??= group(this.#items, (i) => i.dwBaseId);
    return valid(this.#byBaseId.get(baseId));
  }
  /** Those whose row names the given kind. */
  getItemsByType(type: number) {
    this.#byType ??= group(this.#items, (i) => i.baseInfo?.type ?? 0);
    return valid(this.#byType.get(type));
  }

  #changed() {
    this.#byBaseId = this.#byType = undefined;
  }
}
const valid = (items: readonly EntityItem[] = []) => items.filter((i) => !i.expired);
function group(items: ReadonlyMap<Id, EntityItem>, key: (item: EntityItem) => number): Group {
  const groups = new Map<number, EntityItem[]>();
  for (const item of items.values()) {
    const known = groups.get(key(item));
    if (known) known.push(item);
    else groups.set(key(item), [item]);
  }
  return groups;
}
