// Where bosses wait on the stand-in server, and what they are like.
import { TblIns, TblInsMon, TblMonster } from '#gen/tables';
import { model } from './models.ts';
import { type Sample, sample } from './pack.ts';
import { HEROES } from './rows/heroes.ts';

interface Waiting {
  /** The hero whose figure he has. */
  as: string;
  name: string;
  level: number;
  /** Those whom many fight have more of it than one could take. */
  hp?: number;
  /** What is told of the ground itself, unless it is called as he is. */
  ground?: Sample<TblIns>;
}
const ROUNDS = 10;
/** What a line-up needs against a boss of that level who stands alone. */
const powerFor = (level: number) => 1500 + 190 * level;
/** Puts a boss on a ground of his own; gives what the rows of his mode tell of him. */
export function wait(insID: number, mapActType: number, { as, name, level, hp = 900 * level, ground }: Waiting) {
  const hero = HEROES.find((h) => h.name === as)!;
  const id = 1_000_000 + insID;
  const looks = model(hero.sign, hero);
  const cp = powerFor(level);
  sample(TblIns, {
    id: insID,
    name,
    typeName: name,
    mapActType,
    combatType: mapActType,
    mapRes: 1 + (insID % 12),
    maxRound: ROUNDS,
    showLoad: 1,
    ...ground,
  });
  sample(TblInsMon, { id: insID, monInfo: `${id}_1`, zhenfatype: 1, zhenfalev: 1 });
  sample(TblMonster, {
    id,
    name,
    level,
    ...looks,
    icon: as,
    job: hero.job,
    camp: hero.camp,
    quality: 4,
    star: 5,
    cp,
    showHurtDmg: 1,
    skills: `${hero.sign * 10 + 1}_1|${hero.sign * 10 + 2}_1`,
    attrs: `1_${hp}|2_${35 * level}|3_${20 * level}|4_${60 + level}`,
  });
  return { name, icon: as, modelId: looks.uiModel, insID, cp };
}
