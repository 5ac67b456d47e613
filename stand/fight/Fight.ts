// Fights any two line-ups, and writes down what happens as the client replays it.
import type { pbFightResult, pbFightSideInfo, pbSingleRound, pbSkillEffectTarget } from '#gen/net';
import type { Draft } from '../../src/net/net.ts';
import { CretKind } from '../../src/utils/CretKind.ts';
import { AGAIN, AVENGES, LORD_COST, LORDS, OTHERS, S } from '../rows/arts.ts';
import { FRONT, type Place, type Skill, type Unit, unitOf } from './army.ts';
import { ACTION, type Action, actor, CHANGE, type Change, EFFECT, type Effect, energyCode, MASK, skillCode, statusCode } from './record.ts';

export interface Side {
  places: readonly Place[];
  /** A lord casts now and then; 0 for none. */
  lord?: number;
  info?: Draft<pbFightSideInfo>;
}
export interface Terms {
  ins: number;
  /** The same number, the same fight. */
  seed?: number;
  rounds?: number;
  /** Who is to win. */
  won?: boolean | undefined;
}
const FULL = 10_000,
  EACH_ROUND = 2500,
  LASTS: Readonly<Record<number, number>> = { [S.burns]: 2, [S.stunned]: 1, [S.shield]: 3, [S.strong]: 2, [S.frail]: 2 };

interface Lord {
  id: number;
  left: boolean;
  lord: number;
  level: number;
  /** His side's strength for what he casts. */
  tili: number;
  cast: number;
}

/** If somebody is to win, the others grow weaker until he does. */
export function fight(left: Side, right: Side, terms: Terms): Draft<pbFightResult> {
  const { won, seed = 1 } = terms;
  for (let n = 0; ; n++) {
    const favour = won === undefined ? 1 : 1.6 ** (won ? n : -n),
      record = new Fight(left, right, { ...terms, seed: seed + n }, favour).run();
    if (won === undefined || record.win === won) return record;
  }
}

class Fight {
  readonly #units: Unit[];
  readonly #terms: Terms;
  readonly #sides: readonly [Side, Side];
  readonly #lords: Lord[];
  #seed: number;
  #actions: Action[] = [];

