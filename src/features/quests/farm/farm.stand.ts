// The farm on the stand-in server. A crop is there as soon as it is sown; land rests after each harvest, and then bears what is planned for it.
import { globals } from '#gen/globals';
import { TblFarm, TblFarmOpen, TblFarmRwd, TblFarmSeed, TblItem, TblOperTip, TblQuanju, TplMonthCard, TplReCharge } from '#gen/tables';
import { row, set, summed, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { welfare } from '../../welfare/hub/days.stand.ts';
import { CaiYuanOpDef as Op } from './farm.ts';

const WATER = 207180;
/**
 * The client looks for its card under the same id, so this must equal FARM_CARD in farm.ts.
 */
const CARD = 29;
const GOODS = 9290;
const YB = 2;
/** What an item is worth that the player lacks. */
const RATE = 10;
const MINUTE = 60;
const PLOTS = 6;
const QUALITIES = 5;
const GRADES = ['凡品', '良品', '上品', '珍品', '仙品'];
const COLOURS = ['白色', '绿色', '蓝色', '金色'];
/**
 * A seed's id is its position in this list counted from 1, so a row put in the middle renumbers
 * the seeds after it. The land column is the lowest land grade it grows on, and a limit of 0 sets
 * no bound on sowing.
 */
const SEEDS = lines(
  'name picture item count land limit card',
  `
    铜钱草 粮草 701001 20000 1 0 0
    仙草 仙草 400112 4 1 0 0
    玄铁莲 莲花 400102 4 1 0 0
    回春桃 仙桃 206002 1 2 0 0
    陨铁芝 灵芝 400103 3 3 0 0
    金丹桃 蟠桃 206003 1 2 3 0
    元宝莲 莲花 701002 20 1 0 1`,
);
sample(TblItem, thing({ id: WATER, name: '灵泉水/水', type: 21, quality: 2, useFor: '提升种子的品质', getWay: ways(9) }));
// The rest is written in seconds: 60 * 8 * 60 = 28800, eight hours on grade 1, and one hour less
// for each grade up to five hours on grade 4. reap divides the cd it reads from the row by 1000.
// The top grade has no price, since nothing comes after it.
sample(
  TblFarm,
  ...COLOURS.map((colour, n) => ({
    index: n + 1,
    name: `${colour}土地`,
    icon: `土地${n}`,
    rate: 100 + 50 * n,
    cd: 60 * (8 - n) * MINUTE,
    type: upTo(SEEDS.length).join('|'),
    cost: n < COLOURS.length - 1 ? `${YB}_${200 * (n + 1)}` : '0',
  })),
);
// The level needed is 10 * (index - 2), so plots 1 and 2 need -10 and 0 and are open from the
// start, plot 3 needs 10 and plot 6 needs 40.
sample(TblFarmOpen, ...upTo(PLOTS).map((index) => ({ index, id: 1, type: 1, con: 10 * (index - 2), tip: `${10 * (index - 2)}级解锁` })));
// The step from quality q to q + 1 costs q water or 10 * q currency. All four steps together come
// to 1 + 2 + 3 + 4 = 10 water, or 100 currency, which are the two totals given below. The top
// quality has no next step and so no cost.
sample(
  TblFarmSeed,
  ...SEEDS.flatMap((s, n) =>
    upTo(QUALITIES).map((quality) => ({
      index: 10 * n + quality,
      id: n + 1,
      quality,
      name: s.name,
      name2: s.name,
      quaName: GRADES[quality - 1] ?? '',
      icon: s.picture,
      icon1: s.picture,
      desc: `${s.name}的种子，品质越高收获越多。`,
      count: +s.limit,
      pre: +s.card,
      reqQua: +s.land,
      con: `${COLOURS[+s.land - 1]}的土地解锁`,
      itemCost: quality < QUALITIES ? `${WATER}_${quality}` : '0',
      totalItemCost: `${WATER}_10`,
      srcCost: quality < QUALITIES ? `${YB}_${RATE * quality}` : '0',
      totalSrcCost: `${YB}_100`,
    })),
  ),
);
sample(
  TblFarmRwd,
  ...SEEDS.flatMap((s, n) =>
    upTo(COLOURS.length).flatMap((index) =>
      upTo(QUALITIES).map((quality) => {
        // Quality 1 on land 1 gives just the base count. Grain of quality 2 on land 1 gives 20000
        // * 2 * 2 / 2 = 40000. Even land grades can leave a half, which is rounded: 1 * 1 * 3 / 2
        // = 1.5 becomes 2.
        const cnt = Math.round((+s.count * quality * (1 + index)) / 2);
        const text = (more: number) => `${s.name}：每次收获${cnt * more}`;
        return {
          ii: 1000 * index + 10 * n + quality,
          index,
          id: n + 1,
          quality,
          rwd: `${s.item}_${cnt}`,
          preRwd: `${s.item}_${2 * cnt}`,
          desc: text(1),
          preDesc: text(2),
        };
      }),
    ),
  ),
);
sample(TplReCharge, { id: GOODS, name: '￥30', needMoney: 30 });
// The card is tied to the purchase above by rechargeId.
sample(TplMonthCard, {
  id: CARD,
  type: CARD,
  times: 1,
  name: '农场卡',
  days: 30,
  rechargeId: GOODS,
  ybShow: `${WATER}_5`,
  rwds: `701002_300|${WATER}_50`,
});
sample(TblQuanju, { id: globals.harvest, value: 5 });
/**
 * 0 stands for success, so callers can test a result for truth to learn that it was refused.
 */
const Refused = { no: 1, lacking: 2 };
const SAID = { 0: '操作成功', [Refused.no]: '当前无法操作', [Refused.lacking]: '材料不足' };
// The id is the answer's command followed by its thecode, so each code that 2.79 can carry has its
// text here.
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `2.79.${code}`, desc })));

