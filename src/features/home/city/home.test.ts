/*
 * Plays the home screen and its bar: sample tables and a sample player go in, then server
 * messages, taps and passing time, and the tests read what is visible, where it stands and which
 * spies were called. Some imports bind no name but are needed for their side effects, such as
 * registering managers and filling the icon table. Slides and delays run on the clock, so a test
 * steps it before it reads. The stage is shared, which is why tests that change its height set it
 * back.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { TplBtnPos, TplChlgBook, TplFuncOpen, TplGetItem } from '#gen/tables';
import {
  CRedDot,
  GameAction,
  GlobalData,
  GlobalRef,
  HOUR,
  homeEntries,
  layers,
  type Node,
  raise,
  rows,
  stage,
  stageMgr,
  WealthDefine,
} from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import '../gate/index.ts';
import '../notices/index.ts';
import './home.stand.ts';
import './index.ts';
import { MgrActEntry } from './MgrActEntry.ts';
import { MgrDiLan } from './MgrDiLan.ts';

beforeAll(() => {
  // Function 58 has no condition and is open from the start; function 9 stays closed below level
  // 8. Actions 4 and 118 are tied to them, and the building tests spy on those numbers.
  sample(TplFuncOpen, { funcID: 58 }, { funcID: 9, dwOpenLevel: 8, funcName: '商店' });
  sample(TplChlgBook, ...[1, 2, 3].map((chapter) => ({ index: chapter, round: 1, chapter, rewards: '201001_1' })));
  sample(TplGetItem, { id: 118, funid: 9, desc: '商店' }, { id: 4, funid: 58, desc: '招募' });
});
/**
 * The order counts: the gate must exist when entering makes the level known. Id 0 is answered
 * before any table is read, so the result of that call does not matter.
 */
const home = () => {
  const p = play(MgrActEntry.getMe, player);
  GlobalRef.s_FOpen?.FunOK(0); // it is there before the player comes in
  p.enter();
  p.open();
  return p;
};
type Point = [number, number];
const shown = ({ ui }: MgrActEntry) => ui.boxLT1.children.map((icon) => icon.name);

test('an icon shows while anybody wants it and the player is far enough, in its order', () => {
  const p = play(MgrActEntry.getMe, player);
  const [one, other] = [{}, {}];
  p.mgr.SetButtonStateMainLay(10, true, one); // long before there is a screen
  p.open();
  expect(shown(p.mgr)).toEqual([]);
  p.player.set(WealthDefine.WT_DENGJI, 7);
  p.settle();
  // A request belongs to the object that makes it, so asking twice with the same one counts once,
  // and the icon stays until both have withdrawn. Icon 5 comes before icon 10 though asked for
  // later, since order follows the scene.
  p.mgr.SetButtonStateMainLay(5, true, one);
  p.mgr.SetButtonStateMainLay(5, true, one);
  p.mgr.SetButtonStateMainLay(5, true, other);
  expect(shown(p.mgr)).toEqual(['btnAddLog', 'btnGrowGift']);
  p.mgr.SetButtonStateMainLay(5, false, one);
  expect(shown(p.mgr)).toEqual(['btnAddLog', 'btnGrowGift']);
  p.mgr.SetButtonStateMainLay(5, false, other);
  expect(shown(p.mgr)).toEqual(['btnGrowGift']);
});

test('an icon opens the window that asked for it, or what a feature has put behind it; the others say so', () => {
  const p = home();
  const TurnOn = vi.fn();
  const open = vi.fn();
  homeEntries({ btnFriend: open });
  p.mgr.SetButtonStateMainLay(21, true, { TurnOn });
  p.tap(p.ui.btnFreeCard);
  p.tap(p.ui.btnFriend);
  p.tap(p.ui.btnVideo);
  expect([TurnOn.mock.calls.length, open.mock.calls.length, p.lines]).toEqual([1, 1, ['录像：敬请期待']]);
});