  constructor(left: Side, right: Side, terms: Terms, favour: number) {
    this.#terms = terms;
    this.#sides = [left, right];
    this.#seed = terms.seed ?? 1;
    this.#units = [left, right].flatMap(({ places }, side) => places.map((place, n) => unitOf(place, 1 + n + 40 * side, !side)));
    this.#lords = [left, right].flatMap(({ lord, places }, side) =>
      lord ? [{ id: 39 + 40 * side, left: !side, lord, level: places[0]?.level ?? 1, tili: 20, cast: 0 }] : [],
    );
    for (const unit of this.#units) {
      unit.attack *= unit.left ? favour : 1 / favour;
      if (unit.job === 0) unit.states.set(unit.pos % 2 ? S.thorns : S.steadfast, 999);
      if (unit.job === 1 && this.#chance(40)) unit.states.set(S.undying, 999);
    }
  }
  run(): Draft<pbFightResult> {
    const carobjs = [...this.#units.map(card), ...this.#lords.map(lordCard)],
      rounds: Draft<pbSingleRound>[] = [],
      most = this.#terms.rounds ?? 20;
    while (rounds.length < most && this.#alive(true).length && this.#alive(false).length) rounds.push(this.#round(rounds.length + 1));
    const [left, right] = this.#sides;
    return {
      ver: 1,
      win: !this.#alive(false).length,
      insid: this.#terms.ins,
      carobjs,
      newrounds: { rounds },
      newroundsize: rounds.length,
      leftside: left.info ?? null,
      rightside: right.info ?? null,
    };
  }

  #round(roundindex: number): Draft<pbSingleRound> {
    this.#actions = [];
    const living = this.#units.filter((u) => this.#fights(u)),
      xsenergychanges = living.filter(energetic).map((u) => {
        u.energy = Math.min(FULL, u.energy + EACH_ROUND);
        return { finalval: energyCode(u.energy, u.id) };
      }),
      lefttili = this.#tili(true),
      righttili = this.#tili(false),
      statuseffects = living.flatMap((u) => {
        const changeInfo = roundindex === 1 ? opening(u) : this.#suffer(u);
        return changeInfo.length ? [{ tmpid: u.id, selfstatuschange: { changeInfo } }] : [];
      });
    for (const lord of this.#lords) this.#command(lord);
    const order = living.toSorted((a, b) => b.speed - a.speed || a.id - b.id);
    for (const unit of order)
      if (energetic(unit) && unit.energy >= FULL && this.#ready(unit)) {
        unit.energy = 0;
        this.#cast(unit, unit.great, ACTION.spell);
      }
    for (const unit of order) if (this.#ready(unit)) this.#cast(unit, (roundindex + unit.pos) % 3 ? unit.basic : unit.small, ACTION.normal);
    for (const lord of this.#lords) lord.tili = Math.min(100, lord.tili + 20);
    return { roundindex, lefttili, righttili, xsenergychanges, statuseffects, allaction: { actions: this.#actions } };
  }
  /** What its statuses do to a unit when a round begins. */
  #suffer(unit: Unit): Change[] {
    const all: Change[] = [];
    for (const [status, left] of [...unit.states]) {
      if (left > 100 || !unit.hp) continue;
      if (status === S.burns) {
        const changehp = -this.#wound(unit, unit.max * 0.05);
        all.push(this.#told(unit, status, CHANGE.works, { changehp }));
      }
      unit.states.set(status, left - 1);
      if (left > 1) all.push({ ...this.#told(unit, status, CHANGE.rounds), statuslv: left - 1 });
      else all.push(this.#end(unit, status, CHANGE.ended));
    }
    return all;
  }
  /** The lord's skills take turns, when his side has the strength. */
  #command(lord: Lord) {
    const [friend] = this.#alive(lord.left);
    if (!friend || lord.tili < LORD_COST) return;
    lord.tili -= LORD_COST;
    const id = Object.values(LORDS)[lord.cast++ % 4]!,
      attack = 60 * (1 + lord.level / 8),
      from = { ...friend, id: lord.id, attack };
    this.#cast(from, { id, ...OTHERS[id]! }, ACTION.before);
  }

  #cast(unit: Unit, skill: Skill, type: number) {
    const targets = this.#reached(unit, skill);
    if (!targets.length) return;
    const fallen: Unit[] = [],
      told = targets.flatMap((target, n) =>
        skill.heals ? this.#heal(unit, target, skill) : this.#strike(unit, target, skill, fallen, !n),
      );
    this.#actions.push({
      tmpid: actor(unit.id, type),
      castskills: { skillid: skillCode(skill.id, 1), targets: told },
      xsenergyfinal: unit.energy,
      bothtili: 1000 * this.#tili(true) + this.#tili(false),
    });
    if (fallen.length && skill.id === unit.great.id && unit.job === 1) this.#cast(unit, { id: AGAIN, ...OTHERS[AGAIN]! }, ACTION.normal);
    for (const dead of fallen) this.#mourn(dead, unit);
  }
  /** Whoever waits takes the place of a fallen one; else a friend may avenge him. */
  #mourn(dead: Unit, by: Unit) {
    const assist = this.#units.find((u) => u.left === dead.left && u.pos >= 10);
    if (assist) {
      assist.pos = dead.pos;
      dead.pos = -2;
      this.#actions.push({ tmpid: actor(assist.id, ACTION.replaces), replaceinfo: { assisttmpid: assist.id, replacetmpid: dead.id } });
      return;
    }
    const friend = this.#alive(dead.left).find((u) => u.job === 1 && this.#ready(u));
    if (friend && by.hp && this.#fights(by) && this.#chance(35)) this.#cast(friend, { id: AVENGES, ...OTHERS[AVENGES]! }, ACTION.death);
  }

  #heal(from: Unit, to: Unit, { power, state }: Skill): Draft<pbSkillEffectTarget>[] {
    const critical = this.#chance(20),
      changehp = Math.min(to.max - to.hp, Math.round((from.attack * power * (critical ? 1.5 : 1)) / 100));
    to.hp += changehp;
    const changeInfo = state && this.#chance(state[1]) ? this.#put(to, state[0]) : [];
    return [
      {
        maineffect: this.#effect(from, to, {
          changehp,
          damagemask: critical ? MASK.criticalHeal : MASK.normal,
          statuschange: { changeInfo },
        }),
      },
    ];
  }
  #strike(from: Unit, to: Unit, { power, state, reach }: Skill, fallen: Unit[], first: boolean): Draft<pbSkillEffectTarget>[] {
    if (this.#chance(7)) return [{ maineffect: this.#effect(from, to, { damagemask: MASK.dodged }) }];
    const critical = this.#chance(15),
      blocked = this.#chance(10),
      armour = to.armour * (to.states.has(S.frail) ? 0.5 : 1),
      strong = from.states.has(S.strong) ? 1.3 : 1,
      damage =
        ((from.attack * strong * power) / 100) *
        (from.attack / (from.attack + armour)) *
        (critical ? 1.6 : 1) *
        (blocked ? 0.5 : 1) *
        this.#between(0.9, 1.1),
      specialeffects: Effect[] = [],
      guard = reach === 'one' && first && this.#alive(to.left).find((u) => u !== to && u.job === 0 && u.pos !== to.pos && this.#chance(12));
    let damagemask = (critical ? MASK.critical : MASK.normal) | (blocked ? MASK.blocked : 0),
      statuschange: Change[] = [];
    if (guard) {
      const changehp = -this.#wound(guard, damage * 0.7);
      specialeffects.push(this.#effect(to, guard, { changehp, damagemask: MASK.normal, effecttype: EFFECT.guards }));
      if (!guard.hp) this.#fell(guard, from, specialeffects, fallen);
    }
    const changehp = -this.#wound(to, guard ? damage * 0.3 : damage);
    if (to.hp && state && this.#chance(state[1])) {
      if (state[0] === S.stunned && to.states.has(S.steadfast)) damagemask |= MASK.immune;
      else statuschange = this.#put(to, state[0]);
    }
    const maineffect = this.#effect(from, to, { changehp, damagemask, statuschange: { changeInfo: statuschange } });
    if (!to.hp) this.#fell(to, from, specialeffects, fallen);
    if (to.states.has(S.thorns) && this.#fights(from)) {
      const back = -this.#wound(from, Math.min(from.hp - 1, -changehp * 0.15));
      if (back) specialeffects.push(this.#effect(to, from, { changehp: back, damagemask: MASK.state, effecttype: EFFECT.reflected }));
    }
    if (from.job === 1 && from.hp < from.max && this.#fights(from)) {
      const drunk = Math.min(from.max - from.hp, Math.round(-changehp * 0.2));
      from.hp += drunk;
      if (drunk) specialeffects.push(this.#effect(from, from, { changehp: drunk, damagemask: MASK.leech, effecttype: EFFECT.leech }));
    }
    return [{ maineffect, specialeffects }];
  }
  /** Some rise once more. */
  #fell(unit: Unit, by: Unit, effects: Effect[], fallen: Unit[]) {
    if (!unit.states.delete(S.undying)) {
      unit.states.clear();
      return fallen.push(unit);
    }
    unit.hp = Math.round(unit.max * 0.3);
    const changeInfo = [{ ...this.#told(unit, S.undying, CHANGE.removed) }];
    effects.push(
      this.#effect(by, unit, { changehp: unit.hp, damagemask: MASK.revived, effecttype: EFFECT.revives, statuschange: { changeInfo } }),
    );
  }
  /** How much he really loses; a shield takes its part first. */
  #wound(unit: Unit, damage: number) {
    const taken = Math.min(unit.shield, Math.round(damage)),
      lost = Math.min(unit.hp, Math.round(damage) - taken);
    unit.shield -= taken;
    unit.hp -= lost;
    if (energetic(unit) && lost) unit.energy = Math.min(FULL, unit.energy + 400);
    if (!unit.hp) unit.energy = 0;
    return lost;
  }
  #put(unit: Unit, status: number): Change[] {
    const again = unit.states.has(status);
    unit.states.set(status, LASTS[status] ?? 1);
    if (status === S.shield) unit.shield = Math.round(unit.max * 0.15);
    return [this.#told(unit, status, again ? CHANGE.stacked : CHANGE.added, { statusplies: again ? 2 : 1 })];
  }
  #end(unit: Unit, status: number, how: number): Change {
    unit.states.delete(status);
    if (status === S.shield) unit.shield = 0;
    return this.#told(unit, status, how);
  }
  #told = ({ id, hp, shield, energy }: Unit, status: number, change: number, more: Change = {}): Change => ({
    statusid: statusCode(status, change, id),
    statusplies: 1,
    finalhp: hp,
    shield,
    xsenergy: energy,
    ...more,
  });
  #effect = (by: Unit, { id, hp, shield, energy }: Unit, more: Effect): Effect => ({
    tmpid: id,
    attackertmpid: by.id,
    finalhp: hp,
    shield,
    xsenergy: energy,
    ...more,
  });

