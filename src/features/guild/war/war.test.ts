/*
 * Plays the guild battle through its windows: taps, pushed messages and a clock moved by hand go
 * in, and labels, lists and the played state are compared with what must follow. Two tables check
 * the pure rules first, the phases of a day and the tiers of points. The later tests start from
 * one helper that gives a guild member with the window open during sign-up. A phase set on the
 * state holds whatever the hour; once it is undefined, the clock decides. Requests need settle()
 * before their answers can be compared.
 */
import { expect, onTestFinished, test } from 'vitest';
import { GlobalRef, type Markup, RankWindow } from '#kit';
import { guilds } from '#stand/guilds';
import { mails } from '#stand/mails';
import { people } from '#stand/people';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { listen } from '../../../frame/hub.ts';
import '../home/home.stand.ts';
import { ClanManager } from '../home/ClanManager.ts';
import '../home/index.ts';
import { ClanBattleDetail } from './ClanBattleDetail.ts';
import { ClanBattleManager } from './ClanBattleManager.ts';
import './index.ts';
import { MgrCBRank } from './MgrCBRank.ts';
import { nextDate, Phase, warAt } from './schedule.ts';
import { membersOf, tierOf } from './season.ts';
import { war } from './war.stand.ts';

/**
 * A player who already belongs to the first guild, with the window open. The guild and the phase
 * are set before sync() and open(), so the window's first drawing already shows the sign-up.
 */
function member() {
  const p = play(ClanBattleManager.getMe, war);
  const { me } = p.state;
  p.player.set(6, 60);
  me.of(guilds).join(me.of(people).guilds[0]!);
  p.state.phase = Phase.signUp;
  p.sync();
  p.open();
  return p;
}
/** Server time on a day of November 2023; the fifteenth is a Wednesday. */
const at = (day: number, hour: number, minute = 0) => Date.UTC(2023, 10, day, hour - 8, minute) / 1000;

// The rows stand on both sides of each border. 19:00 still belongs to the sign-up and 21:00 still
// to the battle; one minute later the phase has changed. After Wednesday's battle, and all through
// Thursday, the next date is Friday.
test.each([
  ['before the sign-up', at(15, 5, 59), Phase.none, '下次开战：周三20:00'],
  ['its first minute', at(15, 6), Phase.signUp, '正在报名，今日20:00开战'],
  ['its last second', at(15, 19), Phase.signUp, '正在报名，今日20:00开战'],
  ['until the battle', at(15, 19, 1), Phase.waits, '今日20:00开战'],
  ['the battle', at(15, 20), Phase.fights, '两军正在交战'],
  ['its last second', at(15, 21), Phase.fights, '两军正在交战'],
  ['after it', at(15, 21, 1), Phase.over, '下次开战：周五20:00'],
  ['a day of peace', at(16, 12), Phase.none, '下次开战：周五20:00'],
])('%s', (_, now, phase, words) => {
  play(ClanBattleManager.getMe, war);
  expect([warAt(now).phase, nextDate(now)]).toEqual([phase, words]);
});

// Tier 2 starts at exactly 1000. Points that fit no tier, below zero or far too many, get tier 1
// and not undefined.
test.each([
  [0, 1],
  [999, 1],
  [1000, 2],
  [-5, 1],
  [1e9, 1],
])('%s points are of tier %s', (points, tier) => {
  play(ClanBattleManager.getMe, war);
  expect(tierOf(points)?.id).toBe(tier);
});

