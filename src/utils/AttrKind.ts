// Attributes: kinds with values, read from texts, added up, shown, and counted as fight score.
import { TplAttrtype } from '#gen/tables';
import { type AttrPair, Parse2Itm, parseAttrs, row, rows } from '../tables/rows.ts';
import { by } from './by.ts';
import { LT } from './StrUtils.ts';

type Attrs = readonly AttrPair[];
/** An attribute as lists show it. */
export interface ShownAttr extends AttrPair {
  /** The value stands alone. */
  noName?: boolean;
}
/** Score points that stand among the attributes. */
const POINTS = 999;
/** What each level of its holder adds to kind 4, in parts of 10000. */
const PER_LEVEL = 54;
/** How far kinds 56 and 57 count. */
const SHARE = 55;
/** Percentages, of 10000, with the kind that each raises. */
// biome-ignore format: several to a line
const RAISES: Readonly<Record<number, number>> = {
  5: 1, 6: 2, 7: 3, 8: 4, 9: 1, 10: 2, 11: 3, 12: 4, 60: 56, 61: 57, 62: 56, 63: 57,
};

/** Values by kind, equal kinds added. */
function total(list: Attrs) {
  const sums: Record<number, number> = {};
  for (const { type, value } of list) sums[type] = (sums[type] ?? 0) + value;
  return sums;
}
/** In ascending order of their kinds. */
const listed = (sums: Readonly<Record<number, number>>): AttrPair[] =>
  Object.entries(sums).map(([type, value]) => ({ type: Number(type), value }));
const shown = ({ type }: AttrPair) => type !== POINTS && row(TplAttrtype, type)?.display;

export const AttrKind = {
  /** Health, attack, defence, speed. */
  s_BaseAttrKinds: [1, 2, 3, 4] as readonly number[],
  /** Kinds that a full list shows even where there is nothing of them. */
  get s_AttrOnPanel() {
    return rows(TplAttrtype).flatMap((r) => (r.display ? [r.enum] : []));
  },

  /** "1_100|2_50", each pair as it stands. */
  GetStrToPair: parseAttrs,
  /** The same with equal kinds added, in ascending order. */
  GetAttrStrToArray: (text: string, list = '|', part = '_') => listed(total(parseAttrs(text, list, part))),
  /** Any two whole numbers by the first of them, or by the second. */
  GetAttrStrToObj: (text: string, list = '|', part = '_', swap = false) =>
    total(Parse2Itm(text, list, part).map(({ id, cnt }) => (swap ? { type: cnt, value: id } : { type: id, value: cnt }))),
  AttrArrayToDic: <A extends AttrPair>(list: readonly A[]): Record<number, A> => Object.fromEntries(list.map((a) => [a.type, a])),

  /**
   * Adds to the entries that `target` has, and appends what it lacks; with `newList` the sum is a list of its own.
   * Entries are never changed, since rows and messages share them.
   */
  AddAttrsByArray(target: AttrPair[], added: Attrs, newList = false): AttrPair[] {
    const sum = newList ? [...target] : target,
      places = new Map(sum.map((a, place) => [a.type, place]));
    for (const { type, value } of added) {
      const place = places.get(type);
      if (!value) continue;
      if (place === undefined) places.set(type, sum.push({ type, value }) - 1);
      else sum[place] = { ...sum[place], type, value: (sum[place]?.value ?? 0) + value };
    }
    return sum;
  },
  AddMoreAttrs: (target: AttrPair[], text: string, list = '|', part = '_') =>
    AttrKind.AddAttrsByArray(target, AttrKind.GetAttrStrToArray(text, list, part)),
  /** Multiplies kind by kind; a factor without a value becomes one. */
  MultiplyAttrArray(target: AttrPair[], factors: Attrs) {
    for (const { type, value } of factors) {
      const place = target.findLastIndex((a) => a.type === type);
      if (place < 0) target.push({ type, value });
      else target[place] = { type, value: (target[place]?.value ?? 0) * value };
    }
  },
  GetScaledAttrArray: (list: Attrs, factor: number): AttrPair[] => list.map(({ type, value }) => ({ type, value: value * factor })),
  PowAttrArray: (list: Attrs, n: number): AttrPair[] => list.map(({ type, value }) => ({ type, value: value ** n })),

  /**
   * Raises each kind by its percentages, one after the other; they go when they are used, unless `remove` is off.
   * `final` counts kinds 56 and 57 only as far as kind 55 allows.
   */
  GetPercentAbiIntoFinal(list: Attrs, { remove = true, final = false, level = 0 } = {}): AttrPair[] {
    const sums = total(list),
      raise = (kind: number, part: number) => void (sums[kind] = (sums[kind] ?? 0) * (1 + part / 10000));
    for (const [kind, raised] of Object.entries(RAISES)) {
      raise(raised, sums[Number(kind)] ?? 0);
      if (remove) delete sums[Number(kind)];
    }
    const perLevel = sums[PER_LEVEL] ?? 0;
    if (level && perLevel > 0 && sums[4]) {
      sums[4] += (level * perLevel) / 10000;
      if (remove) delete sums[PER_LEVEL];
    }
    if (final) {
      const share = Math.min(Math.max(sums[SHARE] ?? 0, 0), 10000) / 10000;
      for (const kind of [56, 57]) sums[kind] = (sums[kind] ?? 0) * share;
      if (remove) delete sums[SHARE];
    }
    return listed(sums).filter((a) => a.value);
  },

  GetAttrName: (type: number) => row(TplAttrtype, type)?.name ?? LT(type === POINTS ? 100420 : 100421),
  /** A whole number, or a percentage with its sign. */
  GetAttrShowStr: (type: number, value: number) =>
    row(TplAttrtype, type)?.precent ? `${Math.round(value) / 100}%` : String(Math.round(value)),
  GetAttrShowDesc: (type: number, value: number, sep: string) => AttrKind.GetAttrName(type) + sep + AttrKind.GetAttrShowStr(type, value),
  GetAttrLabelIcon: (type: number) => `img_attr${type}.png`,
  /** What a list shows, in whole numbers: attack first, then health and the others. */
  GetRoundAttr: (list: readonly ShownAttr[]): ShownAttr[] =>
    AttrKind.GetRoundAttrNotSort(list).sort(
      by(
        (a) => Math.abs(a.type - 2),
        (a) => a.type,
      ),
    ),
  GetRoundAttrNotSort: (list: readonly ShownAttr[]): ShownAttr[] =>
    list.filter(shown).map(({ type, value, noName = false }) => ({ type, value: Math.round(value), noName })),
  /** Sorts by the places of the kinds in `order`: the last one there comes first, and what it lacks comes last. */
  SortAttrsWithParmArr: (list: AttrPair[], order: readonly number[] = [4, 3, 1, 2]) => list.sort(by((a) => -order.indexOf(a.type))),

  GetFightScoreByType: (type: number, value: number) => (type === POINTS ? value : value * (Number(row(TplAttrtype, type)?.zhanli) || 0)),
  GetFightScoreByAttrArray: (list: Attrs) => Math.round(list.reduce((sum, a) => sum + AttrKind.GetFightScoreByType(a.type, a.value), 0)),
};
