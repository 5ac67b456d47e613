import { expect, test } from 'vitest';
import { GlobalRef } from '#kit';
import { joinAll, type Share } from '#stand/feature';
import { type Player, player } from '#stand/player';
import '#stand/rows/index';
import '../src/features/index.ts';
import { season } from '#stand/seasoned';
import { device } from '../src/engine/device.ts';
import { makeAll } from '../src/frame/GlobalRef.ts';
import { logger } from '../src/utils/log/Logger.ts';
import { TestDevice } from './device.ts';
import { start } from './play.ts';

import.meta.glob('../src/features/*/*/*.stand.ts', { eager: true });

/** All features at once. */
const everything: Share<Player> = (me) => {
  for (const join of joinAll) join(me);
  return { state: me.of(player) };
};
function come(who: string) {
  Object.assign(device, new TestDevice());
  const client = start(everything);
  if (who !== 'a beginner') season(client.player);
  makeAll();
  client.enter();
  client.push('2.47');
  client.settle();
  return client;
}
test.each(['a beginner', 'an old player'])('with all features, %s comes in without a complaint in the log', (who) => {
  const lines: string[] = [];
  logger.write = (...line) => lines.push(line.join(' '));
  const client = come(who);
  for (let n = 0; n < 20; n++) client.step(100);
  expect(lines.filter((line) => /LBERROR|Error/.test(line))).toEqual([]);
});
test('each tab of the workshop has its page', () => {
  const client = come('an old player');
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
