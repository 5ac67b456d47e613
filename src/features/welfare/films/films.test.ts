import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, PlatformInterface } from '#kit';
import { fake, play } from '#test/play';
import { films } from './films.stand.ts';
import { MgrLayADPrize } from './MgrLayADPrize.ts';
import './index.ts';

test('films open chests until the day has no more; steps of the campaign are taken in their order', () => {
  let taken = 0;
  fake('s_HDEntry', { ADCntOK: true });
  const p = play(MgrLayADPrize.getMe, films);
  expect([p.mgr.open, p.mgr.AdIdx]).toEqual([false, 1]);
  fake('s_WCStepRwd', { insInfo: { finishedroundindex: 15 }, stageData: () => undefined, GotedReward: (id: number) => id <= taken });
  p.mgr.UpdateLay();
  expect({ open: p.mgr.open, dot: CRedDot.tipType('RedEm_AD2') }).toEqual({ open: true, dot: true });
  taken = 1;
  p.mgr.UpdateLay();
  expect([p.mgr.open, p.mgr.AdIdx, CRedDot.tipType('RedEm_AD2')]).toEqual([false, 2, false]);

  const watched: number[] = [];
  PlatformInterface.getMe().ShowPlatAD = (kind, _, earned) => {
    watched.push(kind);
    earned();
  };
  let told = 0;
  p.open(() => p.mgr.Open(() => told++));
  p.step(400);
  // Both films count and open a chest, but the callback given to `Open` is dropped after its first
  // run, so `told` stays at 1.
  for (const _ of [1, 2]) p.tap(p.ui.btnPlay);
  expect([watched, told, p.state.seen]).toEqual([[4, 4], 1, 2]);
  expect(p.ui.listRwds.array.at(-1)?.adGot).toBe(true);
});
