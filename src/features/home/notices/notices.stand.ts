// Great deeds of the players of a server.

import { NoticeEventTpl } from '#gen/tables';
import { DAY } from '#kit';
import { stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';

/**
 * Rewards are id_count, split by |: deed 2 gives 300 of 701002 and 5 of 207012.
 */
const DEEDS = lines(
  'EventID Nparm ShowText Rwd',
  `
  1 5 首位获得五星英雄 701002_200
  2 60 首位达到&0&级 701002_300|207012_5
  3 100 首位通关试炼塔百层 701002_500
  4 1 首位登顶竞技场 206004_20`,
);
sample(NoticeEventTpl, ...DEEDS);

/**
 * Three deeds, 30 minutes, 2 hours and 3 days old, so the last lies past the one day that counts
 * as new.
 */
export const noticesServer = stand<object>((me) => ({
  state: {},
  on: {
    '31.192': (_, _s, push) =>
      push('31.193', {
        base: ['关平', '貂蝉', '马岱'].map((name, i) => ({
          name,
          nEventId: i + 1,
          nCompTime: me.now - [1800, 7200, 3 * DAY][i]!,
          nHeadId: 0,
          nLevel: 60 - i,
        })),
      }),
  },
}));
