// Small numbers that the server keeps for the client, whatever they mean there.
import { stand } from '#stand/feature';

export const kept = stand(() => ({
  state: new Map<number, number>(),
  enter: (s, me) => me.push('2.148', { alldata: [...s].map(([itemid, itemcount]) => ({ itemid, itemcount })) }),
  on: {
    '2.147'({ key, value }, s, push) {
      s.set(key, value);
      push('2.147', { key, value });
    },
  },
}));
