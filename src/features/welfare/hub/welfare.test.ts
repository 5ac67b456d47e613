import { expect, onTestFinished, test } from 'vitest';
import { TplDailyIns, Tplpagecontrol } from '#gen/tables';
import '#stand/rows/index';
import { CRedDot, GameArguments, row, set, WealthDefine as W } from '#kit';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { welfare } from './days.stand.ts';
import { ManagerResRecovery } from './ManagerResRecovery.ts';
import { MgrBaozi } from './MgrBaozi.ts';
import { MgrFuLi } from './MgrFuLi.ts';
import { MgrJiJin } from './MgrJiJin.ts';
import { MgrJiJinFanLi } from './MgrJiJinFanLi.ts';
import { MgrJiTianLeiChong } from './MgrJiTianLeiChong.ts';
import { MgrMonthCards } from './MgrMonthCards.ts';
import './index.ts';
import { MgrHDLvUp } from './MgrHDLvUp.ts';
import { Tabs } from './tabs.ts';

/**
 * Level 45 is what the expected texts rest on, such as 45/30 in the tiers. The level is set before
 * the window opens, so the tabs are chosen with it.
 */
function enter(tag = '') {
  const p = play(MgrFuLi.getMe, welfare);
  p.player.set(W.WT_DENGJI, 45);
  p.open(() => (tag ? p.mgr.openTag(tag) : p.mgr.OpenType(1, 1)));
  return p;
}

test('tiers are listed, claimed and counted down', () => {
  const p = enter();
  const { ui } = MgrHDLvUp.getMe();
  const tiers = () => ui.listRwds.cells.map(({ ui: k }) => [k.desc.text, k.num.text, k.done.label, k.done.disabled, k.tip.visible]);
  expect(tiers()).toEqual([
    ['等级达到30级 (45/30)', '剩余：9份', '领取', false, true],
    ['等级达到40级 (45/40)', '剩余：12份', '领取', false, true],
    ['等级达到50级 (45/50)', '剩余：5份', '领取', true, false],
    ['等级达到60级 (45/60)', '剩余：5份', '领取', true, false],
  ]);
  expect(ui.labTime.text).toBe('剩余 1天23小时');
  // The second tier goes first: a claimed tier moves to the end, so tapping cell 0 first would
  // shift the others. The level 40 tier ends up last, with 11 of its 12 left.
  for (const n of [1, 0]) p.tap(ui.listRwds.cell(n)?.ui.done);
  expect(tiers()[3]).toEqual(['等级达到40级 (45/40)', '剩余：11份', '已领取', true, false]);
});

test('cards pay out each day while they run', () => {
  const p = enter('moncard');
  const { ui } = MgrMonthCards.getMe();
  const cards = () => ui.listCard.cells.map(({ ui: k }) => `${k.left.text} ${k.btn.label}${k.btn.disabled ? '' : '!'}`);
  expect(cards()).toEqual(['累计可得600元宝 ￥18!', '累计可得3300元宝 ￥30!', '0/30 去充值!', '0/98 去充值!']);
  // One payment of 30 starts two cards: the one sold for ￥30 and the one that asks for 30 paid in
  // all, which stood at 0/30.
  p.buy(342);
  p.settle();
  expect([cards().slice(1, 3), CRedDot.tipType('RedEm_Yueka2')]).toEqual([['剩余：30天 领取!', '剩余：30天 领取!'], true]);
  p.push('13.21', { info: [{ monthcardtype: 29, left: 5 }] }); // the farm has a card of its own
  for (const n of [1, 2]) p.tap(ui.listCard.cell(n)?.ui.btn);
  expect([cards().slice(1, 3), CRedDot.tipType('RedEm_Yueka2')]).toEqual([['剩余：30天 已领取', '剩余：30天 已领取'], false]);
  // After thirty days both have run out. The third card counts from 0/30 again, while the fourth
  // still holds the 30 paid towards its 98.
  for (let day = 1; day <= 30; day++) p.nextDay();
  p.open(() => p.mgr.openTag('moncard'));
  expect([cards(), CRedDot.tipType('RedEm_Yueka2')]).toEqual([
    ['累计可得600元宝 ￥18!', '累计可得4290元宝 ￥30!', '0/30 去充值!', '30/98 去充值!'],
    false,
  ]);
});

test('a fund pays for what is reached once it is bought; others are sold to holders of the large card', () => {
  // Every kind of progress stands at 45, so what can be claimed depends only on the purchase and
  // on each row's goal.
  fake('s_SomeMgr', { getValByType: () => 45, bindResEmLab: () => {}, delResEmLab: () => {} });
  const p = enter('fund0');
  const { ui } = MgrJiJin.getMe();
  expect([ui.btnBuy.label, ui.listItem.cell(0)?.ui.btnGet.disabled]).toEqual(['￥98购买', true]);
  p.buy(361);
  p.step(100);
  // The third row carries order 3, as the message below shows. The dot stays lit after this claim
  // because other reached rows still wait.
  p.tap(ui.listItem.cell(2)?.ui.btnGet);
  p.step(100);
  expect(p.sent().at(-1)).toMatchObject(['13.32', { type: 1, step: 1, order: 3 }]);
  expect([p.player.amount(W.WT_YB) > 0, ui.btnBuy.label, CRedDot.tipType('RedEM_FULI_CZ1')]).toEqual([true, '已购买', true]);
  p.push('13.33', { info: [{ type: 3, step: 1 }] }); // tells of that one alone
  p.step(100);
  expect(ui.btnBuy.label).toBe('已购买');
  expect(ui.TabChange.items.map(({ visible }) => visible)).toEqual([true, false, false, true]); // nobody sells the second, and the next is for later
  p.tap(ui.TabChange.items[3]);
  expect(String(ui.listItem.cell(0)?.ui.name.html)).toBe('战力达到10000');
  p.open(() => p.mgr.openTag('indulgence'));
  const days = MgrJiJinFanLi.getMe().ui;
  // A price here, and not the call to activate the card, shows that the player already counts as a
  // holder. The ￥98 paid for the first fund equals the sum that the last card asks for in the test
  // above.
  expect(days.btnBuy.label).toBe('￥98购买');
  p.buy(396);
  p.settle();
  // On the day of purchase only the first day is due, so taking it puts the dot out.
  p.tap(days.listRwd.cell(0));
  expect({ taken: days.listRwd.cell(0)?.ui.state1.visible, dot: CRedDot.tipType('RedEM_FULI_TZTH') }).toEqual({ taken: true, dot: false });
});

