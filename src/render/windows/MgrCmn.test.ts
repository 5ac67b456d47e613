/*
 * Opens, taps and closes panels, tabbed windows and their pages in a played game, to check what
 * MgrCmn, TabFrame and TabPage promise each other. Scenes are written into the layouts by sceneOf,
 * and booted gives a manager its settings before it boots. The game made afresh before each test
 * then moves time, taps, pushes server messages and collects the notices and requests that the
 * tests compare.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { TestDevice } from '#test/device';
import { start } from '#test/play';
import { type Box, type Button, Image, type Label, type Tab } from '../../engine/controls.ts';
import { device } from '../../engine/device.ts';
import { layouts, type Placed } from '../../engine/layout.ts';
import { scene, type View } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import { provide } from '../../frame/GlobalRef.ts';
import { raise } from '../../frame/hub.ts';
import { TaskLoader } from '../../logic/loader/TaskLoader.ts';
import { type CmdOut, send } from '../../net/net.ts';
import { notYet } from './entries.ts';
import { MgrCmn } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import { TabFrame, TabPage } from './TabFrame.ts';
import { stageMgr } from './UIStage.ts';

interface Controls {
  btnGo: Button;
  tabNav: Tab;
  boxPage: Box;
  labTime: Label;
}
/**
 * Places are x, y, width and height. Tests count on them: labTime starts at x 200, and the tabs
 * share a width of 600.
 */
const CONTROLS: Placed[] = [
  { name: 'btnGo', kind: 'Button', at: [0, 0, 100, 60] },
  { name: 'labTime', kind: 'Label', at: [200, 0, 100, 60] },
  { name: 'tabNav', kind: 'Tab', tabs: ['一', '二', '三'], at: [0, 60, 600, 60] },
  { name: 'boxPage', kind: 'Box', at: [100, 120, 400, 200] },
];
/**
 * A name that begins with "page" gives an empty scene as large as boxPage; others get all the
 * controls. The scene is typed with Controls either way, so a page's ui must not be asked for
 * them.
 */
function sceneOf(name: string, ...more: Placed[]) {
  layouts.scenes[name] = name.startsWith('page')
    ? { name, at: [0, 0, 400, 200] }
    : { name, at: [0, 0, 600, 400], kids: [...CONTROLS, ...more] };
  return scene<Controls>(name);
}
class Panel extends MgrCmn<Controls> {}
/**
 * The members are put on the manager before boot, so that boot already finds its cfg, father, box
 * or handlers.
 */
function booted<M extends MgrCmn>(mgr: M, own: Partial<M> = {}) {
  Object.assign(mgr, own).boot();
  return mgr;
}
let game: ReturnType<typeof start>;
beforeEach(() => {
  game = start(() => ({ state: {} }));
});

test('on a shared view only the manager in command gets taps, and all hear that it was built', () => {
  const [go, OnLayLoaded] = [vi.fn(), vi.fn()];
  const shared = sceneOf('shared');
  const first = booted(new Panel(shared), { single: true, tap: { btnGo: go } });
  const second = booted(new Panel(shared), { single: true, OnLayLoaded });
  first.TurnOn();
  // The view is built for the first manager, yet the second, which is not open, hears of it too.
  expect(OnLayLoaded.mock.calls).toEqual([[first.view]]);
  game.step(500);
  second.TurnOn();
  game.tap(second.ui.btnGo);
  expect(go).not.toHaveBeenCalled();
  first.TurnOn();
  game.tap(first.ui.btnGo);
  // The tap counts once the first manager is in command again. The view was not built a second
  // time, so OnLayLoaded stays at one call.
  expect([go.mock.calls.length, OnLayLoaded.mock.calls.length]).toEqual([1, 1]);
});

