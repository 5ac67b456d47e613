import { expect, test, vi } from 'vitest';
import { TblAch } from '#gen/tables';
import { CRedDot, GlobalRef, leadTo, row, TipBox, WealthDefine } from '#kit';
import { achievements } from '#stand/achievements';
import { Deed, deeds } from '#stand/deeds';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../heroes/heroes/index.ts';
import '../../heroes/skills/index.ts';
import { LayHeroSkill } from '../../heroes/skills/LayHeroSkill.ts';
import { Achievements } from '../Achievements.ts';
import { achievementPrizes } from './achievements.stand.ts';
import { MgrTaskMapMain } from './MgrTaskMapMain.ts';
import { MgrTmZl } from './MgrTmZl.ts';
import './index.ts';
import { MgrExSkill } from './MgrExSkill.ts';
import { MgrPushTips } from './MgrPushTips.ts';
import { MgrTMTotal } from './MgrTMTotal.ts';
import { MgrTmXd } from './MgrTmXd.ts';
import { MgrXdList } from './MgrXdList.ts';

/**
 * The prizes are brought in for their handlers, while p.state stays that of the achievements; so
 * tests can reach points, got and claim directly.
 */
const all = stand((me) => {
  me.of(achievementPrizes);
  return { state: me.of(achievements) };
});
function start(level = 1) {
  const p = play(MgrTaskMapMain.getMe, all);
  p.player.set(WealthDefine.WT_DENGJI, level);
  p.sync();
  p.settle();
  return p;
}

test('toasts of several fights come one by one when the player has left the field, of each ladder the highest', () => {
  const p = start();
  const toast = MgrPushTips.getMe();
  const seen: string[] = [];
  // Any object here counts as a fight in progress. The same field object is changed later, so the
  // faked handler sees the player leave.
  const field = { CurFightLay: {} as never };
  fake('s_HandleFight', field);
  for (const kind of [Deed.Arena, Deed.Recruit]) {
    p.player.me.of(deeds).did(kind);
    p.sync();
  }
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.sync();
  p.step(9000);
  expect(toast.isOpen).toBe(false);
  Object.assign(field, { CurFightLay: undefined });
  toast.openCarry({ desc: '击败&0&名敌人', limit: 3, rwd: [] });
  // Forty steps of 500 cover 20000 in all. A text is noted only when it differs from the last one,
  // so a toast that stays open for several steps counts once, and a repeated or lower rung of the
  // ladder would show up as an extra entry.
  for (let n = 0; n < 40; n++) {
    const text = toast.isOpen ? String(toast.ui.htmlDesc.html) : '';
    if (text && seen.at(-1) !== text) seen.push(text);
    p.step(500);
  }
  expect([seen, toast.isOpen]).toEqual([['参加竞技场1次', '招募英雄1次', '等级达到20级', '击败3名敌人'], false]);
});

test('floors that were passed under both handicaps count', () => {
  // The target starts at val 0 and canget false, so the expected 3 and true have to come from the
  // faked tower.
  const target = { achTarType: 185, moreval: 0, cnt4Cpl: 3, val: 0, log: 0, canget: false };
  start();
  fake('m_TowerLianYu', { max_completed_Floor: 4, Lordint: () => 3 });
  expect(MgrTaskMapMain.getMe().compArr2([target])).toMatchObject([{ val: 3, canget: true }]);
});

test('what the server has told as reached stays so when its gems were merged', () => {
  sample(TblAch, { index: 9901, type: 161, cnt4Cpl: 10, moreval: 3 });
  // With an empty bag a fresh count would find no gems, so the expected 10 can only be the value
  // that the server pushes next.
  fake('s_GemMgr', { GetGemBag: () => [] });
  start().push('9.45', { infos: [{ nIndex: 9901, nVal: 10 }] });
  expect(Achievements.getMe().of(row(TblAch, 9901)!)).toMatchObject({ val: 10, can: true });
});

test('claimed achievements give points, these open volumes and bring prizes', () => {
  const p = start(60);
  const book = MgrTmZl.getMe();
  const total = MgrTMTotal.getMe();
  p.open(() => book.TurnOn());
  expect([book.isOpen, p.ui.tabTaskMap.selectedIndex, CRedDot.tipType('RedEm_TMzhuluBook')]).toEqual([true, 2, true]);
  // Read anew at each call, since claims change which volumes are open and what waits in them.
  const dots = () => [book.ui.dot0, book.ui.dot1, book.ui.dot2, book.ui.dot3].map((dot) => dot.visible);
  expect(dots()).toEqual([true, false, false, false]);
  p.tap(book.ui.ListAchProg.cell(0)?.ui.btnget);
  expect([p.state.points, dots()]).toEqual([20, [false, false, false, false]]);
  // This claim is made on the server and reaches the client with sync. It lifts the points from 20
  // to 30, at which the dot of the second volume lights up; the prize for 20 is then due, the one
  // for 50 not yet.
  p.state.claim(101);
  p.sync();
  expect(dots()).toEqual([false, true, false, false]);
  p.tap(p.ui.tabTaskMap.items[0]);
  p.step(500);
  expect([total.ui.labAchPoint.text, total.ui.listRwds.cell(1)?.ui.imgTip.visible, total.ui.dot0.visible]).toEqual(['30', true, true]);
  p.tap(total.ui.listRwds.cell(1)?.ui.btnReq);
  expect([total.ui.listRwds.cell(1)?.ui.hasgot.visible, CRedDot.tipType('RedEm_TMTotalBook')]).toEqual([true, false]);
});

