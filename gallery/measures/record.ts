// Measures how long a fight record keeps a frame busy when it arrives.
import { zlibSync } from 'fflate';
import messageFile from '../../gen/messages.json?url';
import { Codec } from '../../src/net/codec.ts';
import '../../src/net/fight.ts';
import type { Bench, Rows } from '../bench.ts';
import { loadJson } from '../start.ts';

const TIMES = 500;
const run = <T>(length: number, make: (n: number) => T) => Array.from({ length }, (_, n) => make(n));
/** Seventeen rounds in which ten heroes hit three others each: 15 KB before they are packed. */
const rounds = run(17, (round) => ({
  roundindex: round + 1,
  allaction: {
    actions: run(10, (hero) => ({
      tmpid: hero * 10,
      castskills: { skillid: 200_201 + hero * 1000, targets: run(3, (n) => ({ maineffect: hit(round * 30 + hero * 3 + n) })) },
      xsenergyfinal: 40 + hero,
    })),
  },
}));
/**
 * `rounds` calls this while the module loads, above this place. That works because a function
 * declaration is hoisted; a `const` would not be ready yet. The numbers run from 0 to 509 without
 * repeating, so `finalhp` stays above zero: 600000 - 509 * 997 = 92527.
 */
function hit(n: number) {
  return {
    tmpid: n % 12,
    finalhp: 600_000 - n * 997,
    changehp: -1200 - n * 97,
    damagemask: n & 7,
    attackertmpid: (n * 5) % 12,
    ...(n % 3 === 0 && { statuschange: { changeInfo: [{ statusid: (1000 + n) * 100_000 + 1100 + (n % 12), statusplies: 1 }] } }),
  };
}

export default async function* ({ usual }: Bench): Rows {
  const codec = new Codec((await loadJson(messageFile)) as string[]);
  // The rounds are encoded and packed by themselves, then put as bytes into the outer record. All
  // of this is done before the timing, which covers only `decode`.
  const compressdata = zlibSync(codec.encode('pbFightRounds', { rounds }));
  const record = codec.encode('pbFightResult', { ver: 1, compressedrounds: { compressdata } });
  yield ['a fight record of 15 KB, read', usual(TIMES, () => codec.decode('pbFightResult', record)), 0.5];
}
