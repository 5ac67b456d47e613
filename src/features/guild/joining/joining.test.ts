import { expect, test, vi } from 'vitest';
import { shopUI } from '#gen/ui';
import { GlobalRef, leadTo, MgrCmn } from '#kit';
import { guilds } from '#stand/guilds';
import { mails } from '#stand/mails';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/index.ts';
import '../home/home.stand.ts';
import { leading } from '../members/members.stand.ts';
import './index.ts';
import { joining } from './joining.stand.ts';
import { LayClanLists } from './LayClanLists.ts';
import { LayCreateClan } from './LayCreateClan.ts';
import { PanelClanJoinReq } from './PanelClanJoinReq.ts';

/** A player of this level who looks for a guild. */
function looking(level = 60) {
  const p = play(LayClanLists.getMe, joining);
  p.player.set(6, level);
  // Enough to found one guild at the sample price of 500, with 100 left over.
  p.player.give({ res: 2, cnt: 600 });
  p.sync();
  p.open(() => GlobalRef.s_ClanMgr?.TurnOn());
  // Finds a row by what it shows, so a guild that is filtered out gives undefined, and the tests
  // reach on with `?.`.
  const rowOf = (name: string) => p.ui.listGuild.cells.find((one) => one.visible && one.ui.name.text.startsWith(name))?.ui;
  return { ...p, rowOf, home: GlobalRef.s_ClanMgr!, all: p.state.me.of(guilds) };
}

test('who asks a guild is in it once its leaders have looked, and finds himself in its home', () => {
  const { ui, tap, rowOf, mgr, home, step, sync, state } = looking();
  expect([mgr.isOpen, home.isOpen]).toEqual([true, false]);
  tap(rowOf('桃园义社')?.btnApply);
  expect([rowOf('桃园义社')?.btnApply.label, home.isOpen]).toEqual(['已申请', false]);
  // 20,000 ms are exactly the 20 seconds that a watched guild thinks. The sync after it is needed
  // too, since only then does the server look at the requests.
  step(20_000);
  sync();
  expect([mgr.isOpen, home.isOpen, home.ui.labName.text]).toEqual([false, true, '桃园义社']);
  expect(state.guilds.size).toBe(0);
  expect(ui.cNotFullMem.selected).toBe(false);
});

test('whoever is taken in while the list has led him elsewhere does not come back to it', () => {
  const { ui, tap, mgr, home, all, sync, state, lines } = looking();
  tap(ui.btnCreate);
  // A bare panel that has nothing to do with guilds: it must stay open when the list and the
  // founding panel close.
  const other = new (class extends MgrCmn {})(shopUI);
  leadTo(() => other.TurnOn());
  const panels = () => [mgr, LayCreateClan.getMe(), home, other].map(({ isOpen }) => isOpen);
  expect(panels()).toEqual([true, true, false, true]);
  // Joins on the server directly, without any request, as if somebody had taken him in while he
  // was elsewhere.
  all.join(state.me.of(people).guilds[0]!);
  sync();
  expect([panels(), lines]).toEqual([[false, false, false, true], ['您已加入公会“桃园义社”']]);
});

test('whoever has asked a guild as his link broke finds it asked, and is not told that it may have failed', () => {
  const { tap, rowOf, cut, settle, step, lines } = looking();
  // The tap happens while the link is down. Afterwards the row must show the request as made, and
  // no line may have been shown.
  cut(() => tap(rowOf('桃园义社')?.btnApply));
  settle();
  step(2000);
  expect([rowOf('桃园义社')?.btnApply.label, lines]).toEqual(['已申请', []]);
});

test('a guild is found by letters of its name, and refuses who is too weak for it', () => {
  const { ui, tap, rowOf, lines, sent, state, all } = looking(18);
  // Takes out what was sent so far, so that the next call tells only what the search without
  // letters sends: nothing.
  sent();
  tap(ui.btnSearch);
  expect([lines.at(-1), sent()]).toEqual(['请输入要搜索的公会名称', []]);
  ui.iSearch.text = '虎豹';
  tap(ui.btnSearch);
  expect([ui.listGuild.array.length, ui.btnReturn.visible, rowOf('虎豹骑')?.condi1.color]).toEqual([1, true, '#b93434']);
  tap(rowOf('虎豹骑')?.btnApply);
  expect([state.guilds.size, rowOf('虎豹骑')?.btnApply.disabled]).toEqual([0, false]);
  tap(ui.btnReturn);
  expect(ui.listGuild.array.length).toBe(8);
  // With room for 9 in each guild, only one of the eight still has a free place and passes the
  // filter.
  vi.spyOn(all, 'room').mockReturnValue(9);
  tap(ui.cNotFullMem);
  expect([ui.listGuild.array.length, rowOf('常山营')?.btnApply.label]).toEqual([1, '申请']);
});

test('who has left a second guild waits a day before he may found or join another', () => {
  const { mgr, ui, tap, rowOf, home, open, settle, step, state, player, nextDay } = looking();
  // Called for its effect: `joining` alone does not answer '6.19', the message for leaving, but
  // `leading` does.
  state.me.of(leading);
  state.me.of(mails);
  // Two rounds are needed, because the first leaving sets no waiting time; only the second one
  // does.
  for (const name of ['卧龙书院', '常山营']) {
    tap(rowOf(name)?.btnApply);
    expect(home.ui.labName.text).toBe(name);
    home.guild.leave(false);
    step(1000);
    settle();
    open(() => home.TurnOn());
  }
  const panel = LayCreateClan.getMe();
  const gold = player.amount(5);
  tap(rowOf('卧龙书院')?.btnApply);
  tap(ui.btnCreate);
  panel.ui.iName.text = '义勇军';
  tap(panel.ui.btnCreate);
  // Both panels still open show that request and founding were refused, and the unchanged amount
  // that the refusal came before the payment.
  expect([mgr.isOpen, panel.isOpen, home.isOpen, player.amount(5)]).toEqual([true, true, false, gold]);
  nextDay();
  tap(panel.ui.btnCreate);
  expect(home.ui.labName.text).toBe('义勇军');
});

test('a new guild takes whom its founder wants, and tells what he wrote', () => {
  const { ui, tap, home, player, all, state, open } = looking();
  const panel = LayCreateClan.getMe();
  const gold = player.amount(5);
  tap(ui.btnCreate);
  panel.ui.iName.text = '义勇军';
  panel.ui.iNotice.text = '<b>&"来"';
  tap(panel.ui.boxLevel.ui.btnNext);
  // Stepping back from the first limit goes round to the last one, 1,000,000, while one step
  // forward takes the level from 1 to 20.
  tap(panel.ui.boxCP.ui.btnPre);
  tap(panel.ui.btnCreate);
  expect([panel.isOpen, home.isOpen, gold - player.amount(5)]).toEqual([false, true, 500]);
  expect(all.charter(state.me.of(people).guild!)).toMatchObject({ minLevel: 20, minPower: 1_000_000, watched: false });
  expect(String(home.ui.htmlNotice.html)).toBe('<b>&"来"');
  const later = PanelClanJoinReq.getMe();
  state.me.of(leading);
  open(() => later.TurnOn());
  tap(later.ui.boxLevel.ui.btnNext);
  tap(later.ui.btnConfirm);
  // Only the level was stepped, from the saved 20 to 30; the power limit must survive the second
  // panel untouched.
  expect(all.charter(state.me.of(people).guild!)).toMatchObject({ minLevel: 30, minPower: 1_000_000 });
});
