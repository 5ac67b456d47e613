import { expect, test, vi } from 'vitest';
import { TblRuneAttr, TblShiYong, TplCardLev } from '#gen/tables';
import {
  AttrKind,
  AttrUtils,
  CardUtils,
  CRedDot,
  EntityCardMgr,
  EntityItem,
  GlobalData,
  HeroPicker,
  HeroPrice,
  HeroTab,
  LayReturns,
  leadTo,
  row,
  send,
  TipBox,
  WealthDefine,
} from '#kit';
import { resources } from '#stand/goods';
import { sample } from '#stand/pack';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../skins/index.ts';
import './index.ts';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { skinServer } from '../skins/skins.stand.ts';
import { TipHeroFashion } from '../skins/TipHeroFashion.ts';
import { HeroBase } from './HeroBase.ts';
import { HeroStar } from './HeroStar.ts';
import { heroServer } from './heroes.stand.ts';
import { MgrCardStore } from './MgrCardStore.ts';
import { MgrHeroLay } from './MgrHeroLay.ts';
import { takeAll } from './wear.ts';

const CAO = 1009; // 曹仁, found with three stars
const XU = 1008; // 许褚, of the same camp

/**
 * Heroes are recruited before the list opens, so it starts out filled. The function hero looks its
 * index up anew at each call, in order of recruiting: once hero 1 is gone, hero(1) is the one who
 * was hero 2. Use tell for a request whose answer must be in before the next line.
 */
function owned(...heroes: [sign: number, star: number, lev?: number][]) {
  const p = play(MgrCardStore.getMe, heroServer);
  for (const [sign, star, lev = 1] of heroes) p.player.recruit(heroId(sign, star), { lev });
  p.open();
  const names = () => p.ui.listItems.array.map(({ Name, Star }) => `${Name}${Star}`);
  const tell: typeof send = (...what) => {
    send(...what);
    p.settle();
  };
  return { ...p, tell, names, window: MgrHeroLay.getMe(), hero: (n: number) => EntityCardMgr.getMe().Cards[n]! };
}

test('heroes are listed by camp, those who fight first; locks and room follow the server', () => {
  const p = owned([2008, 3], [CAO, 4], [XU, 3, 9], [CAO, 3]);
  // Nobody fights yet, so four stars lead, and of the three-star heroes 许褚 at level 9 stands
  // before 曹仁 at level 1.
  expect(p.names()).toEqual(['曹仁4', '许褚3', '曹仁3', '魏延3']);
  // The hero at index 3 is the three-star 曹仁, who must now pass the one with four stars.
  fake('s_FormationMgr', { IsInFormationType: (id) => id === p.hero(3).OnlyID, IsInFormation: () => false, isAssistCard: () => false });
  p.tap(p.ui.tabBelong.items[1]);
  // The camp narrows the list to three, while the label still counts all four heroes against the
  // 200 places.
  expect([p.names(), p.ui.labGrid.text]).toEqual([['曹仁3', '曹仁4', '许褚3'], '4/200']);

  fake('s_DragMgr', { ChkCardRD: () => true });
  p.window.ShowCardLay(p.hero(1));
  p.step(1000);
  expect([p.window.ui.imgTipPellet.visible, p.window.ui.imgTipFeature.visible]).toEqual([true, false]);
  // Two quick taps have to count as one. If both got through, the second would unlock him again.
  p.doubleTap(p.window.ui.btnLock);
  expect([p.hero(1).locked, p.lines.at(-1)]).toEqual([true, '英雄已锁定']);
  const cap = () => HeroBase.getMe().ui.labMaxLev.text;
  // Read before the crystal is faked below, to have the cap of a hero who stands on his own level.
  const alone = cap();
  p.step(1000);
  p.cut(() => p.tap(p.window.ui.btnLock));
  expect(p.hero(1).locked).toBe(false); // the answer was lost, but not what it said
  p.doubleTap(p.window.ui.btnLock);
  fake('s_Crystal', { isAdded: () => true });
  p.push('3.123', { alllockedcards: [p.hero(2).OnlyID] });
  p.step();
  expect([1, 2].map((n) => p.hero(n).locked)).toEqual([true, true]); // who is not named stays as he is
  p.window.refresh();
  p.step();
  expect([alone, cap()]).toEqual(['/20级', '共鸣中']);
  // A refusal carries figures too, and they must not be taken over: the size stays at 200, not
  // 999.
  p.push('3.37', { thecode: 1, finalbuytime: 9, finalherobagsize: 999 });
  p.step();
  expect(GlobalData.BagSize).toBe(200);
  // Exactly the price of the first two purchases, 100 and 200. Each adds 10 places, so 200 becomes
  // 220, and the new day takes nothing of it back.
  p.player.give({ res: 2, cnt: 300 });
  for (const _ of [1, 2]) p.tell('3.36', {});
  p.nextDay();
  expect([GlobalData.BagSize, GlobalData.BagBuyTime]).toEqual([220, 2]);
});

