import { expect, test } from 'vitest';
import { BattleDmgDefine as Damage } from './BattleDefine.ts';
import { EquipDefine, ItemEm } from './ItemEm.ts';

test('the flags of a hit are the same in a signed mask', () => {
  const revived = 2 ** 31;
  expect([revived, revived | 0].map((mask) => Damage.HaveDamageType(mask, Damage.BattleDmgDefine_HUANYANG))).toEqual([true, true]);
  expect([0, revived, 1048576 + 1].map(Damage.IsDirectInjury)).toEqual([true, true, false]);
  expect([1 << 14, (1 << 9) + (1 << 12)].map(Damage.isNodameType)).toEqual([-1, 9]);
});

test('equipment is told by its position, and taken apart from the worst on', () => {
  const gear = (quality: number, star: number, index: number, swlev: number, worn = false) => ({
    baseInfo: { type: 1, quality }, equipInfo: { index, star }, swlev, Location: worn ? {} : undefined,
  });
  const weapon = gear(1, 0, 0, 0);
  expect([ItemEm.IsItemEquip(weapon), ItemEm.IsItemEquip(weapon, 1), ItemEm.IsItemEquip(weapon, 2)]).toEqual([true, true, false]);
  const order = [gear(1, 0, 3, 500), gear(1, 0, 1, 0, true), gear(1, 1, 0, 0), gear(2, 0, 0, 0)].map(EquipDefine.getOrderWeightFenJie);
  expect(order).toEqual(order.toSorted((a, b) => a - b));
});
