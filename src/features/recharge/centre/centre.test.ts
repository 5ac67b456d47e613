/*
 * Plays the recharge centre as a simulated player: purchases, pushed messages, taps and passing
 * days go in, and labels, buttons, red dots and balances are compared afterwards. Most tests start
 * from enter(), which opens the main window at level 60, then open the page they need and act on
 * its cells. A buy() is usually followed by settle() before its effects are read. Page objects
 * come from getMe() and their ui is live, so a value needed for a later comparison is copied out
 * before the next act.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/index';
import { CRedDot, GlobalRef, PlatformInterface, WealthDefine as W } from '#kit';
import { fake, play } from '#test/play';
import { emit } from '../../../frame/hub.ts';
import { centre } from './centre.stand.ts';
import { DailySelection } from './DailySelection.ts';
import { LayTequanFuli } from './LayTequanFuli.ts';
import { ManagerVipGift } from './ManagerVipGift.ts';
import { MgrDayChongzhi } from './MgrDayChongzhi.ts';
import { MgrHDWuShuang } from './MgrHDWuShuang.ts';
import { MgrJadeCharge } from './MgrJadeCharge.ts';
import { MgrPrivilegeShop } from './MgrPrivilegeShop.ts';
import { MgrRechargeMain } from './MgrRechargeMain.ts';
import { MgrShopLimited } from './MgrShopLimited.ts';
import { MgrVipPrivilege } from './MgrVipPrivilege.ts';
import { MgrYBShop } from './MgrYBShop.ts';
import './index.ts';

function enter() {
  const p = play(MgrRechargeMain.getMe, centre);
  // The level has to be there before the window opens, because which tabs are offered depends on
  // it.
  p.player.set(W.WT_DENGJI, 60);
  p.open();
  return p;
}

test('the first purchase of a pack has a bonus; what was paid raises the rank and its pack can be had', () => {
  const p = enter();
  const shop = MgrYBShop.getMe();
  expect([shop.ui.listItem.cell(1)?.ui.tip.visible, shop.ui.labVIP.text]).toEqual([true, 'VIP0']);
  p.buy(2);
  p.settle();
  expect([shop.ui.listItem.cell(1)?.ui.tip.visible, p.player.amount(W.WT_YB), shop.ui.labVIP.text]).toEqual([false, 600, 'VIP2']);
  p.open(() => MgrVipPrivilege.getMe().TurnOn());
  const { ui } = MgrVipPrivilege.getMe();
  expect([ui.listVip.selectedIndex, CRedDot.tipType('RedEm_Vip_6')]).toEqual([0, true]);
  p.tap(ui.btnBuy);
  // The pack cost 50 of the 600 that the purchase brought, which leaves 550.
  expect([ui.btnBuy.label, ui.btnBuy.disabled, p.player.amount(W.WT_YB)]).toEqual(['已购买', true, 550]);
  const packs = ManagerVipGift.getMe();
  p.open(() => packs.TurnOn());
  // The first owned entry stands at the last index, so exactly one is owned and nothing unowned
  // follows it.
  expect(packs.ui.listRwds.array.findIndex(({ got }) => got)).toBe(packs.ui.listRwds.array.length - 1); // what he has goes last
  packs.TurnOff();
  p.open(() => LayTequanFuli.getMe().TurnOn());
  p.tap(LayTequanFuli.getMe().ui.listVip.cell(0)?.ui.btnGet);
  LayTequanFuli.getMe().TurnOff();
  expect(CRedDot.tipType('RedEm_CZFree')).toBe(false);
  p.nextDay();
  p.step(1000);
  expect(CRedDot.tipType('RedEm_CZFree')).toBe(true);
  p.open(() => MgrVipPrivilege.getMe().TurnOn());
  const free = () => [ui.btnDaily.visible, ui.imgTipFree.visible];
  const own = free();
  // Index 5 lies beyond the VIP2 reached above, so neither the daily button nor its dot may show
  // there.
  ui.listVip.selectedIndex = 5;
  expect([own, free()]).toEqual([
    [true, true],
    [false, false],
  ]);
  ui.listVip.selectedIndex = 0;
  p.tap(ui.btnDaily);
  expect([ui.btnDaily.label, CRedDot.tipType('RedEm_CZFree')]).toEqual(['已领取', false]);
});

test('a pack that the server takes for bought is not sold again, whatever the log says', () => {
  const p = enter();
  p.player.give({ res: 2, cnt: 1000 });
  // The mask comes straight from the server without any purchase in this test. Its lowest bit is
  // set and the next is clear, so the page opens on row 1 while row 0 reads as bought.
  p.push('2.22', { viplevel: 2, nVipYBPrize: 0b101 });
  p.open(() => MgrVipPrivilege.getMe().TurnOn());
  const { ui } = MgrVipPrivilege.getMe();
  const first = ui.listVip.selectedIndex;
  ui.listVip.selectedIndex = 0;
  p.settle();
  expect([first, ui.btnBuy.label]).toEqual([1, '已购买']);
});

test('a pack of the day asks for its rank before money is taken, and tells how many are left', () => {
  const p = enter();
  const page = DailySelection.getMe();
  p.open(() => page.TurnOn());
  // Payment is stubbed and counted: zero calls prove that the rank was checked before any order
  // went out.
  const ordered = vi.spyOn(PlatformInterface.getMe(), 'RunRecharge').mockReturnValue(undefined);
  const pack = page.ui.listItem.cell(2)!.ui;
  const before = pack.time.text;
  // The bundle's button must refuse as well, since a bundle asks for the highest rank among the
  // packs it contains.
  for (const button of [pack.btnBuy, page.ui.btnAll]) p.tap(button);
  expect([p.lines, ordered.mock.calls.length]).toEqual([['vip3及以上可购买', 'vip3及以上可购买'], 0]);
  p.buy(173);
  p.settle();
  expect([before, pack.time.text]).toEqual(['限购3次', '限购2次']);
});

test('each reward for a single payment shows its own hero', () => {
  const p = enter();
  const page = MgrHDWuShuang.getMe();
  p.open(() => page.TurnOn());
  const first = page.ui.labName.text;
  p.tap(page.ui.listRecharge.cell(1)?.ui.desc);
  expect([first, page.ui.labName.text]).toEqual(['关平', '赵云']);
  p.buy(6);
  p.settle();
  p.step(400);
  p.tap(page.ui.listRecharge.cell(0)?.ui.btnGet);
  // The claimed reward was in row 0 and has moved behind the two that are still open.
  expect(page.ui.listRecharge.array.map(({ got }) => got)).toEqual([false, false, true]);
});

test('arrows lead to tabs out of sight, and carry their red dots', () => {
  const p = enter();
  const { btnJade, imgArrowR, imgTipNext, pTab } = p.ui;
  p.player.pay(6);
  p.sync();
  p.step(600);
  expect({ arrow: imgArrowR.visible, dot: imgTipNext.visible }).toEqual({ arrow: true, dot: true });
  // The jade tab starts out of sight, so the strip is scrolled before its button is tapped.
  for (let taps = 0; taps < 2; taps++) p.tap(imgArrowR);
  p.tap(btnJade);
  expect({ arrow: imgArrowR.visible, page: MgrJadeCharge.getMe().isOpen, scrolled: pTab.hScrollBar.value > 0 }).toEqual({
    arrow: false,
    page: true,
    scrolled: true,
  });
});

test('what is due for money paid today is claimed once, and free packs darken their dots', () => {
  const p = enter();
  p.player.pay(30);
  p.sync();
  p.open(() => MgrDayChongzhi.getMe().TurnOn());
  // Reads the first three rows as button labels, with "!" added where the button can be pressed.
  const goals = () =>
    MgrDayChongzhi.getMe()
      .ui.listRwd.cells.slice(0, 3)
      .map(({ ui }) => ui.btnGet.label + (ui.btnGet.disabled ? '' : '!'));
  expect([goals(), CRedDot.tipType('DAILYRECHARGE')]).toEqual([['领取!', '领取!', '领取'], true]);
  // Row 1 goes first because claimed rows sink to the end. Claiming row 0 first would move the
  // second goal up to row 0, and the next tap would hit the third, which is not reached yet.
  for (const n of [1, 0]) p.tap(MgrDayChongzhi.getMe().ui.listRwd.cell(n)?.ui.btnGet);
  expect(CRedDot.tipType('DAILYRECHARGE')).toBe(false);
  p.open(() => GlobalRef.s_LimitShop?.openByTag('week'));
  p.tap(MgrShopLimited.getMe().ui.listItem.cell(0)?.ui.btnCharge);
  expect({ week: CRedDot.tipType('RedEM_CZ_WEEK'), day: CRedDot.tipType('RedEM_CZ_DAY') }).toEqual({ week: false, day: true });
});

test('packs of two weeks can be had again when the time that stands above them is over', () => {
  const p = enter();
  const mgr = MgrShopLimited.getMe();
  const free = () => mgr.ui.listItem.cell(0)?.ui.btnCharge;
  const show = () => {
    p.open(() => GlobalRef.s_LimitShop?.openByTag('week'));
    // Without a day count in the label less than a day is left, and days becomes 0.
    const [, days = 0] = /(\d+)天/.exec(mgr.ui.labTime.text) ?? [];
    return { days: Number(days), disabled: free()?.disabled };
  };
  const { days } = show();
  p.tap(free());
  expect([days < 14, show().disabled]).toEqual([true, true]);
  // After the days shown, less than one day of the old period remains, so the pack is still taken.
  // Two more days lead into the next period, with 12 whole days of its 14 left.
  p.nextDay(days);
  expect(show().disabled).toBe(true);
  p.nextDay(2);
  expect(show()).toEqual({ days: 12, disabled: false });
});

test('a privilege counts while it runs, and for good once it was bought twice', () => {
  const p = enter();
  const mgr = MgrPrivilegeShop.getMe();
  // checkForever is true while a privilege can still be had for a time only, so it turns false
  // after the second purchase, not the first.
  expect([mgr.chkPrivilege(5), mgr.GetValueBySPType(10), mgr.checkForever(5)]).toEqual([false, 0, true]);
  p.buy(300);
  p.settle();
  expect([mgr.chkPrivilege(5), mgr.GetValueBySPType(10), mgr.checkForever(5)]).toEqual([true, 1, true]);
  p.buy(300);
  p.settle();
  // Goods 302 are bought twice too, yet buying twice keeps only 300 and 301 for good. After 61
  // days 302 is on sale again.
  for (let times = 0; times < 2; times++) p.buy(302);
  p.open(() => mgr.TurnOn());
  const kept = () => mgr.ui.listItem.cells.flatMap(({ ui }) => (ui.btnBuy.disabled ? ui.name.text : []));
  expect(kept()).toEqual(['点金特权', '献祭特权']);
  mgr.TurnOff();
  p.nextDay(61);
  p.open(() => mgr.TurnOn());
  expect(kept()).toEqual(['点金特权']);
  expect([mgr.checkJiHuo(5), mgr.GetTimesBySPType(10), mgr.checkForever(5)]).toEqual([true, -1, false]);
});

test('a button leads to a tab that has come since the window was last open', () => {
  const p = play(MgrRechargeMain.getMe, centre);
  // Level 3 on the first opening leaves the privilege tab out; it has to turn up on the next
  // opening at level 60.
  p.player.set(W.WT_DENGJI, 3);
  p.open();
  p.mgr.TurnOff();
  p.player.set(W.WT_DENGJI, 60);
  p.open(() => MgrPrivilegeShop.getMe().TurnOn());
  expect(p.mgr.nav?.page?.tab).toBe('btnTequan');
});

test('what was paid for while the link was down is told once, when the player is back', () => {
  const p = enter();
  const OpenLay = vi.fn();
  fake('LayGotEasy', { OpenLay });
  emit('ordered');
  // Delivered before the link drops, so the return has nothing to tell.
  p.buy(1);
  p.settle();
  p.cut(() => {});
  emit('ordered');
  p.cut(() => {}); // the payment's own window has put the game to sleep
  p.buy(1);
  p.settle();
  p.player.give({ id: 701002, cnt: 5 });
  p.cut(() => {});
  expect(OpenLay).not.toHaveBeenCalled(); // the server has told both by itself
  emit('ordered');
  // Only this purchase arrives while the link is down. The second cut shows that it is not told
  // again.
  p.cut(() => p.buy(2));
  p.cut(() => {});
  expect(OpenLay.mock.calls).toEqual([[[{ id: expect.any(Number), cnt: 600 }], { desc: '断线前的购买已经到账' }]]);
});
