import { expect, test, vi } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { GlobalRef, LayGotItm, send, stageMgr } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../lords/maids/index.ts';
import '../../system/role/index.ts';
import '../fates/index.ts';
import './index.ts';
import { addStones, takeStone } from '../fates/fates.stand.ts';
import { divination } from './divination.stand.ts';
import { LayTipDiv } from './LayTipDiv.ts';
import { MgrMingGe } from './MgrMingGe.ts';
import { MgrFuseBagGift, MgrMingGeMerage } from './MgrMingGeMerage.ts';

const GOLD = 1;
const STUFF = 400108;
const [DRAGON, TIGER, BOTH] = [610001, 610002, 610014];

function altar(gold = 1e6) {
  const p = play(MgrMingGe.getMe, divination);
  p.player.welcome(8);
  p.player.give({ res: GOLD, cnt: gold });
  p.settle();
  p.open();
  // Empties the record of sent requests, so that `tries` does not count what opening the window
  // sent.
  p.sent();
  // Counts single tries since the record was last read; reading it also clears it, so two calls in
  // a row do not give the same number.
  const tries = () => p.sent().filter(([cmd, body]) => cmd === '3.65' && (body as { opttype: number }).opttype === 0).length;
  return Object.assign(p, { tries });
}

test('the first try of a day is free; what was divined is collected', () => {
  const p = altar();
  expect(p.ui.labFree.visible).toBe(true);
  p.tap(p.ui.btnDivineOne);
  expect([p.ui.labFree.visible, p.ui.listBag.array.length]).toEqual([false, 1]);
  p.step(500);
  p.tap(p.ui.btnGet);
  expect([p.ui.listBag.array.length, p.ui.btnGet.disabled]).toEqual([0, true]);
  p.tap(p.ui.checkCrazy);
  p.tap(p.ui.btnCrazy);
  // The big batch goes straight to the bag and shows its ten stones at once, without using the
  // places in the window.
  expect(LayGotItm.getMe().m_Data?.length).toBe(10);
});
test('luck is counted once for each use; a new day brings it back, and the free try', () => {
  const p = altar();
  const tip = LayTipDiv.getMe();
  p.player.give({ res: 2, cnt: 1000 });
  p.settle();
  // Opens the luck window and reads how many uses are left; the steps let the windows settle
  // between the taps.
  const left = () => {
    p.step(500);
    p.tap(p.ui.btnLuck);
    p.step(500);
    return Number(tip.ui.labCnt.text);
  };
  const first = left();
  p.slowly(() => p.tap(tip.ui.btnConfirm));
  expect(tip.isOpen).toBe(false); // a second tap would pay for more luck
  expect(left()).toBe(first - 1);
  tip.TurnOff();
  p.step(500);
  // Uses up the free try, or its return on the next day would prove nothing.
  p.tap(p.ui.btnDivineOne);
  p.nextDay();
  // The change of day closes the window, so it has to be opened again before its label can be
  // read.
  p.open();
  expect([p.ui.labFree.visible, left()]).toEqual([true, first]);
});
test('while luck comes by itself, its price stands where it is paid; who cancels has it as it was', () => {
  const p = altar();
  const tip = LayTipDiv.getMe();
  p.player.give({ res: 2, cnt: 1000 });
  p.settle();
  // A fixed factor for the price: the top level costs 10000, which is shown as 5700 below.
  fake('s_Loop_LieMing', { GetExCnt: () => 0.57 });
  // Switches automatic luck on, redraws, and leaves the window in the given way. Cancelling must
  // bring the free try back into view, while merely closing keeps the switch on and shows the 100
  // for luck.
  const after = (end: () => void) => {
    p.tap(p.ui.btnLuck);
    p.step(500);
    p.tap(tip.ui.checkAuto);
    p.step(500);
    p.cut(() => {}); // the tick stays what it was
    p.step(500);
    end();
    p.step(500);
    return [p.ui.labFree.visible, p.ui.boxCost.dataSource];
  };
  expect(after(() => p.tap(tip.ui.btnCancle))).toEqual([true, undefined]);
  expect(after(() => tip.TurnOff())).toEqual([false, [expect.objectContaining({ coinType: 2, cost: 100 })]]);
  // With 0 every roll succeeds wherever the odds are above 0: luck lifts the level to 3, and the
  // try then leads on to 4.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  p.tap(p.ui.btnDivineOne); // up to the top, where there is no use for luck
  expect(p.ui.boxCost.dataSource).toMatchObject([{ coinType: GOLD, cost: 5700 }]);
  p.nextDay();
  p.settle();
  expect([p.mgr.autoDiv, p.state.auto]).toEqual([false, false]); // it would go on costing
});
test('luck is paid for once, also while the answer to its switch is late', () => {
  const p = altar();
  const tip = LayTipDiv.getMe();
  p.player.give({ res: 2, cnt: 1000 });
  p.settle();
  const open = () => {
    p.tap(p.ui.btnLuck);
    p.step(500);
  };
  open();
  p.tap(tip.ui.checkAuto);
  p.step(500);
  // Answers are held back in here, so the switch is turned off and luck confirmed before the
  // server has replied.
  p.slowly(() => {
    p.tap(tip.ui.checkAuto);
    p.step(500);
    p.tap(tip.ui.btnConfirm);
    p.step(500);
    // The late answer is pushed by hand: 15 is the code for luck switched off. The second
    // confirmation comes after it and must not send another purchase.
    p.push('3.66', { opttype: 5, errcode: 15 });
    p.step(500);
    open();
    p.tap(tip.ui.btnConfirm);
  });
  // Type 1 is the request that buys luck, so exactly one payment went out.
  expect(p.sent().filter(([cmd, body]) => cmd === '3.65' && (body as { opttype: number }).opttype === 1).length).toBe(1);
});
test('a new day leaves no empty window', () => {
  const p = altar();
  const isOpen = () => [p.mgr.isOpen, GlobalRef.s_XiuLian?.isOpen];
  expect(isOpen()).toEqual([true, true]);
  p.nextDay();
  expect(isOpen()).toEqual([false, false]);
});
// Each row is a way to stop a run; the same checks follow for all of them.
test.each([
  ['a second tap', (p: ReturnType<typeof altar>) => p.tap(p.ui.btnDivine)],
  ['closing', (p: ReturnType<typeof altar>) => p.mgr.TurnOff()],
  ['another way to divine', (p: ReturnType<typeof altar>) => p.tap(p.ui.checkCrazy)],
  ['a new day', (p: ReturnType<typeof altar>) => p.nextDay()],
])('a run has one request under way, and %s ends it', (_, end) => {
  const p = altar();
  // A roll of 99 fails against all the odds, so the level stays at 0.
  vi.spyOn(Math, 'random').mockReturnValue(0.99); // never to the top
  p.tap(p.ui.btnDivine);
  // Only one request after the tap: the next has to wait its turn and does not go out in the same
  // moment.
  expect(p.tries()).toBe(1);
  for (let n = 0; n < 4; n++) p.step(250);
  expect(p.tries()).toBeGreaterThan(2);
  end(p);
  // Read only to clear the count, so that the check after eight more steps sees nothing but
  // requests sent after the end.
  p.tries(); // what went out before
  for (let n = 0; n < 8; n++) p.step(250);
  expect(p.tries()).toBe(0);
});
test('a run ends where the stones have no more room, unless they are collected on the way', () => {
  const p = altar();
  const run = () => {
    p.tap(p.ui.btnDivine);
    // Sixty steps of 250 are far more than ten tries need, so the run stops for lack of places and
    // not for lack of time.
    for (let n = 0; n < 60; n++) p.step(250);
  };
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  run();
  // Ten stones fill all places, and the button for a single try is free again, which shows that
  // the run has ended.
  expect([p.ui.listBag.array.length, p.ui.btnDivineOne.disabled]).toEqual([10, false]);
  p.tap(p.ui.checkAuto);
  p.step(500);
  run();
  // More than 25 tries cannot fit into ten places, so stones must have been collected on the way;
  // the button that is still disabled shows the run going on.
  expect(p.tries()).toBeGreaterThan(25);
  expect(p.ui.btnDivineOne.disabled).toBe(true);
});
test('who has no room for more stones is told once, and a run ends there', () => {
  const p = altar();
  // Fills the bag past its room, so that collecting is refused while the places in the window can
  // still take ten stones.
  addStones(p.player.me, ...Array.from({ length: 200 }, () => ({ baseId: TIGER })));
  p.sync();
  p.tap(p.ui.checkAuto);
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  p.tap(p.ui.btnDivine);
  for (let n = 0; n < 60; n++) p.step(250);
  // The message stands there exactly once, although the run had automatic collecting switched on.
  expect([p.ui.listBag.array.length, p.lines, p.ui.btnDivineOne.disabled]).toEqual([10, ['命格背包已满'], false]);
});
test('the dot of fusion tells of the stones that have just come, and goes out with them', () => {
  const p = altar();
  p.player.give({ id: STUFF, cnt: 10 });
  // Only the first stone is at its top, which is enough for the pair; the second has the lowest
  // level.
  const [dragon] = addStones(p.player.me, { baseId: DRAGON, level: 10 }, { baseId: TIGER });
  p.sync();
  p.step(100);
  expect(p.ui.FuseTip.visible).toBe(true);
  // Without the stone at its top the other one has no partner, so the dot must go out though the
  // material is still there.
  takeStone(p.player.me, dragon!);
  p.sync();
  p.step(100);
  expect(p.ui.FuseTip.visible).toBe(false);
});
test('two stones become a third; one that a hero wears comes off first', () => {
  const p = altar();
  const fuse = MgrMingGeMerage.getMe();
  const list = MgrFuseBagGift.getMe();
  const confirm = () => {
    p.step(500);
    p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
    p.step(500);
  };
  // Taps the last cell and gives the length of the list, so one call checks what is offered and
  // also chooses.
  const choose = (place: typeof fuse.ui.imgSkill1) => {
    p.tap(place);
    p.step(500);
    const { length } = list.ui.FateList.array;
    p.tap(list.ui.FateList.cell(length - 1));
    return length;
  };
  p.player.recruit(heroId(1001, 6), { lev: 100 });
  p.player.give({ id: STUFF, cnt: 10 });
  const [dragon] = addStones(p.player.me, { baseId: DRAGON, level: 10 }, { baseId: TIGER, level: 2 }, { baseId: TIGER });
  // Puts the stone on the hero, so that choosing it has to go through the question about taking it
  // off.
  send('3.70', { onlyId: dragon!.onlyId, cellIndex: 0, cardonlyid: p.player.heroes.at(-1)!.cardonlyid });
  p.settle();
  p.open(() => fuse.TurnOn());
  // Just one stone is offered, since neither of the other two is at its top and so cannot be laid
  // first.
  expect(choose(fuse.ui.imgSkill1)).toBe(1);
  confirm();
  // Both partners are offered now. Higher levels stand first, so the last cell is the one of level
  // 1, and the one of level 2 must be left over at the end.
  expect(choose(fuse.ui.imgSkill2)).toBe(2);
  p.step(500);
  p.tap(fuse.ui.btnComp);
  confirm();
  const left = GlobalRef.s_MingGe?.getAllBag().map(({ baseId, level }) => [baseId, level]);
  expect({ left, open: fuse.isOpen }).toEqual({
    left: [
      [BOTH, expect.any(Number)],
      [TIGER, 2],
    ],
    open: false,
  });
});
