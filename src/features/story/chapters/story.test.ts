/*
 * Plays the story as a player would, by taps and a clock moved by hand, against the rules in
 * `story`. `travelling` builds the player, serves one stage's map, enters it and skips the opening
 * text; the tests then go from task to task with `go`. They compare the name of the task on top,
 * what is shown, and the '2.143' requests, whose `parm4` is the task's `subID`. `sent` and `asked`
 * hand over the requests gathered so far and empty the list, so a bare `p.sent()` marks where
 * counting starts.
 */
import { expect, onTestFinished, test } from 'vitest';
import { TplStoryBase, TplStoryTask } from '#gen/tables';
import { CRedDot, DAY, device, GlobalData, LineUpEditor, row, send, set } from '#kit';
import { fights } from '#stand/fights';
import { map, objectsOf } from '#stand/land';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { TestDevice } from '#test/device';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import './index.ts';
import './people.ts';
import { GXHJChooseLv } from './GXHJChooseLv.ts';
import { MapEntity } from './MapEntity.ts';
import { StoryProgress } from './progress.ts';
import { ChapRwdTip, GXHJReward } from './rewards.ts';
import { StoryCombatField } from './StoryCombatField.ts';
import { StoryDescPanel } from './StoryDescPanel.ts';
import { StoryMainManager } from './StoryMainManager.ts';
import { StoryMapManager } from './StoryMapManager.ts';
import { story } from './story.stand.ts';

/**
 * The number of a guide that the first test plants in a task and that its fake guide service
 * answers to.
 */
const LESSON = 77;
/** A player on the map of the first chapter's stage. */
function travelling(stage = 1, diff = 1) {
  const p = play(StoryMainManager.getMe, story);
  const road = StoryMapManager.getMe();
  // Time passes in steps of 50 ms, so walking and timers advance bit by bit; `run(1000)` makes 20
  // steps.
  const run = (ms: number) => {
    for (let t = 0; t < ms; t += 50) p.step(50);
  };
  device.loader = new TestDevice({ [`tile/story/1_${stage}.json`]: map(`1_${stage}`, true) }).loader;
  fake('s_Guaji', { stageID: 9, TurnOff: () => {} });
  for (const sign of [1003, 1009, 2003, 3001]) p.player.recruit(heroId(sign, 5), { lev: 40 });
  p.sync();
  const [chapter] = p.state.chapters;
  // Changed in the server's state, so the `sync` below has to bring it to the client before the
  // chapter is opened.
  set(chapter!, { unlocksectionid: stage, currentmode: diff });
  p.sync();
  const choice = GXHJChooseLv.getMe();
  const enter = () => {
    run(1000);
    p.tap(p.ui.listRifts.cell(0));
    run(1000);
    // Pictures count from 0: stage 2 is `img1`, stage 3 is `img2`.
    const picture = choice.ui[`img${(stage - 1) as 0 | 1 | 2}`];
    if (stage > 1) p.tap(picture);
    run(1000);
    // The first stage is entered by the button, a later one by a second tap on its picture.
    p.tap(stage > 1 ? picture : choice.ui.btnConfirm);
    run(3000);
  };
  p.open();
  enter();
  p.tap(StoryDescPanel.getMe().ui.btnSkip);
  run(500);
  // Drops what entering has asked, so that a test sees its own requests alone.
  p.sent();
  return {
    ...p,
    run,
    road,
    enter,
    /** What was asked about which task. */
    asked: () => (p.sent() as [string, { querytype: number; parm4: number }][]).map(([, { querytype, parm4 }]) => [querytype, parm4]),
    // Undefined once no task is listed, which is how the tests tell that a stage is done.
    task: () => road.ui.listBoss.array[0]?.tpl.name,
    // Takes the first task listed; the default time covers the walk and what is done at its end.
    go(ms = 9000) {
      p.tap(road.ui.listBoss.cell(0)?.ui.btnGo);
      run(ms);
    },
  };
}

