// Seven days of a new player on the stand-in. What is sold counts with all other packs.
import { TblQuanju, TplAddLogin, TplReCharge } from '#gen/tables';
import { BitUtils, row } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const GOODS = 450,
  DAY = 86400,
  DONE = 1;
sample(
  TplAddLogin,
  ...upTo(7).map((day) => ({
    ...{ index: day, round: 1, day, type: 1, rechargeid: GOODS + day, rwd1: `701002_${50 * day}|207012_${day}` },
    rwd2: `701002_${200 * day}|400101_${10 * day}`,
  })),
);
sample(TblQuanju, { id: 589, value: 10, desc: '登录超值礼包等级' });
sample(TplReCharge, ...upTo(7).map((day) => ({ id: GOODS + day, name: `￥${6 * day}`, needMoney: 6 * day })));
export const logins = stand<{ log: number }>((me) => {
  const state = { log: 0 },
    days = () => 1 + Math.floor((me.now - me.who.born) / DAY);
  me.of(player).facts.push(() => ({ logindays: days(), sevenpresentlog: state.log, sevenpresentround: 1 }));
  return {
    state,
    paid: ({ id }) => void me.of(player).give(...(row(TplAddLogin, { rechargeid: id })?.rwd2 ?? [])),
    on: {
      '13.37': ({ nrechargeid }, s) => {
        const tpl = row(TplAddLogin, { rechargeid: nrechargeid });
        if (!tpl) return undefined;
        if (days() < tpl.day || BitUtils.getBit(s.log, tpl.day)) return 2;
        s.log = BitUtils.setBit(s.log, tpl.day, 1);
        me.of(player).win(...tpl.rwd1);
        return { code: DONE, parm1: s.log, parm2: me.now, parm3: nrechargeid };
      },
    },
  };
});
