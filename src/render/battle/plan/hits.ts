// What a skill does to whom it reaches: hits, numbers, words, and what they set off.
import type { pbSkillEffectDetail, pbSkillEffectTarget } from '#gen/net';
import type { TblSkill } from '#gen/tables';
import { BattleDmgDefine as Dmg, BattleResolveEffDefine as Resolve } from '#kit';
import { MoveBefore } from './moves.ts';
import { given, has, leave, numbers, parts, type Scene, ShowDmg } from './scene.ts';
import { ProcBuf } from './statuses.ts';
import type { Troop } from './troops.ts';

type Result = pbSkillEffectDetail;
/** One skill on its targets. */
export interface Blow extends Scene {
  readonly skill: TblSkill;
  readonly targets: readonly pbSkillEffectTarget[];
  readonly caster: Troop;
  /** When the action began: scripts of shakes count from there. */
  readonly begun: number;
  /** Steps that a hit made from one target to the next. */
  step: number;
}
const GUARD_BACK = 500;

/** Only a status reaches it. */
export const IsOnlyBufTar = ({ maineffect: m }: pbSkillEffectTarget) =>
  !m || has(m.damagemask, Dmg.BattleDmgDefine_SIWANG) || m.effecttype === Resolve.BattleResolveEffDefine_OnlyBuf;
/**
 * A result without a mask counts as a plain hit, so a kind can still be found for it and its
 * number is shown.
 */
const maskOf = ({ damagemask }: Result) => damagemask || Dmg.BattleDmgDefine_Normal;
/**
 * With `isPositive` the effect also shows on somebody whom only a status reaches; without it such
 * a target gets none. `GetAoeCenTar` chooses by the same rule whom an area skill aims at.
 */
export const ShowRetEffect = ({ isPositive }: TblSkill, mask: number, onlyBuf: boolean) =>
  Dmg.IsDirectInjury(mask) && (Boolean(isPositive) || !onlyBuf);
const ShowBeatonMotion = ({ isPositive }: TblSkill, mask: number, onlyBuf: boolean) => Dmg.IsDirectInjury(mask) && !isPositive && !onlyBuf;
export const isSplash = ({ effecttype }: Result) => effecttype === Resolve.BattleResolveEffDefine_FenLie;
/** Hit by the skill itself. */
export const isStruck = (t: pbSkillEffectTarget) =>
  Boolean(t.maineffect && Dmg.IsDirectInjury(t.maineffect.damagemask) && !isSplash(t.maineffect));
/** The sum of a skill's damage is told when it comes in several parts. */
const ShowDmgStatic = ({ skill, targets, caster }: Blow) =>
  numbers(skill.dmgDelay).length > 1 || targets.filter(({ maineffect: m }) => m && m.tmpid !== caster.id && m.changehp < 0).length > 1;

/** All targets from the same moment on. */
export function BeHitted(blow: Blow, at: number) {
  // Targets must be taken in their order, because each call may move `blow.step` on. `at` is among
  // the values so that a skill without targets still ends at a real time.
  return Math.max(at, ...blow.targets.map((_, n) => RunBeateTar(blow, at, n)));
}
/**
 * Plays the main result first, then the statuses it brings, then the special effects, and returns
 * when the main part is over. A guard may still be busy after that time; `play` in rounds.ts makes
 * up for it by looking for the latest cue.
 */
