// What a wish can bring, camp by camp.
import { TplWishPrev } from '#gen/tables';
import { CardCampType, CommonColor, cStr, html, LT, type OddsPage, OddsWindow, rows } from '#kit';

const { CardCampType_CAMPARRAY: CAMPS, CardCampType_YINYANGARRAY: TOGETHER } = CardCampType;
/** Chances are told in hundredths of a percent. */
const PARTS = 100;
const all: readonly number[] = TOGETHER;

function pageOf(camp: number): OddsPage {
  // Each camp of the joint group is given the prizes of the whole group, so their pages differ
  // only in name.
  const camps = all.includes(camp) ? all : [camp];
  const found = rows(TplWishPrev).filter((prize) => camps.includes(prize.camp));
  const shelves = [5, 4].map((star) => {
    const prizes = found
      .filter((prize) => prize.star === star)
      .map(({ cardid: id, num: cnt, oppo }) => ({ id, cnt, chance: oppo / PARTS }));
    const sum = prizes.reduce((whole, { chance }) => whole + chance, 0);
    // The chances are already in percent; rounding to two places hides binary remainders, and the
    // unary plus turns 2.50 into 2.5.
    return { title: html`${LT('总概率：')}${cStr(`${+sum.toFixed(2)}%`, CommonColor.CC_Lianghuang)}`, prizes };
  });
  return { name: CardCampType.getCampStr(camp), shelves };
}
/** Yin and yang are wished for together. */
export function openWishOdds(camp: number) {
  const pages = CAMPS.filter((one) => pageOf(one).shelves.some(({ prizes }) => prizes.length));
  const at = pages.indexOf(camp);
  // A camp without prizes was filtered out and opens the last page instead; with no pages at all,
  // 0 replaces -1.
  OddsWindow.getMe().open(pages.map(pageOf), Math.max(0, at < 0 ? pages.length - 1 : at));
}
