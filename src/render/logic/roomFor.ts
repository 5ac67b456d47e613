// A text that needs more room than the scene gave it.
import type { Node } from '../../engine/node.ts';

/** Gives something in a view another height: what lies below moves along, and all around it grows. */
export function roomFor(node: Node, height: number, view: Node) {
  const by = height - node.height;
  if (!by) return;
  view.height += by;
  if (node.height === height) return; // its scene gives it all free height
  for (let part = node; part !== view && part.parent; part = part.parent) {
    const { y, height: before } = part;
    for (const other of part.parent.children) {
      if (other === part) continue;
      if (other.y >= y + before) other.y += by;
      else if (other.y <= y && other.y + other.height >= y + before) other.height += by;
    }
    part.height += by;
  }
}