test('who signs up fights in the first turn, and sees the day to its end', () => {
  const { ui, tap, state, settle, step, push, nextDay } = member();
  const battle = ClanBattleDetail.getMe();
  const watch = { replay: (kind: number, id: unknown) => void seen.push(kind, id) };
  const seen: unknown[] = [];
  fake('s_Video', watch);
  expect([ui.labScore.text, ui.nowStageTip.text, ui.btnSignup.label, ui.labCurFoe.text]).toEqual(['1000', '白银', '报名', '暂未匹配']);
  tap(ui.btnSignup);
  expect([ui.btnSignup.label, ui.btnSignup.disabled, state.signed]).toEqual(['已报名', true, true]);
  // Having signed up is not enough: outside the battle phase this button must leave the battle
  // window closed.
  tap(ui.btnEnterBF);
  expect(battle.isOpen).toBe(false);
  state.phase = Phase.fights;
  tap(ui.btnEnterBF);
  const [first] = battle.ui.listBattleInfo.array;
  expect([battle.isOpen, battle.ui.labTurn.text, first?.left.onlyid]).toEqual([true, '第1轮', state.me.who.onlyId]);
  // Time is stepped in milliseconds, so this is 121 seconds, enough for the second turn to begin.
  // The window stays on the turn the player is looking at until he turns the page himself.
  step(121_000);
  settle();
  expect([state.battle?.turn, battle.ui.labTurn.text]).toEqual([2, '第1轮']);
  tap(battle.ui.turnNext);
  expect([battle.ui.labTurn.text, battle.ui.turnNext.disabled]).toEqual(['第2轮', true]);
  push('28.29'); // midnight leaves him what he looks at
  tap(battle.ui.turnPrev);
  expect([battle.ui.labTurn.text, battle.ui.listBattleInfo.array[0]?.left.onlyid]).toEqual(['第1轮', first?.left.onlyid]);
  step(4 * 121_000);
  battle.ask();
  settle();
  const { labNextTime, resultState, boxVS } = battle.ui;
  expect([labNextTime, resultState, boxVS].map((node) => node.shown())).toEqual([false, true, false]);
  // The result is an index: 1 is a win, 2 a draw, 3 a loss. The expected word is taken from the
  // state, so the test holds whichever way the battle ends.
  expect(resultState.text).toBe(['', '胜利', '平局', '失败'][state.battle!.result]);
  tap(battle.ui.btnClose);
  expect([ui.labBattleCnt.text, ui.labNext.text]).toEqual(['1场', expect.stringMatching(/^(?!两军正在交战)/)]);
  // The new day takes the count of battles from 1 back to 0, and the season's reward arrives as
  // the newest mail.
  nextDay(28);
  expect([state.battles, state.me.of(mails).list.at(-1)?.title]).toEqual([0, '公会战赛季奖励']);
});

test('who signs up as his link breaks is not told that it may have failed', () => {
  const { ui, tap, cut, settle, step, lines } = member();
  // The link breaks while the sign-up is on its way. The whole list of lines is compared
  // afterwards, so one extra message about a failure would fail the test.
  cut(() => tap(ui.btnSignup));
  settle();
  step(2000);
  expect([ui.btnSignup.label, lines]).toEqual(['已报名', ['您已加入公会“桃园义社”']]);
});

test('the open window follows the day, and the next one has a sign-up of its own', () => {
  const { ui, tap, state, settle, step, nextDay, mgr, open } = member();
  // Moves the clock to five seconds past the given hour and reads the button and the next date.
  // The difference is in seconds, hence the factor of 1000. The target must lie ahead of the
  // state's present time.
  const until = (day: number, hour: number) => {
    step((at(day, hour) - state.me.now) * 1000 + 2500);
    step(2500);
    return [ui.btnSignup.label, ui.btnSignup.disabled, ui.labNext.text];
  };
  state.phase = undefined;
  until(15, 7);
  tap(ui.btnSignup);
  expect(until(15, 20)).toEqual(['已报名', true, '两军正在交战']);
  // Twenty minutes into the battle the clock alone would still say that they fight. The fight is
  // already decided, so the hall and the reopened window must both name Friday.
  step(1200_000);
  mgr.TurnOff();
  const home = ClanManager.getMe();
  home.TurnOn();
  settle();
  expect(home.ui.labWar.text).toBe('下次开战：周五20:00');
  open();
  expect([ui.labNext.text, ClanBattleDetail.getMe().isOpen]).toEqual(['下次开战：周五20:00', false]); // it was decided early
  nextDay();
  until(16, 12); // there is no war that day
  expect([ui.btnSignup.faded, ui.btnEnterBF.faded]).toEqual([true, true]);
  expect(until(17, 7)).toEqual(['报名', false, '正在报名，今日20:00开战']);
  expect([ui.btnSignup.faded, ui.btnEnterBF.faded]).toEqual([false, false]);
  mgr.TurnOff();
  home.TurnOn();
  // Stops five seconds before the battle; the ten single seconds below then cross the hour. The
  // battle window is closed by now, so the hall has to change its label by itself.
  step((at(17, 20) - state.me.now) * 1000 - 5000);
  settle();
  const before = home.ui.labWar.text;
  for (let s = 0; s < 10; s++) step(1000);
  expect([before, home.ui.labWar.text]).toEqual(['今日20:00开战', '两军正在交战']); // also in the hall
});

