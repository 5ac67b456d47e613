// Red packets on the stand-in server. A tester can have it rain at once.
import { TblOperTip, TblQuanju } from '#gen/tables';
import { events, hold } from '#stand/events';
import { stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { set } from '../../../engine/set.ts';
import { rainAt } from './schedule.ts';

const MOST = 30;
const Refused = { time: 2, taken: 3 };
sample(
  TblQuanju,
  ...Object.entries({ 539: MOST, 540: 12, 541: 0, 542: 20, 543: 0, 544: 1800 }).map(([id, value]) => ({ id: Number(id), value })),
);
sample(TblOperTip, { id: `28.137.${Refused.time}`, desc: '红包雨尚未开始' }, { id: `28.137.${Refused.taken}`, desc: '本场红包雨已参加' });
hold({ mainID: 4401, type: 44, subType: 1, name: '红包雨', desc: '每日12:00与20:00，红包从天而降，点击即可抢到！' }, [{ param1: 20 }], {
  reached: () => false,
  days: 5,
});

interface State {
  log: number;
  playing: boolean;
  /** It rains whenever the player wants. */
  always: boolean;
}
export const packets = stand<State>((me) => {
  const s = { log: 0, playing: false, always: false };
  const now = () => rainAt(me.now);
  const bit = () => (now().isAM ? 1 : 2);
  me.of(events);
  return {
    state: s,
    sync: { '28.138': () => ({ getlog: s.log, hasdot: (now().runs || s.always) && !(s.log & bit()) }) },
    day() {
      s.log = 0;
    },
    on: {
      '28.137': ({ step, hbnum }, _, push) => {
        const answer = (errcode: number) => push('28.137', { errcode, step, hbnum });
        if (step) {
          if (!s.playing) return answer(Refused.taken);
          s.playing = false;
          if (hbnum > 0) me.of(player).win({ id: 701_002, cnt: 10 * Math.min(hbnum, MOST) });
          return answer(0);
        }
        if (!now().runs && !s.always) return answer(Refused.time);
        if (s.log & bit()) return answer(Refused.taken);
        s.log |= bit();
        s.playing = true;
        answer(0);
      },
    },
  };
});
/** What draws of all events are paid with. */
const TICKETS = [400_119, 430_000, 430_008, 207_014, 701_057, 400_118];
testing('抽奖', {
  name: '红包雨',
  notice: '随时可参加红包雨',
  run: (_, me) => void set(me.of(packets), { always: true, log: 0 }),
});
testing('抽奖', {
  name: '抽奖道具',
  notice: '每种各得一百份，或输入数量',
  run: (input, me) => me.of(player).give(...TICKETS.map((id) => ({ id, cnt: Number(input) || 100 }))),
});