test('empty places follow the heroes; one that somebody comes into shows all of him', () => {
  const p = owned([2008, 3], [CAO, 4]);
  // Gives false in place of the name when the label is hidden, so an empty cell reads as three
  // times false.
  const shown = () =>
    p.ui.listItems.cells.slice(0, 3).map(({ ui, touchable }) => [ui.labName.visible && ui.labName.text, ui.ctn.visible, touchable]);
  const all = shown();
  expect(all).toEqual([
    ['曹仁', true, true],
    ['魏延', true, true],
    [false, false, false],
  ]);
  p.tap(p.ui.tabBelong.items[1]);
  // 魏延 is of another camp, so the second cell has to look just like the third, which was empty
  // from the start.
  expect(shown()).toEqual([all[0], all[2], all[2]]);
  p.tap(p.ui.tabBelong.items[0]);
  expect(shown()).toEqual(all);
  p.tap(p.ui.tabBelong.items[3]);
  expect([p.ui.listItems.cells.length, p.ui.imgNil.visible]).toEqual([0, true]);
});

test('a lent hero comes first, has what his row says, and cannot be raised', () => {
  // In these columns a bar parts the entries and an underscore the numbers within one: 11_2|12_3
  // gives skill 11 at level 2 in place 0 and skill 12 at level 3 in place 1. A plain 0 in mingge
  // leaves him without fates.
  sample(TblShiYong, {
    index: 3,
    cardId: heroId(2001, 5),
    sycLv: 100,
    grade: 5,
    flySkills: '0',
    jueji: '11_2|12_3',
    mingge: '0',
    xinde: '0',
    tianshu: '71|72',
    lingshi: '81_3|82_1',
    lingshiAttr: '2_50:1_300:3_7|1_90',
    zzskill: '820_2',
  });
  sample(TblRuneAttr, { id: 71, attr1: '2_40|9_50', attr2: '0', skill1: '801_1|802_1' });
  const p = owned([CAO, 4]);
  // The field tblindex names the row sampled above, while onlyid is what he is found by
  // afterwards.
  p.push('3.194', { updatecards: [{ tblindex: 3, onlyid: 77, endtick: 9 }] });
  p.step();
  const [lent] = p.ui.listItems.array;
  // The lent hero stands first in the list but takes up no place, hence 1 of 200 with two heroes
  // shown.
  expect([p.names(), p.ui.labGrid.text, lent]).toMatchObject([['关羽5', '曹仁4'], '1/200', { Lev: 100, isTryUse: true, Fates: [] }]);
  expect(lent?.JueXue.map(({ skillid, lev, pos }) => [skillid, lev, pos])).toEqual([
    [11, 2, 0],
    [12, 3, 1],
  ]);
  expect([lent?.rune.map(({ pos, attrs, skills }) => [pos, attrs, skills.length]), lent?.Assists[0]?.skilllev]).toEqual([
    [
      [0, [{ type: 2, value: 40 }], 1],
      [1, [], 0],
    ],
    2,
  ]);
  // The first attribute of an ornament is its base and the rest are extras: 2_50:1_300:3_7 gives
  // the base value 50 and extras of types 1 and 3, while 1_90 has a base only.
  expect(lent?.lsitms.map(({ intenlv, attr }) => [intenlv, attr?.baseattr?.value, attr?.exattrs.map(({ type }) => type)])).toEqual([
    [3, 50, [1, 3]],
    [1, 90, []],
  ]);
  HeroStar.getMe();
  p.window.ShowCardLay(lent);
  expect(p.window.ui.tabType.items[HeroTab.Star]?.visible).toBe(false);
  const { boxFree, boxCost, btnQuaUp, imgTipQua } = HeroBase.getMe().ui;
  expect([boxFree, boxCost, btnQuaUp, imgTipQua].map(({ visible }) => visible)).toEqual([true, false, false, false]);
  p.push('3.194', { updatecards: [{ tblindex: 3, onlyid: 77 }] }); // for good
  p.step();
  p.window.ShowCardLay(EntityCardMgr.getMe().getCard(77));
  expect([boxFree.visible, HeroBase.getMe().ui.labFreeTime.visible]).toEqual([true, false]);
  p.step(1000);
  p.tap(p.window.ui.boxEquip1);
  expect(p.lines.at(-1)).toBe('试用英雄无法进行此操作');
});

