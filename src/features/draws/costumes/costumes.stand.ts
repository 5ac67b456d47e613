// The lottery of costumes on the stand-in server.
import { TblOperTip, TblQuanju } from '#gen/tables';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { Luck, won, wonByOthers } from '#stand/luck';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';
import { drawBonus } from '../../../render/draws/prices.ts';

const EVENT = 3601;
const TICKET = 207_014;
const PRICE = 200;
const YB = 2;
const ASK = 1;
const REFUSED = 1;
const PACKS = [9755, 9756];
/** A costume. */
const DANCER = 437_002_001;
/**
 * The weights add up to 100, so each one reads as a percentage: the costume comes once in a
 * hundred draws.
 */
const LOTS = [
  { id: DANCER, cnt: 1, weight: 1 },
  { id: 207_012, cnt: 10, weight: 2 },
  { id: 701_002, cnt: 300, weight: 8 },
  { id: 207_015, cnt: 2, weight: 20 },
  { id: 400_107, cnt: 50, weight: 30 },
  { id: 400_101, cnt: 10, weight: 39 },
];
// The keys must match those the manager looks up: 472 for the price and 473 for the ticket.
sample(TblQuanju, { id: 472, value: PRICE }, { id: 473, value: TICKET });
sample(TblOperTip, { id: `28.110.${REFUSED}`, desc: '元宝不足' }, { id: '28.110.2', desc: '活动未开启' });
// The second pack costs 128 and holds 20 tickets and 600 of item 701002.
sellPacks(...PACKS.map((id, n) => ({ id, money: 30 + 98 * n, limitCnt: 5, rwd: `${TICKET}_${10 * (n + 1)}|701002_${300 * (n + 1)}` })));
// The goal at 20 draws gives 4 tickets and 100 of item 701002. The event also calls the player
// while the free draw is unused.
hold(
  {
    mainID: EVENT,
    type: 36,
    subType: 84,
    name: '时装抽奖',
    desc: '倾国倾城，霓裳羽衣。{br}抽取时装，更有累计奖励相赠。{br}许愿灯不足时，可用元宝抽取。',
  },
  [5, 20, 50, 100].map((param1) => ({ param1, rwd0: `${TICKET}:${param1 / 5}|701002:${5 * param1}` })),
  { count: (me: Me) => me.of(costumes).total, anew: true, days: 5, calls: (me) => !me.of(costumes).free },
);
hold({ mainID: EVENT + 1, type: 36, subType: 85, name: '时装礼包' }, [{ type: 1, desc: PACKS.join('|') }], {
  reached: () => false,
  days: 5,
});

interface State {
  total: number;
  free: number;
  log: ReturnType<typeof won>[];
}
export const costumes = stand<State>((me) => {
  const p = me.of(player);
  const luck = new Luck();
  // Made once for this state, not for each answer, so the draws of others stay the same from one
  // look to the next.
  const others = wonByOthers(me, LOTS.slice(0, 3));
  // The reverse of the renaming the manager does for its log window.
  const told = (log: State['log']) =>
    log.map(({ logtime, itemid, itemnum, playername }) => ({ thetime: logtime, itemid, num: itemnum, name: playername }));
  const stands = (s: State) => ({ timetotal: s.total, free: s.free, selflogs: told(s.log), svrlogs: told([...others, ...s.log]) });
  me.of(events);
  return {
    state: { total: 0, free: 0, log: [] },
    day(s) {
      // Zero gives the free draw back; a free draw sets it to 1.
      s.free = 0;
    },
    on: {
      '28.109': ({ ntype, operate }, s, push) => {
        // A mere question about the state ends here, before anything is paid or drawn.
        if (operate === ASK) return push('28.111', stands(s));
        const cnt = ntype ? 10 : 1;
        const free = !ntype && !s.free;
        // True when the tickets do not suffice, so that currency has to pay. A free draw skips the
        // attempt and leaves the tickets untouched.
        const bought = !free && p.spend({ id: TICKET, cnt }) > 0;
        // The refusal comes before the free draw, the total or the log is changed, so a failed
        // draw leaves no trace there.
        if (bought && p.spend({ res: YB, cnt: cnt * PRICE })) return push('28.110', { errcode: REFUSED });
        if (free) s.free = 1;
        const items = Array.from({ length: cnt }, () => luck.pick(LOTS));
        s.total += cnt;
        s.log.push(...items.map((item) => won(me, item)));
        // Draws paid with currency bring a bonus on top. It is handed out and shown with the
        // prizes, but does not enter the log.
        const brought = [...items.map(({ id, cnt }) => ({ id, cnt })), ...(bought ? [drawBonus(cnt)] : [])];
        p.give(...brought);
        push('28.110', { item: brought.map((one) => ({ itemid: one.id, itemcount: one.cnt })) });
      },
    },
  };
});
/**
 * Twelve tickets are enough for one draw of ten and two single ones.
 */
export const sampleTickets = (p: { give(item: { id: number; cnt: number }): void }) => p.give({ id: TICKET, cnt: 12 });
