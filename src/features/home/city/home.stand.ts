// The home screen's share of the sample data: which icons there are, and from which level.
import { TplBtnPos } from '#gen/tables';
import { ButtonIdDefine as B } from '#kit';
import { sample } from '#stand/pack';
import scene from './home.ui?raw';

/** These stand in the row at the top, the others beside the city. */
const ABOVE: readonly number[] = [
  B.BID_Fuli,
  B.BID_Chongzhi,
  B.BID_PSsion,
  B.BID_XinFu,
  B.BID_XianShiHuoDong,
  B.BID_HaoHuaChongZhi,
  B.BID_RiChong,
];
/** Icons that show from a level on; the others do from the first. */
const LEVELS: Readonly<Record<number, readonly number[]>> = {
  6: [11],
  7: [10],
  8: [8],
  9: [9],
  10: [61, 68, 6],
  11: [7, 12, 15],
  12: [14, 79, 22],
  13: [20, 27, 53],
  14: [18, 28, 46],
  15: [31, 41, 69],
  16: [40, 42, 52],
  17: [56, 73, 82],
  18: [75, 76, 77],
  19: [78, 80, 85, 89, 91],
  20: [16, 23, 24, 25, 30, 32, 33, 34, 36, 38, 39, 43, 57, 62, 65, 70, 71, 74, 81, 83, 84, 87, 88, 90],
  25: [54],
  30: [13, 17, 29],
};
const levelOf = (id: number) => Object.entries(LEVELS).find(([, ids]) => ids.includes(id))?.[0] ?? 1;

sample(
  TplBtnPos,
  ...[...scene.matchAll(/(btn\w+)"(.+?)"\[icon=(\d+)/g)].map(([, name = '', func = '', id], order) => ({
    id: Number(id),
    name,
    func,
    order,
    type: ABOVE.includes(Number(id)) ? 2 : 1,
    level: levelOf(Number(id)),
  })),
);
