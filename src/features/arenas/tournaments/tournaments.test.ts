/*
 * Plays tournaments from the player's side: a test sets up a player, moves the server on, taps
 * controls and compares what the windows show with what the server holds. Control runs from a step
 * of the cup or a tester's command through sync() and settle(), where the client catches up, to
 * the texts and data of the windows. The windows are shared through getMe(), so one reference
 * serves across closing and reopening. The long tests count their phases, so a step added early
 * shifts what is expected later. The last two tests check the tree of matches without a running
 * tournament.
 */
import { expect, test, vi } from 'vitest';
import { TplArenaRobot } from '#gen/tables';
import { ActionID, GameAction, GlobalRef, PlatformInterface, RankWindow, ResTypeEm, stageMgr } from '#kit';
import { stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { testCommand } from '#stand/gm';
import { sample } from '#stand/pack';
import { campaign } from '#test/campaign';
import { fake, play } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import '../../social/replays/index.ts';
import '../../system/role/index.ts';
import { Podium } from '../Podium.ts';
import type { Cup } from './cup.stand.ts';
import './index.ts';
import { LayGuanJunRec } from './LayGuanJunRec.ts';
import { LayGuanJunTouZhu } from './LayGuanJunTouZhu.ts';
import { ManagerCsChpionBarrage } from './ManagerCsChpionBarrage.ts';
import type { Match, Side } from './Match.ts';
import { MgrCyMain } from './MgrCyMain.ts';
import { MgrGuanJun } from './MgrGuanJun.ts';
import { MgrKFGuanjunRace } from './MgrKFGuanjunRace.ts';
import { PanelChapionOpen } from './PanelChapionOpen.ts';
import { PanelChapionReport } from './PanelChapionReport.ts';
import { PanelChapionTop32, treeOf } from './PanelChapionTop32.ts';
import { allChampions } from './servers.stand.ts';
import { TipCyBattleRewards } from './TipCyBattleRewards.ts';
import { champions } from './tournaments.stand.ts';
import { warGods } from './wargod.stand.ts';

// The negative id comes back as botid in a server message further down. That message carries no
// name, so the client has to find it in this row.
sample(TplArenaRobot, { id: -7, name: '黄巾兵', lev: 12, card: '301_1' });

/** Somebody who wins all his fights, while a tournament goes on as the test wants. */
function among(cupOf: (p: ReturnType<typeof campaign>) => Cup) {
  const p = campaign({ level: 80 });
  const cup = cupOf(p);
  const next = (times = 1) => {
    // sync() and settle() follow once after the last step, so nothing is checked at the phases
    // between.
    for (let n = 0; n < times; n++) cup.next();
    p.sync();
    p.settle();
  };
  // Set before the first fight: the first place in the ranking and the player's own place on the
  // podium rest on it.
  p.state.me.of(fights).won = true;
  makeAll();
  p.sync();
  p.settle();
  /** Windows that close give way first. */
  const tap: typeof p.tap = (node) => {
    p.step(500);
    p.tap(node);
  };
  // tap stands after the spread and so replaces the one of the campaign; p.tap of the result waits
  // 500 ms as well.
  return { ...p, cup, next, tap };
}

test('the champions of the server, from their opening to their podium', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  const { tap, next, cup, lines } = p;
  const mgr = MgrGuanJun.getMe();
  const match = LayGuanJunRec.getMe();
  const stake = LayGuanJunTouZhu.getMe();
  const list = PanelChapionReport.getMe();
  const bracket = PanelChapionTop32.getMe();
  // The server counts in seconds and step() in milliseconds. Time moves just to the opening, so
  // the first round is still being prepared.
  p.step((cup.opens - cup.me.now) * 1000);
  p.sync();
  p.settle();
  expect(PanelChapionOpen.getMe().isOpen).toBe(true);
  tap(PanelChapionOpen.getMe().ui.btnGo);
  expect([mgr.ui.RoundGrade.text, mgr.ui.Labrank.text, mgr.ui.labRise.text]).toEqual(['海选赛 第一轮', '准备阶段', '正在参加海选赛']);

  tap(mgr.ui.btnQuiz);
  // The button is faded, not disabled: the tap gets through and is answered with a line that bets
  // are not open.
  tap(match.ui.btnQuizLeft);
  expect([lines.at(-1), match.ui.btnQuizLeft.faded]).toEqual(['当前不是竞猜阶段', true]);
  next();
  expect(match.ui.btnQuizLeft.faded).toBe(false);
  tap(match.ui.btnQuizLeft);
  // Three taps of 10 make a stake of 30, and 30 at odds of 1.8 gives the 54 shown. The 100 held
  // stays as it is until the bet is confirmed.
  for (let n = 0; n < 3; n++) tap(stake.ui.btnAdd);
  expect([stake.ui.labWealthNum.text, stake.ui.labCnt.text, stake.ui.labGetNum.text]).toEqual(['100', '30/10000', '54']);
  tap(stake.ui.btnConfim);
  expect([stake.isOpen, match.ui.btnQuizLeft.label, match.ui.btnQuizRight.label]).toEqual([false, '已竞猜', '竞猜']);
  const leads = cup.ranked()[5]!.person;
  // 1000 points lift the sixth of the ranking to its head, so the label has to follow the new
  // leader.
  cup.points.set(leads.onlyId, 1000);
  next();
  const { winner } = cup.bets[0]!.bout;
  expect(mgr.ui.labBest.text).toBe(`榜首：${leads.name.replace('s1.', '')}`);
  // The bet is on the left, side 0. If it wins, the coins are 100 - 30 + 54 = 124, otherwise 70.
  // Winner 0 is falsy, which is why 124 stands in the second branch. Both outcomes pass, so the
  // test does not depend on who wins.
  expect([match.ui.boxLeft.dataSource?.won, cup.coins]).toEqual([winner === 0, winner ? 70 : 124]);
  tap(match.ui.btnRecord);
  expect(list.ui.listRecord.array[0]?.notes).toEqual([winner ? ['损失：-30', false] : ['赢得：+54', true]]);
  list.TurnOff();
  stageMgr.storeFloatsToStack(); // the next round begins while he watches a fight
  next();
  stageMgr.ReOpenFloats();
  // Taken before Redraw() to show that drawing the window a second time leaves its height as it
  // was.
  const { height } = match.view!;
  match.Redraw();
  expect([match.ui.RoundGrade.text, match.ui.btnQuizLeft.label, match.view!.height]).toEqual(['海选赛 第二轮', '竞猜', height]);
  next();
  tap(match.ui.btnQuizLeft);
  tap(stake.ui.btnAdd);
  const open = stake.isOpen;
  // Three steps lead through the fights and the preparation to the bets of round three. The stake
  // window belongs to a match of round two and has to close by itself.
  next(3); // to the bets of the next round, while he still thinks of this one
  expect([open, stake.isOpen, match.ui.btnQuizLeft.label]).toEqual([true, false, '竞猜']);
  match.TurnOff();

  // A round has three phases, so 9 steps finish three rounds; 3 and 4 of them are done above,
  // which leaves 2.
  next(9 - 3 - 4);
  const said = lines.length;
  // The connection is cut while records are merely being read. Unlike a lost bet, this must not be
  // reported to the player afterwards.
  p.cut(() => tap(mgr.ui.btnRecord));
  p.step(2000);
  expect(lines.slice(said)).toEqual([]); // he has only looked
  tap(mgr.ui.btnRecord);
  // Newest first, and the match of the coming round is listed although it has no winner yet.
  expect(list.ui.listRecord.array.map(({ match: { title, winner: won } }) => [title, won !== undefined])).toEqual([
    ['32强赛 第一轮', false],
    ['海选赛 第三轮', true],
    ['海选赛 第二轮', true],
    ['海选赛 第一轮', true],
  ]);
  list.TurnOff();
  GameAction.doAction(ActionID.FID_Guanjunsai);
  tap(mgr.ui.btnMyRace);
  expect([mgr.isOpen, match.isOpen, match.match?.sides.some((side) => side?.mine)]).toEqual([true, true, true]);
  match.TurnOff();
  tap(mgr.ui.btnTop);
  expect(bracket.ui.box1.dataSource?.match.winner).toBeUndefined();
  // From the preparation through the bets to the fights, where the match in box1 gets its winner.
  // 11 steps are done by now.
  next(2);
  const me = bracket.ui.listMatch;
  expect([me.visible, bracket.ui.box1.dataSource?.match.winner, bracket.ui.box5.dataSource?.match.id]).toEqual([
    false,
    expect.any(Number),
    0,
  ]);
  const OpenStatic = vi.fn();
  fake('MgrFightStatic', { OpenStatic });
  tap(bracket.ui.box1.ui.btnLook);
  tap(match.ui.btnData);
  expect(OpenStatic).toHaveBeenCalledOnce();
  match.TurnOff();
  bracket.TurnOff();

  // 11 steps and these 13 make 24, which is eight rounds of three phases, and the tournament is
  // over.
  next(7 + 6);
  expect([cup.running, Podium.getMe().isOpen, Podium.getMe().ui.labTitle.text]).toEqual([false, true, '本届三甲']);
  Podium.getMe().TurnOff();
  expect(mgr.ui.labBest.text).toBe(`榜首：${cup.ranked()[0]!.person.name.replace('s1.', '')}`);
  tap(mgr.ui.btnRank);
  expect(RankWindow.getMe().ui.labMyRank.text).toBe('1');
  RankWindow.getMe().TurnOff();
  tap(mgr.ui.btnDazen);
  const podium = Podium.getMe().ui;
  // The player has won, so the first place is his own and its button is closed to him; the one
  // beside it is open once a day.
  expect([podium.btnWorship0.disabled, podium.btnWorship1.disabled]).toEqual([true, false]);
  tap(podium.btnWorship1);
  expect([podium.btnWorship1.disabled, podium.labWorship1.text]).toEqual([true, '8']);
  expect(GlobalRef.s_GJSMgr?.isOpen).toBe(true);
  p.state.me.nextDay();
  p.settle();
  expect(podium.btnWorship1.disabled).toBe(false);
  p.push('16.47', { errcode: 1, selfmobaiInfo: 6, allmobaiInfo: [{ itemid: 2, itemcount: 77 }] }); // by another device
  expect([podium.btnWorship1.disabled, podium.labWorship1.text, lines.at(-1)]).toEqual([true, '77', '今日已膜拜']);
});

