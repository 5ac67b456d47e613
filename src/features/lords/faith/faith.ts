// Five faiths. Each star of theirs that the player has lit strengthens all his heroes and lords.
import type { CmdIn } from '#gen/net';
import { BeliefEXE } from '#gen/tables';
import { AttrKind, type AttrPair, AttrUtils, once, row, rows } from '#kit';

/** On each page. */
export const STARS = 6;
export enum Ask {
  Pray = 0,
  Light = 1,
  Draw = 2,
}
type Faith = CmdIn['2.149']['data'][number];

export class Faiths {
  static getMe = once(() => new Faiths());
  /** By type, as the server told them last. */
  all: readonly Faith[] = [0, 1, 2, 3, 4].map(() => ({ lev: 0, bless: 0, gotrand: false }));
}
export const faithAt = (Type: number, Lv: number) => row(BeliefEXE, { Type, Lv });

type Point = readonly [x: number, y: number];
/** Where the stars of a page stand that has no figure of its own: a ring, as large as the sky has room for. */
const RING: readonly Point[] = [
  [60, 329],
  [60, 147],
  [218, 56],
  [376, 147],
  [376, 329],
  [218, 420],
];
function spanOf(values: readonly number[]) {
  const [from, to] = [Math.min(...values), Math.max(...values)];
  return { middle: (from + to) / 2, size: to - from || 1 };
}
const spans = (points: readonly Point[]) => ({ x: spanOf(points.map(([x]) => x)), y: spanOf(points.map(([, y]) => y)) });
/** Middles of the stars of a page, in the figure that the table draws with them. */
export function starsAt(Type: number, Rank: number): readonly Point[] {
  const told = rows(BeliefEXE, { Type, Rank }).flatMap(({ Pos: [x, y] }) => (x === undefined || y === undefined ? [] : [[x, y] as const]));
  if (told.length !== STARS) return RING;
  const [own, sky] = [spans(told), spans(RING)];
  const scale = Math.min(sky.x.size / own.x.size, sky.y.size / own.y.size);
  return told.map(([x, y]) => [sky.x.middle + scale * (x - own.x.middle), sky.y.middle + scale * (y - own.y.middle)]);
}
export const sum = (faiths: readonly Faith[] = []) =>
  faiths.reduce<AttrPair[]>((all, { lev }, type) => AttrKind.AddAttrsByArray(all, (lev && faithAt(type, lev)?.AttrLv) || []), []);

export function bindFaiths() {
  for (const own of ['hero', 'lord'] as const) AttrUtils.bindFuncExt(own, () => sum(Faiths.getMe().all));
  for (const shown of ['shownHero', 'shownLord'] as const)
    AttrUtils.bindFuncExt(shown, (_, { displayInfo } = {}) => sum(displayInfo?.xydata?.data));
}
