/*
 * Drives the pass window the way a player would: each test starts a simulated game, changes wealth
 * or time, taps real controls, and reads labels, red dots, mails or state back. enter() gives the
 * common starting point and buyPoints() the one purchase that two tests share. Changes only show
 * once the simulation has moved on, so a settle() or step() usually stands between an action and
 * the check that follows. Pages such as daily() and limited() are shared getters, so they are
 * asked for their state after the game has been set up.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import '#stand/rows/index';
import { ActionID, CRedDot, DAY, GameAction, MgrBuyZL, type PassPage, send, TipBox, tasksOf, WealthDefine as W, weekdayOf } from '#kit';
import { mails } from '#stand/mails';
import { fake, play } from '#test/play';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { MgrChooseZL, PanelOpRwdChoose } from './MgrChooseZL.ts';
import { MgrNowmalZL } from './MgrNowmalZL.ts';
import { passes } from './pass.stand.ts';
import { daily, heroes, ladder, limited } from './passes.ts';
import './index.ts';

function enter() {
  const p = play(MgrNowmalZL.getMe, passes);
  GameAction.add({ [ActionID.FID_Chouka]: () => {}, [ActionID.Recharge]: () => {} });
  // Level 70 clears the minimum of 10 in passes.ts, without which the daily, war, ladder, spirits
  // and heroes tabs would not be offered.
  p.player.set(W.WT_DENGJI, 70);
  // With 250 points exactly the first two levels of the daily pass are open, which the
  // expectations on levels() rely on.
  p.player.set(W.WT_DAYSCORE, 250);
  p.settle();
  const tabs = () => p.ui.tabZL.items.filter(({ visible }) => visible).map(({ label }) => label);
  // Reads the first four rows; a trailing "!" means that the button is enabled, so '领取!' can be
  // claimed and '领取' cannot yet.
  const levels = () =>
    daily()
      .ui.listRwd.cells.slice(0, 4)
      .map(({ ui: k }) => k.btnOper.label + (k.btnOper.disabled ? '' : '!'));
  return { p, tabs, levels };
}

/** What that adds to the points of a pass. */
function buyPoints({ player, tap, step }: ReturnType<typeof enter>['p'], { ui, pass }: PassPage) {
  // The result is a difference, so points the pass already had do not count. The sale gives as
  // many points as it costs, hence 100 for 100 currency.
  const before = pass?.score ?? 0;
  player.give({ wealth: W.WT_YB, cnt: 100 });
  step(100);
  tap(ui.btnBuyPoints);
  tap(LayTipCost.getMe().ui.btnConfirm);
  step(100);
  return (pass?.score ?? 0) - before;
}

test('all levels are claimed at once, more of them after the pass is bought; then the dot goes out', () => {
  const { p, levels } = enter();
  p.open();
  expect([levels(), CRedDot.tipType('RedEm_JLT1')]).toEqual([['领取!', '领取!', '领取', '领取'], true]);
  // One tap on the second row claims the first row too. Both buttons stay enabled afterwards,
  // because the next tap on them leads to the purchase dialog.
  p.tap(daily().ui.listRwd.cell(1)?.ui.btnOper);
  expect([levels(), CRedDot.tipType('RedEm_JLT1')]).toEqual([['激活领取!', '激活领取!', '领取', '领取'], false]);
  p.tap(daily().ui.listRwd.cell(1)?.ui.btnOper);
  const shop = MgrBuyZL.getMe().ui;
  expect([shop.btnBuy.label, shop.btnBuy.disabled]).toEqual(['￥30购买', false]);
  p.buy(880);
  p.settle();
  // Buying opens a second set of prizes on levels already claimed, so the button and the dot come
  // back.
  expect([shop.btnBuy.disabled, levels()[0], CRedDot.tipType('RedEm_JLT1')]).toEqual([true, '领取!', true]);
  MgrBuyZL.getMe().TurnOff();
  p.step(400);
  p.tap(daily().ui.listRwd.cell(0)?.ui.btnOper);
  expect([levels(), CRedDot.tipType('RedEm_JLT1')]).toEqual([['已领取', '已领取', '领取', '领取'], false]);
});

