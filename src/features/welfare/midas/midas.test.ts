import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, GlobalID, PlatformInterface, set, WealthDefine } from '#kit';
import { fake, play } from '#test/play';
import { MgrHDDianShiCJ } from './MgrHDDianShiCJ.ts';
import { midas } from './midas.stand.ts';

test('a privilege gives each offer what stands at its place, and the uses come back three times a day', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  const left = () => p.ui.listOffer.cells.map(({ ui }) => ui.labLeftCnt.text);
  p.open();
  expect(left()).toEqual(['3', '3', '2']);
  fake('s_SpeRightShop', { chkPrivilege: () => true, checkJiHuo: () => true });
  p.buy(300);
  p.settle();
  p.player.set(WealthDefine.WT_YB, 50);
  p.tap(p.ui.listOffer.cell(1)?.ui.btnGet);
  // The privilege adds one use to each offer, and the second has just spent one: 3 + 1 - 1 = 3.
  expect(left()).toEqual(['4', '3', '3']);
  p.step(12 * 3_600_000);
  expect(left()).toEqual(['4', '4', '3']);
});
test('whoever comes back by a new link on another day has the uses of that day', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  const use = (offer: number) => p.tap(p.ui.listOffer.cell(offer)?.ui.btnGet);
  p.player.set(WealthDefine.WT_YB, 1000);
  p.open();
  use(0);
  p.cut(() => {
    p.nextDay();
    use(1); // it counts for the new day, though nobody has told him of that
  });
  p.settle();
  p.open();
  // The first offer's use belonged to the old day and is forgotten; the second's fell on the new
  // one, 3 - 1 = 2.
  expect(p.ui.listOffer.cells.map(({ ui }) => ui.labLeftCnt.text)).toEqual(['3', '2', '2']);
});
test('gold gets dearer with each use, until none is left', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  // Exactly the sum of the three uses, 0 + 20 + 40, so the purse ends at 0.
  p.player.set(WealthDefine.WT_YB, 60);
  p.open();
  const offer = () => p.ui.listOffer.cell(0)?.ui;
  const seen: unknown[] = [];
  for (const _ of [1, 2, 3]) {
    seen.push(offer()?.btnGet.label);
    p.tap(offer()?.btnGet);
  }
  expect([seen, offer()?.btnGet.disabled, p.player.amount(WealthDefine.WT_YB)]).toEqual([['免费领取', '20元宝', '40元宝'], true, 0]);
  expect(CRedDot.tipType('RedEM_Coin_Tips')).toBe(false);
});
test('a price that comes late rests under the finger that still taps for the free one', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  p.player.set(WealthDefine.WT_YB, 60);
  p.open();
  const get = () => p.ui.listOffer.cell(0)!.ui.btnGet;
  const stands = () => [get().label, get().disabled];
  p.slowly(() => {
    p.tap(get());
    // Longer than the 400 milliseconds after which an answer counts as late.
    p.step(1500);
  });
  p.settle();
  expect(stands()).toEqual(['20元宝', true]);
  p.step(1000);
  expect(stands()).toEqual(['20元宝', false]);
  p.tap(get());
  expect(stands()).toEqual(['40元宝', false]); // an answer that comes at once has nobody wait
});
test('gold calls while the player can pay for it', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  const calls = () => CRedDot.tipType('RedEM_Coin_Tips');
  p.open();
  const seen = [calls()];
  p.tap(p.ui.listOffer.cell(0)?.ui.btnGet);
  seen.push(calls());
  // Exactly the price of the second use, which checks that an equal balance is enough.
  p.player.set(WealthDefine.WT_YB, 20);
  p.settle();
  expect([...seen, calls()]).toEqual([true, false, true]);
});
test('each film of the day brings gold, until it has no more', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  set(PlatformInterface.getMe(), { CanShowAD: true, ShowPlatAD: (_: number, __: string, earned: () => void) => earned() });
  p.open();
  // One tap more than the daily limit, so that the last must bring nothing.
  const brought = Array.from({ length: GlobalID.getVal(478) + 1 }, () => {
    const before = p.player.owned({ res: 1, cnt: 0 });
    p.tap(p.ui.btnAD);
    return p.player.owned({ res: 1, cnt: 0 }) > before;
  });
  expect(brought).toEqual([true, true, true, true, true, false]);
});
