// A stock for all players on the stand-in server: others have bought their part already.
import { TplReCharge } from '#gen/tables';
import { hold } from '#stand/events';
import { sample } from '#stand/pack';

/**
 * Each group's goods follow from here: 9970, 9971 and 9972.
 */
const GOODS = 9970;
const PACK = 19;
const STOCK = 300;
const LEFT = 120;
const GROUPS = [6, 30, 98];
const STEPS = [50, 100, 200, 250];
sample(TplReCharge, ...GROUPS.map((needMoney, n) => ({ id: GOODS + n, name: `￥${needMoney}`, needMoney })));
/**
 * Every group is one pack and then four chests, tied by param3. This order puts the packs in
 * places 1, 6 and 11.
 */
const lines = GROUPS.flatMap((money, n) => [
  {
    type: PACK,
    param1: GOODS + n,
    param2: STOCK,
    param3: n + 1,
    param4: money * 5,
    limitCnt: 1,
    desc: `title_${['新秀礼包', '名将礼包', '王者礼包'][n]}.png`,
    rwd0: `701002:${money * 10}|400101:${5 * (n + 1)}|207012:${2 * (n + 1)}`,
  },
  ...STEPS.map((param1, step) => ({ type: 1, param1, param3: n + 1, rwd0: `701002:${20 * (n + 1) * (step + 1)}` })),
]);
// The stock left is keyed by a line's place, counted from 1, so each of the three packs gets 120.
// The 180 sold reach the chests at 50 and 100; those at 200 and 250 stay shut.
hold({ mainID: 700, type: 7, subType: 20, name: '全服限购', btnRes: '宝箱.png', rankID: 1 }, lines, {
  goods: ({ type, param1 }) => (type === PACK ? param1 : 0),
  reached: ({ type, param1 }) => type === PACK || STOCK - LEFT >= param1,
  left: Object.fromEntries(lines.flatMap(({ type }, n) => (type === PACK ? [[n + 1, LEFT]] : []))),
});
