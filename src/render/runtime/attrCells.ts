// Rows that tell an attribute with its value, and what raises it.
import { LSxilianTpl } from '#gen/tables';
import type { AttrPair } from '../../tables/rows.ts';
import { rows } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { LT } from '../../utils/texts.ts';
import { cell } from '../logic/cell.ts';

export interface AttrRow extends AttrPair {
  /** After the next step. */
  nextValue?: number;
  /** What its level adds. */
  QHval?: number;
  /** Of a value that was rolled: from which dice. */
  order?: number;
  nor?: number;
  color?: string;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTAbiCell: AttrRow;
    RTAbiCell4: AttrRow;
  }
}
const { GetAttrName, GetAttrShowStr } = AttrKind;

/** The best that these dice can give: the last of the values that they have. */
function bestOf({ type, order, nor }: AttrRow) {
  const dice = order && rows(LSxilianTpl, { order, xltype: nor ?? 0, attrtype: type })[0];
  return dice ? Number.parseFloat(dice.prob.split('|').at(-1) ?? '') : Number.NaN;
}
/** The same words stand in all forms of the cell. */
function words(a: AttrRow) {
  const most = bestOf(a);
  return {
    labName: GetAttrName(a.type),
    labAttr: GetAttrShowStr(a.type, a.value),
    intenAttr: a.QHval ? `${LT(101148)}${GetAttrShowStr(a.type, a.QHval)}]` : '',
    maxval: most ? (a.value >= most ? LT(200372) : `${LT(102043)} ${GetAttrShowStr(a.type, most)}]`) : '',
  };
}
export const RTAbiCell4 = cell('RTAbiCell4', (k, a) => {
  for (const [name, text] of Object.entries(words(a)) as [keyof ReturnType<typeof words>, string][]) {
    k[name].text = text;
    k[name].visible = Boolean(text);
  }
  if (a.color) k.labAttr.color = a.color;
  k.imgMax.visible = k.imgArrow.visible = false;
});
export const RTAbiCell = cell('RTAbiCell', (k, a) => {
  const { nextValue = 0, type, value } = a;
  for (const [name, text] of Object.entries(words(a)) as [keyof ReturnType<typeof words>, string][]) {
    k[name].text = text;
    k[name].visible = Boolean(text);
  }
  if (a.color) k.labAttr.color = a.color;
  k.imgIcon.skin = AttrKind.GetAttrLabelIcon(type);
  k.labNextAttr.text = nextValue ? GetAttrShowStr(type, nextValue) : '';
  k.labAddAttr.text = `+${GetAttrShowStr(type, nextValue - value)}`;
  k.labNextAttr.visible = k.imgNextArrow.visible = nextValue !== 0;
  for (const part of [k.imgArrow, k.imgIcon2, k.imgMax, k.boxAddAttr, k.labAdd]) part.visible = false;
});
