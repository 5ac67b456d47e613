// The bonuses of a line-up's camps: all there are, and those that it has.
import { yingxiongbuzhen1UI } from '#gen/ui';
import { CommonColor, cell, inOneColor, LT, type OnCamp, once, TipsCmn } from '#kit';
import { type Bonus, bonusesOf } from './bonuses.ts';

declare module '#gen/ui' {
  interface CellRecords {
    FmtCell: Bonus;
  }
}
/**
 * Drawing works out the bonuses anew from the heroes handed to `OpenLay`; nothing is kept between
 * two openings but what the lists show.
 */
export class LayCampAbi extends TipsCmn<yingxiongbuzhen1UI, readonly OnCamp[]> {
  static getMe = once(() => new LayCampAbi(yingxiongbuzhen1UI));

  /** Heroes of chaos count for other camps already. */
  OpenLay(heroes: readonly OnCamp[]) {
    return this.open(heroes);
  }
  override Draw(heroes: readonly OnCamp[]) {
    const { listSix, listFour, listTwo, listSum, tips } = this.ui;
    const { kinds, sum } = bonusesOf(heroes);
    // The lists must stand in the order of `KINDS`: one of each camp, then the two kinds of camp.
    for (const [n, list] of [listSix, listFour, listTwo].entries()) list.array = kinds[n] ?? [];
    listSum.array = sum.map((attr) => ({ ...attr, deli: '+' }));
    listSum.visible = sum.length > 0;
    // The hint takes the place of the total when no bonus is active.
    tips.visible = !sum.length;
  }
}
const { VIVID: ON, PENDING: OFF } = CommonColor;
cell('FmtCell', (k, { tpl, count }) => {
  // A bonus that is not active keeps the colours of its own text.
  k.labDesc.html = count ? inOneColor(tpl.desc, ON) : tpl.desc;
  k.labcount.text = count ? LT('已激活x&0&', count) : `（${LT('未激活#100016')}）`;
  k.labcount.color = count ? ON : OFF;
});
