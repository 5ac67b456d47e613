// The three lords with their ranks and mounts, and how players look.
import { TblChar, TblRide, TplFeature, TplPortBorder, TplRelicExp } from '#gen/tables';
import { model } from '../models.ts';
import { lines, sample, upTo } from '../pack.ts';
import { HEROES } from './heroes.ts';

export const LORDS = lines(
  'id name desc mount motto story',
  `
  10001 刘备 仁德之主 的卢 勿以恶小而为之，勿以善小而不为 织席贩履出身，以仁义聚天下豪杰，终成一方霸业
  20001 曹操 治世能臣 绝影 宁教我负天下人，休教天下人负我 挟天子以令诸侯，横扫北方，慷慨而歌
  30001 孙权 江东之主 快航 生子当如孙仲谋 承父兄之业，坐断东南，与群雄争锋`,
).map((l) => ({ ...l, id: +l.id }));
/** As whom players may show themselves, besides heroes. */
export const LOOKS = ['书生', '侠客', '将军', '谋士', '女侠', '少年', '少女', '隐士'];
const RANKS = ['布衣', '县令', '太守', '州牧', '将军', '诸侯', '霸主', '帝王'];

sample(
  TblChar,
  ...LORDS.flatMap((l) =>
    RANKS.map((gradeName, grade) => ({
      id: l.id + grade,
      relicID: l.id,
      grade,
      gradeName,
      name: l.name,
      desc: l.desc,
      motto: l.motto,
      story: l.story,
      icon: l.name,
      uiModelC: model(l.id, { name: l.name, quality: 4 }).uiModel,
      sceneEff: l.id,
      baseAttr: `1_${3000 * (grade + 1)}|2_${300 * (grade + 1)}|3_${150 * (grade + 1)}`,
      growAttr: `1_${120 + 30 * grade}|2_${12 + 3 * grade}|3_${6 + grade}`,
      maxLev: 20 * (grade + 1),
      actSkillGrp: grade,
      tasks: grade
        ? 0
        : upTo(4)
            .map((n) => l.id + n)
            .join('|'),
    })),
  ),
);
sample(
  TplRelicExp,
  ...LORDS.flatMap(({ id }) => upTo(20 * RANKS.length).map((lev) => ({ id, lev, cost: `16_${100 * lev}`, limit: 5000 * lev }))),
);
const STAGES = ['幼驹', '良驹', '骏马', '宝马', '神驹'];
sample(
  TblRide,
  ...upTo(10 * STAGES.length).flatMap((lev) =>
    LORDS.map(({ id, mount }) => ({
      lev,
      leadroleId: id,
      name: `${mount}·${STAGES[Math.floor((lev - 1) / 10)]}`,
      jieBig: 1 + Math.floor((lev - 1) / 10),
      jieSmall: 1 + ((lev - 1) % 10),
      attrs: `1_${400 * lev}|2_${40 * lev}|3_${20 * lev}`,
      uiRes: id + 100,
      battleRes: id + 100,
    })),
  ),
);

/** Looks that all may choose, the sixth of them at first; then those of heroes who have come far. */
sample(
  TplFeature,
  ...LOOKS.map((name, i) => ({
    id: 1001 + i,
    head: name,
    headFrame: name,
    ShowName: name,
    ...model(901 + i, { name }),
    IsShow: 1,
  })),
  ...HEROES.map((h) => ({
    id: 10000 + h.sign,
    head: h.name,
    headFrame: h.name,
    ShowName: h.name,
    ...model(h.sign, h),
    IsShow: 1,
    type: 1,
    req0: h.sign,
    req1: h.born,
    LockDesc: `拥有${h.born}星英雄${h.name}`,
  })),
);
/** Frames of heads: the plain one, and some that are earned. */
const FRAMES = ['素木', '青铜', '白银', '赤金', '群雄'];
sample(TplPortBorder, ...FRAMES.map((name, id) => ({ id, name: `${name}头像框`, pic: `headkuang${id}`, desc: '头像外框', IsShow: 1 })));
