// A stage of the story: the player walks over its map, meets people, and does what they ask of him.
import type { CmdIn } from '#gen/net';
import { type TplStoryBase, TplStoryTask } from '#gen/tables';
import { gxhj3UI } from '#gen/ui';
import {
  Cmd,
  clock,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  MgrCmn,
  type Node,
  once,
  type Point,
  type Progress,
  playerFlag,
  row,
  sendOnce,
  set,
  showIcon,
} from '#kit';
import { arrange } from './lineUp.ts';
import { MapEntity } from './MapEntity.ts';
import { Ask, Kind, MAIN, SIDE, StoryProgress } from './progress.ts';
import { GXHJReward } from './rewards.ts';
import { StoryDescPanel } from './StoryDescPanel.ts';
import { isNear, type Person, StoryScene } from './StoryScene.ts';
import './GXHJTaskDetail.ts';
import { veil } from './veil.ts';

/** Milliseconds to pick something up. */
const WORKS = 2000;
/** Milliseconds to hear what somebody says. */
const HEARS = 1500;
/** Milliseconds to look around. */
const LOOKS = 200;
/** So far from a thing he stops: he neither hides it nor takes the taps on it. */
const CLEAR = 110;
const SHOP = { type: 1, subType: 18 };
/** The answer to somebody who has picked up all there is. */
const COMPLETE = 5;

export class StoryMapManager extends MgrCmn<gxhj3UI> {
  static getMe = once(() => new StoryMapManager(gxhj3UI));
  override cfg = { free: true, noTween: true };
  /** Whose fight the player prepares or sees. */
  fighting: TplStoryTask | undefined;
  readonly #story = StoryProgress.getMe();
  #stage: TplStoryBase | undefined;
  #scene: StoryScene | undefined;
  /** He is on his way to it by himself. */
  #going: TplStoryTask | undefined;
  /** What the server was asked last for each wait: to begin it, or to say that it is over. Who was refused may send him there anew. */
  readonly #asked = new Map<TplStoryTask, number>();
  /** The wait that he has begun last; null for none, undefined while nobody knows, as after a new login. */
  #begun: TplStoryTask | null | undefined;
  /** Whether the server has still to say how long he waits. */
  #beginning = false;
  /** Encounters that he knows of. */
  #met = new Set<TplStoryTask>();
  /** What is to be read when he is back on the map. */
  #subtitle = '';
  #wait = this.clock('labStayTime', { steps: [[0, '[mm]:[ss]']] }, (left) => left <= 0 && this.later(() => this.Redraw()));

