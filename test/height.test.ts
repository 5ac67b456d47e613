/*
 * Compares where a finger finds the controls at two heights of the stage. For every window and
 * place the controls are noted at 1624, again at 1334, and once more back at 1624; one is lost if
 * it is missing in the middle or has moved at the end. `shown` is a generator, so each place is
 * examined while it is open, before the next one is brought up.
 */
import { expect, onTestFinished, test } from 'vitest';
import { GlobalRef, type Node, notify, setState, stage, TipBox } from '#kit';
import { List, Panel } from '../src/engine/controls.ts';
import { StoryDescPanel } from '../src/features/story/chapters/StoryDescPanel.ts';
import { comer, letIn, windows } from './game.ts';
import { enrich } from './rich.ts';

const [USUAL, LOW] = [1624, 1334];
/** A screen, a page of tabs, dialogs with lists and few words, a map, an event. */
const KINDS = ['s_Bag', 's_PK1Mgr', 's_CombineMgr', 'p_NoticeEvent', 's_LevUpMgr', 'MgrFlagMap', 's_HD_Limit'];
const PLACES: Record<string, () => unknown> = {
  home: () => {},
  battle: () => GlobalRef.BattleSwitch?.Turn2Combat(),
  tale: () => StoryDescPanel.getMe().open({ subtitle: '中平元年', chapID: 1, stageID: 1 }),
  login() {
    setState('login');
    GlobalRef.ViewLogonToken?.open({ data: [], pagenum: 10, total: 0 });
  },
  'last word': () => TipBox.STip('?', () => {}, { only: true }),
};

/** Whatever takes taps there, but for what can be scrolled. */
const controls = (node: Node): Node[] =>
  !node.visible || node.disabled || !node.mouseEnabled || node instanceof List || node instanceof Panel
    ? []
    : [...(node.tap ? [node] : []), ...node.children.flatMap(controls)];
/** Where a finger finds each. */
const found = () =>
  new Map(
    controls(stage).flatMap((node) => {
      const [x, y] = node.toStage(node.width / 2, node.height / 2);
      // A middle that lies off the stage cannot be tapped, so such a control counts as not found.
      const hit = x >= 0 && y >= 0 && x <= stage.width && y <= stage.height ? stage.hit(x, y) : undefined;
      // The hit may be a part of the control or something around it; only a stranger lying on top
      // makes it unreachable. Coordinates are rounded so that fractions of a pixel do not count as
      // a move.
      return hit && (node.holds(hit) || hit.holds(node)) ? [[node, `${node.name} ${Math.round(x)},${Math.round(y)}`]] : [];
    }),
  );

test('whatever can be tapped still can on a lower stage, and is back in its place on a higher one', () => {
  stage.height = USUAL;
  // Registered before anything can fail, because the stage is shared and must get its height back
  // in any case.
  onTestFinished(() => void (stage.height = LOW));
  enrich();
  const client = letIn(comer());
  notify('LoadingStage1Comp');
  setState('normal');
  function* shown() {
    for (const [slot] of windows(client, KINDS)) yield slot;
    for (const [place, go] of Object.entries(PLACES)) {
      go();
      yield place;
    }
  }
  for (const place of shown()) {
    for (let n = 0; n < 20; n++) client.step(50);
    const before = found();
    stage.height = LOW;
    client.step();
    const low = found();
    stage.height = USUAL;
    client.step();
    const after = found();
    // The maps are keyed by the node itself, so a view that builds its controls anew on a change
    // of height loses them here, even if they look the same.
    const lost = [...before].flatMap(([node, at]) => (low.has(node) && after.get(node) === at ? [] : `${at}, then ${after.get(node)}`));
    expect([place, before.size > 0, lost]).toEqual([place, true, []]);
  }
});
