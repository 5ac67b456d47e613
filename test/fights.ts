// Records of fights as they arrive, for tests.
import type { pbCardActions, pbFightResult, pbSingleRound, pbSkillEffectDetail, pbStatusChangeDetail } from '#gen/net';
import type { Side } from '#stand/fight/Fight';
import { HEROES, heroId } from '#stand/rows/heroes';
import { Codec } from '../src/net/codec.ts';
import type { Draft } from '../src/net/net.ts';
import { json } from './join.ts';
import '../src/net/fight.ts';

let codec: Codec | undefined;
/** A record as the client has it, once it came over the link. */
export function recordOf(record: Draft<pbFightResult>) {
  codec ??= new Codec(json('messages') as string[]);
  return codec.decode('pbFightResult', codec.encode('pbFightResult', record)) as pbFightResult;
}
/** Two line-ups of heroes, others for each number, with lords and one who waits. */
export function sides(seed: number): [Side, Side] {
  const side = (from: number, lord: number): Side => ({
    lord,
    places: [0, 1, 2, 3, 4, 7, 10].map((pos, n) => {
      const { sign, born } = HEROES[(from + 5 * n) % HEROES.length]!;
      return { card: heroId(sign, born), level: 30, pos };
    }),
  });
  return [side(seed, 10001), side(3 * seed + 2, 20001)];
}
/** All that a round tells of single units, in its order. */
export function* toldOf({ statuseffects, allaction }: pbSingleRound): Iterable<pbSkillEffectDetail | pbStatusChangeDetail> {
  for (const { selfstatuschange, statusactions } of statuseffects) {
    yield* selfstatuschange?.changeInfo ?? [];
    yield* resultsOf(statusactions);
  }
  yield* resultsOf(allaction);
}
function* resultsOf(some: pbCardActions | null) {
  for (const { castskills, selfstatuschange } of some?.actions ?? []) {
    for (const { maineffect, specialeffects } of castskills?.targets ?? [])
      for (const result of [maineffect ?? [], specialeffects].flat()) yield* [result, ...(result.statuschange?.changeInfo ?? [])];
    yield* selfstatuschange?.changeInfo ?? [];
  }
}
