// Line-ups to recommend.
import { TplCardRecommTeam } from '#gen/tables';
import { lines, sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';

const TEAMS = lines(
  'name signs desc',
  `
  蜀中五虎 2001,2003,2004,2005,2006 关羽与赵云主攻，张飞在前承伤。马超、黄忠补足伤害，适合速战速决。
  江东水战 3001,3002,3003,3006,3007 周瑜与小乔攻击全体，大乔治疗，孙策与孙尚香收尾。
  曹营谋士 1001,1002,1003,1004,1006 典韦在前承伤，荀彧与司马懿压制敌方，甄姬治疗。`,
);
// Only the first sign of a row gets the ending `_1`, which marks the main hero: two signs become
// `A_100_1|B_100`. The inner `n` hides the row number, so this holds for every line-up.
sample(
  TplCardRecommTeam,
  ...TEAMS.map(({ name, signs, desc }, n) => ({
    index: n + 1,
    type: 0,
    name,
    desc,
    card: signs
      .split(',')
      .map((sign, n) => `${heroId(+sign, 5)}_100${n ? '' : '_1'}`)
      .join('|'),
  })),
);
