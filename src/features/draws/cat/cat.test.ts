import { expect, test, vi } from 'vitest';
import { DrawLog, LT } from '#kit';
import '#stand/rows/index';
import '../../system/role/index.ts';
import { fake, play } from '#test/play';
import { cat } from './cat.stand.ts';
import { FatCat } from './FatCat.ts';
import './index.ts';

function machine() {
  const OpenLay = vi.fn();
  const p = play(FatCat.getMe, cat);
  fake('LayGotEasy', { OpenLay });
  p.player.give({ res: 2, cnt: 100 });
  p.open();
  const told = () => [p.ui.remain, p.ui.Needcoin, p.ui.chance, p.ui.cost0].map(({ text }) => text);
  // The 200 steps outlast the reels, so the prize window has been called by the time this returns.
  const pull = () => {
    p.tap(p.ui.Gift);
    for (let n = 0; n < 200; n++) p.step();
  };
  return { ...p, OpenLay, told, pull };
}

test('the first pull needs no purchase, each further one does; the reels show what was won', () => {
  const p = machine();
  const { img1, img2, img3, img4, img5 } = p.ui;
  expect(p.told()).toEqual(['1', '60元宝', '1', '10']);
  p.pull();
  const [[[won]]] = p.OpenLay.mock.calls as [[{ cnt: number }[]]];
  // The reels are padded with zeros on the left; Number drops them again, so 00024 equals a prize
  // of 24.
  expect(Number([img1, img2, img3, img4, img5].map(({ text }) => text).join(''))).toBe(won?.cnt);
  expect(p.told()).toEqual(['0', '60元宝', '1', '60']);
  expect(p.ui.Gift.disabled).toBe(true);
  // Paying 6 counts as 60 bought: the second tier is reached, and 300 - 60 = 240 are lacking for
  // the third.
  p.player.pay(6);
  p.sync();
  expect([p.told(), p.mgr.remain]).toEqual([['1', '240元宝', '1', '60'], 1]);
  // Now 10060 are bought, which reaches the eighth tier; less the one pull made, seven are left.
  p.player.pay(1000);
  p.sync();
  expect([p.told(), p.ui.result.visible]).toEqual([['7', '0元宝', '0', '60'], true]);
});

test('the log names the player, and comes only where it was asked for', () => {
  const p = machine();
  const log = DrawLog.getMe();
  p.pull();
  p.tap(p.ui.Showlog);
  expect([log.isOpen, log.myLog.length, log.svrLog?.length]).toEqual([true, 1, 13]);
  log.TurnOff();
  p.mgr.TurnOff();
  // The log is listened for while the machine is open, so a late answer must not bring the log
  // window back.
  p.push('28.40', {});
  expect([log.isOpen, LT('获得了')]).toEqual([false, '获得了']);
});
