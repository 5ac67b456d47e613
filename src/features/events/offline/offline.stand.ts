// The platform's own event on the stand-in: it is open to everybody who has topped up once.

import { TblQuanju } from '#gen/tables';
import { DAY } from '#kit';
import { webCalls } from '#stand/feature';
import { sample } from '#stand/pack';

const COSTS = [100, 300, 500, 1000, 2000, 3000, 5000, 8000, 10_000, 20_000];
sample(
  TblQuanju,
  { id: 628, strValue: COSTS.join('_') },
  ...COSTS.map((cost, n) => ({
    id: 618 + n,
    strValue: `701002_${10 * cost}|400101_${5 * (n + 1)}|207012_${3 * (n + 1)}${n > 6 ? `|400102_${5 * n}|400103_${n}` : ''}`,
  })),
);
webCalls.set('getInfo/getCoinService.php', () => {
  const now = Math.floor(Date.now() / 1000);
  return { data: { lv: 10, opendays: 1, historyRmb: 6, opendate: now - DAY, closedate: now + 6 * DAY, img: 'icon/红包.png' } };
});
