// Packs to choose on the stand-in server: one window, a tab of the limited events, and growth packs for a hero.
import { TblOperTip, TplGrowthGift, TplReCharge } from '#gen/tables';
import { ActivityDefine, rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';
import { sales, sellPacks } from '#stand/sales';

const PACKS = 9900;
const FREE = 10_009_900;
/**
 * Growth goods start here and take ten numbers for each hero.
 */
const GROWTH = 29_200;
const TAB = 270;
/** Those whom a player finds with five stars. */
const FOUND = HEROES.flatMap(({ sign, born }) => (born === 5 ? sign : [])).slice(0, 8);
/**
 * The code for a lock that worked. It stands apart from Refused because it alone changes the
 * state.
 */
const LOCKED = 3;
const Refused = { locked: 2, unknown: 4 };
/**
 * Adds to each item its number within the pool, from 1: the two of items3 become
 * "701002_500_1|207012_8_2". A player's pick is that number.
 */
const pool = (...items: string[]) => items.map((item, n) => `${item}_${n + 1}`).join('|');
const POOLS = {
  items1: pool('400101_20', '207012_10', '400107_200', '701001_300000'),
  items2: pool('206058_1', '207015_5', '400101_30'),
  items3: pool('701002_500', '207012_8'),
};
// The first pack has no mainIDs; the event 2100 below points to it by id. The other three are
// found through TAB.
sellPacks(
  { id: PACKS + 1, money: 68, limitCnt: 2, rwd: '701002_680', type: 1, ...POOLS },
  { id: PACKS + 2, money: 30, limitCnt: 2, reset: 1, rwd: '701002_300', type: 1, mainIDs: TAB, items1: POOLS.items1, items2: POOLS.items2 },
  { id: PACKS + 3, money: 12, limitCnt: 3, rwd: '701002_120|400101_2', type: 1, mainIDs: TAB },
  { id: FREE, money: 0, limitCnt: 1, rwd: '701002_50', type: 2, mainIDs: TAB, items2: POOLS.items3 },
);
hold({ mainID: 2100, type: ActivityDefine.AD_CUS, subType: 51, name: '定制礼包' }, [{ desc: PACKS + 1 }], { reached: () => false });
hold({ mainID: TAB, type: 2, subType: 19, name: '自选礼包', btnRes: 'fun_礼包.png', rankID: 9 }, [], {
  // The tab calls for attention until the free pack has been taken.
  calls: (me) => !me.of(sales).get(FREE),
});
hold({ mainID: 271, type: 2, subType: 110, name: '定制成长', btnRes: 'fun_成长.png', rankID: 10 }, [{}], { reached: () => false });

const STARS = [5, 6, 7, 8];
/**
 * Four packs for each hero, one for each star. For the second hero (n = 1) at 7 stars (at = 2) the
 * id is 29,212 and the price 90. The step of ten keeps the ids of two heroes apart.
 */
const growth = FOUND.flatMap((serType, n) => STARS.map((star, at) => ({ serType, star, id: GROWTH + 10 * n + at, money: 30 * (at + 1) })));
sample(TplReCharge, ...growth.map(({ id, money }) => ({ id, name: `￥${money}`, needMoney: money })));
// One id serves as the index of the pack and as the goods to pay for. For 6 stars the price is 60,
// and the reward is 30 of 400101, 6 of 207012 and 600 of 701002.
sample(
  TplGrowthGift,
  ...growth.map(({ serType, star, id, money }) => ({
    index: id,
    serType,
    isCus: 1,
    star,
    heroId: heroId(serType, star),
    desc: `英雄达到${star}星可购买`,
    limitNum: 2,
    sPrice: `￥${money}`,
    nrechargeid: id,
    payReward: `400101_${5 * star}|207012_${star}|701002_${money * 10}`,
  })),
);
for (const [code, desc] of Object.entries({ 1: '活动未开启', 2: '已锁定英雄', 3: '锁定成功', 4: '该英雄不可选择' }))
  sample(TblOperTip, { id: `28.74.${code}`, desc });

export const customGrowth = stand<{ hero: number; bought: Map<number, number> }>((me) => {
  // Both are asked for just to have them at work beside this one: whoever plays with customGrowth
  // also gets the packs and the events.
  me.of(sales);
  me.of(events);
  return {
    state: { hero: 0, bought: new Map() },
    paid({ id }, _, s) {
      // The search is limited to the locked hero. Payments for other goods, or with nobody locked,
      // find no pack and are passed over here.
      const tpl = rows(TplGrowthGift, { isCus: 1, serType: s.hero }).find(({ nrechargeid }) => nrechargeid === id);
      if (!tpl) return;
      // Counted by heroId, which is what the window looks up for each pack; hero itself holds the
      // sign.
      s.bought.set(tpl.heroId, 1 + (s.bought.get(tpl.heroId) ?? 0));
      me.of(player).win(...tpl.payReward);
    },
    sync: {
      '28.72': ({ hero, bought }) => ({ herobaseid: hero, infos: [...bought].map(([itemid, itemcount]) => ({ itemid, itemcount })) }),
    },
    on: {
      '28.73': ({ cardonlyid }, s, push) => {
        // An existing lock is checked first, so even the same hero is refused a second time. After
        // that he must be one of FOUND. The answer is sent in each case, but the state changes for
        // LOCKED alone.
        const retCode = s.hero ? Refused.locked : FOUND.includes(cardonlyid) ? LOCKED : Refused.unknown;
        if (retCode === LOCKED) s.hero = cardonlyid;
        push('28.74', { retCode });
      },
    },
  };
});
