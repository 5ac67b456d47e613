/*
 * Drives the panel stack through small fake windows and checks which views stand on the float
 * layer, and in which order. Panels get a made-up layout and a manager that records its callbacks;
 * nothing moves until a test steps the clock. The stack, the clock and the memoised values are
 * shared by the module, so they are cleared before each test. Fixed scenarios come first, then a
 * long pseudo-random run that looks for orders nobody thought of.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fake } from '#test/play';
import { clock } from '../../engine/clock.ts';
import { Finger } from '../../engine/finger.ts';
import { layouts, type Placed } from '../../engine/layout.ts';
import { type Scene, scene } from '../../engine/scene.ts';
import { forgetAll } from '../../frame/once.ts';
import { MgrCmn } from './MgrCmn.ts';
import { layers, stage } from './MgrStage.ts';
import type { LayCfg } from './StageMgr.ts';
import { stageMgr } from './UIStage.ts';

const control = (name: string, kind = 'Box', more?: Partial<Placed>): Placed => ({ name, kind, at: [0, 0, 300, 60], ...more });
const kids: Record<string, Placed[]> = {
  whole: [control('imgAdptBg', 'Image')],
};
class Panel extends MgrCmn {
  /**
   * Tells closing from setting aside: a panel that merely waits off the stage adds nothing here,
   * since its manager is not told.
   */
  heard: string[] = [];
  constructor(
    name: string,
    override cfg: LayCfg = {},
  ) {
    // Layouts outlive a test, and two managers may name the same scene, so an existing layout is
    // kept. It must be there before `scene(name)` asks for it.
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
  it.boot();
  return it;
};
/**
 * Names from bottom to top, as later children lie in front. A view is named by its layout, the
 * shield by its own node name.
 */
const onFloat = () => layers.float.children.map((c) => ('layout' in c ? (c.layout as { name: string }).name : c.name));
/**
 * Long enough for a panel to finish sliding in or out. Without it, closing views still stand on
 * the layer and calls to close the top panel are ignored.
 */
const settle = () => clock.step(500);

beforeEach(() => {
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
  expect(stageMgr.shield.strokes).toMatchObject([{ rect: [0, 0, stage.width, stage.height] }]);
  b.TurnOn();
  settle();
  // `a` and `d` have made room for `b`; `c` stays because of `strict4Close`.
  expect(onFloat()).toEqual(['c', 'shield', 'b']);
  fake('s_ClanMgr', b);
  // `beside` names managers by their global name, hence the fake just before: `a` now opens
  // without closing `b`.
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
  // The manager is closed at once, but its view stays on the layer, deaf to taps, until it has
  // slid out.
  expect([b.isOpen, b.view?.mouseEnabled, b.view?.parent]).toEqual([false, false, layers.float]);
  stageMgr.ClickShield();
  expect(a.isOpen).toBe(true);
  const finger = new Finger(layers.float);
  finger.down(1, 1);
  settle();
  finger.up(); // pressed while the other one was still there
  expect([b.view?.parent, a.isOpen]).toEqual([undefined, true]);
  // Only a press that begins and ends after `b` has gone counts as a tap on the shield.
  finger.down(1, 1);
  finger.up();
  expect(a.isOpen).toBe(false);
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
  // With `single` set on both, the managers get the same view, so `b` can't open without ending
  // `a`.
  a.single = b.single = true;
  a.TurnOn();
  b.TurnOn();
  expect([a.view === b.view, a.isOpen, a.heard, b.isOpen]).toEqual([true, false, ['opened', 'closed'], true]);
});