test('what a panel runs ends with it', () => {
  const ran = vi.fn();
  const panel = booted(new Panel(sceneOf('running')), { onOpen: { UIE_AbiChange: ran } });
  panel.TurnOn();
  const { untilClosed, ui } = panel;
  untilClosed.loop(100, ran);
  untilClosed.blink(ui.btnGo);
  untilClosed.tween<Label>(ui.labTime, { x: 0 }, 1000, { endless: 'sway' });
  untilClosed.effect(ui.boxPage, 11002, 'texiao', true);
  game.step(250);
  // One step of 250 ms runs the loop once, though two periods fit in it. The sway has gone a
  // quarter of the way from 200 to 0, which is x 150.
  expect([ran.mock.calls.length, ui.btnGo.alpha, ui.labTime.x, ui.boxPage.children.length]).toEqual([1, 0.75, 150, 1]);
  panel.TurnOff();
  raise('UIE_AbiChange');
  game.step(250);
  // The event and the further step add no call, and the button, the label and the box are back as
  // they were before.
  expect([ran.mock.calls.length, ui.btnGo.alpha, ui.labTime.x, ui.boxPage.children.length]).toEqual([1, 1, 200, 0]);
});

test('what several tweens have moved, each cut short by the next, is where it was once the panel is closed', () => {
  const panel = booted(new Panel(sceneOf('running')));
  panel.TurnOn();
  const { labTime } = panel.ui;
  const before = labTime.x;
  // The second tween starts from wherever the first was cut short. Closing must therefore go back
  // to the x before both, not to the start of the last one.
  for (const x of [500, 900]) {
    panel.untilClosed.tween<Label>(labTime, { x }, 1000);
    game.step(250);
  }
  panel.TurnOff();
  expect(labTime.x).toBe(before);
});

test.each([
  ['in the area', [200, 200], true],
  ['on its border', [100, 120], true],
  ['on a button beside it', [50, 30], true],
  ['on the ground beside it', [50, 300], false],
  ['beside a view without a shield', [-60, -300], false],
] as const)('a panel with a click area, after a tap %s', (_, [x, y], stays) => {
  const panel = booted(new Panel(sceneOf('area', { name: 'dianjiquyu', kind: 'Box', hidden: true, at: [0, 0, 9, 9] })), {
    cfg: { noShield: true },
  });
  panel.TurnOn();
  game.step(500);
  // The area is boxPage, x 100 to 500 and y 120 to 320 within the view. The point 50, 30 lies
  // outside it but on btnGo; 50, 300 is on bare ground, and the negative point is off the view.
  stageMgr.dianjiRange(panel.view, panel.ui.boxPage);
  game.finger.down(...panel.view!.toStage(x, y));
  game.finger.up();
  expect(panel.isOpen).toBe(stays);
});

test('a view waits for its atlas, shows gears only when that takes long, and holds it only while open', () => {
  const { loader } = new TestDevice();
  const release = vi.spyOn(loader, 'release');
  // This load never ends by itself; the test calls its callbacks by hand further down.
  const load = vi.spyOn(loader, 'load').mockReturnValue(() => {});
  const before = device.loader;
  device.loader = loader;
  // The device is shared by all tests, so its own loader has to come back.
  onTestFinished(() => void set(device, { loader: before }));
  const wanted = booted(new Panel(sceneOf('lazy')), { single: true, atlas: 'lazy.json' });
  const dropped = booted(new Panel(sceneOf('lazy')), { single: true, atlas: 'lazy.json' });
  // TurnOn gives true although there is no view yet, and three calls for the same scene start one
  // load.
  expect([wanted.TurnOn(), dropped.TurnOn(), wanted.TurnOn(), wanted.view, load.mock.calls.length]).toEqual([
    true,
    true,
    true,
    undefined,
    1,
  ]);
  dropped.TurnOff();
  const [, , done, how] = load.mock.calls[0]!;
  const gears = layers.tips.children[0] as View<{ labProgress: Label }>;
  how?.progress?.(0.999);
  // The gears stay unseen for 3000 ms: 2990 is just short of that, and 20 more pass it. The part
  // 0.999 is cut to 99%, so 100% does not show too early.
  game.step(2990);
  expect(gears.visible).toBe(false);
  game.step(20);
  expect([gears.visible, gears.ui.labProgress.text]).toEqual([true, '99%']);
  done(undefined);
  // The gears go as soon as the atlas is in, but the window opens one frame later.
  expect([gears.destroyed, wanted.isOpen]).toEqual([true, false]);
  game.step();
  TaskLoader.RunCleanNoneRef();
  // The clean-up releases nothing while the wanted window is open. The one that was closed during
  // the wait does not open after all.
  expect([wanted.isOpen, dropped.isOpen, release.mock.calls]).toEqual([true, false, []]);
  wanted.TurnOff();
  TaskLoader.RunCleanNoneRef();
  // Closing gave up the last hold on the atlas, so now the clean-up lets it go, once.
  expect(release.mock.calls).toEqual([['res/atlas/ui/lazy.json']]);
});

