// One place on a battlefield, with whoever stands there.
import { type TblSkill, TblStatus } from '#gen/tables';
import type { CellKids, Rec } from '#gen/ui';
import { CardCampType } from '../../define/CardCampType.ts';
import { combatTimer } from '../../engine/clock.ts';
import type { Point } from '../../engine/matrix.ts';
import type { Node } from '../../engine/node.ts';
import { CellBox, fill, register } from '../../engine/scene.ts';
import { set } from '../../engine/set.ts';
import type { RecordCret, State } from '../../logic/role/RecordCret.ts';
import { row } from '../../tables/rows.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { ModelDefine } from '../figures/ModelDefine.ts';
import { MotionConfig } from '../figures/MotionConfig.ts';
import type { RoleBase } from '../figures/RoleBase.ts';
import { foreshadow } from '../people/FeatureUtils.ts';
import { entries, given } from './plan/columns.ts';
import { getFloatBackTime } from './plan/hits.ts';
import { SLIDE } from './plan/moves.ts';
import './RTProBarTween.ts';

/** A status as a record tells it. */
interface StatusChange {
  readonly statusid: number;
  readonly statuslv: number;
  readonly changetype: number;
  readonly statusplies: number;
}
export const FULL_ENERGY = 10_000;
const DODGE = 150;
const DODGE_FAR = 80;
/** From one who is struck to the one who strikes, and to one who stands in for him. */
const REACH = 108;
const GUARD = 54;
/** Who strikes the area around this slot stands lower, and before the row in front of it. */
const AREA = { index: 3, lower: 50, reach: 208 };
/** `rplID` of a shield. */
const SHIELD = 3;
const PUPPET = '910059';
const PUPPET_GONE = '910060';
/** `moveType` of a skill: slides, slides while a motion plays, or is there when the motion is over. */
const Move = { NORMAL: 0, MOTION: 1, MOMENT_MOTION: 2 } as const;
/** Kinds of the parts of a knock-up. */
const Float = { waits: 0, hangs: 2, getsUp: 4 } as const;

/** Shows a unit with its bars and statuses, and has it run, dodge and fly. */
export class RTFightStage extends CellBox<CellKids['RTFightStage'], Rec<'RTFightStage'>> {
  /** On the right side. */
  isFoe = false;
  /** Position on its side. */
  index = -1;
  cret: RecordCret | undefined;
  model: RoleBase | undefined;
  /** Thrown into the air. */
  floating = false;
  /** Has run to somebody. */
  moved = false;
  #dodge = false;
  #showHud = true;
  #riseArr = new Set<number>();
  #puppets: Node[] = [];

  checkInit(isFoe: boolean, index: number) {
    set<RTFightStage>(this, { isFoe, index, visible: false });
    const { progHP, progShield, progEShield, progEnergy } = this.ui;
    progHP.skin = isFoe ? 'foe' : 'life';
    progEnergy.skin = 'energy';
    for (const bar of [progShield, progEShield]) set(bar, { skin: 'shield', visible: true });
  }
  /** 1 looks to the right. */
  get facing() {
    return this.isFoe ? -1 : 1;
  }
  get root() {
    return this.ui.boxRoot;
  }
  /** In an immortal state. */
  get isRising() {
    return this.#riseArr.size > 0;
  }
  /** A point in the measure of another node, from where the feet stand at home; `ahead` is towards the enemy. */
  spotIn(layer: Node, ahead = 0, down = 0): Point {
    const { x, y, width, height } = this.ui.boxModel;
    return layer.fromStage(...this.toStage(x + width / 2 + ahead * this.facing, y + height + down));
  }

