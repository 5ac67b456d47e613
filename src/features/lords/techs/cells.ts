// Techs as all their screens show them: what kind each is, whether it is active, and which one is used.

import { TblChar, TplRelicSkill } from '#gen/tables';
import { cell, type EntityLeadrole, type Image, LT, ResUtils, row, ToGrade } from '#kit';
import { freePoints, isChosen, isLearnt, skillIn } from '../techs.ts';
import { TipLordSkill } from './TipLordSkill.ts';

interface LordTech {
  tpl: TplRelicSkill;
  relicIns: EntityLeadrole;
}
interface Place {
  /** The tech that he uses there; none until he reaches the rank. */
  tpl: TplRelicSkill | undefined;
  rank: number;
  /** None is there yet, and others open before it. */
  later: boolean;
  /** Another one could be activated. */
  tip: boolean;
  open(): void;
}
interface Order {
  ins: EntityLeadrole;
  index: number;
  /** It has not been seen at this place before. */
  fresh?: boolean;
  /** An empty place leads to where the order is arranged. */
  arrange?(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RelicSkillGrid: Place;
    RSCandiCell: LordTech & { fresh: boolean };
    RSCell: LordTech;
    RSGradeCell: { rank: number; techs: readonly LordTech[] };
    RSOrderCell: Order;
  }
}
const FLASH = '11002';
/** A new tech lights up. */
export const flash = (icon: Image) => ResUtils.playSkEffect(icon, FLASH, 'texiao');
/** A sign for each kind: active skills, passive ones, and those that only bring attributes. */
const sign = (tpl: TplRelicSkill) => (!skillIn(tpl) ? '属' : tpl.isActive ? '主' : '被');
const missing = ({ tpl, relicIns }: LordTech) => !isLearnt(relicIns, tpl) && freePoints(relicIns) > 0;

cell('RelicSkillGrid', (k, { tpl, rank, later, tip, open }, self) => {
  k.stone.visible = later;
  k.cir.visible = !later;
  k.ctn.visible = k.imgActive.visible = tpl !== undefined;
  k.ctn.skin = tpl?.icon ?? '';
  k.imgActive.text = tpl ? sign(tpl) : '';
  k.name.visible = tpl !== undefined;
  k.name.text = tpl?.name ?? '';
  k.lock.visible = !tpl && !later;
  k.lockDesc.visible = !tpl;
  k.lockDesc.text = rank + LT('阶解锁');
  k.tip.visible = tip;
  self.tap = open;
});
/** What any cell shows of a tech. */
function showTech(k: { imgIcon: Image; imgActive: Image; tip: Image }, tech: LordTech) {
  k.imgIcon.skin = tech.tpl.icon;
  k.imgIcon.gray = !isLearnt(tech.relicIns, tech.tpl);
  k.imgActive.text = sign(tech.tpl);
  k.tip.visible = missing(tech);
}
const inUse = ({ tpl, relicIns }: LordTech) => skillIn(tpl) !== undefined && isChosen(relicIns, tpl);
cell('RSCandiCell', (k, tech, self) => {
  showTech(k, tech);
  k.labName.text = tech.tpl.name;
  k.imgCurTip.visible = inUse(tech);
  if (tech.fresh) flash(k.imgIcon);
  self.tap = () => TipLordSkill.getMe().open(tech);
});
cell('RSCell', (k, tech, self) => {
  showTech(k, tech);
  k.labName.text = tech.tpl.name;
  k.selected.visible = inUse(tech);
  self.tap = () => TipLordSkill.getMe().open(tech);
});
cell('RSGradeCell', (k, { rank, techs }) => {
  const { gradelev = 0, index: relicID = 0 } = techs[0]?.relicIns ?? {};
  const reached = gradelev >= rank;
  k.imgGrade.text = ToGrade(rank);
  k.name.text = row(TblChar, { relicID, grade: rank })?.gradeName ?? '';
  k.labActGrade.visible = !reached;
  k.labActGrade.text = LT('主公&0&阶解锁', rank);
  k.listRS.array = reached ? techs : [];
});
cell('RSOrderCell', (k, order, self) => {
  const { ins, index, fresh, arrange } = order;
  const id = ins.m_SkillOrder[index];
  const tpl = id ? row(TplRelicSkill, { id }) : undefined;
  k.imgIcon.visible = k.imgCost.visible = tpl !== undefined;
  k.add.visible = !tpl;
  k.imgIcon.skin = tpl?.icon ?? '';
  k.labName.text = tpl?.name ?? '';
  k.labNo.text = String(index + 1);
  k.labCost.text = String((tpl && skillIn(tpl)?.costPH) || '');
  if (tpl && fresh) flash(k.imgIcon);
  self.tap = tpl ? () => TipLordSkill.getMe().open({ tpl }) : arrange;
});
