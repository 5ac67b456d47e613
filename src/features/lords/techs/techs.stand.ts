// Techs of the lords on the stand-in server.
import type { pbSingleGodWeapon } from '#gen/net';
import { TblOperTip, TplRelicSkill } from '#gen/tables';
import { BagUpgradeDefine, BitUtils, row, set, upgradeStep } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import type { Draft } from '../../../net/net.ts';

/**
 * The last part of each key is a result: 0 when the request was carried out, 1 when it was
 * refused.
 */
const SAID = {
  '3.75.0': '科技激活成功',
  '3.75.1': '科技点不足',
  '3.59.0': '更换成功',
  '3.59.1': '科技尚未激活',
  '3.57.0': '出招顺序已保存',
  '3.52.0': '科技已重置',
  '3.53.0': '购买成功',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

type Lord = Draft<pbSingleGodWeapon>;
const PLACES = 4;
/** Skills that he uses, in his order; what is new takes the place of what it replaces, or the first free one. */
function settle(lord: Lord) {
  const { selectedskills = [], subgradestatus = [], castorder = [] } = lord;
  // Only active techs whose bit is set in the mask of their rank may be cast. A chosen tech that
  // is passive or not learnt yet is left out here but stays in selectedskills.
  const used = selectedskills.filter((id) => {
    const tech = row(TplRelicSkill, { id });
    return tech?.isActive && BitUtils.isIndexSet(subgradestatus[tech.gradeIndex] ?? 0, tech.pos);
  });
  const added = used.filter((id) => !castorder.includes(id));
  // shift() takes from added, so this must run before the next line, which appends only what found
  // no place. With the order [A, B] and A and C in use, C takes the place of B: [A, C]. With the
  // order [A] it is appended, which gives [A, C] too.
  const kept = castorder.map((id) => (used.includes(id) ? id : (added.shift() ?? 0)));
  lord.castorder = [...kept.filter(Boolean), ...added].slice(0, PLACES);
}
/** He has it from now on, for one of his points. */
export function learn(lord: Lord, { gradeIndex, pos }: TplRelicSkill) {
  const { subgradestatus: learnt = [], techpointused = 0 } = lord;
  // There is one bit mask for each rank. The list grows up to gradeIndex and gaps become 0: from
  // [1], learning at gradeIndex 2 gives [1, 0, mask]. Whether a point is free is for the caller to
  // check.
  lord.subgradestatus = Array.from({ length: Math.max(learnt.length, gradeIndex + 1) }, (_, n) =>
    n === gradeIndex ? BitUtils.setBit(learnt[n] ?? 0, pos, 1) : (learnt[n] ?? 0),
  );
  lord.techpointused = techpointused + 1;
  // Comes last, because settle() reads the masks that were just written.
  settle(lord);
}
const techAt = (relicID: number, charGrade: number, pos: number) => row(TplRelicSkill, { relicID, charGrade, pos });

export const techServer = stand(() => ({
  state: {},
  on: {
    '3.74'({ godindex, grade, subtecindex }, _, __, me) {
      const lord = me.of(player).lord(godindex);
      const tech = techAt(godindex, grade, subtecindex);
      const { subgradestatus = [], techpointused = 0, techpointtotal = 0, gradelev = 0 } = lord ?? {};
      // The tech's rank must be reached and a point must be left: with 3 of 3 points used the
      // request is refused.
      if (!lord || !tech || grade > gradelev || techpointused >= techpointtotal) return 1;
      if (BitUtils.isIndexSet(subgradestatus[tech.gradeIndex] ?? 0, tech.pos)) return 1;
      learn(lord, tech);
      return 0;
    },
    '3.58'({ godindex, grade, subindex }, _, __, me) {
      const lord = me.of(player).lord(godindex);
      const tech = techAt(godindex, grade, subindex);
      if (!lord || !tech || !BitUtils.isIndexSet(lord.subgradestatus?.[tech.gradeIndex] ?? 0, tech.pos)) return 1;
      // Each rank has one place here, so the new id pushes out the former choice of that rank, and
      // settle() then carries the change into the casting order.
      lord.selectedskills = (lord.selectedskills ?? []).with(tech.gradeIndex, tech.id);
      settle(lord);
      return 0;
    },
    '3.54'({ godindex, tecid }, _, __, me) {
      const lord = me.of(player).lord(godindex);
      // Both lists are sorted before they are compared, so a new order may only rearrange the ids
      // that are there, not add, drop or repeat one.
      const same = [...tecid].sort().join() === [...(lord?.castorder ?? [])].sort().join();
      if (!lord || !same) return 1;
      lord.castorder = tecid;
      return 0;
    },
    '3.53'(_, __, ___, me) {
      const { lords } = me.of(player);
      // The first lord's total decides the price for all of them. Without a price nothing is sold,
      // and the points are added only when spend() returns 0.
      const price = upgradeStep(BagUpgradeDefine.LordTF, lords[0]?.techpointtotal ?? 0)?.tpl.itemCost ?? [];
      const code = price.length ? me.of(player).spend(...price) : 1;
      if (!code) for (const lord of lords) lord.techpointtotal = (lord.techpointtotal ?? 0) + 1;
      return code;
    },
    '3.52'({ lordindex }, _, __, me) {
      const lord = me.of(player).lord(lordindex);
      if (!lord) return 1;
      // Those in use stay with him.
      set(lord, { subgradestatus: [], techpointused: 0 });
      // The masks and the count were cleared above, so each tech in use is learnt anew and costs
      // its point again.
      for (const id of lord.selectedskills ?? []) {
        const tech = row(TplRelicSkill, { id });
        if (tech) learn(lord, tech);
      }
      return 0;
    },
  },
}));
