// How a skill is cast: from afar, up close on one after the other, or on all at once.
import type { pbSingleCardAction, pbSkillEffectTarget } from '#gen/net';
import { TblSkill } from '#gen/tables';
import { BattleResolveEffDefine as Resolve, row } from '#kit';
import type { Place } from './cues.ts';
import { BeHitted, type Blow, IsOnlyBufTar, isSplash, isStruck, RunBeateTar, ShowRetEffect } from './hits.ts';
import { MoveBefore, move2Target } from './moves.ts';
import { given, leave, type Scene } from './scene.ts';
import { ProcBuf } from './statuses.ts';
import type { Troop } from './troops.ts';

/**
 * Takes the moment when the leading skill is done and returns the moment when everything it set
 * off is done.
 */
type Links = (at: number) => number;
/**
 * `GUARD_EARLY` is as long as a run, so a guard who leaves that much earlier arrives just as the
 * cast begins.
 */
const LORD_WAIT = 1400,
  GUARD_EARLY = 160;
/** Area skills aim at the front of a column, or of a half. */
const COLUMN = [0, 0, 0, 3, 3, 3, 3, 7, 7, 7],
  HALF = [0, 0, 0, 0, 0, 0, 0, 3, 3, 3];

/** The skill's row; somebody in a skin may have one of his own. */
export function skillOf({ card }: Troop, { skillid, skilllv }: { skillid: number; skilllv: number }) {
  // The id is joined as text: offset 77 and skill 901 give 77901. Where there is no such row, the
  // ordinary skill is used.
  const off = card.fashionTpl?.skillIDOff,
    own = off ? row(TblSkill, { id: `${off}${skillid}`, level: skilllv }) : undefined;
  return own ?? row(TblSkill, skillid)?.[skilllv];
}

/** Returns when it is over; `links` plays what it sets off. */
export function playSkill(scene: Scene, at: number, caster: Troop, skill: TblSkill, action: pbSingleCardAction, links: Links | undefined) {
  // `step` begins at -1 because the first struck target raises it before reading its delay.
  // `begun` stays at the start of the action while other times move on.
  const targets = action.castskills?.targets ?? [],
    cast: Cast = { ...scene, skill, targets, caster, action, begun: at, step: -1 },
    play = skill.isRange ? fromAfar : skill.aoeType ? onAll : onEach;
  // `finishOffT` comes after everything, also after what the skill set off.
  return play(cast, at, links) + skill.finishOffT;
}
interface Cast extends Blow {
  readonly action: pbSingleCardAction;
}

function fromAfar(cast: Cast, at: number, links?: Links) {
  // Reads from the inside out: the cast, then the flight, then the blows, each starting when the
  // one before it ends. The caster never leaves his place, so there is no way home.
  const hit = BeHitted(cast, FlySkill(cast, Cast(cast, at))),
    after = CProcessBufAfterSkill(cast, hitDone(cast, hit));
  return links?.(after) ?? after;
}
/** The caster runs from one to the next. */
function onEach(cast: Cast, at: number, links?: Links) {
  const { skill, targets, troops, caster } = cast;
  // `hit` is when the latest blow is over and the next run may start; `left` is when the latest
  // cast is over and the caster is free to go.
  let hit = at,
    left = at;
  for (const [n, target] of targets.entries()) {
    const to = target.maineffect && troops.onField(target.maineffect.tmpid);
    if (!to) continue;
    // A hit that is passed on is cast only at the first target; the others are reached by its
    // delays, without another run or cast.
    if (isStruck(target) && !(skill.infectionHit && n)) {
      left = Cast(cast, hit + move2Target(cast, hit, caster, to, skill), target);
      hit = RunBeateTar(cast, left, n);
    } else hit = RunBeateTar(cast, target.maineffect && isSplash(target.maineffect) ? at : hit, n);
  }
  return goBack(cast, CProcessBufAfterSkill(cast, hitDone(cast, hit)), left, links);
}
function onAll(cast: Cast, at: number, links?: Links) {
  // Without anybody to aim at, the caster stays where he is and casts from there.
  const centre = GetAoeCenTar(cast),
    left = Cast(cast, centre ? at + move2Target(cast, at, cast.caster, centre, cast.skill) : at),
    hit = BeHitted(cast, left);
  return goBack(cast, CProcessBufAfterSkill(cast, hitDone(cast, hit)), left, links);
}
/** Home as soon as the last cast is over, or after what it set off. */
function goBack(cast: Cast, over: number, left: number, links?: Links) {
  // He sets off while the blows may still be playing, so the later of the two ends counts. With
  // links he stays until they are over, because a linked skill may be his own and start from where
  // he stands.
  if (!links) return Math.max(over, MoveBefore(cast, left, cast.caster));
  return MoveBefore(cast, links(over), cast.caster);
}
function hitDone(cast: Cast, at: number) {
  const { caster, action } = cast;
  // A lord's energy is only shown as used up; he is not marked as touched, so `settle` does not
  // name him for this.
  if (caster.lord) cast.cues.add(at, 'values', { who: caster.id, energy: 0 });
  else leave(cast, at, caster, { energy: action.xsenergyfinal });
  return at;
}
const CProcessBufAfterSkill = (cast: Cast, at: number) => at + ProcBuf(cast, cast.action.selfstatuschange?.changeInfo, at);

