// Figures and effects of a fight: loaded before they are needed, and let go when their round is over.
import type { pbSingleRound } from '#gen/net';
import { type TblSkill, TblStatus } from '#gen/tables';
import { clock, GResPath, row } from '#kit';
import { TplSkRef } from '../effects/TplSkRef.ts';
import { skillOf } from './plan/skill.ts';
import type { Troops } from './plan/troops.ts';

/** The fight begins at last without what has not come by then. */
const LIMIT = 12_000;
const ids = (list: string | undefined) => (list && list !== '0' ? list.split(/[|,]/).map((part) => part.split('_')[0] ?? '') : []);
const effect = (id: string) => GResPath('effect', id, `${id}.sk`);

export const modelsOf = (troops: Troops) => {
  const models = [...troops.all.values()].flatMap(({ card }) => card.feature).filter(Boolean);
  return [...new Set(models)].map((id) => GResPath('avatar', id, `${id}.sk`));
};
export function effectsOf({ statuseffects, allaction }: pbSingleRound, troops: Troops) {
  const skills = new Set<TblSkill>(),
    states = new Set<number>();
  for (const { selfstatuschange } of statuseffects) for (const { statusid } of selfstatuschange?.changeInfo ?? []) states.add(statusid);
  for (const { tmpid, castskills } of allaction?.actions ?? []) {
    const troop = troops.get(tmpid),
      skill = troop && castskills ? skillOf(troop, castskills) : undefined;
    if (skill) skills.add(skill);
    for (const { maineffect } of castskills?.targets ?? [])
      for (const { statusid } of maineffect?.statuschange?.changeInfo ?? []) states.add(statusid);
  }
  const found = [
    ...[...skills].flatMap((s) =>
      [
        s.castEff,
        s.fullScreenEff,
        s.isRange ? s.flyEff : '',
        s.explodeEff,
        s.beatEff,
        s.beatenEffOnce,
        s.infectionHit ? s.infectionBeatEff : '',
      ].flatMap(ids),
    ),
    ...[...states].flatMap((id) => (row(TblStatus, id) ?? []).flatMap((s) => (s && !s.isFrameEff ? ids(s.effID) : []))),
  ];
  return [...new Set(found)].filter((id) => id && id !== '0').map(effect);
}

export class FightRes {
  /** What is held, by the round that needs it; figures are needed in all. */
  #held = new Map<number, readonly string[]>();
  /** Tells how much has come, from 0 to 1; `done` runs once, whatever fails. */
  load(round: number, paths: readonly string[], came: (part: number) => void, done: () => void) {
    let left = paths.length;
    const over = () => {
      clock.clear(this, 'limit');
      left = -1;
      done();
    };
    this.hold(round, paths, () => {
      if (left <= 0) return;
      came(1 - --left / paths.length);
      if (!left) over();
    });
    if (left) clock.once(LIMIT, this, over, { key: 'limit' });
    else over();
  }
  /** Loads what a round needs; failures count as loaded. */
  hold(round: number, paths: readonly string[], came = () => {}) {
    const user = this.#user(round);
    this.#held.set(round, paths);
    for (const path of paths) TplSkRef.checkAddRef(path, user, came);
  }
  release(round: number) {
    for (const path of this.#held.get(round) ?? []) TplSkRef.checkDelRef(path, this.#user(round));
    this.#held.delete(round);
    this.#users.delete(round);
  }
  clear() {
    clock.clear(this);
    for (const round of [...this.#held.keys()]) this.release(round);
  }
  #users = new Map<number, object>();
  #user(round: number) {
    const user = this.#users.get(round) ?? {};
    this.#users.set(round, user);
    return user;
  }
}
