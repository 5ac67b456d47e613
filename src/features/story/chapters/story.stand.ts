// The story on the stand-in server: its chapters with their people and tasks, and how far the player has come.
import type { StoryChapter } from '#gen/net';
import { TblCard, TblIns, TblInsMon, TblOperTip, TplMapEntity, TplStoryBase, TplStoryNpc, TplStoryTask } from '#gen/tables';
import { BitUtils, InsMapType, row, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { objectsOf } from '#stand/land';
import { FULL, lineUps } from '#stand/lineups';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';

/**
 * Fills the story's tables with sample rows and plays the server for them. The rows are made once,
 * on loading, from the short lists of stages, people and tasks; numbers computed from chapter,
 * difficulty, stage and place tie them together. A Journey then keeps what one player has done,
 * and '2.140' tells it to the client. Each '2.143' is checked against it and answered by a '2.144'
 * whose code is 0 on success; a fight is answered only once it is won.
 */
const Ask = { Task: 1, Collect: 2, Prize: 5, Wait: 6 };
/**
 * The place in this list is the mode written into a task, so the order has to agree with Kind in
 * progress.ts: find is 0, switch is 5.
 */
const KINDS = ['find', 'explore', 'fight', 'collect', 'wait', 'switch'];
const [, EXPLORE, FIGHT, COLLECT, WAIT, SWITCH] = KINDS.map((_, n) => n);
/**
 * The first three codes have their texts in the rows below, whose ids end in the code: 2.144.1 to
 * 2.144.3.
 */
const Refused = { order: 1, claimed: 2, items: 3, complete: 5 };
sample(
  TblOperTip,
  { id: '2.144.1', desc: '请先完成前面的任务' },
  { id: '2.144.2', desc: '奖励已领取' },
  { id: '2.144.3', desc: '还没有收集齐' },
);

const CHAPTERS = ['苍天已死', '群雄聚义', '徐州风云'];
const HARDEST = 3;
const SECONDS = 8;
const HERB = 207015;
/** Its line-up among the full ones. */
const LINE_UP = FULL + 3;
const WRONG_LINE_UP = 18;
const stages = lines(
  'name condition subtitle',
  `
  桃园结义 0 中平元年，天下大乱。/n涿郡城外，桃花正盛。/n豪杰将在此相遇……
  烽火连天 0 黄巾四起，烽烟蔽日。/n边境的哨所正等着你。
  决战广宗 1 张角困守广宗。/n这是最后一战。`,
);
/** By their place on the map of a stage: who stands there, whose figure he has, and what he says. */
const people = lines(
  'stage place name figure says',
  `
  1 1 关羽 关羽 某愿与君同往！
  1 3 华佗 华佗 这份草药，拿去救人吧。
  1 5 药童 黄月英 师父让我把草药交给你。
  1 7 黄巾小校 华雄 苍天已死，黄天当立！
  1 9 张飞 张飞 可惜没有好酒！
  2 1 公孙瓒 公孙瓒 快去点燃烽火！
  2 9 黄巾渠帅 文丑 谁敢来犯？
  3 1 皇甫嵩 皇甫嵩 贼营之中必有密道。
  3 4 左慈 左慈 缘分，缘分。
  3 9 张角 张角 雷公助我！`,
);
/** In their order; of type 1 are those that nobody has to do. A task is where somebody stands, or at a thing. */
const tasks = lines(
  'stage type kind at name desc',
  `
  1 0 find 1 拜访关羽 有位红脸壮士正在桃园，去见见他。
  1 0 collect 0 收集草药 乡亲们受了伤，去讨两份草药。
  1 0 fight 7 击退黄巾 与关羽并肩，击退来犯的黄巾军。
  1 1 find 9 张飞的酒 张飞似乎有话要说。
  1 1 explore 6 遗落的行囊 路边似乎掉了什么。
  2 0 find 1 求见公孙瓒 白马将军正在哨所布防。
  2 0 switch 4 点燃烽火 走到烽火台旁，亲手将它点燃。
  2 0 wait 7 等候援军 烽火已起，在路口等候援军。
  2 0 wait 8 整顿兵马 援军已到，等他们列好阵势。
  2 0 fight 9 迎战渠帅 与援军一道，击败黄巾渠帅。
  3 0 find 1 拜见皇甫嵩 官军主帅正在帐前。
  3 0 explore 5 寻找密道 在贼营附近仔细寻找密道。
  3 0 fight 9 决战张角 从密道杀入，击败张角！
  3 1 find 4 乌角先生 路边的老道正对你微笑。`,
).map((task) => ({ ...task, stage: Number(task.stage), type: Number(task.type), at: Number(task.at), mode: KINDS.indexOf(task.kind) }));

/**
 * Chapter 1 at difficulty 2, stage 3, gives 123. The numbers stay distinct only while difficulty
 * and stage are single digits.
 */
const baseOf = (chapter: number, diff: number, stage: number) => 100 * chapter + 10 * diff + stage;
/**
 * Main tasks of base 123 form group 1230, the side ones 1231. As the difficulty is part of it, a
 * harder round has groups of its own and starts with no task done, though the old masks are kept.
 */
const groupOf = (base: number, type: number) => 10 * base + type;
/** As the maps number who and what is on them. */
const onMap = (stage: number, place: number) => 100 * (10 + stage) + place;
/**
 * The fight and its monsters share this id, and the handler below starts the fight by it: base 112
 * gives 41112.
 */
const insOf = (base: number) => 41_000 + base;
/** Bits of the whole chapter, ten for each stage. */
const bitOf = (stage: number, place: number) => 10 * (stage - 1) + place;
/**
 * The figure has to be a name in HEROES: an unknown one throws while the tables are being made.
 */
const modelOf = (name: string) => {
  const hero = HEROES.find((h) => h.name === name)!;
  return row(TblCard, heroId(hero.sign, hero.born))?.sceneModel ?? '0';
};
// The words decide who gives something: whoever mentions 草药 hands out one herb. On stage 1 these
// are the places 3 and 5, just the two herbs that the collecting task wants, so a changed text can
// make that task impossible.
sample(
  TplStoryNpc,
  ...people.map(({ stage, place, name, figure, says }) => ({
    index: onMap(Number(stage), Number(place)),
    name,
    headInfo: name,
    model: modelOf(figure),
    tipContent: says,
    ...(says.includes('草药') && { rwd: `${HERB}_1` }),
  })),
);
/**
 * Stage 2, place 4 gives 1204, the same thing that the switch task of that stage names by its
 * place.
 */
const BEACON = onMap(2, 4);
sample(TplMapEntity, { index: BEACON, res: '0_0_beacon.png|1_0_beacon_lit.png', type: 3 });

const places = stages.map((_, n) => objectsOf(`1_${n + 1}`, true));
/**
 * The result is text in the form x_y, as pathParm wants it; a thing that the map lacks ends up at
 * 0_0.
 */
const spotOf = (stage: number, thing: number) => {
  const { x = 0, y = 0 } = places[stage - 1]?.get(`ent${thing}`) ?? {};
  return `${x}_${y}`;
};
/**
 * The index counts through both types, the subID within one type from 1. Stage 1 at difficulty 1
 * has the indexes 11100 to 11104, with subIDs 1, 2, 3 for the main tasks and 1, 2 for the side
 * ones. The order in the list is thus the order in which main tasks fall due.
 */
const group = (chapID: number, diff: number, n: number) => {
  const index = baseOf(chapID, diff, n);
  return tasks
    .filter(({ stage }) => stage === n)
    .map(({ type, mode, at, name, desc }, order, all) => {
      const person = onMap(n, at);
      // These kinds lead to a point of the map; the others lead to a person and carry his number
      // instead.
      const spot = mode === EXPLORE || mode === WAIT || mode === SWITCH;
      return {
        index: 100 * index + order,
        mainID: groupOf(index, type),
        type,
        name,
        desc,
        mode,
        rwd: `701001_${2000 * diff}`,
        subID: 1 + all.slice(0, order).filter((other) => other.type === type).length,
        pathParm: spot ? spotOf(n, at) : person,
        compCondi: mode === EXPLORE ? HERB : mode === SWITCH ? at : person,
        ...(mode === COLLECT && { collectCondi: `${HERB}_2` }),
        ...(mode === FIGHT && n === 1 && { fmtParm: `${heroId(2001, 5)}_4` }),
        ...(mode === FIGHT && { subTitle: '此战告捷，前路仍长。' }),
      };
    });
};
for (const diff of upTo(HARDEST))
  for (const [n, stage] of stages.entries()) {
    const index = baseOf(1, diff, n + 1);
    // Each difficulty has its own hundred of foes: the third starts at 1000200.
    const foe = 1_000_000 + 100 * (diff - 1);
    sample(TplStoryTask, ...group(1, diff, n + 1));
    sample(TplStoryBase, {
      index,
      chapterName: CHAPTERS[0]!,
      condition: Number(stage.condition),
      chapID: 1,
      stageID: n + 1,
      diff,
      playerName: '主公',
      mainTask: groupOf(index, 0),
      subTask: groupOf(index, 1),
      subtitle: stage.subtitle,
      bgRes: n ? `${CHAPTERS[0]}${n + 1}.jpg` : '0',
      rwd: `701002_${50 * diff}|${HERB}_${3 * diff}`,
      npc: people
        .filter((one) => Number(one.stage) === n + 1 && one.says.includes('草药')) // who gives something
        .map(({ place }) => `${bitOf(n + 1, Number(place))}_${onMap(n + 1, Number(place))}`)
        .join('|'),
    });
    sample(TblIns, {
      id: insOf(index),
      name: stage.name,
      maxRound: 20,
      mapRes: 1,
      mapActType: InsMapType.IMT_GuShi,
      combatType: 41,
      showLoad: 1,
    });
    // The first foe is of kind 9 on the last stage and of kind 1 before; the other four are the
    // same on each stage. The second number of a pair is the position: 0, 3, 4, 7 or 8.
    sample(TblInsMon, {
      id: insOf(index),
      monInfo: [n === 2 ? 9 : 1, 0, 1, 2, 3].map((kind, pos) => `${foe + kind}_${[0, 3, 4, 7, 8][pos]}`).join('|'),
    });
  }
// The first chapter is skipped, since the loop above has made it. The later ones get closed stages
// of the first difficulty, without tasks.
for (const [n, chapterName] of CHAPTERS.entries())
  for (const stageID of n ? [1, 2, 3] : [])
    sample(TplStoryBase, { index: baseOf(n + 1, 1, stageID), chapterName, chapID: n + 1, stageID, diff: 1, closed: 1, rwd: `701002_100` });

/**
 * Stages count from 1, so their bits are 1 to 3 and bit 0 stays free. The masks are compared with
 * this as a whole; another stage would need its bit here.
 */
const ALL = 0b1110;
/**
 * Every stage has two slots for waits, found by the type of the task: 0 main, 1 side.
 */
const begun = (chapterid: number): StoryChapter => ({
  chapterid,
  currentmode: 1,
  sectiondonebit: 0,
  sectionawardgetbit: 0,
  sectiondonetick: 0,
  unlocksectionid: 1,
  gotchaperprize: false,
  collectmask: 0,
  sectioninfos: stages.map(() => ({ taskinfo: [{ taskparam: 0 }, { taskparam: 0 }] })),
});
class Journey {
  readonly masks = new Map<number, number>();
  readonly chapters = [begun(1)];
  /** The end that is told belongs to this one; it stays when that is done. */
  waits: TplStoryTask | undefined;
  constructor(readonly me: Me) {}

  isDone({ mainID, subID }: TplStoryTask) {
    return BitUtils.isIndexSet(this.masks.get(mainID) ?? 0, subID);
  }
  /** Main tasks wait for those before them. */
  isDue(task: TplStoryTask) {
    // A side task has nothing before it, so it is due until it is done.
    const before = task.type ? [] : rows(TplStoryTask, { mainID: task.mainID }).filter(({ subID }) => subID < task.subID);
    return !this.isDone(task) && before.every((one) => this.isDone(one));
  }
  /** Of a kind, on the map of a stage. */
  taken({ collectmask }: StoryChapter, stage: TplStoryBase, item: number) {
    // Counted anew from the picked bits each time, so no separate stock can disagree with them.
    // With bits 3 and 5 set, stage 1 has given two herbs.
    const given = stage.npc.flatMap(([bit = 0, npc = 0]) =>
      BitUtils.isIndexSet(collectmask, bit) ? (row(TplStoryNpc, npc)?.rwd ?? []) : [],
    );
    return given.reduce((sum, { id, cnt }) => sum + (id === item ? cnt : 0), 0);
  }
  finish(chapter: StoryChapter, { stageID, mainTask }: TplStoryBase, task: TplStoryTask) {
    this.masks.set(task.mainID, BitUtils.setBit(this.masks.get(task.mainID) ?? 0, task.subID, 1));
    this.me.of(player).win(...task.rwd);
    // Only the main tasks decide whether the stage is passed; side tasks may stay open.
    if (!rows(TplStoryTask, { mainID: Number(mainTask) }).every((one) => this.isDone(one))) return;
    chapter.sectiondonebit = BitUtils.setBit(chapter.sectiondonebit, stageID, 1);
    chapter.sectiondonetick = Math.floor(this.me.now);
    // Passing stage 1 unlocks 2; passing the last leaves it at 3, and max keeps it from falling
    // back.
    chapter.unlocksectionid = Math.max(chapter.unlocksectionid, Math.min(stages.length, stageID + 1));
  }
  /** With all prizes taken the chapter begins anew, harder; mastered, it opens the next one. */
  claim(chapter: StoryChapter, { stageID, rwd }: TplStoryBase): number {
    if (!BitUtils.isIndexSet(chapter.sectiondonebit, stageID)) return Refused.order;
    if (BitUtils.isIndexSet(chapter.sectionawardgetbit, stageID)) return Refused.claimed;
    this.me.of(player).win(...rwd);
    chapter.sectionawardgetbit = BitUtils.setBit(chapter.sectionawardgetbit, stageID, 1);
    if (chapter.sectionawardgetbit !== ALL) return 0;
    const next = chapter.chapterid + 1;
    // Below the last difficulty the bits are cleared for the next round, while the chapter prize
    // stays taken if it was. At the last one they remain, and the check for a mastered chapter
    // relies on that.
    if (chapter.currentmode < HARDEST)
      set(chapter, { ...begun(chapter.chapterid), currentmode: chapter.currentmode + 1, gotchaperprize: chapter.gotchaperprize });
    else if (next <= CHAPTERS.length) this.chapters.push(begun(next));
    return 0;
  }
}
/** A task may lend a hero, who has to come along, and say how many go. */
function allowed(heroes: readonly { hero: number }[], mainID: number, subID: number) {
  // A lent hero goes by his card number made negative, as in lineUp.ts. A task without fmtParm
  // lends nobody and lets six go.
  const [lent = 0, most = 6] = row(TplStoryTask, { mainID, subID })?.fmtParm ?? [];
  return heroes.length > most || (lent && !heroes.some(({ hero }) => hero === -lent)) ? WRONG_LINE_UP : 0;
}

export const story = stand<Journey>((me) => {
  me.of(lineUps).terms.set(LINE_UP, allowed);
  return {
    state: new Journey(me),
    sync: {
      '2.140': ({ masks, chapters }) => ({
        tasklog: [...masks].map(([taskgroupid, subtaskmask]) => ({ taskgroupid, subtaskmask })),
        chapterinfos: chapters,
      }),
    },
    on: {
      '2.143'(querymsg, s, push) {
        const { querytype, parm1, parm2, parm3: mainID, parm4: subID, parm5 } = querymsg;
        // A Prize without a stage is for the whole chapter, and parm1 is then the index of a
        // TplStoryBase row instead of a chapter id.
        const whole = querytype === Ask.Prize && !parm2;
        const chapter = s.chapters.find(({ chapterid }) => chapterid === (whole ? row(TplStoryBase, parm1)?.chapID : parm1));
        // The difficulty comes from the player's own chapter, not from the request, so only stages
        // of the current round can be found.
        const stage = row(TplStoryBase, { chapID: parm1, stageID: parm2, diff: chapter?.currentmode ?? 0 });
        const task = row(TplStoryTask, { mainID, subID });
        const tell = (thecode: number) => push('2.144', { thecode, querymsg });
        if (!chapter) return tell(Refused.order);
        if (whole) {
          const mastered = chapter.currentmode >= HARDEST && chapter.sectiondonebit === ALL;
          if (chapter.gotchaperprize || !mastered) return tell(Refused.claimed);
          chapter.gotchaperprize = true;
          me.of(player).win(...(row(TplStoryBase, parm1)?.rwd ?? []));
          return tell(0);
        }
        if (!stage) return tell(Refused.order);
        if (querytype === Ask.Prize) return tell(s.claim(chapter, stage));
        if (!task || !s.isDue(task)) return tell(Refused.order);
        // A task without collectCondi lacks nothing, so asking to collect for it is refused as
        // complete.
        const lacks = task.collectCondi.some(({ id, cnt }) => s.taken(chapter, stage, id) < cnt);
        const wait = chapter.sectioninfos[parm2 - 1]?.taskinfo[task.type];
        if (querytype === Ask.Collect) {
          if (!lacks) return tell(Refused.complete);
          chapter.collectmask = BitUtils.setBit(chapter.collectmask, parm5, 1);
          return tell(0);
        }
        if (querytype === Ask.Wait && wait) {
          // The end is told in whole seconds; asking again starts the time anew.
          wait.taskparam = Math.floor(me.now) + SECONDS;
          // Two main tasks of stage 2 are waits and share one slot. Without this note the time
          // that ran out for the first would finish the second at once.
          s.waits = task;
          return tell(0);
        }
        if (lacks) return tell(Refused.items);
        // Compares the row objects themselves, so row has to return the same object for the same
        // task each time.
        if (task.mode === WAIT && (s.waits !== task || !wait || wait.taskparam > me.now)) return tell(Refused.order);
        const done = () => {
          me.of(story).finish(chapter, stage, task);
          tell(0);
        };
        // A lost fight calls nothing: no '2.144' goes out, and the task stays due for another try.
        if (task.mode === FIGHT) me.of(fights).begin(insOf(stage.index), { lineUp: LINE_UP, ended: (_, won) => won && done() });
        else done();
      },
    },
  };
});