test('a subtitle can be skipped until its last line is written, and then leads on', () => {
  const p = travelling();
  const panel = StoryDescPanel.getMe();
  // `/n` parts the lines: the second, '结义', has to end up in `labDesc2`.
  panel.open({ subtitle: '桃园/n结义', chapID: 1, stageID: 1 });
  const before = panel.ui.btnSkip.label;
  p.run(5000);
  expect([before, panel.ui.labDesc2.text, panel.ui.btnSkip.label]).toEqual(['跳过', '结义', '继续']);
});
test('a stage: people are met, things picked up, a fight is won with a lent hero, and the prize waits', () => {
  const p = travelling();
  expect(p.task()).toBe('拜访关羽');
  p.go();
  expect(p.task()).toBe('收集草药');
  p.go();
  p.tap(p.road.ui.boxMap.itemLayer.children.find((node) => Reflect.get(node, 'dataSource')?.wanted)); // who has the second one
  p.run(9000);
  expect(p.task()).toBe('击退黄巾');
  p.go();
  const editor = LineUpEditor.getMe();
  // The lent hero stands in the line-up before the player has put anyone there.
  expect([editor.isOpen, editor.draft.all.map(({ Name }) => Name)]).toEqual([true, ['关羽']]);
  p.tap(editor.ui.box1);
  p.tap(editor.ui.btnAuto);
  // The tap on `box1` is refused because its hero has to fight, and the automatic choice adds
  // three of the player's own to him.
  expect([p.lines.at(-1), editor.draft.all.length]).toEqual(['该英雄无法下阵', 4]);
  p.sent();
  // Set before saving, since saving asks for the fight at once.
  p.state.me.of(fights).won = true;
  p.tap(editor.ui.btnSave);
  const [[, saved], asked] = p.sent() as [[string, { setinfos: object[] }], unknown];
  // The lent hero belongs to no player: his owner is 0 and his card is the negative of his hero
  // id.
  expect(saved).toMatchObject({
    formationtype: 3,
    param2: 3,
    setinfos: [{ playeronlyid: 0, cardonlyid: -heroId(2001, 5), cardpos: 0 }, {}, {}, {}],
  });
  expect(asked).toMatchObject(['2.143', { querytype: 1, parm1: 1, parm2: 1, parm4: 3 }]);
  const field = StoryCombatField.getMe();
  const stops: (() => void)[] = [];
  // `push` returns the new length, so LESSON is answered with true and its continuation kept,
  // while another id gets false. The fight stands still until that continuation is called.
  fake('s_YinDao', { AddGuide: (id, then) => id === LESSON && stops.push(then!) > 0, panelOpens: () => {} });
  // `fighting` names the task under way, so the guide can be planted only after the fight was
  // asked for, and must be there before the clock runs on.
  set(row(TplStoryTask, { mainID: p.road.fighting!.mainID, subID: 3 })!, { guide: [[0], [LESSON, 2]] });
  p.run(30_000);
  expect([field.isOpen, field.NowRound, stops.length, p.road.isOpen]).toEqual([true, 1, 1, false]); // he is taught something between two rounds
  stops[0]?.();
  p.run(60_000);
  expect([field.isOpen, p.road.isOpen]).toEqual([false, true]);
  expect([p.task(), p.road.ui.labNoSub.visible, p.road.ui.imgTipRwd.visible]).toEqual([undefined, true, true]);

  editor.TurnOff();
  p.run(1000);
  StoryDescPanel.getMe().TurnOff();
  p.run(1000);
  p.sent();
  p.tap(p.road.ui.btnNext); // leads to the first encounter
  p.run(5000);
  expect(p.sent()).toMatchObject([['2.143', { querytype: 1, parm4: 1 }]]);
  const { boxMap, boxPlayer } = p.road.ui;
  const lost = StoryProgress.getMe().openTasks(row(TplStoryBase, { chapID: 1, stageID: 1, diff: 1 })!).side[0]!;
  const [x = 0, y = 0] = lost.pathParm;
  // The tile of the side task is turned into a place on the stage, because the finger knows stage
  // coordinates and not tiles.
  p.finger.down(...boxMap.itemLayer.toStage(...boxMap.getScreenPosByTilePos(x, y)));
  p.finger.up();
  p.run(5000);
  p.tap(boxPlayer.ui.icon); // something lies there
  p.run(5000);
  expect(p.sent()).toMatchObject([['2.143', { querytype: 1, parm3: lost.mainID, parm4: 2 }]]);
  expect(CRedDot.tipType('RedEm_Story')).toBe(true);
  p.tap(p.road.ui.btnRwd);
  p.run(1000);
  p.tap(GXHJReward.getMe().ui.btnGO);
  // The bit's place is the stage's number: stage 1 gives `0b10`, and bit 0 stays unused.
  expect([p.road.ui.imgTipRwd.visible, p.state.chapters[0]?.sectionawardgetbit]).toEqual([false, 0b10]);
  expect(CRedDot.tipType('RedEm_Story')).toBe(false);
});

