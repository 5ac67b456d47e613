/*
 * Plays the fight against the invading boss and the war of the towns through their windows: taps
 * go in, and open windows, labels, lines and sent commands are compared. atWar builds a game for a
 * test, and the finish that it hands back sees a running fight to its end and closes its result
 * screen. Where a state would take long to reach, a test writes it straight into the simulated war
 * before it goes on. A tap is followed by b.settle() where the test needs the answer, while
 * b.slowly makes room for what happens before it. The last test needs no game and builds a TownWar
 * by hand.
 */
import { expect, test } from 'vitest';
import { Tbl2CityTown } from '#gen/tables';
import { ActionID, CRedDot, DAY, GameAction, GlobalRef, LayJieSuan2, RankWindow, rows, set, WealthDefine } from '#kit';
import { fights } from '#stand/fights';
import { guilds } from '#stand/guilds';
import { mails } from '#stand/mails';
import { people } from '#stand/people';
import { campaign } from '#test/campaign';
import { fake } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import '../../system/role/index.ts';
import '../../guild/home/index.ts';
import { Report } from '../Report.ts';
import { invasion, sampleWar, towns } from './cities.stand.ts';
import './index.ts';
import { Mgr2City } from './Mgr2City.ts';
import { Mgr2CityZi1 } from './Mgr2CityZi1.ts';
import { Mgr2CityZi2 } from './Mgr2CityZi2.ts';
import { townWar } from './schedule.ts';
import { TownWar } from './TownWar.ts';

/**
 * Guild, war and invasion are put in place before b.enter(), so the player enters a world that has
 * them already. With member or war set to false that step is left out, which gives the cases in
 * which the map stays closed.
 */
function atWar({ member = true, war = true } = {}) {
  const b = campaign({ level: 60 });
  fake('f_FightLastDmgData', { DmgData: {} });
  const { me } = b.state;
  const [hub, boss, map] = [Mgr2City.getMe(), Mgr2CityZi1.getMe(), Mgr2CityZi2.getMe()];
  const won = LayJieSuan2.getMe();
  const [guild] = me.of(people).guilds;
  makeAll();
  if (member) me.of(guilds).join(guild!);
  me.of(towns);
  if (war) sampleWar(b.player);
  me.of(invasion).until = me.now + 3600;
  b.enter();
  b.battle.Change2Home(true);
  b.settle();
  /** The fight is seen to its end; how it ended. */
  const finish = () => {
    GlobalRef.s_HandleFight?.CurFightLay?.CheckPlayEnd();
    b.settle();
    b.run(600);
    // This has to be read before the loop below turns both screens off. It stays undefined when
    // neither has opened, so a fight that never ended fails the comparison too.
    const ending = won.isOpen ? 'won' : GlobalRef.LayFightFail?.isOpen ? 'lost' : undefined;
    for (const screen of [won, GlobalRef.LayFightFail]) screen?.TurnOff();
    b.settle();
    b.run(300);
    return ending;
  };
  return { ...b, me, hub, boss, map, finish };
}

test('everybody fights the invading boss some times, and the guild rises by the damage', () => {
  const b = atWar();
  const gold = b.player.amount(WealthDefine.WT_JINBI);
  b.boss.TurnOn();
  b.settle();
  const { ui } = b.boss;
  // The window stays open behind the fight, and its counter falls by one with each of the three
  // wins.
  for (const left of ['2/3', '1/3', '0/3']) {
    b.tap(ui.btnFight);
    expect([b.finish(), b.boss.isOpen, ui.labCnt.text]).toEqual(['won', true, left]);
  }
  // The fourth tap starts no fight: it brings the words that the tries are used up. The gold below
  // is the gain of all three fights together, as it was first counted before them.
  b.tap(ui.btnFight);
  expect([b.lines.at(-1), CRedDot.tipType('RedEm_QDRQ')]).toEqual(['挑战次数已用完', false]);
  expect([b.player.amount(WealthDefine.WT_JINBI) - gold, b.me.of(invasion).damage > 0]).toEqual([180_000, true]);
  b.tap(ui.paihangbtn);
  expect(RankWindow.getMe().ui.listRwd.array.length).toBe(6);
});

test.each([
  [{ member: false }, '您还没有加入公会，请先加入公会'],
  [{ war: false }, expect.stringMatching(/^城池争夺尚未开启，\d天\d+小时后开始$/)],
])('the map stays closed for %o', (how, words) => {
  const b = atWar(how);
  b.hub.TurnOn();
  b.settle();
  // The item is grey and still takes the tap, for that is how the player learns the reason.
  b.tap(b.hub.ui.item1);
  expect([b.map.isOpen, b.hub.ui.item1.gray, b.lines.at(-1)]).toEqual([false, true, words]);
});

