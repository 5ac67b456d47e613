/*
 * Plays promotion and replacement of heroes from the tap to the server's answer. The promotion
 * tests use the server of the heroes feature, the replacement test that of the palace. Heroes are
 * compared as name, star and level in one string, so a single expectation shows who was used up,
 * who rose and whether the level was kept. The steps between taps are needed, because windows,
 * answers and delayed redraws take their time.
 */
import { expect, test } from 'vitest';
import { TplCardStarItem } from '#gen/tables';
import { EntityCardMgr, HeroPicker, LayGotItm, LayReturns, row } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import { heroServer } from '../heroes/heroes.stand.ts';
import './index.ts';
import { LayGradeStarSucc } from './LayGradeStarSucc.ts';
import { ManagerCardTrans } from './ManagerCardTrans.ts';
import { MgrPalaceGradeStar } from './MgrPalaceGradeStar.ts';
import { palaceServer } from './palace.stand.ts';

const CAO = 1009; // 曹仁 and 许褚 are found with three stars
const XU = 1008;
const STONE = 400108;
/**
 * A hero of four stars and level 30 reads 曹仁4 30.
 */
const names = () => EntityCardMgr.getMe().Cards.map(({ Name, Star, Lev }) => `${Name}${Star} ${Lev}`);

test('the palace promotes the copy that has come farthest, for the others', () => {
  const p = play(MgrPalaceGradeStar.getMe, heroServer);
  p.open();
  p.step(1000);
  // Without heroes no row is ready, so the tip for all camps is dark as well.
  expect([p.ui.listCard.array[0]?.ready, p.ui.tip0.visible]).toEqual([false, false]);
  for (const [sign, lev] of [
    [CAO, 1],
    [CAO, 30],
    [XU, 1],
    [XU, 1],
  ] as const)
    p.player.recruit(heroId(sign, 3), { lev });
  p.step(1000);
  p.tap(p.ui.tabBelong.items[1]);
  p.step(1000);
  const [first] = p.ui.listCard.array;
  // Four of four: the hero, one copy of him and two of the camp. The first camp's tip is lit and
  // the second's is not.
  expect([first?.next.Name, first?.have, p.ui.tip1.visible, p.ui.tip2.visible]).toEqual(['曹仁', 4, true, false]);
  p.tap(p.ui.btnDone); // who of the camp is given is for the player to say
  expect([p.lines.at(-1), names().length]).toEqual(['请选择需要消耗的英雄', 4]);
  p.step(3000);
  // Cell 0 is the hero himself and cell 1 his copy; cell 2 holds the two whom the player has to
  // choose.
  p.tap(p.ui.listCardStar.cell(2));
  p.step(1000);
  EntityCardMgr.getMe().lock(0, false); // something changes meanwhile
  p.step(1000);
  p.tap(HeroPicker.getMe().ui.btnAuto);
  p.tap(HeroPicker.getMe().ui.btnSure);
  p.step(1000);
  p.tap(p.ui.btnDone);
  p.step(1000);
  // Three of the four are used up. The one left has the level 30 of the better copy, not the 1 of
  // the other.
  expect([names(), LayGradeStarSucc.getMe().isOpen]).toEqual([['曹仁4 30'], true]);
});

test('who has promoted a hero chooses anew for the next one', () => {
  const p = play(MgrPalaceGradeStar.getMe, heroServer);
  for (const _ of '1234') p.player.recruit(heroId(CAO, 3));
  // These items can take the place of heroes: four are enough for two promotions of two each.
  p.player.give({ id: row(TplCardStarItem, { camp: 0, star: 3 })?.id ?? 0, cnt: 4 });
  p.settle();
  p.open();
  p.step(1000);
  p.tap(p.ui.listCardStar.cell(2));
  p.step(1000);
  p.tap(HeroPicker.getMe().ui.btnAuto);
  p.tap(HeroPicker.getMe().ui.btnSure);
  p.step(1000);
  const given = () => p.ui.listCardStar.array.map(({ chosen }) => chosen.length);
  const before = given();
  p.tap(p.ui.btnDone);
  p.step(1000);
  // Before, the hero, his copy and two given fill the slots. Afterwards the remaining two copies
  // fall into place by themselves, while the third slot is empty and waits for the player.
  expect([before, given()]).toEqual([
    [1, 1, 2],
    [1, 1, 0],
  ]);
});

test('a hero becomes another one of his star, keeps his level, and leaves a copy of himself', () => {
  const p = play(ManagerCardTrans.getMe, palaceServer);
  const picker = HeroPicker.getMe();
  // Opens the picker by tapping the box, taps the hero of that name and confirms.
  const choose = (box: Parameters<typeof p.tap>[0], name: string) => {
    p.tap(box);
    p.step(1000);
    p.tap(
      picker.ui.listCard.cells.find(
        ({ dataSource }) => dataSource?.of instanceof Object && 'Name' in dataSource.of && dataSource.of.Name === name,
      ),
    );
    p.tap(picker.ui.btnSure);
    p.step(1000);
  };
  p.player.recruit(heroId(CAO, 4), { lev: 30 });
  p.player.recruit(heroId(XU, 3), { lev: 1 });
  // Just what the table asks for four stars: 20 * (4 - 3) = 20, besides one copy of the target.
  p.player.give({ id: STONE, cnt: 20 });
  p.open();
  p.step(1000);
  p.player.recruit(heroId(CAO, 5), { lev: 2 });
  p.step(1000);
  expect(p.ui.listCard.array.map(({ of }) => 'Star' in of && of.Star)).toEqual([4, 5]); // whoever comes pushes nobody away
  p.tap(p.ui.listCard.cell(0));
  expect(p.ui.listCard.array.map(({ chosen }) => chosen)).toEqual([true, false]);
  choose(p.ui.boxTar, '许褚');
  p.tap(p.ui.btnTrans);
  p.step(1000);
  expect(LayReturns.getMe().m_Data?.items).toEqual([{ id: 10000000 + heroId(CAO, 3), cnt: 1 }]);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(1000);
  // 许褚 with three stars was used up and the stones are gone. The hero kept level 30, and his copy
  // came back as 曹仁 with three stars.
  expect([names(), p.player.count(STONE), p.ui.boxPay.visible]).toEqual([['许褚4 30', '曹仁5 2', '曹仁3 1'], 0, false]);

  LayGotItm.getMe().TurnOff();
  p.player.give({ id: STONE, cnt: 20 });
  p.step(1000);
  p.tap(p.ui.listCard.cell(0));
  // The copy left behind by the first replacement now pays for the way back.
  choose(p.ui.boxTar, '曹仁');
  p.tap(p.ui.btnTrans);
  p.step(1000);
  p.cut(() => p.tap(LayReturns.getMe().ui.btnDone));
  p.step(1000);
  expect([names()[0], p.ui.boxPay.visible]).toEqual(['曹仁4 30', false]); // he is not to become what he is
});
