import { TplBossEntran } from '#gen/tables';
import { FunctionID } from '#kit';
import { figure } from '#stand/models';
import { sample } from '#stand/pack';

figure(102300, { name: '董卓', camp: 4, job: 1, quality: 5, size: 1.2 });
sample(
  TplBossEntran,
  ...[
    [FunctionID.FID_RBoss, '独自挑战，击败后可扫荡', '701001_1|207015_1'],
    [FunctionID.FID_VBoss, 'VIP专属，可花费元宝秒杀', '701013_1|701002_1'],
    [FunctionID.FID_MBoss, '全服同讨，按伤害排名得奖', '400101_1|701002_1'],
    [FunctionID.FID_WBoss, '集齐高星英雄，合力讨伐', '207015_1|400101_1'],
    [FunctionID.FID_RewardBoss, '悬赏令上的强敌，各服同讨，按伤害排名得奖', '701002_1|207015_1|400101_1'],
  ].map(([func = 0, desc = '', rwds = ''], n) => ({ id: n + 1, func, desc, rwds })),
);
