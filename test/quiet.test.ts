/*
 * Walks through the client as a player would and collects whatever fails to answer, lead somewhere
 * or come back. Each test gathers the offenders in a list and compares it with the expected one,
 * so a failure names every slot or action concerned at once. Actions are checked twice: the rows
 * are searched for ways that GameAction does not know, and the known actions are carried out from
 * an open window. Between opening, tapping and reading, the tests settle or step the client,
 * because answers and views arrive later than the call.
 */
import { expect, test } from 'vitest';
import * as classes from '#gen/tables';
import { ActionID, type Button, GameAction, GlobalRef, leadTo, PanelIntro, stageMgr, type Touch, TypeOfFight } from '#kit';
import { people } from '#stand/people';
import { replays } from '#stand/replays';
import { layers } from '../src/render/windows/MgrStage.ts';
import { action, type Kind, type RowClass, rows } from '../src/tables/rows.ts';
import { tables as packed } from '../src/tables/TableParser.ts';
import { logger } from '../src/utils/log/Logger.ts';
import { comer, letIn, windows } from './game.ts';

test.each(['a beginner', 'an old player'])('with all features, %s comes in without a complaint in the log', (who) => {
  const lines: string[] = [];
  // Replaced before the client is let in, so that complaints during entry are caught too.
  logger.write = (...line) => lines.push(line.join(' '));
  const client = letIn(comer(who === 'a beginner'));
  for (let n = 0; n < 20; n++) client.step(100);
  expect(lines.filter((line) => /LBERROR|Error/.test(line))).toEqual([]);
});
test('whatever a row names as a way leads somewhere', () => {
  // Fields that hold an action are recognised by their read function being this very one. That
  // works as long as every call of action hands out the same function; otherwise no field would
  // match.
  const leads = action('').read;
  const named = Object.values(classes).flatMap((c: RowClass<object, unknown>) => {
    const fields = Object.entries(c.fields as Record<string, Kind<unknown>>).flatMap(([field, { read }]) => (read === leads ? field : []));
    // Classes without such a field, or whose table is not packed, are passed over before their
    // rows are asked for.
    return fields.length && packed.has(c.table) ? rows(c).flatMap((r) => fields.map((field) => [c.table, Reflect.get(r, field)])) : [];
  });
  const sources = rows(classes.TblItem).flatMap(({ name, getWay }) => getWay.map((way) => [name, way]));
  const ways = [...named, ...sources].filter(([of]) => of !== classes.TplLimitFunc.table); // what is announced else opens its own function
  // An empty way is allowed; a filled one has to be known.
  expect(ways.filter(([, way]) => way && !GameAction.way(way))).toEqual([]);
});
test('a question mark answers, also where the window decides what it says', () => {
  const client = letIn(comer());
  const mute: string[] = [];
  for (const [slot, mgr] of windows(client, ['s_LongShen', 'MgrYYChange', 's_EquipMake', 'ManagerRebate', 'MgrXuYuan'])) {
    // Windows name this button differently; the first that exists is used. If none does, nothing
    // opens and the slot is listed as mute.
    const { btnTip, btnRule, btnIntro } = mgr.ui as Record<string, Button | undefined>;
    (btnTip ?? btnRule ?? btnIntro)?.tap?.({} as Touch);
    if (!PanelIntro.getMe().isOpen) mute.push(slot);
    // Closed again, or the next window would seem to answer because of this one.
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
    // Has to be read while the recharge window is still open, since closing that is what brings
    // the offer back.
    const left = !mgr.view?.parent;
    GlobalRef.s_RechargeMgr?.TurnOff();
    client.settle();
    seen.push([slot, left, mgr.view?.parent !== undefined]);
  }
  expect(seen).toEqual(Object.keys(ways).map((slot) => [slot, true, true]));
});
test('wherever an action leads from a window, the way back leads to that', () => {
  const client = letIn(comer());
  const from = GlobalRef.s_FriendMgr!;
  const { Campaign, SharedHero, ...others } = ActionID; // one leaves for the field, one wants to know whom
  const lost = Object.entries(others).filter(([, action]) => {
    from.TurnOn();
    client.settle();
    client.step(500);
    leadTo(() => GameAction.doAction(action));
    client.settle();
    client.step(500);
    // Eight closings at most, so that an action without a way back ends up in the list instead of
    // looping for good.
    for (let n = 0; n < 8 && !stageMgr.isTop(from); n++) {
      stageMgr.CloseLayInStack();
      client.settle();
      client.step(500);
    }
    // Read before the floats are closed for the next action, which would take this window away
    // too.
    const back = from.view?.stage;
    stageMgr.CloseFloats();
    client.step(500);
    return !back;
  });
  expect(lost).toEqual([]);
});
test('what a window has asked for does not open any more once the player has closed it', () => {
  const client = letIn(comer());
  const { me } = client.player;
  const [other] = me.of(people).neighbours;
  const [fight] = me.of(replays).list(TypeOfFight.TF_JJC);
  // Calls the handler directly, without looking for what lies under a finger.
  const press = (name: string) => (ui: object) => (Reflect.get(ui, name) as Button).tap?.({} as Touch);
  const asks: Readonly<Record<string, (ui: object) => unknown>> = {
    s_RankMgr: () => GlobalRef.s_SomeMgr?.QueryTarDetail(other!.onlyId),
    s_Video: () => GlobalRef.s_Video?.statistics(TypeOfFight.TF_JJC, fight!.fightindex),
    s_FightBook: press('btnRec'),
    s_WuJingMgr: press('btnCha'),
    s_GJSMgr: press('btnRecord'),
    s_KF_GodFight: press('btnRecord'),
  };
  const opened: unknown[] = [];
  for (const leaves of [false, true])
    for (const [slot, mgr] of windows(client, Object.keys(asks))) {
      client.step(500);
      // Counted before the request, so that the window that asks is not taken for the answer.
      const open = layers.float.children.length;
      asks[slot]!(mgr.ui);
      // Closing comes before settle, so the answer finds the window already gone.
      if (leaves) stageMgr.CloseFloats();
      client.settle();
      client.step(500);
      // First pass: true means that one more float has appeared. Second pass: everything was
      // closed, so anything that covers the stage came from the late answer.
      opened.push([slot, leaves ? stageMgr.isCovered : layers.float.children.length > open]);
      stageMgr.CloseFloats();
      client.step(500);
    }
  const slots = Object.keys(asks);
  // The order follows the loops: all slots while the window stays, then all after it was closed.
  expect(opened).toEqual([...slots.map((slot) => [slot, true]), ...slots.map((slot) => [slot, false])]);
});
test('each tab of the workshop has its page', () => {
  const client = letIn(comer());
  const workshop = GlobalRef.s_CombineMgr!;
  workshop.TurnOn();
  const { tabOper } = workshop.ui;
  const tabs = tabOper.items.map((_, tab) => tab);
  // The index is read back after a step, so a tab that jumps elsewhere shows up: if the last of
  // three fell back to the one before, the result would be 0, 1, 1 instead of 0, 1, 2.
  const opened = tabs.map((tab) => {
    tabOper.selectedIndex = tab;
    client.step(100);
    return tabOper.selectedIndex;
  });
  expect(opened).toEqual(tabs);
});
