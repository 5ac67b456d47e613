/*
 * Plays battles of the campaign from the button to the result and checks which windows are open,
 * what was sent to the server and how far the player has come. Most tests start with stageFight,
 * which sets the outcome on the server's side, taps the challenge and hands back helpers to look
 * at the units and to play on to the end. Time passes only as the tests step it, so delays, broken
 * links and pauses can be placed exactly. Windows are shared single instances, reached through
 * getMe, so a test reads the same window that the game opens.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { TblAutoHunting } from '#gen/tables';
import {
  ActionID,
  Cmd,
  combatTimer,
  device,
  GameAction,
  GlobalData,
  GlobalRef,
  isAsked,
  LineUpEditor,
  logger,
  rows,
  sendOnce,
  set,
} from '#kit';
import { fights } from '#stand/fights';
import { heroId } from '#stand/rows/heroes';
import { campaign } from '#test/campaign';
import { TestDevice } from '#test/device';
import { recordOf, toldOf } from '#test/fights';
import { fake } from '#test/play';
import { net } from '../../../net/net.ts';
import { CalTotDmg, deedsOf } from '../results/damage.ts';
import { LayFightFail } from '../results/LayFightFail.ts';
import { MgrFightStatic } from '../results/MgrFightStatic.ts';
import { MgrLiLianBoss } from './bosses.ts';
import { Hunt } from './Hunt.ts';
import { LayFZZOverride } from './LayFZZOverride.ts';
import { ManagerAutoHunting } from './ManagerAutoHunting.ts';
import { PanelCombatBuff } from './PanelCombatBuff.ts';

/**
 * The stage at which the player of these tests stands: a defeat leaves Hunt here, a victory moves
 * it to the one after.
 */
const STAGE = 16;
const INS = 10_016;
/** Its fight begins with what those who help say. */
const HELPED = 10_001;
/** From the stage's button to the fight on the screen. */
function stageFight(won = true, heroes?: number[]) {
  const b = campaign(heroes && { heroes });
  // The outcome has to be settled before the tap, since the tap already asks for the fight.
  b.state.me.of(fights).won = won;
  b.tap(b.hud.ui.btnChlg);
  b.run(500);
  const units = () => [...(b.field.Dic?.values() ?? [])];
  const finish = () => {
    // The bound of 5000 steps, 500 seconds of play, lets a fight that never ends fail in the
    // assertions instead of hanging the run.
    for (let n = 0; n < 5000 && b.field.m_Fighting; n++) b.step(100);
    b.settle();
  };
  // Reading what was sent also empties it, so tests call sent once to discard earlier commands
  // before the step they want to look at.
  return { ...b, units, finish, asked: () => b.sent().map(([cmd]) => cmd) };
}

