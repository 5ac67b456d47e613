/*
 * Drives battlefields through simulated fights and checks which windows stand open, what the
 * results show and where the player ends up. `mode` sets up a campaign with one battlefield and a
 * log of what its mode was called for; `watching` builds on it with a replay begun from a list.
 * Tests move time on with `run` and `settle`, end a fight early with `CheckPlayEnd`, and lose
 * messages with `cut`, whose callback runs while the link is down.
 */
import { expect, test, vi } from 'vitest';
import { TblIns } from '#gen/tables';
import { lilianboss1UI } from '#gen/ui';
import {
  DuelEnding,
  FProcMgr,
  GlobalRef,
  InsMapType,
  LayJieSuan2,
  LineUpEditor,
  leadTo,
  MAIN,
  MgrCmn,
  type Mode,
  once,
  type RoleBase,
  stageMgr,
  WealthDefine,
} from '#kit';
import { guards } from '#stand/fight/army';
import { fight } from '#stand/fight/Fight';
import { sides } from '#stand/fight/sides';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { sample } from '#stand/pack';
import { campaign } from '#test/campaign';
import { recordOf, toldOf } from '#test/fights';
import { fake } from '#test/play';
import { MgrLiLianBoss } from '../idle/bosses.ts';
import { Hunt } from '../idle/Hunt.ts';
import { LayFZZOverride } from '../idle/LayFZZOverride.ts';

/**
 * Also the source of borrowed records and guards: `records` takes this stage's fight and puts
 * `INS` over its `insid`, which brings it to another battlefield.
 */
const STAGE = 10_016;
/** In a player's first fight others help him. */
const FIRST = 10_001;
const INS = 40_001;
const TYPE = InsMapType.IMT_GroupJingJi;
const FLOOR = 40_002;
const TOWER = InsMapType.IMT_Ta;
// The third row gives a second map type the tower's `combatType`, so two battlefields share one
// kind of result. The test of a fight that still runs when the link is back rests on that.
sample(
  TblIns,
  { id: INS, mapActType: TYPE, combatType: TYPE, mapRes: 2, maxRound: 20 },
  { id: FLOOR, mapActType: TOWER, combatType: TOWER, mapRes: 2, maxRound: 20 },
  { id: 40_003, mapActType: InsMapType.IMT_WordBoss, combatType: TOWER },
);

/** A mode that knows its results, and what it did in their turn. */
function mode(more: Mode = {}) {
  const b = campaign();
  // Holds 'back' for each opening of the mode's panel and a triple for each result, in the order
  // in which they happened.
  const did: unknown[] = [];
  // `more` is spread last, so a test's own `back` or `over` replaces the logging one, and `did`
  // then hears nothing from that hook.
  const field: FProcMgr = once(
    () =>
      new FProcMgr(TYPE, {
        // `push` returns the new length, which is at least 1, so `TurnOn` reports success.
        back: () => ({ TurnOn: () => did.push('back') > 0 }),
        // Notes the state of the field at the very moment of the call, which shows whether it was
        // closed before the result was told.
        over: ({ win }) => void did.push([win, field.isOpen, field.m_Fighting]),
        ...more,
      }),
  )();
  const records = (...all: boolean[]) =>
    all.map((won) => {
      const server = b.state.me.of(fights);
      // Has to be set before `record` is called, and anew for each fight, as one server makes them
      // all. The last value stays on it afterwards.
      server.won = won;
      return recordOf({ ...server.record(STAGE), insid: INS });
    });
  return { ...b, field, did, records };
}

