// The places around a hero for what he wears. Each shows the piece, and leads to what could take its place.
import type { Id } from '#gen/net';
import { TblJewel, TplFateGrid, TplFuncOpen } from '#gen/tables';
import { GlobalRef } from '#refs';
import { FunctionID } from '../../define/FunctionID.ts';
import { ItemEm } from '../../define/ItemEm.ts';
import type { Image, Node } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import type { EntityCard, Ornament } from '../../logic/entity/EntityCard.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import type { SkyBook } from '../../logic/entity/hero/SkyBook.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData, GlobalID } from '../../logic/GlobalData.ts';
import { isUnlocked, mayEnter } from '../../logic/unlocked.ts';
import { row, rows } from '../../tables/rows.ts';
import { sorted } from '../../utils/by.ts';
import { LT } from '../../utils/StrUtils.ts';
import { showIcon } from '../icons/cells.ts';
import { cell } from '../windows/cell.ts';
import { GetEquipScore } from './gear.ts';

/** A place for equipment, and for whom it is; without a hero it is only shown. */
export interface EquipSlot {
  index: number;
  equip?: EntityItem | undefined;
  /** The hero's row. */
  cardid?: number;
  /** Who wears it; the hero on the screen unless told. */
  owner?: Id;
}
declare module '#gen/ui' {
  interface CellRecords {
    CardEquipGrid: EquipSlot;
    /** The spirit treasure: it opens by stars. */
    JewelEquipGrid: EquipSlot & { star: number };
    /** An ornament. */
    CardEquipGrid3: { index: number; info?: Ornament | undefined; cardid?: number };
    RuinItem: { index: number; info?: SkyBook | undefined };
    /** The artifact. */
    FairyGrid: { equip?: EntityItem | undefined };
  }
}
const TREASURE = 4;
/** Whether he is only lent: he stays as he is, which the player is told. */
export function onlyLent(hero: EntityCard | undefined) {
  if (hero?.isTryUse) FlowTextUtils.messageLocal('试用英雄无法进行此操作');
  return hero?.isTryUse ?? false;
}
const lentNow = () => onlyLent(GlobalRef.MgrHeroLay?.card);
/** A piece as the rows of lent heroes tell it. */
function lentPiece(id = 0, level = 0, gem = 0) {
  const gems = gem ? [{ gemitemid: gem, gemonlyid: gem, lev: 0, randomattrtype: 0, randomattrval: 0 }] : [];
  return id ? set(new EntityItem(id), { param1: level, gemstoneID: gem, gems }) : undefined;
}
/** What a hero wears in a place. Lent heroes wear what their row says. */
export function wornIn({ OnlyID, isTryUse, TryUseLb: lent }: EntityCard, slot: number): EntityItem | undefined {
  if (!isTryUse) return (OnlyID && GlobalRef.s_CEquipMgr?.getEquip(OnlyID, slot)) || undefined;
  if (slot < TREASURE) return lentPiece(lent?.equips[slot], 0, lent?.baoshi[slot]);
  const piece = slot === TREASURE ? lent?.linbao : lent?.shenqi;
  return lentPiece(piece?.id, piece?.cnt);
}

/** Kinds of equipment that heroes can put on by themselves. */
const WEARABLE = (subType: number) => subType < 2 || subType === 6;

/** The best piece in the bag for a place, if it beats the one that is worn there. */
export function getMaxEquip({ index, equip, cardid }: EquipSlot): EntityItem | undefined {
  if (!cardid) return undefined;
  let best: EntityItem | undefined;
  let most = equip ? GetEquipScore(equip) : 0;
  for (const item of GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi)) {
    if (item.equipInfo?.index !== index || item.expired || !WEARABLE(item.baseInfo?.subType ?? 0)) continue;
    const score = GetEquipScore(item);
    if (score > most) [best, most] = [item, score];
  }
  return best;
}
interface SlotParts {
  ctn: Node;
  tip?: Image;
  expire?: Image;
}
/** Draws a place with what is worn there. Cells that show more than this begin with it. */
export function showSlot(k: SlotParts, equip: EntityItem | undefined, better = false) {
  showIcon(k.ctn, equip, { circleBg: true });
  if (k.expire) k.expire.visible = equip?.expired ?? false;
  if (k.tip) k.tip.visible = better && !GlobalRef.MgrHeroLay?.card?.isTryUse;
}
cell('CardEquipGrid', (k, slot, self) => {
  const { index, equip, cardid } = slot;
  const { MgrHeroLay, MgrGem } = GlobalRef;
  const tells = equip && MgrHeroLay?.isGem; // beside his gems a piece shows its tip, and no way to a better one
  showSlot(k, equip, !tells && (getMaxEquip(slot) !== undefined || MgrGem?.ChkEquipGem(equip)));
  self.tap = () => {
    if (equip) GlobalRef.TipEquips?.Open(equip, true, false, true, cardid);
    else if (cardid && !lentNow()) GlobalRef.LayEquipChange?.open({ index, cardid });
  };
});