test('the way to the war leads straight to its map, or says why not', () => {
  // Each call starts a game of its own, so the two results compared below don't influence each
  // other.
  const enter = (war: boolean) => {
    const b = atWar({ war });
    GameAction.doAction(ActionID.FID_Yxzz);
    b.settle();
    return [b.map.isOpen, b.lines.at(-1)];
  };
  expect([enter(true)[0], enter(false)]).toEqual([true, [false, expect.stringContaining('尚未开启')]]);
  const b = atWar();
  const board = RankWindow.getMe();
  board.open({ title: '', entries: [], own: { rank: 0, val: 0 } });
  // Both steps run before the answer is there: he asks from the open board and closes it at once.
  // The late answer must not bring up the map any more.
  b.slowly(() => {
    GameAction.doAction(ActionID.FID_Yxzz);
    board.TurnOff();
  });
  b.settle();
  expect(b.map.isOpen).toBe(false); // he has left before the answer
  // Now he asks from the home screen and opens the hub while the answer is still out; the hub must
  // stay and the map must not cover it.
  b.slowly(() => {
    GameAction.doAction(ActionID.FID_Yxzz);
    b.run(300);
    b.hub.TurnOn();
  });
  b.settle();
  expect([b.hub.isOpen, b.map.isOpen]).toEqual([true, false]); // from home he has turned to another window
});

test('towns are taken from their bosses, then enemies are attacked; whoever has beaten all defenders stands there, the report tells it, and the places win', () => {
  const b = atWar();
  const { map } = b;
  const attack = () => {
    if (!map.ui.boxTown.visible) b.tap(map.ui.btnAttckList);
    b.run(300);
    // Two taps fall into one wait for an answer, with a question of the hub and two pushes between
    // them. None of these may free the button for a second attack.
    b.slowly(() => {
      b.hub.ask();
      b.tap(map.ui.ListTown.cell(0)?.ui.btnAttack);
      b.push('31.182', {}); // how things stand
      b.push('31.185', { events: [] }); // others fight, too
      b.tap(map.ui.ListTown.cell(0)?.ui.btnAttack);
    });
    b.settle();
    // Exactly one attack may have gone out. Commands 31.181 whose querytype is 0 are left out of
    // the count, as they don't attack.
    expect(b.sent().filter(([cmd, body]) => cmd === '31.181' && (body as { querytype: number }).querytype)).toHaveLength(1);
    return b.finish();
  };
  b.hub.TurnOn();
  b.settle();
  map.TurnOn();
  b.settle();
  const war = b.me.of(towns).battle!;
  const here = () => war.own?.town.id;
  expect([map.ui.ListTown.array.length, here()]).toEqual([2, 1001]);
  // With 10 points left a boss falls in one fight; towns that have none keep their 0.
  for (const town of war.towns) if (town.hp) town.hp = 10;
  expect([attack(), map.isOpen, here(), map.ui.labActPoint.text]).toEqual(['won', true, 1005, '19/20']);
  war.second = true;
  const main = war.towns[8]!;
  main.owner = war.contenders[1];
  // Two enemies are placed in the main town, so it takes two wins to get it.
  for (const foe of war.warriors.filter(({ who }) => who.guild === main.owner).slice(0, 2)) foe.town = main;
  set(war, { began: war.began - 600, go() {} }); // the others rest
  map.Opened();
  b.settle();
  // The outcome of the next fight is set by hand. A defeat must leave the player where he was, in
  // 1005.
  b.me.of(fights).won = false;
  expect([attack(), here()]).toEqual(['lost', 1005]);
  b.me.of(fights).won = true;
  // attack() has to stand first: the elements are evaluated in order, and the others read what the
  // fight has left. After the first win one defender remains and the player is still in 1005;
  // after the second the list is empty, he stands in 1009 and his guild owns it.
  const after = () => [attack(), here(), main.owner === war.own?.who.guild, map.ui.ListTown.array.length];
  expect([after(), after()]).toEqual([
    ['won', 1005, false, 1],
    ['won', 1009, true, 0],
  ]);
  b.tap(map.ui.btnReport);
  const lines = () => Report.getMe().ui.listRec.array.length;
  const known = lines();
  expect(known).toBeGreaterThan(3);
  Report.getMe().TurnOff();
  const event = { eventtype: 1, etime: b.me.now };
  // The same event comes in two pushes and may add one line to the report, hence known + 1 below.
  for (let n = 0; n < 2; n++) b.push('31.185', { events: [event] }); // who comes late is told once more
  b.run(500);
  b.tap(map.ui.btnReport);
  expect(lines()).toBe(known + 1);
  // Reading what was sent also empties it, so the next reading holds nothing but the attack made
  // in between.
  b.sent();
  map.attack({ town: rows(Tbl2CityTown)[0]!, camp: 0, boss: '', left: 100 }); // nobody knows his name
  expect(b.sent()).toMatchObject([['31.181', { querytype: 2 }]]);
  const gifts = () => b.me.of(mails).list.filter(({ title }) => title.startsWith('城池争夺'));
  // No gift may come while the day lasts; the change of day brings two mails, both with something
  // in them.
  expect(gifts()).toEqual([]);
  b.nextDay();
  expect(gifts().map(({ items }) => items.length > 0)).toEqual([true, true]);
});

