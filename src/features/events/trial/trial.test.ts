import { expect, test } from 'vitest';
import { LineUpEditor } from '#kit';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { play } from '#test/play';
import { newHeroes } from '../hubs/index.ts';
import './index.ts';
import { MgrCardSLAct } from './MgrCardSLAct.ts';
import { NewCardbuzhenTip } from './NewCardbuzhenTip.ts';
import { trial } from './trial.stand.ts';

test('a stage is fought with lent heroes; one of them has to stay, and the victory opens the next stage', () => {
  const p = play(newHeroes, trial),
    panel = MgrCardSLAct.getMe(),
    editor = LineUpEditor.getMe(),
    duel = NewCardbuzhenTip.getMe(),
    marks = () => [panel.ui.box0, panel.ui.box1, panel.ui.box2].map(({ ui: k }) => (k.mark.visible ? k.mark.text : ''));
  p.player.me.of(fights).won = true;
  p.open(() => p.mgr.OpenType(34, 72));
  expect(marks()).toEqual(['当前', '', '']);
  p.tap(panel.ui.box1);
  // Nothing is cleared yet, so only stage 1 may be fought: stage 2 gets a message and no duel tip.
  expect([p.lines.at(-1), duel.isOpen]).toEqual(['请先通关前面的关卡', false]);
  p.tap(panel.ui.box0);
  p.step(600);
  p.tap(duel.ui.btnChlg);
  p.step(600);
  // Taken before the automatic line-up, while the lent hero is the first one placed; afterwards
  // the order could differ.
  const [fixed] = editor.draft.placed;
  p.tap(editor.ui.btnAuto);
  expect([editor.draft.placed.length, editor.draft.heroes[3]]).toEqual([6, fixed?.hero]);
  editor.draft.remove(fixed!.hero);
  expect(p.lines.at(-1)).toBe('预设英雄不可下阵');
  p.step(600);
  // Takes what was sent until now, so that the first entry after the save is the request for the
  // fight.
  p.sent();
  p.tap(editor.ui.btnSave);
  expect(p.sent()[0]).toMatchObject(['28.108', { nIndex: 1, opttype: 0 }]);
  expect([p.state.cleared, marks()]).toEqual([1, ['已通', '当前', '']]);
});

test('a chapter opens on its day; the guild begins on a level of its choice', () => {
  const p = play(newHeroes, trial),
    panel = MgrCardSLAct.getMe();
  // Six stages finish chapter one. Stage 7 is next in order, but its chapter has `openDay` 1 and
  // the trial began just now.
  p.state.cleared = 6;
  p.sync();
  p.open(() => p.mgr.OpenType(34, 72));
  expect([panel.ui.Nowcount.text, panel.ui.listTask.array.map(({ can }) => can)]).toEqual(['沙场点兵', [true, false, false]]);
  p.tap(panel.ui.box0);
  expect(p.lines.at(-1)).toBe('该章节尚未开放');
  p.tap(panel.ui.tabType.items[1]);
  p.tap(panel.ui.btnPre);
  expect(p.lines.at(-1)).toBe('已达到等级下限');
  // The guild levels are 350, 400 and 450. The panel starts at the lowest, so one step back is
  // refused and one forward gives 400.
  p.tap(panel.ui.btnNext);
  expect(panel.ui.Nowcount.text).toBe('400级');
});
