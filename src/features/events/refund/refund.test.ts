import { expect, test, vi } from 'vitest';
import { HeroPicker, LayReturns, PanelRMBGift } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../../heroes/heroreturn/heroreturn.stand.ts';
import { newServer } from '../hubs/index.ts';
import { MgrCardHuiTui } from './MgrCardHuiTui.ts';
import './index.ts';
import { refunds } from './refund.stand.ts';

test('a hero is taken back for nothing some times, then for its price; what was promised comes back', () => {
  const p = play(newServer, refunds);
  const panel = MgrCardHuiTui.getMe();
  const choose = () => {
    p.player.recruit(heroId(1002, 7), { lev: 30 });
    p.step(600);
    p.tap(panel.ui.btnClickCard);
    p.step(600);
    p.tap(HeroPicker.getMe().ui.listCard.cell(0));
    p.tap(HeroPicker.getMe().ui.btnSure);
    p.step(600);
  };
  p.open(() => p.mgr.OpenType(4, 29));
  p.tap(panel.ui.btnRecovery);
  expect(p.lines.at(-1)).toBe('请先选择英雄');
  p.tap(panel.ui.btnItemOutput);
  expect(PanelRMBGift.getMe().ui.listGift.array.map(({ name, limit }) => [name, limit])).toEqual([
    [undefined, 3],
    [undefined, 3],
  ]);
  PanelRMBGift.getMe().TurnOff();
  choose();
  const promised = [...panel.ui.listItems.array];
  const give = vi.spyOn(p.player, 'give');
  expect(panel.ui.labFree.text).toBe('免费(剩余：3次)');
  p.tap(panel.ui.btnRecovery);
  p.step(600);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(600);
  expect([give.mock.calls.at(-1), panel.hero, panel.freecount]).toEqual([promised, undefined, 1]);
  panel.freecount = 3;
  choose();
  p.tap(panel.ui.btnRecovery);
  expect(p.lines.at(-1)).toBe('回退道具不足');
});
