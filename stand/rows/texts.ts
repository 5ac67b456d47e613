// All texts by id, and what is said when something is refused.
import { TblOperTip, TblString } from '#gen/tables';
import { texts } from '#gen/texts';
import { lines, sample } from '../pack.ts';

sample(TblString, ...Object.entries(texts).map(([id, content]) => ({ id, content })));
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    2.21.1 暂时无法使用该物品
    2.112.1 材料不足，无法兑换
    3.8.1 仓库空间不足
    3.29.1 背包空间不足
    3.44.1 碎片不足，无法合成
    3.39.1 所选数量不正确
    3.105.1 该物品无法出售
    3.32.1 资源不足，无法升级
    3.56.1 材料不足，无法升星
    16.6.1 挑战次数不足
    28.12.1 尚未达成领取条件`,
  ),
);
