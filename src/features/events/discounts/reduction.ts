import type { TblManjian } from '#gen/tables';

/** What is taken off a total, how much more brings the next stage, and what that takes off besides; nothing behind the last. */
export function reduction(total: number, stages: readonly Pick<TblManjian, 'needcnt' | 'rebate'>[]) {
  const reached = stages.filter(({ needcnt }) => needcnt <= total).length;
  const off = stages[reached - 1]?.rebate ?? 0;
  const next = stages[reached];
  return { off, next: next?.rebate ? { lacks: next.needcnt - total, more: next.rebate - off } : undefined };
}