test('prizes for points can be taken before it is known which ones were; only the dots wait for that', () => {
  // Only the achievements are played here, without achievementPrizes, so no '9.42' tells which
  // prizes were taken.
  const p = play(MgrTaskMapMain.getMe, achievements);
  const total = MgrTMTotal.getMe();
  p.push('9.45', { pointVal: 30 });
  p.open(() => total.TurnOn());
  // What was sent while opening is read off here, so that the expectation deals with the claim
  // alone.
  p.sent();
  p.tap(total.ui.listRwds.cell(1)?.ui.btnReq);
  expect([p.sent(), total.ui.dot0.visible, CRedDot.tipType('RedEm_TMTotalBook')]).toEqual([[['9.43', { getpoint: 20 }]], false, false]);
});

test('an insight is learned when all its achievements are claimed, and moves from hero to hero', () => {
  const p = start(20);
  const book = MgrTmXd.getMe();
  const map = MgrXdList.getMe();
  const choice = MgrExSkill.getMe();
  // The spy keeps the boxes that STip returns, which lets the test press the confirm button of the
  // latest one further down.
  const ask = vi.spyOn(TipBox, 'STip');
  const cell = () => book.ui.listSkill.cell(0)?.ui;
  p.open(() => book.TurnOn());
  p.tap(book.ui.tabT.items[1]);
  // 坚壁清野 asks for achievements 101 and 701, hence the two in 0/2.
  expect([cell()?.labName.text, cell()?.learnProg.text]).toEqual(['坚壁清野', '0/2']);
  p.tap(cell()?.btnCond);
  p.step(2000);
  p.tap(map.ui.node0);
  expect([p.state.got.has(101), map.ui.node0.ui.imgBand.visible, map.ui.node2.visible]).toEqual([true, true, false]);
  // The second achievement is put straight into the server's state; the client learns of it at the
  // next sync, and only then does the dot light up.
  p.state.got.add(701);
  map.TurnOff();
  p.player.recruit(200610, { lev: 10 });
  p.player.recruit(200710, { lev: 10 });
  p.sync();
  expect(CRedDot.tipType('RedEm_TMxindeBook')).toBe(true);
  p.step(1000);
  p.tap(cell()?.btnLearn);
  expect([p.lines.at(-1), choice.FreeNums]).toEqual(['心得【坚壁清野】已解锁', 1]);

  const [first, second] = p.player.heroes;
  const look = (id: number) => p.open(() => GlobalRef.MgrHeroLay?.OpenCardTabByOid(id, 3));
  const wearers = () => p.player.heroes.filter(({ xindeinfos }) => xindeinfos?.length);
  book.master?.TurnOff();
  // The second hero must be on show before the book opens: the choice of a hero with room starts
  // with the one the player comes from, and otherwise the first could be taken.
  look(second!.cardonlyid);
  leadTo(() => book.TurnOn());
  p.step(1000);
  p.tap(book.ui.tabT.items[1]);
  p.tap(cell()?.btnSet); // he has come for this hero
  expect(GlobalRef.MgrHeroLay?.currID).toBe(second!.cardonlyid);
  look(first!.cardonlyid);
  p.open(() => choice.OpenNpos(0));
  p.tap(choice.ui.btnSet);
  expect([wearers(), choice.FreeNums]).toEqual([[first], 0]);
  look(second!.cardonlyid);
  p.open(() => choice.OpenNpos(0));
  p.tap(choice.ui.btnSet);
  // Choosing an insight that another hero wears does not move it at once: the first still has it
  // here, and it passes to the second only after the box is confirmed.
  expect([wearers(), choice.isOpen]).toEqual([[first], false]);
  p.tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
  p.settle();
  expect(wearers()).toEqual([second]);

  p.player.grow(second!, { cardid: 200705 }); // with fewer stars his places are closed
  look(second!.cardonlyid);
  p.step(1000);
  p.tap(LayHeroSkill.getMe().ui.ExSkill1);
  p.tap(choice.ui.btnRemove);
  expect(wearers()).toEqual([]);
  look(first!.cardonlyid);
  p.open(() => choice.OpenNpos(0));
  p.tap(choice.ui.btnSet);
  // When the hero is used up his insight is not lost: it counts as free again.
  choice.clearEXSkillById(first!.cardonlyid); // he is used up
  p.settle();
  expect([wearers(), choice.FreeNums]).toEqual([[], 1]);
});