test('buildings open by and by, and say what they wait for once the player is known', () => {
  const p = home();
  const { lock } = p.ui.boxShop.ui;
  // At level 0 the shop is closed, as 8 > 0, and its lock has a text, yet drawBuilding hides the
  // lock until the level is above 0.
  const unknown = vi.spyOn(GlobalData, 'MyLev').mockReturnValue(0);
  raise('UIE_ConInited');
  expect(lock.visible).toBe(false);
  unknown.mockRestore();
  raise('UIE_ConInited');
  expect(lock.visible).toBe(true);
  const shop = vi.fn();
  GameAction.add({ 118: shop });
  expect([p.ui.imgSummon.gray, p.ui.imgShop.gray, p.ui.boxShop.ui.desc.text]).toEqual([false, true, '8级开启']);
  const centre = (building: Node) => {
    p.mgr.ChkTween2(building);
    for (let n = 0; n < 70; n++) p.step();
    return p.ui.imgSysMap.x;
  };
  // A centred building has its middle at 375, so the map stands at 375 minus that middle: 500
  // would give -125. The wish building gives 0, the end where the drag in the next test stops too.
  expect([centre(p.ui.boxWish), centre(p.ui.boxShop)]).toEqual([0, 375 - p.ui.boxShop.x - p.ui.boxShop.width / 2]);
  p.tap(p.ui.boxShop);
  expect([shop.mock.calls.length, p.lines]).toEqual([0, ['商店8级开启']]);
  // The gate compares strictly: 8 > 8 is false, so level 8 itself opens the shop.
  p.player.set(WealthDefine.WT_DENGJI, 8);
  p.settle();
  p.tap(p.ui.boxShop);
  expect([shop.mock.calls.length, p.ui.imgShop.gray]).toEqual([1, false]);
});

test('the city follows a finger to its ends, and a drag is no tap', () => {
  const p = home();
  const act = vi.fn();
  GameAction.add({ 4: act });
  const [x, y] = p.ui.boxSummon.toStage(100, 100);
  p.finger.down(x, y);
  // The finger starts on the building of action 4 and travels 800 to the right, so a gesture
  // mistaken for a tap would reach the spy.
  for (let n = 1; n < 9; n++) p.finger.move(x + 100 * n, y);
  p.finger.up();
  for (let n = 0; n < 60; n++) p.step();
  expect([act.mock.calls.length, p.ui.imgSysMap.x]).toEqual([0, 0]);
});

test('menus fold away, and one mark stands for all that waits in them', () => {
  const p = home();
  const rest = () => {
    for (let n = 0; n < 30; n++) p.step();
  };
  CRedDot.STip(p, 'RedEm_Recs', true);
  expect(p.ui.boxTip.visible).toBe(false);
  p.tap(p.ui.btnExpend);
  rest();
  expect([p.ui.boxTip.visible, p.ui.boxLDH.visible]).toEqual([true, false]);
  // Must be read while the menu is folded; the last check compares it with the unfolded place
  // further left.
  const { x } = p.ui.boxLDH;
  p.tap(p.ui.btnExpend);
  rest();
  expect([p.ui.boxTip.visible, p.ui.boxLDH.visible, x > p.ui.boxLDH.x]).toEqual([false, true, true]);
});

