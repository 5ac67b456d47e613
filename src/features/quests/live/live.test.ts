/*
 * Follows one streaming task from the start of the stream through its claim to the next day, and
 * checks which scripts the platform's host is asked for. The device's request is replaced by one
 * that records the last part of the address.
 */
import { expect, test, vi } from 'vitest';
import { device, PlatformInterface, raise } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import '../targets/index.ts';
import { targets } from '../targets/targets.stand.ts';
import { streaming } from './live.stand.ts';
import { MgrHDZhiBo } from './MgrHDZhiBo.ts';
import './index.ts';

test('streamed minutes reach the tasks; each is reported when it is done, when it is claimed, and when it begins anew', () => {
  const p = play(MgrHDZhiBo.getMe, targets);
  const channel = PlatformInterface.getMe();
  const asked: string[] = [];
  Object.assign(device, { facts: { system: 'ios' } });
  device.request = async (url) => {
    asked.push(url.split('/').at(-1) ?? '');
    return '';
  };
  p.player.me.of(streaming);
  channel.m_ShowLive = true;
  vi.spyOn(channel, 'LiveStart').mockImplementation(() => {
    channel.isLive = true;
    raise('liveChange');
  });
  p.push('2.47');
  p.sync();
  p.step(100);
  p.open();
  // Not live yet, so this tap calls LiveStart, whose mock goes live and raises liveChange.
  p.tap(p.ui.listTask.cell(0)?.ui.btnOper);
  // Eleven minutes reach the task of 10 but not that of 30, hence a single getTask.
  p.step(11 * 60_000);
  channel.isLive = false;
  raise('liveChange');
  p.step(1000);
  expect([String(p.ui.labDailyTime.html).replace(/<.*?>/g, ''), asked]).toEqual(['今日直播时长：11分钟', ['getTask.php']]);
  p.tap(p.ui.listTask.cell(0)?.ui.btnOper);
  p.step(1000);
  expect(asked).toEqual(['getTask.php', 'getExchange.php']);
  p.nextDay();
  p.step(1000);
  expect(asked.slice(2)).toEqual(['getExchange.php']);
});
