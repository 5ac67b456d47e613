// Skins on the stand-in server: what lies in the bag is put on, and rises level by level.
import { TblCard, TblItem, TblOperTip, TplCardFeature, TplFeature, TplFeatureCollect, TplFeatureUp } from '#gen/tables';
import { DAY, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { model } from '#stand/models';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES } from '#stand/rows/heroes';
import { thing } from '#stand/rows/items';

/**
 * Raising a skin through them costs 10 + 20 + 30 + 40 + 50 = 150 of SILK.
 */
const LEVELS = 5;
const SILK = 433000;
/**
 * The least counts of skins and levels that open each stage, in rising order; the findLast in
 * attrs relies on that order.
 */
const COLLECTED = [1, 3, 6, 10, 15, 20];
/**
 * The id is made of sign and order: 2003 with order 2 gives 2003002. Its base is the skin of order
 * 1, 2003001, so both are variants of one skin; days of 0 mean that it lasts.
 */
const SKINS = lines(
  'sign order name days limit',
  `
  2001 1 赤兔踏雪 0 0
  2003 1 银枪白龙 0 1
  2003 2 银枪白龙·七日 7 0
  3001 1 赤壁夜宴 0 0
  3002 1 红妆点将 0 2
  4001 1 方天战神 0 0
  4002 1 月下霓裳 0 1
  4002 2 月下霓裳·七日 7 0
  1002 1 冢虎临渊 0 0
  1003 1 逍遥夜渡 0 0
  5001 1 黄天道君 0 0
  5002 1 夜宴郿坞 0 0
  6001 1 乘云戏鹤 0 0
  6002 1 杏林春满 0 0
  7001 1 星河问卜 0 0
  7002 1 清溪抚琴 0 0`,
).map((s) => ({ ...s, sign: +s.sign, id: +s.sign * 1000 + +s.order, base: +s.sign * 1000 + 1, time: DAY * +s.days }));
const itemOf = (id: number) => 433_000_000 + id;

sample(
  TplCardFeature,
  ...SKINS.map(({ id, sign, base, time, name, limit }) => {
    const hero = HEROES.find((h) => h.sign === sign)!;
    // The model is made from another number and a shifted camp, so that a skin can be told from
    // the hero's usual look.
    const { sceneModel: modelScene, uiModel: modelUI } = model(sign + 10000, { ...hero, camp: (hero.camp + 2) % 7, quality: 5 });
    const pictures = { res: hero.name, icon: hero.name, modelScene, modelUI };
    // Type 2 is neither of the ways that TipHeroFashion knows, so a skin whose item is not in the
    // bag shows the message that it cannot be got. The numbers in attrs come back in the sums of
    // attrs below and must change together with them.
    return { id, sign, featureSign: base, time, name, limit, type: 2, isShow: 1, itemID: itemOf(id), attrs: '1_500|2_60', ...pictures };
  }),
);
/** Whoever has had a skin may show himself in it. */
const LOOKS = 20_000;
sample(
  TplFeature,
  ...SKINS.map(({ id, sign, name }) => {
    const hero = HEROES.find((h) => h.sign === sign)!;
    return {
      id: LOOKS + id,
      head: hero.name,
      headFrame: hero.name,
      ShowName: name,
      IsShow: 1,
      type: 3,
      reqFashion: id,
      ...model(sign + 10000, hero),
      attrs: '1_500|2_60',
      LockDesc: `激活时装${name}后解锁`,
    };
  }),
);
// The field fashion ties an item to its skin; the server reads it on unlocking and the window uses
// it to find the item.
sample(
  TblItem,
  thing({ id: SILK, name: '云锦/香囊', type: 21, quality: 3, useFor: '提升时装等级的材料' }),
  ...SKINS.map(({ id, sign, name }) =>
    thing({
      id: itemOf(id),
      name: `${name}/锦袍·${HEROES.find((h) => h.sign === sign)!.name.at(-1)}`,
      type: 21,
      quality: 4,
      fashion: id,
      useStr: '激活',
      useFor: `激活时装${name}`,
    }),
  ),
);
// Limited skins get no levels, so they offer no raising. A level's attributes replace those of the
// level before: level 3 gives 900 and 120 beside the skin's own 500 and 60.
sample(
  TplFeatureUp,
  ...SKINS.filter(({ time }) => !time).flatMap(({ id: fID, sign, name }) =>
    upTo(LEVELS).map((lev) => ({
      id: fID * 10 + lev,
      fID,
      sign,
      lev,
      name,
      cost: `${SILK}_${10 * lev}`,
      attr: `1_${300 * lev}|2_${40 * lev}`,
    })),
  ),
);
sample(
  TplFeatureCollect,
  ...COLLECTED.map((lev, n) => ({
    id: n + 1,
    lev,
    attr: `1_${200 * lev}|2_${20 * lev}`,
    attr2: `1_${200 * lev}|2_${20 * lev}`,
    desc: `收集度达到${lev}`,
  })),
);
/**
 * The keys are the answer's message and its thecode, so they have to match the codes that the
 * handlers below push.
 */
