import { expect, test } from 'vitest';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import { LayFriendSupport, Source } from './LayFriendSupport.ts';
import { support } from './support.stand.ts';

test.each([
  ['lent', 0, '已派遣'],
  ['hired', 1, '已雇佣'],
] as const)('a single hero can be %s', (kind, page, label) => {
  const p = play(LayFriendSupport.getMe, support);
  for (const sign of [1001, 1003]) p.player.recruit(heroId(sign, 5), { lev: 20 });
  p.open(() => p.mgr.OpenByIdx(page, Source.PeachGarden));
  const list = page ? p.ui.listSupportMe : p.ui.listMySupport;
  const first = list.array.findIndex(({ disabled }) => !disabled);
  p.tap(list.cell(first)?.ui.btnChoose);
  expect([p.state[kind] > 0, list.array.every(({ disabled }) => disabled), list.array[first]?.label]).toEqual([true, true, label]);
});
