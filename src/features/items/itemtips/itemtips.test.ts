import { expect, test, vi } from 'vitest';
import { DuiHuanTpl, TblFate, TblItem, TblRuneAttr, TplFuncOpen, TplGetItem } from '#gen/tables';
import { DAY, EntityItem, GameAction, GlobalData, ItemEm, itemTips, type Shown, set, TipItm, WealthDefine } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { play } from '#test/play';
import '../selling/index.ts';
import { TipSellCardSoul } from '../selling/TipSellCardSoul.ts';
import './index.ts';
import { GetWayTip } from './GetWayTip.ts';
import { SItemTips } from './TipsWrapper.ts';

// Item 5 names way 404, which has no row in TplGetItem, and item 18 has the gameActionId that
// forces the general tip.
sample(
  TblItem,
  { id: 1, type: 2, useStr: '使用', getWay: '9' },
  { id: 2, type: 21, canMelt: 1, useStr: 0 },
  { id: 3, type: 21, changeType: 5, useStr: '使用', isDuihuan: '4_10_1' },
  { id: 4, type: 21 },
  { id: 5, type: 2, useStr: '使用', reqLev: 30, getWay: '9_404_10' },
  { id: 6, type: 2, expireTime: 3600 },
  { id: 7, type: 2, expireTime: 7 * DAY },
  { id: 8, type: 13, fateID: 8 },
  { id: 15, type: 15 },
  { id: 18, type: 15, gameActionId: -1 },
  { id: 20, type: 20 },
  { id: 23, type: 23 },
  { id: 101, type: 1 },
);
sample(TblFate, { fateID: 8, level: 1, attr3: '2_120' });
// isExp makes rune 4 a plain item, although it is told of as a rune.
sample(TblRuneAttr, { id: 4, isExp: 1 });
sample(DuiHuanTpl, { index: 5, phase: 1 });
// Way 10 depends on function 3, which opens at level 30; way 9 has no such condition.
sample(TplGetItem, { id: 9, desc: '商店' }, { id: 10, desc: '试炼', funid: 3 });
sample(TplFuncOpen, { funcID: 3, dwOpenLevel: 30 });

test('each kind of thing has its tip; what none tells of gets the general one', () => {
  const opened: unknown[] = [];
  const { ItemEm_Wuqi, ItemEm_ChooseBox, ItemEm_Tianshu, ItemEm_Baoshi } = ItemEm;
  play(TipItm.getIns, player);
  // The general tip is only recorded, not opened; push returns the new length, so the comparison
  // gives the boolean that open is expected to return.
  vi.spyOn(TipItm.getIns(), 'open').mockImplementation(() => opened.push('general') > 0);
  for (const type of [ItemEm_Wuqi, ItemEm_ChooseBox, ItemEm_Tianshu, ItemEm_Baoshi]) itemTips.add({ [type]: () => opened.push(type) });
  const item = (id: number) => new EntityItem(id);
  const rune = (data: EntityItem) => ({ isRune: true, data });
  for (const told of [
    item(1),
    item(15),
    item(18),
    item(101),
    item(23),
    { isGem: true, data: item(23) },
    rune(item(1)),
    rune(item(4)),
    item(20),
  ])
    SItemTips.showTips(told);
  // What a thing is told as can outweigh its type: item 1 as a rune goes to 20, while item 20
  // without a bag's word gets the general tip. Item 23 likewise reaches the gem tip only through
  // isGem.
  expect(opened).toEqual(['general', 15, 'general', 1, 'general', 23, 20, 'general', 'general']);
});

test('the general tip offers what can be done, where it may be done', () => {
  const p = play(TipItm.getIns, player);
  // The third argument is the i64Id. With 77 the thing counts as the player's own; an entity
  // without it offers no use.
  const own = (id: number, more: Partial<Shown> = {}) => Object.assign(new EntityItem(id, 1, 77), more);
  for (const [item, canOp, buttons] of [
    [own(1), true, 'btnGetWay btnUse'],
    [own(1), false, 'btnGetWay'],
    [new EntityItem(1), true, 'btnGetWay'],
    [own(1, { vaultType: 1 }), true, 'btnGetWay'],
    [own(1, { vault: 'vaultDelete' }), true, 'btnGetWay'],
    [own(2), true, 'btnMelt'],
    [own(3), true, 'btnGetWay btnHC btnMake'],
    [own(4), true, ''],
  ] as const) {
    p.open(() => p.mgr.open(item, canOp));
    expect(p.ui.boxUse.children.flatMap((b) => (b.shown() && b.name.startsWith('btn') ? b.name : [])).join(' ')).toBe(buttons);
  }
  const junk = own(2);
  p.open(() => p.mgr.open(junk));
  p.step(400);
  p.tap(p.ui.btnMelt);
  // The selling dialog has to receive the very entity that the tip was showing.
  expect(TipSellCardSoul.getMe()).toMatchObject({ isOpen: true, m_Data: junk });
});

