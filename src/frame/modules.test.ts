import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '../engine/clock.ts';
import { device } from '../engine/device.ts';
import { FrameImpl } from './FrameImpl.ts';
import { deliver, emit, hub, listen, post } from './hub.ts';
import { CmnModuleLeader, type ModuleHeader } from './modules.ts';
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
    if (this.name === 'a') post('LoadingStep0');
  }
  override update() {
    heard.push(this.name);
  }
}
/** A module of that name, which is also its totem. */
const entry = (name: string, ...m_Requires: string[]): ModuleHeader => ({
  m_SymbStr: name,
  m_Name: name,
  m_Totem: name,
  m_Requires,
  m_Activator: { start: (context) => context.addBundle(once(() => new Leader(name))()) },
});
const during = (ms: number) => {
  heard = [];
  clock.step(ms);
  return heard.join(', ');
};

test('modules hear only once all have started, and are updated every 30 ms while they and the frame run', () => {
  const frame = new FrameImpl();
  frame.SysBoost({ first: 'a', entries: [entry('a', 'b'), entry('b'), entry('b')] });
  expect([heard.join(', '), during(16), during(16)]).toEqual(['a starts, b starts', 'a hears, b hears', 'a, b']);
  frame.suspend();
  post('LoadingStep0');
  expect(during(100)).toBe('');
  frame.resume();
  frame.resume();
  frame.m_TotemMgr.m_Leaders.get('a')?.leader.die();
  expect([during(30), [...frame.m_TotemMgr.m_Leaders.keys()]]).toEqual(['a hears, b hears, b', ['b']]);
});

test('while a module of the table is missing, nobody hears and nobody is updated', () => {
  new FrameImpl().SysBoost({ first: 'a', entries: [entry('a'), { ...entry('b'), m_Activator: { start() {} } }] });
  expect(during(100)).toBe('');
});

test.each([
  ['no module to open the game', 'x', entry('a'), '启动模块未指定'],
  ['a requirement that nobody meets', 'a', entry('a', 'b'), 'a requires b'],
])('a table with %s starts nothing', (_, first, only, fault) => {
  expect(() => new FrameImpl().SysBoost({ first, entries: [only] })).toThrow(fault);
  expect(heard).toEqual([]);
});
