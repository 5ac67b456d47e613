/*
 * Plays the city and the hall of past war gods with faked globals, one panel in each test. A test
 * opens its panel, changes the faked state or pushes a message, and reads the panel's own
 * controls.
 */
import { expect, test } from 'vitest';
import { TplGetItem } from '#gen/tables';
import { ActionID, FunctionID, GameAction } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { LayCYTop } from './LayCYTop.ts';
import { MgrKFEntry } from './MgrKFEntry.ts';

const nobody = stand(() => ({ state: {} }));
// the table calls a way to items by the same number, and its function is still closed
sample(TplGetItem, { id: ActionID.WarGod, funid: FunctionID.FID_Rank });

test('the city tells whether the war gods fight, and a short tap on a place leads there', () => {
  const p = play(MgrKFEntry.getMe, nobody);
  const gods = { period: 2, ver: 1 };
  let visits = 0;
  GameAction.add({ [ActionID.WarGod]: () => visits++, [ActionID.FID_Rank]: () => {} });
  fake('s_KF_GodFight', gods);
  fake('s_FOpen', { LayCanOpen: (fun) => fun !== FunctionID.FID_Rank });
  p.open();
  expect([p.ui.boxWill.visible, p.ui.boxDoing.visible]).toEqual([true, false]);
  // A new period redraws nothing here, so `UpdateBGSK` is called by hand. 2 lies in 1 to 2, for
  // `boxWill`; 3 is the first of 3 to 11, for `boxDoing`.
  gods.period = 3;
  p.mgr.UpdateBGSK();
  expect([p.ui.boxWill.visible, p.ui.boxDoing.visible]).toEqual([false, true]);
  p.tap(p.ui.imgBattle1);
  expect(visits).toBe(1);
  const [x, y] = p.ui.imgBattle1.toStage(100, 100);
  p.finger.down(x, y);
  // 300 is more than the 200 that still count as a tap, so the count of visits stays at 1.
  p.step(300);
  p.finger.up();
  expect(visits).toBe(1);
});

test('the hall begins with the last season, and shows empty places where it had no war gods', () => {
  const p = play(LayCYTop.getMe, nobody);
  fake('s_KF_GodFight', { ver: 3 });
  p.open();
  expect(p.ui.ListRank.array[0]?.champions).toEqual([]); // nobody has told yet
  p.push('31.116', { seasonver: 2 });
  expect([p.sent(), p.ui.ListRank.array[0]?.champions]).toMatchObject([[['31.116', { seasonver: 2 }]], [undefined, undefined]]);
  // `belongtype` 1 stands second in the order 2, 1, 0, hence the lengths 0, 1, 0.
  p.push('31.116', { seasonver: 2, championinfo: { seasonver: 2, championinfos: [{ belongtype: 1, name: '吕布', issupreme: 1 }] } });
  expect(p.ui.ListRank.array.map(({ champions }) => champions.length)).toEqual([0, 1, 0]);
  // From season 2 to 3, which is the latest, so there is no further way on.
  p.tap(p.ui.btnNext);
  expect([p.ui.labCon.text, p.ui.btnNext.disabled]).toEqual(['第3赛季', true]);
});
