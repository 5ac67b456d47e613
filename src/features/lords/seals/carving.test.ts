import { expect, test, vi } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { CRedDot, raise, stageMgr, WealthDefine } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { carvingServer } from './carving.stand.ts';
import './index.ts';
import { MgrYZDiaoKe } from './MgrYZDiaoKe.ts';

const [PLAIN, MASTER, YB] = [207076, 207078, 2];
function begin() {
  const p = play(MgrYZDiaoKe.getMe, carvingServer);
  p.player.give({ id: PLAIN!, cnt: 1 }, { id: MASTER!, cnt: 1 }, { res: YB!, cnt: 100 });
  p.sync();
  p.settle();
  raise('itemCmdUpdateBagItem', { type: 'ItmSubInit' });
  return p;
}
test('a place rests after a carving, and is hurried for money; the hint ends with the first look', () => {
  const p = begin();
  expect(CRedDot.tipType('RedEm_YZDKTAP')).toBe(true);
  p.open();
  expect([CRedDot.tipType('RedEm_YZDKTAP'), p.ui.labtime.visible]).toEqual([false, false]);
  p.tap(p.ui.btndk1);
  expect([p.player.seals.length, p.ui.labtime.visible, p.ui.btndk1.label]).toEqual([1, true, '加速']);
  p.step(600);
  p.tap(p.ui.btndk1);
  p.step(600);
  // The place has rested for less than its ten minutes, so one started stretch is due: 10 of the
  // 100 are spent.
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  expect([p.ui.labtime.visible, p.player.amount(WealthDefine.WT_YB)]).toEqual([false, 90]);
});
test('without anything to carve with, the hint tells of what can be bought', () => {
  const p = play(MgrYZDiaoKe.getMe, carvingServer);
  const lit = (sells: boolean) => {
    fake('TipBuyItm', { sells: () => sells });
    raise('shopChanged');
    return CRedDot.tipType('RedEm_YZDKTAP');
  };
  expect([lit(true), lit(false)]).toEqual([true, false]);
  p.open();
  // The shop sells again, yet the hint stays dark because the page has been opened.
  expect(lit(true)).toBe(false);
});
test('who lacks a knife buys one, and once none is left to buy learns where else he gets it', () => {
  const p = play(MgrYZDiaoKe.getMe, carvingServer);
  const open = vi.fn();
  // The shop counts as sold out once its window has been opened, so the second tap meets the other
  // answer.
  fake('TipBuyItm', { open, sells: () => !open.mock.calls.length });
  p.open();
  p.tap(p.ui.btndk1);
  p.step(600);
  p.tap(p.ui.btndk1);
  expect([open.mock.calls.map(([{ id }]) => id), p.lines.at(-1)]).toEqual([[10121], expect.stringMatching(/刻刀不足$/)]);
});
test('the second place is for those with the privilege, and counts its own carvings', () => {
  const p = begin();
  p.open();
  expect([p.ui.btndk2.visible, p.ui.btnCharge.label, p.ui.listPrivRwd.array.length]).toEqual([false, expect.stringContaining('98'), 2]);
  fake('s_SpeRightShop', { checkJiHuo: () => true });
  p.mgr.Redraw();
  p.settle();
  expect([p.ui.btndk2.visible, p.ui.btnCharge.visible]).toEqual([true, false]);
  p.tap(p.ui.jclistItem.cell(2)?.ui.ctn);
  p.tap(p.ui.btndk1);
  p.tap(p.ui.tqlistItem.cell(2)?.ui.ctn);
  // The carving in the first place counted there alone: 5 less 1 leaves 4, while the second place
  // still needs all 5.
  expect([p.ui.htmOpp1, p.ui.htmOpp2].map(({ html }) => /\d+/.exec(String(html))?.[0])).toEqual(['4', '5']);
  p.player.give({ id: MASTER!, cnt: 1 });
  p.settle();
  // Takes out the requests made so far, so that the last check sees just the one for the second
  // place.
  p.sent();
  p.tap(p.ui.btndk2);
  expect(p.sent()).toMatchObject([['13.25', { slotid: 1 }]]);
});