class Frame extends TabFrame<Controls> {}
class Page extends TabPage {
  there = true;
  override get offered() {
    return this.there;
  }
}
/**
 * A window with three tabs but pages for the first two only. Pages find their window by the name
 * s_ClanMgr, which is provided until the test ends. The state lists whether the window, the first
 * and the second page are open, and then the chosen tab, -1 for none.
 */
function tabbed() {
  const frame = booted(new Frame(sceneOf('window'), 'tabNav'));
  const page = (index: number) => booted(new Page(sceneOf(`page${index}`), { father: 's_ClanMgr', box: 'boxPage', index }));
  const [first, second] = [page(0), page(1)];
  onTestFinished(provide('s_ClanMgr', () => frame as never));
  return { frame, first, second, state: () => [frame.isOpen, first.isOpen, second.isOpen, frame.ui.tabNav.selectedIndex] };
}
test('pages open in their window, one at a time, and end with it', () => {
  const { frame, second, state } = tabbed();
  // Nobody has opened the window: the page opens it and has its own tab chosen instead of the
  // first.
  second.TurnOn();
  expect([state(), second.view?.parent === frame.ui.boxPage]).toEqual([[true, false, true, 1], true]);
  frame.TurnOff();
  frame.nav?.refresh(); // news that concerns its tabs does not open it
  expect(state()).toEqual([false, false, false, -1]);
  frame.TurnOn();
  // Opened by itself, the window begins with its first tab again and does not remember the second.
  expect(state()).toEqual([true, true, false, 0]);
  game.step(500);
  game.tap(frame.ui.tabNav.items[1]);
  expect(state()).toEqual([true, false, true, 1]);
});
test('a tab that refuses is faint and, as one that has no page, leaves the one before; a tab that is not on offer is not there', () => {
  const { frame, first, second, state } = tabbed();
  vi.spyOn(first, 'CanOpen').mockReturnValue(false);
  frame.TurnOn();
  game.step(500);
  expect(frame.ui.tabNav.items.map(({ gray }) => gray)).toEqual([true, false, false]);
  // Tab 0 refuses and tab 2 has no page, so the second page stays. The mocked refusal is silent,
  // which is why the one notice names the third tab.
  for (const tab of [0, 2]) game.tap(frame.ui.tabNav.items[tab]);
  expect([state(), game.lines]).toEqual([[true, false, true, 1], [expect.stringContaining('三')]]);
  vi.restoreAllMocks();
  // The chosen page is taken off offer while it is open. After the refresh its tab is hidden and
  // the first page, which no longer refuses, takes over.
  second.there = false;
  frame.nav?.refresh();
  expect([state(), frame.ui.tabNav.items[1]?.visible]).toEqual([[true, true, false, 0], false]);
});
test('pages find their tabs by tag, wherever those stand', () => {
  const { frame } = tabbed();
  const gems = booted(new Page(sceneOf('page of gems'), { father: 's_ClanMgr', box: 'boxPage', tag: 'gems' }));
  const state = () => [gems.isOpen, frame.ui.tabNav.selectedIndex];
  frame.TurnOn();
  const buttons = [...frame.ui.tabNav.items];
  // Buttons are handed out by position, so a tag can land on another button each time the tabs are
  // shown.
  const tabs = (...tags: string[]) => frame.nav?.showTabs(tags.map((tag, n) => ({ tag, button: buttons[n]! })));
  tabs('a', 'b', 'gems');
  frame.nav?.selectByTag('gems');
  expect(state()).toEqual([true, 2]);
  // The tag moves from place 2 to place 1. The choice goes with the tag, and the second button is
  // now the selected one.
  tabs('a', 'gems');
  expect([state(), frame.ui.tabNav.items.map((item) => item.selected)]).toEqual([
    [true, 1],
    [false, true],
  ]);
  // The chosen tag is gone, so its page closes and no tab is chosen in its stead.
  tabs('a', 'b');
  expect(state()).toEqual([false, -1]);
});
test('a window shows the tabs of its scene by a table, in its order, and their dots go with them', () => {
  const { frame } = tabbed();
  const gems = booted(new Page(sceneOf('page of gems'), { father: 's_ClanMgr', box: 'boxPage', tag: 'gems' }));
  frame.TurnOn();
  const { nav, ui } = frame;
  const [a, b, c] = ui.tabNav.items as [Button, Button, Button];
  const dot = a.add(new Image());
  const seen = () => ui.tabNav.items.map(({ label, x, width }) => [label, x, width]);
  nav?.showTabs([
    { tag: 'gems', button: c },
    { tag: 'rest', button: a },
  ]);
  nav?.selectByTag('gems');
  // The table's order counts, not the scene's: the third button moves to x 0, and two tabs share
  // the 600 at 300 each. The button that the table leaves out is hidden.
  expect([seen(), b.visible, gems.isOpen, c.selected, dot.shown()]).toEqual([
    [
      ['三', 0, 300],
      ['一', 300, 300],
    ],
    false,
    true,
    true,
    true,
  ]);
  nav?.showTabs([{ tag: 'rest', button: a }]);
  // The one tab left takes the whole 600. The dot is a child of its button and so is still shown.
  expect([seen(), gems.isOpen, dot.shown()]).toEqual([[['一', 0, 600]], false, true]);
});
test('a page whose window refuses does not open with it later', () => {
  const { frame, second, state } = tabbed();
  // The window refuses a single time. The page's wish must not be kept for the next opening, which
  // goes to the first tab as usual.
  vi.spyOn(frame, 'CanOpen').mockReturnValueOnce(false);
  expect(second.TurnOn()).toBe(false);
  frame.TurnOn();
  expect(state()).toEqual([true, true, false, 0]);
});
test('a page that is asked for comes to sight, also of a window in a window that lies below a free panel', () => {
  const { frame, second } = tabbed();
  // This one is both a window with its own pages and the first page of the outer window.
  const inner = booted(new Frame(sceneOf('inner window'), 'tabNav', { father: 's_ClanMgr', box: 'boxPage', index: 0 }));
  const free = booted(new Panel(sceneOf('above')), { cfg: { free: true } });
  onTestFinished(provide('s_HuiGui', () => inner as never));
  const deep = booted(new Page(sceneOf('page within'), { father: 's_HuiGui', box: 'boxPage', index: 1 }));
  // The last child of the layer is the one on top.
  const onTop = (mgr: MgrCmn) => layers.float.children.at(-1) === mgr.view;
  // The deep page is asked for twice: the second time it is open already, and the outer window
  // must still come above the free panel.
  for (const page of [second, deep, deep]) {
    free.TurnOn();
    expect(onTop(free)).toBe(true);
    page.TurnOn();
    expect([page.isOpen, onTop(frame)]).toEqual([true, true]);
  }
});
test('a window whose first tab is still to come opens on the next one without a word', () => {
  const frame = booted(new Frame(sceneOf('half a window'), 'tabNav'));
  // Tab 0 has no page at all. The window goes on to tab 1, and the player gets no notice of the
  // one passed over.
  const page = booted(new Page(sceneOf('page there is'), { father: 's_HuiGui', box: 'boxPage', index: 1 }));
  onTestFinished(provide('s_HuiGui', () => frame as never));
  frame.TurnOn();
  expect([page.isOpen, game.lines]).toEqual([true, []]);
});
test('a window that chooses its first tab says nothing of those that refuse, and stays below what it opened', () => {
  const { frame, first, state } = tabbed();
  const free = booted(new Panel(sceneOf('above')), { cfg: { free: true } });
  vi.spyOn(first, 'CanOpen').mockImplementation(() => notYet('一'));
  // The free panel opens from within the window's own opening, so raising the window after that
  // would cover it.
  frame.Opened = () => free.TurnOn();
  frame.TurnOn();
  expect([state(), game.lines, layers.float.children.at(-1) === free.view]).toEqual([[true, false, true, 1], [], true]);
  game.step(500);
  free.TurnOff();
  game.step(500);
  game.tap(frame.ui.tabNav.items[0]);
  // The same refusal does give its notice once the player taps the tab.
  expect([state(), game.lines]).toEqual([[true, false, true, 1], [expect.stringContaining('一')]]);
});

