/*
 * Checks the short labels of ranking boards and replay filters against the sampled text rows, and
 * the player's own value as read from `GlobalData`.
 */
import '#stand/rows/texts';
import { expect, test } from 'vitest';
import { RankEm } from '../define/RankEm.ts';
import { VideoOperType } from '../define/VideoOperType.ts';
import { GlobalData, newRecord } from '../logic/GlobalData.ts';

// The last three kinds read another field than `dwValue`, which is 1 there so that a mix-up would
// show.
test.each([
  [{ type: 1, dwValue: 123456 }, '12万'],
  [{ type: 2, dwValue: 8 }, '8级'],
  [{ type: 3, dwValue: 123456 }, '123456'],
  [{ type: 4, dwValue: 1, record: 30 }, '30层'],
  [{ type: 124, dwValue: 1, val1: 200000 }, '20万'],
  [{ type: 1000, dwValue: 1, racepoint: 7 }, '7积分'],
])('a board shows %j as %s', (entry, shown) => {
  expect(RankEm.GetRankValDesc(entry)).toBe(shown);
});
test('the player finds his own value beside a board that has one', () => {
  newRecord();
  GlobalData.Ability = { FightScore: 100_000 };
  expect([1, 6, 5].map((board) => RankEm.GetRankInsValueByType(board))).toEqual(['10万', '0关', '']);
});

// A single number is a lower bound for kind 2 but an upper one for kind 18; an unknown kind gives
// an empty text.
test.each([
  [2, '0', '全部'],
  [2, '50', '50名以后'],
  [2, '11_50', '11-50名'],
  [9, '2', '32强赛'],
  [16, '5', '全部'],
  [18, '50', '50级以下'],
  [18, '50_100', '50-100级'],
  [-1, '5', ''],
])('replays of kind %i are filtered by %s as %s', (kind, condition, shown) => {
  expect(VideoOperType.getDesc(kind, condition, true)).toBe(shown);
});
