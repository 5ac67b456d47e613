// Tournaments on the stand-in server: who meets whom, how it ends, and what bets pay.
import type { Id, pbFightResult } from '#gen/net';
import { DAY, type Draft, type IdCount, midnight, set, sorted, tierAt, tiersOf } from '#kit';
import type { Me } from '#stand/feature';
import { fight } from '#stand/fight/Fight';
import { fights } from '#stand/fights';
import { mails } from '#stand/mails';
import { type Person, people, sideOf } from '#stand/people';
import { replays } from '#stand/replays';

export interface Stage {
  rounds: number;
  /** Who begin in a tree, from top to bottom; of those who only meet once there are two. */
  draw(cup: Cup, round: number): Tree[];
  /** All whom the player could meet are drawn anew for each round, and nobody is out. */
  open?: boolean;
}
export interface Rules {
  stages: readonly Stage[];
  /** Where they fight, and the kind of the records. */
  ins: number;
  kind: number;
  /** So many victories decide a match. */
  wins: number;
  /** Whose line-up of the player fights. */
  lineUp: number;
  /** Seconds of each phase of a round; matches are fought as the last one begins. */
  phases: readonly number[];
  /** Numbers of its matches begin here. */
  first?: number;
  /** What a victory brings, by stages. */
  points: readonly number[];
  /** When it comes next, or has come on that day; without that somebody else has it begin. */
  comes?(now: number): number;
}
export interface Tree {
  /** Where it belongs, as far as the tournament tells lists apart. */
  list?: number;
  players: readonly Id[];
  bouts: Bout[];
}
interface Game {
  winner: 0 | 1;
  record: Id;
  rounds: number;
}
export class Bout {
  /** It has been fought. */
  over = false;
  #games: Game[] | undefined;
  constructor(
    readonly cup: Cup,
    readonly id: number,
    readonly stage: number,
    readonly round: number,
    readonly players: readonly [Id, Id],
  ) {}
  get sides(): [Person, Person] {
    return [this.cup.person(this.players[0]), this.cup.person(this.players[1])];
  }
  /** They are fought when somebody wants to know. */
  get games() {
    return this.over ? (this.#games ??= this.cup.play(this)) : [];
  }
  get winner() {
    const [one, two] = [0, 1].map((side) => this.games.filter(({ winner }) => winner === side).length) as [number, number];
    return this.over ? (one > two ? 0 : 1) : undefined;
  }
  get won() {
    return this.players[this.winner ?? 0];
  }
  get lost() {
    return this.players[this.winner ? 0 : 1];
  }
}
/** The strongest first, so that they meet late: each tree gets one after the other. */
export function seeded(players: readonly Id[], trees: number): Tree[] {
  return Array.from({ length: trees }, (_, n) => ({ players: players.filter((__, at) => at % trees === n), bouts: [] }));
}

export class Cup {
  season = 1;
  /** None while it does not run. */
  stage = -1;
  round = 0;
  phase = 0;
  ends = 0;
  began = 0;
  /** When it begins by itself. */
  opens: number;
  /** By stages. */
  trees: Tree[][] = [];
  bouts: Bout[] = [];
  points = new Map<Id, number>();
  bets: { bout: Bout; side: number; stake: number; paid?: boolean }[] = [];
  coins = 0;
  #count = 0;
  /** Hears when it begins, when a round has been fought, and when all is over. */
  told: { began?(): void; fought?(bouts: readonly Bout[]): void; over?(): void } = {};
  constructor(
    readonly me: Me,
    readonly rules: Rules,
    readonly pool: () => readonly Person[],
  ) {
    this.opens = this.#comes(me.now);
  }

