import { expect, test } from 'vitest';
import { play } from '#test/play';
import '#stand/rows/index';
import { chijipipei, MgrCJReward } from './chijipipei.ts';
import './index.ts';
import { MgrCJScene } from './MgrCJScene.ts';
import { quiz } from './quiz.stand.ts';

test('the count of matches stays, and the places tell their bands', () => {
  const p = play(chijipipei.getMe, quiz);
  p.open();
  p.push('13.67', { cj_daymatch: 3 });
  p.settle();
  p.mgr.TurnOff();
  p.open();
  expect([p.ui.labcishu.text, p.ui.Listitem.array.map(({ season }) => season)]).toEqual(['3/5', [false, false, true, true, true]]);
  p.tap(p.ui.btnEscortMenu);
  expect(
    MgrCJReward.getMe()
      .ui.listRank.array.map(({ rankDesc }) => rankDesc)
      .slice(3),
  ).toEqual(['4-10', '11-50', '51-100']);
});

test('the player walks to the first free place of the other area, and begins anew each time', () => {
  const p = play(chijipipei.getMe, quiz);
  const scene = MgrCJScene.getMe();
  const at = (x: number, y: number) => scene.ui.boxCrowd.children.some((one) => one.x === x && one.y === y);
  const walk = (button: 'btnyes' | 'btnno') => {
    p.tap(scene.ui[button]);
    p.step(1500);
    // Places 10 and 22. The first ten of each area are taken at first, so 10 is the first free one
    // above, and 22 is the player's own, free again once he has left. The way between them is
    // about 475 pixels, 1,425 milliseconds at 3 each, so the 1,500 above suffice.
    return [at(290, -107), at(50, 303)];
  };
  p.open();
  p.tap(p.ui.startpipei);
  expect([scene.ui.boxCrowd.children.length, at(50, 303)]).toEqual([20, true]);
  expect([walk('btnno'), walk('btnyes'), walk('btnyes'), walk('btnno'), walk('btnyes')]).toEqual([
    [false, true],
    [true, false],
    [true, false],
    [false, true],
    [true, false],
  ]);
  scene.TurnOff();
  p.open(() => scene.TurnOn());
  expect([scene.ui.boxCrowd.children.length, at(290, -107)]).toEqual([20, false]);
});
