// What can lie on somebody in a battle, and the titles that players win.
import { TblStatus, TblTitle } from '#gen/tables';
import { ActionID } from '../../src/define/ActionID.ts';
import { lines, sample, upTo } from '../pack.ts';

const STATUSES = lines(
  'id name icon effID RSType spEffect lastRound rplID isRise desc',
  `
   1 灼烧 debuff_灼 13032 0 0 2 0 0 每回合损失生命
   2 眩晕 control_晕 13033 0 0 1 0 0 不能行动
   3 护盾 ward_盾 13031 0 0 3 3 0 抵挡伤害
   4 石化 control_石 0 4 0 1 0 0 不能行动
   5 中毒 debuff_毒 13034 0 0 3 0 0 每回合损失生命
   6 冰冻 control_冰 0 2 0 1 0 0 不能行动
   7 倒地 control_倒 0 0 99 1 0 0 不能行动
   8 激励 buff_励 0 0 0 2 0 0 攻击提升
   9 破甲 debuff_破 0 0 0 2 0 0 防御降低
  10 荆棘 ward_棘 0 0 0 999 0 0 反弹受到的部分伤害
  11 不屈 buff_屈 0 0 0 999 0 0 首次倒下时再次站起
  12 坚毅 ward_毅 0 0 0 999 0 0 免疫控制
  13 蓄势 buff_蓄 0 0 0 1 0 0 下回合开始时追加一击
  14 无敌 ward_御 0 0 0 999 0 0 抵挡首次受到的攻击
  15 无双 buff_神 0 0 0 2 0 1 暴击几率大增`,
);
sample(
  TblStatus,
  ...STATUSES.flatMap((status) =>
    upTo(3).map((level) => ({ ...status, level, bigIcon: status.icon, show: 1, coverRole: 1, changeAlpha: -1, desc2: status.desc })),
  ),
);
/** The look of each camp's heroes while they are more than men. */
sample(
  TblStatus,
  ...[0, 1, 2, 3, 4, 5, 6].map((camp) => ({
    id: 700_000 + 10_000 * camp,
    level: 1,
    name: '无双',
    effID: '13035',
    lastRound: 999,
    changeAlpha: -1,
    hideByDeath: 1,
  })),
);
const TITLES = ['初出茅庐', '百战之将', '万人敌', '运筹帷幄', '威震华夏', '天下无双'];
/** The power that each of them takes, by its id. */
export const titlePower = (id: number) => 5000 + 15_000 * id;
sample(
  TblTitle,
  ...TITLES.map((name, n) => ({
    id: n + 1,
    name,
    order: n + 1,
    titleRes: `title_${name}.png`,
    smallRes: `title_${name}.png`,
    attr: `1_${500 * (n + 1)}|2_${50 * (n + 1)}`,
    appendDesc: `战力达到${titlePower(n + 1)}`,
    gameActionID: ActionID.Heroes,
    isShow: 1,
  })),
);
