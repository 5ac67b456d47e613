/*
 * Plays the guild boss screen against a simulated server and checks what the player sees, sends
 * and pays. Tests start from hunter(); where one changes the server's state, sync() is what lets
 * the client learn of it, and leaving it out keeps the client behind. Taps drive the screen,
 * agree() confirms the question that a tap raised, and sent() yields the commands since its last
 * call, so a bare sent() drops whatever led up to the part under test.
 */
import { expect, test, vi } from 'vitest';
import { TplClanBoss } from '#gen/tables';
import { CRedDot, GlobalID, GlobalRef, RankWindow, row, TipBox, WealthDefine } from '#kit';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import '#stand/rows/index';
import { play } from '#test/play';
import '../home/home.stand.ts';
import '../home/index.ts';
import '../tasks/tasks.stand.ts';
import { clanBoss } from './clanboss.stand.ts';
import './index.ts';
import { MgrClanBoss } from './MgrClanBoss.ts';

/** A member whose guild has come to this chapter. */
function hunter(chapter = 1) {
  const p = play(MgrClanBoss.getMe, clanBoss);
  const { me } = p.state;
  // The spy lets the real call through and keeps its results, from which agree() takes the box
  // that was opened last. With no question asked before it, agree() fails.
  const ask = vi.spyOn(TipBox, 'STip');
  p.player.set(6, 60);
  p.player.give({ res: 2, cnt: 1000 });
  me.of(guilds).join(me.of(people).guilds[0]!);
  // Guild and chapter are set before sync() and open(), so the screen already opens on them.
  p.state.index = chapter;
  p.sync();
  p.open();
  const agree = () => {
    p.step(300);
    p.tap((ask.mock.results.at(-1)!.value as TipBox).ui.btnConfirm);
    p.step(300);
  };
  return { ...p, agree };
}

test('what the player does to the boss counts; his best fight can be counted again, also with a bought attempt', () => {
  const { ui, tap, state, sync, settle, sent, agree, mgr, player } = hunter();
  expect([ui.labChlgTime.text, ui.btnAuto.visible, CRedDot.tipType('RedEm_Clan4')]).toEqual(['5/5', false, true]);
  // His one fight of 1000 is both sum and best. Counting the best again makes the sum 2000 and
  // leaves the best at 1000.
  state.hurt(1, 1000);
  // Four of five attempts are used, so the first repeat takes the last one and the next has to be
  // bought.
  state.tries.used = 4;
  sync();
  mgr.TurnOn();
  settle();
  tap(ui.btnAuto);
  agree();
  expect([state.of(1), ui.labChlgTime.text, CRedDot.tipType('RedEm_Clan4')]).toMatchObject([{ sum: 2000, best: 1000 }, '0/5', false]);
  sent();
  const gold = player.amount(5);
  tap(ui.btnAuto);
  agree();
  expect(sent().map(([cmd]) => cmd)).toEqual(['6.85', '6.46', '6.80', '8.1']); // how he stands now is asked as well
  expect([state.of(1).sum, gold - player.amount(5), ui.labBuyTime.text]).toEqual([3000, 50, '4']);
  // Read before the tap, because each purchase moves the price: the first attempt cost 50, this
  // one 70.
  const read = mgr.attempts.price;
  tap(ui.btnAuto);
  agree();
  expect({ read, paid: gold - 50 - player.amount(5) }).toEqual({ read: 70, paid: 70 });
  const rich = player.amount(5);
  // What was paid since rich was read, so the two bought attempts don't count here.
  const buff = () => [rich - player.amount(5), state.buffLev, ui.btnBuff.label];
  tap(ui.btnBuff);
  expect(buff()).toEqual([0, 0, '激活']);
  agree();
  expect(buff()).toEqual([GlobalID.getVal(46), 1, '升级']);
});

test('a bought attempt is used at once, also when the server first says that it went well', () => {
  const { ui, tap, state, sync, sent, agree, push } = hunter();
  state.tries.used = 5;
  sync();
  sent();
  // Replaces the purchase: the attempt is added without a charge, and the general answer 2.6 goes
  // out ahead of the new state. The fight must still follow.
  vi.spyOn(state.tries, 'buy').mockImplementation(() => {
    state.tries.bought++;
    push('2.6', { maincmd: 6, subcmd: 1 });
  });
  tap(ui.btnChlg);
  agree();
  expect(
    sent()
      .slice(0, 3)
      .map(([cmd]) => cmd),
  ).toEqual(['6.85', '6.46', '6.80']);
});

