import { expect, test } from 'vitest';
import { CRedDot, unSrvName } from '#kit';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import '../tasks/tasks.stand.ts';
import { joining } from '../joining/joining.stand.ts';
import { donations } from './donation.stand.ts';
import './index.ts';
import { PanelClanDonate } from './PanelClanDonate.ts';
import { PanelClanRank } from './PanelClanRank.ts';

/** The player is in a guild of the first level with this much gold, and may give to it twice a day. */
function giver(gold: number) {
  fake('s_SomeMgr', { GetVCnt: () => 2 });
  const p = play(PanelClanDonate.getMe, donations);
  const { me } = p.player;
  const guild = me.of(people).guilds.find(({ level }) => level === 1)!;
  p.player.set(6, 60);
  p.player.give({ res: 1, cnt: gold });
  me.of(guilds).join(guild);
  p.sync();
  p.open();
  // Takes away what opening has sent, so that a later look shows only what the test itself caused.
  p.sent();
  // The argument is the place in the list, from 0, and not the type of the donation.
  const give = (kind: number) => p.tap(p.ui.listType.cell(kind)?.ui.btnCon);
  // A leading "!" marks a button that can be tapped.
  const buttons = () => p.ui.listType.cells.map(({ ui: k }) => (k.btnCon.disabled ? '' : '!') + k.btnCon.label);
  return { ...p, guild, charter: me.of(guilds).charter(guild), give, buttons };
}

test('gifts fill the funds until the day has no more of them, and the dots go out', () => {
  const { give, buttons, charter, guild, player, ui, nextDay, settle } = giver(50_000);
  player.give({ res: 2, cnt: 100 });
  expect([CRedDot.tipType('RedEm_Clan7'), CRedDot.tipType('RedEm_Clan1')]).toEqual([true, true]);
  // Chosen so that the first gift, worth 20, stops at 960, short of the next level, and the second
  // one passes it.
  charter.funds = 940;
  give(0);
  expect([charter.funds, player.amount(3), buttons()]).toEqual([960, 0, ['!捐献', '!捐献', '!捐献']]);
  give(1);
  // The level has gone up to 2 and its price has left the funds, of which 20 remain. The day's two
  // gifts are used up, so no label has its "!" and the second kind reads as given.
  expect([charter.funds, guild.level, buttons()]).toEqual([20, 2, ['捐献', '已捐献', '捐献']]);
  expect(player.me.of(guilds).gave).toEqual({ today: 80, total: 80 });
  expect([String(ui.htmlDesc.html), CRedDot.tipType('RedEm_Clan7'), CRedDot.tipType('RedEm_Clan1')]).toEqual([
    '今日剩余捐献次数：0次',
    false,
    false,
  ]);
  // The record of the day is cleared, so the second kind can be given again and no longer reads as
  // given.
  nextDay();
  settle();
  expect(buttons()[1]).toBe('!捐献');
});

test('guilds are ranked by their strength, and the player finds his own below them', () => {
  const { open, guild, player } = giver(0);
  // The result is dropped: the call only brings the joining feature into play for this player.
  player.me.of(joining);
  const panel = PanelClanRank.getMe();
  open(() => panel.TurnOn());
  const { array } = panel.ui.listClan;
  expect(array.slice(0, 3).map(({ rank }) => rank)).toEqual([1, 2, 3]);
  // The strengths are compared with a sorted copy of themselves; toSorted leaves the list as it
  // was, and equal strengths do no harm.
  expect(array.map(({ scoreVal }) => scoreVal)).toEqual(array.map(({ scoreVal }) => scoreVal).toSorted((a, b) => b - a));
  expect(panel.ui.boxMyInfo.ui.htmlName.text).toBe(unSrvName(guild.name));
});

test('who has too little is told so, and nothing is asked; what he gets meanwhile counts at once', () => {
  // One gold short of the 50000 that the first kind costs, and nothing of what the second kind
  // costs.
  const { give, lines, sent, player, settle, ui } = giver(49_999);
  const price = () => String(ui.listType.cell(0)?.ui.cost.ui.html.html);
  // Emptied so that the two lines counted below are those of the two refused taps.
  lines.length = 0;
  give(0);
  give(1);
  expect([lines.length, sent(), price()]).toEqual([2, [], '49999/50000']);
  player.give({ res: 1, cnt: 1 });
  // The panel draws again only after the change has settled, so the price is read after this.
  settle();
  expect(price()).toBe('50000/50000');
});
