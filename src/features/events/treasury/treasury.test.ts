/*
 * Climbs the ladder with 35 draws, then shops in the treasury. Events and purchases are synced by
 * one joint stand, so a single sync brings both up to date. The visit ends with the next day, when
 * both windows must be closed.
 */
import { expect, test } from 'vitest';
import { CmnShopTip } from '../../../render/activity/trades.ts';
import '#stand/rows/index';
import { Deed, deeds } from '#stand/deeds';
import { events } from '#stand/events';
import { stand } from '#stand/feature';
import { play } from '#test/play';
import { PanelFestSmRwd } from '../../draws/festival/MgrSummonHD.ts';
import { limitedEvents } from '../hubs/index.ts';
import { MgrDuoDuo1, PanelZjyjTrea } from './MgrDuoDuo1.ts';
import './index.ts';
import { treasury } from './treasury.stand.ts';

test('draws open the levels of the treasury; what is open is bought for coupons', () => {
  const p = play(
    limitedEvents,
    stand((me) => ({ state: [me.of(events), me.of(treasury)] })),
  );
  const panel = MgrDuoDuo1.getMe();
  const shop = PanelZjyjTrea.getMe();
  p.open(() => p.mgr.OpenType(2, 80));
  p.tap(panel.ui.btnRwd);
  const ladder = PanelFestSmRwd.getMe();
  const first = ladder.ui.lisgRwd.cell(0)?.ui;
  expect([`${first?.labReqTitle.html}`, first?.labReqNum.text, first?.listItem.array.length]).toEqual(['累计招募10次', '0/10', 2]);
  p.mgr.TurnOff();
  p.step(500);
  p.player.me.of(deeds).did(Deed.Recruit, 35);
  p.player.give({ id: 701_052, cnt: 10 });
  p.sync();
  p.open(() => p.mgr.OpenType(2, 80));
  expect([panel.ui.BmpNum.text, panel.ui.imgTip.visible, panel.ui.imgTip2.visible]).toEqual(['35/10', true, true]);
  expect(panel.ui.listPrevRwd.array[1]).toMatchObject({ id: 207_012, cnt: 10 });
  p.tap(panel.ui.btnRwd);
  for (const _ of [1, 2]) p.tap(ladder.ui.lisgRwd.cell(0)?.ui.btnGet); // what is claimed goes last
  // The steps at 10 and 30 are claimed and 60 is not reached, so that tip goes out. The coupons,
  // now 10 + 5 + 10 = 25, keep the other tip and the tab's dot lit.
  expect([panel.ui.imgTip.visible, panel.ui.imgTip2.visible, p.mgr.ui.listTab.array[0]?.dot]).toEqual([true, false, true]);
  ladder.TurnOff();
  p.step(300);
  p.tap(panel.ui.btnTrea);
  p.step(300);
  expect([shop.ui.labCurLev.text, shop.ui.labPoints.text]).toEqual(['2', '35/50']);
  // Each level has four goods, so cell 8 is the first of level 3, which needs 50 draws.
  p.tap(shop.ui.listItem.cell(8));
  expect(p.lines.at(-1)).toBe('宝库等级不足');
  // The first good of level 1 needs no draws and costs one coupon for one piece.
  p.tap(shop.ui.listItem.cell(0));
  p.step(300);
  p.tap(CmnShopTip.getMe().ui.btnBuy);
  p.step(300);
  expect([shop.ui.listItem.array[0]?.bought, p.player.count(400_101)]).toEqual([1, 1]);
  p.nextDay();
  p.settle();
  expect([p.mgr.isOpen, shop.isOpen]).toEqual([false, false]);
});
