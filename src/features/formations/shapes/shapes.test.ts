/*
 * Opens the line-up editor, picks another shape in the tip and opens the tip again, to see that
 * the choice has reached the editor and is marked.
 */
import { expect, test } from 'vitest';
import { LineUpEditor } from '#kit';
import { lineUps } from '#stand/lineups';
import '#stand/rows/index';
import { play } from '#test/play';
import './index.ts';
import { TipsFmtShape } from './TipsFmtShape.ts';

test('the chosen shape becomes that of the line-up, which marks it from then on', () => {
  const p = play(LineUpEditor.getMe, lineUps);
  const tip = TipsFmtShape.getMe();
  p.open(() => p.mgr.open({ type: 0 }));
  p.step(1000);
  p.tap(p.ui.btnShape);
  p.step(1000);
  // Cells count from 0, so this is the third shape, whose id is 3.
  p.tap(tip.ui.listFmts.cell(2));
  p.tap(tip.ui.btnDone);
  expect([p.mgr.saveFmtShape, p.ui.labShape.text, tip.isOpen]).toEqual([3, '方圆阵', false]);
  p.step(1000);
  p.tap(p.ui.btnShape);
  p.step(1000);
  expect([tip.ui.listFmts.selectedIndex, tip.ui.listFmts.cells.slice(0, 4).map(({ ui }) => ui.cur.visible)]).toEqual([
    2,
    [false, false, true, false],
  ]);
});
