// What a row of a competition's ranking says of somebody.
import { LT, type RankRecord, ShowCoinStr } from '#kit';

/** `tier` where points lead from one to the next. */
export const scored = (points: number, power: number, tier = ''): Required<Pick<RankRecord, 'text' | 'more'>> => ({
  text: points + LT('积分#100782'),
  more: `${tier} ${LT('战力：#100303')}${ShowCoinStr(power)}`.trim(),
});
