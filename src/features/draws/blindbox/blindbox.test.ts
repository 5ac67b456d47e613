import { expect, test } from 'vitest';
import { CRedDot } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { BeautyCheatAct } from './BeautyCheatAct.ts';
import { blindBoxes } from './blindbox.stand.ts';
import './index.ts';

function boxes() {
  const p = play(BeautyCheatAct.getMe, blindBoxes);
  p.open();
  p.step(1000);
  return { ...p, found: () => p.ui.listRwd.array.filter((slot) => typeof slot !== 'string').length };
}
test('a look is free, and shows what is in the box when the strip has stopped; that may be bought once', () => {
  const p = boxes();
  expect([p.found(), p.ui.btnGet.label, p.ui.imgTip1.visible, CRedDot.tipType('RedEm_Manghe')]).toEqual([0, '免费抽取', true, true]);
  p.tap(p.ui.btnGet);
  p.push('2.84', { boxinfos: [{ nindex: 1 }], endtime: 2e9 }); // a redraw does not end it
  expect([p.found(), p.ui.boxPrev.visible, p.ui.btnGet.disabled]).toEqual([0, true, true]);
  // 40 steps of 200 ms are 8000, more than the 22 * 140 + 600 = 3680 ms that the strip of this box
  // takes.
  for (let n = 0; n < 40; n++) p.step(200);
  p.player.give({ id: 400_101, cnt: 1 });
  p.sync();
  const found = p.state.get(1)?.items ?? [];
  expect([p.ui.boxPrev.visible, found.length]).toEqual([false, 4]);
  const [{ id, cnt } = { id: 0, cnt: 0 }] = found;
  const before = p.player.count(id);
  for (const n of [1, 2]) {
    p.buy(9681); // the second time by a payment that was on its way already
    expect(p.player.count(id) - before).toBe(n * cnt);
  }
});
test('boxes give back what was paid for', () => {
  const p = boxes();
  // The expected texts count this as 600元宝, which fills the third box and leaves 2400 of the 3000
  // of the fourth.
  p.player.pay(60);
  p.sync();
  p.tap(p.ui.listTab.cell(2));
  p.step(1000);
  expect([p.ui.labProExp.text, p.ui.btnBack.disabled]).toEqual(['600/600', false]);
  p.tap(p.ui.btnBack);
  expect([p.ui.btnBack.label, p.ui.boxPrev.visible]).toEqual(['已领取', false]);
  p.tap(p.ui.listTab.cell(3));
  const last = [p.ui.label2.text, p.ui.btnBack.disabled];
  expect(last).toEqual(['2400元宝', true]);
  p.mgr.TurnOff();
  p.open();
  // Opening goes back to the first tab, a blind box.
  expect(p.ui.boxBack.visible).toBe(false);
  p.tap(p.ui.listTab.cell(3));
  expect([p.ui.boxBack.visible, p.ui.label2.text, p.ui.btnBack.disabled]).toEqual([true, ...last]);
});
test('when they end they offer nothing any more, neither in their window nor on the home screen', () => {
  const p = boxes();
  const dot = () => CRedDot.tipType('RedEm_Manghe');
  const before = [dot(), p.ui.btnGet.disabled];
  p.mgr.TurnOff();
  p.step(30 * 86_400_000);
  p.step(1000);
  const after = dot();
  p.open();
  expect([before, after, p.ui.btnGet.disabled, p.ui.imgTip1.visible]).toEqual([[true, false], false, true, false]);
});
