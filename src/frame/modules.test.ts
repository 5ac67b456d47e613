/*
 * Checks how the hub hands out notices frame by frame, and how modules start on top of it. The
 * device's time is a plain variable that the listeners themselves push forward, so a frame's time
 * runs out at an exact point. Hub, clock, time and the list of names heard begin afresh before
 * each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { deliver, emit, hub, listen, post } from './hub.ts';
import { CmnModuleLeader, SysBoost } from './modules.ts';
import { once } from './once.ts';

let time = 0;
let heard: string[] = [];
beforeEach(() => {
  hub.reset();
  clock.reset();
  time = 0;
  heard = [];
  device.now = () => time;
});
/** A listener that notes its name and takes its time. */
const slow =
  (who: string, ms = 0) =>
  () => {
    heard.push(who);
    time += ms;
  };
/** What is heard in one frame. */
const frame = () => {
  heard = [];
  deliver();
  return heard.join(' ');
};

test('a frame works off notices for 16.7 ms, the rest keeps its order', () => {
  listen('a', slow('a', 5));
  // Each hearing takes 5 ms. After three, 15 ms are gone, which still lets a fourth begin; at 20
  // ms the frame stops and leaves two.
  for (let n = 0; n < 6; n++) post('a');
  expect([frame(), frame(), frame()]).toEqual(['a a a a', 'a a', '']);
});

test('a slow listener puts off the others, but no later notice overtakes them', () => {
  listen('a', slow('a1', 40));
  listen('a', slow('a2'));
  const end = listen('a', slow('a3'));
  listen('b', slow('b'));
  post('a');
  post('b');
  const first = frame();
  // The notice is half delivered when a3 leaves, so its remainder reaches a2 alone, still ahead of
  // b.
  end();
  expect([first, frame()]).toEqual(['a1', 'a2 b']);
});

test('an event is heard at once, a notice sent meanwhile in its turn', () => {
  listen('a', () => {
    post('late');
    emit('event');
    heard.push('a');
  });
  for (const name of ['event', 'late', 'b']) listen(name, slow(name));
  post('a');
  post('b');
  expect(frame()).toBe('event a b late');
});

test('a listener that fails or comes twice leaves the others as they are', () => {
  const failed = vi.spyOn(hub, 'failed').mockReturnValue(undefined);
  const twice = slow('twice');
  listen('a', () => {
    throw new Error('x');
  });
  listen('a', twice);
  listen('a', twice);
  emit('a');
  expect(heard).toEqual(['twice']);
  expect(failed).toHaveBeenCalledOnce();
  failed.mockRestore();
});

class Leader extends CmnModuleLeader {
  override on = { LoadingStep0: () => heard.push(`${this.name} hears`) };
  constructor(readonly name: string) {
    super();
  }
  override InitLeader() {
    heard.push(`${this.name} starts`);
    // Sent while b does not exist yet. It waits for the frame that `clock.step(16)` brings, so b
    // hears it too.
    if (this.name === 'a') post('LoadingStep0');
  }
}
test('modules hear only once all have started, in their order', () => {
  SysBoost(['a', 'b'].map((name) => once(() => new Leader(name))));
  expect(heard).toEqual(['a starts', 'b starts']);
  clock.step(16);
  expect(heard.slice(2)).toEqual(['a hears', 'b hears']);
});
