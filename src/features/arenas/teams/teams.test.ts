import { expect, test, vi } from 'vitest';
import { TplTeamArenaRobot } from '#gen/tables';
import { CRedDot, GlobalRef, RankWindow, rows, TipBox, WealthDefine } from '#kit';
import { campaign } from '#test/campaign';
import { fake, play } from '#test/play';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { LayGroupRaceInfo } from './LayGroupRaceInfo.ts';
import './index.ts';
import { LayGroupRaceDetail } from './LayGroupRaceDetail.ts';
import { LayGroupRaceMatch } from './LayGroupRaceMatch.ts';
import { LayGroupRaceOrder } from './LayGroupRaceOrder.ts';
import { LayGroupRaceRec } from './LayGroupRaceRec.ts';
import { LayGroupRaceRwd } from './LayGroupRaceRwd.ts';
import { MgrGroupRace } from './MgrGroupRace.ts';
import { teamServer } from './teams.stand.ts';

const open = { FunOK: () => true, LayCanOpen: () => true };
/**
 * Stage and mate are set before the page opens, because opening is what fetches them. From stage 2
 * on a robot is the mate, as no match is offered to a player without one.
 */
function teams(stage: number) {
  fake('s_FOpen', open);
  const p = play(MgrGroupRace.getMe, teamServer);
  p.state.stage = stage;
  if (stage > 1) [p.state.mate] = p.state.bots(1);
  p.open();
  return p;
}

test('a team is formed with an invited robot, given a leader, and left', () => {
  const p = teams(1);
  const hall = LayGroupRaceInfo.getMe();
  // The spy lets the real box open and merely records it, so confirm can reach the button of the
  // latest one.
  const ask = vi.spyOn(TipBox, 'STip');
  const confirm = () => {
    p.step(500);
    p.tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
    p.step(500);
  };
  expect([p.ui.boxOther.visible, p.ui.btnMyRace.visible, p.ui.btnMatch.visible]).toEqual([false, true, false]);
  p.tap(p.ui.btnMyRace);
  p.slowly(() => {
    p.tap(hall.ui.btnRefresh);
    p.step(600);
    p.tap(hall.ui.listTeam.cell(0)?.ui.btnInvite); // others may be there any moment: whom would he invite?
  });
  // Had the invitation gone through and been accepted, the hall would have closed, as it does
  // further down.
  expect(hall.isOpen).toBe(true);
  p.step(2000);
  // Six players come first and two robots after them, so cell 7 is a robot, who accepts without
  // fail.
  hall.ui.listTeam.scrollTo(7);
  p.step(500);
  p.tap(hall.ui.listTeam.cell(7)?.ui.btnInvite);
  p.step(500);
  expect([p.ui.boxOther.visible, p.ui.btnMyRace.visible, hall.isOpen]).toEqual([true, false, false]);
  p.tap(p.ui.boxOther.ui.btnOption);
  confirm();
  expect([p.state.leads, p.ui.boxOther.ui.btnOption.visible]).toEqual([false, false]);
  p.tap(p.ui.boxMy.ui.btnOption);
  confirm();
  // The player left of his own accord, so he is not told that somebody has left.
  expect([p.ui.boxOther.visible, p.lines.some((line) => line.includes('离开队伍'))]).toEqual([false, false]);
});

