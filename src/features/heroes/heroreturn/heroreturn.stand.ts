// Hero-return items on the stand-in server: each takes one kind of hero back.
import { TblCard, TblItem, TblOperTip, TblQuanju, TplCardRecovery, TplLimitCardRecovery } from '#gen/tables';
import { GlobalID, ItemEm, nextMonth, row, set } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { cardOf, player } from '#stand/player';
import { heroId, heroItem } from '#stand/rows/heroes';
import { thing } from '#stand/rows/items';
import { seasonings } from '#stand/seasoned';
import { formsSince, spentSince } from '../spent.ts';
import { BY_ITEM, stageAfter } from './HeroRetTips.ts';

/** By the hero's sign. */
const SERVED = { 2001: '关羽', 2004: '张飞' };
/**
 * The id carries the sign, so 2001 gives 322001. The price of a return by item is worked out with
 * the same sum, so it points at the item that was made for that hero.
 */
const itemFor = (sign: number) => 320000 + sign;

sample(
  TblItem,
  ...Object.entries(SERVED).map(([sign, name]) =>
    thing({
      id: itemFor(+sign),
      name: `${name}回退令/${name}_${sign}`,
      type: ItemEm.ItemEm_Ret,
      quality: 4,
      useStr: '使用',
      useFor: `回退一名${name}，返还培养所用的材料`,
    }),
  ),
);
/** Souls for the heroes whom the stars from the sixth on have taken, by star. */
const SOULS = { 6: '5_3', 7: '5_4|6_2', 8: '5_5|6_4', 9: '5_6|6_6' };
/** Souls that serve for any camp. */
const anySoul = (star: number) => 420100 + star;
// Each star gives two rows with the same star and price: one names the souls by star and count,
// the other has specialCamp set and puts ready item ids into recoveryItem. As n counts from 0,
// star 6 needs one 206039 and returns 50 of 400108, star 9 needs four and returns 200.
sample(
  TplLimitCardRecovery,
  ...Object.entries(SOULS).flatMap(([key, zoneCommonCard], n) => {
    const rule = { star: +key, recoveryItem: `400108_${50 * (n + 1)}`, needItem: `206039_${n + 1}` };
    // For star 7, "5_4|6_2" is cut into the pairs 5, 4 and 6, 2, and the next line makes
    // "420105_4|420106_2" of them: the star goes into the id, the count stays.
    const souls = zoneCommonCard.split('|').map((text) => text.split('_'));
    const any = souls.map(([star = 0, cnt]) => `${anySoul(+star)}_${cnt}`).join('|');
    return [
      { ...rule, zoneCommonCard, recoveryItem4: `${rule.recoveryItem}|400107_${100 * (n + 1)}` },
      { ...rule, specialCamp: 1, recoveryItem: `${rule.recoveryItem}|${any}` },
    ];
  }),
);
sample(TblQuanju, { id: 859, value: 4 }, { id: 860, value: 1 }, { id: 861, strValue: '701001_1|701013_1|400108_1' });
seasonings.push((p) => {
  for (const sign of Object.keys(SERVED)) p.recruit(heroId(+sign, 7), { lev: 30, insqua: 1 });
});

/** At the palace the first one of a month is free, and costs from then on. */
const FREE = 835;
const PALACE = 0;
const [OWN, ANY, ESSENCE, SEAL, IMMORTAL_SEAL] = [5, 101, 400108, 400120, 400123];
/**
 * With ANY as the camp this meets the ids of anySoul: 410000 + 10100 + 6 is 420106.
 */
