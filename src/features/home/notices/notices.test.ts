/*
 * Checks the list of deeds, the notice of a due stage and the pointing bubble. The two windows are
 * played against noticesServer, with fakes for globals they call; the bubble is placed on a bare
 * Stage, so its coordinates can be compared directly with the target's.
 */
import { expect, test, vi } from 'vitest';
import { fake, play } from '#test/play';
import { Markup } from '../../../engine/markup.ts';
import { Node, Stage } from '../../../engine/node.ts';
import { set } from '../../../engine/set.ts';
import { GgzjNotice } from './GgzjNotice.ts';
import './index.ts';
import { MgrNoticeEvent } from './MgrNoticeEvent.ts';
import { noticesServer } from './notices.stand.ts';
import { Side, TipBB } from './TipBB.ts';

test('the list shows who did what, and how long ago; an own deed is told after a while', () => {
  const p = play(MgrNoticeEvent.getMe, noticesServer);
  const openCarry = vi.fn();
  fake('s_cjTS', { openCarry });
  p.open();
  expect(p.ui.ShowList.cells.map(({ ui: k }) => [k.Name.text, k.Time.text, k.imgNew.visible])).toEqual([
    ['关平', '30分钟前', true],
    ['貂蝉', '2小时前', true],
    ['马岱', '3天前', false],
  ]);
  expect(p.ui.ShowList.cell(1)?.ui.desc.source).toContain('首位达到60级');
  p.push('31.194', { nIndex: 2 });
  // No template has event 0, so the entry is dropped and the list counts as told but empty.
  p.push('31.193', { base: [{ nEventId: 0 }] });
  p.settle();
  expect([p.ui.ShowList.array.length, p.ui.imgNull.visible, openCarry.mock.calls.length]).toEqual([0, true, 0]);
  // The deed of 31.194 waits 3000 ms; before this step openCarry has no call.
  p.step(3000);
  expect(openCarry.mock.calls).toEqual([
    [
      {
        desc: new Markup('首位达到&0&级'),
        limit: 60,
        rwd: [
          { id: 701002, cnt: 300 },
          { id: 207012, cnt: 5 },
        ],
      },
    ],
  ]);
});

test('the notice of a stage that is due leads to the challenge book', () => {
  const p = play(GgzjNotice.getMe, noticesServer);
  const TurnOn = vi.fn();
  fake('s_FightBook', { TurnOn, next: { nameBoss: '董卓' } as never });
  fake('s_HDEntry', { getimg: () => '' });
  p.mgr.open([]);
  expect(p.ui.labBoss.text).toBe('董卓');
  p.tap(p.ui.btnCharge);
  expect([p.mgr.isOpen, TurnOn.mock.calls.length]).toEqual([false, 1]);
});

test.each([
  ['below', 0, 1],
  ['left', -1, 0],
  ['above', 0, -1],
  ['right', 1, 0],
] as const)('a bubble stands %s what it points at', (side, dx, dy) => {
  const bubble = new TipBB();
  const stage = new Stage();
  const target = stage.add(set(new Node(), { x: 300, y: 300, width: 40, height: 40 }));
  bubble.tip(stage, target, '点这里', { side: Side[side] });
  // The target's middle is at 320, 300 plus half of 40; only the sign of the distance counts, so
  // the size of the words does not matter.
  const middle = [bubble.x + bubble.width / 2 - 320, bubble.y + bubble.height / 2 - 320];
  expect(middle.map(Math.sign)).toEqual([dx, dy]);
  bubble.closeTip();
  // closeTip took the bubble off the stage; an unseen target makes tip() return before it is added
  // again.
  target.visible = false;
  bubble.tip(stage, target, '点这里');
  expect(bubble.parent).toBeUndefined();
});
