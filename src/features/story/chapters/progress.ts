// How far the player has come in the story, as the server tells it.
import type { CmdIn } from '#gen/net';
import { TplStoryBase, TplStoryNpc, TplStoryTask } from '#gen/tables';
import { BitUtils, dayOf, GlobalData, GlobalRef, once, row, rows } from '#kit';

export type Chapter = CmdIn['2.140']['chapterinfos'][number];
/** What a request of the story is about. */
export const Ask = { Task: 1, Collect: 2, Prize: 5, Wait: 6 };
/** What a task wants. */
export const Kind = { Find: 0, Explore: 1, Fight: 2, Collect: 3, Wait: 4, Switch: 5 };
/** Kinds of task groups. */
export const MAIN = 0;
export const SIDE = 1;
/** The last difficulty. */
export const HARDEST = 3;
/** All stages of a chapter as bits. */
const ALL_STAGES = 0b1110;
const JUST_BEGUN: Omit<Chapter, 'chapterid'> = {
  currentmode: 1,
  sectiondonebit: 0,
  sectionawardgetbit: 0,
  sectiondonetick: 0,
  unlocksectionid: 1,
  gotchaperprize: false,
  collectmask: 0,
  sectioninfos: [],
};

export class StoryProgress {
  static getMe = once(() => new StoryProgress());
  /** The highest chapter that the player has begun. */
  curChapter = 0;
  readonly #chapters = new Map<number, Chapter>();
  readonly #done = new Map<number, number>();

  updateInfo({ tasklog, chapterid, chapterinfos }: CmdIn['2.140']) {
    for (const { taskgroupid, subtaskmask } of tasklog) this.#done.set(taskgroupid, subtaskmask);
    for (const chapter of chapterinfos) this.#chapters.set(chapter.chapterid, chapter);
    if (!chapterid) this.curChapter = 1;
    this.curChapter = Math.max(this.curChapter, chapterid, ...chapterinfos.map((chapter) => chapter.chapterid));
  }
  /** What he has done, picked up and begun to wait for. */
  get standing() {
    const chapters = [...this.#chapters.values()].flatMap(({ collectmask, sectioninfos }) => [
      collectmask,
      ...sectioninfos.flatMap(({ taskinfo }) => taskinfo.map(({ taskparam }) => taskparam)),
    ]);
    return [...this.#done.values(), ...chapters].join();
  }
  getInfo(chapter: number) {
    return this.#chapters.get(chapter);
  }
  /** Stages at the difficulty that the player has come to. */
  stagesOf(chapID: number) {
    return rows(TplStoryBase, { chapID, diff: this.getInfo(chapID)?.currentmode || 1 });
  }

  // what is open

  /** Whether the chapter before it was mastered. */
  checkNowChap(chapter: number) {
    const before = this.getInfo(chapter - 1);
    return chapter === 1 || (before !== undefined && before.currentmode >= HARDEST && before.sectiondonebit >= ALL_STAGES);
  }
  /** Each day brings one chapter. */
  chkTimeCanFight(chapter: number) {
    const before = chapter > 1 ? this.getInfo(chapter - 1) : undefined;
    return !before || dayOf(before.sectiondonetick) < dayOf(GlobalData.SvrSecs);
  }
  /** The stage of the main road that the player has passed opens it. */
  reached({ condition }: TplStoryBase) {
    return GlobalRef.s_Guaji.stageID > condition;
  }
  /** At the difficulty that its chapter has come to. */
  hasPassed({ chapID, stageID }: TplStoryBase) {
    return BitUtils.isIndexSet(this.getInfo(chapID)?.sectiondonebit ?? 0, stageID);
  }
  /** Only with all its rewards taken does a chapter become harder. */
  hasClaimed({ chapID, stageID, diff }: TplStoryBase) {
    const { currentmode = 1, sectionawardgetbit = 0 } = this.getInfo(chapID) ?? {};
    return currentmode > diff || BitUtils.isIndexSet(sectionawardgetbit, stageID);
  }
  /** His reward waits. */
  mayClaim(stage: TplStoryBase) {
    return this.hasPassed(stage) && !this.hasClaimed(stage);
  }
  /** A whole chapter pays when it was mastered: behind the last one there is no next. */
  chapterPays(chapter: number) {
    return chapter < this.curChapter || this.checkNowChap(chapter + 1);
  }
  mayClaimChapter(chapter: number) {
    return this.chapterPays(chapter) && !this.getInfo(chapter)?.gotchaperprize;
  }

  // tasks

  tasksOf({ mainTask, subTask }: TplStoryBase, type: number) {
    return rows(TplStoryTask, { mainID: Number(type === MAIN ? mainTask : subTask) });
  }
  isDone({ mainID, subID }: TplStoryTask) {
    return BitUtils.isIndexSet(this.#done.get(mainID) ?? 0, subID);
  }
  finish({ mainID, subID }: TplStoryTask) {
    this.#done.set(mainID, BitUtils.setBit(this.#done.get(mainID) ?? 0, subID, 1));
  }
  /** Main tasks come one after the other; the others in any order. */
  openTasks(stage: TplStoryBase) {
    const done = BitUtils.getOneNum(this.#done.get(Number(stage.mainTask)) ?? 0);
    return { main: this.tasksOf(stage, MAIN)[done], side: this.tasksOf(stage, SIDE).filter((task) => !this.isDone(task)) };
  }
  /** When a wait that has begun is over, in seconds; 0 when none has. */
  waitsTo({ chapID, stageID }: TplStoryBase, type: number) {
    return this.getInfo(chapID)?.sectioninfos[stageID - 1]?.taskinfo[type]?.taskparam ?? 0;
  }

  // what was picked up

  hasTaken({ chapID }: TplStoryBase, place: number) {
    return BitUtils.isIndexSet(this.getInfo(chapID)?.collectmask ?? 0, place);
  }
  /** Of a chapter that he has just begun the server may not have told yet. */
  take({ chapID }: TplStoryBase, place: number) {
    const chapter = this.getInfo(chapID) ?? { ...JUST_BEGUN, chapterid: chapID };
    this.#chapters.set(chapID, { ...chapter, collectmask: BitUtils.setBit(chapter.collectmask, place, 1) });
  }
  /** By item. */
  getCollectedItems(stage: TplStoryBase) {
    const sums = new Map<number, number>();
    for (const [place = 0, npc = 0] of stage.npc)
      if (this.hasTaken(stage, place)) for (const { id, cnt } of row(TplStoryNpc, npc)?.rwd ?? []) sums.set(id, (sums.get(id) ?? 0) + cnt);
    return sums;
  }
}
