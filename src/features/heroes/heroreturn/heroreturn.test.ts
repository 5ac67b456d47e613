import { expect, test, vi } from 'vitest';
import { EntityCard, EntityCardMgr, EntityItem, GlobalData, HeroPicker, ItemEm, itemUses, LayGotItm } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { HeroRetTips } from './HeroRetTips.ts';
import { heroReturnServer } from './heroreturn.stand.ts';

const ITEM = 322001;
const GOLD = 701001;

test('only heroes of its kind can be picked, and what the tip promised comes back', () => {
  const p = play(HeroRetTips.getMe, heroReturnServer);
  const picker = HeroPicker.getMe();
  const tap = (node: Parameters<typeof p.tap>[0]) => {
    p.step(1000);
    p.tap(node);
  };
  // Two kinds are recruited so that the picker has somebody to leave out.
  for (const sign of [2001, 2004]) p.player.recruit(heroId(sign, 7), { lev: 30 });
  p.player.give({ id: ITEM, cnt: 1 });
  p.open(() => itemUses.of(ItemEm.ItemEm_Ret)?.(new EntityItem(ITEM, 1)));
  // Nobody is chosen yet, so the button must not send anything.
  tap(p.ui.btnSure);
  expect(p.sent()).toEqual([]);

  const gold = GlobalData.CoinRes.Gold;
  tap(p.ui.ImgChoose);
  expect(picker.ui.listCard.array.map(({ of }) => of instanceof EntityCard && of.Sign)).toEqual([2001]);
  tap(picker.ui.listCard.cell(0));
  tap(picker.ui.btnSure);
  // Read before the tap on the button: afterwards the hero has fallen and RetCard no longer finds
  // him.
  const promised = p.mgr.getCardRet(p.mgr.RetCard!).map(({ dwBaseId: id, dwCount: cnt }) => ({ id, cnt }));
  const shown = vi.spyOn(LayGotItm.getMe(), 'OpenLay').mockImplementation(() => {});
  tap(p.ui.btnSure);
  expect([p.sent(), p.mgr.isOpen, p.player.count(ITEM)]).toMatchObject([[['3.130', { rollbacktype: 2 }]], false, 0]);
  expect(promised).toContainEqual({ id: GOLD, cnt: GlobalData.CoinRes.Gold - gold });
  // The window gets the hero's icon first and the returned things behind it, so the last promised
  // entry is looked for among them all.
  expect(shown.mock.calls[0]?.[0]).toContainEqual(promised.at(-1));
  expect(EntityCardMgr.getMe().Cards.find(({ Sign }) => Sign === 2001)).toMatchObject({ Star: 5, Lev: 10 });
});

test('whoever has gone back since he was chosen is chosen no more', () => {
  const p = play(HeroRetTips.getMe, heroReturnServer);
  p.player.recruit(heroId(2001, 7), { lev: 30 });
  p.player.give({ id: ITEM, cnt: 2 });
  p.settle();
  const choose = () => {
    p.mgr.open(new EntityItem(ITEM, 2));
    p.mgr.ReDrawCard(EntityCardMgr.getMe().Cards[0]);
    p.step(1000);
  };
  vi.spyOn(LayGotItm.getMe(), 'OpenLay').mockImplementation(() => {});
  choose();
  p.slowly(() => {
    p.tap(p.ui.btnSure);
    choose();
  });
  p.settle();
  p.tap(p.ui.btnSure);
  // One item of two is left, so the second tap spent nothing: at star 5 the hero no longer suits
  // the item, although his id is still the chosen one.
  expect([p.player.count(ITEM), EntityCardMgr.getMe().Cards[0]?.Star, p.ui.cardinfo.visible]).toEqual([1, 5, false]);
});
