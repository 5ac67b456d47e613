// Cells of the battlefield: statuses, heroes who wait, and the skills of lords.
import type { TblSkill, TplRelicSkill } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import type { RecordCret, State } from '../../logic/role/RecordCret.ts';
import { LT } from '../../utils/StrUtils.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { cell } from '../windows/cell.ts';

/** One of the four places for a lord's skills; a skill `rests` for so many rounds. */
export type LordSkill = { lock: string } | { rsTpl: TplRelicSkill; skill: TblSkill; rests: number };
declare module '#gen/ui' {
  interface CellRecords {
    RTFightBufIcon: State;
    RTCellAlt: RecordCret;
    BattleRSBox: LordSkill;
  }
}
const MARK = '11101';

/** The icon of a status, with its stacks. */
export function showState(k: CellKids['RTFightBufIcon'], { templateInfo, statusplies = 0 }: State) {
  k.imgIcon.skin = templateInfo?.icon ?? '';
  k.labNum.text = String(statusplies);
  k.labNum.visible = statusplies > 1;
}
cell('RTFightBufIcon', showState);
cell('RTCellAlt', (k, unit) => {
  const dead = unit.curHP <= 0;
  const { icon, quality = 0 } = unit.GetLBObj() ?? {};
  set(k.imgHead, { skin: icon ?? '', about: { quality }, gray: dead });
  k.imgDeadTip.visible = dead;
  k.imgCombat.visible = !dead && unit.onCombat;
});
cell('BattleRSBox', (k, slot, box) => {
  const { rsTpl, skill, rests = 0 } = 'skill' in slot ? slot : {};
  k.imgIcon.skin = rsTpl?.icon ?? '';
  k.lock.visible = !skill;
  k.imgMask.visible = k.labNo.visible = rests > 0;
  k.labNo.text = `${rests}${LT('回合#100549')}`;
  k.labCost.visible = !rests;
  k.labCost.text = String(skill?.costPH || '');
  box.tap = () => {
    if ('lock' in slot) FlowTextUtils.message(LT('主公达到&0&后解锁', slot.lock));
    else GlobalRef.TipLordSkill?.open({ tpl: slot.rsTpl });
  };
});
/** Lights up the skill that a lord casts. */
export const playEff = (box: Node) => ResUtils.playSkEffect(box, MARK, 'texiao1');
