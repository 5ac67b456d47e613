// Blind boxes on the stand-in server: two with a secret, two for what was paid.
import { TblOperTip, TplBeautyCheat, TplReCharge } from '#gen/tables';
import { DAY, type IdCount, Parse2Itm, row, rows } from '#kit';
import { stand } from '#stand/feature';
import { Luck } from '#stand/luck';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

const DAYS = 5;
const FOUND = 4;
const CLAIM = 1;
const Refused = { got: 1, unpaid: 2 };
const POOL = '701002_300|207012_5|400107_50|400101_20|207015_3|701001_100000|400103_10';
const GOODS = 9681;
// The goods get ids 9681 and 9682, and the boxes below name the same ids as chargeid; by that a
// payment finds its box.
sample(TplReCharge, ...[30, 98].map((needMoney, n) => ({ id: GOODS + n, name: '盲盒', needMoney })));
sample(
  TplBeautyCheat,
  ...[0, 1].map((n) => ({ index: n + 1, chargeid: GOODS + n, rwds: POOL, rwds2: `1:${POOL}`, pic: ['木箱.png', '宝箱.png'][n]! })),
  { index: 3, yb: 600, rwds3: '207012_3|400107_30|701001_50000', pic: '元宝.png' },
  { index: 4, yb: 3000, rwds3: '207012_20|400107_200|701002_500', pic: '红包.png' },
);
sample(TblOperTip, { id: `2.85.${Refused.got}`, desc: '已领取' }, { id: `2.85.${Refused.unpaid}`, desc: '累计充值不足' });

export const blindBoxes = stand((me) => {
  const p = me.of(player);
  // Only what is paid from here on counts for the feedback boxes.
  const before = p.paid;
  // A second back, as the window takes the event for open only when its beginning lies before now.
  const began = me.now - 1;
  const luck = new Luck();
  const boxes = new Map(rows(TplBeautyCheat).map(({ index }) => [index, { isgot: false, items: [] as IdCount[] }]));
  const paid = () => p.paid - before;
  return {
    state: boxes,
    sync: {
      '2.84': () => ({
        begintime: began,
        endtime: began + DAYS * DAY,
        rechargedyb: paid(),
        boxinfos: [...boxes].map(([nindex, { isgot, items }]) => ({ nindex, isgot, randitems: items })),
      }),
    },
    paid({ id }) {
      // Goods that belong to no box end at index 0, which no box has, and nothing is given.
      const box = boxes.get(row(TplBeautyCheat, { chargeid: id })?.index ?? 0);
      if (!box) return;
      box.isgot = true; // each payment brings what the box holds, also one that comes late
      p.win(...box.items);
    },
    on: {
      '2.85': ({ opttype, param1 }) => {
        const tpl = row(TplBeautyCheat, param1);
        const box = boxes.get(param1);
        // A second look at the same box is refused, so what it holds cannot be drawn anew. A claim
        // on a blind box passes here and is stopped by the missing yb below.
        if (!tpl || !box || box.isgot || (opttype !== CLAIM && box.items.length)) return Refused.got;
        if (opttype === CLAIM) {
          if (!tpl.yb || paid() < tpl.yb) return Refused.unpaid;
          box.isgot = true;
          p.win(...tpl.rwds3);
          return { parm1: param1 };
        }
        const left = Parse2Itm(tpl.rwds);
        // splice takes each thing out of left, so the four are four different entries of the
        // seven.
        for (let n = 0; n < FOUND; n++) box.items.push(...left.splice(Math.floor(luck.next() * left.length), 1));
        return { parm1: param1, items: box.items };
      },
    },
  };
});
