import { expect, test, vi } from 'vitest';
import { CRedDot, LayGotItm } from '#kit';
import '#stand/rows/index';
import '../../system/role/index.ts';
import '../../welfare/rows/index.ts';
import { play } from '#test/play';
import { fortune } from './fortune.stand.ts';
import { MgrLuckGod } from './MgrLuckGod.ts';
import { PanelLuckGold } from './PanelLuckGold.ts';
import './index.ts';

test('who spends is rewarded; when all is taken, a purchase lets him begin anew', () => {
  const p = play(MgrLuckGod.getMe, fortune);
  const box = PanelLuckGold.getMe();
  // A mark after the label means that the button can be pressed.
  const rewards = () => p.ui.listRwd.cells.map(({ ui: k }) => k.btnGet.label + (k.btnGet.disabled ? '' : '!'));
  const reset = () => {
    p.tap(p.ui.btnReset);
    // Longer than the panel's wait of 3000, or the button would still be disabled.
    p.step(3500);
    p.tap(box.ui.btnReset);
  };
  vi.spyOn(LayGotItm.getMe(), 'OpenLay').mockImplementation(() => {});
  p.player.pay(250);
  p.sync();
  p.player.spend({ res: 2, cnt: 600 });
  p.sync();
  p.open();
  expect([rewards(), CRedDot.tipType('RedEm_LG')]).toEqual([['领取!', '领取!', '领取', '领取', '领取'], true]);
  reset();
  expect(p.lines.at(-1)).toBe('请先领取本轮全部奖励');
  p.step(500);
  p.player.give({ res: 2, cnt: 6000 });
  p.sync();
  // 600 + 5500 makes 6100, enough for the last step of 6000.
  p.player.spend({ res: 2, cnt: 5500 });
  p.sync();
  for (const n of [0, 1, 2, 3, 4]) {
    p.ui.listRwd.scrollTo(n);
    p.tap(p.ui.listRwd.cell(n)?.ui.btnGet);
  }
  expect(p.state.got.length).toBe(5);
  p.tap(p.ui.btnReset);
  // Just opened, so the wait still holds the button; 2500 bought gives 2 resets, none used.
  expect([box.ui.btnReset.disabled, box.ui.htmlCnt.html.toString().replace(/<.*?>/g, '')]).toEqual([true, '已充值250元，剩余重置2次']);
  p.step(3500);
  p.tap(box.ui.btnReset);
  expect([p.state.resets, p.state.got, p.lines.at(-1), CRedDot.tipType('RedEm_LG')]).toEqual([1, [], '重置成功', false]);
});
