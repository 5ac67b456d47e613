/*
 * Puts a player, a robot from the arena table and one from the ladder table on the podium and
 * compares the names, levels and bow buttons that are drawn. The `worship` mock swaps the list
 * behind `tops` and redraws, so the later checks hold only if the podium reads its places anew.
 */
import { expect, test, vi } from 'vitest';
import { TplArenaRobot, TplLadderRot } from '#gen/tables';
import { GlobalData } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { play } from '#test/play';
import { type Laureate, Podium } from './Podium.ts';

sample(TplArenaRobot, { id: -7, name: '黄巾兵', lev: 12, card: '301_1' });
sample(TplLadderRot, { rank: 3, id: 900, name: '西凉骑', lev: 80, body: 1003 });
const nothing = stand(() => ({ state: {} }));

test('players and robots of all competitions stand on it; the player bows to others, once each', () => {
  const p = play(Podium.getMe, nothing);
  const places = () =>
    [0, 1, 2].map((i) => [p.ui[`box${i as 0}`].ui.name.text, p.ui[`labLev${i as 0}`].text, p.ui[`btnWorship${i as 0}`].disabled]);
  let tops: Laureate[] = [
    { onlyid: 5n, name: 's1.关平', lev: 50, worship: 3 },
    { botid: -7, worship: 1 },
    { onlyId: 900, robot: true, hasWorShip: true },
  ];
  const worship = vi.fn(() => {
    // Only the first laureate is left, so the second and third places must fall back to the
    // waiting text with a disabled button.
    tops = [{ ...tops[0]!, worship: 4, hasWorShip: true }];
    Podium.getMe().Redraw();
  });
  p.open(() => p.mgr.open({ tops: () => tops, worship }));
  expect(places()).toEqual([
    ['关平', '50', false],
    ['黄巾兵', '12', false],
    ['西凉骑', '80', true],
  ]);
  p.tap(p.ui.btnWorship0);
  expect([worship.mock.calls, p.ui.labWorship0.text, places()]).toMatchObject([
    [[{ onlyid: 5n }, 1]],
    '4',
    [
      ['关平', '50', true],
      ['虚位以待', '', true],
      ['虚位以待', '', true],
    ],
  ]);
  // The player's own place is disabled without any `hasWorShip`, and an entry with just a title
  // counts as empty.
  tops = [{ onlyid: GlobalData.Only64ID, name: '我' }, { titleId: 2 }];
  p.mgr.Redraw();
  expect(places().slice(0, 2)).toEqual([
    ['我', '0', true],
    ['虚位以待', '', true],
  ]);
  expect([p.ui.box0.ui.imgTitle.visible, p.ui.box1.ui.imgTitle.visible]).toEqual([false, true]); // it waits there
});
