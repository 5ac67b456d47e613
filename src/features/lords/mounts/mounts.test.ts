import { expect, test } from 'vitest';
import { AttrKind, AttrUtils, CRedDot, EntityCardMgr, EntityLeadroleMgr } from '#kit';
import { leading } from '#stand/lineups';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../lord/index.ts';
import '../lord/lord.stand.ts';
import './index.ts';
import { MgrDrag } from './feeding.ts';
import { MgrZuoQi } from './MgrZuoQi.ts';
import { rideServer } from './mounts.stand.ts';
import { PelletPanel } from './PelletPanel.ts';

const [FIRST, SECOND, HEALTH, GOLD, SADDLE, GRASS, PILL] = [10001, 20001, 1, 1, 400122, 400112, 400124];
const lord = (id = FIRST!) => EntityLeadroleMgr.getMe().findEntity(id)!;
const health = (id = FIRST!) => AttrUtils.getExtAttr('lord', id).find(({ type }) => type === HEALTH)?.value ?? 0;
function begin(...goods: number[]) {
  const p = play(MgrZuoQi.getMe, rideServer);
  for (const id of goods) p.player.give({ id, cnt: 3 });
  p.player.give({ res: GOLD, cnt: 1e6 });
  p.sync();
  p.settle();
  p.open();
  return p;
}

test('a mount grows by steps, and makes every lord stronger', () => {
  const p = begin(SADDLE!);
  // The second lord gets a mount at level 1, so the total of 800 comes from two mounts and is the
  // same for either lord.
  p.player.lords.push({ index: SECOND!, onlyid: 5, task: 15, lev: 1, gradelev: 1, rideinfo: { lev: 1 } });
  p.sync();
  p.settle();
  expect([health(), health(SECOND), p.ui.labProcess.text, CRedDot.tipType('RedEm_XQ8')]).toEqual([800, 800, '0/20', true]);
  expect(p.ui.listAttrs.array[0]).toMatchObject({ value: 800, nextValue: 1200 });
  p.tap(p.ui.btnPrac);
  expect([p.ui.labProcess.text, lord().ride.lev]).toEqual(['10/20', 1]);
  // The first press left 10 of 20, so one more step is enough for level 2, and the total rises
  // from 800 to 1200 for the other lord too.
  p.tap(p.ui.btnAutoPrac);
  expect([lord().ride.lev, health(SECOND)]).toEqual([2, 1200]);
  expect(leading.power(p.player.me, SECOND!)).toBe(AttrKind.GetFightScoreByAttrArray(AttrUtils.getFinalAttr('lord', SECOND!)));
  p.tap(p.ui.btnNext);
  p.tap(p.ui.btnPrac);
  p.tap(p.ui.btnPrac);
  // Of the three saddles two went into the first mount; the last buys 10 exp here, and the next
  // press finds nothing to pay with.
  expect([p.lines.at(-1), lord(SECOND).ride.exp, CRedDot.tipType('RedEm_XQ8')]).toEqual(['进阶材料不足', 10, false]);
});

test('mounts eat until the table says enough', () => {
  const p = begin(GRASS!);
  const panel = PelletPanel.getMe();
  const before = health();
  expect(p.ui.tipDan.visible).toBe(true);
  p.tap(p.ui.btnDan);
  p.step(600);
  expect(panel.ui.listAttrs.array[0]).toMatchObject({ type: HEALTH, value: 0, max: 1000 });
  p.tap(panel.ui.btnUse);
  p.step(1000);
  expect([panel.ui.listAttrs.array[0]?.value, health() - before]).toEqual([200, 200]);
  // Five of each kind is the limit, as the max of 1000 is five times 200, so the next tap must
  // leave the 2 pellets that remained of 3.
  p.player.lords[0]!.rideinfo = { lev: 1, drags: [1, 2, 3, 4].map((itemid) => ({ itemid, itemcount: 5 })) };
  p.sync();
  p.settle();
  p.tap(panel.ui.btnUse);
  expect([p.player.count(GRASS!), p.ui.tipDan.visible, panel.ui.btnUse.label, panel.ui.boxCost.visible]).toEqual([
    2,
    false,
    '已服满',
    false,
  ]);
});

test('a hero eats from a star on', () => {
  const p = begin(PILL!);
  const panel = PelletPanel.getMe();
  p.player.recruit(heroId(1009, 4));
  p.player.recruit(heroId(1009, 5));
  p.settle();
  const [young, grown] = EntityCardMgr.getMe().Cards;
  const drag = MgrDrag.getMe();
  expect([young, grown].map((hero) => drag.ChkCardRD(hero!))).toEqual([false, true]);
  p.open(() => drag.OpenDragCard(grown!));
  p.tap(panel.ui.btnUse);
  expect(EntityCardMgr.getMe().getCard(grown!.OnlyID)?.Pellet).toMatchObject([{ id: 1, cnt: 1 }]);
});
