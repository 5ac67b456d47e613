// Lords on the stand-in server, as they come.
import type { pbSingleGodWeapon } from '#gen/net';
import type { Draft } from '../src/net/net.ts';

/** Each rank brings one of three techs. */
export const techId = (lord: number, rank: number, pos = 0) => lord + 100 * rank + pos;
/** One skill of each of his first ranks, others for each number. */
export const castOrder = (lord: number, from = 0) => [1, 2, 3, 4].map((rank) => techId(lord, rank, (rank + from) % 3));
export const newLord = (index: number, task = 0): Draft<pbSingleGodWeapon> => ({
  index,
  onlyid: 2n ** 56n + BigInt(index),
  task,
  lev: 1,
  gradelev: 1,
  rideinfo: { lev: 1 },
  selectedskills: [techId(index, 1)],
  subgradestatus: [1],
  castorder: [techId(index, 1)],
  techpointtotal: 3,
  techpointused: 1,
});
