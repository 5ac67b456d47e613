// What an icon shows of a thing: everything that a player can own or win, by its rows.
import { LingShiTpl, TblCard, TblItem, TblRuneAttr, TplCardStarItem } from '#gen/tables';
import { CardCampType } from '../../define/CardCampType.ts';
import { ItemEm } from '../../define/ItemEm.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import { files } from '../../engine/picture.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { SkyBook } from '../../logic/entity/hero/SkyBook.ts';
import { pictureIn } from '../../logic/loader/ResKind.ts';
import { type AttrPair, type IdCount, row } from '../../tables/rows.ts';
import { LT, png, ShowCoinStr } from '../../utils/StrUtils.ts';

files.called = (file) => {
  const icon = pictureIn('icon', png(file));
  return (row(TblItem, { icon }) ?? row(TblItem, { smallIcon: icon }))?.name;
};

type Maybe<T> = { readonly [K in keyof T]?: T[K] | undefined };
/** An item, or anything else with a row that tells its picture and quality. */
export interface IconInfo
  extends Maybe<Pick<EntityItem, 'dwBaseId' | 'dwCount' | 'swhislev' | 'param1' | 'equipInfo' | 'fragTpl' | 'expired'>> {
  readonly baseInfo?: Maybe<TblItem> | undefined;
  readonly gemTpl?: { readonly icon: string; readonly lev: number } | undefined;
  readonly fateTpl?: { readonly eff: number } | undefined;
  /** Of a spirit stone that a hero wears. */
  readonly info?: { readonly intenlv: number } | undefined;
  /** A hero, as an icon. */
  readonly cardInfo?: { readonly lev: number } | undefined;
  readonly camp?: number | undefined;
  readonly btBinding?: number | undefined;
}
/** What and how many is enough. */
export type IconRecord = (IconInfo | IdCount | AttrPair) & Pick<IconStyle, 'blockQBg'>;

/** How much of it is shown, and in which form. */
export interface IconStyle {
  /** The same frame for every quality; no count. */
  blockQBg?: boolean;
  spe?: boolean;
  /** A round frame. */
  circleBg?: boolean;
}
/** Pictures by their place on the icon; what is absent is not shown. */
export interface Face {
  quality?: string;
  picture?: string;
  lord?: string | undefined;
  starGround?: string | undefined;
  bound?: string | undefined;
  expires?: string | undefined;
  gemGround?: string | undefined;
  gem?: string | undefined;
  camp?: string | undefined;
  fragment?: string | undefined;
  skinFragment?: string | undefined;
  kind?: string | undefined;
  returns?: string | undefined;
}
export interface Looks {
  face: Face;
  hero: boolean;
  /** Whether its picture is somebody's, and of which camp he is. */
  person: boolean;
  camp: number | undefined;
  /** Effects: of its quality, and of a fate stone, which has no other picture. */
  effect: number;
  fate: number;
  stars: { count: number; picture: string };
  count: string;
  level: string;
  gray: boolean;
}

export const infoOf = (record: IconRecord): IconInfo => {
  if ('id' in record) return new EntityItem(record.id, record.cnt);
  if ('type' in record && 'value' in record) return new EntityItem(record.type, record.value);
  const bare = record.dwBaseId && !('baseInfo' in record);
  return bare ? new EntityItem(record.dwBaseId, record.dwCount) : record;
};
const { ItemEm_Wuqi, ItemEm_Kapai, ItemEm_KapaiSuipian, ItemEm_KapaiHun, ItemEm_Ret, ItemEm_Tianshu, ItemEm_Baoshi } = ItemEm;
const HEROES: readonly (number | undefined)[] = [ItemEm_Kapai, ItemEm_KapaiSuipian, ItemEm_KapaiHun, ItemEm_Ret];
/** Items that stand in for heroes; most have no row there, which is no fault. */
const standIn = (id = 0) => row(TplCardStarItem, { id });
/** One of a thing needs no number. */
export const countOf = (count: number, { spe }: IconStyle = {}) => (count > 1 && !spe ? ShowCoinStr(count) : '');
const plus = (level: number | undefined) => (level ? `+${level}` : '');

