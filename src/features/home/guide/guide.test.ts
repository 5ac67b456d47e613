/*
 * Plays guides against a bag panel and checks what the player sees, what he can tap and when a
 * guide ends. Each test calls start(), which joins a game, opens the bag and registers two actions
 * that only record their number. Most then write their own rows with guide() and run them with
 * begin(), and move time on with wait(). What is on the screen is read from marks(), what a guide
 * has set off from ran, and whether it still runs from NowGuide. The stage and GameArguments
 * outlive a test, so whoever changes them puts them back.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { TblExp, TblGuide } from '#gen/tables';
import { bagUI, shop4UI } from '#gen/ui';
import { cell, device, GameAction, GameArguments, layers, MgrCmn, Node, set, stage, WealthDefine } from '#kit';
import { type Sample, sample } from '#stand/pack';
import { player } from '#stand/player';
import { TestDevice } from '#test/device';
import { fake, start as join } from '#test/play';
import '../../system/role/index.ts';
import './index.ts';
import { HoleMask } from './HoleMask.ts';
import { MgrGuide } from './MgrGuide.ts';
import { SmallQiPao } from './SmallQiPao.ts';

const TAP = 2;
const SELECT = 5;
const SHOW = 10;
/**
 * Counted up before use, so the first guide is 901. That keeps clear of the tutorial's own ids,
 * which end at 17.
 */
let last = 900;
/** A guide of its own for each test. */
function guide(steps: readonly Sample<TblGuide>[], guideType = 0) {
  const guideID = ++last;
  // The bag is only the default panel: a step is spread after it and may name another, as the
  // steps on shop4 do.
  sample(TblGuide, ...steps.map((step, n) => ({ guideID, guideType, prog: n + 1, uiName: 'bag', ...step })));
  return guideID;
}
// a cell with room for how many fragments there are, which most things do not need
cell('RTCellBag', ({ imgNew, imgProBG }) => {
  imgNew.visible = imgProBG.visible = false;
});
class Bag extends MgrCmn<bagUI> {}
class Shop extends MgrCmn<shop4UI> {}
function start() {
  const p = join(player);
  const mgr = MgrGuide.getMe();
  const bag = new Bag(bagUI);
  // Time passes in steps of 50 ms, so that frames and timers in between get their turn; the
  // default second is 20 steps. A span that is no multiple of 50 is rounded up.
  const wait = (ms = 1000) => {
    for (let t = 0; t < ms; t += 50) p.step(50);
  };
  device.loader = new TestDevice().loader;
  p.enter();
  bag.TurnOn();
  const ran = vi.fn();
  // Each action notes its own number, so the recorded calls tell which step has acted as well as
  // how often.
  GameAction.add({ 901: () => ran(901), 902: () => ran(902) });
  /** What the guide has on the screen, its words aside. */
  const marks = () => layers.tips.children.map(({ name }) => name).filter((name) => name.startsWith('guide'));
  // The second that passes here counts towards every time limit in the tests below.
  const begin = (id: number, done?: () => void) => {
    mgr.AddGuide(id, done);
    wait();
  };
  return { ...p, mgr, ui: bag.ui, view: bag.view, wait, ran, marks, begin };
}

