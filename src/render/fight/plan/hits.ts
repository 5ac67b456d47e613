// What a skill does to those whom it reaches: when each is hit, how he takes it, and what that sets off.
import type { pbSkillEffectTarget } from '#gen/net';
import type { TblSkill } from '#gen/tables';
import { BattleDmgDefine as Dmg, BattleResolveEffDefine as Resolve } from '../../../define/BattleDefine.ts';
import { MotionConfig } from '../../figures/MotionConfig.ts';
import { entries, given, numbers, parts } from './columns.ts';
import { MoveBefore } from './moves.ts';
import { type Result, RunDamageRet, takeOver } from './numbers.ts';
import { type Scene, ShowDmg } from './scene.ts';
import { ProcBuf } from './statuses.ts';
import type { Troop } from './troops.ts';

/** One skill on its targets. */
export interface Blow extends Scene {
  readonly skill: TblSkill;
  readonly targets: readonly pbSkillEffectTarget[];
  readonly caster: Troop;
  /** When the action began: the waits of a shake script count from there. */
  readonly begun: number;
  /** The step that a chain hit has reached, -1 before the first. */
  infectionIndex: number;
}
/** One result on one unit. */
interface Struck {
  readonly troop: Troop;
  readonly result: Result;
  readonly onlyBuf?: boolean;
  /** Its step of a chain hit. */
  readonly index?: number;
}
const GUARD_BACK = 500;
/** After a knock-up; its statuses come so long before the end. */
const COMES_TO = 500;
const GETS_UP = 4;
const WHOLE = 10_000;
const has = Dmg.HaveDamageType;
/** Milliseconds for the walk back after a knock-up. */
export const getFloatBackTime = (from: number, to: number) => 2 * Math.abs(from - to);

/** Only a status reaches it. */
export const IsOnlyBufTar = ({ maineffect: m }: pbSkillEffectTarget) =>
  !m || has(m.damagemask, Dmg.BattleDmgDefine_SIWANG) || m.effecttype === Resolve.BattleResolveEffDefine_OnlyBuf;
export const ShowRetEffect = ({ isPositive }: TblSkill, mask: number, onlyBuf: boolean) =>
  Dmg.IsDirectInjury(mask) && (Boolean(isPositive) || !onlyBuf);
const ShowBeatonMotion = ({ isPositive }: TblSkill, mask: number, onlyBuf: boolean) => Dmg.IsDirectInjury(mask) && !isPositive && !onlyBuf;
export const isSplash = ({ effecttype }: Result) => effecttype === Resolve.BattleResolveEffDefine_FenLie;
/** Hit by the skill itself. */
export const isStruck = ({ maineffect: m }: pbSkillEffectTarget) => Boolean(m && Dmg.IsDirectInjury(m.damagemask) && !isSplash(m));

/** All targets from the same moment on; returns when the last is settled. */
export const BeHitted = (blow: Blow, at: number) => Math.max(at, ...blow.targets.map((_, n) => RunBeateTar(blow, at, n)));

