// Taking things apart on the stand-in server: it gives what the screen announces.
import type { Id } from '#gen/net';
import { summed } from '#kit';
import { Refusal } from '#stand/Bag';
import { type Me, stand } from '#stand/feature';
import { player } from '#stand/player';
import { artifactGains, ornamentGains, treasureGains } from './kinds.ts';

const RESOLVE = 6;

/** What they have given; nothing where one of them cannot be taken apart. */
function melt(me: Me, ids: readonly Id[], gainsOf: typeof treasureGains) {
  const { bag } = me.of(player);
  // Unknown ids drop out here, which the comparison of lengths below notices.
  const items = ids.flatMap((id) => bag.items().get(id) ?? []);
  // gemstoneID is passed as the level, from which the gains include what raising the item had
  // cost.
  const gains = items.map((item) => gainsOf({ dwBaseId: item.dwBaseID, param1: item.gemstoneID ?? 0 }));
  // All checks come before the first item is taken, so a refused request leaves the bag as it was.
  if (!items.length || items.length < ids.length || gains.some((all) => !all.length)) return undefined;
  for (const item of items) bag.take(item, 1);
  return summed(gains.flat());
}
export const melting = stand(() => ({
  state: {},
  on: {
    '3.108': ({ itemids }, _, push, me) => {
      const gains = melt(me, itemids, treasureGains);
      if (gains) me.of(player).win(...gains);
      push('3.109', { thecode: gains ? 0 : Refusal.impossible });
    },
    '2.104': ({ itemonlyids }, _, push, me) => {
      const gotitems = melt(me, itemonlyids, artifactGains);
      if (gotitems) me.of(player).give(...gotitems);
      push('2.105', gotitems ? { thecode: 0, gotitems } : { thecode: Refusal.impossible });
    },
    '3.168': ({ optype, fjitms }, _, push, me) => {
      // The other kinds of this command are works on worn stones, which the ornaments' own handler
      // answers.
      if (optype !== RESOLVE) return;
      const { bag } = me.of(player);
      const gone = bag.stones.filter((stone) => stone.onlyid !== undefined && fjitms.includes(stone.onlyid));
      // All or nothing: a missing stone, or an id named twice, makes the counts differ and nothing
      // is removed.
      if (!gone.length || gone.length < fjitms.length) return void push('3.169', { thecode: Refusal.impossible });
      for (const stone of gone) bag.stones.splice(bag.stones.indexOf(stone), 1);
      push('3.167', { oids: gone.map(({ onlyid }) => onlyid!) });
      me.of(player).win(...summed(gone.flatMap(({ baseid = 0, intenlv = 0 }) => ornamentGains({ baseid, intenlv }))));
      push('3.169', { thecode: 0 });
    },
  },
}));
