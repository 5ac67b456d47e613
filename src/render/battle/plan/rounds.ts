// A round of a fight record as steps that are played one after the other.
import type { pbSingleCardAction, pbSingleRound } from '#gen/net';
import type { TplStory } from '#gen/tables';
import { BattleSkillActDefine as Act, GameArguments, LT, logger } from '#kit';
import { type Cue, Cues } from './cues.ts';
import type { Scene } from './scene.ts';
import { playSkill, skillOf } from './skill.ts';
import { ProcBuf } from './statuses.ts';
import type { Troops } from './troops.ts';

/**
 * Adds a field to the generated type, so that an action can carry a line of a story and go through
 * the same steps as one from a record.
 */
declare module '#gen/net' {
  interface pbSingleCardAction {
    /** The line of a story that it comes from. */
    tpl?: TplStory;
  }
}
export interface Step {
  /**
   * Times count from the start of the step, not of the round.
   */
  readonly cues: readonly Cue[];
  /** Milliseconds until the next one. */
  readonly length: number;
}
/** An action with those that it sets off. */
interface Leader {
  action: pbSingleCardAction;
  links: pbSingleCardAction[];
}
/** Lines of a story that show something for a while. */
const TAKES_TIME = [3, 5, 6];
const GAP = 400,
  /** Numbers over one head follow each other. */
  APART = 200,
  /** Until a hero who waited stands in his place. */
  ENTERS = 3400;

/** `n` counts from 1. */
export function stepsOf(round: pbSingleRound, n: number, troops: Troops): Step[] {
  const steps: Step[] = [],
    step = (plan: (scene: Scene) => number) => {
      const cues = new Cues(),
        length = plan({ troops, cues });
      steps.push({ cues: spaced(cues), length });
    };
  step(({ cues }) => {
    cues.add(0, 'round', { round: n });
    cues.add(0, 'tili', { left: round.lefttili, right: round.righttili });
    for (const { finalval } of round.xsenergychanges) {
      // One number holds both: the last two digits are the id, the rest is the energy, still in
      // hundreds. 30011 gives unit 11 an energy of 30000.
      const who = finalval % 100,
        troop = troops.get(who);
      if (troop) cues.add(0, 'values', { who, energy: (troop.energy = finalval - who) });
    }
    return 0;
  });
  // what opens a fight follows without pauses
  const pause = (action?: pbSingleCardAction) => (n === 1 && (!action || isBeforeRound(action)) ? 0 : GAP);
  for (const { tmpid, selfstatuschange, statusactions } of round.statuseffects) {
    // Asked just before each step is planned, so changes made by earlier steps count.
    if (!troops.onField(tmpid)) continue;
    step((scene) => ProcBuf(scene, selfstatuschange?.changeInfo, 0));
    // These actions do not pass through `leaders`, so each is a step of its own and sets nothing
    // off.
    for (const action of statusactions?.actions ?? []) step((scene) => play(scene, { action, links: [] }) + pause());
  }
  for (const leader of leaders(round.allaction?.actions ?? [], troops)) step((scene) => play(scene, leader) + pause(leader.action));
  return steps;
}
const isBeforeRound = ({ actiontype }: pbSingleCardAction) =>
  actiontype === Act.BattleSkillActDefine_NPreRound || actiontype === Act.BattleSkillActDefine_SPreRound;
/**
 * Undefined for an unknown unit, an action without a skill, or a skill without a row. `leaders`
 * then lets the action stand alone, and `act` only takes over its results.
 */
const rowOf = (troops: Troops, { tmpid, castskills }: pbSingleCardAction) => {
  const troop = troops.get(tmpid);
  return troop && castskills ? skillOf(troop, castskills) : undefined;
};
/** What an action sets off belongs to the one before it. */
function leaders(actions: readonly pbSingleCardAction[], troops: Troops) {
  const all: Leader[] = [];
  for (const action of actions) {
    const last = all.at(-1);
    if (!rowOf(troops, action)?.isToggle) all.push({ action, links: [] });
    else if (last) last.links.push(action);
    else if (GameArguments.IsDebug) logger.error(LT(101294));
  }
  return all;
}

