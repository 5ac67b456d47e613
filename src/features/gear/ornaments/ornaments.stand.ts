// Ornaments on the stand-in server: a stone that is used gets its attributes and moves to the bag of ornaments. Heroes wear them from
// there, and have them bettered.
import { DuiHuanTpl, LingShiTpl, LSqianghuaTpl, LSxilianTpl, TblCard, TblOperTip, TblQuanju } from '#gen/tables';
import { type AttrPair, ItemEm, row } from '#kit';
import { Refusal } from '#stand/Bag';
import { type Hero, type Me, stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { finery, seasonings } from '#stand/seasoned';
import { effects } from '#stand/uses';

/** Kinds of attributes, each with a fifth of what a stone of one star can reach. */
const STEPS = [
  [1, 200],
  [2, 30],
  [3, 20],
  [4, 2],
] as const;
/**
 * A roll is one to five times a step, and that again times the stars, so the fifth roll is the
 * highest value an attribute can reach.
 */
const ROLLS = 5;
const LEVELS = 20;
const DUST = 400109;

// For order 1 and attribute 1 the string reads 200_50|400_40|600_30|800_20|1000_10. The entries
// must rise, because limitOf takes the last one as the limit. The index stays unique as long as
// attribute types are below 10.
sample(
  LSxilianTpl,
  ...upTo(5).flatMap((order) =>
    STEPS.map(([attrtype, step]) => ({
      index: 10 * order + attrtype,
      order,
      xltype: 1,
      attrtype,
      prob: upTo(ROLLS)
        .map((roll) => `${roll * step * order}_${60 - 10 * roll}`)
        .join('|'),
    })),
  ),
);
sample(TblQuanju, { id: 758, value: 500 }, { id: 759, value: 300 });
// qhback is the sum of all costs up to that level: level 3 cost 2 + 4 + 6 = 12, and 3 * 4 = 12.
// qhattr holds the whole bonus at a level, not what that level adds to the one before.
sample(
  LSqianghuaTpl,
  ...upTo(LEVELS).map((intenlev) => ({
    intenlev,
    qhcost: `${DUST}_${2 * intenlev}`,
    qhback: `${DUST}_${intenlev * (intenlev + 1)}`,
    qhattr: STEPS.map(([type, step]) => `${type}_${intenlev * step}`).join('|'),
  })),
);

interface Attr {
  attrtype: number;
  attrvalue: number;
  QHval?: number;
}
interface Stone {
  onlyid: number;
  baseid: number;
  pos: number;
  intenlv: number;
  attr: { baseattr: Attr; exattrs: Attr[] };
  /** What refining and identifying have brought, until it is kept. */
  unsavexl: { exattrs: Attr[] } | null;
  unsavejd: { baseattr: Attr; exattrs: Attr[] } | null;
}
const dice = (most: number) => Math.floor(Math.random() * most);
/**
 * Fails on a stone whose baseid has no row, so callers need a known kind; made and the wearing
 * request look the row up themselves.
 */
const kindOf = ({ baseid }: Stone) => row(LingShiTpl, baseid)!;
/**
 * Gives the stone's own attribute objects, base first, so that strengthened and the keeping of an
 * identification can write through it.
 */
const attrsOf = ({ attr }: Stone) => [attr.baseattr, ...attr.exattrs];
/**
 * The highest roll for the stone's stars, or 0 where the table has no row. With the rows above,
 * attribute 1 at two stars ends at 5 * 200 * 2 = 2000.
 */
const limitOf = (stone: Stone, attrtype: number) =>
  row(LSxilianTpl, { order: kindOf(stone).star, xltype: 1, attrtype })?.prob.at(-1)?.id ?? 0;
/** What its level adds to each attribute. */
function strengthened(stone: Stone) {
  // Level 0 has no row, which leaves an empty list and so a bonus of 0 for each attribute.
  const bonuses = (stone.intenlv && row(LSqianghuaTpl, stone.intenlv)?.qhattr) || [];
  // The bonus is set anew and kept apart from attrvalue, so calling this again after a change
  // never adds it twice.
  for (const attr of attrsOf(stone)) attr.QHval = bonuses.find(({ type }) => type === attr.attrtype)?.value ?? 0;
  return stone;
}
/** Its number decides the rolls, so that no two in a row are alike. */
function made(onlyid: number, baseid: number, intenlv = 0): Stone {
  const { star = 1, pos = 0 } = row(LingShiTpl, baseid) ?? {};
  // With number 1001 the first roll is 1 + 1001 % 5 = 2 and the second 1 + 1003 % 5 = 4. A stone
  // gets as many extra attributes as it has stars, up to the four in STEPS.
  const exattrs = STEPS.map(([attrtype, step], n) => ({ attrtype, attrvalue: (1 + ((onlyid + 2 * n) % ROLLS)) * step * star })).slice(
    0,
    star,
  );
  // The place decides the base attribute, which starts at two fifths of its limit.
  const [attrtype, step] = STEPS[pos] ?? STEPS[0];
  const attr = { baseattr: { attrtype, attrvalue: 2 * step * star }, exattrs };
  return strengthened({ onlyid, baseid, pos, intenlv, attr, unsavexl: null, unsavejd: null });
}

/** By the kind of a request; each gives the result code. */
const WORKS: Record<number, (me: Me, stone: Stone, hero: Hero, locked: number) => number> = {
  // Turns the stone into the next kind. Only baseid changes: number, level and rolled values stay
  // as they are.
  0(me, stone, hero) {
    const { newid, upgrade } = kindOf(stone);
    const next = row(LingShiTpl, newid);
    // The hero must already have the stars to wear the next kind, since the stone stays on him.
    if (!next || starOf(hero) < next.drawstar) return Refusal.impossible;
    const lacking = me.of(player).spend(...upgrade);
    if (!lacking) stone.baseid = newid;
    return lacking;
  },
  // Raises the level by one for the price in the next level's row; from level 0 that is row 1, two
  // dust. At the top there is no price, and the request is refused.
  1(me, stone) {
    const price = stone.intenlv < kindOf(stone).inten && row(LSqianghuaTpl, stone.intenlv + 1)?.qhcost;
    const lacking = price ? me.of(player).spend(...price) : Refusal.impossible;
    if (!lacking) stone.intenlv++;
    return lacking;
  },
  // Rolls the extra attributes anew, type as well as value, so a type may come up twice. The
  // result waits in unsavexl and the stone keeps its values until work 3. A negative index locks
  // nothing and adds no lock to the price.
  2(me, stone, _, locked) {
    const { wash, washlock, star } = kindOf(stone);
    const lacking = me.of(player).spend(...wash, ...(locked < 0 || !washlock ? [] : [washlock]));
    const roll = () => {
      const [attrtype, step] = STEPS[dice(STEPS.length)]!;
      return { attrtype, attrvalue: (1 + dice(ROLLS)) * step * star };
    };
    if (!lacking) stone.unsavexl = { exattrs: stone.attr.exattrs.map((attr, n) => (n === locked ? attr : roll())) };
    return lacking;
  },
  // Puts the refined attributes in place. It is refused when nothing waits, so one result cannot
  // be kept twice.
  3(_, stone) {
    if (!stone.unsavexl) return Refusal.impossible;
    stone.attr.exattrs = stone.unsavexl.exattrs;
    // A waiting identification goes too: its changes were reckoned by position from attributes
    // that have just been replaced.
    stone.unsavexl = stone.unsavejd = null;
    return 0;
  },
  // What it stores in attrvalue is the change, not the new value, and it waits in unsavejd until
  // work 5 adds it.
  4(me, stone) {
    const lacking = me.of(player).spend(...kindOf(stone).identify);
    const change = ({ attrtype, attrvalue }: Attr) => {
      const limit = limitOf(stone, attrtype);
      // The change is -5, 0, 5, 10 or 15 percent of the limit: from -50 to 150 where the limit is
      // 1000.
      const by = Math.round((limit / 20) * (dice(5) - 1));
      // Keeps the sum between 1 and the limit. At 950 of 1000 a rise of 150 is cut to 50.
      return { attrtype, attrvalue: Math.max(1 - attrvalue, Math.min(limit - attrvalue, by)) };
    };
    if (!lacking) stone.unsavejd = { baseattr: change(stone.attr.baseattr), exattrs: stone.attr.exattrs.map(change) };
    return lacking;
  },
  5(_, stone) {
    const { unsavejd } = stone;
    if (!unsavejd) return Refusal.impossible;
    // Both lists put the base attribute first and the extras in the same order, so the position
    // alone pairs a change with its attribute.
    for (const [n, { attrvalue }] of [unsavejd.baseattr, ...unsavejd.exattrs].entries()) attrsOf(stone)[n]!.attrvalue += attrvalue;
    stone.unsavejd = null;
    return 0;
  },
};
const IDENTIFY = 4;
/** A rise of so much of the limit is worth a mark. */
const BIG = 0.15;
/** The rows that rose by far. */
const struck = (stone: Stone) =>
  [stone.unsavejd?.baseattr, ...(stone.unsavejd?.exattrs ?? [])].flatMap((a, n) =>
    a && a.attrvalue >= BIG * limitOf(stone, a.attrtype) ? { bigrandtype: Number(n > 0), idx: Math.max(0, n - 1) } : [],
  );

const starOf = ({ cardid }: Hero) => row(TblCard, cardid)?.star ?? 0;
const wornBy = (hero: Hero | undefined) => (hero?.lsitms ?? []) as Stone[];
function begun(me: Me) {
  // A hero's stones are no longer in the bag, so those he still wears are put back when he goes.
  me.of(player).farewells.push((hero) => wornBy(hero).length && me.of(player).bag.addStones(wornBy(hero)));
  return { last: 1000 };
}
export const ornaments = stand<{ last: number }>((me) => ({
  state: begun(me),
  // The bonus of the level is added only here; the stone itself keeps the two numbers apart.
  attrs: (hero): AttrPair[] =>
    wornBy(hero).flatMap((stone) => attrsOf(stone).map(({ attrtype: type, attrvalue, QHval = 0 }) => ({ type, value: attrvalue + QHval }))),
  on: {
    '3.165': ({ optype, cardonlyid, itms }, _, push, me) => {
      // optype 0 puts a stone on, any other value takes it off. Only the first of itms counts.
      const { heroes, bag } = me.of(player);
      const hero = heroes.find((h) => h.cardonlyid === cardonlyid);
      const id = itms[0]?.itemid;
      const worn = wornBy(hero);
      const answer = (code: number) => push('2.6', { maincmd: 3, subcmd: 166, code });
      if (!hero) return answer(Refusal.impossible);
      // A stone to put on must lie in the bag, one to take off must be on this hero.
      const stone = (optype ? worn : (bag.stones as Stone[])).find(({ onlyid }) => onlyid === id);
      const kind = stone && row(LingShiTpl, stone.baseid);
      if (!stone || !kind || (!optype && starOf(hero) < kind.drawstar)) return answer(Refusal.impossible);
      // Whatever is worn at the same place has to come off. When taking off, that includes the
      // stone itself, so both requests share the lines below.
      const freed = worn.filter(({ baseid }) => row(LingShiTpl, baseid)?.pos === kind.pos);
      if (!optype) {
        bag.stones.splice(bag.stones.indexOf(stone), 1);
        push('3.167', { oids: [stone.onlyid] });
      }
      if (freed.length) bag.addStones(freed);
      // The new list drops what was freed and adds the stone only when putting on, which keeps one
      // stone to a place.
      me.of(player).grow(hero, { lsitms: [...worn.filter((other) => !freed.includes(other)), ...(optype ? [] : [stone])] });
      return answer(0);
    },
    '3.168': (query, _, push, me) => {
      // parm is the position of the locked attribute. Kinds without an entry get no answer here;
      // kind 6, taking apart, is answered by the handler beside resolve.
      const work = WORKS[query.optype];
      const hero = me.of(player).hero(query.cardoid);
      const stone = wornBy(hero).find(({ onlyid }) => onlyid === query.lsoid);
      if (!work) return;
      const thecode = hero && stone ? work(me, stone, hero, query.parm) : Refusal.impossible;
      // The bonuses are worked out again first, since a work may have changed the level or the
      // attribute types. The stone goes out before the result that refers to it.
      if (stone && !thecode) push('3.159', { ls: strengthened(stone), pos: stone.pos });
      push('3.169', { thecode, query, bighited: stone && !thecode && query.optype === IDENTIFY ? struck(stone) : [] });
    },
    '3.155': ({ idx, num }, _, push, me) => {
      const { phase, type = [], rwd = [] } = row(DuiHuanTpl, idx) ?? {};
      // One at a time and only in phase 1; an unknown idx has no phase and is refused as well.
      const code = phase === 1 && num === 1 ? me.of(player).trade(type, rwd) : Refusal.impossible;
      push('2.6', { maincmd: 3, subcmd: 156, code });
    },
  },
}));
/**
 * Stones need distinct numbers because requests find them by onlyid; the first is 1001.
 */
const next = (me: Me) => ++me.of(ornaments).last;
/** What is used up is worn from then on, not carried. */
const STORED = 28;
// The id joins command, subcommand and code, matching the answer 2.6 that is pushed below.
sample(TblOperTip, { id: `2.21.${STORED}`, desc: '已收入灵饰，可在英雄详情的灵饰位佩戴' });
effects.push({
  of: ({ type }) => type === ItemEm.ItemEm_Sub_Lingshi,
  run: (me, cnt, id) => {
    // A stack of three becomes three stones, each with its own number and therefore its own rolls.
    me.of(player).bag.addStones(upTo(cnt).map(() => made(next(me), id)));
    me.push('2.6', { maincmd: 2, subcmd: 21, code: STORED });
  },
});
// The position serves as the level, so these five stones start at levels 0 to 4.
seasonings.push(({ bag, me }) => bag.addStones([280001, 280002, 280011, 280022, 280031].map((id, n) => made(next(me), id, n))));
// A stone that is put on leaves the bag, so the next hero is offered the one after it.
finery.push(({ bag, me }, { cardonlyid }) => {
  const [stone] = bag.stones;
  if (stone) me.ask('3.165', { cardonlyid, itms: [{ itemid: Number(stone.onlyid) }] });
});
