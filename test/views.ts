// What stands on the screen, and all windows with each of their tabs in its turn.
import type { Node } from '#kit';
import { List, Tab } from '../src/engine/controls.ts';
import { windows } from './game.ts';

export const seen = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(seen)] : []);
export const sceneOf = (node: Node | undefined): string =>
  node ? ((Reflect.get(node, 'layout') as { name?: string } | undefined)?.name ?? sceneOf(node.parent)) : '';
const isTabs = (node: Node): node is Tab | List =>
  node instanceof Tab || (node instanceof List && /tab/i.test(node.name) && node.selectHandler !== undefined);

type Client = Parameters<typeof windows>[0];
/** A view, again with each of its tabs and with those that they bring. */
export function* turned(client: Client, view: Node, known = new Set<Node>()): Generator<Node> {
  yield view;
  for (const tabs of seen(view).filter(isTabs)) {
    if (known.has(tabs)) continue;
    known.add(tabs);
    for (const n of (tabs instanceof List ? tabs.array : tabs.items).keys()) {
      tabs.selectedIndex = n;
      client.settle();
      yield* turned(client, view, known);
    }
  }
}
/** Opens one window after the other, and gives each as often as it has tabs. */
export function* views(client: Client) {
  for (const [, { view }] of windows(client)) if (view) yield* turned(client, view);
}
