// All texts by id, and what is said when something is refused.
import { answers, type CmdOut, commands } from '#gen/net';
import { TblOperTip, TblString } from '#gen/tables';
import { wording } from '#gen/wording';
import { Refusal } from '../Bag.ts';
import { lines, sample } from '../pack.ts';

sample(TblString, ...Object.entries(wording).map(([id, content]) => ({ id, content })));
// An id is the command followed by the code of its answer. Code 0 stands for success, as in
// 3.105.0, the others for refusals.
sample(
  TblOperTip,
  ...lines(
    'id desc',
    `
    2.112.1 材料不足，无法兑换
    3.8.0 已存入仓库
    3.8.1 该物品无法存放
    3.29.0 已取回背包
    3.29.1 该物品无法取出
    3.44.1 碎片不足，无法合成
    3.18.1 该装备无法穿戴
    3.19.1 该装备无法穿戴
    3.39.1 所选数量不正确
    3.63.1 所选数量不正确
    3.61.1 该位置尚未开启
    3.105.0 出售成功
    3.105.1 该物品无法出售
    3.162.0 转移成功
    3.162.1 今日转移次数已用完
    3.179.0 出售成功
    3.179.1 没有可出售的主公装备
    3.32.1 资源不足，无法升级
    2.121.1 该奖励还不能领取
    2.162.1 通关第5关后即可领取
    7.15.1 今日快速战斗次数已用完
    7.15.3 暂无收益，请稍后再来
    7.15.11 尚未达成条件
    7.15.12 该奖励已经领取
    7.15.16 请先安排出战英雄
    7.15.18 已击败全部首领
    16.6.1 挑战次数不足
    28.12.1 尚未达成领取条件
    28.12.2 次数已用完
    28.12.3 背包空间不足，请先整理背包
    28.12.9 活动已结束
    2.157.3 请先领取前一天的奖励
    8.3.1 邮件已过期
    28.16.7 背包空间不足，请先整理背包
    28.131.2 活动已结束
    28.152.1 还没到用餐时间`,
  ),
  // claims from windows that know less than the server
  ...['2.157.1', '28.131.1', '28.132.2', '28.144.3', '28.18.2'].map((id) => ({ id, desc: '尚未达成条件' })),
  ...['2.157.2', '28.16.4', '28.132.3', '28.144.4', '28.152.3', '28.18.3'].map((id) => ({ id, desc: '奖励已领取' })),
  ...'9.11.1 9.13.1 9.44.1 13.20.1 13.23.1 13.32.1 13.42.2 13.44.2 13.45.2 13.54.1 13.59.1'
    .split(' ')
    .map((id) => ({ id, desc: '没有可领取的奖励' })),
  ...['2.21', '3.26'].flatMap((cmd) => [
    { id: `${cmd}.1`, desc: '暂时无法使用该物品' },
    { id: `${cmd}.3`, desc: '该物品已过期' },
  ]),
);
/** What is full, where that is not the bag into which something would go. */
const FULL: Readonly<Record<string, string>> = { '3.8': '仓库空间不足', '3.16': '背包已满，无法卸下' };
/**
 * Takes the commands that are sent and looks up the first answer to each; one without an answer
 * stands for itself. Several may share an answer, and the set keeps the tip for it from being
 * written twice.
 */
const told = new Set(Object.keys(commands.out).map((cmd) => answers[cmd as keyof CmdOut]?.[0] ?? cmd));
// Gives every answer a tip for lack of room, so a new command needs no line of its own. `FULL` is
// looked up by the id of the answer and not by that of the command sent.
sample(TblOperTip, ...[...told].map((cmd) => ({ id: `${cmd}.${Refusal.noRoom}`, desc: FULL[cmd] ?? '背包空间不足，请先整理背包' })));