test('what the mate does is seen: he begins the fight, he leaves, and others invite the player', () => {
  const p = teams(2);
  const [match, order, hall] = [LayGroupRaceMatch.getMe(), LayGroupRaceOrder.getMe(), LayGroupRaceInfo.getMe()];
  const fight = vi.fn();
  fake('s_TeamJJCField', { fight });
  const lock = () => {
    p.tap(p.ui.btnMatch);
    p.step(2000);
    p.tap(match.ui.btnSure);
  };
  lock();
  // Reading empties the log, so that the check below covers only what is sent from here on.
  p.sent();
  // The result arrives although the player has not asked for the fight, as when the mate begins
  // it.
  p.push('31.150', { teamId: 1, bEnd: true, result: {} });
  // Forty seconds go well past the 30 of the line-up's countdown, which must not send a request of
  // its own any more.
  for (let s = 0; s < 40; s++) p.step(1000);
  expect([order.isOpen, order.waits, fight.mock.calls.length, p.sent().filter(([cmd]) => cmd === '31.140')]).toEqual([false, false, 1, []]);
  // The pushed result never ran through the server's match, so order and offer are still there.
  // Left in place, the next tap would bring back the old line-up instead of an offer.
  p.state.order = p.state.offer = undefined;
  p.tap(p.ui.btnMatch);
  const { m_Data } = p.mgr;
  p.push('31.141', { ...m_Data!, otherInfo: null });
  p.step(500);
  expect([match.isOpen, match.waits, p.lines.at(-1)]).toEqual([false, false, expect.stringMatching(/.+已离开队伍$/)]);
  p.tap(p.ui.btnMyRace);
  hall.ui.tabType.selectedIndex = 1;
  const shown = () => hall.ui.listInvite.array.length;
  const before = shown();
  p.push('31.156', { inv: 1, invites: [m_Data!.myInfo!, m_Data!.myInfo!, m_Data!.myInfo!] });
  p.step(500);
  expect([before, shown(), CRedDot.tipType('RedEm_GroupRace3')]).toEqual([0, 3, true]);
  // This copy was taken before the mate left, so it still names him.
  p.push('31.141', m_Data!);
  expect(CRedDot.tipType('RedEm_GroupRace3')).toBe(false); // his team is complete
});

test('whom the player refuses does not ask again on that day', () => {
  const p = teams(1);
  const hall = LayGroupRaceInfo.getMe();
  // The server lets nobody be invited below level 52.
  p.player.set(WealthDefine.WT_DENGJI, 90);
  p.enter();
  const answer = (button: 'btnRefuse' | 'btnArgee') => {
    p.tap(p.ui.btnMyRace);
    hall.ui.tabType.selectedIndex = 1;
    p.step(500);
    const asked = hall.ui.listInvite.array.length;
    p.tap(hall.ui.listInvite.cell(0)?.ui[button]);
    p.step(500);
    return asked;
  };
  // Taken before the first refusal, which replaces the server's list.
  const [, second] = p.state.invites;
  expect([answer('btnRefuse'), p.state.invites, p.state.mate]).toEqual([2, [second], undefined]);
  expect([answer('btnArgee'), p.state.mate]).toEqual([1, second]);
  // The server has already drawn today's inviters, so when the page opens again it sends these two
  // robots rather than new people.
  p.state.mate = undefined;
  p.state.invites = p.state.bots(2);
  p.mgr.TurnOff();
  p.open();
  p.tap(p.ui.btnMyRace);
  hall.ui.tabType.selectedIndex = 1;
  p.tap(hall.ui.btnRefuseAll);
  p.step(500);
  expect([p.state.invites, p.state.mate, CRedDot.tipType('RedEm_GroupRace3')]).toEqual([[], undefined, false]);
});

