// All texts by id, and what is said when something is refused.
import { TblOperTip, TblString } from '#gen/tables';
import { wording } from '#gen/wording';
import { lines, sample } from '../pack.ts';

sample(TblString, ...Object.entries(wording).map(([id, content]) => ({ id, content })));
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
    3.16.2 背包已满，无法卸下
    3.18.1 该装备无法穿戴
    3.19.1 该装备无法穿戴
    3.39.1 所选数量不正确
    3.63.1 所选数量不正确
    3.105.0 出售成功
    3.105.1 该物品无法出售
    3.179.0 出售成功
    3.179.1 没有可出售的主公装备
    3.32.1 资源不足，无法升级
    3.56.1 材料不足，无法升星
    2.121.1 该奖励还不能领取
    2.162.1 通关第5关后即可领取
    7.15.1 今日快速战斗次数已用完
    7.15.3 暂无收益，请稍后再来
    7.15.11 尚未达成条件
    7.15.12 该奖励已经领取
    7.15.16 请先安排出战英雄
    7.15.18 已击败全部首领
    16.6.1 挑战次数不足
    28.12.1 尚未达成领取条件`,
  ),
  ...['2.21', '3.26'].flatMap((cmd) => [
    { id: `${cmd}.1`, desc: '暂时无法使用该物品' },
    { id: `${cmd}.3`, desc: '该物品已过期' },
  ]),
  ...['2.21', '2.112', '3.26', '3.29', '3.39', '3.63'].map((cmd) => ({ id: `${cmd}.2`, desc: '背包空间不足，请先整理背包' })),
);
