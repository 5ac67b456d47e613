// Deputies on the stand-in server.
import { TblCard, TblOperTip, TplCardFukushoCP, TplCardFukushoCPXS, TplCardFukushoStar } from '#gen/tables';
import { row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player, scoreOf } from '#stand/player';
import { HEROES } from '#stand/rows/heroes';
import '#stand/rows/index';
import { finery } from '#stand/seasoned';
import { crystal } from '../../summoning/crystal/crystal.stand.ts';
import { openPlaces, ruleOf } from '../deputyPlaces.ts';
import { bonusOf } from './bonus.ts';

/** From this score on a deputy gives more; below the first he gives nothing for it. */
const STEPS = [2000, 5000, 15000, 50000, 200000];
/**
 * Size 0 puts the number 0 in place of the text, meaning no gift. Otherwise size 5 makes
 * 1_500|2_50 for an odd place and 1_500|3_50 for an even one.
 */
const gifts = (size: number) =>
  Object.fromEntries(upTo(4).map((place) => [`fujiang${place}`, size ? `1_${100 * size}|${place % 2 ? 2 : 3}_${10 * size}` : 0]));
// The index stays distinct only while n is below 100, since id * 100 leaves two digits for it.
// With n = 3 the row is for star 7 and gets size 15.
sample(
  TplCardFukushoStar,
  ...HEROES.flatMap(({ sign: id }) => upTo(11).map((n) => ({ index: id * 100 + n, id, star: n + 4, ...gifts(5 * n) }))),
);
// Six rows per hero: the five steps and one of ten times the last, 2000000. For n = 0 the && hands
// 0 to gifts, so the row for 2000 gives nothing; the next ones get sizes 20, 40 and so on up to
// 320.
sample(
  TplCardFukushoCP,
  ...HEROES.flatMap(({ sign: id }) =>
    [...STEPS, 10 * STEPS.at(-1)!].map((cp, n) => ({ index: id * 100 + n, id, cp, ...gifts(n && 10 * 2 ** n) })),
  ),
);
// Sizes run one row ahead of the table above: 2000 has 20 here, as 5000 has there, and 200000 has
// 320, as 2000000 has there. Change both formulas together.
sample(
  TplCardFukushoCPXS,
  ...HEROES.flatMap(({ sign: id }) => STEPS.map((cp, n) => ({ index: id * 100 + n, id, cp, ...gifts(10 * 2 ** (n + 1)) }))),
);
/**
 * The keys end in 0 or 1, the two values that the handlers below return.
 */
const SAID = { '2.90.0': '副将配置成功', '2.90.1': '该英雄无法担任副将', '2.92.0': '0', '2.92.1': '该位置没有副将' };
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

interface Service {
  master: number;
  place: number;
}
/**
 * A hero who was not found has no card id, and 0 stands in for it; callers have to cope with no
 * row coming back.
 */
const known = (card = 0) => row(TblCard, { id: card });

/** Deputies have fewer stars than whom they serve. */
const fits = ({ camp, sign, star }: TblCard, master: TblCard, rule: NonNullable<ReturnType<typeof ruleOf>>) =>
  ('camp' in rule ? camp === rule.camp : sign === rule.sign) && star >= 5 && star < master.star;

/**
 * The deputy is the key, so he can serve only one master in one place. That a place has only one
 * deputy is not given by the map; the handler of 2.89 sees to it.
 */
export const deputyServer = stand(() => ({
  /** By deputy, where he serves. */
  state: new Map<number, Service>(),
  // Both sides of the bond count: whoever serves and whoever is served.
  holds: (hero, s) => s.has(hero) || [...s.values()].some(({ master }) => master === hero),
  sync: {
    '2.88': (s) => (s.size ? { syscards: [...s].map(([itemid, { master }]) => ({ itemid, itemcount: master })) } : { syscards: [] }),
  },
  // Works out what a master gains. Each deputy is scored with his own additions, and one who is no
  // longer among the player's heroes is left out; without deputies the list is empty.
  attrs(hero, s, me) {
    const deputies = [...s].flatMap(([id, { master, place }]) => {
      const deputy = master === hero.cardonlyid ? me.of(player).hero(id) : undefined;
      const { sign = 0, star = 0 } = known(deputy?.cardid) ?? {};
      return deputy ? { sign, star, place, score: scoreOf(deputy, me.adds(deputy)) } : [];
    });
    return deputies.length ? bonusOf(known(hero.cardid)?.sign ?? 0, deputies) : [];
  },
  on: {
    '2.89'({ srconlyid, targetonlyid, gridindex: place }, s, _, me) {
      const master = me.of(player).hero(srconlyid);
      const own = known(master?.cardid);
      const deputy = known(me.of(player).hero(targetonlyid)?.cardid);
      const rule = own && ruleOf(own.sign, place);
      const before = s.get(targetonlyid);
      // Places count from 0, so with one open place only place 0 passes. A hero who is himself a
      // deputy cannot take deputies.
      if (!master || !own || !deputy || !rule || !fits(deputy, own, rule) || place >= openPlaces(own.star) || s.has(srconlyid)) return 1;
      // One who already serves may change places under the same master, but not pass to another.
      if (before ? before.master !== srconlyid : me.holds(targetonlyid, crystal)) return 1;
      // Empties the place before the newcomer is entered; done afterwards, it would remove him
      // too. His own former place needs no clearing, as set overwrites his entry.
      for (const [id, one] of s) if (one.master === srconlyid && one.place === place) s.delete(id);
      s.set(targetonlyid, { master: srconlyid, place });
      tell(me, srconlyid, s);
      return 0;
    },
    '2.91'({ cardonlyid, gridindex }, s, _, me) {
      // The map is keyed by deputy, so the place has to be searched for among the values. An empty
      // array stands in when nobody is found, which leaves id undefined.
      const [id] = [...s].find(([, { master, place }]) => master === cardonlyid && place === gridindex) ?? [];
      if (id === undefined) return 1;
      s.delete(id);
      tell(me, cardonlyid, s);
      return 0;
    },
  },
}));
/**
 * Sends the master's whole list anew, so it has to run after the map has changed; when his last
 * deputy leaves, the list is empty. Here itemcount is the place, whereas in 2.88 it is the master.
 */
function tell(me: Me, id: number, s: ReadonlyMap<number, Service>) {
  const master = me.of(player).hero(id);
  const siscards = [...s].flatMap(([itemid, one]) => (one.master === id ? { itemid, itemcount: one.place } : []));
  if (master) me.of(player).grow(master, { siscards });
}
/** Somebody joins for it. */
finery.push((p, { cardonlyid: srconlyid, cardid }) => {
  const own = known(cardid);
  // With too few stars openPlaces gives 0, which ends the chain, and nobody is recruited.
  const rule = own && openPlaces(own.star) && ruleOf(own.sign, 0);
  const deputy = rule && rows(TblCard).find((card) => fits(card, own, rule));
  if (!deputy) return;
  p.recruit(deputy.id, { lev: 60 });
  // The newcomer is taken from the end of the list, so this must directly follow recruit. Asking
  // through 2.89 puts him under the same checks as a player's request.
  p.me.ask('2.89', { srconlyid, targetonlyid: p.heroes.at(-1)!.cardonlyid });
});
