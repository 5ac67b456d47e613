// The ways to recast a rune. Each tells what changes, what it takes, and how the player may decide himself.
import { globals } from '#gen/globals';
import { TblRuneAttr } from '#gen/tables';
import { AttrKind, type AttrPair, type AttrRow, type Cost, GlobalRef, once, rows, type SkyBook, type TextName } from '#kit';
import { recastCost } from './runes.ts';

export interface Work {
  /** As the kind of a request, and of the one that keeps its result. */
  roll: number;
  keep: number;
  /** Attributes now, and those that wait to be kept. */
  attrs?(rune: SkyBook): readonly [readonly AttrRow[], readonly AttrRow[]];
  /** Skills change, and count towards a super recast. */
  skills?: true;
  price(tpl: TblRuneAttr): Cost[];
  /** At the price of an item the player says what it becomes: at once, by a kind of request of its own, or as the next result. */
  chosen?: {
    caption: TextName;
    /** The global value that names the item; without it there is no such choice. */
    item: number;
    optype: number;
    /** What there is for each place; skills have a list of their own. */
    options?(rune: SkyBook): (readonly AttrPair[])[];
  };
}

function priceOf([item = '0', cnt = '0']: readonly string[], [res = '0', amount = '0']: readonly string[], rebate = true): Cost[] {
  return [
    { itemID: +item, cost: recastCost(+cnt, rebate && GlobalRef.s_ZhuBaoMgr.opened) },
    { coinType: +res, cost: +amount },
  ].filter(({ cost }) => cost);
}
const ownAttrs = ({ attrs, tmpattrs }: SkyBook) => [attrs, tmpattrs] as const;
/** The best of each kind. */
function best(options: readonly AttrPair[]) {
  const all = new Map<number, AttrPair>();
  for (const option of options) if (option.value > (all.get(option.type)?.value ?? 0)) all.set(option.type, option);
  return [...all.values()].sort((a, b) => a.type - b.type);
}
/** What refining can bring, in two groups: the same for all runes. */
const refining = once(() => {
  const { refineArr = [], magicArr = [] } = rows(TblRuneAttr, { star: 5 })[0] ?? {};
  return [refineArr, magicArr].filter(({ length }) => length);
});
/** With its share of the best. */
function refined({ type, value }: AttrPair): AttrRow {
  const per =
    refining()
      .flat()
      .findLast((option) => option.type === type && option.value === value)?.per ?? '';
  return { type, value, words: `${AttrKind.GetAttrShowDesc(type, value, ' ')} ${per}` };
}
/** Runes of so many stars and more have more of everything. */
const RAISED_FROM = 2;
/** The row that tells how much more. */
const RAISED_BY = 800008;
function raised({ tpl }: SkyBook, { type, value }: AttrPair): AttrPair {
  const more = (tpl?.star ?? 0) >= RAISED_FROM ? rows(TblRuneAttr, { id: RAISED_BY })[0]?.addAttr.find((a) => a.type === type)?.value : 0;
  return { type, value: Math.floor(value * (1 + (more ?? 0) / 10000)) };
}

const PLAIN: Work = { roll: 0, keep: 1, attrs: ownAttrs, skills: true, price: (tpl) => priceOf(tpl.itemCost, tpl.srcCost) };
const SKILLS: Work = {
  roll: 3,
  keep: 4,
  skills: true,
  price: PLAIN.price,
  chosen: { caption: '自选技能', item: globals.runeSkills, optype: 7 },
};
const ATTRS: Work = {
  roll: 2,
  keep: 5,
  attrs: ownAttrs,
  price: (tpl) => priceOf(tpl.attrItemCost, tpl.attrSrcCost),
  chosen: {
    caption: '指定属性',
    item: globals.runeAttrs,
    optype: 6,
    options(rune) {
      const { attrs = [] } = rune.tpl ?? {};
      const all = best(attrs.flatMap((text) => AttrKind.GetStrToPair(text))).map((attr) => raised(rune, attr));
      return rune.attrs.map(() => all);
    },
  },
};
export const REFINE: Work = {
  roll: 10,
  keep: 11, // ~ `optype` of "3.87" that keeps the refined values of a rune
  price: (tpl) => priceOf(tpl.itemCost, tpl.srcCost, false),
  attrs: ({ refine, tmprefine }) => [refine.map(refined), tmprefine.map(refined)],
  chosen: { caption: '指定属性', item: globals.runeAttrs, optype: 10, options: () => refining().map(best) },
};
const REFINED = 5;
/** By their tabs: a rune that has not broken through has all of it at once. */
export function worksOf({ tpl }: SkyBook): readonly Work[] {
  if (!tpl?.broke) return [PLAIN];
  return tpl.star === REFINED ? [SKILLS, ATTRS, REFINE] : [SKILLS, ATTRS];
}
