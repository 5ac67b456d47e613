// Tasks of the guild on the stand-in server, and what the levels of its members bring.
import { TplClanActUp, TplClanTask } from '#gen/tables';
import { ActionID } from '#kit';
import { lines, sample } from '#stand/pack';
import { GuildTask } from '../tasks.stand.ts';

// `num` is how often a task counts and `rwd` what each time brings, so donating yields at most 2 ×
// 20 = 40 points.
sample(
  TplClanTask,
  ...lines(
    'id type num rwd order actID desc',
    `
    1 ${GuildTask.donation} 2 20 1 ${ActionID.FID_Clan} 为公会捐献
    2 ${GuildTask.boss} 3 10 2 ${ActionID.FID_CBoss} 挑战公会首领
    3 ${GuildTask.sealing} 1 30 3 ${ActionID.FID_FM} 组队封魔
    4 ${GuildTask.help} 2 15 4 ${ActionID.FID_FM} 为他人封魔助战
    5 ${GuildTask.fight} 5 5 5 ${ActionID.FID_JingjiChang} 完成战斗
    6 ${GuildTask.gift} 5 2 6 ${ActionID.FID_HaoYou} 赠送好友礼物`,
  ),
);
// Costs grow by 40 a level: 40 for the first, 80 for the second, 2400 for the sixtieth.
sample(
  TplClanActUp,
  ...Array.from({ length: 60 }, (_, n) => ({
    id: n + 1,
    lev: n + 1,
    cost: 40 + 40 * n,
    attrs: `1_${200 * (n + 1)}|2_${20 * (n + 1)}|3_${10 * (n + 1)}`,
    rwds: `701002_${50 + 10 * n}|701005_${20 * (n + 1)}|701001_${20_000 * (n + 1)}`,
  })),
);
