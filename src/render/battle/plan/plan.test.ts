/*
 * Checks the plan of a fight from two ends. The first test runs whole simulated fights through
 * `stepsOf` and `Replay` and compares the bars that the cues leave with the record. The others
 * build small rounds by hand from `unit`, `hit` and `cast`, let `planned` turn them into steps,
 * and pick cues by name with `of` to compare times and values. They rest on the sample rows below
 * and on the times set in the plan: 160 ms for a run, 400 for a motion and 400 of pause after an
 * action.
 */
import type { pbCardObjOnMap, pbSingleRound, pbSkillEffectDetail } from '#gen/net';
import { TblSkill, TplCardFeature } from '#gen/tables';
import { fight } from '#stand/fight/Fight';
import { sample } from '#stand/pack';
import '#stand/rows/heroes';
import '#stand/rows/statuses';
import { expect, test } from 'vitest';
import { recordOf, sides } from '#test/fights';
import type { Cue, CueKinds, CueName } from './cues.ts';
import { Replay } from './Replay.ts';
import { stepsOf } from './rounds.ts';
import { Troops } from './troops.ts';

type Values = { hp?: number; shield?: number; energy?: number };

// `shown` holds only what cues have said and `told` what the record says, so a cue that is missing
// or late shows up as a difference. One `Troops` serves the whole fight, because each round is
// planned from what the one before it left.
test('whatever the speed, the bars end each round as the record says, and the dead do nothing', () => {
  for (let seed = 1; seed <= 25; seed++) {
    const { carobjs, rounds = [] } = recordOf(fight(...sides(seed), { ins: 10001, seed })),
      troops = new Troops(carobjs),
      shown = new Map<number, Values>(carobjs.map((c) => [c.tmpid, { hp: c.nowhp, shield: 0, energy: c.xsenergy }])),
      told = new Map(carobjs.map((c) => [c.tmpid, c.nowhp])),
      replay = new Replay(
        (cue) => {
          if (cue.do === 'values') Object.assign(shown.get(cue.who)!, cue);
          if (cue.do === 'settle') for (const v of cue.all) Object.assign(shown.get(v.who)!, v);
          const acts = cue.do === 'act' || cue.do === 'run' || cue.do === 'home';
          // Lords are left out; for others a motion, a run or a way home is wrong once their bar
          // is at 0.
          if (acts && !troops.get(cue.who)?.lord) expect(shown.get(cue.who)?.hp, `${seed}: ${cue.who} ${cue.do}`).toBeGreaterThan(0);
        },
        () => {},
      );
    for (const [n, round] of rounds.entries()) {
      replay.play(stepsOf(round, n + 1, troops));
      // The frame length depends on the seed: 5 ms for seeds 12 and 24, up to 995 ms for 11 and
      // 23, so long frames have to play many cues at once. The limit on frames stops a replay that
      // would not end.
      for (let frames = 0; replay.running && frames < 100_000; frames++) replay.advance(5 + 90 * (seed % 12));
      for (const [unit, hp] of hpAfter(round)) told.set(unit, hp);
      // Goes over everybody, also those whom this round did not name, so a bar that changed
      // without reason is found too.
      for (const [unit, hp] of told) expect(shown.get(unit)?.hp, `${seed}: round ${n + 1}, unit ${unit}`).toBe(hp);
    }
  }
});
/** The last that a round says of everybody. */
function hpAfter({ statuseffects, allaction }: pbSingleRound) {
  const changes = statuseffects.flatMap((s) => s.selfstatuschange?.changeInfo ?? []).filter((c) => c.changehp),
    results = (allaction?.actions ?? []).flatMap((a) =>
      (a.castskills?.targets ?? []).flatMap((t) => (t.maineffect ? [t.maineffect, ...t.specialeffects] : t.specialeffects)),
    );
  // Statuses stand before actions, in the order in which `stepsOf` plays them. The caller writes
  // them into a map one by one, so the last value for a unit counts.
  return [...changes, ...results].map((c) => [c.tmpid, c.finalhp] as const);
}

