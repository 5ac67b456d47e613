// What wishes at the altar cost and bring.
import { TblSummon, TplActivityMain, TplSelWish, TplWishPrev } from '#gen/tables';
import { CardCampType, LotteryType, RankEm, rows } from '#kit';
import { openEvents } from '#stand/events';
import { sample } from '#stand/pack';
import { lots } from '#stand/pools';
import { HEROES, heroId, heroItem } from '#stand/rows/heroes';

const { LS_SHU, LS_WEI, LS_WU, LS_QUN, LS_YY, SEL_WEI } = LotteryType;
const { CardCampType_SHU, CardCampType_WEI, CardCampType_WU, CardCampType_QUN, CardCampType_YINYANGARRAY } = CardCampType;

const WISH = '207013_1';
/**
 * What each altar can bring, by camp; the last one draws from several camps at once.
 */
const CAMPS = new Map<number, readonly number[]>([
  [LS_SHU, [CardCampType_SHU]],
  [LS_WEI, [CardCampType_WEI]],
  [LS_WU, [CardCampType_WU]],
  [LS_QUN, [CardCampType_QUN]],
  [LS_YY, CardCampType_YINYANGARRAY],
]);
/** Wishes for points, by camp. */
const FOR_POINTS = [18, 19, 20, 21, 22, 23];
/**
 * Camps below this number have a wish for a single hero.
 */
const USUAL = 4;
// Ids are the type plus 10, so type 18 gets id 28. The wishes for one hero rely on their types
// following SEL_WEI in the order of the camps.
sample(
  TblSummon,
  ...[...CAMPS.keys()].map((type) => ({ id: type + 10, type, itemCost: WISH })),
  ...FOR_POINTS.map((type) => ({ id: type + 10, type, srcCost: '23_1000', vipLev: 2, playAni: 1 })),
  ...CardCampType.CardCampType_NORMAL_ARRAY.map((camp) => ({
    id: SEL_WEI + camp + 10,
    type: SEL_WEI + camp,
    itemCost: WISH,
    itemCost2: '207014_1',
    playAni: 1,
  })),
);

/** In hundredths of a percent, a hero of five stars. */
const BEST = 300;
const WHOLE = 10_000;
const GIFTS = [
  ['400101', 20],
  ['400107', 30],
  ['207015', 1],
] as const;
/**
 * Counts on through all altars, so that no two rows share an id.
 */
let id = 0;
for (const camps of CAMPS.values()) {
  const found = HEROES.filter(({ camp, born }) => camps.includes(camp) && born > 3);
  const great = found.filter(({ born }) => born === 5);
  const good = found.filter(({ born }) => born === 4);
  // What the heroes leave of the whole goes to the gifts. With two heroes of five stars and three
  // of four, 10000 - 600 - 1800 leaves 7600: the gifts get 2534, 2533 and 2533, and the sum is
  // whole again.
  const rest = WHOLE - BEST * great.length - 2 * BEST * good.length;
  sample(
    TplWishPrev,
    ...found.map(({ sign, born: star, camp, name }) => ({
      id: ++id,
      cardid: heroItem(heroId(sign, star)),
      camp,
      star,
      name,
      num: 1,
      oppo: star === 5 ? BEST : 2 * BEST,
    })),
    ...GIFTS.map(([cardid, num], n) => ({
      id: ++id,
      cardid,
      camp: camps[0]!,
      star: 4,
      num,
      oppo: Math.floor(rest / GIFTS.length) + (n ? 0 : rest % GIFTS.length),
    })),
  );
}
/**
 * Asking for five stars also shuts out the gifts, which are entered with four.
 */
const prizes = (camps: readonly number[], star = 0) =>
  rows(TplWishPrev).flatMap((p) => (camps.includes(p.camp) && p.star >= star ? { id: p.cardid, cnt: p.num, weight: p.oppo } : []));
for (const [type, camps] of CAMPS) lots.set(type, () => prizes(camps));
// The place in the list is the camp, so type 20 brings heroes of camp 2.
for (const [camp, type] of FOR_POINTS.entries()) lots.set(type, () => prizes([camp], 5));

/** Heroes for whom one can wish: one wish in ten brings them. */
const CHOICE = HEROES.filter(({ born, camp }) => born === 5 && camp < USUAL);
// The pool named here is the one whose lots are set below for the same camp.
sample(TplSelWish, ...CHOICE.map(({ sign, camp }) => ({ index: heroId(sign, 5), fragID: 0, camp, sumType: SEL_WEI + camp })));
for (let camp = 0; camp < USUAL; camp++)
  lots.set(SEL_WEI + camp, ({ xyspecardid }) => [
    { id: heroItem(xyspecardid), cnt: 1, weight: 1 },
    { id: 400107, cnt: 30, weight: 9 },
  ]);

/** A race of wishes. */
sample(TplActivityMain, {
  mainID: 4601,
  type: 46,
  subType: 1,
  name: '许愿榜',
  btnRes: '花.png',
  rankID: 1,
  rankType: RankEm.RankEm_HD_XuYuan,
});
// Opens the event, so that the race is among those told when the altar asks.
openEvents({ 4601: {} });
