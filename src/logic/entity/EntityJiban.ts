// Heroes bound to a lord: they make him stronger, and he them.
import type { Id, LordTieCell } from '#gen/net';
import { TblJiban } from '#gen/tables';
import { type AttrPair, row } from '../../tables/rows.ts';
import { EntityCardMgr } from './EntityCardMgr.ts';

export interface JibanHeroInfo {
  /** Kind of bond, and the place in it. */
  type: number;
  pos: number;
  cardonlyid: Id;
  cardid: number;
}
export class EntityJiban {
  heroes: JibanHeroInfo[] = [];

  fill(cells: readonly LordTieCell[]) {
    this.heroes = [];
    for (const { ntype, npos, cardonlyid, cardbaseid } of cells) this.place(ntype, npos, cardonlyid, cardbaseid);
  }
  /** Binds another hero at a place, or with 0 nobody. */
  place(type: number, pos: number, cardonlyid: Id, cardid = EntityCardMgr.getMe().FindByOnlyID(cardonlyid)?.CardID ?? 0) {
    const there = this.heroes.findIndex((h) => h.type === type && h.pos === pos),
      hero = cardonlyid ? [{ type, pos, cardonlyid, cardid }] : [];
    this.heroes.splice(there < 0 ? this.heroes.length : there, 1, ...hero);
  }
  getTheHero({ type, pos }: { type: number; pos: number }) {
    return this.heroes.find((h) => h.type === type && h.pos === pos);
  }
  getTheHeroByOnlyid(cardonlyid: Id) {
    return this.heroes.find((h) => h.cardonlyid === cardonlyid);
  }
  /** The kind of bond that holds a hero, -1 for none. */
  getTheHeroTypeByOnlyid(cardonlyid: Id) {
    return this.getTheHeroByOnlyid(cardonlyid)?.type ?? -1;
  }
  getTheHeroType(cardid: number) {
    return this.heroes.find((h) => h.cardid === cardid)?.type ?? -1;
  }
  /** What all bonds, or those of a kind, give to the lord or to the heroes. */
  getLeadroleAttrAdd(leadrole: boolean, type = -1): AttrPair[] {
    const sums = new Map<number, number>();
    for (const hero of this.heroes) {
      if (type >= 0 && hero.type !== type) continue;
      const id = EntityCardMgr.getMe().FindByOnlyID(hero.cardonlyid)?.CardID,
        tpl = id === undefined ? undefined : row(TblJiban, { id, type: hero.type });
      for (const a of (leadrole ? tpl?.attrLeadrole : tpl?.attrCard) ?? []) sums.set(a.type, (sums.get(a.type) ?? 0) + a.value);
    }
    return [...sums].map(([kind, value]) => ({ type: kind, value }));
  }
}