test('another star takes copies by itself and others as the player says; who is locked is refused', () => {
  // Index 0 is the one to be raised, 1 his copy, and 2 to 4 are candidates for the second cost, of
  // whom 2 gets locked.
  const p = owned([CAO, 3], [CAO, 3], [XU, 3], [XU, 3], [XU, 3]);
  const star = HeroStar.getMe();
  const picker = HeroPicker.getMe();
  EntityCardMgr.getMe().lock(p.hero(2).OnlyID, true);
  // Attributes bound from outside must be part of the promised values as well, or these would
  // differ from what he really has after the rise.
  AttrUtils.bindFuncExt('hero', () => [
    { type: 2, value: 30 },
    { type: 9, value: 2000 },
  ]); // gear, say
  p.window.OpenCardTabByOid(p.hero(0).OnlyID, HeroTab.Star);
  p.step(1000);
  const slots = () => star.ui.listCardStar.array.map(({ chosen, need }) => `${chosen.length}/${need.count}`);
  const dots = () => star.ui.listCardStar.cells.map(({ ui }) => ui.imgTip.visible);
  // The copy is chosen without a tap. The dot marks only the cost that can still be filled, so the
  // complete one has none.
  expect([slots(), dots()]).toEqual([
    ['1/1', '0/2'],
    [false, true],
  ]);
  p.tap(star.ui.listCardStar.cell(1));
  p.step(1000);
  p.tap(picker.ui.btnAuto);
  p.tap(picker.ui.btnSure);
  p.step(1000);
  expect(slots()).toEqual(['1/1', '2/2']);
  // Kept from before the rise, because the list moves on to the following star afterwards.
  const promised = star.ui.listAttrs.array.map(({ nextValue }) => nextValue);
  // Empties the record of what was sent, so that the count below covers the double tap alone.
  p.sent();
  p.doubleTap(star.ui.btnUpStar);
  expect(p.sent().filter(([cmd]) => cmd === '3.56').length).toBe(1);
  p.step(1000);
  expect(AttrKind.GetRoundAttr(p.hero(0).Attrs).map(({ value }) => value)).toEqual(promised);
  // Three of five are used up: the copy and the two 许褚 who were not locked.
  expect(EntityCardMgr.getMe().Cards.map(({ Name, Star }) => `${Name}${Star}`)).toEqual(['曹仁4', '许褚3']);
  // The locked 许褚 was at index 2 and has moved up to 1.
  expect([p.hero(1).locked, p.window.ui.star.Star, slots()]).toEqual([true, 4, ['0/1', '0/2']]);
  // Somebody who arrives while the tab is open is only pointed out by a dot. Coming back to the
  // tab chooses him.
  p.player.recruit(star.ui.listCardStar.array[0]?.need.card ?? 0);
  p.step(1000);
  expect(dots()).toEqual([true, false]);
  p.window.OpenCardTabByOid(p.window.currID, HeroTab.Base);
  p.window.OpenCardTabByOid(p.window.currID, HeroTab.Star);
  expect(slots()).toEqual(['1/1', '0/2']);
});

