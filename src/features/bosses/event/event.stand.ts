// The event with a boss on the stand-in server: another one each day.
import { TblOperTip, TplWorldBoss } from '#gen/tables';
import { Attempts, InsMapType, row, rows, WealthDefine } from '#kit';
import { hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { attempts } from './rules.ts';

const KIND = 1;
hold({ mainID: 1801, type: 18, subType: KIND, name: '活动首领' });
sample(
  TplWorldBoss,
  ...['孙策', '周瑜', '关羽'].map((as, n) => ({
    id: n + 1,
    insID: wait(26_001 + n, InsMapType.IMT_WordBoss, { as, name: `幻影·${as}`, level: 45 }).insID,
    freeNum: 3,
    buyNum: 5,
    baseCost: 20,
    bonusCost: 10,
    rwd: '701001_30000|207015_2|400101_10',
  })),
);
/**
 * Each code is also the end of a tip's id, so 7 finds the text 28.66.7. The client compares 9 with
 * its own BOUGHT to go on to the fight.
 */
const Result = { noSale: 2, noTries: 6, money: 7, needless: 8, bought: 9 } as const;
sample(
  TblOperTip,
  ...[
    [Result.noSale, '今日购买次数已用完'],
    [Result.noTries, '今日挑战次数已用完'],
    [Result.money, '元宝不足'],
    [Result.needless, '还有挑战次数，无需购买'],
    [Result.bought, '购买成功'],
  ].map(([code, desc = '']) => ({ id: `28.66.${code}`, desc })),
);
/**
 * The rule looks up the row of this id. With a base of 20 and a step of 10, the first purchase
 * costs 30.
 */
const begin = (id = 1) => ({ id, tries: new Attempts(() => attempts(row(TplWorldBoss, { id }))) });
export const eventBoss = stand<ReturnType<typeof begin>>((me) => ({
  state: begin(),
  // Goes on to the next row and wraps round: with three rows, 1 leads to 2, and 3 leads to 1. New
  // attempts come with it, so yesterday's fights and purchases no longer count.
  day: (s) => Object.assign(s, begin(1 + (s.id % rows(TplWorldBoss).length))),
  sync: { '28.66': ({ id: oakey3, tries }) => ({ oakey3, dailyBattleVal: tries.used, dailyBuyVal: tries.bought }) },
  on: {
    '28.67': (_, { id, tries }) => (tries.use() ? fight(id, me) : tell(Result.noTries, me)),
    '28.68': (_, { tries }) => {
      // The order decides which reason the player reads. A truthy result of spend means that he
      // could not pay, so the purchase is counted after that check.
      if (tries.left) return tell(Result.needless, me);
      if (!tries.canBuy) return tell(Result.noSale, me);
      if (me.of(player).spend({ wealth: WealthDefine.WT_YB, cnt: tries.price })) return tell(Result.money, me);
      tries.buy();
      return tell(Result.bought, me);
    },
  },
}));
/** Both commands are answered under the id of the state. */
const tell = (code: number, me: Me) => me.push('2.6', { maincmd: 28, subcmd: 66, code });
/**
 * The attempt has already been used up when this runs. A missing row gives instance 0 and no
 * goods.
 */
function fight(id: number, me: Me) {
  const { insID = 0, rwd = [] } = row(TplWorldBoss, { id }) ?? {};
  me.of(fights).begin(insID, { goods: rwd });
}
