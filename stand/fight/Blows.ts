// What one cast of a skill does to those whom it reaches.
import type { pbSkillEffectTarget } from '#gen/net';
import type { Draft } from '../../src/net/net.ts';
import { S } from '../rows/arts.ts';
import { laneOf, rowOf, type Skill, type Unit } from './army.ts';
import type { Dice } from './Dice.ts';
import { type Change, EFFECT, type Effect, MASK } from './record.ts';
import { end, put, rises, wound } from './statuses.ts';

/**
 * Works out what one cast does to the units it reaches, changing their health, shield, energy and
 * statuses at once and writing each outcome as an effect for the record. Targets go through heal
 * or strike one after another, so later ones meet the state that earlier ones left behind. A
 * strike rolls for an escape, then hits, then settles whether a unit without health rises or
 * falls. Those who stay down gather in fallen, which the fight reads after the last target.
 */
type Target = Draft<pbSkillEffectTarget>;
/** Has equal sides done after some five rounds. */
const FIERCE = 2.4;
/**
 * Reads health, shield and energy after its arguments have run, so a wound dealt inside more
 * already shows; fields in more override these.
 */
const effect = (by: Unit, { id, hp, shield, energy }: Unit, more: Effect, changeInfo: Change[] = []): Effect => ({
  tmpid: id,
  attackertmpid: by.id,
  finalhp: hp,
  shield,
  xsenergy: energy,
  statuschange: { changeInfo },
  ...more,
});
function heal(unit: Unit, amount: number) {
  // Stops at max: with 900 of 1000, a heal of 250 gives back 100.
  const got = Math.min(unit.max - unit.hp, Math.round(amount));
  unit.hp += got;
  return got;
}

export class Blows {
  readonly fallen: Unit[] = [];
  constructor(
    readonly from: Unit,
    readonly skill: Skill,
    readonly dice: Dice,
    readonly alive: (left: boolean) => Unit[],
  ) {}

  heal(to: Unit): Target[] {
    const { from, skill, dice } = this;
    const critical = dice.chance(20);
    const changehp = heal(to, (from.attack * skill.power * (critical ? 1.5 : 1)) / 100);
    const how = skill.power ? { changehp, damagemask: critical ? MASK.criticalHeal : MASK.normal } : { effecttype: EFFECT.statusOnly };
    return [{ maineffect: effect(from, to, how, this.#status(to)) }];
  }
  /** With whoever is splashed beside him. */
  strike(to: Unit): Target[] {
    const { from, skill, dice } = this;
    const friends = this.alive(to.left).filter((u) => u !== to);
    // Only a skill that reaches one unit can draw a helper, and the first friend of that job whose
    // roll succeeds steps in.
    const helper = (job: number, percent: number) =>
      skill.reach === 'one' ? friends.find((u) => u.job === job && dice.chance(percent)) : undefined;
    const conjurer = helper(3, 8);
    if (dice.chance(7)) return [{ maineffect: effect(from, to, { damagemask: MASK.dodged }) }];
    if (to.states.has(S.untouched)) return [{ maineffect: effect(from, to, { damagemask: MASK.untouched }, [end(to, S.untouched)]) }];
    if (conjurer)
      return [
        {
          maineffect: effect(from, to, { damagemask: MASK.spared }),
          specialeffects: [effect(to, conjurer, { effecttype: EFFECT.puppet })],
        },
      ];
    const struck = this.#hit(to, helper(0, 12));
    // The friends were listed before the hit, and a guard may have fallen in it, hence the look at
    // health.
    const beside = skill.splash && friends.find((u) => u.hp && rowOf(u) === rowOf(to) && Math.abs(laneOf(u) - laneOf(to)) <= 1);
    return beside ? [struck, this.#splash(beside)] : [struck];
  }

  #hit(to: Unit, guard: Unit | undefined): Target {
    const { from, skill, dice } = this;
    const critical = dice.chance(from.states.has(S.peerless) ? 70 : 15);
    const blocked = dice.chance(10);
    const damage = this.#damage(to) * (critical ? 1.6 : 1) * (blocked ? 0.5 : 1);
    const shrugs = skill.state?.[0] === S.stunned && to.states.has(S.steadfast);
    const damagemask = (critical ? MASK.critical : MASK.normal) | (blocked ? MASK.blocked : 0) | (shrugs ? MASK.immune : 0);
    // Read before the fate is settled, since a fall clears all statuses: a dying unit's thorns
    // still strike back.
    const thorny = to.states.has(S.thorns);
    const specialeffects: Effect[] = [];
    if (guard)
      specialeffects.push(effect(to, guard, { changehp: -wound(guard, damage * 0.7), effecttype: EFFECT.guards }), ...this.#fate(guard));
    const changehp = -wound(to, guard ? damage * 0.3 : damage);
    // A fifth of the full damage comes on top, and a guard takes none of it.
    const elechangehp = skill.element ? -wound(to, damage * 0.2) : 0;
    const maineffect = effect(from, to, { changehp, elechangehp, damagemask }, to.hp && !shrugs ? this.#status(to) : []);
    // Follows the main effect, which has to show the health before a rise.
    specialeffects.push(...this.#fate(to));
    if (from.pos < 0) return { maineffect, specialeffects }; // a lord is out of reach
    // Leaves the attacker at least one health, so his own fate needs no settling here.
    const back = thorny ? -wound(from, Math.min(from.hp - 1, -changehp * 0.15)) : 0;
    if (back) specialeffects.push(effect(to, from, { changehp: back, damagemask: MASK.reflected, effecttype: EFFECT.reflected }));
    // Looks at health after the fate is settled, so a target that rose counts as living.
    const drunk = from.job === 1 ? heal(from, to.hp ? -changehp * 0.2 : from.max * 0.15) : 0;
    const effecttype = to.hp ? EFFECT.leech : EFFECT.killHeal;
    if (drunk) specialeffects.push(effect(from, from, { changehp: drunk, damagemask: MASK.leech, effecttype }));
    return { maineffect, specialeffects };
  }
  #splash(to: Unit): Target {
    const maineffect = effect(this.from, to, { changehp: -wound(to, this.#damage(to) * 0.3), effecttype: EFFECT.splash });
    return { maineffect, specialeffects: this.#fate(to) };
  }
  #damage(to: Unit) {
    const { attack, states } = this.from;
    const armour = to.armour * (to.states.has(S.frail) ? 0.5 : 1);
    const power = (this.skill.power / 100) * (states.has(S.strong) ? 1.3 : 1);
    // Without statuses, attack 200, armour 200 and power 100 make 2.4 times 200 times a half,
    // which is 240, spread between 216 and 264.
    return FIERCE * attack * power * (attack / (attack + armour)) * this.dice.between(0.9, 1.1);
  }
  #status(to: Unit) {
    const { state } = this.skill;
    return state && this.dice.chance(state[1]) ? put(to, state[0]) : [];
  }
  /** Who has no health left rises again, or has fallen. */
  #fate(unit: Unit): Effect[] {
    if (unit.hp) return [];
    if (!rises(unit)) {
      this.fallen.push(unit);
      return [];
    }
    // The status ends here, or he would rise from it again at the next fall.
    return [effect(unit, unit, { changehp: unit.hp, damagemask: MASK.revived, effecttype: EFFECT.revives }, [end(unit, S.undying)])];
  }
}
