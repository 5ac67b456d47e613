// A line-up on its screen: places with those who stand on them, and the heroes to choose from.

import type { CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CardCampType, CardJobDefine } from '../../define/CardCampType.ts';
import { CommonColor } from '../../define/CommonColor.ts';
import type { Node, Progress } from '../../engine/controls.ts';
import { Drag } from '../../engine/drag.ts';
import type { EntityCard } from '../../logic/entity/EntityCard.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { showHero } from '../heroes/heroes.ts';
import { showPicture } from '../icons/pictures.ts';
import { showModel } from '../people/FeatureUtils.ts';
import { cell } from '../windows/cell.ts';

/** Somebody who can be taken away by a tap. */
interface Member {
  hero: EntityCard;
  remove(): void;
}
interface Standing extends Member {
  /** He was dragged there, on the stage. */
  drop(x: number, y: number): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    FormatNumBox: { pos: number; open: boolean; full: boolean; member: Standing | undefined };
    FormatModelBox: Standing;
    AssistCardGrid: { member: Member | undefined; look(): void };
    CardFormatBox: { hero: EntityCard; chosen: boolean; choose(): void };
    RTYZGrid: EntityCard;
  }
}
/** Places from the back to the front, as they cover each other. */
const DEPTH = [5, 1, 8, 3, 0, 7, 4, 2, 9, 6];
const DRAGGED = 100;

cell('FormatNumBox', (k, { pos, open, full, member }, self) => {
  self.zOrder = member ? DEPTH.indexOf(pos) : 0;
  k.imgStand.visible = k.labPos.visible = open && !full && !member;
  k.imgBan.visible = !open && !member;
  k.model.dataSource = member;
});

function tellOf(k: CellKids['FormatModelBox'], hero: EntityCard) {
  showPicture(k.camp, CardCampType.getFlagRes1(hero.Camp));
  showPicture(k.job, CardJobDefine.GetModIcon(hero.job));
  k.level.text = hero.Lev ? String(hero.Lev) : '';
  k.level.color = GlobalRef.s_Crystal?.isAdded(hero.OnlyID) ? CommonColor.IN_CRYSTAL : '';
}
cell('FormatModelBox', (k, { hero, remove }, self) => {
  showModel(k.model, hero.ModelScene);
  tellOf(k, hero);
  self.tap = remove;
  if (self.drags) return;
  self.drags = new Drag(self);
  self.on('drag', () => {
    if (self.parent) self.parent.zOrder = DRAGGED;
  });
  self.on('dragEnd', () => {
    const [x, y] = self.toStage(self.width / 2, self.height / 2);
    self.x = self.y = 0;
    self.dataSource?.drop(x, y);
  });
});
cell('AssistCardGrid', (k, { member, look }) => {
  k.cardinfo.dataSource = member?.hero.LB;
  k.cardinfo.mouseEnabled = false;
  k.zzBg.tap = member?.remove ?? look;
});
/** What he has left of his health, where that is kept, and whether another player lends him. */
function tellState(k: { progHP: Progress; imgHired: Node }, { ext, playerOnlyID }: EntityCard, self: Node) {
  const { hpnow = 0, hpMax = 0 } = ext;
  k.progHP.visible = hpMax > 0;
  k.progHP.value = Math.min(1, hpnow / (hpMax || 1));
  k.imgHired.visible = Boolean(playerOnlyID);
  self.gray = hpMax > 0 && hpnow <= 0;
}
cell('CardFormatBox', (k, { hero, chosen, choose }, self) => {
  showHero(k, hero, self);
  tellState(k, hero, self);
  k.icon.tap = undefined;
  k.imgPlaced.visible = chosen;
  self.tap = choose;
});
cell('RTYZGrid', (k, hero, self) => {
  showHero(k, hero, self);
  tellState(k, hero, self);
  if (hero.playerOnlyID) k.icon.tap = () => FlowTextUtils.messageLocal('雇佣的英雄无法查看详情');
});
