/*
 * Checks the planner and the replay, first on 40 whole simulated fights, then on small hand-made
 * rounds. The first test plays each step through Replay and compares the health shown with the
 * record; the others only plan, mostly through steps or stepOf, and look at the cues without
 * playing them. The rows that sample adds when the module loads carry round delays, so expected
 * times can be added up by hand from them and the constants. Planning changes the Troops it is
 * given, so steps makes new ones for each call, while a fight of many rounds keeps the same ones.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { pbCardObjOnMap, pbSingleCardAction, pbSingleRound, pbSkillEffectDetail, pbStatusChangeDetail } from '#gen/net';
import { TblSkill, TplCardFeature } from '#gen/tables';
import { fight } from '#stand/fight/Fight';
import { sample } from '#stand/pack';
import '#stand/rows/heroes';
import '#stand/rows/statuses';
import { sides } from '#stand/fight/sides';
import { recordOf, toldOf } from '#test/fights';
import { BattleDmgDefine as Dmg } from '../../../define/BattleDefine.ts';
import { row } from '../../../tables/rows.ts';
import { logger } from '../../../utils/log/Logger.ts';
import type { Cue, CueName, Step } from './cues.ts';
import { made } from './made.ts';
import { Replay } from './Replay.ts';
import { stepsOf } from './rounds.ts';
import { Troops } from './troops.ts';

test('whatever the length of a frame, health ends each round as the record says, and the dead do nothing', () => {
  for (let seed = 1; seed <= 40; seed++) {
    const armies = sides(seed);
    if (seed % 2 === 0) for (const side of armies) side.lord = 0;
    const { carobjs, backobjs, rounds = [] } = recordOf(fight(...armies, { ins: 10001, seed }));
    const troops = new Troops(carobjs, backobjs);
    // Follows the cues, as told follows the record; both start from the cards' health, so units
    // that nobody touches agree as well.
    const shown = new Map([...carobjs, ...backobjs].map((card) => [card.tmpid, card.nowhp]));
    const told = new Map(shown);
    const replay = new Replay(
      (cue) => {
        // Applied before the check below, so a unit that fell in an earlier cue fails the test as
        // soon as it acts, unless a revival raised its health in between.
        if (cue.do === 'UpdateHP') shown.set(cue.who, cue.hp);
        const acts = cue.do === 'MoveAPlay' || cue.do === 'move2Target' || cue.do === 'MoveBefore';
        if (acts && !troops.get(cue.who)?.lord) expect(shown.get(cue.who), `${seed}: ${cue.who} ${cue.do}`).toBeGreaterThan(0);
      },
      () => {},
    );
    for (const [n, round] of rounds.entries()) {
      // The whole round is planned before its first cue plays, so troops already hold the health
      // of its end; the check above has to read shown instead.
      replay.play(stepsOf(round, n + 1, troops));
      // Frames go from 5 (seed 12) to 9905 (seed 11), so that one advance may have to cross many
      // cues.
      while (replay.running) replay.advance(5 + 900 * (seed % 12));
      for (const { tmpid, finalhp } of toldOf(round)) told.set(tmpid, finalhp);
      expect(shown, `${seed}: round ${n + 1}`).toEqual(told);
    }
  }
});

/**
 * With isRange the caster stays where he is; castMotion gives the cast its length. A row with
 * both, such as 902, plays the motion without running.
 */