test('who was chosen and then locked is no longer among those who are given, and the server refuses him', () => {
  const p = owned([CAO, 3], [CAO, 3]);
  // The last argument keeps the hero who is to rise out of the choice, which leaves the other copy
  // as the only one to pay with.
  const price = HeroPrice.of([{ id: heroId(CAO, 3), cnt: 1 }], [], p.hero(0).OnlyID);
  price.fill();
  expect([price.payable, price.request.Parm1OnlyId]).toEqual([true, [p.hero(1).OnlyID]]);
  p.tell('3.122', { opttype: 0, param1: p.hero(1).OnlyID });
  expect([price.payable, price.paid, price.request.Parm1OnlyId]).toEqual([false, false, []]);
  // Sent by hand, because the price no longer offers the locked hero. The server has to refuse him
  // by itself, and both heroes are still there.
  p.tell('3.56', { HeroOnlyId: p.hero(0).OnlyID, Parm1OnlyId: [p.hero(1).OnlyID] });
  expect(p.player.heroes.length).toBe(2);
});

test('the window follows its hero by id: neighbours who were used up are passed over, and it closes when he is gone', () => {
  const p = owned([CAO, 5], [CAO, 4], [CAO, 3]);
  p.window.ShowCardLay(p.hero(0));
  p.step(1000);
  // The neighbour leaves while the window is open, so the next button has to lead from five stars
  // straight to three.
  p.player.dismiss([p.hero(1).OnlyID]);
  p.step();
  p.tap(p.window.ui.btnNext);
  // The whole list is told anew. The window must then hold the hero object of the new list, found
  // by his id, and not the one from before.
  p.push('3.45', { cards: p.player.heroes, heroExp: 0 });
  p.step(1000);
  expect([p.window.card === p.hero(1), p.window.card?.Star, p.window.ui.btnNext.visible]).toEqual([true, 3, false]);
  p.player.dismiss([p.window.currID]);
  p.step();
  expect(p.window.isOpen).toBe(false);
});

test('whoever is led from a hero to the list finds all there at work, and each window shows the hero that was tapped last', () => {
  const p = owned([2008, 3], [2003, 5], [2001, 5]);
  p.player.me.of(skinServer);
  p.mgr.master?.TurnOff(); // he comes to his hero from elsewhere
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.tap(node);
    p.step(1000);
  };
  p.window.ShowCardLay(p.hero(2));
  p.step(1000);
  tap(p.window.ui.btnFeature);
  leadTo(() => p.mgr.TurnOn());
  p.step(1000);
  tap(p.ui.tabBelong.items[2]);
  tap(p.ui.imgAdd);
  // 魏延 leaves while the cost dialog lies over the list. When it closes, the names and the count
  // must already be without him.
  p.player.dismiss([p.hero(0).OnlyID]);
  p.step(1000);
  tap(LayTipCost.getMe().ui.btnCancel);
  expect([p.names(), p.ui.labGrid.text]).toEqual([['关羽5', '赵云5'], '2/200']);
  const skins = TipHeroFashion.getMe();
  const before = skins.isOpen;
  tap(p.ui.listItems.cell(1));
  expect([before, skins.isOpen]).toEqual([true, false]); // those of the hero before wait for nobody
  tap(p.window.ui.btnFeature);
  const { ui } = skins;
  // Going on to another skin must stay with 赵云, who was tapped last, and not return to 关羽, whose
  // skins were open before.
  tap(ui.btnNext);
  expect(ui.labName.text).toContain('赵云');
});

