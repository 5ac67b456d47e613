// An exchange in each of the hubs on the stand-in server; a second one belongs to it.
import { hold } from '#stand/events';

/** Goods for the premium currency, and for an item that the first ones give. */
const EXCHANGE = [
  { param1: 50, param3: 2, limitCnt: 10, rwd0: '400101:1' },
  { param1: 200, param2: 1, param3: 2, limitCnt: 3, rwd0: '207012:5' },
  { needItems: '400101:3', limitCnt: 1, rwd0: '400107:100' },
  { needItems: '400101:1', rwd0: '701001:20000' },
  { param1: 300, param3: 2, limitCnt: 2, rwd0: '206058:1' },
  { param1: 120, param3: 2, limitCnt: 5, rwd0: '207015:5' },
  { needItems: '400101:5', limitCnt: 3, rwd0: '400102:5' },
  { needItems: '400101:2', limitCnt: 300, rwd0: '701013:5000' },
];
const coins = ({
  needItems: [item],
  param1,
  param3,
}: {
  needItems: readonly { id: number; cnt: number }[];
  param1: number;
  param3: number;
}) => item ?? { res: param3, cnt: param1 };
for (const [big, kind] of [
  [2, 3],
  [4, 3],
  [11, 141],
  [45, 141],
  [3, 141],
  [34, 141],
] as const) {
  const mainID = 100 * big + 80;
  hold({ mainID, type: big, subType: kind, name: '限时兑换', btnRes: '令牌.png', rankID: 4 }, EXCHANGE, { price: coins });
  hold({ mainID: mainID + 1, type: big, hook: mainID, name: '兑换商店', desc: '用活动道具换取奖励。' }, EXCHANGE.slice(2), {
    price: coins,
  });
}
