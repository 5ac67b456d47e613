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
    2.112.1 材料不足，无法兑换
    3.8.0 已存入仓库
    3.8.1 该物品无法存放
    3.8.2 仓库空间不足
    3.29.0 已取回背包
    3.29.1 该物品无法取出
    3.44.1 碎片不足，无法合成
    3.39.1 所选数量不正确
    3.62.1 所选数量不正确
    3.105.0 出售成功
    3.105.1 该物品无法出售
    3.179.0 出售成功
    3.179.1 没有可出售的主公装备
    3.32.1 资源不足，无法升级
    3.56.1 材料不足，无法升星
    16.6.1 挑战次数不足
    28.12.1 尚未达成领取条件`,
  ),
  ...['2.21', '3.26'].flatMap((cmd) => [
    { id: `${cmd}.1`, desc: '暂时无法使用该物品' },
    { id: `${cmd}.3`, desc: '该物品已过期' },
  ]),
  ...['2.21', '2.112', '3.26', '3.29', '3.39', '3.62'].map((cmd) => ({ id: `${cmd}.2`, desc: '背包空间不足，请先整理背包' })),
);