const SAID = {
  '2.64.0': '时装已激活',
  '2.64.1': '无法激活该时装',
  '2.64.2': '已永久拥有该时装',
  '2.66.0': '穿戴成功',
  '2.68.0': '已卸下时装',
  '2.123.0': '时装升级成功',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

const pairs = (all: ReadonlyMap<number, number>) => [...all].map(([itemid, itemcount]) => ({ itemid, itemcount }));
/**
 * times holds the second at which a skin ends, 0 for lasting; worn goes from a hero's sign to a
 * skin, so heroes of one kind dress alike and wear one at a time.
 */
const begin = () => ({ times: new Map<number, number>(), levels: new Map<number, number>(), worn: new Map<number, number>() });
type Skins = ReturnType<typeof begin>;
/** Nobody wears a skin whose time is over. */
const wornAt = (now: number, { times, worn }: Skins) => new Map([...worn].filter(([, id]) => !times.get(id) || times.get(id)! > now));
/** What he has and wears; a new level of one skin is told by its answer alone. */
const allOf = (s: Skins, { now }: Me) => ({
  fashionlev: pairs(s.levels),
  cardselects: pairs(s.times),
  fashions: pairs(wornAt(now, s)),
  acedfashions: [...s.times.keys()],
});
export const skinServer = stand(() => ({
  state: begin(),
  sync: { '2.62': (s, me) => (wornAt(me.now, s).size < s.worn.size ? allOf(s, me) : undefined) },
  // Must come to the same sums as bonus on the client. A lasting skin at level 2 makes a count of
  // 1 + 2 = 3 and stage 3: 500 + 600 + 600 = 1700 for type 1, and 60 + 80 + 60 = 200 for type 2.
  attrs({ cardid }, { times, levels }, me) {
    const sign = row(TblCard, cardid)?.sign;
    const count = times.size + [...levels.values()].reduce((sum, lev) => sum + lev, 0);
    const his = (id: number) => SKINS.some((skin) => skin.id === id && skin.sign === sign);
    // The last one unlocked that still runs counts, as in bonus; one is enough because the skins
    // of a sign here share one base.
    const [skin = 0] = [...times].findLast(([id, ends]) => his(id) && (!ends || ends > me.now)) ?? [];
    const lev = levels.get(skin) ?? 0;
    const size = COLLECTED.findLast((least) => least <= count) ?? 0;
    return [
      { type: 1, value: (skin ? 500 + 300 * lev : 0) + 200 * size },
      { type: 2, value: (skin ? 60 + 40 * lev : 0) + 20 * size },
    ];
  },
  enter: (s, me) => me.push('2.62', allOf(s, me)),
  on: {
    '2.63'({ itemid }, s, push, me) {
      const p = me.of(player);
      const fashionid = row(TblItem, p.bag.items().get(itemid)?.dwBaseID ?? 0)?.fashion ?? 0;
      const tpl = row(TplCardFeature, { id: fashionid });
      const ends = s.times.get(fashionid) ?? -1;
      // Expired skins are taken off before the new end is set; otherwise renewing one would also
      // put it back on.
      s.worn = wornAt(me.now, s);
      // Without a skin it is 1, with the lasting one already there 2; in both cases the item is
      // not spent.
      const thecode = !tpl ? 1 : ends === 0 ? 2 : p.spend({ id: itemOf(fashionid), cnt: 1 });
      // A lasting skin is stored as 0. Time is added to what is left: with 2 days to go, a 7-day
      // skin then ends in 9, while an expired or new one counts from now.
      if (tpl && !thecode) s.times.set(fashionid, tpl.time && Math.max(me.now, ends) + tpl.time);
      // The answer goes out before the new state, so the client shows the skin first and redraws
      // it as owned with 2.62.
      push('2.64', { thecode, fashionid });
      push('2.62', allOf(s, me));
    },
    '2.65'({ fashionid }, s, push, me) {
      // A skin that he does not have gives -1, which is neither 0 nor later than now, and is
      // refused.
      const ends = s.times.get(fashionid) ?? -1;
      const sign = row(TplCardFeature, { id: fashionid })?.sign ?? 0;
      const can = ends === 0 || ends > me.now;
      if (can) s.worn.set(sign, fashionid);
      push('2.66', { thecode: can ? 0 : 1 });
      push('2.62', allOf(s, me));
    },
    '2.67'({ fashionid }, s, push, me) {
      // The skin's id serves to find the sign; whatever that kind of hero wears comes off, and
      // with nothing worn the answer is 1.
      push('2.68', { thecode: s.worn.delete(row(TplCardFeature, { id: fashionid })?.sign ?? 0) ? 0 : 1 });
      push('2.62', allOf(s, me));
    },
    '2.122'({ fashionid }, { times, levels }, push, me) {
      const newlev = (levels.get(fashionid) ?? 0) + 1;
      // Undefined for a skin that he does not have, for a limited one and beyond level 5, and then
      // nothing is spent.
      const next = times.has(fashionid) ? row(TplFeatureUp, { fID: fashionid, lev: newlev }) : undefined;
      const thecode = next ? me.of(player).spend(...next.cost) : 1;
      // The level is stored once the price is paid. newlev is sent with a refusal too, so the
      // client has to look at thecode first.
      if (!thecode) levels.set(fashionid, newlev);
      push('2.123', { thecode, fashionid, newlev });
    },
  },
}));
