// How a skill is cast: from afar, up close on one after the other, or up close on all at once.
import type { pbSingleCardAction, pbSkillCastDetail, pbSkillEffectTarget } from '#gen/net';
import { TblSkill } from '#gen/tables';
import { BattleResolveEffDefine as Resolve } from '../../../define/BattleDefine.ts';
import { row } from '../../../tables/rows.ts';
import { given } from './columns.ts';
import type { Place } from './cues.ts';
import { BeHitted, type Blow, IsOnlyBufTar, isSplash, isStruck, RunBeateTar, ShowRetEffect } from './hits.ts';
import { MoveBefore, move2Target, SLIDE } from './moves.ts';
import { UpdateEng } from './scene.ts';
import { ProcBuf } from './statuses.ts';
import type { Troop } from './troops.ts';

/** Each phase takes the time at which it begins, and returns the time at which it ends. */
interface Casting extends Blow {
  readonly action: pbSingleCardAction;
  /** Plays the linked actions, where there are any. */
  readonly TogActs: ((at: number) => number) | undefined;
}
/** A lord's banner is seen alone for so long. */
const LORD_WAIT = 1400;
/** `bothtili` holds the left side's vitality in its thousands. */
const LEFT_TILI = 1000;
/** The slot that an area skill aims at, by its type and the place of a target. */
const COLUMN_OF = [0, 0, 0, 3, 3, 3, 3, 7, 7, 7];
const HALF_OF = [0, 0, 0, 0, 0, 0, 0, 3, 3, 3];

/** The skill's row; somebody in a skin may have one of his own. */
export function skillOf({ card }: Troop, { skillid, skilllv }: Pick<pbSkillCastDetail, 'skillid' | 'skilllv'>) {
  const off = card.fashionTpl?.skillIDOff;
  return (off ? row(TblSkill, Number(`${off}${skillid}`))?.[skilllv] : undefined) ?? row(TblSkill, skillid)?.[skilllv];
}

export function ActionSkill(cast: Casting, at: number) {
  const { isRange, aoeType, finishOffT } = cast.skill;
  const pipeline = isRange ? ActionSkillDis : aoeType ? ActionSkillMultiMelee : ActionSkillMelee;
  return pipeline(cast, at) + finishOffT;
}
/** The caster stays where he is. */
function ActionSkillDis(cast: Casting, at: number) {
  const over = CProcessBufAfterSkill(cast, BeHitted(cast, FlySkill(cast, Cast(cast, at))));
  return cast.TogActs?.(over) ?? over;
}
/** The caster runs from one target to the next; a chain hit needs only the first blow. */
function ActionSkillMelee(cast: Casting, at: number) {
  const { skill, targets, troops, caster } = cast;
  let settled = at;
  let castOver = at;
  for (const [n, target] of targets.entries()) {
    const to = target.maineffect && troops.onField(target.maineffect.tmpid);
    if (!to) continue;
    if (isStruck(target) && !(skill.infectionHit && n)) {
      castOver = Cast(cast, move2Target(cast, settled, caster, to, skill), target);
      settled = RunBeateTar(cast, castOver, n);
    } else if (target.maineffect && isSplash(target.maineffect)) settled = Math.max(settled, RunBeateTar(cast, at, n));
    else settled = RunBeateTar(cast, settled, n);
  }
  return goBack(cast, CProcessBufAfterSkill(cast, settled), castOver);
}
/** The caster runs to the centre of the area. */
function ActionSkillMultiMelee(cast: Casting, at: number) {
  const castOver = Cast(cast, checkMove2CastSkill(cast, at));
  return goBack(cast, CProcessBufAfterSkill(cast, BeHitted(cast, castOver)), castOver);
}
function checkMove2CastSkill(cast: Casting, at: number) {
  const centre = GetAoeCenTar(cast);
  return centre ? move2Target(cast, at, cast.caster, centre, cast.skill) : at;
}
/** Home as soon as the last cast is over, or after the linked actions. */
function goBack(cast: Casting, over: number, castOver: number) {
  if (cast.TogActs) return MoveBefore(cast, Math.max(cast.TogActs(over), castOver), cast.caster);
  return Math.max(over, MoveBefore(cast, castOver, cast.caster));
}
/** The caster's energy and his own status changes. */
function CProcessBufAfterSkill(cast: Casting, at: number) {
  const { caster, action } = cast;
  UpdateEng(cast, at, caster, caster.lord ? 0 : action.xsenergyfinal);
  return ProcBuf(cast, at, action.selfstatuschange);
}

