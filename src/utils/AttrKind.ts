// Attributes: kinds with values, read from texts, added up, shown, and counted as fight score.
import { type TblEquip, TplAttrtype } from '#gen/tables';
import { type AttrPair, row, rows } from '../tables/rows.ts';
import { by } from './by.ts';
import { GetNumPair, LT } from './StrUtils.ts';

type Attrs = readonly AttrPair[];
/** An attribute as lists show it. */
interface ShownAttr extends AttrPair {
  /** The value stands alone. */
  noName?: boolean;
  layout?: boolean;
  /** What stands before the name, and between name and value. */
  prefix?: string;
  deli?: string;
}
/** How lists are to show the entries that are read. */
type Showing = Omit<ShownAttr, keyof AttrPair>;
/** An attribute that only heroes of one job get. */
export interface JobAttr {
  job: number;
  property: number;
  value: number;
}
/** An attribute of an ornament as the server tells it, and as lists show it. */
interface OrnamentAttr {
  order?: number;
  nor?: number | boolean;
  QHval?: number;
}
/** As much of a piece of equipment as scores. */
interface Equipment {
  readonly equipInfo?: TblEquip | undefined;
}
/** Somebody who wears equipment. */
interface Wearer {
  readonly equipment: { readonly indexItems: ReadonlyMap<number, Equipment> };
}
/** Score points that stand among the attributes. */
const POINTS = 999;
/** What each level of its holder adds to kind 4, in parts of 10000. */
const PER_LEVEL = 54;
/** How far kinds 56 and 57 count. */
export const SHARE = 55;
/** Percentages, of 10000, with the kind that each raises. */
const RAISES: Readonly<Record<number, number>> = {
  5: 1,
  6: 2,
  7: 3,
  8: 4,
  9: 1,
  10: 2,
  11: 3,
  12: 4,
  60: 56,
  61: 57,
  62: 56,
  63: 57,
};

/** The numbers of each piece of a text; "" and "0" have none. */
const pieces = (text: string | undefined, list = '|', part = '_') =>
  GetNumPair(text === '0' ? '' : text, list, part).map((piece) => piece.map(Number.parseFloat));

/** Values by kind, equal kinds added. */
function total(list: Attrs) {
  const sums: Record<number, number> = {};
  for (const { type, value } of list) sums[type] = (sums[type] ?? 0) + value;
  return sums;
}
/** In ascending order of their kinds. */
const listed = (sums: Readonly<Record<number, number>>): AttrPair[] =>
  Object.entries(sums).map(([type, value]) => ({ type: Number(type), value }));
/** Raises one kind by one of its percentages. */
function ProcessDicAttr(sums: Record<number, number>, raised: number, remove: boolean, percentage: number) {
  const value = sums[raised];
  if (value) sums[raised] = value + (value * (sums[percentage] ?? 0)) / 10000;
  if (remove) delete sums[percentage];
}

