// A hero to try on the stand-in server: he stays for three days.
import { TblCard, TblShiYong } from '#gen/tables';
import { CardFormatDefine, DAY, row } from '#kit';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { lineUps } from '#stand/lineups';
import { moment, sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';

const EVENT = 3446;
const SIGN = 1002;
const HERO = heroId(SIGN, 8);
/**
 * The lent hero's own id. Line-up and message must both give it, or the client could not field the
 * hero it was told of.
 */
const LENT = 900_001;
const LEVEL = 60;
const DAYS = 3;
sample(TblShiYong, { index: 1, sign: SIGN, cardId: HERO, sycLv: LEVEL, grade: 1, mingge: '610001_10|610002_10' });
hold(
  { mainID: EVENT, type: 34, subType: 154, name: '英雄试用', btnRes: 'fun_竞技.png', rankID: 7, startT: moment(-60), stayTime: 7 },
  [{ desc: `${HERO}|0`, limitCnt: 1 }],
  { reached: () => true, counted: true },
);
/** When he leaves, 0 before he came. */
export const freeHero = stand<{ until: number }>((me) => {
  const state = { until: 0 };
  // Worked out at each call, so he drops out of the line-up once his time has passed.
  const lent = () => (state.until > me.now ? [{ cardid: HERO, cardonlyid: LENT, lev: LEVEL }] : []);
  me.of(events);
  // Lent for this one line-up; others don't know him.
  me.of(lineUps).lent.set(CardFormatDefine.CardFormatDefine_ShiLianTa, lent);
  return {
    state,
    sync: {
      '3.194': ({ until }) => ({ updatecards: until > me.now ? [{ tblindex: 1, onlyid: LENT, endtick: until }] : [] }),
    },
    on: {
      '28.12': ({ subid, mainid }, s) => {
        // Set just once: taking the line again neither prolongs his stay nor brings him back after
        // he has left, as until keeps its old value.
        if (mainid === EVENT && subid && !s.until && row(TblCard, { id: HERO })) s.until = me.now + DAYS * DAY;
      },
    },
  };
});
// Sends the event's number without heroes, which is what makes the popup open.
testing('活动', { name: '英雄试用', notice: '弹出试用英雄', run: (_, me) => me.push('3.194', { openmainid: EVENT }) });
