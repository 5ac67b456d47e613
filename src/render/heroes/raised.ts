// What the player has raised is never used up unasked. Buttons that choose for him take what is plain first; before anything else goes, a
// question names it with its level and tells what comes back.
import { LingShiTpl } from '#gen/tables';
import { GlobalRef } from '#refs';
import { ItemEm } from '../../define/ItemEm.ts';
import { html } from '../../engine/markup.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { SkyBook } from '../../logic/entity/hero/SkyBook.ts';
import { Parse2Itm } from '../../tables/kinds.ts';
import { type IdCount, row } from '../../tables/rows.ts';
import { ToLev, ToXing } from '../../utils/StrUtils.ts';
import { askReturns } from '../dialogs/LayReturns.ts';
import { limitOf, REFINED } from '../icons/attributes.ts';
import { isDivine } from './gear.ts';

/** So many are named; of more it is told how many there are. */
const NAMED = 3;
/** An ornament's value is rare from this part of the most that refining can make of it. */
const RARE = 0.9;
const RELICS: readonly (number | undefined)[] = [ItemEm.ItemEm_Sub_Lingbao, ItemEm.ItemEm_Sub_Xianqi];

/** Who wears or carries something counts at level 1, too: so does he who has begun anew. */
function growthOfHero(hero: EntityCard) {
  const { Lev, GLev, Task, selgm, gmlv, assistodds, JueXue, Pellet, lsitms, rune, Fates, XinDe, Assists } = hero;
  const gear = GlobalRef.s_CEquipMgr?.GetHeroEquips(hero.OnlyID) ?? [];
  const has = [gear, JueXue, Pellet, lsitms, rune, Fates, XinDe, Assists].some((list) => list.length);
  return has || [Lev - 1, GLev, Task, selgm, gmlv - 1, assistodds].some((more) => more > 0) ? ToLev(Lev) : '';
}
/** The server does not tell what was found like that from what took many tries: either is rare. */
function hasRareSkill({ skills, tpl }: SkyBook) {
  const usual = tpl?.skills.flatMap((options) => Parse2Itm(options)) ?? [];
  return skills.some(({ dwBaseId, dwLevel }) => {
    const levels = usual.flatMap(({ id, cnt }) => (id === dwBaseId ? cnt : []));
    return levels.length > 0 && dwLevel > Math.max(...levels);
  });
}
function hasRareValue({ dwBaseId, baseInfo, arAffix, arAffixAttr }: EntityItem) {
  if (baseInfo?.type !== ItemEm.ItemEm_Sub_Lingshi) return false;
  const order = row(LingShiTpl, dwBaseId)?.star ?? 0;
  return arAffix.some((type, n) => (arAffixAttr[n] ?? 0) >= RARE * (limitOf({ type, order, nor: REFINED }) ?? Infinity));
}
/** What a rune was fed, and how far it has broken through. */
function growthOfRune(rune: SkyBook) {
  const { lev, tpl } = rune;
  const grade = tpl?.star ? `（${ToXing(tpl.star)}）` : tpl?.broke ? '（突破）' : '';
  return (lev ? `+${lev}` : '') + (grade || (hasRareSkill(rune) ? '（极品技能）' : ''));
}
/** Equipment tells of its gem where relics and seals tell their level. A reset piece keeps what its highest level has brought. */
function growthOfItem(item: EntityItem) {
  if (item instanceof SkyBook) return growthOfRune(item);
  const { swlev, swhislev, param1, nparm, gemstoneID, gems, baseInfo } = item;
  const gem = !RELICS.includes(baseInfo?.subType) && Boolean(gemstoneID || gems[0]?.gemitemid);
  const level = Math.max(swlev, swhislev) || (gem ? 0 : param1);
  return (
    (level ? `+${level}` : '') +
    (gem ? '（镶嵌宝石）' : '') +
    (nparm && isDivine(item) ? '（铸灵）' : '') +
    (nparm && !level && baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao ? '（强化中）' : '') +
    (hasRareValue(item) ? '（极品属性）' : '')
  );
}
/** What he has made of it, behind its name; nothing while it is as it was found. */
export const growthOf = (one: EntityCard | EntityItem) => (one instanceof EntityCard ? growthOfHero(one) : growthOfItem(one));
/** Those of them that he has raised, by their names and levels. */
export const raisedOf = (all: readonly (EntityCard | EntityItem)[]) =>
  all.flatMap((one) => {
    const growth = growthOf(one);
    return growth ? (one instanceof EntityCard ? `${one.Name} ` : (one.baseInfo?.name ?? '')) + growth : [];
  });
/** Whom or what a button may choose for him: the plain ones, or all of them where there are no others. */
export function spare<T>(all: readonly T[], thing: (one: T) => EntityCard | EntityItem) {
  const plain = all.filter((one) => !growthOf(thing(one)));
  return plain.length ? plain : all;
}
/** The names as a question tells them. */
const listed = (names: readonly string[]) => names.slice(0, NAMED).join('、') + (names.length > NAMED ? `等${names.length}个` : '');

/** What a question adds that is asked anyway: the raised ones, and what does not come back. */
export function noted(raised: readonly string[], note = '') {
  const told = [raised.length > 0 && `其中已培养：${listed(raised)}`, note].filter(Boolean);
  return told.length ? html`<br/>（${told.join('，')}）` : '';
}
/** Goes on at once where nothing was raised. `back` is what comes back for all that goes, `note` what does not, or where it goes. */
export function partWith(
  raised: readonly string[],
  { back = [], note = '' }: { back?: readonly IdCount[]; note?: string },
  yes: () => void,
) {
  if (!raised.length) return yes();
  const words = html`${listed(raised)}将被消耗${back.length ? '，并返还以下物品' : '，确定吗？'}${note && html`<br/>（${note}）`}`;
  askReturns({ title: '消耗确认', words, items: back }, yes);
}
