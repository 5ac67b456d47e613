/*
 * Plays the shop windows the way a player uses them, by taps and passing time, and checks the
 * texts, amounts and messages that follow. Requests are answered by `shops` for goods with fixed
 * rows or by `randomShops` for drawn ones, so a test sees the way from the tap to the answer and
 * back to the shelf. The expected numbers come from the rows those two set up: changing a price, a
 * limit or the order of goods there changes them here. `index.ts` is imported for its effect,
 * since it provides the entries of `GlobalRef` and the action through which many tests open a
 * shop.
 */
import { expect, test, vi } from 'vitest';
import { TblShop, TplRandShop } from '#gen/tables';
import { ActionID, FunctionID, GameAction, GlobalID, GlobalRef, LayGotItm, rows, WealthDefine } from '#kit';
import '#stand/rows/index';
import { sample } from '#stand/pack';
import { fake, play } from '#test/play';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import { MgrRoleSubFun } from '../../system/role/MgrRoleSubFun.ts';
import { CampShop } from './CampShop.ts';
import { randomShops } from './random.stand.ts';
import { ShopWindow } from './ShopWindow.ts';
import { shops } from './shop.stand.ts';
import { TipShop } from './TipShop.ts';
import { WareTip } from './WareTip.ts';
import './index.ts';

/**
 * Drops the tags, so that texts are compared without their colours.
 */
const plain = (html: unknown) => String(html).replace(/<.*?>/g, '');

test('goods are bought up to their limit, which begins anew with the day', () => {
  const p = play(ShopWindow.getMe, shops);
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open();
  const third = () => p.ui.listItem.cell(2);
  // Read anew at each call: the limit, whether it is sold out, and the money left.
  const shelf = () => [plain(third()?.ui.limit.html), third()?.ui.soldout.visible, p.ui.labNum.text];
  expect(shelf()).toEqual(['每日限购 0/3', false, '5000']);
  p.tap(third());
  const { ui } = WareTip.getMe();
  p.step(400);
  p.tap(ui.btnMax);
  p.tap(ui.btnBuy);
  p.step(400);
  // The third goods cost 300 and are limited to 3, so the button for the most takes 900 of the
  // 5000.
  expect(shelf()).toEqual(['每日限购 3/3', true, '4100']);
  p.tap(third());
  // Sold-out goods answer the tap with this line.
  expect(p.lines).toEqual(['购买次数已用完']);
  p.nextDay();
  p.settle();
  // The new day gives back the limit but not the money.
  expect(shelf()).toEqual(['每日限购 0/3', false, '4100']);
});

test('whoever has no room for what he buys is told so, and keeps his money', () => {
  const p = play(ShopWindow.getMe, shops);
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open();
  MgrRoleSubFun.getMe(); // tells results
  // No free place in the bag, though there is money enough, so that room is the only reason for a
  // refusal.
  vi.spyOn(p.player.bag, 'free').mockReturnValue(0);
  p.tap(p.ui.listItem.cell(2));
  p.step(400);
  p.tap(WareTip.getMe().ui.btnBuy);
  expect([p.lines, p.ui.labNum.text]).toEqual([['背包空间不足，请先整理背包'], '5000']);
});

test('the tab of a function that is still closed says so, and the shop stays where it was', () => {
  const p = play(ShopWindow.getMe, shops);
  let open = false;
  // `open` is read at each call, so setting it later opens the function without another fake.
  fake('s_FOpen', { FunOK: () => true, LayCanOpen: () => open });
  p.open();
  const goods = () => p.ui.listItem.array.map(({ item }) => item.id);
  const first = goods();
  p.ui.tabShop.selectedIndex = 4;
  p.settle();
  // The tab has to spring back and the goods must be the same as before; a tab that moved alone
  // would no longer match its shelf.
  expect([p.ui.tabShop.selectedIndex, goods()]).toEqual([0, first]);
  open = true;
  p.ui.tabShop.selectedIndex = 4;
  p.settle();
  // Item 230003 is the first of the goods of type 4.
  expect([p.ui.tabShop.selectedIndex, goods()[0]]).toEqual([4, 230003]);
});

