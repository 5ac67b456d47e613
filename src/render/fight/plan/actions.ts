// One action of a record with those that it sets off, and whoever comes in after it.
import type { pbAssistReplace, pbSingleCardAction, pbSwitchBackup } from '#gen/net';
import { BattleResolveEffDefine as Resolve } from '../../../define/BattleDefine.ts';
import { CretKind } from '../../../define/CretKind.ts';
import { takeOver } from './numbers.ts';
import type { Scene } from './scene.ts';
import { ActionSkill, skillOf } from './skill.ts';
import { ProcBuf } from './statuses.ts';
import { RunDetail } from './story.ts';
import type { Troop, Troops } from './troops.ts';

export interface Leader {
  readonly action: pbSingleCardAction;
  /** Triggered skills: they play after its hits, before its caster goes home. */
  readonly links: pbSingleCardAction[];
}
/** Until somebody who comes in stands in his place, and the pauses after that. */
const ENTERS = 1400;
const AFTER_ASSIST = 100;
const AFTER_BACKUPS = 200;

export function skillRowOf(troops: Troops, { tmpid, castskills }: pbSingleCardAction) {
  const troop = troops.get(tmpid);
  return troop && castskills ? skillOf(troop, castskills) : undefined;
}

/** Plans a leading action; returns when it is over. */
export function NewAction(scene: Scene, leader: Leader, next?: pbSingleCardAction) {
  const { troops, cues } = scene;
  const { action } = leader;
  troops.touched.clear();
  const done = Go(scene, leader);
  const end = cues.reduce((last, { at }) => Math.max(last, at), done); // a guard comes home later
  const all = [...troops.touched].map(({ id: who, hp, shield, energy }) => ({ who, hp, shield, energy }));
  for (const troop of troops.touched) troop.at = undefined;
  cues.push({ at: end, do: 'EndStep', action, next, all });
  return BackUpObjs(scene, end, action.switchs);
}
function Go(scene: Scene, { action, links }: Leader) {
  return action.castskills ? cast(scene, 0, action, links) : playAll(scene, other(scene, action), links);
}
const playAll = (scene: Scene, from: number, links: readonly pbSingleCardAction[]) =>
  links.reduce((at, link) => cast(scene, at, link), from);
/** What is no skill. */
function other(scene: Scene, { tmpid, actiontype, replaceinfo, tpl }: pbSingleCardAction) {
  if (tpl) return RunDetail(scene, tpl);
  if (replaceinfo) return ActionRpl(scene, replaceinfo);
  scene.troops.fault(`unknown action ${actiontype} of unit ${tmpid}`);
  return 0;
}
function cast(scene: Scene, at: number, action: pbSingleCardAction, links: readonly pbSingleCardAction[] = []): number {
  const { troops, cues } = scene;
  const caster = troops.onField(action.tmpid);
  const skill = skillRowOf(troops, action);
  const targets = action.castskills?.targets ?? [];
  const TogActs = links.length ? (from: number) => playAll(scene, from, links) : undefined;
  if (caster && skill) {
    const ids = targets.flatMap(({ maineffect }) => maineffect?.tmpid ?? []);
    cues.push({ at, do: 'Step1', who: caster.id, targets: ids, dark: Boolean(skill.hilightCrets) });
    return ActionSkill({ troops, cues, skill, targets, caster, action, TogActs, begun: at, infectionIndex: -1 }, at);
  }
  // nothing of it can be shown, but the bars and statuses follow the record
  if (caster) troops.fault(`no skill ${action.castskills?.skillid}`);
  for (const result of targets.flatMap(({ maineffect, specialeffects }) => [maineffect ?? [], specialeffects].flat())) {
    const troop = troops.onField(result.tmpid);
    if (troop && result.effecttype !== Resolve.BattleResolveEffDefine_Muou) takeOver(scene, at, troop, result);
    ProcBuf(scene, at, result.statuschange);
  }
  return TogActs?.(at) ?? at;
}

function changeRole({ troops, cues }: Scene, at: number, troop: Troop, index: number) {
  troops.enter(troop, index);
  cues.push({ at, do: 'changeRole', who: troop.id, index }, { at: at + ENTERS, do: 'backOK', who: troop.id });
}
/** An assist hero takes the place of another unit. */
function ActionRpl(scene: Scene, { assisttmpid, replacetmpid }: pbAssistReplace) {
  const assist = scene.troops.get(assisttmpid);
  const gone = scene.troops.get(replacetmpid); // somebody else may have his place by now
  if (!assist || !gone) {
    scene.troops.fault(`no unit ${assist ? replacetmpid : assisttmpid}`);
    return 0;
  }
  changeRole(scene, 0, assist, gone.index);
  return ENTERS + AFTER_ASSIST;
}
/** Backups are called by their side and their job. The fight waits for them: they may be the next to act. */
function BackUpObjs(scene: Scene, at: number, switchs: readonly pbSwitchBackup[]) {
  let end = at;
  for (const { listtype, pos, statusgot } of switchs) {
    const troop = scene.troops.backups.findLast(
      ({ left, card }) => left === !listtype && CretKind.GetCardOrMonLoaderBase(card.cardid)?.job === pos,
    );
    if (!troop) continue;
    changeRole(scene, at, troop, troop.index);
    ProcBuf(scene, at, statusgot);
    end = at + ENTERS + AFTER_BACKUPS;
  }
  return end;
}