test('the champions of all servers: a bet, the fight that follows, the tree and the podium', () => {
  const p = among(({ state }) => state.me.of(allChampions).cup);
  const { tap, cup } = p;
  const mgr = MgrKFGuanjunRace.getMe();
  const match = LayGuanJunRec.getMe();
  const stake = LayGuanJunTouZhu.getMe();
  const bracket = PanelChapionTop32.getMe();
  const podium = Podium.getMe();
  const go = (times: number) => {
    testCommand('跨服冠军赛')?.run(String(times), p.state.me);
    p.settle();
  };
  const replay = vi.fn();
  fake('s_Video', { replay });
  p.state.me.nextDay(7);
  // The first step only starts the preparation, so two steps are needed to reach the bets.
  go(2);
  expect(PanelChapionOpen.getMe().isOpen).toBe(true);
  tap(PanelChapionOpen.getMe().ui.btnGo);
  expect([mgr.ui.RoundGrade.text, mgr.ui.Labrank.text]).toEqual(['海选赛 第一轮', '竞猜阶段']);
  tap(mgr.ui.btnQuiz);
  tap(match.ui.btnQuizRight);
  tap(stake.ui.btnAdd);
  // A cut with nothing under way comes first, so the bet below is lost on a connection that has
  // been restored once already.
  p.cut(() => {});
  p.settle();
  p.cut(() => tap(stake.ui.btnConfim)); // its answer is lost
  p.settle();
  // The server took the bet although its answer was lost. 180 coins and a single bet of 20 show
  // that reconnecting did not place it twice.
  expect([stake.isOpen, match.ui.btnQuizRight.label, match.ui.btnQuizLeft.disabled, cup.coins]).toEqual([false, '已竞猜', true, 180]);
  expect(cup.bets).toMatchObject([{ side: 1, stake: 20 }]);
  tap(match.ui.btnRecord);
  // Notes are kept by side. The bet is on the right, side 1, so the place of the left one is
  // undefined.
  expect(PanelChapionReport.getMe().ui.listRecord.array[0]?.notes).toEqual([undefined, ['已投注：20']]);
  PanelChapionReport.getMe().TurnOff();
  match.TurnOff();
  tap(mgr.ui.btnMyRace);
  expect([match.isOpen, match.match?.sides.some((side) => side?.mine), match.ui.btnFormat.visible]).toEqual([true, true, true]);
  match.TurnOff();
  for (const button of [mgr.ui.btnMyRace, mgr.ui.btnQuiz]) {
    // With slow answers the main window is closed before the reply is there. A reply that still
    // opened the match would put it before a player who has gone, so both buttons are tried.
    p.slowly(() => {
      tap(button);
      mgr.TurnOff();
    });
    p.settle();
    expect(match.isOpen).toBe(false); // he has left before it was told
    mgr.TurnOn();
    p.settle();
  }
  // From the bets to the fights: the first look at the match plays the record of its first game,
  // and the second look must not play it again.
  go(1);
  tap(mgr.ui.btnQuiz);
  expect(replay.mock.calls).toEqual([[27, cup.bets[0]!.bout.games[0]!.record]]);
  match.TurnOff();
  tap(mgr.ui.btnQuiz);
  expect(replay).toHaveBeenCalledOnce();
  match.TurnOff();

  // 3 steps are done; 9 more end in the fights of the fourth round, so the match in box1 has a
  // winner.
  go(9);
  tap(mgr.ui.btnTop);
  expect([bracket.ui.tabGroup.items.length, bracket.ui.box1.dataSource?.match.winner]).toEqual([8, expect.any(Number)]);
  tap(bracket.ui.box3.ui.btnLook);
  expect(match.match?.id).toBe(cup.trees[1]![0]!.bouts[2]!.id);
  expect([match.ui.boxClock.visible, match.ui.btnLook.visible]).toEqual([false, true]);
  go(1);
  // The 200 seconds pass in steps of 20, so that whatever the client does on its timers happens
  // along the way.
  for (let secs = 0; secs < 200; secs += 20) p.step(20_000);
  expect(match.isOpen).toBe(true); // it is over, whatever goes on
  match.TurnOff();
  bracket.TurnOff();
  tap(mgr.ui.btnDazen);
  // Whether the first place is the player's own is left open here, so the test picks a button that
  // he may use.
  const other = podium.ui.btnWorship0.disabled ? podium.ui.btnWorship1 : podium.ui.btnWorship0;
  tap(other);
  expect([other.disabled, p.lines.at(-1)]).toEqual([true, '膜拜成功']);
  p.state.me.nextDay();
  p.settle();
  expect([podium.isOpen, other.disabled]).toEqual([true, false]);
});

