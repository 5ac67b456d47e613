// What can lie on somebody in a battle, and the titles that players win.
import { TblStatus, TblTitle } from '#gen/tables';
import { lines, sample, upTo } from '../pack.ts';

const STATUSES = lines(
  'id name effID coverRole RSType spEffect lastRound rplID desc',
  `
 1 灼烧 11120 0 3 0 2 0 每回合损失生命
  2 眩晕 40038 1 0 0 1 0 不能行动
  3 护盾 13031 1 0 0 3 3 抵挡伤害
  4 石化 0 0 4 0 1 0 不能行动
  5 中毒 0 0 1 0 3 0 每回合损失生命
  6 冰冻 0 0 2 0 1 0 不能行动
  7 倒地 0 0 0 99 1 0 不能行动
  8 激励 0 0 0 0 2 0 攻击提升
  9 破甲 0 0 0 0 2 0 防御降低
  10 荆棘 0 0 0 0 999 0 反弹受到的部分伤害
  11 不屈 0 0 0 0 999 0 首次倒下时再次站起
  12 坚毅 0 0 0 0 999 0 免疫控制`,
);
sample(
  TblStatus,
  ...STATUSES.flatMap((status) =>
    upTo(3).map((level) => ({ ...status, level, icon: status.name, bigIcon: status.name, show: 1, changeAlpha: -1, desc2: status.desc })),
  ),
);
const TITLES = ['初出茅庐', '百战之将', '万人敌', '运筹帷幄', '威震华夏', '天下无双'];
sample(
  TblTitle,
  ...TITLES.map((name, n) => ({
    id: n + 1,
    name,
    order: n + 1,
    titleRes: `title_${name}.png`,
    smallRes: `title_${name}.png`,
    attr: `1_${500 * (n + 1)}|2_${50 * (n + 1)}`,
    desc: '战力达到要求后获得',
    isShow: 1,
  })),
);
