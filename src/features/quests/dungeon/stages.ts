// Stages of the gem dungeon: what each asks for its stars, and what the player has made of it.
import type { TblGem } from '#gen/tables';
import { Cmd, CommonColor, cStr, html, sendOnce } from '#kit';

/** What the server is asked for. */
// ~ `opttype` of "13.15": 1 fights, 2 to 4 claim rewards
export const GemOpDef = { GOP_Fight: 1, GOP_DayRwd: 2, GOP_RushRwd: 3, GOP_ChapRwd: 4 } as const;
export const ask = (opttype: number, param1?: number) =>
  sendOnce(Cmd.gemDungeon, { opttype, ...(param1 !== undefined && { param1 }) }, opttype === GemOpDef.GOP_Fight ? 'fight' : undefined);

export const STARS = 3;
export interface Stage {
  tpl: TblGem;
  /** As the server keeps it: the stars, and whether the first reward was given. */
  done: number;
  /** Whether it can be played. */
  open: boolean;
}
const PASSED = 31;
export const hasStar = ({ done }: Pick<Stage, 'done'>, n: number) => ((done >>> n) & 1) === 1;
export const isPassed = (stage: Pick<Stage, 'done'>) => hasStar(stage, PASSED);
export const starsOf = (stage: Pick<Stage, 'done'>) => [0, 1, 2].filter((n) => hasStar(stage, n)).length;

interface Fighter {
  Camp: number;
  job: number;
  Star: number;
}
/** Conditions by camp number them otherwise than the rest of the game. */
const CAMPS = [1, 0, 2, 3, 4, 5];
const STARRY = 13;
const NOTHING = 14;
function counts(kind: number, { Camp, job, Star }: Fighter) {
  if (kind < CAMPS.length) return Camp === CAMPS[kind];
  if (kind < CAMPS.length + 4) return job === kind - CAMPS.length;
  return kind === STARRY && Star >= STARRY;
}
/** Whether a line-up meets the first condition of a stage. */
export function suits({ con1, con1Type, con1Parm }: Pick<TblGem, 'con1' | 'con1Type' | 'con1Parm'>, heroes: readonly Fighter[]) {
  const count = heroes.filter((hero) => counts(con1, hero)).length;
  return con1 === NOTHING || ([count === con1Parm, count <= con1Parm, count >= con1Parm][con1Type] ?? false);
}
/** The condition, with its number lit as the line-up stands. */
export function tellCondition(tpl: TblGem, heroes: readonly Fighter[]) {
  const number = String(tpl.con1Parm);
  const at = tpl.showCon1.indexOf(number);
  const [before, after] = at < 0 ? [tpl.showCon1, ''] : [tpl.showCon1.slice(0, at), tpl.showCon1.slice(at + number.length)];
  const words = (text: string, colour: string) => cStr(text, colour, 22);
  return html`${words(before, CommonColor.CC_Brown_L)}${at < 0 ? '' : words(number, suits(tpl, heroes) ? CommonColor.VIVID : CommonColor.CC_Lianghong)}${words(after, CommonColor.CC_Brown_L)}`;
}
