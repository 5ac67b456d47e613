// Events for spirit treasures on the stand-in server.
import { TblJewel, TblOperTip, TplJewelTrans } from '#gen/tables';
import { ActivityDefine, GlobalID, row, rows } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';
import './treasures.stand.ts';

const SWAP = 400042;
const RARE = 400045;
const TARGET = 406;
const PACKS = [4601, 4602];
/**
 * Codes of a refused exchange. Success is 1 there, while a transfer answers 0 for success.
 */
const Refused = { lacking: 5, gone: 6 };
// Each treasure that belongs to a hero can be a target. Prices are written as id_count: camps
// below 4 cost 10 of SWAP, the others 20 and also 5 of RARE.
sample(
  TplJewelTrans,
  ...rows(TblJewel)
    .filter(({ card }) => card)
    .map(({ id: itemID, name, camp }, n) => ({
      id: n + 1,
      zy: camp,
      level: 0,
      itemID,
      cost: `${SWAP}_${camp < 4 ? 10 : 20}`,
      muchcost: camp < 4 ? 0 : `${RARE}_5`,
      pic: name,
      type: 1,
    })),
);
// The second pack doubles the first: 30 buys 10 of SWAP and 2 of RARE, 60 buys 20 and 4.
sellPacks(
  ...PACKS.map((id, n) => ({
    id,
    name: '灵宝置换礼包',
    limitCnt: 5,
    reset: 1,
    money: 30 * (n + 1),
    rwd: `${SWAP}_${10 * (n + 1)}|${RARE}_${2 * (n + 1)}`,
  })),
);
hold({ mainID: 460, type: ActivityDefine.AD_LIMIT, subType: 46, name: '灵宝置换', btnRes: '置换.png', rankID: 6 }, [
  { desc: PACKS.join('|') },
]);
hold(
  {
    mainID: 345,
    type: ActivityDefine.AD_SOMENEWCARD,
    subType: 1,
    name: '灵宝转移',
    btnRes: '转移.png',
    rankID: 6,
    desc: '将已强化灵宝的等级，转移到本期的新灵宝上',
  },
  [{ desc: '' }],
);
// The ids are made of main command, subcommand and code, so they must match what the handlers
// below push.
sample(
  TblOperTip,
  { id: '28.69.1', desc: '置换成功' },
  { id: `28.69.${Refused.lacking}`, desc: '置换道具不足' },
  { id: `28.69.${Refused.gone}`, desc: '该灵宝已不存在' },
  { id: '28.93.0', desc: '转移成功' },
  { id: '28.93.2', desc: '该灵宝已不存在' },
);

export const treasureEvents = stand((me) => ({
  state: me.of(events),
  on: {
    '28.70': ({ itemOnlyId, targetId }, _, push) => {
      const p = me.of(player);
      const item = p.bag.items().get(itemOnlyId);
      const to = row(TplJewelTrans, { itemID: targetId });
      // A text like 400045_5 gives the id and the count. A plain 0 gives only a zero, which falls
      // back to RARE with a count of 0, so nothing more is asked.
      const extra = to?.muchcost.split('_').map(Number) ?? [];
      // The order matters: spend comes last, so an exchange refused for a missing item, an unknown
      // target or the same treasure costs nothing.
      const code =
        !item || !to?.cost || item.dwBaseID === targetId
          ? Refused.gone
          : p.spend(to.cost, { id: extra[0] || RARE, cnt: extra[1] ?? 0 })
            ? Refused.lacking
            : 1;
      if (code === 1) p.change(itemOnlyId, { dwBaseID: targetId });
      push('2.6', { maincmd: 28, subcmd: 69, code });
    },
    '28.93': ({ srcitemonlyid, targetitemonlyid }, _, push) => {
      const p = me.of(player);
      const [from, to] = [srcitemonlyid, targetitemonlyid].map((id) => p.bag.items().get(id));
      const known = from && row(TplJewelTrans, { itemID: from.dwBaseID });
      // The source must have a row and a level, and the target must be the treasure that the
      // global value names, without a level. Anything else is answered with 2.
      const errcode = known && from.gemstoneID && to?.dwBaseID === GlobalID.getVal(TARGET) && !to.gemstoneID ? 0 : 2;
      // Read before the source is set to zero below, or the target would receive level 0.
      const taritemnewlev = from?.gemstoneID ?? 0;
      if (!errcode) {
        Object.assign(from!, { gemstoneID: 0, nparm: 0 }); // the answer alone tells it
        Object.assign(to!, { gemstoneID: taritemnewlev, nparm: 0 });
      }
      push('28.93', { srcitemonlyid, targetitemonlyid, errcode, srcitemnewlev: 0, taritemnewlev });
    },
  },
}));
