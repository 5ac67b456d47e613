// The story that new players see: three heroes against one, at the pass.
import { TblGuide, TblIns, TplStory, TplStorySum } from '#gen/tables';
import { type Sample, sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';

/**
 * Carried by both the TblIns row and the story rows, so the two must keep sharing this one
 * constant.
 */
const INS = 25001;
const LEVEL = 60;
sample(TblGuide, { guideID: 1, prog: 1, type: 7 });
sample(TblIns, { id: INS, name: '虎牢关', mapActType: 25, mapRes: 2, maxRound: 1, showLoad: 1 });
sample(
  TplStorySum,
  ...['juqing', 'juqing2'].map((id) => ({ id, sounds: `${id}_1.mp3|${id}_2.mp3|${id}_3.mp3`, lastTimes: '2200|2200|2600' })),
);

type Line = Sample<TplStory>;
/**
 * The line part goes into each step of an actor, while sign stays outside it because only casts
 * needs it, to build the skill number. An actorID above 10 makes isFoe 1: lu with 11 is a foe,
 * zhao with 4 is not.
 */
const actor = (actorID: number, sign: number, star: number, pos: number, actorMaxHP: number) => ({
  sign,
  line: { actorID, fellowID: `${heroId(sign, star)}_${pos}_${LEVEL}`, isFoe: Number(actorID > 10), actorMaxHP },
});
type Actor = ReturnType<typeof actor>;
const gongsun = actor(1, 4004, 4, 0, 9000);
const zhang = actor(2, 2004, 4, 1, 30_000);
const guan = actor(3, 2001, 5, 2, 30_000);
const zhao = actor(4, 2003, 5, 7, 28_000);
const lu = actor(11, 4001, 5, 0, 60_000);
const hua = actor(12, 4003, 4, 4, 12_000);
const dong = actor(13, 5002, 5, 8, 40_000);

/**
 * Has no lastTime, unlike the other helpers but casts: storyRecord places these actors on the
 * field from the start and makes no action of them.
 */
const stands = ({ line }: Actor): Line => ({ ...line, type: 2 });
const enters = ({ line }: Actor): Line => ({ ...line, type: 3, lastTime: 600 });
const speaks = ({ line }: Actor, words: string): Line => ({ ...line, type: 1, words, lastTime: 2800 });
const calls = ({ line }: Actor, words: string): Line => ({ ...line, type: 6, words, lastTime: 1200 });
/** His small skill is 1, his great one 2; a hit is `unit_critical_amount`. */
const casts = ({ line, sign }: Actor, skill: 1 | 2, targetInfos: string): Line => ({
  ...line,
  type: 4,
  skillID: sign * 10 + skill,
  skillLev: 1,
  targetInfos,
});
/**
 * The order is the order of play, and an actor must stand or enter before a hit names him. If the
 * skills used hurt, lu goes from 60000 by 1800, 9600, 19000 and 26000 down to 3600, while gongsun
 * and hua end at exactly 0. Changing an amount or actorMaxHP shifts these ends.
 */
const LINES: Line[] = [
  ...[gongsun, lu, hua, dong].map(stands),
  speaks(dong, '吾有奉先在此，关东诸侯不过土鸡瓦狗！'),
  speaks(lu, '谁敢与我一战？'),
  casts(gongsun, 1, '11_0_1800'),
  casts(lu, 2, '1_1_9000'),
  enters(zhang),
  calls(zhang, '燕人张飞在此！'),
  casts(zhang, 2, '11_0_9600|12_0_5200'),
  casts(lu, 1, '2_1_14000'),
  enters(guan),
  speaks(guan, '三弟莫慌，关某来也！'),
  casts(guan, 1, '12_1_6800'),
  enters(zhao),
  { type: 5, effID: '11035_375_600', lastTime: 1200 },
  casts(zhao, 2, '11_1_19000'),
  casts(guan, 2, '11_1_26000'),
  calls(dong, '奉先快撤！'),
  speaks(lu, '今日暂且饶过尔等，来日再战！'),
];
// Numbers follow from the position: the first line gets id 1001 and step 1, the last of the 21
// gets 1021 and 21. Inserting a line renumbers all after it.
sample(TplStory, ...LINES.map((line, n) => ({ id: 1001 + n, step: n + 1, storyID: 100, insID: INS, ...line })));
