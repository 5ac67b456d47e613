// Lucky boxes on the stand-in server: each holds what its odds tell.
import { TblSummon, TplTurnTablePre } from '#gen/tables';
import { rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { lots, pools } from '#stand/pools';
import { sellPacks } from '#stand/sales';
import '../rules/rules.stand.ts';

const EVENT = 5101;
const KEY = 430_006;
const POINTS = 53;
const YB = 2;
const PACKS = [97021, 97022];
/** What comes in numbers. */
const COUNTS: Readonly<Record<number, number>> = { 701001: 20_000, 701002: 80, 701053: 10, 400101: 5, 400107: 20, 400108: 5 };
const BOXES = [
  { type: 97, odds: 10, srcCost: `${YB}_100`, freeCnt: 1, reCount: 50, card: 207_015 },
  { type: 98, odds: 11, srcCost: `${YB}_100`, itemCost: `${KEY}_1`, reCount: 30, card: 207_012 },
];
for (const { odds, ...box } of BOXES) {
  sample(TblSummon, { id: box.type - 16, ...box });
  lots.set(box.type, () =>
    rows(TplTurnTablePre, { type: odds }).map(({ dwBaseId: id, probability: weight }) => ({ id, cnt: COUNTS[id] ?? 1, weight })),
  );
}
const event = { type: 51, name: '幸运宝箱' };
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 68 * n, limitCnt: 3, rwd: `${KEY}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })));
hold(
  { ...event, mainID: EVENT, subType: 1 },
  [{ desc: '207015_1|400107_20|400101_5|701001_20000|701053_10', bgRes: '207012_1|400108_5|701002_80|400107_20|701053_10' }],
  { reached: () => false, days: 5 },
);
hold(
  { ...event, mainID: EVENT + 1, subType: 2, name: '宝箱积分商店' },
  [
    { param1: 200, param3: POINTS, limitCnt: 2, rwd0: '207012:10' },
    { param1: 50, param3: POINTS, limitCnt: 10, rwd0: `${KEY}:1` },
    { param1: 20, param3: POINTS, limitCnt: 20, rwd0: '701001:50000' },
  ],
  { price: ({ param1: cnt, param3: res }) => ({ res, cnt }), days: 5, told: 'closed' },
);
hold(
  { ...event, mainID: EVENT + 2, subType: 3, name: '宝箱礼包' },
  [{ type: 1, param1: YB, param2: 150, limitCnt: 10, rwd0: `${KEY}:1` }, { desc: PACKS.join('|') }],
  { price: ({ param1: res, param2: cnt }) => (cnt ? { res, cnt } : undefined), reached: ({ param2 }) => param2 > 0, days: 5 },
);
export const luckyBoxes = stand((me) => ({ state: [me.of(events), me.of(pools)] }));