const AFAR = { level: 1, isRange: 1 };
const NEAR = { level: 1, castMotion: 'attack' };
sample(
  TblSkill,
  { id: 901, ...NEAR },
  { id: 902, ...NEAR, ...AFAR, flyEff: '1_0_0', flyEffDelay: 100, flyT: 300 },
  { id: 903, ...AFAR, dmgDelay: '100|200|300', dotDmgs: '2000|3000|5000' },
  { id: 904, ...AFAR, infectionHit: 1, infectionDelay: '200|100' },
  { id: 905, ...NEAR, aoeType: 1 },
  { id: 906, ...NEAR, ...AFAR, isToggle: 1 },
  { id: 907, ...NEAR, infectionHit: 1, infectionDelay: '200|100' },
  { id: 908, ...AFAR, floatParam: '2_100_-50_300|0_0_0_200|1_150_0_200', shakeScreen: '90_10_100|0_5_50_20' },
  { id: 909, ...NEAR, ...AFAR, castWord: '_天雷', castEff: '1_0_0_0' },
  { id: 910, ...AFAR },
  { id: 77901, ...AFAR },
);
// The offset is put before the skill's digits: 77 and 901 give 77901, which has a row above, while
// 77902 has none.
sample(TplCardFeature, { id: 7, skillIDOff: 77 });
/** A motion takes this long where no row says otherwise; a slide, and the pause after an action. */
const MOTION = 400;
const SLIDE = 160;
/**
 * Written out, not imported, so that a changed pause in rounds.ts fails here.
 */
const GAP = 400;
const LORD = 9;
const unit = (tmpid: number, cardpos: number, more: Partial<pbCardObjOnMap> = {}) =>
  made.unit({ tmpid, cardpos, isplayerteam: tmpid < 10, maxhp: 5000, ...more });
const UNITS = [unit(1, 4), unit(2, 1), unit(LORD, -1), unit(11, 1), unit(12, 5), unit(13, 8), unit(14, 10)];
/**
 * Health is counted from a full 5000, so two hits on one unit both tell 4900 unless `more` gives
 * another finalhp.
 */
const result = (tmpid: number, changehp = -100, more: Partial<pbSkillEffectDetail> = {}) =>
  made.result({ tmpid, changehp, finalhp: 5000 + changehp, attackertmpid: 1, ...more });
const hit = (...told: Parameters<typeof result>) => made.target(result(...told));
const cast = (skill: number, ...targets: ReturnType<typeof hit>[]) => made.cast(1, [skill], targets);
/** The steps of a second round, without its opening. */
const steps = (actions: pbSingleCardAction[], more: Partial<pbSingleRound> = {}, units = UNITS) =>
  stepsOf(made.round(actions, more), 2, new Troops(units)).slice(1);
const stepOf = (...actions: pbSingleCardAction[]) => steps(actions)[0];
const of = <K extends CueName>(step: Step | undefined, name: K) => (step?.cues ?? []).filter((cue): cue is Cue & Cue<K> => cue.do === name);
const times = (step: Step | undefined, name: CueName) => of(step, name).map((cue) => cue.at);

test('up close, the caster runs from one to the next, and home after the last blow', () => {
  const step = stepOf(cast(901, hit(11), hit(12)));
  // The slide of 160 and the motion of 400 put the first blow at 560. The second run starts there
  // and strikes at 1120.
  const blow = SLIDE + MOTION;
  expect(of(step, 'move2Target').map((c) => c.spot.index)).toEqual([1, 5]);
  expect(times(step, 'move2Target')).toEqual([0, blow]);
  expect(times(step, 'ShowDmg')).toEqual([blow, 2 * blow]);
  expect(times(step, 'MoveBefore')).toEqual([2 * blow]);
  expect(step?.length).toBe(2 * blow + SLIDE + GAP);
});
// Times come sorted, not in the order of the targets. From afar each delay counts from the cast:
// the first target is struck at 200, the others at 100. Up close the chain adds up: 560 + 200 =
// 760, then 860 and 960.
test.each([
  ['a shot flies to whom it strikes', cast(902, hit(11), hit(12, -5, { damagemask: Dmg.BattleDmgDefine_ZHUANGTAI })), [800, 800]],
  ['a chain from afar takes the last delay for all that follow', cast(904, hit(11), hit(12), hit(13)), [100, 100, 200]],
  ['a chain up close goes on from one blow', cast(907, hit(11), hit(12), hit(13)), [760, 860, 960]],
  ['a splash waits for no blow', cast(901, hit(11), hit(12, -5, { effecttype: 8 })), [0, 560]],
  ['numbers over one head keep apart', cast(910, hit(11), hit(11), hit(11)), [0, 200, 400]],
])('%s', (_, action, expected) => expect(times(stepOf(action), 'ShowDmg')).toEqual(expected));

