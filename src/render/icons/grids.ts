// Icons and cells for one kind of thing each: skills, creatures, the head of an item's tip, a lord's equipment, tabs.
import type { TblCard, TblMonster, TplCardLibra, TplWechatShare } from '#gen/tables';
import { GlobalRef } from '#refs';
import type { Node } from '../../engine/node.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { type HeroRecord, type SkillRecord, showHero } from '../heroes/heroes.ts';
import { cell } from '../windows/cell.ts';
import { showIcon } from './cells.ts';
import { BagGrid, IconGrid } from './IconGrid.ts';
import type { IconInfo } from './icon.ts';
import { showPicture } from './pictures.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTTjHero: { card: HeroRecord; tpl: TplCardLibra };
    /** `open` tells of what is worn there. */
    CardEquipGridLeadrole: { index: number; equip?: EntityItem; open?(): void };
    WechatTabCell: { tpl: TplWechatShare; dot: boolean; spe?: boolean };
  }
}
/** A skill, which tells more when it is tapped. */
export class SkillGrid extends IconGrid {
  constructor(skill: SkillRecord, side = 106) {
    super({ baseInfo: { icon: skill.baseInfo.resID, quality: -1 } }, side);
    this.tap = () => GlobalRef.SkillTips?.open(skill);
  }
}
/** A hero or monster, in the frame of its quality. */
export class FellowGrid extends BagGrid {
  constructor({ icon, quality }: Pick<TblCard | TblMonster, 'icon' | 'quality'>, side = 106) {
    super({ baseInfo: { icon, quality, useHeroQuaBg: '1' } }, side);
  }
}
/** The head of somebody in a fight or a line-up; what it lies on gets the tap. */
export function showUnit(box: Node, tpl: IconInfo['baseInfo'] | Pick<TblCard, 'icon' | 'quality'>, lev = 0) {
  const icon = showIcon(box, tpl && { baseInfo: { icon: tpl.icon, quality: tpl.quality }, cardInfo: { lev } });
  if (icon) icon.mouseEnabled = false;
}

/** A hero in the codex, grey until the player has had him. */
cell('RTTjHero', (k, { card, tpl }, self) => {
  const codex = GlobalRef.s_CardTujianMgr;
  showHero(k, card, self);
  k.level.text = String(tpl.lev);
  k.tip2.visible = codex?.isTip(tpl.id) ?? false;
  self.gray = !codex?.Logs[tpl.id];
  self.tap = k.icon.tap = () => GlobalRef.LayHeroTuJian?.open(card);
});
/** A place of a lord's equipment; what is worn there changes all at once only. */
cell('CardEquipGridLeadrole', (k, { index, equip, open }, self) => {
  showIcon(k.ctn, equip);
  showPicture(k.pos, equip ? undefined : `buwei${index + 1}.png`);
  k.tip.visible = k.expire.visible = false;
  self.tap = open ?? (() => FlowTextUtils.messageLocal('请使用一键穿戴更换装备'));
});
cell('WechatTabCell', (k, { tpl, dot, spe }) => {
  showPicture(k.icon, tpl.btnRes);
  k.dot.visible = dot;
  if (spe) showPicture(k.selectBox, tpl.btnRes2);
});
