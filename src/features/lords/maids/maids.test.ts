import { expect, test } from 'vitest';
import { AttrUtils, CRedDot, EntityLeadroleMgr, LayGotItm, MessageBoxTime } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import '../lord/index.ts';
import './index.ts';
import { MgrLord } from '../lord/MgrLord.ts';
import { levelAt } from './favour.ts';
import { GiftProgress } from './GiftProgress.ts';
import { ChooseGiftNum, LordMaidGift } from './LordMaidGift.ts';
import { MgrBeautyXLMain } from './MgrBeautyXLMain.ts';
import { MgrLordLv } from './MgrLordLv.ts';
import { maidServer } from './maids.stand.ts';
import { TipMaidXiuLian } from './TipMaidXiuLian.ts';

const [FIRST, SECOND, ATTACK, YB, EXP, FLOWER, SACHET] = [10001, 20001, 2, 2, 16, 207040, 207041];
const lord = (id = FIRST!) => EntityLeadroleMgr.getMe().findEntity(id)!;
function begin() {
  const p = play(MgrLordLv.getMe, maidServer);
  // Two lords are needed to look at one while the other practises; without task 15 the server
  // would refuse the second.
  p.player.lords.push({ index: SECOND!, onlyid: 5, task: 15, lev: 1, gradelev: 1 });
  p.player.give({ id: FLOWER!, cnt: 3 }, { id: SACHET!, cnt: 15 }, { res: YB, cnt: 10_000 });
  p.sync();
  p.settle();
  p.open();
  return p;
}

test('a lord practises for hours, whoever is looked at meanwhile, and can be hurried', () => {
  const p = begin();
  expect([CRedDot.tipType('RedEM_LordDev'), p.ui.btnHurry.visible]).toEqual([true, false]);
  p.tap(p.ui.btnUpgrade);
  p.step(600);
  const tip = TipMaidXiuLian.getMe();
  p.finger.down(...tip.ui.listWay.cell(0)!.ui.free.toStage(20, 20));
  p.finger.up();
  // The other lord is chosen before the answer has settled, so the practice must land on the lord
  // it was asked for and not on the one in view.
  p.mgr.choose(1);
  p.settle();
  p.step(800);
  expect([LayGotItm.getMe().isOpen, lord().cooldowntime > 0, lord(SECOND).cooldowntime, p.ui.btnHurry.visible]).toEqual([
    true,
    true,
    0,
    false,
  ]);
  LayGotItm.getMe().TurnOff();
  p.step(600);
  p.open(() => p.mgr.choose(0));
  expect([p.ui.boxIng.visible, p.ui.labTime.text]).toEqual([true, expect.stringMatching(/^03:59:5/)]);
  expect(p.ui.tabMaid.items.map(({ label }) => label)).toEqual([`青主 ${p.ui.labTime.text}`, '赤主 空闲', '玄主 未激活']);
  p.tap(p.ui.btnHurry);
  p.step(600);
  // Just under four hours are left, which makes 24 parts of ten minutes at 30 each: 720.
  expect(MessageBoxTime.getMe().ui.htmlDesc.source).toContain('720');
  p.tap(MessageBoxTime.getMe().ui.btnConfirm);
  p.step(600);
  expect([p.ui.boxIng.visible, lord().CDClearTime, p.player.amount(5)]).toEqual([false, 1, 10_000 - 24 * 30]);
  // After the first round the second lord is still idle and the dot stays; after the second round
  // nobody is left to send.
  const waits = [0, 1].map((nth) => {
    p.open(() => p.mgr.choose(nth));
    p.tap(p.ui.btnUpgrade);
    p.step(600);
    p.tap(tip.ui.listRwd.cell(1));
    // Drops what was sent so far, so that the next check sees the practice request alone.
    p.sent();
    p.tap(tip.ui.listWay.cell(0)?.ui.free);
    expect(p.sent()).toMatchObject([['3.152', { parm2: 2 }]]);
    p.step(800);
    LayGotItm.getMe().TurnOff();
    p.step(600);
    return CRedDot.tipType('RedEM_LordDev');
  });
  expect(waits).toEqual([true, false]);
});

test('a practice that began as the link broke is not offered again', () => {
  const p = begin();
  const tip = TipMaidXiuLian.getMe();
  p.tap(p.ui.btnUpgrade);
  p.step(600);
  // The request goes out while the link is cut, so the client learns of the practice only from
  // what it is told afterwards.
  p.cut(() => p.tap(tip.ui.listWay.cell(0)?.ui.free));
  p.settle();
  expect([lord().cooldowntime > 0, tip.isOpen]).toEqual([true, false]);
});
test('a look at another maid leaves the page of the lords as it was', () => {
  const p = begin();
  const page = MgrLord.getMe();
  p.player.give({ res: EXP, cnt: 1000 });
  p.sync();
  p.open(() => page.TurnOn());
  p.tap(page.ui.btnPrac);
  p.step(600);
  p.tap(p.ui.tabMaid.items[1]);
  p.step(600);
  p.tap(MgrBeautyXLMain.getMe().ui.btnClose);
  p.step(600);
  // Empties the record first: the check below must see only the level request, which has to name
  // the first lord although the second maid was looked at.
  p.sent();
  p.tap(page.ui.btnLev);
  expect([page.ui.imgName.text, p.sent()]).toMatchObject(['青主', [['2.132', { lordindex: FIRST }]]]);
});

