// Counts a player's time online, and gives what that earns.
import { TabkeOnlineRwd } from '#gen/tables';
import { row, set } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const MINUTES = [1, 5, 10, 20, 30, 60, 90, 120];
sample(
  TabkeOnlineRwd,
  ...MINUTES.map((minutes, i) => ({
    index: i + 1,
    stage: 1,
    time: 60 * minutes,
    rwd: i % 2 ? `701002_${20 * (i + 1)}` : `701001_${5000 * (i + 1)}`,
  })),
);
const NOT_YET = 3;
const TAKEN = 2;

export const onlineServer = stand<{ since: number; got: number[] }>((me) => ({
  state: { since: me.now, got: [] },
  enter: ({ since, got: awardgot }) => me.push('28.44', { onlinesec: me.now - since, awardgot, period: 1 }),
  day: (s) => void set(s, { since: me.now, got: [] }),
  on: {
    '28.45': ({ prizeindex }, s, push) => {
      const step = row(TabkeOnlineRwd, { index: prizeindex });
      if (!step || me.now - s.since < step.time) return NOT_YET;
      if (s.got.includes(prizeindex)) return TAKEN;
      s.got.push(prizeindex);
      me.of(player).give(...step.rwd);
      push('28.44', { onlinesec: me.now - s.since, awardgot: s.got, period: 1 });
      return 0;
    },
  },
}));