  #comes(now: number) {
    return this.rules.comes?.(now) ?? Number.POSITIVE_INFINITY;
  }
  get running() {
    this.#pass();
    return this.stage >= 0;
  }
  get #self() {
    return this.me.who.onlyId;
  }
  person(id: Id): Person {
    const all = this.me.of(people);
    return id === this.#self ? all.with(this.rules.lineUp) : all.find(id)!;
  }
  begin() {
    const { now } = this.me;
    set<Cup>(this, { stage: 0, round: 0, phase: 0, trees: [], bouts: [], bets: [], points: new Map(), began: now });
    this.opens = this.#comes(midnight(now, 1));
    this.#begins();
    this.told.began?.();
  }
  /** Time goes by itself. */
  #pass() {
    const { now } = this.me;
    if (now >= this.opens + DAY) this.opens = this.#comes(now); // nobody was there on its day
    if (this.stage < 0 && now >= this.opens) this.begin();
    while (this.stage >= 0 && this.me.now >= this.ends) this.next();
  }
  /** The next phase of the round, the next round, or the next stage. */
  next() {
    const { phases, stages } = this.rules;
    if (this.stage < 0) return this.begin();
    this.phase++;
    if (this.phase === phases.length - 1) this.#fight();
    if (this.phase < phases.length) return void (this.ends = this.me.now + phases[this.phase]!);
    this.phase = 0;
    this.round++;
    if (this.round === stages[this.stage]!.rounds) {
      this.round = 0;
      this.stage++;
    }
    if (this.stage < stages.length) return this.#begins();
    this.stage = -1;
    this.season++;
    this.told.over?.();
  }
  #begins() {
    const { stage, round } = this;
    const rules = this.rules.stages[stage]!;
    this.ends = this.me.now + this.rules.phases[0]!;
    if (!round || rules.open) this.trees[stage] = rules.draw(this, round);
    for (const tree of this.trees[stage]!) {
      const players = round && !rules.open ? tree.bouts.filter((bout) => bout.round === round - 1).map(({ won }) => won) : tree.players;
      for (let n = 0; n + 1 < players.length; n += 2) {
        const bout = new Bout(this, (this.rules.first ?? 0) + this.season * 10_000 + ++this.#count, stage, round, [
          players[n]!,
          players[n + 1]!,
        ]);
        tree.bouts.push(bout);
        this.bouts.push(bout);
      }
    }
  }
  /** Those of the present round. */
  get current() {
    return this.bouts.filter(({ stage, round }) => stage === this.stage && round === this.round);
  }
  get own() {
    return this.bouts.filter(({ players }) => players.includes(this.#self));
  }
  /** The one of the others that everybody talks about. */
  get favourite() {
    const strength = ({ sides: [one, two] }: Bout) => -one.power - two.power;
    return sorted(
      this.current.filter(({ players }) => !players.includes(this.#self)),
      strength,
    )[0];
  }
  find(id: Id) {
    return this.bouts.find((bout) => bout.id === Number(id));
  }
  #fight() {
    const { current } = this;
    for (const bout of current) bout.over = true;
    for (const bout of current) {
      const stage = this.rules.stages[this.stage]!;
      if (!stage.open || bout.players.includes(this.#self))
        this.points.set(bout.won, (this.points.get(bout.won) ?? 0) + (this.rules.points[this.stage] ?? 0));
    }
    this.told.fought?.(current);
  }
  play({ players, id }: Bout): Game[] {
    const { ins, kind, wins } = this.rules;
    const sides = players.map((player) => sideOf(this.person(player)));
    const forced = this.me.of(fights).won;
    const own = players.indexOf(this.#self);
    const games: Game[] = [];
    while ([0, 1].every((side) => games.filter(({ winner }) => winner === side).length < wins)) {
      const record: Draft<pbFightResult> = fight(sides[0]!, sides[1]!, {
        ins,
        seed: id + games.length,
        rounds: 15,
        won: own < 0 || forced === undefined ? undefined : forced === (own === 0),
      });
      games.push({ winner: record.win ? 0 : 1, record: this.me.of(replays).keep(kind, record), rounds: record.newroundsize ?? 0 });
    }
    return games;
  }
  /** Whether the player has not been beaten yet. */
  get joins() {
    const last = this.own.at(-1);
    return this.stage <= 0 || (last?.stage === this.stage && (last.round === this.round || last.won === this.#self));
  }
  ranked() {
    return sorted(
      this.pool().map((person) => ({ person, points: (this.points.get(person.onlyId) ?? 0) + person.some(77, 60) })),
      ({ points }) => -points,
    );
  }
  /** Sends the player what his place has won, by rows that tell the last place of each prize. */
  reward(name: string, prizes: readonly { rank: number; index: number; rwd: readonly IdCount[] }[]) {
    const place = this.ranked().findIndex(({ person }) => person.onlyId === this.#self) + 1;
    const tiers = tiersOf(sorted(prizes, ({ rank }) => rank).map(({ index, rwd: rwds }) => ({ rank: index, rwds })));
    const won = this.own.length ? tierAt(tiers, place) : undefined;
    if (won) this.me.of(mails).send(`${name}奖励`, `恭喜您在本届${name}中获得第${place}名！`, won.rwds);
  }
  /** The strongest of all, among them the player if he has won more than he has lost. */
  best(count: number) {
    const self = this.#self;
    const won = 2 * this.own.filter((bout) => bout.won === self).length > this.own.length;
    const others = sorted(
      this.pool().filter(({ onlyId }) => onlyId !== self),
      ({ power }) => -power,
    ).map(({ onlyId }) => onlyId);
    return won ? [...others.slice(0, count - 1), self] : others.slice(0, count);
  }
  /** Everybody meets somebody of his own strength, the player another one each time. */
  pairs(round: number): Tree[] {
    const { power, onlyId } = this.person(this.#self);
    const others = sorted(
      this.pool().filter((one) => one.onlyId !== onlyId),
      (one) => one.power,
    );
    const near = Math.max(0, others.findIndex((one) => one.power > power) - 1 - round);
    const [rival] = others.splice(near, 1);
    const players = [onlyId, rival!.onlyId, ...others.map((one) => one.onlyId)];
    return Array.from({ length: Math.floor(players.length / 2) }, (_, n) => ({ players: players.slice(2 * n, 2 * n + 2), bouts: [] }));
  }

  /** Coins on a side; refuses with a number. */
  bet(bout: Bout | undefined, side: number, stake: number, most: number) {
    if (!bout || bout.over) return 3;
    if (stake <= 0 || stake > this.coins) return 1;
    if (stake > most) return 2;
    if (this.bets.some((one) => one.bout === bout)) return 6;
    this.coins -= stake;
    this.bets.push({ bout, side, stake });
    return 0;
  }
  /** Pays what was won, in ten-thousandths of the stake. */
  settle(rate: number) {
    for (const bet of this.bets) {
      if (bet.paid || !bet.bout.over) continue;
      bet.paid = true;
      if (bet.bout.winner === bet.side) this.coins += Math.floor((bet.stake * rate) / 10_000);
    }
  }
  popularity(bout: Bout): [number, number] {
    const own = this.bets.find((bet) => bet.bout === bout);
    const crowd = (side: 0 | 1) => bout.sides[side].some(bout.id, 300) + (own?.side === side ? own.stake : 0);
    return [crowd(0), crowd(1)];
  }
}
