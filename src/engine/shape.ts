// Lines, rectangles and discs, drawn by code.
import type { Shape } from './mask.ts';
import type { Point } from './matrix.ts';
import { Node, Stale, shows } from './node.ts';
import type { Brush, Picture } from './picture.ts';
import { set } from './set.ts';

type Stroke = (Shape | { line: readonly Point[] }) & { fill?: string; color?: string; width?: number };

/** Shows strokes in its own measure; what reaches over its edge is cut off. */
export class Drawing extends Node {
  /**
   * An empty list or a missing width or height gives no picture at all.
   */
  declare strokes: readonly Stroke[];
  override drawn(): Picture | undefined {
    const { strokes, width, height } = this;
    if (!strokes.length || !width || !height) return undefined;
    // The key spells out all that the picture depends on, its size and its strokes.
    return { key: JSON.stringify([width, height, strokes]), width, height, margin: 4, draw: (g) => strokes.forEach((s) => draw(g, s)) };
  }
}
shows(Drawing, Stale.Look, { strokes: [] });

function draw(g: Brush, stroke: Stroke) {
  // Without a new path, the shapes before would be painted again in this stroke's colours.
  g.beginPath();
  if ('rect' in stroke) g.rect(...stroke.rect);
  else if ('line' in stroke) for (const [x, y] of stroke.line) g.lineTo(x, y);
  else {
    const { x, y, radius, from = 0, to = 360 } = stroke.pie;
    // Part of a disc starts at the centre, so 0 to 90 closes into a wedge. A whole one skips this,
    // or its outline would show a line from centre to rim.
    if (to - from < 360) g.moveTo(x, y);
    g.arc(x, y, radius, (from * Math.PI) / 180, (to * Math.PI) / 180);
    g.closePath();
  }
  if (stroke.fill) {
    g.fillStyle = stroke.fill;
    g.fill();
  }
  if (stroke.color) {
    // Drawn after the fill, so the outline lies over it.
    set(g, { strokeStyle: stroke.color, lineWidth: stroke.width ?? 1, lineJoin: 'round', lineCap: 'round' });
    g.stroke();
  }
}
