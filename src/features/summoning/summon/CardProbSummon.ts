// What the pools of heroes hold, star by star.
import { TblCard, TblItem, TplSummonPro } from '#gen/tables';
import { by, LotteryType, OddsWindow, once, row, rows, type Shelf, sorted } from '#kit';

const { SP_POINT, SP_YOUQING, SP_BASIC, SP_ADV } = LotteryType;
/** By tab. */
const POOLS = [
  { type: SP_BASIC, name: '普通招募' },
  { type: SP_YOUQING, name: '友情招募' },
  { type: SP_ADV, name: '高级招募' },
  { type: SP_POINT, name: '积分招募' },
];
const STARS = [5, 4, 3, 2, 1];
/** Chances are told in thousandths of a percent. */
const PARTS = 1000;

function shelves(type: number): readonly Shelf[] {
  const all = rows(TplSummonPro, { type }).sort(by(({ order }) => order));
  return STARS.flatMap((star) => {
    const found = all.filter((hero) => hero.star === star);
    const [first] = found;
    return first ? { title: first.desc, prizes: found.map(({ id, count, oppo }) => ({ id, cnt: count, chance: oppo / PARTS })) } : [];
  });
}

/** Of the best heroes that a pool can bring, the one who comes least often. */
export function rarestOf(type: number) {
  const [best] = sorted(
    rows(TplSummonPro, { type }),
    ({ star }) => -star,
    ({ oppo }) => oppo,
    ({ order }) => order,
  );
  return row(TblCard, row(TblItem, best?.id ?? 0)?.cardID ?? 0);
}

/** All pools of the summon screen, on the tab of one of them. */
export const openPoolOdds = (type: number) =>
  OddsWindow.getMe().open(
    POOLS.map((pool) => ({ name: pool.name, shelves: shelves(pool.type) })),
    POOLS.findIndex((pool) => pool.type === type),
  );

/** One pool alone. */
export class CardProbSummon {
  static getMe = once(() => new CardProbSummon());
  OpenType(pool: number) {
    OddsWindow.getMe().open([{ name: '', shelves: shelves(pool) }]);
  }
}
