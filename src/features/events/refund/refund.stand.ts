// Taking heroes back on the stand-in server, by the rules of the event.
import { TblItem, TblQuanju } from '#gen/tables';
import { hold } from '#stand/events';
import { sample } from '#stand/pack';
import { thing } from '#stand/rows/items';
import { sellPacks } from '#stand/sales';

const TOKEN = 206_039,
  PACK = 9950;
sample(TblItem, thing({ id: TOKEN, name: '回退令', quality: 3, type: 21, useFor: '在英雄回退活动中使用' }));
sample(TblQuanju, { id: 313, value: 1 }, { id: 314, value: 5 }, { id: 315, value: 10_000 }, { id: 576, value: 3, strValue: 3 });
sellPacks({ id: PACK, money: 30, limitCnt: 3, rwd: `${TOKEN}_3` });
hold(
  { mainID: 420, type: 4, subType: 29, name: '英雄回退', btnRes: '将星.png', rankID: 6 },
  [
    { type: 1, param1: 2, param2: 100, limitCnt: 3, rwd0: `${TOKEN}:1`, desc: '400108:1|701013:1|701001:1' },
    { type: 0, bgRes: PACK },
  ],
  { price: ({ type, param1: res, param2: cnt }) => (type ? { res, cnt } : undefined), reached: ({ type }) => type > 0 },
);
