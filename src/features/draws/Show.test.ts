/*
 * Checks that prizes are handed over exactly once however a scene ends, that draws are held back
 * meanwhile, and where a light stops. `shown` opens a small window and replaces `LayGotEasy`, so
 * that `prizes` lists what each call to it was given.
 */
import { expect, test, vi } from 'vitest';
import { xianshizi14UI } from '#gen/ui';
import { LT, MgrCmn, once } from '#kit';
import '#stand/rows/index';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import { runLight, type Scene, Show } from './Show.ts';

class Window extends MgrCmn<xianshizi14UI> {
  static getMe = once(() => new Window(xianshizi14UI));
  show = new Show(this);
}
function shown() {
  const OpenLay = vi.fn();
  const p = play(Window.getMe, player);
  fake('LayGotEasy', { OpenLay });
  p.open();
  return { ...p, prizes: () => OpenLay.mock.calls.map(([won]) => won) };
}
const A = { id: 400_101, cnt: 1 };
const B = { id: 400_102, cnt: 2 };

test.each<[string, Scene | undefined, (p: ReturnType<typeof shown>) => void]>([
  ['is over', (over) => over(), () => {}],
  ['is skipped', undefined, () => {}],
  ['never ends', () => {}, ({ step }) => step(20_000)],
  ['loses its window', () => {}, ({ mgr }) => mgr.TurnOff()],
])('a show that %s ends in its prizes, once, and the next draw is free to go', (_, scene, then) => {
  const p = shown();
  p.mgr.show.play([A], scene);
  then(p);
  // Runs past the time limit of a scene, so that a second ending would show up as a second list of
  // prizes.
  p.step(20_000);
  expect([p.prizes(), p.mgr.show.runs]).toEqual([[[A]], false]);
});

test('while one draw is shown no other goes out; what comes all the same is shown with it', () => {
  const p = shown();
  const { show } = p.mgr;
  let over = () => {};
  show.play([A], (end) => {
    over = end;
  });
  show.ask('28.49', {});
  show.play([B]);
  expect([p.sent(), p.lines, p.prizes()]).toEqual([[], [LT('正在抽奖中，请稍候')], []]);
  over();
  expect(p.prizes()).toEqual([[A, B]]);
});

// A stop needs at least cells + 2 steps: of 16 cells, cell 1 is reached at step 2 and again at 18,
// which is enough; cell 0 at 17 is too early, so it takes 33. A goal outside the ring stops at
// once.
test.each([
  [16, 1, 18],
  [16, 0, 33],
  [1, 0, 3],
  [4, 7, 0],
])('of %i cells a light that is to stop on %i reaches %i', (cells, goal, reached) => {
  const p = shown();
  const light = vi.fn();
  const stopped = vi.fn();
  runLight(p.mgr, { cells, goal, pace: () => 60, light }, stopped);
  for (let n = 0; n < 200; n++) p.step();
  // Where the light never ran there is no last call, so the goal stands in for it.
  expect([light.mock.calls.length, light.mock.lastCall?.[0] ?? goal, stopped.mock.calls.length]).toEqual([reached, goal, 1]);
});
