/*
 * Checks the packs of one day on a channel that sells them and on one that does not. The refusal
 * concerns the tap alone: a payment that arrives is booked on either.
 */
import { expect, test } from 'vitest';
import { GameArguments, LoginDefine } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { exclusivePacks } from './exclusive.stand.ts';
import { ManagerQQGift } from './ManagerQQGift.ts';
import './index.ts';

test.each([
  ['MW_QQ', undefined],
  ['MW_WX', '该礼包仅限指定渠道购买'],
])('packs of the day on channel %s', (channel, refusal) => {
  // In debug mode each channel may buy, and no refusal would come.
  GameArguments.args.debug = 'false';
  const p = play(ManagerQQGift.getMe, exclusivePacks);
  LoginDefine.s_TheSubChannel = channel;
  p.open();
  p.tap(p.ui.listTask.cell(1)?.ui.btnOper);
  expect(p.lines.at(-1)).toBe(refusal);
  p.buy(9801);
  p.settle();
  // The second pack has a limit of 1, so it is sold out and goes last.
  expect(p.ui.listTask.cells.map(({ ui: k }) => k.btnOper.label)).toEqual(['￥6', '￥68', '已购买']);
});
