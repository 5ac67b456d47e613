// Artifacts on the stand-in server: they rise, fall back and become others, be they worn or in the bag.
import { TblFairy, TblFairyInten, TblItem, TblOperTip } from '#gen/tables';
import { row, rows } from '#kit';
import { Refusal } from '#stand/Bag';
import { Deed, deeds } from '#stand/deeds';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import '#stand/rows/treasures';
import { FindLBGodWeaponIntel } from './artifacts.ts';

const SPIRIT = 400111;
const YB = 2;
const LEVELS = 10;
/** The skill of immortals that lights all of them. */
const SKILL = 20021;
// Each artifact gets a row for level 0 and for each level up to 10. The index leaves a hundred
// numbers to each: 100 to 110 for the first, 200 to 210 for the second. What comes back is the sum
// of all steps so far: at level 2 it is 5 * 2 * 3 / 2 = 15, which is 5 + 10. Level 10 has no
// price, and only levels 5 and 10 have an effect.
sample(
  TblFairyInten,
  ...rows(TblFairy).flatMap(({ id, type, name }, n) =>
    [0, ...upTo(LEVELS)].map((lev) => ({
      index: 100 * (n + 1) + lev,
      id,
      lev,
      type,
      name,
      con: SKILL,
      cp: 5000 + 1500 * lev,
      attr: `2_${1500 + 300 * lev}|1_${12000 + 2500 * lev}`,
      intenCost: lev < LEVELS ? `${SPIRIT}_${5 * (lev + 1)}` : 0,
      recastItems: lev ? `${SPIRIT}_${(5 * lev * (lev + 1)) / 2}` : 0,
      recastCost: `${YB}_50`,
      desc: lev && lev % 5 === 0 ? `仙术伤害提升${lev}%` : 0,
      txt: lev && lev % 5 === 0 ? `仙术伤害提升${lev}%` : 0,
    })),
  ),
);

sample(TblOperTip, { id: '3.184.0', desc: '神器转换成功' });

export const artifacts = stand(() => ({
  state: {},
  // The level of a piece is kept in `gemstoneID`, where a missing one means 0. Worn pieces without
  // a row for their id and level add nothing.
  attrs: ({ cardonlyid }, _, me) =>
    me
      .of(player)
      .worn.of(cardonlyid)
      .flatMap(({ dwBaseID, gemstoneID = 0 }) => FindLBGodWeaponIntel(dwBaseID, gemstoneID)?.attr ?? []),
  on: {
    '3.174': ({ querytype, itemonlyid, cardonlyid }, _, push, me) => {
      const p = me.of(player);
      const item = p.item(itemonlyid);
      const lev = item?.gemstoneID ?? 0;
      // Both rows are found before anything changes, because the refund further down must be that
      // of the old level.
      const now = item && FindLBGodWeaponIntel(item.dwBaseID, lev);
      const next = item && FindLBGodWeaponIntel(item.dwBaseID, lev + 1);
      // A `querytype` of 0 strengthens, any other resets. Strengthening has a price only if a next
      // row exists, so at level 10 it is refused as impossible.
      const price = querytype ? now && [{ res: now.recastCost[0] ?? 0, cnt: now.recastCost[1] ?? 0 }] : next && now?.intenCost;
      // Paying comes first, and its code decides the rest: if it is not 0, the level stays and
      // nothing is given.
      const thecode = price ? p.spend(...price) : Refusal.impossible;
      const newlev = thecode ? lev : querytype ? 0 : lev + 1;
      if (!thecode) p.change(itemonlyid, { gemstoneID: newlev });
      if (!thecode && querytype) p.give(...(now?.recastItems ?? []));
      // Only strengthening counts as a deed, by the amount of its first cost: 5 for the step from
      // level 0.
      if (!thecode && !querytype) me.of(deeds).did(Deed.Artifact, now?.intenCost[0]?.cnt);
      // Refusals are answered too, with the old level in `newlev`.
      push('3.175', { thecode, cardonlyid, itemonlyid, newlev });
    },
    '3.183': ({ targetitemid, srcitemonlyid, cardonlyid }, _, push, me) => {
      const item = me.of(player).item(srcitemonlyid);
      const [from, to] = [row(TblItem, item?.dwBaseID ?? 0), row(TblItem, targetitemid)];
      // An unknown piece or target has no row and fits nothing, so it is refused and the piece is
      // left alone.
      const fits = from && to && from.quality === to.quality && from.subType === to.subType;
      if (fits) me.of(player).change(srcitemonlyid, { dwBaseID: targetitemid });
      push('3.184', { thecode: fits ? 0 : Refusal.impossible, cardonlyid, srconlyid: srcitemonlyid, newiteminfo: { ...item } });
    },
  },
}));