test('war gods: the best of three, bets on many matches, and boards of all stages', () => {
  // At level 80 the player belongs to group 1, the second of three, hence the tab at index 1
  // below.
  const p = campaign({ level: 80 });
  const { me } = p.state;
  const gods = me.of(warGods);
  const mgr = MgrCyMain.getMe();
  const match = LayGuanJunRec.getMe();
  const stake = LayGuanJunTouZhu.getMe();
  const board = PanelChapionTop32.getMe();
  const list = PanelChapionReport.getMe();
  const tap: typeof p.tap = (node) => {
    p.step(500);
    p.tap(node);
  };
  const next = (times = 1) => {
    for (let n = 0; n < times; n++) gods.next();
    p.sync();
    p.settle();
  };
  me.of(fights).won = true;
  p.player.give({ res: ResTypeEm.RTE_LINGPAI, cnt: 500 });
  makeAll();
  p.sync();
  mgr.TurnOn();
  p.settle();
  expect([mgr.ui.tabWb.selectedIndex, mgr.ui.tabPeriod.selectedIndex, mgr.ui.RoundGrade.text]).toEqual([1, 0, '英武组 选拔赛']);
  tap(mgr.ui.btnDazen);
  expect(p.lines.at(-1)).toBe('您当前没有比赛');

  // One step starts the first stage, four go through the bets and fights of its two rounds, and
  // one ends the rest after it. That is period 5, the bets of the second stage.
  next(1 + 4 + 1);
  expect([gods.period, mgr.ui.RoundGrade.text, mgr.ui.Labrank.text]).toEqual([5, '英武组 小组赛 第一轮', '竞猜阶段 · 本轮剩余']);
  tap(mgr.ui.btnTop);
  expect([board.ui.tabTop.selectedIndex, board.ui.listMatch.array.length]).toEqual([0, 8]);
  // Reads away what was sent before, so the filter below counts just what the two pushes cause: a
  // single request for the matches, not two.
  p.sent();
  for (const _ of [1, 2]) p.push('31.105', gods.told());
  p.settle();
  expect(p.sent().filter(([cmd]) => cmd === '31.112')).toHaveLength(1);
  tap(board.ui.listMatch.cell(1)?.ui.btnLook);
  tap(match.ui.btnQuizLeft);
  tap(stake.ui.btnAdd);
  p.cut(() => tap(stake.ui.btnConfim));
  p.settle();
  expect([stake.isOpen, match.ui.btnQuizLeft.label, match.ui.btnQuizRight.disabled, p.lines.at(-1)]).toEqual([
    false,
    '已竞猜',
    true,
    '断线前的操作已经完成',
  ]);
  // A match other than the one bet on above. The push names no sides, so the client has to take
  // them from the matches it has loaded.
  const { id: fightid, sides } = gods.cup.current[3]!;
  p.push('31.108', { newbetinfo: { fightid, period: 5, round: 1, betnum: 5, betside: 1 } }); // all that a server needs to say
  tap(match.ui.btnRecord);
  expect(list.ui.listRecord.array[0]?.match.sides.map((side) => side?.name)).toEqual(sides.map(({ name }) => name));
  expect(list.ui.listRecord.array[1]?.notes).toEqual([['已投注：1']]); // nobody says yet who has won
  list.TurnOff();
  next();
  expect([gods.cupOf(1).bets[0]?.bout.winner, match.match?.winner]).toEqual([expect.any(Number), undefined]); // it is told when the round is over
  // The second stage has a single round, so the first step ends it and begins a rest; the second
  // step starts the knockout stage.
  next(2);
  expect(match.match?.winner).toEqual(expect.any(Number));
  match.TurnOff();
  board.TurnOff();
  tap(mgr.ui.btnTop);
  board.ui.tabTop.selectedIndex = 0;
  p.settle();
  tap(board.ui.listMatch.cell(1)?.ui.btnLook);
  expect([match.match?.winner, match.ui.listGames.array.length]).toEqual([expect.any(Number), expect.any(Number)]);
  tap(match.ui.btnRecord);
  expect(list.ui.listRecord.array[0]?.notes?.flat().length).toBeGreaterThan(1);
  for (const window of [list, match, board]) window.TurnOff();
  tap(mgr.ui.btnDazen);
  // Reads the match afresh at each call, so that the states before and after the steps can be
  // compared.
  const own = () => match.match?.winner !== undefined;
  const before = own();
  // Through the fights to the bets of the second round. The window stays on the match of the first
  // round and now shows its winner.
  next(2);
  expect([before, match.isOpen, own()]).toEqual([false, true, true]); // he looks on
  // Whatever the push sets off is still under way when the match is closed and the list is asked
  // for. It must not bring the match back.
  p.slowly(() => {
    p.push('31.105', gods.told());
    match.TurnOff();
    tap(mgr.ui.btnRecord);
  });
  p.settle();
  expect([list.isOpen, match.isOpen]).toEqual([true, false]); // what he has asked for last
  list.TurnOff();

  // The knockout stage has two of its three rounds left, which take 4 steps, and a rest follows.
  // The final takes 4 steps for its two rounds, and one more ends the rest before the supreme
  // match.
  next(4 + 1 + 4 + 1);
  expect(gods.period).toBe(11);
  tap(mgr.ui.btnTop);
  expect([board.ui.tabTop.selectedIndex, board.ui.box6.visible, board.ui.box7.dataSource?.match.sides.length]).toEqual([3, false, 2]);
  board.ui.tabTop.selectedIndex = 1;
  p.settle();
  expect(board.ui.box7.dataSource?.match.winner).toEqual(expect.any(Number));
  board.TurnOff();
  next(2);
  expect([gods.period, mgr.ui.RoundGrade.text]).toEqual([12, '本赛季已结束']);
  tap(mgr.ui.btnRecord);
  expect(list.ui.listRecord.array.length).toBeGreaterThan(3);
});

