/*
 * Checks the ranking window, from the bare tier lookup up to what its controls show. The tiers
 * built at the top serve both the lookup and the drawn prizes, so changing them shifts the
 * expected values in two tests.
 */
import { expect, test } from 'vitest';
import { play } from '#test/play';
import { GlobalData } from '../../logic/GlobalData.ts';
import { type Board, RankWindow, tierAt, tiersOf } from './RankWindow.ts';

const rwds = (cnt: number) => [{ id: 1, cnt }];
/**
 * The count is 11 less the tier's last place: places 1, 2-3 and 4-10 win 10, 8 and 1, so a count
 * alone tells which tier was found.
 */
const tiers = tiersOf([1, 3, 10].map((rank) => ({ rank, rwds: rwds(11 - rank) })));

test('each place lies in one tier, whether tables count from 0 or from 1', () => {
  expect(tiers.map(({ first, last }) => [first, last])).toEqual([
    [1, 1],
    [2, 3],
    [4, 10],
  ]);
  // Counted from 0, a last place of 2 means the third: 2 + 1 - 0 = 3.
  expect(
    tiersOf(
      [0, 2, 9].map((rank) => ({ rank, rwds: [] })),
      0,
    ).map(({ last }) => last),
  ).toEqual([1, 3, 10]);
  // Place 0 (unranked) and 11 lie outside the tiers.
  expect([0, 1, 3, 4, 11].map((place) => tierAt(tiers, place)?.rwds[0]?.cnt)).toEqual([undefined, 10, 8, 1, undefined]);
});
// Updates match by object identity: the final one names a board already replaced, so nothing is
// redrawn.
test('shows the own place and what it wins; an answer that comes late changes no other board', () => {
  const p = play(RankWindow.getMe, () => ({ state: {} }));
  const entries = [1, 2].map((rank) => ({ type: 13, rank, guid: rank, szName: `player ${rank}`, dwValue: 9 - rank }));
  const board: Board = { entries, own: { rank: 2, val: 7 }, tiers };
  GlobalData.Only64ID = 2;
  p.open(() => p.mgr.open(board, true));
  expect([p.ui.boxRwd.visible, p.ui.listMyRwd.array, p.ui.labNoRwd.visible]).toEqual([true, rwds(8), false]);
  p.tap(p.ui.tabType.items[0]);
  expect([p.ui.listRank.shown(), p.ui.labMyRank.text, p.ui.labMyVal.text]).toEqual([true, '2', '7']);
  const last = { ...board, own: { rank: 100, val: 4 } };
  p.mgr.update(board, last);
  expect(p.ui.labNoRwd.text).toBe('第100名没有奖励');
  p.mgr.update(last, { ...board, own: { rank: 0, val: 3 } });
  expect([p.ui.labMyRank.text, p.ui.labNoRwd.text]).toEqual(['未上榜', '未上榜']);
  p.mgr.update(board, board);
  expect(p.ui.labMyRank.text).toBe('未上榜');
});
// Checking that the first scroll moved keeps the final 0 from passing trivially.
test('another board begins at its first place, however far the last one was read', () => {
  const p = play(RankWindow.getMe, () => ({ state: {} }));
  const entries = Array.from({ length: 50 }, (_, n) => ({ type: 13, rank: n + 1, guid: n, szName: `player ${n}`, dwValue: 99 - n }));
  const open = () => p.open(() => p.mgr.open({ entries, own: { rank: 0, val: 0 } }));
  open();
  const { listRank } = p.ui;
  listRank.scrollTo(30);
  const read = listRank.scrollBar.value;
  p.mgr.TurnOff();
  open();
  expect([read > 0, listRank.scrollBar.value]).toEqual([true, 0]);
});
