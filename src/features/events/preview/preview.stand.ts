// Events to come on the stand-in server: the first one begins while the player may still be there.
import { TplActivityNotice } from '#gen/tables';
import { sample } from '#stand/pack';

const MINUTE = 60_000,
  ZONE = 8 * 60 * MINUTE;
/** A moment so many minutes from now, as tables write it. */
const later = (minutes: number) => new Date(Date.now() + ZONE + minutes * MINUTE).toISOString().slice(0, 19).replace(/\D/g, '-');
sample(
  TplActivityNotice,
  ...Object.entries({ 春节庆典: 3, 神将降临: 200, 招募狂欢: 1500, 跨服争霸: 5000, 节日兑换: 9000, 全民寻宝: 20_000 }).map(
    ([name, minutes], n) => ({
      ...{ index: n + 1, picRes: `横幅${name}.jpg`, beginTime: later(minutes) },
    }),
  ),
);
