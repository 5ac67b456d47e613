import { expect, onTestFinished, test, vi } from 'vitest';
import { TblAutoHunting, TblIns, TblInsMon, TblMonster, TplSkipBattle } from '#gen/tables';
import { combatTimer, device, GlobalRef, type Panel, send } from '#kit';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import { TestDevice } from '#test/device';
import { fake, start } from '#test/play';
import '#stand/rows/statuses';
import { FightLay } from '../idle/FightLay.ts';
import { Hunt } from '../idle/Hunt.ts';
import { adventure } from '../idle/idle.stand.ts';
import { CalTotDmg, deedsOf } from '../results/damage.ts';
import './index.ts';
import '../idle/index.ts';
import '../results/index.ts';
import { LayFZZOverride } from '../idle/LayFZZOverride.ts';
import { ManagerAutoHunting } from '../idle/ManagerAutoHunting.ts';
import { MgrGuaJi } from '../idle/MgrGuaJi.ts';
import { LayFightFail } from '../results/LayFightFail.ts';
import { MgrFightRec } from './MgrFightRec.ts';

/** Far from the stages of the sample world. */
const INS = 990001,
  STAGE = 1,
  MONSTER = 1999001;
sample(TblMonster, { id: MONSTER, name: '稻草人', attrs: '1_60000|2_40|3_20|4_10', level: 5, skills: '10011_1' });
sample(TblIns, { id: INS, name: '校场_1', mapActType: 1, combatType: 1, maxRound: 12 });
// The stage row points to this battlefield, and the battlefield names the monster twice; hence the
// two foes that the first test counts.
sample(TblInsMon, { id: INS, monInfo: `${MONSTER}_0|${MONSTER}_1` });
sample(TplSkipBattle, { id: 1, priv: 1 });
sample(TblAutoHunting, { id: STAGE, insID: INS, dmgSec: '50_80', bossChlgLev: 1 });

const HEROES = [heroId(1001, 5), heroId(1003, 5), heroId(1004, 4), heroId(2003, 5)];
function battle(heroes = HEROES) {
  const p = start(adventure),
    field = FightLay.getMe(),
    hud = MgrGuaJi.getMe(),
    /** As the bar at the foot of the screen does it. */
    Turn2Combat = vi.fn((panel: Panel | undefined = GlobalRef.s_Guaji) => {
      for (const shown of [panel, hud]) shown?.TurnOn();
    }),
    Change2Home = vi.fn(() => {
      for (const panel of [GlobalRef.s_Guaji, field, hud]) panel?.TurnOff();
    }),
    run = (ms: number, frame = 50) => {
      // Time passes in whole frames: `run(500)` makes ten steps of 50 ms, and `run(90_000, 100)`
      // makes 900 of 100 ms.
      for (let t = 0; t < ms; t += frame) p.step(frame);
    };
  fake('s_FunEntry', { Turn2Combat, Change2Home, HomeMode: false });
  fake('s_Fight5', { TurnOn: () => true, TurnOff: () => {} });
  // These are built before `enter`, so that they exist when the first messages of the session
  // arrive.
  for (const get of [Hunt, MgrFightRec, ManagerAutoHunting, LayFZZOverride, LayFightFail]) get.getMe();
  for (const id of heroes) p.player.recruit(id, { lev: 40 });
  p.enter();
  p.settle();
  return { ...p, field, hud, run, Turn2Combat, Change2Home };
}
/**
 * Values of `nIndex` in the `9.9` command; the tests expect a victory after the first and a defeat
 * after the second.
 */
const WINS = 171,
  LOSES = 172;
/** From the stage's button to the fight on the screen. */
function stageFight(command = WINS, heroes = HEROES) {
  const b = battle(heroes);
  // The outcome has to be ordered before the tap on `btnChlg`, which starts the fight.
  send('9.9', { nIndex: command, szinput: '' });
  b.Turn2Combat();
  b.settle();
  b.tap(b.hud.ui.btnChlg);
  b.run(500);
  return b;
}
/**
 * Units of both sides with health left; a field without a `Dic` gives an empty list.
 */
const standing = ({ field }: ReturnType<typeof battle>) => [...(field.Dic?.values() ?? [])].filter((slot) => (slot.cret?.curHP ?? 0) > 0);