// 77901 is 901 for somebody whose skin has the offset 77. It has no motion, so its length tells it
// apart from 901; there is no such row for 902.
sample(
  TblSkill,
  { id: 901, level: 1, castMotion: 'attack' },
  { id: 902, level: 1, castMotion: 'attack', isRange: 1, flyEff: '1_0_0', flyEffDelay: 100, flyT: 300 },
  { id: 903, level: 1, isRange: 1, dmgDelay: '100|200|300', dotDmgs: '2000|3000|5000' },
  { id: 904, level: 1, isRange: 1, infectionHit: 1, infectionDelay: '200|100' },
  { id: 905, level: 1, aoeType: 1, castMotion: 'attack' },
  { id: 906, level: 1, isToggle: 1, isRange: 1, castMotion: 'attack' },
  { id: 77901, level: 1, isRange: 1 },
);
sample(TplCardFeature, { id: 7, skillIDOff: 77 });
/** One motion takes this long where no row says otherwise. */
const MOTION = 400;
/**
 * Ids below 10 are on the player's team, so units 11 to 13 of the tests are the other side.
 */
const unit = (tmpid: number, cardpos: number, more: Partial<pbCardObjOnMap> = {}) =>
  ({ tmpid, cardpos, isplayerteam: tmpid < 10, nowhp: 5000, maxhp: 5000, feature: [], xsenergy: 0, ...more }) as unknown as pbCardObjOnMap;
/**
 * The final health counts from 5000 each time, so several hits on one unit do not add up unless
 * `more` says so.
 */
const hit = (tmpid: number, changehp = -100, more: Partial<pbSkillEffectDetail> = {}) => ({
  maineffect: { tmpid, changehp, finalhp: 5000 + changehp, damagemask: 1, attackertmpid: 1, effecttype: 0, ...more } as pbSkillEffectDetail,
  specialeffects: [] as pbSkillEffectDetail[],
});
type Target = ReturnType<typeof hit>;
const cast = (skillid: number, targets: Target[], tmpid = 1) => ({
  tmpid,
  actiontype: 0,
  bothtili: 0,
  xsenergyfinal: 0,
  castskills: { skillid, skilllv: 1, targets },
});
/** Cues of the actions of a round, without what frames it. */
function planned(actions: ReturnType<typeof cast>[], units = [unit(1, 4), unit(2, 1), unit(11, 1), unit(12, 5), unit(13, 8)]) {
  // Round 2, because in the first round some steps have no pause after them. The first step only
  // opens the round and is cut off.
  const round = { statuseffects: [], xsenergychanges: [], allaction: { actions } } as unknown as pbSingleRound;
  return stepsOf(round, 2, new Troops(units)).slice(1);
}
const of = <K extends CueName>(cues: readonly Cue[] | undefined, name: K) =>
  (cues ?? []).filter((c) => c.do === name) as unknown as ({ at: number } & CueKinds[K])[];

