// The carving of seals on the stand-in server.
import { TblOperTip, TblQuanju, TblShop, TblYZDiaoKe, TplYinZhangBase } from '#gen/tables';
import { GlobalID, rows } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { centre } from '../../recharge/centre/centre.stand.ts';
import { oddsOf } from './seals.ts';

const YB = 2;
const PRIVILEGE = 7;
const Val = { Goods: 630, Privilege: 811, Price: 813 };
const KNIVES = [207076, 207077, 207078];
/** How long the place rests, in seconds. */
const REST = [600, 1800, 3600];
const SURE = 5;
const LAST = 2;
sample(
  TblQuanju,
  { id: Val.Goods, value: 301, desc: '出售雕刻特权的商品' },
  { id: Val.Privilege, value: PRIVILEGE, desc: '雕刻特权' },
  { id: Val.Price, value: 10, desc: '雕刻加速价格' },
);
// `type` counts from 0 and is what a request sends as `dktype`; `index` counts from 1. The cost
// reads as id and count, so each way takes one knife, and `bdcishu` is 5 for the last way and 0
// for the others.
sample(TblYZDiaoKe, ...KNIVES.map((id, n) => ({ index: n + 1, type: n, xhdaoju: `${id}_1`, bdcishu: n === LAST ? SURE : 0 })));
sample(TblShop, {
  id: 10121,
  type: 20,
  shopName: '雕刻',
  moneyType: YB,
  dwBaseId: KNIVES[0]!,
  dwCount: 1,
  price: 60,
  limit: 3,
  singleBuyMax: 3,
  resetType: 1,
});
const SAID = { 0: '操作成功', 1: '该栏位尚未激活', 2: '雕刻材料不足', 3: '冷却中' };
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `13.26.${code}`, desc })));

/** A seal of one of the three grades, the better the way. */
function carved(way: number, sure: boolean) {
  // One throw decides, with the best grade at the low end. For way 1 the odds are 70, 20, 10:
  // below 10 gives three stars, from 10 to below 30 two, and the rest one.
  const luck = Math.random() * 100;
  const [, good = 0, best = 0] = oddsOf(way);
  const star = sure || luck < best ? 3 : luck < best + good ? 2 : 1;
  const all = rows(TplYinZhangBase, { starlev: star });
  return all[Math.floor(Math.random() * all.length)]?.id ?? 0;
}
export const carvingServer = stand(() => ({
  state: { slots: [0, 1].map(() => ({ until: 0, counted: 0 })) },
  sync: {
    '13.24': ({ slots }, me) => ({
      slots: slots.map(({ until, counted }) => ({
        leftsecs: until > me.now ? 1 : 0,
        cdtime: until,
        dkdetail: [{ itemid: LAST, itemcount: counted }],
      })),
    }),
  },
  on: {
    '13.25'({ slotid, dktype, theop }, { slots }, _, me) {
      const slot = slots[slotid];
      const p = me.of(player);
      const held = me.of(centre).privileges.get(PRIVILEGE);
      const left = (slot?.until ?? 0) - me.now;
      // The first place is open to everybody. A further one asks for the privilege, but just to
      // carve: hurrying passes this check.
      if (!slot || (slotid && theop === 0 && !held)) return 1;
      if (theop === 1) {
        // Each started ten minutes is paid in full: 601 seconds left cost twice the price, 600
        // cost it once. A place that no longer rests costs nothing.
        const code = left > 0 ? p.spend({ res: YB, cnt: GlobalID.getVal(Val.Price) * Math.ceil(left / 600) }) : 0;
        if (!code) slot.until = me.now;
        return code;
      }
      const cost = rows(TblYZDiaoKe)[dktype]?.xhdaoju;
      // Must come before the payment, or a resting place would swallow the knife and give no seal.
      if (left > 0) return 3;
      if (!cost || p.spend(cost)) return 2;
      // The count runs per place from 0 to 4. With 4 behind it, the fifth carving of the last way
      // is sure of three stars and sets the count back to 0; the other ways leave it alone.
      const sure = dktype === LAST && slot.counted + 1 >= SURE;
      if (dktype === LAST) slot.counted = sure ? 0 : slot.counted + 1;
      slot.until = me.now + (REST[dktype] ?? 0);
      p.win({ id: carved(dktype, sure), cnt: 1 });
      return 0;
    },
  },
}));
