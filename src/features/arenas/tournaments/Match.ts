// What the matches of all tournaments have in common, however their messages tell them.
import type { Id, pbDisPlayFormationSingle } from '#gen/net';
import { TplFmtShape } from '#gen/tables';
import {
  arenaRobot,
  EntityCard,
  GlobalRef,
  type IdCount,
  LT,
  ladderRobot,
  logger,
  PlatformInterface,
  robotHead,
  row,
  ToChinaNum,
} from '#kit';
import { robotHeroes } from '../robots.ts';

/** The first is on the left. */
export type Side = 0 | 1;
export const SIDES = [0, 1] as const;
/** Whoever takes part: a player, or a robot in the place of one who is missing. */
export interface Fighter {
  readonly name: string;
  /** It is the player himself. */
  readonly mine?: boolean;
  /** A look by its number, or the picture of a robot; some lists have none. */
  readonly head?: number | string | undefined;
  readonly frame?: number;
  readonly level?: number;
  readonly power?: number;
  readonly heroes?: LineUp;
}
/** Whoever is told exactly comes with all that is known of him. */
export type Hero = EntityCard & { readonly display?: pbDisPlayFormationSingle };
/** Of tournaments between servers: fighters come from anywhere, and their names tell where from. */
export const nameOf = (name: string) => PlatformInterface.getMe().fakeSrvName(GlobalRef.s_SomeMgr.ToPlatName(name));
/** By place, with holes. */
export type LineUp = readonly (Hero | undefined)[];
/** A fight of a match, which can be watched again. */
export interface Game {
  readonly record: Id;
  /** Not told of the matches that the player has bet on. */
  readonly winner?: Side | undefined;
}
export interface Match {
  readonly id: Id;
  /** "32强赛 第2轮" */
  readonly title: string;
  /** Where it stands in the tree of its group, from 0: those of the first round come first. */
  readonly place?: number;
  /** A place may still be empty. */
  readonly sides: readonly [Fighter | undefined, Fighter | undefined];
  /** None until it is decided. */
  readonly winner?: Side | undefined;
  /** Those that have been fought, in their order. */
  readonly games: readonly Game[];
  /** How long the fight was, as "7/20". */
  readonly rounds?: string | undefined;
  /** The kind of the records, where a match has several fights: how long each was stands in them alone. */
  readonly kind?: number;
  /** Shows a fight of it again, or its statistics. */
  watch(record: Id, statistics: boolean): void;
}
/** Servers say 2 of a match that is not decided. */
export const winnerOf = (side: number): Side | undefined => SIDES.find((one) => one === side);
/** `round` counts from 1. */
export const titleOf = (stage: string, round: number) => `${stage} ${LT('第#100297')}${ToChinaNum(Math.max(1, round))}${LT('轮#100367')}`;

interface Robot {
  readonly name: string;
  readonly lev: number;
  readonly card: readonly IdCount[];
}
function robotOf(tpl: Robot | undefined, bot: Id, head = '', power = 0): Fighter {
  if (!tpl) logger.error(`no robot ${bot}`);
  return { name: tpl?.name ?? '', head, frame: 0, level: tpl?.lev ?? 0, power, heroes: robotHeroes(tpl?.card ?? []) };
}
/** Robots of the player's own server, and of all servers together. */
export function robotOfServer(bot: number) {
  const tpl = arenaRobot(bot);
  return robotOf(tpl, bot, tpl && robotHead(tpl), tpl?.fightscore);
}
export function robotOfAll(bot: Id) {
  const tpl = ladderRobot(Number(bot));
  return robotOf(tpl, bot, tpl && robotHead(tpl), tpl?.cp);
}
const SIX = 6;
/** Six heroes come in the order of the shape in which they stand, more of them by their places. */
export function placed(cards: readonly { id: number; lev: number }[], shape = 0): LineUp {
  const places = cards.length === SIX ? row(TplFmtShape, shape || 1)?.fmts : undefined;
  const heroes: Hero[] = [];
  for (const [n, { id, lev }] of cards.entries()) if (id) heroes[places?.[n] ?? n] = new EntityCard({ cardid: id, cardlev: lev });
  return heroes;
}