test('a stage is fought to its end, won, and the next one follows on the same field', () => {
  const b = stageFight();
  expect([b.field.isOpen, b.field.m_Fighting, standing(b).filter((s) => s.isFoe).length]).toEqual([true, true, 2]);
  b.run(90_000, 100);
  const won = LayFZZOverride.getMe();
  expect([b.field.m_Fighting, won.isOpen, Hunt.getMe().stage]).toEqual([false, true, STAGE + 1]);
  // Drops the messages of the fight itself, so that the next `sent` holds only what the confirm
  // button caused.
  b.sent();
  b.tap(won.ui.btnConfirm);
  expect(b.sent().map(([cmd]) => cmd)).toEqual(['7.14']);
  expect([won.isOpen, b.field.isOpen]).toEqual([false, true]);
});
test('whoever skips sees the end at once; whoever loses reads how to do better', () => {
  const b = stageFight(LOSES);
  b.tap(b.hud.ui.btnSkip);
  // No time is run between the tap and this check: skipping must end the fight at once, and a
  // defeat leaves the stage where it was.
  expect([b.field.m_Fighting, LayFightFail.getMe().isOpen, Hunt.getMe().stage]).toEqual([false, true, STAGE]);
  b.tap(LayFightFail.getMe().ui.btnConfirm);
  expect(ManagerAutoHunting.getMe().isOpen).toBe(true);
});
test('a pause holds everything, and ends with the battle', () => {
  const b = stageFight();
  b.run(3000);
  // A snapshot of the round and of each survivor's place and health; if anything moved during the
  // pause, the two snapshots would differ.
  const at = () => [b.field.NowRound, ...standing(b).map((s) => [s.root.x, s.cret?.curHP])];
  b.tap(b.hud.ui.btnPause);
  const before = at();
  b.run(20_000);
  expect(at()).toEqual(before);
  b.tap(b.hud.ui.btnClose);
  // The timer is shared beyond this one battle, so closing must not leave it paused.
  expect(combatTimer.paused).toBe(false);
});
test('a fight goes on while nobody looks, and is there again for who comes back', () => {
  const b = stageFight();
  b.run(4000);
  b.field.TurnOff();
  b.run(2000);
  b.field.TurnOn();
  expect([b.field.m_Fighting, b.field.NowRound > 0]).toEqual([true, true]);
  b.run(90_000, 100);
  expect(LayFZZOverride.getMe().isOpen).toBe(true);
});
test('a record without rounds ends in its result, and a kind that nobody shows is dropped', () => {
  const b = stageFight();
  b.sent();
  b.push('7.11', { ver: 1, insid: INS, newrounds: { rounds: [] } });
  b.settle();
  // One `7.12` belongs to the empty record and one to the running fight that it replaced.
  expect(b.sent().filter(([cmd]) => cmd === '7.12')).toHaveLength(2); // the fight before ended with it
  // No field shows this battlefield's kind, so not even a `7.12` may go out for it.
  b.push('7.11', { ver: 1, insid: 5, newrounds: { rounds: [{}] } });
  b.settle();
  expect(b.sent()).toEqual([]);
});
test('loading ends though nothing answers', () => {
  const { loader } = device;
  // The device is shared by all tests here, so the real loader is put back even if this one fails.
  onTestFinished(() => void Object.assign(device, { loader }));
  // This `load` never calls back, so only the time limit in `FightRes` can end the loading.
  device.loader = Object.assign(new TestDevice().loader, { load: () => () => {} });
  const b = stageFight(WINS, [heroId(7002, 5)]); // nobody has seen him before
  expect([b.field.m_Fighting, b.field.m_Ready2Play]).toEqual([true, false]);
  // `stageFight` has already run 500 ms, so these 12 seconds surely reach the limit of 12,000 ms.
  b.run(12_000);
  expect(b.field.m_Ready2Play).toBe(true);
});
test('on the idle stage wave follows wave, and the chest is claimed', () => {
  const b = battle(),
    idle = ManagerAutoHunting.getMe();
  b.Turn2Combat();
  b.settle();
  b.run(40_000);
  expect(idle.isOpen).toBe(true);
  // Read before the claim: waves on the idle stage must not have moved the stage on.
  const { stage } = Hunt.getMe();
  b.sent();
  b.hud.ChkEng();
  b.settle();
  expect([stage, b.sent().map(([cmd]) => cmd), Hunt.getMe().elapsed]).toEqual([STAGE, ['7.14'], 0]);
});
test('who did what is told by the record', () => {
  const b = stageFight();
  b.run(100);
  const record = b.field.m_LastFight!,
    deeds = [...deedsOf(record).values()],
    foes = record.carobjs.filter((c) => !c.isplayerteam);
  // The total counts what the foes took, not what the player's own side lost; a foe without an
  // entry adds 0.
  expect(CalTotDmg(record)).toBe(foes.reduce((n, c) => n + (deedsOf(record).get(c.tmpid)?.taken ?? 0), 0));
  expect(deeds.some((d) => d.damage > 0)).toBe(true);
});
