// Figures and effects of a fight: loaded before they are needed, and let go when their round is over.
import type { pbFightResult, pbSingleRound, pbStatusChange } from '#gen/net';
import { TblSkill, TblStatus } from '#gen/tables';
import { GResPath } from '../../logic/loader/ResKind.ts';
import { type ModelId, modelNo } from '../../logic/role/modelSlots.ts';
import { row } from '../../tables/rows.ts';
import { AniPacked } from '../effects/AniPacked.ts';
import { TplSkRef } from '../effects/TplSkRef.ts';
import { skillRowOf } from './plan/actions.ts';
import { entries } from './plan/columns.ts';
import type { Troops } from './plan/troops.ts';

/** Under this round stands what is needed all through the fight. */
export const ALWAYS = 0;
const idsOf = (list: string | undefined) => entries(list?.replaceAll(',', '|')).flatMap(([id]) => id || []);
const skeleton = (kind: 'avatar' | 'effect') => (id: number) => GResPath(kind, id, `${id}.sk`);
/** The file of a figure, whatever its colour. */
export const figureFile = (model: ModelId) => skeleton('avatar')(modelNo(model));
const frames = (id: number) => GResPath('effect', id, 'start/A0.json');
const holderOf = (path: string) => (path.endsWith('.sk') ? TplSkRef : AniPacked);

const actionsOf = ({ statuseffects, allaction }: pbSingleRound) =>
  [...statuseffects.map((effect) => effect.statusactions), allaction].flatMap((some) => some?.actions ?? []);
function* changesOf(round: pbSingleRound): Iterable<pbStatusChange | null | undefined> {
  for (const { selfstatuschange } of round.statuseffects) yield selfstatuschange;
  for (const { selfstatuschange, castskills } of actionsOf(round)) {
    yield selfstatuschange;
    for (const { maineffect, specialeffects } of castskills?.targets ?? [])
      for (const result of [maineffect, ...specialeffects]) yield result?.statuschange;
  }
}

/** All figures, and what statuses put on them: either may be seen in any round. */
export function lastingOf({ carobjs, backobjs, rounds = [] }: pbFightResult) {
  const models = [...carobjs, ...backobjs].flatMap((card) => card.feature).filter(Boolean);
  const changes = rounds.flatMap((round) => [...changesOf(round)].flatMap((some) => some?.changeInfo ?? []));
  const statuses = new Set(changes.map(({ statusid, statuslv }) => row(TblStatus, statusid)?.at(statuslv || -1)));
  return [...models.map(figureFile), ...[...statuses].flatMap(LoadEffOfBuffs)];
}
const LoadEffOfBuffs = (status: TblStatus | null | undefined) => idsOf(status?.effID).map(status?.isFrameEff ? frames : skeleton('effect'));

/** The effects of the skills that are cast in a round. */
export function effectsOf(round: pbSingleRound, troops: Troops) {
  const skills = new Set(actionsOf(round).flatMap((action) => skillRowOf(troops, action) ?? []));
  return [...skills].flatMap(LoadSkillEff).map(skeleton('effect'));
}
function LoadSkillEff(skill: TblSkill) {
  const { castEff, fullScreenEff, isRange, flyEff, explodeEff, infectionHit, infectionBeatEff, beatEff, beatenEffOnce, preSkillID } = skill;
  const chain = infectionHit ? idsOf(infectionBeatEff) : [];
  const before = preSkillID ? row(TblSkill, preSkillID)?.[1]?.castEff : '';
  return [castEff, fullScreenEff, isRange ? flyEff : '', explodeEff, before, ...(chain.length ? [] : [beatEff, beatenEffOnce])]
    .flatMap(idsOf)
    .concat(chain);
}

export class FightRes {
  /** By the round that needs them. */
  #held = new Map<number, ReadonlySet<string>>();

  /** `came` hears once of each file, also of one that fails. Returns how many there are. */
  hold(round: number, paths: readonly string[], came = () => {}) {
    const before = this.#held.get(round);
    const all = new Set(paths);
    this.#held.set(round, all);
    for (const path of all) holderOf(path).checkAddRef(path, all, came);
    if (before) drop(before);
    return all.size;
  }
  releaseRes(round: number) {
    const all = this.#held.get(round);
    if (all) drop(all);
    this.#held.delete(round);
  }
  ReleaseFightResRef() {
    for (const round of [...this.#held.keys()]) this.releaseRes(round);
  }
}
function drop(all: ReadonlySet<string>) {
  for (const path of all) holderOf(path).checkDelRef(path, all);
}
