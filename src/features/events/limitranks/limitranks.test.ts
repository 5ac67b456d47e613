/*
 * Plays limited-time races from the list to the mail that pays them, with one race still ahead.
 * Tests that need windows enter through one helper, which fixes the starts of the races, opens the
 * list and lets it draw. From there they tap into a race, push server messages or let days pass,
 * and compare what the windows show with what the player has done. Deeds done on the server side
 * need a sync before the client shows them. The last test checks on its own how a place and a
 * score choose a prize.
 */
import { expect, test } from 'vitest';
import { CRedDot } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { mails } from '#stand/mails';
import { people } from '#stand/people';
import { boards } from '#stand/rankings';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { beginRaces, limitRanks } from './limitranks.stand.ts';
import { ManagerLimitRank } from './ManagerLimitRank.ts';
import { ManagerReceRank } from './ManagerReceRank.ts';
import { GetRwdRank } from './prizes.ts';
import { RepayRwdAct } from './RepayRwdAct.ts';

/**
 * The starts are fixed before play begins: at this moment board 33 has run for one day and board
 * 54 for two, while board 32 begins in two. The 900 ms leave time for at least one of the redraws
 * that come every 500 ms.
 */
function enter() {
  beginRaces(1_700_000_000_000);
  const p = play(ManagerReceRank.getMe, limitRanks);
  const race = ManagerLimitRank.getMe();
  p.open();
  p.step(900);
  return { p, race, list: () => p.ui.limitTimeRankList.cells.map(({ ui: k }) => k.labName.text + (k.dot.visible ? '!' : '')) };
}

test('races that run come first; the free pack of one lights its dot until it is taken', () => {
  const { p, race, list } = enter();
  expect([list(), CRedDot.tipType('RedEM_RACERANK')]).toEqual([['占卜排行!', '跨服神兵排行!', '招募排行'], true]);
  // The first two rows are the races that run. Each has a free pack of its own, so the dot of the
  // list goes out only after both are taken.
  for (const n of [0, 1]) {
    p.tap(p.ui.limitTimeRankList.cell(n));
    p.step(500);
    expect(race.ui.imgTipFreegift.visible).toBe(true);
    p.tap(race.ui.tabRank1.items[2]);
    p.tap(race.ui.listGift.cell(0)?.ui.buy);
    expect(race.ui.imgTipFreegift.visible).toBe(false);
    p.tap(race.ui.btnClose);
    p.step(500);
  }
  expect([list(), CRedDot.tipType('RedEM_RACERANK')]).toEqual([['占卜排行', '跨服神兵排行', '招募排行'], false]);
});
test('a race that ends closes with its packs, the list with the last one', () => {
  const { p, race } = enter();
  const [first = 0, second = 0] = p.ui.limitTimeRankList.array.map(({ tpl }) => tpl.mainID);
  const openNow = (...ids: number[]) => {
    // A push names all that is open under 46, so an id left out has ended.
    p.push('28.20', { mainid: 46, infos: ids.map((subid) => ({ subid, isopen: true })) });
    return [p.mgr.isOpen, race.isOpen];
  };
  p.tap(p.ui.limitTimeRankList.cell(0));
  p.step(500);
  // The calls build on each other. The race in sight survives the first, closes when only the
  // second race is left, and the list follows when nothing is.
  expect([openNow(first), openNow(second), openNow()]).toEqual([
    [true, true],
    [true, false],
    [false, false],
  ]);
});
test('an empty place says what it asks for', () => {
  const { p, race } = enter();
  p.tap(p.ui.limitTimeRankList.cell(0));
  p.step(500);
  // Board 33 belongs to the first race. The entry has no real holder, so its info takes the place
  // of name and score.
  p.push('16.2', { _type: 33, retmsgValid: true, info: [{ szName: '0', info: '积分达到300可登榜', rank: 1 }] });
  p.step(50);
  const place = race.ui.listRank.cell(0)?.ui;
  expect([place?.labName.visible, place?.labScore.visible, `${place?.htmlDesc.html}`]).toEqual([
    false,
    false,
    expect.stringContaining('积分达到300可登榜'),
  ]);
});
test('the own place tells what is won, and the score what comes back', () => {
  const { p, race } = enter();
  // 900 deeds at 10 points make 9000, far above the 600 others can have, which secures the first
  // place. A quarter of it, 2250, comes back.
  p.player.me.of(deeds).did(Deed.Artifact, 900);
  p.sync();
  p.tap(p.ui.limitTimeRankList.cell(1));
  p.step(500);
  expect([race.ui.myRankNum.text, race.ui.labMyScore.text]).toEqual(['1', '9000']);
  p.tap(race.ui.tabRank1.items[3]);
  p.step(500);
  expect(RepayRwdAct.getMe().ui.listRwds4.array).toEqual([{ id: 400101, cnt: 2250 }]);
});
test('once it is over, the place and what comes back are paid by mail', () => {
  const { p } = enter();
  p.player.me.of(deeds).did(Deed.Artifact, 900);
  const paid = () => p.player.me.of(mails).list.map(({ title, items }) => [title, items.map(({ id, cnt }) => `${id}×${cnt}`)]);
  // The race has run for two days and lasts 7, so after four more it is still on and nothing is
  // paid.
  p.nextDay(4);
  expect(paid()).toEqual([]);
  // The first round leads past the end and pays. The second shows that nothing is paid twice.
  for (const _ of [1, 2]) p.nextDay(2);
  expect(paid()).toEqual([
    ['跨服神兵排行奖励', ['701002×3000', '207012×50']],
    ['排行返利', ['400101×2250']],
  ]);
});
test('a race that is to come has no ranking yet, and counts from its beginning', () => {
  const { p } = enter();
  const { me } = p.player;
  const ranked = () => {
    const list: number[] = [];
    // Values of others are replaced by 0, so the second result tells whether the player himself
    // has a score.
    for (const one of me.of(people).ranked((person) => boards.get(32)?.(person, me) ?? 0)) list.push(one.person.isMe ? one.value : 0);
    return [list.length > 0, list.some(Boolean)];
  };
  // Done before the start and synced, so these 10 go into the baseline and count for nothing
  // later.
  me.of(deeds).did(Deed.Recruit, 10);
  p.sync();
  expect(ranked()).toEqual([false, false]);
  p.nextDay(3);
  expect(ranked()).toEqual([true, false]);
  me.of(deeds).did(Deed.Recruit, 10);
  expect(ranked()).toEqual([true, true]);
});
test('a place of the first three asks for a score', () => {
  const least = [300, 200, 100];
  // The result counts from 0 and the score must exceed the limit: 301 keeps the first prize, 300
  // falls to the second, 200 to the third.
  expect([301, 300, 200].map((score) => GetRwdRank(1, score, least))).toEqual([0, 1, 2]);
  // A high score does not lift anyone above the place he has.
  expect([GetRwdRank(2, 999, least), GetRwdRank(3, 999, least)]).toEqual([1, 2]);
  expect(() => GetRwdRank(4, 1, least)).toThrow('no rank: 4');
});