test('an attack waits for its own answer, whatever others do to the bosses meanwhile', () => {
  const { ui, tap, sent, slowly, push, step } = hunter();
  sent();
  slowly(() => {
    tap(ui.btnChlg);
    step(400);
    // This push changes the boss while the attack is unanswered. If it ended the wait, the second
    // tap would send another 6.46.
    push('6.45', { index: 1, buffLev: 1, buffSec: 2e9 }); // somebody has bought a buff for all
    step(400);
    tap(ui.btnChlg);
  });
  expect(sent().filter(([cmd]) => cmd === '6.46').length).toBe(1);
});

test('an attempt that could not be bought starts no fight when there are new ones', () => {
  const { ui, tap, state, sync, sent, agree, player } = hunter();
  state.tries.used = 5;
  sync();
  sent();
  tap(ui.btnChlg);
  // No sync() follows, so the client still offers the purchase and sends 6.85, which then fails.
  player.amounts.set(WealthDefine.WT_YB, 0); // of which the client knows nothing yet
  agree();
  // Attempts are free again, yet the failed purchase must not leave a fight waiting for them: 6.46
  // stays unsent.
  state.tries.used = 0;
  sync();
  expect(sent().map(([cmd]) => cmd)).toEqual(['6.85']);
});

test('whoever leaves before the attempt that he has bought is there does not have to fight', () => {
  const { ui, tap, mgr, state, sync, sent, agree, slowly, settle } = hunter();
  state.tries.used = 5;
  sync();
  sent();
  tap(ui.btnChlg);
  slowly(() => {
    agree();
    mgr.TurnOff();
  });
  settle();
  // The bought attempt is not lost; it is left for later.
  expect([sent().map(([cmd]) => cmd), mgr.attempts.left]).toEqual([['6.85'], 1]);
});

test('chapters that the guild has not reached stay closed, and a fallen boss makes room for the next', () => {
  const { ui, tap, lines, state, sync, settle, sent, cut, nextDay } = hunter(2);
  const name = () => ui.labChapter.text;
  // Cells count from 0, so this is chapter 4 while the guild is at 2.
  tap(ui.listBoss.cell(3));
  expect([name(), lines.at(-1)]).toEqual(['第2章', '请先击败前一章节的首领']);
  tap(ui.listBoss.cell(0));
  expect([name(), ui.boxPass.visible, ui.labHP.text]).toEqual(['第1章', true, '0%']);
  // The damage exceeds what the boss has. Its fall also moves the view on from chapter 1, which
  // the player had picked.
  state.hurt(2, 1e9);
  sync();
  expect([name(), ui.boxChlg.visible]).toEqual(['第3章', true]);
  state.hurt(3, 0.2 * row(TplClanBoss, 3)!.maxhp);
  nextDay(); // by then the others have done the rest
  sync();
  expect([name(), ui.boxChlg.visible]).toEqual(['第4章', true]);
  sent();
  cut(() => {}); // what was asked of him is asked again
  settle();
  expect(sent()).toContainEqual(['6.80', { bossId: row(TplClanBoss, 4)!.bossID }]);
});

test('the places win what their chapter has for them', () => {
  const { ui, tap, state, mgr, settle } = hunter();
  state.hurt(1, 1e6);
  mgr.TurnOn();
  settle();
  tap(ui.btnRwd);
  const board = RankWindow.getMe().ui;
  expect(board.box1.dataSource).toMatchObject({ titleId: expect.any(Number) });
  expect([board.labMyRank.text, board.listRwd.array.at(-1)?.rankDesc, board.tabType.selectedIndex]).toEqual(['1', '6-10', 1]);
});

test('from the field the player comes back to the boss, and from there to the home of his guild', () => {
  const { mgr, step, state, sync, push } = hunter();
  const home = GlobalRef.s_ClanMgr!;
  mgr.TurnOff();
  // Were either link absent, the optional calls would do nothing and the check below would fail,
  // as the screen was just closed.
  GlobalRef.s_ClanBossField?.Lay2OpenOnEnd?.TurnOn();
  step(300);
  expect([mgr.isOpen, home.isOpen]).toEqual([true, true]);
  mgr.TurnOff();
  state.tries.use();
  sync();
  step(100);
  expect([home.isOpen, home.ui.labBoss.text]).toEqual([true, '第1章 魔将·华雄，还可挑战4次']);
  state.index = 6;
  state.hurt(6, 1e9);
  sync();
  step(100);
  expect([home.ui.labBoss.text, CRedDot.tipType('RedEm_Clan4')]).toEqual(['第6章 魔将·吕布已被击败', false]);
  // The boss goes back to chapter 1, but the attempt already used still counts, hence 4.
  push('6.1');
  expect(mgr.standing).toBe('第1章 魔将·华雄，还可挑战4次'); // his next guild has its own
});
