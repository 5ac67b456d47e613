// A price in heroes: who may be given for it, and whom the player has chosen.
import type { Id } from '#gen/net';
import { TplCardStarItem } from '#gen/tables';
import { GlobalRef } from '#refs';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { covered, itemsFor, type Need, priceOf, serves, soulsFor } from '../../logic/entity/hero/needs.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type IdCount, row, summed } from '../../tables/rows.ts';
import { sorted } from '../../utils/by.ts';
import { LT } from '../../utils/StrUtils.ts';
import { cardItem } from '../icons/heroItem.ts';
import { getBackItems, lostWith } from './givenBack.ts';
import { HeroPicker } from './HeroPicker.ts';
import { growthOf, partWith, raisedOf } from './raised.ts';

/** A hero, or one of the items that stand for a hero. */
export interface Payer {
  readonly key: Id | string;
  readonly of: EntityCard | EntityItem;
}
/** As many of an item as are ever listed. */
const MOST = 10;
/** So many more of an item than are needed are listed behind heroes. */
const SPARE = 3;
const stacks = (item: number, most: number) =>
  Array.from({ length: Math.min(most, GlobalData.GetBag.GetItemCnt(item)) }, (_, n) => `${item}#${n}`);
const refused = ({ of }: Payer) => of instanceof EntityCard && of.DisMiss() !== 0;
const idOf = ({ of }: Payer) => ({ id: of instanceof EntityCard ? of.CardID : of.dwBaseId });

