import { expect, test } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { EntityCardMgr, GlobalRef, HeroTab, stageMgr } from '#kit';
import { scoreOf } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../heroes/index.ts';
import './index.ts';
import { byScore } from './bonus.ts';
import { DeputyChoice } from './DeputyChoice.ts';
import { deputyServer } from './deputies.stand.ts';
import { MgrFuJiang } from './MgrFuJiang.ts';

const XUN = 1001;
const SIMA = 1002; // who serves 荀彧 in the second place
const ZHANG = 1003;

test('a deputy lends his master strength, is bound until the player frees him, and lights no dot any more', () => {
  const p = play(MgrFuJiang.getMe, deputyServer);
  const heroes = EntityCardMgr.getMe();
  const choice = DeputyChoice.getMe();
  const grid = GlobalRef.s_FJGrid!;
  // The order matters, as the first three are picked out by position below. Of these only the 荀彧
  // with 7 stars is served; the second hero with 7 stars has the wrong name, and the last has the
  // right name but too many stars.
  for (const [sign, star] of [
    [XUN, 7],
    [ZHANG, 7],
    [SIMA, 5],
    [SIMA, 7],
  ] as const)
    p.player.recruit(heroId(sign, star), { lev: 50 });
  const [master, equal, deputy] = heroes.Cards as [(typeof heroes.Cards)[0], (typeof heroes.Cards)[0], (typeof heroes.Cards)[0]];
  // Taken before anybody serves, to compare with both after saving and after freeing.
  const power = master.Cp;
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(master.OnlyID, HeroTab.Deputy);
  p.step(1000);
  expect(p.mgr.canDo(master)).toBe(true);
  p.tap(p.ui.box2);
  // Only two places are in use, so the third box refuses and the choice stays shut.
  expect([p.lines.at(-1), choice.isOpen]).toEqual(['该副将位暂未开放', false]);
  p.tap(p.ui.box1);
  p.step(1000);
  expect(choice.ui.listCard.array.map(({ of }) => of)).toEqual([deputy]); // neither as many stars as his, nor another name
  p.tap(choice.ui.listCard.cell(0));
  p.tap(choice.ui.btnsave);
  p.step(1000);
  const [told] = p.player.heroes;
  // The client's figure has to equal the one that the server side works out from the same hero and
  // his additions, not merely be higher.
  expect([choice.isOpen, master.Cp > power, master.Cp]).toEqual([false, true, scoreOf(told!, p.player.me.adds(told!))]);
  // 6 is the answer for one who serves, 8 for one who is served, and 0 for one who is free.
  expect([deputy.DisMiss(), master.DisMiss(), equal.DisMiss(), grid.RET_src(deputy.OnlyID)]).toEqual([6, 8, 0, master.OnlyID]);
  expect(p.mgr.canDo(master)).toBe(false);

  deputy.DisMiss(true);
  p.step(1000);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.step(1000);
  // With the bond gone both are free again, and the power is back at exactly its first value.
  expect([deputy.DisMiss(), master.DisMiss(), master.Cp === power, p.lines.at(-1)]).toEqual([0, 0, true, '卸下成功']);
  // With 6 stars he falls short of what the second place needs, so the same box that worked for 7
  // stars now names the stars as the reason.
  p.player.recruit(heroId(XUN, 6), { lev: 50 });
  p.step(1000);
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(heroes.Cards.find(({ Star }) => Star === 6)!.OnlyID, HeroTab.Deputy);
  p.step(1000);
  p.tap(p.ui.box1);
  expect(p.lines.at(-1)).toBe('英雄星级不足，副将位未开启');
});

test('whoever has given a hero a deputy as the link broke reads that it was done', () => {
  const p = play(MgrFuJiang.getMe, deputyServer);
  const choice = DeputyChoice.getMe();
  p.player.recruit(heroId(XUN, 7));
  p.player.recruit(heroId(SIMA, 5));
  p.settle();
  choice.open(EntityCardMgr.getMe().Cards[0]!, 1);
  p.step(1000);
  p.tap(choice.ui.listCard.cell(0));
  // The link breaks around the tap itself, so the answer to the request does not arrive in the
  // usual way.
  p.cut(() => p.tap(choice.ui.btnsave));
  p.step(3000);
  // Comparing the whole list also proves that no second message, such as one of failure, was
  // shown.
  expect(p.lines).toEqual(['断线前的操作已经完成']);
});

test('once the chosen hero has gone there is nothing to save', () => {
  const p = play(MgrFuJiang.getMe, deputyServer);
  const choice = DeputyChoice.getMe();
  p.player.recruit(heroId(XUN, 7));
  p.player.recruit(heroId(SIMA, 5));
  p.settle();
  const [master, deputy] = EntityCardMgr.getMe().Cards;
  choice.open(master!, 1);
  p.step(1000);
  p.tap(choice.ui.listCard.cell(0));
  // Shows that the choice was valid at first; otherwise the disabled button below would prove
  // nothing.
  expect(choice.ui.btnsave.disabled).toBe(false);
  p.player.dismiss([deputy!.OnlyID]);
  p.step(1000);
  expect(choice.ui.btnsave.disabled).toBe(true);
});

test('who is stronger than all brackets say gives as much as the first', () => {
  const gift = (score: number) => byScore(XUN, { sign: SIMA, star: 5, place: 0, score })[0]?.value;
  // 2001 lies just past the first step and gives 2000. 1e9 is above the highest row, 2000000, and
  // so finds no gift, just like 100.
  expect([gift(100), gift(2001), gift(1e9)]).toEqual([undefined, 2000, gift(100)]);
});
