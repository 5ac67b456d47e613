/*
 * Plays the windows that show other players, their heroes and the report on them against a server
 * that runs within the test. Most tests open a window through a message or an action, let time
 * pass with step or settle, and then compare what the window shows with the state of that server.
 * The report tests replace device.request, so they decide themselves when and how a report is
 * answered. Messages shown to the player gather in p.lines, and p.sent() tells what went out.
 */
import { expect, test, vi } from 'vitest';
import type { stSimpleDisplayInfo } from '#gen/net';
import { TblCard, TblMonster, TplArenaRobot } from '#gen/tables';
import { ActionID, device, GameAction, raise, row, send } from '#kit';
import { sample } from '#stand/pack';
import { displayOf, people } from '#stand/people';
import { player } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';
import { TipReport } from './TipReport.ts';

/**
 * Names of the visible buttons, in the order of this array and not of the screen.
 */
const shownButtons = ({ ui }: LayObserv) =>
  (['btnAdd', 'btnPriChat', 'btnBlock', 'btnCha', 'btnCopy'] as const).filter((name) => ui[name].visible);

test('whoever is asked about shows his line-up; a tap on a hero tells all about him', () => {
  const p = play(LayObserv.getMe, people);
  const [first] = p.state.neighbours;
  p.open(() => send('2.16', { onlyId: first!.onlyId }));
  const { ui } = p;
  // The name on the server starts with its zone, as in "s1.", which the window leaves out; hence
  // slice(3).
  expect([ui.labName.text, ui.labID.text, ui.listCard.array.length]).toEqual([first!.name.slice(3), String(first!.onlyId), 6]);
  expect(shownButtons(p.mgr)).toEqual(['btnAdd', 'btnBlock', 'btnCha', 'btnCopy']);
  p.tap(ui.listCard.cell(0));
  const hero = MgrCardInfo.getMe().ui;
  expect([Number(hero.labCP.text) > 0, hero.boxEquips.shown(), hero.boxFate.shown()]).toEqual([true, true, false]);
  p.tap(hero.btnAttr);
  expect([hero.btnAttr.label, hero.listAttr.array.length > 4]).toEqual(['基础属性', true]);
});

// A hero's window is open while both answers are under way. Closing it before they arrive means
// that the player has moved on, so neither answer may open the line-up.
test('whoever has asked about two players and left by then is shown neither', () => {
  const p = play(LayObserv.getMe, people);
  const hero = MgrCardInfo.getMe();
  hero.OpenCardLay({ tpl: row(TblCard, heroId(1001, 5))! });
  p.slowly(() => {
    for (const { onlyId } of p.state.neighbours.slice(0, 2)) {
      raise('looksAtPlayer', onlyId);
      send('2.16', { onlyId });
    }
  });
  hero.TurnOff();
  p.settle();
  expect(p.mgr.isOpen).toBe(false);
});

test('whoever asks about somebody once more, from another window, gets to see him though the first answer never came', () => {
  const p = play(LayObserv.getMe, people);
  const [who] = p.state.neighbours;
  const hero = MgrCardInfo.getMe();
  hero.OpenCardLay({ tpl: row(TblCard, heroId(1001, 5))! });
  // Announces the look but sends no request, so this one stays without an answer. The second
  // announcement, made after the hero's window was closed, must count all the same.
  raise('looksAtPlayer', who!.onlyId);
  hero.TurnOff();
  raise('looksAtPlayer', who!.onlyId);
  send('2.16', { onlyId: who!.onlyId });
  p.settle();
  expect(p.mgr.isOpen).toBe(true);
});

test('a shared hero opens for everybody, in a line-up or not, until he is gone', () => {
  const p = play(LayObserv.getMe, people);
  const other = p.meet('关兴');
  const his = other.me.of(player);
  // Seven heroes for a line-up of six: the one at level 1 is left out beside six at level 50,
  // which makes heroes[0] the idle one.
  for (const sign of [1001, 1002, 2001, 2007, 2008, 2009, 3001]) his.recruit(heroId(sign, 5), { lev: sign === 1001 ? 1 : 50 });
  const idle = his.heroes[0]!;
  const look = () => {
    // The value is the owner's id and the hero's own id, joined by an underscore.
    GameAction.doAction(ActionID.SharedHero, { value: `${other.me.who.onlyId}_${idle.cardonlyid}` });
    p.settle();
  };
  look();
  // The first value proves that the hero is really missing from the line-up, so his window cannot
  // have been filled from there.
  expect([other.me.of(people).self.heroes.some(({ cardid }) => cardid === idle.cardid), MgrCardInfo.getMe().ui.labName.text]).toEqual([
    false,
    row(TblCard, idle.cardid)!.name,
  ]);
  his.dismiss([idle.cardonlyid]);
  p.step(1000);
  look();
  GameAction.doAction(ActionID.SharedHero, { value: `${other.me.who.onlyId}` }); // a link that somebody made up
  p.settle();
  // One line for the dismissed hero and one for the link without a hero's id. Taking them out with
  // splice lets the end of the test expect an empty list.
  expect(p.lines.splice(0)).toEqual(['对方已没有该英雄', '对方已没有该英雄']);
  const ShowCardLay = vi.fn();
  fake('MgrHeroLay', { ShowCardLay });
  p.player.recruit(heroId(1001, 5));
  p.settle();
  const [{ cardonlyid } = { cardonlyid: 0 }] = p.player.heroes;
  // A link to the player's own hero leads to his usual hero window, which is replaced here to
  // catch the call.
  GameAction.doAction(ActionID.SharedHero, { value: `${p.state.me.who.onlyId}_${cardonlyid}` });
  p.settle();
  expect([ShowCardLay.mock.lastCall?.[0].OnlyID, p.lines]).toEqual([cardonlyid, []]);
});

