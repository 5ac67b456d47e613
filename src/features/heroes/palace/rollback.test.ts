/*
 * Plays the page that takes a hero back to a lower star. The first test follows the price through
 * three rounds: free, paid with pills, and refused by the server; each time it compares what was
 * listed with what arrived. The second holds back the answer to see that the page stays shut for
 * further requests meanwhile.
 */
import { expect, test, vi } from 'vitest';
import { EntityCardMgr, GlobalData, HeroPicker, ItemEm, infoOf, LayReturns } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { heroReturnServer } from '../heroreturn/heroreturn.stand.ts';
import './index.ts';
import { MgrHeroHuiTui } from './MgrHeroHuiTui.ts';

const [PILL, SEAL] = [206038, 400120];

test('a hero goes back and returns what was listed: once a month for nothing, then for pills', () => {
  const p = play(MgrHeroHuiTui.getMe, heroReturnServer);
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(1000);
  };
  // Chooses the first hero of the picker and asks to take him back. The list is read before the
  // button is tapped, so it is what the player was promised.
  const back = () => {
    tap(p.mgr.hero ? p.ui.btnChange : p.ui.btnClickCard);
    tap(HeroPicker.getMe().ui.listCard.cell(0));
    tap(HeroPicker.getMe().ui.btnSure);
    const listed = p.ui.listItems.array;
    tap(p.ui.btnRecovery);
    return listed;
  };
  // Counts those still above five stars, so it falls by one with each hero who has gone back.
  const raised = () => EntityCardMgr.getMe().Cards.filter(({ Star }) => Star > 5).length;
  for (const star of [5, 7, 7]) p.player.recruit(heroId(2001, star), { lev: 30 });
  const cleared = vi.fn();
  fake('s_exSK', { clearEXSkillById: cleared });
  p.open();
  // The one with five stars is not taken, the two with seven are.
  expect(EntityCardMgr.getMe().Cards.map((hero) => p.mgr.takes(hero))).toEqual([false, true, true]);
  const gold = GlobalData.CoinRes.Gold;
  const listed = back();
  tap(LayReturns.getMe().ui.btnDone);
  expect([raised(), p.mgr.hero]).toEqual([1, undefined]); // nobody is chosen by himself
  expect(listed).toContainEqual({ id: 701001, cnt: GlobalData.CoinRes.Gold - gold });
  expect(listed.map(infoOf)).toContainEqual(expect.objectContaining({ dwBaseId: SEAL, dwCount: 2 })); // as his star's row says
  // Hero cards and ids from 500000 on are left out; the gold, 701001, is compared on its own
  // above.
  const things = listed.map(infoOf).filter(({ baseInfo }) => baseInfo?.type !== ItemEm.ItemEm_Kapai && (baseInfo?.id ?? 0) < 500_000);
  expect(things.map(({ dwBaseId = 0 }) => p.player.count(dwBaseId))).toEqual(things.map(({ dwCount }) => dwCount));
  back();
  // The free one is used up and there are no pills, so a message comes instead of the question.
  expect([LayReturns.getMe().isOpen, p.lines.at(-1)]).toEqual([false, '回溯丹不足']);
  p.player.give({ id: PILL, cnt: 2 });
  p.settle();
  tap(p.ui.btnRecovery);
  tap(LayReturns.getMe().ui.btnDone);
  expect([raised(), p.player.count(PILL)]).toEqual([0, 0]);
  // Once for each hero who really went back.
  expect(cleared).toHaveBeenCalledTimes(2);
  p.player.give({ id: PILL, cnt: 2 });
  p.player.recruit(heroId(2001, 7), { lev: 30 });
  p.settle();
  back();
  // He is removed on the server's side alone, so the page still offers him and the request fails.
  p.player.heroes.pop(); // the server refuses
  tap(LayReturns.getMe().ui.btnDone);
  expect([raised(), cleared.mock.calls.length]).toEqual([1, 2]); // he keeps his insights
});

test('while a hero is on his way back, nobody is asked whether he shall go, nor what another would cost', () => {
  const p = play(MgrHeroHuiTui.getMe, heroReturnServer);
  for (const _ of [1, 2]) p.player.recruit(heroId(2001, 7), { lev: 30 });
  p.settle();
  const [first, other] = EntityCardMgr.getMe().Cards;
  p.open(() => p.mgr.openFor(first!));
  p.tap(p.ui.btnRecovery);
  // While the answer is under way, opening the page for another hero must not free the button.
  p.slowly(() => {
    p.tap(LayReturns.getMe().ui.btnDone);
    p.mgr.openFor(other!);
    expect(p.ui.btnRecovery.disabled).toBe(true);
  });
  p.settle();
  // Once the answer is in, the other hero may be asked for.
  expect(p.ui.btnRecovery.disabled).toBe(false);
});
