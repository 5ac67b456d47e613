/*
 * Checks that cells which lists use again keep no trace of an earlier record, and that windows do
 * not share a view. A cell is reduced to lines of text, one for each control, and the lines of a
 * fresh cell are compared with those of a cell that showed another record first. The long test
 * goes through the windows and what opens from them by a tap, and gathers faults in one set, so
 * that a single run names them all.
 */
import { expect, test, vi } from 'vitest';
import { MgrCmn, type Node, stageMgr } from '#kit';
import { clock } from '../src/engine/clock.ts';
import { Button, Html, Image, Label, List, Progress } from '../src/engine/controls.ts';
import { placed } from '../src/engine/scene.ts';
import { Touch } from '../src/engine/touch.ts';
import { LayXSSendOut } from '../src/features/quests/bounties/LayXSSendOut.ts';
import { MgrBounty } from '../src/features/quests/bounties/MgrBounty.ts';
import { layers } from '../src/render/windows/MgrStage.ts';
import { comer, letIn, windows } from './game.ts';
import { sceneOf, seen, turned } from './views.ts';

/** What a player sees of a cell: one line for each control. */
function signs(cell: Node) {
  const out: string[] = [];
  const walk = (node: Node, path: string, gray: boolean) => {
    if (!node.visible || node.alpha < 0.02 || node.name.startsWith('select')) return; // its list chooses
    // Gray is handed down from the parents, since a child can look gray without being so itself.
    const is: unknown[] = [node.look, Boolean(node.tap), gray || node.gray || node.disabled];
    // Controls that show nothing leave no line, so a hidden image and one with an empty skin count
    // as the same look.
    if (node instanceof Label ? !node.text : node instanceof Html && !node.source) return;
    if (node instanceof Image && !node.skin && !node.text && (!node.look || node.look === 'none')) return;
    if (node instanceof Label) is.push(node.text, node.color);
    if (node instanceof Html) is.push(node.source);
    if (node instanceof Image) is.push(node.skin, node.text, node.about);
    if (node instanceof Button) is.push(node.label, node.selected);
    if (node instanceof Progress) is.push(node.value);
    if (node instanceof List) is.push(node.array.length);
    out.push(`${path} ${JSON.stringify(is)}`);
    // Of a list inside the cell only the length counts, and its own cells are not walked.
    if (!(node instanceof List))
      for (const child of node.children) walk(child, `${path}/${placed.get(child)?.name ?? ''}`, gray || node.gray);
  };
  walk(cell, '', false);
  return out;
}
/** How it looks after it has shown these records, one after the other. */
function after(list: List, ...records: unknown[]) {
  const cell = list.make() as Node & { dataSource: unknown };
  for (const record of records) {
    cell.dataSource = record;
    // Work put off by the first record has to be done before the next one arrives, or the cell
    // would never really have shown the first.
    clock.flush();
  }
  const look = signs(cell);
  cell.destroy();
  return look;
}

test('a cell that has shown something else looks as a new one does', () => {
  const client = comer();
  letIn(client);
  const faults = new Set<string>();
  const known = new Map<string, number>();
  const look = (view: Node) => {
    for (const list of seen(view)) {
      if (!(list instanceof List) || !list.array.length) continue;
      const kind = placed.get(list)?.item || list.name;
      const times = (known.get(kind) ?? 0) + 1;
      known.set(kind, times);
      // Three lists of a kind are enough. The count still goes up before this, and the size of the
      // map is checked at the end.
      if (times > 3) continue;
      // Takes at most six records, spread over the list: of 20, every fourth, which gives those at
      // 0, 4, 8, 12 and 16.
      const few = list.array.filter((_, n) => n % Math.ceil(list.array.length / 6) === 0);
      for (const [n, record] of few.entries()) {
        const fresh = after(list, record);
        // The neighbour and the last one serve as earlier records. The set drops the second if
        // they are the same, and a lone record has nothing to be compared with.
        for (const other of new Set([few[(n + 1) % few.length], few.at(-1)])) {
          if (other === record) continue;
          const again = after(list, other, record);
          // Looks both ways: for a line that the used cell has too many, then for one that it
          // lacks.
          const odd = again.find((line) => !fresh.includes(line)) ?? fresh.find((line) => !again.includes(line));
          if (odd) faults.add(`${sceneOf(list)}.${list.name} ${odd}`);
        }
      }
    }
  };
  const tapped = new Set<string>();
  /** What a tap on each control of a window opens, once for all that are called the same. */
  const lookBeyond = (mgr: MgrCmn, view: Node) => {
    for (const node of seen(view)) {
      const id = `${sceneOf(node)}.${placed.get(node)?.name}`;
      if (!node.tap || node.disabled || !node.shown() || tapped.has(id) || id.endsWith('Close')) continue;
      // Noted before the tap and kept for all windows, so a control of the same scene and name is
      // tapped once in the whole run.
      tapped.add(id);
      node.tap(new Touch(node, 0, 0));
      client.step(600);
      client.settle();
      const top = layers.float.children.at(-1);
      // If the topmost window holds the view itself, the tap has opened nothing above it.
      if (top && !top.holds(view)) look(top);
      stageMgr.closeAbove(mgr);
      client.step(400);
    }
  };
  for (const [, mgr] of windows(client))
    for (const view of mgr.view ? turned(client, mgr.view) : []) {
      look(view);
      lookBeyond(mgr, view);
    }
  // what takes several taps
  const board = MgrBounty.getMe();
  board.TurnOn();
  client.settle();
  // Only an order that can be sent out more than once will do here.
  board.dispatch(board.orders.find(({ tpl }) => tpl.maxNum > 1)!);
  client.settle();
  client.tap(LayXSSendOut.getMe().ui.btnSendAuto);
  client.settle();
  look(LayXSSendOut.getMe().view!);
  expect([[...faults], known.size > 300]).toEqual([[], true]);
}, 300_000);

test('no window takes the view of another', () => {
  // The spy has to be in place before the client starts, as it notes the manager on which each
  // boot() is called.
  const { contexts } = vi.spyOn(MgrCmn.prototype, 'boot').mock;
  comer();
  const shared = (contexts as MgrCmn[]).flatMap(({ single, scene }) => (single && scene ? [scene.name] : []));
  // A name counts as shared where it stands again after its first place: of a, b, a the last is
  // reported.
  expect([shared.filter((name, n) => shared.indexOf(name) !== n), contexts.length > 300]).toEqual([[], true]);
});
