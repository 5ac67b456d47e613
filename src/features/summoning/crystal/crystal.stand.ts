// The crystal on the stand-in server: heroes who stand in it have its level, which is that of the sixth best.
import { globals } from '#gen/globals';
import { TblCard, TblOperTip, TplLCBuff, TplLCBuffStar } from '#gen/tables';
import { GlobalID, row, sorted } from '#kit';
import { Refusal } from '#stand/Bag';
import { type Hero, type Me, stand } from '#stand/feature';
import type { Goods } from '#stand/goods';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { CRYSTAL } from '#stand/rows/items';
import { MAX_LEVEL } from '#stand/rows/levels';

const GOLD = 1;
const HERO_EXP = 8;
const BEST = 6;
const MOST_STARS = 90;
/** Global values. */
const Setting = {
  slots: 208,
  cooldown: 210,
  hurryItems: 211,
  hurry: 212,
  slotItems: 213,
  breaks: 219,
  item: 223,
  coin: 224,
};
// Made-up steps that grow evenly: level 1 gives 500, 40 and 15 of its three attributes and costs 6
// crystals and 2000 coins, level 2 already 7 and 4000.
sample(
  TplLCBuff,
  ...upTo(MAX_LEVEL).map((id) => ({
    id,
    attr: `1_${500 * id}|2_${40 * id}|3_${15 * id}`,
    stuffT: 0,
    stuffNum: 50,
    reqItem: `${CRYSTAL}_${5 + id}`,
    reqRes: `${GOLD}_${2000 * id}`,
  })),
);
// 42 stars give a rate of 2100, which is 21 percent.
sample(TplLCBuffStar, ...upTo(MOST_STARS).map((id) => ({ id, rate: 50 * id })));
/** All that is done to the crystal has one command for its results. */
const Done = { level: 0, breach: 11, slot: 13, cooled: 16, bonus: 17, free: 18 };
const TOLD = {
  [Done.level]: '水晶等级提升',
  [Refusal.impossible]: '暂时无法进行此操作',
  [Done.breach]: '水晶突破成功，今后可直接提升等级',
  [Done.slot]: '新的栏位已开启',
  [Done.cooled]: '栏位已冷却完毕',
  [Done.bonus]: '星级加成提升',
};
// Each code becomes part of a row id, so an opened slot finds its text under 3.121.13.
sample(TblOperTip, ...Object.entries(TOLD).map(([code, desc]) => ({ id: `3.121.${code}`, desc })));

/**
 * An emptied slot stays in the map with hero 0, because its cooldown has to be remembered.
 */
interface Slot {
  hero: number;
  /** His level before, and when the slot has cooled down. */
  old: number;
  free: number;
}
interface Crystal {
  slots: Map<number, Slot>;
  opened: number;
  /** Its own level, once it has broken through; that of the best heroes counts where it is higher. */
  own: number;
  bonus: number;
}
const starOf = ({ cardid }: Hero) => row(TblCard, { id: cardid })?.star ?? 0;
const levelOf = ({ lev = 1 }: Hero) => lev;
export const standsIn = ({ slots }: Crystal, id: number) => [...slots.values()].some(({ hero }) => hero === id);
/** The best who do not stand in it themselves. */
function best(s: Crystal, me: Me) {
  // Those in the slots carry a level lent by the crystal. Counted here, they would hold up the
  // very level they follow.
  const placed = new Set([...s.slots.values()].map(({ hero }) => hero));
  return sorted(
    me.of(player).heroes.filter(({ cardonlyid }) => !placed.has(cardonlyid)),
    (hero) => -levelOf(hero),
  ).slice(0, BEST);
}
/**
 * The last of the best decides: the sixth, or the weakest if there are fewer, and 1 if there is
 * nobody. With own at 127 and the sixth best at 150, the level is 150.
 */
const levelNow = (s: Crystal, me: Me) => Math.max(s.own, best(s, me).at(-1)?.lev ?? 1);
/**
 * Unlike best(), this counts heroes in the slots too, since standing there does not alter their
 * stars.
 */
const starsOf = (me: Me) =>
  sorted(me.of(player).heroes.map(starOf), (star) => -star)
    .slice(0, BEST)
    .reduce((sum, star) => sum + star, 0);
/** Whoever stands in it follows its level. */
function lift(s: Crystal, me: Me) {
  const lev = levelNow(s, me);
  for (const { hero: id, old } of s.slots.values()) {
    const hero = me.of(player).hero(id);
    // Nobody falls below the level he came with, and heroes already at the right level are left
    // alone.
    if (hero && hero.lev !== Math.max(lev, old)) me.of(player).grow(hero, { lev: Math.max(lev, old) });
  }
}
function tell(s: Crystal, me: Me) {
  // Comes first, so that the cards sent below already carry their lifted levels.
  lift(s, me);
  const { heroes } = me.of(player);
  return {
    slotInfo: [...s.slots].map(([index, { hero, old, free }]) => {
      const cardInfo = heroes.find(({ cardonlyid }) => cardonlyid === hero);
      // Sends the time left rather than the moment, and leaves cardInfo out for an empty slot, by
      // which the client knows that it is free.
      return { index, nOldLev: old, cdVal: Math.max(0, free - me.now), ...(cardInfo && { cardInfo }) };
    }),
    lev: levelNow(s, me),
    breach: Number(s.own > 0),
    slotVal: s.opened,
    attrLev: s.bonus,
    starVal: starsOf(me),
    heros: best(s, me).map(({ cardid, cardonlyid, lev = 1 }) => ({ cardid, cardonlyid, lev })),
  };
}
/**
 * Without a row, or with a row that names no item, there is no price, and pay() turns that into a
 * refusal.
 */
