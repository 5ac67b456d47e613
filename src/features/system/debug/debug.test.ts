import { beforeAll, expect, test } from 'vitest';
import { TplReCharge } from '#gen/tables';
import { device, GameArguments, WealthDefine } from '#kit';
import { gm } from '#stand/gm';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { play } from '#test/play';
import './debug.stand.ts';
import { MgrXiaoFeiGun, treeOf } from './MgrXiaoFeiGun.ts';
import { TestRechargeManager } from './TestRechargeManager.ts';

beforeAll(() => sample(TplReCharge, { id: 1, name: '礼包', needMoney: 30 }));

test('commands hang under the one whose number theirs begins with, else under the root', () => {
  // 123 is listed before 12 to show that the order of arrival does not matter. 25 finds no 2 to
  // hang under and falls to the root.
  const root = treeOf([123, 12, 25].map((nIndex) => ({ nIndex, OperatName: `c${nIndex}`, notice: '' })));
  expect(root.children.map((c) => [c.index, c.children.map((d) => d.index)])).toEqual([
    [12, [123]],
    [25, []],
  ]);
});

test('a tester raises his level; nobody else gets the panel', () => {
  const p = play(MgrXiaoFeiGun.getMe, gm);
  expect(p.mgr.handle.stage).toBeUndefined();
  // The flag must be set before entering, as the handle appears only when the server sends the
  // commands.
  p.state.tester = true;
  p.enter();
  const follow = (name: string) => p.tap(p.ui.pCmdList.cells.find(({ ui }) => ui.btnName.label === name)?.ui.btnName);
  p.tap(p.mgr.handle);
  follow('主公');
  follow('等级');
  p.ui.inpArg.text = '30';
  p.tap(p.ui.btnRun);
  expect(p.player.amount(WealthDefine.WT_DENGJI)).toBe(30);
  p.tap(p.ui.btnBack);
  // Back leads from the command to its group, which has children and so shows no run button.
  expect([p.ui.labName.text, p.ui.btnRun.visible]).toEqual(['主公', false]);
  p.tap(p.ui.btnClose);
  p.tap(p.mgr.handle);
  // Found only because reopening starts at the root again, not at the group that was left.
  follow('财物');
});

test('a test purchase is posted once, however fast the taps come', async () => {
  const asked: string[] = [];
  const p = play(TestRechargeManager.getMe, player);
  device.request = async (address) => {
    // Keeps just the last part of the address, the name of the call.
    asked.push(address.replace(/.*\//, ''));
    return JSON.stringify({ cmd: 1, balance: 50, body: '购买成功' });
  };
  const goods = { id: 1, name: '礼包' } as Parameters<typeof p.mgr.recharge>[0];
  p.mgr.recharge(goods, '');
  expect(p.mgr.isOpen).toBe(false); // on pages for players
  GameArguments.args = { debug: 'true' };
  p.mgr.recharge(goods, '');
  await Promise.resolve();
  p.settle();
  expect([p.ui.labRMB.text, asked]).toEqual(['30元', ['getBalance.php']]);
  p.tap(p.ui.btnConfirm);
  // The first press closed the panel, so it is opened again for a second press within the same
  // pause.
  p.mgr.recharge(goods, '');
  p.settle();
  p.tap(p.ui.btnConfirm);
  expect(asked.filter((call) => call.startsWith('Pay')).length).toBe(1);
  GameArguments.args = {};
});
