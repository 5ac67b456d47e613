// Cheaper fate stones on the stand-in server.
import { TblQuanju } from '#gen/tables';
import { hold } from '#stand/events';
import { sample } from '#stand/pack';
import { sellPacks } from '#stand/sales';

const PACKS = [9621, 9622];
// In ten-thousandths: with 8000, a spending of 2000 counts as 1600.
sample(TblQuanju, { id: 344, value: 8000 });
sellPacks(
  ...PACKS.map((id, n) => ({
    id,
    money: 30 * (n + 1),
    limitCnt: 3,
    rwd: `701012_${500 * (n + 1)}|400108_${10 * (n + 1)}|701001_${50_000 * (n + 1)}`,
  })),
);
// desc holds the rewards that the window lists, bgRes the packs behind its gift button; without
// ids there the button is hidden.
hold(
  {
    mainID: 2001,
    type: 20,
    subType: 1,
    name: '命格特惠',
    desc: '1. 活动期间占卜命格，花费按八折计算。{br}2. 特惠奖励在命格礼包中，每人限购三次。{br}3. 占卜所得的命格不受影响。',
  },
  [{ desc: '701012:500|400108:10|701001:50000', bgRes: PACKS.join('|') }],
  { reached: () => false, days: 3 },
);