test('what ends with its day does not come back after midnight from a replay, nor what had opened over it', () => {
  const [window, popup] = ['of today', 'above'].map((name) => booted(new Panel(sceneOf(name)), { cfg: { free: true } })) as [Panel, Panel];
  window.endsWithDay = true;
  for (const mgr of [window, popup]) mgr.TurnOn();
  // Both windows are put aside as for a replay, so the new day's message finds them stored and not
  // on the stage.
  stageMgr.storeFloatsToStack();
  game.push('28.29');
  stageMgr.ReOpenFloats();
  // The popup does not end with the day itself; it stays away because it had opened over the
  // window that does.
  expect([window, popup].map((mgr) => [mgr.isOpen, mgr.view?.parent])).toEqual([
    [false, undefined],
    [false, undefined],
  ]);
});
test('after a lost link, and on a new day, an open window asks again what it and its chosen tab have asked, and is drawn anew', () => {
  const DrawUI = vi.fn();
  const mgr = booted(new Panel(sceneOf('asks')), {
    InitLay: () => {
      mgr.ui.tabNav.selectHandler = (btType) => send('10.1', { btType });
    },
    Opened: () => send('8.1'),
    DrawUI,
  });
  // Lists the requests since the last call, which is also why it is called at times without using
  // the answer. Commands other than these two are left out.
  const asked = () => {
    game.step();
    return game.sent().flatMap(([cmd, body]) => (cmd === '8.1' ? cmd : cmd === '10.1' ? `tab ${(body as CmdOut['10.1']).btType}` : []));
  };
  mgr.TurnOn();
  // Two tabs are chosen in turn, but just the last one is asked for again later.
  for (const tab of [1, 2]) mgr.ui.tabNav.selectedIndex = tab;
  asked();
  game.push('2.47');
  expect(asked()).toEqual(['8.1', 'tab 2']);
  game.push('28.29');
  // DrawUI has run for the opening, the lost link and the new day.
  expect([asked(), DrawUI.mock.calls.length]).toEqual([['8.1', 'tab 2'], 3]);
  // Both go under the key "list", so the second takes the place of the first and 7 is not asked
  // again. The tab's own request stays beside it.
  for (const btType of [7, 8]) mgr.asks('list', () => send('10.1', { btType })); // an arrow, a search
  asked();
  game.push('2.47');
  expect(asked()).toEqual(['8.1', 'tab 2', 'tab 8']);
  mgr.TurnOff();
  game.push('2.47');
  // A closed window asks nothing, whatever it had asked before.
  expect(asked()).toEqual([]);
});
