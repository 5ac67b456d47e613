// Shapes that cut a node out, or holes into it, in its own measure.
import type { Rect } from './matrix.ts';

/** A disc, or a sector of one. */
export interface Pie {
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
