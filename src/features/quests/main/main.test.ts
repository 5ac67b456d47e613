/*
 * Checks the main quest's box on the home screen and the guides that a quest starts. The first
 * test goes through the simulated server, from a tap to the next quest. The second replaces the
 * quest's table row and pushes messages by hand, so that it can count which guides begin and end;
 * its cases share one manager, and each starts from the guide the last one left.
 */
import { expect, test, vi } from 'vitest';
import { GameAction, GlobalRef, InsMapType, layers, MapSwitchUtils, net, stageMgr } from '#kit';
import { achievements } from '#stand/achievements';
import { Deed, deeds } from '#stand/deeds';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../home/city/index.ts';
import { MgrMainTask } from './MgrMainTask.ts';
import { mainQuest } from './main.stand.ts';

/**
 * The guide manager is replaced by spies. A NowGuide that is set stands for a running guide, which
 * keeps a repeated quest from starting it again. The home windows must be open first: one holds
 * the box, the other the bag to which prizes fly.
 */
function start() {
  const p = play(MgrMainTask.getMe, mainQuest);
  const guide = { AddGuide: vi.fn(), DelGuide: vi.fn(), panelOpens: () => {}, NowGuide: {} as object | undefined };
  fake('s_YinDao', guide);
  p.player.me.of(achievements);
  for (const home of [GlobalRef.s_HDEntry, GlobalRef.s_FunEntry]) p.open(() => home?.TurnOn());
  return Object.assign(p, { guide });
}
test('the quest leads on by its box alone', () => {
  const p = start();
  const box = () => [p.ui.labDesc.text, p.ui.labProTask.text];
  const go = vi.fn();
  GameAction.add({ 4: go });
  p.state.task = 2;
  p.sync();
  expect([p.mgr.isOpen, box()]).toEqual([true, ['招募一名英雄', '0/1']]);
  p.tap(p.mgr.view);
  expect(go).toHaveBeenCalledOnce();
  p.player.me.of(deeds).did(Deed.Recruit, 5);
  p.sync();
  expect(box()).toEqual(['招募一名英雄', '1/1']);
  const before = layers.alert.children.length;
  p.tap(p.mgr.view);
  expect([box()[0], p.sent().at(-1)]).toEqual(['上阵四名英雄', ['9.3', { tasktype: 1, taskid: 2 }]]);
  p.step();
  // The answer to the claim sends the prize's icon flying, which adds a child to the alert layer.
  expect(layers.alert.children.length).toBe(before + 1);
  p.state.task = 0;
  p.sync();
  expect([p.mgr.isOpen, p.mgr.TaskDone]).toEqual([false, true]);
});

test('of several quests the first one is current, and begins its guides', () => {
  const p = start();
  // Empties the record as it reads, so each call returns the guides begun since the last one. The
  // calls of DelGuide are not emptied and go on adding up.
  const begun = () => p.guide.AddGuide.mock.calls.splice(0).flatMap(([id]) => id);
  const tpl = { id: 9, name: '', condition: 2, rwd: [], guildStart: 0, guildEnd: 0, gameactionID: 0 };
  vi.spyOn(p.mgr, 'tpl', 'get').mockImplementation(() => ({ ...tpl, ...rows[p.mgr.CurrTask?.taskid ?? 0] }) as never);
  const rows: Record<number, Partial<typeof tpl>> = {
    3: { guildStart: 31, guildEnd: 32 },
    4: { guildStart: 556 },
    5: { guildStart: 51, guildEnd: 51 },
    1101: { id: 1101, guildStart: 41 },
  };
  // The ids fall from 9, so the quest named last has the lowest id and becomes the current one:
  // quests(7, 3) makes it 3.
  const quests = (...taskids: number[]) => p.push('9.1', { infos: taskids.map((taskid, i) => ({ id: 9 - i, taskid, tasktype: 1 })) });
  quests(7, 3);
  p.settle();
  expect(begun()).toEqual([31]);
  p.guide.DelGuide.mockClear();
  // Of the counts 1, 2, 2 the first 2 completes the quest and swaps guide 31 for 32; the repeated
  // 2 changes nothing.
  for (const insnum of [1, 2, 2]) p.push('9.2', { infos: [{ id: 1, taskid: 3, insnum }] });
  p.settle();
  expect([begun(), p.guide.DelGuide.mock.calls]).toEqual([[32], [[31]]]);
  quests(5);
  p.push('9.2', { infos: [{ id: 1, taskid: 5, insnum: 2 }] });
  p.settle();
  // Quest 5 has the same guide at its start and end, so 51 is added twice and not deleted between.
  expect([begun(), p.guide.DelGuide.mock.calls]).toEqual([
    [51, 51],
    [[31], [32]],
  ]);
  for (const insnum of [1, 2, 2]) p.push('9.1', { infos: [{ id: 1, taskid: 3, insnum }] });
  p.settle();
  expect(begun()).toEqual([31, 32]);
  p.guide.NowGuide = undefined; // it has ended with a lost link
  for (const [mapActType, guides] of [
    [InsMapType.IMT_ZhengZhan, []],
    [InsMapType.IMT_ZhuCheng, [32]],
  ] as const) {
    // Away from home the guide keeps waiting; in the city it begins again.
    MapSwitchUtils.handleMapChange({ mapActType });
    p.push('9.1', { infos: [{ id: 1, taskid: 3, insnum: 2 }] });
    p.settle();
    expect(begun()).toEqual(guides);
  }
  // he is back in the midst of a window, and the quest was done by what was lost
  const covered = vi.spyOn(stageMgr, 'isCovered', 'get').mockReturnValue(true);
  p.push('9.1', { infos: [{ id: 1, taskid: 3, insnum: 2 }] });
  // A new link makes the changed quest count as told again, so its guide waits until nothing
  // covers the home screen.
  net.link++;
  quests(5);
  p.step(5000);
  expect(begun()).toEqual([]);
  covered.mockRestore();
  p.step(5000);
  expect(begun()).toEqual([51]);
  p.guide.NowGuide = {};
  // these wait for the second lord
  quests(1101);
  p.settle();
  expect(begun()).toEqual([]);
  const done = { infos: [20002, 20003, 20004, 20005].map((nIndex) => ({ nIndex, nVal: 99 })) };
  p.push('9.45', done);
  p.push('9.45', done);
  p.settle();
  // Guide 41 begins once although the message came twice, since the first start ends the wait.
  expect(begun()).toEqual([41]);
  quests(4);
  quests(4);
  p.settle();
  expect(begun()).toEqual([556]);
});
