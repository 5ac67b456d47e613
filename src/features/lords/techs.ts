// What a lord can learn: of the three techs of each rank he uses one, and has the attributes of all that are active.
import { TblSkill, TplRelicSkill } from '#gen/tables';
import { BitUtils, type EntityLeadrole, row, rows } from '#kit';

export const PLACES = 20;
/** Those of a rank, by their position. */
export const techsAt = (relicID: number, charGrade: number) => rows(TplRelicSkill, { relicID, charGrade });
export const isLearnt = ({ subgradestatus }: { readonly subgradestatus: readonly number[] }, { gradeIndex, pos }: TplRelicSkill) =>
  BitUtils.getBit(subgradestatus[gradeIndex] ?? 0, pos) !== 0;
export const isChosen = ({ m_ChoseSkillArr }: EntityLeadrole, { gradeIndex, id }: TplRelicSkill) => m_ChoseSkillArr[gradeIndex] === id;
export const freePoints = ({ m_TechPointTotal, m_TechPointUsed }: EntityLeadrole) => m_TechPointTotal - m_TechPointUsed;
/** Nothing for a tech that only brings attributes. */
export function skillIn({ skillInfo: [id, level] }: TplRelicSkill) {
  return id && level ? row(TblSkill, id)?.[level] : undefined;
}
