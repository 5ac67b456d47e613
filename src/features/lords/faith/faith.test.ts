import { beforeEach, expect, test } from 'vitest';
import { AttrUtils, GlobalRef } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import './index.ts';
import { faithServer } from './faith.stand.ts';
import { MgrBelief } from './MgrBelief.ts';
import { MgrBeliefZhuanPan } from './MgrBeliefZhuanPan.ts';

const INCENSE = 207068;
const LAMP = 207168;
const won: unknown[] = [];
let p: ReturnType<typeof play<MgrBelief, ReturnType<typeof faithServer>['state']>>;
beforeEach(() => {
  won.length = 0;
  p = play(MgrBelief.getMe, faithServer);
  fake('LayGotEasy', { OpenLay: (things: readonly unknown[]) => won.push(...things) });
});
const hold = (ms: number) => {
  p.finger.down(...p.ui.BtnWish.toStage(20, 20));
  for (let n = 0; n < ms; n += 50) p.step(50);
  p.finger.up();
};

test('praying fills the bar, lights a star and stops there, and says once what lacks', () => {
  p.step(); // what he owns is told
  p.open();
  expect([p.ui.Value.text, p.ui.ProText.text]).toEqual(['0/100', '(0/6)']);
  expect([p.ui.boxWish, p.ui.boxLight].map(({ dataSource }) => dataSource)).toMatchObject([{ itemID: INCENSE }, { itemID: LAMP }]);
  p.player.give({ id: INCENSE, cnt: 14 });
  p.settle();
  p.tap(p.ui.BtnWish);
  expect([p.ui.Value.text, p.lines]).toEqual(['10/100', ['祝福值+10']]);
  hold(3000);
  // The tap took 1 of 14 and brought 10; nine more prayers fill the bar to 100. So 4 are left,
  // though the finger stayed down longer.
  expect([p.ui.ProText.text, p.player.count(INCENSE), won]).toMatchObject(['(1/6)', 4, [{ cnt: 5 }]]);
  p.lines.length = 0;
  hold(3000);
  expect([p.player.count(INCENSE), p.lines.filter((line) => !line.startsWith('祝福值'))]).toEqual([0, ['祈福香不足']]);
});

test('a full page is drawn for before the next one is begun; its stars strengthen everybody', () => {
  const wheel = MgrBeliefZhuanPan.getMe();
  p.player.give({ id: LAMP, cnt: 7 });
  p.open();
  for (let n = 0; n < 6; n++) {
    p.tap(p.ui.BtnLight);
    p.step(1000);
  }
  expect([p.ui.ProText.text, wheel.isOpen]).toEqual(['(6/6)', true]);
  // Six stars of 400 each.
  expect(AttrUtils.getFinalAttr('lord', 0)).toContainEqual({ type: 1, value: 2400 });
  won.length = 0;
  p.tap(wheel.ui.btnChlg);
  p.step(1000);
  // The turn and the rest after it take 1400 together, more than one step.
  p.step(1000);
  expect([won.length, p.ui.ProText.text, p.ui.H1.text]).toEqual([1, '(0/6)', '平和·澄明']);
  GlobalRef.MgrBeliefZhuanPan?.TurnOff();
  p.step(500);
  expect(p.ui.labStarName.text).toBe('平和·澄明 Ⅰ');
  p.tap(p.ui.BtnLight);
  expect([p.ui.ProText.text, p.ui.labStarName.text]).toEqual(['(1/6)', '平和·澄明 Ⅱ']);
});

test('a wheel that was turned as the link broke is not offered again', () => {
  const wheel = MgrBeliefZhuanPan.getMe();
  p.player.give({ id: LAMP, cnt: 6 });
  p.open();
  for (let n = 0; n < 6; n++) {
    p.tap(p.ui.BtnLight);
    p.step(1000);
  }
  // A break alone does not close the wheel, as the draw still waits.
  p.cut(() => {});
  const before = wheel.isOpen;
  // The server makes the draw but its answer is lost; the state told after the break then closes
  // the wheel.
  p.cut(() => p.tap(wheel.ui.btnChlg));
  p.settle();
  expect([before, wheel.isOpen]).toEqual([true, false]);
});

test('while a star bursts no other is lit, and whoever leaves meanwhile still sees what it gave', () => {
  p.player.give({ id: LAMP, cnt: 2 });
  p.open();
  p.tap(p.ui.BtnLight);
  expect([p.ui.BtnLight.disabled, won]).toEqual([true, []]);
  p.mgr.TurnOff();
  p.step(1000);
  expect(won).toMatchObject([{ cnt: 5 }]);
  p.open();
  expect(p.ui.BtnLight.disabled).toBe(false);
});
