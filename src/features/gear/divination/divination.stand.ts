// Divination on the stand-in server: a chain of levels, each with better stones; and two stones that become a third.
import { TblFate, TblOperTip, TblQuanju, TplDivination, TplDivineFuse } from '#gen/tables';
import { GlobalID, row, rows, set } from '#kit';
import { Refusal } from '#stand/Bag';
import { Deed, deeds } from '#stand/deeds';
import { type Me, type Push, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { GetMGLb, itemOf, TOP } from '../fateStones.ts';
import { addStones, fates, takeStone } from '../fates/fates.stand.ts';
import { levelBy, recipeOf } from './fusion.ts';

const GOLD = 1;
const YB = 2;
const STUFF = 400108;
/**
 * Places for stones that were divined but not yet collected, numbered 0 to 9.
 */
const ROOM = 10;
/**
 * The level that luck leads to, and also the row whose `costFate` is the price of luck.
 */
const LUCKY = 3;
/** The global value with the room of the bag. */
const BAG = 72;
/** The odds of the next level, in hundredths, from each. */
const ODDS = [60, 50, 40, 30, 0];
const MANY = 10;
/**
 * Sent as `errcode`, though not all are failures: `lucky`, `collected` and `many` report success
 * with a number other than 0.
 */
const Code = { done: 0, lucky: 2, full: 3, collected: 9, many: 13, luckOff: 15, noRoom: 20 };

// One row for each level, its id being the level. A try costs 2000 at level 0 and 10000 at level
// 4; the texts of type and amount are read later as `price.type` and `price.value`.
sample(
  TplDivination,
  ...['张角', '左慈', '管辂', '司马徽', '诸葛亮'].map((name, id) => ({
    id,
    name,
    res: name,
    costDiv: `${GOLD}_${2000 * (id + 1)}`,
    costFate: id === LUCKY ? `${YB}_100` : 0,
  })),
);
sample(
  TplDivineFuse,
  { id: 1, fuseID: 610014, fateID_1: 610001, fateID_2: 610002, fuseStuff: `${STUFF}_10` },
  { id: 2, fuseID: 610015, fateID_1: 610003, fateID_2: 610004, fuseStuff: `${STUFF}_10` },
);

sample(TblQuanju, { id: 385, value: ODDS[0] ?? 0 }, { id: 298, value: 1 });
// The key is the command and the code joined by a dot, as in 3.66.20 for a bag without room.
sample(TblOperTip, { id: `3.66.${Code.noRoom}`, desc: '命格背包已满' }, { id: `3.66.${Code.full}`, desc: '占卜所得已满，请先收取' });

/**
 * `level` is an index into `ODDS` and an id in `TplDivination`, `lucky` counts the uses of luck
 * today, and `stones` goes from place to kind.
 */
interface State {
  level: number;
  lucky: number;
  free: boolean;
  auto: boolean;
  stones: Map<number, number>;
  /** On divinations, in all. */
  spent: number;
}
/** What a level brings: stones of its quality, or the one below. */
function divined(level: number) {
  // The set removes repeats, so a kind with several rows is not drawn more often than the others.
  const kinds = [...new Set(rows(TblFate, { isRonghe: 0 }).map(({ fateID }) => fateID))];
  // Qualities up to one step away on either side fit: level 3 brings 2, 3 or 4.
  const fitting = kinds.filter((baseId) => Math.abs((itemOf({ baseId, level: 1 }).baseInfo?.quality ?? 0) - level) <= 1);
  return fitting[Math.floor(Math.random() * fitting.length)]!;
}
const told = (s: State) => [...s.stones].map(([pos, baseid]) => ({ pos, baseid }));

/** How many stones the bag still takes. */
const roomIn = (me: Me) => Math.max(0, GlobalID.getVal(BAG) - me.of(fates).bag.length);

/**
 * A failed roll goes back to 0, not one level down. From level 1 a roll of 49.9 leads to 2 and a
 * roll of 50 to 0; from the top the odds are 0, so it falls back each time.
 */
const nextLevel = (level: number) => (Math.random() * 100 < (ODDS[level] ?? 0) ? level + 1 : 0);
/** Each divination brings some money of its own, for the shop of fates. */
function reward(me: Me, times: number) {
  me.of(player).give({ id: 701012, cnt: 2 * times });
  me.of(deeds).did(Deed.Divine, times);
}
/** One try; gives the code and what it brought. */
function tryOnce(s: State, me: Me) {
  // The lowest free place, so places emptied by collecting are filled again before higher ones.
  const place = Array.from({ length: ROOM }, (_, n) => n).find((n) => !s.stones.has(n));
  const price = row(TplDivination, s.level)?.costDiv;
  // This has to come before paying, or a try without a place for its stone would cost money.
  if (place === undefined) return { errcode: Code.full, items: [] };
  const lacking = !s.free && price ? me.of(player).spend({ res: price.type, cnt: price.value }) : 0;
  if (lacking) return { errcode: lacking, items: [] };
  if (!s.free) s.spent += price?.value ?? 0;
  // The stone belongs to the level that was paid for, so it is drawn before `level` moves on.
  const baseid = divined(s.level);
  s.stones.set(place, baseid);
  reward(me, 1);
  s.free = false;
  s.level = nextLevel(s.level);
  return { errcode: Code.done, items: [{ pos: place, baseid }] };
}
/**
 * The whole state at once, for entering, a new day and switching luck on. `free` is turned round
 * on the way: 0 while the free try is still there, 1 once it is used.
 */
const tell = (s: State, push: Push) =>
  push('3.67', {
    curdivineindex: s.level,
    ntimestoday: s.lucky,
    free: Number(!s.free),
    autogl: s.auto,
    items: told(s),
    oacost: s.spent,
  });
export const divination = stand(() => ({
  state: { level: 0, lucky: 0, free: true, auto: false, stones: new Map(), spent: 0 } as State,
  // Only the luck count and the free try start afresh; level, stones, `auto` and `spent` are
  // carried over.
  day: (s, me) => tell(set(s, { lucky: 0, free: true }), me.push),
  enter: (s, me) => tell(s, me.push),
  on: {
    '3.65': ({ opttype, param, itempos }, s, push, me) => {
      // Reads the state when called, so it must come after the changes. `more` is spread last and
      // can replace a field, which the answer to luck uses for `ntimestoday`.
      const answer = (errcode: number, more: object = {}) =>
        push('3.66', { opttype, errcode, curdivineindex: s.level, ntimestoday: s.lucky, oacost: s.spent, ...more });
      // Gives 0 when luck was bought, otherwise the reason for refusal with the state untouched.
      // The VIP level is the number of uses in a day: with 3, the fourth is refused.
      const luck = () => {
        const price = row(TplDivination, LUCKY)?.costFate;
        const lacking =
          s.lucky >= me.of(player).vip
            ? Refusal.impossible + Code.full
            : price
              ? me.of(player).spend({ res: price.type, cnt: price.value })
              : 0;
        if (!lacking) [s.level, s.lucky] = [LUCKY, s.lucky + 1];
        return lacking;
      };
      if (opttype === 0) {
        // `luck()` stands last because it pays when called; it is reached only with `auto` on and
        // below the lucky level. If it is refused, `auto` goes off and the try is still made at
        // the present level.
        if (s.auto && s.level < LUCKY && luck()) s.auto = false;
        const { errcode, items } = tryOnce(s, me);
        return answer(errcode, { items });
      }
      const ntimestoday = s.lucky; // as it was before
      if (opttype === 1) return answer(luck() || Code.lucky, { ntimestoday });
      if (opttype === 2) {
        // Cut to the room in the bag: of five places asked for with room for two, the first two
        // are taken and the others stay where they are.
        const taken = told(s)
          .filter(({ pos }) => itempos.includes(pos))
          .slice(0, roomIn(me));
        if (!taken.length) return answer(Code.noRoom);
        for (const { pos } of taken) s.stones.delete(pos);
        addStones(me, ...taken.map(({ baseid: baseId }) => ({ baseId })));
        return answer(Code.collected, { items: taken });
      }
      if (opttype === 4) {
        // Eleven levels are rolled, the present one first. The last is popped off as the level to
        // go on from, and the ten that remain are paid for and bring a stone each.
        const levels = [s.level];
        while (levels.length <= MANY) levels.push(nextLevel(levels.at(-1)!));
        const last = levels.pop()!;
        const cost = levels.reduce((sum, level) => sum + (row(TplDivination, level)?.costDiv?.value ?? 0), 0);
        // Room is looked at first, so a full bag is refused before any money goes.
        const lacking = roomIn(me) < MANY ? Code.noRoom : me.of(player).spend({ res: GOLD, cnt: cost });
        if (lacking) return answer(lacking);
        const made = levels.map(divined);
        set(s, { level: last, free: false, spent: s.spent + cost });
        addStones(me, ...made.map((baseId) => ({ baseId })));
        reward(me, MANY);
        return answer(Code.many, { fates: made, cost });
      }
      // What is left is the switch for luck by itself: `param` 1 turns it on and is answered with
      // the whole state, anything else turns it off with a short answer.
      s.auto = param === 1;
      if (!s.auto) return answer(Code.luckOff);
      tell(s, push);
    },
    '3.171': ({ index, fate1onlyid, fate2onlyid }, _, push, me) => {
      const { bag } = me.of(fates);
      const [a, b] = [fate1onlyid, fate2onlyid].map((id) => bag.find(({ onlyId }) => onlyId === id));
      // The client's choice is checked anew: both stones in the bag, not the same one named twice,
      // and at least one at its top.
      const recipe = a && b && a !== b && Math.max(a.level, b.level) >= TOP ? recipeOf(a.baseId, b.baseId) : undefined;
      // The material is spent only if the recipe found from the stones is the one asked for; a
      // refusal leaves both stones in the bag.
      const refused = recipe?.id === index ? me.of(player).spend(...recipe.fuseStuff) : Refusal.impossible;
      if (refused || !a || !b || !recipe) return void push('3.172', { thecode: refused });
      takeStone(me, a, b);
      const level = levelBy(recipe.fuseID, a.expVal + b.expVal) || 1;
      const [newfate] = addStones(me, { baseId: recipe.fuseID, level: GetMGLb(recipe.fuseID, level) ? level : 1 });
      // The new stone carries on the experience of both, and it has to be set before the push so
      // that the client receives it.
      newfate!.expVal = a.expVal + b.expVal;
      push('3.172', { thecode: 0, newfate: newfate! });
    },
  },
}));