test('what was picked up is handed in, also when the link broke with the last piece, or nothing was told of the chapter yet', () => {
  const p = travelling();
  p.go();
  p.go();
  // The link breaks while the second piece is picked up. The task keeps its name, and the next
  // `go` has nothing left to gather and hands in.
  p.cut(() => p.go());
  expect([p.task(), p.lines.at(-1)]).toEqual(['收集草药', '断线前的操作已经完成']);
  p.go();
  expect(p.task()).toBe('击退黄巾');

  const { updateInfo } = StoryProgress.prototype;
  // Runs also when an expectation fails; otherwise the changed prototype would reach the tests
  // below.
  onTestFinished(() => void (StoryProgress.prototype.updateInfo = updateInfo));
  // The task log still comes through while the chapters are left out. A plain function is needed
  // here, as `this` must be the instance it is called on.
  StoryProgress.prototype.updateInfo = function (b) {
    updateInfo.call(this, { ...b, chapterinfos: [] });
  };
  const untold = travelling();
  // The visit leads to the gathering, the first of two pieces leaves it open, and the second
  // completes it; hence the same name twice.
  for (const task of ['收集草药', '收集草药', '击退黄巾']) {
    untold.go();
    expect(untold.task()).toBe(task);
  }
});

test('a lever is worked by hand, and a wait holds the player until it is over, also when he leaves and comes back', () => {
  const p = travelling(2);
  const { ui } = p.road;
  const place = () => [ui.boxPlayer.x, ui.boxPlayer.y];
  p.go();
  expect(p.task()).toBe('点燃烽火');
  // This walk ends beside the lever and changes nothing; the task moves on when the lever itself
  // is tapped.
  p.go();
  expect(p.task()).toBe('点燃烽火');
  const beacon = () => ui.boxMap.itemLayer.children.find((node) => node instanceof MapEntity);
  expect((beacon()?.x ?? 0) - ui.boxPlayer.x).toBeGreaterThan(ui.boxPlayer.width / 2 + 40); // he does not hide it
  p.tap(beacon());
  p.run(1000);
  expect(p.task()).toBe('等候援军');
  const [, section] = p.state.chapters[0]!.sectioninfos;
  const { taskinfo } = section!;
  section!.taskinfo = []; // the server refuses
  p.sent();
  p.go(6000);
  const begin = ['2.143', { querytype: 6, parm1: 1, parm2: 2, parm4: 3 }];
  // The wait was asked for, but without the server's consent no countdown may show.
  expect([p.sent(), ui.boxWait.visible]).toMatchObject([[begin], false]);
  section!.taskinfo = taskinfo;
  p.go(1000);
  // The refused attempt has left nothing behind, so the same request goes out again.
  expect([p.sent(), ui.boxWait.visible, ui.labStayTime.text]).toMatchObject([[begin], true, expect.stringMatching(/^00:\d\d$/)]);
  const before = place();
  p.tap(ui.listBoss.cell(0)?.ui.btnGo);
  p.run(2000);
  // While the wait lasts, another tap on the task does not move him.
  expect([place(), p.task()]).toEqual([before, '等候援军']);
  p.state.chapters[0]!.sectioninfos[1]!.taskinfo[0]!.taskparam += 9;
  p.sync();
  p.tap(ui.btnClose);
  p.enter();
  p.tap(ui.listBoss.cell(0)?.ui.btnGo);
  // No time passes between the tap and this check: he must already stand at the place of the wait,
  // with the countdown shown.
  expect([place(), ui.boxWait.visible]).toEqual([before, true]);
  p.sent();
  p.run(20_000);
  expect([ui.boxWait.visible, p.task(), p.sent().length]).toEqual([false, '整顿兵马', 1]);
  p.go(20_000); // the server still tells when the first wait was over
  // Query 6 begins a wait and query 1 reports it over, here both for task 4.
  expect([p.asked(), p.task()]).toEqual([
    [
      [6, 4],
      [1, 4],
    ],
    '迎战渠帅',
  ]);
  p.road.TurnOff();
  p.road.open(row(TplStoryBase, { chapID: 1, stageID: 1, diff: 1 })!);
  StoryDescPanel.getMe().TurnOff();
  p.road.TurnOff();
  p.enter();
  // Another stage was on the map in between, yet the lever is still found as he left it.
  expect(beacon()?.state).toBe(1);
});

