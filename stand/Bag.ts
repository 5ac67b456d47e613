// Where a player's items lie on the stand-in server. His client is told of each change at once.
import type { CardLingShi, Id, stItem } from '#gen/net';
import { TblItem } from '#gen/tables';
import { ItemEm, ItemPos } from '../src/define/ItemEm.ts';
import type { Draft } from '../src/net/net.ts';
import { type IdCount, row } from '../src/tables/rows.ts';
import type { Me } from './feature.ts';

export type Item = Draft<stItem> & Pick<stItem, 'i64ItemID' | 'dwBaseID' | 'dwCount'>;

/** Result codes of all commands about items; that there is no room is told for every command. */
export const Refusal = { impossible: 1, expired: 3, noRoom: 90 } as const;
/** Room for stacks. */
const GRIDS = { [ItemPos.Bag]: 800, [ItemPos.Vault]: 100 };
type Place = keyof typeof GRIDS;

const typeOf = (id: number) => row(TblItem, id)?.type;
const isFragment = (id: number) => typeOf(id) === ItemEm.ItemEm_KapaiSuipian;
const stackOf = (id: number) => row(TblItem, id)?.overlapCount || Number.MAX_SAFE_INTEGER;

export class Bag {
  readonly places = new Map<number, Map<Id, Item>>([ItemPos.Bag, ItemPos.Vault, ItemPos.Treasure].map((place) => [place, new Map()]));
  /** Heroes' fragments by their id, and spirit stones that have levels: neither takes room. */
  readonly fragments = new Map<number, number>();
  readonly stones: Draft<CardLingShi>[] = [];
  /** What found no room, and waits in the mail. */
  readonly mailed: IdCount[] = [];
  #next = 2n ** 60n;
  #me: Me;

  constructor(me: Me) {
    this.#me = me;
  }
  enter() {
    const { push } = this.#me;
    push('3.14', { btBagType: 1, btBagCount: GRIDS[ItemPos.Bag], nCanMaxSlots: GRIDS[ItemPos.Bag] });
    push('3.14', { btBagType: 2, btBagCount: GRIDS[ItemPos.Vault] });
    for (const [btPosition, items] of this.places) push('3.3', { btPosition, items: [...items.values()] });
    push('3.41', { infos: [...this.fragments].map(([itemid, itemcount]) => ({ itemid, itemcount })) });
    push('3.158', { optype: 0, itms: this.stones });
  }

  items(place: Place = ItemPos.Bag) {
    return this.places.get(place)!;
  }
  count(id: number) {
    return this.fragments.get(id) ?? this.#stacks(id).reduce((n, i) => n + i.dwCount, 0);
  }
  /** Whether the bag has room for all of it. */
  fits(goods: readonly IdCount[]) {
    const lying = goods.filter(({ id }) => !isFragment(id) && typeOf(id) !== ItemEm.ItemEm_Kapai);
    return lying.reduce((n, { id, cnt }) => n + this.#newStacks(this.#fresh(id), cnt, ItemPos.Bag), 0) <= this.free();
  }

  /** What finds no room goes to the mail. */
  add(id: number, cnt: number) {
    if (isFragment(id)) return this.#setFragments(id, this.count(id) + cnt);
    const left = this.#put(this.#fresh(id), cnt, ItemPos.Bag);
    if (left) this.mailed.push({ id, cnt: left });
  }
  addStones(itms: Draft<CardLingShi>[]) {
    this.stones.push(...itms);
    this.#me.push('3.158', { optype: 1, itms });
  }
  /** What nothing was put into goes first. */
  remove(id: number, cnt: number) {
    if (isFragment(id)) return this.#setFragments(id, this.count(id) - cnt);
    let left = cnt;
    const worth = ({ histopintenlev = 0, gemstoneID = 0, gems = [] }: Item) => histopintenlev + gemstoneID + 100 * gems.length;
    for (const stack of [...this.#stacks(id)].sort((a, b) => worth(a) - worth(b))) {
      const part = Math.min(left, stack.dwCount);
      if (part) this.take(stack, part);
      left -= part;
    }
  }
  /** Some of one stack. */
  take(item: Item, cnt: number, btPosition: Place = ItemPos.Bag) {
    this.takeUntold(item, cnt, btPosition);
    if (item.dwCount) this.#me.push('3.2', { btPosition, item });
    else this.#me.push('3.1', { btPosition, i64Id: item.i64ItemID });
  }
  /** The same for an answer that tells what has gone by itself. */
  takeUntold(item: Item, cnt: number, place: Place = ItemPos.Bag) {
    item.dwCount -= cnt;
    if (!item.dwCount) this.items(place).delete(item.i64ItemID);
  }
  /** Something that was elsewhere comes back as it was. */
  lay(item: Item) {
    this.items().set(item.i64ItemID, item);
    this.#me.push('3.2', { btPosition: ItemPos.Bag, item });
  }
  /** Parts of stacks go to the other place, up to the first that cannot; gives the result code. */
  move(from: Place, to: Place, parts: readonly { i64id: Id; itemnum: number }[]): number {
    for (const { i64id, itemnum } of parts) {
      const item = this.items(from).get(i64id);
      if (!item || itemnum < 1 || itemnum > item.dwCount) return Refusal.impossible;
      if (to === ItemPos.Vault && !row(TblItem, item.dwBaseID)?.vault) return Refusal.impossible;
      if (this.#newStacks(item, itemnum, to) > this.free(to)) return Refusal.noRoom;
      this.take(item, itemnum, from);
      this.#put(item, itemnum, to);
    }
    return 0;
  }

  /** An item as it is given now: its time begins to run. */
  #fresh(dwBaseID: number): Item {
    const lasts = row(TblItem, dwBaseID)?.expireTime;
    return { i64ItemID: 0, dwBaseID, dwCount: 0, ...(lasts && { endtime: this.#me.now + lasts }) };
  }
  #stacks(id: number, place: Place = ItemPos.Bag) {
    return [...this.items(place).values()].filter((i) => i.dwBaseID === id);
  }
  /** Stacks that can take more of an item. */
  #open({ dwBaseID, endtime }: Item, place: Place) {
    return this.#stacks(dwBaseID, place).filter((i) => i.endtime === endtime && i.dwCount < stackOf(dwBaseID));
  }
  /** How many more stacks a place takes. */
  free(place: Place = ItemPos.Bag) {
    return GRIDS[place] - this.items(place).size;
  }
  #newStacks(like: Item, cnt: number, place: Place) {
    const most = stackOf(like.dwBaseID);
    const left = this.#open(like, place).reduce((n, stack) => n - (most - stack.dwCount), cnt);
    return Math.ceil(Math.max(0, left) / most);
  }
  /** Fills stacks up, then begins new ones; gives back how many found no room. */
  #put(like: Item, cnt: number, btPosition: Place) {
    const open = this.#open(like, btPosition);
    let left = cnt;
    while (left > 0 && (open.length || this.free(btPosition) > 0)) {
      const item = open.shift() ?? { ...like, i64ItemID: this.#next++, dwCount: 0 };
      const part = Math.min(left, stackOf(like.dwBaseID) - item.dwCount);
      item.dwCount += part;
      left -= part;
      this.items(btPosition).set(item.i64ItemID, item);
      this.#me.push('3.2', { btPosition, item });
    }
    return left;
  }
  #setFragments(pieceid: number, finalcount: number) {
    if (finalcount) this.fragments.set(pieceid, finalcount);
    else this.fragments.delete(pieceid);
    this.#me.push('3.42', { pieceid, finalcount });
  }
}