test('levels come as many at once as can be paid, then the grade that they wait for; who fights shows that it can be done', () => {
  const p = owned([CAO, 5, 18], [XU, 5, 18]);
  const base = HeroBase.getMe();
  const buttons = () => [base.ui.btnLevUp, base.ui.btnQuaUp].filter(({ visible }) => visible).map(({ label }) => label);
  fake('s_FormationMgr', { IsInFormationType: (id) => id === p.hero(0).OnlyID, IsInFormation: () => false, isAssistCard: () => false });
  p.window.ShowCardLay(p.hero(0));
  p.step(1000);
  expect([buttons(), base.ui.imgTipUp.visible, CRedDot.tipType('RedEm_Kapai')]).toEqual([['升级'], false, false]);
  // The cost of a level stands in the row of the level that is reached, so going from 18 to 20
  // takes rows 19 and 20.
  const price = (levels: number[]) => levels.flatMap((lev) => resources(row(TplCardLev, lev)?.cost2 ?? []));
  p.player.give(...price([19, 20]), { id: 400107, cnt: 10 });
  for (let frame = 0; frame < 30; frame++) p.step();
  // Both levels can be paid, so the button offers them in one step.
  expect([buttons(), CRedDot.tipType('RedEm_Kapai')]).toEqual([['升2级'], true]);
  // The other hero has the same stars and level and could be raised as well, but he does not fight
  // and so gets no dot.
  expect([0, 1].map((n) => CardUtils.getMe().getTip(p.hero(n).OnlyID))).toEqual([true, false]);

  const shines = vi.spyOn(p.window.untilClosed, 'grown');
  p.tap(base.ui.btnLevUp);
  p.step(1000);
  // Two levels at once shine a single time. At 20 the grade is due, and it has no dot because its
  // price is not there yet.
  expect([p.hero(0).Lev, buttons(), base.ui.imgTipQua.visible, shines.mock.calls.length]).toEqual([20, ['升阶'], false, 1]);
  p.player.give(resources('63_500')[0]!);
  p.step(1000);
  p.tap(base.ui.btnQuaUp);
  for (let frame = 0; frame < 30; frame++) p.step();
  // The ten items given earlier were left alone by the levels and are all gone with the grade,
  // after which levels are on offer again.
  expect([p.hero(0).GLev, buttons(), p.player.lacks({ id: 400107, cnt: 1 }) > 0]).toEqual([1, ['升级'], true]);
  expect([CRedDot.tipType('RedEm_Kapai'), p.window.ui.boxCP.dataSource?.cp]).toEqual([false, p.hero(0).Cp]);
});

test('a hero who begins anew gives back what he has cost; one who is resolved leaves with his window, and what his stars have cost only after a word', () => {
  const p = owned([CAO, 4, 30], [XU, 3, 20]);
  const { ui } = p.window.ShowCardLay(p.hero(0)) ?? p.window;
  const box = LayReturns.getMe();
  // A second passes before and after each tap, so that the window or menu opened by one node is
  // ready for the next.
  const tap = (...nodes: Parameters<typeof p.tap>[0][]) => {
    for (const node of nodes) {
      p.step(1000);
      p.tap(node);
      p.step(1000);
    }
  };
  const gold = () => GlobalData.CoinRes.Gold;
  // The gold in totalCost adds up everything up to that level, so it can be compared directly with
  // what is given back.
  const spent = (lev: number) => row(TplCardLev, lev)?.totalCost.find(({ type }) => type === 1)?.value;
  tap(ui.btnOper, ui.btnReborn);
  expect(box.ui.listItems.array[0]).toMatchObject({ cardInfo: { lev: 1 }, baseInfo: { name: '曹仁' } });
  const empty = vi.fn();
  fake('s_exSK', { clearEXSkillById: empty });
  p.sent();
  tap(box.ui.btnDone);
  // He had no gold before, so all of it comes from the levels up to 30.
  expect([p.hero(0).Lev, gold()]).toEqual([1, spent(30)]);
  // The insights are cleared when the server tells him at level 1, not already when the request
  // goes out.
  expect(empty).toHaveBeenCalledOnce();
  tap(ui.btnOper, ui.btnReborn);
  expect([p.lines.at(-1), box.isOpen]).toEqual(['该英雄尚未升级，无需重生', false]);

  const before = gold();
  p.window.ShowCardLay(p.hero(1));
  // Far above the daily limit. The box still opens to show the returns, but without a button to
  // confirm.
  p.player.set(WealthDefine.WT_CARDREBONE, 99);
  p.settle();
  tap(ui.btnOper, ui.btnReborn);
  expect([box.isOpen, box.ui.btnDone.visible]).toEqual([true, false]); // no more of them today
  box.TurnOff();
  tap(ui.btnOper, ui.btnResolve, box.ui.btnDone);
  expect([p.window.isOpen, p.names(), gold() - before]).toEqual([false, ['曹仁4'], spent(20)]);

  const way = vi.fn();
  // Answers yes at once, which takes the way to the recovery instead of the box. That question
  // comes up because this hero has four stars and the recovery would take him.
  const question = vi.spyOn(TipBox, 'STip').mockImplementation((_, yes) => yes?.() as never);
  fake('s_CardRecovery', { takes: () => true, openFor: way });
  p.window.ShowCardLay(p.hero(0));
  tap(ui.btnOper, ui.btnResolve);
  expect([question.mock.lastCall?.[0], way.mock.calls, box.isOpen]).toEqual([expect.stringContaining('不会返还'), [[p.hero(0)]], false]);
});