export function RunBeateTar(blow: Blow, at: number, index: number) {
  const { skill, targets, troops, cues } = blow,
    target = targets[index],
    main = target?.maineffect,
    troop = main && troops.onField(main.tmpid);
  // A target without a main result, or whose unit is not on the field, takes no time, and its
  // special effects are skipped with it.
  if (!target || !main || !troop) return at;
  const onlyBuf = IsOnlyBufTar(target),
    direct = Dmg.IsDirectInjury(main.damagemask),
    last = targets.findLastIndex((t) => isStruck(t) && !IsOnlyBufTar(t)),
    shakes = !skill.infectionHit || last <= index;
  let end = at;
  if (!onlyBuf && direct && skill.infectionHit) {
    const delays = numbers(skill.infectionDelay);
    // `step` starts at -1, so the first who is struck takes delay 0, and the index stops at the
    // last delay. With '200|100' three targets wait 200, 100 and 100.
    blow.step = Math.min(blow.step + 1, delays.length - 1);
    end += delays[blow.step] ?? 0;
  }
  end += skill.retDelay;
  // Guards and puppets count from the start of the blow, so this is kept before the length of the
  // main result is added.
  let guard = end;
  end += RunAttackRet(blow, end, troop, main, onlyBuf, blow.step);
  // `floatTime` ends with 500 ms in which the figure comes to. Statuses and special effects do not
  // wait for that: they start as it lands.
  const after = given(skill.floatParam) ? end - 500 : end;
  end += ProcBuf(blow, main.statuschange?.changeInfo, after);
  // A hit that passes from one to the next shakes the screen only from the last struck target on;
  // other skills shake for every target that gets here.
  if (shakes) shake(blow, troop.left);
  for (const result of target.specialeffects) {
    const other = troops.onField(result.tmpid),
      ward = troops.onField(result.attackertmpid);
    if (!other) continue;
    if (result.effecttype === Resolve.BattleResolveEffDefine_SP) {
      // The copy changes the mask, so what a guard takes is told as this one kind, whatever the
      // record's own mask says.
      const taken = { ...result, damagemask: Dmg.BattleDmgDefine_ZHUANGTAI };
      if (ward) {
        // A guard is hit at the same moment as the one he protects, and `guard` moves on by the
        // length of that, so he goes home only 500 ms after his own blow. Index -1 keeps him out
        // of the effects made for a hit that is passed on.
        guard += RunAttackRet(blow, guard, other, taken, false, -1);
        MoveBefore(blow, guard + GUARD_BACK, other);
      } else RunAttackRet(blow, after, other, taken, false, -1);
    } else if (result.effecttype === Resolve.BattleResolveEffDefine_Muou) {
      guard += numbers(skill.dmgDelay).reduce((a, b) => a + b, 0);
      if (ward) cues.add(guard + GUARD_BACK, 'breakPuppet', { who: other.id });
    } else if (result.effecttype === Resolve.BattleResolveEffDefine_ReflectDmg)
      ShowDmg(blow, after, other, Dmg.BattleDmgDefine_ZHUANGTAI, result.changehp, result.finalhp, result);
    else RunDamageRet(blow, after, other, result);
    // Unlike the statuses of the main result, these do not make the target's time longer.
    ProcBuf(blow, result.statuschange?.changeInfo, after);
  }
  return end;
}
/** A result with its effects, in one part or in several; returns how long it takes. */
function RunAttackRet(blow: Blow, at: number, troop: Troop, result: Result, onlyBuf: boolean, index: number) {
  const { skill } = blow,
    delays = numbers(skill.dmgDelay);
  // This effect comes once, at the start; `RunBeaten` adds the one for each part.
  RBeatenEffect(blow, at, troop, index, true);
  let length = delays[0] ?? 0;
  if (delays.length > 1) {
    // Shares are parts of 10,000. `Math.ceil` rounds a loss towards nothing: -1001 with a share of
    // 2000 is -200.2 and becomes -200. The `|| 0` also turns a negative zero into a plain one.
    const shares = numbers(skill.dotDmgs),
      part = (whole: number | undefined, n: number) => Math.ceil(((whole ?? 0) * (shares[n] ?? 0)) / 10_000) || 0;
    // Starts from what the plan so far has left the troop with, so the value between two parts is
    // worked out here and not read from the record.
    let hp = troop.hp;
    length = 0;
    for (const [n, delay] of delays.entries()) {
      const last = n === delays.length - 1,
        changehp = part(result.changehp, n);
      hp += changehp;
      length += delay;
      // The last part takes the record's own value, so what rounding lost does not stay in the
      // bar. Parts before it never go below 0.
      const finalhp = last ? result.finalhp : Math.max(0, hp);
      RunBeaten(blow, at + length, troop, { ...result, changehp, elechangehp: part(result.elechangehp, n), finalhp }, onlyBuf, index, last);
    }
  } else RunBeaten(blow, at, troop, result, onlyBuf, index, true);
  return length + floatTime(skill.floatParam);
}
/** Milliseconds in the air, back home, and to come to. */
function floatTime(script: string) {
  // A step reads `kind_distance_…_ms`. The way back is the distance of the last step whose kind is
  // not 4, at 2 ms a unit. For '1_200_0_300|4_50_0_100' that is 300 + 100 in steps, 400 back and
  // 500 to come to: 1300.
  const steps = parts(script).map((step) => step.split('_').map(Number)),
    far = steps.findLast(([kind]) => kind !== 4)?.[1] ?? 0;
  return steps.length ? steps.reduce((sum, [, , , ms = 0]) => sum + ms, 0) + 2 * Math.abs(far) + 500 : 0;
}
function RunBeaten(blow: Blow, at: number, troop: Troop, result: Result, onlyBuf: boolean, index: number, last: boolean) {
  // With several delays the caller has already added them to `at`; a single delay is added here,
  // to `hit`. Adding it in both places would make the number late.
  const { skill, cues } = blow,
    { id: who } = troop,
    mask = maskOf(result),
    delays = numbers(skill.dmgDelay),
    hit = at + (delays.length > 1 ? 0 : (delays[0] ?? 0));
  // Somebody who gains health from a skill that is not positive gets his number at once, without
  // effect or motion.
  if (!skill.isPositive && result.changehp > 0) return RunDamageRet(blow, at, troop, result, last);
  if (ShowRetEffect(skill, mask, onlyBuf)) RBeatenEffect(blow, at, troop, index);
  if (ShowBeatonMotion(skill, mask, onlyBuf)) {
    // A dodge goes before being thrown, and that before the flinch. The flinch needs health left,
    // so a figure that this hit kills does not play it.
    if (has(mask, Dmg.BattleDmgDefine_SHANBI)) cues.add(hit, 'dodge', { who });
    else if (given(skill.floatParam)) cues.add(hit, 'float', { who, script: skill.floatParam });
    else if (result.finalhp) cues.add(hit, 'act', { who, motion: 'shouji' });
  }
  RunDamageRet(blow, hit, troop, result, last);
}
function RBeatenEffect({ skill, cues }: Blow, at: number, { id: who }: Troop, index: number, once = false) {
  // The index stops at the last entry, so later targets repeat it. Entries are split at "|", so
  // one that holds several effects joins them by commas, which become "|" as in the other lists.
  const steps = parts(skill.infectionBeatEff),
    list = skill.infectionHit && steps.length && index >= 0 ? steps[Math.min(index, steps.length - 1)]!.replaceAll(',', '|') : '',
    shown = list || given(once ? skill.beatenEffOnce : skill.beatEff);
  if (shown) cues.add(at, 'effect', { who, place: 'hit', list: shown });
}
/** Numbers and words of a result, and what it leaves. */
function RunDamageRet(blow: Blow, at: number, troop: Troop, result: Result, last = true) {
  const { changehp, finalhp, effecttype, shield, xsenergy: energy, elechangehp } = result,
    { id: who } = troop,
    quiet = effecttype === Resolve.BattleResolveEffDefine_OnlyBuf || effecttype === Resolve.BattleResolveEffDefine_XI;
  // `ShowDmg` sets shield and energy only when health changes, so a result without a change has to
  // set them here. The two quiet types leave both as they are.
  if (!changehp && !quiet) leave(blow, at, troop, { shield, energy });
  if (changehp < 0 && ShowDmgStatic(blow)) blow.cues.add(at, 'total', { who, amount: -changehp });
  ToShowDmg(blow, at, troop, result, last);
  // A second number beside the main one, with the same final health. No result is passed on, so
  // shield and energy stay as the main number left them.
  if (elechangehp < 0) ShowDmg(blow, at, troop, Dmg.BattleDmgDefine_YUANSU, elechangehp, finalhp);
}
/** Only the first of these that a hit has is told; some bring what is left of shield and energy. */
const KINDS: readonly (readonly [kind: number, whole: boolean])[] = [
  [Dmg.BattleDmgDefine_BAOJI, true],
  [Dmg.BAOJIZHILIAO, true],
  [Dmg.BattleDmgDefine_SHANBI, false],
  [Dmg.BattleDmgDefine_FUHUO, true],
  [Dmg.BattleDmgDefine_HUANYANG, true],
  [Dmg.BattleDmgDefine_ZHUANGTAI, true],
  [Dmg.BattleDmgDefine_XI, false],
  [Dmg.BattleDmgDefine_FANSHE, false],
  [Dmg.BattleDmgDefine_Normal, true],
];
/**
 * The first flag that the mask has wins, so the order is a ranking; several flags share a picture.
 */
