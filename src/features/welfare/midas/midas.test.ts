import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, WealthDefine } from '#kit';
import { play } from '#test/play';
import { MgrHDDianShiCJ } from './index.ts';
import { midas } from './midas.stand.ts';

test('gold gets dearer with each use, until none is left', () => {
  const p = play(MgrHDDianShiCJ.getMe, midas);
  p.player.set(WealthDefine.WT_YB, 60);
  p.open();
  const offer = () => p.ui.listOffer.cell(0)?.ui,
    seen: unknown[] = [];
  for (const _ of [1, 2, 3]) {
    seen.push(offer()?.btnGet.label);
    p.tap(offer()?.btnGet);
  }
  expect([seen, offer()?.btnGet.disabled, p.player.amount(WealthDefine.WT_YB)]).toEqual([['免费领取', '20元宝', '40元宝'], true, 0]);
  expect(CRedDot.tipType('RedEM_Coin_Tips')).toBe(false);
});