  attachCret(cret: RecordCret, hideHud = false) {
    this.removeCret();
    const { boxModel, imgCamp, labLev, progEnergy } = this.ui;
    const model = ModelDefine.GetCardSceneModel(cret);
    const camp = cret.GetLBObj()?.camp ?? 0;
    set<RTFightStage>(this, { cret, model, visible: true });
    cret.model = model;
    [model.x, model.y] = [boxModel.width / 2, boxModel.height];
    foreshadow(model, boxModel);
    boxModel.add(model, 0);
    this.#face(1);
    imgCamp.skin = CardCampType.getCampIconName(camp);
    imgCamp.about = { camp };
    labLev.text = String(cret.level);
    progEnergy.visible = Boolean(cret.insData?.task);
    this.#showHud = !hideHud;
    this.refreshHPNFury(true);
    this.refreshStatusList();
  }
  removeCret() {
    this.model?.destroy();
    for (const puppet of this.#puppets.splice(0)) puppet.destroy();
    this.#riseArr.clear();
    if (this.cret) this.cret.model = undefined;
    this.cret = this.model = undefined;
    this.recoverStagePos();
    this.refreshStatusList();
    this.visible = false;
  }

  // what is left

  refreshHPNFury(forbidTween = false) {
    const { cret, model } = this;
    const { progHP, progShield, progEShield, progEnergy } = this.ui;
    if (!cret || !model) return;
    const { curHP, curShield, curEShield, maxHP, curFury } = cret;
    const total = Math.max(curHP + curShield + curEShield, maxHP) || 1;
    progHP.tween = progEnergy.tween = !forbidTween;
    progShield.tween = progEShield.tween = false; // they move along with the health
    progHP.value = curHP / total;
    progShield.x = progHP.x + progHP.width * progHP.value;
    progShield.value = curShield / total;
    progEShield.x = progShield.x + progHP.width * progShield.value;
    progEShield.value = curEShield / total;
    progEnergy.value = curFury / FULL_ENERGY;
    if (curShield <= 0 && cret.stateArr.some(isShield)) {
      cret.delShieldStatus();
      this.refreshStatusList();
    }
    if (model.dead !== curHP <= 0) {
      model.dead = curHP <= 0;
      if (!model.dead && !this.floating && !this.moved) this.root.x = this.root.y = 0;
      if (!this.floating) model.force(model.dead ? MotionConfig.DIE : MotionConfig.IDLE, !model.dead);
    }
    this.#drawHud();
  }
  /** The bars of the dead go when they have landed; those of who stands before another would cover that one's. */
  #drawHud() {
    this.ui.boxHud.visible = this.#showHud && !this.moved && (this.floating || !this.model?.dead);
  }

  // statuses

  attachStatus({ statusid, statuslv, changetype, statusplies }: StatusChange) {
    const { cret, model } = this;
    const tpl = row(TblStatus, statusid)?.[statuslv];
    if (!tpl?.show || !cret || !model) return;
    cret.attachState({ dwStatusId: statusid, dwLevel: statuslv, changetype, statusplies }, true);
    for (const [id, behind] of entries(tpl.toggleEff)) {
      const effect = ResUtils.playSkRtEff(model, id);
      if (effect) effect.scaleX = this.facing;
      if (effect && behind) model.add(effect, 0);
    }
    if (tpl.isRise) this.#riseArr.add(statusid);
    this.refreshStatusList();
  }
  deleteStatus(statusid: number) {
    this.cret?.deleteStatus(statusid, true);
    this.#riseArr.delete(statusid);
    this.refreshStatusList();
  }
  changeStateRound(statusid: number, rounds: number) {
    const state = this.cret?.states.get(statusid);
    if (state) state.dwRestRound = rounds;
  }
  updateStatesAfterRound() {
    this.cret?.updateStatesAfterRound();
    this.refreshStatusList();
  }
  /** While it is immortal, the unit also has its camp's look for that, which is no icon. */
  refreshStatusList() {
    const { cret, isRising } = this;
    const camp = CardCampType.getCampBuffID(cret?.GetLBObj()?.camp ?? 0);
    this.ui.listBuffs.array = cret ? shownStates(cret).filter((state) => state.dwStatusId !== camp) : [];
    if (!cret || !camp || isRising === cret.states.has(camp)) return;
    if (isRising) cret.attachState({ dwStatusId: camp, dwLevel: 1, changetype: 1 });
    else cret.deleteStatus(camp);
  }

  // moves

