import { expect, test, vi } from 'vitest';
import { HeroPicker, PlatformInterface } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { campaign } from '#test/campaign';
import { play } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { Report } from '../Report.ts';
import './index.ts';
import { Battle } from './Battle.ts';
import { flags } from './flags.stand.ts';
import { getValidMoves, type Spot } from './grid.ts';
import { MgrFightFlag } from './MgrFightFlag.ts';
import { MgrFlagChat } from './MgrFlagChat.ts';
import { MgrFlagIdea } from './MgrFlagIdea.ts';
import { MgrFlagMap } from './MgrFlagMap.ts';
import { MgrFlagTeam } from './MgrFlagTeam.ts';
import { BOARD } from './rules.ts';

/**
 * Sorted as text, so the tests do not depend on the order in which places are found.
 */
const cells = (spots: readonly Spot[]) => spots.map(({ x, y }) => `${x},${y}`).sort();
// The last case has a shape of two by two at the upper edge: one step touches the two cells to its
// left and the two below. Nothing lies above row 0, and the right edge adds none either. The
// starting cells are never part of the result.
test.each([
  ['nowhere', [0, 0, 1, 1], 0, []],
  ['from the corner', [0, 0, 1, 1], 1, ['0,1', '1,0']],
  ['two steps', [0, 0, 1, 1], 2, ['0,1', '0,2', '1,0', '1,1', '2,0']],
  ['a large one at the edge', [19, 0, 2, 2], 1, ['18,0', '18,1', '19,2', '20,2']],
] as const)('a vehicle reaches: %s', (_, [x, y, width, height], most, reached) => {
  expect(cells(getValidMoves({ x, y, width, height }, most, BOARD))).toEqual(reached);
});

/**
 * Three heroes are strong enough, and one at level 29 is just below the bound, so that the
 * picker's filter has something to leave out.
 */
