// A price in heroes: who may be given for it, and whom the player has chosen.
import type { Id } from '#gen/net';
import { TblCard, TplCardStarItem } from '#gen/tables';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type IdCount, row } from '../../tables/rows.ts';
import { sorted } from '../../utils/by.ts';
import { CardCampType as Camps } from '../../utils/CardCampType.ts';
import { HeroPicker } from './HeroPicker.ts';

/** So many heroes of a camp and star. */
export interface Need {
  camp: number;
  star: number;
  count: number;
  /** Only copies of this one will do. */
  card?: number;
}
/** A hero, or one of the items that stand for a hero. */
export interface Payer {
  readonly key: Id | string;
  readonly of: EntityCard | EntityItem;
}
/** As many of an item as are ever listed. */
const MOST = 10;
/** By camp, the camps whose items stand for its heroes; the four usual ones have an item together. */
const ITEMS: { readonly [camp: number]: readonly number[] } = {
  100: Camps.ITEM_CAMP,
  101: Camps.ITEM_CAMP,
  102: [101, 1, 0, 2, 3],
  103: [101, 5, 4, 103],
};
const itemsFor = (camp: number) => ITEMS[camp] ?? (Camps.isNor(camp) ? [101, 102, camp] : [101, camp]);

function substitutes(camp: number, star: number): Payer[] {
  return itemsFor(camp).flatMap((camp) => {
    const id = row(TplCardStarItem, { camp, star })?.id ?? 0,
      count = id && Math.min(MOST, GlobalData.GetBag.GetItemCnt(id));
    return Array.from({ length: count }, (_, n) => ({ key: `${id}#${n}`, of: new EntityItem(id) }));
  });
}
const refused = ({ of }: Payer) => of instanceof EntityCard && of.DisMiss() !== 0;

export class HeroPrice {
  #chosen: readonly (readonly Payer[])[];
  /** `hero` is whom it is paid for: he is not on offer himself. */
  constructor(
    readonly needs: readonly Need[],
    readonly hero: Id = 0,
  ) {
    this.#chosen = needs.map(() => []);
  }
  /** As the tables have them: copies of heroes, and groups of camp, star and count. */
  static of(copies: readonly IdCount[], others: readonly (readonly number[])[], hero: Id = 0) {
    const named = copies.map(({ id: card, cnt: count }) => {
        const { camp = 0, star = 0 } = row(TblCard, { id: card }) ?? {};
        return { card, camp, star, count };
      }),
      any = others.map(([camp = 0, star = 0, count = 0]) => ({ camp, star, count }));
    return new HeroPrice(
      [...named, ...any].filter(({ count }) => count > 0),
      hero,
    );
  }
  chosen(slot: number) {
    return this.#chosen[slot] ?? [];
  }
  get paid() {
    return this.needs.every(({ count }, slot) => this.chosen(slot).length >= count);
  }
  /** Who may be given for a part of it: items first, then free heroes, the weakest first. Nobody is given twice. */
  payers(slot: number): Payer[] {
    const need = this.needs[slot],
      elsewhere = new Set(this.#chosen.flatMap((payers, n) => (n === slot ? [] : payers.map(({ key }) => key)))),
      heroes = EntityCardMgr.getMe();
    if (!need) return [];
    const cards = need.card ? heroes.GetCardByID(need.card) : heroes.GetCampCards(need.camp).filter((h) => h.Star === need.star),
      free = cards.filter((h) => h.OnlyID !== this.hero).map((of) => ({ key: of.OnlyID, of })),
      order = sorted(free, refused, ({ of }) => of.Camp, ({ of }) => of.Sign, ({ of }) => of.Lev); // biome-ignore format: one line
    return [need.card ? [] : substitutes(need.camp, need.star), order].flat().filter(({ key }) => !elsewhere.has(key));
  }
  /** Chooses for the player, as far as nothing holds them; where any hero of a camp will do, that is his to say. */
  fill() {
    for (const [slot, need] of this.needs.entries())
      if (need.card) this.#choose(slot, this.payers(slot).filter((payer) => !refused(payer)).slice(0, need.count)); // biome-ignore format: one line
  }
  /** Has the player choose. */
  ask(slot: number, changed: () => void, desc?: string) {
    const choice = {
      list: () => this.payers(slot),
      chosen: this.chosen(slot),
      count: this.needs[slot]?.count ?? 0,
      done: (payers: readonly Payer[]) => {
        this.#choose(slot, payers);
        changed();
      },
    };
    HeroPicker.getMe().open({ ...choice, ...(desc && { desc }) });
  }
  #choose(slot: number, payers: readonly Payer[]) {
    this.#chosen = this.#chosen.map((before, n) => (n === slot ? payers : before));
  }
  /** All that was chosen, as commands want it. */
  get request() {
    const ids = (named: boolean) =>
      this.needs.flatMap((need, slot) =>
        Boolean(need.card) === named ? this.chosen(slot).flatMap(({ of }) => (of instanceof EntityCard ? of.OnlyID : [])) : [],
      );
    return {
      Parm1OnlyId: ids(true),
      Parm2OnlyId: ids(false),
      Parm2Item: this.#chosen.flat().flatMap(({ of }) => (of instanceof EntityItem ? of.dwBaseId : [])),
    };
  }
}
