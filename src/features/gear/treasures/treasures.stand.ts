// Spirit treasures on the stand-in server: fed, broken through, taken back to their beginning, and made of materials.
import { TblCard, TblJewel, TblJewelInten, TblOperTip, TplCombine, TplGetItem } from '#gen/tables';
import { EntityItem, GlobalID, row, rows, set } from '#kit';
import { type Item, Refusal } from '#stand/Bag';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { TREASURE_CORE, TREASURE_EXP } from '#stand/rows/treasures';
import { barOf, baseOf, fed, gainOf, gateOf, isTreasure, nextOf, refundOf, roomOf } from './treasures.ts';

const LEVELS = 35;
/** Each tenth level has a price. */
const GATE = 10;
const YB = 2;
/**
 * This and the next are numbers of global values: GlobalID.getVal turns them into the price of a
 * reset and the id of the experience item.
 */
const RESET = 323;
const EXPERIENCE = 196;
/**
 * What fills the bar of a level: 20 at level 0, 120 at level 10, 370 at level 35.
 */
const bar = (level: number) => 20 + 10 * level;
/**
 * The bars of all lower levels, filled on the way: for level 6 it is 20 + 30 + 40 + 50 + 60 + 70 =
 * 270.
 */
const spent = (level: number) => upTo(level).reduce((sum, n) => sum + bar(n - 1), 0);
/**
 * Gates already passed. Level 10 still stands before the first, so it gives 0, level 11 gives 1
 * and level 21 gives 2. backItem returns their cores: 5 at level 11, and 5 + 10 = 15 at level 21.
 */
const gates = (level: number) => Math.floor((level - 1) / GATE);
sample(
  TblJewelInten,
  ...rows(TblJewel)
    .filter(({ quality }) => quality > 3)
    .flatMap(({ id, name, quality, card }) =>
      [0, ...upTo(LEVELS)].map((level) => ({
        id,
        name,
        level,
        needExp: bar(level),
        gradeitem: TREASURE_CORE,
        cost: level && level < LEVELS && level % GATE === 0 ? level / 2 : 0,
        attrs: level ? `1_${400 * quality * level}|2_${30 * quality * level}|3_${12 * quality * level}` : 0,
        backItem: level
          ? `${TREASURE_EXP}_${spent(level)}${gates(level) > 0 ? `|${TREASURE_CORE}_${(5 * gates(level) * (gates(level) + 1)) / 2}` : ''}`
          : 0,
        buffDesc: card && level && level % 5 === 0 ? `自身攻击与生命提升${level}%` : 0,
      })),
    ),
);
sample(
  TplCombine,
  ...[
    '400144 400102_20|400108_10',
    '400143 400103_20|400108_20|400162_2',
    '400141 400103_40|400108_40|400161_100|400162_5',
    '400142 400101_60|400108_40|400161_100|400162_5',
  ].map((line, n) => {
    const [id = '', cost = ''] = line.split(' ');
    return { index: n + 1, panelType: 0, id, cnt: 1, cost };
  }),
);

sample(TplGetItem, { id: 102, desc: '灵宝合成', funid: 49, showBtn: 1 }, { id: 141, desc: '限时活动' });

const TOLD = {
  '3.107.0': '强化成功',
  '3.107.1': '该灵宝无法继续强化',
  '3.164.0': '突破成功',
  '3.138.0': '重置成功',
};
sample(TblOperTip, ...Object.entries(TOLD).map(([id, desc]) => ({ id, desc })));

/**
 * The server's bag keeps the level in gemstoneID and the bar in nparm. The shared rules read an
 * EntityItem, so each item is converted before they are asked.
 */
const known = ({ dwBaseID, gemstoneID = 0, nparm = 0 }: Item) => set(new EntityItem(dwBaseID), { param1: gemstoneID, nparm });