test('an answer that nobody waits for opens nothing, and a fight stands in its turn once', () => {
  const { push, settle, state, ui, tap } = member();
  const battle = ClanBattleDetail.getMe();
  state.phase = Phase.fights;
  state.go();
  // The same details come twice, here unasked and again after the tap. The first must not open the
  // window, and the second must not double the fights in the list.
  push('31.167', state.detail);
  settle();
  expect(battle.isOpen).toBe(false);
  tap(ui.btnEnterBF);
  expect(battle.ui.listBattleInfo.array.length).toBe(state.battle!.logs.length);
});

test('guilds and members are ranked, the player with his own place', () => {
  const { ui, tap, state, step, mgr, cut, settle } = member();
  const board = MgrCBRank.getMe();
  state.points = 1050; // five others have more
  mgr.Opened();
  tap(ui.btnRankList);
  // Five guilds are ahead, so rank 0 cannot mean first place here; it is the value for a guild
  // without a listed rank.
  expect(board.ui.boxMyClanRankInfo.dataSource).toMatchObject({ clanid: 1, point: 1050, rank: 0 });
  tap(board.ui.tabRankType.items[1]);
  expect(board.ui.boxMyRankInfo.dataSource).toMatchObject({ szName: state.me.who.name, text: '0' });
  // Sorted by points downwards with ranks from 1: 10, 30, 20 becomes 30, 20, 10 with ranks 1, 2,
  // 3.
  expect(membersOf([10, 30, 20].map((daypoint) => ({ daypoint, display: null }) as never)).map(({ rank, text }) => [rank, text])).toEqual([
    [1, '30'],
    [2, '20'],
    [3, '10'],
  ]);
  state.phase = Phase.fights;
  state.signed = true;
  board.TurnOff();
  step(300);
  tap(ui.btnEnterBF);
  cut(() => tap(ClanBattleDetail.getMe().ui.btnRank));
  settle();
  const { ui: window } = RankWindow.getMe();
  // Nobody with a contribution of zero may be listed. The length is checked as well, because
  // every() also holds for an empty list.
  expect([
    window.listRank.array.every(({ more }) => /^贡献 [1-9]/.test(more ?? '')),
    window.listRank.array.length > 0,
    window.listRwd.array.length,
  ]).toEqual([true, true, 6]);
  expect(GlobalRef.s_ClanBattleField?.type).toBe(12);
});

test('what is told of a streak shows names as they are', () => {
  const { push, settle } = member();
  const said: string[] = [];
  onTestFinished(listen('putNInChat', ({ notice }: never) => void said.push((notice as { szChatMsg: Markup }).szChatMsg.source)));
  // Two kinds of notice are pushed, but just one line is expected. In it the prefix "s1." is gone
  // from both names, and the special characters of the first are escaped, so a name cannot act as
  // markup.
  for (const noticetype of [0, 2]) push('31.173', { noticetype, name1: 's1.<b>&"x"', name2: 's1.关平', wincount: 3 });
  settle();
  expect(said).toEqual(['&lt;b&gt;&amp;&quot;x&quot;在公会战中击败了关平，已取得3连胜！']);
});
