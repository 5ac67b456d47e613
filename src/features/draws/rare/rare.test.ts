/*
 * Plays the treasure tab against its simulated server, from the free draw over a paid ten to a
 * draw that cannot be paid. The steps build on each other: each expected remainder includes the
 * draws before it.
 */
import { expect, test, vi } from 'vitest';
import { xianshizhuUI } from '#gen/ui';
import { ActivityDefine, ManagerActFrame, once, PanelRMBGift } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { MgrCangBaoGe } from './MgrCangBaoGe.ts';
import './index.ts';
import { treasureChoice } from './rare.stand.ts';

const TOKEN = 430_002;
const hub = once(() => new ManagerActFrame(xianshizhuUI, { big: [ActivityDefine.AD_LIMIT], dot: 'RedEm_Limit' }));

test('draws go to the chosen treasure, and all are counted together; without tokens the packs open', () => {
  const p = play(hub, treasureChoice);
  const asked = () => p.sent().flatMap(([cmd, body]) => (cmd === '3.62' ? [body] : []));
  const panel = MgrCangBaoGe.getMe();
  fake('LayGotEasy', { OpenLay: vi.fn() });
  // With all tokens gone, the first draw can go through only because it is free.
  p.player.spend({ id: TOKEN, cnt: p.player.count(TOKEN) });
  p.open(() => p.mgr.OpenType(2, 78));
  p.step(500);
  const { ui } = panel;
  // Tags are stripped first, or digits inside them could be taken for the number of draws left.
  const left = () => /\d+/.exec(String(ui.descript.html).replace(/<[^>]*>/g, ''))?.[0];
  expect([ui.btnOnce.label, left()]).toEqual(['免费', '50']);
  p.tap(ui.bubble2);
  p.tap(ui.btnOnce);
  // bubble2 is the third pool, and 571 + 2 gives 573.
  expect(asked()).toMatchObject([{ choukatype: 573, counttype: 0 }]);
  p.step(3000);
  expect([ui.btnOnce.label, left()]).toEqual(['寻宝一次', '49']);
  p.player.give({ id: TOKEN, cnt: 10 });
  p.tap(ui.bubble0);
  p.tap(ui.btnTen);
  p.step(3000);
  // The ten went to another treasure, yet the count goes on from 49 to 39.
  expect([p.player.count(TOKEN), left()]).toEqual([0, '39']);
  p.player.give({ res: 2, cnt: 20_000 });
  p.tap(ui.btnOnce);
  p.step(500);
  expect([PanelRMBGift.getMe().isOpen, asked().length]).toEqual([true, 1]); // the ten alone: premium currency never pays
  p.nextDay();
  expect(PanelRMBGift.getMe().isOpen).toBe(false);
});
