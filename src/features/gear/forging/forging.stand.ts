// The forge on the stand-in server: strengthening succeeds by the odds that it shows, and a reset gives back what it took.
import type { Id } from '#gen/net';
import { TblEquip, TblEquipQiangHua, TblItem, TblOperTip } from '#gen/tables';
import { GlobalID, ItemEm, row } from '#kit';
import { type Item, Refusal } from '#stand/Bag';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

/**
 * Plays the server's side of forging, with no state of its own but the count of the day's
 * transfers. Each request looks its pieces up through pieceOf, on the heroes or in the bag, then
 * checks and pays, changes the piece and answers last. Strengthening, breaking through and reset
 * share one request and are told apart by its kind; moving levels and feeding weapons have
 * requests of their own.
 */
const Strengthen = 0;
const Break = 1;
const Reset = 2;
/** The try was paid for, and failed. */
const FAILED = 18;
const FULL = 10000;
/** The global value that limits the transfers of a day. */
const A_DAY = 160;
sample(TblOperTip, { id: `3.180.${FAILED}`, desc: '强化失败，材料已消耗' }, { id: `3.180.${Refusal.impossible}`, desc: '该装备无法强化' });

/**
 * The empty change serves as a look-up among worn pieces; the bag is tried when it finds nothing.
 * The change handed back follows the same order, and does nothing for an item that is in neither.
 */
function pieceOf(me: Me, id: Id) {
  const { worn, bag } = me.of(player);
  const item = worn.change(id, {}) ?? bag.items().get(id);
  const change = (more: Partial<Item>) => {
    if (item && !worn.change(id, more)) bag.lay(Object.assign(item, more));
  };
  return { item, change, worn: !bag.items().has(id) };
}
/** A divine weapon of a single star. */
const unlit = ({ dwBaseID }: Item) => row(TblItem, dwBaseID)?.subType === ItemEm.ItemEm_Sub_Shenbing && row(TblEquip, dwBaseID)?.star === 1;
const soulOf = ({ dwBaseID }: Item) => row(TblEquip, dwBaseID)?.addprogress ?? 0;

const begin = (me: Me) => {
  const s = { transfers: 0 };
  me.of(player).facts.push(() => ({ dayintentime: s.transfers }));
  return s;
};
export const forge = stand((me: Me) => ({
  state: begin(me),
  day: (s) => {
    s.transfers = 0;
    me.of(player).tellBase();
  },
  on: {
    '3.179': ({ optype, itemonlyid }, _, push, me) => {
      if (optype !== Strengthen && optype !== Break && optype !== Reset) return;
      const { item, change } = pieceOf(me, itemonlyid);
      const { intenlev = 0, histopintenlev = 0 } = item ?? {};
      const levels = row(TblEquipQiangHua, item?.dwBaseID ?? 0);
      const level = levels?.[intenlev];
      // Reads the levels when it is called, so a change has to come before it.
      const answer = (thecode: number) =>
        push('3.180', {
          optype,
          thecode,
          itemonlyid,
          itemintenlev: item?.intenlev ?? 0,
          itemhistoplev: item?.histopintenlev ?? 0,
        });
      if (optype === Break) {
        const {
          tupoDstEquipId: itemnewbaseid = 0,
          tupoConsumeRes: coin,
          tupoConsumeProp: things = [],
        } = row(TblEquip, item?.dwBaseID ?? 0) ?? {};
        const price = [...things, ...(coin ? [{ res: coin.type, cnt: coin.value }] : [])];
        const refused = itemnewbaseid ? me.of(player).spend(...price) : Refusal.impossible;
        if (!refused) change({ dwBaseID: itemnewbaseid });
        return push('3.180', {
          optype,
          thecode: refused,
          itemonlyid,
          itemnewbaseid,
          itemintenlev: intenlev,
          itemhistoplev: histopintenlev,
        });
      }
      if (!level) return answer(Refusal.impossible);
      if (optype === Reset) {
        // The highest level stays, and the refund comes from the row of the level just given up.
        change({ intenlev: 0 });
        me.of(player).win(...level.backItem);
        return answer(0);
      }
      // The price goes by the highest level reached, the odds by the present one: at +3 with a
      // highest of +5 it takes the cost of row 5 and the rate of row 3.
      const { consumeProp: prop, consumeRes: res } = levels?.[histopintenlev] ?? level;
      // Spending stands last, so nothing is taken if there is no next level or no price.
      const lacking = !levels?.[intenlev + 1] || !prop || !res || me.of(player).spend(prop, { res: res.type, cnt: res.value });
      if (lacking) return answer(lacking === true ? Refusal.impossible : lacking);
      // A rate of 7000 fails for 0.7 and above, three tries in ten; 10000 cannot fail, as random
      // stays below 1.
      if (Math.random() * FULL >= level.rate) return answer(FAILED);
      change({ intenlev: intenlev + 1, histopintenlev: Math.max(histopintenlev, intenlev + 1) });
      return answer(0);
    },
    '3.161': (querymsg, s, push, me) => {
      const from = pieceOf(me, querymsg.scritemonlyid);
      const to = pieceOf(me, querymsg.taritemonlyid);
      // Copied out first, because the source is set to zero after the target has taken them.
      const level = { intenlev: from.item?.intenlev ?? 0, histopintenlev: from.item?.histopintenlev ?? 0 };
      if (!from.item || !to.item || s.transfers >= GlobalID.getVal(A_DAY)) return void push('3.162', { thecode: Refusal.impossible });
      s.transfers++;
      to.change(level);
      from.change({ intenlev: 0, histopintenlev: 0 });
      push('3.162', { thecode: 0, dayintentime: s.transfers, querymsg, srcitem: { ...from.item }, taritem: { ...to.item } });
    },
    '3.139': ({ qtype, srcitm, onlyids }, _, push, me) => {
      const { item, change, worn } = pieceOf(me, srcitm);
      const { bag } = me.of(player);
      const food = onlyids.flatMap((id) => bag.items().get(id) ?? []);
      const tpl = row(TblEquip, item?.dwBaseID ?? 0);
      const limit = tpl?.topLimit ?? 0;
      // An id that the bag does not know shortens food and fails the length test; a stack of two
      // named three times fails the last one.
      const all =
        food.length > 0 &&
        food.length === onlyids.length &&
        food.every((one) => food.filter((other) => other === one).length <= one.dwCount);
      const becomes = qtype === 1 && (item?.nparm ?? 0) >= limit ? (tpl?.tupoDstEquipId ?? 0) : 0;
      // Feeding wants soul from each piece; breaking through wants a full weapon and the exact
      // number of single-star ones.
      const fits = all && (qtype === 0 ? food.every(soulOf) : becomes && food.length === tpl?.tupoConsumeProp[0]?.cnt && food.every(unlit));
      // Capped at the limit, so 80 of 100 plus 30 gives 100; breaking through starts again from
      // zero.
      const soul = qtype === 0 ? Math.min(limit, (item?.nparm ?? 0) + food.reduce((sum, piece) => sum + soulOf(piece), 0)) : 0;
      if (fits) {
        for (const piece of food) bag.take(piece, 1);
        change({ nparm: soul, ...(becomes && { dwBaseID: becomes }) });
      }
      push('2.6', {
        maincmd: 3,
        subcmd: 140,
        code: fits ? 0 : Refusal.impossible,
        parm1: srcitm,
        parm2: qtype,
        parm3: item?.nparm ?? 0,
        parm4: Number(worn),
        parm5: item?.dwBaseID ?? 0,
      });
    },
  },
}));