interface Field {
  /**
   * The grade, from 1, which is also the index of its row in TblFarm.
   */
  land: number;
  /** Until then it rests. */
  ends: number;
  /**
   * 0 while nothing is sown. A crop sown after a harvest is kept here even while the land still
   * rests.
   */
  seed: number;
  quality: number;
  /**
   * The seed that reap sows again after each harvest; 0 for none.
   */
  planned: number;
}
/**
 * The sync splits this key at the slash again, so both places must keep the order of plot, then
 * seed.
 */
const key = (plot: number, seed: number) => `${plot}/${seed}`;
/**
 * Each call builds new fields and maps, so no two states share them. A seed or plan that is
 * missing from its map counts as quality 1.
 */
const fresh = () => ({
  fields: upTo(PLOTS).map((): Field => ({ land: 1, ends: 0, seed: 0, quality: 0, planned: 0 })),
  seeds: new Map<number, number>(),
  plans: new Map<string, number>(),
  sown: new Map<number, number>(),
});
type State = ReturnType<typeof fresh>;
const isOpen = (me: Me, plot: number) => me.of(player).amount(WealthDefine.WT_DENGJI) >= (row(TblFarmOpen, plot)?.con ?? 0);

export const farmServer = stand<State>((me) => {
  const p = me.of(player);
  const seedAt = (id: number, quality: number) => row(TblFarmSeed, { id, quality });
  const { cards } = me.of(welfare);
  const hasCard = () => (cards.get(CARD)?.ends ?? 0) > me.now;
  /** Raises a seed by one quality, with items or currency. */
  function raise(id: number, quality: number) {
    // No cost to read means an unknown seed or one of the top quality already, and both are
    // refused before anything is spent.
    const tpl = seedAt(id, quality);
    if (!tpl?.itemCost.length) return Refused.no;
    // spend gives something truthy when the player cannot pay, so currency is tried only after the
    // water has fallen short. The two are not mixed here: going from quality 2 to 3 takes 2 water
    // or 20 currency.
    return p.spend(...tpl.itemCost) && p.spend(...tpl.srcCost.map(({ type, value }) => ({ res: type, cnt: value }))) ? Refused.lacking : 0;
  }
  const rests = (field?: Field) => (field?.ends ?? 0) > me.now;
  /** On land that rests it comes up afterwards. */
  function sow(s: State, plot: number, seed: number, quality: number) {
    const field = s.fields[plot - 1];
    const tpl = seedAt(seed, quality);
    // Rest is not checked here, because reap and the plans sow on land that is still resting.
    // Whoever sows directly must check it first.
    if (!field || !tpl || !isOpen(me, plot) || field.seed || tpl.reqQua > field.land) return Refused.no;
    // The limit counts sowings since the last change of day, over all plots together.
    if (tpl.count && (s.sown.get(seed) ?? 0) >= tpl.count) return Refused.no;
    s.sown.set(seed, (s.sown.get(seed) ?? 0) + 1);
    set(field, { seed, quality });
    return 0;
  }
  function reap(s: State, ...plots: readonly number[]) {
    const ripe = s.fields.filter((field, n) => plots.includes(n + 1) && field.seed && !rests(field));
    // The rewards are looked up before the loop below clears seed and quality, which are part of
    // the key.
    const crops = ripe.map(({ land: index, seed: id, quality }) => row(TblFarmRwd, { index, id, quality }));
    if (!ripe.length) return Refused.no;
    p.win(...summed(crops.flatMap((tpl) => (hasCard() ? tpl?.preRwd : tpl?.rwd) ?? [])));
    for (const field of ripe) {
      const plot = s.fields.indexOf(field) + 1;
      // The rest starts at the harvest. It must be set before sow, which refuses a field that
      // still holds a seed.
      set(field, { seed: 0, quality: 0, ends: me.now + (row(TblFarm, field.land)?.cd ?? 0) / 1000 });
      // If sow refuses, for instance because the seed's limit is reached, the field stays empty
      // and its plan stays in place.
      if (field.planned) sow(s, plot, field.planned, s.plans.get(key(plot, field.planned)) ?? 1);
    }
    return 0;
  }
  return {
    state: fresh(),
    day: (s) => s.sown.clear(),
    sync: {
      '2.77': (s) => ({
        fields: s.fields.map((field, n) => {
          const { land, ends, seed, quality, planned } = field;
          // While the land rests, a seed already sown is held back from the client, which sees
          // only the end of the rest. Once that has passed, the crop is told as ripe with timeend
          // 0.
          const ripe = seed > 0 && !rests(field);
          return {
            fieldindex: n + 1,
            fieldlandindex: land,
            lock: !isOpen(me, n + 1),
            timeend: ripe ? 0 : ends,
            prepireseed: planned,
            growupseed: ripe ? seed : 0,
            growupseedqua: ripe ? quality : 0,
          };
        }),
        seeds: [...s.seeds].map(([seedindex, seedqua]) => ({ seedindex, seedqua })),
        preseeds: [...s.plans].map(([plan, seedqua]) => {
          const [landindex = 0, seedindex = 0] = plan.split('/').map(Number);
          return { landindex, seedindex, seedqua };
        }),
        planttimes: [...s.sown].map(([itemid, itemcount]) => ({ itemid, itemcount })),
      }),
    },
    on: {
      '2.78'({ querytype, parm1, parm2, parm3, parm4, parm5, parm6 }, s, push) {
        // What the parms mean depends on querytype: parm1 is a plot for some requests and a seed
        // for others. These two values are used only where parm1 is a plot.
        const field = s.fields[parm1 - 1];
        const planned = key(parm1, parm2);
        const work: Record<number, () => number> = {
          [Op.COP_UpSeeds]() {
            const now = s.seeds.get(parm1) ?? 1;
            const refused = raise(parm1, now);
            if (!refused) s.seeds.set(parm1, now + 1);
            return refused;
          },
          [Op.COP_SowSeeds]: () =>
            (s.seeds.get(parm1) ?? 1) >= parm2 && !rests(s.fields[parm3 - 1]) ? sow(s, parm3, parm1, parm2) : Refused.no,
          [Op.COP_ReqRwd]: () => reap(s, parm1),
          [Op.COP_ResetCD]() {
            // Each ten minutes begun cost 5. With 1790 seconds left that is floor(1790 / 600) + 1
            // = 3, so 15; exactly 600 seconds left count as two, so 10.
            const left = (field?.ends ?? 0) - me.now;
            if (!field || left <= 0) return Refused.no;
            if (p.spend(...resources(`${YB}_${5 * (Math.floor(left / (10 * MINUTE)) + 1)}`))) return Refused.lacking;
            field.ends = me.now;
            return 0;
          },
          [Op.COP_GradeLands]() {
            const [cost] = row(TblFarm, field?.land ?? 0)?.cost ?? [];
            if (!field || !cost) return Refused.no;
            if (p.spend({ res: cost.type, cnt: cost.value })) return Refused.lacking;
            field.land++;
            return 0;
          },
          [Op.COP_GradePreSeeds]() {
            const now = s.plans.get(planned) ?? 1;
            const refused = raise(parm2, now);
            if (!refused) s.plans.set(planned, now + 1);
            return refused;
          },
          [Op.COP_DoPreSeed]() {
            if (!field) return Refused.no;
            // The plan is kept even when the sowing that follows is refused. An empty field is
            // sown at once, also while it rests.
            field.planned = parm2;
            return field.seed ? 0 : sow(s, parm1, parm2, s.plans.get(planned) ?? 1);
          },
          [Op.COP_CancelPreSeed]() {
            if (field) field.planned = 0;
            return field ? 0 : Refused.no;
          },
          [Op.COP_ReqGetAll]: () => reap(s, ...parm4),
          [Op.COP_UpAll]: () => many(parm5, true),
          [Op.COP_PlatAll]: () => many(parm6, false),
        };
        function many(entries: typeof parm5, plans: boolean) {
          // Planned seeds keep the quality they were raised to for that plot, while seeds sown
          // directly are paid for from quality 1 on each field.
          const from = (plot: number, seed: number) => (plans ? (s.plans.get(key(plot, seed)) ?? 1) : 1);
          // A step is named by the quality it starts from, which is also its price in water. From
          // 1 to 3 this gives [1, 2], so 3 water; a seed that is already good enough gives
          // nothing.
          const steps = entries.flatMap(({ val1, val2, val3 }) => upTo(QUALITIES).slice(from(val3, val1) - 1, val2 - 1));
          const need = steps.reduce((sum, quality) => sum + quality, 0);
          // Water goes first and currency covers the rest. A need of 18 with 2 water held takes
          // those 2 and 16 * 10 = 160 currency. If that cannot be paid, no field is touched.
          const water = Math.min(need, p.count(WATER));
          if (p.spend({ id: WATER, cnt: water }, { res: YB, cnt: RATE * (need - water) })) return Refused.lacking;
          for (const { val1: seed, val2: quality, val3: plot } of entries) {
            const own = s.fields[plot - 1];
            if (plans) s.plans.set(key(plot, seed), Math.max(from(plot, seed), quality));
            if (plans && own) own.planned = seed;
            if (!own?.seed && (plans || !rests(own))) sow(s, plot, seed, quality);
          }
          return 0;
        }
        const thecode = work[querytype]?.() ?? Refused.no;
        // Built after the work has run, so it carries the new quality, or the old one after a
        // refusal. Spread last into the answer, it replaces the parm of the same name.
        const told: Record<number, object> = {
          [Op.COP_UpSeeds]: { parm2: s.seeds.get(parm1) ?? 1 },
          [Op.COP_GradePreSeeds]: { parm3: s.plans.get(planned) ?? 1 },
        };
        push('2.79', { thecode, querytype, parm1, parm2, parm3, ...told[querytype] });
      },
    },
  };
});