function inTheHall() {
  const p = play(MgrFightFlag.getMe, flags);
  for (const sign of [1001, 1003, 2003]) p.player.recruit(heroId(sign, 5), { lev: 60 });
  p.player.recruit(heroId(1004, 5), { lev: 29 });
  p.sync();
  p.open();
  // Empties the record, so later checks see just what was sent after the opening.
  p.sent();
  const run = (ms: number) => {
    for (let t = 0; t < ms; t += 500) p.step(500);
    p.sync();
    p.settle();
  };
  return { ...p, run };
}
test('whoever looks for somebody as the link breaks finds him when it is back, and all players when he looks again', () => {
  const p = inTheHall();
  const hall = MgrFlagTeam.getMe();
  const found = () => hall.ui.listTeam.array.map(({ who }) => who.strname);
  p.tap(p.ui.btnTeam);
  const all = found();
  // Just the part behind the point is typed, because a name with a point in it is refused by the
  // search.
  hall.ui.inputName.text = all[3]!.split('.')[1]!;
  // The search is tapped while the link is down, so it must be sent once more afterwards.
  p.cut(() => p.tap(hall.ui.btnAdd));
  p.settle();
  expect(found()).toEqual([all[3]]);
  hall.TurnOff();
  p.run(500);
  p.tap(p.ui.btnTeam);
  // A second break after reopening shows that the old search is not repeated: Opened has replaced
  // it.
  p.cut(() => {});
  p.settle();
  expect(found()).toEqual(all);
});
test('from the hall into a battle, and out of it with a score', () => {
  const p = inTheHall();
  const { ui } = p;
  const picker = HeroPicker.getMe();
  const hall = MgrFlagTeam.getMe();
  const field = MgrFlagMap.getMe();
  const idea = MgrFlagIdea.getMe();
  p.tap(ui.btnMatches);
  expect([p.lines.at(-1), ui.btnMatches.label]).toEqual(['请先为战车派出英雄', '开始匹配']);
  p.tap(ui.listTeam.cell(0)?.ui.myCard);
  // Three of the four heroes: the one at level 29 is missing.
  expect(picker.ui.listCard.array.length).toBe(3);
  p.tap(picker.ui.listCard.cell(0));
  p.tap(picker.ui.btnSure);
  expect(ui.listTeam.cell(0)?.ui.imgNull.visible).toBe(false);
  p.run(500);
  p.tap(ui.listTeam.cell(1)?.ui.myCard);
  // The hero of the first vehicle is picked for the second, which must be refused with a reason.
  p.tap(picker.ui.listCard.cells.find(({ dataSource }) => dataSource?.held));
  expect(p.lines.at(-1)).toBe('已上阵');
  picker.TurnOff();
  p.run(500);

  p.tap(ui.btnTeam);
  const [, friend] = p.state.inviters;
  p.tap(hall.ui.tabType.items[1]);
  p.tap(hall.ui.listRequest.cell(0)?.ui.btnReject);
  expect([p.state.inviters, p.state.mates]).toEqual([[friend], []]);
  p.tap(hall.ui.listRequest.cell(0)?.ui.btnAgree);
  expect([p.state.inviters, p.state.mates]).toEqual([[], [friend]]);
  p.tap(hall.ui.tabType.items[0]);
  p.tap(hall.ui.btnOut);
  expect(p.state.mates).toEqual([]);
  p.tap(hall.ui.listTeam.cell(0)?.ui.btnRequest);
  const invited = () => hall.ui.listTeam.cell(0)?.ui.btnRequest.label;
  expect(invited()).toBe('已邀请');
  // Longer than the two seconds after which an invited player joins.
  p.run(3000);
  expect([invited(), ui.listTeamMate.array.filter(({ who }) => who).length]).toEqual(['已入队', 2]);
  hall.TurnOff();
  p.run(500);
  p.tap(ui.btnTeam); // as often as he likes
  expect([hall.isOpen, p.lines.includes('网络不稳定，请稍候')]).toEqual([true, false]);
  hall.TurnOff();
  p.run(500);
  p.tap(ui.listTeam.cell(2)?.ui.btnTactics);
  const mate = () => idea.ui.ListTeam.cell(0)?.ui;
  // With two members, vehicle 3 falls to the player, (3 - 1) % 2 being 0, so he may hand it over.
  p.tap(mate()?.btnAppoint);
  p.run(500);
  expect([mate()?.leaderImg.visible, mate()?.btnAppoint.visible, ui.listTeam.cell(2)?.ui.leaderImg.visible]).toEqual([true, false, false]);
  p.tap(idea.ui.Btn1);
  p.tap(idea.ui.btnSave);
  // Vehicle 3 keeps a plan although the mate now commands it; command and plan are stored apart.
  expect([idea.isOpen, ...p.state.plans]).toEqual([false, [3, 1]]);
  p.run(500);

  p.tap(ui.btnMatches);
  expect([ui.btnMatches.label, ui.labtime.visible]).toEqual(['取消匹配', true]);
  // More than the five seconds that finding a match takes.
  p.run(6000);
  expect([ui.btnMatches.visible, ui.btnDeploy.visible, ui.labtime1.text]).toEqual([false, true, '01分00秒']);
  expect(p.lines.at(-1)).toBe('夺旗匹配成功，请准备'); // wherever he waits
  p.tap(ui.btnDeploy);
  expect([ui.btnDeploy.label, ui.btnDeploy.disabled]).toEqual(['已准备', true]);
  // More than the three seconds that the mates need after the player is ready.
  p.run(4000);
  expect([field.isOpen, Battle.getMe().vehicles.size, field.ui.ListRed.array.length]).toEqual([true, 12, 3]);
  // The command given away in the hall must hold in the battle too.
  expect(Battle.getMe().vehicles.get(3)?.commanderonlyid).toBe(p.state.mates[0]?.onlyId);

  const own = [...Battle.getMe().vehicles.values()].find(({ commanderonlyid }) => commanderonlyid === p.state.me.who.onlyId)!;
  const [before] = [p.state.room!.cars[0]!];
  // A vehicle rests six seconds after a move, so after seven the player's may go again.
  p.step(7000);
  p.sent();
  // Half a cell is added to hit the middle; down counts rows below the vehicle.
  const tapCell = ({ curposx, curposy }: typeof own, down = 0) => {
    const side = field.ui.listBoard.cellWidth;
    p.finger.down(...field.ui.imgScrollBg4.toStage(side * (curposx + 0.5), side * (curposy + down + 0.5)));
    p.finger.up();
    p.step(500);
  };
  // The first tap picks the vehicle, the second names the place.
  tapCell(own);
  tapCell(own, 1);
  expect(p.sent()).toMatchObject([['31.53', { opttype: 0, param1: 1, param2: own.curposx, param3: own.curposy + 1 }]]);
  expect([before.x, before.y]).toEqual([own.curposx, own.curposy + 1]);
  expect(field.ui.btnAuto.label).toBe('改为自动');
  p.tap(field.ui.btnAuto);
  // The move had set obeys to a time ahead; automatic mode must bring it back to 0.
  expect([p.sent(), before.obeys]).toMatchObject([[['31.53', { opttype: 1, param1: 1, param2: 1 }]], 0]);
  const ally = Battle.getMe().vehicles.get(3)!;
  tapCell(ally);
  tapCell(ally, 2);
  expect(p.state.room!.cars[2]!.asked).toMatchObject({ x: ally.curposx, y: ally.curposy + 2 });
  // The words count places from 1, the data from 0: two rows below means curposy + 3.
  expect(p.lines.at(-1)).toContain(`前往（${ally.curposx + 1}，${ally.curposy + 3}）待命`);
  const team = p.state.whole();
  // The same team with another leader: tapping a mate's vehicle must now send nothing.
  p.push('31.50', { ...team, teaminfo: { ...team.teaminfo, leaderonlyid: ally.commanderonlyid } });
  p.sent();
  tapCell(Battle.getMe().vehicles.get(3)!);
  tapCell(ally, 1);
  expect(p.sent()).toEqual([]); // only the leader gives orders
  p.state.room!.log.push({ combattime: p.state.me.now, fightrecord: 1, winside: 1 });
  // The log is asked for while the link is down and must still arrive.
  p.cut(() => p.tap(field.ui.btnLog));
  p.settle();
  expect(Report.getMe().ui.listRec.array.length).toBe(1);
  Report.getMe().TurnOff();
  Battle.getMe().runs = false; // as after a reload
  field.TurnOff();
  // Hearing that a battle is on must be enough to open the field and fetch all twelve vehicles
  // again.
  p.push('31.52', { curCombatInfo: { matchPeriod: 3 } });
  p.settle();
  expect([field.isOpen, Battle.getMe().vehicles.size]).toEqual([true, 12]);
  field.TurnOff();
  p.cut(() => {});
  p.settle();
  expect([field.isOpen, Battle.getMe().vehicles.size]).toEqual([false, 12]); // he had turned to something else
  // 260 seconds in all, more than the 240 that a battle lasts.
  for (let n = 0; n < 20; n++) p.run(13_000);
  p.sync();
  p.settle();
  expect([field.isOpen, p.mgr.isOpen, ui.btnMatches.visible]).toEqual([false, true, true]);
  expect(p.state.score).toBeGreaterThan(0);
});

