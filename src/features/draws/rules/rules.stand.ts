// What the wheels of treasures hold, with the chance of each.
import { TplTurnTablePre } from '#gen/tables';
import { lines, sample } from '#stand/pack';

/**
 * Each line is one pool, its items written as id_probability. The probabilities of a pool add up
 * to 10000, and PanelRule divides by 100, so 200 reads as 2 percent. Type 2 has two lines, told
 * apart by kfdaynum.
 */
const POOLS = lines(
  'type kfdaynum items',
  `
  0 0 207012_200|110031_300|701001_2500|400107_2000|701013_2000|400101_1500|207015_1500
  1 0 500011_100|110041_200|701002_1700|400108_2000|207012_2000|400103_2000|500012_2000
  2 7 500006_100|400111_400|400103_2500|400105_3500|400102_3500
  2 9999 500006_200|400111_800|400103_3000|400105_3000|400102_3000
  10 0 400107_2500|400101_2500|701053_2000|701001_1500|207015_1500
  11 0 207012_1500|400108_2500|701002_2000|701053_2000|400107_2000`,
);
sample(
  TplTurnTablePre,
  ...POOLS.flatMap(({ type, kfdaynum, items }, pool) =>
    items.split('|').map((item, n) => {
      const [dwBaseId, probability] = item.split('_').map(Number);
      // Each pool has its own hundred: the first runs from 100, the second from 200.
      return { index: 100 * (pool + 1) + n, type, kfdaynum, dwBaseId: dwBaseId ?? 0, probability: probability ?? 0 };
    }),
  ),
);
