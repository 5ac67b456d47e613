// What a row of a competition's ranking says of somebody.
import { LT, ShowCoinStr } from '#kit';

export const scoreText = ({ points, power }: { readonly points: number; readonly power: number }) =>
  `${LT('积分：#100859')}${points}  ${LT('战力：#100303')}${ShowCoinStr(power)}`;
