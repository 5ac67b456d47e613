// Places in the plane: a matrix takes a point of a thing to where it lies on what holds the thing.

export type Matrix = readonly [a: number, b: number, c: number, d: number, x: number, y: number];
export type Point = [x: number, y: number];
export type Rect = readonly [x: number, y: number, width: number, height: number];

export interface Place {
  x?: number;
  y?: number;
  scaleX?: number;
  scaleY?: number;
  /** In degrees; different ones make it slant. */
  turnX?: number;
  turnY?: number;
}
export function matrix({ x = 0, y = 0, scaleX = 1, scaleY = 1, turnX = 0, turnY = 0 }: Place): Matrix {
  if (!turnX && !turnY) return [scaleX, 0, 0, scaleY, x, y];
  const [across, up] = [(turnX * Math.PI) / 180, (turnY * Math.PI) / 180];
  return [Math.cos(up) * scaleX, Math.sin(up) * scaleX, -Math.sin(across) * scaleY, Math.cos(across) * scaleY, x, y];
}
/** First `m`, then the other. */
export const times = ([a, b, c, d, x, y]: Matrix, m: Matrix): Matrix => [
  a * m[0] + c * m[1],
  b * m[0] + d * m[1],
  a * m[2] + c * m[3],
  b * m[2] + d * m[3],
  a * m[4] + c * m[5] + x,
  b * m[4] + d * m[5] + y,
];
export const apply = ([a, b, c, d, tx, ty]: Matrix, x: number, y: number): Point => [a * x + c * y + tx, b * x + d * y + ty];
/** The point that a matrix takes there; what has no size is never under a finger. */
export function undo([a, b, c, d, tx, ty]: Matrix, x: number, y: number): Point {
  const size = a * d - b * c;
  return [(d * (x - tx) - c * (y - ty)) / size, (a * (y - ty) - b * (x - tx)) / size];
}