test('where the player has no choice, only the thing itself can be tapped, and all of it', () => {
  const p = start();
  const [sell, vault] = [vi.fn(), vi.fn()];
  set(p.ui.btnSellEquips, { tap: sell });
  set(p.ui.btnVault, { tap: vault });
  p.begin(guide([{ type: TAP, compName: 'btnSellEquips', forceGuide: 1, gameAct: 901 }]));
  expect(() => p.tap(p.ui.btnVault)).toThrow('lies under guideMask');
  expect([p.marks(), HoleMask.getMe().hint.shown()]).toEqual([['guideMask', 'guideFinger'], false]);
  // The touch is 2 units from the corner and not in the middle, which proves that the hole in the
  // mask covers the whole control.
  p.finger.down(...p.ui.btnSellEquips.toStage(2, 2));
  p.finger.up();
  p.wait();
  expect([sell.mock.calls.length, vault.mock.calls.length, p.ran.mock.calls, p.marks(), p.mgr.NowGuide]).toEqual([
    1,
    0,
    [[901]],
    [],
    undefined,
  ]);
});
test('a button that is grey, or turns grey, holds nobody', () => {
  const p = start();
  const vault = vi.fn();
  const { btnSellEquips, btnVault } = p.ui;
  btnVault.tap = vault;
  // Grey from the start, the button gets no mask, so the tap on btnVault goes through although the
  // step is forced.
  btnSellEquips.disabled = true;
  p.begin(guide([{ type: TAP, compName: 'btnSellEquips', forceGuide: 1 }]));
  p.tap(btnVault);
  btnSellEquips.disabled = false;
  p.wait();
  expect(() => p.tap(btnVault)).toThrow('lies under guideMask');
  btnSellEquips.disabled = true;
  p.wait();
  p.tap(btnVault);
  // Still grey after a minute, the thing counts as not found and the guide gives up. The two taps
  // counted are the ones made while the button was grey; the one in between hit the mask.
  p.wait(60_000);
  expect([vault.mock.calls.length, p.mgr.NowGuide]).toEqual([2, undefined]);
});
test('on another stage height the screen is dark to its end, and the bubble stays where it was put', () => {
  const p = start();
  const painted = () => HoleMask.getMe().m_Shield.strokes[0];
  const bubble = SmallQiPao.getMe();
  // Registered before the height changes, so that the next tests get 1334 back even when an
  // expectation here fails.
  onTestFinished(() => void (stage.height = 1334));
  p.begin(guide([{ type: TAP, compName: 'btnSellEquips' }]));
  bubble.ShowTip('看这里', 100, -300);
  stage.height = 1500;
  // The height 380 is the bubble's usual 680 less the offset of 300, the same as on the shorter
  // stage. Only the painted rectangle follows the new height.
  expect([painted(), bubble.view?.x, bubble.view?.y]).toEqual([expect.objectContaining({ rect: [0, 0, 750, 1500] }), 150, 380]);
});
test('what a lesson was saying ends with it, also when the next one begins at once', () => {
  const p = start();
  const bubble = SmallQiPao.getMe();
  bubble.ShowTip('竞技场开启了！与同服的主公一较高下，赢取元宝与积分。', 0, 0);
  p.wait();
  expect(bubble.ui.thecontent.text).toMatch(/^竞技场/);
  bubble.DoClose();
  bubble.ShowTip('刚才的奖励是一只锦囊。', 0, 0);
  // The text is noted after each of 20 steps, since old words that flash up for one frame would
  // not show in the final state. Empty text in between is allowed.
  const said = Array.from({ length: 20 }, () => {
    p.step(50);
    return bubble.ui.thecontent.text;
  });
  expect(said.filter((words) => words && !words.startsWith('刚'))).toEqual([]);
  expect(said.at(-1)).toMatch(/^刚才/);
});
test('a hint leaves the player free: whoever taps elsewhere gets what he taps, and no more of the guide', () => {
  const p = start();
  const tap = vi.fn();
  set(p.ui.btnVault, { tap });
  p.begin(
    guide([
      { type: TAP, compName: 'btnSellEquips' },
      { type: TAP, gameAct: 902 },
    ]),
  );
  p.mgr.pause();
  p.mgr.resume();
  p.tap(p.ui.btnVault);
  // The first tap comes right after the resume: it reaches btnVault, but the hint stays. The next
  // one, more than a second later, ends it.
  expect(p.marks()).toHaveLength(2);
  p.wait(1100);
  p.tap(p.ui.btnVault);
  // 902 belongs to the second step, which was never shown. A guide that is left early still does
  // what its last step would have done.
  expect([tap.mock.calls.length, p.marks(), p.ran.mock.calls]).toEqual([2, [], [[902]]]);
});
test('when its time is up a step taps for the player; who skips is left alone', () => {
  const p = start();
  const tap = vi.fn();
  const step = { type: TAP, compName: 'btnVault', forceGuide: 1, showSkipT: 2000 };
  set(p.ui.btnVault, { tap });
  p.begin(guide([{ ...step, toNextCD: 1500, gameAct: 901 }, step, step]));
  p.wait(1500);
  // The first step has tapped btnVault itself after its 1500 ms and run 901, and the second one is
  // on the screen. It has no toNextCD, so it waits there for the skip button.
  expect([tap.mock.calls.length, p.ran.mock.calls, p.marks()]).toEqual([1, [[901]], ['guideMask', 'guideFinger']]);
  p.wait(2000);
  p.tap(layers.tips.child('guideSkip'));
  p.wait();
  // The count of taps is still 1: skipping ends the whole guide, the third step included, without
  // tapping for the player.
  expect([tap.mock.calls.length, p.marks(), p.mgr.NowGuide]).toEqual([1, [], undefined]);
});
test('what comes over the thing is dealt with first', () => {
  const p = start();
  const shop = new Shop(shop4UI);
  p.begin(guide([{ type: TAP, compName: 'btnSellEquips', forceGuide: 1 }]));
  shop.cfg = { free: true };
  shop.TurnOn();
  p.wait();
  // The marks are only withdrawn while the shop lies over the button. The guide goes on, and they
  // return once it is closed.
  expect(p.marks()).toEqual([]);
  shop.TurnOff();
  p.wait();
  expect(p.marks()).toHaveLength(2);
});
test('who is at home already is not asked to go there, nor to close what is closed', () => {
  const p = start();
  const steps = [
    { type: SHOW, uiName: 'shop4', compName: 'btnClose', close2Next: 1 },
    { type: TAP, uiName: 'zhujiemianxia', compName: 'btnHome' },
    { type: TAP, compName: 'btnVault', forceGuide: 1 },
  ];
  p.begin(guide(steps));
  p.wait(3000);
  expect(p.marks()).toEqual([]);
  // A view in s_HDEntry is what tells the guide that the player is at home. The step to btnHome
  // then falls away, and the one on btnVault appears.
  fake('s_HDEntry', { view: p.view });
  p.wait(3000);
  expect(p.marks()).toEqual(['guideMask', 'guideFinger']);
});
test('a guide looks for a thing for a minute, then gives what its last step would have done', () => {
  const p = start();
  const done = vi.fn();
  p.begin(
    guide([
      { type: TAP, compName: 'nothing' },
      { type: 99, gameAct: 901 },
      { type: 99, gameAct: 902 },
    ]),
    done,
  );
  // With the second spent in begin() this is 59 seconds, just inside the minute; the next 2000 ms
  // bring it to 61. Of the two actions only 902 runs, as it stands on the last step.
  p.wait(58_000);
  expect([p.mgr.NowGuide === undefined, done.mock.calls.length]).toEqual([false, 0]);
  p.wait(2000);
  expect([p.mgr.NowGuide, p.ran.mock.calls, done.mock.calls.length]).toEqual([undefined, [[902]], 1]);
});
test('an entry of a list is brought to sight; one that is chosen already needs no tap', () => {
  const p = start();
  const { listItems } = p.ui;
  Object.assign(listItems, { array: Array.from({ length: 90 }, (_, id) => ({ id })), selectHandler: () => {} });
  p.wait();
  const id = guide([{ type: SELECT, compName: 'listItems', selectIndex: 80, forceGuide: 1, gameAct: 901 }]);
  p.begin(id);
  // Entry 80 of 90 has a cell here only because the guide has scrolled to it. Without one the
  // touch would fall on 0, 0 and the expectation below would fail.
  p.finger.down(...(listItems.cell(80)?.toStage(50, 50) ?? [0, 0]));
  p.finger.up();
  p.wait();
  expect([listItems.selectedIndex, p.ran.mock.calls.length]).toEqual([80, 1]);
  p.begin(id);
  // Entry 80 is still selected, so the finder answers CHOSEN: the action runs a second time and no
  // mark appears.
  expect([p.ran.mock.calls.length, p.marks()]).toEqual([2, []]);
});
// A record may be the thing itself or hold it in a field, hero or equip, and both forms have to be
// found. For a hero, selectIndex is compared with the CardID and is not a position in the list.
test.each([
  ['a hero', { type: 9, selectIndex: 80 }, (CardID: number) => ({ CardID })],
  ['a hero for a line-up', { type: 9, selectIndex: 80 }, (CardID: number) => ({ hero: { CardID }, chosen: false })],
  ['equipment that somebody may wear', { type: 4, itemID: 80 }, (dwBaseId: number) => ({ equip: { dwBaseId }, worn: false })],
])('a list is searched for %s', (_, step, record) => {
  const p = start();
  Object.assign(p.ui.listItems, { array: Array.from({ length: 90 }, (_, id) => record(id)) });
  p.begin(guide([{ compName: 'listItems', forceGuide: 1, ...step }]));
  expect(p.marks()).toEqual(['guideMask', 'guideFinger']);
  const [frame] = HoleMask.getMe().m_MaskC;
  expect(frame?.width).toBe(frame?.height); // it stands around the picture
});
test('some controls are shown until the player taps anywhere, and do nothing meanwhile', () => {
  const p = start();
  const tap = vi.fn();
  set(p.ui.btnVault, { tap });
  // Several names are joined by underscores. One that the panel does not have is passed over, and
  // the others are still shown.
  p.begin(guide([{ type: SHOW, compName: 'btnVault_nothing_labCount' }]));
  expect(HoleMask.getMe().hint.shown()).toBe(true);
  p.finger.down(...p.ui.btnVault.toStage(20, 20));
  p.finger.up();
  p.wait();
  expect([tap.mock.calls.length, p.marks(), p.mgr.NowGuide]).toEqual([0, [], undefined]);
  p.begin(guide([{ type: SHOW, compName: 'btnVault', bbWords: '仓库' }]));
  p.tap(SmallQiPao.getMe().view); // or the words that he has read
  p.wait();
  expect(p.mgr.NowGuide).toBeUndefined();
});
test('nothing is shown that lies under another window', () => {
  const p = start();
  const shop = new Shop(shop4UI);
  shop.cfg = { free: true };
  shop.TurnOn();
  p.begin(guide([{ type: SHOW, compName: 'btnVault' }]));
  expect(p.marks()).toEqual([]);
  shop.TurnOff();
  p.wait();
  expect(p.marks()).toEqual(['guideMask']);
});
test('a guide to a function ends when another panel opens than the one where it goes on', () => {
  const p = start();
  const steps = [
    { type: TAP, compName: 'btnVault', bbWords: '仓库' },
    { type: TAP, uiName: 'shop4', compName: 'btnClose' },
  ];
  // Opens and closes the shop, then tells whether the guide has survived it.
  const open = () => {
    const shop = new Shop(shop4UI);
    shop.cfg = { free: true };
    shop.TurnOn();
    p.wait(200);
    shop.TurnOff();
    p.wait(200);
    return p.mgr.NowGuide !== undefined;
  };
  p.begin(guide(steps, 2));
  expect(open()).toBe(true);
  p.mgr.EndNowGuide();
  // Without its second step the guide has nothing left to do in shop4, so the same shop now ends
  // it.
  p.begin(guide(steps.slice(0, 1), 2));
  expect(open()).toBe(false);
});

