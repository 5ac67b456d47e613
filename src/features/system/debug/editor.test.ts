/*
 * Tests the skill editor through its ui: first the form that changes skill rows, then the orders
 * that make models act. Both tests open the editor by `editor`, which sets the debug flag, and the
 * flag is cleared after each test. The rows are shared and changed in place, so the first test
 * also checks that a reset restores them.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { TblSkill } from '#gen/tables';
import { GameArguments, rows } from '#kit';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { play } from '#test/play';
import { ManagerSkEditor } from './ManagerSkEditor.ts';

// `flyT` differs between the levels, so that a change which copied the whole first row would show.
beforeAll(() => sample(TblSkill, { id: 77, level: 1, name: '横扫', flyT: 100 }, { id: 77, level: 2, name: '横扫', flyT: 200 }));
afterEach(() => {
  GameArguments.args = {};
});
function editor() {
  const p = play(ManagerSkEditor.getMe, player);
  // Comes before `open`, because `CanOpen` refuses without the flag.
  GameArguments.args = { debug: 'true' };
  p.open();
  return p;
}

test('a change goes into all levels of a skill, and can be taken back', () => {
  const p = editor();
  const { iSkillID, btnLoadSkillTpl, listSkillArgs, btnModSkill, btnRestSkill } = p.ui;
  const load = (id: string) => {
    iSkillID.text = id;
    p.tap(btnLoadSkillTpl);
  };
  const kept = () => rows(TblSkill, { id: 77 }).map(({ retDelay, flyT }) => [retDelay, flyT]);
  const before = kept();
  p.tap(p.ui.btnEditSkill);
  // Empty and 78 each bring a message; 77 loads, and its name must still stand after 78 has
  // failed.
  for (const id of ['', '77', '78']) load(id);
  expect([p.lines, p.ui.labSkillName.text]).toEqual([['先输入技能id', '无法查到技能信息，确认id是否正确'], '横扫']);
  // Two changes in a row show that the kept copy dates from before the first one and is not
  // overwritten by the second.
  for (const delay of ['-30x0', '-250']) {
    listSkillArgs.cells.find(({ ui }) => ui.labArgName.text === '结算延时')?.ui.iArgValue.type(delay);
    p.tap(btnModSkill);
  }
  expect(kept()).toEqual([
    [-250, 100],
    [-250, 200],
  ]);
  p.tap(btnRestSkill);
  expect(kept()).toEqual(before);
});

// Only the first order ends in "1", so it alone walks and waits. The third names a foe's place
// with no model and the fourth names no motion, so both leave the model idle.
test.each([
  ['0_2_pugong_1', 300, 'pugong', true],
  ['0_2_pugong', 0, 'pugong', false],
  ['1_2_pugong', 0, 'daiji', false],
  ['0_2', 0, 'daiji', false],
])('the order %s has the own third model wait %d ms and play %s', (order, delay, motion, moves) => {
  const p = editor();
  p.ui.inputModel.text = '0_2_1001';
  p.tap(p.ui.btnAddModel);
  const [model] = p.mgr.models.values();
  const { x } = model!;
  p.ui.inputMotion.text = order;
  expect(p.mgr.checkDoAct()).toBe(delay);
  // Three steps of 100 ms finish the walk, after which the motion starts; a delay of 0 takes no
  // step.
  for (let ms = 0; ms < delay; ms += 100) p.step(100);
  expect([model?.motion, model?.x !== x]).toEqual([motion, moves]);
});
