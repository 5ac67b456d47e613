// The treasure bowl on the stand-in server: it holds something new each day, and a day later after a purchase.
import { TplReCharge } from '#gen/tables';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { set } from '../../../engine/set.ts';

const KIND = 37;
const YB = 2;
const GOODS = [
  { id: 9611, needMoney: 6, times: 1 },
  { id: 9612, needMoney: 30, times: 6 },
  { id: 9613, needMoney: 98, times: 22 },
];
const A_DAY = 60;
sample(TplReCharge, ...GOODS.map(({ id, needMoney, times }) => ({ id, needMoney, name: `￥${needMoney} ${times}倍`, chargeType: KIND })));

export const bowl = stand(() => ({
  state: { holds: 180, bought: false, rests: false },
  sync: { '28.164': (s) => ({ numYB: s.holds, isBuy: s.bought }) },
  day(s) {
    if (s.bought && !s.rests) s.rests = true;
    else set(s, { bought: false, rests: false, holds: s.bought ? A_DAY : s.holds + A_DAY });
  },
  paid({ id }, _, s, me) {
    const goods = GOODS.find((one) => one.id === id);
    if (!goods) return;
    const cnt = s.holds * goods.times;
    s.bought = true; // who pays once more, as the first payment was late, gets it once more
    me.of(player).give({ res: YB, cnt });
    me.push('2.6', { maincmd: 28, subcmd: 165, parm1: cnt });
  },
}));
