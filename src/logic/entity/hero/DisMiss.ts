import { Cmd } from '#gen/net';
import { GlobalRef } from '#refs';
import { CardFormatDefine } from '../../../define/CardFormatDefine.ts';
import { CommonColor } from '../../../define/CommonColor.ts';
import { send } from '../../../net/net.ts';
import { cStr } from '../../../utils/HttpTagUtils.ts';
import { LT } from '../../../utils/StrUtils.ts';
import { FlowTextUtils } from '../../FlowText.ts';

/** As much of a hero as decides it. */
export interface Bound {
  readonly OnlyID: number;
  readonly locked: boolean;
  readonly Task: number;
}
interface Tie {
  code: number;
  /** Callers that ignore one of these pass it over. */
  but?: readonly number[];
  holds(hero: Bound, tip: boolean): boolean | undefined;
  /** Tells the player, and offers him to undo the tie. */
  tell?(hero: Bound): void;
}
/** Ignores line-ups, the crystal and deputies at once. */
const PLACES = 101;
/** Asks for the star tasks as well, which are no hindrance otherwise. */
const TASKS = 7;

const ask = (text: string, yes: () => void, note = '') => GlobalRef.TipBox?.STip(cStr(text, CommonColor.CC_Brown_L, 24), yes, { note });
const transforming = () => FlowTextUtils.messageLocal('该英雄正在转换中，无法操作');
/** The first that holds decides. */
const TIES: readonly Tie[] = [
  {
    code: 1,
    but: [1, PLACES],
    holds: ({ OnlyID }) => GlobalRef.s_FormationMgr?.IsInFormation(OnlyID),
    tell({ OnlyID: cardonlyid }) {
      const type = GlobalRef.s_FormationMgr?.GetHeroInFmt(cardonlyid)[0];
      if (type === undefined) return;
      const lineUp = CardFormatDefine.getFmtName(type) || '其他阵容';
      ask(LT('该英雄正在') + lineUp + LT('中上阵，是否将其下阵？'), () => GlobalRef.s_FormationMgr?.leave(cardonlyid));
    },
  },
  {
    code: 2,
    but: [2],
    holds: ({ locked }) => locked,
    tell: ({ OnlyID: param1 }) => ask(LT('该英雄已锁定，是否解锁？'), () => send(Cmd.lockOrShareHero, { opttype: 1, param1 })),
  },
  { code: -3, but: [3], holds: ({ OnlyID }) => GlobalRef.s_LongShen?.TransID === OnlyID, tell: transforming },
  { code: -4, but: [4], holds: ({ OnlyID }) => GlobalRef.MgrYYChange?.isAdded(OnlyID), tell: transforming },
  { code: 5, but: [5, PLACES], holds: ({ OnlyID }, tip) => GlobalRef.s_Crystal?.isAdded(OnlyID, tip) },
  { code: 6, holds: ({ OnlyID }, tip) => GlobalRef.s_FJGrid?.isSISCard(OnlyID, tip) },
  { code: 8, but: [8, PLACES], holds: ({ OnlyID }, tip) => GlobalRef.s_FJGrid?.canHasSisCard(OnlyID, tip) },
  {
    code: 9,
    holds: ({ OnlyID }) => GlobalRef.l_tongyu1?.isTongYu(OnlyID),
    tell: ({ OnlyID: parm1 }) => ask(LT('该英雄正在统御中，是否将其撤下？'), () => send(Cmd.commandSlots, { optype: 2, parm1 })),
  },
];

/**
 * 0 when the hero may be used up, else what holds him back. With `tip` the player is told, and asked whether to undo it;
 * `ignore` passes one tie over. A hero with star tasks counts only for callers that ignore 7: then `go` runs once the player agrees.
 */
export function DisMiss(hero: Bound, tip = false, ignore = 0, go = () => {}): number {
  if (!hero.OnlyID) return 0;
  const tie = TIES.find((t) => !t.but?.includes(ignore) && t.holds(hero, tip));
  if (tie) {
    if (tip) tie.tell?.(hero);
    return tie.code;
  }
  if (!hero.Task || ignore !== TASKS) return 0;
  if (tip) ask(LT('该英雄已有升星任务进度，是否继续？'), go, '之后任务进度将清零，所用材料会在确认时列入返还');
  return TASKS;
}
