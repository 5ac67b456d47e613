/*
 * Plays the sacrifice page, and once also the replacement page, against the palace's test server.
 * Each test recruits heroes on the server's side, opens the page, taps its buttons and compares
 * what is shown with what the player then has. Time is moved by hand: step and settle let answers
 * and delayed redraws arrive, so an expectation set before them would see the old state. The
 * tables are filled by importing the rows, the pages are registered by importing index.ts.
 */
import { expect, test, vi } from 'vitest';
import { globals } from '#gen/globals';
import { TblCard, TblQuanju } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { ActionID, EntityCard, EntityCardMgr, GameAction, GlobalData, LayReturns, ResTypeEm, raise, stageMgr, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { ManagerCardTrans } from './ManagerCardTrans.ts';
import { MgrHeroXianJi } from './MgrHeroXianJi.ts';
import { palaceServer } from './palace.stand.ts';
import { returnsOf } from './returns.ts';

/**
 * Set below as the value of the heroPellet global, so that what a hero has eaten is paid back as
 * this item.
 */
const PELLET = 400107;
/** Cannot be given up. */
const LORD = 1;

test('opened by itself, the page opens the palace on its tab; the weak are given up for what was promised', () => {
  const p = play(MgrHeroXianJi.getMe, palaceServer);
  const { Cards } = EntityCardMgr.getMe();
  for (const [star, lev] of [
    [3, 40],
    [3, 1],
    [4, 1],
  ] as const)
    p.player.recruit(heroId(1009, star), { lev });
  sample(TblQuanju, { id: globals.heroPellet, value: PELLET });
  // canBack 0 makes the server refuse the whole request if this hero is ever among those sent.
  sample(TblCard, { id: LORD, sign: 1, star: 3, name: '主公', canBack: 0 });
  p.player.recruit(LORD);
  // Three pellets eaten and a raised grade: the pellets are to come back, the grade is what the
  // question warns about.
  p.player.grow(p.player.heroes[0]!, { danyao: [{ itemid: 1, itemcount: 3 }], insqua: 2 });
  p.open();
  p.step(1000);
  expect([p.mgr.master?.isOpen, p.ui.listCard.array.length]).toEqual([true, 4]);
  // Reckoned while the heroes are still there. It takes in both weak ones, also the one of level
  // 40 whom the player adds by hand.
  const promised = returnsOf(Cards.filter(({ Star, CardID }) => Star === 3 && CardID !== LORD));
  const gold = GlobalData.CoinRes.Gold;
  p.tap(p.ui.btnAuto);
  // Of four heroes one is chosen: the four-star, the lord and the one of level 40 are left out.
  expect(p.ui.labNum.text).toBe('1/15');
  p.tap(p.ui.listCard.cells.find(({ dataSource }) => dataSource?.of instanceof EntityCard && dataSource.of.Lev === 40)); // nobody chooses him but the player
  p.tap(p.ui.btnDone);
  p.step(1000);
  expect(LayReturns.getMe().ui.labDesc.source).toContain('曹仁 40级，升阶材料不会返还');
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(1000);
  // The four-star and the lord remain, and the choice is empty again.
  expect([Cards.map(({ Star }) => Star), p.ui.labNum.text]).toEqual([[4, 3], '0/15']);
  expect([promised.find(({ id }) => id === PELLET)?.cnt, p.player.count(PELLET)]).toEqual([3, 3]);
  // The gold promised must equal the gold that really came in.
  expect(promised).toContainEqual({ id: 701001, cnt: GlobalData.CoinRes.Gold - gold });
});

test('whoever has gone while the player was asked does not hold back the others', () => {
  const p = play(MgrHeroXianJi.getMe, palaceServer);
  for (const _ of '123') p.player.recruit(heroId(1009, 3));
  p.open();
  p.step(1000);
  p.tap(p.ui.btnAuto);
  p.tap(p.ui.btnDone);
  p.step(1000);
  // He goes while the question is open. The server refuses a request that names somebody who is
  // gone, so the empty list below proves that he was left out of it.
  p.player.dismiss([p.player.heroes[0]!.cardonlyid!]);
  p.settle();
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(1000);
  expect(EntityCardMgr.getMe().Cards).toEqual([]);
  for (const lev of [1, 9, 9, 9]) p.player.recruit(heroId(1009, 3), { lev });
  p.settle();
  p.tap(p.ui.btnAll);
  p.step(1000);
  p.tap(LayReturns.getMe().ui.btnDone);
  expect(EntityCardMgr.getMe().Cards.map(({ Lev }) => Lev)).toEqual([9, 9, 9]); // two of a camp are to be kept, and nobody is chosen whom he has raised
});

// Nothing may be sent when the gold would not fit; the player is led to another action instead.
test('gold beyond what a player may hold is to be spent before heroes are given up', () => {
  const p = play(MgrHeroXianJi.getMe, palaceServer);
  const go = vi.fn();
  GameAction.add({ [ActionID.FID_Shangdian]: go });
  // One hero more than may be chosen at once, so that the sixteenth tap has something to hit.
  for (let n = 0; n < 16; n++) p.player.recruit(heroId(1009, 3), { lev: 40 });
  // One below the limit, so even two pieces of gold coming back would be too many.
  p.player.set(WealthDefine.WT_JINBI, ResTypeEm.Max_JINBI - 1);
  p.settle();
  p.open();
  p.step(1000);
  p.tap(p.ui.btnAuto);
  p.ui.listCard.scrollTo(15);
  p.tap(p.ui.listCard.cell(15));
  expect([p.ui.labNum.text, p.lines.at(-1)]).toEqual(['15/15', '最多选择15个']);
  p.tap(p.ui.btnDone);
  p.step(1000);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(1000);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  expect([p.sent(), go.mock.calls.length]).toEqual([[], 1]);
});

// Both pages go through the same steps, as both keep their order while they are open.
test.each([
  ['given up', MgrHeroXianJi.getMe],
  ['replaced', ManagerCardTrans.getMe],
])('whoever is set free to be %s stays where he is until the page closes', (_, get) => {
  const p = play<MgrHeroXianJi | ManagerCardTrans, object>(get, palaceServer);
  for (const star of [4, 5]) p.player.recruit(heroId(1009, star));
  const { Cards } = EntityCardMgr.getMe();
  // With everybody locked, setting one free would bring him to the front if the list were sorted
  // anew.
  for (const hero of Cards) hero.locked = true;
  const seen = () => p.ui.listCard.array.map(({ of }) => (of as EntityCard).OnlyID);
  p.open();
  const before = seen();
  const last = Cards.find(({ OnlyID }) => OnlyID === before.at(-1))!;
  last.locked = false;
  raise('cardrefresh', { onlyid: last.OnlyID });
  // The event has been raised, yet the order is the old one.
  expect([before.length, seen()]).toEqual([2, before]);
  p.mgr.TurnOff();
  p.open();
  // The next opening sorts again, and the free hero leads.
  expect(seen()[0]).toBe(last.OnlyID);
});

test('a closed palace stays closed', () => {
  const p = play(MgrHeroXianJi.getMe, palaceServer);
  // With these answers the palace may not be opened, so the page inside it must not open by itself
  // either.
  fake('s_FOpen', { LayCanOpen: () => false, FunOK: () => false });
  expect([p.open(), p.mgr.isOpen]).toEqual([false, false]);
});