test('a way to something that is sold leads to its shelf', () => {
  const p = play(ShopWindow.getMe, shops);
  // Gives the tab, the department and whether the goods can be seen there, which also catches a
  // list that was not scrolled to them.
  const shelfOf = (wanted: number) => {
    GameAction.doAction(ActionID.FID_Shangdian, { wanted });
    p.settle();
    const { tabShop, listPoint, listItem } = p.ui;
    const ware = listItem.cells.find(({ visible, dataSource }) => visible && dataSource?.item.id === wanted);
    return [tabShop.items[tabShop.selectedIndex]?.label, listPoint.selectedItem?.name, ware !== undefined];
  };
  // Each number stands for a case: goods in a department, in a shop without departments, in the
  // second group of the first shop, in two departments of which 海岛 is taken, and goods that nobody
  // sells, which lead to the first shop.
  expect([400111, 400109, 207001, 400118, 1].map(shelfOf)).toEqual([
    ['积分', '军功', true],
    ['时装', undefined, true],
    ['商城', undefined, true],
    ['积分', '海岛', true],
    ['商城', undefined, false],
  ]);
});

test('a department that has opened since is there when the player comes again', () => {
  // A drawn shop with `type2` 0 becomes a department of the first tab, but only from level 90.
  sample(TplRandShop, { id: 90, type: 90, type2: 0, ptTab: 16, tabName: '珍宝', dwOpenLev: 90 });
  const p = play(ShopWindow.getMe, shops);
  const names = () => p.ui.listPoint.array.map(({ name }) => name);
  p.open();
  const before = names();
  // The level rises while the window is closed, so the new department can only show if opening
  // works out the list again.
  p.mgr.TurnOff();
  p.player.set(WealthDefine.WT_DENGJI, 90);
  p.settle();
  p.open();
  expect([before, names()]).toEqual([[], ['珍宝']]);
});

test('a shop is there once one of its departments is open, and the chaos camp once it has a part in the game', () => {
  // Holds the functions that open the skill shop's departments, and the one that the chaos camp
  // waits for. The fake looks into the set at each call, so clearing it opens them all.
  const closed = new Set<number>([FunctionID.FID_ZhuZhan, ...rows(TblShop, { type: 2 }).map(({ func }) => func)]);
  fake('s_FOpen', { FunOK: (id) => !closed.has(id), LayCanOpen: () => true });
  const p = play(ShopWindow.getMe, shops);
  const camps = CampShop.getMe();
  // Opens both windows from the start and closes them again, so the second call does not see tabs
  // left from the first.
  const seen = () => {
    p.open();
    const skills = p.ui.tabShop.items[2]?.visible;
    p.open(() => camps.TurnOn());
    const chaos = camps.ui.tabShop.items[6]?.visible;
    camps.TurnOff();
    p.mgr.TurnOff();
    return [skills, chaos];
  };
  const before = seen();
  closed.clear();
  expect([before, seen()]).toEqual([
    [false, false],
    [true, true],
  ]);
});

test('heroes of a camp are paid for with items', () => {
  const p = play(CampShop.getMe, shops);
  // Enough for two of the cheapest at 10 each, with 5 left over.
  p.player.give({ id: 207014, cnt: 25 });
  p.open(() => GlobalRef.s_ShopMgr?.OpenLay());
  p.ui.tabShop.selectedIndex = 1;
  p.settle();
  // The table has these prices rising, so this order is the work of `campShop`.
  expect(p.ui.listItem.array.map(({ price }) => price.cost)).toEqual([90, 80, 70, 60, 50, 40, 30, 20, 10]);
  p.tap(p.ui.listItem.cell(8));
  p.step(400);
  p.tap(WareTip.getMe().ui.btnMax);
  p.tap(WareTip.getMe().ui.btnBuy);
  // The limit would allow five; the most that can be bought is held down to two by the lamps.
  expect([p.ui.listItem.array[8]?.bought, p.player.count(207014)]).toEqual([2, 5]);
});

