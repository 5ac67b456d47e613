import { isDeepStrictEqual } from 'node:util';
import { describe, expect, test, vi } from 'vitest';
import { GecaoTbl } from '#gen/tables';
import { CasualEnding, layers, ResUtils, row, set, setState } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { emit } from '../../../frame/hub.ts';
import './index.ts';
import { Block, Contacts, touches } from './boxes.ts';
import { Horde, Kind, type News, PropKind } from './Horde.ts';
import { horde } from './horde.stand.ts';
import { MgrGameCenter } from './MgrGameCenter.ts';
import { MgrGecaoEnter } from './MgrGecaoEnter.ts';
import { MgrGecaoGame } from './MgrGecaoGame.ts';

/**
 * Takes whole sides and degrees, where Block wants halves and radians. The id comes from the first
 * place and stays when the block is moved, so two blocks made at the same spot would share one.
 */
const at = (w: number, h: number, x: number, y: number, degrees = 0) => {
  const block = new Block(x * 1000 + y, w / 2, h / 2);
  block.put(x, y, (degrees * Math.PI) / 180);
  return block;
};
test('boxes touch by their true edges, however they lean', () => {
  const box = at(100, 100, 0, 0);
  // Half sides of 50 and 50 reach exactly 100, so edges that meet count as touching and one unit
  // more does not.
  expect([touches(box, at(100, 100, 100, 0)), touches(box, at(100, 100, 101, 0))]).toEqual([true, false]);
  // Along the diagonal the centres are 134.4 apart and the square reaches 70.7. Leaning by 45 the
  // other box turns its short half there, 35, and falls short at 105.7; leaning by -45 it turns
  // the long half, 70, and reaches 140.7.
  expect([touches(box, at(70, 140, 95, 95, 45)), touches(box, at(70, 140, 95, 95, -45))]).toEqual([false, true]);
});
test('a contact counts once, until the two have parted', () => {
  const [a, b] = [at(10, 10, 0, 0), at(10, 10, 5, 0)];
  const contacts = new Contacts();
  // The second step at 5 is still the same contact. At 50 the pair is not met, so end() forgets
  // it, and the return to 5 counts as new.
  const met = [5, 5, 50, 5].map((x) => {
    b.put(x, 0);
    contacts.begin();
    const meets = contacts.meet(a, b);
    contacts.end();
    return meets;
  });
  expect(met).toEqual([true, false, false, true]);
});

describe('a run', () => {
  // Foes are placed by hand unless a test asks otherwise: `more` is spread last and can override
  // the respawn of 0. Chance stays at 0.5, so runs repeat exactly.
  function begin(more: Partial<GecaoTbl> = {}, random = () => 0.5) {
    play(MgrGecaoEnter.getMe, horde);
    const told: News[] = [];
    const run = new Horde({ ...row(GecaoTbl, 1)!, respawn: 0, ...more }, (news) => told.push(news), random);
    /** A foe that stands still, so far to the right. */
    const foe = (x: number, kind = Kind.Minion, monster = 101) => {
      const one = run.randomEnm(kind, monster)!;
      set(one, { x, y: 0, speed: 0 });
      return one;
    };
    // Steps without any pull of the stick, so the hero is not steered away from the foes set
    // around him.
    const go = (ticks: number) => {
      for (let n = 0; n < ticks; n++) run.step(0, 0);
    };
    return { run, told, foe, go };
  }
  test('lets one more foe than its bound stand, and calls them each second', () => {
    const { run, go } = begin({ respawn: 3, max: 5, spd: 0 });
    const seen = [1, 60, 60].map((ticks) => {
      go(ticks);
      return run.foes.length;
    });
    // Three come at the first tick. A second later three more make 6, one above the bound of 5,
    // and after that no more are added.
    expect(seen).toEqual([3, 6, 6]);
  });
  test('blades kill whom they sweep, and who gets through costs health once', () => {
    const { run, foe, go, told } = begin({ hp: 2 });
    foe(150);
    go(130);
    // The foe at 150 dies on the blades and brings the 2 exp of a stage 1 minion; health is
    // untouched.
    expect([run.kills, run.exp, run.curHP]).toEqual([1, 2, 2]);
    // Without blades the next foe gets through. Health falls from 2 to 1 and stays there, although
    // 100 ticks pass.
    run.hero.blades = [];
    foe(60);
    go(100);
    expect([run.curHP, told]).toEqual([1, []]);
    foe(-60);
    go(2);
    expect([run.over, told]).toEqual([true, ['lost']]);
  });
  test('blades that meet break each other; the hero has his back after five seconds', () => {
    const { run, foe, go } = begin({ eLev: 1, hp: 99 });
    const elite = foe(330, Kind.Elite, 201);
    // One blade against the hero's one, so that a single clash leaves both sides with none.
    elite.blades = elite.blades.slice(0, 1);
    elite.blades[0]!.angle = -90;
    elite.atkSpd = 0;
    go(40);
    expect([run.hero.blades.length, elite.blades.length]).toEqual([0, 0]);
    // 300 ticks are the five seconds, at 60 ticks each.
    go(300);
    expect(run.hero.blades).toHaveLength(1);
  });
  test('each level that is reached calls its elite, the twentieth the boss, whose end wins', () => {
    const { run, foe, go, told } = begin({ hp: 999 });
    for (let n = 0; run.lev < 20 && n < 400; n++) {
      run.setProp(run.hero.x, run.hero.y, PropKind.Wisdom);
      // Foes are cleared before the step and not after it, so whatever the last step calls is
      // still there for the check below. The bound of 400 ends the loop if the level never gets to
      // 20.
      run.foes = [];
      go(1);
    }
    expect([run.lev, run.foes.at(-1)?.kind, told.includes('boss')]).toEqual([20, Kind.Boss, true]);
    // A boss without blades has nothing to break the hero's, so he falls to the sweep.
    foe(150, Kind.Boss, 301).blades = [];
    go(130);
    expect(told.at(-1)).toBe('won');
  });
  test('a barrel takes three blows and leaves something; haste lasts its time', () => {
    const { run, go } = begin({ eLev: 1 });
    run.setProp(150, 0);
    go(360);
    expect(run.props.map(({ kind }) => kind)).toEqual([PropKind.Fury]);
    run.setProp(0, 0, PropKind.Haste);
    go(1);
    // Haste lifts the stage's speed of 400 to 520, and eight seconds of ticks later it is 400
    // again.
    expect(run.speed).toBe(520);
    go(8 * 60);
    expect(run.speed).toBe(400);
  });
});

