// One place on a battlefield, with whoever stands there.

import { type TblSkill, TblStatus } from '#gen/tables';
import type { CellKids, Rec } from '#gen/ui';
import { combatTimer } from '../../../engine/clock.ts';
import type { Node } from '../../../engine/node.ts';
import { CellBox, fill, register } from '../../../engine/scene.ts';
import type { RecordCret, State } from '../../../logic/role/RecordCret.ts';
import { row } from '../../../tables/rows.ts';
import { CardCampType } from '../../../utils/CardCampType.ts';
import { ResUtils } from '../../effects/ResUtils.ts';
import { ModelDefine } from '../../figures/ModelDefine.ts';
import { MotionConfig } from '../../figures/MotionConfig.ts';
import type { RoleBase } from '../../figures/RoleBase.ts';
import './RTProBarTween.ts';

/** A status as a record tells it. */
export interface StatusChange {
  readonly statusid: number;
  readonly statuslv: number;
  readonly changetype: number;
  readonly statusplies: number;
}
/**
 * The energy bar shows curFury divided by this, so a fury of 2500 fills a quarter of it.
 */
export const FULL_ENERGY = 10_000;
/** Length of the bars over a head. */
const BAR = 80;
const RUN = 160,
  DODGE = 150,
  BACK = 70,
  /** From one who is struck to the one who strikes, and to one who stands in for him. */
  REACH = 105,
  GUARD = 60,
  SHIELD = 3,
  PUPPET = '910059',
  PUPPET_GONE = '910060';
/**
 * Values of a skill's moveType. Only slides and jumps are tested by name; any other value is
 * tweened like a run, with the skill's own motion.
 */
