// Functions that are shown before they open, and gameplays that open at set times.
import { FunPreTpl, TplLimitFunc } from '#gen/tables';
import { actionOf, by } from '#kit';
import { lines, sample } from '#stand/pack';
import { FUNCTIONS, pictureOf } from '#stand/rows/functions';
import { levelPrize } from '#stand/rows/levels';

const fun = (id: string) => FUNCTIONS.find((f) => f.funcID === id);
/** Those that stay in the list until the player has done this: what their level gave he has by then. */
const DEEDS: Readonly<Record<string, string>> = { 122: '为两名英雄配备副将', 123: '在英雄详情中将两件装备强化到5级' };
sample(
  FunPreTpl,
  ...lines(
    'FunID DescID',
    `
    15 100070
    123 100127
    14 100000
    28 100089
    77 100097
    16 100074
    114 100122
    34 100095
    122 100075
    31 100080`,
  )
    .map(({ FunID, DescID }) => ({ FunID, DescID, is: fun(FunID), level: Number(fun(FunID)?.dwOpenLevel) }))
    .sort(by(({ level }) => level))
    .map(({ FunID, DescID, is, level }, i) => ({
      index: i + 1,
      FunID,
      DescID,
      ImgFunBg: pictureOf(is),
      OpenLimit: `${level}级开启，${DEEDS[FunID] ?? is?.funcDesc}`,
      rwd: FunID in DEEDS ? 0 : levelPrize(level),
    })),
);
sample(
  TplLimitFunc,
  ...['25', '90', '101', '128', '129', '139'].map((id, i) => ({
    index: i + 1,
    id,
    name: fun(id)?.funcName ?? '',
    res: pictureOf(fun(id)),
    action: actionOf(Number(id)),
  })),
);