test('icons that would cover the city wait in a drawer, and its button wears their red dots', () => {
  const p = home();
  const { btnActPanel, boxTipAct, pBox, boxLT1 } = p.ui;
  const rest = () => {
    for (let n = 0; n < 30; n++) p.step();
  };
  // Changes the requests, lets the slide end, then reads icon count, drawer button, drawer and the
  // button's red dot. With no ids it only waits and reads.
  const ask = (ids: readonly number[], on: boolean) => {
    for (const id of ids) p.mgr.SetButtonStateMainLay(id, on, p);
    rest();
    return [boxLT1.children.length, btnActPanel.visible, pBox.visible, boxTipAct.visible];
  };
  const BOX = 42; // the blind box
  p.player.set(WealthDefine.WT_DENGJI, 30);
  p.settle();
  CRedDot.STip(p, 'RedEm_Manghe', true);
  expect(ask([BOX, 5, 6], true)).toEqual([3, false, true, false]);
  // Six icons still lie open and take the sky up to 295. The seventh shuts the drawer, which frees
  // the sky, and the blind box's dot passes to the button.
  expect([ask([9, 10, 13], true), p.mgr.skyTaken]).toEqual([[6, true, true, false], 295]);
  expect([ask([21], true), p.mgr.skyTaken]).toEqual([[7, true, false, true], 0]);
  p.tap(btnActPanel);
  expect(ask([], true)).toEqual([7, true, true, false]);
  p.tap(p.ui.boxShop); // beside the drawer
  // The blind box is already in, so these two ids add only one icon: 7 becomes 8.
  expect(ask([BOX, 22], true)).toEqual([8, true, false, true]);
  expect(ask([BOX], false)).toEqual([7, true, false, false]);

  stage.height = 1624;
  MgrDiLan.getMe().TurnOn();
  stage.height = 1334;
  for (const { id } of rows(TplBtnPos, { type: 1 })) p.mgr.SetButtonStateMainLay(id, true, p);
  p.tap(btnActPanel);
  rest();
  const { btnChat, boxHints } = MgrDiLan.getMe().ui;
  expect(btnChat.toStage(0, 0)[1] - pBox.toStage(0, pBox.height)[1]).toBeGreaterThan(-5); // they stand clear of each other
  // Kept before the icons go, while the open drawer hides the invitations. With six left they
  // return, and placeHints takes the larger of 190 and 295.
  const below = boxHints.visible;
  for (const icon of boxLT1.children.slice(6)) icon.remove();
  expect([below, boxHints.visible, boxHints.x]).toEqual([false, true, 295]); // invitations, beside the few that are left
});

test('whoever comes back hears once, when he sees the city, that his chest is full', () => {
  const p = home();
  const hunt = { info: { starttick: 7 }, elapsed: 12 * HOUR, maxHuntT: 12 * HOUR };
  const told: string[] = [];
  // Runs ten seconds, longer than the one-second look and the five-second pause of News. The
  // splice empties the list, so each call gives only what was told since the last.
  const rest = () => {
    for (let n = 0; n < 100; n++) p.step(100);
    return told.splice(0);
  };
  MgrDiLan.getMe().TurnOn();
  rest();
  fake('Hunt', hunt);
  fake('SysTipBubble', { tip: (_, __, words) => void told.push(words) });
  const covered = vi.spyOn(stageMgr, 'isCovered', 'get').mockReturnValue(true);
  p.push('2.47');
  const before = rest();
  covered.mockRestore();
  const after = rest();
  p.push('2.47'); // a lost link is back
  expect([before, after, rest()]).toEqual([[], ['挂机收益已满'], []]);
});

test('on a stage that changes its height icons stay in their rows, folded menus come back to their place, and the chat keeps its count', () => {
  const p = home();
  const bar = MgrDiLan.getMe();
  bar.TurnOn();
  const { btnChat, labMsgNum } = bar.ui;
  const rest = () => {
    for (let n = 0; n < 30; n++) p.step();
  };
  p.mgr.SetButtonStateMainLay(5, true, p);
  const { btnAddLog, boxLDH, btnExpend } = p.ui;
  // Menu and chat are measured from what they hang on, so the numbers stay equal when the stage
  // grows by 200.
  const places = () => ({ icon: btnAddLog.y, menu: boxLDH.y - btnExpend.y, chat: btnChat.y - layers.main.height });
  const before = places();
  p.tap(btnExpend);
  rest();
  stage.height += 200;
  p.tap(btnExpend);
  rest();
  expect(places()).toEqual(before);
  expect(btnChat.holds(labMsgNum)).toBe(true);
  stage.height -= 200;
  const talk = vi.fn();
  homeEntries({ btnChat: talk });
  // InitLay hides the chat button until this message comes, so it must precede the tap.
  p.push('2.47');
  p.tap(btnChat);
  expect(talk).toHaveBeenCalledOnce();
});

test('the chat stands equally far from the foot of every stage', () => {
  const feet = [1334, 1461, 1624].map((height) => {
    stage.height = height;
    home();
    const bar = MgrDiLan.getMe();
    bar.TurnOn();
    return layers.main.height - bar.ui.btnChat.y;
  });
  stage.height = 1334;
  expect(new Set(feet).size).toBe(1);
});

