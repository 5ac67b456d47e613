// The four divine beasts, and what the chosen one gives to his hero.
import { BeastBaseTpl, BeastLevTpl } from '#gen/tables';
import { AttrKind, type AttrPair, type EntityCard, EntitySkill, type IdCount, LT, row, rows } from '#kit';

export const BEASTS = [1, 2, 3, 4] as const;
const NAMES = ['青龙', '白虎', '朱雀', '玄武'] as const;
const LOOKS = ['dragon', 'tiger', 'phoenix', 'tortoise'];
/** Who has chosen none yet is told of the first. */
export const nameOf = (beast: number) => LT(NAMES[beast - 1] ?? NAMES[0]);
export const lookOf = (beast: number) => LOOKS[beast - 1] ?? '';

export const gradeOf = (id: number, order: number) => row(BeastBaseTpl, { id, order });
export const levelOf = (id: number, lev: number) => row(BeastLevTpl, { id, lev });
/** What a beast is worth at a grade and level. */
export const beastAttrs = (beast: number, grade: number, lev: number): AttrPair[] =>
  beast ? AttrKind.AddAttrsByArray([...(gradeOf(beast, grade)?.attr ?? [])], levelOf(beast, lev)?.attr ?? []) : [];

/** Where its grade holds it, and where all of them end. */
export const atCap = ({ gmgradelev, gmlv }: Stage) => gradeOf(1, gmgradelev)?.maxlev === gmlv;
export const topLevel = () => rows(BeastBaseTpl, { id: 1 }).at(-1)?.maxlev ?? 0;
export type Stage = Pick<EntityCard, 'gmgradelev' | 'gmlv'>;

/** Its skills, each with the grade from which on it is in force. */
export const skillsOf = (beast: number, grade: number) =>
  (gradeOf(beast, Math.max(1, grade))?.showskill ?? []).map((text) => {
    const [id, level, needed = 0] = text.split('_').map(Number);
    return { skill: new EntitySkill(id, level), needed };
  });
const listed = (texts: readonly string[] = []): IdCount[] =>
  texts.flatMap((text) => {
    const [id = 0, cnt = 0] = text.split('_').map(Number);
    return id && cnt ? { id, cnt } : [];
  });
/** What a beast that begins anew gives back. */
export const returnsOf = ({ gmgradelev, gmlv }: Stage) => [
  ...listed(row(BeastBaseTpl, { order: gmgradelev })?.upOrder),
  ...listed(row(BeastLevTpl, { lev: gmlv })?.uplev),
];
