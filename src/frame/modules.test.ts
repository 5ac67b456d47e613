import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { deliver, emit, hub, listen, post } from './hub.ts';
import { CmnModuleLeader, SysBoost } from './modules.ts';

let time = 0,
  heard: string[] = [];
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
  const failed = vi.spyOn(hub, 'failed').mockReturnValue(undefined),
    twice = slow('twice');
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

test('modules hear only once all have started, and are updated every 30 ms', () => {
  class Leader extends CmnModuleLeader {
    override on = { LoadingStep0: slow('notice') };
    override InitLeader() {
      heard.push('start');
      post('LoadingStep0');
    }
    override update() {
      heard.push('update');
    }
  }
  SysBoost([() => boot(new Leader()), () => boot(new Leader())]);
  expect(heard).toEqual(['start', 'start']);
  clock.step(16);
  expect(heard.slice(2)).toEqual(['notice', 'notice', 'notice', 'notice']);
  clock.step(16);
  expect(heard.slice(6)).toEqual(['update', 'update']);
});
const boot = (leader: CmnModuleLeader) => {
  leader.boot();
  return leader;
};