test('of two encounters where he has to wait, only that is over which he has begun', () => {
  const DIFF = 3;
  const { subTask: mainID } = row(TplStoryBase, { chapID: 1, stageID: 3, diff: DIFF })!;
  const spots = objectsOf('1_3', true);
  // Two waits at two marked places of the map: `ent4` becomes task 14 with index 9004, `ent6` task
  // 16 with index 9006.
  const waits = [4, 6].map((at) => {
    const { x = 0, y = 0 } = spots.get(`ent${at}`) ?? {};
    return { index: 9000 + at, mainID, subID: 10 + at, type: 1, mode: 4, name: '等候', pathParm: `${x}_${y}` };
  });
  sample(TplStoryTask, ...waits);
  const p = travelling(3, DIFF);
  for (const { subID } of waits) {
    // Sent to each task directly, because `go` would take whichever is listed first.
    p.road.autoTask(row(TplStoryTask, { mainID, subID })!);
    p.run(20_000);
    // Each wait brings its own pair, first for 14 and then for 16; a request for the other one
    // would show up here.
    expect(p.asked()).toEqual([
      [6, subID],
      [1, subID],
    ]);
  }
});

test('a way is found by looking around; a lost fight leaves its task, and the chapter begins anew when all prizes are taken', () => {
  const p = travelling(3);
  const { chapters, me } = p.state;
  const editor = LineUpEditor.getMe();
  const fight = (won: boolean) => {
    me.of(fights).won = won;
    // A walk may already have opened the line-up, as before the first call; after a fight it is
    // closed, and the next call has to go there itself.
    if (!editor.isOpen) p.go();
    p.tap(editor.ui.btnAuto);
    p.tap(editor.ui.btnSave);
    // Ends the fight by hand, where the first test lets the clock run through the rounds.
    StoryCombatField.getMe().CheckPlayEnd();
    p.settle();
    if (!won) StoryCombatField.getMe().CloseRelativeLay(); // he has read how to do better
    editor.TurnOff();
    p.run(1000);
  };
  p.go();
  expect(p.task()).toBe('寻找密道');
  p.go();
  fight(false);
  expect(p.task()).toBe('决战张角');
  fight(true);
  expect([p.task(), chapters[0]?.sectiondonebit]).toEqual([undefined, 0b1000]);
  // Stages 1 to 3 are done and the prizes of 1 and 2 are taken, so the request below, for stage 3,
  // takes the last one and starts the chapter again in mode 2.
  set(chapters[0]!, { sectiondonebit: 0b1110, sectionawardgetbit: 0b0110 });
  send('2.143', { querytype: 5, parm1: 1, parm2: 3 });
  p.settle();
  expect(StoryProgress.getMe().getInfo(1)).toMatchObject({ currentmode: 2, sectiondonebit: 0, unlocksectionid: 1 });
  StoryDescPanel.getMe().TurnOff();
  p.run(1000);
  p.tap(p.road.ui.btnRwd);
  // The map still belongs to the former round: its prize counts as taken although `sectiondonebit`
  // is 0 by now.
  expect(GXHJReward.getMe().ui.btnGO.label).toBe('已领取');
  GXHJReward.getMe().TurnOff();
  p.road.TurnOff();
  set(chapters[0]!, { currentmode: 3, sectiondonebit: 0b1110 }); // he has mastered it
  p.sync();
  p.open();
  p.run(1000);
  p.tap(p.ui.btnChapRwd);
  p.run(1000);
  const prize = ChapRwdTip.getMe().ui.listBoss.cell(0)?.ui.btnDone;
  p.tap(prize);
  expect([chapters[0]?.gotchaperprize, prize?.label]).toEqual([true, '已领取']);
});

// Each row gives the state of chapter 4, whether chapter 5 is open, and whether a day has passed.
// The first two rows show that time alone opens nothing; 14 is `0b1110`, all three stages done.
test.each([
  ['never begun', undefined, false, true],
  ['not at its hardest', { currentmode: 2, sectiondonebit: 14 }, false, true],
  ['mastered today', { currentmode: 3, sectiondonebit: 14 }, true, false],
  ['mastered before', { currentmode: 3, sectiondonebit: 14 }, true, true],
])('a chapter opens when the one before it was %s', (_, before, open, due) => {
  play(StoryMainManager.getMe, story);
  const progress = StoryProgress.getMe();
  // A chapter finished this very second is not due yet; one finished a whole `DAY` ago is.
  const sectiondonetick = GlobalData.SvrSecs - (due ? DAY : 0);
  if (before) progress.updateInfo({ tasklog: [], chapterid: 0, chapterinfos: [{ ...EMPTY, ...before, chapterid: 4, sectiondonetick }] });
  expect([progress.checkNowChap(5), progress.chkTimeCanFight(5), progress.mayClaimChapter(4)]).toEqual([open, due, open]);
});
/**
 * May stand below the tests, because it is read when they run and not while the table above is
 * built.
 */
const EMPTY = {
  currentmode: 1,
  sectiondonebit: 0,
  sectionawardgetbit: 0,
  unlocksectionid: 1,
  gotchaperprize: false,
  collectmask: 0,
  sectioninfos: [],
};