test('what is won shows at once after a practice that could not be paid', () => {
  const p = begin();
  p.tap(p.ui.btnUpgrade);
  p.step(600);
  p.tap(TipMaidXiuLian.getMe().ui.listWay.cell(1)?.ui.free);
  p.step(600);
  LayGotItm.getMe().OpenLay([{ id: FLOWER!, cnt: 1 }]);
  expect([lord().cooldowntime, LayGotItm.getMe().isOpen]).toEqual([0, true]);
});

test('gifts raise her favour, which makes all lords stronger and pays on the way', () => {
  const p = begin();
  const attack = (id = FIRST!) => AttrUtils.getExtAttr('lord', id).find(({ type }) => type === ATTACK)?.value ?? 0;
  const gifts = LordMaidGift.getMe();
  const progress = GiftProgress.getMe();
  p.tap(p.ui.btnGift);
  p.step(600);
  p.tap(gifts.ui.BtnSure);
  expect([p.lines.at(-1), attack()]).toEqual(['请先选择礼物', 0]);
  p.tap(gifts.ui.listGift.cell(0));
  p.tap(gifts.ui.BtnSure);
  p.step(600);
  expect(ChooseGiftNum.getMe().Num).toBe(15);
  ChooseGiftNum.getMe().Num = 10;
  p.tap(ChooseGiftNum.getMe().ui.btnDone);
  // Ten sachets at 10 each make 100 favour. That gives 20 attack to both lords but stays below
  // 200, so no reward waits.
  expect([lord().maidlovevalue, attack(), attack(SECOND), CRedDot.tipType('RedEm_MeiRenAward')]).toEqual([100, 20, 20, false]);
  // Both sides are set: the client draws from its own lord, while the server checks its own before
  // it pays a claim.
  lord().maidlovevalue = p.player.lords[0]!.maidlovevalue = 250;
  gifts.TurnOff();
  p.open(() => progress.open(lord()));
  // 90 is 40 for the steps of favour plus the 50 of the second title; of the five rewards only the
  // one at 200 is within reach.
  expect([attack(SECOND), progress.ui.listRwd.array.map(({ can }) => can)]).toEqual([90, [true, false, false, false, false]]);
  p.tap(progress.ui.listRwd.cell(0)?.ui.btnLinqu);
  expect(progress.ui.listRwd.array[0]?.got).toBe(true);
  p.push('3.27', { awardgot: [{ lordindex: SECOND!, gotvals: [200] }] }); // which says nothing of the first
  p.settle();
  expect(progress.ui.listRwd.array[0]?.got).toBe(true);
  progress.TurnOff();
  // 5000 lies beyond the last title at 3000, and the closing row does not count as something still
  // to gain.
  lord().maidlovevalue = 5000;
  p.mgr.Redraw();
  p.step(600);
  p.tap(p.ui.btnGift);
  expect([gifts.isOpen, p.ui.GiftTip.visible]).toEqual([false, false]); // more of them would bring nothing
});

// Both cases give one sachet worth 10: the first ends at 5000, where she is full, the second uses
// up the only one. Had the second gift gone through as well, the favour would be higher than
// expected.
test.each([
  ['she wants no more', 4990, 15, 5000],
  ['there are no more', 0, 1, 10],
])('a gift that was begun before the answer to the last one is not given once %s', (_, favour, owned, reached) => {
  const p = begin();
  const gifts = LordMaidGift.getMe();
  const choice = ChooseGiftNum.getMe();
  p.player.lords[0]!.maidlovevalue = favour;
  p.player.spend({ id: SACHET!, cnt: 15 - owned });
  p.tap(p.ui.btnGift);
  p.step(600);
  p.tap(gifts.ui.listGift.cell(0));
  const choose = () => {
    p.tap(gifts.ui.BtnSure);
    p.step(600);
    choice.Num = 1;
  };
  choose();
  // The second choice is opened while the first answer is still on its way, so the panel was right
  // to open and has to close once that answer arrives.
  p.slowly(() => {
    p.tap(choice.ui.btnDone);
    p.step(600);
    choose();
  });
  p.settle();
  expect([lord().maidlovevalue, choice.isOpen]).toEqual([reached, false]);
});

// The edges of a title: 199 still belongs to the first and 200 to the second. 1e9 - 2 is one short
// of the closing row and keeps the last real title.
test.each([
  [0, '初识'],
  [199, '初识'],
  [200, '相知'],
  [1e9 - 2, '同心'],
])('favour %i has a name', (favour, title) => {
  begin();
  expect(levelAt(FIRST!, favour)?.title).toBe(title);
});
