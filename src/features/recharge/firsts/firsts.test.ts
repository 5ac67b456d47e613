import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, GlobalID } from '#kit';
import { mails } from '#stand/mails';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import { firsts } from './firsts.stand.ts';
import { MgrDayFirstCZ } from './MgrDayFirstCZ.ts';
import { MgrHDGiftGrow } from './MgrHDGiftGrow.ts';
import { MgrSuperShouChong } from './MgrSuperShouChong.ts';

test('each step of the day is claimed once it is paid for', () => {
  const p = play(MgrDayFirstCZ.getMe, firsts);
  p.open();
  expect([p.ui.btnGet.label, CRedDot.tipType('RedEm_Richong')]).toEqual(['去充值', false]);
  p.player.pay(6);
  p.sync();
  p.settle();
  expect([p.ui.btnGet.label, CRedDot.tipType('RedEm_Richong')]).toEqual(['领取', true]);
  p.tap(p.ui.btnGet);
  const { btnGet, tabFCType } = p.ui;
  // Paying 6 makes 60 in premium currency, which reaches gear 1 alone. Once that is claimed the
  // window moves on to gear 2, which needs 300 and is not paid for.
  expect([btnGet.label, tabFCType.selectedIndex, CRedDot.tipType('RedEm_Richong')]).toEqual(['去充值', 1, false]);
  p.enter();
  expect(CRedDot.tipType('RedEm_Richong')).toBe(false);
  // Id 404 is a growth gift, yet its 300 in premium currency also counts towards the day and
  // reaches gear 2.
  p.buy(404); // ￥30
  p.nextDay();
  expect(p.player.me.of(mails).list.map(({ items }) => items[0])).toEqual([{ id: 701002, cnt: 300 }]); // what he forgot to claim
  p.open();
  expect([p.ui.tabFCType.selectedIndex, p.ui.listRwds.array[0]]).toEqual([0, { id: 701002, cnt: 60, got: false }]);
});

test('the first payment brings something for three days', () => {
  const p = play(MgrSuperShouChong.getMe, firsts);
  p.player.pay(6);
  p.sync();
  p.open();
  // The mark "!" stands for a button that can be pressed.
  const days = () => p.ui.listDays.cells.map(({ ui }) => ui.btnDone.label + (ui.btnDone.disabled ? '' : '!'));
  expect(days()).toEqual(['领取!', '领取', '领取']);
  p.tap(p.ui.listDays.cell(0)?.ui.btnDone);
  expect([days(), CRedDot.tipType('RedEm_CZ7')]).toEqual([['已领取', '领取', '领取'], false]);
  p.nextDay();
  p.settle();
  expect(CRedDot.tipType('RedEm_CZ7')).toBe(true);
  p.nextDay();
  p.open();
  expect(days()).toEqual(['已领取', '领取!', '领取']);
  p.tap(p.ui.listDays.cell(1)?.ui.btnDone);
  // With the first 6 this makes 104, or 1040 in premium currency: past the 980 of the second pack,
  // short of the 3280 of the third.
  p.player.pay(98);
  p.sync();
  p.tap(p.ui.listDays.cell(2)?.ui.btnDone);
  p.mgr.TurnOff();
  p.open();
  // The first pack is used up, so the window opens on the second, which counts its own days from
  // 1.
  expect([p.ui.listTab.selectedIndex, days()]).toEqual([1, ['领取!', '领取', '领取']]);
});

test('the window shows itself once for its task, and only to who is free to look', () => {
  const p = play(MgrSuperShouChong.getMe, firsts);
  // Reads `isOpen` before closing the window, so that each call starts from a closed one.
  const shows = (taskid: number) => {
    p.push('9.1', { infos: [{ id: 1, taskid, tasktype: 1 }] });
    p.step(1500);
    const { isOpen } = p.mgr;
    p.mgr.TurnOff();
    return isOpen;
  };
  // The sampled value is 15, and the window belongs to the task before it, 14.
  const task = GlobalID.getVal(600) - 1;
  fake('s_HandleFight', { CurFightLay: {} as never });
  expect(shows(task)).toBe(false);
  fake('s_HandleFight', {});
  p.step(1500);
  // No new message was pushed: the showing held back by the fight is made up for once the fight is
  // over.
  expect(p.mgr.isOpen).toBe(true);
  p.mgr.TurnOff();
  // The same task again shows nothing, and neither does the next one; coming back to the task from
  // another shows the window again.
  expect([shows(task), shows(task + 1), shows(task)]).toEqual([false, false, true]);
});

test('a hero who has grown brings gifts; only steps that he has reached are sold', () => {
  const p = play(MgrHDGiftGrow.getMe, firsts);
  // Four stars reach the gifts for stars 3 and 4, which are the cells 0 and 1; cell 2 needs five.
  p.player.recruit(heroId(2009, 4));
  p.sync();
  p.open();
  const step = (n: number) => p.ui.listItem.cell(n)?.ui;
  expect({ free: step(0)?.btnFree.disabled, reached: step(1)?.btnCost.disabled, ahead: step(2)?.btnCost.disabled }).toEqual({
    free: false,
    reached: false,
    ahead: true,
  });
  for (const n of [0, 1]) p.tap(step(n)?.btnFree);
  p.buy(400);
  p.settle();
  // Id 400 is the paid half of gift 1. Only that gift now has both halves taken, so it goes to the
  // end, while gift 2 still has its paid half to sell.
  expect(p.ui.listItem.array.map(({ tpl }) => tpl.subIdx)).toEqual([2, 3, 4, 5, 1]);
  expect([CRedDot.tipType('RedEm_CZLW'), p.ui.imgTipNext.visible]).toEqual([false, false]);
  p.player.recruit(heroId(2005, 4));
  p.sync();
  p.settle();
  expect(p.ui.imgTipNext.visible).toBe(true); // his tab lies beyond the edge
});