  /** Runs to its place from so far behind it. */
  walkIn(far: number, ms: number) {
    set(this.root, { x: -far * this.facing, visible: true });
    this.model?.MoveAPlay(true, MotionConfig.RUN, true);
    combatTimer.tween<Node>(this.root, { x: 0 }, ms, { ease: 'circOut', done: () => this.#stand() });
  }
  /** Runs to face whoever has that place; without a skill, to stand in for him. */
  move2Target(to: RTFightStage, skill?: TblSkill) {
    const { root, model } = this;
    if (!model) return;
    const { reach, lower } = skill?.aoeType && to.index === AREA.index ? AREA : { reach: REACH, lower: 0 };
    const [toX, toY] = to.spotIn(this, skill ? reach + skill.castPosOffX : GUARD, lower);
    const [x, y] = this.spotIn(this);
    const goal = { x: toX - x, y: toY - y };
    const { moveType = Move.NORMAL, moveDelay = 0, moveMotion, moveEff } = skill ?? {};
    const motion = given(moveMotion);
    const ms = model.m_RoleAni.GetActTime(motion);
    const done = () => this.#moveFinish(skill && to.isFoe === this.isFoe ? -1 : 1);
    this.moved = true;
    this.#drawHud();
    model.force(motion || MotionConfig.RUN, !motion);
    for (const [id, offX = 0, offY = 0] of entries(moveEff)) {
      const effect = ResUtils.playSkRtEff(root, id);
      if (effect && (offX || offY)) effect.x = x + offX * this.facing;
      if (effect && offY) effect.y = y + offY;
    }
    if (moveType === Move.MOMENT_MOTION) combatTimer.tween<Node>(root, goal, 0, { delay: ms, done });
    else if (moveType === Move.MOTION) combatTimer.tween<Node>(root, goal, ms - moveDelay, { delay: moveDelay, done });
    else combatTimer.tween<Node>(root, goal, SLIDE, { ease: 'cubicOut', done });
  }
  MoveBefore() {
    const { model, root } = this;
    if (!model || model.dead) return;
    model.MoveAPlay(true, MotionConfig.RUN, true);
    this.#face(-1);
    const done = () => {
      this.moved = false;
      this.#moveFinish(1);
    };
    combatTimer.tween<Node>(root, { x: 0, y: 0 }, SLIDE, { done });
  }
  checkDodge() {
    const { root } = this;
    const { x } = root;
    if (this.#dodge || this.floating) return;
    this.#dodge = true;
    const back = () => combatTimer.tween<Node>(root, { x }, DODGE, { done: () => (this.#dodge = false) });
    combatTimer.tween<Node>(root, { x: x - DODGE_FAR * this.facing }, DODGE, { ease: 'cubicOut', done: back });
  }
  /** Parts `kind_x_y_ms`, one after the other: up, on, down, and up on the feet again. */
  toFloat(script: string) {
    const { root, model } = this;
    const { x, y } = root;
    const steps = entries(script);
    if (!model || this.floating) return;
    this.floating = true;
    const next: () => void = () => {
      const [kind, dx = 0, dy = 0, ms = 0] = steps.shift() ?? [];
      const motion = `${MotionConfig.FLOAT}${kind}`;
      const { m_RoleAni: ani } = model;
      if (kind === undefined || (kind === Float.getsUp && model.dead)) return this.#land(x, y);
      if (kind === Float.waits) return combatTimer.once(ms, this, next);
      ani.cycleTime = kind === Float.getsUp || kind === Float.hangs ? ani.GetActTime(motion) : ms + 60;
      model.force(motion, kind === Float.hangs);
      if (kind === Float.getsUp) combatTimer.once(ani.cycleTime, this, next);
      else combatTimer.tween<Node>(root, { x: x - dx * this.facing, y: y + dy }, ms, { done: next });
    };
    next();
  }
  #land(x: number, y: number) {
    const { root, model } = this;
    this.floating = false;
    this.#drawHud();
    if (!model || model.dead) return;
    this.#face((x - root.x) * this.facing < 0 ? -1 : 1);
    model.force(MotionConfig.RUN, true);
    combatTimer.tween<Node>(root, { x, y }, getFloatBackTime(x, root.x), { done: () => this.#moveFinish(1) });
  }
  /** A puppet that takes somebody's blow. */
  genPuppet(to: RTFightStage) {
    const puppet = ResUtils.playSkEffect(this, PUPPET, 'texiao', true);
    const [x, y] = to.spotIn(this, GUARD);
    if (!puppet) return;
    [puppet.x, puppet.y] = this.spotIn(this);
    this.#puppets.push(puppet);
    combatTimer.tween<Node>(puppet, { x, y }, SLIDE);
  }
  breakPuppet() {
    for (const puppet of this.#puppets.splice(0)) {
      const gone = ResUtils.playSkEffect(this, PUPPET_GONE);
      if (gone) [gone.x, gone.y] = [puppet.x, puppet.y];
      puppet.destroy();
    }
  }
  /** Home at once, whatever it does. Who is falling stays where he falls. */
  recoverStagePos() {
    const { root, model, floating } = this;
    combatTimer.stop(root);
    combatTimer.clear(this);
    this.#dodge = this.floating = this.moved = false;
    if (!model?.dead) set(root, { x: 0, y: 0, visible: true });
    if (floating && !model?.dead) model?.MoveAPlay(true, MotionConfig.IDLE, true);
    this.#moveFinish(1);
  }
  #moveFinish(way: 1 | -1) {
    this.#face(way);
    this.#stand();
    this.#drawHud();
  }
  #stand() {
    if (this.model?.m_RoleAni.motion === MotionConfig.RUN) this.model.toStand();
  }
  /** 1 looks at the enemy. */
  #face(way: 1 | -1) {
    this.model?.changeDir(way * this.facing > 0 ? 0 : 1);
  }
}
const isShield = (state: State) => state.templateInfo?.rplID === SHIELD;
/** All that are to be seen, but only one shield. */
export function shownStates(cret: RecordCret): State[] {
  const all = cret.stateArr.filter((state) => state.templateInfo?.show);
  const shield = all.find(isShield);
  return all.filter((state) => state === shield || !isShield(state));
}
register('RTFightStage', (layout) => fill(new RTFightStage(), layout));
