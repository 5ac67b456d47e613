/*
 * Checks where using an item, following a link and asking for the way to an item lead. Tests
 * register their own actions with GameAction, sample what table rows they need, and compare what
 * was led to, sent and told with what they expect.
 */
import { expect, test, vi } from 'vitest';
import '#stand/rows/functions';
import { TblItem, TplGetItem } from '#gen/tables';
import { sample } from '#stand/pack';
import { join } from '#test/join';
import { ActionID } from '../../define/ActionID.ts';
import { FunctionID } from '../../define/FunctionID.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { followLink, GameAction } from '../windows/entries.ts';
import { ItemOper } from './ItemOper.ts';

test('an item is used up, or leads somewhere', () => {
  const client = join(() => ({ state: {} }));
  const led: (number | undefined)[] = [];
  sample(TblItem, { id: 99101, gameActionId: 1 }, { id: 99102, gameActionId: 99 }, { id: 99103, expireTime: 1 }, { id: 99104, reqLev: 99 });
  GameAction.add({ 99: ({ item }) => led.push(item?.dwBaseId) });
  // All four have endtime 1, yet only 99103, whose row has an expireTime, counts as expired.
  const bag = [99101, 99102, 99103, 99104].map((id, n) => Object.assign(new EntityItem(id, 1, 5 + n), { endtime: 1 }));
  client.enter(); // which tells the time
  GlobalData.GetBag.put(...bag);
  for (const item of [...bag, ...bag.slice(0, 1)]) ItemOper.useItem(item); // whoever sees nothing happen tries again
  expect([led, client.sent(), client.lines]).toMatchObject([
    [99102],
    [['2.21', { i64id: 5 }]],
    ['该物品已过期，无法使用', '等级不足，无法使用'],
  ]);
});
test('a link leads to its action, with all that follows', () => {
  const led: unknown[] = [];
  GameAction.add({ 17: ({ value }) => led.push(value) });
  // The first value is 2^53 + 1, which a number cannot hold exactly, so it must stay text; the
  // second shows that only the first question mark divides.
  expect(['17?9007199254740993', '17?{"word":"why?"}', '17', '', 'x?17'].map(followLink)).toEqual([true, true, true, false, false]);
  expect(led).toEqual(['9007199254740993', '{"word":"why?"}', undefined]);
});
test('an action with a number of its own leads where its function does', () => {
  const ranks = vi.fn();
  GameAction.add({ [ActionID.FID_Rank]: ranks });
  // 7002 names no function and 7003 has no row here, so neither has a way.
  sample(TplGetItem, { id: 7001, funid: FunctionID.FID_Rank }, { id: 7002 });
  GameAction.way(7001)?.();
  expect([ranks.mock.calls.length, GameAction.way(7002), GameAction.way(7003)]).toEqual([1, undefined, undefined]);
});
