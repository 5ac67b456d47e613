// What a hero wears, in the places around him.
import { TplFuncOpen } from '#gen/tables';
import type { yingxiongxinxiUI } from '#gen/ui';
import { type EntityCard, FunctionID, row, wornIn } from '#kit';

const TREASURE = 4;
const ARTIFACT = 5;
/** Whether a hero of so many stars has places for ornaments. */
export const hasOrnaments = (star: number) => star >= (row(TplFuncOpen, FunctionID.FID_LingShi)?.maxStar ?? 0);

export function showWorn(ui: yingxiongxinxiUI, hero: EntityCard) {
  const { CardID: cardid, Star: star, OnlyID, Tpl: tpl } = hero;
  const ornaments = [ui.boxEquip8, ui.boxEquip9, ui.boxEquip10, ui.boxEquip11];
  const runes = [ui.boxEquip4, ui.boxEquip5];
  for (const [index, slot] of [ui.boxEquip0, ui.boxEquip1, ui.boxEquip2, ui.boxEquip3].entries())
    slot.dataSource = { index, equip: wornIn(hero, index), cardid };
  for (const [index, slot] of runes.entries()) slot.dataSource = { index, info: hero.rune.find(({ pos }) => pos === index) };
  for (const [index, slot] of ornaments.entries()) {
    const info = hero.lsitms.find(({ pos }) => pos === index);
    slot.dataSource = { index, info, cardid };
    slot.visible = hasOrnaments(star) || info !== undefined; // who was taken back can take his off
  }
  ui.boxEquip6.dataSource = { index: TREASURE, equip: wornIn(hero, TREASURE), cardid, star };
  ui.boxEquip6.visible = OnlyID !== 0 && Boolean(tpl?.CanWearLingBao);
  ui.boxEquip7.dataSource = { equip: wornIn(hero, ARTIFACT) };
  ui.boxEquip7.visible = OnlyID !== 0;
}
