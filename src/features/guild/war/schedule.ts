// When guilds go to war: the week as its table has it, in server time.
import { TplOnlineAct } from '#gen/tables';
import { GlobalData, HOUR, midnight, row, weekdayOf } from '#kit';

const GUILD_WAR = 1;
export const Phase = { none: 0, signUp: 1, waits: 2, fights: 3, over: 4 } as const;

/** What happens at a time, and when the battle of that day begins. */
export function warAt(now = GlobalData.SvrSecs): { phase: number; begins: number } {
  const { openTime = [], time = [], timeReady = [] } = row(TplOnlineAct, { id: GUILD_WAR }) ?? {};
  const at = ([hour = 0, minute = 0]: readonly number[] = []) => midnight(now) + HOUR * hour + 60 * minute;
  const [opens, closes] = [at(timeReady[0]), at(timeReady[1])];
  const [begins, ends] = [at(time[0]), at(time[1])];
  if (!openTime.some(([weekday]) => weekday === weekdayOf(now)) || now < opens) return { phase: Phase.none, begins };
  return { phase: now <= closes ? Phase.signUp : now < begins ? Phase.waits : now <= ends ? Phase.fights : Phase.over, begins };
}
