// An item for each thing that a tip can offer, and what exchanging and unlocking come to on the stand-in server.
import { DuiHuanTpl, TblItem, TblSummon } from '#gen/tables';
import { HOUR, row } from '#kit';
import { Refusal } from '#stand/Bag';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { draws } from '#stand/uses';

const GOLDEN = 500004;
const KEY = 430001;
const ARENA = 6;
const FORGING = 900;
// The dialog sends this type as choukatype, and the draw handler below finds the pool by it.
sample(TblSummon, {
  id: 900,
  type: 900,
  boxID: GOLDEN,
  itemCost: `${KEY}_1`,
  maxUse: 50,
  rwdGreat: '701002_500|500006_1',
  rwdRare: '500012_1|400103_5|400105_10|207012_1|400107_20',
});
// Item 600107 points here through its changeType, while its isDuihuan offers a separate exchange.
sample(DuiHuanTpl, { index: FORGING, phase: 1, type: '600107_1|400109_20', rwd: '280012_1' });
/**
 * Shared fields are spread first, so a row can replace them, as the pages do with useStr and the
 * title does with useStr 0.
 */
const usable = { type: 2, quality: 2, useStr: '使用', useFor: '使用后获得铜钱', vault: 1 };
sample(
  TblItem,
  thing({ ...usable, id: 600101, name: '残卷碎页/兵法', useStr: '兑换', isDuihuan: '206007_10_1', useFor: '十页可兑换一卷兵法残卷' }),
  thing({ ...usable, id: 600102, name: '钱袋/铜钱', canMelt: 1, sellPrice: '1_50', meltMat: '1_50' }),
  thing({ ...usable, id: 600103, name: '王侯俸禄/元宝', quality: 4, subType: 1, reqLev: 80, canBatch: 1, maxCnt4Batch: 10 }),
  thing({ ...usable, id: 600104, name: '庆功酒/美酒', expireTime: 6 * HOUR, canBatch: 1, maxCnt4Batch: 10 }),
  thing({ ...usable, id: 600105, name: '七日军饷/军粮', expireTime: 7 * 24 * HOUR }),
  thing({ ...usable, id: 600106, name: '比武帖/令', useStr: '前往', gameActionId: ARENA, useFor: '前往竞技场一试身手' }),
  thing({
    id: 600107,
    name: '灵饰图样/兵法',
    type: 21,
    quality: 3,
    changeType: FORGING,
    isDuihuan: '400109_5_1',
    useFor: '可打造灵饰，或合成碎玉',
  }),
  thing({
    id: 600108,
    name: '残破兵器/铁剑',
    type: 21,
    quality: 1,
    canMelt: 1,
    meltMat: '1_80',
    meltItem: '400101_2',
    useFor: '出售可得铜钱与矿石',
  }),
  thing({ ...usable, id: 600109, name: '称号·百战/虎符', quality: 3, typeName: '称号道具', useStr: 0, useFor: '身经百战者的称号' }),
);

/**
 * Both handlers keep no state of their own: they work out costs and gains from the tables and
 * leave the bag to the player's trade().
 */
export const itemServer = stand(() => ({
  state: {},
  on: {
    '2.111': ({ srcitem, exchangecount: times }, _, __, me) => {
      // The fields are target, pieces taken and pieces given. For '206007_10_1', three exchanges
      // take 30 pages and give 3 scrolls; an item without the field leaves id at 0 and is refused.
      const [id = 0, takes = 1, gives = 1] = row(TblItem, srcitem)?.isDuihuan ?? [];
      const trade = () => me.of(player).trade([{ id: srcitem, cnt: takes * times }], [{ id, cnt: gives * times }]);
      return id && times > 0 ? trade() : Refusal.impossible;
    },
    '3.62': ({ choukatype, counttype: times }, _, __, me) => {
      const pool = row(TblSummon, { type: choukatype });
      const p = me.of(player);
      if (!pool?.boxID) return undefined; // no chest's, but a draw of another feature
      // The limit is checked here as well, whatever count the dialog allowed.
      if (times < 1 || times > pool.maxUse) return Refusal.impossible;
      // One box and its keys, each times the number of draws: three draws from GOLDEN cost 3 boxes
      // and 3 keys. A pool without itemCost costs boxes alone.
      const costs = [{ id: pool.boxID, cnt: 1 }, pool.itemCost ?? []].flat().map(({ id, cnt }) => ({ id, cnt: cnt * times }));
      // The arguments are evaluated before trade() runs, so draws() gets the number of boxes held
      // before any are spent.
      return p.trade(costs, draws([...pool.rwdRare, ...pool.rwdGreat], times, p.count(pool.boxID)));
    },
  },
}));
