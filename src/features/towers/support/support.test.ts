/*
 * Lends a hero and hires one through the same window, against the server in `support.stand.ts`,
 * then checks that no further hero can be chosen. The lending run ends with the order of the list,
 * while the hiring run goes on to look at the hero's card.
 */
import { expect, test } from 'vitest';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../../social/players/index.ts';
import { MgrCardInfo } from '../../social/players/MgrCardInfo.ts';
import { LayFriendSupport, Source } from './LayFriendSupport.ts';
import { support } from './support.stand.ts';

test.each([
  ['lent', 0, '已派遣'],
  ['hired', 1, '已雇佣'],
] as const)('a single hero can be %s', (kind, page, label) => {
  const p = play(LayFriendSupport.getMe, support);
  for (const star of [6, 5, 7]) p.player.recruit(heroId(1001, star), { lev: 20 });
  p.open(() => p.mgr.OpenByIdx(page, Source.PeachGarden));
  const list = page ? p.ui.listSupportMe : p.ui.listMySupport;
  const last = list.array.findLastIndex(({ can }) => can);
  list.scrollTo(last);
  p.step(100);
  p.tap(list.cell(last)?.ui.btnChoose);
  expect([p.state[kind] > 0, list.array.some(({ can }) => can), list.array[last]?.label]).toEqual([true, false, label]);
  if (!page) return expect(list.array.map(({ hero }) => hero.Star)).toEqual([7, 6, 5]); // the strongest first
  const seen = MgrCardInfo.getMe();
  const look = () => {
    p.step(500);
    p.tap(list.cell(last)?.ui.boxCard.ui.icon);
  };
  look();
  expect([seen.isOpen, seen.m_Obj?.display?.cardid]).toEqual([true, list.array[last]?.hero.CardID]);
  seen.TurnOff();
  // The window is closed with the question still under way, so an answer that comes late must not
  // open the card.
  p.slowly(() => {
    look();
    p.mgr.TurnOff();
  });
  p.step(500);
  expect(seen.isOpen).toBe(false); // whoever has left does not want it any more
});
