// Small movements that screens share: shaking, flying icons, texts that write themselves.
import { type Clock, clock } from '../../engine/clock.ts';
import { Html, Image, type Label } from '../../engine/controls.ts';
import { sourceOf, type Words } from '../../engine/markup.ts';
import type { Node } from '../../engine/node.ts';
import { MathUtils } from '../../utils/MathUtils.ts';
import { layers } from './MgrStage.ts';

interface Spot {
  readonly x: number;
  readonly y: number;
}
const shaking = new WeakMap<Node, { home: Spot; pace: Clock }>();

/** Jerks a node aside and lets it swing back. */
export function shake(node: Node, by: Spot, ms: number, pace: Clock = clock) {
  stopShake(node);
  const { x, y } = node;
  shaking.set(node, { home: { x, y }, pace });
  pace.tween<Node>(node, { x: x + by.x, y: y + by.y }, ms * 0.1, {
    ease: 'expoOut',
    done: () => pace.tween<Node>(node, { x, y }, ms * 0.9, { ease: 'elasticOut', done: () => shaking.delete(node) }),
  });
}
export function stopShake(node: Node) {
  const { home, pace } = shaking.get(node) ?? {};
  pace?.stop(node);
  if (home) Object.assign(node, home);
  shaking.delete(node);
}

/** Sends a picture in a bow from one node to the middle of another, where it shrinks away. */
export function flyIcon2Target(skin: string, from: Node, to: Node, done?: (target: Node) => void, layer: Node = layers.alert) {
  const icon = layer.add(Object.assign(new Image(), { skin, look: 'item', width: 80, height: 80, anchorX: 0.5, anchorY: 0.5 })),
    [startX, startY] = layer.fromStage(...from.toStage()),
    [x, y] = layer.fromStage(...to.toStage(to.width / 2, to.height / 2)),
    bend = MathUtils.GetRand(-12, 12) / 10;
  Object.assign(icon, { x: startX, y: startY });
  const strong = (t: number) => 1 - (1 - t) ** 5;
  clock.tween<Image>(icon, { y }, 500, { done: () => done?.(to) });
  clock.tween<Image>(icon, { x }, 500, {
    beside: true,
    ease: (t) => t + bend * strong(0.5 - Math.abs(0.5 - t)),
    done: () => clock.tween<Image>(icon, { scaleX: 0.2, scaleY: 0.2 }, 200, { done: () => icon.destroy() }),
  });
}
/** Comes up a little low and rises while it fades: something has worked. */
export function showRefSucEff(node: Node) {
  clock.stop(node);
  const { y } = node;
  Object.assign(node, { alpha: 0 });
  clock.tween<Node>(node, { y: y + 15, alpha: 1 }, 600, { from: true });
}

/** Writes a text letter by letter; the function returned shows the rest at once. Either way `done` follows. */
export function typeOut(control: Label | Html, words: Words, done?: () => void): () => void {
  const rich = control instanceof Html,
    text = rich ? '' : String(words);
  if (rich) Object.assign(control, { source: sourceOf(words), letters: 0 });
  const all = rich ? String(control.html).length : text.length;
  let shown = 0;
  const show = (letters: number) => {
    shown = letters;
    if (rich) control.letters = shown < all ? shown : Number.POSITIVE_INFINITY;
    else control.text = text.slice(0, shown);
  };
  const end = () => {
    clock.clear(control, 'typing');
    show(all);
    done?.();
  };
  const step = () => (shown >= all ? end() : show(shown + 1));
  if (rich) clock.loop(30, control, step, { key: 'typing' });
  else clock.loopFrames(3, control, step, { key: 'typing' });
  return end;
}
