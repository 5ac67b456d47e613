// What lies over a whole node: masks, filters, blending.
import { AlphaFilter, type ColorMatrix, ColorMatrixFilter, type Container, type Filter as Effect, Graphics } from 'pixi.js';
import type { Filter } from '../filters.ts';
import { maskOf, type Shape } from '../mask.ts';
import type { Node } from '../node.ts';
import { GlowFilter } from './GlowFilter.ts';

export interface Covers {
  body: Container;
  /** The shape of its mask, which lies in the body itself and moves with it. */
  clip?: Graphics;
  effects?: Effect[];
  veil?: AlphaFilter;
}
/** Takes over what of a node is seen, and how it is coloured; `scale` is the size of a stage pixel. */
export function cover(node: Node, view: Covers, scale: number) {
  const { body } = view;
  const mask = maskOf(node);
  body.blendMode = node.blend === 'add' ? 'add' : 'inherit';
  if (node.filters?.length || view.effects) {
    view.effects = (node.filters ?? []).map((filter, n) => tuned(filter, view.effects?.[n], scale));
    body.filters = view.effects;
  }
  if (!mask) return uncover(view);
  view.clip ??= body.addChildAt(new Graphics(), 0);
  body.setMask({ mask: view.clip, inverse: mask.inverse ?? false });
  view.clip.clear();
  for (const shape of mask.shapes) cut(view.clip, shape).fill(0xffffff);
}
/** Makes a node and all in it translucent together. */
export function fade(view: Covers, alpha: number) {
  if (alpha === 1 && !view.veil) return;
  view.veil ??= new AlphaFilter();
  view.veil.alpha = alpha;
  view.body.filters = alpha < 1 ? [...(view.effects ?? []), view.veil] : (view.effects ?? []);
}
export function uncover(view: Covers) {
  if (!view.clip) return;
  if (!view.body.destroyed) view.body.mask = null;
  view.clip.destroy();
  delete view.clip;
}

function cut(g: Graphics, shape: Shape) {
  if ('rect' in shape) return g.rect(...shape.rect);
  const { x, y, radius, from = 0, to = 360 } = shape.pie;
  if (to - from >= 360) return g.circle(x, y, radius);
  return g
    .moveTo(x, y)
    .arc(x, y, radius, (from * Math.PI) / 180, (to * Math.PI) / 180)
    .closePath();
}
/** A filter of the renderer; one that is there already takes the new values. */
function tuned(filter: Filter, old: Effect | undefined, scale: number): Effect {
  if ('glow' in filter) {
    const glow = old instanceof GlowFilter ? old : new GlowFilter();
    glow.tune(filter.glow, scale);
    return glow;
  }
  const colours = old instanceof ColorMatrixFilter ? old : new ColorMatrixFilter();
  colours.matrix = filter.colours.map((v, n) => (n % 5 === 4 ? v / 255 : v)) as ColorMatrix;
  return colours;
}
