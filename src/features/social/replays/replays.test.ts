import { expect, test, vi } from 'vitest';
import type { Id } from '#gen/net';
import { GlobalRef, TypeOfFight, WealthDefine } from '#kit';
import { replays } from '#stand/replays';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { ChkShow, MgrVideoHall } from './MgrVideoHall.ts';
import './replays.stand.ts';

const { TF_JJC, TF_FIGHT, TF_GUANJUN } = TypeOfFight;

test.each([
  [TF_JJC, '50', { racerank: 0 }, true],
  [TF_JJC, '50', { racerank: 50 }, false],
  [TF_JJC, '1_10', { racerank: 10 }, true],
  [TF_FIGHT, '100', { level: 99 }, true],
  [TF_FIGHT, '100_150', { level: 151 }, false],
  [TF_GUANJUN, '2', {}, true],
  [TF_GUANJUN, '1', {}, false],
])('of kind %i, the filter %s lets %o pass: %s', (resulttype, condition, side, passes) => {
  // Both sides are the same player, so a row's result does not depend on which side matches. The
  // period is fixed at 2, which is why '2' passes and '1' fails.
  const player = { name: '', level: 0, racerank: 0, cp: 0, fightscore: 0, fightobjs: [], zhenxingindex: 0, ...side };
  const brief = { resulttype, leftPlayer: player, rightPlayer: player, championleagueperiod: 2 };
  expect(ChkShow(brief as never, condition)).toBe(passes);
});

test('each answer follows its own request, and a record that is gone says so', () => {
  const p = play(MgrVideoHall.getMe, replays);
  const [one, two] = p.state.list(TF_JJC).map(({ fightindex }) => fightindex);
  const ParseFightMsg = vi.fn();
  const OpenStatic = vi.fn();
  fake('s_HandleFight', { ParseFightMsg });
  fake('MgrFightStatic', { OpenStatic });
  const answer = (recordindex: Id) => p.push('2.72', { recordindex, fightrecord: p.state.find(recordindex)!.record });
  p.mgr.statistics(TF_JJC, one!);
  p.mgr.replay(TF_JJC, two!);
  p.settle();
  // The request for this record has been answered and removed by now, so QueryRecRet finds none
  // and returns. Each spy therefore stays at one call.
  answer(one!); // to somebody else
  expect([ParseFightMsg.mock.calls.map((call) => call.slice(1)), OpenStatic.mock.calls.length]).toEqual([[[true]], 1]);
  // The server holds no record 5, so the player is told that it is gone.
  p.mgr.replay(TF_JJC, 5);
  p.settle();
  expect(p.lines.at(-1)).toBe('该录像已失效');
  p.step(500);
  p.cut(() => p.mgr.replay(TF_JJC, one!));
  p.step(2000);
  expect(p.lines.at(-1)).toBe('该录像已失效'); // he has only looked
});

test('likes run out, favourites are kept, and a filter hides what it does not want', () => {
  const p = play(MgrVideoHall.getMe, replays);
  p.open();
  const times = p.ui.listVideo.array.map(({ timetick }) => timetick);
  expect(times).toEqual(times.toSorted((a, b) => b - a));
  const first = () => p.ui.listVideo.cell(0)!.ui;
  p.tap(first().btnLike);
  expect([p.ui.labLikes.text, first().btnLike.selected]).toEqual(['今日还可点赞9次', true]);
  p.tap(first().btnCollect);
  const keeps = () => [
    GlobalRef.s_Video?.hasCollect(p.mgr.m_VideoArr[0]!.fightindex),
    first().btnCollect.selected,
    p.state.favourites.size,
  ];
  expect(keeps()).toEqual([true, true, 1]);
  p.tap(first().btnCollect);
  expect(keeps()).toEqual([false, false, 0]);
  // Empties what has been noted as sent, so that the last check sees only the two taps after it.
  p.sent();
  p.tap(first().btnLike);
  // All 10 likes are now used. The first tap was refused because the record was liked already, the
  // next one because nothing is left; neither may send anything.
  p.player.set(WealthDefine.WT_LIKES, 10);
  p.sync();
  p.tap(p.ui.listVideo.cell(1)!.ui.btnLike);
  expect([p.sent(), p.lines.slice(-2)]).toEqual([[], ['已经点过赞了', '今日点赞次数已用完']]);
});