const stepPrice = (level: number): Goods[] | undefined => {
  const { reqItem: [id = 0, items = 0] = [], reqRes: [res = 0, coins = 0] = [] } = row(TplLCBuff, { id: level }) ?? {};
  return id
    ? [
        { id, cnt: items },
        { res, cnt: coins },
      ]
    : undefined;
};
/** A price in currency or in items. */
const way = (fromType: number, coins: number, items: number): Goods =>
  fromType === 1 ? { res: GlobalID.getVal(Setting.coin), cnt: coins } : { id: GlobalID.getVal(Setting.item), cnt: items };

export const crystal = stand<Crystal>((me) => {
  // Runs then() only after the price has been spent, so a refused payment changes no state. The
  // answer is the refusal's code, or else the code of what was done.
  const pay = (done: number, price: Goods[] | undefined, then: () => void) => {
    const refused = price ? me.of(player).spend(...price) : Refusal.impossible;
    if (!refused) then();
    return refused || done;
  };
  return {
    state: { slots: new Map(), opened: 3, own: 0, bonus: 0 },
    sync: { '3.110': tell },
    holds: (hero, s) => standsIn(s, hero),
    attrs: (_, s) => {
      const rate = row(TplLCBuffStar, { id: starsOf(me) })?.rate ?? 0;
      return (row(TplLCBuff, { id: s.bonus })?.attr ?? []).map(({ type, value }) => ({ type, value: value * (1 + rate / 10_000) }));
    },
    on: {
      '3.110': (_, s, push) => push('3.110', tell(s, me)),
      '3.111': (_, s) => {
        const lev = levelNow(s, me);
        if (s.own || lev < GlobalID.getVal(Setting.breaks)) return Refusal.impossible;
        // Starts from the level the heroes have given it, so the breakthrough itself does not move
        // the level.
        s.own = lev;
        return Done.breach;
      },
      '3.120': (_, s) => {
        // Counts from the level in force: if own is 127 but the heroes hold it at 150, one
        // purchase sets own to 151.
        const next = levelNow(s, me) + 1;
        return s.own ? pay(Done.level, stepPrice(next), () => void (s.own = next)) : Refusal.impossible;
      },
      '3.117': (_, s) => pay(Done.bonus, stepPrice(s.bonus + 1), () => void s.bonus++),
      '3.113': ({ fromType }, s) => {
        if (s.opened >= GlobalID.getVal(Setting.slots)) return Refusal.impossible;
        const price = way(fromType, GlobalID.getVal(globals.crystalSlot), GlobalID.getVal(Setting.slotItems) * (s.opened + 1));
        // The price was fixed above from the old count; opened rises only once it is paid.
        return pay(Done.slot, [price], () => void s.opened++);
      },
      '3.114': ({ cellIndex, cardonlyid }, s) => {
        const hero = me.of(player).hero(cardonlyid);
        const { hero: there = 0, free = 0 } = s.slots.get(cellIndex) ?? {};
        const fits = hero && cellIndex > 0 && cellIndex <= s.opened && !there && free <= me.now;
        // One of the deciding heroes may not enter: he would no longer count in best(), and the
        // level could drop with him.
        if (!fits || standsIn(s, cardonlyid) || best(s, me).includes(hero)) return Refusal.impossible;
        // Keeps his level from before, because the next tell() lifts him and it could not be
        // recovered from the hero.
        s.slots.set(cellIndex, { hero: cardonlyid, old: levelOf(hero), free: 0 });
        return undefined;
      },
      '3.115': ({ cellIndex }, s) => {
        const slot = s.slots.get(cellIndex);
        const hero = me.of(player).hero(slot?.hero);
        if (!slot || !hero) return Refusal.impossible;
        s.slots.set(cellIndex, { hero: 0, old: 0, free: me.now + GlobalID.getVal(Setting.cooldown) });
        // The map got a new object above, so this one still has the level he came with.
        me.of(player).grow(hero, { lev: slot.old });
        return Done.free;
      },
      '3.116': ({ fromType, index }, s) => {
        const slot = s.slots.get(index);
        // Only a slot that is still cooling can be hurried, so nobody pays for a wait that is
        // over.
        if (!slot || slot.free <= me.now) return Refusal.impossible;
        return pay(Done.cooled, [way(fromType, GlobalID.getVal(Setting.hurry), GlobalID.getVal(Setting.hurryItems))], () => {
          slot.free = 0;
        });
      },
      '3.118': ({ nNum }) => {
        const price: Goods = { res: HERO_EXP, cnt: nNum * GlobalID.getVal(globals.crystalRate) };
        // Counts of zero or less, or above the limit of the first row, are refused without a
        // trade.
        return nNum > 0 && nNum <= (row(TplLCBuff, 1)?.stuffNum ?? 0)
          ? me.of(player).trade([price], [{ id: CRYSTAL, cnt: nNum }]) || undefined
          : Refusal.impossible;
      },
    },
  };
});
