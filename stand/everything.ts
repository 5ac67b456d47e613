// A player with all shares that were declared.
import { joinAll, type Share } from './feature.ts';
import { type Player, player } from './player.ts';

export const everything: Share<Player> = (me) => {
  for (const join of joinAll) join(me);
  return { state: me.of(player) };
};
