/*
 * Follows ClanDataMgr through joining, changes of the funds, leaving, coming back and a lost
 * connection. The steps build on each other: each one starts from the state and the message lines
 * that the one before has left.
 */
import { expect, test, vi } from 'vitest';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { ClanDataMgr } from '../ClanDataMgr.ts';
import './index.ts';

test('the guild is known from its record until the server says that the player is out', () => {
  const p = play(ClanDataMgr.getMe, guilds);
  const { mgr } = p;
  expect([mgr.CalnId, mgr.ClanName, mgr.ClanPower]).toEqual([0, '', -1]);
  // A chat that counts as open and on the stage; further down it is replaced by one whose view has
  // no stage.
  const chat = { isOpen: true, view: { stage: {} }, TurnOff: vi.fn(), ClanDispose: vi.fn() };
  const home = { TurnOn: vi.fn(), TurnOff: vi.fn() };
  fake('s_ChatMgr', chat);
  fake('s_ClanMgr', home);
  const [guild] = p.state.me.of(people).guilds;
  p.state.join(guild!);
  p.sync();
  expect([mgr.ClanName, mgr.ClanPower, home.TurnOn.mock.calls.length]).toEqual([guild!.name, 0, 1]);
  // The funds go up by 100, then by 300, then down by 300. Only the last two lines are compared.
  for (const funds of [100, 300, -300]) {
    p.state.charter(guild!).funds += funds;
    p.sync();
  }
  expect([p.lines.slice(-2), chat.TurnOff.mock.calls.length]).toEqual([['公会资金+300', '公会资金-300'], 1]);
  p.state.leave();
  p.sync();
  p.push('6.1', { btType: 90 });
  expect([mgr.ClanName, mgr.ClanPower, chat.ClanDispose.mock.calls.length]).toEqual(['', -1, 1]);
  fake('s_ChatMgr', { ...chat, view: {} }); // he has left it for what it has led to
  p.state.join(guild!);
  p.sync();
  expect(p.lines.slice(-2)).toEqual(['您已不再是公会“桃园义社”的成员', '您已加入公会“桃园义社”']);
  p.push('2.47'); // he is back, and nothing is told of his guild until he asks
  expect(mgr.ClanName).toBe(guild!.name);
  p.settle();
  expect(mgr.ClanName).toBe(guild!.name);
  // He leaves while the connection is cut and no 6.1 is pushed, yet the guild is gone once all has
  // settled.
  p.cut(() => p.state.leave());
  p.settle();
  expect(mgr.ClanName).toBe('');
});
