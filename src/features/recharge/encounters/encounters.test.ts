import { expect, test } from 'vitest';
import '#stand/rows/index';
import { CRedDot, LayGotItm, TipsOptBox, WealthDefine } from '#kit';
import { play } from '#test/play';
import { EncounterWindow } from './EncounterWindow.ts';
import { encounters } from './encounters.stand.ts';
import './index.ts';

function meet(reads = false) {
  const p = play(EncounterWindow.getMe, encounters);
  if (reads) LayGotItm.getMe().OpenLay([{ id: 701002, cnt: 1 }]);
  // The stand makes offers when floor((level + 3) / 10) grows: 66 gives 6 and 67 gives 7. The sync
  // at 66 records the level to grow from.
  for (const level of [66, 67]) {
    p.player.set(WealthDefine.WT_DENGJI, level);
    p.sync();
  }
  for (const _ of ['told', 'shown']) p.step(500);
  return { p, tabs: () => p.ui.listTab.array.map(({ name, waits }) => name + (waits ? '!' : '')) };
}
test('of the offers that come together one shows itself, once; another kind waits until the player goes home', () => {
  const { p, tabs } = meet();
  const last = EncounterWindow.lastChances();
  expect({ first: p.mgr.isOpen, last: last.isOpen, tabs: tabs() }).toEqual({ first: true, last: false, tabs: ['招募奇遇!', '自选奇遇'] });
  p.mgr.TurnOff();
  p.sync();
  p.step(500);
  expect({ open: p.mgr.isOpen, dot: CRedDot.tipType('RedEm_R38') }).toEqual({ open: false, dot: true });
  // The first AutoChk(1) notes the offer as shown, so the second finds nothing fresh.
  for (const opens of [true, false]) {
    p.mgr.AutoChk(1);
    p.step(500);
    expect(last.isOpen).toBe(opens);
    last.TurnOff();
  }
});
test('an offer waits until the player has read what he has won', () => {
  const { p } = meet(true);
  const before = p.mgr.isOpen;
  LayGotItm.getMe().TurnOff();
  p.step(1000);
  expect([before, p.mgr.isOpen]).toEqual([false, true]);
});
test('an offer has several prices, asks for a choice where there is one, and ends', () => {
  const { p, tabs } = meet();
  p.tap(p.ui.listTab.cell(0));
  expect([p.ui.tabGear.items.map((gear) => gear.label), p.ui.btnGet.label]).toEqual([['￥6', '￥30', '￥98'], '￥6']);
  p.tap(p.ui.tabGear.items[2]);
  expect([p.ui.btnGet.label, p.ui.labPercent.text]).toEqual(['￥98', '+600%']);
  // The goods count up from 9650, so this is the third price, ￥98.
  p.buy(9652);
  expect([p.ui.btnGet.label, p.ui.btnGet.disabled]).toEqual(['已售罄', true]);
  p.tap(p.ui.listTab.cell(1));
  p.tap(p.ui.btnGet);
  expect(TipsOptBox.getMe().isOpen).toBe(true);
  for (const _ of ['chosen', 'chosen anew']) {
    TipsOptBox.getMe().TurnOff();
    p.step(500);
    p.tap(p.ui.listSlots.cell(0)?.ui.name);
    expect(TipsOptBox.getMe().isOpen).toBe(true);
  }
  TipsOptBox.getMe().TurnOff();
  // The first group lasts two hours and the other offer four, so one tab is left now and none
  // after the next step.
  p.step(2 * 3_600_000);
  expect(tabs()).toEqual(['自选奇遇']);
  p.tap(p.ui.btnGet);
  p.step(2 * 3_600_000);
  expect([p.mgr.isOpen, TipsOptBox.getMe().isOpen]).toEqual([false, false]);
});
