// Streaming on the stand-in server: it counts the minutes from when the client says that it streams until it says that it does not.
import { TblDailyTask } from '#gen/tables';
import { Deed, deeds } from '#stand/deeds';
import { stand, webCalls } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample } from '#stand/pack';

const STREAMS = 1;
sample(
  TblDailyTask,
  ...[10, 30, 60].map((cnt4Cpl, n) => ({
    index: 901 + n,
    type: Deed.Stream,
    cnt4Cpl,
    name: `直播${cnt4Cpl}分钟`,
    panelType: 3,
    rwd: `701002_${20 * (n + 1)}|701001_${10_000 * (n + 1)}`,
  })),
);
export const streaming = stand<{ since: number }>(() => ({
  state: { since: 0 },
  on: {
    '2.126': ({ nstate }, s, _, me) => {
      if (s.since) me.of(deeds).did(Deed.Stream, Math.floor((me.now - s.since) / 60));
      s.since = nstate === STREAMS ? me.now : 0;
    },
  },
}));
for (const script of ['getTask', 'getExchange']) webCalls.set(`getInfo/${script}.php`, () => ({ errcode: 0 }));
testing('活动', { name: '直播', notice: '输入今日又直播的分钟数', run: (input, me) => me.of(deeds).did(Deed.Stream, Number(input) || 0) });