test('who falls tries again, and steers his hero until the boss is down', () => {
  let luck = 0;
  // Adding 0.618034 and keeping the fraction gives 0.618, 0.236, 0.854 and so on: well spread, yet
  // the same each time.
  vi.spyOn(Math, 'random').mockImplementation(() => (luck = (luck + 0.618034) % 1)); // the same run each time
  const p = play(MgrGecaoEnter.getMe, horde);
  const game = MgrGecaoGame.getMe();
  const end = CasualEnding.getMe();
  const tpl = row(GecaoTbl, 1)!;
  // Runs frames of 17 ms until `done` holds, 12,000 at most, which is about 204 seconds of play.
  // `frame` follows each step, and the expectation fails if the end never came.
  const until = (done: () => boolean, frame = () => {}) => {
    for (let n = 0; n < 12_000 && !done(); n++, frame()) p.step(17);
    expect(done()).toBe(true);
  };
  p.open(() => MgrGameCenter.getMe().TurnOn());
  // One point of health, so the first foe to get through ends the run.
  set(tpl, { hp: 1 });
  p.tap(p.ui.box0);
  const aside = new Set<number>();
  until(
    () => end.isOpen,
    () => {
      for (const box of game.ui.boxBg.children) {
        const figure = box.child('figure');
        // Distance on the stage between the middle of a figure and that of its box. The set keeps
        // each different value once, so a lone 0 means that no figure stood aside in any frame.
        if (figure) aside.add(Math.round(figure.toStage(figure.width / 2, 0)[0] - box.toStage(box.width / 2, 0)[0]));
      }
    },
  );
  expect([...aside]).toEqual([0]); // whichever way they face
  expect([game.isOpen, p.ui.box1.ui.imgSelectBox.visible]).toEqual([false, false]);
  p.step(1000);
  set(tpl, { hp: 9999 });
  p.tap(end.ui.btnRe);
  setState('normal'); // a lost link is back
  emit('ChangeState', 'normal');
  expect([layers.microGame.visible, layers.main.visible]).toEqual([true, false]);
  const effects = vi.spyOn(ResUtils, 'playSkEffect');
  const { boxBg } = game.ui;
  // The hero's walk shows in the field's own position, so it is compared before and after 100 ms.
  const moves = () => {
    const [x, y] = [boxBg.x, boxBg.y];
    p.step(100);
    return boxBg.x !== x || boxBg.y !== y;
  };
  let angle = 0;
  p.finger.down(375, 900);
  p.finger.move(435, 900);
  const runs = moves();
  p.finger.up();
  expect([runs, moves()]).toEqual([true, false]);
  p.finger.down(375, 900);
  until(
    () => end.isOpen,
    () => p.finger.move(375 + 60 * Math.cos((angle += 0.01)), 900 + 60 * Math.sin(angle)),
  );
  p.finger.up();
  p.settle();
  expect([game.isOpen, end.ui.btnRe.visible, p.state.best, p.ui.box1.ui.imgSelectBox.visible]).toEqual([false, false, 1, true]);
  expect([layers.main.visible, effects.mock.calls.filter(([, id]) => id === '19995').length]).toEqual([true, 1]);
}, 60_000);

test('a victory opens the next stage and a chest, also when the link broke at its end', () => {
  const p = play(MgrGecaoEnter.getMe, horde);
  p.open(() => MgrGameCenter.getMe().TurnOn());
  expect(p.ui.box1.ui.imgSelectBox.visible).toBe(false);
  p.mgr.succRet(1);
  p.settle();
  expect([p.state.best, p.ui.box1.ui.imgSelectBox.visible]).toEqual([1, true]);
  p.tap(p.ui.listTask.cell(0)?.ui.btnRwd);
  expect([p.state.claimed, p.lines]).toEqual([[1], ['领取成功']]);
  p.state.best = 0; // the server never heard of it
  p.mgr.succRet(2);
  p.settle();
  const won = ['28.187', { opttype: 2, nIndex: 2 }];
  const reports = () => p.sent().filter((one) => isDeepStrictEqual(one, won)).length;
  p.push('28.188', { maxLayer: 1 }); // who does not take it is not asked again and again
  expect(reports()).toBe(1);
  // Now stage 2 is the next one, so the report that goes out after entering again is taken and
  // raises best to 2.
  p.state.best = 1;
  p.enter();
  p.push('2.47');
  p.settle();
  expect([reports(), p.state.best]).toEqual([1, 2]);
  p.push('28.188', { maxLayer: 3, lvInfo: [{ nIndex: 2, isGive: 0 }] });
  expect(p.ui.listTask.array[1]?.can).toBe(false); // passed, but nothing waits there yet
});
