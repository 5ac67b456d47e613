import { expect, test } from 'vitest';
import { CRedDot, RankWindow } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import '#stand/rows/index';
import { play } from '#test/play';
import { fates } from './index.ts';
import { races } from './races.stand.ts';

test('who divines moves up; his place decides what he wins', () => {
  const p = play(fates, races);
  const board = RankWindow.getMe();
  const own = () => [board.ui.labMyRank.text, board.ui.listMyRwd.array.length];
  expect(CRedDot.tipType('RedEm_YunshiRun2')).toBe(true);
  p.open();
  p.step(500);
  p.push('28.4', { infos: [{ mainid: 32, reddot: 1 }] });
  expect([CRedDot.tipType('RedEm_YunshiRun2'), p.ui.labNum.text, p.ui.listRank.array.length]).toEqual([false, '0', 3]);
  p.tap(p.ui.labRankDetail);
  p.step(500);
  expect(own()).toEqual(['未上榜', 0]);
  // 9000 is more than the 6000 that the others can have, so the player must come first.
  p.player.me.of(deeds).did(Deed.Divine, 9000);
  p.sync();
  p.push('28.15', { packinfo: { rechargeindex: 9501, boughttimes: 1 } });
  p.settle();
  // Place 1 pays two kinds of items, hence two entries in the list of his prizes.
  expect(own()).toEqual(['1', 2]);
});

test('a board takes no answers of another one', () => {
  const p = play(fates, races);
  p.open();
  const first = p.ui.listRank.array[0]?.entry?.szName;
  // Without a name here the last check could pass by comparing undefined with undefined.
  expect(first).toBeTruthy();
  p.push('16.2', { _type: 30, retmsgValid: true, info: [{ szName: '别人' }] });
  expect(p.ui.listRank.array[0]?.entry?.szName).toBe(first);
});