test('other features open a department by its number; one that sells nothing stays shut', () => {
  const p = play(TipShop.getMe, shops);
  // The title is made of the department's name, not the shop's, which would be 积分 for all
  // departments of this type.
  expect([GlobalRef.s_ShopMgr?.OpenType(1, 5), p.ui.title.text, p.ui.listItem.array.length]).toEqual([true, '组队商店', 6]);
  // No sample row has type 9, so the call returns false and tells the player why.
  expect([GlobalRef.s_ShopMgr?.OpenType(9), p.lines]).toEqual([false, ['该商店暂未开放']]);
});

test('limits are lifted for a price, once: not where nothing was bought, nor by a question from before', () => {
  const p = play(TipShop.getMe, shops);
  const ask = LayTipCost.getMe();
  // Goods of this department are paid for with currency 7, and lifting the limits with `WT_YB`, so
  // the two payments can't be mixed up below.
  p.player.give({ res: 7, cnt: 1000 });
  p.player.set(WealthDefine.WT_YB, 200);
  p.settle();
  GlobalRef.s_ShopMgr?.OpenType(1, 5);
  // Nothing has been bought yet: this gives the first line that is checked at the end, and no
  // question.
  p.tap(p.ui.btnReset);
  p.tap(p.ui.listItem.cell(0));
  p.step(400);
  p.tap(WareTip.getMe().ui.btnBuy);
  p.step(400);
  const lift = () => {
    p.tap(p.ui.btnReset);
    p.step(400);
  };
  lift();
  // Answers are delayed here, so the second question is asked while the first request is still on
  // its way.
  p.slowly(() => {
    p.tap(ask.ui.btnConfirm);
    p.step(800);
    lift();
  });
  p.settle();
  // By now the counts are cleared. A yes to the old question must find that out and send nothing.
  if (ask.isOpen) p.tap(ask.ui.btnConfirm);
  // 200 less one payment of 50. The money would have been enough for a second one, so 150 proves
  // that there was none.
  expect([p.player.amount(WealthDefine.WT_YB), p.lines[0]]).toEqual([150, '限购次数尚未使用，无需重置']);
});

test('what a player lacks is sold at once, and he goes on when he has it', () => {
  const p = play(TipShop.getMe, shops);
  const then = vi.fn();
  const TurnOff = vi.fn();
  fake('LayGotEasy', { TurnOff }); // what he uses at once is nothing to celebrate
  // Without currency 7 he is told so in one line, and no purchase begins.
  GlobalRef.TipBuyItm?.openByID(207015, then);
  expect(p.lines).toHaveLength(1);
  p.player.give({ res: 7, cnt: 1000 });
  GlobalRef.TipBuyItm?.openByID(207015, then);
  p.step(400);
  // An open dialog is not enough; `then` has to wait until the goods are there.
  expect(then).not.toHaveBeenCalled();
  p.tap(WareTip.getMe().ui.btnBuy);
  expect([then.mock.calls.length, p.player.count(207015), TurnOff.mock.calls.length]).toEqual([1, 1, 1]);
});

