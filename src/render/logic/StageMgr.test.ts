import { beforeEach, expect, test, vi } from 'vitest';
import { fake } from '#test/play';
import { clock } from '../../engine/clock.ts';
import { layouts, type Placed } from '../../engine/layout.ts';
import { type Scene, scene } from '../../engine/scene.ts';
import { provide } from '../../frame/GlobalRef.ts';
import { forgetViews, MgrCmn } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import type { Place } from './RTNav.ts';
import { type LayCfg, stageMgr } from './StageMgr.ts';

const control = (name: string, kind = 'Box', more?: Partial<Placed>): Placed => ({ name, kind, at: [0, 0, 300, 60], ...more });
const kids: Record<string, Placed[]> = {
  whole: [control('imgAdptBg', 'Image')],
  window: [control('tabNav', 'Tab', { tabs: ['一', '二'] }), control('boxPage')],
};
class Panel extends MgrCmn {
  heard: string[] = [];
  constructor(
    name: string,
    override cfg: LayCfg = {},
    place?: Place,
  ) {
    layouts.scenes[name] ??= { name, at: [0, 0, 600, 400], kids: kids[name] ?? [] };
    super(scene(name) as Scene<object>, place);
  }
  override Opened() {
    this.heard.push('opened');
  }
  override Closed() {
    this.heard.push('closed');
  }
}
const make = (...args: ConstructorParameters<typeof Panel>) => {
  const it = new Panel(...args);
  it.boot();
  return it;
};
const onFloat = () => layers.float.children.map((c) => ('layout' in c ? (c.layout as { name: string }).name : c.name));
const settle = () => clock.step(500);

beforeEach(() => {
  stageMgr.reset();
  forgetViews();
  clock.reset();
});

test('a panel makes room for itself, but for those that stay, and the shield lies below the top one', () => {
  const [a, b, strict, free] = [make('a'), make('b'), make('c', { strict4Close: true }), make('d', { free: true })];
  a.TurnOn();
  strict.TurnOn();
  free.TurnOn();
  settle();
  expect(onFloat()).toEqual(['a', 'c', 'shield', 'd']);
  b.TurnOn();
  settle();
  expect(onFloat()).toEqual(['c', 'shield', 'b']);
  stageMgr.UnMutex(a, b);
  a.TurnOn();
  settle();
  expect(onFloat()).toEqual(['c', 'b', 'shield', 'a']);
  stageMgr.CloseLayInStack();
  settle();
  expect(onFloat()).toEqual(['c', 'shield', 'b']);
});

test('a closing panel answers no more taps, and the stack waits until it is gone', () => {
  const [a, b] = [make('a'), make('b', { free: true })];
  a.TurnOn();
  b.TurnOn();
  stageMgr.CloseLayInStack();
  expect(b.isOpen).toBe(true); // still sliding in
  settle();
  stageMgr.CloseLayInStack();
  expect([b.isOpen, b.view?.mouseEnabled, b.view?.parent]).toEqual([false, false, layers.float]);
  stageMgr.CloseLayInStack();
  expect(a.isOpen).toBe(true);
  settle();
  expect([b.view?.parent, a.isOpen]).toEqual([undefined, true]);
});

test('a panel that takes the whole screen hides the home screen while it is open', () => {
  const HideByOrder = vi.fn();
  fake('s_HDEntry', { HideByOrder });
  const whole = make('whole');
  whole.TurnOn();
  settle();
  whole.TurnOff();
  expect(HideByOrder.mock.calls.map(([, hide]) => hide)).toEqual([true, false]);
});

test('managers of one scene share its view, and the first one ends when the second takes it', () => {
  const [a, b] = [make('a'), make('a')];
  a.TurnOn();
  b.TurnOn();
  expect([a.view === b.view, a.isOpen, a.heard, b.isOpen]).toEqual([true, false, ['opened', 'closed'], true]);
});

test('panels set aside come back as they were, without those closed meanwhile', () => {
  const [a, b, c] = [make('a'), make('b', { free: true }), make('c')];
  a.TurnOn();
  b.TurnOn();
  settle();
  stageMgr.addWaitStoreItem(a.view!, true);
  c.TurnOn();
  settle();
  expect([onFloat(), a.isOpen]).toEqual([['shield', 'c'], true]);
  c.TurnOff();
  b.TurnOff();
  settle();
  stageMgr.ReOpenFloats();
  expect(onFloat()).toEqual(['shield', 'a']);
});

test('who hides a panel lets it open again, when nobody else wants it hidden', () => {
  const a = make('a'),
    [one, two] = [{}, {}];
  a.TurnOn();
  a.HideByOrder(one, true);
  a.HideByOrder(two, true);
  a.HideByOrder(one, false);
  expect(a.isOpen).toBe(false);
  a.HideByOrder(two, false);
  expect(a.isOpen).toBe(true);
});

declare module '#refs' {
  interface Slots {
    testWindow: MgrCmn;
  }
}
test('pages open in their window, one at a time, and end with it', () => {
  const father = make('window'),
    place = { father: 'testWindow', box: 'boxPage', bar: 'tabNav' } as const;
  const end = provide('testWindow', () => father);
  const [first, second] = [make('p1', {}, { ...place, index: 0 }), make('p2', {}, { ...place, index: 1 })];
  const open = () => [father.isOpen, first.isOpen, second.isOpen];
  second.TurnOn();
  expect(open()).toEqual([true, false, true]);
  father.TurnOff();
  expect(open()).toEqual([false, false, false]);
  father.TurnOn();
  expect(open()).toEqual([true, true, false]);
  const bar = (father.ui as { tabNav: { selectedIndex: number } }).tabNav;
  vi.spyOn(second, 'CanOpen').mockReturnValue(false);
  bar.selectedIndex = 1;
  expect([open(), bar.selectedIndex]).toEqual([[true, true, false], 0]);
  end();
});
