// The altar on the stand-in server: what is bought for a totem lets it grow, and heroes of its class with it.
import { TblCard, TblOperTip, TplWorship, TplWorshipAttr } from '#gen/tables';
import { GlobalID, ResTypeEm, row, rows, set } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { centre } from '../../recharge/centre/centre.stand.ts';

/**
 * A name's position is its class number, which is the `job` of both tables and the index into the
 * totems of the state.
 */
const JOBS = ['磐石图腾', '战意图腾', '灵咒图腾', '甘霖图腾'];
const LEVELS = 20;
/**
 * These numbers must agree with those that the altar window sends.
 */
const Ask = { buy: 0, refresh: 1, preview: 4, all: 5 };
/**
 * Each code is the last part of a `2.102.` key among the tips below, so the order of those texts
 * matters; 0 is success.
 */
const Refused = { bought: 1, money: 2, refreshes: 3 };
sample(
  TplWorship,
  ...JOBS.map((_, job) => ({
    index: job + 1,
    job,
    goldGood: `${207015}_1`,
    goldPrice: '200000_160000',
    goldPro: 10,
    ybGood: `${400101}_2`,
    ybPrice: '200_160',
    ybPro: 50,
  })),
);
// `prog` is what leads from this level to the next: 50 at level 0, 80 at level 1. Class 0 gets
// twice the first attribute, so level 3 gives it 1200 and the others 600.
sample(
  TplWorshipAttr,
  ...JOBS.flatMap((name, job) =>
    [0, ...upTo(LEVELS)].map((lev) => ({
      index: 100 * (job + 1) + lev,
      lev,
      job,
      name,
      prog: 50 + 30 * lev,
      attr: `1_${200 * lev * (job ? 1 : 2)}|2_${40 * lev}|3_${20 * lev}`,
    })),
  ),
);
sample(
  TblOperTip,
  ...['操作成功', '已购买过，请刷新后再来', '货币不足', '今日刷新次数已用完'].map((desc, code) => ({ id: `2.102.${code}`, desc })),
);

const totem = (job: number) => ({ job, lev: 0, step: 0, usedfreetime: 0, dayusedtotal: 0, buyedtime: [0, 0] });
type Totem = ReturnType<typeof totem>;
/** Who holds the privilege pays less, and refreshes more often. */
const offers = (job: number, cheap: boolean) => {
  // The full price comes first and the reduced one second, so `Number(cheap)` picks it by index.
  const tpl = rows(TplWorship, { job })[0];
  return tpl
    ? [
        { coin: ResTypeEm.RTE_JINBI, price: tpl.goldPrice[Number(cheap)] ?? 0, good: tpl.goldGood, progress: tpl.goldPro },
        { coin: ResTypeEm.RTE_YB, price: tpl.ybPrice[Number(cheap)] ?? 0, good: tpl.ybGood, progress: tpl.ybPro },
      ]
    : [];
};
/**
 * Carries what is left over into the next level, as often as it suffices: 150 on a new totem takes
 * 50, then 80, and ends at level 2 with a step of 20. At the last level the step still adds up,
 * but raises nothing.
 */
function grow(one: Totem, progress: number) {
  one.step += progress;
  for (;;) {
    const { prog = 0 } = rows(TplWorshipAttr, { job: one.job, lev: one.lev })[0] ?? {};
    if (one.lev >= LEVELS || one.step < prog) return;
    one.step -= prog;
    one.lev++;
  }
}

