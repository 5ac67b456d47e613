import { expect, test, vi } from 'vitest';
import { EntityCardMgr, GlobalData, GlobalRef, LayReturns, send, TipBox } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { CRYSTAL } from '#stand/rows/items';
import { play } from '#test/play';
import { heroServer } from '../../heroes/heroes/heroes.stand.ts';
import { MgrHeroReburn } from '../../heroes/heroes/reborn.ts';
import '../../heroes/palace/index.ts';
import '../../system/role/index.ts';
import './index.ts';
import { crystal } from './crystal.stand.ts';
import { ConvertExp, LayChooseHero, TipLevels, TipTwoWays } from './dialogs.ts';
import { MgrShuiJing } from './MgrShuiJing.ts';

const TALISMAN = 400117;

function begin() {
  const p = play(MgrShuiJing.getMe, crystal);
  // Exactly six at level 90, so they fill the deciding places and the crystal stands at 90, while
  // the two at level 10 stay on offer.
  for (const sign of [1003, 2001, 2003, 3001, 3003, 4001]) p.player.recruit(heroId(sign, 7), { lev: 90 });
  p.player.recruit(heroId(1008, 3), { lev: 10 });
  p.player.recruit(heroId(1009, 4), { lev: 10 });
  p.sync();
  p.open();
  // Looked up anew on each call, so that a test reads the hero as he is after the latest sync.
  const weak = () => EntityCardMgr.getMe().Cards.find(({ Sign }) => Sign === 1009)!;
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    // Half a second passes before and after each tap, to let delayed work run.
    p.step(500);
    p.tap(node);
    p.step(500);
  };
  return { ...p, weak, tap, slot: (n: number) => p.ui.listSlot.cell(n - 1) };
}

