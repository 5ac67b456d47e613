// Scratch cards on the stand-in server: a draw each evening, for which others play, too.

import { Tblguaguale, TblOperTip, TblQuanju } from '#gen/tables';
import type { IdCount } from '#kit';
import { dayOf, midnight, timeOfDay } from '#kit';
import { stand } from '#stand/feature';
import { Luck } from '#stand/luck';
import { sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

const TICKET = 57;
const DAYS = 7;
/** The hour at which the winners are drawn. */
const EVENING = 20 * 3600;
const PRIZES = 4;
/**
 * Only these two are compared; a request of another type is answered with the player's own
 * numbers.
 */
const Ask = { scratch: 0, prizes: 1 };
const State = { open: 2, drawn: 3, over: 4 };
/**
 * These codes also end the ids of the tips below, 28.167.1 and 28.167.3, which hold the words for
 * a refusal.
 */
const Refused = { short: 1, closed: 3 };
const PACKS = [9661, 9662];
/**
 * The weights add up to 100, so the first prize comes in 3 of 100 cards.
 */
const LOTS = [
  { id: 207_012, cnt: 5, weight: 3 },
  { id: 701_002, cnt: 100, weight: 12 },
  { id: 207_015, cnt: 1, weight: 25 },
  { id: 400_107, cnt: 20, weight: 30 },
  { id: 701_001, cnt: 20_000, weight: 30 },
];
// The packs cost 12 and 48; the second holds twice as much as the first.
sellPacks(...PACKS.map((id, n) => ({ id, money: 12 + 36 * n, limitCnt: 5, rwd: `701057_${5 * (n + 1)}|701002_${120 * (n + 1)}` })));
sample(
  Tblguaguale,
  ...upTo(DAYS).map((days) => ({ index: days, days, rwd: `701002_${1000 * days}|207012_${10 * days}`, listgift: PACKS.join('|') })),
);
// Six thresholds against four prizes a day: the last two places of each day stay locked.
sample(TblQuanju, { id: 831, strValue: '100_500_1000_2000_5000_10000' });
sample(TblOperTip, { id: `28.167.${Refused.short}`, desc: '刮刮卡不足' }, { id: `28.167.${Refused.closed}`, desc: '活动未开启' });

interface Ticket {
  day: number;
  number: number;
  items: IdCount[];
}
export const scratch = stand<Ticket[]>((me) => {
  // Fixed once at the start, so the event's day 1 is the day on which this state was made.
  const began = dayOf(me.now);
  const luck = new Luck();
  const p = me.of(player);
  const tickets: Ticket[] = [];
  const today = () => dayOf(me.now) - began + 1;
  const drawn = () => timeOfDay(me.now) >= EVENING;
  // Scatters small counts over eight digits, the same way in each run: 1 gives 7654321, and 14
  // gives 107160494, cut to 7160494. As the factor shares no divisor with 100000000, different
  // counts below that give different numbers.
  const numberOf = (n: number) => (n * 7_654_321) % 100_000_000;
  // Each day takes the next four of the other players. Day 1 takes places 4 to 7, with the numbers
  // of counts 5 to 8, so asking again for a day gives the same winners.
  const winners = (day: number) =>
    me
      .of(people)
      .others.slice(day * PRIZES, (day + 1) * PRIZES)
      .map(({ name, onlyId }, n) => ({ number: numberOf(day * PRIZES + n + 1), playerid: onlyId, name }));
  return {
    state: tickets,
    sync: {
      '28.170': () => {
        const day = today();
        const over = drawn();
        // The end is checked first, so on day 8 the state is over even in the evening.
        const state = day > DAYS ? State.over : over ? State.drawn : State.open;
        // On day 1 the end lies seven midnights ahead, where day 8 begins. The next draw is this
        // evening's, or tomorrow's once today's is over.
        return {
          state,
          oaday: day,
          endtime: midnight(me.now, DAYS + 1 - day),
          nextprizetime: midnight(me.now, Number(over)) + EVENING,
          todayprizenum: PRIZES,
          prizenumber: state === State.drawn ? winners(day).map(({ number }) => number) : [],
        };
      },
    },
    on: {
      '28.168': ({ type }, _, push) => {
        const day = today();
        if (type === Ask.prizes) {
          // Today's winners are listed only from the evening on. On day 3 that means days 1 and 2
          // before the draw and 1 to 3 after it, but never more than seven.
          const past = upTo(Math.min(drawn() ? day : day - 1, DAYS));
          return push('28.171', { prizelist: past.map((one) => ({ day: one, list: winners(one) })) });
        }
        if (type !== Ask.scratch) {
          const told = ({ number, items }: Ticket) => ({ number, items });
          // Every day up to today has an entry, with an empty list if no card was scratched.
          return push('28.169', {
            alltickets: upTo(day).map((one) => ({ day: one, tickets: tickets.filter((t) => t.day === one).map(told) })),
          });
        }
        // Checked before the card is spent, so a refusal after the last day costs nothing.
        if (day > DAYS) return Refused.closed;
        // spend gives something truthy when it fails; then no ticket is made.
        if (p.spend({ res: TICKET, cnt: 1 })) return Refused.short;
        const { id, cnt } = luck.pick(LOTS);
        // Own numbers start at count 1000. The winners of seven days reach only count 32, so the
        // two never meet.
        const ticket = { day, number: numberOf(1000 + tickets.length), items: [{ id, cnt }] };
        tickets.push(ticket);
        p.give({ id, cnt });
        // The prize goes out as a message of its own, with other field names than the ticket's;
        // the 0 returned after it means no refusal.
        push('28.166', { number: ticket.number, items: [{ itemid: id, itemcount: cnt }] });
        return 0;
      },
    },
  };
});
export const sampleCards = (p: { give(item: { res: number; cnt: number }): void }) => p.give({ res: TICKET, cnt: 5 });
