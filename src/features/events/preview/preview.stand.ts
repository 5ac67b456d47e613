// Events to come on the stand-in server: the first one begins while the player may still be there.
import { TplActivityNotice } from '#gen/tables';
import { moment, sample } from '#stand/pack';

sample(
  TplActivityNotice,
  ...Object.entries({ 春节庆典: 3, 神将降临: 200, 招募狂欢: 1500, 跨服争霸: 5000, 节日兑换: 9000, 全民寻宝: 20_000 }).map(
    ([name, minutes], n) => ({
      index: n + 1,
      picRes: `横幅${name}.jpg`,
      beginTime: moment(minutes),
    }),
  ),
);