  override on = this.msgs({ '2.144': (b) => this.#answered(b) });
  override onOpen = this.whileOpen({
    storyMoved: () => {
      this.#beginning = false;
      this.Redraw();
    },
    '2.47': () => this.#forgetWaits(),
  });
  override tap = this.taps({
    btnXGShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP.type, SHOP.subType),
    btnRwd: () => this.#stage && GXHJReward.getMe().open(this.#stage),
    btnNext: () => this.#next.go(),
  });

  open(stage: TplStoryBase) {
    if (stage !== this.#stage) this.#leave();
    this.#stage = stage;
    if (!this.TurnOn()) veil.drop();
  }
  override detour = () => GlobalRef.m_StoryField.OpenByFighting();
  override CanOpen() {
    const stage = this.#stage;
    if (!stage) return false;
    if (this.#story.reached(stage)) return true;
    FlowTextUtils.messageLocal('通关主线第&0&关后开启', stage.condition);
    return false;
  }
  override InitLay() {
    this.ui.boxMap.needClear = true;
    this.#stopWork();
  }
  override Opened() {
    const stage = this.#stage;
    if (!stage) return;
    this.untilClosed.loop(LOOKS, () => this.#lookAround());
    if (!this.#scene) this.#arrive(stage);
    else if (this.#subtitle) this.#tell(this.#subtitle);
    else veil.open();
    this.#subtitle = '';
  }
  override Closed() {
    this.#stopWork();
    this.#forgetWaits();
    this.#scene?.me.stopPath();
    this.#going = undefined;
  }
  /** The first visit begins with a few words. */
  #arrive(stage: TplStoryBase) {
    const { boxMap, imgBg } = this.ui;
    imgBg.skin = stage.bgRes;
    const known = playerFlag(`story_${stage.index}`);
    if (stage.subtitle && !known.val) this.#tell(stage.subtitle);
    else veil.open();
    known.val = 1;
    boxMap.dataSource = {
      res: `story/${stage.chapterMap}`,
      comp: () => {
        this.#scene = new StoryScene(this.ui, stage);
        boxMap.itemLayer.tap = ({ x, y }) => this.#walk(boxMap.itemLayer.fromStage(x, y));
        const worked = [MAIN, SIDE]
          .flatMap((type) => this.#story.tasksOf(stage, type))
          .flatMap((task) => (task.mode === Kind.Switch && this.#story.isDone(task) ? (task.compCondi[0] ?? []) : []));
        for (const thing of this.#scene.things) {
          if (worked.includes(thing.id)) thing.state = 1;
          thing.tap = () => this.#use(thing);
        }
        this.Redraw();
      },
    };
  }
  #leave() {
    this.#scene?.clear();
    this.#scene = undefined;
    this.#subtitle = '';
    this.#begun = undefined;
    this.#met.clear();
  }
  #tell(subtitle: string) {
    const { chapID = 0, stageID = 0 } = this.#stage ?? {};
    StoryDescPanel.getMe().open({ subtitle, chapID, stageID });
  }

  // walking

  /** To a point, or beside somebody or something. */
  #walk(to: Point | Node, arrived?: () => void, task?: TplStoryTask) {
    const scene = this.#scene;
    const done = () => {
      this.#going = undefined;
      this.Redraw();
      arrived?.();
    };
    if (!scene || this.#beginning || this.#waitsTo) return;
    this.#stopWork();
    const goes = 'x' in to ? scene.me.visit(to, done, to instanceof MapEntity ? -CLEAR : undefined) : scene.walkTo(to, done);
    this.#going = goes ? task : undefined;
    this.Redraw();
  }
  /** He sees who and what is close. */
  #lookAround() {
    const { main, side } = this.#open;
    const scene = this.#scene;
    if (!scene) return;
    const { tile } = scene;
    const here = [main, ...side].filter((task) => task && scene.isAt(task.pathParm));
    for (const { box, tile: at } of scene.people.values()) {
      const near = isNear(tile, at);
      if (box.dataSource && box.dataSource.near !== near) box.dataSource = { ...box.dataSource, near };
    }
    for (const task of this.#waits) this.#await(task, here.includes(task));
    this.#offer(here.find((task) => task?.mode === Kind.Explore));
  }
  /** Over his head appears what he could find here. */
  #offer(task: TplStoryTask | undefined) {
    const { icon } = this.ui.boxPlayer.ui;
    if (icon.visible !== (task !== undefined) && task) showIcon(icon, { id: task.compCondi[0] ?? 0, cnt: 1 });
    icon.visible = task !== undefined;
    icon.tap = task && (() => this.doTask(task));
  }
  #use(thing: MapEntity) {
    const scene = this.#scene;
    if (!scene) return;
    if (!isNear(scene.tile, thing.tile)) return this.#walk(thing);
    thing.trigger();
    const { main, side } = this.#open;
    for (const task of [main, ...side]) if (task?.mode === Kind.Switch && thing.id && task.compCondi[0] === thing.id) this.doTask(task);
    if (thing.isEntry) this.switchMap();
  }
  /** A way out leads to the chapter's other stages. */
  switchMap() {
    const { chapID = 1 } = this.#stage ?? {};
    this.TurnOff();
    GlobalRef.GXHJChooseLv.openChap(chapID);
  }

  // tasks

  get #open() {
    return this.#stage ? this.#story.openTasks(this.#stage) : { main: undefined, side: [] };
  }
  /** Where the player goes once the main tasks are done. */
  get #next() {
    const stage = this.#stage;
    const [encounter] = this.#open.side;
    if (encounter && this.#going === encounter) return { deed: '停下', go: () => this.stopPath() };
    if (encounter) return { deed: '前往', go: () => this.autoTask(encounter) };
    if (stage && this.#story.mayClaim(stage)) return { deed: '领取奖励', go: () => GXHJReward.getMe().open(stage) };
    return { deed: '选择关卡', go: () => this.switchMap() };
  }
  /** Whether a task has to do with somebody. */
  #wants(task: TplStoryTask, { tpl, place }: Person) {
    const { mode, compCondi, pathParm, collectCondi } = task;
    if (mode === Kind.Find) return compCondi[0] === tpl.index;
    if (mode === Kind.Fight) return pathParm[0] === tpl.index;
    if (mode !== Kind.Collect || !this.#stage || this.#story.hasTaken(this.#stage, place)) return false;
    return collectCondi.some(({ id }) => tpl.rwd[0]?.id === id);
  }
  /** Goes to where a task is, and does it there; a lever is left to the player. */
  autoTask(task: TplStoryTask) {
    const { mode, pathParm, pathType } = task;
    const scene = this.#scene;
    const byPerson = mode === Kind.Find || mode === Kind.Fight || (mode === Kind.Collect && pathType !== 1);
    const person = byPerson ? [...(scene?.people.values() ?? [])].find((one) => this.#wants(task, one)) : undefined;
    const lever = mode === Kind.Switch ? scene?.things.find(({ id }) => id === task.compCondi[0]) : undefined;
    if (person) this.#walk(person.box, () => this.doTask(task, person.place), task);
    else if (mode === Kind.Collect && this.#hasAll(task))
      this.#submit(task); // the link broke as the last piece came in
    else if (lever) this.#walk(lever, undefined, task);
    else if (scene && !byPerson) this.#walk(scene.spot(pathParm), mode === Kind.Switch ? undefined : () => this.doTask(task), task);
  }
  /** Stops him on his way. */
  stopPath() {
    this.#scene?.me.stopPath();
    this.#going = undefined;
    this.Redraw();
  }
  #meet(person: Person) {
    this.#walk(person.box, () => {
      const { main, side } = this.#open;
      const task = [main, ...side].find((one) => one && this.#wants(one, person));
      if (task) this.doTask(task, person.place);
    });
  }
  doTask(task: TplStoryTask, place = 0) {
    const { mode, type } = task;
    const { main } = this.#open;
    if (this.#story.isDone(task) || (type === MAIN && task !== main)) return;
    this.#greet(task);
    if (mode === Kind.Explore) this.#work(() => this.#submit(task));
    else if (mode === Kind.Collect) this.#work(() => this.#ask(Ask.Collect, task, place));
    else if (mode === Kind.Wait) this.#asked.delete(task);
    else if (mode === Kind.Find) this.#hear(task.compCondi[0], () => this.#afterGuide(task, () => this.#submit(task)));
    else this.#afterGuide(task, () => (mode === Kind.Fight ? this.#fight(task) : this.#submit(task)));
  }
  /** The first time an encounter is told. */
  #greet(task: TplStoryTask) {
    if (task.type === SIDE && !this.#met.has(task)) FlowTextUtils.messageLocal('触发奇遇任务');
    this.#met.add(task);
  }
  #afterGuide({ guide }: TplStoryTask, go: () => void) {
    if (!GlobalRef.s_YinDao.AddGuide(guide[0]?.[0] ?? 0, go)) go();
  }
  #fight(task: TplStoryTask) {
    this.fighting = task;
    arrange(task, () => this.#submit(task));
  }
  #ask(querytype: number, { mainID: parm3, subID: parm4, mode }: TplStoryTask, parm5 = 0) {
    const { chapID: parm1 = 0, stageID: parm2 = 0 } = this.#stage ?? {};
    const fights = querytype === Ask.Task && mode === Kind.Fight;
    sendOnce(Cmd.story, { querytype, parm1, parm2, parm3, parm4, ...(parm5 && { parm5 }) }, fights ? 'fight' : undefined);
  }
  /** Everything that a task wants was picked up. */
  #hasAll({ collectCondi }: TplStoryTask) {
    const taken = this.#stage && this.#story.getCollectedItems(this.#stage);
    return collectCondi.every(({ id, cnt }) => (taken?.get(id) ?? 0) >= cnt);
  }
  #submit(task: TplStoryTask) {
    this.#ask(Ask.Task, task);
  }
  /** Whoever has something to say is heard out, unless the player walks on. */
  #hear(who = 0, done: () => void) {
    if (this.#scene?.people.get(who)?.tpl.tipContent) this.untilClosed.once(HEARS, done, 'hears');
    else done();
  }
  /** The bar under his name fills; whoever walks on leaves it. */
  #work(done: () => void) {
    const { bar } = this.ui.boxPlayer.ui;
    set(bar, { visible: true, value: 0 });
    clock.tween<Progress>(bar, { value: 1 }, WORKS, {
      ease: 'linear',
      done: () => {
        bar.visible = false;
        done();
      },
    });
  }
  #stopWork() {
    const { bar } = this.ui.boxPlayer.ui;
    this.untilClosed.clear('hears');
    clock.stop(bar);
    bar.visible = false;
  }

  // waiting at a spot

  get #waits() {
    const { main, side } = this.#open;
    return [main, ...side].filter((task) => task?.mode === Kind.Wait) as TplStoryTask[];
  }
  /** Until when he has to stay where he is, in seconds; 0 when he may go. */
  get #waitsTo() {
    const ends = this.#waits.map(({ type }) => (this.#stage ? this.#story.waitsTo(this.#stage, type) : 0));
    return ends.find((end) => end > GlobalData.SvrSecs) ?? 0;
  }
  /** The server keeps one end for all waits of a kind, also when that is long past: it belongs to the one that he has begun. */
  #hasBegun(task: TplStoryTask, here: boolean) {
    const end = this.#stage ? this.#story.waitsTo(this.#stage, task.type) : 0;
    const alone = !this.#waits.some((other) => other !== task && other.type === task.type);
    return end > 0 && (this.#begun === undefined ? here || alone : this.#begun === task);
  }
  /** The server is asked once to begin a wait, when he has come to its spot, and told once that it is over. */
  #await(task: TplStoryTask, here: boolean) {
    const begun = this.#hasBegun(task, here);
    const due = begun ? Ask.Task : Ask.Wait;
    if (this.#beginning || this.#waitsTo || !(begun || here) || this.#asked.get(task) === due) return;
    this.#asked.set(task, due);
    if (begun) return this.#submit(task);
    this.#beginning = true;
    this.#begun = task;
    this.#greet(task);
    this.stopPath();
    this.#ask(Ask.Wait, task, task.pathParm[0]);
  }
  #forgetWaits() {
    this.#asked.clear();
    if (this.#beginning) this.#begun = undefined;
    this.#beginning = false;
  }

  #answered({ thecode, querymsg }: CmdIn['2.144']) {
    const stage = this.#stage;
    const { querytype, parm3: mainID = 0, parm4: subID = 0, parm5: place = 0 } = querymsg ?? {};
    const task = row(TplStoryTask, { mainID, subID });
    if (!stage || !task) return;
    if (querytype === Ask.Collect && thecode === COMPLETE) this.#submit(task);
    if (querytype === Ask.Wait && thecode) [this.#beginning, this.#begun] = [false, null];
    if (querytype === Ask.Task && thecode && task.mode === Kind.Wait) this.#begun ??= null; // it was the end of another one
    if (thecode) return;
    if (querytype === Ask.Task) this.#finished(task);
    if (querytype === Ask.Collect) {
      this.#story.take(stage, place);
      if (this.#hasAll(task)) this.#submit(task);
    }
    this.Redraw();
  }
  #finished(task: TplStoryTask) {
    const { pos, subTitle: told } = task;
    this.#story.finish(task);
    if (pos.length > 1) this.#scene?.putAt(pos);
    if (told && this.isOpen) this.#tell(told);
    else this.#subtitle = told;
  }

  // what is seen

  override DrawUI() {
    const { ui } = this;
    const stage = this.#stage;
    const { main, side } = this.#open;
    if (!stage) return;
    ui.listBoss.array = main ? [{ tpl: main, going: this.#going === main }] : [];
    ui.labNoSub.visible = !main && side.length > 0;
    ui.labDone.visible = !main && !side.length;
    ui.btnNext.visible = !main;
    ui.btnNext.label = this.#next.deed;
    ui.imgTipRwd.visible = this.#story.mayClaim(stage);
    this.#drawPeople(stage);
    ui.boxWait.visible = this.#waitsTo > 0;
    if (ui.boxWait.visible) this.#wait.runTo(this.#waitsTo);
  }
  #drawPeople(stage: TplStoryBase) {
    const { main, side } = this.#open;
    const tasks = this.#story.tasksOf(stage, MAIN);
    const past = main ? tasks.slice(0, tasks.indexOf(main) + 1) : tasks;
    const changed = past.findLast(({ changeModel }) => changeModel);
    const hidden = new Map(past.flatMap(({ npcVis }) => npcVis.map(([npc, hides]) => [npc, hides === 1] as const)));
    this.ui.boxPlayer.dataSource = {
      name: changed?.changeName ?? stage.playerName,
      model: changed?.changeModel ?? (stage.model ? String(stage.model) : FeatureUtils.getCosModelID(GlobalData.role.feature?.BodyId ?? 0)),
    };
    for (const person of this.#scene?.people.values() ?? []) {
      const { box, tpl } = person;
      const task = [main, ...side].find((one) => one && this.#wants(one, person));
      box.dataSource = { tpl, wanted: task?.mode, near: box.dataSource?.near ?? false, tap: () => this.#meet(person) };
      box.visible = !(hidden.get(tpl.index) ?? tpl.hide);
    }
  }
}
