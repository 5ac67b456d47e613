import { expect, test } from 'vitest';
import '#stand/rows/index';
import { LayReturns, ScoreShop } from '#kit';
import { play } from '#test/play';
import { clock } from '../../../engine/clock.ts';
import './index.ts';
import { bags } from './luckybag.stand.ts';
import { MgrFDBag } from './MgrFDBag.ts';
import { MgrFDPoints } from './MgrFDPoints.ts';

test('one bag is opened on each floor, and each floor gives its own prize', () => {
  const p = play(MgrFDBag.getMe, bags);
  p.player.give({ id: 800171, cnt: 30 });
  p.open();
  const floor = (n: number) => p.ui.listItems.cell(n)?.ui;
  expect([floor(0)?.btnGetPrize.disabled, p.ui.htmlCost.text]).toEqual([true, '30']);
  // The second floor is not open to him yet, so this tap must leave the server's list empty.
  p.tap(floor(1)?.listGoods.cell(0));
  expect(p.state.found).toHaveLength(0);
  p.tap(floor(0)?.listGoods.cell(1));
  p.tap(floor(1)?.listGoods.cell(2));
  // Floor 1 costs one bag and floor 2 costs two, which leaves 27 of 30.
  expect({ first: floor(0)?.btnGetPrize.disabled, second: floor(1)?.btnGetPrize.disabled, bags: p.ui.htmlCost.text }).toEqual({
    first: false,
    second: false,
    bags: '27',
  });
  // Floors can be claimed in any order: the second is taken here while the first still waits, and
  // the third is not opened at all.
  p.tap(floor(1)?.btnGetPrize);
  p.tap(LayReturns.getMe().ui.btnDone);
  const buttons = [0, 1, 2].map((n) => `${floor(n)?.btnGetPrize.label}${floor(n)?.btnGetPrize.disabled ? '' : '!'}`);
  expect(buttons).toEqual(['领取!', '已领取', '领取']);
});

test('of two bags that are tapped on one floor before the first is open, the second stays shut', () => {
  const p = play(MgrFDBag.getMe, bags);
  p.player.give({ id: 800171, cnt: 30 });
  p.open();
  const grid = p.ui.listItems.cell(0)?.ui.listGoods;
  for (const n of [0, 3]) {
    // The finger is moved by hand and the clock stepped by 400, so that the second tap falls
    // before the first answer.
    p.finger.down(...grid!.cell(n)!.toStage(20, 20));
    p.finger.up();
    clock.step(400); // no answer yet
  }
  p.settle();
  expect([p.sent().filter(([cmd]) => cmd === '28.62').length, p.state.found.length, p.ui.htmlCost.text]).toEqual([1, 1, '29']);
});

test('while the prize of one floor is claimed, no bag of the next is opened', () => {
  const p = play(MgrFDBag.getMe, bags);
  p.player.give({ id: 800171, cnt: 30 });
  p.open();
  const floor = (n: number) => p.ui.listItems.cell(n)?.ui;
  p.tap(floor(0)?.listGoods.cell(1));
  p.tap(floor(0)?.btnGetPrize);
  p.step(400);
  // The claim is still unanswered when the bag on floor 2 is tapped. Both requests share one key,
  // so only the claim goes through.
  p.slowly(() => {
    p.tap(LayReturns.getMe().ui.btnDone);
    p.step(400);
    p.tap(floor(1)?.listGoods.cell(2));
  });
  p.settle();
  expect([p.state.found.length, floor(0)?.btnGetPrize.label]).toEqual([1, '已领取']);
});

test('its shop lists what the table wants first', () => {
  const p = play(MgrFDBag.getMe, bags);
  p.open();
  p.tap(p.ui.btnShop);
  const listed = ScoreShop.getMe().ui.listItem.array.map(({ item }) => item);
  expect(listed).toMatchObject([{ id: 400107 }, { id: 400101 }, { id: 207012 }]);
});

test('what all players have earned is to be had as soon as he has paid for it, too', () => {
  const p = play(MgrFDBag.getMe, bags);
  p.open();
  p.tap(p.ui.btnSvrPoint);
  const button = () => MgrFDPoints.getMe().ui.listRwd.cell(0)?.ui.btnGet.disabled;
  const before = button();
  // The points for the first goal are there from the start, so payment alone keeps the button
  // disabled; 30 covers the 6 it asks for.
  p.player.pay(30);
  p.sync();
  p.settle();
  p.step(100);
  expect([before, button()]).toEqual([true, false]);
});
