// What a hero in a bond gives, now and with more stars; there he is also replaced, or leaves.
import { TblCard, TblJiban } from '#gen/tables';
import { zhugongjiban2UI } from '#gen/ui';
import { ActionTip, AttrKind, type AttrPair, CommonColor, cell, type EntityCard, LT, once, row, rows } from '#kit';

/**
 * The opener supplies both actions with the hero and the kind, so the tip sends nothing itself.
 */
interface Bound {
  hero: EntityCard;
  type: number;
  change(): void;
  leave(): void;
}
interface Star {
  star: number;
  /** The one that he has. */
  now: number;
  his: readonly AttrPair[];
  theirs: readonly AttrPair[];
}
declare module '#gen/ui' {
  interface CellRecords {
    LeadroleJibanAttrCell: Star;
  }
}
const { PENDING, CC_Brown_L: REACHED } = CommonColor;

export class JibanAttrPreview extends ActionTip<zhugongjiban2UI, Bound> {
  static getMe = once(() => new JibanAttrPreview(zhugongjiban2UI));
  override tap = this.taps({ btnChange: this.lastAction(({ change }) => change()), btnRemove: this.lastAction(({ leave }) => leave()) });
  override Draw({ hero, type }: Bound) {
    const { labName, listAttr } = this.ui;
    labName.text = hero.Name;
    // The table has one row per hero and star. The card's sign is the same for all stars of one
    // hero, so it picks out his rows, and the empty array drops those of others. A hero of 11
    // stars thus gets his rows from the lowest to the highest, each carrying 11 as `now`.
    listAttr.array = rows(TblJiban, { type }).flatMap(({ id, attrLeadrole: his, attrCard: theirs }) => {
      const tpl = row(TblCard, { id });
      return tpl?.sign === hero.Sign ? { star: tpl.star, now: hero.Star, his, theirs } : [];
    });
    // The index counts within the filtered list, so the array has to be set first.
    listAttr.scrollTo(listAttr.array.findIndex(({ star, now }) => star === now));
  }
}
const told = (attrs: readonly AttrPair[]) => attrs.map(({ type, value }) => AttrKind.GetAttrShowDesc(type, value, '+')).join(' ');
cell('LeadroleJibanAttrCell', (k, { star, now, his, theirs }) => {
  k.labHName.text = LT('&0&星#100030', star);
  k.imgAct.visible = star === now;
  k.labHis.text = `主公 ${told(his)}`;
  k.labTheirs.text = `全队 ${told(theirs)}`;
  // Strictly more stars count as pending, so the row of his present star is coloured as reached.
  for (const label of [k.labHName, k.labHis, k.labTheirs]) label.color = star > now ? PENDING : REACHED;
});
