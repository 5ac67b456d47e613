// Mounts and pellets on the stand-in server.
import { globals } from '#gen/globals';
import { TblItem, TblOperTip, TblPellet, TblQuanju, TblRide, TplRidePellet } from '#gen/tables';
import { BagUpgradeDefine, GlobalID, type IdCount, RideType, row, summed, upgradeStep } from '#kit';
import { type Me, stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { getAddAttrs, pelletAttrs } from './mounts.ts';

const PILL = 400124;
/**
 * The number of a global value, not of an item: feed looks it up with GlobalID.getVal, while PILL
 * is already an item's id.
 */
const GRASS = 146;
const FIRST_STAR = 5;
sample(TblItem, thing({ id: PILL, name: '增元丹/丹', type: 21, quality: 2, useFor: '永久提升英雄的属性', getWay: ways(9) }));
sample(
  TblQuanju,
  { id: globals.heroPellet, value: PILL, desc: '英雄丹药' },
  { id: globals.heroPelletStar, value: FIRST_STAR, desc: '可服用丹药的星级' },
  { id: globals.heroPelletGains, value: '1_300|2_30|3_15|4_2', desc: '每颗丹药的属性' },
);
// Each kind gets the same limit: none below FIRST_STAR, 5 at star 5, and 10 at star 6, since 5 *
// (6 - 5 + 1) = 10.
sample(
  TblPellet,
  ...upTo(15).map((id) => ({
    id,
    attr: upTo(4)
      .map((kind) => `${kind}_${Math.max(0, 5 * (id - FIRST_STAR + 1))}`)
      .join('|'),
  })),
);
const SAID = {
  '2.139.0': '坐骑培养成功',
  '2.139.2': '已达最高等阶',
  '2.139.3': '材料不足',
  '2.139.5': '坐骑丹已达食用上限',
  '3.253.0': '服用成功',
  '3.253.1': '该英雄无法继续服用',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

/** Takes the next kind that there is room for, each in its turn. */
function bite(eaten: readonly IdCount[], limits: readonly IdCount[]) {
  const had = (kind: number) => eaten.find(({ id }) => id === kind)?.cnt ?? 0;
  // Sorting by what was eaten puts the least eaten kind first, and equals keep the order of the
  // limits. With kind 1 eaten once and four limits of 5, kind 2 is next. Without room anywhere the
  // result is undefined, which callers take as full.
  const [next] = limits.filter(({ id, cnt }) => had(id) < cnt).sort((a, b) => had(a.id) - had(b.id));
  return next && { kind: next.id, all: summed([...eaten, { id: next.id, cnt: 1 }]) };
}
const told = (eaten: readonly IdCount[]) => eaten.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount }));
const read = (eaten: readonly { itemid?: number; itemcount?: number }[] = []) =>
  eaten.map(({ itemid: id = 0, itemcount: cnt = 0 }) => ({ id, cnt }));

/**
 * Pays for one step, or with quick for step after step until the level rises or the goods run out.
 * With 10 a step and 20 needed, a quick call goes from 0 to 10, then to 20, and ends at the next
 * level with exp 0.
 */
function grade(me: Me, lordid: number, quick: boolean) {
  const p = me.of(player);
  const lord = p.lords.find(({ index, task }) => index === lordid && task === 15);
  if (!lord) return { code: RideType.pbLordRideQueryRet_NOLORD };
  let { lev = 0, exp = 0 } = lord.rideinfo ?? {};
  const from = lev;
  // paid is true from the second round on, so running out is a failure only before anything was
  // bought.
  for (let paid = false; ; paid = true) {
    const step = upgradeStep(BagUpgradeDefine.RIDE, lev, lordid);
    if (!step?.price.length) return { code: paid ? 0 : RideType.pbLordRideQueryRet_MAXLEV };
    const lacking = p.spend(...resources(step.tpl.srcCost), ...step.tpl.itemCost);
    if (lacking && !paid) return { code: RideType.pbLordRideQueryRet_NOITEMORRES };
    if (!lacking) exp += step.tpl.exp;
    if (exp >= step.tpl.reqExp) [lev, exp] = [lev + 1, 0];
    lord.rideinfo = { ...lord.rideinfo, lev, exp };
    if (lacking || !quick || lev > from) return { code: 0, parm4: lev, parm5: exp };
  }
}
/**
 * The limits add up over the lords with task 15, but the pellets are counted on the lord asked
 * for. A missing lord is answered like a full one, and payment comes after the check for room, so
 * a full mount costs nothing.
 */
function feed(me: Me, lordid: number) {
  const p = me.of(player);
  const lord = p.lord(lordid);
  const limits = summed(
    p.lords.flatMap(({ rideinfo, task }) => (task === 15 && row(TplRidePellet, { id: rideinfo?.lev ?? 0 })?.attr) || []),
  );
  const next = lord && bite(read(lord.rideinfo?.drags), limits);
  if (!next) return { code: RideType.pbLordRideQueryRet_FULLDRAG };
  if (p.spend({ id: GlobalID.getVal(GRASS), cnt: 1 })) return { code: RideType.pbLordRideQueryRet_NODRAG };
  lord.rideinfo = { ...lord.rideinfo, drags: told(next.all) };
  return { code: 0, parm6: next.kind, items: told(next.all) };
}
export const rideServer = stand(() => ({
  state: {},
  attrs: ({ danyao }) => pelletAttrs(read(danyao)),
  /** All mounts carry each of them. */
  lordAttrs: (_, __, me) =>
    me
      .of(player)
      .lords.flatMap(({ index = 0, rideinfo }) => [
        ...(row(TblRide, rideinfo?.lev ?? 0)?.[index]?.attrs ?? []),
        ...getAddAttrs({ usedPellets: read(rideinfo?.drags) }),
      ]),
  on: {
    '2.138': ({ querytype, lordid, quickgrade }, _, __, me) => ({
      parm2: querytype,
      parm3: lordid,
      ...(querytype === RideType.pbLordRideQuery_QueryType_Drag ? feed(me, lordid) : grade(me, lordid, quickgrade)),
    }),
    '3.253'({ cardonlyid }, _, __, me) {
      const p = me.of(player);
      const hero = p.hero(cardonlyid);
      // The last two digits of cardid pick the row, so a hero below FIRST_STAR meets limits of 0
      // and gets no kind.
      const next = hero && bite(read(hero.danyao), row(TblPellet, { id: hero.cardid % 100 })?.attr ?? []);
      // An absent hero or a full one gives 1 without touching the bag.
      const lacking = next ? p.spend({ id: PILL, cnt: 1 }) : 1;
      if (!lacking && hero && next) p.grow(hero, { danyao: told(next.all) });
      return lacking || undefined;
    },
  },
}));