/** A harmful skill that heals its target shows no blow. */
const isHealed = (skill: TblSkill, { maineffect }: pbSkillEffectTarget) => !skill.isPositive && (maineffect?.changehp ?? 0) > 0;

/** With a target, the cast is for that one. */
function Cast(cast: Casting, at: number, target?: pbSkillEffectTarget) {
  const { skill, caster, troops, cues, action } = cast;
  const { id: who } = caster;
  const motion = given(skill.castMotion);
  if (target && isHealed(skill, target)) return at;
  if (given(skill.castWord)) cues.push({ at, do: 'DrawFlyWStr', who, word: skill.castWord });
  if (motion && caster.lord) at += LORD_WAIT;
  if (given(skill.fullScreenEff)) cues.push({ at, do: 'fullScreenEff', who, list: skill.fullScreenEff });
  DoBaoZha(cast, at);
  if (motion) cues.push({ at, do: 'MoveAPlay', who, motion });
  CheckBaohuMove(cast, at);
  if (given(skill.castEff)) cues.push({ at, do: 'castEff', who, list: skill.castEff });
  for (const name of [skill.castTalk, skill.castSound]) if (given(name)) cues.push({ at, do: 'PlaySound', name });
  if (caster.lord) cues.push({ at, do: 'castRSSkillRount', who, skill });
  cues.push({ at, do: 'DrawVitality', left: Math.floor(action.bothtili / LEFT_TILI), right: action.bothtili % LEFT_TILI });
  return at + troops.lengthOf(caster, motion);
}
/** One explosion at the centre of an area, else one on each target. */
function DoBaoZha(cast: Casting, at: number) {
  const { skill, targets, troops, cues } = cast;
  if (!given(skill.explodeEff)) return;
  const spots =
    skill.aoeType && !skill.explodeOnTarget
      ? [GetAoeCenTar(cast)]
      : targets.map((t) => (t.maineffect && !isHealed(skill, t) ? troops.onField(t.maineffect.tmpid) : undefined));
  for (const spot of spots)
    if (spot)
      cues.push({
        at: at + skill.explodeDelay,
        do: 'CCastBaoZhaEff',
        spot: { left: spot.left, index: spot.index },
        list: skill.explodeEff,
      });
}
/** The first guard runs to his ward, and puppets fly to theirs, to be there when the cast begins. */
function CheckBaohuMove(cast: Casting, at: number) {
  const { targets, troops, cues } = cast;
  let ran = false;
  for (const { effecttype, tmpid, attackertmpid } of targets.flatMap((t) => t.specialeffects)) {
    const puppet = effecttype === Resolve.BattleResolveEffDefine_Muou;
    if (!puppet && (ran || effecttype !== Resolve.BattleResolveEffDefine_SP)) continue;
    const troop = troops.onField(tmpid);
    const ward = troops.onField(attackertmpid);
    if (!troop || !ward) continue;
    if (puppet) cues.push({ at: at - SLIDE, do: 'genPuppet', who: troop.id, to: ward.id });
    else move2Target(cast, at - SLIDE, troop, ward);
    ran ||= !puppet;
  }
}
function FlySkill({ skill, targets, caster, cues }: Casting, at: number) {
  if (!given(skill.flyEff)) return at;
  at += skill.flyEffDelay;
  for (const t of targets)
    if (t.maineffect && isStruck(t)) cues.push({ at, do: 'DoCastFlySkill', who: caster.id, to: t.maineffect.tmpid, skill });
  return at + skill.flyT;
}
/** The place that an area skill aims at: the last one whom it strikes decides. */
function GetAoeCenTar({ skill, targets, troops, caster }: Blow): Place | undefined {
  const struck = targets.findLast(
    (t) => t.maineffect && !isSplash(t.maineffect) && ShowRetEffect(skill, t.maineffect.damagemask, IsOnlyBufTar(t)),
  )?.maineffect;
  const index = struck ? troops.onField(struck.tmpid)?.index : undefined;
  if (index === undefined) return undefined;
  return { left: !caster.left, index: { 1: COLUMN_OF[index], 2: HALF_OF[index], 3: 0, 4: 3 }[skill.aoeType] ?? index };
}
