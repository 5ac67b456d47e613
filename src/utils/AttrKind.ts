// Attributes by their kind.
import { TplAttrtype } from '#gen/tables';
import { type AttrPair, row } from '../tables/rows.ts';

/** Score points that stand among the attributes. */
const POINTS = 999;

export const AttrKind = {
  GetFightScoreByType: (type: number, value: number) => (type === POINTS ? value : value * Number(row(TplAttrtype, type)?.zhanli ?? 0)),
  GetFightScoreByAttrArray: (attrs: readonly AttrPair[]) =>
    Math.round(attrs.reduce((sum, a) => sum + AttrKind.GetFightScoreByType(a.type, a.value), 0)),
};
