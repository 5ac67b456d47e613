// A box of hidden prizes on the stand-in server: a new one each day, for a week.

import { TblOperTip, TplMacBox, TplReCharge } from '#gen/tables';
import { DAY } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { set } from '../../../engine/set.ts';

/**
 * The run is counted from the moment the state is made, so ends is that time plus seven days.
 */
const DAYS = 7;
const GOODS = 9850;
const REFRESHES = 5;
const PLACES = 9;
const YB = 2;
/** What each refresh puts into the box. */
const EACH = 20;
const THINGS = [400_101, 207_012, 400_107, 206_058, 701_001, 207_015];
/**
 * Answer codes of 28.159. The loop below gives tip texts to those it lists; 3, 8 and 10 get none
 * there.
 */
const Ret = { nofunc: 0, opened: 1, noopen: 2, opensucc: 3, norefresh: 4, refreshsucc: 5, bought: 6, buysucc: 7, nodata: 8, told: 10 };
sample(TplReCharge, { id: GOODS, name: '￥30', needMoney: 30 });
sample(TplMacBox, { index: 1, chargeID: GOODS });
for (const [code, desc] of Object.entries({
  0: '活动未开启',
  1: '盲盒已开启',
  2: '请先开启盲盒',
  4: '刷新次数已用完',
  5: '盲盒已刷新',
  6: '盲盒已购买',
  7: '购买成功',
}))
  sample(TblOperTip, { id: `28.159.${code}`, desc });

interface Box {
  ends: number;
  isopen: boolean;
  isbuy: boolean;
  totalrefreshtimes: number;
  items: { id: number; cnt: number }[];
}
/**
 * Every reset shares this one empty items array, so filling a box must replace the array and not
 * push into it. Without ends in here, a reset leaves the end of the event alone.
 */
const fresh = { isopen: false, isbuy: false, totalrefreshtimes: 0, items: [] };
/** The first is the best one. */
const filled = () =>
  Array.from({ length: PLACES }, (_, n) => {
    // Place 0 is fixed at 20 of 207012. The others draw at random, repeats included, with a count
    // of 1 to 5, except that 701001 comes as 50,000.
    const id = n ? (THINGS[Math.floor(Math.random() * THINGS.length)] ?? 0) : 207_012;
    return { id, cnt: id === 701_001 ? 50_000 : n ? 1 + Math.floor(Math.random() * 5) : 20 };
  });
/**
 * Sends the box without ends, which becomes endTime, or 0 once the event is over. The bonus grows
 * with the refreshes: after 3 of them numyb is 60.
 */
function tell({ ends, items, ...box }: Box, code: number, me: Me) {
  const dataMB = { ...box, numyb: EACH * box.totalrefreshtimes, items };
  me.push('28.159', { code, dataMB, endTime: me.now < ends ? ends : 0 });
}
export const blindBox = stand<Box>((me) => ({
  state: { ends: me.now + DAYS * DAY, ...fresh },
  enter(s) {
    if (s.isopen) tell(s, Ret.told, me);
    else me.push('28.159', { code: Ret.nodata, endTime: me.now < s.ends ? s.ends : 0 }); // he gets his first box by opening it
  },
  // A new day takes back the opening, the purchase and the refresh count together, even when the
  // old box was never bought.
  day(s) {
    Object.assign(s, fresh);
    tell(s, Ret.told, me);
  },
  paid({ id }, _, s) {
    if (id !== GOODS) return;
    // He still gets his money's worth: a newly drawn set, with the flags of the present box left
    // as they are.
    if (!s.isopen || s.isbuy) return me.of(player).win(...filled()); // the payment came when its box was gone
    s.isbuy = true;
    // The bonus is paid on top of the items, 100 after all five refreshes; with none the entry is
    // left out instead of being sent with a count of 0.
    me.of(player).win(...s.items, ...(s.totalrefreshtimes ? [{ res: YB, cnt: EACH * s.totalrefreshtimes }] : []));
    tell(s, Ret.buysucc, me);
  },
  on: {
    '28.158': ({ code }, s) => {
      // Code 1 refreshes; any other code opens. The checks below run from the event to the box to
      // the count, and nothing is changed until all have passed, so a refused request costs no
      // refresh.
      const refresh = code === 1;
      if (me.now >= s.ends) return tell(s, Ret.nofunc, me);
      if (!refresh && s.isopen) return tell(s, Ret.opened, me);
      if (refresh && !s.isopen) return tell(s, Ret.noopen, me);
      if (refresh && s.isbuy) return tell(s, Ret.bought, me);
      if (refresh && s.totalrefreshtimes >= REFRESHES) return tell(s, Ret.norefresh, me);
      if (refresh) s.totalrefreshtimes++;
      set(s, { isopen: true, items: filled() });
      tell(s, refresh ? Ret.refreshsucc : Ret.opensucc, me);
    },
  },
}));
