// A choice of treasures on the stand-in server, whose pools count together, and the shop for rare things.
import { TblSummon } from '#gen/tables';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { countedAs, lots, pools } from '#stand/pools';
import { sellPacks } from '#stand/sales';

const EVENT = 2780;
const TOKEN = 430_002;
const SHARED = 57;
const YB = 2;
const FIRST = 571;
const PACKS = [97031, 97032];
const TREASURES = [500_006, 500_012, 207_012, 500_007, 400_111];
/**
 * Prices are written as id_count: one token, or 300 of YB.
 */
const shared = { itemCost: `${TOKEN}_1`, srcCost: `${YB}_300`, reCount: 50, isTreasure: 1 };
// The shared type has a row of its own, without a card or a free draw.
sample(TblSummon, { id: 2957, type: SHARED, ...shared });
for (const [n, card] of TREASURES.entries()) {
  const type = FIRST + n;
  sample(TblSummon, { id: 2400 + type, type, card, ...shared, freeCnt: 1 });
  // Types 571 to 575 all add to the counter of 57, the one the panel reads.
  countedAs.set(type, SHARED);
  // The weights add up to 100, so the treasure itself comes in 2 of 100 draws.
  lots.set(type, () => [
    { id: card, cnt: 1, weight: 2 },
    { id: 400_107, cnt: 30, weight: 28 },
    { id: 400_101, cnt: 8, weight: 30 },
    { id: 207_015, cnt: 1, weight: 40 },
  ]);
}
// The first pack costs 30 and holds 10 tokens, the second 98 and 20. The panel finds them by
// mainID 288.
sellPacks(
  ...PACKS.map((id, n) => ({ id, mainID: 288, money: 30 + 68 * n, limitCnt: 3, rwd: `${TOKEN}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })),
);
const event = { type: 2, btnRes: '钥匙.png' };
// param4Desc becomes 571|572|573|574|575, the list from which the panel takes its pools.
hold({ ...event, mainID: EVENT, subType: 78, name: '寻宝', rankID: 4 }, [{ param4Desc: TREASURES.map((_, n) => FIRST + n).join('|') }], {
  reached: () => false,
  calls: (me) => !me.of(pools).of(SHARED).used,
});
// ownerType ties the shop to the event, and subType 135 is what the shop button searches for.
hold({ ...event, mainID: EVENT + 1, subType: 135, ownerType: EVENT, hook: EVENT, name: '奇珍商店' }, [
  { needItems: `${TOKEN}:20`, limitCnt: 1, rwd0: '500006:1' },
  { needItems: `${TOKEN}:5`, limitCnt: 5, rwd0: '207012:2' },
  { needItems: `${TOKEN}:2`, limitCnt: 20, rwd0: '400107:50' },
]);
export const treasureChoice = stand((me) => ({ state: [me.of(events), me.of(pools)] }));
