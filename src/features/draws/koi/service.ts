// The draw of the koi is held by a service of its own, for all servers: what it tells of the rounds.
import { device, GameArguments, GlobalData, LoginDefine, TryProcJson } from '#kit';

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
async function ask(script: string): Promise<unknown> {
  const data = JSON.stringify({
    appid: LoginDefine.s_TheAppID,
    guid: String(GlobalData.Only64ID),
    svrid: LoginDefine.srvCfg?.id,
    name: GlobalData.name,
  });
  return TryProcJson(await device.request(`${GameArguments.dataHost}getInfo/${script}`, { data, post: true, json: true }));
}
const whole = (value: unknown) => Math.floor(Number(value)) || 0;

export async function askRound(): Promise<Round> {
  const [told] = [await ask('AllKoiFishLayerRet.php')].flat();
  const { layer, sumval, val } = Object(told);
  return { layer: whole(layer), sumval: whole(sumval), val: whole(val) };
}
/** By rounds, the first one is 1. */
export async function askWinners(): Promise<ReadonlyMap<number, readonly Winner[]>> {
  const told = Object.entries(Object(await ask('AllkoiFishRet.php')));
  return new Map(
    told.map(([round, winners]) => [
      Number(round),
      [winners].flat().map((one) => {
        const { name, head, headFrame } = Object(one);
        return { name: String(name ?? ''), head: whole(head), headFrame: whole(headFrame) };
      }),
    ]),
  );
}