test('the challenge book reminds once a stage, beside its icon, unless the player has enough of it', () => {
  const p = home();
  const TurnOn = vi.fn();
  fake('s_FightBook', { TurnOn, next: {} as never });
  const at = (itemid: number, itemcount: number) => {
    p.push('9.36', { info: { itemid, itemcount } });
    p.settle();
    return p.mgr.Flag();
  };
  p.player.set(WealthDefine.WT_DENGJI, 30);
  // The pushes run from left to right on one manager, so their order is part of the test.
  expect([at(1, 0), at(1, 2), at(2, 0), at(2, 1)]).toEqual([false, true, true, true]);
  const { boxTips } = GlobalRef.HdRemindTips!.ui;
  // Distance from the bubble's right edge to the icon's left edge, and between their middles: a
  // bubble at 100, 200 wide, with the icon at 304 gives 4 and 0.
  const gap = () => {
    const [[x, y], [iconX, iconY]] = [boxTips, p.ui.imgAdChlgbook].map((node) => node.toStage(0, node.height / 2)) as [Point, Point];
    return [Math.round(iconX - x - boxTips.width), iconY - y];
  };
  stage.height += 200;
  expect(gap()).toEqual([4, 0]);
  const openEvent = vi.fn();
  // Seven icons are enough to shut the drawer, so it has to be opened by its button.
  for (const id of [5, 6, 9, 10, 14, 21, 22]) p.mgr.SetButtonStateMainLay(id, true, { TurnOn: openEvent });
  p.tap(p.ui.btnActPanel);
  p.step(500);
  const [x, y] = p.ui.boxLT1.children.at(-1)!.toStage(42, 76); // the open drawer lies over the bubble
  p.finger.down(x, y);
  p.finger.up();
  expect(openEvent).toHaveBeenCalledOnce();
  p.tap(p.ui.btnActPanel);
  p.step(500);
  p.tap(boxTips);
  expect(TurnOn).toHaveBeenCalledOnce();
  stage.height -= 200;
  p.mgr.checkFlag(false);
  expect(at(3, 0)).toBe(false);
});

test('the bar leads to the battle and back to the city; a replay ends with any of its buttons', () => {
  const way = { HomeMode: true, Turn2Combat: vi.fn(), GoHome: vi.fn(), Change2Home: vi.fn() };
  const p = play(MgrDiLan.getMe, player);
  fake('BattleSwitch', way);
  fake('s_HDEntry', { BindFightImg() {} });
  p.open();
  p.tap(p.ui.btnAutoHuting);
  p.tap(p.ui.btnHome);
  expect([way.Turn2Combat.mock.calls, way.GoHome.mock.calls]).toEqual([[[]], [[true]]]);
  // MClick ends a watched replay before it tells the buttons apart, so the bag button serves as
  // well as another.
  fake('s_HandleFight', { CurFightLay: { watched: true } as never });
  p.tap(p.ui.btnBag);
  expect(way.Change2Home.mock.lastCall).toEqual([]);
});

test('power gained with a level is told once the player has read what that level brings', () => {
  const p = play(MgrDiLan.getMe, player);
  const panel = { isOpen: true };
  const showCPChange = vi.fn();
  fake('s_HDEntry', { BindFightImg() {} });
  fake('s_LevUpMgr', panel);
  fake('TipsCPChange', { showCPChange });
  p.open();
  // The 3000 ms step carries the first power past the quiet 2000 ms; without it the next rise
  // would be swallowed.
  const rise = (power: number) => {
    p.push('2.10', { FightScore: power });
    p.step(3000);
    return showCPChange.mock.calls;
  };
  rise(100);
  // The rise to 150 keeps 100 as the untold start, 170 does not replace it, and 160 only lowers
  // the end. Once the panel closes, the look every 300 ms finds it shut and tells 100 to 160 in
  // one piece.
  expect([rise(150), rise(170), rise(160)]).toEqual([[], [], []]);
  panel.isOpen = false;
  p.step(500);
  expect(showCPChange.mock.calls).toEqual([[100, 160]]);
  // At 200 the panel is open and a new look is pending; at 220 it is shut, so 160 to 220 is told
  // at once. That clears the untold power, and a late look finds nothing to repeat.
  for (const power of [200, 220]) {
    panel.isOpen = power === 200;
    p.push('2.10', { FightScore: power });
    p.step(100);
  }
  p.step(1000);
  expect(showCPChange.mock.calls.slice(1)).toEqual([[160, 220]]);
});
