/*
 * Checks the quick-fight event in its hub, with its goals, its board and its bonus, and that
 * progress made elsewhere shows on return. The first scenario pushes board and detail messages by
 * hand, so that places, prizes and the missing place are known exactly. The second changes the
 * server's state without a sync and waits for the window to catch up.
 */
import { expect, test } from 'vitest';
import { RankWindow } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import '#stand/rows/index';
import { play } from '#test/play';
import { limitedEvents } from '../hubs/index.ts';
import { counting } from './counting.stand.ts';
import { MgrLoopQFight } from './MgrLoopQFight.ts';
import './index.ts';

test('goals follow the counter, the board tells the place, and the bonus ends with the event', () => {
  const p = play(limitedEvents, counting);
  const panel = MgrLoopQFight.getMe();
  // Six fights are counted before the sync, so the goals at 1 and 5 are reached, and those at 10
  // and 30 show 6.
  p.player.me.of(deeds).did(Deed.Quick, 6);
  p.sync();
  p.open(() => p.mgr.OpenType(2, 23));
  p.step(500);
  expect(panel.ui.listRwd.cells.map(({ ui: k }) => `${k.labPro.text} ${k.btnGet.label}`)).toEqual([
    '1/1 领取',
    '5/5 领取',
    '6/10 前往',
    '6/30 前往',
  ]);
  p.tap(panel.ui.btnRank);
  p.step(500);
  expect(Number(RankWindow.getMe().ui.labMyRank.text)).toBeGreaterThan(1);
  // The message counts places from 0 and the window from 1. With two names the third box shows
  // that the place is still free.
  p.push('16.2', { _type: 15, retmsgValid: true, info: ['赵云', '关羽'].map((szName, rank) => ({ guid: rank + 11, szName, rank })) });
  const { box0, box1, box2, listRank } = RankWindow.getMe().ui;
  expect([box0, box1, box2].map((box) => box.ui.name.text)).toEqual(['赵云', '关羽', '虚位以待']);
  expect(listRank.array.map(({ rank }) => rank)).toEqual([1, 2]);
  // Event 221 holds the prizes. Place 3 lies in the tier from 2 to 3, which has a single reward,
  // and it must show although the board is empty.
  p.push('28.22', { mainid: 2, subid: 221, rank: 3 });
  p.push('16.2', { _type: 15, retmsgValid: true, info: [] });
  expect([RankWindow.getMe().ui.labMyRank.text, RankWindow.getMe().ui.listMyRwd.array.length]).toEqual(['3', 1]);
  // A rank of -1 means not placed: a text stands for the number, and no prizes are listed.
  p.push('28.22', { mainid: 2, subid: 221, rank: -1 });
  p.push('16.2', { _type: 15, retmsgValid: true, info: [] });
  expect([RankWindow.getMe().ui.labMyRank.text, RankWindow.getMe().ui.listMyRwd.array.length]).toEqual(['未上榜', 0]);
  expect(panel.GetExPayCnt()).toBe(2);
  // With no counter listed the event is not running, so the bonus falls back to 0 although the
  // global value is still 2.
  p.push('13.50', { info: [] });
  expect(panel.GetExPayCnt()).toBe(0);
});

test('whoever comes back from what he has done finds his goals reached', () => {
  const p = play(limitedEvents, counting);
  p.open(() => p.mgr.OpenType(2, 23));
  const { ui } = MgrLoopQFight.getMe();
  p.step(500);
  p.tap(ui.btnRank);
  p.step(500);
  // The fight happens on the server alone; the goal keeps its old label until the window on top is
  // closed and the count is fetched again.
  p.player.me.of(deeds).did(Deed.Quick);
  const label = () => ui.listRwd.cell(0)?.ui.btnGet.label;
  expect(label()).toBe('前往');
  RankWindow.getMe().TurnOff();
  p.settle();
  expect(label()).toBe('领取');
});
