/*
 * Takes a set of global values away and looks at what the windows then offer. The two lookups are
 * replaced before the player is made, so whatever reads them during login meets the gaps as well.
 * After gifts to friends and a few direct questions the windows open in the order of `slots`, and
 * what they show is gathered in that order, on which the expected lists depend.
 */
import { expect, test, vi } from 'vitest';
import { globals } from '#gen/globals';
import { GlobalID, GlobalRef } from '#kit';
import { people } from '#stand/people';
import { Label } from '../src/engine/controls.ts';
import { friends } from '../src/features/social/friends/friends.stand.ts';
import { comer, letIn, windows } from './game.ts';
import { seen } from './views.ts';

test('without the values that a host may not know nothing is refused, nothing is sold for no price, and somebody receives who comes to draw', () => {
  // Taken out before the spies are set: a replacement that asked GlobalID again would call itself
  // without end.
  const { given, getVal } = GlobalID;
  const lacking = new Set<number>(Object.values(globals));
  vi.spyOn(GlobalID, 'given').mockImplementation((id) => (lacking.has(id) ? undefined : given(id)));
  vi.spyOn(GlobalID, 'getVal').mockImplementation((id) => (lacking.has(id) ? 0 : getVal(id)));
  const client = letIn(comer());
  const { me } = client.player;
  for (const who of me.of(people).near(15)) me.of(friends).add(0, who);
  client.settle();
  const { s_FriendMgr, s_JunXu, s_Crystal, s_Video, s_SummonMgr, s_XuYuan } = GlobalRef;
  s_FriendMgr?.give(...s_FriendMgr.list(0).map(({ szName }) => szName));
  client.settle();
  expect([me.of(friends).names.length, s_Video?.CanAddFav(), s_Video?.HasLikeCnt()]).toEqual([s_FriendMgr?.list(0).length, true, false]);
  if (s_SummonMgr) s_SummonMgr.m_OpenIdx = 2;
  const faults: string[] = [];
  const offers: unknown[] = [];
  const hosts: unknown[] = [];
  const slots = 'm_TowerMgr s_FriendMgr s_Video PanelMyCollect s_JunXu s_Garden s_Crystal s_SummonMgr s_XuYuan s_RandYuanZheng'.split(' ');
  for (const [slot, mgr] of windows(client, slots)) {
    const stand = mgr.view && seen(mgr.view).find(({ name }) => name === 'boxModel');
    if (mgr === s_SummonMgr || mgr === s_XuYuan) hosts.push(stand?.children.length);
    if (mgr === s_SummonMgr) offers.push(s_SummonMgr.ui.GiftBox.visible);
    if (mgr === s_JunXu) offers.push(s_JunXu.ui.btnRefresh.visible, s_JunXu.ui.btnLuck.visible, s_JunXu.ui.btnQuicken.visible);
    if (mgr === s_Crystal) offers.push(s_Crystal.ui.btnStuff.visible);
    for (const node of mgr.view ? seen(mgr.view) : [])
      if (node instanceof Label && /Infinity|NaN|undefined/.test(node.text)) faults.push(`${slot}: ${node.text}`);
  }
  // Five offers are one from s_SummonMgr, three from s_JunXu and one from s_Crystal, so a window
  // that did not open would make the list too short. The two hosts must each have exactly one
  // child in `boxModel`.
  expect([faults, offers, hosts]).toEqual([[], Array(5).fill(false), [1, 1]]);
});