test('between tournaments the last match that the player has bet on says so, and how much he has for the next', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  const match = LayGuanJunRec.getMe();
  const fightinfo = { fightid: 5, winside: 1, attackername: 's1.关平', enemyname: 's1.周仓' };
  MgrGuanJun.getMe().TurnOn();
  // No match is running, so label, side and coins have to come from this one push: betonside 1
  // marks the right button.
  p.push('16.58', { updatetype: 0, curbetcoin: 70, betinfo: { betinfo: { betnum: 10, betonside: 1 }, fightinfo } });
  p.tap(MgrGuanJun.getMe().ui.btnQuiz);
  expect([match.ui.btnQuizLeft.label, match.ui.btnQuizRight.label, match.ui.labHeld.text]).toEqual(['竞猜', '已竞猜', '70']);
  expect(match.ui.fmtLeft.ui.labNone.visible).toBe(false); // it is not his own
});

test('a comment that is sent again while its words are judged goes out once', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  // Holding the answers back leaves both taps waiting at the same time. The false that is passed
  // on lets the words through.
  const verdicts: (() => void)[] = [];
  vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr').mockImplementation((text, then) => void verdicts.push(() => then(false, text)));
  const comment = ManagerCsChpionBarrage.getMe();
  comment.TurnOn();
  comment.ui.inputMsg.text = '必胜';
  for (const _ of [1, 2]) p.tap(comment.ui.btnEnter);
  p.sent();
  for (const tell of verdicts) tell();
  // Both taps have asked for a verdict, so a check at the tap alone would not do: the first
  // verdict sends the comment, the second meets the limit.
  expect([verdicts.length, p.sent(), p.lines]).toMatchObject([2, [['2.9', { szChatMsg: '必胜' }]], ['发送过于频繁，请稍后再试']]);
});

