// What skills of each job do in a fight, and how they look there.
import { TblSkill } from '#gen/tables';
import { type Sample, sample, upTo } from '../pack.ts';

/** Whom a skill reaches: enemies, or friends where it heals. */
export type Reach = 'one' | 'line' | 'back' | 'all' | 'weakest' | 'self';
export interface Art {
  reach: Reach;
  /** Percent of the attack. */
  power: number;
  heals?: boolean;
  /** A status for those whom it reaches, and how likely it is, of 100. */
  state?: readonly [id: number, chance: number];
  /** The same for whoever casts it. */
  own?: readonly [id: number, chance: number];
  /** Also hurts somebody beside its target, or does element damage as well. */
  splash?: boolean;
  element?: boolean;
  look: Sample<TblSkill>;
}
/** Statuses by what they do; their rows are with the others. */
// biome-ignore format: several to a line
export const S = {
  burns: 1, stunned: 2, shield: 3, poisoned: 5, strong: 8, frail: 9, thorns: 10, undying: 11, steadfast: 12, poised: 13, untouched: 14, peerless: 15,
} as const;

/** Melee blows land while the weapon comes down, not after it. */
const BLOW = { castMotion: 'attack', retDelay: -280, beatEff: '13001_0_70_2', castSound: 'zd_dao.mp3' },
  SHOT = { castMotion: 'attack', isRange: 1, flyEffDelay: -260, flyT: 260, flyEndOffLen: 30 },
  GREAT = { castMotion: 'dazhao', hilightCrets: 1, shakeScreen: '90_8_240_1150', castEff: '13023_0_0_1', finishOffT: 150 };

export const BASIC: readonly Art[] = [
  { reach: 'one', power: 100, look: BLOW },
  { reach: 'one', power: 110, look: BLOW },
  { reach: 'one', power: 90, splash: true, look: { ...SHOT, flyEff: '13010_40_-90', beatEff: '13002_0_70_2', castSound: 'zd_huo.mp3' } },
  { reach: 'one', power: 90, look: { ...SHOT, flyEff: '13011_40_-90', beatEff: '13003_0_70_2', castSound: 'zd_feng.mp3' } },
];
const SMALL: readonly Art[] = [
  {
    reach: 'self',
    power: 0,
    heals: true,
    state: [S.shield, 100],
    look: { castMotion: 'xiaozhao', isPositive: 1, isRange: 1, castEff: '13020_0_0_2', retDelay: -300 },
  },
  {
    reach: 'one',
    power: 170,
    state: [S.frail, 50],
    own: [S.poised, 30],
    look: { ...BLOW, castMotion: 'xiaozhao', dmgDelay: '0|160|160', dotDmgs: '3000|3000|4000', retDelay: -420 },
  },
  {
    reach: 'back',
    power: 110,
    state: [S.burns, 60],
    look: { ...SHOT, castMotion: 'xiaozhao', flyEff: '13010_40_-90', flyT: 340, beatEff: '13002_0_70_2', explodeEff: '13004_0_60_2' },
  },
  {
    reach: 'weakest',
    power: 160,
    heals: true,
    state: [S.strong, 40],
    look: { castMotion: 'xiaozhao', isPositive: 1, isRange: 1, beatenEffOnce: '13021_0_60_2', retDelay: -300 },
  },
];
const GREATS: readonly Art[] = [
  {
    reach: 'line',
    power: 130,
    state: [S.stunned, 45],
    look: { ...GREAT, aoeType: 1, retDelay: -420, beatEff: '13001_0_70_2', explodeEff: '13005_0_0_1', explodeDelay: 1100 },
  },
  {
    reach: 'one',
    power: 260,
    own: [S.peerless, 50],
    look: { ...GREAT, retDelay: -500, beatEff: '13006_0_70_2', floatParam: '1_60_-120_240|2_90_-60_200|3_110_0_200|4_0_0_300' },
  },
  {
    reach: 'all',
    power: 120,
    state: [S.burns, 40],
    look: { ...GREAT, isRange: 1, aoeType: 3, explodeOnTarget: 1, explodeEff: '13004_0_60_2', explodeDelay: 1000, retDelay: -500 },
  },
  {
    reach: 'all',
    power: 140,
    heals: true,
    state: [S.strong, 60],
    look: {
      ...GREAT,
      shakeScreen: '0',
      isPositive: 1,
      isRange: 1,
      beatenEffOnce: '13021_0_60_2',
      fullScreenEff: '13022_0_0_2',
      retDelay: -400,
    },
  },
];
/** Every second hero does the same in another way, by job: a leap, a flurry, fire that jumps, and poison. */
const OTHER_SMALL: Readonly<Record<number, Art>> = {
  1: {
    ...SMALL[1]!,
    look: {
      ...BLOW,
      castMotion: 'xiaozhao',
      retDelay: -360,
      moveType: 1,
      moveMotion: 'xiaozhaoweiyi',
      moveDelay: 80,
      shakeScreen: '0_6_200_1220',
    },
  },
  2: { ...SMALL[2]!, state: [S.poisoned, 60], look: { ...SHOT, castMotion: 'xiaozhao', flyEff: '13011_40_-90', beatEff: '13003_0_70_2' } },
};
const OTHER_GREATS: Readonly<Record<number, Art>> = {
  1: {
    ...GREATS[1]!,
    look: { ...GREAT, retDelay: -1100, beatEff: '13006_0_70_2', dmgDelay: '0|200|200|200', dotDmgs: '2000|2000|2000|4000' },
  },
  2: {
    ...GREATS[2]!,
    power: 100,
    element: true,
    look: { ...GREAT, isRange: 1, retDelay: -600, infectionHit: 1, infectionDelay: '0|120|240|360|480|600', beatEff: '13004_0_70_2' },
  },
};
/** The skills of a hero, by his sign. */
export const artsOf = (sign: number, job: number) => ({
  small: (sign % 2 ? undefined : OTHER_SMALL[job]) ?? SMALL[job]!,
  great: (sign % 2 ? undefined : OTHER_GREATS[job]) ?? GREATS[job]!,
});

