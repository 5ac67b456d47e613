import { expect, test } from 'vitest';
import { CRedDot, device } from '#kit';
import { answerCall } from '#stand/feature';
import { testCommand } from '#stand/gm';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { written } from '../../../engine/device/request.ts';
import { MgrQQRedPack, QQHBRmbGotTip, QQHBRwdGotTip } from './MgrQQRedPack.ts';
import { redPackets } from './redpackets.stand.ts';

test('a task pays into the balance, and the balance is paid out once there is enough of it', () => {
  const p = play(MgrQQRedPack.getMe, redPackets);
  const floating = () => CRedDot.tipType('RedEm_R17');
  expect(floating()).toBe(false);
  testCommand('新春红包')?.run('', p.player.me);
  p.sync();
  expect(floating()).toBe(true);
  p.open();
  expect(floating()).toBe(false);
  p.tap(p.ui.listTask.cell(0)?.ui.btnOper);
  p.step(500);
  expect([QQHBRwdGotTip.getMe().ui.labTaskRMB.text, p.ui.labRestRMB.text]).toEqual(['1元', '1元']);
  QQHBRwdGotTip.getMe().TurnOff();
  p.step(500);
  p.tap(p.ui.btnGetRMB);
  expect(p.lines.at(-1)).toContain('3元');
  p.state.balance = 25_000;
  p.sync();
  p.tap(p.ui.btnGetRMB);
  expect([QQHBRmbGotTip.getMe().ui.labRMB.text, p.ui.labRestRMB.text, p.ui.labGotRMB.text]).toEqual(['200元', '50元', '200元']);
  QQHBRmbGotTip.getMe().TurnOff();
  p.mgr.TurnOff();
  expect(floating()).toBe(true);
});

test('how everybody is getting on is told', async () => {
  const p = play(MgrQQRedPack.getMe, redPackets);
  device.request = async (address, how = {}) => {
    const { pathname, searchParams } = new URL(written(address, how)[0], 'http://host');
    return answerCall(pathname.slice(1), searchParams) ?? '';
  };
  p.open();
  // The answer arrives through promises; one turn of the event loop lets them settle before the
  // labels are read.
  await new Promise(setImmediate);
  expect([p.ui.labGotPlayerNum.text, p.ui.labRestPFRMB.text]).toEqual(['已有12345人领取红包', '67890']);
});