test('a robot who leads the champions of the server is called by his name, whatever the server calls him', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  const mgr = MgrGuanJun.getMe();
  mgr.TurnOn();
  p.settle();
  p.tap(mgr.ui.btnRank);
  p.push('16.50', { infos: [{ botid: -7, championpoint: 9 }] });
  p.step();
  expect([mgr.ui.labBest.text, RankWindow.getMe().ui.listRank.cell(0)?.ui.name.text]).toEqual(['榜首：黄巾兵', '黄巾兵']);
});
test('whoever is busy elsewhere sees the podium of the tournament when he is done there', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  const board = RankWindow.getMe();
  // The open window holds the podium back. The same 2500 ms are enough for it once the window is
  // closed.
  board.open({ title: '', entries: [], own: { rank: 0, val: 0 } });
  p.push('16.48', { starttime: 1, topthree: [] });
  p.run(2500, 500);
  const before = Podium.getMe().isOpen;
  board.TurnOff();
  p.run(2500, 500);
  expect([before, Podium.getMe().isOpen]).toEqual([false, true]);
});

test('a phase whose end the server counts a moment later is asked for until it has ended; what others bet shows at once', () => {
  const p = among(({ state }) => state.me.of(allChampions).cup);
  const mgr = MgrKFGuanjunRace.getMe();
  const match = LayGuanJunRec.getMe();
  p.state.me.nextDay(7);
  testCommand('跨服冠军赛')?.run('1', p.state.me);
  mgr.TurnOn();
  p.settle();
  // A set keeps the texts in the order in which they first appeared, so a wrong one seen between
  // the two phases would stand out as a third entry.
  const phases = new Set([mgr.ui.Labrank.text]);
  for (let secs = 0; secs < 40; secs++) {
    p.run(1000, 250);
    phases.add(mgr.ui.Labrank.text);
  }
  expect([...phases]).toEqual(['准备阶段', '竞猜阶段']);
  p.tap(mgr.ui.btnQuiz);
  // One step without settle() follows, so the new amounts have to be drawn from the push itself.
  p.push('31.102', { leftval: 9, rightval: 8 });
  p.step();
  expect([match.ui.labLeft.text, match.ui.labRight.text]).toEqual(['9', '8']);
});