test('a match tells who leads, how strong all are together, who has fought, and how long each fight was', () => {
  const p = teams(2);
  const side = (onlyId: number, scoreVal: number, more = {}) => ({ onlyId, szname: `s1.${onlyId}`, scoreVal, ...more });
  // The second member is the initiator, so the team goes by his name, without the server's prefix,
  // and its strength is 100 + 200 = 300.
  const leftInfos = [side(1, 100), side(2, 200, { initiator: true })];
  // 330 points lie between 250 and 500, which is the second tier. The numbers 6 and 4 have to come
  // back in the request for the details.
  p.push('31.144', { infos: [{ playVal: 330, teamId: 6, nIndex: 4, leftInfos, rightInfos: [side(3, 50, { bWin: true })] }] });
  p.step(500);
  const record = LayGroupRaceRec.getMe().ui.listRecs.cell(0)?.ui;
  expect([record?.labLeft.text, record?.labRight.text, record?.labPoint.text]).toEqual(['2 战力：300', '3 战力：50', '积分：330 白银']);
  const stamps = [record?.box1, record?.box2, record?.box4].map((box) => box?.ui.res1.visible && box.ui.res1.text);
  expect(stamps).toEqual(['败', false, '胜']); // the second one had nobody left to fight
  p.sent();
  p.tap(record?.btnStatistics);
  expect(p.sent()).toEqual([['31.140', { eType: 12, parm1: 6, parm2: 4 }]]);
  p.push('31.145', { infos: [12, 7].map((roundVal) => ({ roundVal, leftInfo: { name: '关平', racerank: 3 } })) });
  p.step(500);
  const fights = LayGroupRaceDetail.getMe()
    .ui.listVideo.cells.slice(0, 2)
    .map(({ ui }) => [ui.round.text, ui.boxLeft.ui.cp.text]);
  expect(fights).toEqual([
    ['第1场 12回合', '战力：0 竞技场第3名'],
    ['第2场 7回合', '战力：0 竞技场第3名'],
  ]);
});

test('a robot is known by his server as well as by his number', () => {
  const p = teams(1);
  // The sample robots have negative ids, so the negated one below is positive and counts as a
  // robot only through its server of -1. The same number on server 1 is a player and shows the
  // name sent with it.
  const { id: onlyId, name } = rows(TplTeamArenaRobot)[0]!;
  p.tap(p.ui.btnRank);
  p.settle();
  p.push('31.143', { rankInfo: [{ onlyId }, { onlyId: -onlyId, svrPlantId: -1 }, { onlyId: -onlyId, svrPlantId: 1, szName: '关平' }] });
  p.step();
  expect([0, 1, 2].map((n) => RankWindow.getMe().ui.listRank.cell(n)?.ui.name.text)).toEqual([name, name, '关平']);
});

test('an invitation has its dot only while the hall is open', () => {
  const p = teams(1);
  p.player.set(WealthDefine.WT_DENGJI, 90);
  p.enter();
  // The closed stage stands between the two open ones, so the dot has to go out and also come
  // back. The page is closed and opened each time to fetch the new state.
  const dots = [1, 0, 2].map((stage) => {
    Object.assign(p.state, { stage, invites: p.state.bots(1) });
    p.mgr.TurnOff();
    p.step(500);
    p.open();
    return [p.ui.btnMyRace.visible, CRedDot.tipType('RedEm_GroupRace2')];
  });
  expect(dots).toEqual([true, false, true].map((open) => [open, open]));
});

test('an offer goes on with the time that is left, and lapses unseen for another to come', () => {
  const p = teams(2);
  const match = LayGroupRaceMatch.getMe();
  p.tap(p.ui.btnMatch);
  p.step(1600);
  expect(match.ui.labTime.text).toMatch(/^(59|60)秒$/);
  for (let s = 0; s < 20; s++) p.step(1000);
  match.TurnOff();
  p.tap(p.ui.btnMatch);
  p.step(500);
  // About 22 of the 60 seconds are gone, so some 38 must be left; a new offer would show nearly 60
  // again.
  expect(Number.parseInt(match.ui.labTime.text, 10)).toBeLessThan(41);
  match.TurnOff();
  // With these fifty seconds the offer is past its 60 while its window is closed.
  for (let s = 0; s < 50; s++) p.step(1000);
  expect(match.waits).toBe(false);
  p.tap(p.ui.btnMatch);
  expect(match.waits).toBe(true);
  p.step(2000);
  p.slowly(() => {
    p.tap(match.ui.btnMatch);
    p.step(500);
    expect(match.ui.btnSure.disabled).toBe(true); // nobody takes a team that he has not seen
  });
});