test('damage in parts rounds towards nothing, ends at the recorded health, and has its word once', () => {
  const step = stepOf(cast(903, hit(11, -1001, { damagemask: 1 | Dmg.BattleDmgDefine_Invaild_Ctrl })));
  // Of 1001 the parts are 200.2, 300.3 and 500.5. The numbers add up to only 1000, so the last
  // part must take its health from the record: 3999, not 4000.
  expect(of(step, 'ShowDmg').map((c) => c.change)).toEqual([-200, -300, -500]);
  expect(of(step, 'UpdateHP').map((c) => c.hp)).toEqual([4800, 4500, 3999]);
  expect([times(step, 'ShowDmg'), times(step, 'DrawFlyStr')]).toEqual([[100, 300, 600], [600]]);
});
test('health never goes back to what the record told earlier', () => {
  const thorny = (who: number, left: number) => made.target(result(who), result(1, -2500, { effecttype: 2, finalhp: left }));
  // The caster's 2500 is recorded first but due at 200, his 0 is due at 100. Played as they are,
  // the bar would rise again, so the older value is dropped.
  const step = stepOf(cast(904, thorny(11, 2500), thorny(12, 0))); // the second is struck sooner
  expect(of(step, 'UpdateHP').flatMap((c) => (c.who === 1 ? c.hp : []))).toEqual([0]);
});
test('an area skill aims at the column of the last whom it strikes', () => {
  // Unit 12 stands on slot 5, whose column is headed by 3; unit 11 on slot 1 would have given 0.
  expect(of(stepOf(cast(905, hit(11), hit(12))), 'move2Target').map((c) => c.spot)).toEqual([{ left: false, index: 3 }]);
});
test('a knock-up takes its script, the walk back and a pause; shakes follow each other', () => {
  const step = stepOf(cast(908, hit(11)));
  // The script's three parts last 300 + 200 + 200 = 700.
  expect(step?.length).toBe(700 + 300 + 500 + GAP);
  expect(of(step, 'Shake')).toMatchObject([
    { at: 0, x: 0, y: 10, ms: 100 },
    { at: 120, x: 5, y: 0, ms: 50 },
  ]);
});
test('only the first guard runs, to be there for the cast, and he comes home', () => {
  const guard = (who: number) => result(who, -70, { effecttype: 1, attackertmpid: 11 });
  const step = stepOf(cast(901, made.target(result(11), guard(12), guard(13))));
  expect(of(step, 'move2Target').map((c) => c.who)).toEqual([1, 12]);
  // The caster arrives at 160, and the guard sets out one slide before that, so both start at 0.
  expect(times(step, 'move2Target')).toEqual([0, 0]);
  expect(of(step, 'MoveBefore').at(-1)).toMatchObject({ who: 12, at: SLIDE + MOTION + 500 });
});
test("a lord's word is seen alone before his skill", () => {
  const step = stepOf(made.cast(LORD, [909], [hit(11)]));
  expect([times(step, 'DrawFlyWStr'), times(step, 'castEff')]).toEqual([[0], [1400]]);
});
test('what an action sets off plays before its caster goes home', () => {
  const linked = made.cast(2, [906], [hit(12)]);
  const all = steps([cast(901, hit(11)), linked, linked]);
  expect(all).toHaveLength(1);
  // Each linked cast starts where the one before it ends. The filter leaves out motions other than
  // the attack.
  expect(of(all[0], 'MoveAPlay').flatMap((c) => (c.motion === 'attack' ? c.at : []))).toEqual([160, 560, 960]);
  expect(times(all[0], 'MoveBefore')).toEqual([1360]);
});
test('somebody in a skin casts its skill where there is one', () => {
  const units = [unit(1, 4, { fashionTpl: row(TplCardFeature, 7) }), unit(11, 1)];
  // 77901 has neither motion nor flight, so only the pause is left; 902 falls back to its own row
  // with 400 + 100 + 300.
  expect([901, 902].map((skill) => steps([cast(skill, hit(11))], {}, units)[0]?.length)).toEqual([GAP, MOTION + 400 + GAP]);
});
test('a block tells of itself beside the hit, and counts once', () => {
  const step = stepOf(cast(902, hit(11, -100, { damagemask: 16 | 4 })));
  // The block carries a change of 0, which adds nothing to the total.
  expect(of(step, 'ShowDmg').map((c) => c.kind)).toEqual([16, 4]);
  expect(of(step, 'AddTotDmg').map((c) => c.amount)).toEqual([100]);
});
test('statuses: a death holds up the rest, a revival follows its death, an early end has no number', () => {
  const burn = (tmpid: number, more: Partial<pbStatusChangeDetail>) => made.change({ tmpid, statusid: 1, changehp: -5000, ...more });
  const changeInfo = [burn(11, {}), burn(12, { relive: 1, finalhp: 900 }), burn(13, { changetype: 3, changehp: -1, finalhp: 4999 })];
  const [step, triggered] = steps([], {
    statuseffects: [{ tmpid: 11, selfstatuschange: { changeInfo }, statusactions: { actions: [cast(910, hit(12))] } }],
  });
  // Unit 11's death takes 400. Unit 12 ends at 900, so it holds up nobody, and its 0 must come
  // before its 900 within the same moment.
  expect(of(step, 'UpdateHP').map((c) => `${c.at}: ${c.who} has ${c.hp}`)).toEqual([
    '0: 11 has 0',
    '400: 12 has 0',
    '400: 12 has 900',
    '400: 13 has 4999',
  ]);
  expect(of(step, 'ShowDmg').map((c) => c.who)).toEqual([11, 12, 12]);
  // Holds because steps plans a second round; in the first, triggered actions have no pause.
  expect(triggered?.length).toBe(GAP);
});
test('the last two digits of an energy change name the unit', () => {
  // 5012 % 100 names unit 12, and 5012 - 12 leaves the energy.
  const [opening] = stepsOf(made.round([], { xsenergychanges: [{ finalval: 5012 }] }), 1, new Troops(UNITS));
  expect(of(opening, 'UpdateEng')).toMatchObject([{ who: 12, energy: 5000 }]);
});
test('an assist hero takes the place of another, even if somebody has taken it before, and is struck there', () => {
  const take = (assisttmpid: number, replacetmpid: number) => made.action({ replaceinfo: { assisttmpid, replacetmpid } });
  const linked = made.cast(2, [906], [hit(11)]);
  // The linked cast joins the first replacement, so four actions make three steps. Unit 14 is
  // listed on slot 10 but is struck on 5, the slot of unit 12.
  const [comes, , struck] = steps([take(13, 12), linked, take(14, 12), cast(901, hit(14))]);
  expect([times(comes, 'ShowDmg'), comes?.length]).toEqual([[1500 + MOTION], 1500 + MOTION + GAP]); // what that sets off follows
  expect(of(struck, 'move2Target').map((c) => c.spot.index)).toEqual([5]);
});
test.each([
  ['an unknown skill', cast(999, hit(11, -700)), 4300],
  ['a linked skill without a leader', cast(906, hit(11, -700)), 4300],
  ['a caster whom nobody knows', made.cast(55, [901], [hit(11, -700)]), 4300],
  ['a target whom nobody knows', cast(901, hit(55), hit(55), hit(11, -700)), 4300],
  ['an unknown action', made.action({ tmpid: 1, actiontype: 7 }), undefined],
])('%s is logged once, and the bars follow the record', (_, action, hp) => {
  const logged = vi.spyOn(logger, 'error').mockImplementation(() => {});
  const step = stepOf(action);
  onTestFinished(() => logged.mockRestore());
  // Only lines with this prefix count, so other errors do not disturb the number. Unit 55 is
  // struck twice in one case and still gives one line.
  expect(logged.mock.calls.filter(([line]) => String(line).startsWith('fight record'))).toHaveLength(1);
  expect(of(step, 'EndStep')[0]?.all.find(({ who }) => who === 11)?.hp).toBe(hp);
});