/** With a target, the cast is for that one. */
function Cast(cast: Cast, at: number, target?: pbSkillEffectTarget) {
  const { skill, caster, troops, cues, targets, action } = cast,
    { id: who } = caster,
    healed = (t: pbSkillEffectTarget) => !skill.isPositive && (t.maineffect?.changehp ?? 0) > 0,
    moves = given(skill.castMotion);
  // Nobody is struck here, as the target gains health from a skill that is not positive. So there
  // is no cast, and no time passes.
  if (target && healed(target)) return at;
  if (given(skill.castWord)) cues.add(at, 'banner', { who, word: skill.castWord });
  // Comes after the banner: the name of the skill shows first, and the rest of a lord's cast
  // follows 1400 ms later.
  if (moves && caster.lord) at += LORD_WAIT;
  if (given(skill.fullScreenEff)) cues.add(at, 'effect', { who, place: 'screen', list: skill.fullScreenEff });
  // An area skill bursts once, at its centre, unless it is marked to explode on its targets.
  // Otherwise there is a burst for each target on the field that does not gain health from a
  // harmful skill.
  const aims =
    skill.aoeType && !skill.explodeOnTarget
      ? [GetAoeCenTar(cast)]
      : targets.filter((t) => !healed(t)).map((t) => troops.onField(t.maineffect?.tmpid ?? 0));
  if (given(skill.explodeEff))
    for (const spot of aims) if (spot) cues.add(at + skill.explodeDelay, 'burst', { spot, list: skill.explodeEff });
  if (caster.lord) cues.add(at, 'lord', { who, skill });
  if (moves) cues.add(at, 'act', { who, motion: skill.castMotion });
  guard(cast, at);
  if (given(skill.castEff)) cues.add(at, 'effect', { who, place: 'cast', list: skill.castEff });
  for (const name of [skill.castTalk, skill.castSound]) if (given(name)) cues.add(at, 'sound', { name });
  // Both sides are packed into one number: 345012 is 345 for the left and 12 for the right. This
  // holds while the right one is below 1000.
  const right = action.bothtili % 1000;
  cues.add(at, 'tili', { left: (action.bothtili - right) / 1000, right });
  return at + troops.lengthOf(caster, moves);
}
/** The first who stands in for another runs to him; puppets fly. */
function guard(cast: Cast, at: number) {
  let ran = false;
  for (const { effecttype, tmpid, attackertmpid } of cast.targets.flatMap((t) => t.specialeffects)) {
    const troop = cast.troops.onField(tmpid),
      ward = cast.troops.onField(attackertmpid);
    // Both have to be on the field: the one who steps in and the one he steps in for.
    if (!troop || !ward) continue;
    if (effecttype === Resolve.BattleResolveEffDefine_Muou) cast.cues.add(at - GUARD_EARLY, 'puppet', { who: tmpid, to: attackertmpid });
    if (effecttype !== Resolve.BattleResolveEffDefine_SP || ran) continue;
    // Set at the first guard found over all targets; later guards get no run, while each puppet
    // still gets its cue.
    ran = true;
    move2Target(cast, at - GUARD_EARLY, troop, ward);
  }
}
function FlySkill(cast: Cast, at: number) {
  const { skill, targets, caster, cues } = cast;
  // Without a shot, its delay and its time are ignored as well, and the blows follow the cast
  // directly.
  if (!given(skill.flyEff)) return at;
  const start = at + skill.flyEffDelay;
  for (const target of targets) if (isStruck(target)) cues.add(start, 'fly', { who: caster.id, to: target.maineffect!.tmpid, skill });
  // All shots start together and take the same time, so one moment serves for every target.
  return start + skill.flyT;
}
/** The place that an area skill aims at: the last one whom it strikes decides. */
export function GetAoeCenTar({ skill, targets, troops, caster }: Blow): Place | undefined {
  const struck = targets.findLast(
      (t) => t.maineffect && !isSplash(t.maineffect) && ShowRetEffect(skill, t.maineffect.damagemask, IsOnlyBufTar(t)),
    ),
    index = struck && troops.get(struck.maineffect!.tmpid)?.index;
  if (index === undefined) return undefined;
  // From index 5 a column gives 3 and a half gives 0; from index 8 they give 7 and 3. Types 3 and
  // 4 have a fixed place, and any other type aims at the slot of the target itself.
  const place = { 1: COLUMN[index], 2: HALF[index], 3: 0, 4: 3 }[skill.aoeType] ?? index;
  return { left: !caster.left, index: place };
}