export const AttrKind = {
  /** Health, attack, defence, speed. */
  s_BaseAttrKinds: [1, 2, 3, 4] as readonly number[],
  /** Kinds that a full list shows even where there is nothing of them. */
  get s_AttrOnPanel() {
    return rows(TplAttrtype).flatMap((r) => (r.display ? [r.enum] : []));
  },

  /** Least important first. */
  s_AttrRankSorted: [4, 3, 1, 2] as readonly number[],

  /** "1_100|2_50", each pair as it stands. */
  GetStrToPair(text: string | undefined, list = '|', part = '_', sort = false, extra?: Showing): ShownAttr[] {
    const pairs = pieces(text, list, part).flatMap(([type, value]) =>
      value === undefined ? [] : [{ type: Math.trunc(type!), value, ...extra }],
    );
    return sort ? AttrKind.SortAttrsWithParmArr(pairs) : pairs;
  },
  /** The same with equal kinds added, in ascending order. */
  GetAttrStrToArray: (text: string | undefined, list = '|', part = '_'): AttrPair[] =>
    listed(total(AttrKind.GetStrToPair(text, list, part))),
  /** "job_property_value|…", each as it stands. */
  GetStrToPair1: (text: string | undefined, list = '|', part = '_'): JobAttr[] =>
    pieces(text, list, part).map(([job = 0, property = 0, value = 0]) => ({ job, property, value })),
  /** The last one of each job, in the order of the jobs. */
  GetAttrStrToArray1: (text: string | undefined, list = '|', part = '_'): JobAttr[] =>
    Object.values(Object.fromEntries(AttrKind.GetStrToPair1(text, list, part).map((a) => [a.job, a]))),
  /** Any two whole numbers by the first of them, or by the second. Those of the same key are added. */
  GetAttrStrToObj: (text: string | undefined, list = '|', part = '_', swap = false): Record<number, number> =>
    total(
      AttrKind.GetStrToPair(text, list, part).map(({ type, value }) =>
        swap ? { type: Math.trunc(value), value: type } : { type, value: Math.trunc(value) },
      ),
    ),
  AttrArrayToDic: <A extends AttrPair>(list: readonly A[]): Record<number, A> => Object.fromEntries(list.map((a) => [a.type, a])),

  /**
   * Adds to the entries that `target` has, and appends what it lacks; with `newList` the sum is a list of its own, with every kind of both.
   * Entries are never changed, since rows and messages share them.
   */
  AddAttrsByArray(target: AttrPair[], added: Attrs, newList = false): AttrPair[] {
    const sum = newList ? [...target] : target;
    const places = new Map(sum.map((a, place) => [a.type, place]));
    for (const { type, value } of added) {
      const place = places.get(type);
      if (!value && !newList) continue;
      if (place === undefined) places.set(type, sum.push({ type, value }) - 1);
      else sum[place] = { ...sum[place], type, value: (sum[place]?.value ?? 0) + value };
    }
    return sum;
  },
  /** The same for attributes of ornaments, which bring their marks along. */
  AddAttrsByArray1(target: (AttrPair & OrnamentAttr)[], added: readonly (OrnamentAttr & { attrtype: number; attrvalue: number })[]) {
    for (const { attrtype: type, attrvalue: value, ...marks } of added) {
      if (target.some((a) => a.type === type)) AttrKind.AddAttrsByArray(target, [{ type, value }]);
      else if (value) target.push({ type, value, ...marks });
    }
    return target;
  },
  /** Adds what a text lists. The entries that it touches get `extra`, and none of them falls below `least`. */
  AddMoreAttrs(target: ShownAttr[], text: string, list = '|', part = '_', extra?: Showing, least = -Infinity): ShownAttr[] {
    for (const { type, value } of listed(AttrKind.GetAttrStrToObj(text, list, part))) {
      const place = target.findIndex((a) => a.type === type);
      const old = target[place];
      if (old) target[place] = { ...old, value: Math.max(old.value + value, least), ...extra };
      else target.push({ type, value, ...extra });
    }
    return target;
  },
  AddHugerAttrs: (target: ShownAttr[], text: string, list = '|', part = '_', extra?: Showing): ShownAttr[] =>
    AttrKind.AddMoreAttrs(target, text, list, part, extra, 0),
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
    const sums = total(list);
    for (const [kind, raised] of Object.entries(RAISES)) ProcessDicAttr(sums, raised, remove, Number(kind));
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

  GetAttrName: (type: number) => row(TplAttrtype, type)?.name ?? LT(type === POINTS ? '额外战力' : '未知属性'),
  /** A whole number, or a percentage with its sign. */
  GetAttrShowStr: (type: number, value: number) =>
    row(TplAttrtype, type)?.precent ? `${Math.round(value) / 100}%` : String(Math.round(value)),
  GetAttrShowDesc: (type: number, value: number, sep: string) => AttrKind.GetAttrName(type) + sep + AttrKind.GetAttrShowStr(type, value),
  GetAttrLabelIcon: (type: number) => `img_attr${type}.png`,
  /** What a list shows, in whole numbers: attack first, then health and the others. `all` has the kinds that others leave out, too. */
  GetRoundAttr: (list: readonly ShownAttr[], all = false): ShownAttr[] =>
    AttrKind.GetRoundAttrNotSort(list, all).sort(
      by(
        (a) => Math.abs(a.type - 2),
        (a) => a.type,
      ),
    ),
  GetRoundAttrNotSort: (list: readonly ShownAttr[], all = false): ShownAttr[] =>
    list
      .filter(({ type }) => type !== POINTS && (all || row(TplAttrtype, type)?.display))
      .map(({ type, value, noName = false }) => ({ type, value: Math.round(value), noName })),
  /** Sorts by the places of the kinds in `order`: the last one there comes first, and what it lacks comes last. */
  SortAttrsWithParmArr<A extends AttrPair>(list: A[], order?: readonly number[]): A[] {
    const kinds = order ?? AttrKind.s_AttrRankSorted;
    return list.sort(by((a) => -kinds.indexOf(a.type)));
  },

  GetFightScoreByType: (type: number, value: number) => (type === POINTS ? value : value * (Number(row(TplAttrtype, type)?.zhanli) || 0)),
  GetFightScoreByAttrArray: (list: Attrs, { excluded = [] }: { excluded?: readonly number[] } = {}): number =>
    Math.round(list.reduce((sum, a) => sum + (excluded.includes(a.type) ? 0 : AttrKind.GetFightScoreByType(a.type, a.value)), 0)),
  /** What a piece scores by its row alone. */
  GetEquipLoaderBaseFightScore: ({ equipInfo }: Equipment): number =>
    equipInfo ? AttrKind.GetFightScoreByAttrArray(equipInfo.attrArr) + (equipInfo.bonusCP || 0) : 0,
  /** The slot in which it is worn, -1 for what is no equipment. */
  GetSameEquipIndex: ({ equipInfo }: Equipment) => equipInfo?.index ?? -1,
  /** Whether it scores more than what somebody wears in its slot. */
  IsBetterEquip(equip: Equipment, role?: Wearer): boolean {
    const worn = role?.equipment.indexItems.get(AttrKind.GetSameEquipIndex(equip));
    return !worn || AttrKind.GetEquipLoaderBaseFightScore(equip) > AttrKind.GetEquipLoaderBaseFightScore(worn);
  },
};
