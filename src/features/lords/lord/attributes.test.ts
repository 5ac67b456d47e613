/*
 * Checks how lordAttrs puts base, level and techs together, on a lord small enough to reckon by
 * hand. At level 10 he has 100 attack of base, and 10 × 10 of growth that the level's row doubles:
 * 300 before any tech. Techs scale the 200 only, and their flat 7 comes on top.
 */
import { expect, test } from 'vitest';
import { TblChar, TplRelicLev, TplRelicSkill } from '#gen/tables';
import { sample } from '#stand/pack';
import { lordAttrs } from './attributes.ts';

const [HEALTH, ATTACK, SPEED, LORD] = [1, 2, 4, 7];
sample(TblChar, { id: 1, relicID: LORD, grade: 1, baseAttr: `${ATTACK}_100`, growAttr: `${ATTACK}_10|${HEALTH}_50` });
sample(TplRelicLev, { id: 10, atk: 2, def: 1, hp: 1, spd: 1 });
sample(
  TplRelicSkill,
  ...[`${ATTACK}_5000`, `${ATTACK}_3000`, `${SPEED}_2000`].flatMap((actScale, pos) =>
    [1, 2].map((charGrade) => ({
      id: 10 * charGrade + pos,
      relicID: LORD,
      charGrade,
      gradeIndex: charGrade - 1,
      pos,
      actScale,
      actAttr: pos ? 0 : `${ATTACK}_7`,
    })),
  ),
);

test.each([
  ['his level raises what he gains by levels', [], 300],
  ['techs of one rank add up', [0b011], 100 + 200 * 1.08 + 7],
  ['those of two ranks multiply', [0b001, 0b010], 100 + 200 * 1.05 * 1.03 + 7],
  ['what each brings besides is added', [0b001, 0b001], 100 + 200 * 1.05 ** 2 + 14],
])('%s', (_, subgradestatus, attack) => {
  const attrs = lordAttrs({ index: LORD!, gradelev: 1, lev: 10, subgradestatus });
  const value = (kind: number) => attrs.find(({ type }) => type === kind)?.value;
  expect(value(ATTACK!)).toBeCloseTo(attack);
  // No learnt tech touches health, so it stays 50 × 10 × 1 in each case.
  expect(value(HEALTH!)).toBe(500);
});
