/*
 * Checks which tip a thing is sent to, which buttons the general tip offers, and that a quick
 * second tap on use sends nothing more. The first test replaces the tips by fakes that note their
 * names in one list; the other two open the real general tip. All draw on the sample rows below,
 * whose ids mostly repeat the type they stand for.
 */
import { expect, test, vi } from 'vitest';
import { DuiHuanTpl, TblEquip, TblItem, TblRuneAttr, TplGetItem } from '#gen/tables';
import { EntityItem, GlobalData, type Slots } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { fake, play } from '#test/play';
import './index.ts';
import { SItemTips } from './SItemTips.ts';
import { TipItm } from './TipItm.ts';

sample(
  TblItem,
  { id: 1, type: 2, useStr: '使用', getWay: '9' },
  { id: 2, type: 21, canMelt: 1, useStr: 0 },
  { id: 3, type: 21, changeType: 5, useStr: '使用', isDuihuan: '4_10_1' },
  { id: 4, type: 21 },
  { id: 19, type: 19 },
  { id: 15, type: 15 },
  { id: 18, type: 15, gameActionId: -1 },
  { id: 23, type: 23 },
  { id: 28, type: 28 },
  { id: 101, type: 1, subType: 1 },
  { id: 102, type: 1, subType: 2 },
  { id: 105, type: 1, subType: 4 },
);
// Items 102 and 105 share index 5, so their subType has to tell them apart.
sample(TblEquip, { id: 101, index: 1 }, { id: 102, index: 5 }, { id: 105, index: 5 });
sample(TblRuneAttr, { id: 4, isExp: 1 });
sample(DuiHuanTpl, { index: 5, phase: 1 });
sample(TplGetItem, { id: 9, desc: '商店' });

test('each kind of thing has its tip; what none tells of gets the general one', () => {
  const opened: string[] = [],
    tip = (name: string) => ({ open: vi.fn(() => void opened.push(name)) }),
    tips: (keyof Slots)[] = [
      'RuneTips',
      'LayGemTip',
      'TipSuiPian',
      'SelectTips',
      'TipLingBao',
      'LayGodWeapon',
      'TipEquips',
      'Lingshitip',
      'LingshiTips',
      'TipItm',
    ];
  play(TipItm.getIns, player);
  for (const name of tips) fake(name, tip(name));
  // The general tip may be reached by its slot or by its instance, so both note the same name. The
  // comparison turns the new length from push into true.
  vi.spyOn(TipItm.getIns(), 'open').mockImplementation(() => opened.push('TipItm') > 0);
  const item = (id: number) => new EntityItem(id);
  // The wrapper counts as well as the type: item 23 alone gets the general tip, but marked as a
  // gem it gets LayGemTip. Rune 4 is told apart by isExp, item 18 from 15 by its gameActionId.
  for (const told of [
    item(1),
    item(19),
    item(15),
    item(18),
    item(23),
    { isGem: true, data: item(23) },
    { isRune: true, data: item(1) },
    { isRune: true, data: item(4) },
    item(101),
    item(102),
    item(105),
    item(28),
    { infos: item(28), info: { intenlv: 1 } },
  ])
    SItemTips.showTips(told);
  // biome-ignore format: in the order of the things
  expect(opened).toEqual([
    'TipItm', 'TipSuiPian', 'SelectTips', 'TipItm', 'TipItm', 'LayGemTip', 'RuneTips', 'TipItm',
    'TipEquips', 'TipLingBao', 'LayGodWeapon', 'Lingshitip', 'LingshiTips',
  ]);
});

test('the general tip offers what can be done, where it may be done', () => {
  const p = play(TipItm.getIns, player),
    offered = (item: EntityItem, ...how: [canOp?: boolean, forVault?: boolean]) => {
      p.open(() => p.mgr.open(item, ...how));
      // A hidden box hides its buttons whatever their own state, so it counts as offering nothing.
      // Names come in the order of the children, which the expected lists follow.
      return p.ui.boxUse.visible ? p.ui.boxUse1.children.flatMap((b) => (b.visible ? b.name : [])) : [];
    },
    own = (id: number) => new EntityItem(id, 1, 77);
  expect([
    offered(own(1)),
    offered(own(1), false),
    offered(new EntityItem(1)),
    offered(own(2)),
    offered(own(3)),
    offered(own(4)),
    offered(own(1), true, true),
  ]).toEqual([['btnGetWay', 'btnUse'], ['btnGetWay'], ['btnGetWay'], ['btnMelt'], ['btnMake', 'btnHC'], [], ['btnGetWay', 'btnVault']]);
});

test('use asks the server once, however fast one taps', () => {
  const p = play(TipItm.getIns, player);
  p.player.give({ id: 1, cnt: 2 });
  // Until this has run, the bag on the player's side need not hold the item that is read next.
  p.settle();
  const [item] = GlobalData.GetBag.items.values();
  p.open(() => p.mgr.open(item!));
  const { btnUse } = p.ui;
  p.tap(btnUse);
  // The first tap has already closed the button to further ones, so the tap itself fails; one
  // message is sent and one of two pieces is gone.
  expect(() => p.tap(btnUse)).toThrow();
  expect([p.sent().length, GlobalData.GetBag.GetItemCnt(1)]).toEqual([1, 1]);
});
