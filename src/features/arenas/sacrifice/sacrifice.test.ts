import { expect, test, vi } from 'vitest';
import { ResTypeEm, TipBox, WealthDefine } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../recharge/centre/index.ts';
import '../../recharge/centre/centre.stand.ts';
import { Mgrwsjisi } from './Mgrwsjisi.ts';
import { sacrifice } from './sacrifice.stand.ts';

test('a totem grows by what is bought, once until the next refresh; all of a day can be had at once', () => {
  const p = play(Mgrwsjisi.getMe, sacrifice);
  const deed = (n: number) => p.ui.listWorship.cell(n)!.ui.btnBuy;
  p.player.give({ res: ResTypeEm.RTE_YB, cnt: 5000 }, { res: ResTypeEm.RTE_JINBI, cnt: 5_000_000 });
  p.player.set(WealthDefine.WT_DENGJI, 80);
  p.sync();
  p.open();
  expect([p.ui.jobname.text, p.ui.labProg.text, p.ui.listUplevAttr.array.length]).toEqual(['战意图腾', '0/50', 3]);
  p.tap(deed(1));
  // The second offer brings 50, just what level 0 asks for, hence level 1 with nothing left over.
  expect([p.ui.labLev.text, p.ui.labProg.text, deed(1).disabled, deed(0).disabled]).toEqual(['1级', '0/80', true, false]);
  p.tap(p.ui.btnRefresh);
  expect([deed(1).disabled, p.ui.btnRefresh.label, p.ui.btnRefresh.disabled]).toEqual([false, '无需刷新', true]); // it would bring nothing
  // Confirms at once, so the purchase of all follows as soon as the preview arrives.
  vi.spyOn(TipBox, 'STip').mockImplementation((_, yes) => yes?.() as never);
  p.buy(302); // the pack that the altar itself sells
  p.slowly(() => {
    p.tap(p.ui.btnAll);
    p.step(600);
    p.tap(p.ui.tabJob.items[1]); // he would be asked there what another totem costs
  });
  p.settle();
  // From level 1, level 7 takes 930 progress, which is at least 16 rounds of 60. It also proves
  // that the tab did not change, since the other totems are still at level 0.
  expect([p.lines.at(-1), p.ui.btnRefresh.disabled, p.ui.labLev.text]).toEqual(['操作成功', true, '7级']);
});
