// Fate stones on the stand-in server: the bag, what heroes wear, and stones that devour others.
import { TblCard, TplFateGrid } from '#gen/tables';
import { row } from '#kit';
import { Refusal } from '#stand/Bag';
import { type Hero, type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { finery, seasonings } from '#stand/seasoned';
import { GetMGLb, given, openGrid, placesFor } from '../fateStones.ts';
import { levelWith } from './LayMGEatChoose.ts';

/** The stars that open each place; 0 and 4 are the kinds for all stones and for those of immortals. */
const STARS = [0, 5, 5, 6, 6, 7, 6];
/**
 * These have to agree with FAIRY, by which placesFor picks the places.
 */
const IMMORTAL = [4, 5];
sample(TplFateGrid, ...STARS.map((star, gid) => ({ id: gid + 1, gid, star, type: IMMORTAL.includes(gid) ? 4 : 0 })));

/**
 * A stone lies either in the bag or in its hero's fates, never in both; the handlers below move it
 * from one to the other. In the bag its cellIndex has no meaning.
 */
interface Stone {
  baseId: number;
  level: number;
  expVal: number;
  onlyId: number;
  cellIndex: number;
}
const wornBy = (hero: Hero | undefined) => (hero?.fates ?? []) as Stone[];

function made(me: Me) {
  const state = { bag: [] as Stone[], last: 1000 };
  // When a hero leaves, his stones go back to the bag instead of being lost with him.
  me.of(player).farewells.push((hero) => {
    state.bag = [...state.bag, ...wornBy(hero)];
  });
  return state;
}
/**
 * Each handler checks everything before it changes anything, so a refusal leaves the bag and the
 * hero untouched.
 */
export const fates = stand<{ bag: Stone[]; last: number }>((me) => ({
  state: made(me),
  sync: { '3.68': ({ bag }) => ({ infos: bag }) },
  // The same sum as in the game itself, so that both sides reckon alike.
  attrs: (hero) => given(wornBy(hero)),
  on: {
    '3.70': ({ onlyId, cellIndex, cardonlyid }, s, _, me) => {
      const hero = me.of(player).hero(cardonlyid);
      const stone = s.bag.find((other) => other.onlyId === onlyId);
      const worn = wornBy(hero);
      const [old, others] = [worn.filter((w) => w.cellIndex === cellIndex), worn.filter((w) => w.cellIndex !== cellIndex)];
      // An unknown place asks for 99 stars and so stays shut, while an unknown card counts as
      // having none.
      const open = (row(TblCard, hero?.cardid ?? 0)?.star ?? 0) >= (openGrid()[cellIndex] ?? 99);
      if (!hero || !stone || !open || !placesFor(stone).includes(cellIndex)) return Refusal.impossible;
      // The new stone leaves the bag in the same step in which the old one of that place returns,
      // so none is lost or doubled.
      s.bag = [...s.bag.filter((other) => other !== stone), ...old];
      me.of(player).grow(hero, { fates: [...others, { ...stone, cellIndex }] });
      return 0;
    },
    '3.71': ({ onlyId, cardonlyid }, s, _, me) => {
      const hero = me.of(player).hero(cardonlyid);
      const stone = wornBy(hero).find((other) => other.onlyId === onlyId);
      if (!hero || !stone) return Refusal.impossible;
      s.bag = [...s.bag, stone];
      me.of(player).grow(hero, { fates: wornBy(hero).filter((other) => other !== stone) });
      return 0;
    },
    '3.72': ({ tItem64Id, fItem64Ids, cardonlyid }, s, _, me) => {
      const hero = me.of(player).hero(cardonlyid);
      // A worn stone is found only if the message names its wearer. Food comes from the bag alone,
      // so worn stones cannot be devoured.
      const stone = [...s.bag, ...wornBy(hero)].find(({ onlyId }) => onlyId === tItem64Id);
      const food = s.bag.filter((other) => other !== stone && fItem64Ids.includes(other.onlyId));
      // An id that is unknown, named twice or that of the eater itself makes the food shorter than
      // the list, and the whole meal is refused.
      if (!stone || !food.length || food.length < fItem64Ids.length) return Refusal.impossible;
      stone.expVal += food.reduce((sum, { baseId, level, expVal }) => sum + (GetMGLb(baseId, level)?.exp ?? 0) + expVal, 0);
      // The total stays in expVal after the level has risen, as levelWith expects.
      stone.level = levelWith(stone.baseId, stone.level, stone.expVal);
      s.bag = s.bag.filter((other) => !food.includes(other));
      // The stone was changed in place, so there is no new field to hand over, but the hero still
      // has to be told that he has grown.
      if (hero) me.of(player).grow(hero, {});
      return 0;
    },
  },
}));
/** What has brought a stone to its level. */
const expFor = (baseId: number, level: number) => (level > 1 ? (GetMGLb(baseId, level)?.upExp ?? 0) + 1 : 0);
/**
 * Ids count up from 1001. A raised stone gets one more experience than its level's upExp, because
 * levelWith wants that number exceeded. The added stones are returned so that callers can learn
 * their ids.
 */
export function addStones(me: Me, ...stones: { baseId: number; level?: number }[]) {
  const s = me.of(fates);
  const added = stones.map(({ baseId, level = 1 }) => ({ baseId, level, expVal: expFor(baseId, level), onlyId: ++s.last, cellIndex: 0 }));
  s.bag = [...s.bag, ...added];
  return added;
}
/**
 * Stones are compared as objects, not by id, so they have to come from the bag itself and not be
 * copies.
 */
export function takeStone(me: Me, ...gone: Stone[]) {
  const s = me.of(fates);
  s.bag = s.bag.filter((stone) => !gone.includes(stone));
}
const SOME = [610001, 610002, 610003, 610004, 610005, 610006, 610008, 610009, 610010, 610010, 610011, 610011, 610012, 610013];
// The first two start at level 10, the others at level 1.
seasonings.push(({ me }) => addStones(me, ...SOME.map((baseId, n) => ({ baseId, level: n < 2 ? 10 : 1 }))));
/** One of each type that he can wear. */
finery.push(({ me }, { cardonlyid, cardid }) => {
  const types = new Set<number>();
  const stars = row(TblCard, cardid)?.star ?? 0;
  for (const [cellIndex, needed] of openGrid().entries()) {
    // The bag is read anew for each place, since every accepted 3.70 replaces it. Types already
    // used are passed over, so he never gets two of one type.
    const stone = me.of(fates).bag.find((one) => placesFor(one).includes(cellIndex) && !types.has(GetMGLb(one.baseId)?.type ?? 0));
    if (!stone || stars < needed) continue;
    types.add(GetMGLb(stone.baseId)?.type ?? 0);
    me.ask('3.70', { onlyId: stone.onlyId, cellIndex, cardonlyid });
  }
});
