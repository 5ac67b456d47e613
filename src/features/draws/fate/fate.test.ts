import { expect, test, vi } from 'vitest';
import { CmnShopTip, CRedDot, LT, PanelRMBGift } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { FateTreaAct } from './FateTreaAct.ts';
import { fate } from './fate.stand.ts';
import './index.ts';

const KEY = 430_000;
function board(keys: number) {
  const OpenLay = vi.fn();
  const p = play(FateTreaAct.getMe, fate);
  fake('LayGotEasy', { OpenLay });
  p.player.give({ id: KEY, cnt: keys });
  p.open();
  p.step(500);
  return { ...p, OpenLay, over: () => Array.from({ length: 1000 }, () => p.step()) };
}

test('one draw is free a day, ten need ten keys; the popup offers the same again', () => {
  const p = board(10);
  expect([p.ui.labNow.visible, p.ui.boxCost1.visible, CRedDot.tipType('RedEM_FATETREA')]).toEqual([true, false, true]);
  p.tap(p.ui.Btn_one);
  p.over();
  expect([p.player.count(KEY), p.ui.labNow.visible, CRedDot.tipType('RedEM_FATETREA')]).toEqual([10, false, false]);
  p.tap(p.ui.Btn_ten);
  p.over();
  const [won, how] = p.OpenLay.mock.calls[1] as [unknown[], { again: { label: string; run: () => void } }];
  expect([won.length, how.again.label, p.player.count(KEY)]).toEqual([10, LT('再来10次'), 0]);
  how.again.run();
  // With no keys left the repeat opens no third popup: it brings a message and the window that
  // sells keys.
  expect([p.OpenLay.mock.calls.length, p.lines, PanelRMBGift.getMe().isOpen]).toEqual([2, ['探宝令不足'], true]);
  // 1 + 10 draws have passed the goal of 10, so the text names 30.
  expect(p.ui.labProTask.text).toBe('11/30');
});

test('keys are sold for premium currency, as many at once as the player says', () => {
  const p = board(0);
  p.player.give({ res: 2, cnt: 1000 });
  p.tap(p.ui.btnShop);
  p.step(500);
  const { listGift } = PanelRMBGift.getMe().ui;
  p.tap(listGift.cell(0)?.ui.buy);
  p.step(500);
  p.tap(CmnShopTip.getMe().ui.btnMax);
  p.slowly(() => {
    p.tap(CmnShopTip.getMe().ui.btnBuy);
    p.step(400);
    p.tap(listGift.cell(0)?.ui.buy);
    expect([CmnShopTip.getMe().isOpen, CmnShopTip.getMe().ui.btnBuy.disabled]).toEqual([true, true]);
  });
  p.settle();
  p.step(500);
  // 1000 at 100 a key pays for 10, which is also the line's limit; the tap in between bought
  // nothing more.
  expect([p.player.count(KEY), listGift.array.at(-1)?.bought, CmnShopTip.getMe().isOpen]).toEqual([10, 10, false]);
});

test('on a slow link a draw is paid once, though word comes first of what others have put into the pot', () => {
  const p = board(20);
  p.slowly(() => {
    p.tap(p.ui.Btn_ten);
    p.push('28.36', { ybawardpool: 5000 });
    p.step(1000);
    p.finger.down(...p.ui.Btn_ten.toStage(20, 20));
    p.finger.up();
  });
  // Neither the pushed pool nor the second tap may lead to another request.
  expect(p.sent().filter(([cmd]) => cmd === '28.35')).toHaveLength(1);
});

test('who leaves while the light runs sees his prize all the same', () => {
  const p = board(0);
  p.tap(p.ui.Btn_one);
  p.step();
  p.mgr.TurnOff();
  p.over();
  expect(p.OpenLay.mock.calls.length).toBe(1);
});

test('the odds of the board are those of its draws', () => {
  const p = board(1000);
  const counts = new Map<number, number>();
  for (let n = 0; n < 100; n++) {
    p.mgr.show.ask('28.35', { drawcount: 10 });
    p.settle();
    p.step(20_000);
  }
  for (const [won] of p.OpenLay.mock.calls) for (const { itemid } of won) counts.set(itemid, (counts.get(itemid) ?? 0) + 1);
  // 400101 stands on one row with 900 of 8200, about 0.110. One digit of closeness lets the share
  // be off by less than 0.05, which leaves room for chance in 1000 draws.
  expect((counts.get(400_101) ?? 0) / 1000).toBeCloseTo(0.108, 1);
});