/** Returns when that target is settled. */
export function RunBeateTar(blow: Blow, at: number, n: number) {
  const { skill, targets, troops } = blow;
  const target = targets[n];
  const result = target?.maineffect;
  const troop = result && troops.onField(result.tmpid);
  if (!target || !result || !troop) return at;
  const onlyBuf = IsOnlyBufTar(target);
  if (skill.infectionHit && !onlyBuf && Dmg.IsDirectInjury(result.damagemask)) {
    const delays = numbers(skill.infectionDelay);
    blow.infectionIndex = Math.min(blow.infectionIndex + 1, delays.length - 1);
    at += delays[blow.infectionIndex] ?? 0;
  }
  const lands = at + skill.retDelay;
  const settled = RunAttackRet(blow, lands, { troop, result, onlyBuf, index: blow.infectionIndex });
  const after = given(skill.floatParam) ? settled - COMES_TO : settled;
  const dying = ProcBuf(blow, after, result.statuschange) - after;
  const beatDownIndex = skill.infectionHit ? targets.findLastIndex((t) => isStruck(t) && !IsOnlyBufTar(t)) : -1;
  if (beatDownIndex <= n) Shake(blow, troop.left);
  sideEffects(blow, target.specialeffects, lands, after);
  return settled + dying;
}
/** Guards and puppets take the blow when it lands; all else follows when the target is settled. */
function sideEffects(blow: Blow, results: readonly Result[], lands: number, after: number) {
  const { skill, troops, cues } = blow;
  for (const result of results) {
    const { tmpid, attackertmpid, effecttype, changehp, finalhp } = result;
    const troop = troops.onField(tmpid);
    if (!troop) continue;
    if (effecttype === Resolve.BattleResolveEffDefine_SP) {
      const taken = { troop, result: { ...result, damagemask: Dmg.BattleDmgDefine_ZHUANGTAI } };
      if (troops.onField(attackertmpid)) {
        lands = RunAttackRet(blow, lands, taken);
        MoveBefore(blow, lands + GUARD_BACK, troop);
      } else RunAttackRet(blow, after, taken);
    } else if (effecttype === Resolve.BattleResolveEffDefine_Muou) {
      if (troops.onField(attackertmpid)) {
        lands += numbers(skill.dmgDelay).reduce((sum, delay) => sum + delay);
        cues.push({ at: lands + GUARD_BACK, do: 'breakPuppet', who: tmpid });
      }
    } else if (effecttype === Resolve.BattleResolveEffDefine_ReflectDmg) {
      ShowDmg(blow, after, troop, { kind: Dmg.BattleDmgDefine_ZHUANGTAI, change: changehp, hp: finalhp });
      takeOver(blow, after, troop, result);
    } else RunDamageRet(blow, after, troop, result);
    ProcBuf(blow, after, result.statuschange);
  }
}
/** A result with its effects, whole or in segments; returns when it is over. */
function RunAttackRet(blow: Blow, at: number, struck: Struck) {
  const { skill } = blow;
  const { troop, result } = struck;
  const delays = numbers(skill.dmgDelay);
  const shares = numbers(skill.dotDmgs);
  RBeatenEffect(blow, at, struck, skill.beatenEffOnce);
  if (delays.length === 1) {
    const [delay = 0] = delays;
    RunBeaten(blow, at, struck, delay);
    return at + delay + floatTime(skill.floatParam);
  }
  let { hp } = troop;
  for (const [n, delay] of delays.entries()) {
    at += delay;
    const share = (whole: number) => Math.ceil((whole * (shares[n] ?? 0)) / WHOLE) || 0;
    const islast = n === delays.length - 1;
    const changehp = share(result.changehp);
    hp = islast ? result.finalhp : Math.max(0, hp + changehp);
    RunBeaten(blow, at, { ...struck, result: { ...result, changehp, elechangehp: share(result.elechangehp), finalhp: hp, islast } });
    if (islast && result.changehp && !changehp) takeOver(blow, at, troop, result); // its share was rounded away
  }
  return at + floatTime(skill.floatParam);
}
/** Milliseconds in the air, on the way back, and to come to. */
function floatTime(script: string) {
  const steps = entries(script);
  const [, far = 0] = steps.findLast(([kind]) => kind !== GETS_UP) ?? [];
  return steps.length && steps.reduce((sum, [, , , ms = 0]) => sum + ms, 0) + getFloatBackTime(0, far) + COMES_TO;
}
/** Effects at once; after `delay` the unit's motion and the numbers. The dying play their motion when their health is gone. */
function RunBeaten(blow: Blow, at: number, struck: Struck, delay = 0) {
  const { skill, cues } = blow;
  const { troop, result, onlyBuf = false } = struck;
  const { damagemask, changehp, finalhp } = result;
  const hit = { at: at + delay, who: troop.id };
  if (!skill.isPositive && changehp > 0) return RunDamageRet(blow, at, troop, result);
  if (ShowRetEffect(skill, damagemask, onlyBuf)) RBeatenEffect(blow, at, struck, skill.beatEff);
  if (ShowBeatonMotion(skill, damagemask, onlyBuf)) {
    if (has(damagemask, Dmg.BattleDmgDefine_SHANBI)) cues.push({ ...hit, do: 'checkDodge' });
    else if (given(skill.floatParam)) cues.push({ ...hit, do: 'toFloat', script: skill.floatParam });
    else if (finalhp) cues.push({ ...hit, do: 'MoveAPlay', motion: MotionConfig.BEATEN });
  }
  RunDamageRet(blow, hit.at, troop, result);
}
/** Each step of a chain hit may have effects of its own, in place of the usual ones. */
function RBeatenEffect({ skill, cues }: Blow, at: number, { troop, index = -1 }: Struck, usual: string) {
  const steps = skill.infectionHit ? parts(skill.infectionBeatEff) : [];
  const list = given(steps[Math.min(index, steps.length - 1)]?.replaceAll(',', '|') ?? usual);
  if (list) cues.push({ at, do: 'RBeatenEffect', who: troop.id, list });
}
/** A script of shakes, `angle_distance_time_wait|…`, one after the other. */
function Shake({ skill, cues, begun }: Blow, mirror: boolean) {
  let at = begun;
  for (const [angle = 0, far = 0, ms = 0, wait = 0] of entries(skill.shakeScreen)) {
    const turn = (angle * Math.PI) / 180;
    at += wait;
    cues.push({ at, do: 'Shake', x: Math.round(Math.cos(turn) * (mirror ? -far : far)), y: Math.round(Math.sin(turn) * far), ms });
    at += ms;
  }
}
