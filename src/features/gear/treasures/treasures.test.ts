/*
 * Checks feeding, breaking through, resetting and making of treasures. The first tests call the
 * rules of treasures.ts with bare values; the others open a screen with play, tap its buttons and
 * let treasureServer answer. In these, what is given to p.player is there for the screen after
 * p.settle, and p.step lets time pass before a result is read. The long test goes on with one
 * treasure from step to step, so its numbers depend on all that came before.
 */
import { expect, test } from 'vitest';
import { CardUtils, EntityCardMgr, GlobalData, GlobalRef, LayReturns, set } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { TREASURE_CORE, TREASURE_EXP } from '#stand/rows/treasures';
import { fake, play } from '#test/play';
import '../../items/itemtips/index.ts';
import '../../system/role/index.ts';
import '../forging/index.ts';
import '../worn/index.ts';
import './index.ts';
import { LayChooseCnt } from './LayChooseCnt.ts';
import { MgrLingBaoInten } from './MgrLingBaoInten.ts';
import { MgrLingBaoMerage } from './MgrLingBaoMerage.ts';
import { LayLingBaoList, TipLingBao } from './TipLingBao.ts';
import { treasureServer } from './treasures.stand.ts';
import { at, attrsOf, fed, isTreasure } from './treasures.ts';

const [SEAL, BLADE, JADE, BRONZE, HALBERD] = [400141, 400143, 400144, 400145, 400177];
const [WEI, QUN] = [0, 3];

// Each row gives level, bar and experience, then the expected level and bar. From level 8, 9999 is
// cut to the room of 100 + 110 + 120 = 330; the first two bars lead to level 10 and the last 120
// stay in its bar.
test.each([
  ['the bar is not full', 0, 0, 19, 0, 19],
  ['a full bar is the next level', 0, 0, 50, 2, 0],
  ['it stops at a gate, with a full bar', 8, 0, 9999, 10, 120],
  ['nothing goes in where the bar of a gate is full', 10, 120, 5, 10, 120],
  ['nor beyond the last level', 34, 0, 9999, 35, 370],
])('feeding: %s', (_, param1, nparm, exp, level, left) => {
  const item = set(at(HALBERD, param1), { nparm });
  expect(fed(item, exp)).toEqual({ param1: level, nparm: left });
});
test('what belongs to a camp gives half to others', () => {
  const [full, half] = [WEI, QUN].map((camp) => attrsOf(at(BLADE, 5), camp)[0]!.value);
  expect(half).toBe(full! / 2);
});