test('goods of other modes are locked until the player has come so far there', () => {
  const p = play(TipShop.getMe, shops);
  // With 20 stages done, the goods that need 5 and 20 are open, and those that need 60 and 100 say
  // what they wait for.
  GlobalRef.s_XGShop?.openType(7, -1, { finishedroundindex: 20 });
  p.settle();
  expect(p.ui.listItem.cells.slice(0, 4).map(({ ui }) => plain(ui.limit.html))).toEqual([
    '永久限购 0/1',
    '永久限购 0/1',
    '达到60关解锁',
    '达到100关解锁',
  ]);
  // Two kinds are open and unsold at 20. At 4 there is none, as the first needs 5.
  expect([GlobalRef.s_XGShop?.getCnt(7, 20), GlobalRef.s_XGShop?.chkGoods(7, 4)]).toEqual([2, false]);
  // Exactly the price of the second goods.
  p.player.set(WealthDefine.WT_YB, 200);
  p.tap(p.ui.listItem.cell(1));
  p.step(400);
  p.tap(WareTip.getMe().ui.btnBuy);
  p.nextDay();
  p.settle();
  // These rows have no `resetType`, so the new day does not bring them back.
  expect(GlobalRef.s_XGShop?.getCnt(7, 20)).toBe(1); // sold once and for all
});

test('drawn goods are refreshed for free, then for a price, then no more', () => {
  const p = play(TipShop.getMe, randomShops);
  p.player.set(WealthDefine.WT_YB, 1000);
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 1));
  const seen = () => [p.ui.btnReset.label, p.ui.labTimeRef.text, p.player.amount(WealthDefine.WT_YB)];
  expect(seen()).toEqual(['免费刷新(3/3)', '5/5', 1000]);
  // With the answer delayed, the list can be caught between the tap and the new goods.
  p.slowly(() => p.tap(p.ui.btnReset));
  expect(p.ui.listItem.disabled).toBe(true); // nobody buys what he has not seen
  p.settle();
  // The second and third refreshes are still free. The fourth costs 20, which leaves 980 and four
  // of the five paid ones.
  for (const _ of [2, 3, 4]) p.tap(p.ui.btnReset);
  expect(seen()).toEqual(['刷新商品', '4/5', 980]);
  // The 7200 seconds of `freeTime`, in milliseconds; the second after it lets the display catch
  // up.
  p.step(7_200_000);
  p.step(1000);
  expect([seen(), p.ui.boxFree.visible]).toEqual([['免费刷新(1/3)', '4/5', 980], true]);
  p.tap(p.ui.btnReset);
  expect(seen()).toEqual(['刷新商品', '4/5', 980]);
  // Four of these taps pay 20 each, down to 900. The fifth finds none left and only gets the
  // message.
  for (const _ of [1, 2, 3, 4, 5]) p.tap(p.ui.btnReset);
  expect([seen(), p.lines.at(-1)]).toEqual([['刷新商品', '0/5', 900], '刷新次数已用完']);
});

test('a free refresh that comes back with the week alone is not waited for', () => {
  const p = play(TipShop.getMe, randomShops);
  // The weekly shop opens at level 30.
  p.player.set(WealthDefine.WT_DENGJI, 40);
  p.settle();
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 16));
  const before = p.ui.btnReset.label;
  p.tap(p.ui.btnReset);
  // Its row has no `freeTime`, so once the free refresh is used there is no moment to count down
  // to.
  expect([before, p.ui.btnReset.label, p.ui.boxFree.visible]).toEqual(['免费刷新(1/1)', '刷新商品', false]);
});

test('a corner label is the picture that the goods name, or else their discount', () => {
  const p = play(TipShop.getMe, randomShops);
  // A picture gives its `skin`, a discount its `text`, so one list shows which of the two a label
  // is.
  const labels = () =>
    p.ui.listItem.cells.slice(0, 4).map(({ ui: { imgCount } }) => (imgCount.visible ? imgCount.text || imgCount.skin : ''));
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 1));
  const drawn = labels();
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(0));
  // Of the first four drawn places only the fourth is on sale. In the fixed shop the second goods
  // name a picture.
  expect([drawn, labels()]).toEqual([
    ['', '', '', '8折'],
    ['', 'ui/shop/角标热卖.png', '', ''],
  ]);
});