test('the prize of the supreme god stands under his name, those of the next two under their medals', () => {
  const p = play(TipCyBattleRewards.getMe, warGods);
  p.open(() => p.mgr.open(0));
  // The first row has a title in rankDesc, which goes before its number; counting starts with 1
  // after it.
  expect(p.ui.listRank.array.slice(0, 3).map(({ rank, rankDesc }) => rankDesc ?? rank)).toEqual(['至尊', 1, 2]);
});

test('that bets on war gods are taken is told when the player has closed his windows, if it is still true', () => {
  const p = campaign({ level: 80 });
  const gods = p.state.me.of(warGods);
  const prompt = PanelChapionOpen.getMe();
  const tell = (times: number) => {
    for (let n = 0; n < times; n++) gods.next();
    p.sync();
    p.run(1500, 500);
    return prompt.isOpen;
  };
  makeAll();
  RankWindow.getMe().open({ title: '', caption: '', entries: [], own: { rank: 0, val: 0 } });
  p.settle();
  // The entries are worked out in order, so the period is read after the six steps that lead to
  // it.
  const seen = [tell(6), gods.period];
  RankWindow.getMe().TurnOff();
  p.run(2500, 500);
  expect([...seen, prompt.isOpen]).toEqual([false, 5, true]);
  prompt.TurnOff();
  RankWindow.getMe().TurnOn();
  // Three steps lead through the fights and the rest to the bets of the third stage. An open
  // prompt would give true here; 0 means both that it stayed shut and that bets are taken.
  const before = tell(3) || gods.cup.phase; // bets of the next stage
  tell(1); // they fight by now
  RankWindow.getMe().TurnOff();
  p.run(2500, 500);
  expect([before, gods.cup.phase, prompt.isOpen]).toEqual([0, 1, false]);
});

