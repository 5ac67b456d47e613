/*
 * Opens windows one after another for a new player, lays the shop and one question over each, and
 * then pushes the message that ends the day. What is left open afterwards decides to which of the
 * two lists a window belongs. The requests sent in answer to the push are compared as well, so
 * that nothing is asked for twice.
 */
import { inspect } from 'node:util';
import { expect, test } from 'vitest';
import { askCost, askReturns, GlobalRef, MessageBoxNext, stageMgr, TipBox } from '#kit';
import { comer, letIn, windows } from './game.ts';

/** All that asks the player whether he wants something, or how much of it, by their scenes. */
const QUESTIONS = {
  tongyongquerenkuang1: () => TipBox.STip('?', () => {}),
  tishi11: () => MessageBoxNext.showMsg('?'),
  tishi5: () => askCost({ desc: '?' }, () => {}),
  yingxiongshendian2: () => askReturns({ words: '?', items: [] }, () => {}),
  daojugoumai: () => GlobalRef.TipBuyItm?.openByID(207015),
};
const SHOP = 'shop4';
/** Windows of each kind: alone, with tabs, pages, events. */
const ENDING = ['s_JunXu', 's_YuanZhengMgr', 's_TeamJJC', 's_ZLMgr', 's_RechargeMgr', 's_LieMing', 's_XuYuan', 'm_TowerMgr', 's_HD_Limit'];
const STAYING = ['s_Bag', 'sys_guide', 's_PK1Mgr', 's_CombineMgr', 's_ClanMgr', 'm_Story'];
const isOpen = (scene: string) => stageMgr.GetOpenedLay(scene) !== undefined;

test('a day ends with its questions, and closes a window only with all that has opened over it', () => {
  const client = letIn(comer());
  const asks = Object.entries(QUESTIONS);
  const stayed: string[] = [];
  GlobalRef.s_YuanZhengMgr?.begin(1); // there is no map before
  client.settle();
  for (const [slot, mgr] of windows(client, [...ENDING, ...STAYING])) {
    const [question, ask] = asks[0]!;
    // The question used goes to the end, so the sixth window gets the first one again.
    asks.push(asks.shift()!);
    GlobalRef.s_ShopMgr?.OpenType(1, 1);
    ask();
    client.settle();
    expect([slot, mgr.isOpen, isOpen(SHOP), isOpen(question)]).toEqual([slot, true, true, true]);
    client.sent();
    client.push('28.29');
    client.settle();
    const asked = client.sent().map((request) => inspect(request));
    // Requests are objects, which a Set would tell apart even when equal; as inspected text,
    // doubles fall together.
    expect([slot, asked]).toEqual([slot, [...new Set(asked)]]);
    if (mgr.isOpen) stayed.push(slot);
    // The shop shares the fate of the window beneath it; the question has to go in both cases.
    expect([slot, isOpen(SHOP), isOpen(question), mgr.master?.isOpen ?? false]).toEqual([slot, mgr.isOpen, false, false]);
  }
  expect(stayed).toEqual(STAYING);
});
