import { expect, test } from 'vitest';
import * as classes from '#gen/tables';
import { type Button, GameAction, GlobalRef, PanelIntro, type Touch } from '#kit';
import { action, type Kind, type RowClass, rows } from '../src/tables/rows.ts';
import { tables as packed } from '../src/tables/TableParser.ts';
import { logger } from '../src/utils/log/Logger.ts';
import { comer, letIn, windows } from './game.ts';

test.each(['a beginner', 'an old player'])('with all features, %s comes in without a complaint in the log', (who) => {
  const lines: string[] = [];
  logger.write = (...line) => lines.push(line.join(' '));
  const client = letIn(comer(who === 'a beginner'));
  for (let n = 0; n < 20; n++) client.step(100);
  expect(lines.filter((line) => /LBERROR|Error/.test(line))).toEqual([]);
});
test('whatever a row names as a way leads somewhere', () => {
  const leads = action('').read;
  const named = Object.values(classes).flatMap((c: RowClass<object, unknown>) => {
    const fields = Object.entries(c.fields as Record<string, Kind<unknown>>).flatMap(([field, { read }]) => (read === leads ? field : []));
    return fields.length && packed.has(c.table) ? rows(c).flatMap((r) => fields.map((field) => [c.table, Reflect.get(r, field)])) : [];
  });
  const sources = rows(classes.TblItem).flatMap(({ name, getWay }) => getWay.map((way) => [name, way]));
  expect([...named, ...sources].filter(([, way]) => way && !GameAction.way(way))).toEqual([]);
});
test('a question mark answers, also where the window decides what it says', () => {
  const client = letIn(comer());
  const mute: string[] = [];
  for (const [slot, mgr] of windows(client, ['s_LongShen', 'MgrYYChange', 's_EquipMake', 'ManagerRebate', 'MgrXuYuan'])) {
    const { btnTip, btnRule, btnIntro } = mgr.ui as Record<string, Button | undefined>;
    (btnTip ?? btnRule ?? btnIntro)?.tap?.({} as Touch);
    if (!PanelIntro.getMe().isOpen) mute.push(slot);
    PanelIntro.getMe().TurnOff();
  }
  expect(mute).toEqual([]);
});
test('whoever is led from an offer to where he can pay comes back to it', () => {
  const client = letIn(comer());
  const ways: Readonly<Record<string, string>> = { FatCat: 'recharge', MgrDayFirstCZ: 'btnGet', MgrSuperShouChong: 'btnCharge' };
  const seen: unknown[] = [];
  for (const [slot, mgr] of windows(client, Object.keys(ways))) {
    client.step(500);
    client.tap((mgr.ui as Record<string, Button>)[ways[slot]!]);
    client.step(500);
    const left = !mgr.view?.parent;
    GlobalRef.s_RechargeMgr?.TurnOff();
    client.settle();
    seen.push([slot, left, mgr.view?.parent !== undefined]);
  }
  expect(seen).toEqual(Object.keys(ways).map((slot) => [slot, true, true]));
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
