/*
 * Plays the boss screens from the tap on a button to the label that changes, against simulated
 * servers. The tests start from among(), which builds a player, brings him home and hands back
 * helpers to end a fight and to confirm a prompt. From there they tap like a player or change the
 * server's state directly; after such a change, b.sync() and b.settle() come before the screens
 * are read. What counts is what can be seen: labels, tips, red dots and the player's wealth. The
 * bare imports of index.ts files matter, as loading them registers the screens.
 */
import { expect, test, vi } from 'vitest';
import { CRedDot, EntityBoss, GlobalRef, HOUR, LayJieSuan2, LineUpEditor, nextWeek, set, TipBox, WealthDefine } from '#kit';
import { events } from '#stand/events';
import { fights } from '#stand/fights';
import { mails } from '#stand/mails';
import { heroId } from '#stand/rows/heroes';
import { campaign } from '#test/campaign';
import { fake } from '#test/play';
import { makeAll } from '../../frame/GlobalRef.ts';
import { LayTipCost } from '../../render/dialogs/LayTipCost.ts';
import '../system/role/index.ts';
import './bounty/index.ts';
import { bounty } from './bounty/bounty.stand.ts';
import { RewardBossUIMgr } from './bounty/RewardBossUIMgr.ts';
import { Ask } from './bounty/rules.ts';
import { chiyou } from './chiyou/chiyou.stand.ts';
import './chiyou/index.ts';
import { LayCYBoss } from './chiyou/LayCYBoss.ts';
import { LayCYBossRec } from './chiyou/LayCYBossRec.ts';
import { LayCYFail } from './chiyou/LayCYFail.ts';
import { eventBoss } from './event/event.stand.ts';
import { MgrWorldBoss } from './event/MgrWorldBoss.ts';
import './event/index.ts';
import './hub/index.ts';
import { MgrBossList } from './hub/MgrBossList.ts';
import './hub/hub.stand.ts';
import './shared/index.ts';
import { MgrBossDuoRen } from './shared/MgrBossDuoRen.ts';
import { MgrBossWorld } from './shared/MgrBossWorld.ts';
import { sharedBosses } from './shared/shared.stand.ts';
import { MgrBossPerson } from './solo/MgrBossPerson.ts';
import { MgrVipBoss } from './solo/MgrVipBoss.ts';
import './solo/index.ts';
import { soloBosses } from './solo/solo.stand.ts';

/** Among the bosses, with three heroes of five stars. */
function among() {
  // Level 60 is below the 68 that one of the shared bosses asks for, and the test of the locked
  // boss counts on that.
  const b = campaign({ level: 60, heroes: [heroId(1001, 5), heroId(1003, 5), heroId(2003, 5)] });
  const { me } = b.state;
  const hub = MgrBossList.getMe();
  const won = LayJieSuan2.getMe();
  makeAll();
  b.player.vip = 5;
  // The sums further down start from this amount: a purchase for 50 leaves 950.
  b.player.set(WealthDefine.WT_YB, 1000);
  me.of(sharedBosses);
  me.of(soloBosses);
  b.enter();
  b.battle.Change2Home(true);
  b.settle();
  /** The fight is seen to its end, and what was won is taken. */
  const finish = () => {
    // Held before time runs on, so that CheckPlayEnd goes to the fight that was current when
    // finish was called.
    const field = GlobalRef.s_HandleFight?.CurFightLay;
    b.settle();
    field?.CheckPlayEnd();
    b.settle();
    b.run(1000);
    // Read before the endings are closed, or it would be false each time. So finish() returns
    // whether the victory screen came up: true after a win, false after a defeat.
    const shown = won.isOpen;
    for (const ending of [won, GlobalRef.LayFightFail]) ending?.TurnOff();
    b.settle();
    b.run(500);
    return shown;
  };
  // The spy lets the real call through, so the prompts do open; it keeps what they returned, and
  // confirm taps the button of the latest one.
  const asked = vi.spyOn(TipBox, 'STip');
  const confirm = () => {
    b.step(500);
    b.tap(asked.mock.results.at(-1)?.value.ui.btnConfirm);
  };
  return { ...b, me, hub, finish, asked, confirm, server: me.of(fights) };
}

