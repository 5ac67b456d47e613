/*
 * Raises a player from level 9 by giving him experience, and checks what the panel of a new level
 * tells him and when. The tables filled in beforeAll set what each level brings, and at() puts a
 * player at level 9, ready for rise(). The last test fakes a battle to see that the news is held
 * back.
 */
import { beforeAll, expect, test } from 'vitest';
import { TblExp, TplFuncOpen } from '#gen/tables';
import { GlobalData, GlobalRef, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import '../../items/obtained/index.ts';
import '../gate/index.ts';
import './index.ts';
import { LayLvChange } from './LayLvChange.ts';

beforeAll(() => {
  // Each level costs 10, so 20 experience lead from 9 to 11. Item 3 then comes to 50 + 20 = 70. Of
  // the functions of level 11, -1 and 899 have no row and are left out of the list.
  sample(
    TblExp,
    { index: 9, level: 9, funs: 0, lvlUpExp: 10 },
    { index: 10, level: 10, upLevRwd: '1_100|3_50', funs: '0', lvlUpExp: 10 },
    { index: 11, level: 11, upLevRwd: '3_20', funs: '-1|801|802|899', lvlUpExp: 10 },
    { index: 12, level: 12, funs: 0, lvlUpExp: 10 },
  );
  sample(TplFuncOpen, { funcID: 801, funcName: '商店' }, { funcID: 802, funcName: '远征', daysOpen: 90000 });
});
const at = (level: number) => {
  const p = play(LayLvChange.getMe, player);
  // Has to come before p.enter().
  GlobalRef.s_FOpen?.FunOK(0); // it is there before the player comes in
  p.enter();
  p.player.set(WealthDefine.WT_DENGJI, 9);
  p.settle();
  return Object.assign(p, {
    rise() {
      p.player.give({ wealth: WealthDefine.WT_EXP1, cnt: 10 * (level - 9) });
      p.settle();
    },
  });
};

test('a new level shows the rewards of all that were passed, and what opens', () => {
  const p = at(11);
  p.rise();
  const { ui } = p;
  expect([ui.labOldLev.text, ui.labCurLev.text, ui.listRwd.array]).toEqual([
    '9',
    '11',
    [
      { id: 1, cnt: 100 },
      { id: 3, cnt: 70 },
    ],
  ]);
  expect([1, 3].map((id) => GlobalData.GetBag.GetItemCnt(id))).toEqual([100, 70]);
  expect(ui.listFunc.cells.map(({ ui: k }) => [k.labFun.text, k.labCon.text])).toEqual([
    ['商店', '新功能'],
    ['远征', '第90001天开启'],
  ]);
});

test('what was won along with a level is shown after it', () => {
  const p = at(11);
  const popup = GlobalRef.LayGotEasy;
  p.rise();
  popup?.OpenLay([{ id: 1, cnt: 1 }]);
  expect([p.mgr.isOpen, popup?.isOpen]).toEqual([true, false]);
  p.mgr.TurnOff();
  expect(popup?.isOpen).toBe(true);
});

test('a level that opens nothing shows nothing; all that he has risen in battles waits until the player comes home', () => {
  const quiet = at(10);
  quiet.rise();
  expect(quiet.mgr.isOpen).toBe(false);
  const p = at(11);
  const fight = { CurFightLay: {} as never };
  fake('s_HandleFight', fight);
  p.rise();
  p.player.give({ wealth: WealthDefine.WT_EXP1, cnt: 10 });
  p.settle();
  expect(p.mgr.isOpen).toBe(false);
  const told = () => [p.ui.labOldLev.text, p.ui.labCurLev.text, p.ui.listFunc.array.length];
  p.mgr.checkOpen();
  // The old level is still 9, not 11: m_PreLv keeps its first value until the player has been
  // told.
  expect(told()).toEqual(['9', '12', 2]);
  // Closed during a battle, the panel does not forget the levels, so checkOpen shows them again.
  p.mgr.TurnOff(); // for the next battle
  p.mgr.checkOpen();
  expect(p.mgr.isOpen).toBe(true);
  // With the battle over, closing clears both levels, and the last checkOpen finds nothing to
  // tell.
  Object.assign(fight, { CurFightLay: undefined });
  p.settle();
  p.tap(p.mgr.view);
  p.mgr.checkOpen();
  expect(p.mgr.isOpen).toBe(false);
});
