// Chests for films on the stand-in server.
import { GlobalID } from '#kit';
import { stand } from '#stand/feature';
import { player } from '#stand/player';

const A_DAY = 478;
const CHEST = 206058;
export const films = stand(() => ({
  state: { seen: 0 },
  sync: { '28.115': ({ seen }) => ({ nVal: seen }) },
  day: (s) => void (s.seen = 0),
  on: {
    '28.114'(_, s, _push, me) {
      // The count rises with each claim, won or not: with a limit of 5, the sixth claim finds 5
      // and wins nothing.
      if (s.seen++ < GlobalID.getVal(A_DAY)) me.of(player).win({ id: CHEST, cnt: 1 });
      return undefined;
    },
  },
}));
