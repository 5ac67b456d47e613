// The draw of the koi is held by a service of its own, for all servers: what it tells of the rounds.
import { type As, answerOf, askService, asNumber, asText, GameArguments, GlobalData, LoginDefine, listOf } from '#kit';

/** The round that runs, how many packs everybody bought in it, and how many of those the player. */
export interface Round {
  layer: number;
  sumval: number;
  val: number;
}
export interface Winner {
  name: string;
  head: number;
  headFrame: number;
}
function query<T>(script: string, as: As<T>) {
  const data = JSON.stringify({
    appid: LoginDefine.s_TheAppID,
    guid: String(GlobalData.Only64ID),
    svrid: LoginDefine.srvCfg?.id,
    name: GlobalData.name,
  });
  return askService(`${GameArguments.dataHost}getInfo/${script}`, { data, post: true, json: true }, as);
}
const round = answerOf({ layer: asNumber, sumval: asNumber, val: asNumber }, 'layer');
const winners = listOf(answerOf({ name: asText, head: asNumber, headFrame: asNumber }));

export const askRound = (): Promise<Round> => query('AllKoiFishLayerRet.php', (told) => round([told].flat()[0]));
/** By rounds, the first one is 1. */
export const askWinners = (): Promise<ReadonlyMap<number, readonly Winner[]>> =>
  query(
    'AllkoiFishRet.php',
    (told) => new Map(Object.entries(Object(told)).flatMap(([n, those]) => (Number(n) ? [[Number(n), winners(those)] as const] : []))),
  );
