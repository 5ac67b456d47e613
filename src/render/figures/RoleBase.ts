// Somebody who stands and acts: a hero, a monster or a lord.
import { TblModelConfig, type TblStatus } from '#gen/tables';
import { combatTimer } from '../../engine/clock.ts';
import type { Point } from '../../engine/matrix.ts';
import { Node } from '../../engine/node.ts';
import { type ModelId, modelNo } from '../../logic/role/modelSlots.ts';
import type { Figure, RecordCret } from '../../logic/role/RecordCret.ts';
import { row } from '../../tables/rows.ts';
import { logger } from '../../utils/log/Logger.ts';
import type { AniSK } from '../effects/AniSK.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { AniRole, isNone } from './AniRole.ts';
import { HeadInfoOver } from './HeadInfoOver.ts';
import { MotionConfig, RoleType } from './MotionConfig.ts';
import { StateEffects } from './StateEffects.ts';

export interface FigureInfo {
  /** By slot: body, wings, effect, weapon and one more. */
  arModels: ModelId[];
  /** The unit of a battle that it shows; both share the list. */
  cret?: RecordCret;
  point?: { x: number; y: number };
}
/** The slot of an effect that comes in two parts. */
const PAIRED = 2;
/** The slot of the second, which has the next id. */
const PARTNER = 5;
const STAR_Y = 30;
const VANISHED = 0.01;

/** Its feet stand at its place. It does one thing after the other, by itself goes on standing or walking, and fades when it dies. */
export class RoleBase extends Node implements Figure {
  m_RoleType: RoleType = RoleType.BASE;
  override whole = true;
  readonly m_RoleAni = this.add(new AniRole());
  readonly m_OnHead = this.add(new HeadInfoOver(this));
  data: FigureInfo = { arModels: [] };
  /** Refuses to do anything else. */
  m_Locking = false;
  /** Thrown into the air. */
  floating = false;
  /** Where it walks to. */
  myEndPoint: Point | undefined;
  /** Where blows land, from its feet. */
  beatenAnchorX = 0;
  beatenAnchorY = 0;
  /** Where it takes taps. */
  bodyWidth = 0;
  #bodyHeight = 0;
  #dir = 0;
  #dead = false;
  #fading = false;
  #alphaStay = -1;
  #chosen = false;
  #mouseOver = false;
  #stars: AniSK[] = [];
  #states = new StateEffects(this);

