/*
 * Plays the manager of the signed-in player against a simulated player whose wealth, items and
 * level the tests change. Some tests push server messages directly, others let the simulated
 * player answer; `settle` then lets the effects arrive before anything is checked. Screens that
 * the manager would open are replaced by fakes where only the call matters, and are looked up on
 * the stage where their buttons are tapped.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { TblExp, TplCoin } from '#gen/tables';
import { huodongzi8UI, type tishi11UI, type tongyongquerenkuang1UI } from '#gen/ui';
import { MgrCmn, PlatformInterface, stageMgr, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import { Label } from '../../../engine/controls.ts';
import type { View } from '../../../engine/scene.ts';
import './index.ts';
import { MgrRoleSubFun } from './MgrRoleSubFun.ts';

beforeAll(() => {
  // Ties resource 1 to gold, which is why a label bound to that resource shows the same amount as
  // one bound to the wealth.
  sample(TplCoin, { id: 1, wealth: WealthDefine.WT_JINBI });
  // Each level wants 100 experience and is raised by hand. There is no row for 84, which makes 83
  // the last level.
  sample(TblExp, ...[80, 81, 82, 83].map((level) => ({ index: level, level, hand: 1, lvlUpExp: 100, maxStore: 900 })));
});

test('labels follow what the player owns', () => {
  const p = play(MgrRoleSubFun.getMe, player);
  const [gold, count, coin, keys] = [new Label(), new Label(), new Label(), new Label()];
  const then = vi.fn();
  p.mgr.AddWealth(WealthDefine.WT_JINBI, gold);
  // Followers are keyed by label, so the second call replaces the first and the single DelWealth
  // below is enough to stop it.
  p.mgr.AddWealth(WealthDefine.WT_JINBI, gold);
  p.mgr.AddWealth(WealthDefine.WT_JINBI, undefined, undefined, then);
  p.mgr.BAddItmCnt(206004, count);
  p.mgr.bindResEmLab(1, coin);
  p.mgr.bindResEmLab(42, keys);
  p.player.set(WealthDefine.WT_JINBI, 1234);
  p.player.give({ id: 206004, cnt: 3 });
  p.settle();
  expect([gold.text, coin.text, count.text, then.mock.lastCall]).toEqual(['1234', '1234', '3', [1234]]);
  // Resource 1 is wealth too, so its new value has to reach both kinds of followers; 42 reaches
  // only its own label.
  p.push('13.40', {
    infos: [
      { resid: 1, value: 99 },
      { resid: 42, value: 7 },
    ],
  });
  expect([gold.text, coin.text, keys.text]).toEqual(['99', '99', '7']);
  p.mgr.DelWealth(WealthDefine.WT_JINBI, gold);
  p.player.set(WealthDefine.WT_JINBI, 5);
  p.player.spend({ id: 206004, cnt: 1 });
  p.settle();
  // The removed label keeps its last text, 99, while the function still follows and hears 5.
  expect([gold.text, count.text, then.mock.lastCall]).toEqual(['99', '2', [5]]);
  // A function of its own, since `then` already follows gold. Adding it reports the count 2 at
  // once; after its removal the fall to 1 must not reach it, so the last call stays 2.
  const follow = (amount: number) => void then(amount);
  p.mgr.BAddItmCnt(206004, undefined, follow);
  p.mgr.RDelItmCnt(206004, undefined, follow);
  p.player.spend({ id: 206004, cnt: 1 });
  p.settle();
  expect([count.text, then.mock.lastCall]).toEqual(['1', [2]]);
});

test('a tap on an amount leads to more of it, and closing that back to where it was tapped', () => {
  const p = play(MgrRoleSubFun.getMe, player);
  class Page extends MgrCmn<huodongzi8UI> {}
  const [here, shop] = [new Page(huodongzi8UI), new Page(huodongzi8UI)];
  const coin = new Label();
  // The way to more of this wealth ends at this manager, so its fake opens the second page.
  fake('s_YBShopMgr', { TurnOn: () => shop.TurnOn() });
  const seen = () => [here, shop].map(({ view }) => Boolean(view?.stage && view.shown()));
  p.mgr.AddWealth(WealthDefine.WT_YB, undefined, coin);
  here.TurnOn();
  p.settle();
  coin.tap?.(undefined as never);
  p.settle();
  expect(seen()).toEqual([false, true]);
  shop.TurnOff();
  p.settle();
  expect(seen()).toEqual([true, false]);
});

test.each([
  ['a result that says something', { maincmd: 3, subcmd: 44, code: 1 }, ['碎片不足，无法合成']],
  ['a failure, whatever its first value', { maincmd: 3, subcmd: 44, code: 1, parm1: 97 }, ['碎片不足，无法合成']],
  ['one that is nothing new', { maincmd: 3, subcmd: 84, code: 6 }, []],
])('%s', (_, result, said) => {
  const p = play(MgrRoleSubFun.getMe, player);
  p.push('2.6', result);
  p.settle();
  expect(p.lines).toEqual(said);
});

test('whoever is signed out by another device reads so, and begins anew', () => {
  const p = play(MgrRoleSubFun.getMe, player);
  // Replaced so that the test does not really reload; the count of 0 below shows that nothing
  // happens before the button is tapped.
  const again = vi.spyOn(PlatformInterface.getMe(), 'ReloadGame').mockImplementation(() => {});
  p.push('1.16');
  p.settle();
  const { ui } = stageMgr.GetOpenedLay('tongyongquerenkuang1') as View<tongyongquerenkuang1UI>;
  expect([String(ui.labDesc.html), again.mock.calls.length]).toEqual(['您的账号已在其他地方登录', 0]);
  p.tap(ui.btnConfirm);
  expect(again).toHaveBeenCalledOnce();
});

test('what the server keeps for the client, and what the player got', () => {
  const p = play(MgrRoleSubFun.getMe, player);
  const small = vi.fn();
  const large = vi.fn();
  fake('LayGotEasy', { OpenLay: small });
  fake('LayGotItm', { OpenLay: large });
  p.push('2.148', { alldata: [{ itemid: 5, itemcount: 1 }] });
  p.push('2.147', { key: 6, value: 2 });
  p.push('2.146', { guideids: [3] });
  p.push('28.43', { infos: [{ itemid: 9, itemcount: 2 }], usebigpanel: false });
  p.push('28.43', { infos: [{ itemid: 8, itemcount: 1 }], usebigpanel: true });
  p.settle();
  // Key 10 was never told, and an unknown key reads as 0.
  expect(([5, 6, 10] as const).map((key) => p.mgr.GetSvrVar(key))).toEqual([1, 2, 0]);
  // Asked without `mark`, so asking about guide 4 does not record it.
  expect([p.mgr.ChkPushGuid(3), p.mgr.ChkPushGuid(4)]).toEqual([true, false]);
  expect([small.mock.calls, large.mock.calls]).toEqual([[[[{ id: 9, cnt: 2 }]]], [[[{ id: 8, cnt: 1 }]]]]);
});

test('a player who may rise by hand is asked at each level, until he puts it off, and not at the last', () => {
  const p = play(MgrRoleSubFun.getMe, player);
  const box = () => stageMgr.GetOpenedLay('tishi11')?.ui as tishi11UI | undefined;
  const learn = (exp: number) => {
    p.player.set(WealthDefine.WT_EXP1, exp);
    p.settle();
  };
  p.player.set(WealthDefine.WT_DENGJI, 80);
  // One short of the 100 that level 80 wants, so no box comes.
  learn(99);
  expect(box()).toBeUndefined();
  learn(250);
  p.tap(box()?.btnConfirm);
  expect(p.player.amount(WealthDefine.WT_DENGJI)).toBe(81);
  learn(160);
  p.step(300);
  p.tap(box()?.btnCancel);
  // Putting it off set the flag of level 81 alone; 170 would be enough, yet the box stays away.
  learn(170);
  expect(box()).toBeUndefined();
  p.player.set(WealthDefine.WT_DENGJI, 83);
  learn(250);
  // At 83 the experience suffices but no next level exists: the client does not ask, and a direct
  // request leaves the level at 83.
  expect([box(), p.player.rise(), p.player.amount(WealthDefine.WT_DENGJI)]).toEqual([undefined, 1, 83]);
});
