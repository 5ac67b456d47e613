// The road through the campaign: chapters with their stages, and the enemies that wait there.
import { TblAutoHunting, TblHuntRwd, TblIns, TblInsMon, TblMonster } from '#gen/tables';
import { row } from '../../src/tables/rows.ts';
import { dyed, model } from '../models.ts';
import { lines, sample, upTo } from '../pack.ts';
import { GEAR } from './gear.ts';
import { HEROES, heroId } from './heroes.ts';

const CHAPTERS = lines(
  'name boss places',
  `
  黄巾之乱 张角 涿郡,广宗,下曲阳
  讨伐董卓 华雄 酸枣,汜水关,虎牢关
  长安风云 董卓 洛阳,郿坞,长安
  徐州争夺 吕布 小沛,下邳,白门楼
  官渡之战 颜良 白马,延津,乌巢
  平定江东 孙策 曲阿,会稽,神亭岭
  荆州风雨 黄忠 新野,博望坡,长坂坡
  赤壁烽火 周瑜 樊口,乌林,华容道
  西凉铁骑 马超 潼关,渭水,冀城
  汉中之争 张辽 定军山,阳平关,南郑
  火烧连营 陆逊 秭归,猇亭,白帝城
  北伐中原 司马懿 祁山,街亭,五丈原`,
);
/** Who waits at the end of each chapter. */
export const bosses = CHAPTERS.map(({ boss }) => boss);
const STAGES = 10;
/** The last stages of a chapter, but for the first one, have soldiers as strong as those of the next: to come by them, heroes have to grow. */
const HARD = 7;
const soldiersOf = ({ chapter, n }: { chapter: number; n: number }) =>
  Math.min(CHAPTERS.length - 1, chapter + Number(chapter > 0 && n >= HARD));
/** Victories after which a beginner has lessons to learn at home, as after the last stage of each chapter. */
const LESSONS = [1, 5];
/** Soldiers by job: shield, warrior, mage, support. */
const SOLDIERS = ['刀盾兵', '长枪兵', '术士', '军医'];

/** Soldiers by job, and 9 for the boss. */
export const monsterId = (chapter: number, kind: number) => 1000000 + 100 * chapter + kind;
sample(
  TblMonster,
  ...CHAPTERS.flatMap(({ name, boss }, chapter) => {
    const hero = HEROES.find((h) => h.name === boss)!;
    const level = 8 * chapter + 5;
    const common = { level, canBeatDown: 1, quality: Math.min(4, Math.floor(chapter / 3)) };
    return [
      ...SOLDIERS.map((soldier, job) => ({
        ...common,
        id: monsterId(chapter, job),
        name: soldier,
        icon: `head_${8000 + 10 * hero.camp + job}`,
        ...dyed(model(8000 + 10 * hero.camp + job, { name: soldier, camp: hero.camp, job, quality: 0 }), chapter % 4),
        job,
        camp: hero.camp,
        star: 3,
        cp: 450 + 19 * level, // with as much, a hero has even chances
        skills: `${HEROES.findLast((h) => h.job === job && h.born < 5)!.sign * 10 + 1}_1`,
        attrs: `1_${220 * level}|2_${24 * level}|3_${10 * level}|4_${30 + level}`,
      })),
      {
        ...common,
        id: monsterId(chapter, 9),
        name: `${name}·${boss}`,
        icon: boss,
        ...model(hero.sign, hero),
        job: hero.job,
        camp: hero.camp,
        star: 5,
        cp: 300 + 115 * level,
        quality: 4,
        skills: `${hero.sign * 10 + 1}_1|${hero.sign * 10 + 2}_1`,
        showSkills: `${hero.sign * 10 + 2}_1`,
        attrs: `1_${900 * level}|2_${45 * level}|3_${20 * level}|4_${60 + level}`,
      },
    ];
  }),
);

/** The last stage of a chapter has its boss. */
const stages = CHAPTERS.flatMap((c, chapter) =>
  upTo(STAGES).map((n) => ({
    ...c,
    chapter,
    n,
    id: chapter * STAGES + n,
    last: n === STAGES,
    place: c.places.split(',')[Math.floor((3 * (n - 1)) / STAGES)]!,
  })),
);
/** Two brothers stand by the player in his first fight. */
const HELP = { robotInfo: `${heroId(2001, 5)}_8|${heroId(2004, 4)}_8`, speakWords: '主公莫慌，关某来助！|俺也一样！' };
const insOf = (stage: number) => 10000 + stage;
sample(
  TblAutoHunting,
  ...stages.map((s) => ({
    id: s.id,
    insID: insOf(s.id),
    insName: `${s.chapter + 1}-${s.n} ${s.place}`,
    chapterID: s.chapter + 1,
    chapterName: s.name,
    dmgSec: `${50 * s.id}_${80 * s.id}`,
    expEff: 20 + 4 * s.id,
    goldEff: 100 + 15 * s.id,
    cardExpEff: 40 + 8 * s.id,
    energyEff: 1,
    prestEff: 2 + Math.floor(s.id / 5),
    bossChlgT: 60,
    bossChlgLev: Math.ceil(s.id ** 2 / 240), // victories alone are enough for the first hour
    prevPrize: s.id,
    mapRes: s.chapter + 1,
    ...(s.id === STAGES && { guideBegin: 16, guideEnd: 17 }),
    jump: s.last || LESSONS.includes(s.id) ? 0 : 1,
  })),
);
/** Each stage drops a piece of equipment, by turns for every place; it gets better along the road. */
const pieceOf = ({ chapter, n }: (typeof stages)[number]) => GEAR[Math.min(4, 1 + Math.floor(chapter / 3))]![n % 4]!;
sample(
  TblHuntRwd,
  ...stages.map((stage) => ({
    id: stage.id,
    prevPrize:
      `701001_${1000 * stage.id}|701013_${400 * stage.id}|400101_${5 + stage.id}|` +
      `${stage.last ? 207012 : 207015}_1|${pieceOf(stage)}_1`,
  })),
);
sample(
  TblIns,
  ...stages.map((s) => ({
    id: insOf(s.id),
    name: s.place,
    maxRound: 20,
    mapID: s.chapter + 1,
    mapRes: s.chapter + 1,
    mapActType: 1,
    combatType: 1,
    bgm: 'zhandou',
    showLoad: 1,
    ...(s.id === 1 && HELP),
  })),
);
sample(
  TblInsMon,
  ...stages.map((s) => ({
    id: insOf(s.id),
    monInfo: [1, 0, 0, 2, 1, 3]
      .map((job, n) => `${s.last && !n ? monsterId(s.chapter, 9) : monsterId(soldiersOf(s), job)}_${n < 5 ? n : 7}`)
      .join('|'),
    zhenfatype: 1,
    zhenfalev: 1 + s.chapter,
  })),
);

/** The power that an instance takes. */
export const powerOf = (ins: number) =>
  (row(TblInsMon, ins)?.monInfo ?? []).reduce((sum, { id }) => sum + (row(TblMonster, id)?.cp ?? 0), 0);
