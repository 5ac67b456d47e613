// What the guide tells, on the stand-in server.
import { HelperTbl } from '#gen/tables';
import { lines, sample } from '#stand/pack';

const RESOURCES = lines(
  'itemid desc',
  `
    701001 培养英雄、强化装备都离不开铜钱
    701002 通行天下的货币，用途最广
    701013 提升英雄等级的基本资源
    207012 招募五星英雄的凭证
    400101 锻造与强化装备所需
    610001 由英雄佩戴，全面提升属性`,
);
const QUESTIONS = lines(
  'desc ans',
  `
    战力怎样提升最快？ 优先把资源集中在主力阵容：升级、升星，再换上更高阶的装备。
    英雄满级了怎么办？ 升阶可以提高等级上限；升星之后，等级上限还会继续提高。
    打不过关卡怎么办？ 试着调整站位与阵营：同阵营的英雄越多，加成越高。挂机收益也别忘了领取。
    资源不够用怎么办？ 每日目标、试炼与商城都会产出资源，<br/>“获取资源”里列出了每种资源的来处。
    多余的英雄有什么用？ 可以用来升星，也可以在王宫中献祭，换取培养材料。`,
);
// Both lists share one table and are told apart by type, 1 and 2, the numbers that the two pages
// hold. Resources take the indexes 1 to 6 and questions 100 to 104, so none occurs twice.
sample(
  HelperTbl,
  ...RESOURCES.map((entry, n) => ({ ...entry, index: n + 1, type: 1 })),
  ...QUESTIONS.map((entry, n) => ({ ...entry, index: 100 + n, type: 2 })),
);