  #reached(unit: Unit, { reach, heals }: Skill): Unit[] {
    const all = this.#alive(heals ? unit.left : !unit.left),
      row = (u: Unit) => (u.pos < FRONT ? 0 : u.pos < 7 ? 1 : 2),
      near = all.toSorted((a, b) => row(a) - row(b) || Math.abs(lane(a) - lane(unit)) - Math.abs(lane(b) - lane(unit)) || a.pos - b.pos),
      [first] = near;
    if (!first) return [];
    switch (reach) {
      case 'self':
        return all.filter((u) => u.id === unit.id);
      case 'weakest':
        return [all.toSorted((a, b) => a.hp / a.max - b.hp / b.max)[0]!];
      case 'line':
        return near.filter((u) => row(u) === row(first));
      case 'back':
        return near.filter((u) => row(u) === row(near.at(-1)!));
      case 'one':
        return [first];
      default:
        return all;
    }
  }
  #fights = (unit: Unit) => unit.hp > 0 && unit.pos >= 0 && unit.pos < 10 && this.#units.includes(unit);
  #ready = (unit: Unit) => this.#fights(unit) && !unit.states.has(S.stunned);
  #alive = (left: boolean) => this.#units.filter((u) => u.left === left && this.#fights(u));
  #tili = (left: boolean) => this.#lords.find((lord) => lord.left === left)?.tili ?? 0;
  #random() {
    this.#seed = (this.#seed * 48271 + 11) % 2147483647;
    return this.#seed / 2147483647;
  }
  #chance = (percent: number) => this.#random() * 100 < percent;
  #between = (a: number, b: number) => a + (b - a) * this.#random();
}
/** Places lie in three lanes. */
const lane = ({ pos }: Unit) => [1, 0, 2, 0, 1, 0, 2, 1, 0, 2][pos] ?? 1;
const energetic = ({ card }: Unit) => card < 1_000_000;
const opening = (unit: Unit): Change[] =>
  [...unit.states.keys()].map((status) => ({
    statusid: statusCode(status, CHANGE.added, unit.id),
    statusplies: 1,
    finalhp: unit.hp,
    xsenergy: unit.energy,
  }));
const card = (unit: Unit) => {
  const { id, left, card, level, pos, hp, max, energy } = unit;
  return {
    tmpid: id,
    cardid: card,
    feature: [Number(CretKind.GetCardOrMonLoaderBase(card)?.sceneModel) || 0, 0, 0, 0, 0],
    cardlev: level,
    isplayerteam: left,
    nowhp: hp,
    maxhp: max,
    cardpos: pos,
    xsenergy: energy,
    task: energetic(unit) ? 1 : 0,
  };
};
const lordCard = ({ id, left, lord, level }: Lord) => ({
  tmpid: id,
  cardid: lord,
  cardlev: level,
  isplayerteam: left,
  cardpos: -1,
  castorder: [1, 2, 3, 4].map((n) => lord + n),
});