test('up close, the caster runs from one to the next, and home after the last blow', () => {
  const [step] = planned([cast(901, [hit(11), hit(12)])]),
    cues = step?.cues;
  // A run of 160 and a motion of 400 put the first blow at 560. The second run starts there, and
  // its blow lands at 1120.
  expect(of(cues, 'run').map((c) => [c.at, c.spot.index])).toEqual([
    [0, 1],
    [160 + MOTION, 5],
  ]);
  expect(of(cues, 'number').map((c) => [c.at, c.who])).toEqual([
    [160 + MOTION, 11],
    [2 * (160 + MOTION), 12],
  ]);
  expect(of(cues, 'home').map((c) => c.at)).toEqual([2 * (160 + MOTION)]);
  // 1120 for both blows, 160 for the way home and 400 of pause make 1680.
  expect(step?.length).toBe(2 * (160 + MOTION) + 160 + 400);
});
test('a shot flies to whom it strikes, and takes its time', () => {
  // The second target has a mask that is no direct injury, so no shot flies to it.
  const [step] = planned([cast(902, [hit(11), hit(12, 0, { damagemask: 1 << 20 })])]);
  expect(of(step?.cues, 'fly').map((c) => [c.at, c.to])).toEqual([[MOTION + 100, 11]]);
  expect(of(step?.cues, 'number')[0]?.at).toBe(MOTION + 400);
});
test('damage in parts adds up, and rounds towards nothing', () => {
  const [step] = planned([cast(903, [hit(11, -1001)])]);
  expect(of(step?.cues, 'number').map((c) => [c.at, c.change])).toEqual([
    [100, -200],
    [300, -300],
    [600, -500],
  ]);
  // Shares of 20, 30 and 50 percent give 200, 300 and 500 after rounding, 1000 in all. The last
  // value is still 3999, since it comes from the record and not from the sum.
  expect(
    of(step?.cues, 'values')
      .filter((v) => v.who === 11)
      .map((v) => v.hp),
  ).toEqual([4800, 4500, 3999]);
});
test('a hit that goes from one to the next takes its delays, the last one for all that follow', () => {
  const [step] = planned([cast(904, [hit(11), hit(12), hit(13)])]);
  // Each delay counts from the same cast, so the first target, with 200, is the last to show its
  // number.
  expect(of(step?.cues, 'number').map((c) => c.at)).toEqual([200, 100, 100].sort());
});
test('an area skill aims at the column of the last whom it strikes', () => {
  const [step] = planned([cast(905, [hit(11), hit(12)])]);
  // Unit 12 stands at index 5, whose column has its front at 3. Unit 11 at index 1 would have
  // given 0.
  expect(of(step?.cues, 'run').map((c) => c.spot)).toEqual([{ left: false, index: 3 }]);
});
test('what an action sets off plays before it ends; nothing does without one', () => {
  // The first 906 has no action before it and is dropped. The two of unit 2 hang on the 901 and
  // follow its blow at 560, each 400 long, so unit 1 goes home only at 1360.
  const steps = planned([cast(906, [hit(11)]), cast(901, [hit(11)]), cast(906, [hit(12)], 2), cast(906, [hit(12)], 2)]);
  expect(steps).toHaveLength(1);
  const { cues = [] } = steps[0] ?? {};
  expect(
    of(cues, 'act')
      .filter((c) => c.motion === 'attack')
      .map((c) => [c.who, c.at]),
  ).toEqual([
    [1, 160],
    [2, 560],
    [2, 960],
  ]);
  expect(of(cues, 'home').map((c) => c.at)).toEqual([1360]);
});
test('numbers over one head keep apart', () => {
  const [step] = planned([cast(902, [hit(11), hit(11), hit(11)])]);
  // The shots land together at 800; the plan moves the second and third number on by 200 each.
  expect(of(step?.cues, 'number').map((c) => c.at - 800)).toEqual([0, 200, 400]);
});
test('somebody in a skin casts its skill where there is one', () => {
  const fashionTpl = { skillIDOff: 77 } as unknown as TplCardFeature,
    units = [unit(1, 4, { fashionTpl }), unit(11, 1)];
  // Only the pause is left, as 77901 has no motion. The next line falls back to 902: 400 of
  // motion, 100 of delay and 300 of flight, then the pause.
  expect(planned([cast(901, [hit(11)])], units)[0]?.length).toBe(400);
  expect(planned([cast(902, [hit(11)])], units)[0]?.length).toBe(MOTION + 800);
});
test('a block tells of itself beside the hit, and counts once', () => {
  const [step] = planned([cast(902, [hit(11, -100, { damagemask: 16 | 4 })])]);
  // Both kinds get a number, but only the plain one carries the 100, so `damage` comes once.
  expect(of(step?.cues, 'number').map((c) => c.kind)).toEqual([16, 4]);
  expect(of(step?.cues, 'damage').map((c) => c.amount)).toEqual([100]);
});
test('an unknown skill shows nothing but what it left', () => {
  const [step] = planned([cast(999, [hit(11, -700)])]);
  expect(of(step?.cues, 'settle')[0]?.all).toMatchObject([{ who: 11, hp: 4300 }]);
});
