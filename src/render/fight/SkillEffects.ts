// What is seen and heard of skills: light around the caster, shots, explosions, and the ground that shakes.
import { GlobalRef } from '#refs';
import { combatTimer } from '../../engine/clock.ts';
import type { Point } from '../../engine/matrix.ts';
import type { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { TweenForYY } from '../effects/TweenForYY.ts';
import type { RoleBase } from '../figures/RoleBase.ts';
import type { BattleShow } from './BattleShow.ts';
import { entries } from './plan/columns.ts';
import type { Cue, Performer } from './plan/cues.ts';

/** Where shots hit, from the feet. */
const CHEST = -80;
const facingOf = (model: RoleBase) => (model.dir ? -1 : 1);
const spotOf = (model: RoleBase, layer: Node, x = 0, y = 0) => layer.fromStage(...model.toStage(x, y));

/** An effect column has `effect_pivotX_pivotY_layer` for each; all are drawn looking to the right. */
export class SkillEffects implements Performer {
  constructor(readonly show: BattleShow) {}

  /** 1 lies below the units, 2 and 3 above them. What names no layer goes along with the figure, behind it. */
  // ~ layers in the effect columns of skills: 1 below the units, 2 and 3 above them
  GetEffLay(layer: number): Node | undefined {
    const { boxLowEffLayer, boxHighEffLayer } = this.show.ui;
    return [undefined, boxLowEffLayer, boxHighEffLayer, boxHighEffLayer][layer];
  }
  castEff({ who, list }: Cue<'castEff'>) {
    this.#around(this.show.modelOf(who), list, 1);
  }
  /** They look the way of the blow. */
  RBeatenEffect({ who, list }: Cue<'RBeatenEffect'>) {
    this.#around(this.show.modelOf(who), list, -1);
  }
  /** These count from the middle of the field. */
  fullScreenEff({ who, list }: Cue<'fullScreenEff'>) {
    const model = this.show.modelOf(who);
    const side = model ? facingOf(model) : 1;
    for (const [id, x = 0, y = 0, n = 0] of entries(list)) {
      const layer = this.GetEffLay(n) ?? this.show.ui.boxHighEffLayer;
      put(layer, id, [layer.width / 2 + side * x, layer.height / 2 + side * y], side);
    }
  }
  CCastBaoZhaEff({ spot, list }: Cue<'CCastBaoZhaEff'>) {
    const slot = this.show.slotAt(spot);
    if (!slot) return;
    for (const [id, x = 0, y = 0, n = 0] of entries(list)) {
      const layer = this.GetEffLay(n) ?? this.show.ui.boxLowEffLayer;
      put(layer, id, slot.spotIn(layer), -slot.facing, [x, y]);
    }
  }
  DoCastFlySkill({ who, to, skill: { flyEff, flyT, flyEndOffLen } }: Cue<'DoCastFlySkill'>) {
    const caster = this.show.modelOf(who);
    const target = this.show.modelOf(to);
    const layer = this.show.ui.boxHighEffLayer;
    if (!caster || !target) return;
    for (const [id, startX = 0, startY = 0] of entries(flyEff)) {
      const shot = ResUtils.playSkEffect(layer, id, 'texiao', true);
      const [x, y] = spotOf(caster, layer, startX * facingOf(caster), startY);
      const [toX, toY] = spotOf(target, layer, 0, CHEST);
      const turn = Math.atan2(toY - y, toX - x);
      const goal = { x: toX - flyEndOffLen * Math.cos(turn), y: toY - flyEndOffLen * Math.sin(turn) };
      if (!shot) continue;
      set(shot, { x, y, rotation: (turn * 180) / Math.PI });
      combatTimer.tween<Node>(shot, goal, flyT, { done: () => shot.destroy() });
    }
  }
  Shake({ x, y, ms }: Cue<'Shake'>) {
    TweenForYY.shake(this.show.ui.boxAniRoot, { x, y }, ms, combatTimer);
  }
  PlaySound({ name }: Cue<'PlaySound'>) {
    GlobalRef.s_Sound?.PlayEffVoice(name);
  }

  #around(model: RoleBase | undefined, list: string, way: 1 | -1) {
    if (!model) return;
    const facing = facingOf(model);
    for (const [id, x = 0, y = 0, n = 0] of entries(list)) {
      const layer: Node = this.GetEffLay(n) ?? model;
      const effect = put(layer, id, spotOf(model, layer), way * facing, x || y ? [way * x, y] : undefined);
      if (effect && layer === model) model.add(effect, 0);
    }
  }
}
/** Plays an effect once at a point of a layer. A pivot takes the place of its own. */
export function put(layer: Node, id: string | number | undefined, [x, y]: Point, scaleX = 1, pivot?: Point) {
  const effect = ResUtils.playSkRtEff(layer, id);
  if (effect && pivot) [effect.pivotX, effect.pivotY] = pivot;
  return effect && set(effect, { x, y, scaleX });
}