export const sacrifice = stand<Totem[]>((me) => {
  const p = () => me.of(player);
  const cheap = () => me.of(centre).privileges.has(GlobalID.getVal(834));
  function buy(one: Totem, n: number) {
    const offer = offers(one.job, cheap())[n];
    // An offer number that does not exist gets the same refusal as one already bought.
    if (!offer || one.buyedtime[n]) return Refused.bought;
    // A truthy result of `spend` is taken as a refusal, so payment comes before the item, the mark
    // and the growth.
    if (p().spend({ res: offer.coin, cnt: offer.price })) return Refused.money;
    if (offer.good) p().win(offer.good);
    one.buyedtime[n] = 1;
    grow(one, offer.progress);
    return 0;
  }
  // The pack adds one free refresh here and two paid ones below.
  const free = (one: Totem) => GlobalID.getVal(433) + Number(cheap()) - one.usedfreetime;
  const paid = (one: Totem) => GlobalID.getVal(434) + 2 * Number(cheap()) - (one.dayusedtotal - one.usedfreetime);
  function refresh(one: Totem) {
    // Free refreshes go first. A paid one raises only `dayusedtotal`, which is how `paid` tells
    // the two apart.
    const costs = free(one) <= 0;
    if (costs && paid(one) <= 0) return Refused.refreshes;
    if (costs && p().spend({ res: ResTypeEm.RTE_YB, cnt: GlobalID.getVal(435) })) return Refused.money;
    if (!costs) one.usedfreetime++;
    one.dayusedtotal++;
    one.buyedtime = [0, 0];
    return 0;
  }
  /** All refreshes that are left today, and all that can be bought before, between and after them. */
  function whole(one: Totem) {
    // Each refresh opens one more round of buying, and the current round adds 1. With 1 free and 2
    // paid left, an untouched offer can be bought 4 times, and one already bought in this round 3
    // times.
    const [spare, more] = [Math.max(0, free(one)), Math.max(0, paid(one))];
    const bought = offers(one.job, cheap()).map((offer, n) => ({ ...offer, times: spare + more + 1 - (one.buyedtime[n] ?? 0) }));
    const [gold = 0, yb = 0] = bought.map(({ price, times }) => price * times);
    // The paid refreshes cost the same coin as the second offer, so their price is added to it.
    return { spare, more, bought, gold, yb: yb + more * GlobalID.getVal(435) };
  }
  function buyAll(one: Totem) {
    const { spare, more, bought, gold, yb } = whole(one);
    // Without a refresh left this is refused, even if an offer of the current round is still open.
    if (!(spare + more)) return Refused.refreshes;
    // Both coins go into one call, before anything is counted or given.
    if (p().spend({ res: ResTypeEm.RTE_JINBI, cnt: gold }, { res: ResTypeEm.RTE_YB, cnt: yb })) return Refused.money;
    one.usedfreetime += spare;
    one.dayusedtotal += spare + more;
    // The last round is bought as well, so both offers end up as taken.
    one.buyedtime = [1, 1];
    for (const { good, progress, times } of bought) {
      if (good) p().win({ id: good.id, cnt: good.cnt * times });
      grow(one, progress * times);
    }
    return 0;
  }
  return {
    state: JOBS.map((_, job) => totem(job)),
    day(totems) {
      // A new day resets the counts and the offers; level and step stay.
      for (const one of totems) set(one, { usedfreetime: 0, dayusedtotal: 0, buyedtime: [0, 0] });
    },
    attrs: ({ cardid }, totems) => {
      // The totems are indexed by the class of the hero's card, and a card without a row counts as
      // class 0.
      const { lev = 0, job = 0 } = totems[row(TblCard, cardid)?.job ?? 0] ?? {};
      return rows(TplWorshipAttr, { job, lev })[0]?.attr ?? [];
    },
    sync: { '2.100': (totems) => ({ infos: totems.map((one) => ({ ...one, buyedtime: [...one.buyedtime] })) }) },
    on: {
      '2.101'({ querytype, job, parm1 }, totems, push) {
        const one = totems[job];
        if (!one) return;
        // A preview changes nothing: it sends the sums of `whole` and returns before the result
        // message below.
        if (querytype === Ask.preview) {
          const { spare: costfreetime, more: costpaytime, gold: costgold, yb: costyb, bought } = whole(one);
          const { good, times = 0 } = bought.at(-1) ?? {};
          const [gotitemid, gotitemcount] = [good?.id ?? 0, (good?.cnt ?? 0) * times];
          return push('2.113', { job, costfreetime, costpaytime, costgold, costyb, gotitemid, gotitemcount });
        }
        let thecode = 0;
        if (querytype === Ask.buy) thecode = buy(one, parm1);
        if (querytype === Ask.refresh) thecode = refresh(one);
        if (querytype === Ask.all) thecode = buyAll(one);
        // The code goes out for refusals too, so that the matching tip can be told.
        push('2.102', { thecode, job });
      },
    },
  };
});
