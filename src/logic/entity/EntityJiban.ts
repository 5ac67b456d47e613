// Heroes bound to a lord: they make him stronger, and he them.
import type { Id, LordTieCell } from '#gen/net';
import { TblJiban } from '#gen/tables';
import { type AttrPair, row } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { EntityCardMgr } from './EntityCardMgr.ts';

/** A hero at a place of a kind of bond. */
export class JibanHeroInfo {
  constructor(
    readonly type: number,
    readonly pos: number,
    readonly cardonlyid: Id,
    readonly cardid: number,
  ) {}
  toEntityCard() {
    return EntityCardMgr.getMe().FindByOnlyID(this.cardonlyid);
  }
  /** What he gives there, at the star that he has now. */
  toTblJiban() {
    const id = this.toEntityCard()?.CardID;
    return id === undefined ? undefined : row(TblJiban, { id, type: this.type });
  }
}
/** What a bond's row gives to the lord or to the heroes; with `less`, how much more than that, entry by entry. */
export function minus(tpl: TblJiban, leadrole: boolean, less?: readonly AttrPair[]): readonly AttrPair[] {
  const attrs = leadrole ? tpl.attrLeadrole : tpl.attrCard;
  return less ? attrs.slice(0, less.length).map(({ type, value }, i) => ({ type, value: value - less[i]!.value })) : attrs;
}

export class EntityJiban {
  heroes: JibanHeroInfo[] = [];

  fill(cells: readonly LordTieCell[]) {
    this.heroes = [];
    for (const { ntype, npos, cardonlyid, cardbaseid } of cells) this.place(ntype, npos, cardonlyid, cardbaseid);
  }
  /** Binds another hero at a place, or with 0 nobody. */
  place(type: number, pos: number, cardonlyid: Id, cardid = EntityCardMgr.getMe().FindByOnlyID(cardonlyid)?.CardID ?? 0) {
    const there = this.heroes.findIndex((h) => h.type === type && h.pos === pos);
    const hero = cardonlyid ? [new JibanHeroInfo(type, pos, cardonlyid, cardid)] : [];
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
    const kinds = type < 0 ? [...new Set(this.heroes.map((h) => h.type))] : [type];
    const bonds = kinds.flatMap((kind) => this.heroes.filter((h) => h.type === kind)).flatMap((h) => h.toTblJiban() ?? []);
    return AttrKind.AddAttrsByArray(
      [],
      bonds.flatMap((tpl) => minus(tpl, leadrole)),
    );
  }
}
