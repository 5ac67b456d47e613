// Functions that are shown before they open, and gameplays that open at set times.
import { FunPreTpl, TplLimitFunc } from '#gen/tables';
import { actionOf } from '#kit';
import { lines, sample } from '#stand/pack';
import { FUNCTIONS, pictureOf } from '#stand/rows/functions';

const fun = (id: string) => FUNCTIONS.find((f) => f.funcID === id);
sample(
  FunPreTpl,
  ...lines(
    'FunID DescID rwd',
    `
    15 100070 701002_100|701001_50000
    123 100127 701001_30000
    14 100000 701002_100|701001_80000
    28 100089 701002_100
    77 100097 701002_100|701001_50000
    16 100074 701002_200
    114 100122 701002_200|701001_99000
    34 100095 701002_200
    122 100075 701002_200
    31 100080 701002_500`,
  ).map((row, i) => ({
    ...row,
    index: i + 1,
    ImgFunBg: pictureOf(fun(row.FunID)),
    OpenLimit: `${fun(row.FunID)?.dwOpenLevel}级开启，${fun(row.FunID)?.funcDesc}`,
  })),
);
sample(
  TplLimitFunc,
  ...['25', '87', '90', '101', '117', '128', '129', '139'].map((id, i) => ({
    index: i + 1,
    id,
    name: fun(id)?.funcName ?? '',
    res: pictureOf(fun(id)),
    action: actionOf(Number(id)),
  })),
);
