/*
 * Plays the tech screens against techServer and checks both what they show and what the lord's
 * entity holds afterwards. Tests start from begin(), which prepares the first lord on the server,
 * brings the client up to date and opens the main screen. Later changes to the server's lords need
 * sync() and settle() again before the screens are read. From there on the tests act as a player
 * does, by taps and drags, with time passing in between.
 */
import { expect, test, vi } from 'vitest';
import { CRedDot, EntityLeadroleMgr, set, TipBox } from '#kit';
import { techId } from '#stand/lords';
import '#stand/rows/index';
import { play } from '#test/play';
import '../lord/index.ts';
import './index.ts';
import { LayLordOper } from './LayLordOper.ts';
import { MgrLordSkill } from './MgrLordSkill.ts';
import { RSSelector } from './RSSelector.ts';
import { RSSumPanel } from './RSSumPanel.ts';
import { TipLordSkill } from './TipLordSkill.ts';
import { techServer } from './techs.stand.ts';

const [FIRST, SECOND] = [10001, 20001];
const SCROLL = 400121;
/**
 * Looks the entity up at each call, so that an expectation reads its present state.
 */
const lord = () => EntityLeadroleMgr.getMe().findEntity(FIRST)!;
/** He has reached his third rank, and two points are left. */
function begin(scrolls = 0) {
  const p = play(MgrLordSkill.getMe, techServer);
  // The first tech of each of the three ranks is chosen, though not all of them are learnt yet;
  // settle() on the server leaves the others out of the order.
  set(p.player.lords[0]!, { gradelev: 3, selectedskills: [1, 2, 3].map((rank) => techId(FIRST, rank)) });
  if (scrolls) p.player.give({ id: SCROLL, cnt: scrolls });
  p.sync();
  p.settle();
  p.open();
  return { ...p, tip: TipLordSkill.getMe(), ring: RSSelector.getMe() };
}

test('a point activates a tech, and of the active ones of a rank one is used', () => {
  const p = begin();
  // The text gives free points, then the total. The fourth place is still locked because the lord
  // stands at rank 3.
  expect([p.ui.techpoint.text, p.ui.skill2.ui.tip.visible, p.ui.skill3.ui.lockDesc.text, CRedDot.tipType('RedEm_XQ6')]).toEqual([
    '2/3',
    true,
    '4阶解锁',
    true,
  ]);
  p.tap(p.ui.skill3);
  expect(p.lines.at(-1)).toBe('主公升阶后解锁该科技');
  p.tap(p.ui.skill1);
  p.step(600);
  p.tap(p.ring.ui.boxSkill2);
  p.step(600);
  p.tap(p.tip.ui.btnAct);
  // The mask 4 has only bit 2 set. The order stays as it was, since the tech is learnt but not
  // chosen yet; the point it cost turns 2/3 into 1/3.
  expect([lord().subgradestatus[1], lord().m_SkillOrder, p.ui.techpoint.text, p.tip.isOpen]).toEqual([4, [techId(FIRST, 1)], '1/3', false]);
  p.step(600);
  p.tap(p.ring.ui.boxSkill2);
  p.step(600);
  p.tap(p.tip.ui.btnChange);
  expect([lord().m_ChoseSkillArr[1], lord().m_SkillOrder]).toEqual([techId(FIRST, 2, 2), [techId(FIRST, 1), techId(FIRST, 2, 2)]]);
});

test('points are bought with what the table says, for all lords, and come back with a reset', () => {
  const p = begin(4);
  // The spy still calls the real STip, so its last result is the box on the screen, whose confirm
  // button agree() taps.
  const ask = vi.spyOn(TipBox, 'STip');
  const agree = () => {
    p.step(600);
    p.tap((ask.mock.results.at(-1)!.value as TipBox).ui.btnConfirm);
  };
  expect(p.ui.tftip.visible).toBe(true);
  p.tap(p.ui.btnaddtechpoint);
  agree();
  expect([p.ui.techpoint.text, p.player.count(SCROLL), p.ui.tftip.visible]).toEqual(['3/4', 0, false]);
  // The mask 3 stands for two techs of the first rank; with one in each of the next two, all 4
  // points are used. The reset keeps the three chosen ones, which leaves 1/4.
  set(p.player.lords[0]!, { subgradestatus: [3, 1, 1], techpointused: 4 });
  p.sync();
  p.step(600);
  p.settle();
  expect(p.ui.techpoint.text).toBe('0/4');
  p.tap(p.ui.resettechpoint);
  agree();
  expect([p.ui.techpoint.text, lord().subgradestatus]).toEqual(['1/4', [1, 1, 1]]);
});

test('two skills change places when one is dragged onto the other', () => {
  const p = begin();
  const sum = RSSumPanel.getMe();
  const order = [techId(FIRST, 1), techId(FIRST, 2)];
  set(p.player.lords[0]!, { subgradestatus: [1, 1], castorder: order });
  p.sync();
  p.settle();
  p.tap(p.ui.btnSum);
  p.step(600);
  expect(sum.ui.listGradeRS.cells.map(({ ui: k }) => k.name.text).slice(0, 2)).toEqual(['布衣', '乡勇']);
  const drag = (from: 0 | 1 | 2, to: 0 | 1 | 2) => {
    // The cast to 0 only satisfies the type of the key; at run time n picks the box.
    const [one, other] = [from, to].map((n) => sum.ui[`boxSkill${n as 0}`]) as [typeof sum.ui.boxSkill0, typeof sum.ui.boxSkill0];
    p.finger.down(...one.toStage(54, 54));
    for (const part of [0.3, 0.6, 1]) {
      // Both positions are read again in each round, as a box may have moved meanwhile. In the
      // last round part is 1, so the finger ends exactly on the other box.
      const [x, y] = one.parent!.toStage(one.x + 54, one.y + 54);
      const [a, b] = other.parent!.toStage(other.x + 54, other.y + 54);
      p.finger.move(x + (a - x) * part, y + (b - y) * part);
      p.step();
    }
    p.finger.up();
    p.settle();
  };
  // The order holds two skills, so the third place is empty and the exchange is refused.
  drag(0, 2);
  expect(p.lines.at(-1)).toBe('空技能位不能交换');
  drag(0, 1);
  expect(lord().m_SkillOrder).toEqual(order.toReversed());
});

test('whoever arranges a line-up is told which lord is to lead it', () => {
  const p = begin();
  p.player.lords.push({ index: SECOND, onlyid: 5, task: 15, lev: 1, gradelev: 1 });
  p.sync();
  p.settle();
  const said: number[][] = [];
  const choose = LayLordOper.getMe();
  // Takes the place of the line-up's manager and notes the arguments of each SetLord call: the
  // line-up's type, then the lord, with 0 for none.
  const man = { SetLord: (...what: number[]) => said.push(what) };
  p.open(() => choose.open({ man, fmtType: 2, index: 0 }));
  const offers = () => choose.ui.listRelic.cells.map(({ ui: k }) => k.act.label);
  expect([choose.ui.boxEquip.visible, offers()]).toEqual([false, ['上阵', '上阵', '未激活']]);
  p.tap(choose.ui.listRelic.cell(1)?.ui.act);
  p.open(() => choose.open({ man, fmtType: 2, index: FIRST }));
  p.tap(choose.ui.boxEquip.ui.drop);
  expect([said, choose.isOpen]).toEqual([
    [
      [2, SECOND],
      [2, 0],
    ],
    false,
  ]);
});
