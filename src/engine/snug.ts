// Views that are as high as what they tell.
import { Html, Label, List, type Node, Panel } from './controls.ts';
import { hug } from './flow.ts';
import type { Placed } from './layout.ts';
import { placed, type View } from './scene.ts';

/** Longer lists scroll, unless their scene says how many lines they show. */
const LIST = 400;
const known = new WeakMap<Node, () => number>();

/**
 * Texts and lists get the room that they need, what hides gives up its own. To be asked for again whenever that changes; a stage
 * that changes its height is heeded by itself. So much stays free above and below.
 */
export function snug(view: View, edge = 0) {
  view.hug = (room) => hugIn(view, room - 2 * edge);
  view.refit();
}
function hugIn(view: View, most: number) {
  const height = heightOf(view);
  view.height = Math.min(height, most);
  const [long] = view.children.filter((c): c is Panel => c instanceof Panel && c.visible);
  if (long && height > most) {
    squeezed.set(long, long.height - (height - most));
    heightOf(view);
    squeezed.delete(long);
  }
}
/** A window on a text that is too long for the screen. */
const squeezed = new Map<Node, number>();

function need(node: Node, { at, set }: Placed): number {
  if (set?.sized) return node.height;
  if (node instanceof Html || (node instanceof Label && node.font.lines > 1)) return node.textHeight + 2 * Number(set?.pad ?? 0);
  if (node instanceof List) {
    const { cellHeight, spaceY } = node;
    const most = set?.lines ? Number(set.lines) * (cellHeight + spaceY) - spaceY : LIST;
    return node.array.length ? Math.min(most, node.horizontal ? cellHeight : node.extent) : wordsFor(node);
  }
  const height = node.children.some((c) => placed.get(c)?.row !== undefined) ? heightOf(node) : at[3];
  return squeezed.get(node) ?? height;
}
/** What stands in the place of a list that is empty. */
function wordsFor(list: List) {
  const next = list.parent?.children.slice(list.parent.children.indexOf(list) + 1).find((c) => placed.get(c)?.mark !== 'hint');
  const told = next && placed.get(next);
  return next?.visible && told?.mark === 'empty' ? told.at[3] : 0;
}
function heightOf(box: Node): number {
  const run = known.get(box) ?? prepare(box);
  return run();
}
function prepare(box: Node) {
  box.height = placed.get(box)?.at[3] ?? box.height; // it may have taken the room of rows that hide
  const nodes = box.children.filter((c) => placed.has(c));
  const run = hug(
    box,
    nodes.map((n) => placed.get(n)!),
    nodes,
    need,
  );
  box.flow = undefined; // rows stand where this puts them
  for (const n of nodes) if (n instanceof Html) n.font = { ...n.font, lines: Number.POSITIVE_INFINITY };
  known.set(box, run);
  return run;
}