const WORDS: readonly (readonly [kind: number, image: string])[] = [
  [Dmg.BattleDmgDefine_NOD_LBCY, 'zt_chiyuan.png'],
  [Dmg.BattleDmgDefine_NOD_WSZS, 'zt_chiyuan.png'],
  [Dmg.BattleDmgDefine_NOD_MYSH, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_PIGU, 'zt_bigu.png'],
  [Dmg.BattleDmgDefine_NOD_WUDI, 'zt_wudi.png'],
  [Dmg.BattleDmgDefine_NOD_SSWJ, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_YZMS, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_ZZMY, 'zt_mianyizhuangtai.png'],
];
function ToShowDmg(blow: Blow, at: number, troop: Troop, result: Result, last: boolean) {
  const { changehp, finalhp } = result,
    { id: who } = troop,
    mask = maskOf(result);
  const [kind, whole] = KINDS.find(([flag]) => has(mask, flag)) ?? [];
  // When another kind is found too, that one carries the change and the block shows 0, so health
  // and damage are not counted twice. A block alone carries the change itself.
  if (has(mask, Dmg.BattleDmgDefine_ZUDANG)) ShowDmg(blow, at, troop, Dmg.BattleDmgDefine_ZUDANG, kind ? 0 : changehp, finalhp);
  // A plain hit that changes nothing shows no number; other kinds, such as a dodge, show theirs
  // even with 0.
  if (kind && (kind !== Dmg.BattleDmgDefine_Normal || changehp))
    ShowDmg(blow, at, troop, kind, changehp, finalhp, whole ? result : undefined);
  // Words wait for the last part of a hit in parts, or they would be repeated with each number.
  if (!last) return;
  if (has(mask, Dmg.BattleDmgDefine_Invaild_Ctrl)) blow.cues.add(at, 'word', { who, image: 'zt_mianyikongzhi.png' });
  const word = WORDS.find(([flag]) => has(mask, flag));
  if (word) blow.cues.add(at, 'word', { who, image: word[1] });
}
/** A script of shakes, `angle_distance_time_wait|…`, one after the other. */
function shake({ skill, cues, begun }: Blow, mirror: boolean) {
  let at = begun;
  for (const one of parts(skill.shakeScreen)) {
    const [angle = 0, far = 0, ms = 0, wait = 0] = one.split('_').map(Number),
      turn = (angle * Math.PI) / 180;
    // Waits and lengths add up from the start of the action. '90_10_50_20|0_8_40_0' begun at 0
    // shakes by y 10 at 20 ms, then by x 8 at 70 ms; for a target on the left only x changes its
    // sign.
    at += wait;
    cues.add(at, 'shake', { x: Math.round(Math.cos(turn) * far) * (mirror ? -1 : 1), y: Math.round(Math.sin(turn) * far), ms });
    at += ms;
  }
}
