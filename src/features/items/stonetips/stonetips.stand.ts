// Spirit stones on the stand-in server: a stone that is used gets its attributes and moves to the bag of stones.
import { LingShiTpl, LSxilianTpl } from '#gen/tables';
import { ItemEm, row } from '#kit';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';
import { effects } from '#stand/uses';

/** Kinds of attributes, each with a fifth of what a stone of one star can reach. */
const STEPS = [
  [1, 200],
  [2, 30],
  [3, 20],
  [4, 2],
] as const;
const ROLLS = 5;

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

/** Its number decides the rolls, so that no two in a row are alike. */
function stone(onlyid: number, baseid: number, intenlv = 0) {
  const { star = 1, pos = 0 } = row(LingShiTpl, baseid) ?? {},
    rolled = STEPS.map(([attrtype, step], n) => ({ attrtype, attrvalue: (1 + ((onlyid + 2 * n) % ROLLS)) * step * star })),
    [attrtype, step] = STEPS[pos] ?? STEPS[0],
    baseattr = { attrtype, attrvalue: 10 * step * star, QHval: intenlv * step };
  return { onlyid, baseid, pos, intenlv, attr: { baseattr, exattrs: rolled.slice(0, star + 1) } };
}
effects.push({
  of: ({ type }) => type === ItemEm.ItemEm_Sub_Lingshi,
  run(me, cnt, id) {
    const { bag } = me.of(player);
    bag.addStones(upTo(cnt).map((n) => stone(bag.stones.length + n, id)));
  },
});
seasonings.push(({ bag }) => bag.addStones([stone(1, 280001, 3)]));
