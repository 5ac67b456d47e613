// What skills of each job do in a fight, and how they look there.
import { TblSkill } from '#gen/tables';
import { type Sample, sample, upTo } from '../pack.ts';

/** Whom a skill reaches: enemies, or friends where it heals. */
type Reach = 'one' | 'line' | 'back' | 'all' | 'weakest' | 'self';
/**
 * A fight needs the fields beside `look`, while `look` holds only columns of the skill table. The
 * rows written below spread `look` alone, so a new field here does not reach the table by itself;
 * only `state` is copied, for the arts of lords.
 */
export interface Art {
  reach: Reach;
  /** Percent of the attack. */
  power: number;
  /**
   * Turns `reach` to the caster's own side as well, so a skill that only shields or strengthens
   * needs it too: the shield of job 0 has it with a power of 0.
   */
  heals?: boolean;
  /** A status for those whom it reaches, and how likely it is, of 100. */
  state?: readonly [id: number, chance: number];
  /** The same for whoever casts it. */
  own?: readonly [id: number, chance: number];
  /** Also hurts somebody beside its target, or does element damage as well. */
  splash?: boolean;
  element?: boolean;
  /**
   * Spread into the row after the common columns, so a `name` or `desc` given here would win over
   * them.
   */
  look: Sample<TblSkill>;
}
/** Statuses by what they do; their rows are with the others. */
export const S = {
  burns: 1,
  stunned: 2,
  shield: 3,
  poisoned: 5,
  strong: 8,
  frail: 9,
  thorns: 10,
  undying: 11,
  steadfast: 12,
  poised: 13,
  untouched: 14,
  peerless: 15,
} as const;

/** Melee blows land while the weapon comes down, not after it. */
const BLOW = { castMotion: 'attack', retDelay: -280, beatEff: '13001_0_70_2', castSound: 'zd_dao.mp3' };
/**
 * The flight starts as much earlier as it lasts, -260 + 260 = 0, so the two change together; a
 * small skill that sets `flyT` to 340 lands 80 later. It has no `flyEff`, which each skill built
 * on it must name.
 */
const SHOT = { castMotion: 'attack', isRange: 1, flyEffDelay: -260, flyT: 260, flyEndOffLen: 30 };
/**
 * Spread it first: what follows overrides it, as the healing skill does to turn off the shaking.
 * It has no `retDelay`, so each skill brings its own.
 */
const GREAT = { castMotion: 'dazhao', hilightCrets: 1, shakeScreen: '90_8_240_1150', castEff: '13023_0_0_1', finishOffT: 150 };

/**
 * The place in the list is the job, and `PLAIN` holds the ids in the same order: job 2 has id 3. A
 * new job needs an entry in both; with an id but no entry here, spreading undefined raises no
 * error and leaves a skill without reach or power.
 */
export const BASIC: readonly Art[] = [
  { reach: 'one', power: 100, look: BLOW },
  { reach: 'one', power: 110, look: BLOW },
  { reach: 'one', power: 90, splash: true, look: { ...SHOT, flyEff: '13010_40_-90', beatEff: '13002_0_70_2', castSound: 'zd_huo.mp3' } },
  { reach: 'one', power: 90, look: { ...SHOT, flyEff: '13011_40_-90', beatEff: '13003_0_70_2', castSound: 'zd_feng.mp3' } },
];
/**
 * By job, 0 to 3. Some entries are spread into `OTHER_SMALL`, so a changed power or status there
 * follows along unless it is replaced. Where a blow falls in parts, `dotDmgs` has one part for
 * each delay, and they add up to 10000: 3000 + 3000 + 4000.
 */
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
/**
 * By job, too. `aoeType` does not follow from `reach` but is written beside it, 1 for a line and 3
 * for all enemies, so change both together.
 */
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
/**
 * Only even signs come here, and jobs 0 and 3 fall back to `GREATS`. `look` is replaced as a
 * whole, not merged, which is why `GREAT` is spread again. The flurry's four parts make 10000 once
 * more.
 */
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

/** Plain blows that nobody learns, by job. */
export const PLAIN = [1, 2, 3, 4];
/** A fight sets it off: another blow. */
export const AGAIN = 5;
/** A fight sets it off: revenge. */
export const AVENGES = 6;
export const LORD_COST = 60;
const LORD = { castMotion: 'dazhao', isRange: 1, hilightCrets: 1, retDelay: -300 };
/**
 * The number becomes the first part of the effect's name: 13007 gives `13007_0_60_2`. `cd` is no
 * matter of looks, but it reaches the row only by being spread with them.
 */