test('when the bosses have left, enemies stand next to the home of the guild', () => {
  const b = atWar();
  const { map } = b;
  const kinds = () => map.ui.ListTown.array.map(({ player }) => (player ? 'player' : 'boss'));
  b.hub.TurnOn();
  b.settle();
  map.TurnOn();
  b.settle();
  // Kept now, because kinds() reads the live list and would give the new state after the turn.
  const before = kinds();
  b.me.of(towns).battle?.turn();
  b.sync(); // nobody has to ask
  b.settle();
  expect([before, kinds(), map.ui.labNone.visible]).toEqual([['boss', 'boss'], ['player', 'player'], false]);
});

test('whoever fights on as the war ends comes back to how his guild has done', () => {
  const b = atWar({ war: false });
  const jump = (secs: number) => {
    b.step(secs * 1000);
    b.settle();
  };
  // The war is entered a minute after it opens. The attack below starts in time, and its fight is
  // still on when the clock jumps to a minute after the close.
  jump(townWar().opens + 60 - b.me.now);
  b.hub.TurnOn();
  b.settle();
  b.map.TurnOn();
  b.settle();
  b.tap(b.map.ui.btnAttckList);
  b.run(300);
  b.tap(b.map.ui.ListTown.cell(0)?.ui.btnAttack);
  b.settle();
  // The clock still stands within the war, so townWar() names the running one and not that of next
  // week.
  jump(townWar().closes + 60 - b.me.now);
  expect([b.finish(), b.map.isOpen, RankWindow.getMe().isOpen]).toEqual(['won', false, true]);
});

test('after the war the next one is a week away', () => {
  atWar();
  const { opens, closes } = townWar();
  // The closing second no longer belongs to the war: asked for it, townWar() already gives the
  // next opening, seven days later.
  expect([townWar(opens + 1).open, townWar(closes).open, townWar(closes).opens - opens]).toEqual([true, false, 7 * DAY]);
});

test('guilds share all damage, members are ranked by their points, and a guild without a home has no camp', () => {
  const clan = (clanid: number, totdmg: number) => ({ clanid, totdmg, clanname: `s1.${clanid}`, occupydelta: 0, totpoints: 0 });
  // Every town says belongcamp 4, and none of the camps expected below is 4, so campOf must find
  // them in another way.
  const town = (cityid: number, belongclan: number, points: number[] = []) => ({
    cityid,
    belongclan,
    belongcamp: 4,
    bosshpmax: 0,
    bosshpnow: 0,
    players: points.map((point, n) => ({ onlyid: n + 1, clanid: belongclan, point, pname: '', fightscore: 0, actvalue: 0 })),
  });
  const war = new TownWar(1, {
    citys: [town(1001, 7, [5, 0, 9, 7]), town(1002, 8), town(1003, 7), town(1005, 9)],
    clans: [clan(7, 1), clan(8, 2), clan(9, 0)],
  });
  // Damages of 1, 2 and 0 make 3 in all: guild 8 leads with 66.7, guild 7 has 33.3, guild 9
  // nothing. Among the members the one without points is left out.
  expect(war.standing.map(({ share }) => share)).toEqual([66.7, 33.3, 0]);
  expect(war.memberRanks.map(({ point }) => point)).toEqual([9, 7, 5]);
  expect(war.towns.map((one) => war.campOf(one))).toEqual([2, 1, 2, 3]);
});