test.each(['is shown', 'was asked for'])('a battle that begins while another fight %s keeps the player when that one ends', (when) => {
  const b = campaign();
  const field = MgrFlagMap.getMe();
  makeAll();
  // Starts the battle on the server without the hall, so that its timing against the other fight
  // can be chosen.
  const begin = () => {
    b.run(500);
    b.state.me.of(flags).fight();
    b.run(500);
  };
  b.slowly(() => {
    b.tap(b.hud.ui.btnChlg);
    if (when === 'was asked for') begin();
  });
  if (when === 'is shown') begin();
  b.settle();
  b.field.CheckPlayEnd();
  b.settle();
  b.run(500);
  expect([field.isOpen, b.field.isOpen, MgrFightFlag.getMe().isOpen]).toEqual([true, false, true]); // what is won comes over that
});

test('the time to get ready also passes while the page lies in the background', () => {
  const p = inTheHall();
  // Of the minute to get ready, forty seconds pass unseen; 19 or 20 remain, depending on where the
  // second turns.
  p.away(40_000, () => p.push('31.52', { curCombatInfo: { matchPeriod: 2 } }));
  p.settle();
  expect(p.ui.labtime1.text).toMatch(/^00分(19|20)秒/);
});

test('what is said in a battle stays there; a refused line can be said again', () => {
  const p = inTheHall();
  const chat = MgrFlagChat.getMe();
  const say = (words: string) => {
    chat.ui.inputWords.text = words;
    p.tap(chat.ui.btnSend);
  };
  p.push('2.9', { btChatType: 2, dwSrcOnlyId: 7, szName: 's1.关平', szChatMsg: '早' });
  // Before a battle there is no talk to belong to, so the line is dropped.
  expect(chat.MsgArr.flat()).toEqual([]);
  p.state.fight();
  p.settle();
  MgrFlagMap.getMe().TurnOff();
  p.run(500);
  p.open(() => chat.TurnOn());
  expect(chat.ui.boxSend.visible).toBe(false);
  chat.ui.tabType.selectedIndex = 2;
  p.sent();
  const verdicts: (() => void)[] = [];
  const judge = vi.spyOn(PlatformInterface.getMe(), 'CheckForbidStr');
  // The check of the words is held back, so the second tap comes before the first verdict. Both
  // verdicts then allow the line, yet it may go out just once.
  judge.mockImplementation((text, then) => void verdicts.push(() => then(false, text)));
  for (const _ of [1, 2]) say('守');
  judge.mockRestore();
  for (const tell of verdicts) tell();
  expect(p.sent().length).toBe(1);
  say('<攻>'.repeat(20));
  const [[, line]] = p.sent() as [[string, { btChatType: number; szChatMsg: string }]];
  // Sixty signs are typed and 37 sent, counting each escaped bracket as one.
  expect([line.btChatType, line.szChatMsg.replace(/&[lg]t;/g, '.').length, chat.ui.inputWords.text]).toEqual([2, 37, '']);
  p.push('2.9', { btChatType: 2, dwSrcOnlyId: 7, szName: '平'.repeat(999), szChatMsg: '&lt;'.repeat(9999) }); // whatever a client sends
  // Escapes are undone before the cut, so fifty whole brackets remain; the name is cut to fourteen
  // signs.
  expect(String(chat.MsgArr[2]?.at(-1))).toBe(`${'平'.repeat(14)}：${'<'.repeat(50)}`);
  p.push('2.9', { btChatType: 2, dwSrcOnlyId: 7, szName: 's1.关平', szChatMsg: '&lt;好&gt;' });
  expect(String(chat.MsgArr[2]?.at(-1))).toBe('关平：<好>');
  // The server refuses the line, so the words must return to the box of the tab they were written
  // for, and of no other.
  p.push('2.6', { maincmd: 2, subcmd: 9, code: 1 });
  const written = [2, 3, 2].map((tab) => {
    chat.ui.tabType.selectedIndex = tab;
    return chat.ui.inputWords.text;
  });
  expect(written).toEqual(['<攻>'.repeat(20), '', '<攻>'.repeat(20)]); // all are not told what is for the team
  p.push('2.47'); // the link was lost
  p.run(500);
  // A lost link neither closes the chat nor empties it; the end of the battle, below, does both.
  expect([chat.isOpen, String(chat.MsgArr[2]?.at(-1))]).toEqual([true, '关平：<好>']);
  p.push('2.9', { btChatType: 3, szChatMsg: '背包已满' }); // a notice of the system, for whom nobody speaks
  expect(chat.MsgArr[3]).toEqual([]);
  p.push('31.52', { synctype: 4 }); // it has ended while the player was away
  expect([chat.takes({ btChatType: 3, dwSrcOnlyId: 7 }), chat.isOpen, chat.MsgArr.flat()]).toEqual([false, false, []]);
});