test('the order is changed by dragging; closed windows do not stop the fight, whose series leads to one result; the dot goes out with the last one', () => {
  const b = campaign();
  const server = b.state.me.of(teamServer);
  const page = MgrGroupRace.getMe();
  const match = LayGroupRaceMatch.getMe();
  const order = LayGroupRaceOrder.getMe();
  makeAll();
  b.push('2.47');
  fake('s_FOpen', open);
  // Every fight is won, so the series ends after two.
  b.state.me.of(fights).won = true;
  // With one match already played, the one fought here makes two, just enough for the first chest.
  Object.assign(server, { stage: 2, played: 1, mate: server.bots(1)[0] });
  // Leaves a single attempt, so that the dot is lit before the match and must be out after it.
  while (server.tries.left > 1) server.tries.use(b.state.me.now);
  page.TurnOn();
  b.settle();
  expect(CRedDot.tipType('CS_TEAMS')).toBe(true);
  b.tap(page.ui.btnMatch);
  b.run(2500);
  b.tap(match.ui.btnSure);
  const names = () => [order.ui.box1, order.ui.box2, order.ui.box3].map(({ ui }) => ui.name.text);
  const before = names();
  const captains = [order.ui.boxCaptain1, order.ui.boxCaptain2].map(({ ui }) => [ui.labName.text, ui.labRank.text]);
  expect(captains).toEqual([
    ['主公', '我方队长 300分'],
    [expect.stringMatching(/./), expect.stringMatching(/^对手队长 \d+分$/)],
  ]);
  const [x, y] = order.ui.box1.toStage(100, 100);
  b.finger.down(x, y);
  b.finger.move(x, y + 50);
  b.finger.move(x, y + 270);
  b.finger.up();
  b.settle();
  // Dragging the first box down by 270 puts it in second place, and the third stays where it was.
  expect(names()).toEqual([before[1], before[0], before[2]]);
  order.TurnOff();
  // Longer than the 30 seconds of the countdown, which goes on although its window has been
  // closed.
  b.run(31_000, 500);
  const field = GlobalRef.s_TeamJJCField!;
  expect([field.isOpen, page.isOpen]).toEqual([true, false]);
  field.CheckPlayEnd();
  b.settle();
  // The first of the two fights has ended, and the result must wait for the second.
  expect(LayGroupRaceRwd.getMe().isOpen).toBe(false);
  field.CheckPlayEnd();
  b.settle();
  // From the 300 at the start, one won match brings 30, not 30 for each fight.
  expect([LayGroupRaceRwd.getMe().ui.labCurPoitns.text, page.isOpen, server.points]).toEqual(['330', true, 330]);
  expect(CRedDot.tipType('CS_TEAMS')).toBe(false);
  b.run(500);
  b.tap(LayGroupRaceRwd.getMe().ui.btnStatistics);
  expect(GlobalRef.MgrFightStatic?.ui.listBattle.array.length).toBe(2);
  GlobalRef.MgrFightStatic?.TurnOff();
  LayGroupRaceRwd.getMe().TurnOff();
  b.run(500);
  b.tap(page.ui.listRwd.cell(0)?.ui.btnRwd);
  expect(server.claimed).toBe(2); // a bit for each chest, by its number
});
test('nobody meets one of his own team', () => {
  const p = play(MgrGroupRace.getMe, teamServer);
  const id = ({ person, bot }: (typeof p.state.team)[number]) => person?.onlyId ?? bot?.id;
  // Goes through players and robots alike, since both can be mates and both can turn up as
  // opponents. The mate is set before meet, which reads the team to know whom to leave out.
  for (const mate of p.state.recommended) {
    p.state.mate = mate;
    const foes = p.state.meet().map(id);
    expect([new Set(foes).size, p.state.team.filter((one) => foes.includes(id(one)))]).toEqual([3, []]);
  }
});
