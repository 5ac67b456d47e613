import { expect, test } from 'vitest';
import { AttrUtils, CRedDot } from '#kit';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import { GuildTask, guildTasks } from '../tasks.stand.ts';
import './index.ts';
import { LayClanHuoYue, MgrClanRenwu } from './MgrClanRenwu.ts';
import './tasks.stand.ts';

function active() {
  const p = play(MgrClanRenwu.getMe, guildTasks);
  const { me } = p.state;
  p.player.set(6, 60);
  me.of(guilds).join(me.of(people).guilds[0]!);
  p.sync();
  p.open();
  return p;
}

test('what a member does makes him more active; each level brings a reward once, and strengthens his heroes in the guild', () => {
  const { ui, state, sync, tap, lines, player, push } = active();
  const attack = () => AttrUtils.getExtAttr('hero', 0).find(({ type }) => type === 1)?.value;
  const reward = () => [String(ui.htmldesc.html), ui.btnGet.disabled];
  expect([reward(), attack(), CRedDot.tipType('RedEm_Clan8')]).toEqual([['公会活跃达到1级奖励', true], undefined, false]);
  state.did(GuildTask.donation);
  sync();
  expect([ui.labProgress.text, ui.listTask.array[0]?.tpl.type]).toEqual(['20/40', GuildTask.donation]);
  // The third donation brings nothing, as the table counts two: 40 + 30 + 3 × 10 = 100 points, of
  // which level 1 takes 40 and 60 remain towards 80.
  for (const type of [GuildTask.donation, GuildTask.donation, GuildTask.sealing, GuildTask.boss, GuildTask.boss, GuildTask.boss])
    state.did(type);
  sync();
  expect([ui.labLev.text, ui.labProgress.text, ui.listTask.array.at(-1)?.done]).toEqual(['1级', '60/80', 1]);
  expect([reward(), attack(), CRedDot.tipType('RedEm_Clan8')]).toEqual([['公会活跃达到1级奖励', false], 200, true]);
  const gold = player.amount(5);
  tap(ui.btnGet);
  expect([reward(), player.amount(5) - gold, CRedDot.tipType('RedEm_Clan8')]).toEqual([['公会活跃达到2级奖励', true], 50, false]);
  state.me.of(guilds).leave();
  push('6.1', { btType: 90 });
  expect([attack(), lines.slice(-1)]).toEqual([undefined, ['您已不再是公会“桃园义社”的成员']]);
});

test('of sixty levels each is claimed by itself', () => {
  const { ui, state, sync, tap } = active();
  state.level = 55;
  // Bit n stands for level n and bit 0 stays unset. A `bigint` is needed, as shifts of plain
  // numbers end at 32 bits.
  state.prize = (1n << 55n) - 2n; // of 1 to 54
  sync();
  expect([String(ui.htmldesc.html), CRedDot.tipType('RedEm_Clan8')]).toEqual(['公会活跃达到55级奖励', true]);
  tap(ui.btnGet);
  expect([String(ui.htmldesc.html), CRedDot.tipType('RedEm_Clan8')]).toEqual(['公会活跃达到56级奖励', false]);
  // Levels 56 and 57 now both wait. Claiming 57 must leave 56 open, so the mask ends with a gap at
  // bit 56.
  state.level = 57;
  sync();
  tap(ui.labPreview);
  tap(LayClanHuoYue.getMe().ui.listRwd.cell(1)?.ui.btn); // the later one of two
  expect(String(ui.htmldesc.html)).toBe('公会活跃达到56级奖励');
  expect(state.prize).toBe((1n << 56n) - 2n + (1n << 57n));
});
