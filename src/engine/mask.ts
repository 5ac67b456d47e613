// Shapes that cut a node out, or holes into it, in its own measure.
import type { Rect } from './matrix.ts';
import type { Node } from './node.ts';

/** A disc, or a sector of one. */
interface Pie {
  x: number;
  y: number;
  radius: number;
  /** In degrees, clockwise from the right. */
  from?: number;
  to?: number;
}
/** A new kind of shape is one more member here, and one more line where masks are drawn. */
export type Shape = { rect: Rect } | { pie: Pie };
export interface Mask {
  shapes: readonly Shape[];
  /** All but the shapes is seen. */
  inverse?: boolean;
}

/** Marks on the first and last cells reach a little over the edge of their list. */
const LEDGE = 8;
/** What cuts a node: its own mask, or its edges where it cuts off what sticks out. */
export function maskOf({ mask, clips, width, height }: Node): Mask | undefined {
  return mask ?? (clips ? { shapes: [{ rect: [-LEDGE, -LEDGE, width + 2 * LEDGE, height + 2 * LEDGE] }] } : undefined);
}
