// What stronger deputies would bring to a place.
import { TplCardFukushoCPXS } from '#gen/tables';
import { fujiang2UI } from '#gen/ui';
import { type AttrPair, cell, type EntityCard, LT, once, rows, TipsCmn } from '#kit';

interface Brackets {
  master: EntityCard;
  place: number;
  /** How strong the deputy is whom it is about, 0 for nobody. */
  score: number;
}
interface Bracket {
  cp: number;
  attrs: readonly AttrPair[];
  reached: boolean;
  now: boolean;
}
const WAN = 1e4;
const YI = 1e8;
/**
 * Both roundings go down: 123456789 becomes 1.2 of YI, 56789 becomes 5 of WAN, and 9999 stays as
 * it is.
 */
const short = (n: number) => (n >= YI ? LT('&0&亿', Math.floor(n / (YI / 10)) / 10) : n >= WAN ? LT('&0&万', Math.floor(n / WAN)) : n);

export class TipFuJiang extends TipsCmn<fujiang2UI, Brackets> {
  static getMe = once(() => new TipFuJiang(fujiang2UI));
  override Draw({ master, place, score }: Brackets) {
    const all = rows(TplCardFukushoCPXS, { id: master.Sign });
    // A threshold counts once the score is above it, not when equal. findLast gives the highest
    // one reached as long as the rows rise by cp.
    const now = all.findLast(({ cp }) => cp < score);
    this.ui.listAttr.array = all.map((tpl): Bracket => {
      const attrs = [tpl.fujiang1, tpl.fujiang2, tpl.fujiang3, tpl.fujiang4][place] ?? [];
      // A score of 0 marks each row as reached, so none is grey, and with no cp below 0 none is
      // marked as the present one.
      return { cp: tpl.cp, attrs, reached: !score || tpl.cp < score, now: tpl === now };
    });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFJHCell: Bracket;
  }
}
cell('RTFJHCell', (k, { cp, attrs, reached, now }, self) => {
  k.labHName.text = `【${LT('战力达到&0&', short(cp))}】`;
  k.listAttr.array = attrs;
  k.imgAct.visible = now;
  self.gray = !reached;
});
