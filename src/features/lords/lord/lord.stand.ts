// Lords on the stand-in server: how they come, and grow.
import { TblChar, TblOperTip, TplRelicExp, TplRelicSkill } from '#gen/tables';
import { AttrKind, AttrUtils, BagUpgradeDefine, BitUtils, row, set, upgradeStep } from '#kit';
import { achievements } from '#stand/achievements';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { resources } from '#stand/goods';
import { leading } from '#stand/lineups';
import { newLord } from '#stand/lords';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';
import { pieceOf } from '#stand/Worn';
import { learn } from '../techs/techs.stand.ts';
import { lordAttrs, wornAttrs } from './attributes.ts';

/**
 * The resource in which the player's experience for lords is counted; all his lords draw on it.
 */
const EXP = 16;
/**
 * Has to equal MAX_UPLEV in growth.ts, with which nextLevels reckons what one press brings.
 */
const LEVELS = 5;
const DONE = 15;
/**
 * Keyed by command and result code: '2.132.1' is what is said when the handler of 2.132 returns 1.
 */
const SAID = {
  '3.51.0': '任务奖励已领取',
  '3.51.1': '任务尚未完成',
  '2.130.0': '升阶成功',
  '2.130.1': '等级不足，无法升阶',
  '2.132.0': '升级成功',
  '2.132.1': '主公经验不足',
  '3.141.0': '领取成功',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

// The index comes last in the spread so that it wins over the record; rank and level count as 1
// where the record lacks them. A lord who has not come has no power.
leading.power = (me, index) => {
  const lord = me.of(player).lord(index);
  if (!lord) return 0;
  const own = lordAttrs({ gradelev: 1, lev: 1, ...lord, index });
  return AttrKind.GetFightScoreByAttrArray(AttrUtils.together(own, me.addsToLord(lord), lord.lev ?? 1));
};
/** A lord comes, as far as his tasks are done. */
function join(me: Me, index: number, task: number) {
  // A lord who is there already keeps his level and rank: only his tasks are overwritten.
  const lord = me.of(player).lord(index);
  if (lord) lord.task = task;
  else me.of(player).lords.push(newLord(index, task));
}
export const lordServer = stand(() => ({
  state: {},
  lordAttrs: ({ onlyid = 0 }, _, me) => wornAttrs(me.of(player).worn.of(onlyid).map(pieceOf)),
  on: {
    '3.50'({ index, taskindex }, _, push, me) {
      const { tasks = [] } = row(TblChar, { relicID: index, grade: 1 }) ?? {};
      const before = me.of(player).lord(index)?.task ?? 0;
      const task = BitUtils.setBit(before, taskindex, 1);
      // A bit that is set already ends it before the achievement is claimed, so nothing is claimed
      // twice. A refusal sends the old bits back. With 7 before and taskindex 3 the new value is
      // 15, which makes him active.
      if (task === before || me.of(achievements).claim(tasks[taskindex] ?? 0)) return push('3.51', { thecode: 1, index, task: before });
      join(me, index, task);
      push('3.51', { index, task });
    },
    '2.132'({ lordindex }, _, push, me) {
      const lord = me.of(player).lord(lordindex);
      const p = me.of(player);
      const cap = row(TblChar, { relicID: lordindex, grade: lord?.gradelev ?? 0 })?.maxLev ?? 0;
      let risen = 0;
      for (; lord && risen < LEVELS && (lord.lev ?? 0) < cap; risen++) {
        // A level without a price costs infinitely much, so spend refuses it and the loop ends.
        const price = row(TplRelicExp, lordindex)?.[lord.lev ?? 0]?.cost[1] ?? Number.POSITIVE_INFINITY;
        // Each level is paid by itself, so those already bought stand when experience runs out:
        // 650 at prices of 100, 200 and 300 brings three levels and leaves 50.
        if (p.spend({ res: EXP, cnt: price })) break;
        lord.lev = (lord.lev ?? 0) + 1;
      }
      if (!lord || !risen) return 1;
      push('2.137', { lordchanged: [{ lordid: lordindex, exp: p.coins.get(EXP) ?? 0, lev: lord.lev ?? 1 }] });
      return 0;
    },
    '2.129'({ godweaponindex, techid }, _, __, me) {
      const lord = me.of(player).lord(godweaponindex);
      const { gradelev = 1, lev = 1, selectedskills = [] } = lord ?? {};
      const step = upgradeStep(BagUpgradeDefine.CHAR, gradelev, godweaponindex);
      const { maxLev = 0 } = row(TblChar, { relicID: godweaponindex, grade: gradelev }) ?? {};
      // Everything that forbids the rise is asked before anything is spent.
      if (!lord || !step?.price.length || lev < maxLev) return 1;
      const lacking = me.of(player).spend(...resources(step.tpl.srcCost), ...step.tpl.itemCost);
      if (lacking) return lacking;
      set(lord, {
        gradelev: gradelev + 1,
        selectedskills: [...selectedskills, techid],
        techpointtotal: (lord.techpointtotal ?? 0) + 1,
      });
      const tech = row(TplRelicSkill, { id: techid });
      if (tech) learn(lord, tech);
      return 0;
    },
    '3.141'({ lordindex, awardgrade }, _, __, me) {
      const p = me.of(player);
      const { gradeawardgot = [] } = p.lordAwards;
      const got = gradeawardgot.find((one) => one.lordindex === lordindex)?.gotgrades ?? [];
      const reward = row(TblChar, { relicID: lordindex, grade: awardgrade })?.rwd ?? [];
      // A lord who has not come counts as rank 0, so no reward is open to him.
      if (!reward.length || got.includes(awardgrade) || awardgrade > (me.of(player).lord(lordindex)?.gradelev ?? 0)) return 1;
      // His old entry is replaced, not joined by a second one, as the lookup above takes the first
      // it finds.
      p.lordAwards.gradeawardgot = [
        ...gradeawardgot.filter((one) => one.lordindex !== lordindex),
        { lordindex, gotgrades: [...got, awardgrade] },
      ];
      p.win(...reward);
      return 0;
    },
  },
}));
seasonings.push(({ me }) => {
  me.of(player).give({ res: EXP, cnt: 20_000 });
  // 7 is three of the four tasks, which leaves the second lord one short of coming.
  join(me, 20001, 7);
});
testing('主公养成', {
  name: '激活主公',
  notice: '输入第几位主公',
  run: (input, me) => {
    // Empty input, 0 or no number means the second lord; a place beyond the third finds nobody and
    // does nothing.
    const index = [10001, 20001, 30001][(Number(input) || 2) - 1];
    if (!index) return;
    join(me, index, DONE);
    me.push('3.51', { index, task: DONE });
  },
});