const MOVES = { slides: 0, runs: 1, jumps: 2 } as const;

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
  /**
   * Blocks a second dodge while one is under way; it would take the displaced x for its home and
   * leave the unit there.
   */
  #dodging = false;
  /**
   * The state the figure was last drawn in, not the health itself: refreshHPNFury compares the
   * two, so dying and rising each play once per change.
   */
  #dead = false;
  #hud = true;
  /**
   * Ids instead of a flag, because several such statuses may overlap and the state ends only with
   * the last of them.
   */
  #rising = new Set<number>();
  #puppets: Node[] = [];

  checkInit(isFoe: boolean, index: number) {
    Object.assign(this, { isFoe, index, visible: false });
    const { progHP, progShield, progEShield, progEnergy } = this.ui;
    progHP.skin = isFoe ? 'foe' : 'life';
    progEnergy.skin = 'energy';
    for (const bar of [progShield, progEShield]) Object.assign(bar, { skin: 'shield', visible: true });
    for (const bar of [progHP, progShield, progEShield]) Object.assign(bar, { x: 2, y: 2, width: BAR, height: 9 });
    Object.assign(progEnergy, { x: 2, y: 12, width: BAR, height: 3 });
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
    return this.#rising.size > 0;
  }

  /**
   * Whoever stood here is removed first. That also unsets cret.model, so the new model must be
   * written to the record afterwards, even if the same unit is attached again.
   */
  attachCret(cret: RecordCret, hideHud = false) {
    this.removeCret();
    const { boxModel, imgCamp, labLev, boxHud, progEnergy } = this.ui,
      model = ModelDefine.GetCardSceneModel(cret);
    Object.assign(this, { cret, model, visible: true });
    cret.model = model;
    [model.x, model.y] = [boxModel.width / 2, boxModel.height];
    boxModel.add(model, 0);
    this.#face(1);
    const camp = cret.GetLBObj()?.camp ?? 0;
    imgCamp.skin = CardCampType.getCampIconName(camp);
    imgCamp.about = { camp };
    labLev.text = String(cret.level);
    progEnergy.visible = Boolean(cret.insData?.task);
    this.#hud = boxHud.visible = !hideHud;
    this.refreshHPNFury(true);
    this.refreshStatusList();
  }
  /**
   * The position is recovered while the model still exists, since that step turns the model and
   * may set it to stand.
   */
  removeCret() {
    this.recoverStagePos();
    this.model?.destroy();
    for (const puppet of this.#puppets.splice(0)) puppet.destroy();
    this.#rising.clear();
    this.#dead = this.floating = false;
    if (this.cret) this.cret.model = undefined;
    this.cret = this.model = undefined;
    this.visible = false;
  }

  // what is left

  refreshHPNFury(quiet = false) {
    const { cret, model, ui } = this;
    if (!cret || !model) return;
    // The bars share one scale, so that health and shields together never outgrow the frame. With
    // curHP 900, curShield 300 and maxHP 1000 the whole is 1200: health fills 0.75, or 60 of 80
    // pixels, and the shield starts at x 62 and fills 0.25. The 1 avoids a division by zero.
    const { curHP, curShield, curEShield, maxHP, curFury } = cret,
      all = Math.max(curHP + curShield + curEShield, maxHP) || 1,
      { progHP, progShield, progEShield, progEnergy } = ui;
    for (const bar of [progHP, progShield, progEShield, progEnergy]) bar.tween = !quiet;
    progHP.value = curHP / all;
    progShield.x = progHP.x + progHP.width * progHP.value;
    progShield.value = curShield / all;
    progEShield.x = progShield.x + progHP.width * progShield.value;
    progEShield.value = curEShield / all;
    progEnergy.value = curFury / FULL_ENERGY;
    if (curShield <= 0 && cret.stateArr.some((s) => s.templateInfo?.rplID === SHIELD)) {
      cret.delShieldStatus();
      this.refreshStatusList();
    }
    if (curHP <= 0 && !this.#dead) this.#die(model);
    else if (curHP > 0 && this.#dead) this.#rise(model);
  }
  /**
   * Someone who dies in the air keeps flying and keeps his bars for now; #land hides them when the
   * flight is over.
   */
  #die(model: RoleBase) {
    this.#dead = true;
    if (!this.floating) model.MoveAPlay(false, MotionConfig.DIE, true, true);
    model.dead = true;
    this.ui.boxHud.visible = this.floating && this.#hud;
  }
  #rise(model: RoleBase) {
    this.#dead = model.dead = false;
    model.MoveAPlay(true, MotionConfig.IDLE, true, true);
    this.ui.boxHud.visible = this.#hud;
  }

  // statuses

  attachStatus({ statusid, statuslv, changetype, statusplies }: StatusChange) {
    // Without a row for this level, or with one that is not to be shown, nothing happens at all:
    // the unit's record does not get the status either.
    const tpl = row(TblStatus, statusid)?.[statuslv];
    if (!tpl?.show) return;
    this.cret?.attachState({ dwStatusId: statusid, dwLevel: statuslv, changetype, statusplies }, true);
    // Parts are `effect_behind`, separated by bars. A second number other than 0 moves the effect
    // to child 0 of the model, beneath its other children.
    for (const [effect, behind] of tpl.toggleEff.split('|').map((part) => part.split('_'))) {
      const shown = this.model && ResUtils.playSkRtEff(this.model, effect);
      if (!shown) continue;
      shown.scaleX = this.facing;
      if (Number(behind)) this.model?.add(shown, 0);
    }
    // Has to precede the refresh, which reads isRising to decide about the camp's status.
    if (tpl.isRise) this.#rising.add(statusid);
    this.refreshStatusList();
  }
  deleteStatus(statusid: number) {
    this.cret?.deleteStatus(statusid, true);
    this.#rising.delete(statusid);
    this.refreshStatusList();
  }
  changeStateRound(statusid: number, rounds: number) {
    const state = this.cret?.states.get(statusid);
    if (state) state.dwRestRound = rounds;
  }
  refreshStatusList() {
    const { cret } = this,
      camp = CardCampType.getCampBuffID(cret?.GetLBObj()?.camp ?? 0);
    this.ui.listBuffs.array = cret ? shownStates(cret) : [];
    if (!cret || !camp) return;
    // The status of the unit's camp lasts exactly as long as isRising: it is attached if missing,
    // and deleted once no rising status is left.
    if (this.isRising && !cret.states.has(camp)) cret.attachState({ dwStatusId: camp, dwLevel: 1, changetype: 1 });
    else if (!this.isRising && cret.states.has(camp)) cret.deleteStatus(camp);
  }

  // moves

  /** Runs to face whoever has that place; without a skill, to stand in for him. */
  move2Target(to: RTFightStage, skill?: TblSkill) {
    const { root, model } = this;
    if (!model) return;
    // The place lies in front of the target, on the side it looks to. For a foe, whose facing is
    // -1, and a castPosOffX of 0, that is 105 pixels left of its centre. The point goes through
    // stage coordinates because each place has its own, and half the width is taken off because
    // root rests at 0.
    const side = to.facing * (skill ? REACH + skill.castPosOffX : GUARD),
      [x, y] = this.fromStage(...to.toStage(side + to.width / 2, skill ? 2 : 6)),
      goal = { x: x - this.width / 2, y },
      type = skill?.moveType ?? MOVES.slides;
    // In front of a comrade, the unit has to look back to see him.
    if (skill && to.isFoe === this.isFoe) this.#face(-1);
    let ms = RUN,
      delay = 0;
    // The skill's motion sets the pace here. One of 600 ms with a moveDelay of 200 leaves a tween
    // of 400 that starts at 200, so arrival and end of motion coincide. A jump has no path: root
    // is put at the goal when the motion's time is up.
    if (skill && type !== MOVES.slides) {
      ms = model.m_RoleAni.GetActTime(skill.moveMotion);
      delay = skill.moveDelay;
      model.MoveAPlay(false, skill.moveMotion, true, true);
    } else model.MoveAPlay(true, MotionConfig.RUN, true);
    const [effect, offX, offY] = (skill?.moveEff ?? '').split('_'),
      shown = ResUtils.playSkRtEff(root, effect);
    if (shown && Number(offX)) shown.x = Number(offX) * this.facing;
    if (shown && Number(offY)) shown.y = Number(offY);
    if (type === MOVES.jumps) combatTimer.once(ms, this, () => Object.assign(root, goal), { key: 'jump' });
    else combatTimer.tween<Node>(root, goal, Math.max(1, ms - delay), { ease: 'cubicOut', delay });
  }
  /**
   * Runs back to the resting place with its back to the enemy and turns round on arrival. The dead
   * stay where they fell.
   */
  MoveBefore() {
    const { model, root } = this;
    if (!model || model.dead) return;
    model.MoveAPlay(true, MotionConfig.RUN, true);
    this.#face(-1);
    combatTimer.tween<Node>(root, { x: 0, y: 0 }, RUN, {
      done: () => {
        this.#face(1);
        model.MoveAPlay(true, MotionConfig.IDLE, true);
      },
    });
  }
  checkDodge() {
    const { root } = this,
      { x } = root;
    if (this.#dodging || this.floating) return;
    this.#dodging = true;
    // Returns to the x from before the dodge, which need not be 0, and only then allows another;
    // out and back take 300 ms.
    const back = () => combatTimer.tween<Node>(root, { x }, DODGE, { done: () => (this.#dodging = false) });
    combatTimer.tween<Node>(root, { x: x - BACK * this.facing }, DODGE, { ease: 'cubicOut', done: back });
  }
  /** Parts `kind_x_y_ms`, one after the other: up, on, down, and up on the feet again. */
  toFloat(script: string) {
    // Offsets of all steps count from this starting point, not from the step before. With a start
    // of 0, `1_40_-90_200` brings a unit on the left to -40, -90 within 200 ms, and a foe to 40,
    // -90.
    const { root, model } = this,
      { x, y } = root,
      steps = script.split('|').map((step) => step.split('_').map(Number));
    if (!model || this.floating) return;
    this.floating = true;
    const next = () => {
      const [kind, dx = 0, dy = 0, ms = 0] = steps.shift() ?? [];
      // If the unit was removed or replaced meanwhile, the chain ends here and leaves the new one
      // alone.
      if (this.model !== model) return;
      if (kind === undefined) return this.#land(x, y);
      if (kind === 0) return combatTimer.once(ms, this, next, { key: 'float' });
      if (kind === 4) {
        model.MoveAPlay(false, MotionConfig.FLOAT4, true, true);
        return combatTimer.once(model.m_RoleAni.GetActTime(MotionConfig.FLOAT4), this, next, { key: 'float' });
      }
      model.m_RoleAni.cycleTime = ms + 60;
      model.MoveAPlay(kind === 2, `${MotionConfig.FLOAT}${kind}`, true, true);
      combatTimer.tween<Node>(root, { x: x - dx * this.facing, y: y + dy }, ms, { done: next });
    };
    next();
  }
  #land(x: number, y: number) {
    const { root, model } = this;
    this.floating = false;
    if (!model) return;
    // The dead stay where they came down; the others run back at 2 ms per pixel, so 120 pixels
    // take 240 ms.
    if (this.#dead) {
      this.ui.boxHud.visible = false;
      return;
    }
    model.MoveAPlay(true, MotionConfig.RUN, true, true);
    const done = () => model.MoveAPlay(true, MotionConfig.IDLE, true, true);
    combatTimer.tween<Node>(root, { x, y }, 2 * Math.abs(root.x - x) || 1, { done });
  }
  /** A puppet that takes somebody's blow. */
  genPuppet(to: RTFightStage) {
    const puppet = ResUtils.playSkEffect(this, PUPPET, 'texiao', true),
      [x, y] = this.fromStage(...to.toStage(to.width / 2 + GUARD * to.facing, to.height / 2));
    if (!puppet) return;
    this.#puppets.push(puppet);
    combatTimer.tween<Node>(puppet, { x, y }, RUN);
  }
  /**
   * Splicing empties the list, so no puppet breaks twice. The effect takes over the puppet's
   * position before that is destroyed.
   */
  breakPuppet() {
    for (const puppet of this.#puppets.splice(0)) {
      const gone = ResUtils.playSkEffect(this, PUPPET_GONE);
      if (gone) [gone.x, gone.y] = [puppet.x, puppet.y];
      puppet.destroy();
    }
  }
  /** At once, whatever it does. */
  recoverStagePos() {
    // Moves are tweens on root, while jumps and waits in the air are timers of this object, so
    // both must be stopped, or a late one would shift the unit again. The flags are reset by hand
    // because the steps that normally do it are cut off.
    combatTimer.stop(this.root);
    combatTimer.clear(this);
    Object.assign(this.root, { x: 0, y: 0 });
    this.#dodging = this.floating = false;
    if (this.model?.m_RoleAni.motion === MotionConfig.RUN) this.model.toStand();
    this.#face(1);
  }
  /** 1 looks at the enemy. */
  #face(way: 1 | -1) {
    this.model?.changeDir(way * this.facing > 0 ? 0 : 1);
  }
}
/** All that are to be seen, but only one shield. */
export function shownStates(cret: RecordCret): State[] {
  const all = cret.stateArr.filter((s) => s.templateInfo?.show),
    shield = all.find((s) => s.templateInfo?.rplID === SHIELD);
  // Keeps the order and drops every shield after the first.
  return all.filter((s) => s === shield || s.templateInfo?.rplID !== SHIELD);
}
register('RTFightStage', (layout) => fill(new RTFightStage(), layout));
