// Events of the two hubs on the stand-in server: a ladder for what was paid, and rewards for stars.
import { TblCard, TplActivityMain, TplActivitySub } from '#gen/tables';
import { row } from '#kit';
import { events, openEvents } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { type Player, player } from '#stand/player';

const LADDER = 401,
  LIMITED_LADDER = 201,
  STARS = 202,
  STEPS = [60, 300, 980, 1980, 3280, 6480];
sample(
  TplActivityMain,
  { mainID: LADDER, type: 4, subType: 4, name: '超值累充', btnRes: '元宝.png', rankID: 1 },
  { mainID: LIMITED_LADDER, type: 2, subType: 4, name: '限时累充', btnRes: '元宝.png', rankID: 2 },
  { mainID: STARS, type: 2, subType: 18, name: '升星有礼', btnRes: '将星.png', rankID: 1, openLev: 20 },
);
for (const mainID of [LADDER, LIMITED_LADDER])
  sample(
    TplActivitySub,
    ...STEPS.map((param1, n) => ({
      ...{ id: mainID * 100 + n, mainID, subID: n + 1, param1, desc: `累计充值${param1 / 10}元` },
      rwd0: `701002:${param1}|400101:${n + 1}|207012:${5 * (n + 1)}`,
    })),
  );
sample(
  TplActivitySub,
  ...[5, 6, 7, 8, 9, 10].map((star, n) => ({
    ...{ id: STARS * 100 + n, mainID: STARS, subID: n + 1, param1: star, param2: star, param3: 9, limitCnt: n ? 1 : 3 },
    ...{ desc: `拥有一名${star}星英雄`, rwd0: `400101:${5 * star}|701001:${star}0000` },
  })),
);
sample(TplActivityMain, { mainID: 203, type: 2, subType: 120, name: '培养礼包', btnRes: '宝箱.png', rankID: 3 });
sample(
  TplActivitySub,
  ...[1, 2, 3].map((n) => ({
    ...{ id: 20300 + n, mainID: 203, subID: n, param1: 48, param2: 100 * n, param3: 200 * n, limitCnt: 1 },
    ...{ desc: `培养礼包${n}`, rwd0: `400107:${20 * n}|400101:${n}` },
  })),
);
const starsOf = (me: Me) => [...new Set(me.of(player).heroes.map((hero) => row(TblCard, { id: hero.cardid })?.star ?? 0))],
  paid = (me: Me) => me.of(player).paid;
openEvents({
  203: { reached: () => true, price: (line) => ({ res: line.param1, cnt: line.param2 }) },
  [LADDER]: { count: paid },
  [LIMITED_LADDER]: { count: paid, days: 3 },
  [STARS]: { reached: (line, me) => starsOf(me).includes(line.param1) },
});
export const limited = stand((me) => ({ state: me.of(events), sync: { '13.47': () => ({ starlev: starsOf(me) }) } }));
export const samplePaid = (me: Player) => me.pay(30);