/** Skills that nobody learns: plain blows by job, and what a fight sets off. */
export const PLAIN = [1, 2, 3, 4],
  AGAIN = 5,
  AVENGES = 6,
  LORDS = { thunder: 11, blessing: 12, arrows: 13, wall: 14 } as const;
export const LORD_COST = 60;
const LORD = { castMotion: 'dazhao', isRange: 1, hilightCrets: 1, retDelay: -300 };
export const OTHERS: Readonly<Record<number, Art & { name: string }>> = {
  ...Object.fromEntries(PLAIN.map((id, job) => [id, { name: '普通攻击', ...BASIC[job]! }])),
  [AGAIN]: { name: '追击', reach: 'one', power: 70, look: { ...BLOW, isToggle: 1 } },
  [AVENGES]: { name: '复仇', reach: 'one', power: 90, look: BLOW },
  [LORDS.thunder]: {
    name: '天雷',
    reach: 'all',
    power: 80,
    look: { ...LORD, aoeType: 3, explodeOnTarget: 1, explodeEff: '13007_0_60_2', explodeDelay: 1300, shakeScreen: '90_10_300_2700', cd: 3 },
  },
  [LORDS.blessing]: {
    name: '甘霖',
    reach: 'all',
    power: 70,
    heals: true,
    look: { ...LORD, isPositive: 1, beatenEffOnce: '13021_0_60_2', cd: 4 },
  },
  [LORDS.arrows]: {
    name: '箭雨',
    reach: 'back',
    power: 120,
    look: { ...LORD, aoeType: 3, explodeOnTarget: 1, explodeEff: '13001_0_60_2', explodeDelay: 1300, cd: 3 },
  },
  [LORDS.wall]: {
    name: '铁壁',
    reach: 'all',
    power: 0,
    heals: true,
    state: [S.shield, 100],
    look: { ...LORD, isPositive: 1, beatenEffOnce: '13020_0_0_2', cd: 5 },
  },
};
sample(
  TblSkill,
  ...Object.entries(OTHERS).flatMap(([id, { name, look }]) =>
    upTo(4).map((level) => ({
      id,
      name,
      level,
      resID: name,
      desc: name,
      effDesc: name,
      ...look,
      ...(Number(id) > 10 && { castWord: `_${name}`, costPH: LORD_COST }),
    })),
  ),
);