test('a world boss is fought by all: he loses health, counts as won, and is there again after the fight; his end brings the next one', () => {
  const b = among();
  const world = MgrBossWorld.getMe();
  // The second in the list, the same one whom the screen shows first.
  const [, dong] = b.me.of(sharedBosses).bosses;
  // Cuts the two leading characters off, so that '魔·董卓' becomes '董卓'.
  const names = () => world.ui.listBoss.array.map(({ tpl }) => tpl.name.slice(2));
  b.hub.TurnOn();
  b.settle();
  b.tap(b.hub.ui.bossBox4);
  expect([names(), world.ui.labName.text, world.ui.labChlgTime.text]).toEqual([['张角', '董卓', '吕布', '司马懿'], '魔·董卓', '3/3']);
  const before = dong!.hp;
  b.tap(world.ui.btnChlg);
  expect(b.finish()).toBe(true);
  expect([dong!.hp < before, b.hub.isOpen, world.isOpen, world.ui.labName.text]).toEqual([true, true, true, '魔·董卓']);
  expect([world.ui.labChlgTime.text, GlobalRef.s_Combat?.isOpen]).toEqual(['2/3', false]);
  // Killed on the server, not by the player. The dead one then moves from second place to the
  // last, and his button is disabled.
  dong!.kill();
  b.sync();
  b.settle();
  expect([names()[3], world.ui.btnChlg.disabled, world.ui.labHP.text, world.ui.labTime.text.slice(0, 4)]).toEqual([
    '董卓',
    true,
    '0%',
    '0:29',
  ]);
  // 1,900 seconds are 31 minutes and 40 seconds, more than the 29 minutes and some seconds that
  // the label still showed.
  b.step(1_900_000);
  b.sync();
  b.settle();
  expect([names()[1], world.ui.btnChlg.disabled, world.ui.labTime.text]).toEqual(['董卓', false, '']);
  b.nextDay(); // they have come back in the night as well, each in his own time
  expect(b.me.of(sharedBosses).bosses.some(({ hp }) => hp)).toBe(true);
});

test('whoever kills a boss is sent what that wins, and what his place among all wins', () => {
  const b = among();
  const many = b.me.of(sharedBosses).bosses.find(({ tpl }) => tpl.type === EntityBoss.EB_MPLAYER)!;
  many.kill();
  b.sync(); // that he is dead is told more than once
  const won = b.me.of(mails).list.filter(({ title }) => title.startsWith('首领'));
  // Exactly two mails: the second sync finds him dead as well and must not send them again. The
  // place is paid with 200, the kill with 100.
  expect(won.map(({ title, items }) => [title, items[0]?.cnt])).toEqual([
    ['首领排名奖励', 200],
    ['首领击杀奖励', 100],
  ]);
});

test('challenges of a boss for many are bought when they are used up, and need a rest between them', () => {
  const b = among();
  const mgr = MgrBossDuoRen.getMe();
  const [, count] = b.me.of(sharedBosses).counts;
  mgr.TurnOn();
  b.settle();
  const { ui } = mgr;
  // The fourth one is locked at level 60: his button names the level, and a tap brings a tip
  // instead of a fight.
  ui.listBoss.selectedIndex = 3;
  b.settle();
  b.tap(ui.btnChlg);
  expect([ui.btnChlg.label, b.lines.at(-1)]).toEqual(['68级可挑战', '等级达到68级后可挑战']);
  ui.listBoss.selectedIndex = 0;
  b.settle();
  b.cut(() => b.tap(ui.paihangbtn));
  b.step(2000);
  expect(b.lines.at(-1)).toBe('等级达到68级后可挑战'); // he has only looked at the ranking
  b.tap(ui.btnChlg);
  expect([b.finish(), mgr.isOpen]).toEqual([true, false]); // he did not come from the hub
  mgr.TurnOn();
  b.settle();
  expect([ui.labChlgTime.text, ui.labQuick.visible]).toEqual(['4/5', true]);
  // One try is gone and four are left, so this refusal comes from the rest between two fights and
  // not from the count.
  b.tap(ui.btnChlg);
  expect(b.lines.at(-1)).toBe('挑战过于频繁');
  // Used up directly on the server, which spares five fights with a rest after each. The red dot
  // has to go out with the last try.
  count!.tries.used = 5;
  b.sync();
  b.settle();
  b.tap(ui.btnChlg);
  expect([b.lines.at(-1), CRedDot.tipType('RedEm_BOSS_MUL')]).toEqual(['挑战次数不足', false]);
  b.tap(ui.btnPlusChlg);
  b.confirm();
  expect([ui.labChlgTime.text, b.player.amount(WealthDefine.WT_YB)]).toEqual(['1/5', 950]);
});

