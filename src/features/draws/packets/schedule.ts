// Two rains a day, at hours that global values tell.
import { DAY, GlobalID, midnight } from '#kit';

const HOURS = { morning: [540, 541], evening: [542, 543], lasts: 544 } as const;

export interface Rain {
  runs: boolean;
  /** The rain that runs, or the next one, is that of the morning. */
  isAM: boolean;
  /** When it ends, or begins, in server seconds. */
  until: number;
}
export function rainAt(now: number): Rain {
  const startOf = ([hour, minute]: readonly [number, number]) => GlobalID.getVal(hour) * 3600 + GlobalID.getVal(minute) * 60;
  const lasts = GlobalID.getVal(HOURS.lasts);
  const starts = [startOf(HOURS.morning), startOf(HOURS.evening), DAY + startOf(HOURS.morning)].map((start) => midnight(now) + start);
  const next = starts.findIndex((start) => now < start + lasts);
  const start = starts[next] ?? now;
  const runs = now >= start;
  return { runs, isAM: next !== 1, until: runs ? start + lasts : start };
}