export const treasureServer = stand(() => ({
  state: {},
  attrs: ({ cardonlyid, cardid }, _, me) =>
    me
      .of(player)
      .worn.of(cardonlyid)
      .map(known)
      .filter(isTreasure)
      .flatMap((item) => gainOf(item, row(TblCard, { id: cardid })?.camp)),
  on: {
    '3.106': ({ costgradeitemnum: cnt, items, itemonlyid }, _, push, me) => {
      const p = me.of(player);
      const item = p.item(itemonlyid);
      const treasure = item && known(item);
      const fodder = items.flatMap((id) => p.bag.items().get(id) ?? []);
      const plain = fodder.map(known).filter((food) => !food.param1 && !food.nparm && baseOf(food)?.type === 0);
      const exp = cnt + plain.reduce((sum, food) => sum + (baseOf(food)?.eatexp ?? 0), 0);
      // Ids that the bag does not have were dropped above, and so was food that is raised, partly
      // fed or of another type; a shorter list refuses the whole meal. A treasure cannot eat
      // itself, and one with a full gate has no room.
      const fits = treasure && !items.includes(itemonlyid) && plain.length === items.length && cnt >= 0 && exp > 0 && roomOf(treasure) > 0;
      const thecode = fits ? p.spend({ id: GlobalID.getVal(EXPERIENCE), cnt }) : Refusal.impossible;
      const now = treasure && !thecode ? fed(treasure, exp) : { param1: 0, nparm: 0 };
      // The experience is paid before this, so a refusal leaves food and treasure untouched. The
      // answer goes out in both cases.
      if (!thecode) {
        for (const food of fodder) p.bag.take(food, 1);
        p.change(itemonlyid, { gemstoneID: now.param1, nparm: now.nparm });
      }
      push('3.107', { thecode, itemonlyid, newilev: now.param1, nparm: now.nparm });
    },
    '3.163': (querymsg, _, push, me) => {
      const p = me.of(player);
      const item = p.item(querymsg.itemonlyid);
      const treasure = item && known(item);
      // Undefined unless there is a next level, the bar is full and the level is a gate. Level 10
      // with 120 in its bar costs 5 cores and becomes 11 with an empty bar.
      const price = treasure && nextOf(treasure) && treasure.nparm >= barOf(treasure) ? gateOf(treasure) : undefined;
      const thecode = price ? p.spend({ id: price.itemID, cnt: price.cost }) : Refusal.impossible;
      const newlev = (treasure?.param1 ?? 0) + 1;
      if (!thecode) p.change(querymsg.itemonlyid, { gemstoneID: newlev, nparm: 0 });
      push('3.164', { thecode, querymsg, newlev, nparm: 0 });
    },
    '3.137': ({ itemOnlyId, cardonlyId: cardOnlyId }, _, push, me) => {
      const p = me.of(player);
      const item = p.item(itemOnlyId);
      // Worked out while the level is still there: at level 6 with 30 in the bar it is 270 + 30 =
      // 300 experience.
      const refund = item?.gemstoneID ? refundOf(known(item)) : [];
      const retCode = refund.length ? p.trade([{ res: YB, cnt: GlobalID.getVal(RESET) }], refund) : Refusal.impossible;
      if (!retCode) p.change(itemOnlyId, { gemstoneID: 0, nparm: 0 });
      push('3.138', { retCode, itemOnlyId, cardOnlyId });
    },
    '3.34': ({ synthesiseid, syncount }, _, __, me) => {
      const p = me.of(player);
      const { id = 0, cnt = '1', cost = [] } = row(TplCombine, synthesiseid) ?? {};
      const made = { id, cnt: +cnt * syncount };
      if (!cost.length || syncount < 1) return Refusal.impossible;
      // Room is checked before the materials are spent, as they would otherwise be gone with
      // nothing made.
      if (!p.hasRoom(made)) return Refusal.noRoom;
      const code = p.spend(...cost.map((part) => ({ ...part, cnt: part.cnt * syncount })));
      if (!code) p.give(made);
      return { code, parm1: made.id, parm2: made.cnt };
    },
  },
}));
