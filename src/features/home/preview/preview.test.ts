/*
 * Checks two previews: the list of functions whose level is not reached yet, and the announcements
 * of gameplays that open at set times. The tables sampled before all tests fix the levels at which
 * things open, and the tests then raise the player's level past them. Each test starts from home,
 * which enters the game at a chosen level, and settles after a change before it reads the screen.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { FunPreTpl, TblItem, TplFuncOpen, TplLimitFunc } from '#gen/tables';
import { ActionID, DAY, FunctionID, GameAction, GlobalData, GlobalRef, ItemEm, stageMgr, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { play } from '#test/play';
import '../gate/index.ts';
import '../city/index.ts';
import '../../system/role/index.ts';
import { BtnFunPre, FunPre } from './FunPre.ts';
import './index.ts';
import { LayACPreview, LayFunListTip } from './LayACPreview.ts';

const SWORD = 2001;

beforeAll(() => {
  // Levels decide every count below: 701 and 702 close the preview list at 10 and 20, while
  // gameplays 25 and 87 wait for 5 and 30.
  const opens = (funcID: number, dwOpenLevel: number) => ({ funcID, dwOpenLevel, funcName: `功能${funcID}` });
  sample(TplFuncOpen, opens(121, 1), opens(701, 10), opens(702, 20), opens(25, 5), opens(87, 30));
  sample(FunPreTpl, { index: 1, FunID: 701, rwd: '5_1' }, { index: 2, FunID: 702 });
  sample(TplLimitFunc, { index: 1, id: 25, name: '公会战', action: 825 }, { index: 2, id: 87, name: '武神争霸', action: 138 });
});
const home = (level: number) => {
  const p = play(FunPre.getMe, player);
  const listed = LayACPreview.getMe();
  GlobalRef.s_FOpen?.FunOK(0);
  GlobalRef.s_HDEntry?.HideByOrder(p, false);
  // The level is set before entering, so the first lists are already drawn for it.
  p.player.set(WealthDefine.WT_DENGJI, level);
  p.enter();
  GlobalRef.s_HDEntry?.HideByOrder(p, true);
  GlobalRef.s_HDEntry?.HideByOrder(p, false);
  p.settle();
  return Object.assign(p, { listed });
};

test('the list of what is still closed grows shorter, and its button goes with the last', () => {
  const p = home(1);
  expect([p.mgr.showList.length, BtnFunPre.getMe().isOpen]).toEqual([2, true]);
  p.tap(BtnFunPre.getMe().ui.btnFunPre);
  // Both rows name the player's level of now, 1, in their progress, not only the level they wait
  // for.
  expect(p.ui.FunList.cells.map(({ ui: k }) => [k.labName.text, k.prog.source.includes('当前等级1')])).toEqual([
    ['功能701', true],
    ['功能702', true],
  ]);
  p.player.set(WealthDefine.WT_DENGJI, 10);
  p.settle();
  expect(p.ui.FunList.array.length).toBe(1);
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.settle();
  expect([p.mgr.isOpen, BtnFunPre.getMe().isOpen]).toEqual([false, false]);
});

test('gameplays at set times are announced while they are open to the player, and lead there', () => {
  const p = home(5);
  // Two separate objects serve as the askers: the one that switches an announcement on is passed
  // again to switch it off.
  const [war, gods] = [{}, {}];
  const [act, toGods] = [vi.fn(), vi.fn()];
  GameAction.add({ 825: act, [ActionID.FID_WGOD]: toGods });
  // Function 87 needs level 30 and the player has 5, so this request shows nothing yet. It is not
  // lost: the row appears further down, once the level is reached, without being asked for again.
  p.listed.SetVis(true, gods, 87);
  expect(p.listed.isOpen).toBe(false);
  p.listed.SetVis(true, war, 25, GlobalData.SvrSecs + 65.5);
  p.settle();
  const line = () => p.listed.ui.listFun.cell(0)?.ui;
  expect([line()?.labName.text, line()?.labOpen.text, line()?.labState.text]).toEqual(['公会战', '00:01:05', '']);
  p.tap(p.listed.ui.listFun.cell(0));
  // 67 seconds carry the clock past the 65.5 of the countdown, so the time gives way to the state
  // of a running gameplay.
  for (let s = 0; s < 67; s++) p.step(1000);
  expect([act.mock.calls.length, line()?.labOpen.text, line()?.labState.text]).toEqual([1, '', '进行中']);
  p.player.set(WealthDefine.WT_DENGJI, 30);
  p.settle();
  expect(p.listed.ui.listFun.cells.map(({ ui: k }) => k.labState.text)).toEqual(['进行中', '报名中']);
  p.tap(p.listed.ui.listFun.cell(1)); // its action leads nowhere, but the function does
  // Two days and five seconds are 48 hours and a little; the hours run on past 24 instead of
  // turning into days.
  p.listed.SetVis(true, gods, 87, GlobalData.SvrSecs + 2 * DAY + 5);
  p.settle();
  expect([toGods.mock.calls.length, p.listed.ui.listFun.cell(1)?.ui.labOpen.text]).toEqual([1, expect.stringMatching(/^48:/)]);
  p.listed.SetVis(false, war, 25);
  p.listed.SetVis(false, gods, 87);
  expect(p.listed.isOpen).toBe(false);
});

test('the list of gameplays also leads to what opens only with an answer', () => {
  const p = home(5);
  const opens = vi.fn();
  let answer = () => {};
  GameAction.add({
    825: () => {
      // What uponAnswer returns is kept and called by hand later, which lets the test choose the
      // moment the answer comes.
      answer = stageMgr.uponAnswer(opens);
    },
  });
  p.listed.SetVis(true, p, 25);
  p.settle();
  p.tap(p.listed.ui.btnyugao);
  const list = LayFunListTip.getMe();
  p.tap(list.ui.listYugao.cell(0)?.ui.btnGo);
  answer();
  expect([list.isOpen, opens.mock.calls.length]).toEqual([false, 1]);
});

test('who has two deputies or two well-forged pieces is not told of them any more', () => {
  const { FID_FuJiang, FID_ZhuangBeiQiangHua } = FunctionID;
  sample(FunPreTpl, { index: 3, FunID: FID_FuJiang }, { index: 4, FunID: FID_ZhuangBeiQiangHua });
  sample(TblItem, { id: SWORD, type: ItemEm.ItemEm_Wuqi, subType: 1, overlapCount: 1 });
  // At level 20 both 701 and 702 are open, so only the two deeds can remain in the list.
  const p = home(20);
  const told = () => p.mgr.showList.map(({ tpl }) => tpl.FunID);
  // The first round gives one deputy and one piece at level 5, and both hints stay; the second
  // makes it two of each, and both go.
  const after = [1, 2].map(() => {
    p.player.recruit(1, { siscards: [{ itemid: 9, itemcount: 0 }] });
    p.player.give({ id: SWORD, cnt: 1 });
    for (const id of p.player.bag.items().keys()) p.player.change(id, { intenlev: 5 });
    p.settle();
    p.mgr.updateShowList();
    return told();
  });
  expect(after).toEqual([[FID_FuJiang, FID_ZhuangBeiQiangHua], []]);
});