test('points are for sale on the last day while they open levels; what a bought pass leaves unclaimed comes by mail', () => {
  const { p } = enter();
  p.buy(880);
  // Six days on, the pass is in its last day and close enough to its reset for points to be on
  // sale.
  p.nextDay(6);
  p.settle();
  p.open();
  const { btnBuyPoints } = daily().ui;
  const offered = [btnBuyPoints.visible];
  // 1200 points leave no level to open, so the button has to vanish although the day has not
  // changed.
  p.player.set(W.WT_DAYSCORE, 1200);
  p.settle();
  offered.push(btnBuyPoints.visible);
  p.nextDay();
  p.settle();
  // Filtering by title keeps other mails out, and the expected single amount also proves that only
  // one such mail was sent.
  const sent = p.player.me.of(mails).list.filter(({ title }) => title === '战令奖励');
  expect([offered, sent.map(({ items }) => items.find(({ id }) => id === 701002)?.cnt), daily().pass?.score]).toEqual([
    [true, false],
    [1560],
    0,
  ]);
});

test('the list goes to what can be claimed when points come in, and stays when it is claimed', () => {
  const { p } = enter();
  p.open();
  const { listRwd } = daily().ui;
  const before = listRwd.scrollBar.value;
  p.player.set(W.WT_DAYSCORE, 900);
  p.settle();
  const { value } = listRwd.scrollBar;
  expect([before, value > 0]).toEqual([0, true]);
  // The ninth row, far enough down that a list jumping back to its top after the claim would be
  // noticed.
  p.tap(listRwd.cell(8)?.ui.btnOper);
  expect([listRwd.cell(8)?.ui.btnOper.label, listRwd.scrollBar.value]).toEqual(['激活领取', value]);
});

test('back from the tasks the levels stand where the player is', () => {
  const { p } = enter();
  p.player.set(W.WT_ZLPOING, 900);
  p.open(() => p.mgr.TurnOnByIdx(4));
  const { listRwd, tabContentType } = limited().ui;
  const { value } = listRwd.scrollBar;
  // Goes to the tasks and back to the levels. The check that the value is above 0 keeps two
  // unscrolled lists from passing as equal.
  for (const tab of [1, 0]) p.tap(tabContentType.items[tab]);
  expect([value > 0, listRwd.scrollBar.value]).toEqual([true, value]);
});

test('in its last days a pass asks before it is sold, unless it begins anew', () => {
  const { p } = enter();
  // The limited pass starts with 13 days and 23 hours, so twelve days bring it near its end. The
  // daily one has begun anew by then.
  for (let day = 1; day <= 12; day++) p.nextDay();
  for (const [page, asks] of [
    [daily(), false],
    [limited(), true],
  ] as const) {
    p.open(() => page.TurnOn());
    p.tap(page.ui.btnActive);
    p.tap(MgrBuyZL.getMe().ui.btnBuy);
    // An open dialog means that the purchase waits for an answer; without a question it goes
    // through and closes.
    expect(MgrBuyZL.getMe().isOpen).toBe(asks);
  }
});

test('a pass that ends is no longer sold, though its window stays', () => {
  const { p } = enter();
  p.open(() => limited().TurnOn());
  p.tap(limited().ui.btnActive);
  const sold = MgrBuyZL.getMe().isOpen;
  // An empty list from the server ends the running events, which must close both the page and the
  // purchase dialog above it.
  p.push('28.4', { infos: [] });
  p.step(100);
  expect([sold, MgrBuyZL.getMe().isOpen, limited().isOpen, p.mgr.isOpen]).toEqual([true, false, false, true]);
});

test('tabs come with their functions and events, and go with them', () => {
  let closed = 53;
  // The fake reads closed at each call, so setting it to 0 later unlocks function 53, the ladder,
  // without another start.
  fake('s_FOpen', { FunOK: (id) => id !== closed });
  const { p, tabs } = enter();
  p.open();
  expect(tabs()).toEqual(['每日', '战争', '军功', '烽火', '自选', '灵饰', '时装一']);
  expect({ opens: p.mgr.TurnOnByIdx(3), shown: ladder().isOpen }).toEqual({ opens: false, shown: false });
  closed = 0;
  expect({ opens: p.mgr.TurnOnByIdx(3), shown: ladder().isOpen }).toEqual({ opens: true, shown: true });
  p.open(() => p.mgr.TurnOnByIdx(4)); // its event tells until when it runs, and what its points cost
  const points = buyPoints(p, limited());
  expect([limited().ui.labTime.text, points]).toEqual(['13天23小时', 100]);
});