function play(scene: Scene, { action, links }: Leader) {
  const { troops, cues } = scene,
    { tmpid, castskills, replaceinfo } = action;
  // The set is shared by the whole fight. Without clearing it, `settle` would also name those whom
  // earlier actions touched.
  troops.touched.clear();
  let end = 0;
  if (action.tpl && !castskills) {
    cues.add(0, 'story', { line: action.tpl });
    end = TAKES_TIME.includes(action.tpl.type) ? action.tpl.lastTime : 0;
  } else if (replaceinfo) end = replace(scene, replaceinfo);
  else if (castskills) {
    const skill = rowOf(troops, action),
      targets = castskills.targets.flatMap(({ maineffect }) => (maineffect ? [maineffect.tmpid] : []));
    cues.add(0, 'light', { who: tmpid, targets, dark: Boolean(skill?.hilightCrets) });
    // Each linked action starts where the one before it ends. They go into `act` as a function
    // because the caster comes home only after them.
    const linked = links.length ? (at: number) => links.reduce((from, link) => act(scene, from, link), at) : undefined;
    end = act(scene, 0, action, linked);
  }
  end = cues.list.reduce((last, { at }) => Math.max(last, at), end); // who stood in for another comes home later
  // Values are copied now, because later steps change the same troops long before this cue is
  // played.
  const all = [...troops.touched].map(({ id: who, hp, shield, energy }) => ({ who, hp, shield, energy }));
  // The next step is planned with everybody at home, even those who got no cue to go there;
  // `settle` is what puts the figures back.
  for (const troop of troops.touched) troop.at = undefined;
  cues.add(end, 'settle', { who: tmpid, all });
  return end;
}
function act(scene: Scene, at: number, action: pbSingleCardAction, links?: (at: number) => number) {
  const { troops } = scene,
    { tmpid, castskills } = action,
    troop = troops.onField(tmpid),
    skill = rowOf(troops, action);
  if (troop && skill) return playSkill(scene, at, troop, skill, action, links);
  // Without a troop or a row there is nothing to show, but the results are still written to the
  // troops. So `settle` brings the bars to the record's values, and later steps start from the
  // right health.
  logger.error(`fight: unit ${tmpid} cannot cast ${castskills?.skillid}`);
  for (const { maineffect, specialeffects } of castskills?.targets ?? [])
    for (const e of maineffect ? [maineffect, ...specialeffects] : specialeffects) {
      const other = troops.onField(e.tmpid);
      if (other) troops.touched.add(Object.assign(other, { hp: e.finalhp, shield: e.shield, energy: e.xsenergy }));
    }
  return links?.(at) ?? at;
}
function replace({ troops, cues }: Scene, { assisttmpid: who, replacetmpid: instead }: { assisttmpid: number; replacetmpid: number }) {
  const assist = troops.get(who),
    gone = troops.get(instead);
  if (!assist || !gone) return 0;
  // The two trade slots, so later plans find the newcomer where the other one stood.
  [assist.index, gone.index] = [gone.index, assist.index];
  cues.add(0, 'replace', { who, instead });
  return ENTERS;
}
/** In the order of time, with room between the numbers over one head. */
function spaced(cues: Cues) {
  const last = new Map<string, number>();
  for (const [n, cue] of cues.sorted().entries()) {
    if (cue.do !== 'number' && cue.do !== 'word') continue;
    // Numbers and words of one unit have separate keys, so a word does not push a number back.
    const key = `${cue.do}${cue.who}`,
      at = Math.max(cue.at, (last.get(key) ?? Number.NEGATIVE_INFINITY) + APART);
    // The moved time is stored, so pushes add up: three numbers at 800 come at 800, 1000 and 1200.
    last.set(key, at);
    if (at > cue.at) cues.list[n] = { ...cue, at };
  }
  // A number that was pushed back may now belong behind cues that followed it, so the list is
  // sorted again.
  return cues.sorted();
}
