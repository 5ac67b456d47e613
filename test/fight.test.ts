// Fights of the stand-in are what the client can replay.
import { expect, test } from 'vitest';
import type { Place } from '#stand/fight/army';
import { fight, type Traces } from '#stand/fight/Fight';
import { sides } from '#stand/fight/sides';
import '#stand/rows/statuses';
import { recordOf, toldOf } from './fights.ts';

// Replays each record as a ledger: `hp` begins with the health on the cards, each result has to
// lead from the last value to its own `finalhp`, and that is where the next one begins. Sixty
// seeds are played because a single fight need not show the rare kinds.
test('all kinds of things happen, and every health follows from the one before', () => {
  const seen = { actions: new Set<number>(), effects: new Set<number>(), changes: new Set<number>(), rare: new Set<string>() };
  for (let seed = 1; seed <= 60; seed++) {
    const { carobjs, backobjs, rounds = [] } = recordOf(fight(...sides(seed), { ins: 10001, seed }));
    // Those in reserve are entered too, or a unit that comes in later would have no health to
    // start from.
    const hp = new Map([...carobjs, ...backobjs].map((card) => [card.tmpid, card.nowhp]));
    for (const round of rounds) {
      if (round.statuseffects.some((effect) => effect.statusactions?.actions.length)) seen.rare.add('triggered');
      for (const { actiontype = 0, switchs } of round.allaction?.actions ?? []) {
        seen.actions.add(actiontype);
        if (switchs.length) seen.rare.add('backup');
      }
      for (const told of toldOf(round)) {
        const { tmpid, changehp, finalhp } = told;
        // Not both kinds of result have these two fields, so the zeros come first and `told`
        // overrides them where it has its own.
        const { relive, elechangehp } = { relive: 0, elechangehp: 0, ...told };
        if ('effecttype' in told) seen.effects.add(told.effecttype);
        else seen.changes.add(told.changetype);
        if (relive) seen.rare.add('relive');
        if (elechangehp) seen.rare.add('element');
        // A blow of 120 with 30 more from the element takes 500 to 350, which must be `finalhp`.
        // With `relive` the sum must come to exactly 0 instead, and `finalhp` is the health the
        // unit goes on with.
        expect(hp.get(tmpid)! + changehp + elechangehp, `seed ${seed}, unit ${tmpid}`).toBe(relive ? 0 : finalhp);
        hp.set(tmpid, finalhp);
      }
    }
  }
  // Without a comparer `sort` goes by text, which is in order here only while the kinds have one
  // digit.
  expect(Object.values(seen).map((kinds) => [...kinds].sort().join(' '))).toEqual([
    '0 1 2 3 4',
    '0 1 2 3 4 5 6 7 8',
    '0 1 2 3 4 5',
    'backup element relive triggered',
  ]);
});
test.each([true, false])('the winner can be decided: %s', (won) => {
  for (let seed = 1; seed <= 5; seed++) expect(fight(...sides(seed), { ins: 10001, seed, won }).win).toBe(won);
});
test('whoever has fought comes again with what health he has left, and the fallen stay away', () => {
  const [own, foes] = sides(3);
  const left: Traces[] = [];
  // Reserves are left out so that only those in `places` can appear, and `after` puts the traces
  // of every fight into `left`; the first entry is what the second fight starts from.
  const begin = (places: readonly Place[], anyway = false) =>
    fight(own, { ...foes, places, backups: [] }, { ins: 10001, rounds: 2, anyway, after: (traces) => left.push(traces) });
  expect(begin(foes.places).win).toBe(false);
  const [{ foes: wounded, damage }] = left as [Traces];
  const record = begin(wounded, true);
  const standing = wounded.filter(({ hp }) => hp);
  expect([damage > 0, standing.length < wounded.length]).toEqual([true, true]);
  // Damage may be more than the health missing at the end, but not less.
  expect(damage).toBeGreaterThanOrEqual(wounded.reduce((sum, { hp, max }) => sum + max - hp, 0));
  expect(record.carobjs?.flatMap(({ isplayerteam, cardpos = -1, nowhp }) => (isplayerteam || cardpos < 0 ? [] : nowhp))).toEqual(
    standing.map(({ hp }) => hp),
  );
  expect(record.win).toBe(true);
});
test('who assists takes the field himself once all others have fallen', () => {
  const [own, foes] = sides(3);
  // The first keeps his health and moves to position 10; the others get 0, so nobody who can fight
  // stands before him.
  const places = own.places.map((place, n) => ({ ...place, ...(n ? { hp: 0 } : { pos: 10 }) }));
  const { carobjs, newroundsize } = fight({ ...own, places, backups: [] }, foes, { ins: 10001 });
  expect(carobjs?.flatMap(({ isplayerteam, cardpos }) => (isplayerteam ? cardpos : []))).toEqual([0, -1]);
  expect(newroundsize).toBeGreaterThan(0);
});