  init(data: FigureInfo) {
    this.data = data;
    if (data.point) [this.x, this.y] = [data.point.x, data.point.y];
    this.m_RoleAni.on('MComp', () => this.#goOn());
    for (const [type, model] of data.arModels.entries()) this.changeModel({ type, model });
    this.toStand();
    return this;
  }

  // what it looks like

  changeModel({ type, model }: { type: number; model: ModelId }) {
    this.ChangeUnit(type, model);
    if (type === PAIRED) this.ChangeUnit(PARTNER, isNone(model) ? '0' : modelNo(model) + 1);
  }
  ChangeUnit(slot: number, model: ModelId) {
    if (slot !== PARTNER) this.data.arModels[slot] = model;
    if (slot === 0 && !isNone(model)) this.InitModCfg();
    this.m_RoleAni.ChangeUnitByName(String(slot), String(model));
  }
  /** Takes over how large the body is, and how long its motions last. */
  InitModCfg() {
    const [body] = this.data.arModels;
    const config = row(TblModelConfig, modelNo(body));
    if (!config) return logger.error(` 模型没有找到配置数据 : ${body}`);
    this.m_RoleAni.SetCfg(config);
    [this.m_RoleAni.pivotX, this.m_RoleAni.pivotY] = [config.pivotX, config.pivotY];
    this.beatenAnchorY = config.beatenAnchorY - config.pivotY;
    this.bodyHeight = config.bodyHeight;
    this.bodyWidth = config.hitAreaW;
  }
  get bodyHeight() {
    return this.#bodyHeight;
  }
  set bodyHeight(height: number) {
    this.#bodyHeight = height;
    this.m_OnHead.y = -height;
  }
  get dir() {
    return this.#dir;
  }
  /** 0 looks to the right, all others to the left. */
  changeDir(dir: number) {
    this.#dir = dir;
    const ani = this.m_RoleAni;
    ani.scaleX = dir ? -ani.scaleY : ani.scaleY; // figures in panels are scaled down
  }
  changeTitle(title: number, isUI = false) {
    this.m_OnHead.changeTitle(title, isUI);
  }
  get mouseOver() {
    return this.#mouseOver;
  }
  set mouseOver(on: boolean) {
    this.#mouseOver = on;
    this.m_RoleAni.lit = on || this.#chosen;
  }
  get chosen() {
    return this.#chosen;
  }
  set chosen(on: boolean) {
    this.#chosen = on;
    this.m_RoleAni.lit = on || this.#mouseOver;
  }
  dye(color: number) {
    this.m_RoleAni.dye(color);
  }

  // what it does

  /** Whether it does it. Without `now`, only standing, walking and being hit are broken off, and that for death alone at any time. */
  MoveAPlay(loop: boolean, motion: string, now = false, force = false) {
    const ani = this.m_RoleAni;
    const free = MotionConfig.checkCanChangeMotion(ani.motion) || motion === MotionConfig.DIE || ani.IsMotionComp();
    if (this.m_Locking || !(now || free)) return false;
    ani.Change(motion, loop, now && force);
    return true;
  }
  /** Breaks off whatever it does, and begins anew what it does already. */
  force(motion: string, loop = false) {
    return this.MoveAPlay(loop, motion, true, true);
  }
  toStand() {
    this.MoveAPlay(true, MotionConfig.IDLE);
  }
  relive() {
    this.toStand();
  }
  halt(on: boolean) {
    if (on) this.m_RoleAni.pause();
    else this.m_RoleAni.resume();
  }
  get isMoving() {
    return !this.m_Locking && this.myEndPoint !== undefined && MotionConfig.checkCanMove(this.m_RoleAni.motion);
  }
  #goOn() {
    if (!this.#dead) this.MoveAPlay(true, this.myEndPoint ? MotionConfig.RUN : MotionConfig.IDLE);
  }

  // life and death

  get dead() {
    return this.#dead;
  }
  set dead(dead: boolean) {
    if (dead === this.#dead) return;
    this.#dead = dead;
    combatTimer.stop(this);
    this.alpha = this.#alphaStay === -1 ? 1 : this.#alphaStay;
    this.#states.dead = dead;
    this.#fading = dead;
    if (!dead) return;
    const done = () => {
      this.#fading = false;
      if (this.#alphaStay !== -1) this.alpha = this.#alphaStay;
    };
    combatTimer.tween<RoleBase>(this, { alpha: VANISHED }, this.m_RoleAni.GetActTime(MotionConfig.DIE), { ease: 'circIn', done });
  }
  get AlphaStay() {
    return this.#alphaStay;
  }
  set AlphaStay(alpha: number) {
    if (alpha === this.#alphaStay) return;
    this.#alphaStay = alpha;
    if (this.#fading) return;
    if (alpha !== -1) this.alpha = alpha;
    else this.alpha = this.#dead ? VANISHED : 1;
  }

  // what plays around it

  /** Effects at its feet, `id_flag|…`: those with a flag in front of it, the others behind. */
  AddEff_Star(text: string, half = false) {
    for (const star of this.#stars) star.destroy();
    this.#stars = (text && text !== '0' ? text.split('|') : []).flatMap((pair) => {
      const [id, front] = pair.split('_');
      const star = ResUtils.playSkEffect(this, id, MotionConfig.EFF, true, 0, false);
      if (!star) return [];
      star.scaleX = star.scaleY = half ? 0.5 : 1;
      star.y += STAR_Y;
      if (!Number(front ?? 0)) this.add(star, 0);
      return [star];
    });
  }
  AddState_Eff(status: TblStatus, plies = 1) {
    this.#states.add(status, plies || 1);
  }
  DelState_Eff(status: number) {
    this.#states.delete(status);
  }
  DelAllStateBuf() {
    this.#states.clear();
  }
  dispose() {
    this.destroy();
  }
}
