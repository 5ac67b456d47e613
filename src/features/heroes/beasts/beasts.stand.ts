// Divine beasts and their fights on the stand-in server.
import { BeastBaseTpl, BeastLevTpl, TblItem, TblOperTip, TblQuanju, TblUpgrade, TplBeastFight } from '#gen/tables';
import { BagUpgradeDefine, type Cost, row, summed, upgradeStep } from '#kit';
import { type Hero, stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { mount } from '#stand/models';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import '#stand/rows/index';
import { atCap, beastAttrs, returnsOf, topLevel } from './bonus.ts';
import { Deed } from './deeds.ts';

const FRUIT = 400151;
const PEARL = 400152;
sample(
  TblItem,
  thing({ id: FRUIT, name: '灵兽果', type: 21, quality: 3, useFor: '提升神兽等级的材料', getWay: ways(140), tipGot: 1 }),
  thing({ id: PEARL, name: '兽魄珠', type: 21, quality: 4, useFor: '提升神兽阶数的材料', getWay: ways(140) }),
);
// Heroes have beasts from their seventh star on.
sample(TblQuanju, { id: 839, value: 7 });

/** The last one has no figure. */
const FIGURES = ['dragon', 'tiger', 'phoenix'].map((look, n) => mount(90_001 + n, look));
/**
 * Grades times levels gives 100 levels; the rows of grades, levels and prices below all rest on
 * these two numbers.
 */
const GRADES = 10;
const LEVELS = 10; // in each grade
/** What each of them is good at, beside health and attack. */
const TALENTS = { 1: [5, 22], 2: [18, 20], 3: [6, 23], 4: [21, 26] } as const;
/**
 * The skills of a beast get their ids by adding a digit: 3004 becomes 30041, 30042 and 30043.
 */
const ARTS = { 1: 3004, 2: 4001, 3: 3001, 4: 6003 } as const;
const beasts = upTo(4) as (1 | 2 | 3 | 4)[];
// The index joins beast and grade, 410 for beast 4 at grade 10. Skills are written as id, level
// and needed grade; their level grows at grades 3, 6 and 9 up to 4. upOrder is the sum of all
// grade prices so far: 30 pearls at grade 3, which is 10 and 20.
sample(
  BeastBaseTpl,
  ...beasts.flatMap((id) =>
    upTo(GRADES).map((order) => ({
      index: id * 100 + order,
      id,
      order,
      model: FIGURES[id - 1] ?? 0,
      maxlev: LEVELS * order,
      showskill: [1, 4, 7].map((needed, n) => `${ARTS[id]}${n + 1}_${Math.min(4, 1 + Math.floor(order / 3))}_${needed}`).join('|'),
      attr: `1_${1500 * order}|2_${150 * order}|${TALENTS[id][0]}_${100 * order}|${TALENTS[id][1]}_${80 * order}`,
      upOrder: order > 1 ? `${PEARL}_${5 * (order - 1) * order}` : 0,
    })),
  ),
);
// uplev likewise sums the level prices so far: 12 fruits at level 4, which is 2, 4 and 6. Whoever
// changes a price below must change these sums too.
sample(
  BeastLevTpl,
  ...beasts.flatMap((id) =>
    upTo(GRADES * LEVELS).map((lev) => ({
      index: id * 1000 + lev,
      id,
      lev,
      attr: `1_${200 * lev}|2_${20 * lev}`,
      uplev: lev > 1 ? `${FRUIT}_${(lev - 1) * lev}` : 0,
    })),
  ),
);
// The last grade has no price, but the last level has one, 200 fruits, although no level follows.
sample(
  TblUpgrade,
  ...upTo(GRADES).map((lev) => ({ id: BagUpgradeDefine.BeastOrder, lev, itemCost: lev < GRADES ? `${PEARL}_${10 * lev}` : 0 })),
  ...upTo(GRADES * LEVELS).map((lev) => ({ id: BagUpgradeDefine.BeastUp, lev, itemCost: `${FRUIT}_${2 * lev}` })),
);
sample(
  TplBeastFight,
  { index: 1, mapid: 1, name: '桃源', cost: '1_20000|8_5000', items: `${FRUIT}_5|400107_2` },
  { index: 2, mapid: 4, name: '洛水', cost: '1_40000|8_10000', count: 10, items: `${FRUIT}_10|${PEARL}_1|400107_4` },
  { index: 3, mapid: 7, name: '洛阳城', cost: '1_80000|8_20000', count: 50, items: `${FRUIT}_20|${PEARL}_3|400108_5` },
);
const SAID = {
  '2.166.0': '0',
  '2.166.1': '无法进行此操作',
  '2.166.2': '请先选择一只神兽',
  '2.168.1': '斗武资源不足',
  '2.168.2': '地图尚未解锁',
  '2.168.3': '今日奖励已领取',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

/** Items lack, for a grade or a level. */
const Short = { grade: 3, level: 4 };
const Refused = { poor: 1, locked: 2, claimed: 3 };
/**
 * A hero who never had a beast lacks both fields and counts as grade 0, level 0.
 */
const stageOf = ({ gmgradelev = 0, gmlv = 0 }: Hero) => ({ gmgradelev, gmlv });
const goods = (price: readonly Cost[] = []) => price.map(({ itemID = 0, cost }) => ({ id: itemID, cnt: cost }));
/** Wins, narrow ones, draws and losses, in turns. */
const OUTCOMES = [0, 1, 0, 2, 1, 0, 3];

/**
 * Keeps how often the beasts have fought and whether today's reward is taken. Fights are never
 * reset, as they unlock maps; a new day only brings back the reward.
 */
export const beastServer = stand(() => ({
  state: { fought: 0, claimed: false },
  day(s) {
    s.claimed = false;
  },
  // The same formula that the client uses for its own heroes, so both sides arrive at equal
  // attributes.
  attrs: ({ selgm = 0, gmgradelev = 0, gmlv = 0 }) => beastAttrs(selgm, gmgradelev, gmlv),
  sync: { '2.167': ({ fought, claimed }) => ({ autofight: false, daygotjl: claimed, hisrec: fought }) },
  on: {
    '2.165'({ optype, cardoid, parm1 }, _, push, me) {
      const p = me.of(player);
      const hero = p.hero(cardoid);
      const tell = (code: number) => push('2.6', { maincmd: 2, subcmd: 166, code });
      if (!hero) return tell(1);
      const { gmgradelev: grade, gmlv: lev } = stageOf(hero);
      const full = lev >= topLevel();
      // Comes before the other cases, so that a level without any beast gets its own answer.
      if (optype === Deed.Level && !grade) return tell(2);
      const capped = atCap(stageOf(hero));
      // A first choice starts at grade 1 and level 1. Grade and level outlast a change of beast
      // and even leaving it, since that clears selgm alone.
      if (optype === Deed.Choose) p.grow(hero, { selgm: parm1, gmgradelev: Math.max(1, grade), gmlv: Math.max(1, lev) });
      else if (optype === Deed.Leave) p.grow(hero, { selgm: 0 });
      else if (optype === Deed.Grade && capped && !full) {
        // A truthy result means that the items did not suffice; the hero is left as he was.
        if (p.spend(...goods(upgradeStep(BagUpgradeDefine.BeastOrder, grade)?.price))) return tell(Short.grade);
        p.grow(hero, { gmgradelev: grade + 1 });
      } else if (optype === Deed.Level && !capped) {
        if (p.spend(...goods(upgradeStep(BagUpgradeDefine.BeastUp, lev)?.price))) return tell(Short.level);
        p.grow(hero, { gmlv: lev + 1 });
      } else if (optype === Deed.Anew && lev > 1) {
        // Worked out before the hero is set back, as grade 1 and level 1 would no longer tell what
        // was spent.
        const returned = summed(returnsOf(stageOf(hero)));
        p.grow(hero, { gmgradelev: 1, gmlv: 1 });
        p.win(...returned);
      } else return tell(1);
      return tell(0);
    },
    '2.168'({ querytype, parm1, parm2 }, s, push, me) {
      const p = me.of(player);
      const map = row(TplBeastFight, parm2 || 1);
      if (querytype === 2) {
        if (s.claimed) return Refused.claimed;
        s.claimed = true;
        p.win({ id: FRUIT, cnt: 20 }, { id: PEARL, cnt: 5 });
      } else if (querytype === 0) {
        // Map 2 opens with the tenth fight behind him, map 3 with the fiftieth.
        if (!map || s.fought < map.count) return Refused.locked;
        const recs = [];
        // Each fight is paid in the condition itself, so a series ends at the first price that
        // cannot be met: resources for three fights make three records out of ten.
        for (let n = 0; n < (parm1 ? 10 : 1) && !p.spend(...resources(map.cost)); n++) {
          // The running count picks the result and then grows, so results repeat every seven
          // fights, across requests too.
          const fightret = OUTCOMES[s.fought++ % OUTCOMES.length]!;
          // Both kinds of win bring all items; a draw or a loss brings the first alone, which is
          // 10 fruits on map 2.
          const items = fightret < 2 ? map.items : map.items.slice(0, 1);
          p.give(...items);
          recs.push({ fightret, items });
        }
        // Without a record not even the first fight could be paid, and no message is pushed.
        if (!recs.length) return Refused.poor;
        push('2.170', { recs });
      }
      return undefined;
    },
  },
}));
