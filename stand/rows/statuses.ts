// What can lie on somebody in a battle, and the titles that players win.
import { TblStatus, TblTitle } from '#gen/tables';
import { lines, sample, upTo } from '../pack.ts';

const STATUSES = lines(
  'id name effID coverRole RSType spEffect lastRound desc',
  `
  1 灼烧 11120 0 3 0 2 每回合损失生命
  2 眩晕 40038 1 0 0 1 不能行动
  3 护盾 11120 1 0 0 2 抵挡伤害
  4 石化 0 0 4 0 1 不能行动
  5 中毒 0 0 1 0 3 每回合损失生命
  6 冰冻 0 0 2 0 1 不能行动
  7 倒地 0 0 0 99 1 不能行动`,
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
