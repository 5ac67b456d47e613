// When guilds go to war: the week as its table has it, in server time.
import { TplOnlineAct } from '#gen/tables';
import { DAY, GlobalData, HOUR, midnight, momentText, row, weekdayName, weekdayOf } from '#kit';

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

/** The next date that matters, in words; today's battle may be `decided` before its time is over. */
export function nextDate(now = GlobalData.SvrSecs, decided = false) {
  const { phase, begins } = warAt(now);
  const hour = (secs: number) => momentText('[hh]:[mm]', secs);
  if (phase === Phase.fights && !decided) return '两军正在交战';
  if (phase === Phase.signUp) return `正在报名，今日${hour(begins)}开战`;
  if (phase === Phase.waits) return `今日${hour(begins)}开战`;
  const [next] = Array.from({ length: 8 }, (_, days) => warAt(midnight(now, days) + DAY - 1)).filter(
    (day) => day.phase !== Phase.none && day.begins > now,
  );
  return next ? `下次开战：${weekdayName(weekdayOf(next.begins))}${hour(next.begins)}` : '';
}