test('a worn treasure is fed by hand and by itself, breaks through, and gives all of it back', () => {
  const p = play(LayLingBaoList.getMe, treasureServer);
  const tip = TipLingBao.getMe();
  const inten = MgrLingBaoInten.getMe();
  p.player.recruit(heroId(4001, 7), { lev: 120 });
  p.player.give({ id: HALBERD, cnt: 1 }, { id: JADE, cnt: 1 }, { id: SEAL, cnt: 1 }, { id: TREASURE_CORE, cnt: 5 }, { res: 2, cnt: 100 });
  p.settle();
  const hero = EntityCardMgr.getMe().Cards.at(-1)!;
  const worn = () => GlobalRef.s_CEquipMgr!.GetHeroEquips(hero.OnlyID)!.find(isTreasure)!;
  // The hero screen is faked because LayEquipChange takes the wearer from currID and MgrHeroEquip
  // calls refresh on it after each change.
  fake('MgrHeroLay', { currID: hero.OnlyID, card: hero, refresh: () => {} });
  fake('s_FormationMgr', { IsInFormationType: () => true, GetHerosInType: () => [] });
  GlobalData.WorldLevel = 100;
  expect(CardUtils.getMe().ChkRD(hero)).toBe(true);
  p.open(() => p.mgr.open({ index: 4, equip: null }));
  p.tap(p.ui.listEquip.cell(0)?.ui.btnuse); // his own comes first
  expect([worn().dwBaseId, p.mgr.isOpen, CardUtils.getMe().ChkRD(hero)]).toEqual([HALBERD, false, false]);
  // His strength with the treasure at level 0. Feeding has to raise it, and the reset at the end
  // has to bring back exactly this number.
  const bare = hero.Cp;

  p.open(() => inten.open(worn()));
  const food = (id: number) => inten.ui.listCost.cells.find((cell) => cell.dataSource?.item.dwBaseId === id);
  p.tap(inten.ui.btnIntens); // nothing is chosen
  expect(p.lines.length).toBe(1);
  p.tap(food(JADE));
  p.tap(inten.ui.btnIntens);
  p.step(500);
  // The bars of levels 0 to 5 take 20 + 30 + 40 + 50 + 60 + 70 = 270, which leaves 30 in the bar
  // of level 6.
  expect([worn().param1, worn().nparm, p.player.count(JADE)]).toEqual([6, 30, 0]); // 300 points
  expect(hero.Cp).toBeGreaterThan(bare);

  const experience = () => inten.ui.listCost.cell(0);
  const count = LayChooseCnt.getMe();
  p.tap(experience());
  expect([p.lines.at(-1), count.isOpen]).toEqual(['没有可使用的经验道具', false]);
  p.player.give({ id: TREASURE_EXP, cnt: 500 });
  p.settle();
  for (const [button, chosen] of [
    ['btnClose', false],
    ['btnDone', true],
  ] as const) {
    p.tap(experience());
    p.step(400);
    p.tap(count.ui.btnAdd);
    p.tap(count.ui[button]);
    p.step(400);
    expect(experience()?.dataSource?.chosen).toBe(chosen);
  }
  for (let n = 0; n < 5; n++) {
    p.tap(inten.ui.autoBtn);
    p.tap(inten.ui.btnIntens);
    p.step(500);
  }
  // Level 6 with 30 needs 470 more to fill the bars up to that of level 10, so of the 500
  // experience 30 are left. Further rounds do not lead beyond the gate.
  expect([worn().param1, worn().nparm, inten.ui.boxBreak.visible]).toEqual([10, 120, true]);
  p.tap(inten.ui.tupoBtn);
  p.step(500);
  expect([worn().param1, worn().nparm, p.player.count(TREASURE_CORE)]).toEqual([11, 0, 0]);
  p.player.give({ id: JADE, cnt: 5 });
  p.settle();
  p.tap(food(SEAL));
  // The seal is chosen already, so the last of the five jades is a sixth piece and brings the
  // message.
  for (const cell of inten.ui.listCost.cells.filter(({ dataSource }) => dataSource?.item.dwBaseId === JADE)) p.tap(cell);
  expect(p.lines.at(-1)).toBe('最多选择5件灵宝');
  p.tap(inten.ui.btnIntens);
  expect(p.player.count(SEAL)).toBe(1); // a valuable one is asked about first
  inten.TurnOff();

  p.open(() => tip.Open(worn(), true, false));
  p.step(500);
  p.tap(tip.ui.btnRedo);
  p.step(500);
  p.tap(LayReturns.getMe().ui.btnDone);
  // Levels 0 to 10 took 770 in all and give it back; with the 30 left over that makes 800. The 5
  // cores of the gate return as well.
  expect([worn().param1, p.player.count(TREASURE_EXP), p.player.count(TREASURE_CORE)]).toEqual([0, 500 + 300, 5]);
  expect(hero.Cp).toBe(bare);
});
test('what it has eaten takes none of the five places of the next meal', () => {
  const p = play(LayLingBaoList.getMe, treasureServer);
  const inten = MgrLingBaoInten.getMe();
  p.player.give(
    { id: HALBERD, cnt: 1 },
    { id: BRONZE, cnt: 9 },
    { id: TREASURE_EXP, cnt: 1 },
    { id: TREASURE_CORE, cnt: 5 },
    { res: 2, cnt: 100 },
  );
  p.settle();
  p.open(() => inten.open(GlobalData.GetBag.getItemByBaseId(HALBERD)!));
  // Returns how many cells of the whole list are chosen, the experience included, and not how many
  // it tapped.
  const choose = (count: number) => {
    const food = inten.ui.listCost.cells.filter(({ dataSource }) => dataSource?.item.dwBaseId === BRONZE);
    for (const cell of food.slice(0, count)) p.tap(cell);
    return inten.ui.listCost.array.filter(({ chosen }) => chosen).length;
  };
  p.tap(inten.ui.listCost.cell(0));
  p.step(500);
  p.tap(LayChooseCnt.getMe().ui.btnAdd);
  p.tap(LayChooseCnt.getMe().ui.btnDone);
  p.step(500);
  expect(choose(4)).toBe(4); // they are enough: the experience is spared
  p.slowly(() => p.tap(inten.ui.btnIntens));
  expect(inten.ui.btnIntens.disabled).toBe(true); // the same food is not sent twice
  p.settle();
  p.step(600);
  p.tap(inten.ui.tupoBtn);
  p.step(600);
  // Four of nine were eaten. That all of the remaining five can be chosen shows that the eaten
  // ones no longer count towards the limit.
  expect([p.player.count(BRONZE), choose(5)]).toEqual([5, 5]);
});

test('once it has risen, only as much experience stays chosen as still fits', () => {
  const p = play(LayLingBaoList.getMe, treasureServer);
  const inten = MgrLingBaoInten.getMe();
  p.player.give({ id: HALBERD, cnt: 1 }, { id: TREASURE_EXP, cnt: 9999 });
  p.settle();
  const item = GlobalData.GetBag.getItemByBaseId(HALBERD)!;
  p.open(() => inten.open(item));
  p.tap(inten.ui.listCost.cell(0));
  p.step(400);
  p.tap(LayChooseCnt.getMe().ui.btnMost);
  p.tap(LayChooseCnt.getMe().ui.btnDone);
  p.step(400);
  p.tap(inten.ui.listCost.cell(0));
  // The room from level 0 to the full gate is 770, so 769 leads to level 10 with 119 in its bar.
  // The message is pushed by hand, and the count in the open box must then fall from 770 to 1.
  const { param1: newilev, nparm } = fed(item, inten.m_SelCnt - 1);
  p.push('3.107', { itemonlyid: item.i64Id, newilev, nparm });
  p.step(100);
  expect([inten.m_SelCnt, LayChooseCnt.getMe().ui.labMax.text]).toEqual([1, '/1']);
});

test('treasures are made of materials, and their tab tells when that can be done', () => {
  const p = play(MgrLingBaoMerage.getMe, treasureServer);
  p.open();
  p.tap(p.ui.listItems.cell(0));
  p.tap(p.ui.btnComb);
  const ways = GlobalRef.GetWayTip;
  // Without materials a tap makes nothing: one line appears and GetWayTip opens.
  expect([p.lines.length, ways?.isOpen, GlobalData.GetBag.getItemByBaseId(JADE)]).toEqual([1, true, undefined]);
  ways?.TurnOff();
  p.player.give({ id: 400102, cnt: 20 }, { id: 400108, cnt: 10 });
  p.settle();
  expect(p.ui.listItems.cell(0)?.ui.tip.visible).toBe(true);
  p.tap(p.ui.btnComb);
  expect([p.player.count(JADE), p.player.count(400102), p.ui.listItems.cell(0)?.ui.tip.visible]).toEqual([1, 0, false]);
});
