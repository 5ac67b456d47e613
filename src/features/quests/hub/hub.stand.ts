// The entries of the trial hub, and its host.
import { TplTraining } from '#gen/tables';
import { FunctionID as F } from '#kit';
import { figure } from '#stand/models';
import { lines, sample } from '#stand/pack';

// The hub's window shows this model number as its host, so the two must agree.
figure(102400, { name: '黄忠', size: 1 });
// Columns are parted by spaces, so no text may hold one. The order of the lines becomes id and
// rank, and the hub sorts by rank.
sample(
  TplTraining,
  ...lines(
    'sysID sysName bgRes desc rwdPrev',
    `
    ${F.FID_RiChangIns} 日常副本 fun_日常.png 每日数次，资源丰厚 701001_20000|701013_5000|206058_1
    ${F.FID_WuJing} 无尽试炼 fun_神兵.png 一波接一波，看你能走多远 701002_50|400105_5|400101_50
    ${F.FID_YuanZheng} 远征 fun_远征.png 率领英雄，远赴他乡 701002_30|207012_1|400108_10
    ${F.FID_GemIns} 宝石副本 fun_宝石.png 秘境之中，宝石遍地 230001_1|230101_1|206087_6
    ${F.PEACH} 桃园 fun_成长.png 逐颗挑战，摘取仙桃 701013_10000|206006_2`,
  ).map((entry, i) => ({ ...entry, id: i + 1, rank: i + 1 })),
);
