// Fights any two line-ups, and writes down what happens as the client replays it.
import type { pbFightResult, pbFightSideInfo, pbSingleRound, pbStatusEffect } from '#gen/net';
import { TplRelicSkill } from '#gen/tables';
import type { Draft } from '../../src/net/net.ts';
import { row } from '../../src/tables/rows.ts';
import { castOrder } from '../lords.ts';
import '../rows/lords.ts';
import { AGAIN, AVENGES, LORD_COST, OTHERS, S } from '../rows/arts.ts';
import { cardOf, FULL, laneOf, type Place, rowOf, type Skill, type Unit, unitOf } from './army.ts';
import { Blows } from './Blows.ts';
import { Dice } from './Dice.ts';
import { ACTION, type Action, actor, CHANGE, energyCode, skillCode } from './record.ts';
import { put, suffer, told } from './statuses.ts';

export interface Side {
  places: readonly Place[];
  /** Each comes in when whoever has his place has fallen; no two have the same job. */
  backups?: readonly Place[];
  /** A lord casts now and then; 0 for none. */
  lord?: number;
  /** How far his mount has grown; 0 for one who goes on foot. */
  ride?: number | undefined;
  /** The skills that he has chosen, in their order. */
  order?: readonly number[] | undefined;
  info?: Draft<pbFightSideInfo>;
}
export interface Terms {
  ins: number;
  /** The same number, the same fight. */
  seed?: number;
  rounds?: number;
  /** Who is to win. */
  won?: boolean | undefined;
  /** It counts as won whatever is left of the others, as against a boss whom many fight. */
  anyway?: boolean | undefined;
  /** How many times as hard his side hits. */
  raised?: number | undefined;
  /** Learns how the fight has left everybody, whoever wins. */
  after?: ((traces: Traces) => void) | undefined;
}
/** All who came, in their order and with the health that they have left: the same places can fight again. */
export interface Traces {
  own: Left[];
  foes: Left[];
  /** All that the foes have lost, also what was healed. */
  damage: number;
}
interface Left extends Place {
  hp: number;
  max: number;
}
/** Energy that a hero gets each round. */
const EACH_ROUND = 3000;
/** Strength of a lord. */
const TILI = { first: 40, each: 25, most: 100 };
/** Ids of the right side begin here. */
const RIGHT = 40;

interface Lord {
  id: number;
  left: boolean;
  lord: number;
  ride: number;
  level: number;
  order: readonly number[];
  /** His side's strength for what he casts. */
  tili: number;
  cast: number;
}
const other = (id: number): Skill => ({ id, ...OTHERS[id]! });

const living = ({ hp }: Place) => hp !== 0;
/** If somebody is to win, the others grow weaker until he does. A side that sends nobody cannot. */
export function fight(left: Side, right: Side, terms: Terms): Draft<pbFightResult> {
  const { anyway = false, seed = 1 } = terms;
  const won = anyway ? undefined : terms.won;
  for (let n = 0; ; n++) {
    const favour = won === undefined ? 1 : 1.6 ** (won ? n : -n);
    const one = new Fight([left, right], { ...terms, seed: seed + n }, favour);
    const record = one.run();
    if (won !== undefined && record.win !== won && left.places.some(living) && right.places.some(living)) continue;
    terms.after?.(one.traces());
    return anyway ? { ...record, win: true } : record;
  }
}

class Fight {
  readonly units: Unit[];
  readonly #lords: Lord[];
  readonly #dice: Dice;
  #actions: Action[] = [];
  /** The last action that no other has set off. */
  #leading: Action = {};

