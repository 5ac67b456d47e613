// Rounds of seven days on the stand-in. What is sold counts with all other packs.
import { TblQuanju, TplAddLogin, TplReCharge } from '#gen/tables';
import { BitUtils, dayOf, row, rows, set } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Goods ids follow the index of the row: 451 to 464 for the two rounds.
 */
const GOODS = 450;
const DONE = 1;
const ROUNDS = 2;
sample(
  TplAddLogin,
  ...upTo(7 * ROUNDS).map((index) => {
    // Index 7 is day 7 of round 1, and index 8 gives day 1 of round 2.
    const day = ((index - 1) % 7) + 1;
    const round = Math.ceil(index / 7);
    return {
      index,
      round,
      day,
      type: 1,
      rechargeid: GOODS + index,
      text1: day === 7 ? '七日大礼' : '登录即得',
      text2: `${day + 1}倍超值`,
      rwd1: `701002_${50 * day * round}|207012_${day}`,
      rwd2: `701002_${200 * day}|400101_${10 * day * round}`,
      card: day === 2 ? '赵云' : '0',
      card1: day === 7 ? '貂蝉' : '0',
      res1: day === 2 ? '登录.jpg' : '',
      icon: day % 2 ? '0' : '登录.png',
    };
  }),
);
sample(
  TblQuanju,
  { id: 589, value: 15, desc: '登录超值礼包等级' },
  { id: 590, value: 7200, desc: '登录好礼倒计时' },
  { id: 289, value: 5, desc: '登录好礼自动弹出所需任务' },
);
// The price goes by the day and not by the round: 6 on day 1, 42 on day 7, and 6 again for index
// 8.
sample(
  TplReCharge,
  ...upTo(7 * ROUNDS).map((n) => ({ id: GOODS + n, name: `￥${6 * (((n - 1) % 7) + 1)}`, needMoney: 6 * (((n - 1) % 7) + 1) })),
);
interface State {
  log: number;
  round: number;
  /** The day on which the round began. */
  since: number;
  /** When something was claimed last. */
  claimed: number;
}
export const logins = stand<State>((me) => {
  const state: State = { log: 0, round: 1, since: dayOf(me.who.born), claimed: 0 };
  // The first day of a round counts as 1, and there is no cap at 7. Just after a round is
  // finished, since lies on tomorrow, so this gives 0 until midnight.
  const days = () => 1 + dayOf(me.now) - state.since;
  me.of(player).facts.push(() => ({
    logindays: days(),
    sevenpresentlog: state.log,
    sevenpresentround: state.round,
    getprizetime: state.claimed,
  }));
  return {
    state,
    paid({ id }) {
      // Goods that belong to no login row are passed over here.
      const tpl = row(TplAddLogin, { rechargeid: id });
      if (tpl) me.of(player).win(...tpl.rwd2);
    },
    on: {
      '13.37': ({ nrechargeid }, s) => {
        const tpl = row(TplAddLogin, { rechargeid: nrechargeid });
        if (!tpl) return undefined;
        // A day is refused if it is of another round, has not come yet or was claimed before.
        if (tpl.round !== s.round || days() < tpl.day || BitUtils.getBit(s.log, tpl.day)) return 2;
        s.log = BitUtils.setBit(s.log, tpl.day, 1);
        s.claimed = me.now;
        me.of(player).win(...tpl.rwd1);
        // The last claim of a round clears the log and starts the next one tomorrow. After the
        // last round nothing follows, and its full log stays.
        if (s.round < ROUNDS && rows(TplAddLogin, { round: s.round }).every(({ day }) => BitUtils.getBit(s.log, day)))
          set(s, { log: 0, round: s.round + 1, since: dayOf(me.now) + 1 });
        // Read after the possible change of round, so a finishing claim answers with an empty log
        // and the new round's number.
        return { code: DONE, parm1: s.log, parm2: me.now, parm3: nrechargeid, parm4: s.round };
      },
    },
  };
});