test('what was bought counts for its own place, also when the player has bought on before the answer came', () => {
  const p = play(TipShop.getMe, randomShops);
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 1));
  const [first, second] = [p.ui.listItem.array[1], p.ui.listItem.array[2]];
  // The place at index 2 may be bought from five times, so its count of 1 comes from the
  // repetition being held back and not from the limit.
  for (const ware of [second, second, first]) ware?.buy(1); // the repetition is refused
  p.settle();
  LayGotItm.getMe().TurnOff();
  // Had the repetition been queued without an answer to come, the count for index 1 would have
  // stayed at 0.
  expect(p.ui.listItem.array.map(({ bought }) => bought).slice(0, 4)).toEqual([0, 1, 1, 0]);
});

test('the next purchase of the same goods waits for the answer to the first', () => {
  const p = play(TipShop.getMe, randomShops);
  const tip = WareTip.getMe();
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 1));
  // Opens the goods at a place and tells whether their button to buy is shut.
  const waits = (place: number) => {
    p.tap(p.ui.listItem.cell(place));
    p.step(400);
    return tip.ui.btnBuy.disabled;
  };
  p.slowly(() => {
    expect(waits(2)).toBe(false);
    p.tap(tip.ui.btnBuy);
    p.step(400);
    // Five may be bought here and only one is on its way, so the button is shut by the waiting
    // alone.
    expect(waits(2)).toBe(true);
  });
});

test('a dialog whose goods the shop no longer sells closes', () => {
  const p = play(TipShop.getMe, randomShops);
  p.player.set(WealthDefine.WT_YB, 5000);
  p.open(() => GlobalRef.s_ShopMgr?.OpenType(1, 1));
  p.tap(p.ui.listItem.cell(3));
  // What is on the shelf, put in the form of a message. Pack 1 lists all goods, so each of them
  // finds its price again.
  const drawn = p.ui.listItem.array.map(({ item: { id, cnt } }) => ({ itemid: id, itemcount: cnt, itempack: 1 }));
  // The first message repeats the same goods and must leave the dialog open. The second turns the
  // nine places round, which puts 400108 where 400105 was.
  const told = [drawn, drawn.toReversed()].map((items) => {
    p.push('2.51', { shoptype: 1, shopinfos: [{ shoptype: 1, items }] });
    return WareTip.getMe().isOpen;
  });
  expect(told).toEqual([true, false]);
});

test('a book shows the strongest fighter who has not mastered it', () => {
  const p = play(TipShop.getMe, randomShops);
  const fighter = (Sign: number, Cp: number, lev: number) => ({
    Sign,
    Cp,
    JueXue: [{ skillid: 802, lev, pos: 0 }],
    LB: { icon: `${Sign}` },
  });
  // The strongest has level 4 and is passed over; of the two others the one with 70 goes before
  // the one with 50.
  fake('s_FormationMgr', { GetHerosInType: () => [fighter(1, 90, 4), fighter(2, 50, 3), fighter(3, 70, 1)] });
  GlobalRef.s_ShopMgr?.OpenType(1, 1);
  p.settle();
  const shown = p.ui.listItem.array.map(({ item, learner }) => [item.id, learner?.LB?.icon]);
  expect(shown).toContainEqual([802, '3']);
  // The other goods on the shelf match no skill of these fighters and must show nobody.
  expect(shown.filter(([, icon]) => icon)).toHaveLength(1);
});

test('the arena’s ticket can be bought wherever one is lacking, as often as the player likes', () => {
  const p = play(ShopWindow.getMe, shops);
  const ticket = GlobalID.getVal(15);
  p.player.set(WealthDefine.WT_YB, 10_000);
  // First as many as one purchase allows, then a single one on top.
  for (const most of [true, false]) {
    GlobalRef.TipBuyItm?.openByID(ticket, undefined, true);
    p.step(400);
    if (most) p.tap(WareTip.getMe().ui.btnMax);
    p.tap(WareTip.getMe().ui.btnBuy);
    p.step(400);
  }
  // 99 is the `singleBuyMax` of the rows, and one more makes 100; no message came in between.
  expect([p.lines, p.player.count(ticket)]).toEqual([[], 100]);
});