const strike = (effect: number) => ({
  ...LORD,
  aoeType: 3,
  explodeOnTarget: 1,
  explodeEff: `${effect}_0_60_2`,
  explodeDelay: 1300,
  shakeScreen: '90_10_300_2700',
  cd: 3,
});
/**
 * Friends show the effect on themselves through `beatenEffOnce`; nothing explodes or shakes, and
 * `cd` is 4 instead of 3.
 */
const aid = (effect: number) => ({ ...LORD, isPositive: 1, beatenEffOnce: `${effect}_0_60_2`, cd: 4 });
interface LordArt extends Art {
  /**
   * Also makes the row's `castWord`, `_天雷` for the first, so a new name changes that column as
   * well.
   */
  name: string;
  icon: string;
  desc: string;
}
/** What lords learn: one of three with each of their first four grades. */
export const LORD_ARTS: readonly LordArt[] = [
  { name: '天雷', icon: 'debuff_雷', desc: '天雷轰击敌方全体', reach: 'all', power: 80, look: strike(13007) },
  { name: '箭雨', icon: 'debuff_箭', desc: '箭雨射向敌方后排', reach: 'back', power: 120, look: strike(13001) },
  {
    name: '火攻',
    icon: 'debuff_火',
    desc: '焚烧敌方一排，可能使其灼烧',
    reach: 'line',
    power: 90,
    state: [S.burns, 60],
    look: strike(13004),
  },
  { name: '甘霖', icon: 'buff_霖', desc: '为己方全体恢复生命', reach: 'all', power: 70, heals: true, look: aid(13021) },
  {
    name: '铁壁',
    icon: 'ward_壁',
    desc: '为己方全体加上护盾',
    reach: 'all',
    power: 0,
    heals: true,
    state: [S.shield, 100],
    look: aid(13020),
  },
  {
    name: '战鼓',
    icon: 'buff_鼓',
    desc: '己方全体攻击提升',
    reach: 'all',
    power: 20,
    heals: true,
    state: [S.strong, 100],
    look: aid(13021),
  },
  {
    name: '震慑',
    icon: 'control_震',
    desc: '重击一名敌人，可能使其眩晕',
    reach: 'one',
    power: 160,
    state: [S.stunned, 60],
    look: strike(13007),
  },
  {
    name: '毒瘴',
    icon: 'debuff_瘴',
    desc: '毒瘴弥漫敌方全体，可能使其中毒',
    reach: 'all',
    power: 50,
    state: [S.poisoned, 50],
    look: strike(13004),
  },
  {
    name: '破阵',
    icon: 'debuff_破',
    desc: '冲破敌方一排，可能降低其防御',
    reach: 'line',
    power: 100,
    state: [S.frail, 60],
    look: strike(13001),
  },
  { name: '天罚', icon: 'debuff_罚', desc: '对一名敌人造成巨大伤害', reach: 'one', power: 280, look: strike(13007) },
  { name: '回天', icon: 'buff_回', desc: '为最虚弱的同伴恢复大量生命', reach: 'weakest', power: 220, heals: true, look: aid(13021) },
  { name: '总攻', icon: 'debuff_攻', desc: '万箭齐发，攻击敌方全体', reach: 'all', power: 100, look: strike(13001) },
];
/**
 * Rows with ids from here on get a cost and a cast word, so skills that are not for lords must
 * keep lower ids.
 */
const FIRST_LORD_ART = 11;
/**
 * `n` counts from 0: the first art has id 11, the twelfth 22. An art put in the middle of the list
 * shifts the ids of all behind it.
 */
export const lordArt = (n: number) => FIRST_LORD_ART + n;
export const OTHERS: Readonly<Record<number, Art & { name: string; icon?: string; desc?: string }>> = {
  ...Object.fromEntries(PLAIN.map((id, job) => [id, { name: '普通攻击', ...BASIC[job]! }])),
  [AGAIN]: { name: '追击', reach: 'one', power: 70, look: { ...BLOW, isToggle: 1 } },
  [AVENGES]: { name: '复仇', reach: 'one', power: 90, look: BLOW },
  ...Object.fromEntries(LORD_ARTS.map((art, n) => [lordArt(n), art])),
};
// Each skill gets four rows that differ only in their level. `Object.entries` gives ids as
// strings, hence `Number(id)`. `showBuff` takes the status without its chance: [1, 60] becomes
// `1_1`. Skills without an icon or description use their name for it.
sample(
  TblSkill,
  ...Object.entries(OTHERS).flatMap(([id, { name, icon = name, desc = name, state, look }]) =>
    upTo(4).map((level) => ({
      id,
      name,
      level,
      resID: icon,
      desc,
      effDesc: desc,
      ...look,
      ...(Number(id) >= FIRST_LORD_ART && { castWord: `_${name}`, costPH: LORD_COST, ...(state && { showBuff: `${state[0]}_1` }) }),
    })),
  ),
);
