// Who did what in a fight, from its record.
import type { pbCardObjOnMap, pbFightResult, pbSingleCardAction, pbStatusChangeDetail } from '#gen/net';
import { BattleResolveEffDefine } from '#kit';

/** Whoever takes a blow for a comrade: the record names that one in the attacker's place. */
const FOR_ANOTHER: readonly number[] = [
  BattleResolveEffDefine.BattleResolveEffDefine_SP,
  BattleResolveEffDefine.BattleResolveEffDefine_Muou,
];

type Units = ReadonlyMap<number, pbCardObjOnMap>;
type Change = Pick<pbStatusChangeDetail, 'tmpid' | 'changehp'>;
export const isLord = ({ cardpos }: pbCardObjOnMap) => cardpos === -1;

/** All that an action's skill does to its targets. */
const effectsOf = ({ castskills }: pbSingleCardAction) =>
  (castskills?.targets ?? []).flatMap(({ maineffect, specialeffects }) => (maineffect ? [maineffect, ...specialeffects] : specialeffects));

/** Health that defenders among the units lose by these changes. */
const GetBufDmg = (units: Units, changes: readonly Change[] = []) =>
  changes.reduce((sum, { tmpid, changehp }) => (changehp < 0 && units.get(tmpid)?.isplayerteam === false ? sum - changehp : sum), 0);

/**
 * All that the defenders lost by skills, and by statuses at the beginning of rounds, but not by what those set off, nor by elements: a little
 * less than the replay counts.
 */
export function CalTotDmg({ carobjs, rounds = [] }: pbFightResult) {
  const units = new Map(carobjs.filter((unit) => !isLord(unit)).map((unit) => [unit.tmpid, unit]));
  const changes = rounds.flatMap(({ statuseffects, allaction }): Change[] => [
    ...statuseffects.flatMap(({ selfstatuschange }) => selfstatuschange?.changeInfo ?? []),
    ...(allaction?.actions ?? []).flatMap(effectsOf).flatMap((effect) => [effect, ...(effect.statuschange?.changeInfo ?? [])]),
  ]);
  return GetBufDmg(units, changes);
}

export interface Deeds {
  damage: number;
  healing: number;
  taken: number;
}
/** What each unit dealt, healed and took. A poison or a blessing counts for whoever laid it on. */
export function deedsOf({ carobjs, rounds = [] }: pbFightResult) {
  const deeds = new Map<number, Deeds>(carobjs.map(({ tmpid }) => [tmpid, { damage: 0, healing: 0, taken: 0 }]));
  /** By unit and status. */
  const laidBy = new Map<string, number>();
  const count = (by: number | undefined, { tmpid, changehp }: Change) => {
    const doer = by === undefined ? undefined : deeds.get(by);
    const target = deeds.get(tmpid);
    if (doer && changehp > 0) doer.healing += changehp;
    if (doer && changehp < 0 && doer !== target) doer.damage -= changehp;
    if (target && changehp < 0) target.taken -= changehp;
  };
  const statuses = (changes: readonly pbStatusChangeDetail[] = [], by?: number) => {
    for (const change of changes) {
      const key = `${change.tmpid} ${change.statusid}`;
      if (by !== undefined) laidBy.set(key, by);
      count(laidBy.get(key), change);
    }
  };
  const act = (action: pbSingleCardAction) => {
    for (const effect of effectsOf(action)) {
      const by = (!FOR_ANOTHER.includes(effect.effecttype) && effect.attackertmpid) || action.tmpid;
      count(by, effect);
      count(by, { tmpid: effect.tmpid, changehp: effect.elechangehp });
      statuses(effect.statuschange?.changeInfo, by);
    }
    statuses(action.selfstatuschange?.changeInfo);
  };
  for (const { statuseffects, allaction } of rounds) {
    for (const { selfstatuschange, statusactions } of statuseffects) {
      statuses(selfstatuschange?.changeInfo);
      statusactions?.actions.forEach(act);
    }
    allaction?.actions.forEach(act);
  }
  return deeds;
}