test('whoever is beaten alone can be swept, and the next one is waiting; those of VIP players keep their wounds', () => {
  const b = among();
  const [mine, vip] = [MgrBossPerson.getMe(), MgrVipBoss.getMe()];
  // These fights pass through the line-up editor: the challenge opens it, and its save button
  // starts the battle.
  const challenge = (mgr: typeof mine | typeof vip) => {
    b.tap(mgr.ui.btnChlg);
    b.run(500);
    b.tap(LineUpEditor.getMe().ui.btnSave);
    return b.finish();
  };
  b.hub.TurnOn();
  b.settle();
  b.tap(b.hub.ui.bossBox1);
  // Decides how the coming fights end, until it is set again.
  b.server.won = true;
  // The elements are evaluated from left to right, so the first name is read before the fight and
  // the last one after it.
  expect([mine.ui.bossname.text, challenge(mine), mine.ui.bossname.text]).toEqual(['张角', true, '华雄']);
  b.server.won = false;
  // A defeat here leaves no wounds: the same boss stands there with all his health.
  expect([challenge(mine), mine.isOpen, mine.ui.bossname.text, mine.ui.labHP.text]).toEqual([false, true, '华雄', '100%']);
  const { listBoss } = mine.ui;
  listBoss.selectedIndex = listBoss.array.length - 1;
  // The choice is at the far end and the view at the top, so a redraw that scrolled to the chosen
  // one would move the bar.
  listBoss.scrollBar.value = 0;
  mine.Redraw();
  expect(listBoss.scrollBar.value).toBe(0); // he looks at the others, whatever comes in meanwhile
  listBoss.selectedIndex = 0;
  b.step();
  // The three sweeps of a day count down to 0/3; the tap after them brings a tip.
  for (const left of ['2/3', '1/3', '0/3']) {
    b.tap(mine.ui.btnQuick);
    expect(mine.ui.labChlgTime.text).toBe(left);
  }
  b.tap(mine.ui.btnQuick);
  expect(b.lines.at(-1)).toBe('今日扫荡次数已用完');
  mine.TurnOff();
  b.tap(b.hub.ui.bossBox2);
  // The server still lets the player lose, but this boss keeps what he has suffered and shows less
  // than 100 percent.
  expect([challenge(vip), vip.ui.bossName.text, Number.parseFloat(vip.ui.labHP.text) < 100]).toEqual([false, '貂蝉', true]);
  b.run(500);
  b.tap(vip.ui.btnKil);
  b.run(500);
  b.tap(LayTipCost.getMe().ui.btnConfirm);
  // Finishing him off cost 50 of the 1000, and now that he is beaten the quick button is there.
  expect([b.player.amount(WealthDefine.WT_YB), vip.ui.labHP.text, vip.ui.btnQuick.visible]).toEqual([950, '0%', true]);
});