test('what expires tells how long it lasts, and the next item shows nothing of that', () => {
  const p = play(TipItm.getIns, player);
  // A duration of 0 leaves endtime at 0, which stands for no end; any other is added to the
  // server's time, so -60 ended a minute ago.
  const told = (id: number, seconds: number, i64Id = 77) => {
    p.open(() => p.mgr.open(set(new EntityItem(id, 1, i64Id), { endtime: seconds && GlobalData.SvrSecs + seconds })));
    const { imgLimit, labTime, boxTime } = p.ui;
    return [imgLimit.visible, labTime.visible && labTime.text, boxTime.visible];
  };
  // 1830 seconds are 30 minutes and a half, and the rest is dropped. Below, two days and 5400
  // seconds show as 2 days and 1 hour.
  expect(told(6, 1830)).toEqual([true, '剩余00小时30分', true]);
  expect(told(7, 2 * DAY + 5400)).toEqual([true, '剩余2天01小时', true]);
  expect([...told(6, -60), p.ui.btnUse.disabled]).toEqual([true, '已过期', true, true]);
  // With i64Id 0 the thing is not owned: the mark of a limited item stays, but there is no time to
  // tell.
  expect(told(7, 0, 0)).toEqual([true, false, false]);
  expect(told(7, 0)).toEqual([true, false, false]); // it never ends
  expect(told(1, 0)).toEqual([false, false, false]);
});

test('a fate stone lists its attributes in a box that is no higher than they need', () => {
  const p = play(TipItm.getIns, player);
  p.open(() => p.mgr.openId(8));
  const { boxAttr, listAttr1 } = p.ui;
  expect(listAttr1.array).toMatchObject([{ type: 2, value: 120 }]);
  // What is left under the list's lower edge has to stay below 30, so a box of fixed height would
  // fail with a single attribute.
  expect(boxAttr.height - listAttr1.y - listAttr1.height).toBeLessThan(30);
});

test('a double tap does not use two', () => {
  const p = play(TipItm.getIns, player);
  p.player.give({ id: 1, cnt: 2 }, { id: 5, cnt: 1 });
  p.settle();
  const use = (id: number) => {
    p.open(() => p.mgr.open(GlobalData.GetBag.getItemByBaseId(id)!));
    p.step(400);
    p.doubleTap(p.ui.btnUse);
  };
  use(1);
  // Two are owned, so a second request could succeed and would show as a count of 0.
  expect([p.sent().filter(([cmd]) => cmd === '2.21').length, GlobalData.GetBag.GetItemCnt(1)]).toEqual([1, 1]);
  use(5);
  // sent() holds only what went out since it was last read, so the request for item 1 is gone from
  // it. Item 5 needs level 30: no request, and one message for both taps.
  expect([p.sent(), p.lines]).toEqual([[], [expect.stringContaining('等级')]]);
});

test('ways to obtain lead there once the level is reached; a thing without ways may show a message alone', () => {
  const p = play(GetWayTip.getMe, player);
  const went: number[] = [];
  GameAction.add({ 9: () => went.push(9), 10: () => went.push(10) });
  // Item 4 names no way, so the message appears and the tip stays closed; item 5 has ways, and the
  // same message is not shown.
  p.mgr.openID(4, '无处可得');
  expect([p.mgr.isOpen, p.lines]).toEqual([false, ['无处可得']]);
  for (const level of [25, 30]) {
    p.player.set(WealthDefine.WT_DENGJI, level);
    p.settle();
    p.mgr.openID(5, '无处可得');
    p.step(400);
    // Both ways are listed at either level, and the unknown 404 is left out.
    expect(p.ui.listGetWay.array.map((way) => way.id)).toEqual([9, 10]);
    for (const cell of [0, 1].map((n) => p.ui.listGetWay.cell(n)!)) {
      p.finger.down(...cell.toStage(cell.width / 2, cell.height / 2));
      p.finger.up();
    }
  }
  // At level 25 only way 9 leads anywhere, at 30 both do: 9, then 9 and 10.
  expect(went).toEqual([9, 9, 10]);
});