test('each level has its guide, and new players see theirs once', () => {
  const p = start();
  const [first, second, third] = [1, 2, 3].map(() => guide([{ type: TAP, compName: 'btnVault' }]));
  // Levels 1 to 4 get no guide, first, second and third. Going straight to level 4 therefore
  // queues three guides at once.
  sample(TblExp, ...[0, first, second, third].map((guideID = 0, n) => ({ index: n + 1, guideID })));
  p.player.set(WealthDefine.WT_DENGJI, 4);
  p.settle();
  const seen = [1, 2, 3].map(() => {
    p.wait();
    const id = p.mgr.NowGuide?.guideID;
    p.mgr.EndNowGuide();
    return id;
  });
  expect(seen).toEqual([second, third, undefined]); // the first one made room at once

  const once = guide([{ type: TAP, compName: 'btnVault' }], 3);
  // Counts all reports since the start, so the last 1 below means that the blocked guide has added
  // none.
  const told = () => {
    p.settle();
    return p.sent().filter(([cmd]) => cmd === '2.145').length;
  };
  // The order in the array matters: told() runs after both calls, and shows that adding a guide
  // reports nothing until 2.47 arrives.
  expect([p.mgr.AddGuide(once), p.mgr.AddGuide(once), told()]).toEqual([true, false, 0]);
  p.push('2.47');
  GameArguments.args = { ...GameArguments.args, blockGuide: 'true' };
  expect([told(), p.mgr.AddGuide(guide([{ type: TAP }], 3)), told()]).toEqual([1, false, 1]);
  GameArguments.args = { ...GameArguments.args, blockGuide: 'false' };
});

// The rows fit three places: 680 plus the offset where nothing is in the way, 300 above the top of
// the thing, or 100 below its foot. A missing height counts as 300, so 500 + 300 + 100 gives 900.
// In the last row 680 + 560 would be 1240, and the bubble is held at 1140.
test.each([
  ['below it, it goes above', 0, 800, 80, 500],
  ['lower still, it goes above', 170, 800, 80, 500],
  ['over its foot, it goes below', -80, 500, 80, 680],
  ['a thing without a height counts as a high one', -80, 500, 0, 900],
  ['far away, it stays', 0, 1000, 80, 680],
  ['it never leaves a short screen', 560, 300, 80, 1140],
])('the bubble keeps clear of what it speaks of: %s', (_, offset, y, height, at) => {
  start();
  const bubble = SmallQiPao.getMe();
  bubble.ShowTip('点这里', 0, offset, layers.tips.add(set(new Node(), { y, height })));
  expect(bubble.view?.y).toBe(at);
});