test('the bounty boss is up on his evenings; the fight brings its prize at once, and used challenges are bought back', () => {
  const b = among();
  const mgr = RewardBossUIMgr.getMe();
  const state = b.me.of(bounty);
  const SetVis = vi.fn();
  fake('LayACPreview', { SetVis });
  b.enter();
  b.settle();
  b.hub.TurnOn();
  b.settle();
  b.tap(b.hub.ui.bossBox5);
  expect([b.lines.at(-1), mgr.isOpen, CRedDot.tipType('RedEm_BOSS_OFFER')]).toEqual(['悬赏首领尚未开启', false, false]);
  // Opens his evening for an hour from now; both times are in seconds.
  set(state, { until: b.me.now + 3600, since: b.me.now });
  b.tap(b.hub.ui.bossBox5);
  const { ui } = mgr;
  expect([ui.labChlgTime.text, ui.btnPlusChlg.visible, ui.htmlEff.visible, ui.listDmg.array.length]).toEqual(['5/5', false, false, 3]);
  expect(ui.labLeftBuyCnt.text).toBe(`（剩余购买次数：${GlobalRef.s_SomeMgr?.GetVCnt(10)}）`); // also before there is one to buy back
  b.tap(ui.btnChlg);
  expect(b.sent().some(([cmd]) => cmd === '7.12')).toBe(false);
  // The time until a try comes back keeps running, so the pattern checks the form of the text and
  // not its digits.
  expect([b.finish(), mgr.isOpen, ui.labChlgTime.text, ui.htmlEff.text]).toEqual([
    true,
    true,
    '4/5',
    expect.stringMatching(/^[\d:]+后恢复1次$/),
  ]);
  // The damage that the server has noted for the player must also be what the client keeps under
  // 46.
  expect([state.mine > 0, GlobalRef.f_FightLastDmgData?.DmgData[46]]).toEqual([true, state.mine]);
  b.run(1000);
  b.sent();
  b.slowly(() => {
    mgr.SendQueryMsg();
    // The second round confirms another purchase after news that does not answer the first one. A
    // client that took this news for the answer would buy twice.
    for (const _ of ['once', 'once more']) {
      b.tap(ui.btnPlusChlg);
      b.confirm();
      b.push('31.7', { svrinfo: state.state }); // tells how he stands, and nothing of the purchase
      b.step(300);
    }
  });
  expect(b.sent().filter(([, body]) => (body as { querytype?: number }).querytype === Ask.buy)).toHaveLength(1);
  b.settle();
  // The prompt of the second round may still stand there; it is closed before the panel is used
  // again.
  b.asked.mock.results.at(-1)?.value.TurnOff();
  expect([ui.labChlgTime.text, ui.btnPlusChlg.visible]).toEqual(['5/5', false]);
  b.run(500);
  // Two taps with foreign news between them may start one fight at most, which is why the count
  // afterwards is 4/5 and not 3/5.
  b.slowly(() => {
    b.tap(ui.btnChlg);
    b.push('31.4', state.state); // somebody else has hurt him
    b.tap(ui.btnChlg);
  });
  b.settle();
  b.finish();
  expect(ui.labChlgTime.text).toBe('4/5');
  // 1,801 seconds are half an hour and a second, by which time the missing try has come back
  // without a purchase.
  b.step(1_801_000); // the player only waits
  b.sync();
  b.settle();
  expect([ui.labChlgTime.text, ui.htmlEff.text]).toEqual(['5/5', '次数已恢复']);
  b.tap(ui.btnChlg);
  b.finish();
  expect([ui.btnPlusChlg.visible, ui.btnChlg.label]).toEqual([true, '挑战']);
  state.until = 0; // his evening ends while the player looks on
  b.sync();
  b.settle();
  expect([ui.btnPlusChlg.visible, ui.btnChlg.label, ui.btnChlg.disabled]).toEqual([false, '已结束', true]);
  mgr.TurnOff();
  // An answer that comes after the panel was closed must not open it again.
  b.push('31.7', { thecode: 0 }); // he has gone elsewhere
  b.settle();
  expect(mgr.isOpen).toBe(false);
});

test('others wound the bounty boss on his evenings alone, and he keeps his wounds until the next one', () => {
  const { me } = among();
  const state = me.of(bounty);
  const monday = nextWeek(me.now);
  // Replaces the getter, so that the hours can be set exactly without running through a week.
  const now = vi.spyOn(me, 'now', 'get');
  state.since = monday;
  // Counted from the start of the week: 44 is one day and 20 hours in, 45 an hour later, 116.1
  // four days, 20 hours and 6 minutes in.
  const seen = [44, 44.5, 45, 60, 116.1, 120].map((hours) => {
    now.mockReturnValue(monday + hours * HOUR);
    const { hp, place } = state;
    // 4,000,000 is his full health, so 1 means unhurt.
    return [place, hp / 4_000_000];
  });
  // Half an hour of an evening costs him three quarters, so six minutes cost 0.15 and leave 0.85.
  // At 45 the next one is in place, and at 60, outside the evenings, he is still unhurt.
  expect(seen).toEqual([
    [1, 1],
    [1, 0.25],
    [2, 1],
    [2, 1],
    [2, expect.closeTo(0.85)],
    [3, 1],
  ]);
});