test('panels set aside come back as they were, without those closed meanwhile', () => {
  const [a, b, c] = [make('a'), make('b', { free: true }), make('c')];
  a.TurnOn();
  b.TurnOn();
  settle();
  // Arms the stack: when `c` makes room, the open panels are stored instead of closed. That is why
  // `a` still counts as open while it is off the stage.
  stageMgr.addWaitStoreItem(a.view!, true);
  c.TurnOn();
  settle();
  expect([onFloat(), a.isOpen]).toEqual([['shield', 'c'], true]);
  c.TurnOff();
  // Closing a stored panel takes it out of the stored list, so only `a` is left to come back.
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
  // `shop` inherits the way back of `arena`, so closing it returns to `a` and `b`. `tasks` has
  // heard only one `opened`, as it was never closed in between.
  shop.TurnOn(); // it takes the place of the arena
  settle();
  shop.TurnOff();
  settle();
  expect([onFloat(), tasks.heard]).toEqual([['a', 'shield', 'b'], ['opened']]);
  stageMgr.leadTo(() => arena.TurnOn());
  // `tasks` can't stand over others, so the window it waits for closes first. That brings back `a`
  // and `b`, and then `a` moves to the front.
  tasks.TurnOn(); // asked for while it waits
  settle();
  expect([onFloat(), arena.isOpen]).toEqual([['b', 'shield', 'a'], false]);
  stageMgr.leadTo(() => arena.TurnOn());
  // The ways back are put away while the windows close and restored afterwards, so opening `arena`
  // again and closing it still leads to the old panels.
  stageMgr.turnToFight();
  settle();
  expect([onFloat(), arena.isOpen]).toEqual([[], false]);
  arena.TurnOn(); // the fight is over
  arena.TurnOff();
  settle();
  expect(onFloat()).toEqual(['b', 'shield', 'a']);
  stageMgr.leadTo(() => arena.TurnOn());
  stageMgr.turnToFight();
  // `shop` is not the window where the fight began, and that one is closed, so the kept way back
  // is dropped and its panels are closed.
  for (const window of [shop, arena]) {
    window.TurnOn(); // from the fight he goes elsewhere
    window.TurnOff();
    settle();
  }
  expect([onFloat(), tasks.isOpen]).toEqual([[], false]);
  for (const panel of [tasks, tip]) panel.TurnOn();
  stageMgr.leadTo(() => arena.TurnOn());
  // Without an opener nothing is left to return to, so the waiting panels close along with
  // `arena`.
  stageMgr.CloseFloats();
  settle();
  expect([onFloat(), tasks.isOpen, tip.isOpen]).toEqual([[], false, false]);
});

test('who is led to an open window finds nothing over it; one that waits for him opens upon what has led there', () => {
  const [pay, ways, shop] = [make('a'), make('b', { free: true }), make('whole')];
  const leads = (panel: Panel) => {
    stageMgr.leadTo(() => panel.TurnOn());
    settle();
    return onFloat();
  };
  pay.TurnOn();
  ways.TurnOn();
  settle();
  expect([leads(pay), pay.heard]).toEqual([
    ['shield', 'a'],
    ['opened', 'opened'],
  ]);
  ways.TurnOn();
  settle();
  // After the first call `a` and `b` wait for `whole`. The second closes `b`, which lay over `a`,
  // then closes `a` and opens it anew, with `whole` as its way back.
  expect([leads(shop), leads(pay)]).toEqual([
    ['shield', 'whole'],
    ['shield', 'a'],
  ]);
  pay.TurnOff();
  settle();
  expect(onFloat()).toEqual(['shield', 'whole']);
});

test('who hides a panel lets it open again, when nobody else wants it hidden', () => {
  const a = make('a');
  const [one, two] = [{}, {}];
  a.TurnOn();
  a.HideByOrder(one, true);
  a.HideByOrder(two, true);
  // One caller has let go, but `two` still holds the panel hidden; it opens when the last hold is
  // released.
  a.HideByOrder(one, false);
  expect(a.isOpen).toBe(false);
  a.HideByOrder(two, false);
  expect(a.isOpen).toBe(true);
});

test('what opens by itself waits for each window, also for one that only its manager closes, but for no bar', () => {
  const [bar, strict, gift] = [make('a', { strict4Close: true, noShield: true }), make('b', { strict4Close: true }), make('c')];
  bar.TurnOn();
  strict.TurnOn();
  gift.whenFree(() => gift.TurnOn());
  clock.step(3000);
  expect(gift.isOpen).toBe(false);
  strict.TurnOff();
  clock.step(3000);
  expect([bar.isOpen, gift.isOpen]).toEqual([true, true]);
});
test('a panel whose tweens a feature has cleared still comes to rest, and goes', () => {
  const a = make('a');
  a.TurnOn();
  // Stops the slide halfway, so the resting place must be reached without the tween. The same is
  // done below to the slide out.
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
  stageMgr.storeFloatsToStack();
  // Setting aside for a replay leaves the home screen hidden, so closing must release it, under
  // the same view that hid it.
  whole.TurnOff();
  expect(HideByOrder.mock.lastCall).toEqual([whole.view, false]);
});

test('what lies in front closes first; what waits for an answer keeps all below it open, a notice beside it does not', () => {
  const [draws, result, box] = [
    make('a'),
    make('whole', { free: true, strict4Close: true }),
    make('b', { uiStage: layers.tips, free: true }),
  ];
  const notice = make('c', { uiStage: layers.alert, strict4Close: true, noShield: true });
  const all = [draws, result, box, notice];
  for (const mgr of all) mgr.TurnOn();
  const back = () => {
    settle();
    stageMgr.CloseLayInStack();
    return all.map(({ isOpen }) => Number(isOpen)).join('');
  };
  // Digits stand for draws, result, box and notice. The first call closes the box; the second
  // changes nothing, because `result` is in front and only its manager may close it. Once that is
  // gone, `draws` can close.
  expect([back(), back()]).toEqual(['1101', '1101']);
  result.TurnOff();
  expect(back()).toBe('0001');
});