test('who loses within a stage reads that he is out, not that he never reached it', () => {
  const p = among(({ state }) => state.me.of(champions).cup);
  const { cup, next } = p;
  const mgr = MgrGuanJun.getMe();
  const own = () => {
    mgr.TurnOn();
    p.step(300);
    return mgr.ui.labRise.text;
  };
  while (cup.stage < 1) next();
  const before = own();
  // Turned off before the first fights of this stage, so he loses in its first round while the
  // stage itself goes on.
  p.state.me.of(fights).won = false;
  while (cup.round < 1) next();
  expect([cup.stage, before, own()]).toEqual([1, '正在参加32强赛', '已被淘汰']);
});

test('announcements are told one after the other, and each leads to its own tournament', () => {
  const p = campaign({ level: 80 });
  const prompt = PanelChapionOpen.getMe();
  const led: string[] = [];
  const tell = (title: string, isNews = () => true) =>
    prompt.Open({ title, words: '', rewards: [], isNews, go: () => void led.push(title) });
  tell('冠军赛');
  tell('武神坛');
  // isNews is asked when the turn of an announcement comes: by then led is no longer empty, and
  // this one is dropped.
  tell('跨服冠军赛', () => !led.length);
  // Here isNews is false on arrival and would be true later, so what is refused at first must not
  // wait for its turn.
  tell('公会战', () => led.length > 0); // he was there as it came
  for (const _ of [1, 2]) {
    p.run(1500, 500);
    p.tap(prompt.ui.btnGo);
  }
  p.run(1500, 500);
  expect([led, prompt.isOpen]).toEqual([['冠军赛', '武神坛'], false]);
});

