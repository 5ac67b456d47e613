// What a hero wears, in the places around him.
import { TplFuncOpen } from '#gen/tables';
import type { yingxiongxinxiUI } from '#gen/ui';
import { type EntityCard, EntityItem, FunctionID, GlobalRef, row } from '#kit';

const TREASURE = 4,
  ARTIFACT = 5;
/** A piece as the rows of lent heroes tell it. */
const made = (id = 0, level = 0, gemstoneID = 0) => (id ? Object.assign(new EntityItem(id), { param1: level, gemstoneID }) : undefined);

/** Lent heroes wear what their row says. */
export function wornIn({ OnlyID, isTryUse, TryUseLb: lent }: EntityCard, slot: number): EntityItem | undefined {
  if (!isTryUse) return (OnlyID && GlobalRef.s_CEquipMgr?.getEquip(OnlyID, slot)) || undefined;
  if (slot < TREASURE) return made(lent?.equips[slot], 0, lent?.baoshi[slot]);
  const piece = slot === TREASURE ? lent?.linbao : lent?.shenqi;
  return made(piece?.id, piece?.cnt);
}
export function showWorn(ui: yingxiongxinxiUI, hero: EntityCard) {
  const { CardID: cardid, Star: star, OnlyID, Tpl: tpl } = hero,
    ornaments = [ui.boxEquip8, ui.boxEquip9, ui.boxEquip10, ui.boxEquip11],
    runes = [ui.boxEquip4, ui.boxEquip5];
  for (const [index, slot] of [ui.boxEquip0, ui.boxEquip1, ui.boxEquip2, ui.boxEquip3].entries())
    slot.dataSource = { index, equip: wornIn(hero, index), cardid };
  for (const [index, slot] of runes.entries()) slot.dataSource = { index, info: hero.rune.find(({ pos }) => pos === index) };
  for (const [index, slot] of ornaments.entries()) {
    slot.dataSource = { index, info: hero.lsitms.find(({ pos }) => pos === index), cardid };
    slot.visible = star >= (row(TplFuncOpen, FunctionID.FID_LingShi)?.maxStar ?? 0);
  }
  ui.boxEquip6.dataSource = { index: TREASURE, equip: wornIn(hero, TREASURE), cardid, star };
  ui.boxEquip6.visible = OnlyID !== 0 && Boolean(tpl?.CanWearLingBao);
  ui.boxEquip7.visible = OnlyID !== 0;
  ui.boxEquip7.dataSource = { equip: wornIn(hero, ARTIFACT) };
}
