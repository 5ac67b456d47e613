// What equipment gives: a piece by itself, by its level and soul, by the wearer's job and by its gem; several by their suit, and when
// all of them are strong.
import type { CardLingShi } from '#gen/net';
import { LSqianghuaTpl, TblCard, TblItem, TplEquipSuit, TplReinMaster } from '#gen/tables';
import { CommonColor } from '../../define/CommonColor.ts';
import { ItemEm } from '../../define/ItemEm.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalID } from '../../logic/GlobalData.ts';
import { type AttrPair, row, rows } from '../../tables/rows.ts';
import { AttrKind, type JobAttr } from '../../utils/AttrKind.ts';
import type { AttrRow } from '../icons/attributes.ts';

/** The global value that lists, by grade, what full soul casting adds, in ten-thousandths. */
const SOUL_RATIOS = 756;
/** A carved value up to this is none: the gem's row has it then. */
const UNSET = 0.01;
const SUIT_SLOTS = 4;

export const isDivine = (item: EntityItem) => item.baseInfo?.subType === ItemEm.ItemEm_Sub_Shenbing;
export const isLords = (item: EntityItem) => item.baseInfo?.subType === ItemEm.ItemEm_Sub_LordEquip;

/** What a piece is worth by its row, its gem and its level. */
export function GetEquipScore({ equipInfo, gems, gemTpl, szTpl }: EntityItem) {
  const gem = gems[0]?.gemitemid ? (gemTpl?.score ?? 0) : 0;
  const level = szTpl ? AttrKind.GetFightScoreByAttrArray(szTpl.attr) / 2 : 0;
  return Math.floor((equipInfo?.cp ?? 0) + gem + level);
}

/** The piece's own attributes with their bonuses, then those that only its level brings. */
export function gearRows(item: EntityItem): AttrRow[] {
  const own = (item.equipInfo?.attrs ?? []).filter(({ type }) => type);
  if (!item.szTpl) return own;
  const bonuses = AttrKind.AttrArrayToDic(item.szTpl.attr);
  const marked = (attr: AttrPair) => {
    const text = bonuses[attr.type]?.value;
    return text === undefined ? attr : { ...attr, markAttr: { text, color: CommonColor.CC_Lianglv } };
  };
  const gained = Object.values(bonuses).filter(({ type }) => !own.some((attr) => attr.type === type));
  return [
    ...own.filter(({ type, value }) => value || bonuses[type]).map((attr) => ({ ...marked(attr), soulvalue: soulValue(item, attr.value) })),
    ...gained.map(({ type }) => marked({ type, value: 0 })),
  ];
}
/** What soul casting has added to a value so far; -1 for pieces that have no soul. */
function soulValue(item: EntityItem, value: number) {
  const { grade = 0, topLimit = 0 } = item.equipInfo ?? {};
  if (!isDivine(item) || !topLimit) return -1;
  const gradevalue = AttrKind.GetAttrStrToObj(GlobalID.getStrVal(SOUL_RATIOS))[grade] ?? 0;
  return Math.floor((value * gradevalue * item.nparm) / (10000 * topLimit));
}

/** What its level adds to one of an ornament's attributes: the server may leave that to the table. */
export const ornamentBonus = ({ intenlv }: Pick<CardLingShi, 'intenlv'>, { attrtype, QHval }: { attrtype: number; QHval: number }) =>
  QHval || (row(LSqianghuaTpl, { intenlev: intenlv })?.qhattr.find(({ type }) => type === attrtype)?.value ?? 0);

/** What a divine weapon gives to each job; the wearer's stands out. */
export function jobRows(item: EntityItem, wearerJob: number | undefined): (JobAttr & { isshow: boolean })[] {
  const jobs = isDivine(item) ? AttrKind.GetAttrStrToArray1(item.equipInfo?.classtype ?? '') : [];
  return jobs.map((attr) => ({ ...attr, isshow: attr.job === wearerJob }));
}

/** The inlaid gem: its name, its own attributes followed by the carved one, and its first skill. */
export function inlaidGem({ gems: [gem], gemTpl }: EntityItem) {
  if (!gem?.gemonlyid || !gemTpl) return undefined;
  const { randomattrtype: type, randomattrval } = gem;
  const value = randomattrval > UNSET ? randomattrval : (gemTpl.markAttr.find((carved) => carved.type === type)?.value ?? 0);
  return {
    name: row(TblItem, gem.gemitemid)?.name ?? gemTpl.name,
    attrs: [...gemTpl.attr, { type, value }].filter((attr) => attr.type && attr.value),
    skill: gemTpl.skill[0],
  };
}

const gradeOf = (item: EntityItem) => item.equipInfo?.grade ?? 0;

/**
 * How many pieces count towards the suit of `piece` on a hero. Only one grade counts on him, the most frequent and then
 * the highest; divine weapons join that one, and among themselves make a suit of their lowest grade.
 */
export function suitCount(piece: EntityItem, wornIn: (slot: number) => EntityItem | null | undefined) {
  const worn = Array.from({ length: SUIT_SLOTS }, (_, slot) => wornIn(slot) ?? []).flat();
  const divine = worn.filter(isDivine).length;
  const grades = worn.filter((item) => !isDivine(item)).map(gradeOf);
  if (divine === SUIT_SLOTS) return gradeOf(piece) === Math.min(...worn.map(gradeOf)) ? SUIT_SLOTS : 0;
  if (isDivine(piece) || !grades.length || new Set(grades).size === SUIT_SLOTS)
    return worn.filter((item) => item.equipInfo?.suitID === piece.equipInfo?.suitID).length;
  const countOf = (grade: number) => grades.filter((other) => other === grade).length;
  const [leading = 0] = grades.toSorted((a, b) => countOf(b) - countOf(a) || b - a);
  return gradeOf(piece) === leading ? countOf(leading) + divine : 0;
}

/** The tier of mastery that all four ordinary pieces have reached by their levels. */
export function masterTier(worn: readonly EntityItem[]) {
  const ordinary = worn.filter((item) => (item.equipInfo?.index ?? SUIT_SLOTS) < SUIT_SLOTS);
  const levels = ordinary.flatMap(({ szTpl, swhislev }) => (szTpl ? swhislev : [])); // what cannot rise holds nobody back
  const reached = ordinary.length < SUIT_SLOTS || !levels.length ? 0 : Math.min(...levels);
  return rows(TplReinMaster).findLast(({ needLev }) => needLev <= reached);
}
/** All that a hero gains by what he wears. */
export function gearAttrs(worn: readonly EntityItem[], card: number): AttrPair[] {
  const job = row(TblCard, card)?.job;
  const wornIn = (slot: number) => worn.find((item) => item.equipInfo?.index === slot);
  const suits = new Map(worn.flatMap((item) => (item.equipInfo?.suitID ? [[item.equipInfo.suitID, suitCount(item, wornIn)]] : [])));
  return [
    ...worn.flatMap((item) => [
      ...(item.equipInfo?.attrs ?? []).flatMap((attr) => [attr, { type: attr.type, value: Math.max(0, soulValue(item, attr.value)) }]),
      ...(item.szTpl?.attr ?? []),
      ...jobRows(item, job).flatMap(({ isshow, property, value }) => (isshow ? [{ type: property, value }] : [])),
      ...(inlaidGem(item)?.attrs ?? []),
    ]),
    ...[...suits].flatMap(([suitID, count]) =>
      rows(TplEquipSuit, { suitID }).flatMap(({ process, attrs }) => (process <= count ? attrs : [])),
    ),
    ...(masterTier(worn)?.attr ?? []),
  ].filter(({ type, value }) => type && value);
}
