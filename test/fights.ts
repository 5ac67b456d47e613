// Records of fights as they arrive, for tests.
import type { pbCardActions, pbFightResult, pbSingleRound, pbSkillEffectDetail, pbStatusChangeDetail } from '#gen/net';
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
