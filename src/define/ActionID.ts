// What buildings, quests, ways to items and links lead to, by number; `GameAction` goes there.
import { FunctionID } from './FunctionID.ts';

/** Functions that the home screen or a price leads to. */
const OWN: Readonly<Record<number, number>> = {
  [FunctionID.FID_Chouka]: 4,
  [FunctionID.FID_RKZhaoHuan]: 4,
  [FunctionID.FID_JingjiChang]: 6,
  [FunctionID.FID_RKRace]: 6,
  [FunctionID.FID_Shilianta]: 7,
  [FunctionID.FID_RKShilianta]: 7,
  [FunctionID.FID_Com]: 14,
  [FunctionID.FID_YuanZheng]: 47,
  [FunctionID.FID_Xuyuan]: 74,
  [FunctionID.FID_RKXuanyuan]: 74,
  [FunctionID.FID_RKGongdian]: 83,
  [FunctionID.FID_RKCS]: 84,
  [FunctionID.FID_Shangdian]: 118,
  [FunctionID.FID_Xiulian]: 143,
  [FunctionID.FID_Bossrukou]: 147,
  [FunctionID.FID_QXZL]: 156,
  [FunctionID.FID_WGOD]: 157,
};
/** All others have a number that follows from their own; a table that numbers them otherwise names the function. */
// ~ actions of the tables: 2 is the campaign, 3 the heroes, 5 the line-up; from 1001 on each is a function with 1000 added
export const actionOf = (fun: number) => OWN[fun] ?? 1000 + fun;
const ofFunctions = Object.fromEntries(Object.entries(FunctionID).map(([name, fun]) => [name, actionOf(fun)]));

const FIXED = {
  /** These get what a link names: a shared fight, a word, a player of this server or of another. */
  SharedFight: 1,
  Player: 81,
  FarPlayer: 82,
  LadderFight: 90,
  /** The friendly fight that was answered last. */
  FriendlyFight: 100,
  SharedHero: 101,
  Invitation: 198,
  /** In the city of all servers. */
  FarRanks: 33,
  FarBoss: 88,
  FarWorship: 132,
  WarGod: 133,
} as const;
/** Links and buildings run these by their numbers, whatever a table calls by the same ones. */
export const fixed: ReadonlySet<number> = new Set(Object.values(FIXED));

export const ActionID = {
  ...(ofFunctions as { readonly [N in keyof typeof FunctionID]: number }),
  ...FIXED,
  /** Where the heroes fight by themselves; who they are; how they stand. */
  Campaign: 2,
  Heroes: 3,
  LineUp: 5,
  Recharge: 108,
  /** Beyond all ways that a table has: somebody's season, and flowers for other players. */
  SharedSeason: 2001,
  Flowers: 2002,
} as const;