/** The global value that tells the stars which a hero needs for a spirit treasure. */
const TREASURE_STARS = 222;
const kindOf = (item: EntityItem) => row(TblJewel, item.dwBaseId)?.type ?? 0;
/** The best spirit treasure in the bag, if the hero may wear one, and it is of a higher kind than his. */
export function maxEquip(star: number, worn: EntityItem | undefined): EntityItem | undefined {
  const fitting = GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(
    ({ equipInfo, expired }) => equipInfo?.index === TREASURE && !expired,
  );
  const [best] = sorted(fitting, (item) => -kindOf(item));
  return !treasureSealed(star) && best && (!worn || kindOf(best) > kindOf(worn)) ? best : undefined;
}
/** What keeps the place for it closed, if anything does. */
export function treasureSealed(star: number) {
  const stars = GlobalID.getVal(TREASURE_STARS);
  const { worldLev = 0 } = row(TplFuncOpen, FunctionID.FID_Lingbao) ?? {};
  if (star < stars) return LT('英雄达到&0&星后开启', stars);
  return GlobalData.WorldLevel < worldLev ? LT('&0&需要世界等级达到&1&开启', '', worldLev) : undefined;
}
cell('JewelEquipGrid', (k, { index, equip, star, cardid }, self) => {
  const closed = treasureSealed(star);
  showSlot(k, equip, maxEquip(star, equip) !== undefined);
  k.lock.visible = !equip && closed !== undefined;
  self.tap = () => {
    if (equip) GlobalRef.TipLingBao?.Open(equip, true, false, cardid);
    else if (closed) FlowTextUtils.message(closed);
    else if (!lentNow()) GlobalRef.LayLingBaoList?.open({ index, equip: null });
  };
});

/** The kind of place that runes have among all that open by level or star. */
const RUNES = 1;
/** What keeps a hero's place for a rune closed, if anything does. */
export function runeSealed(index: number, hero: EntityCard | undefined) {
  const { lev = 0, star = 0 } = rows(TplFateGrid, { type: RUNES })[index] ?? {};
  if (index === 0 ? (hero?.Lev ?? 0) >= lev : (hero?.Star ?? 0) >= star) return undefined;
  return lev ? lev + LT('级开启') : star ? star + LT('星开启') : LT('暂未开启');
}
cell('RuinItem', (k, { index, info }, self) => {
  const closed = runeSealed(index, GlobalRef.MgrHeroLay?.card);
  showSlot(k, info);
  k.imgLock.visible = !info && closed !== undefined;
  self.tap = () => {
    const { RuneTips, LayBookChange } = GlobalRef;
    if (info) RuneTips?.open({ index, info });
    else if (closed) FlowTextUtils.message(closed);
    else if (!lentNow()) LayBookChange?.Open(index);
  };
});
cell('FairyGrid', (k, { equip }, self) => {
  const { s_GodWeapon, LayGodWeaponList } = GlobalRef;
  const hero = GlobalRef.MgrHeroLay?.card;
  const open = (tip: boolean) => Boolean(hero && s_GodWeapon?.ChkIsLock(hero, tip)) && (tip ? mayEnter : isUnlocked)(FunctionID.FID_Xianqi);
  showSlot(k, equip);
  k.lock.visible = !equip && !open(false);
  k.tip.visible = Boolean(hero && !hero.isTryUse && s_GodWeapon?.ChkRDFairy(hero));
  self.tap = () => (equip || open(true)) && !lentNow() && LayGodWeaponList?.OpenLay({ equip }); // who began anew can take his off
});
