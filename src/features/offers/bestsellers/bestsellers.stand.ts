// Best-sellers on the stand-in server: packs of its own, two of the daily selection, and where else a player may look.
import { TblQuanju, TplSalable } from '#gen/tables';
import { ActionID, Parse2Itm, rows, set } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { sellPacks } from '#stand/sales';

/**
 * Added to 1, 2 and 3 it gives the packs 9831, 9832 and 9833.
 */
const PACKS = 9830;
const FREE = '701002_30|400101_2';
const ALL = '701002_500|207012_10|400101_20';
/**
 * Either code makes the page forget the claim it had noted.
 */
const Refused = { got: 1, lacking: 2 };
/** Tables of packs: where they are, what they hold, which goods they stand for, how often they are sold. */
const OWN = 'rmbgifts_vq|奖励道具|充值编号|可购买次数';
/**
 * The second pack has the limit -1, so it stays on sale after a purchase, while the others are
 * sold once. For n = 2 the contents are 701002_400|400101_10|207012_2.
 */
const packs = [1, 2, 3].map((n) => ({
  id: PACKS + n,
  money: [6, 30, 98][n - 1] ?? 0,
  limitCnt: n === 2 ? -1 : 1,
  reset: 1,
  rwd: `701002_${200 * n}|400101_${5 * n}|207012_${n}`,
}));
sellPacks(...packs);
// These are the two ids under which the page looks up the daily present and the prize.
sample(TblQuanju, { id: 475, value: 0, strValue: FREE }, { id: 476, value: 0, strValue: ALL });
sample(
  TplSalable,
  ...[1, 3].flatMap((type) =>
    packs.map(({ id }, n) => ({
      index: 100 * type + n,
      type,
      showday: -1,
      rechargeid: id,
      hooktbl: OWN,
      desc: ['新手优选', '成长优选', '豪华优选'][n] ?? '',
    })),
  ),
  ...[2, 4].flatMap((type) => [
    { index: 100 * type, type, showday: -1, rwd: '207012_10|400101_5', actionid: ActionID.FID_Chouka, desc: '招募英雄，壮大阵容' },
    { index: 100 * type + 1, type, showday: '1_8', rwd: '701002_500', actionid: ActionID.Recharge, desc: '开服一周，充值好礼' },
  ]),
);
interface Today {
  freeawardgot: boolean;
  allbuyawardgot: boolean;
  todaybuy: number[];
}
export const bestSellers = stand<Today>((me) => ({
  state: { freeawardgot: false, allbuyawardgot: false, todaybuy: [] },
  day(s) {
    // A new day opens both gifts again and forgets the purchases.
    set(s, { freeawardgot: false, allbuyawardgot: false, todaybuy: [] });
  },
  paid({ id }, _, s) {
    // Only goods that have a row among the best-sellers are noted, and a second purchase of the
    // same pack adds nothing.
    if (rows(TplSalable, { rechargeid: id }).length && !s.todaybuy.includes(id)) s.todaybuy.push(id);
  },
  sync: { '28.53': (s) => s },
  on: {
    '28.52': ({ isfree }, s) => {
      const field = isfree ? 'freeawardgot' : 'allbuyawardgot';
      if (s[field]) return Refused.got;
      // The prize needs all three packs among today's purchases; the daily present has no such
      // condition.
      if (!isfree && !packs.every(({ id }) => s.todaybuy.includes(id))) return Refused.lacking;
      s[field] = true;
      me.of(player).give(...Parse2Itm(isfree ? FREE : ALL));
      return 0;
    },
  },
}));
