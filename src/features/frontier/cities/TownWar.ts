// The war of the towns as one message tells it: who stands where, whom that allows to attack whom, and how the guilds do.
import { globals } from '#gen/globals';
import type { Id, pbTCCityInfo, pbTCClanInfo, pbTCFightZone, pbTCPlayerInfo } from '#gen/net';
import { Tbl2CityTown, TblInsMon } from '#gen/tables';
import { CretKind, GlobalData, GlobalID, row, ShowPower, sorted } from '#kit';

export const MAIN_TOWN = 1009;
/** Global value: what a player can do before he has to rest. */
export const MOST_MOVES = 770;
/** Homes of the guilds: they are never attacked. */
const HOME = 1;
const NO_CAMP = 4;
const COLOURS = ['#52c88a', '#eb5253', '#6097cc', '#ae72eb'];
/** A town that belongs to nobody has no colour of its own. */
export const campColour = (camp = NO_CAMP) => COLOURS[camp] ?? '';

export interface Target {
  town: Tbl2CityTown;
  camp: number | undefined;
  /** Nobody, where a boss guards the town. */
  player?: pbTCPlayerInfo;
  /** The boss, and what there is left of him, in percent. */
  boss?: string;
  left: number;
}
const percentOf = ({ bosshpnow, bosshpmax }: pbTCCityInfo) => Math.ceil((100 * bosshpnow) / (bosshpmax || 1));
/** Of those who may guard a town, the last one whose day has come. */
function bossOf(town: Tbl2CityTown) {
  const [group = 0] = town.Boss.filter(([, , day = 0]) => day <= GlobalData.SvrOpenDay).at(-1) ?? [];
  return CretKind.GetCardOrMonLoaderBase(row(TblInsMon, group)?.monInfo[0]?.id ?? 0)?.name ?? '守城首领';
}

export class TownWar {
  /** By the guilds: each has the home that it holds. */
  readonly #camps: ReadonlyMap<Id, number>;
  readonly towns: readonly pbTCCityInfo[];
  readonly guilds: readonly pbTCClanInfo[];
  readonly players: readonly pbTCPlayerInfo[];
  /** At first guilds fight the bosses of the towns, then each other. */
  readonly againstBosses: boolean;
  /** The main town cannot be attacked before that. */
  readonly protectedUntil: number;

  constructor(
    readonly me: Id,
    { fightstep = 0, citys = [], clans = [], mainprotectendtick = 0 }: Partial<pbTCFightZone>,
  ) {
    this.towns = citys;
    this.guilds = clans;
    this.players = citys.flatMap(({ players }) => players);
    this.againstBosses = fightstep === 0;
    this.protectedUntil = mainprotectendtick;
    this.#camps = new Map(citys.slice(0, 4).map(({ belongclan }, camp) => [belongclan, camp]));
  }
  /** Undefined for a guild that holds no home. */
  campOf({ belongclan, belongcamp }: pbTCCityInfo) {
    return belongclan && belongcamp === NO_CAMP ? this.#camps.get(belongclan) : belongcamp;
  }
  town(id: number) {
    return this.towns.find(({ cityid }) => cityid === id);
  }
  guild(id: Id) {
    return this.guilds.find(({ clanid }) => clanid === id);
  }
  get own() {
    return this.players.find(({ onlyid }) => onlyid === this.me);
  }
  /** Where the player stands. */
  get place() {
    return this.towns.find(({ players }) => players.some(({ onlyid }) => onlyid === this.me));
  }
  /** Whom the player can attack from where he stands. */
  get targets(): Target[] {
    const from = row(Tbl2CityTown, { id: this.place?.cityid ?? 0 });
    const next = (this.againstBosses ? from?.adjoinTown1 : from?.adjoinTown2) ?? [];
    const found = next.flatMap((id) => {
      const state = this.town(id);
      const town = state && row(Tbl2CityTown, { id });
      return state && town && town.type !== HOME ? [{ state, town, camp: this.campOf(state) }] : [];
    });
    return [
      ...found.flatMap(({ state, town, camp }) =>
        this.againstBosses && !state.belongclan && state.bosshpnow ? [{ town, camp, boss: bossOf(town), left: percentOf(state) }] : [],
      ),
      ...found.flatMap(({ state, town, camp }) =>
        state.belongclan
          ? state.players.filter(({ clanid }) => clanid !== this.own?.clanid).map((player) => ({ town, camp, player, left: 0 }))
          : [],
      ),
    ];
  }
  /** Who holds a town: the players who stand there, or its boss. */
  defenders(state: pbTCCityInfo): { name: string; value: string }[] {
    const town = row(Tbl2CityTown, { id: state.cityid });
    const bosses = town && !state.belongclan && state.bosshpnow ? [{ name: bossOf(town), value: `${percentOf(state)}%` }] : [];
    return [...bosses, ...state.players.map(({ pname: name, fightscore }) => ({ name, value: ShowPower(fightscore) }))];
  }
  /** How the guilds do in this part of the war: their shares of all damage, or how long they have held towns. */
  get standing() {
    const total = this.guilds.reduce((sum, { totdmg }) => sum + totdmg, 0);
    const rows = this.guilds.map(({ clanname: name, totdmg, occupydelta: held }) => ({
      name,
      held,
      share: total ? Math.round((1000 * totdmg) / total) / 10 : 0,
      damage: this.againstBosses,
    }));
    return sorted(rows, ({ share, held }) => -(this.againstBosses ? share : held)).map((entry, n) => ({ ...entry, rank: n + 1 }));
  }
  /** By their points, then by how long they have held towns. */
  get guildRanks() {
    const points = (id: Id) => this.players.reduce((sum, { clanid, point }) => (clanid === id ? sum + point : sum), 0);
    const all = this.guilds.map(({ clanid, clanname: name, occupydelta: held, totpoints }) => ({
      clanid,
      name,
      held,
      score: points(clanid) || totpoints,
    }));
    return sorted(
      all,
      ({ score }) => -score,
      ({ held }) => -held,
    );
  }
  /** The player's guild only. */
  get memberRanks() {
    return sorted(
      this.players.filter(({ clanid, point }) => clanid === this.own?.clanid && point > 0),
      ({ point }) => -point,
    );
  }
}
/** How strong somebody may be, that the player has a chance. */
export const beatable = (score: number) => (GlobalID.limit(globals.strongerFoe) / 10_000) * GlobalData.GetFScore() >= score;