test('what was written and ticked in a report goes along, wherever the list was scrolled to, and whatever became of the link since', async () => {
  const p = play(LayObserv.getMe, people);
  const report = TipReport.getIns();
  const said = Array.from({ length: 10 }, (_, n) => ({ szChatMsg: `第${n}句`, btChatType: 3 }));
  const request = vi.fn<typeof device.request>().mockResolvedValue('');
  device.request = request;
  fake('s_ChatMgr', { getPlayerMsg: () => said });
  p.open(() => send('2.16', { onlyId: p.state.neighbours[1]!.onlyId }));
  p.tap(p.ui.btnReport);
  p.step(300);
  const { ui } = report;
  p.tap(ui.chk1);
  p.tap(ui.listSupport.cell(1)?.ui.chk);
  // Scrolling to the end between the two ticks makes the list draw other lines into its cells; the
  // first tick must outlast that.
  ui.listSupport.scrollTo(9);
  p.step(300);
  p.tap(ui.listSupport.cell(8)?.ui.chk);
  ui.iptDesc.text = '刷屏';
  // The link breaks and comes back with the window still open; ticks, text and reason have to
  // survive it.
  p.cut(() => {});
  p.settle();
  await report.report();
  // Lines are counted from 0, so cells 1 and 8 are the first and eighth sentence by name. The
  // reason is the label of chk1 with a bar after it.
  expect(JSON.parse(String(request.mock.lastCall?.[1]?.data))).toMatchObject({
    reason: '发布广告|',
    desc: '刷屏',
    proof: ['第1句', '第8句'],
  });
});

test('while one report is on its way another one can be written, which stays open', async () => {
  const p = play(LayObserv.getMe, people);
  const report = TipReport.getIns();
  const answers: (() => void)[] = [];
  fake('s_ChatMgr', { getPlayerMsg: () => [] });
  // Each request stays open until the test calls its entry in answers.
  device.request = () => new Promise((done) => answers.push(() => done('')));
  const [first, second] = p.state.neighbours.map((who) => displayOf(who).simpleinfo as stSimpleDisplayInfo);
  const write = (who: stSimpleDisplayInfo) => {
    report.open(who);
    p.step(300);
    p.tap(report.ui.chk1);
    return report.report();
  };
  const one = write(first!);
  report.TurnOff();
  const two = write(second!);
  // The second report goes out while the first is still waiting, since the mark that holds back a
  // repeat is kept for each player apart.
  expect(answers.length).toBe(2);
  // The first answer arrives while the window shows the second player, so it must not close it;
  // the second answer does.
  answers[0]?.();
  await one;
  expect(report.isOpen).toBe(true);
  answers[1]?.();
  await two;
  expect(report.isOpen).toBe(false);
});

test('a robot is known by his row: nobody is asked about him, and nothing can be done to him', () => {
  sample(TplArenaRobot, { id: 7, name: '黄巾兵', lev: 12, fightscore: 800, card: '1000007_4|1000007_1' });
  sample(TblMonster, { id: 1000007, name: '黄巾力士', cp: 321, attrs: '1_10|2_5', superSkill: '0', rune: '0', fate: '0', equip: '0' });
  const p = play(LayObserv.getMe, people);
  p.open(() => p.mgr.OpenLay({ botid: 7, name: '黄巾兵' }));
  // The empty list from p.sent() shows that the server was not asked: name and strength come from
  // the robot's row.
  expect([p.sent(), p.ui.labName.text, p.ui.labCP.text, shownButtons(p.mgr)]).toEqual([[], '黄巾兵', '800', []]);
  p.tap(p.ui.btnReport);
  expect(p.lines.at(-1)).toBe('无法举报该玩家');
  p.tap(p.ui.listCard.cell(1));
  const hero = MgrCardInfo.getMe();
  expect(hero.ui.labCP.text).toBe('321');
  // A hero opened from his table row alone has neither level nor strength, and what the robot's
  // hero showed before must be gone.
  hero.OpenCardLay({ tpl: row(TblCard, heroId(1001, 5))! });
  expect([hero.ui.labLev.text, hero.ui.labCP.shown()]).toEqual(['', false]);
});