test('a lord rides the mount that the record tells, his companion at his heels, or goes on foot; helpers come in, and are heard before the first round', () => {
  const b = mode();
  const record = recordOf(fight(...sides(3), { ins: INS }));
  // A negative `cardpos` marks the two lords. The one on the player's side comes first and walks;
  // the other gets a companion by the `feature` set below.
  const [walks, rides] = record.carobjs.filter(({ cardpos }) => cardpos < 0);
  rides!.feature = [0, 1003];
  b.field.fight(record);
  b.run(500);
  const { boxRelicStageMy, boxRelicStageFoe } = b.field.ui;
  const seen = [boxRelicStageMy, boxRelicStageFoe].map((box) => {
    const lord = box.children[0] as RoleBase;
    const companion = lord.children.at(-1) as Partial<RoleBase>;
    // Children without role data are dropped, so a lord on foot gives one pair of model and scale,
    // and a lord with a companion gives two.
    return [lord, companion].flatMap(({ data, scaleX }) => (data ? [data.arModels[0], scaleX] : []));
  });
  expect([walks?.ridelev, seen]).toEqual([
    0,
    [
      [10001, 1],
      [20201, 1, 1003, 0.4],
    ],
  ]);
  // Flattens rounds, actions and replacements, and takes the first helper named; the expectation
  // below fails if the record has none.
  const [comes] = record.rounds!.flatMap(
    ({ allaction }) => allaction?.actions.flatMap(({ replaceinfo }) => replaceinfo?.assisttmpid ?? []) ?? [],
  );
  const isThere = () => b.field.GetStage(comes!)?.cret !== undefined;
  const waits = isThere();
  // Stops as soon as the helper stands there; the limit of 100 steps keeps a helper who never
  // comes from hanging the test.
  for (let n = 0; n < 100 && !isThere(); n++) b.run(1000);
  expect([waits, isThere()]).toEqual([false, true]); // who comes in for a fallen hero
  b.field.fight(recordOf(b.state.me.of(fights).record(FIRST)));
  for (let n = 0; n < 30 && !b.field.NowRound; n++) b.run(500);
  expect(b.field.NowRound).toBe(1); // once those who help have spoken
});
test('above the field stands all that the other side has lost, however little of it was watched', () => {
  const b = mode();
  const record = recordOf(fight(...sides(3), { ins: INS }));
  b.field.fight(record);
  // Only a part of the fight is watched before it is cut short, so the label must also count the
  // blows that were never shown.
  b.run(8000);
  b.field.CheckPlayEnd();
  const { carobjs, backobjs, rounds = [] } = record;
  const foes = new Set([...carobjs, ...backobjs].flatMap(({ isplayerteam, tmpid }) => (isplayerteam ? [] : tmpid)));
  const blows = rounds.flatMap((round) => [...toldOf(round)]).filter(({ tmpid }) => foes.has(tmpid));
  const hurt = blows.flatMap((blow) => [blow.changehp, 'elechangehp' in blow ? blow.elechangehp : 0]);
  // Healing is left out by `Math.min`: changes of -30, +10 and -5 add up to 35, not 25.
  const all = hurt.reduce((sum, change) => sum - Math.min(0, change), 0);
  expect(Math.abs(Number(b.field.ui.labBossDmg.text) - all)).toBeLessThan(10); // parts of a blow are rounded
});
test('a series: each fight follows the other, the marks tell who won, and the result shows when the field is left', () => {
  const b = mode();
  const round = () => {
    b.run(500);
    return [b.field.isOpen, b.field.m_Fighting, b.hud.ui.boxRound.dataSource];
  };
  b.field.fight(b.records(true, false, true));
  // `bit` has one binary digit for each fight, the lowest for the first. Won, lost gives 0, then
  // 1, and still 1 after the defeat, while `round` goes on to 2.
  expect(round()).toEqual([true, true, { bit: 0, round: 0, max: 3 }]);
  b.field.CheckPlayEnd();
  expect(round()).toEqual([true, true, { bit: 1, round: 1, max: 3 }]);
  b.field.CheckPlayEnd();
  expect(round()).toEqual([true, true, { bit: 1, round: 2, max: 3 }]);
  // Takes away what was sent so far, so that the empty list below speaks only of the end of the
  // series.
  b.sent();
  b.field.CheckPlayEnd();
  // The mode's panel opens first and the result follows, with the field already closed and at
  // rest. `OpenByFighting` returns false as no fight is left to come back to.
  expect([b.did, b.sent(), b.field.OpenByFighting()]).toEqual([['back', [true, false, false]], [], false]);
});
test('a fight that ends unseen changes nothing above the series that is watched', () => {
  const b = mode();
  const { imgPlayed, labPlayed } = b.hud.ui;
  const strip = () => [imgPlayed.alpha, labPlayed.text];
  // Begins the stage fight, which then runs on unseen behind the series, and is the one that
  // `s_FightFieldMgr` ends below.
  b.tap(b.hud.ui.btnChlg);
  b.run(500);
  b.battle.Change2Home(true);
  b.field.fight(b.records(true, false, true));
  b.run(500);
  const before = strip();
  GlobalRef.s_FightFieldMgr?.CheckPlayEnd();
  expect([before, strip()]).toEqual(Array(2).fill([1, '第1场']));
});
test('whoever comes back to a boss reads at once what is left of this one, and what was done to him', () => {
  const b = mode();
  const [first, second] = [InsMapType.IMT_BossGeren, InsMapType.IMT_BossVip].map((type, n) => {
    wait(INS + type, type, { as: '吕布', name: '吕布', level: 60, hp: 500_000 + n });
    const field = once(() => new FProcMgr(type))();
    field.fight(recordOf(b.state.me.of(fights).record(INS + type)));
    b.run(9000);
    b.battle.Change2Home(true);
    return field;
  });
  const { labTargetHP, labDmg, boxAddCP } = b.hud.ui;
  // The first boss comes up twice, so the second visit has to replace what the other boss has left
  // on the shared labels.
  for (const [n, field] of [first, second, first].entries()) {
    field?.OpenByFighting();
    // `n % 2` finds the boss: steps 0 and 2 expect 500000, step 1 expects 500001. A single hit
    // point tells the two apart.
    expect([labTargetHP.text.split('/')[1], labDmg.text, boxAddCP.visible]).toEqual([`${500_000 + (n % 2)}`, `${field?.totalDmg}`, false]);
    b.battle.Change2Home(true);
  }
  // Without this the damage labels could agree with the totals merely by both being 0.
  expect(first?.totalDmg).toBeGreaterThan(0);
});
test('whoever has gone home hears of the end, and stays there', () => {
  const b = mode();
  b.field.fight(b.records(false));
  b.run(500);
  b.battle.Change2Home(true);
  b.field.CheckPlayEnd();
  // A single entry, a defeat on a closed field, and no 'back' before it: the result is told, but
  // the mode's panel is not opened.
  expect([b.did, b.battle.HomeMode]).toEqual([[[false, false, false]], true]);
});
test.each([
  ['watched it', undefined, 'the mode'],
  ['watched it', 'mode', 'the mode'],
  ['watched it', 'next', 'the field'],
  ['has left it', undefined, 'home'],
  ['has left it', 'mode', 'the mode'],
  ['has left it', 'next', 'home'],
] as const)('a fight is over: who %s and asks for %s comes to %s', (where, asked, to) => {
  // With `over` silenced only 'back' can reach `did`, so a log that is not empty means that the
  // mode was opened.
  const b = mode({ over: () => {} });
  b.field.fight(b.records(true));
  b.run(500);
  if (where === 'has left it') b.battle.Change2Home(true);
  b.field.DoClean();
  b.field.CloseRelativeLay(asked);
  b.settle();
  // The mode is looked for first, then the field; home is what remains when neither is there.
  expect(b.did.length ? 'the mode' : b.field.isOpen ? 'the field' : 'home').toBe(to);
});
test.each([
  ['talks as a fight ends comes back to the mode when he has closed the chat', { stage: {} }, []],
  ['has come from the chat to a fight is back at the mode at once', {}, ['back']],
])('whoever %s', (_, view, before) => {
  const b = mode({ over: () => {} });
  // Does nothing until the field hands a callback to `ending`. In the second case the call below
  // must therefore leave the one 'back' as it is.
  let closed = () => {};
  fake('s_ChatMgr', { isOpen: true, view, ending: (end) => void (closed = end) });
  b.field.fight(b.records(true));
  b.run(500);
  b.field.CheckPlayEnd();
  expect([b.did, b.field.isOpen]).toEqual([before, false]);
  closed();
  expect(b.did).toEqual(['back']);
});
test('who leaves a fight and begins another is paid for both, whichever ends first, and reads one result after the other', () => {
  const b = campaign();
  const server = b.state.me.of(fights);
  const tower = once(() => new FProcMgr(TOWER))();
  const gold = () => b.player.amount(WealthDefine.WT_YB);
  const before = gold();
  server.won = true;
  b.tap(b.hud.ui.btnChlg);
  b.run(500);
  b.battle.Change2Home(true);
  // The tower fight begins while the stage fight still runs unseen, so two fights are open at
  // once, each with its own prize.
  server.begin(FLOOR, { goods: [{ wealth: WealthDefine.WT_YB, cnt: 7 }] }, { places: guards(STAGE) });
  b.run(500);
  b.field.CheckPlayEnd();
  b.settle();
  // The stage is won and the hunt has moved on to 17, while the tower goes on in sight under the
  // result.
  expect([LayFZZOverride.getMe().isOpen, Hunt.getMe().stage, tower.isOpen, tower.m_Fighting]).toEqual([true, 17, true, true]);
  tower.CheckPlayEnd();
  b.settle();
  const read = () => [LayFZZOverride, LayJieSuan2].map((ending) => ending.getMe().isOpen);
  // The 7 are paid already, though the tower's own result still waits behind the first one.
  expect([read(), gold() - before]).toEqual([[true, false], 7]);
  LayFZZOverride.getMe().TurnOff();
  b.settle();
  expect(read()).toEqual([false, true]);
});
test('results that share a screen are read one after the other, too, each with its own goods and fight', () => {
  const b = mode();
  const won = LayJieSuan2.getMe();
  const OpenStatic = vi.fn();
  fake('MgrFightStatic', { OpenStatic, CalTotDmg: () => 0 });
  const end = (id: number) => {
    const [record] = b.records(true);
    // Each result must keep the record that is the last one at its opening. Were it looked up only
    // at the tap on the statistics, all three would show the third fight.
    b.field.m_LastFight = record;
    won.OpenLay({ rwds: [{ id, cnt: 1 }] }, TYPE, false, INS);
    return record;
  };
  // All three are opened before the first is read, so two have to wait in line.
  const records = [1, 2, 3].map(end);
  const read = () => {
    b.run(1500);
    const goods = won.ui.listRwd.array;
    b.tap(won.ui.btnStatistics);
    b.tap(won.ui.btnDone);
    return [goods, OpenStatic.mock.lastCall?.[0]];
  };
  expect([read(), read(), read(), won.isOpen]).toEqual([...records.map((record, n) => [[{ id: n + 1, cnt: 1 }], record]), false]);
});
test('a result that was left for what it has led to keeps nobody waiting for the next one', () => {
  const b = mode();
  const won = LayJieSuan2.getMe();
  const end = (id: number) => {
    won.OpenLay({ rwds: [{ id, cnt: 1 }] }, TYPE, false, INS);
    b.run(500);
    return [won.view?.stage !== undefined, won.ui.listRwd.array[0]];
  };
  b.battle.Change2Home(true);
  end(1);
  // The result is left by way of another panel, not by its own button, and must still count as
  // read, or the second would wait for ever.
  leadTo(() => new (class extends MgrCmn {})(lilianboss1UI).TurnOn());
  b.run(500);
  expect(won.view?.stage).toBeUndefined();
  expect(end(2)).toEqual([true, { id: 2, cnt: 1 }]);
});
test('a fight whose record went with the link while another runs is paid, too', () => {
  const b = campaign();
  const ended: string[] = [];
  const begin = (ins: number, name: string) =>
    b.state.me.of(fights).begin(ins, { ended: () => void ended.push(name) }, { places: guards(STAGE) });
  // Both battlefields have to be registered, but only the tower is needed by hand; the arena is
  // left out of the destructuring.
  const [, tower] = [TYPE, TOWER].map((type) => once(() => new FProcMgr(type))());
  begin(FLOOR, 'tower');
  b.run(500);
  b.cut(() => begin(INS, 'arena'));
  b.run(500);
  tower?.CheckPlayEnd();
  b.settle();
  // The arena comes first: its field knows of no fight, so its result is asked for once the link
  // is back. The tower runs here and asks only at its own end.
  expect(ended).toEqual(['arena', 'tower']);
});
test('nothing stays open from which a fight was begun whose record went with the link, but for its mode', () => {
  const b = campaign();
  const list = MgrLiLianBoss.getMe();
  const editor = LineUpEditor.getMe();
  once(() => new FProcMgr(TOWER, { back: () => list }))();
  b.battle.Change2Home(true);
  list.TurnOn();
  editor.open({ type: MAIN, saved: () => {} });
  b.cut(() => b.state.me.of(fights).begin(FLOOR, {}, { places: guards(STAGE) }));
  b.settle();
  // The mode's list stays and the editor goes. Either kind of result will do, as the test does not
  // set who wins.
  expect([list.isOpen, editor.isOpen, GlobalRef.LayFightFail?.isOpen || LayJieSuan2.getMe().isOpen]).toEqual([true, false, true]);
});
test('a fight that still runs as the link is back ends in its own time, though another mode has results of the same kind', () => {
  const b = campaign();
  const [tower] = [TOWER, InsMapType.IMT_WordBoss].map((type) => once(() => new FProcMgr(type))());
  b.state.me.of(fights).begin(FLOOR, {}, { places: guards(STAGE) });
  b.run(500);
  // Nothing happens while the link is down; the break alone makes the client ask for results that
  // it may have missed.
  b.cut(() => {});
  b.settle();
  // The other mode of this kind has no fight here, but the running tower has marked their common
  // `combatType` as known, so no early question ends it.
  expect([tower?.m_Fighting, LayJieSuan2.getMe().isOpen]).toEqual([true, false]);
});
test('a prize whose result went with the link is told of when the player is back', () => {
  const b = campaign();
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  const tower = once(() => new FProcMgr(TOWER))();
  const server = b.state.me.of(fights);
  server.won = true;
  server.begin(FLOOR, { goods: [{ wealth: WealthDefine.WT_YB, cnt: 7 }] }, { places: guards(STAGE) });
  b.run(500);
  // The fight ends while the link is down, so its result is lost and asked for again later. The
  // notice then rests on what the player's holdings have gained since the first question.
  b.cut(() => {
    tower.CheckPlayEnd();
    b.settle();
  });
  b.settle();
  expect([OpenLay.mock.calls.map(([won]) => won), tower.isOpen]).toEqual([[[{ id: 701_002, cnt: 7 }]], false]);
});
const SOMEBODY = { now: '1', name: '吕布', lev: 1, head: 1, frame: 0 };
test.each([
  ['a duel', () => DuelEnding.getMe().open(TYPE, { win: true, title: '', caption: '', mine: SOMEBODY, rival: SOMEBODY, items: [] })],
  ['a victory', () => LayJieSuan2.getMe().OpenLay({ rwds: [] }, TYPE, false, INS)],
  ['a defeat', () => GlobalRef.LayFightFail?.OpenLay(TYPE, INS)],
])('whoever turns from the result of %s to the city or the campaign gets there, and not to the mode', (_, tell) => {
  const b = mode();
  // Both ways run one after the other in the same mode and share one log, so a 'back' from the
  // first would show in the second, too.
  const go = [() => b.battle.Turn2Combat(), () => b.battle.Change2Home(true)];
  const seen = go.map((leave) => {
    b.field.fight(b.records(true));
    b.run(500);
    tell();
    b.run(500);
    leave();
    b.settle();
    return { back: b.did.includes('back'), home: b.battle.HomeMode, there: b.field.isOpen };
  });
  expect(seen).toEqual([
    { back: false, home: false, there: false },
    { back: false, home: true, there: false },
  ]);
});
test.each([
  ['at the mode', true],
  ['elsewhere', false],
])('a duel that ends while the player is %s: its result waits for him, or leaves what he does alone', (_, isOpen) => {
  const b = mode({ back: () => ({ TurnOn: () => true, isOpen }) });
  const ending = DuelEnding.getMe();
  ending.open(TYPE, { win: true, title: '', caption: '', mine: SOMEBODY, rival: SOMEBODY, items: [] });
  b.run(9000);
  expect(ending.isOpen).toBe(true);
  // After 9 seconds the result is still there in both cases. By 12 it has closed itself, unless
  // the mode's panel is open underneath.
  b.run(3000);
  expect(ending.isOpen).toBe(isOpen);
});
test('a result lies bare on its battlefield, and on a dimmed screen where the fight was skipped', () => {
  const b = mode();
  const dims = () => {
    DuelEnding.getMe().open(TYPE, { win: true, title: '', caption: '', mine: SOMEBODY, rival: SOMEBODY, items: [] });
    b.run(300);
    return stageMgr.shield.parent !== undefined;
  };
  // With the player at home there is no battlefield behind the result, as after a skipped fight.
  b.battle.Change2Home(true);
  b.settle();
  const skipped = dims();
  b.field.fight(b.records(true));
  b.run(500);
  expect([skipped, dims()]).toEqual([true, false]);
});
test('fighters whose files cannot be read are there as shades', () => {
  const b = mode();
  b.field.fight(b.records(true));
  b.run(3000);
  const fighters = [...(b.field.Dic?.values() ?? [])].map(({ model }) => model?.children.some(({ look }) => look === 'shade'));
  // The set holds only `true` if no fighter lacks a shade; the count makes sure that there were
  // several to look at.
  expect([fighters.length > 1, new Set(fighters)]).toEqual([true, new Set([true])]);
});
test('a fight takes the place of a series that runs', () => {
  const b = mode();
  const [one, two, next] = b.records(true, true, false);
  // Cut down to three fighters, so that the size of `Dic` tells which fight stands on the field.
  next!.carobjs.length = 3;
  b.field.fight([one!, two!]);
  b.run(3000);
  b.field.fight(next!);
  b.run(3000);
  // The series that was broken off still tells its result, once, and before the new fight is
  // looked at.
  expect([b.did, b.field.FInfo === next, b.field.Dic?.size]).toEqual([['back', [true, false, false]], true, 3]);
});
test('whoever goes on to the next floor waits for it on the field, but not for long', () => {
  const b = campaign();
  const won = LayJieSuan2.getMe();
  const asks = vi.fn();
  const back = { TurnOn: vi.fn(() => true) };
  // Read anew at each call of `next`, so setting it later changes the mode without building
  // another field.
  let auto = false;
  const field = once(() => new FProcMgr(TOWER, { back: () => back, next: () => ({ auto, ask: asks }) }))();
  const climb = () => {
    b.state.me.of(fights).begin(FLOOR, {}, { places: guards(STAGE) });
    b.settle();
    const shown = field.isOpen;
    field.CheckPlayEnd();
    b.settle();
    return [shown, won.isOpen];
  };
  b.state.me.of(fights).won = true;
  expect(climb()).toEqual([true, true]);
  b.run(500);
  b.tap(won.ui.btnNext);
  // The question is out and no record has come: the field stays open and the mode's panel has not
  // been called.
  expect([asks.mock.calls.length, back.TurnOn.mock.calls.length, field.isOpen]).toEqual([1, 0, true]);
  expect(climb()).toEqual([true, true]);
  b.run(500);
  b.tap(won.ui.btnNext);
  // This time no fight begins, and within 6 seconds the wait is given up: the field closes and the
  // mode's panel opens once.
  b.run(6000);
  expect([asks.mock.calls.length, back.TurnOn.mock.calls.length, field.isOpen]).toEqual([2, 1, false]);
  expect(climb()).toEqual([true, true]);
  b.run(500);
  b.tap(won.ui.btnNext);
  b.cut(() => b.state.me.of(fights).begin(FLOOR, {}, { places: guards(STAGE) }));
  b.run(6000);
  expect([won.isOpen, field.isOpen]).toEqual([true, true]); // he reads how the one that he missed has ended
  won.TurnOff();
  auto = true;
  expect(climb()).toEqual([true, true]);
  b.run(6000);
  // Three questions came from taps on the button and the fourth from `auto`, which also closed the
  // result.
  expect([asks.mock.calls.length, won.isOpen, field.isOpen]).toEqual([4, false, true]); // it comes by itself
});
test('a tap beside a result that has just come was meant for something else; the next fight is seen by whoever asks for it, also from elsewhere', () => {
  const b = campaign();
  const won = LayJieSuan2.getMe();
  // `begin` is declared below, which works because `next` is called only once a fight has ended.
  const field = once(() => new FProcMgr(TOWER, { next: () => ({ auto: false, ask: begin }) }))();
  const begin = () => b.state.me.of(fights).begin(FLOOR, {}, { places: guards(STAGE) });
  const beside = () => {
    b.run(500);
    b.finger.down(5, 700);
    b.finger.up();
    return won.isOpen;
  };
  b.state.me.of(fights).won = true;
  begin();
  b.settle();
  b.battle.Change2Home(true);
  field.CheckPlayEnd();
  b.settle();
  expect([beside(), field.isOpen]).toEqual([true, false]);
  b.tap(won.ui.btnNext);
  b.settle();
  expect([won.isOpen, field.isOpen]).toEqual([false, true]);
  field.CheckPlayEnd();
  b.settle();
  // Half a second after the result came the tap is ignored; after another half second the same tap
  // closes it.
  expect([beside(), beside()]).toEqual([true, false]);
});
test.each([
  ['its end', (b: Watching) => b.field.CheckPlayEnd()],
  ['返回', (b: Watching) => b.tap(b.hud.ui.btnClose)],
  ['the way home of its loading screen', (b: Watching) => b.field.ui.btnCancel.tap?.({} as never)],
  ['a window that is asked for meanwhile', (b: Watching) => void b.list.TurnOn()],
])('a replay leads back to the windows from which it came, by %s', (_, leave) => {
  const b = watching();
  expect(b.seen()).toEqual([true, false, false]);
  leave(b);
  b.settle();
  // The list is back and the player is home, and `did` stays empty: a replay neither tells a
  // result nor opens the mode's panel.
  expect([b.seen(), b.did]).toEqual([[false, true, true], []]);
  b.field.OpenByFighting(); // nothing goes on unseen
  expect(b.field.isOpen).toBe(false);
});
function watching() {
  const b = mode();
  const list = MgrLiLianBoss.getMe();
  b.battle.Change2Home(true);
  list.TurnOn();
  b.run(500);
  // `replay` is what sets this apart from a real fight: the open list is to be kept and shown
  // again afterwards.
  b.field.fight(b.records(true), { replay: true });
  b.run(500);
  return { ...b, list, seen: () => [b.field.isOpen, list.view?.stage !== undefined, b.battle.HomeMode] };
}
type Watching = ReturnType<typeof watching>;
