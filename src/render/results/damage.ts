// Who did what in a fight, from its record.
import type { pbFightResult, pbSingleCardAction, pbStatusChangeDetail } from '#gen/net';

/**
 * What effects and status changes have in common: below zero changehp is a loss, above zero it is
 * healing.
 */
type Loss = { tmpid: number; changehp: number };
/** Status changes that act on units, by the effects of a record. */
const changes = (actions: readonly pbSingleCardAction[] | undefined) =>
  (actions ?? []).flatMap(({ castskills }) =>
    (castskills?.targets ?? []).flatMap((t) => (t.maineffect ? [t.maineffect, ...t.specialeffects] : t.specialeffects)),
  );

/** All that the units of the right side lost. */
export function CalTotDmg({ carobjs, rounds = [] }: pbFightResult) {
  // Units at cardpos -1 are left out of this total, though deedsOf counts them like the others.
  const foes = new Set(carobjs.filter((c) => c.cardpos !== -1 && !c.isplayerteam).map((c) => c.tmpid)),
    lost = ({ tmpid, changehp }: Loss) => (changehp < 0 && foes.has(tmpid) ? -changehp : 0),
    sum = (all: readonly Loss[]) => all.reduce((total, loss) => total + lost(loss), 0),
    byStatus = (info: readonly pbStatusChangeDetail[] | undefined) => sum(info ?? []);
  // Healing is not set off against losses: changes of -120, 50 and -30 on these units make 150.
  return rounds.reduce((total, { statuseffects, allaction }) => {
    const effects = changes(allaction?.actions);
    return (
      total +
      statuseffects.reduce((n, s) => n + byStatus(s.selfstatuschange?.changeInfo), 0) +
      effects.reduce((n, e) => n + lost(e) + byStatus(e.statuschange?.changeInfo), 0)
    );
  }, 0);
}

export interface Deeds {
  damage: number;
  healing: number;
  taken: number;
}
/** What each unit did: blows, healing, and what it took. */
export function deedsOf({ carobjs, rounds = [] }: pbFightResult) {
  // Each unit starts at zero, so one that did nothing still has an entry; ids outside carobjs are
  // passed over in count.
  const deeds = new Map<number, Deeds>(carobjs.map((c) => [c.tmpid, { damage: 0, healing: 0, taken: 0 }])),
    count = (by: number, to: number, change: number) => {
      const [from, who] = [deeds.get(by), deeds.get(to)];
      if (change > 0 && from) from.healing += change;
      // Subtracting a negative change adds to the amount: count(1, 2, -50) gives unit 1 50 damage
      // and unit 2 50 taken.
      if (change < 0 && from) from.damage -= change;
      if (change < 0 && who) who.taken -= change;
    };
  for (const { statuseffects, allaction } of rounds) {
    // No attacker is named here, so 0 stands in; unless a unit has that id, the loss shows as
    // taken but as nobody's damage.
    for (const { selfstatuschange } of statuseffects) for (const c of selfstatuschange?.changeInfo ?? []) count(0, c.tmpid, c.changehp);
    for (const e of changes(allaction?.actions)) {
      count(e.attackertmpid, e.tmpid, e.changehp);
      for (const c of e.statuschange?.changeInfo ?? []) count(e.attackertmpid, c.tmpid, c.changehp);
    }
  }
  return deeds;
}
