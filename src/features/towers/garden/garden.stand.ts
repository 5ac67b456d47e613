// The peach garden on the stand-in server: a tree of five peaches for every day.
import { TblOperTip, TblPeach, TblPeachRwd } from '#gen/tables';
import { InsMapType, row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { guard } from '../guards.stand.ts';

const TREES = 12;
const EACH = 5;
/**
 * Instance ids are this plus the index of the peach, in the guards and in the peach rows alike;
 * the two must stay in step.
 */
const BASE = 252_000;
/**
 * These codes are the last part of the `7.25` tip ids below, as those of `Claim` are for `7.28`.
 */
const Refused = { tree: 3, order: 4, taken: 6 };
const Claim = { got: 3, unreached: 4 };
/**
 * Numbers the peaches through all trees, from 1: order 3 on tree 2 gets index 8.
 */
const all = upTo(TREES).flatMap((tree) => upTo(EACH).map((order) => ({ index: (tree - 1) * EACH + order, tree, order })));
// Order 3 on tree 2 gets chapter 1.6 and 5 guards. Orders 4 and 5 both come to 6 guards, but only
// the fifth has a boss.
guard(
  InsMapType.IMT_Baozi,
  all.map(({ index, tree, order }) => ({
    id: BASE + index,
    name: `${tree}级桃树·第${order}颗`,
    chapter: tree - 1 + order / EACH,
    count: 2 + order - Number(order > 4),
    boss: order === EACH,
  })),
);
sample(
  TblPeach,
  ...all.map(({ index, tree, order }) => ({
    index,
    treeIndex: tree,
    lev: tree,
    order,
    insId: BASE + index,
    rwd: `701001_${3000 * tree + 1000 * order}|701013_${1000 * tree}|207015_${order === EACH ? 2 : 1}`,
  })),
);
sample(
  TblPeachRwd,
  ...[1, 2, 3, 5, 7, 9, 12].map((treeIndex, n) => ({ index: n + 1, treeIndex, rwd: `701002_${50 * (n + 1)}|206006_${2 + n}` })),
);
sample(
  TblOperTip,
  ...Object.entries({ 3: '请先摘完前一棵桃树', 4: '请先摘取前面的仙桃', 6: '该仙桃已摘取' }).map(([code, desc]) => ({
    id: `7.25.${code}`,
    desc,
  })),
  ...Object.entries({ 0: '领取成功', 3: '奖励已领取', 4: '尚未达成' }).map(([code, desc]) => ({ id: `7.28.${code}`, desc })),
);

/**
 * The state has the shape of the `7.26` message, so it can be pushed as it is.
 */
export const peachGarden = stand((me: Me) => ({
  state: { treeindex: 1, peachindex: 0, daygotpeachcount: 0, stepprizeindex: 0, hightreelev: 0 },
  enter: (s) => me.push('7.26', s),
  day(s) {
    // The tree stays, since it already moved on when its fifth peach was won.
    s.daygotpeachcount = s.peachindex = 0;
    me.push('7.26', s);
  },
  on: {
    '7.24'({ treeindex, peachindex }, s, push) {
      const tpl = rows(TblPeach, { treeIndex: treeindex }).find(({ order }) => order === peachindex);
      if (!tpl || treeindex !== s.treeindex) return Refused.tree;
      // With 2 peaches taken, peach 2 is refused as taken, peach 4 as out of order, and peach 3 is
      // fought for.
      if (s.daygotpeachcount === EACH || peachindex <= s.daygotpeachcount) return Refused.taken;
      if (peachindex !== s.daygotpeachcount + 1) return Refused.order;
      push('7.25');
      // The outcome is settled at once, but the client hears of it only when the fight has ended;
      // the callback then pushes `s` with the changes made below.
      const won = me.of(fights).begin(tpl.insId, { goods: tpl.rwd, ended: () => push('7.26', s) });
      if (!won) return undefined;
      s.daygotpeachcount++;
      // Stays at 4 after the fifth peach.
      s.peachindex = Math.min(s.daygotpeachcount, EACH - 1);
      if (s.daygotpeachcount < EACH) return undefined;
      // From here on the steps that need this tree can be claimed. The last tree is followed by
      // itself.
      s.hightreelev = treeindex;
      s.treeindex = Math.min(TREES, treeindex + 1);
      return undefined;
    },
    '7.27'({ index }, s) {
      const step = row(TblPeachRwd, index);
      // Steps go strictly in order, so a repeated, skipped or unknown index ends here.
      if (index !== s.stepprizeindex + 1 || !step) return Claim.got;
      if (step.treeIndex > s.hightreelev) return Claim.unreached;
      s.stepprizeindex = index;
      me.of(player).win(...step.rwd);
      me.push('7.26', s);
      return 0;
    },
  },
}));
