import { expect, test } from 'vitest';
import { AttrUtils, CRedDot, ItemPicker, LayReturns } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../lord/index.ts';
import './index.ts';
import { MgrYZScene } from './MgrYZScene.ts';
import { MgrYZShengJie } from './MgrYZShengJie.ts';
import { sealServer } from './seals.stand.ts';
import { Seals, scoreAt } from './seals.ts';
import { YinZhangBag } from './YinZhangBag.ts';

const [TIGER, DRAGON, PASTE, JADE, FIRST] = [270001, 270011, 400110, 48, 10001];
function begin(...seals: number[]) {
  const p = play(MgrYZScene.getMe, sealServer);
  p.player.give(...seals.map((id) => ({ id, cnt: 1 })), { id: PASTE!, cnt: 2 }, { res: JADE!, cnt: 1000 });
  p.sync();
  p.settle();
  const wear = (place: number, nth = 0) => {
    YinZhangBag.getMe().open(place);
    p.settle();
    p.tap(YinZhangBag.getMe().ui.listBag.cell(nth)?.ui.btnOper);
    p.step(600);
  };
  p.open();
  // `bonus` gives 0 while no worn seal brings attribute 20, so it can be read before anything is
  // worn.
  return { ...p, wear, bonus: () => AttrUtils.getExtAttr('lord', FIRST!).find(({ type }) => type === 20)?.value ?? 0 };
}

test('a seal that is worn strengthens all lords and the hero at its place, and grows', () => {
  const p = begin(TIGER!);
  p.player.recruit(heroId(1009, 3));
  const hero = p.player.heroes[0]!.cardonlyid;
  // Nobody commands at the first place and the hero at the second. A seal reaches the hero whose
  // index it shares, which is why place 1 is used next.
  fake('l_tongyu1', { getTYHeroInfo: () => [null, { OnlyID: hero }] as never });
  expect([p.bonus(), CRedDot.tipType('RedEm_YZTAP')]).toEqual([0, true]);
  p.wear(1);
  expect([p.bonus(), AttrUtils.getExtAttr('hero', hero).length, CRedDot.tipType('RedEm_YZTAP')]).toEqual([100, 4, false]);
  p.tap(p.ui.box2.ui.ctn);
  p.tap(p.ui.btnUp);
  // The first level adds 20 to the 100 that the seal gives by itself.
  expect([p.ui.LabContrlLV.text, p.bonus()]).toEqual(['虎威将军印+1', 120]);
});
test('no third seal of a type is worn, nor is there a hint for it', () => {
  const p = begin(TIGER!, TIGER!, TIGER!);
  for (const place of [0, 1, 2]) p.wear(place);
  // Four places are still free and one seal is in the bag, so the hint is dark because of the
  // limit of two alone.
  expect([Seals.getMe().worn.length, CRedDot.tipType('RedEm_YZTAP'), YinZhangBag.getMe().isOpen]).toEqual([2, false, true]);
});
test('others are used up to make a better seal, which can be taken back to its beginning', () => {
  const p = begin(TIGER!, DRAGON!, DRAGON!);
  p.wear(0, 0);
  p.tap(p.ui.btnupjie);
  const page = MgrYZShengJie.getMe();
  expect(page.ui.btnConfirm.disabled).toBe(true);
  const choose = (nth: number) => {
    p.tap(page.ui.btnChoose);
    p.step(600);
    p.tap(ItemPicker.getMe().ui.listCost.cell(nth));
    p.tap(ItemPicker.getMe().ui.btnSure);
    p.step(600);
    return [page.ui.labCount.text, page.ui.btnConfirm.disabled];
  };
  // The calls run from left to right, and the second choice adds to the first. One of two is not
  // enough to confirm.
  expect([choose(0), choose(1)]).toEqual([
    ['1/2', true],
    ['2/2', false],
  ]);
  p.tap(page.ui.btnConfirm);
  // The better seal gives 200 in place of 100, and both of the others are used up.
  expect([p.bonus(), Seals.getMe().bag.length]).toEqual([200, 0]);
  page.TurnOff();
  p.step(600);
  p.tap(p.ui.btnchongzhi);
  p.step(600);
  p.tap(LayReturns.getMe().ui.btnDone);
  // Back at its first grade the seal gives 100 again, and two seals have returned to the bag.
  expect([p.bonus(), Seals.getMe().bag.length]).toEqual([100, 2]);
});

test('a seal that never rose only loses its levels when it is taken back', () => {
  const BEST = 270009;
  const p = begin(BEST);
  p.wear(0);
  p.tap(p.ui.btnUp);
  p.step(600);
  p.tap(p.ui.btnchongzhi);
  p.step(600);
  p.tap(LayReturns.getMe().ui.btnDone);
  // No lower grade leads to this seal, so its id stays and its level falls to 0. The paste is back
  // at the 2 that `begin` gave.
  expect([Seals.getMe().worn.map(({ baseid, intenlev }) => [baseid, intenlev]), p.player.count(PASTE!)]).toEqual([[[BEST, 0]], 2]);
});

test('the score counts what each attribute has grown by, in whichever order', () => {
  // `pairs` is declared on the next line; that works because `at` is first called after it.
  const at = (zgdec: number[][], wjdec: number[][]) => ({ zgdec: pairs(zgdec), wjdec: pairs(wjdec) }) as never;
  const pairs = (list: number[][]) => list.map(([type, value]) => ({ type, value }));
  const first = at(
    [
      [1, 100],
      [2, 50],
    ],
    [[3, 10]],
  );
  // The types stand in the other order here. Matched by type they grow by 60, 30 and 6; matched by
  // position the first would seem to fall from 100 to 80.
  const grown = at(
    [
      [2, 80],
      [1, 160],
    ],
    [[3, 16]],
  );
  const same = at(
    [
      [1, 160],
      [2, 80],
    ],
    [[3, 16]],
  );
  // A level compared with itself has grown by 0 everywhere, so the score comes back as it went in.
  expect(scoreAt(first, first, 1000)).toBe(1000);
  expect(scoreAt(first, grown, 1000)).toBeGreaterThan(1000);
  expect(scoreAt(first, grown, 1000)).toBe(scoreAt(first, same, 1000));
});
