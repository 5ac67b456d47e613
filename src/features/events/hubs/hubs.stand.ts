// Events of all hubs on the stand-in server: a ladder for what was paid, rewards for stars, packs, exchanges.
import { TblCard } from '#gen/tables';
import { ActionID, row } from '#kit';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { type Player, player } from '#stand/player';

const STEPS = [60, 300, 980, 1980, 3280, 6480];
/**
 * param1 is in tenths of a yuan, so the step of 60 reads 6元. The items grow with the step: the
 * third, 980, gives 701002:980, 400101:3 and 207012:15. Both ladders below share these lines.
 */
const ladder = STEPS.map((param1, n) => ({
  param1,
  desc: `累计充值${param1 / 10}元`,
  rwd0: `701002:${param1}|400101:${n + 1}|207012:${5 * (n + 1)}`,
}));
/**
 * Star numbers without duplicates. A hero whose card has no row counts as 0, which no goal from 5
 * to 10 asks for.
 */
const starsOf = (me: Me) => [...new Set(me.of(player).heroes.map((hero) => row(TblCard, { id: hero.cardid })?.star ?? 0))];
const paid = (me: Me) => me.of(player).paid;

hold({ mainID: 401, type: 4, subType: 4, name: '超值累充', btnRes: '元宝.png', rankID: 1 }, ladder, { count: paid });
hold({ mainID: 201, type: 2, subType: 4, name: '限时累充', btnRes: '元宝.png', rankID: 2 }, ladder, { count: paid, days: 3 });
// param1 and param2 are equal, so a line wants that very number: a hero of 6 stars does not reach
// the goal for 5. The first line can be claimed three times, the others once.
hold(
  { mainID: 202, type: 2, subType: 18, name: '升星有礼', btnRes: '将星.png', rankID: 1, openLev: 20 },
  [5, 6, 7, 8, 9, 10].map((star, n) => ({
    param1: star,
    param2: star,
    param3: ActionID.Heroes,
    limitCnt: n ? 1 : 3,
    desc: `拥有一名${star}星英雄`,
    rwd0: `400101:${5 * star}|701001:${star}0000`,
  })),
  { reached: (line, me) => starsOf(me).includes(line.param1) },
);
hold(
  { mainID: 203, type: 2, subType: 120, name: '培养礼包', btnRes: '宝箱.png', rankID: 3 },
  [1, 2, 3].map((n) => ({
    param1: 48,
    param2: 100 * n,
    param3: 200 * n,
    limitCnt: 1,
    desc: `培养礼包${n}`,
    rwd0: `400107:${20 * n}|400101:${n}`,
  })),
  { price: (line) => ({ res: line.param1, cnt: line.param2 }) },
);

export const limited = stand((me) => ({ state: me.of(events), sync: { '13.47': () => ({ starlev: starsOf(me) }) } }));
export const samplePaid = (me: Player) => me.pay(30);