export class HeroPrice {
  /** By key, since heroes come and go while the player chooses. */
  #chosen: readonly ReadonlySet<Payer['key']>[];
  /** `hero` is whom it is paid for: he is not on offer himself. With `heroesFirst` plain heroes go before the items that stand for any. */
  constructor(
    readonly needs: readonly Need[],
    public hero: Id = 0,
    readonly how: { heroesFirst?: boolean } = {},
  ) {
    this.#chosen = needs.map(() => new Set());
  }
  /** As the tables have them: copies of heroes, and groups of camp, star and count. */
  static of(copies: readonly IdCount[], others: readonly (readonly number[])[], hero: Id = 0, how?: HeroPrice['how']) {
    return new HeroPrice(priceOf(copies, others), hero, how);
  }
  /** Whoever was locked, placed or used up since is no longer among them. */
  chosen(slot: number) {
    const keys = this.#chosen[slot];
    return keys?.size ? this.payers(slot).filter((payer) => keys.has(payer.key) && !refused(payer)) : [];
  }
  get paid() {
    return this.needs.every(({ count }, slot) => this.chosen(slot).length >= count);
  }
  /** Whether the player has all that it takes, and nothing holds them. */
  get payable() {
    const all = new Map(this.needs.flatMap((need) => [...this.#heroes(need), ...this.#souls(need)]).map((payer) => [payer.key, payer]));
    return covered(this.needs, [...all.values()].filter((payer) => !refused(payer)).map(idOf));
  }
  /** How much of it there is, each part by itself. */
  get there() {
    return this.needs.reduce((sum, need) => {
      const heroes = this.#heroes(need).filter((payer) => !refused(payer));
      return sum + Math.min(need.count, heroes.length + this.#souls(need).length);
    }, 0);
  }
  /** Whether the player has whoever is still missing in a part of it. */
  waits(slot: number) {
    const { count = 0 } = this.needs[slot] ?? {};
    return this.chosen(slot).length < count && this.payers(slot).filter((payer) => !refused(payer)).length >= count;
  }
  /** Who may be given for a part of it: items first, unless heroes are, then free heroes, those whom the player has raised last. Nobody is
   *  given twice. */
  payers(slot: number): Payer[] {
    const need = this.needs[slot];
    const elsewhere = new Set(this.#chosen.flatMap((keys, n) => (n === slot ? [] : [...keys])));
    return need ? this.#fitting(need).filter(({ key }) => !elsewhere.has(key)) : [];
  }
  /** In no order; asked once for each kind of hero. */
  #heroes(need: Need): (Payer & { of: EntityCard })[] {
    const all = EntityCardMgr.getMe();
    const kinds = need.card ? [need.card] : [...new Set(all.Cards.map(({ CardID }) => CardID))].filter((id) => serves(need, { id }));
    return kinds.flatMap((id) => all.GetCardByID(id)).flatMap((of) => (of.OnlyID === this.hero ? [] : { key: of.OnlyID, of }));
  }
  #souls({ card, camp, star, count }: Need): Payer[] {
    const items = card ? [] : itemsFor(camp).flatMap((its) => row(TplCardStarItem, { camp: its, star }) ?? []);
    const most = this.how.heroesFirst ? count + SPARE : MOST;
    return items.flatMap(({ id }) => stacks(id, most).map((key) => ({ key, of: new EntityItem(id) })));
  }
  #fitting(need: Need): Payer[] {
    const payers = sorted(
      this.#heroes(need),
      refused,
      ({ of }) => growthOf(of) !== '',
      ({ of }) => of.Camp,
      ({ of }) => of.Sign,
      ({ of }) => of.Lev,
    );
    const plain = this.how.heroesFirst ? payers.filter((payer) => !refused(payer) && !growthOf(payer.of)) : [];
    return [...plain, ...this.#souls(need), ...payers.filter((payer) => !plain.includes(payer))];
  }
  /** Chooses for the player what is still missing, as far as nothing holds them; where any hero of a camp will do, that is his to say. */
  fill() {
    for (const [slot, need] of this.needs.entries())
      if (need.card && this.chosen(slot).length < need.count)
        this.#choose(
          slot,
          this.payers(slot)
            .filter((payer) => !refused(payer))
            .slice(0, need.count),
        );
  }
  /** Has the player choose; who has nobody to give is shown where he gets some. */
  ask(slot: number, changed: () => void, desc: string = LT('请选择需要消耗的英雄')) {
    const need = this.needs[slot];
    if (need && !this.payers(slot).length) {
      const { card, camp, star, count } = need;
      return GlobalRef.GetWayTip?.openID(card ? cardItem(card) : (soulsFor([[camp, star, count]])[0]?.id ?? 0), '没有可以选择的英雄');
    }
    return HeroPicker.getMe().open({
      desc,
      list: () => this.payers(slot),
      chosen: this.chosen(slot),
      count: need?.count ?? 0,
      done: (payers: readonly Payer[]) => {
        this.#choose(slot, payers);
        changed();
      },
    });
  }
  #choose(slot: number, payers: readonly Payer[]) {
    this.#chosen = this.#chosen.map((before, n) => (n === slot ? new Set(payers.map(({ key }) => key)) : before));
  }
  /** Pays with those who were chosen. Whom the player has raised he gives only when he has agreed. */
  spend(pay: (request: HeroPrice['request']) => void) {
    if (!this.paid) return FlowTextUtils.messageLocal(this.payable ? '请选择需要消耗的英雄' : '材料不足');
    const { request } = this;
    const heroes = this.needs.flatMap((_, slot) => this.chosen(slot).flatMap(({ of }) => (of instanceof EntityCard ? of : [])));
    partWith(raisedOf(heroes), { back: summed(heroes.flatMap((hero) => getBackItems(hero))), note: lostWith(heroes) }, () => pay(request));
  }
  /** All that was chosen, as commands want it. */
  get request() {
    const all = this.needs.map((need, slot) => ({ need, payers: this.chosen(slot) }));
    const ids = (named: boolean) =>
      all.flatMap(({ need, payers }) =>
        Boolean(need.card) === named ? payers.flatMap(({ of }) => (of instanceof EntityCard ? of.OnlyID : [])) : [],
      );
    return {
      Parm1OnlyId: ids(true),
      Parm2OnlyId: ids(false),
      Parm2Item: all.flatMap(({ payers }) => payers.flatMap(({ of }) => (of instanceof EntityItem ? of.dwBaseId : []))),
    };
  }
}
