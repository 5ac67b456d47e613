// The board of a battle: a vehicle covers a box of cells, told by the one in its upper left corner.

export interface Spot {
  readonly x: number;
  readonly y: number;
}
interface Size {
  readonly width: number;
  readonly height: number;
}
export interface Area extends Spot, Size {}

/** Row by row. */
const calculateOccupiedCells = ({ x, y, width, height }: Area): Spot[] =>
  Array.from({ length: width * height }, (_, n) => ({ x: x + (n % width), y: y + Math.floor(n / width) }));
export const getAllCoordinates = (board: Size) => calculateOccupiedCells({ x: 0, y: 0, ...board });
export const covers = ({ x, y, width, height }: Area, spot: Spot) =>
  spot.x >= x && spot.x < x + width && spot.y >= y && spot.y < y + height;
export const distance = (a: Spot, b: Spot) => Math.abs(a.x - b.x) + Math.abs(a.y - b.y);

/** Where a vehicle can be after one move; it may also stay. */
export function placesOf(area: Area, most: number, board: Size): Area[] {
  const steps = Array.from({ length: 2 * most + 1 }, (_, n) => n - most);
  const all = steps.flatMap((dx) => steps.map((dy) => ({ ...area, x: area.x + dx, y: area.y + dy })));
  return all.filter(
    (to) => distance(area, to) <= most && to.x >= 0 && to.y >= 0 && to.x + to.width <= board.width && to.y + to.height <= board.height,
  );
}
/** The cells that it would newly cover, each once. */
export function getValidMoves(area: Area, most: number, board: Size): Spot[] {
  const found = new Map<string, Spot>();
  for (const place of placesOf(area, most, board))
    for (const cell of calculateOccupiedCells(place))
      if (!covers(area, cell)) found.set(`${cell.x}_${cell.y}`, found.get(`${cell.x}_${cell.y}`) ?? cell);
  return [...found.values()];
}
/** Where it goes when the player taps a cell: to the nearest place from which it covers that. */
export function placeAt(area: Area, most: number, board: Size, cell: Spot) {
  const [nearest] = placesOf(area, most, board)
    .filter((place) => covers(place, cell))
    .sort((a, b) => distance(area, a) - distance(area, b));
  return nearest;
}