const soul = (camp: number, star: number) => 410000 + 100 * camp + star;
// For n = 4 the row is for star 9: it needs "206038_4|400120_1", and its commonCard is "6_1". Up
// to n = 3 there is no commonCard, and the seal is needed only from n = 2 on.
sample(
  TplCardRecovery,
  ...upTo(10).map((n) => ({
    star: OWN + n,
    needItem: `206038_${n}${n > 1 ? `|${SEAL}_1` : ''}`,
    oneSelfCard: `${OWN}_${n}`,
    zoneCard: `5_${2 * n}`,
    commonCard: n > 3 ? `6_${n - 3}` : 0,
    recoveryItem: `${ESSENCE}_${50 * n}`,
    backItem: `${SEAL}_${n}`,
    backItem2: `${IMMORTAL_SEAL}_${n}`,
  })),
);
/** The same as things, for so many stars beyond the fifth. */
const forStars = ({ sign, camp }: TblCard, n: number) =>
  [
    { id: heroItem(heroId(sign, OWN)), cnt: n },
    { id: soul(camp, 5), cnt: 2 * n },
    { id: soul(ANY, 6), cnt: Math.max(0, n - 3) },
    { id: ESSENCE, cnt: 50 * n },
    { id: camp === 4 || camp === 5 ? IMMORTAL_SEAL : SEAL, cnt: n },
  ].filter(({ id, cnt }) => cnt && row(TblItem, id)); // nothing stands for heroes of chaos
sample(TblOperTip, { id: '3.130.1', desc: '上阵或锁定的英雄无法回退' });

export const heroReturnServer = stand<{ month: number; until: number }>((me) => {
  const state = { month: 0, until: nextMonth(me.now) };
  // A function, so that the count is read whenever the facts are gathered and does not stay at the
  // 0 of the start.
  me.of(player).facts.push(() => ({ monthbacktime: state.month }));
  return {
    state,
    day(s) {
      // The count of free returns starts again only once the end of the month is reached; the next
      // end is set with it.
      if (me.now >= s.until) set(s, { month: 0, until: nextMonth(me.now) });
      me.of(player).tellBase();
    },
    on: {
      '3.130': ({ cardonlyid, rollbacktype }, s, push) => {
        const p = me.of(player);
        const hero = p.hero(cardonlyid);
        const tpl = row(TblCard, hero?.cardid ?? 0);
        if (rollbacktype !== PALACE && rollbacktype !== BY_ITEM) return undefined; // an event has its own rules
        // Checked before anything is paid, so a hero who is unknown or held costs nothing.
        if (!hero || !tpl || me.holds(cardonlyid)) return 1;
        const free = rollbacktype === PALACE && s.month < GlobalID.getVal(FREE);
        const price =
          rollbacktype === BY_ITEM ? [{ id: itemFor(tpl.sign), cnt: 1 }] : (row(TplCardRecovery, { star: tpl.star })?.needItem ?? []);
        // A refused payment ends the call here, with hero and count untouched. A free return skips
        // the payment and is counted only afterwards.
        const refused = free ? 0 : p.spend(...price);
        if (refused) return refused;
        if (free) s.month++;
        const { cardid, lev = 1 } = hero;
        const back = stageAfter(tpl.star);
        // Worked out while the hero still has his old star and level; after the change below there
        // would be nothing left to return.
        const returned = spentSince(cardOf(hero), back, rollbacktype === PALACE ? forStars(tpl, tpl.star - OWN) : undefined);
        // He becomes his earliest form from that star on, or keeps his card if there is none. The
        // level can only fall: with a limit of 10, level 30 becomes 10 and level 5 stays 5.
        set(hero, { cardid: formsSince(cardid, back.star)[0]?.id ?? cardid, lev: Math.min(lev, back.level), task: 0 });
        push('3.46', { cardinfo: hero });
        p.give(...returned);
        // Two lists side by side: the count at a place belongs to the id at the same place, so
        // neither may be sorted or filtered alone.
        const [deleteitems, erritems] = [returned.map(({ id }) => id), returned.map(({ cnt }) => cnt)];
        const parm5 = p.told.rollbackfreecountxs ?? 0; // the event's free returns stand as they did
        return { parm1: hero.cardid, parm2: hero.lev ?? 1, parm5, parm6: s.month, deleteitems, erritems };
      },
    },
  };
});
