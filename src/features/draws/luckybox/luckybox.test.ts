import { expect, test, vi } from 'vitest';
import { TblSummon } from '#gen/tables';
import { CRedDot, LotteryType, PanelRMBGift, row, set, WealthDefine } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { AniSK } from '../../../render/effects/AniSK.ts';
import { TykBox } from './TykBox.ts';
import './index.ts';
import { luckyBoxes } from './luckybox.stand.ts';

const KEY = 430_006;
const YB = 2;
test('the low box is free once a day, then takes premium currency; the high one takes keys', () => {
  const OpenLay = vi.fn();
  const p = play(TykBox.getMe, luckyBoxes);
  while (p.player.heroes.length < p.player.heroPlaces) p.player.recruit(heroId(1003, 5)); // boxes hold no heroes: they need no room
  const opened = (open: typeof p.ui.btn1 | (() => void)) => {
    if (typeof open === 'function') open();
    else p.tap(open);
    if (LayTipCost.getMe().isOpen) {
      p.step(500);
      p.tap(LayTipCost.getMe().ui.btnConfirm);
    }
    p.step(20_500);
    return [OpenLay.mock.calls.length, p.ui.labLev.text, p.player.count(KEY)];
  };
  const dots = () => [CRedDot.tipType('RedEm_TykBoxLow'), CRedDot.tipType('RedEm_TykBoxHigh')];
  fake('LayGotEasy', { OpenLay });
  p.player.spend({ id: KEY, cnt: p.player.count(KEY) });
  p.open();
  p.step(500);
  expect([p.ui.btn1.label, ...dots()]).toEqual(['免费', true, false]);
  expect(opened(p.ui.btn1)).toEqual([1, '再开49次必得大奖', 0]);
  expect([p.ui.btn1.label, ...dots()]).toEqual(['开启一次', false, false]);
  p.player.give({ res: YB, cnt: 20_000 });
  const before = p.player.amount(WealthDefine.WT_YB);
  expect(opened(p.ui.btn15)).toEqual([2, '再开39次必得大奖', 0]);
  expect(OpenLay.mock.calls[1]?.[0]).toHaveLength(11);
  expect(before - p.player.amount(WealthDefine.WT_YB)).toBe(1000);
  expect(opened(OpenLay.mock.lastCall?.[1].again.run)).toEqual([3, '再开29次必得大奖', 0]);
  p.tap(p.ui.tabTable.items[1]);
  expect(opened(p.ui.btn1).slice(0, 2)).toEqual([3, '再开30次必得大奖']);
  expect(PanelRMBGift.getMe().isOpen).toBe(true); // where there are keys
  PanelRMBGift.getMe().TurnOff();
  p.player.give({ id: KEY, cnt: 3 });
  expect(opened(p.ui.btn1)).toEqual([4, '再开29次必得大奖', 2]);
  p.nextDay();
  expect(dots()).toEqual([true, true]);
});

test('the second half of a double tap on the free box costs nothing', () => {
  const p = play(TykBox.getMe, luckyBoxes);
  p.player.give({ res: YB, cnt: 20_000 });
  p.open();
  p.step(500);
  vi.spyOn(p.mgr.untilClosed, 'effect').mockReturnValue(new AniSK()); // plays on
  p.doubleTap(p.ui.btn1);
  p.step(500);
  expect([p.ui.btn1.label, LayTipCost.getMe().isOpen]).toEqual(['开启一次', false]);
  vi.restoreAllMocks();
  set(row(TblSummon, { type: LotteryType.LUCKY_LOW })!, { itemCost: { id: KEY, cnt: 1 } }); // it takes premium currency all the same
  p.player.give({ id: KEY, cnt: 30 });
  p.step(20_500);
  p.tap(p.ui.btn15);
  expect(LayTipCost.getMe().isOpen).toBe(true);
});
