// Counts a player's time online, and gives what that earns.
import { TabkeOnlineRwd, TblOperTip } from '#gen/tables';
import { row, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const MINUTES = [1, 5, 10, 20, 30, 60, 90, 120];
// Times are in seconds and the two items alternate: step 1 gives 701001_5000 after 60 seconds,
// step 2 gives 701002_40 after 300.
sample(
  TabkeOnlineRwd,
  ...MINUTES.map((minutes, i) => ({
    index: i + 1,
    stage: 1,
    time: 60 * minutes,
    rwd: i % 2 ? `701002_${20 * (i + 1)}` : `701001_${5000 * (i + 1)}`,
  })),
);
/**
 * Each code is also the tail of its tip's id, so answering 2 matches '28.45.2'.
 */
const NOT_YET = 3;
const TAKEN = 2;
sample(TblOperTip, { id: `28.45.${NOT_YET}`, desc: '在线时间不足' }, { id: `28.45.${TAKEN}`, desc: '奖励已领取' });

interface Online {
  since: number;
  got: number[];
}
const tell = ({ since, got: awardgot }: Online, me: Me) => me.push('28.44', { onlinesec: me.now - since, awardgot, period: 1 });

export const onlineServer = stand<Online>((me) => ({
  state: { since: me.now, got: [] },
  enter: tell,
  day: (s) => tell(set(s, { since: me.now, got: [] }), me),
  on: {
    '28.45': ({ prizeindex }, s) => {
      const step = row(TabkeOnlineRwd, { index: prizeindex });
      // An unknown index gets the same answer as a step whose time has not come.
      if (!step || me.now - s.since < step.time) return NOT_YET;
      if (s.got.includes(prizeindex)) return TAKEN;
      // Noted before tell, so that the message already lists this step as taken.
      s.got.push(prizeindex);
      me.of(player).win(...step.rwd);
      tell(s, me);
      return 0;
    },
  },
}));
