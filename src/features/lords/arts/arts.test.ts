import { expect, test } from 'vitest';
import { AttrUtils, CRedDot, EntityCardMgr, EntityLeadroleMgr, HeroPicker } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../lord/index.ts';
import './index.ts';
import { artServer } from './arts.stand.ts';
import { LayBingFaChoose } from './LayBingFaChoose.ts';
import { MgrLordBingFa } from './MgrLordBingFa.ts';

const [FIRST, SECOND, CHART, GOLD, ATTACK] = [10001, 20001, 400123, 1, 2];
/** It stands for any hero of three stars. */
const SOUL = 420103;
const lord = (id = FIRST!) => EntityLeadroleMgr.getMe().findEntity(id)!;
/**
 * Gives three heroes of three stars and five souls, enough for several activations at two heroes
 * each. The arts passed in are active on the server before the sync, so the page opens with them.
 */
function begin(active: number[] = []) {
  const p = play(MgrLordBingFa.getMe, artServer);
  p.state.active.push(...active);
  for (const sign of [1009, 2008, 2007]) p.player.recruit(heroId(sign, 3));
  p.player.give({ id: SOUL, cnt: 5 });
  p.sync();
  p.settle();
  p.open();
  return p;
}

test('heroes are given for an art, which then strengthens those who fight under the lord', () => {
  const p = begin();
  expect([p.ui.labCostNum.text, p.ui.boxEffTri.ui.lockImg.visible]).toEqual(['0/2', true]);
  // Picks the given cells, or lets the picker choose when there are none, and returns the count
  // the page then shows.
  const choose = (cells?: number[]) => {
    p.tap(p.ui.btnChoose);
    p.step(600);
    const { listCard, btnAuto, btnSure } = HeroPicker.getMe().ui;
    for (const node of [...(cells?.map((n) => listCard.cell(n)) ?? [btnAuto]), btnSure]) p.tap(node);
    p.step(600);
    return p.ui.labCostNum.text;
  };
  const before = choose();
  p.mgr.TurnOff();
  p.open();
  expect([before, p.ui.labCostNum.text, choose()]).toEqual(['2/2', '0/2', '2/2']); // each visit begins with nobody
  p.tap(p.ui.btnAct);
  // Two of the three heroes have been given; the picker took them before the souls.
  expect([p.lines.at(-1), p.mgr.info.actzhenfatype, EntityCardMgr.getMe().Cards.length]).toEqual(['阵法激活成功', [1], 1]);
  p.tap(p.ui.btnUse);
  expect([lord().m_ZhenFa, p.ui.btnDrop.visible]).toEqual([1, true]);
  const [left] = EntityCardMgr.getMe().Cards;
  // With pre the art counts although the hero is in no formation, so lordID alone decides whose
  // art it is.
  const under = (lordID: number) =>
    AttrUtils.getExtAttr('hero', left!.OnlyID, { fmt: 0, lordID, pre: true }).find(({ type }) => type === ATTACK)?.value ?? 0;
  // 80 is the gain of the first art at level 1 without steps; -1 is no lord and adds nothing.
  expect([under(FIRST!), under(-1)]).toEqual([80, 0]);
  p.tap(p.ui.btnDrop);
  expect([lord().m_ZhenFa, p.ui.btnUse.visible]).toEqual([0, true]);
  p.tap(p.ui.tabCircle.items[1]);
  choose([1, 2]);
  p.tap(p.ui.btnAct);
  // This time the last hero stays and two of the five souls are gone.
  expect([p.mgr.info.actzhenfatype, EntityCardMgr.getMe().Cards.length, p.player.count(SOUL)]).toEqual([[1, 2], 1, 3]);
});

test('an art is for the lord who is shown, and only those who act are', () => {
  const p = begin([1, 3]);
  p.tap(p.ui.tabRelic.items[1]);
  // The refused choice puts the tab back on the lord who is still shown.
  expect([p.lines.at(-1), p.ui.tabRelic.selectedIndex]).toEqual(['该主公尚未激活', 0]);
  // He comes with art 3 in use, so the page turns to the third tab, index 2, when he is chosen.
  p.player.lords.push({ index: SECOND!, onlyid: 5, task: 15, lev: 1, gradelev: 1, zhenfatype: 3 });
  p.sync();
  p.settle();
  p.tap(p.ui.tabRelic.items[1]);
  expect([p.ui.labLord.text, p.ui.tabCircle.selectedIndex, p.ui.btnDrop.visible]).toEqual(['赤主：风扬阵', 2, true]);
  p.tap(p.ui.tabCircle.items[0]);
  p.cut(() => p.tap(p.ui.btnUse));
  p.step(2000);
  // The request names the lord on view, so only the second one changes, and the deed counts
  // although the connection was cut.
  expect([lord().m_ZhenFa, lord(SECOND).m_ZhenFa, p.lines.at(-1)]).toEqual([0, 1, '断线前的操作已经完成']);
});

test('steps add to all arts, and make their level', () => {
  const p = begin([2]);
  // At level 1 a raise costs one chart and 5000 gold, so the two charts pay for exactly two
  // raises.
  p.player.give({ id: CHART, cnt: 2 }, { res: GOLD, cnt: 1e6 });
  p.sync();
  p.settle();
  expect([p.ui.labProg.text, p.ui.imgTipUp.visible, CRedDot.tipType('RedEm_XQ9')]).toEqual(['0/200', true, true]);
  p.tap(p.ui.btnUp);
  expect([p.ui.labProg.text, p.ui.listAttrs.array]).toMatchObject(['100/200', [{ type: 1 }, { type: 3, value: 47, nextValue: 54 }]]);
  p.tap(p.ui.btnUp);
  // The second raise reaches 200 and makes level 2; with no charts left, the dot goes out.
  expect([p.mgr.info, p.ui.labLev.text, p.ui.imgTipUp.visible]).toMatchObject([{ lev: 2, exp: 0 }, '阵法等级 2', false]);
});

test('the art of a line-up’s lord is chosen from a list; a refusal changes nothing', () => {
  const p = begin([1, 3]);
  const list = LayBingFaChoose.getMe();
  const acts = () => list.ui.listRelic.cells.flatMap(({ ui: k, visible }) => (visible && k.act.visible ? k.act.label : []));
  p.open(() => list.open({ relic: lord() }));
  // Only the two active arts have a button.
  expect([list.ui.boxEquip.visible, acts()]).toEqual([false, ['使用', '使用']]);
  p.tap(list.ui.listRelic.cell(2)?.ui.act);
  expect([lord().m_ZhenFa, list.isOpen]).toEqual([3, false]);
  p.open(() => list.open({ relic: lord() }));
  expect([list.ui.boxEquip.ui.name.text.slice(0, 3), acts()]).toEqual(['风扬阵', ['更换']]);
  // Emptied on the server alone: the client still offers the art, so the refusal has to come from
  // the server.
  p.state.active.length = 0;
  // Art 3 is in use and has left the list, so cell 0 is art 1.
  p.tap(list.ui.listRelic.cell(0)?.ui.act);
  expect([p.lines.at(-1), lord().m_ZhenFa]).toEqual(['阵法尚未激活', 3]);
});
