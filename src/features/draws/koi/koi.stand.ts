// The koi on the stand-in server, and the service that holds its draws.
import { events, hold } from '#stand/events';
import { stand, webCalls } from '#stand/feature';
import { upTo } from '#stand/pack';
import { people } from '#stand/people';
import { sellPacks } from '#stand/sales';

const EVENT = 237;
const DAYS = 7;
const SEATS = 3;
/** Packs that everybody else buys in a round. */
const OTHERS = 230;
const PACKS = [9671, 9672, 9673];
sellPacks(
  ...PACKS.map((id, n) => ({
    id,
    mainID: EVENT,
    money: [6, 30, 98][n]!,
    limitCnt: [5, 3, -1][n]!,
    rwd: `701002_${[60, 300, 980][n]}|400101_${5 * (n + 1)}`,
  })),
);
hold(
  { mainID: EVENT, type: 30, subType: 1, name: '锦鲤抽奖', stayTime: DAYS },
  upTo(DAYS).map((day) => ({ param1: day, rwd0: `701002:${2000 * day}|207012:${10 * day}|400107:${100 * day}` })),
  { reached: () => false },
);
/** What the service knows of each player, by his id. */
const rounds = new Map<string, { layer: number; bought: number; winners: Record<string, object[]> }>();
const of = (text: string) => rounds.get(String(JSON.parse(text).guid));
webCalls.set('getInfo/AllKoiFishLayerRet.php', (_, text) => {
  const { layer = 1, bought = 0 } = of(text) ?? {};
  return [{ layer, sumval: OTHERS + bought, val: bought }];
});
webCalls.set('getInfo/AllkoiFishRet.php', (_, text) => of(text)?.winners ?? {});

export const koi = stand((me) => {
  const mine = { layer: 1, bought: 0, winners: {} as Record<string, object[]> };
  rounds.set(String(me.who.onlyId), mine);
  me.of(events);
  return {
    state: mine,
    day() {
      const all = me.of(people).others.slice(mine.layer * SEATS, (mine.layer + 1) * SEATS);
      mine.winners[mine.layer++] = all.map(({ name, head, frame }) => ({ name, head, headFrame: frame }));
      mine.bought = 0;
    },
    paid({ id }) {
      if (PACKS.includes(id)) mine.bought++;
    },
  };
});
