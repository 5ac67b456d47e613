// What a shown hero wears beside his equipment, and the skills of his beast.
import type { CardFateItem } from '#gen/net';
import { cell, EntityItem, GlobalRef, type Ornament, type SkillRecord, showIcon, showPicture, ToLev } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTJJClsitems: { stone?: Ornament | undefined };
    PartnerFateGrid: { stone?: CardFateItem | undefined };
    RTBeastSkill: SkillRecord;
  }
}
// An empty place has no stone: icon, text and tap are then all cleared, so that a cell used before
// keeps nothing of its former stone. Level 0 shows no number either.
cell('RTJJClsitems', (k, { stone }, self) => {
  showIcon(k.icon, stone?.data);
  k.labInten.text = stone?.intenlv ? `+${stone.intenlv}` : '';
  self.tap = stone && (() => GlobalRef.LingshiTips.Open({ info: stone, infos: stone.data }, false, true, 0, true));
});
cell('PartnerFateGrid', (k, { stone }, self) => {
  // The item comes from the row that GetItmLB finds for the stone, or from baseId itself where
  // there is none.
  const item = stone && new EntityItem(GlobalRef.s_MingGe.GetItmLB(stone.baseId)?.id ?? stone.baseId);
  showIcon(k.ctn, item);
  k.nameBg.visible = false;
  k.name.text = item?.baseInfo?.name ?? '';
  k.lev.text = stone ? ToLev(stone.level) : '';
  self.tap = stone && (() => GlobalRef.TipMingGe.open(stone));
});
// A skill that is not active is drawn grey. The tap sits on the icon, not on the whole cell.
cell('RTBeastSkill', (k, skill, self) => {
  const { resID, level, name } = skill.baseInfo;
  showPicture(k.icon, resID);
  k.labLev.text = ToLev(level);
  k.labName.text = name;
  self.gray = !skill.act;
  k.icon.tap = () => GlobalRef.SkillTips.open(skill);
});
