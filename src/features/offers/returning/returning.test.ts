import { expect, test } from 'vitest';
import { CRedDot } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { ManagerPlayerRegreHY } from './ManagerPlayerRegreHY.ts';
import { ManagerPlayerRegressionGift } from './ManagerPlayerRegressionGift.ts';
import { ManagerPlayerRegressionLogin } from './ManagerPlayerRegressionLogin.ts';
import { MgrHuiGui } from './MgrHuiGui.ts';
import { claimLine, HuiGui, linesOf } from './ReturnPanel.ts';
import { returning } from './returning.stand.ts';

function comeBack() {
  const p = play(MgrHuiGui.getMe, returning);
  p.nextDay(30);
  /** Tabs in sight; those with a dot end in "!". */
  const tabs = () => p.ui.listTab.array.map(({ tpl, dot }) => tpl.name + (dot ? '!' : ''));
  return Object.assign(p, { tabs });
}

test('who was away for a month is welcomed for two weeks', () => {
  const p = comeBack();
  const login = ManagerPlayerRegressionLogin.getMe();
  const first = () => login.ui.listDays.cell(0)?.ui.btnDone;
  p.open();
  expect(p.tabs()).toEqual(['登录奖励!', '回归礼包', '活跃宝箱!', '回归商店', '回归战令']);
  // On the first day one free reward is within reach, so taking it clears the free mark. The first
  // day for sale has the same threshold and keeps the other.
  p.tap(first());
  expect({ free: login.ui.imgTip0.visible, paid: login.ui.imgTip1.visible }).toEqual({ free: false, paid: true });
  // Showing the page is enough to put the dot out; nothing is bought.
  p.tap(login.ui.tabType.items[1]);
  expect([p.tabs()[0], first()?.label]).toEqual(['登录奖励', '￥6']);
  // The welcome ends at the moment when 14 days are full, so this step closes it.
  p.nextDay(14);
  expect({ open: p.mgr.isOpen, dot: CRedDot.tipType('RedEm_R36') }).toEqual({ open: false, dot: false });
});

test('a chest is opened, the pack is bought once', () => {
  const p = comeBack();
  const chests = ManagerPlayerRegreHY.getMe();
  const gift = ManagerPlayerRegressionGift.getMe();
  p.open();
  p.tap(p.ui.listTab.cell(2));
  // 60 points reach the chests at 20 and 50. The next needs 90, so after these two no dot is left.
  for (const n of [0, 1]) p.tap(chests.ui.listRwd.cell(n)?.ui.btnRwd);
  expect([chests.ui.labProRwd.text, p.tabs()[2]]).toEqual(['60', '活跃宝箱']);
  p.tap(p.ui.listTab.cell(1));
  expect(gift.ui.btnBuy.label).toBe('￥48 立即购买');
  // 29_700 + 8 is the recId of the gift row; the payment marks that row as taken, which sells the
  // pack out.
  p.buy(29_708);
  expect([gift.ui.btnBuy.label, gift.ui.btnBuy.disabled]).toEqual(['已售罄', true]);
});

test('points of the pass are paid for once, also while the answer to its own question is still to come', () => {
  const p = comeBack();
  const [points] = linesOf(HuiGui.ZhanLing);
  const buy = () => {
    p.step(400);
    return claimLine(points!);
  };
  p.slowly(() => {
    expect(buy()).toBe(true);
    // Arrives between the two claims without being the answer to the first, so it must not make
    // way for the second.
    p.push('28.130', { type: HuiGui.ZhanLing });
    expect(buy()).toBe(false);
  });
});
