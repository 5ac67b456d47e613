import { expect, test } from 'vitest';
import { ActionID, CRedDot, GameAction, WealthDefine } from '#kit';
import '#stand/rows/index';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { play } from '#test/play';
import { climbing } from './climbing.stand.ts';
import { MgrPanSheng } from './MgrPanSheng.ts';
import './index.ts';

test('the plan opens on the last day that has begun; tasks bring points, points open chests', () => {
  const p = play(
    MgrPanSheng.getMe,
    stand((me) => ({ state: [me.of(events), me.of(climbing)] })),
  );
  GameAction.add({ [ActionID.Campaign]: () => {} });
  const day = () => p.ui.listDay.array.find(({ chosen }) => chosen)?.tpl.name;
  const tasks = () => p.ui.listTask.cells.map(({ ui: k }) => `${k.labPro.text} ${k.btnGoto.label}`);
  // Level 20 meets the second day's level task, 10 times 2, while its stage task still wants 10.
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.nextDay();
  p.open();
  expect([day(), tasks()]).toEqual(['第2天', ['进度：20/20 领取', '进度：0/10 前往']]);
  // Cell 4 is the fifth day, which has not begun: the choice must stay on the second.
  p.tap(p.ui.listDay.cell(4)?.ui.selectBox);
  expect([p.lines.at(-1), day()]).toEqual(['该日任务尚未开启', '第2天']);
  // Empties the record of sent commands, so that the check below sees only what the claim causes.
  p.sent();
  p.tap(p.ui.listTask.cell(0)?.ui.btnGoto);
  p.settle();
  expect(p.sent().map(([cmd]) => cmd)).toContain('13.41'); // a server may tell the points only when it is asked
  expect([tasks()[1], CRedDot.tipType('RedEm_FS2')]).toEqual(['进度：20/20 已领取', false]);
  expect(p.ui.listRwd.cells.map(({ ui: k }) => k.imgTipRwd.visible)).toEqual([Number(p.ui.labProRwd.text) >= 30, false, false, false]);
  p.ui.tabType.selectedIndex = 3;
  p.settle();
  const calls = () => CRedDot.tipType('RedEm_FS5');
  // Read before the purchase, because afterwards the free offer is used up and only those with a
  // price are left.
  const before = calls();
  p.step(2000);
  p.tap(p.ui.listSale.cell(0)?.ui.buy);
  p.settle();
  expect([before, calls()]).toEqual([true, false]); // what costs something does not call
  // No event of the plan is open any more, so the window has to close itself and say so.
  p.push('28.20', { mainid: 5, infos: [] });
  expect([p.mgr.isOpen, p.lines.at(-1)]).toEqual([false, '已结束']);
});
test('the plan that takes the place of one that has ended is shown', () => {
  // A second plan of another type, with one chest entry and one day, begins 7 days in, just when
  // the first one ends.
  for (const [n, name] of ['新宝箱', '新第1天'].entries())
    hold({ mainID: 900 + n, type: 6, subType: 5 + n, name, rankID: n }, [{ param1: 1, rwd0: '701002:1' }], { days: 14, after: 7 });
  const p = play(
    MgrPanSheng.getMe,
    stand((me) => ({ state: [me.of(events), me.of(climbing)] })),
  );
  p.open();
  for (let day = 0; day < 7; day++) p.nextDay();
  p.settle();
  p.open();
  // Nothing may be said about the old plan's end, and only the new day is listed, as the chest
  // entry is not a day.
  expect([p.lines, p.ui.listDay.array.map(({ tpl }) => tpl.name)]).toEqual([[], ['新第1天']]);
});
test('on a slow link a pack is paid for once, though word of which events are open comes first', () => {
  const p = play(
    MgrPanSheng.getMe,
    stand((me) => ({ state: [me.of(events), me.of(climbing)] })),
  );
  // The third offer costs 300 on the first day, needs VIP 2 and may be bought three times. So
  // neither money, level nor limit would stop a second purchase, only the wait for the first
  // answer.
  p.player.set(WealthDefine.WT_YB, 5000);
  p.player.vip = 12;
  p.sync();
  p.open();
  p.ui.tabType.selectedIndex = 3;
  p.settle();
  p.sent();
  const buy = () => {
    p.finger.down(...p.ui.listSale.cell(2)!.ui.buy.toStage(20, 20));
    p.finger.up();
    p.step(700);
  };
  // The word about open events arrives between the two presses, before the purchase is answered.
  // It redraws the window, which must not make the button ready to pay again.
  p.slowly(() => {
    buy();
    p.push('28.20', {
      mainid: 5,
      infos: [
        { subid: 550, isopen: true },
        { subid: 551, isopen: true },
      ],
    });
    buy();
  });
  expect(p.sent().filter(([cmd]) => cmd === '28.12')).toHaveLength(1);
});