test('who has begun anew can take off the artifact that he could not put on now', () => {
  const p = owned([CAO, 4], [XU, 4]);
  const opened: unknown[] = [];
  const artifact = new EntityItem(400201);
  fake('s_GodWeapon', { ChkIsLock: () => false, ChkRDFairy: () => false });
  // Only the second hero wears an artifact. A tap on the empty place of the first must open
  // nothing, so one entry is expected from two taps.
  fake('s_CEquipMgr', { getEquip: (hero) => (hero === p.hero(1).OnlyID ? artifact : undefined), GetHeroEquips: () => [] });
  fake('LayGodWeaponList', { OpenLay: (slot) => void opened.push(slot.equip) });
  for (const n of [0, 1]) {
    p.window.ShowCardLay(p.hero(n));
    p.step(1000);
    p.tap(p.window.ui.boxEquip7);
  }
  expect(opened).toEqual([artifact]);
});

test('a gem moves over into a better piece that has none, and leaves alone one that is there already', () => {
  const p = owned([CAO, 4]);
  const gem = (gemonlyid: number) => ({ gems: [{ gemitemid: 230001, gemonlyid, lev: 1, randomattrtype: 0, randomattrval: 0 }] });
  const worn = Object.assign(new EntityItem(GEAR[0]![0], 1, 5), gem(7)); // told without the gem's kind
  // Slot 0 keeps reporting the old piece with its gem, so both rounds start alike and differ only
  // in the state of the new piece. Wearing sends its real command, which makes the order visible.
  fake('s_CEquipMgr', {
    getEquip: (_, slot) => (slot ? undefined : worn),
    wearAll: (cardonlyid, pieces) => send('3.17', { cardonlyid, i64EquipId: pieces.map(({ i64Id }) => i64Id) }),
  });
  const askedFor = (state: object) => {
    p.player.give({ id: GEAR[4]![0]!, cnt: 1 });
    p.player.change([...p.player.bag.items().keys()][0]!, state);
    p.settle();
    p.sent();
    takeAll(p.hero(0));
    const asked = p.sent().map(([cmd]) => cmd);
    p.settle();
    return asked;
  };
  // The gem has to come out of the old piece before it can go into the new one. With gem 8 already
  // in the better piece, only the wearing is asked for.
  expect([askedFor({}), askedFor(gem(8))]).toEqual([['3.96', '3.17', '3.95'], ['3.17']]);
});

test('a better piece that would make him weaker, since his own is strong, is put on only if the player says so', () => {
  const p = owned([CAO, 4]);
  // Fifteen levels make the lower piece worth more than the bare better one, which is what brings
  // up the question.
  const worn = Object.assign(new EntityItem(GEAR[1]![0], 1, 5), { swhislev: 15 });
  const wearAll = vi.fn();
  fake('s_CEquipMgr', { getEquip: (_, slot) => (slot ? undefined : worn), wearAll });
  p.player.give({ id: GEAR[2]![0]!, cnt: 1 });
  p.settle();
  const ask = vi.spyOn(TipBox, 'STip').mockReset();
  takeAll(p.hero(0));
  expect([ask.mock.calls.length, wearAll.mock.calls.length]).toEqual([1, 0]);
  // The second argument is the yes of the dialog. Calling it puts the piece on, the first of the
  // two calls counted at the end.
  ask.mock.lastCall?.[1]?.();
  // Without levels the new piece is worth at least as much, so it goes on with no further
  // question.
  worn.swhislev = 0;
  takeAll(p.hero(0));
  expect([ask.mock.calls.length, wearAll.mock.calls.length]).toEqual([1, 2]);
});