test('the boss of the event can be fought again for a price that rises, and a purchase leads into the fight', () => {
  const b = among();
  const mgr = MgrWorldBoss.getMe();
  const { tries } = b.me.of(eventBoss);
  const lineUp = LineUpEditor.getMe();
  b.me.of(events);
  // With three used, a challenge has to be paid for, and the label tells how many purchases are
  // left.
  tries.used = 3;
  b.server.won = true;
  b.enter();
  mgr.TurnOn();
  b.settle();
  const { ui } = mgr;
  expect([ui.labName.text, ui.labChanceType.text, ui.labChance.text]).toEqual(['幻影·孙策', '剩余购买次数：', '5']);
  for (const price of [30, 40]) {
    // Measured anew in each round, so the difference is the price of this one purchase: 30 first,
    // then 40.
    const before = b.player.amount(WealthDefine.WT_YB);
    b.tap(ui.btnChlg);
    b.confirm();
    expect([before - b.player.amount(WealthDefine.WT_YB), lineUp.isOpen]).toEqual([price, true]);
    b.run(500);
    b.tap(lineUp.ui.btnSave);
    expect([b.finish(), GlobalRef.s_WBossFieldMgr?.ui.boxBossDmg.visible]).toEqual([true, false]); // one screen tells the damage
    expect([mgr.isOpen, CRedDot.tipType('RedEm_shijieboss')]).toEqual([true, false]);
  }
  // The purchase is confirmed after the panel was closed, so the line-up must not open over
  // whatever the player went to.
  b.tap(ui.btnChlg);
  mgr.TurnOff(); // before the server says yes
  b.confirm();
  expect(lineUp.isOpen).toBe(false);
});

test('Chiyou is tried, challenged or chased; a defeat brings something, too, and all his fights can be seen again', () => {
  const b = among();
  const mgr = LayCYBoss.getMe();
  const state = b.me.of(chiyou);
  const lost = LayCYFail.getMe();
  b.enter();
  mgr.TurnOn();
  b.settle();
  const { ui } = mgr;
  // Four readings at once: what the button says, whether it is disabled, the tries left and the
  // red dot.
  const deed = () => [ui.btnChlg.label, ui.btnChlg.disabled, ui.labCount.text, CRedDot.tipType('RedEm_WarBoss')];
  expect([ui.BossName.text, ...deed()]).toEqual(['蚩尤', '试炼', false, '3', false]);
  b.server.won = false;
  b.tap(ui.btnChlg);
  // Taken before the player goes home, since the fight is brought to its end only after that.
  const field = GlobalRef.s_HandleFight?.CurFightLay;
  b.battle.Change2Home(true); // he does not wait for the end
  field?.CheckPlayEnd();
  b.settle();
  expect([lost.isOpen, lost.ui.listRwd.array.length]).toEqual([true, 1]);
  b.run(500);
  b.tap(lost.ui.btnReturn);
  expect([mgr.isOpen, ...deed()]).toEqual([true, '试炼', false, '2', false]);
  b.run(500);
  b.tap(ui.btnReport);
  const { listVideo } = LayCYBossRec.getMe().ui;
  const fought = listVideo.array;
  const times = fought.map(({ timetick }) => timetick);
  expect(fought.map(({ rightPlayer }) => rightPlayer?.level)).toEqual([1, 1, 1, 1]);
  // Newest first. toSorted leaves the original as it is, so the order on the screen is compared
  // with a sorted copy.
  expect(times).toEqual(times.toSorted((a, z) => z - a));
  const winners = (n: number) => {
    // Scrolled to first and given time to draw, so that the cell of this record is there to be
    // read.
    listVideo.scrollTo(n);
    b.step(500);
    const { boxLeft, boxRight } = listVideo.cell(n)!.ui;
    return [boxLeft.dataSource?.win, boxRight.dataSource?.win];
  };
  expect([winners(0), winners(3)]).toEqual([
    [true, false],
    [false, true], // his own
  ]);
  LayCYBossRec.getMe().TurnOff();
  // State 2 turns the trial into a chase with three tries and a red dot. Of the 100 seconds 99 are
  // left when the label is read, hence 0:01:39.
  set(state, { state: 2, until: b.me.now + 100 });
  b.sync();
  b.settle();
  expect([...deed(), ui.labTime.text]).toEqual(['追击', false, '3', true, '0:01:39']);
  // One second past the end of the chase: the tap now brings a tip, and the time and the red dot
  // are gone.
  b.run(101_000, 500);
  b.tap(ui.btnChlg);
  expect([b.lines.at(-1), ui.labTime.text, CRedDot.tipType('RedEm_WarBoss')]).toEqual(['挑战时间已结束', '', false]);
});
