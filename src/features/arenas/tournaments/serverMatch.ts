// The stages of the tournament of the player's own server, and its matches as far as a message tells them.
import type { pbCLPlayerRec, pbClBetFightInfo, pbClVersusInfo, pbIntPair } from '#gen/net';
import { TblIns } from '#gen/tables';
import { GlobalData, GlobalRef, InsMapType, LT, PlatformInterface, row, type TextName } from '#kit';
import { type Fighter, type Match, placed, robotOfServer, titleOf, winnerOf } from './Match.ts';

/**
 * Found by a stage that counts from 0; one outside the list gives an empty name.
 */
const STAGES: readonly TextName[] = ['海选赛', '32强赛', '4强赛'];
export function stageName(stage: number) {
  const name = STAGES[stage];
  return name ? LT(name) : '';
}
/** Everybody here is of the same server, and need not name it. */
const nameOf = (name: string) => PlatformInterface.getMe().unSrvName(GlobalRef.s_SomeMgr.ToPlatName(name));
/**
 * Looked up each time it is asked for, and 0 if the table has no row of this kind.
 */
const maxRound = () => row(TblIns, { mapActType: InsMapType.IMT_GuanJunSai })?.maxRound ?? 0;

/**
 * A robot that `robotOfServer` knows comes first and keeps its own data, except that a name in the
 * message replaces its name. Otherwise a name is enough to build a player from the cards and the
 * shape. With neither the side stays undefined.
 */
function sideOf(name = '', bot = 0, cards: readonly pbIntPair[] = [], shape = 0, more: Partial<Fighter> = {}): Fighter | undefined {
  const robot = bot ? robotOfServer(bot) : undefined;
  if (robot) return { ...robot, name: nameOf(name || robot.name) };
  const heroes = cards.map(({ first: id, second: lev }) => ({ id, lev }));
  // The message's name is compared as it came, before `nameOf` changes it for display. `more` is
  // spread first, so it cannot replace the fields set here.
  return name ? { ...more, name: nameOf(name), mine: name === GlobalData.name, heroes: placed(heroes, shape) } : undefined;
}
/**
 * Lets three kinds of message go through the same code: all may be missing but the number and the
 * winner.
 */
type Versus = Omit<Partial<pbClVersusInfo & pbCLPlayerRec & pbClBetFightInfo>, 'fightid' | 'winside'> &
  Pick<pbClVersusInfo, 'fightid' | 'winside'>;
/** A match may have no number before it is fought. */
export const isSame = (one: Versus, other: Versus) =>
  one.round === other.round &&
  one.attackername === other.attackername &&
  one.enemyname === other.enemyname &&
  (!one.fightid || !other.fightid || one.fightid === other.fightid);
/**
 * Rounds count from 0 and titles from 1, so round 0 is told as 1. A caller may give the round
 * itself in place of the message's.
 */
export function matchOf(v: Versus, stage: number, round = v.round ?? 0): Match {
  // While this is undefined `games` stays empty, even if the match has a number already.
  const winner = winnerOf(v.winside);
  return {
    id: v.fightid,
    title: titleOf(stageName(stage), round + 1),
    winner,
    sides: [
      sideOf(v.attackername, v.attackBotId, v.attackercard, v.attackerzhenfatype, {
        head: v.attackerHeadId,
        frame: v.attackerheadframe ?? 0,
        level: v.attackerlevel ?? 0,
        power: v.attackerfightscore ?? 0,
      }),
      sideOf(v.enemyname, v.enemyBotId, v.enemycard, v.enemyzhenfatype, {
        head: v.enemyHeadId,
        frame: v.enemyheadframe ?? 0,
        level: v.enemylevel ?? 0,
        power: v.enemyfightscore ?? 0,
      }),
    ],
    games: winner !== undefined && v.fightid ? [{ record: v.fightid, winner }] : [],
    rounds: v.roundnum ? `${v.roundnum}/${maxRound()}` : undefined,
    // The manager is looked up when somebody watches, not when the match is built.
    watch: (fight, statistics) => GlobalRef.s_GJSMgr.watch(fight, statistics),
  };
}
