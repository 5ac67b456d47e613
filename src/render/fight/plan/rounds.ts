// A round of a fight record as steps that are played one after the other.
import type { pbCardXSEnergyChange, pbSingleCardAction, pbSingleRound, pbStatusEffect } from '#gen/net';
import { BattleSkillActDefine as Act } from '../../../define/BattleDefine.ts';
import { LT } from '../../../utils/StrUtils.ts';
import { type Leader, NewAction, skillRowOf } from './actions.ts';
import type { Cue, Step } from './cues.ts';
import { type Scene, UpdateEng } from './scene.ts';
import { ProcBuf } from './statuses.ts';
import type { Troops } from './troops.ts';

/** Between two actions. */
const GAP = 400;
/** Between the numbers of one unit, and between its words. */
const APART = 200;
/** The last two digits of an energy change name the unit. */
const UNITS = 100;

/** `n` counts from 1. Afterwards the troops are as the round leaves them. */
export function stepsOf(round: pbSingleRound, n: number, troops: Troops): Step[] {
  const opening = stepOf(troops, (scene) => {
    scene.cues.push({ at: 0, do: 'DrawRound', round: n }, { at: 0, do: 'DrawVitality', left: round.lefttili, right: round.righttili });
    return EngChange(scene, round.xsenergychanges);
  });
  // what opens a fight follows without pauses
  const gap = (early: boolean) => (n === 1 && early ? 0 : GAP);
  const statuses = round.statuseffects.flatMap((effect) => ExecRoundBuf(troops, effect, gap(true)));
  const actions = ParseRound(round.allaction?.actions ?? [], troops).map((leader, i, all) =>
    stepOf(troops, (scene) => NewAction(scene, leader, all[i + 1]?.action) + gap(isBeforeRound(leader.action))),
  );
  return [opening, ...statuses, ...actions];
}
const isBeforeRound = ({ actiontype }: pbSingleCardAction) =>
  actiontype === Act.BattleSkillActDefine_NPreRound || actiontype === Act.BattleSkillActDefine_SPreRound;

function EngChange(scene: Scene, changes: readonly pbCardXSEnergyChange[]) {
  for (const { finalval } of changes) {
    const troop = scene.troops.onField(finalval % UNITS);
    if (troop) UpdateEng(scene, 0, troop, finalval - troop.id);
  }
  return 0;
}
/** What a unit's statuses do when the round begins, and the actions that they trigger. */
function ExecRoundBuf(troops: Troops, { tmpid, selfstatuschange, statusactions }: pbStatusEffect, gap: number) {
  if (!troops.onField(tmpid)) return [];
  const changes = stepOf(troops, (scene) => ProcBuf(scene, 0, selfstatuschange));
  const actions = (statusactions?.actions ?? []).map((action) => stepOf(troops, (scene) => NewAction(scene, { action, links: [] }) + gap));
  return [changes, ...actions];
}
/** A triggered skill belongs to the leading action before it. */
function ParseRound(actions: readonly pbSingleCardAction[], troops: Troops) {
  const all: Leader[] = [];
  for (const action of actions) {
    const linked = Boolean(skillRowOf(troops, action)?.isToggle);
    const last = all.at(-1);
    if (linked && last) last.links.push(action);
    else all.push({ action, links: [] }); // without a leader it plays by itself, or its damage would be missing
    if (linked && !last) troops.fault(LT('联动技能前缺少主动技能'));
  }
  return all;
}

const byTime = (a: Cue, b: Cue) => a.at - b.at;
function stepOf(troops: Troops, plan: (scene: Scene) => number): Step {
  const cues: Cue[] = [];
  const length = plan({ troops, cues });
  return { cues: spaced(withoutFallen(current(cues).sort(byTime))).sort(byTime), length };
}
/** A value that the record tells later may be due sooner: the older one must not follow it. */
function current(cues: readonly Cue[]) {
  const soonest = new Map<string, number>();
  return cues.reduceRight<Cue[]>((kept, cue) => {
    if (cue.do === 'UpdateHP' || cue.do === 'UpdateShield' || cue.do === 'UpdateEng') {
      const key = cue.do + cue.who;
      if (cue.at > (soonest.get(key) ?? cue.at)) return kept;
      soonest.set(key, cue.at);
    }
    kept.unshift(cue);
    return kept;
  }, []);
}
/** A guard may fall before he is on his way home: then he stays. */
function withoutFallen(cues: readonly Cue[]) {
  const fallen = new Set<number>();
  return cues.filter((cue) => {
    if (cue.do === 'UpdateHP') fallen[cue.hp > 0 ? 'delete' : 'add'](cue.who);
    return cue.do !== 'MoveBefore' || !fallen.has(cue.who);
  });
}
/** With room between the numbers over one head, and between its words. */
function spaced(cues: readonly Cue[]) {
  const free = new Map<string, number>();
  return cues.map((cue) => {
    if (cue.do !== 'ShowDmg' && cue.do !== 'DrawFlyStr') return cue;
    const key = cue.do + cue.who;
    const at = Math.max(cue.at, free.get(key) ?? cue.at);
    free.set(key, at + APART);
    return { ...cue, at };
  });
}
