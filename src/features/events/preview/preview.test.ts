/*
 * Checks that the preview refuses to open when empty, sorts by time left, and drops an event once
 * it begins.
 */
import { expect, test } from 'vitest';
import { TplActivityNotice } from '#gen/tables';
import '#stand/rows/index';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { play } from '#test/play';
import { MgrACPreview } from './MgrACPreview.ts';
import './index.ts';

test('events to come stand in the order in which they begin, and leave the list then', () => {
  const p = play(MgrACPreview.getMe, player);
  const left = () => p.ui.listImage.cells.map(({ ui: k }) => k.labTickAct.text);
  expect([p.open(), p.lines]).toEqual([false, ['暂无即将开启的活动']]);
  sample(
    TplActivityNotice,
    { index: 1, beginTime: '2023-11-15-8-13-20' },
    { index: 2, beginTime: '2023-11-15-6-14-20' },
    { index: 3, beginTime: '2023-11-15-6-13-10' },
    { index: 4, beginTime: '2023-11-15-8-13-20', isOpen: 9999 },
  );
  p.open();
  // Index 3 has begun and index 4 wants a server day beyond 9999, so 2 and 1 remain, nearest
  // first.
  expect(left()).toEqual(['59秒后开始', '01小时59分后开始']);
  // This passes the start of index 2, and the redraw loop removes it.
  p.step(61_000);
  expect(left()).toEqual(['01小时58分后开始']);
});
