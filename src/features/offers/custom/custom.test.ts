/*
 * Plays the three windows of this folder against one server side. The tests follow the choice from
 * the tap to what the player receives, and check when it is forgotten: after a purchase and on
 * closing. The last one takes a hero through choosing, locking and growing, where each step needs
 * the one before.
 */
import { expect, test, vi } from 'vitest';
import { HeroPicker, TipBox, TipsOptBox } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import { limitedEvents } from '../../events/hubs/index.ts';
import { CusDevAct } from './CusDevAct.ts';
import { customGrowth } from './custom.stand.ts';
import './index.ts';
import { MgrChooseGift } from './MgrChooseGift.ts';
import { MgrDingzhi } from './MgrDingzhi.ts';

test('what arrives is what was chosen last; for the next one the player chooses anew', () => {
  const p = play(MgrDingzhi.getMe, customGrowth);
  const { player } = p;
  const ore = () => player.count(400_101);
  p.open();
  expect([p.ui.btnbuy.label, p.ui.btnbuy.disabled]).toEqual(['请选择奖励', true]);
  // The first list is tapped twice, and the later tap, entry 0, has to win.
  for (const [list, n] of [
    [p.ui.rwd1, 1],
    [p.ui.rwd1, 0],
    [p.ui.rwd2, 2],
    [p.ui.rwd3, 1],
  ] as const)
    p.tap(list.cell(n));
  expect(p.ui.btnbuy.label).toBe('￥68');
  const before = ore();
  // The picks are 1, 3 and 2, counted from 1, and 20301 holds them with the first column last: 2,
  // 03, 01.
  p.buy(9901, '20301');
  // 20 of the ore come from the first list and 30 from the second. Had the earlier tap counted, it
  // would be 30.
  expect([ore() - before, p.ui.btnbuy.label]).toEqual([50, '请选择奖励']);
  p.tap(p.ui.rwd1.cell(1));
  p.mgr.TurnOff();
  p.open();
  expect(p.ui.rwd1.cells.some(({ ui }) => ui.selectBox.visible)).toBe(false);
});

test('a tab has packs to choose, the free one first', () => {
  const p = play(limitedEvents, customGrowth);
  const panel = MgrChooseGift.getMe();
  // Reads whichever button is shown, so an incomplete choice and a price can be compared in one
  // list.
  const rows = () => panel.ui.listItem.cells.map(({ ui: k }) => (k.done.visible ? k.done : k.buy).label);
  p.open(() => p.mgr.OpenType(2, 19));
  const tip = () => TipsOptBox.getMe().ui;
  const choose = (pack: number) => {
    p.step(300);
    p.tap(panel.ui.listItem.cell(pack)?.ui.done);
    p.step(300);
  };
  expect(rows()).toEqual(['选择奖励', '选择奖励', '￥12']);
  choose(1);
  // Entry 3 exists in the first pool of this pack, but not in the free pack's pool of two, which
  // is opened next.
  p.tap(tip().listItem2.cell(3));
  p.tap(tip().btnGet);
  p.tap(tip().btnCancel);
  choose(0);
  p.tap(tip().btnCancel);
  expect(rows()).toEqual(['选择奖励', '选择奖励', '￥12']); // a pool with fewer things chooses none for him
  choose(0);
  p.tap(tip().listItem2.cell(1));
  p.tap(tip().btnGet);
  p.step(300);
  // Takes away what was sent so far, so that the first message read below is the purchase.
  p.sent();
  const before = p.player.count(207_012);
  p.tap(panel.ui.listItem.cell(0)?.ui.buy);
  p.settle();
  // The second thing of the pool is 8 of 207012, hence chooseval 2 and a gain of 8.
  expect([p.sent()[0], p.player.count(207_012) - before]).toEqual([['28.16', { recharindex: 10_009_900, chooseval: 2 }], 8]);
});

test('growth packs are sold for the hero who is locked, as far as he has grown', () => {
  const p = play(limitedEvents, customGrowth);
  const panel = CusDevAct.getMe();
  const row = (n: number) => panel.ui.listCusGoods.cell(n)?.ui.btnBuy;
  p.open(() => p.mgr.OpenType(2, 110));
  p.tap(panel.ui.btnLockCus);
  expect(p.lines.at(-1)).toBe('请先选择英雄');
  p.tap(panel.ui.btnRechoose);
  p.step(300);
  const picker = HeroPicker.getMe();
  expect(picker.ui.btnAuto.visible).toBe(false);
  const chosen = picker.ui.listCard.array[1]?.of;
  p.tap(picker.ui.listCard.cell(1));
  p.tap(picker.ui.btnSure);
  p.step(300);
  p.tap(row(0));
  expect(p.lines.at(-1)).toBe('请先锁定英雄');
  // Answers the question with yes at once, and for one call only.
  vi.spyOn(TipBox, 'STip').mockImplementationOnce((_, yes) => yes?.() as never);
  p.step(600);
  p.tap(panel.ui.btnLockCus);
  p.settle();
  expect(chosen).toMatchObject({ Sign: p.state.hero });
  // With a card of 6 stars the packs for 5 and 6 open up, while those for 7 and 8 stay gray.
  p.player.recruit(heroId(p.state.hero, 6));
  p.settle();
  expect([0, 1, 2, 3].map((n) => row(n)?.gray)).toEqual([false, false, true, true]);
  const { nrechargeid } = panel.ui.listCusGoods.array[0]!.tpl;
  for (const _ of [1, 2]) p.buy(nrechargeid);
  p.settle();
  // Two purchases use up the limit of 2, and the pack moves from the first place to the last.
  expect(panel.ui.listCusGoods.array.map(({ left }) => left)).toEqual([2, 2, 2, 0]);
});
