// Fights of the stand-in are what the client can replay.
import { expect, test } from 'vitest';
import { fight } from '#stand/fight/Fight';
import '#stand/rows/heroes';
import '#stand/rows/statuses';
import { recordOf, sides } from './fights.ts';

test('whatever happens, every value follows from the one before', () => {
  const seen = { types: new Set<number>(), effects: new Set<number>(), changes: new Set<number>(), masks: 0 };
  for (let seed = 1; seed <= 40; seed++) {
    const { carobjs, rounds = [], win } = recordOf(fight(...sides(seed), { ins: 10001, seed })),
      hp = new Map(carobjs.filter((c) => c.cardpos >= 0).map((c) => [c.tmpid, c.nowhp])),
      change = (unit: number, by: number, now: number) => {
        expect(hp.get(unit)! + by, `seed ${seed}, unit ${unit}`).toBe(now);
        hp.set(unit, now);
      };
    expect(rounds.length).toBeGreaterThan(1);
    for (const { statuseffects, allaction } of rounds) {
      for (const { selfstatuschange } of statuseffects)
        for (const c of selfstatuschange?.changeInfo ?? []) {
          seen.changes.add(c.changetype);
          if (c.changehp) change(c.tmpid, c.changehp, c.finalhp);
        }
      for (const { tmpid, actiontype = 0, castskills } of allaction?.actions ?? []) {
        seen.types.add(actiontype);
        if (castskills && hp.get(tmpid) === 0) expect.fail(`seed ${seed}: ${tmpid} acts though he is dead`);
        for (const { maineffect, specialeffects } of castskills?.targets ?? [])
          for (const e of [...(maineffect ? [maineffect] : []), ...specialeffects]) {
            seen.effects.add(e.effecttype);
            change(e.tmpid, e.changehp, e.finalhp);
            seen.masks |= e.damagemask;
            for (const c of e.statuschange?.changeInfo ?? []) seen.changes.add(c.changetype);
          }
      }
    }
    expect(typeof win).toBe('boolean');
  }
  expect([...seen.types].sort()).toEqual([0, 1, 2, 3, 4]);
  expect([...seen.effects].sort()).toEqual([0, 1, 2, 4, 6]);
  expect([...seen.changes].sort()).toEqual([0, 1, 2, 3, 4, 5]);
});
