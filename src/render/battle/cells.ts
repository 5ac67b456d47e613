// Cells of the battlefield: statuses, heroes who wait, and the skills of lords.
import type { TblSkill, TplRelicSkill } from '#gen/tables';
import { cell, FlowTextUtils, GlobalRef, LT, type RecordCret, ResUtils, type State } from '#kit';

/** One of the four skills that a lord has chosen. */
export type LordSkill = { lock: string } | { rsTpl: TplRelicSkill; skill: TblSkill; rests: number };
/**
 * Ties each cell's name to the data it draws, so that `cell` and the lists that use it are checked
 * against the same type.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTFightBufIcon: State;
    RTCellAlt: RecordCret;
    BattleRSBox: LordSkill;
  }
}
declare module '#refs' {
  interface Slots {
    TipLordSkill: TipLordSkill;
  }
  interface TipLordSkill {
    open(about: { tpl: TplRelicSkill }): void;
  }
}
const MARK = '11101';

export const RTFightBufIcon = cell('RTFightBufIcon', (k, { templateInfo, statusplies = 0 }) => {
  k.imgIcon.skin = templateInfo?.icon ?? '';
  // One layer shows no number; from two on the count appears.
  k.labNum.text = statusplies > 1 ? String(statusplies) : '';
  k.labNum.visible = statusplies > 1;
});
export const RTCellAlt = cell('RTCellAlt', (k, unit) => {
  k.imgDeadTip.visible = unit.curHP <= 0;
  // Death goes first: a fallen unit shows only the dead mark even if `onCombat` is still set, and
  // a living one who waits shows neither.
  k.imgCombat.visible = unit.curHP > 0 && unit.onCombat;
});
export const BattleRSBox = cell('BattleRSBox', (k, slot, box) => {
  const filled = 'skill' in slot ? slot : undefined;
  k.lock.visible = !filled;
  k.imgIcon.skin = filled?.rsTpl.icon ?? '';
  // Rest and cost exclude each other: with `rests` 2 and `costPH` 30 the cell shows 2 under the
  // mask, and once `rests` is 0 it shows 30 without it.
  k.labNo.text = filled?.rests ? String(filled.rests) : '';
  k.labCost.text = filled?.skill.costPH && !filled.rests ? String(filled.skill.costPH) : '';
  k.imgMask.visible = Boolean(filled?.rests);
  // Set anew at each drawing, so the tap answers for the slot now shown: a filled one opens its
  // tip, a locked one names its number.
  box.tap = () => {
    if (filled) GlobalRef.TipLordSkill?.open({ tpl: filled.rsTpl });
    else if ('lock' in slot) FlowTextUtils.message(LT(200293, slot.lock));
  };
});
/** Lights up the skill that a lord casts. */
export const playEff = (box: Parameters<typeof ResUtils.playSkEffect>[0]) => ResUtils.playSkEffect(box, MARK, 'texiao1');
