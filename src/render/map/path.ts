// The shortest way from tile to tile, straight and across corners.

export interface PathNode {
  readonly x: number;
  readonly y: number;
}
interface Step extends PathNode {
  /** The way so far, and with it what is left at least. */
  gone: number;
  whole: number;
  from?: Step;
}
const SIDES = [-1, 0, 1];
const AROUND = SIDES.flatMap((dx) => SIDES.map((dy) => ({ dx, dy, length: Math.hypot(dx, dy) }))).filter((step) => step.length);

/** All tiles from the first to the last; nothing when there is no way. `open` tells where somebody can go; he may stand elsewhere at first. */
export function findPath(start: PathNode, goal: PathNode, open: (x: number, y: number) => boolean): PathNode[] | undefined {
  if (!open(goal.x, goal.y)) return undefined;
  const left = ({ x, y }: PathNode) => {
    const [wide, high] = [Math.abs(goal.x - x), Math.abs(goal.y - y)];
    return Math.max(wide, high) + (Math.SQRT2 - 1) * Math.min(wide, high);
  };
  const nameOf = ({ x, y }: PathNode) => `${x} ${y}`;
  const best = new Map<string, number>([[nameOf(start), 0]]);
  const waiting: Step[] = [{ ...start, gone: 0, whole: left(start) }];
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    if (next.x === goal.x && next.y === goal.y) return way(next);
    if (next.gone > best.get(nameOf(next))!) continue; // a shorter way there was found meanwhile
    for (const { dx, dy, length } of AROUND) {
      const tile = { x: next.x + dx, y: next.y + dy };
      const gone = next.gone + length;
      if (!open(tile.x, tile.y) || gone >= (best.get(nameOf(tile)) ?? Number.POSITIVE_INFINITY)) continue;
      best.set(nameOf(tile), gone);
      const step = { ...tile, gone, whole: gone + left(tile), from: next };
      const place = waiting.findLastIndex((s) => s.whole >= step.whole);
      waiting.splice(place + 1, 0, step);
    }
  }
  return undefined;
}
function way(last: Step) {
  const all: PathNode[] = [];
  for (let step: Step | undefined = last; step; step = step.from) all.unshift({ x: step.x, y: step.y });
  return all;
}