test('a window that closes by itself behind others does not take along those that led to it', () => {
  const [offers, vip, shop, tip] = [make('a'), make('b'), make('whole'), make('d', { free: true })];
  offers.TurnOn();
  stageMgr.leadTo(() => vip.TurnOn());
  stageMgr.leadTo(() => shop.TurnOn());
  tip.TurnOn();
  // `vip` waits for `shop` here. Its own way back, `offers`, takes its place in that list, so
  // closing `shop` later finds `offers`.
  vip.TurnOff();
  settle();
  expect(onFloat()).toEqual(['whole', 'shield', 'd']);
  shop.TurnOff(); // behind the tip, too
  settle();
  expect(onFloat()).toEqual(['a', 'shield', 'd']);
});

test('a window that makes room may open the one that has led to it', () => {
  const [tasks, arena, shop] = [make('a'), make('b'), make('c')];
  tasks.TurnOn();
  stageMgr.leadTo(() => arena.TurnOn());
  // Runs while `shop` is still making room, so `tasks` is asked for in the middle of another
  // window's opening.
  arena.Closed = () => void tasks.TurnOn();
  shop.TurnOn();
  settle();
  expect(onFloat()).toEqual(['a', 'shield', 'c']);
});

test('a tip that has led to a window is wanted there again: it comes to the front, and the window stays', () => {
  const [bag, shop, tip] = [make('a'), make('b'), make('d', { free: true })];
  bag.TurnOn();
  tip.TurnOn();
  stageMgr.leadTo(() => shop.TurnOn());
  // A free panel leaves the waiting list and comes to the front, and `shop` needn't close. `bag`
  // goes on waiting alone.
  tip.TurnOn();
  settle();
  expect(onFloat()).toEqual(['b', 'shield', 'd']);
  tip.TurnOff();
  shop.TurnOff();
  settle();
  expect(onFloat()).toEqual(['shield', 'a']);
});

test('prizes that have led to the window below them are done with', () => {
  const [shop, prizes] = [make('a'), make('d', { free: true, tells: true })];
  shop.TurnOn();
  prizes.TurnOn();
  stageMgr.leadTo(() => shop.TurnOn());
  settle();
  expect([onFloat(), prizes.isOpen]).toEqual([['shield', 'a'], false]);
});

test('however windows open, lead on and close, also by themselves: once the player has closed all that he sees, he is at home', () => {
  const hiding = new Set<object>();
  // Holds whoever keeps the home screen hidden; it is in sight only when the set is empty.
  fake('s_HDEntry', { HideByOrder: (caller: object, hide: boolean) => void (hide ? hiding.add(caller) : hiding.delete(caller)) });
  const [brief, next, ...others] = [
    make('b'),
    make('d', { free: true }),
    make('a'),
    make('whole'),
    make('whole'),
    make('e', { free: true }),
  ];
  const windows = [brief!, next!, ...others];
  let seed = 1;
  // A fixed seed makes each run repeat the same steps. The first draw gives 48271, and 48271 % 10
  // = 1 picks the first `leadTo`; the next gives 182605794, whose remainder by 6 is 0, so it leads
  // to `brief`.
  const upTo = (n: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % n;
  };
  const any = () => windows[upTo(windows.length)]!;
  // Acts only when the draw is 0, about one time in four: `brief` closes itself, and may open
  // `next` as it goes.
  brief!.TweenOverOp = () => void (upTo(4) || brief!.TurnOff());
  brief!.Closed = () => void (upTo(4) || next!.TurnOn());
  const happens = [
    () => any().TurnOn(),
    () => stageMgr.leadTo(() => any().TurnOn()),
    () => stageMgr.leadTo(() => any().TurnOn()),
    () => any().TurnOff(),
    () => stageMgr.closeAbove(any()),
    () => stageMgr.CloseLayInStack(),
    () => clock.step(upTo(300)),
    () => upTo(4) || stageMgr.CloseFloats(),
    () => upTo(2) || stageMgr.storeFloatsToStack(),
    () => stageMgr.ReOpenFloats(),
  ];
  for (let order = 0; order < 4000; order++) {
    // Stands on both sides of the comparison, so a failure prints the seed from which that order
    // began.
    const before = seed;
    for (let n = 0; n < 14; n++) happens[upTo(happens.length)]!();
    for (let n = 0; n < 3; n++) stageMgr.ReOpenFloats();
    // Settles before each check, since a panel that is still moving would not answer the call to
    // close.
    for (settle(); stageMgr.isCovered; settle()) stageMgr.CloseLayInStack();
    settle();
    expect([before, onFloat(), windows.filter(({ isOpen }) => isOpen).length, hiding.size]).toEqual([before, [], 0, 0]);
  }
});
