// What heroes and lords wear on the stand-in server. Their player's client is told of each change at once.
import type { Id, stItem } from '#gen/net';
import { TblEquip } from '#gen/tables';
import { row } from '../src/tables/rows.ts';
import { ItemCopy } from '../src/utils/ItemUtils.ts';
import { type Bag, type Item, Refusal } from './Bag.ts';
import type { Me } from './feature.ts';

const slotOf = (item: Item | undefined) => row(TblEquip, item?.dwBaseID ?? 0)?.index;

/** What counts of a piece, where nothing has become of it yet. */
const NEW = { gemstoneID: 0, nparm: 0, intenlev: 0, histopintenlev: 0, gems: [] };
/** A piece as the client knows it, which counts what it gives. */
export const pieceOf = (item: Item) => ItemCopy.Copy({ ...NEW, ...item } as stItem);

export class Worn {
  /** By the unique id of who wears it, and by slot. */
  readonly #slots = new Map<Id, Map<number, Item>>();
  constructor(
    readonly me: Me,
    readonly bag: Bag,
  ) {}
  enter() {
    this.me.push('3.25', { cardequips: [...this.#slots.keys()].flatMap((owner) => this.of(owner)) });
    this.#tellSlots(...this.#slots.keys());
  }
  of(owner: Id): Item[] {
    return [...(this.#slots.get(owner)?.values() ?? [])];
  }
  find(id: Id) {
    return [...this.#slots.keys()].flatMap((owner) => this.of(owner)).find((item) => item.i64ItemID === id);
  }
  /** Changes a piece that somebody wears: its levels, its gems. */
  change(id: Id, more: Partial<Item>) {
    const theitem = this.find(id);
    if (theitem) this.me.push('3.28', { theitem: Object.assign(theitem, more) });
    return theitem;
  }

  /** Puts on pieces from the bag; what was worn in their slots goes there. Gives the result code. */
  wear(owner: Id, ...ids: Id[]): number {
    const pieces = ids.map((id) => this.bag.items().get(id));
    const slots = this.#slots.get(owner) ?? new Map<number, Item>();
    if (pieces.some((item) => slotOf(item) === undefined || item?.dwCount !== 1)) return Refusal.impossible;
    for (const item of pieces as Item[]) {
      const slot = slotOf(item)!;
      const theitem = { ...item };
      const old = slots.get(slot);
      this.bag.take(item, 1);
      if (old) this.#layBack(old);
      slots.set(slot, theitem);
      this.me.push('3.28', { theitem });
    }
    this.#slots.set(owner, slots);
    this.#tellSlots(owner);
    return 0;
  }
  takeOff(owner: Id, id: Id): number {
    const item = this.of(owner).find(({ i64ItemID }) => i64ItemID === id);
    if (!item) return Refusal.impossible;
    if (!this.bag.free()) return Refusal.noRoom;
    this.#slots.get(owner)?.delete(slotOf(item)!);
    this.#layBack(item);
    return 0;
  }
  /** Whoever leaves gives back what he wears. */
  strip(owner: Id) {
    for (const item of this.of(owner)) this.#layBack(item);
    this.#slots.delete(owner);
  }
  #layBack(item: Item) {
    this.me.push('3.28', { delitemonlyid: item.i64ItemID });
    this.bag.lay(item);
  }
  #tellSlots(...owners: Id[]) {
    const theitems = owners.map((cardonlyid) => ({ cardonlyid, itemonlyids: this.of(cardonlyid).map((item) => item.i64ItemID) }));
    this.me.push('3.24', { theitems });
  }
}
