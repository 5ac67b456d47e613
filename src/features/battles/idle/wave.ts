// A wave of the idle stage, planned at its start: the heroes take turns, and each blow fells a monster.
import type { TblSkill } from '#gen/tables';
import { BattleDmgDefine, type Cue, given, numbers, type Step, type Troop, type Troops } from '#kit';

export interface Hunter {
  readonly troop: Troop;
  readonly skill: TblSkill;
}
const MOVE = 300;
/** After the last part of a hit. */
const SETTLES = 500;
const WHOLE = 10_000;

/** Takes one out at random. */
const draw = <T>(from: T[], random: () => number) => from.splice(Math.floor(random() * from.length), 1)[0];

export function attackHuntingTarget(troops: Troops, hunters: readonly Hunter[], monsters: readonly Troop[], random = Math.random): Step {
  const cues: Cue[] = [];
  const standing = [...monsters];
  let waiting: Hunter[] = [];
  let at = 0;
  /** From the longest flight so far until its hit had settled. */
  let longest = 0;
  const castSkill = ({ troop, skill }: Hunter) => {
    const motion = given(skill.castMotion);
    if (motion) cues.push({ at, do: 'MoveAPlay', who: troop.id, motion });
    if (given(skill.castEff)) cues.push({ at, do: 'castEff', who: troop.id, list: skill.castEff });
    at += troops.lengthOf(troop, motion);
  };
  const melee = (hunter: Hunter, target: Troop) => {
    const { troop, skill } = hunter;
    cues.push({ at, do: 'move2Target', who: troop.id, spot: target, skill });
    at += MOVE;
    castSkill(hunter);
    cues.push({ at, do: 'MoveBefore', who: troop.id });
    cues.push(...processAtkRet(at + skill.retDelay, hunter, target));
    at += Math.max(MOVE, skill.retDelay + hitCost(skill));
  };
  const ranged = (hunter: Hunter, target: Troop) => {
    const { troop, skill } = hunter;
    const flies = Boolean(given(skill.flyEff));
    const flight = flies ? skill.flyT : 0;
    const span = flight + hitCost(skill);
    castSkill(hunter);
    if (flies) cues.push({ at: (at += skill.flyEffDelay), do: 'DoCastFlySkill', who: troop.id, to: target.id, skill });
    cues.push(...processAtkRet(at + flight + skill.retDelay, hunter, target));
    longest = Math.max(longest, span);
    at += longest + (skill.infectionHit ? span : 0);
  };
  for (let target = draw(standing, random); target; target = draw(standing, random)) {
    if (!waiting.length) waiting = [...hunters];
    const hunter = draw(waiting, random);
    if (!hunter) break;
    (hunter.skill.isRange ? ranged : melee)(hunter, target);
    at += hunter.skill.finishOffT;
  }
  return { cues: cues.sort((a, b) => a.at - b.at), length: at };
}

function hitCost({ dmgDelay }: TblSkill) {
  const delays = numbers(dmgDelay);
  return SETTLES + (delays[0] ? delays.reduce((sum, ms) => sum + ms) : 0);
}
/** A hit takes all the health, whole or in parts, each of which lands so long after the hit. */
function processAtkRet(at: number, { troop, skill }: Hunter, { id: who, hp: all }: Troop): Cue[] {
  const delays = numbers(skill.dmgDelay).sort((a, b) => a - b); // it falls by the part that lands last
  const shares = delays.length > 1 ? numbers(skill.dotDmgs) : [WHOLE];
  const effects = [skill.beatenEffOnce, skill.beatEff].filter(given).map((list): Cue => ({ at, do: 'RBeatenEffect', who, list }));
  let hp = all;
  const parts = delays.flatMap((delay, n): Cue[] => {
    const change = Math.ceil((-all * (shares[n] ?? 0)) / WHOLE);
    hp = n === delays.length - 1 ? 0 : Math.max(1, hp + change);
    return [
      { at: at + delay, do: 'ShowDmg', who, kind: BattleDmgDefine.BattleDmgDefine_BAOJI, change, from: troop.id },
      { at: at + delay, do: 'UpdateHP', who, hp },
    ];
  });
  return [...effects, ...parts];
}