export function looksOf(item: IconInfo, style: IconStyle = {}): Looks {
  const { baseInfo = {}, equipInfo, fateTpl, dwBaseId = baseInfo.id, dwCount = 1 } = item;
  const { type, subType, quality = -1, cardCamp = -1 } = baseInfo;
  const isGear = type === ItemEm_Wuqi;
  const hero = Boolean(item.cardInfo || HEROES.includes(type) || Number.parseInt(baseInfo.useHeroQuaBg ?? '', 10) || standIn(dwBaseId));
  const stars = starsOf(item, dwBaseId);
  const camp = type === ItemEm_Kapai ? ((baseInfo.cardID && row(TblCard, baseInfo.cardID)?.camp) ?? item.camp ?? -1) : cardCamp;
  const gem = equipInfo ? item.gemTpl : undefined;
  const shown = style.blockQBg ? -1 : quality;
  return {
    hero,
    person: Boolean(item.cardInfo) || type === ItemEm_Kapai || type === ItemEm_KapaiSuipian,
    camp: camp >= 0 ? camp : undefined,
    effect: baseInfo.effID || 0,
    fate: fateTpl?.eff || 0,
    stars,
    count: countOf(dwCount, style),
    level: levelOf(item, style),
    gray: quality === 999 || Boolean(item.expired),
    face: {
      quality: frameOf(shown, hero, style),
      picture: fateTpl?.eff ? '' : pictureOf(item, style),
      lord: isGear && subType === ItemEm.ItemEm_Sub_LordEquip ? ItemEm.getRelicMark(equipInfo?.leadroleId ?? -1) : '',
      starGround: stars.count && quality !== 6 ? (hero ? 'herostarheidi.png' : style.circleBg ? 'img_stardi.png' : 'stardi.png') : '',
      bound: item.btBinding ? 'art_lock.png' : '',
      expires: (baseInfo.expireTime ?? 0) > 0 ? 'tx_xian.png' : '',
      gemGround: gem && 'img_gemtips.png',
      gem: gem?.icon ?? '',
      camp: CardCampType.getCampIconName(camp),
      fragment: baseInfo.isPatch ? 'suipian.png' : '',
      skinFragment: baseInfo.isFashionPatch ? 'suipian.png' : '',
      kind: isGear ? { [ItemEm.ItemEm_Sub_Xianqi]: 'tx_shen.png', [ItemEm.ItemEm_Sub_Lingbao]: 'tx_ling.png' }[subType ?? 0] : '',
      returns: type === ItemEm_Ret ? 'CardRet.png' : '',
    },
  };
}
function frameOf(quality: number, hero: boolean, { circleBg }: IconStyle) {
  if (hero) return QualityDefine.GetTouXiangKuangIconByQua(quality);
  return circleBg ? QualityDefine.GetTianshuBG(quality) : QualityDefine.GetGridColorByQua(quality);
}
/** Round icons show the hero that a fragment is of; one that fits any hero has a picture of its own. */
function pictureOf({ baseInfo, fragTpl }: IconInfo, { circleBg }: IconStyle) {
  if (circleBg && fragTpl) {
    const of = fragTpl.products[0]?.id;
    if (fragTpl.job === -1 || fragTpl.camp === -1) return 'yicon_100053.png';
    const icon = of && row(TblCard, of)?.icon;
    if (icon) return icon.replace(/\w?icon_/, 'yicon_');
  }
  return baseInfo?.icon ?? '';
}
function starsOf({ baseInfo, fragTpl, equipInfo }: IconInfo, id = 0) {
  const hero = baseInfo?.cardID ? row(TblCard, baseInfo.cardID)?.star : 0;
  const rune = baseInfo?.type === ItemEm_Tianshu ? row(TblRuneAttr, id) : undefined;
  const stone = baseInfo?.type === ItemEm.ItemEm_Sub_Lingshi ? row(LingShiTpl, id) : undefined;
  const n = (rune ?? stone ?? equipInfo)?.star ?? fragTpl?.starNum ?? (hero || standIn(id)?.star || 0);
  const grade = Math.ceil(n / 5);
  return {
    count: n > 0 ? ((n - 1) % 5) + 1 : 0,
    picture: ['', 'img_star1.png', 'img_star3.png', 'img_star4.png', 'img_star4.png'][grade] ?? '',
  };
}
function levelOf(item: IconInfo, { circleBg }: IconStyle) {
  const { baseInfo, equipInfo, cardInfo, gemTpl, info, swhislev, param1, dwCount = 1 } = item;
  if (item instanceof SkyBook) return plus(item.lev);
  if (baseInfo?.type === ItemEm_Baoshi) return circleBg ? '' : gemTpl ? plus(gemTpl.lev) : LT('无#100703');
  if (cardInfo) return String(cardInfo.lev || '');
  if (info) return plus(info.intenlv);
  if (baseInfo?.type === ItemEm.ItemEm_Yinzhang || baseInfo?.type === ItemEm.ItemEm_Sub_Lingshi) return plus(param1);
  if (!equipInfo) return '';
  return plus(equipInfo.index > 3 && dwCount < 2 ? param1 : swhislev);
}
