import { expect, test } from 'vitest';
import { GlobalRef } from '#kit';
import { logger } from '../src/utils/log/Logger.ts';
import { comer, letIn } from './game.ts';

test.each(['a beginner', 'an old player'])('with all features, %s comes in without a complaint in the log', (who) => {
  const lines: string[] = [];
  logger.write = (...line) => lines.push(line.join(' '));
  const client = letIn(comer(who === 'a beginner'));
  for (let n = 0; n < 20; n++) client.step(100);
  expect(lines.filter((line) => /LBERROR|Error/.test(line))).toEqual([]);
});
test('each tab of the workshop has its page', () => {
  const client = letIn(comer());
  const workshop = GlobalRef.s_CombineMgr!;
  workshop.TurnOn();
  const { tabOper } = workshop.ui;
  const tabs = tabOper.items.map((_, tab) => tab);
  const opened = tabs.map((tab) => {
    tabOper.selectedIndex = tab;
    client.step(100);
    return tabOper.selectedIndex;
  });
  expect(opened).toEqual(tabs);
});
