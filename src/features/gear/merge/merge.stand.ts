// Merging equipment on the stand-in server.
import { TblOperTip } from '#gen/tables';
import { Refusal } from '#stand/Bag';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { type Recipe, recipes, recipesOf } from './recipes.ts';

sample(TblOperTip, { id: '3.101.0', desc: '合成成功' });
const GOLD = 1;
/** Pieces with levels or a gem are spared unless somebody names their kind. */
const plain = (me: Me, source: number) =>
  [...me.of(player).bag.items().values()].reduce(
    (sum, i) => sum + (i.dwBaseID === source && !i.gems?.length && !i.gemstoneID && !i.histopintenlev ? i.dwCount : 0),
    0,
  );

/**
 * Returns 0 when done, else the refusal. Pieces and gold go in one spend, and nothing is given
 * unless that succeeds: with needs 3 and times 2, six pieces go and two come. A times below 1 is
 * refused, which a batch meets at each step with too few pieces.
 */
function merge(me: Me, { source, item, needs, gold }: Recipe, times: number) {
  const p = me.of(player);
  const refused = times < 1 ? Refusal.impossible : p.spend({ id: source, cnt: needs * times }, { res: GOLD, cnt: gold * times });
  if (refused) return refused;
  p.give({ id: item.dwBaseId, cnt: times });
  me.of(deeds).did(Deed.Merge, times);
  return 0;
}
export const merging = stand(() => ({
  state: {},
  on: {
    '3.100': ({ isbatch, srcequipid, targetnum, equippos, meragetype }, _, push, me) => {
      const one = recipes().find(({ source }) => source === srcequipid);
      const chain = isbatch ? recipesOf(meragetype, equippos) : [];
      // The steps run in order and each counts just before it merges, so what one step gave feeds
      // the next.
      const results = isbatch
        ? chain.map((recipe) => merge(me, recipe, Math.floor(plain(me, recipe.source) / recipe.needs)))
        : [one ? merge(me, one, targetnum) : Refusal.impossible];
      // One success is enough for a thecode of 0; otherwise the first refusal is told.
      push('3.101', { thecode: results.includes(0) ? 0 : (results[0] ?? Refusal.impossible) });
    },
  },
}));