test('a stage is fought to its end, won, and the next one follows on the same field', () => {
  const b = stageFight();
  const won = LayFZZOverride.getMe();
  expect([b.field.isOpen, b.field.m_Fighting, b.units().filter((s) => s.isFoe).length]).toEqual([true, true, 6]);
  b.finish();
  expect([won.isOpen, Hunt.getMe().stage]).toEqual([true, STAGE + 1]);
  b.sent();
  b.tap(won.ui.btnConfirm);
  expect([b.asked(), won.isOpen, b.field.isOpen, b.field.m_Fighting]).toEqual([['7.14'], false, true, true]);
  // Cuts the second fight short, since only the way out of its result matters here.
  b.field.CheckPlayEnd();
  b.settle();
  b.tap(won.ui.btnClose);
  expect([won.isOpen, b.field.isOpen, ManagerAutoHunting.getMe().isOpen]).toEqual([false, false, true]);
});
test('what is said before a battle leads to it, and what is said after the victory to its rewards', () => {
  const b = campaign();
  const won = LayFZZOverride.getMe();
  const told: (() => void)[] = [];
  // Keeps each callback instead of calling it, so the test decides when the talk is over. push
  // returns the new length, so AddGuide answers true: something is being said.
  fake('s_YinDao', { AddGuide: (_, done) => told.push(done!) > 0, panelOpens: () => {} });
  b.state.me.of(fights).won = true;
  b.state.passed = 9;
  b.sync();
  b.settle();
  b.sent();
  b.tap(b.hud.ui.btnChlg);
  // While the talk before the battle lasts, the fight must not be asked for; the request goes out
  // with the first callback.
  expect(b.sent()).toEqual([]);
  told[0]?.();
  expect(b.sent().map(([cmd]) => cmd)).toEqual(['7.14']);
  // Stops as soon as the talk after the victory has begun, which is the moment at which the result
  // must still be closed.
  for (let n = 0; n < 5000 && !told[1]; n++) b.step(100);
  const early = won.isOpen;
  told[1]?.();
  expect([early, won.isOpen]).toEqual([false, true]);
});
test('where a victory leads to a stage that waits for his level, the player is shown what makes him rise', () => {
  const b = campaign();
  const won = LayFZZOverride.getMe();
  const closed = rows(TblAutoHunting).find(({ bossChlgLev }) => bossChlgLev > GlobalData.MyLev())!;
  b.state.me.of(fights).won = true;
  // Two below, because the stage in between is the one being fought. If stage 30 is closed, 28 are
  // passed, 29 is won now, and the confirm button runs into 30.
  b.state.passed = closed.id - 2;
  b.sync();
  b.settle();
  b.tap(b.hud.ui.btnChlg);
  for (let n = 0; n < 5000 && !won.isOpen; n++) b.step(100);
  b.sent();
  b.tap(won.ui.btnConfirm);
  expect([b.lines.at(-1), ManagerAutoHunting.getMe().isOpen, b.sent().some(([cmd]) => cmd === '7.14')]).toEqual([
    expect.stringContaining(`${closed.bossChlgLev}级`),
    true,
    false,
  ]);
});
test('whoever turns to another window before his fight is there stays in it, and is led to the fight afterwards', () => {
  const b = campaign();
  // Within slowly the answer is held back, so the other window opens while the fight is still on
  // its way.
  b.slowly(() => {
    b.tap(b.hud.ui.btnChlg);
    b.run(500);
    LineUpEditor.getMe().open({ type: 0 });
  });
  b.run(500);
  // Read before Turn2Combat, which opens the field: the late answer alone must not have pulled the
  // player out of his window.
  const seen = b.field.isOpen;
  b.battle.Turn2Combat();
  expect([seen, b.field.isOpen, b.field.m_Fighting]).toEqual([false, true, true]);
});
test('whoever goes home before the next stage is there stays at home, and is led to the fight afterwards', () => {
  const b = stageFight();
  b.finish();
  // He leaves between asking and the answer. The second half repeats this, but there he returns
  // before the answer is there.
  b.slowly(() => {
    b.tap(LayFZZOverride.getMe().ui.btnConfirm);
    b.run(100);
    b.tap(b.hud.ui.btnClose);
  });
  b.run(500);
  const seen = b.field.isOpen;
  b.battle.Turn2Combat();
  expect([seen, b.field.isOpen, b.field.m_Fighting]).toEqual([false, true, true]);
  b.finish();
  b.slowly(() => {
    b.tap(LayFZZOverride.getMe().ui.btnConfirm);
    b.run(100);
    b.tap(b.hud.ui.btnClose);
    b.battle.Turn2Combat();
  });
  b.run(500);
  expect(b.field.isOpen).toBe(true); // he has come back in time
});
test('a replay is seen also while another server takes its time over a fight', () => {
  const b = campaign();
  // This request stays open for the rest of the test; isAsked at the end proves that the replay
  // neither waited for it nor ended it.
  sendOnce(Cmd.ladder, { querytype: 2 }, 'fight');
  b.run(1500);
  b.battle.GoHome(true);
  GlobalRef.s_HandleFight?.ParseFightMsg(recordOf(b.state.me.of(fights).record(INS)), true);
  b.run(500);
  expect([isAsked('fight'), b.field.isOpen]).toEqual([true, true]);
});
test('whoever has asked for the next stage stays on the field until its answer is there, however late', () => {
  const b = stageFight();
  b.finish();
  b.slowly(() => {
    b.tap(LayFZZOverride.getMe().ui.btnConfirm);
    // Far longer than an answer usually takes; the field must not be given up as long as one may
    // still come.
    b.run(7000);
  });
  const waited = b.field.isOpen;
  b.run(100);
  expect([waited, b.field.m_Fighting]).toEqual([true, true]);
});
test('at the end of a chapter the victory leads home, where a quest is done', () => {
  const b = stageFight();
  const won = LayFZZOverride.getMe();
  fake('s_MainTask', { isComplete: true });
  b.finish();
  // Read after the first victory: the quest is already done, yet the button offers the next stage,
  // because the chapter goes on.
  const label = won.ui.btnConfirm.label;
  // Set before the confirm, so that the fight it starts is the one that closes the chapter. Only
  // after that victory does the same button lead home, without asking for another fight.
  b.state.passed = 19;
  b.tap(won.ui.btnConfirm);
  b.finish();
  b.sent();
  b.tap(won.ui.btnConfirm);
  expect([label, b.battle.HomeMode, b.field.isOpen, b.asked()]).toEqual(['下一关', true, false, []]);
});
test('whoever goes home from a fight that is over leaves its result behind', () => {
  const b = stageFight();
  b.finish();
  const won = LayFZZOverride.getMe();
  // Shows that the result was really open before leaving; otherwise its being closed afterwards
  // would prove nothing.
  const told = won.isOpen;
  b.tap(b.hud.ui.btnClose);
  expect([told, won.isOpen, b.battle.HomeMode, b.field.isOpen]).toEqual([true, false, true, false]);
});
test.each([
  ['at the usual speed', 0, 16],
  ['at the highest speed', 1, 16],
  ['in frames as long as a page in the background has', 1, 1000],
])('when the last round is over, all bars show what the record says, %s', (_, taps, frame) => {
  const b = stageFight();
  const { carobjs, rounds = [] } = b.field.m_LastFight!;
  // Starts from the health at the beginning, so that units which are never hit have an expected
  // value too.
  const told = new Map(carobjs.map(({ tmpid, nowhp }) => [tmpid, nowhp]));
  // Later entries replace earlier ones, so the last word of the record counts: a unit told at 60
  // and then at 25 is expected at 25.
  for (const { tmpid, finalhp } of rounds.flatMap((round) => [...toldOf(round)])) told.set(tmpid, finalhp);
  if (taps) b.tap(b.hud.ui.btnSpeed);
  let shown: [number, number | undefined][] = [];
  // Ending the play would clear the field. In its place the health of every unit is noted, and a
  // filled list also ends the loop below.
  vi.spyOn(b.field, 'EndFightPlay').mockImplementation(() => (shown = [...b.field.Dic!].map(([id, slot]) => [id, slot.cret?.curHP])));
  for (let t = 0; t < 600_000 && !shown.length; t += frame) b.step(frame);
  // The scale is 2 without a tap and 4 after one. More than 6 entries means that units of both
  // sides were compared.
  expect([combatTimer.scale, shown.length > 6]).toEqual([2 + 2 * taps, true]);
  expect(shown).toEqual(shown.map(([id]) => [id, told.get(id)]));
});
test('the field does not flash: from one great skill to the next it stays dark', () => {
  const b = stageFight();
  const mask = b.field.ui.imgFuryMask;
  /** How long it was light before each time it went dark. */
  const light = [0];
  // The newest stretch of light stands first. Light for 100, dark, then light for 50 gives 50,
  // 100; further dark steps add nothing, since a stretch of 0 is already waiting.
  for (let n = 0; n < 5000 && b.field.m_Fighting; n++) {
    b.step(50);
    if (!mask.visible) light[0]! += 50;
    else if (light[0]) light.unshift(0);
  }
  // At least two finished stretches are needed, or the minimum below would say little; of an empty
  // list it would be Infinity and pass.
  expect(light.length).toBeGreaterThan(2);
  // The first entry is left out because it is the stretch that was still open when the fight
  // ended.
  expect(Math.min(...light.slice(1))).toBeGreaterThan(400); // the pause between two actions, at twice the speed, is 200
});
test('whoever skips while somebody runs sees the end at once; whoever loses reads how to do better', () => {
  const b = stageFight(false);
  const lost = LayFightFail.getMe();
  b.run(2000);
  const places = b.units().map(({ root }) => root.x);
  // Somebody counts as running once he is more than 50 away from where he stood when places was
  // taken.
  const runs = () => b.units().some(({ root }, n) => Math.abs(root.x - places[n]!) > 50);
  const { imgFuryMask: dark, boxWordLayer: words } = b.field.ui;
  // Looks for the worst moment to skip: somebody is far from his place and the field is dark at
  // the same time.
  for (let n = 0; n < 3000 && !(runs() && dark.visible); n++) b.step();
  expect([runs(), dark.visible]).toEqual([true, true]);
  b.slowly(() => {
    b.tap(b.hud.ui.btnSkip);
    b.run(500);
    expect([b.units().length, dark.visible]).toEqual([places.length, false]); // nobody waits before an empty field, or in the dark
  });
  b.settle();
  expect([b.field.m_Fighting, b.units(), lost.isOpen, Hunt.getMe().stage]).toEqual([false, [], true, STAGE]);
  // The result closes by itself after a while. It is still open after these 5 seconds and 4 more,
  // and gone 2 seconds later; had the 15 seconds over the statistics counted, it would have been
  // closed long before.
  b.run(5000);
  b.tap(lost.ui.btnStatistics);
  b.run(15_000);
  expect([lost.isOpen, MgrFightStatic.getMe().isOpen]).toEqual([true, true]); // its time rests while he reads
  b.tap(MgrFightStatic.getMe().ui.btnConfirm);
  b.run(4000);
  expect(lost.isOpen).toBe(true);
  b.run(2000);
  expect([lost.isOpen, ManagerAutoHunting.getMe().isOpen]).toEqual([false, true]);
  b.tap(b.hud.ui.btnChlg);
  // Waits for the first round, because only then do the units of the new fight stand in their
  // places.
  for (let n = 0; n < 3000 && !b.field.NowRound; n++) b.step();
  expect(b.units().map(({ root }) => root.x)).toEqual(Array(10).fill(0)); // nobody stands where the skip has left him
  b.field.CheckPlayEnd();
  b.settle();
  b.tap(lost.ui.btnConfirm);
  expect(lost.isOpen).toBe(false);
  b.state.me.of(fights).begin(HELPED);
  b.settle();
  // The skip has to come while one of the helpers is speaking, so the test waits for the first
  // words to appear.
  for (let n = 0; n < 100 && !words.children.length; n++) b.run(100);
  b.slowly(() => {
    const spoke = words.children.length;
    b.tap(b.hud.ui.btnSkip);
    b.run(2000);
    expect([spoke, words.children.length]).toEqual([1, 0]); // those who help say no more
  });
});
test('whoever follows the advice after a defeat comes back to the campaign, and not to the result', () => {
  const b = stageFight(false);
  const lost = LayFightFail.getMe();
  const heroes = MgrLiLianBoss.getMe();
  // Ties the advice to a window that can be opened and closed here, so that the way back from it
  // can be followed.
  GameAction.add({ [ActionID.Heroes]: () => heroes.TurnOn() });
  b.field.CheckPlayEnd();
  b.settle();
  b.run(500);
  b.tap(lost.ui.listStronger.cell(0));
  expect([heroes.isOpen, lost.isOpen]).toEqual([true, false]);
  // Closing that window must reveal the campaign still in battle mode, with the defeat already
  // gone.
  heroes.TurnOff();
  expect([b.hud.isOpen, b.battle.HomeMode]).toEqual([true, false]);
});
test('a pause holds everything while the statuses are read, and both end with the battle', () => {
  const b = stageFight();
  // Round, places and health together: if any of them moves during the 20 seconds of pause, the
  // comparison fails.
  const at = () => [b.field.NowRound, ...b.units().map((s) => [s.root.x, s.cret?.curHP])];
  const buffs = PanelCombatBuff.getMe();
  b.run(3000);
  b.tap(b.hud.ui.btnPause);
  const before = at();
  b.tap(b.hud.ui.btnBuff);
  b.run(20_000);
  expect([at(), buffs.ui.boxSides.ui.listSelf.array.length]).toEqual([before, 4]);
  buffs.TurnOff();
  b.run(500);
  b.tap(b.hud.ui.btnClose);
  // Leaving lifts the pause; if it stayed, the fight would stand still when the player comes back.
  expect(combatTimer.paused).toBe(false);
  b.battle.Turn2Combat();
  b.tap(b.hud.ui.btnBuff);
  // Noted before the end, to show that the panel was open and that the end of the battle closed
  // it.
  const read = buffs.isOpen;
  b.finish();
  expect([read, buffs.isOpen]).toEqual([true, false]);
});
test('a fight goes on while its player is at home, and is there again when he comes back to battle', () => {
  const b = stageFight();
  b.run(2000);
  b.battle.Change2Home(true);
  b.run(2000);
  b.battle.Turn2Combat();
  // A round above 0 shows that this is the fight already under way, not one begun anew on his
  // return.
  expect([b.field.isOpen, b.field.m_Fighting, b.field.NowRound > 0, ManagerAutoHunting.getMe().isOpen]).toEqual([true, true, true, false]);
  b.finish();
  expect(LayFZZOverride.getMe().isOpen).toBe(true);
});
test.each([
  ['still knows the fight, its result is shown', 0, [true, true]],
  ['has forgotten it, the field is left', 1, [false, false]],
  ['has no result to show for a victory, it is left, too', 4, [false, false]],
])('a fight ends while the link is lost: where the server %s', (_, thecode, open) => {
  const b = stageFight();
  const { write } = net;
  // Swallows whatever is sent as the fight ends, so its result cannot be asked for until write is
  // put back.
  net.write = () => {};
  b.finish();
  net.write = write;
  // For 0 the server's usual answer stays; any other code replaces it with a bare refusal.
  if (thecode) b.state.me.of(fights).result = () => ({ thecode });
  b.push('2.47');
  b.settle();
  expect([b.field.isOpen, LayFZZOverride.getMe().isOpen]).toEqual(open);
});
test('a fight whose record was lost is told of when the player is back, and only then', () => {
  const b = campaign();
  const won = LayFZZOverride.getMe();
  // Breaks the link, does something meanwhile if told to, and reports whether a result is shown
  // and which stage is reached.
  const back = (during = () => {}) => {
    b.cut(during);
    b.settle();
    return [won.isOpen, Hunt.getMe().stage];
  };
  b.state.me.of(fights).won = true;
  // Nothing was fought while the link was down, so there must be neither a result nor a message.
  expect([back(), b.lines]).toEqual([[false, STAGE], []]);
  expect(back(() => b.tap(b.hud.ui.btnChlg))).toEqual([true, STAGE + 1]);
  won.TurnOff();
  // The result was told of once already; a further break must not bring it up again.
  expect([back(), b.lines]).toEqual([[false, STAGE + 1], []]);
});
test.each([
  ['and was fought, is told how it ended', true, 0, [true, true]],
  ['in vain, is soon back where the heroes fight by themselves', false, 6000, [false, false]],
])('whoever asks for the next stage as the link breaks, %s', (_, arrives, later, open) => {
  const b = stageFight();
  const won = LayFZZOverride.getMe();
  const { write } = net;
  b.finish();
  b.cut(() => {
    // Here the request never reaches the server, so no fight exists to tell of, and the field
    // closes within the 6 seconds that follow.
    if (!arrives) net.write = () => {};
    b.tap(won.ui.btnConfirm);
    net.write = write;
  });
  b.settle();
  b.run(later);
  expect([b.field.isOpen, won.isOpen]).toEqual(open);
});
test('a record without rounds ends in its result, and a kind that nobody shows is dropped', () => {
  const b = stageFight();
  const logged = vi.spyOn(logger, 'error');
  b.sent();
  b.push('7.11', { ver: 1, insid: INS, newrounds: { rounds: [] } });
  b.settle();
  expect([b.asked(), logged.mock.calls.filter(([line]) => String(line).includes(`${INS}`)).length]).toEqual([['7.12', '7.12'], 1]); // the fight before ended with it
  // A record of an unknown kind must not even cause a question to the server.
  b.push('7.11', { ver: 1, insid: 5, newrounds: { rounds: [{}] } });
  b.settle();
  expect(b.sent()).toEqual([]);
});
test('loading ends though nothing answers', () => {
  const { loader } = device;
  // The device is shared between tests, so its loader has to be put back even if this one fails.
  onTestFinished(() => void set(device, { loader }));
  // Takes every request and never reports back, as if each file were stuck on its way.
  device.loader = set(new TestDevice().loader, { load: () => () => {} });
  const b = stageFight(true, [heroId(6002, 5)]); // nobody has seen him before
  // The fight has begun but its play is held up by the missing pictures; 12 seconds later it must
  // be ready without them.
  expect([b.field.m_Fighting, b.field.m_Ready2Play]).toEqual([true, false]);
  b.run(12_000);
  expect(b.field.m_Ready2Play).toBe(true);
});
test('the statistics count who did what; the total leaves out what the attackers lose, what heals and what statuses set off', () => {
  const lost = (tmpid: number, changehp: number) => ({ tmpid, changehp });
  // The action carries ten times the id of its unit: 10 and 110 are credited to units 1 and 11
  // below.
  const cast = (tmpid: number, ...effects: object[]) => ({
    tmpid: 10 * tmpid,
    castskills: { targets: effects.map((maineffect) => ({ maineffect })) },
  });
  // Unit 12 steps in for 11 and loses 7. That counts as taken by 12 and as damage of the one who
  // struck, not of the one guarded.
  const guards = (tmpid: number, ward: number) => ({ ...lost(tmpid, -7), effecttype: 1, attackertmpid: ward });
  const actions = [
    cast(1, lost(11, -100), guards(12, 11), { ...lost(12, -50), statuschange: { changeInfo: [{ statusid: 12, changehp: -30 }] } }),
    cast(11, lost(1, -40), lost(12, 25)),
  ];
  // Set off by a status, this costs unit 11 another 10 and 3. The 13 appear in the deeds but not
  // in the total.
  const poised = { tmpid: 1, statusactions: { actions: [cast(1, { ...lost(11, -10), elechangehp: -3 })] } };
  const carobjs = [1, 11, 12].map((tmpid) => ({ tmpid, isplayerteam: tmpid === 1 }));
  const record = recordOf({ ver: 1, carobjs, newrounds: { rounds: [{ statuseffects: [poised], allaction: { actions } }] } });
  // 100 + 7 + 50 + 30, the losses of the foes by direct action. The 40 lost by the player's side,
  // the 25 healed and the 13 from the status stay out.
  expect(CalTotDmg(record)).toBe(187);
  // Unit 1 has the 187 and the 13, so 200; unit 11 took 100 + 10 + 3, and unit 12 took 7 + 50 +
  // 30.
  expect([...deedsOf(record).values()]).toEqual([
    { damage: 200, healing: 0, taken: 40 },
    { damage: 40, healing: 25, taken: 113 },
    { damage: 0, healing: 0, taken: 87 },
  ]);
});