  constructor(
    readonly sides: readonly [Side, Side],
    readonly terms: Terms,
    favour: number,
  ) {
    this.#dice = new Dice(terms.seed ?? 1);
    this.units = sides.flatMap(({ places, backups = [] }, side) =>
      [...places, ...backups].map((place, n) => ({ ...unitOf(place, 1 + n + RIGHT * side, !side), backup: n >= places.length })),
    );
    for (const left of [true, false]) {
      const assist = this.#waiting(left);
      if (assist && !this.#alive(left).length) assist.pos = 0; // all whom he was to help have fallen in earlier fights
    }
    this.#lords = sides.flatMap(({ lord, ride = 0, places, order = castOrder(lord ?? 0) }, side) =>
      lord ? [{ id: RIGHT * (side + 1) - 1, left: !side, lord, ride, level: places[0]?.level ?? 1, order, tili: TILI.first, cast: 0 }] : [],
    );
    for (const unit of this.units) {
      const born = [unit.pos % 2 ? S.thorns : S.steadfast, S.undying, 0, S.untouched][unit.job];
      unit.attack *= unit.left ? favour * (terms.raised ?? 1) : 1 / favour;
      if (born && unit.energetic && unit.pos < 10 && this.#dice.chance(unit.job ? 40 : 100)) put(unit, born);
    }
  }
  run(): Draft<pbFightResult> {
    const came = this.units.filter((u) => u.came); // who has fallen in an earlier fight stays away
    const carobjs = [...came.filter((u) => !u.backup).map(cardOf), ...this.#lords.map(lordCard)];
    const backobjs = came.filter((u) => u.backup).map(cardOf);
    const rounds: Draft<pbSingleRound>[] = [];
    const { ins: insid, rounds: most = 20 } = this.terms;
    const [leftside = null, rightside = null] = this.sides.map((side) => side.info);
    while (rounds.length < most && this.#alive(true).length && this.#alive(false).length) rounds.push(this.#round(rounds.length + 1));
    const win = !this.#alive(false).length;
    return { ver: 1, win, insid, carobjs, backobjs, newrounds: { rounds }, newroundsize: rounds.length, leftside, rightside };
  }

  traces(): Traces {
    const side = (own: boolean) => this.units.filter((u) => u.left === own);
    const left = ({ place, hp, max }: Unit): Left => ({ ...place, hp, max });
    return { own: side(true).map(left), foes: side(false).map(left), damage: side(false).reduce((sum, u) => sum + u.lost, 0) };
  }

  #round(roundindex: number): Draft<pbSingleRound> {
    const living = this.units.filter(fights);
    const order = living.toSorted((a, b) => b.speed - a.speed || a.id - b.id);
    const xsenergychanges = living.flatMap((unit) => {
      if (!unit.energetic) return [];
      unit.energy = Math.min(FULL, unit.energy + EACH_ROUND);
      return { finalval: energyCode(unit.energy, unit.id) };
    });
    const [lefttili, righttili] = [this.#tili(true), this.#tili(false)];
    const statuseffects = living.flatMap((unit) => this.#begin(unit, roundindex));
    this.#actions = [];
    for (const lord of this.#lords) this.#command(lord);
    for (const unit of order)
      if (unit.energy >= FULL && ready(unit)) {
        unit.energy = 0;
        this.#cast(unit, unit.great, ACTION.spell);
      }
    for (const unit of order) if (ready(unit)) this.#cast(unit, (roundindex + unit.pos) % 3 ? unit.basic : unit.small, ACTION.normal);
    for (const lord of this.#lords) lord.tili = Math.min(TILI.most, lord.tili + TILI.each);
    return { roundindex, lefttili, righttili, xsenergychanges, statuseffects, allaction: { actions: this.#actions } };
  }
  /** What its statuses do to a unit when a round begins, and what that sets off. */
  #begin(unit: Unit, round: number): Draft<pbStatusEffect>[] {
    if (!fights(unit)) return [];
    const poised = unit.states.has(S.poised);
    const changeInfo = round === 1 ? opening(unit) : suffer(unit);
    this.#actions = [];
    if (!unit.hp) this.#replace(unit);
    else if (poised && ready(unit)) this.#cast(unit, unit.basic, ACTION.normal);
    return changeInfo.length ? [{ tmpid: unit.id, selfstatuschange: { changeInfo }, statusactions: { actions: this.#actions } }] : [];
  }
  /** The lord's skills take turns, when his side has the strength. */
  #command(lord: Lord) {
    const [friend] = this.#alive(lord.left);
    const chosen = lord.order.flatMap((id) => row(TplRelicSkill, { id })?.skillInfo[0] ?? []);
    const skill = chosen[lord.cast % chosen.length];
    if (!friend || !skill || lord.tili < LORD_COST) return;
    lord.tili -= LORD_COST;
    lord.cast++;
    const attack = this.#alive(lord.left).reduce((sum, unit, _, all) => sum + unit.attack / all.length, 0);
    this.#cast({ ...friend, id: lord.id, attack, pos: -1, energy: 0, states: new Map() }, other(skill), ACTION.before);
  }

  #cast(unit: Unit, skill: Skill, type: number) {
    const reached = this.#reached(unit, skill);
    if (!reached.length) return;
    const blows = new Blows(unit, skill, this.#dice, (left) => this.#alive(left));
    const targets = reached.flatMap((target) => (skill.heals ? blows.heal(target) : blows.strike(target)));
    const changeInfo = skill.own && this.#dice.chance(skill.own[1]) ? put(unit, skill.own[0]) : [];
    const action: Action = {
      tmpid: actor(unit.id, type),
      castskills: { skillid: skillCode(skill.id, 1), targets },
      selfstatuschange: { changeInfo },
      xsenergyfinal: unit.energy,
      bothtili: 1000 * this.#tili(true) + this.#tili(false),
    };
    this.#actions.push(action);
    if (!skill.look.isToggle) this.#leading = action;
    if (blows.fallen.length && skill === unit.great && unit.job === 1) this.#cast(unit, other(AGAIN), ACTION.normal);
    for (const dead of blows.fallen) if (!this.#callBackup(dead) && !this.#replace(dead)) this.#avenge(dead, unit);
  }
  #callBackup(dead: Unit) {
    const next = this.units.find((u) => u.backup && u.hp > 0 && u.left === dead.left && u.pos === dead.pos);
    if (!next) return false;
    next.backup = false;
    const switchs = [{ listtype: next.left ? 0 : 1, pos: next.job, statusgot: { changeInfo: opening(next) } }];
    this.#leading.switchs = [...(this.#leading.switchs ?? []), ...switchs];
    return true;
  }
  /** Whoever waits takes the place of a fallen one. */
  #replace(dead: Unit) {
    const assist = this.#waiting(dead.left);
    if (!assist) return false;
    assist.pos = dead.pos;
    this.#leading = { tmpid: actor(assist.id, ACTION.replaces), replaceinfo: { assisttmpid: assist.id, replacetmpid: dead.id } };
    this.#actions.push(this.#leading);
    return true;
  }
  #avenge(dead: Unit, by: Unit) {
    const friend = this.#alive(dead.left).find((u) => u.job === 1 && ready(u));
    if (friend && fights(by) && this.#dice.chance(35)) this.#cast(friend, other(AVENGES), ACTION.death);
  }

  #reached(unit: Unit, { reach, heals }: Skill): Unit[] {
    const all = this.#alive(heals ? unit.left : !unit.left);
    const aside = (u: Unit) => Math.abs(laneOf(u) - laneOf(unit));
    const near = all.toSorted((a, b) => rowOf(a) - rowOf(b) || aside(a) - aside(b) || a.pos - b.pos);
    const inRowOf = (one: Unit | undefined) => near.filter((u) => one && rowOf(u) === rowOf(one));
    return {
      self: all.filter((u) => u === unit),
      weakest: all.toSorted((a, b) => a.hp / a.max - b.hp / b.max).slice(0, 1),
      one: near.slice(0, 1),
      line: inRowOf(near[0]),
      back: inRowOf(near.at(-1)),
      all: near,
    }[reach];
  }
  #waiting = (left: boolean) => this.units.find((u) => u.left === left && u.pos >= 10 && u.hp > 0);
  #alive = (left: boolean) => this.units.filter((u) => u.left === left && fights(u));
  #tili = (left: boolean) => this.#lords.find((lord) => lord.left === left)?.tili ?? 0;
}
const fights = (unit: Unit) => unit.hp > 0 && unit.pos >= 0 && unit.pos < 10 && !unit.backup;
const ready = (unit: Unit) => fights(unit) && !unit.states.has(S.stunned);
/** What somebody brings into the fight. */
const opening = (unit: Unit) => [...unit.states.keys()].map((status) => told(unit, status, CHANGE.added));
const lordCard = ({ id, left, lord, ride, level, order }: Lord) => ({
  tmpid: id,
  cardid: lord,
  cardlev: level,
  isplayerteam: left,
  cardpos: -1,
  ridelev: ride,
  castorder: [...order],
});
