// The skins that the player has for each kind of hero, and what they are good for.
import type { CmdIn } from '#gen/net';
import { TblCard, TplCardFeature, TplFeatureCollect, TplFeatureUp } from '#gen/tables';
import { AttrKind, type AttrPair, affords, GlobalData, type IdCount, once, row, rows } from '#kit';

/** A skin as a hero of its kind can have it; without a row it is the look that he was born with. */
export interface Look {
  tpl?: TplCardFeature;
  worn: boolean;
  /** When it ends, in seconds of the server; 0 for never, -1 while the player does not have it. */
  time: number;
  lev: number;
}
const isOn = (time: number) => time === 0 || time > GlobalData.SvrSecs;
export const usable = ({ time }: Look) => isOn(time);
export const step = (fID: number, lev: number) => row(TplFeatureUp, { fID, lev });
const merge = (lists: readonly (readonly AttrPair[])[]) => lists.reduce<AttrPair[]>((sum, more) => AttrKind.AddAttrsByArray(sum, more), []);
export const attrsOf = ({ id, attrs }: TplCardFeature, lev: number) => merge([attrs, (lev && step(id, lev)?.attr) || []]);

interface Owned {
  /** Skins with the moments at which they end. */
  times: ReadonlyMap<number, number>;
  levels: ReadonlyMap<number, number>;
}
/** Each skin counts, and each of its levels. */
export const collected = ({ times, levels }: Owned) => times.size + [...levels.values()].reduce((sum, lev) => sum + lev, 0);
/** What all skins together give to heroes of a kind: those of his own, and what the collection brings to everybody. */
export function bonus(sign: number, all: Owned, each = true): AttrPair[] {
  const own = [...all.times].flatMap(([id, time]) => {
    const tpl = isOn(time) ? row(TplCardFeature, { id }) : undefined;
    return tpl?.sign === sign ? [tpl] : [];
  });
  // of a skin and its variants only one counts for the player's own heroes: the last that he was told of
  const skins = each ? own : new Map(own.map((tpl) => [tpl.featureSign, tpl])).values();
  const count = collected(all);
  const gifts = [...skins].map((tpl) => attrsOf(tpl, all.levels.get(tpl.id) ?? 0));
  return merge([...gifts, rows(TplFeatureCollect).findLast(({ lev }) => lev <= count)?.attr ?? []]);
}
export const pairs = (list: readonly IdCount[]) => new Map(list.map(({ id, cnt }) => [id, cnt]));

export class Wardrobe implements Owned {
  static getMe = once(() => new Wardrobe());
  times: ReadonlyMap<number, number> = new Map();
  levels: ReadonlyMap<number, number> = new Map();
  #worn: ReadonlyMap<number, number> = new Map();
  #ever = new Set<number>();

  sync({ fashionlev, cardselects, fashions, acedfashions }: CmdIn['2.62']) {
    this.levels = pairs(fashionlev);
    this.times = pairs(cardselects.filter(({ id }) => row(TplCardFeature, { id })));
    this.#worn = pairs(fashions);
    this.#ever = new Set(acedfashions);
  }
  rise(skin: number, lev: number) {
    this.levels = new Map(this.levels).set(skin, lev);
  }
  get allWorn() {
    return [...this.#worn].sort().join();
  }
  wornBy(sign: number) {
    const id = this.#worn.get(sign);
    return id ? row(TplCardFeature, { id }) : undefined;
  }
  /** Whether he ever had it, and still may use it. */
  hadOnce(id: number) {
    return this.#ever.has(id) && isOn(this.times.get(id) ?? -1);
  }
  /** His own look first; of a skin and its variants the first that the player has, else the usual one. */
  looks(sign: number): Look[] {
    const worn = this.wornBy(sign)?.id;
    const all = rows(TplCardFeature, { sign })
      .filter(({ isShow }) => isShow)
      .map((tpl) => ({ tpl, worn: tpl.id === worn, time: this.times.get(tpl.id) ?? -1, lev: this.levels.get(tpl.id) ?? 0 }));
    const shown = all.filter(({ tpl }) => {
      const owned = all.find((other) => other.tpl.featureSign === tpl.featureSign && other.time >= 0);
      return tpl.id === (owned?.tpl.id ?? tpl.featureSign);
    });
    return [{ worn: !worn, time: 0, lev: 0 }, ...shown];
  }
  /** Whether a skin that stays for good can rise another level. */
  canRise({ tpl, time, lev }: Look) {
    const next = tpl && time === 0 ? step(tpl.id, lev + 1) : undefined;
    return next !== undefined && affords(...next.cost.map(({ id: itemID, cnt: cost }) => ({ itemID, cost })));
  }
  /** Heroes of one kind share their skins. */
  static signOf = (card: number) => row(TblCard, { id: card })?.sign ?? 0;
}
