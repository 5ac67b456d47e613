/*
 * Checks that hit flags are read alike from signed and unsigned masks, and that equipment is
 * matched by position.
 */
import { expect, test } from 'vitest';
import { BattleDmgDefine as Damage } from './BattleDefine.ts';
import { ItemEm } from './ItemEm.ts';

test('the flags of a hit are the same in a signed mask', () => {
  // Bit operators give signed 32-bit numbers, so `revived | 0` is -2147483648, with the same bits
  // as the positive `2 ** 31`.
  const revived = 2 ** 31;
  expect([revived, revived | 0].map((mask) => Damage.HaveDamageType(mask, Damage.BattleDmgDefine_HUANYANG))).toEqual([true, true]);
  expect([0, revived, 1048576 + 1].map(Damage.IsDirectInjury)).toEqual([true, true, false]);
  expect([1 << 14, (1 << 9) + (1 << 12)].map(Damage.isNodameType)).toEqual([-1, 9]);
});

test('equipment is told by its position', () => {
  const weapon = { baseInfo: { type: 1 }, equipInfo: { index: 0 } };
  expect([0, 1, 2].map((position) => ItemEm.IsItemEquip(weapon, position))).toEqual([true, true, false]);
});