/**
 * An empty state is enough, as the window below gets its matches through open().
 */
const nobody = stand(() => ({ state: {} }));
/**
 * The place follows from the id: in a tree of eight, ids 1 to 4 are the first round, 5 and 6 the
 * second, and 7 the last match.
 */
const one = (id: number, left: string, right: string, winner?: Side): Match => ({
  id,
  title: '',
  winner,
  place: id - 1,
  games: [],
  watch() {},
  sides: [{ name: left }, { name: right }],
});
test('a tree shows who will meet as soon as both are known, and each where he comes from', () => {
  const names = (tree: ReturnType<typeof treeOf>) => tree.map((match) => match?.sides.map((side) => side?.name).join('-'));
  const first = [one(1, 'a', 'b', 0), one(2, 'c', 'd', 1), one(3, 'e', 'f', 0), one(4, 'g', 'h')];
  // Eight players need seven places. a wins the first match and d the second, so a-d is known. g-h
  // is still open, so e has nobody to meet and that place stays undefined.
  expect(names(treeOf(first, 8))).toEqual(['a-b', 'c-d', 'e-f', 'g-h', 'a-d', undefined, undefined]);
  // The server names d first and lets side 0 win. In the tree a comes from the earlier match and
  // stands left, so the same winner d becomes side 1.
  const tree = treeOf([...first, one(5, 'd', 'a', 0)], 8);
  expect([names(tree)[4], tree[4]?.winner]).toEqual(['a-d', 1]);
  expect(names(treeOf([one(4, 'g', 'h'), one(2, 'c', 'd')], 8)).indexOf('g-h')).toBe(3); // whatever is missing before it
  // Four players take the last three of the seven places; the four before them stay undefined.
  expect(names(treeOf([one(1, 'a', 'b', 0), one(2, 'c', 'd', 0)], 4))).toEqual([...Array(4).fill(undefined), 'a-b', 'c-d', 'a-c']);
});

test('whoever looks at a match of the tree gets it as the server tells it, with each line-up on its own side', () => {
  const matches = [one(1, 'a', 'b', 0), one(2, 'c', 'd', 0), one(3, 'c', 'a', 0)];
  const look = vi.fn();
  const p = play(PanelChapionTop32.getMe, nobody);
  p.open(() => p.mgr.open({ rounds: [{ name: '', groups: [''], players: 4 }], first: 0, ask() {}, matches: () => matches, look }));
  expect(p.ui.box7.dataSource?.match.sides[0]?.name).toBe('a');
  // The box shows a on the left, while the match handed in has c there. look() has to get the
  // latter, not the turned one.
  p.tap(p.ui.box7.ui.btnLook);
  expect(look).toHaveBeenCalledWith(matches[2]);
});
