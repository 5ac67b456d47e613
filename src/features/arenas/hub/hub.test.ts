/*
 * Plays the list of modes with a small table and a faked check of what is open, then reads names
 * and lock texts from the drawn cells. It covers how modes pair up, which reason a closed one
 * gives, and that a tap on a closed one still runs its action.
 */
import { expect, test, vi } from 'vitest';
import { TblRift, TplFuncOpen } from '#gen/tables';
import { GameAction } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { ModeList } from './ModeList.ts';

// Ranks differ from numbers on purpose of the order: 2 comes first and takes 3 as partner, which
// leaves 4 alone. 101 has their type as well, but lies beyond 99 and must not join 4.
sample(
  TblRift,
  { id: 1, listRank: 3, type: 1, funID: 40, chosenAct: 1040, funName: '天梯', maxStar: '13' },
  { id: 2, listRank: 1, type: 7, res: 0, funID: 53, chosenAct: 1053, funName: '段位赛' },
  { id: 3, listRank: 2, type: 7, res: 1, funID: 90, chosenAct: 1090, funName: '冠军赛' },
  { id: 4, listRank: 4, type: 7, res: 0, funID: 105, chosenAct: 1105, funName: '组队' },
  { id: 5, listRank: 5, type: 1, funID: 87, chosenAct: 1087, funName: '武神坛' },
  { id: 6, listRank: 6, type: 1, funID: 106, chosenAct: 1106, funName: '夺旗', maxStar: '13' },
  { id: 101, listRank: 1, type: 7, res: 0, funID: 41, chosenAct: 1041, funName: '夺宝' },
);
sample(TplFuncOpen, { funcID: 40, maxStar: 13 }, { funcID: 87, maxStar: 13 }, { funcID: 106, maxStar: 13 });

test('modes of one type share an entry, each once and within their list; a closed one says why, and is tapped all the same', () => {
  // Functions 90 and 106 are closed, but only 90 tells why, so 106 has to fall back on the hero it
  // wants.
  fake('s_FOpen', { LayCanOpen: () => true, FunOK: (fun) => fun !== 90 && fun !== 106, OpenDesc: (fun) => (fun === 90 ? '65级开启' : '') });
  const p = play(
    () => new ModeList('跨服战场', 68, 1, 99),
    stand(() => ({ state: {} })),
  );
  const doAction = vi.spyOn(GameAction, 'doAction').mockReturnValue(undefined as never);
  p.open();
  p.step(2000);
  const entries = p.ui.listRifts.cells.map(({ ui }) =>
    [ui.boxWhole, ui.boxLeft, ui.boxRight].filter(({ visible }) => visible).map(({ ui: k }) => k.imgName.text + k.open.text),
  );
  expect(entries).toEqual([['冠军赛65级开启', '段位赛'], ['天梯'], ['组队'], ['武神坛'], ['夺旗需要13星英雄开启']]);
  // Both modes are open and their functions need 13 stars; only the first has `maxStar` in its own
  // row.
  const wants = [1, 3].map((n) => p.ui.listRifts.cell(n)?.ui.boxWhole.ui.star).map((star) => star?.shown() && String(star.html));
  expect(wants).toEqual(['需要13星英雄开启', false]); // only where the table says so
  p.tap(p.ui.listRifts.cell(0)?.ui.boxLeft);
  // 1090 belongs to the closed mode on the left.
  expect(doAction).toHaveBeenCalledWith(1090);
});
