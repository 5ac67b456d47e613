// Bonuses of camps.
import { TblFmt } from '#gen/tables';
import { sample } from '#stand/pack';

const MANY = [2, 3, 4, 5, 6];
const [HEALTH, ATTACK] = [5, 6];
const both = (percent: number) => `${HEALTH}_${percent * 100}|${ATTACK}_${percent * 100}`;
/** Each camp has its own rows; all of a kind say the same. */
const ofCamp = (camp: number, group: number, percent: number) =>
  MANY.map((reqNum) => ({
    id: 10 * (camp + 1) + reqNum,
    camp,
    group,
    section: reqNum,
    reqNum,
    attrs: both(percent * reqNum),
    desc: `${reqNum}名同阵营英雄：生命、攻击加成+${percent * reqNum}%`,
  }));
sample(
  TblFmt,
  { id: 1, camp: -1, group: 0, section: 1, reqNum: 6, attrs: both(20), desc: '六个阵营各一名：生命、攻击加成+20%' },
  ...[0, 1, 2, 3].flatMap((camp) => ofCamp(camp, 1, 3)),
  ...[4, 5].flatMap((camp) => ofCamp(camp, 2, 4)),
);
