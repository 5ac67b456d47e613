// What is asked about the tournament of all servers, and its matches as they are told.
import type {
  CmdOut,
  pbFightBriefingPlayer,
  stCrsChampionBriefing,
  stCrsChampionGroupInfo,
  stCrsChampionLog,
  stCrsChampionSideCamp,
  stCrsChampionSideInfo,
} from '#gen/net';
import { askOnce, Cmd, EntityCard, GlobalData, GlobalRef, LT, send, type TextName, TypeOfFight } from '#kit';
import { type Fighter, type Hero, type LineUp, type Match, nameOf, placed, robotOfAll, type Side, titleOf, winnerOf } from './Match.ts';

/** By the number of the query. */
export const Ask = { main: 1, records: 2, bets: 3, rank: 4, best: 5, group: 6, own: 7, guess: 8, match: 9 } as const;
export const ask = (nType: number, more: Partial<CmdOut['31.95']> = {}) => send(Cmd.crossChampion, { nType, ...more });
/** For a finger. */
export const wants = (nType: number, more: Partial<CmdOut['31.95']> = {}) => askOnce(Cmd.crossChampion, { nType, ...more });

const STAGES: Readonly<Record<number, TextName>> = { 1: '海选赛', 2: '64强赛', 3: '8强赛' };
export function stageName(stage: number) {
  const name = STAGES[stage];
  return name ? LT(name) : '';
}
/** Some messages have less room for the number of a pairing. */
export const shortId = (id: Match['id'] = 0) => Number(BigInt.asIntN(32, BigInt(id)));
const isMe = (id: unknown) => id === GlobalData.Only64ID;

export const watch = (record: Match['id'], statistics: boolean) =>
  GlobalRef.s_Video[statistics ? 'statistics' : 'replay'](TypeOfFight.TF_KUAFUJINGJI, record);
const gamesOf = (record: Match['id'], winner: Side | undefined) => (record && winner !== undefined ? [{ record, winner }] : []);

/** By the places of the heroes, or in the order of their shape where nobody has one. */
function lineUpOf({ fightobjs, zhenxingindex }: pbFightBriefingPlayer): LineUp {
  if (!fightobjs.some(({ fightpos }) => fightpos))
    return placed(
      fightobjs.map(({ cardid: id, cardlev: lev }) => ({ id, lev })),
      zhenxingindex,
    );
  const heroes: Hero[] = [];
  for (const { cardid, cardlev, fightpos } of fightobjs) if (cardid) heroes[fightpos] = new EntityCard({ cardid, cardlev });
  return heroes;
}
function campOf(camp: stCrsChampionSideCamp | null): Fighter | undefined {
  const { playerinfo: player, robot } = camp ?? {};
  if (!player) return undefined;
  if (robot) return robotOfAll(player.onlyid);
  return {
    name: nameOf(player.name),
    mine: isMe(player.onlyid),
    head: player.headid,
    frame: player.headframeid,
    level: player.level,
    power: player.fightscore,
    heroes: lineUpOf(player),
  };
}
function sideOf(side: stCrsChampionSideInfo | null): Fighter | undefined {
  if (!side) return undefined;
  if (side.robot) return robotOfAll(side.ullOnlyId);
  return { name: nameOf(side.name), mine: isMe(side.ullOnlyId), head: side.headId, frame: side.headframeid, level: side.lev };
}
/** A pairing with all that is known of both sides. */
export function pairingOf(pairing: stCrsChampionBriefing, winside: number, rounds = 0, most = 0): Match {
  const { battleTmpId: id, fightId, stage, round, leftPlayer, rightPlayer } = pairing;
  const winner = winnerOf(winside);
  return {
    id,
    title: titleOf(stageName(stage), round),
    winner,
    games: gamesOf(fightId, winner),
    watch,
    sides: [campOf(leftPlayer), campOf(rightPlayer)],
    rounds: rounds ? `${rounds}/${most}` : undefined,
  };
}
/** A line of a list, or of a tree. */
export function loggedOf(log: stCrsChampionGroupInfo & Partial<stCrsChampionLog>): Match {
  const { battleTmpId: id, stage = 0, round = 0, fightId = 0, leftSide, rightSide } = log;
  const winner = winnerOf(log.winside);
  return {
    id,
    title: titleOf(stageName(stage), round),
    winner,
    games: gamesOf(fightId, winner),
    watch,
    sides: [sideOf(leftSide), sideOf(rightSide)],
  };
}