test('whoever stands in the crystal has its level, and his own again when he leaves; his slot cools down', () => {
  const { tap, slot, ...p } = begin();
  tap(slot(2));
  tap(LayChooseHero.getMe().ui.listCard.cell(0)); // the six best are not on offer, the next one comes first
  tap(LayChooseHero.getMe().ui.btnConfirm);
  expect([p.weak().Lev, p.weak().DisMiss(), TipLevels.getMe().isOpen]).toEqual([90, 5, true]);
  tap(TipLevels.getMe().ui.btnConfirm);
  p.player.me.of(heroServer);
  MgrHeroReburn.getMe().open(p.weak()); // nothing comes back for a level that is lent
  expect([LayReturns.getMe().isOpen, p.lines.at(-1)]).toEqual([false, '该英雄正在水晶中共鸣，请先取出']);
  // Sent past the screen as well: his level stays at 90 and no gold comes back.
  send('3.129', { cardonlyid: p.weak().OnlyID });
  p.settle();
  expect([p.weak().Lev, GlobalData.CoinRes.Gold]).toEqual([90, 0]);
  tap(slot(2));
  tap(TipLevels.getMe().ui.btnConfirm);
  // He is back at the 10 that the slot remembered, and other features no longer find him in the
  // crystal.
  expect([p.weak().Lev, GlobalRef.s_Crystal?.isAdded(p.weak().OnlyID)]).toEqual([10, false]);
  expect(slot(2)?.ui.labCD.text).not.toBe('');
  // Exactly the price of ending the wait, so none may be left afterwards.
  p.player.give({ id: TALISMAN, cnt: 2 });
  tap(slot(2));
  tap(TipTwoWays.getMe().ui.btnByItem);
  expect([slot(2)?.ui.labCD.text, p.player.count(TALISMAN)]).toEqual(['', 0]);
});
test('whoever comes in asks who stands in the crystal, before he has looked there', () => {
  const p = begin();
  p.mgr.TurnOff();
  p.sent();
  // The screen is closed, so the request for the crystal has to come from this message alone.
  p.push('2.47');
  p.step();
  expect(p.sent().map(([cmd]) => cmd)).toContain('3.110');
});
test('a slot shows its hero as the crystal tells him', () => {
  const { slot, ...p } = begin();
  const { CardID: cardid, OnlyID: cardonlyid } = p.weak();
  // 127 differs from his own level of 10, which shows that the slot draws the card from the
  // message and not from the player's list.
  p.push('3.110', { slotVal: 3, slotInfo: [{ index: 2, nOldLev: 10, cardInfo: { cardid, cardonlyid, lev: 127 } }] });
  p.step(500);
  expect([slot(2)?.ui.boxCard.ui.level.text, p.mgr.isAdded(cardonlyid)]).toEqual(['127', true]);
});
test('more slots cost more; further ones wait for the next', () => {
  const { tap, slot, ...p } = begin();
  // Three slots are open, so the fifth has to wait for the fourth: one line of text and no dialog.
  tap(slot(5));
  expect([p.lines.length, TipTwoWays.getMe().isOpen]).toEqual([1, false]);
  // The fourth slot costs as many as its number, so these four light its dot and are used up by
  // opening it.
  p.player.give({ id: TALISMAN, cnt: 4 });
  p.settle();
  expect(slot(4)?.ui.imgTipUnlock.visible).toBe(true);
  tap(slot(4));
  tap(TipTwoWays.getMe().ui.btnByItem);
  expect([p.state.opened, p.player.count(TALISMAN), slot(4)?.ui.imgLock.visible]).toEqual([4, 0, false]);
});
test('while a slot is on its way, the next one is not asked for', () => {
  const { tap, ...p } = begin();
  // Enough for the fourth and the fifth together, 4 + 5 = 9, so a lack of goods cannot be what
  // stops the second tap.
  p.player.give({ id: TALISMAN, cnt: 20 });
  p.settle();
  tap(p.ui.btnAddSlot);
  p.slowly(() => {
    tap(TipTwoWays.getMe().ui.btnByItem);
    // The first request is still unanswered here, so this tap may open no dialog, and only one
    // slot is added.
    tap(p.ui.btnAddSlot);
  });
  p.settle();
  expect([p.state.opened, TipTwoWays.getMe().isOpen]).toEqual([4, false]);
});
test('experience becomes crystals, and these a bonus for all heroes that grows with the stars', () => {
  const { tap, ...p } = begin();
  const before = p.weak().Cp;
  const most = ConvertExp.getMe();
  // Experience for ten crystals only, fewer than the 50 that one conversion allows.
  p.player.give({ res: 8, cnt: 2000 * 10 }, { res: 1, cnt: 10_000 });
  p.settle();
  tap(p.ui.btnStuff);
  // Chooses more than the experience covers, so the dialog has to refuse and stay open.
  tap(most.ui.btnMost);
  tap(most.ui.btnDone);
  expect([p.player.count(CRYSTAL), most.isOpen, p.lines.at(-1)]).toEqual([0, true, '英雄经验不足']);
  most.Num = 10;
  tap(most.ui.btnDone);
  expect(p.player.count(CRYSTAL)).toBe(10);
  p.ui.tabLevCrystalSys.selectedIndex = 1;
  tap(p.ui.btnUpgradeBuff);
  // The first bonus level takes 6 of the 10 crystals and leaves 4; the second would take 7.
  expect([p.mgr.addSjLv, p.player.count(CRYSTAL), p.weak().Cp > before]).toEqual([1, 4, true]);
  tap(p.ui.btnUpgradeBuff); // four are too few for the next
  // The first level gives 500, and the stars raise it by 21 percent: 500 + 105 = 605.
  expect([p.mgr.addSjLv, p.mgr.GetAbi()[0]]).toEqual([1, { type: 1, value: 605 }]);
});
test('a breakthrough is asked for; the crystal has a level to pay for then, and still grows with the heroes', () => {
  const { tap, ...p } = begin();
  const asked = vi.spyOn(TipBox, 'STip');
  const level = () => [p.mgr.SJLev, p.ui.labLev.text];
  const raise = (lev: number) => {
    // Picks the six strong heroes alone; the weak ones stay at 10 and so never decide the level.
    for (const hero of p.player.heroes) if ((hero.lev ?? 1) >= 90) p.player.grow(hero, { lev });
    p.sync();
    p.settle();
  };
  raise(127);
  tap(p.ui.btnBreakLev);
  // The tap has only asked so far; own stays 0 until the question is confirmed.
  expect([p.state.own, asked.mock.lastCall?.[0]]).toEqual([0, expect.stringContaining('无法撤销')]);
  tap(asked.mock.results[0]?.value.ui.btnConfirm);
  expect([p.state.own, ...level()]).toEqual([127, 127, '127']);
  // The heroes now outgrow the crystal's own 127, so the level follows them to 150.
  raise(150);
  expect(level()).toEqual([150, '150']);
  p.player.give({ id: CRYSTAL, cnt: 1000 }, { res: 1, cnt: 10_000_000 });
  p.settle();
  tap(p.ui.btnLevUp);
  // The purchase adds to the 150 in force and not to the 127 from the breakthrough.
  expect(level()).toEqual([151, '151']);
});
