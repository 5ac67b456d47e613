// Panels that close by a tap beside what they show.
import { Button, Node } from '../../engine/controls.ts';
import type { View } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import type { Touch } from '../../engine/touch.ts';

/** Further than any screen reaches. */
const FAR = 5000;
/** Areas that code has fitted to something; all others stand for the whole view. */
const fitted = new WeakSet<Node>();

/** The control `dianjiquyu` of a view, if it has one. */
export const clickAreaOf = ({ ui }: View) => ('dianjiquyu' in ui && ui.dianjiquyu instanceof Node ? ui.dianjiquyu : undefined);

/** Fits the click area of a view to a node, and to `below` pixels under it. */
export function dianjiRange(view: View | undefined, node: Node, below = 0) {
  const area = view && clickAreaOf(view);
  if (!area?.parent) return;
  [area.x, area.y] = area.parent.fromStage(...node.toStage());
  [area.width, area.height] = [node.width, node.height + below];
  fitted.add(area);
}
/** Whether a tap in a view with a click area missed that area, and all buttons. The border counts as inside. */
export function tapsBeside(view: View, { target, x, y }: Touch) {
  const area = clickAreaOf(view);
  if (!area || target instanceof Button) return false;
  const inside = fitted.has(area) ? area : view;
  const [across, down] = inside.fromStage(x, y);
  return across < 0 || across > inside.width || down < 0 || down > inside.height;
}
/** Takes the taps around a view that has no shield to do so. */
export const surround = (view: View) => view.add(set(new Node(), { x: -FAR, y: -FAR, width: 2 * FAR, height: 2 * FAR, solid: true }), 0);
