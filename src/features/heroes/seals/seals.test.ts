/*
 * Plays sealing and unsealing through the real windows against a simulated server. The tests
 * follow one list of sealed heroes from the server's push into the manager, then into the grid and
 * the tip that asks for a number. Between them they cover a list that never came, a refused and an
 * accepted hero, a count that shrinks while the tip is open, and two requests under way together.
 */
import { expect, test, vi } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { EntityCardMgr, stageMgr } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../system/role/index.ts';
import '../heroes/index.ts';
import './index.ts';
import { MgrCardStore } from '../heroes/MgrCardStore.ts';
import { MgrHeroLay } from '../heroes/MgrHeroLay.ts';
import { LayHeroSeal, MgrCardSeal } from './MgrCardSeal.ts';
import { sealServer } from './seals.stand.ts';

test('nobody is sealed while the server does not tell who is', () => {
  // This server has no handlers and pushes no list, so the manager's list stays undefined.
  const p = play(MgrCardSeal.getMe, () => ({ state: 0 }));
  p.player.recruit(heroId(2001, 5));
  p.settle();
  const window = MgrHeroLay.getMe();
  window.ShowCardLay(EntityCardMgr.getMe().Cards[0]);
  p.tap(window.ui.btnOper);
  expect([window.ui.btnReborn.shown(), window.ui.btnSeal.shown()]).toEqual([true, false]);
  // An empty list is still an answer: the button depends on having a list, not on its length.
  p.push('28.183', { cards: [] });
  window.refresh();
  p.step();
  expect(window.ui.btnSeal.shown()).toBe(true);
});

test('a hero as he came can be sealed; the window sees him off and shows the next; later he comes back', () => {
  const p = play(MgrCardSeal.getMe, sealServer);
  const window = MgrHeroLay.getMe();
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
    p.step(100);
  };
  const agree = () => tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  const heroes = () => EntityCardMgr.getMe().Cards.map(({ Name }) => Name);
  // Both have five stars; only the level differs, and level 9 is what gets the second one refused
  // below.
  for (const [sign, lev] of [
    [2001, 1],
    [2003, 9],
  ] as const)
    p.player.recruit(heroId(sign, 5), { lev });
  MgrCardStore.getMe().TurnOn();
  // Set before entering, because entering is what pushes the list.
  p.state.set(heroId(2004, 5), 2);
  p.enter();
  const [guan, zhao] = EntityCardMgr.getMe().Cards;
  window.ShowCardLay(zhao);
  tap(window.ui.btnOper);
  tap(window.ui.btnSeal);
  expect([p.lines.at(-1), heroes()]).toEqual(['只能封印4星或5星、未培养且未穿戴装备的英雄', ['关羽', '赵云']]);

  window.ShowCardLay(guan);
  tap(window.ui.btnOper);
  tap(window.ui.btnSeal);
  agree();
  expect([heroes(), window.isOpen]).toEqual([['赵云'], true]);
  p.step(3000);
  expect(window.card?.Name).toBe('赵云');
  window.TurnOff();

  const OpenTJ = vi.fn();
  fake('s_CardTujianMgr', { OpenTJ });
  p.mgr.TurnOn();
  p.settle();
  expect(p.ui.SealCards.array.map(({ card, num }) => [card.Name, num])).toEqual([
    ['张飞', 2],
    ['关羽', 1],
  ]);
  // The second cell is the hero sealed above, with a count of one.
  tap(p.ui.SealCards.cell(1));
  tap(LayHeroSeal.getMe().ui.imgIcon);
  expect(OpenTJ).toHaveBeenCalledWith(guan!.CardID); // nobody knows his level any more
  tap(LayHeroSeal.getMe().ui.btnDone);
  // Three were sealed in all and one came back, which leaves 2.
  expect([heroes(), p.ui.labGrid.text]).toEqual([['赵云', '关羽'], '2']);
});

test('no more are asked back than there are by now', () => {
  const p = play(MgrCardSeal.getMe, sealServer);
  const id = heroId(2001, 5);
  p.state.set(id, 3);
  p.enter();
  p.open();
  p.tap(p.ui.SealCards.cell(0));
  const tip = LayHeroSeal.getMe();
  // The tip was opened at 3 and reads the count again on this push; at zero it has nothing to show
  // and closes.
  p.push('28.183', { cards: [{ id, cnt: 1 }] });
  expect([tip.Num, tip.ui.labMax.text]).toEqual([1, '/1']);
  p.push('28.183', { cards: [] });
  expect(tip.isOpen).toBe(false);
});

test('of two who are asked back one after the other, both leave the list', () => {
  const p = play(MgrCardSeal.getMe, sealServer);
  const cards = [2001, 2003, 2004].map((sign) => heroId(sign, 5));
  for (const card of cards) p.state.set(card, 2);
  p.enter();
  p.open();
  // The answers do not say which hero they are about, so the manager matches them to its requests
  // by order.
  p.slowly(() => {
    p.mgr.release(cards[0]!, 2);
    p.step(600);
    p.mgr.release(cards[1]!, 1);
  });
  p.settle();
  // From 2, 2 and 2, the first kind loses both and disappears, the second keeps 1, the third is
  // untouched.
  expect(p.ui.SealCards.array.map(({ num }) => num)).toEqual([1, 2]);
});
