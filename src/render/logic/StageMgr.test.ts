/*
 * Drives the panel stack through small panels made on the spot, and checks what lies on the float
 * layer, in which order, and who counts as open. The panels record their Opened and Closed calls,
 * which tells one that was closed from one merely set aside. Opening and closing take time on the
 * shared clock, so a test steps it to see the resting state, or looks earlier to catch a panel
 * half way.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fake } from '#test/play';
import { clock } from '../../engine/clock.ts';
import { layouts, type Placed } from '../../engine/layout.ts';
import { type Scene, scene } from '../../engine/scene.ts';
import { forgetAll } from '../../frame/once.ts';
import { MgrCmn } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import type { LayCfg } from './StageMgr.ts';
import { stageMgr } from './UIStage.ts';

const control = (name: string, kind = 'Box', more?: Partial<Placed>): Placed => ({ name, kind, at: [0, 0, 300, 60], ...more });
const kids: Record<string, Placed[]> = {
  whole: [control('imgAdptBg', 'Image')],
};
class Panel extends MgrCmn {
  heard: string[] = [];
  constructor(
    name: string,
    override cfg: LayCfg = {},
  ) {
    // Registered before scene(name) asks for it, and kept if the name already has one, so two
    // panels of one name come from the same layout.
    layouts.scenes[name] ??= { name, at: [0, 0, 600, 400], kids: kids[name] ?? [] };
    super(scene(name) as Scene<object>);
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
  // Fields and parameter properties are set only after super returns, so booting waits until cfg
  // and heard are in place.
  it.boot();
  return it;
};
const onFloat = () => layers.float.children.map((c) => ('layout' in c ? (c.layout as { name: string }).name : c.name));
const settle = () => clock.step(500);

beforeEach(() => {
  // The stack and the clock are shared, so panels or tweens left by one test would show up in the
  // next.
  stageMgr.reset();
  forgetAll();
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
  fake('s_ClanMgr', b);
  a.cfg = { ...a.cfg, beside: ['s_ClanMgr'] };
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
  // It counts as closed at once but stays on the layer until it has slid out; a tap on the shield
  // meanwhile must not close a.
  expect([b.isOpen, b.view?.mouseEnabled, b.view?.parent]).toEqual([false, false, layers.float]);
  stageMgr.ClickShield();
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
  // When c makes room, the whole layer is now set aside instead of closed, so a stays open though
  // it is not on the layer.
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

test('whoever was led away comes back as he left, unless he goes elsewhere by himself', () => {
  const [tasks, tip, arena, shop] = [make('a'), make('b', { free: true }), make('whole'), make('c')];
  tasks.TurnOn();
  tip.TurnOn();
  settle();
  stageMgr.leadTo(() => arena.TurnOn());
  settle();
  expect(onFloat()).toEqual(['shield', 'whole']);
  // Nobody led here, so nothing more is set aside: a and b, which waited for the arena, now wait
  // for the shop.
  shop.TurnOn(); // it takes the place of the arena
  settle();
  shop.TurnOff();
  settle();
  expect([onFloat(), tasks.heard]).toEqual([['a', 'shield', 'b'], ['opened']]);
  stageMgr.leadTo(() => arena.TurnOn());
  // Opening a waiting panel first turns off the arena, which brings a and b back; then a goes on
  // top.
  tasks.TurnOn(); // asked for while it waits
  settle();
  expect([onFloat(), arena.isOpen]).toEqual([['b', 'shield', 'a'], false]);
  stageMgr.leadTo(() => arena.TurnOn());
  // Without an opener there is nothing to come back from, so the waiting panels are turned off
  // too.
  stageMgr.CloseFloats();
  settle();
  expect([onFloat(), tasks.isOpen, tip.isOpen]).toEqual([[], false, false]);
});

test('who hides a panel lets it open again, when nobody else wants it hidden', () => {
  const a = make('a');
  const [one, two] = [{}, {}];
  a.TurnOn();
  a.HideByOrder(one, true);
  a.HideByOrder(two, true);
  // Orders count per object: one lets go, but two still holds.
  a.HideByOrder(one, false);
  expect(a.isOpen).toBe(false);
  a.HideByOrder(two, false);
  expect(a.isOpen).toBe(true);
});

test('a panel whose tweens a feature has cleared still comes to rest, and goes', () => {
  const a = make('a');
  a.TurnOn();
  // Removes the slide from the clock; the view must still reach its resting place.
  clock.stop(a.view!);
  settle();
  expect(a.view?.x).toBe(75);
  stageMgr.ClickShield();
  clock.stop(a.view!);
  settle();
  expect(onFloat()).toEqual([]);
});

test('a whole screen that closes while it is set aside gives the home screen back', () => {
  const HideByOrder = vi.fn();
  const whole = make('whole');
  fake('s_HDEntry', { HideByOrder });
  whole.TurnOn();
  settle();
  // Takes the view off the layer without telling its manager, so the panel is still open when
  // TurnOff comes.
  stageMgr.storeFloatsToStack();
  whole.TurnOff();
  expect(HideByOrder.mock.lastCall).toEqual([whole.view, false]);
});
