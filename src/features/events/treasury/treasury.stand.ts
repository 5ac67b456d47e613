// A treasury for those who draw heroes, on the stand-in server.
import { TblOperTip, TplMoreAct } from '#gen/tables';
import { row } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { sellPacks } from '#stand/sales';

/**
 * The event's lines and the goods must carry the same version, or the page finds no goods.
 */
const VERSION = 1;
/**
 * Coupons go by two numbers: this one for prices and balances, the item id below for rewards.
 */
const COUPON = 52;
const COUPONS = 701_052;
const PACKS = 9960;
const LEVELS = [0, 20, 50, 120];
const THINGS = [400_101, 207_012, 400_107, 206_058];
const Refused = { draws: 2, coupons: 3, unknown: 4, limit: 6 };
/**
 * Counts over all days, so neither the ladder nor the levels fall back at midnight.
 */
const drawn = (me: Me) => me.of(deeds).ever(Deed.Recruit);
sellPacks(...[1, 2].map((n) => ({ id: PACKS + n, money: 30 * n, limitCnt: 3, rwd: `${COUPONS}_${10 * n}|207012_${5 * n}` })));
// Ids are ten times the level plus the place, from 10 to 43. The third thing of level 2 has id 22
// and gives 6 pieces for 6 coupons.
sample(
  TplMoreAct,
  ...LEVELS.flatMap((reqUp, lev) =>
    THINGS.map((id, n) => ({
      id: 10 * (lev + 1) + n,
      ver: VERSION,
      lev: lev + 1,
      reqUp,
      items: `${id}_${(lev + 1) * (n + 1)}`,
      reqnum: (lev + 1) * (n + 1),
      limit: 5,
    })),
  ),
);
for (const [code, desc] of Object.entries({ 0: '兑换成功', 1: '活动未开启', 2: '招募次数不足', 3: '御祭帖不足', 6: '购买次数已用完' }))
  sample(TblOperTip, { id: `28.99.${code}`, desc });
// Only the first line carries the preview and the packs, since the page reads both from there. The
// event also calls while the player holds at least 5 coupons, the same measure the page uses.
hold(
  {
    mainID: 2801,
    type: 2,
    subType: 80,
    name: '招募夺宝',
    btnRes: 'fun_招募.png',
    rankID: 11,
    desc: '招募英雄累积次数，领取奖励并开启宝库。',
  },
  [10, 30, 60, 100, 200].map((param1, n) => ({
    param1,
    param3: VERSION,
    funcDesc: `累计招募${param1}次`,
    rwd0: `${COUPONS}:${5 * (n + 1)}|701002:${100 * (n + 1)}`,
    ...(!n && { desc: `${COUPONS}:20|207012:10|400101:20`, bgRes: `${PACKS + 1}|${PACKS + 2}` }),
  })),
  { count: drawn, calls: (me) => !me.of(player).lacks({ res: COUPON, cnt: 5 }) },
);
/** How often each good was bought. */
export const treasury = stand<Map<number, number>>((me) => ({
  state: new Map(),
  sync: {
    '28.98': (bought) => ({
      ver: VERSION,
      isopen: true,
      times: drawn(me),
      prize: [...bought].map(([nindex, ntimes]) => ({ nindex, ntimes })),
    }),
  },
  on: {
    '28.99': ({ nindex, ntimes }, bought, push) => {
      const tpl = row(TplMoreAct, nindex);
      const before = bought.get(nindex) ?? 0;
      // An amount below one is treated as a single purchase.
      const times = Math.max(1, ntimes);
      // Returns 0 or the code of the refusal. The payment comes last because it takes the coupons
      // at once; with 3 bought, 3 more would make 6 of 5 and are refused before anything is paid.
      const trade = () => {
        if (!tpl?.items) return Refused.unknown;
        if (drawn(me) < tpl.reqUp) return Refused.draws;
        if (before + times > tpl.limit) return Refused.limit;
        const { id, cnt } = tpl.items;
        return me.of(player).trade([{ res: COUPON, cnt: tpl.reqnum * times }], [{ id, cnt: cnt * times }]) ? Refused.coupons : 0;
      };
      // Purchases are noted only on success, but the answer is sent either way.
      const error = trade();
      if (!error) bought.set(nindex, before + times);
      push('28.99', { nindex, ntimes, error });
    },
  },
}));
/**
 * With 35 draws the steps at 10 and 30 are reached, and the treasury stands at level 2.
 */
export const sampleDraws = (me: Player) => {
  me.me.of(deeds).did(Deed.Recruit, 35);
  me.give({ id: COUPONS, cnt: 30 });
};
