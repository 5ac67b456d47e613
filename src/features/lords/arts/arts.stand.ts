// Formation arts on the stand-in server.
import { TblItem, TblOperTip, TblUpgrade, TplCircleLev, TplRelicCircle } from '#gen/tables';
import { BagUpgradeDefine, CardCampType, row, set, upgradeStep } from '#kit';
import { stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { lines, sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { artAttrs } from './arts.ts';

const LEVELS = 10;
/**
 * Exp that one raise adds, and also the size of a step in both tables.
 */
const STEP = 100;
const CHART = 400123;
const GOLD = 1;
/**
 * sign picks the pictures; kind and gain are an attribute type and its amount for each level.
 */
const ARTS = lines(
  'name sign kind gain effect',
  `
  天覆阵 旗 2 80 全队攻击提升
  地载阵 甲 3 40 全队防御提升
  风扬阵 扇 4 3 全队速度提升
  云垂阵 羽 1 900 全队生命提升
  龙飞阵 剑 2 100 全队攻击大幅提升
  虎翼阵 牌 1 1100 全队生命大幅提升
  鸟翔阵 鼓 4 4 全队速度大幅提升`,
);
sample(TblItem, thing({ id: CHART, name: '阵图/地图', type: 21, quality: 3, useFor: '提升阵法的等级', getWay: ways(9) }));
// The cost is stars and number of heroes. Each group of three arts asks one star more: 3_2 for the
// first three, 4_2 for the next three, 5_2 for the seventh.
sample(
  TplRelicCircle,
  ...ARTS.map(({ name, sign }, n) => ({ id: n + 1, name, icon: `art_${sign}`, eff: `art_${sign}`, cost: `${3 + Math.floor(n / 3)}_2` })),
);
// For the second art at level 3 this makes attr 3_120|1_600, attrProg 3_7, as 40 / 6 is rounded
// up, and skillCard 12_1.
sample(
  TplCircleLev,
  ...ARTS.flatMap(({ kind, gain, effect }, n) =>
    upTo(LEVELS).map((lev) => ({
      id: n + 1,
      lev,
      exp: STEP,
      attr: `${kind}_${+gain * lev}|1_${200 * lev}`,
      attrProg: `${kind}_${Math.ceil(+gain / 6)}`,
      skillCard: `${11 + n}_${Math.ceil(lev / 3)}`,
      desc: effect,
      desc2: `主公率领的${effect}，阵法等级越高效果越强`,
      desc3: `升至${lev + 1}级：${effect}`,
    })),
  ),
);
// The need is 200 at level 1, 300 at level 2, and stays at 500 from level 4 on. The last level has
// no costs, so a raise there is answered with code 1.
sample(
  TblUpgrade,
  ...upTo(LEVELS).map((lev) => ({
    id: BagUpgradeDefine.ZHENFA,
    lev,
    reqType: 2,
    exp: STEP,
    reqExp: STEP * Math.min(5, lev + 1),
    ...(lev < LEVELS && { srcCost: `${GOLD}_${5000 * lev}`, itemCost: `${CHART}_${lev}` }),
  })),
);
const SAID = { 0: '操作成功', 1: '阵法激活成功', 2: '阵法尚未激活', 3: '所选英雄不符合要求' };
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `2.82.${code}`, desc })));

const Refused = { Inactive: 2, Heroes: 3 };

/**
 * Level and exp belong to all arts together, while the art in use is kept with each lord of the
 * player.
 */
export const artServer = stand(() => ({
  state: { lev: 1, exp: 0, active: [] as number[] },
  sync: { '2.83': ({ lev, exp, active }) => ({ lev, exp, actzhenfatype: active }) },
  /** Who fights under a lord has the attributes of his art. */
  attrs(_, { lev, exp }, me, lord) {
    const art = me.of(player).lord(lord)?.zhenfatype;
    return art ? artAttrs(art, lev, exp) : [];
  },
  on: {
    '2.81'({ querytype, parm1, parm2, Parm1OnlyId, Parm2Item }, s, push, me) {
      const p = me.of(player);
      // Repeats the request in the answer; more is spread last, so that a raise can put the exp in
      // place of parm2.
      const answer = (thecode: number, more = {}) => push('2.82', { thecode, querytype, parm1, parm2, ...more });
      if (querytype === 0) {
        const { cost } = row(TplRelicCircle, { id: parm1 }) ?? {};
        const need = { camp: CardCampType.CardCampType_ALL, star: cost?.id ?? 0, count: cost?.cnt ?? 0 };
        // Turns counts back into single ids: an id with a cnt of 2 appears twice.
        const items = Parm2Item.flatMap(({ id, cnt }) => Array<number>(cnt).fill(id));
        // An unknown art, or one that is active already, gives 1 before anything is used up. The
        // art is added only if useUp returns 0.
        const code =
          cost && !s.active.includes(parm1)
            ? p.useUp([need], { Parm1OnlyId: [], Parm2OnlyId: Parm1OnlyId.map(Number), Parm2Item: items })
            : 1;
        if (!code) s.active.push(parm1);
        // Success stays 0; any other code is told as 3.
        return answer(code && Refused.Heroes);
      }
      if (querytype === 1) {
        const step = upgradeStep(BagUpgradeDefine.ZHENFA, s.lev);
        const code = step?.price.length ? p.spend(...resources(step.tpl.srcCost), ...step.tpl.itemCost) : 1;
        if (!code) s.exp += STEP;
        // Exp beyond the need is dropped. At level 1 a second raise makes 200 of 200, so the level
        // becomes 2 and exp starts again from 0.
        if (!code && s.exp >= (step?.tpl.reqExp ?? 0)) set(s, { lev: s.lev + 1, exp: 0 });
        return answer(code, { parm2: s.exp, parm3: s.lev });
      }
      const lord = p.lord(parm2);
      // With parm1 at 0 the check for an active art is skipped, since dropping needs none.
      if (!lord || (parm1 && !s.active.includes(parm1))) return answer(Refused.Inactive);
      lord.zhenfatype = parm1;
      answer(0);
    },
  },
}));