test('tasks earn points by themselves, each once', () => {
  const { p } = enter();
  p.step(100);
  // The points arrive without any tap on a task.
  expect(p.player.amount(W.WT_ZLPOING)).toBe(80);
  p.open(() => p.mgr.TurnOnByIdx(4));
  limited().ui.tabContentType.selectedIndex = 1;
  p.settle();
  expect(limited().ui.listTask.cells.map(({ ui: k }) => `${k.labDesc.text} ${k.btnOper.label}`)).toEqual([
    '拥有英雄(0/30) 前往',
    '今日充值(0/30) 前往',
    '登录游戏(1/1) 已领取',
  ]);
});

test('tasks of the week are done once in each week', () => {
  const { p } = enter();
  const weekly = () => tasksOf(10, 2)().map(({ count, goal, got }) => `${count}/${goal} ${got}`)[0];
  // On a Wednesday this gives (8 - 3) % 7 = 5 days. On a Monday it gives 0, which becomes 7, so
  // the test always moves into a fresh week.
  const days = (7 + 1 - weekdayOf(p.player.me.now)) % 7 || 7; // until Monday
  p.nextDay(days);
  p.settle();
  const monday = weekly();
  p.nextDay();
  p.settle();
  p.step(100);
  const tuesday = weekly();
  // Six days after Tuesday is the next Monday, where the count starts again at 1 of 2.
  p.nextDay(6);
  p.settle();
  expect([monday, tuesday, weekly()]).toEqual(['1/2 false', '2/2 true', '1/2 false']);
});

test('a prize is picked and locked before the pass is sold; until then the pick is shown', () => {
  const { p } = enter();
  p.open(() => p.mgr.TurnOnByIdx(6));
  const mgr = MgrChooseZL.getMe();
  const picker = PanelOpRwdChoose.getMe();
  expect(mgr.ui.btnActive.gray).toBe(true);
  p.tap(mgr.ui.btnActive);
  expect(p.lines.at(-1)).toBe('请先锁定自选奖励');
  // A visit to another page and back shows that the gray button belongs to the page and not to the
  // window.
  p.mgr.TurnOnByIdx(0);
  expect(daily().ui.btnActive.gray).toBe(false);
  p.mgr.TurnOnByIdx(6);
  p.settle();
  p.tap(mgr.ui.imgTipSelectCus);
  p.tap(picker.ui.listItem2.cell(1));
  p.tap(picker.ui.btnConfirm);
  expect([mgr.grade, mgr.ui.btnLockCus.disabled, mgr.ui.ListShowRwd.array]).toMatchObject([2, false, [{ id: 207012, cnt: 20 }]]);
  // Answers the confirmation with yes at once, for this one call only.
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  p.step(400);
  p.tap(mgr.ui.btnLockCus);
  expect([mgr.hasChoose, mgr.grade, mgr.ui.btnLockCus.disabled, mgr.ui.btnActive.gray]).toEqual([true, 2, true, false]);
});

test('tasks of the day for the pass of heroes can be done again on the next one', () => {
  const { p } = enter();
  const claim = () => {
    send('13.64', { index: 510 });
    p.settle();
    return p.player.amount(W.WT_ZHANLI1);
  };
  // The second claim on the same day must add nothing, so the total stays at 80 until the next day
  // brings 160.
  const today = [claim(), claim()];
  p.nextDay();
  expect([today, claim()]).toEqual([[80, 80], 160]);
});

test('a pass of heroes that was bought lasts as long as the server shows it', () => {
  const { p } = enter();
  const { me } = p.player;
  // The zone is changed in place below, so its values are copied first and put back even when the
  // test fails.
  const before = { ...me.who.zone };
  onTestFinished(() => void Object.assign(me.who.zone, before));
  Object.assign(me.who.zone, { opened: me.now - 3 * DAY });
  p.state.of.clear();
  p.nextDay();
  p.nextDay(11); // the second one has begun
  p.enter();
  p.open(() => p.mgr.TurnOnByIdx(2));
  const tasks = [1, 2].map((tab) => {
    p.tap(heroes().ui.tabContentType.items[tab]);
    return heroes().ui.listTask.array.length;
  });
  p.tap(heroes().ui.tabContentType.items[0]);
  expect([tasks, buyPoints(p, heroes())]).toEqual([[3, 3], 100]);
  p.buy(888);
  // The steps add up: the pass is still paid for after 12 days and no longer after 14.
  const bought = [12, 2].map((days) => {
    p.nextDay(days);
    return p.state.of.get(6)?.npay;
  });
  expect(bought).toEqual([1, 0]);
});