test('the funds are there as soon as one kind of them is', () => {
  const first = row(Tplpagecontrol, Tabs.funds)!;
  const { level } = first;
  // Registered before the change, so the row gets its level back even if the test fails. Level 99
  // is out of reach for a player of 45.
  onTestFinished(() => void set(first, { level }));
  set(first, { level: 99 });
  enter('fund0');
  expect(MgrJiJin.getMe().isOpen && MgrJiJin.getMe().ui.TabChange.selectedIndex).toBe(3);
});

test('more attempts of a kind stay when another one is told', () => {
  const p = enter();
  const told = (...freetimeinfos: { addtype: number; addnum: number }[]) => p.push('28.153', { gotaward: [], freetimeinfos });
  told({ addtype: 1, addnum: 2 }, { addtype: 3, addnum: 1 });
  // The second message names kind 4 alone; kinds 1 and 3 must keep their 2 and 1.
  told({ addtype: 4, addnum: 1 });
  expect([1, 3, 4].map((kind) => MgrBaozi.getMe().getGamePlayTime(kind))).toEqual([2, 1, 1]);
});

test('a version under review has none of the pages', () => {
  GameArguments.args.versiontype = '1';
  // The arguments outlive the test, and the other tests need their tabs, so the flag goes back
  // whatever happens.
  onTestFinished(() => {
    GameArguments.args.versiontype = '0';
  });
  const p = enter();
  expect(p.ui.listTab.array.map(({ tpl }) => tpl.name)).toEqual(['升级有礼']);
});

sample(TplDailyIns, { insID: 1, type: 1, diff: 2, rwd: '701001_20000' });
test('days with enough money paid count, a meal grants more attempts, and what was missed is had until none is left', () => {
  const p = enter('leap');
  p.player.pay(30);
  p.sync();
  p.settle();
  const { ui } = MgrJiTianLeiChong.getMe();
  expect([ui.listRwds.cell(0)?.ui.done.label, CRedDot.tipType('RedEm_R49')]).toEqual(['领取', true]);
  p.tap(ui.listRwds.cell(0)?.ui.done);
  expect(CRedDot.tipType('RedEm_R49')).toBe(false);

  const meals = MgrBaozi.getMe();
  p.open(() => p.mgr.openTag('baozi'));
  p.away(3_600_000); // it is past seven
  p.step(500);
  expect(meals.ui.listMeal.cell(0)?.ui.btnGet.label).toBe('免费领取');
  expect(CRedDot.tipType('RedEm_FuliBaozi')).toBe(true);
  p.tap(meals.ui.listMeal.cell(0)?.ui.btnGet);
  expect([meals.getGamePlayTime(1), CRedDot.tipType('RedEm_FuliBaozi')]).toEqual([1, false]);
  // From past seven, five hours lead into lunch, which is free; three more lead past it, and it
  // now costs 20.
  const lunch = [5, 3].map((hours) => {
    p.away(hours * 3_600_000);
    p.step(500);
    return meals.ui.listMeal.cell(1)?.ui.btnGet.label;
  });
  expect(lunch).toEqual(['免费领取', '补领 20元宝']);

  expect(CRedDot.tipType('RedEm_Ziyuanzhaohui')).toBe(false); // on his first day he has missed nothing
  p.nextDay();
  p.open(() => p.mgr.openTag('resrecovery'));
  const { listItem, tabRecoveryType } = ManagerResRecovery.getMe().ui;
  // With 50 in hand the price of 60 is out of reach, so the tap must send nothing.
  p.player.set(W.WT_YB, 50);
  tabRecoveryType.selectedIndex = 1;
  p.settle();
  // Empties the record of sent messages, so that the empty list below speaks of the tap alone.
  p.sent();
  p.tap(listItem.cell(1)?.ui.btnGet);
  expect([listItem.cell(1)?.ui.btnGet.label, p.sent()]).toEqual(['60元宝', []]);
  const brings = () => listItem.array.map(({ rwds }) => rwds.length);
  // Read before the switch to the free tab, since the same list is then filled anew.
  const paid = brings();
  tabRecoveryType.selectedIndex = 0;
  p.settle();
  expect([paid, brings()]).toEqual([
    [1, 5, 1],
    [3, 1, 0],
  ]);
  expect(listItem.cell(2)?.ui.btnGet.disabled).toBe(true); // half of a single thing is nothing
  // Three times two makes six taps. The dot must be lit before each of them and go out only after
  // the sixth.
  for (const _ of [1, 2, 3].flatMap(() => [1, 2])) {
    expect(CRedDot.tipType('RedEm_Ziyuanzhaohui')).toBe(true);
    p.tap(listItem.cell(0)?.ui.btnGet); // what is used up goes last
  }
  expect(CRedDot.tipType('RedEm_Ziyuanzhaohui')).toBe(false);
});
